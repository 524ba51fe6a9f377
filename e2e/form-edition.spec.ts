import { HttpInterceptorFn, provideHttpClient, withFetch, withInterceptors } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { startTestCloud } from '../cloud/testing';
import { ConfigService } from '@common/backend/config.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CustomValidators } from '@common/core/custom-validators';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { FormEditionService } from '@common/forms/form-edition.service';
import { FormModelBase } from '@common/forms/form-model-base';
import { AdministrationDatasource } from '@common/sites/administration.datasource';
import { SiteAdministration } from '@common/sites/site-administration';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';

const OWNER = 'owner@demo.example';

class SiteNameForm extends FormModelBase<FormGroup<{ siteName: FormControl<string> }>, SiteAdministration> {
  constructor(private administration: SiteAdministration) {
    super('siteNameForm', TestBed.inject(DependenciesService));
  }

  createFormGroup() {
    return new FormGroup({ siteName: new FormControl('', { nonNullable: true, validators: Validators.required }) });
  }

  getDefaultFormData() {
    return { siteName: this.administration.siteName ?? '' };
  }

  getDataToSave(administration = copyToEdit(this.administration)) {
    administration.siteName = this.formGroup.controls.siteName.value;
    return administration;
  }

  override refreshData(administration: SiteAdministration) {
    this.administration = administration;
  }

  override getErrorStrKey({ errors }: AbstractControl) {
    return CustomValidators.getErrorStr(errors);
  }
}

describe('A form against the simulated cloud', () => {
  it('loads, validates, keeps input after an error, saves and resets', async () => {
    const { cloud, url, api, stop } = await startTestCloud();
    const account = cloud.model.accounts.find(OWNER)!;
    const signIn: HttpInterceptorFn = (request, next) =>
      next(
        request.clone({
          setHeaders: { Authorization: `Bearer ${cloud.accessTokens.issue(account, 60)}`, 'X-CVN-API-VERSION': '18' },
        }),
      );
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withFetch(), withInterceptors([signIn])),
        provideTranslateService(),
        DependenciesService,
        EditionStateService,
        FormEditionService,
      ],
    });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of(url));
    const [site] = (await api(OWNER, 'GET', '/api/sites')).body.elements;
    const address = `/api/sites/${site.id}/administration`;
    const nameInCloud = async (): Promise<string> => (await api(OWNER, 'GET', address)).body.siteName;
    TestBed.inject(SelectedSiteService).setSelected({ id: site.id });

    const datasource = TestBed.inject(AdministrationDatasource);
    const edition = TestBed.inject<FormEditionService<SiteNameForm>>(FormEditionService);
    const dismissed = vi.fn();
    let reads = 0;
    const screen = datasource.getPeriodicallyNonNull().subscribe(container => {
      reads++;
      const administration = container.getAdministration();
      if (edition.isInitialized) return edition.resetFormGroupOnDataRefresh(administration);
      edition.init(new SiteNameForm(administration)).saveChanges = changed =>
        edition.handleUpdate(datasource.updateTyped(changed)).subscribe({ next: dismissed, error: () => {} });
    });
    const refresh = async () => {
      const before = reads;
      datasource.forceRefresh(false);
      await vi.waitUntil(() => reads > before);
    };
    const type = (name: string) => {
      edition.formGroup.controls.siteName.markAsDirty();
      edition.formGroup.controls.siteName.setValue(name);
    };
    const shown = () => edition.formGroup.controls.siteName.value;
    const save = async () => {
      edition.onFormSubmit();
      await vi.waitUntil(() => !edition.editionStateService.isSaveInProgress());
    };

    await vi.waitUntil(() => edition.isInitialized);
    expect(shown()).toBe(site.name);

    type('Mine');
    await api(OWNER, 'PUT', address, { siteName: 'Theirs' });
    await refresh();
    expect(shown()).toBe('Mine');

    type('');
    await save();
    expect([edition.formErrors['siteName'], await nameInCloud()]).toEqual(['custom-validators.REQUIRED.str', 'Theirs']);

    type('Mine');
    cloud.faults.list = [{ path: 'administration', method: 'PUT', kind: 'failing', status: 503, times: 1 }];
    await save();
    await refresh();
    expect([shown(), edition.formGroup.dirty, await nameInCloud(), dismissed.mock.calls.length]).toEqual([
      'Mine',
      true,
      'Theirs',
      0,
    ]);

    await save();
    expect([shown(), edition.formGroup.dirty, await nameInCloud(), dismissed.mock.calls.length]).toEqual([
      'Mine',
      false,
      'Mine',
      1,
    ]);

    type('Never mind');
    edition.cancelEdition();
    expect([shown(), edition.editionStateService.isEditModeActive()]).toEqual(['Mine', false]);

    await api(OWNER, 'PUT', address, { siteName: 'Ours' });
    await refresh();
    expect(shown()).toBe('Ours');
    expect(cloud.problems).toEqual([]);
    screen.unsubscribe();
    await stop();
  });
});
