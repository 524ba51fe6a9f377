import { inject, Injectable, OnDestroy } from '@angular/core';
import { HttpConstants } from '@common/backend/http-constants';
import { DependenciesService } from '@common/forms/dependencies.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { CreateSiteForm, SiteCreationData } from '@common/onboarding/create-site-form';
import { DeviceSearchStepEnum, SetupStepEnum } from '@common/onboarding/step-names';
import { WorkflowStep, WorkflowTypeEnum } from '@common/onboarding/workflow-steps';
import { InitialSetupWizardDatasource } from '@common/sites/initial-setup-wizard.datasource';
import { AccountLocationServiceDatasource } from '@common/sites/location-service.datasource';
import { PotentialSiteRequestErrorEnum } from '@common/sites/potential-site-request-error-enum';
import { Site } from '@common/sites/site';
import { SiteCloningDatasource } from '@common/sites/site-cloning.datasource';
import { SiteLocationChangeService } from '@common/sites/site-location-change.service';
import { SiteLocationSelection } from '@common/sites/site-location-selection';
import { SiteDatasource } from '@common/sites/site.datasource';
import { sitePath } from '@mobile/app/paths';
import {
  AsyncSubject,
  catchError,
  EMPTY,
  firstValueFrom,
  map,
  Observable,
  of,
  Subscription,
  switchMap,
  throwError,
  timeout,
} from 'rxjs';

import { MobileStepBaseService } from '../wizard/mobile-step-base.service';
import { permissionSteps } from '../wizard/permission-steps';

export const CREATE_SITE_URL = '/create-site';
export const CLONE_SITE_URL = '/clone-site';

/** Creates a site from a name, a location and the devices found, or by cloning another site. */
@Injectable()
export class CreateSiteService extends MobileStepBaseService implements OnDestroy {
  override readonly formEditService = inject<PageFormEditionService<CreateSiteForm>>(PageFormEditionService);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly locationServiceDatasource = inject(AccountLocationServiceDatasource);
  private readonly siteLocationChangeService = inject(SiteLocationChangeService);
  private readonly initialSetupWizardDatasource = inject(InitialSetupWizardDatasource);
  private readonly siteCloningDatasource = inject(SiteCloningDatasource);
  private readonly siteDatasource = inject(SiteDatasource);

  override readonly idPrefix = 'create-site';
  override currentWorkFlowType = WorkflowTypeEnum.InitialSetup;
  selectedCloneSite?: Site;
  /** Why the server refused to create the site. */
  siteWarningErrorMessage?: PotentialSiteRequestErrorEnum;
  private defaultLocation = new Subscription();
  /**
   * Emits the sites that existed before the wizard started. After a lost response, they help to recognise the new site.
   * If they can't be loaded, it completes without a value, because the new site can't be told from an earlier one.
   */
  private readonly earlierSites = new AsyncSubject<Site[]>();
  /** The names of all attempts, because the user may change the name after an attempt whose response was lost. */
  private readonly sentNames = new Set<string>();

  constructor() {
    super();
    this.readSites()
      .pipe(catchError(() => EMPTY))
      .subscribe(this.earlierSites);
  }

  ngOnDestroy() {
    this.defaultLocation.unsubscribe();
    this.siteLocationChangeService.resetService();
  }

  get editForm(): CreateSiteForm | undefined {
    return this.formEditService.isInitialized ? this.formEditService.formEditable : undefined;
  }

  override get siteName() {
    return this.editForm?.identification.siteName.value ?? '';
  }

  override get country() {
    return this.editForm?.identification.location.value?.country;
  }

  override get clonedSiteId() {
    return this.selectedCloneSite?.id;
  }

  override get addDevicesForm() {
    return this.editForm?.addDevicesForm;
  }

  initialise(step: string, source?: Site) {
    if (source) {
      this.currentWorkFlowType = WorkflowTypeEnum.CloneSite;
      this.selectedCloneSite = source;
    }
    this.defaultLocation.unsubscribe();
    this.defaultLocation = this.locationServiceDatasource
      .getDefaultLocation()
      // without a default location, the user has to enter the location
      .pipe(catchError(() => of(new SiteLocationSelection())))
      .subscribe(location => this.initContent(location));
    this.init(step);
  }

