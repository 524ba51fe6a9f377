// zone.js reads these flags when it loads. Patching the `on…` properties of all elements would take longer than
// everything else that it does at start. So register events with `addEventListener`: handlers assigned to `on…`
// properties don't trigger change detection. The callbacks of Ionic's custom elements don't need it either.
Object.assign(window, { __Zone_disable_on_property: true, __Zone_disable_customElements: true });
