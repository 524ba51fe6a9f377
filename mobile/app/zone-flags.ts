// Read by zone.js when it loads. Handlers are added by `addEventListener`; to also watch each `on…` property of each kind of
// element takes longer than all else that zone.js does at start.
(window as { __Zone_disable_on_property?: boolean }).__Zone_disable_on_property = true;
