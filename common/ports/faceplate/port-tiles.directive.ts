/*
 * Keeps one button for each tile and brings the buttons up to date whenever the input gets a new
 * list. Buttons are reused by position, and each remembers the tile it drew last, so the next one
 * is compared field by field.
 */
import { Directive, ElementRef, inject, input, OnChanges } from '@angular/core';

import type { PortTile } from './port-tile';

/** Draws a group of ports without a template. A template would take 50 % longer for the 52 ports of a large switch. */
@Directive({ selector: '[libPortTiles]' })
export class PortTilesDirective implements OnChanges {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * In the same order as the tiles and the DOM, so an index means the same port in all three.
   */
  private readonly ports: PortElement[] = [];

  readonly libPortTiles = input.required<readonly PortTile[]>();

  ngOnChanges() {
    const { element, ports } = this;
    const tiles = this.libPortTiles();
    // Cuts off the surplus and removes its buttons: going from 52 to 48 tiles drops the last four.
    // If the list grew, `splice` returns nothing.
    for (const { button } of ports.splice(tiles.length)) button.remove();
    for (const [index, tile] of tiles.entries()) {
      if (ports[index]) ports[index].draw(tile);
      else element.append((ports[index] = new PortElement(tile)).button);
    }
  }
}

/**
 * Built once and cloned for each port. The order of the spans matters: the first is the label, the
 * last the content.
 */
const buttonTemplate = document.createElement('button');
buttonTemplate.type = 'button';
buttonTemplate.append(document.createElement('span'), document.createElement('span'));
buttonTemplate.firstElementChild!.className = 'port-label';

class PortElement {
  readonly button = buttonTemplate.cloneNode(true) as HTMLButtonElement;
  private readonly label = this.button.firstChild as HTMLElement;
  private readonly content = this.button.lastChild as HTMLElement;
  /**
   * Describes a freshly cloned button, so these values aren't written again. Fields left out are
   * undefined and thus always written by the first `draw`.
   */
  private drawn: Partial<PortTile> = { isDisabled: false, label: '', labelColor: null, labelSecondary: null, text: '' };

  constructor(tile: PortTile) {
    this.draw(tile);
  }

  /** Updates only what has changed: a poll without changes must not touch the DOM. */
  draw(tile: PortTile) {
    const { button, content, drawn, label } = this;
    if (tile.tileClass !== drawn.tileClass) button.className = tile.tileClass;
    if (tile.name !== drawn.name) button.setAttribute('aria-label', tile.name);
    if (tile.isPressed !== drawn.isPressed) button.setAttribute('aria-pressed', String(tile.isPressed));
    if (tile.isDisabled !== drawn.isDisabled) button.disabled = tile.isDisabled;
    if (tile.labelSecondary !== drawn.labelSecondary) {
      if (tile.labelSecondary) button.dataset['label'] = tile.labelSecondary;
      else delete button.dataset['label'];
    }
    if (tile.label !== drawn.label) label.textContent = tile.label;
    if (tile.labelColor !== drawn.labelColor) label.style.backgroundColor = tile.labelColor ?? '';
    if (tile.contentClass !== drawn.contentClass) content.className = tile.contentClass;
    if (tile.text !== drawn.text) content.textContent = String(tile.text);
    // Kept by reference: a tile that is changed in place would equal itself, so every update needs
    // new tiles.
    this.drawn = tile;
  }
}
