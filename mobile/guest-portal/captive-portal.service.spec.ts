import { TestBed } from '@angular/core/testing';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { bodyOf } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { GuestPortalSettings } from '@common/guest-portal/guest-portal-settings';
import { GuestPortalSettingsDatasource } from '@common/guest-portal/guest-portal-settings.datasource';
import { GuestPortalTypeEnum } from '@common/guest-portal/guest-portal-type-enum';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER, Subject } from 'rxjs';

import { CaptivePortalService } from './captive-portal.service';

const { INTERNAL_ACKNOWLEDGED, EXTERNAL } = GuestPortalTypeEnum;
const STORED = {
  internalAckPageSettings: { welcomeMsgText: 'Ahoy' },
  externalPageSettings: { serverHost: 'guests.example' },
};

describe('CaptivePortalService', () => {
  const sent: unknown[] = [];
  let answers: Subject<unknown>;
  let service: CaptivePortalService;

  beforeEach(() => {
    sent.length = 0;
    answers = new Subject();
    const update = (settings: GuestPortalSettings) => (sent.push(bodyOf(settings)), answers);
    TestBed.configureTestingModule({
      providers: [
        CaptivePortalService,
        { provide: CapabilitiesService, useValue: { isGatewayConfigurationSupported: true } },
        { provide: GuestPortalSettingsDatasource, useValue: { update } },
        { provide: LoadingSpinnerService, useValue: { present: async () => undefined, dismiss: async () => true } },
        provideTranslateService(),
        { provide: WiredNetworkDatasource, useValue: { forceRefreshObservable: () => NEVER } },
      ],
    });
    TestBed.inject(SelectedSiteService).setSelected({ id: 'hotel' });
    service = TestBed.inject(CaptivePortalService);
  });

  function edit(
    guestPortalType: string,
    shownType: GuestPortalTypeEnum,
    change: (settings: GuestPortalSettings) => void,
    isValid = true,
  ) {
    const settings = service.setGuestPortalSettings(new GuestPortalSettings({ guestPortalType, ...STORED }), shownType);
    service.isValid = isValid;
    change(settings);
    TestBed.inject(SelectedSiteService).setSelected({ id: 'harbour' });
    TestBed.resetTestingModule();
  }

  it.each<[string, GuestPortalTypeEnum, (settings: GuestPortalSettings) => void, boolean, object[]]>([
    ['internalAck', INTERNAL_ACKNOWLEDGED, () => {}, true, []],
    // the site doesn't support external portals, so the editor displays the internal one. As long as the user changes
    // nothing, the external portal stays.
    ['external', INTERNAL_ACKNOWLEDGED, () => {}, true, []],
    [
      'external',
      INTERNAL_ACKNOWLEDGED,
      ({ internalAckPageSettings }) => (internalAckPageSettings.welcomeMsgText = 'Hi'),
      true,
      [{ guestPortalType: 'internalAck', internalAckPageSettings: { welcomeMsgText: 'Hi' } }],
    ],
    [
      'internalAck',
      INTERNAL_ACKNOWLEDGED,
      settings => (settings.guestPortalType = EXTERNAL),
      true,
      [{ guestPortalType: 'external' }],
    ],
    // only the settings of the selected type are sent, so a change to the other type isn't saved
    [
      'internalAck',
      INTERNAL_ACKNOWLEDGED,
      ({ externalPageSettings }) => (externalPageSettings.redirectUrl = 'https://a.example'),
      true,
      [],
    ],
    [
      'internalAck',
      INTERNAL_ACKNOWLEDGED,
      ({ internalAckPageSettings }) => (internalAckPageSettings.welcomeMsgText = 'Hi'),
      false,
      [],
    ],
  ])('saves a portal of type %s only if it is valid and has changed', (type, shownType, change, isValid, expected) => {
    edit(type, shownType, change, isValid);
    expect(sent).toHaveLength(expected.length);
    expect(sent).toMatchObject(expected);
  });

  it('restores changes that could not be saved, on the same site, until they are saved or undone', async () => {
    const open = (welcomeMsgText = 'Ahoy') => {
      const editor = TestBed.runInInjectionContext(() => new CaptivePortalService());
      const stored = new GuestPortalSettings({
        guestPortalType: 'internalAck',
        ...STORED,
        internalAckPageSettings: { welcomeMsgText },
      });
      return { editor, page: editor.setGuestPortalSettings(stored, INTERNAL_ACKNOWLEDGED).internalAckPageSettings };
    };
    const typeAndLeave = (text: string, isValid = true) => {
      const { editor, page } = open();
      page.welcomeMsgText = text;
      editor.isValid = isValid;
      editor['saveOnLeave'].run();
    };
    const welcomeOf = () => open().page.welcomeMsgText;
    answers.error(new Error('offline'));
    typeAndLeave('Hi');
    await vi.waitFor(() => expect(welcomeOf()).toBe('Hi'));
    expect(open('Theirs').page.welcomeMsgText).toBe('Theirs');
    typeAndLeave('Hi');
    await vi.waitFor(() => expect(welcomeOf()).toBe('Hi'));
    TestBed.inject(SelectedSiteService).setSelected({ id: 'harbour' });
    expect(welcomeOf()).toBe('Ahoy');
    TestBed.inject(SelectedSiteService).setSelected({ id: 'hotel' });
    typeAndLeave('', false);
    expect(welcomeOf()).toBe('Hi');
    typeAndLeave('Ahoy');
    expect(open('Theirs').page.welcomeMsgText).toBe('Theirs');
  });
});
