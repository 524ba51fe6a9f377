// Settings that zone.js reads when it loads. They make the start faster: zone.js no longer patches the `on…` properties
// of all elements, which takes longer than the rest of its start, nor the callbacks of custom elements. So register
// events with `addEventListener`: handlers in `on…` properties don't trigger change detection.
Object.assign(window, { __Zone_disable_on_property: true, __Zone_disable_customElements: true });
