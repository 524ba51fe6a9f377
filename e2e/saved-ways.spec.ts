/*
 * Plays sequences of user steps and server answers against three editors that save by themselves,
 * and checks that the last choice is both stored and displayed. EDITORS adapts each one to the
 * same interface, and runSteps opens it with a simulated server that holds writes back until they
 * are answered. After the steps, runSteps closes the editor, answers what is left and opens it
 * again, so the displayed value comes from a new opening. It advances the time through vi, so fake
 * timers must be on before it starts.
 */
import {
  HttpErrorResponse,
  HttpInterceptorFn,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { createEnvironmentInjector, EnvironmentInjector, inject, runInInjectionContext, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DayEnum } from '@common/core/day-enum';
import { GuestPortalSettingsDatasource } from '@common/guest-portal/guest-portal-settings.datasource';
import { GuestPortalTypeEnum } from '@common/guest-portal/guest-portal-type-enum';
import { NavController } from '@ionic/angular/nav-controller';
import { CaptivePortalService } from '@mobile/guest-portal/captive-portal.service';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SimulatedScreen } from '@mobile/shell/screen-visibility.testing';
import { PowerScheduleService } from '@mobile/site/power-schedule.service';
import { SoftwareUpdatePage } from '@mobile/sites/administration/software-update/software-update.page';
import { provideTranslateService } from '@ngx-translate/core';
import { Observable, of } from 'rxjs';

type Day = 'monday' | 'friday' | 'sunday';

interface Editor {
  resource: string;
  /** Returns the record that the server stores if the user has selected this day. */
  stored(day: Day): object;
  services?: Type<unknown>[];
  open(): { choose(day: Day): unknown; shown(): unknown; leave?(): void };
}

const EDITORS: Record<string, Editor> = {
  'the software update, at once': {
    resource: 'maintenance',
    stored: day => ({ day }),
    open: () => {
      const page = new SoftwareUpdatePage();
      return { choose: day => page['setDay'](DayEnum.fromId(day)!), shown: () => page['maintenance']?.day.id };
    },
  },
  'the power schedule, with each of its pages': {
    resource: 'poeSchedule',
    stored: day => ({ activeSchedule: 'simple', schedule: { activeDays: [day] } }),
    services: [PowerScheduleService],
    open: () => {
      const service = inject(PowerScheduleService);
      // The server answers reads at once, so the draft can be there before the first step;
      // choosing a day without it would throw.
      service.openDraft().subscribe();
      const fixed = () => service.draft?.schedule.simpleSchedule;
      return {
        choose: day => (fixed()!.scheduledDays = [DayEnum.fromId(day)!]),
        shown: () => fixed()?.scheduledDays[0]?.id,
        leave: () => service.keepDraft(),
      };
    },
  },
  'the guest portal, with its last page': {
    resource: 'guestPortalSettings',
    stored: day => ({ guestPortalType: 'internalAck', internalAckPageSettings: { welcomeMsgText: day } }),
    services: [CaptivePortalService],
    open: () => {
      const service = inject(CaptivePortalService);
      const page = () => service.getGuestPortalSettings()?.internalAckPageSettings;
      // No form is created here that could report its input as valid, so the flag is set by hand.
      service.isValid = true;
      inject(GuestPortalSettingsDatasource)
        .getOnce()
        .subscribe(reply =>
          service.setGuestPortalSettings(reply.getGuestPortalSettings(), GuestPortalTypeEnum.INTERNAL_ACKNOWLEDGED),
        );
      return { choose: day => (page()!.welcomeMsgText = day), shown: () => page()?.welcomeMsgText };
    },
  },
};

/** Simulates a server. It responds to reads at once, and to writes when the test calls a function in `waiting`. */
class SimulatedServer {
  readonly waiting: ((answer: string) => void)[] = [];

  constructor(public stored: object) {}

  /**
   * The URL isn't examined: one server holds one record, and any read is answered with it. For
   * writes, `saved` stores and confirms, `refused` stores nothing and fails with 409, and `lost`
   * stores but fails with status 0, which Angular uses when no response arrives.
   */
  readonly answer: HttpInterceptorFn = ({ method, body }) => {
    // The copy prevents an editor that changes the received object from changing the stored record
    // too.
    const reply = () => new HttpResponse({ body: structuredClone(this.stored) });
    if (method === 'GET') return of(reply());
    return new Observable(observer => {
      this.waiting.push(answer => {
        // The merge replaces whole top-level properties: { day: 'friday' } turns a stored Monday
        // into Friday, and properties missing from the body stay as they are.
        if (answer !== 'refused') this.stored = { ...this.stored, ...(body as object) };
        if (answer !== 'saved')
          return observer.error(new HttpErrorResponse({ status: answer === 'refused' ? 409 : 0 }));
        observer.next(reply());
        observer.complete();
      });
    });
  };
}