  isSiteCloningFlow() {
    return this.currentWorkFlowType === WorkflowTypeEnum.CloneSite;
  }

  getCreateButtonStr() {
    return `${this.isSiteCloningFlow() ? 'clone-site' : 'create-site'}.summary.label-button-create-site`;
  }

  override async nextStep() {
    if (this.steps[this.currentStepIndex]?.step === DeviceSearchStepEnum.REVIEW_DEVICE)
      this.editForm?.keepFoundDevices();
    await super.nextStep();
  }

  override async cancel() {
    await super.cancel();
    await this.whileRedirecting(() => this.navController.navigateRoot('/site-list'));
  }

  protected initSteps() {
    const baseUrl = this.isSiteCloningFlow() ? CLONE_SITE_URL : CREATE_SITE_URL;
    this.addStep({ step: SetupStepEnum.SITE_IDENTIFICATION, routePath: `${baseUrl}/site-identification` });
    this.addStep({ step: SetupStepEnum.ADD_DEVICE, routePath: `${baseUrl}/add-device` });
    this.addStep({
      step: DeviceSearchStepEnum.SEARCH_DEVICE,
      routePath: `${baseUrl}/search-devices`,
      helpRoutePath: '/help/help-add-devices-camera',
    });
    for (const step of permissionSteps(baseUrl, { location: '/help/help-location', bluetooth: '/help/help-bluetooth' }))
      this.addStep(step);
    this.addStep({ step: DeviceSearchStepEnum.REVIEW_DEVICE, routePath: `${baseUrl}/review-devices` });
    this.addStep({ step: SetupStepEnum.SUMMARY, routePath: `${baseUrl}/summary` });
  }

  protected clearCache() {}

  /**
   * Skips the question whether to add devices, except when cloning a site. Skips the search if the user adds no
   * devices.
   */
  protected override async skipStep(record: WorkflowStep) {
    if (record.step === SetupStepEnum.ADD_DEVICE) return !this.isSiteCloningFlow();
    const isAboutDevices =
      record.step === DeviceSearchStepEnum.SEARCH_DEVICE || record.step === DeviceSearchStepEnum.REVIEW_DEVICE;
    if (isAboutDevices && !this.editForm?.addDevices.includeDiscoveredDevices.value) return true;
    return super.skipStep(record);
  }

  private initContent(location: SiteLocationSelection) {
    this.siteLocationChangeService.initFromLocation(location);
    const form = this.formEditService.init(new CreateSiteForm(this.dependenciesService, location));
    form.saveChanges = data => void this.saveChanges(data);
    if (!this.isSiteCloningFlow()) form.addDevices.includeDiscoveredDevices.setValue(true);
  }

  private async saveChanges(data: SiteCreationData) {
    await this.whileRedirecting(async () => {
      try {
        data.id = (await firstValueFrom(this.formEditService.handleCreate(this.create(data)))).id;
        this.siteDatasource.forceRefresh(false);
        await this.leaveWizard(sitePath(data.id));
      } catch (error) {
        if (error instanceof PotentialSiteRequestErrorEnum) this.siteWarningErrorMessage = error;
      }
    });
  }

  private create(data: SiteCreationData): Observable<Site> {
    this.sentNames.add(data.siteName);
    const request = this.selectedCloneSite
      ? this.siteCloningDatasource.create(data, { siteId: this.selectedCloneSite.id })
      : this.initialSetupWizardDatasource.create(data);
    return this.sendOnce(
      request.pipe(switchMap(site => (site.id ? of(site) : throwError(() => new Error(`Site id is ${site.id}`))))),
      () => this.findNewSite(),
    );
  }

  private findNewSite(): Observable<Site | undefined> {
    return this.readSites().pipe(
      map(sites => sites.filter(site => this.sentNames.has(site.getName()))),
      switchMap(sites =>
        sites.length
          ? this.earlierSites.pipe(map(earlier => sites.find(site => !earlier.some(({ id }) => id === site.id))))
          : of(undefined),
      ),
    );
  }

  private readSites(): Observable<Site[]> {
    return this.siteDatasource.getOnce({ updateCacheSubject: false, isBackground: true }).pipe(
      timeout(HttpConstants.REQUEST_TIMEOUT_MS),
      map(sites => sites.getSortedSiteList()),
    );
  }
}
