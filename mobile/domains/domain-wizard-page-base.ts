import { Directive, inject, OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { Domain } from '@common/domains/domain';
import { DomainAddSiteConnectionsForm } from '@common/domains/domain-add-site-connections-form';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { DependenciesService } from '@common/forms/dependencies.service';
import type { FormModelBase } from '@common/forms/form-model-base';
import type { PageFormEditionService } from '@common/forms/page-form-edition.service';
import {
  PotentialDomainNetworksDatasource,
  PotentialDomainNetworksRequest,
} from '@common/networks/potential-domain-networks.datasource';
import { SiteDatasource } from '@common/sites/site.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { askPopup } from '@mobile/blocks/ask-popup';
import type { HeaderOptions } from '@mobile/blocks/header.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility, LoadState } from '@mobile/shell/screen-visibility';
import { firstValueFrom, forkJoin, Observable } from 'rxjs';

/** What the steps have in common that create a domain or connect one more site: they fill one form, which the last one sends. */
@Directive()
export abstract class DomainWizardPageBase<M extends FormModelBase = FormModelBase> implements OnInit {
  protected readonly domainDatasource = inject(DomainDatasource);
  protected readonly siteDatasource = inject(SiteDatasource);
  protected readonly dependenciesService = inject(DependenciesService);
  private readonly potentialDomainNetworksDatasource = inject(PotentialDomainNetworksDatasource);
  private readonly popoverController = inject(PopoverController);
  protected readonly navController = inject(NavController);
  private readonly submitService = inject(SubmitService);
  private readonly route = inject(ActivatedRoute);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();

  isLoading = false;
  loadState?: LoadState;

  protected abstract readonly edition: PageFormEditionService<M>;
  abstract readonly headerOptions: HeaderOptions;
  abstract readonly cancelLabel: string;
  /** Begins the keys of the question before what was typed is thrown away. */
  protected abstract readonly cancelTexts: { question: string; confirmKey: string; back?: string };
  /** Where the wizard ends. */
  protected abstract readonly endAddress: string;

  /** Reads what can be chosen, and makes the form. */
  protected abstract createForm(): Observable<M>;
  protected abstract save(domain: Domain): Observable<unknown>;

  ngOnInit() {
    if (this.edition.isInitialized) this.onReady();
    else this.begin();
  }

  get isReady() {
    return this.edition.isInitialized;
  }

  get form() {
    return this.edition.formEditable;
  }

  private begin() {
    this.loadState = this.screen.readOnce(
      () => this.createForm(),
      form => {
        this.edition.init(form);
        this.onReady();
      },
    );
  }

  async cancel() {
    const { question, ...buttons } = this.cancelTexts;
    const isSure =
      !this.edition.formGroup.dirty ||
      (await askPopup(this.popoverController, {
        title: `${question}.title`,
        message: `${question}.description`,
        ...buttons,
      }));
    if (isSure) await this.leave();
  }

  /** Once there is a form. */
  protected onReady() {}

  protected goTo(step: string) {
    return this.navController.navigateForward(['..', step], { relativeTo: this.route });
  }

  /** Which networks can reach each other depends on the sites. A failure has been told, and the step can be tried again. */
  protected async offerNetworks(
    form: DomainAddSiteConnectionsForm,
    request: PotentialDomainNetworksRequest,
    step: string,
  ) {
    this.isLoading = true;
    try {
      form.updateWiredNetworkSelections(
        await firstValueFrom(this.potentialDomainNetworksDatasource.getPotentialWiredNetworks(request)),
      );
      if (this.screen.isVisible) await this.goTo(step);
    } catch (error) {
      this.logger.error(`The networks of the sites could not be read: ${describeError(error)}`);
    } finally {
      this.isLoading = false;
    }
  }

  protected submit() {
    // the form lives longer than the steps
    this.form.saveChanges = domain => this.send(domain as Domain);
    this.edition.onFormSubmit();
  }

  private send(domain: Domain) {
    void this.submitService.submitAndGoBack({
      request: this.save(domain),
      readAnew: () =>
        forkJoin([this.domainDatasource.forceRefreshObservable(), this.siteDatasource.forceRefreshObservable()]),
      name: domain.name,
      leave: () => this.leave(),
    });
  }

  private leave() {
    return this.navController.navigateBack(this.endAddress);
  }
}
