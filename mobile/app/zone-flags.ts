// Read by zone.js when it loads. To also watch each `on…` property of each kind of element takes longer than all else that it
// does at start. A handler set that way has to enter the framework's zone itself, one added by `addEventListener` is in it.
// What the control kit's elements do by themselves concerns no screen.
Object.assign(window, { __Zone_disable_on_property: true, __Zone_disable_customElements: true });
