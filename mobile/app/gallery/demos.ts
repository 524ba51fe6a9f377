import type { Type } from '@angular/core';

type Demo = () => Promise<{ default: Type<unknown> }>;

/** Most shared components, in all their states. To add one, write a demo component and add a line here. */
export const DEMOS: Record<string, Demo> = {
  'app-header': () => import('./header.demo'),
  'app-alerts-button': () => import('./alerts-button.demo'),
  'app-page-header, app-section-separator': () => import('./page-header.demo'),
  'app-button-square': () => import('./buttons.demo'),
  'app-pastille': () => import('./pastille.demo'),
  'app-static-field': () => import('./static-field.demo'),
  'app-link-item-block, app-descriptive-paragraph': () => import('./rows.demo'),
  'app-accordion, app-expansion-panel': () => import('./folding.demo'),
  'app-navigation-tabs, app-collapsible-help': () => import('./navigation.demo'),
  'app-formatted-text, app-text-with-links, app-font-resize-text': () => import('./texts.demo'),
  'app-warning-row': () => import('./warning-row.demo'),
  'app-loading-spinner, lib-animated-dots, app-pending-state, app-empty-state': () => import('./loading.demo'),
  'app-input-field': () => import('./input-field.demo'),
  'app-select-block, app-sub-banner, app-input-segment-select, app-time-picker': () => import('./selects.demo'),
  'app-toggle-block': () => import('./toggle-block.demo'),
  'app-radio-group-block': () => import('./radio-group-block.demo'),
  'app-checkbox-block, app-checkbox-list-group': () => import('./checkboxes.demo'),
  'app-inline-edit-list': () => import('./inline-edit-list.demo'),
  'app-input-autocomplete': () => import('./input-autocomplete.demo'),
  'app-input-slider-select': () => import('./input-slider-select.demo'),
  'app-tile-grid, app-touch-button': () => import('./tiles.demo'),
  'app-popups, app-more-menu-pop-over': () => import('./popups.demo'),
  'lib-ethernet-ports-panel: models': () => import('./faceplates.demo'),
  'lib-ethernet-ports-panel, lib-ethernet-ports-view: modes': () => import('./faceplate-modes.demo'),
  'lib-network-assignment-port-view, lib-power-schedule-port-assignment-view, lib-wan-network-assignment-port-view':
    () => import('./port-assignment.demo'),
  'app-allowed-clients-allow-list, app-extend-allow-list-search': () => import('./allow-list.demo'),
  'app-site-administration-confirmation, app-update-required': () => import('./confirmation.demo'),
  'app-home-tile, app-carousel': () => import('./home.demo'),
  'app-health-overview, app-health-graph': () => import('./health-graph.demo'),
  'app-site-list-item, app-status-breakdown': () => import('./site-list-item.demo'),
  'app-device-description, app-device-poe-summary, app-port-mirroring-activated, lib-device-topology': () =>
    import('./device-blocks.demo'),
  'app-authentication-servers, app-nas-ip': () => import('./radius-servers.demo'),
  'app-application-pie-chart, app-application-pie-chart-tiny, app-application-list, app-basic-bar-chart, app-summary-traffic-counter':
    () => import('./usage.demo'),
  'app-long-list': () => import('./long-list.demo'),
  'app-color-picker': () => import('./color-picker.demo'),
  'app-ip-address-assignment': () => import('./ip-address-assignment.demo'),
  'app-detected-device-list, app-search-status, app-added-devices': () => import('./found-devices.demo'),
  'app-alert-status': () => import('./alert-status.demo'),
  'app-schedule-selector, app-schedule-day-details, app-schedule-days, app-schedule-operating-hours, lib-schedule-summary':
    () => import('./schedules.demo'),
};
