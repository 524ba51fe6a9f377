import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { Subject } from 'rxjs';

import { allOf, injectScreenVisibility } from './screen-visibility';

const log: string[] = [];

@Component({ selector: 'app-screen', template: '' })
class ScreenComponent {
  readonly screen = injectScreenVisibility();

  constructor() {
    this.screen.whileVisible(() => {
      log.push('on');
      return () => log.push('off');
    });
  }
}

@Component({ imports: [ScreenComponent], template: '<div class="site"><app-screen /><div class="other"></div></div>' })
class FrameComponent {}

describe('A screen', () => {
  let frame: ComponentFixture<FrameComponent>;
  const tell = (selector: string, name: string) =>
    frame.nativeElement.querySelector(selector).dispatchEvent(new CustomEvent(name, { bubbles: false }));

  beforeEach(() => {
    log.length = 0;
    frame = TestBed.createComponent(FrameComponent);
    document.body.append(frame.nativeElement);
  });

  it('runs its tasks while neither it nor a page around it is covered', () => {
    const screen = () =>
      (frame.debugElement.query(({ name }) => name === 'app-screen').componentInstance as ScreenComponent).screen
        .isVisible;
    expect(log).toEqual(['on']);
    for (const [selector, name, isVisible] of [
      ['app-screen', 'ionViewWillEnter', true],
      ['.other', 'ionViewWillLeave', true],
      ['app-screen', 'ionViewWillLeave', false],
      ['.site', 'ionViewWillLeave', false],
      ['.site', 'ionViewWillEnter', false],
      ['app-screen', 'ionViewWillEnter', true],
      ['.site', 'ionViewWillLeave', false],
      ['.site', 'ionViewWillEnter', true],
    ] as const) {
      tell(selector, name);
      expect(screen(), `${selector} ${name}`).toBe(isVisible);
    }
    expect(log).toEqual(['on', 'off', 'on', 'off', 'on']);
    frame.destroy();
    expect(log.at(-1)).toBe('off');
  });

  it('stops before another site is selected, and continues if the user stays in its site', () => {
    const selectedSiteService = TestBed.inject(SelectedSiteService);
    const selected: (string | undefined)[] = [];
    selectedSiteService.setSelected({ id: '1' });
    TestBed.createComponent(ScreenComponent).componentInstance.screen.whileVisible(
      () => () => selected.push(selectedSiteService.getSelectedId()),
    );
    for (const id of ['1', '2', '1']) selectedSiteService.setSelected({ id });
    selectedSiteService.clearSelected();
    expect(selected).toEqual(['1', '1']);
  });

  it('sends requests only while it is visible, and only once for data that the user edits', () => {
    const replies: Record<string, Subject<string>[]> = { once: [], onEntry: [] };
    const taken: string[] = [];
    const ask = (name: string) => () => {
      const reply = new Subject<string>();
      replies[name].push(reply);
      return reply;
    };
    const { screen } = frame.debugElement.query(({ name }) => name === 'app-screen')
      .componentInstance as ScreenComponent;
    const [once, onEntry] = [
      screen.readOnce(ask('once'), reply => taken.push(reply)),
      screen.readOnEntry(ask('onEntry'), reply => taken.push(reply)),
    ];
    replies['once'][0].error(new Error('no line'));
    expect([once.hasFailed, onEntry.hasFailed, allOf(onEntry, once).hasFailed]).toEqual([true, false, true]);

    tell('app-screen', 'ionViewWillLeave');
    replies['onEntry'][0].next('late');
    once.retry();
    expect(replies['once']).toHaveLength(1);
    tell('app-screen', 'ionViewWillEnter');
    expect(once.hasFailed).toBe(false);
    replies['once'][1].next('once');
    replies['onEntry'][1].next('again');

    tell('app-screen', 'ionViewWillLeave');
    tell('app-screen', 'ionViewWillEnter');
    expect([taken, replies['once'].length, replies['onEntry'].length]).toEqual([['once', 'again'], 2, 3]);
  });
});
