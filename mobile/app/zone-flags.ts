// Settings that zone.js reads when it loads. For a faster start, they turn off two of its features: change detection
// after handlers in `on…` properties, and after the callbacks of custom elements. So register events with
// `addEventListener`.
Object.assign(window, { __Zone_disable_on_property: true, __Zone_disable_customElements: true });
