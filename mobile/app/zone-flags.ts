// Read by zone.js when it loads. Handlers are added by `addEventListener`; to also watch each `on…` property of each kind of
// element takes longer than all else that zone.js does at start. What the control kit's elements do by themselves concerns
// no screen.
Object.assign(window, { __Zone_disable_on_property: true, __Zone_disable_customElements: true });