/**
 * Runs the steps in an editor whose saved value is Monday. Returns the value that the editor displays when it is opened
 * again, and the stored value.
 *
 * The steps are separated by spaces:
 * - `monday`, `friday`, `sunday`: the user selects this day
 * - `below`, `back`: the user opens another page on top of the editor, and returns
 * - `closed`, `opened`: the user closes the editor, and opens it again
 * - `saved`, `refused`, `lost`: the result of the oldest pending request
 */
async function runSteps({ resource, stored, services = [], open }: Editor, steps: string) {
  const service = new SimulatedServer(stored('monday'));
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withInterceptors([service.answer])),
      provideTranslateService(),
      { provide: NavController, useValue: {} },
      { provide: PopoverController, useValue: {} },
      { provide: LoadingSpinnerService, useValue: { present: async () => undefined, dismiss: async () => true } },
    ],
  });
  TestBed.inject(SelectedSiteService).setSelected({ id: resource });
  const openEditor = () => {
    const screen = new SimulatedScreen();
    // Each opening gets new instances of the services listed for the editor, while those that
    // TestBed creates live on from one opening to the next.
    const injector = createEnvironmentInjector([screen.provider, ...services], TestBed.inject(EnvironmentInjector));
    return { screen, injector, page: runInInjectionContext(injector, open) };
  };
  let editor = openEditor();
  const leave = () => {
    editor.screen.hide();
    editor.page.leave?.();
  };
  const close = () => {
    leave();
    editor.injector.destroy();
  };
  const answer = async (kind: string) => {
    service.waiting.shift()?.(kind);
    // after a failed save, the editor shows the error for some time before it resets the setting
    await vi.advanceTimersByTimeAsync(3_000);
  };
  // Answers at least once, so that delayed work gets its time even without a pending request, and
  // goes on while a response causes another write.
  const settle = async () => {
    do await answer('saved');
    while (service.waiting.length);
  };
  const actions: Record<string, () => unknown> = {
    below: leave,
    back: () => editor.screen.show(),
    closed: close,
    opened: () => (editor = openEditor()),
  };
  for (const step of steps.split(' ')) {
    // A word that is neither a day nor an action becomes the server's answer. `lost` has no branch
    // of its own there: it differs from both `refused` and `saved`, so the record is stored and
    // the error is sent.
    if (step.endsWith('day')) editor.page.choose(step as Day);
    else await (actions[step] ?? (() => answer(step)))();
    // Lets pending promises and due timers run, so that a write can join the queue before the next
    // step answers it.
    await vi.advanceTimersByTimeAsync(0);
  }
  close();
  await settle();
  editor = openEditor();
  await vi.advanceTimersByTimeAsync(0);
  const shown = editor.page.shown();
  close();
  await settle();
  return { shown, stored: service.stored };
}

describe('Automatic saving stores the last choice, even if the user leaves the page or changes it again', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // In `friday below lost back monday`, Friday is stored although the editor sees an error. Monday
  // equals the value that was loaded first, yet it has to be sent, or Friday would stay on the
  // server.
  const CASES: [string, Day][] = [
    ['friday', 'friday'],
    ['friday monday', 'monday'],
    ['friday below back monday', 'monday'],
    ['friday below back monday below saved back sunday', 'sunday'],
    ['friday below back sunday below refused saved back monday', 'monday'],
    ['friday below lost back monday', 'monday'],
    ['friday closed saved opened monday', 'monday'],
    ['friday closed refused opened sunday closed refused opened monday', 'monday'],
  ];
  it.each(Object.keys(EDITORS).flatMap(editor => CASES.map(([steps, day]) => [editor, steps, day] as const)))(
    '%s: %s',
    async (editor, steps, day) => {
      expect(await runSteps(EDITORS[editor], steps)).toMatchObject({ shown: day, stored: EDITORS[editor].stored(day) });
    },
  );

  it('also displays the last choice if the user returns before the response', async () => {
    const schedule = 'the power schedule, with each of its pages';
    // Friday is refused, so the server still holds Monday. Opening and closing the editor again
    // without a choice must not bring Friday back after the user has picked Monday.
    expect(await runSteps(EDITORS[schedule], 'friday closed refused opened closed opened monday')).toMatchObject({
      shown: 'monday',
      stored: EDITORS[schedule].stored('monday'),
    });
  });
});
