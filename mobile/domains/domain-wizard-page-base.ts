import { Directive, inject, OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NotificationDisplayService, READ_FAILED_MESSAGE } from '@common/backend/notification-display.service';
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

/**
 * The base class of the steps of two wizards: one creates a domain, the other connects a site to a domain. All steps of
 * a wizard fill in the same form, and the last step saves the form.
 */
@Directive()
export abstract class DomainWizardPageBase<M extends FormModelBase = FormModelBase> implements OnInit {
  protected readonly domainDatasource = inject(DomainDatasource);
  protected readonly siteDatasource = inject(SiteDatasource);
  protected readonly dependenciesService = inject(DependenciesService);
  private readonly potentialDomainNetworksDatasource = inject(PotentialDomainNetworksDatasource);
  private readonly popoverController = inject(PopoverController);
  protected readonly navController = inject(NavController);
  private readonly submitService = inject(SubmitService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly route = inject(ActivatedRoute);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();

  isLoading = false;
  loadState?: LoadState;

  protected abstract readonly edition: PageFormEditionService<M>;
  abstract readonly headerOptions: HeaderOptions;
  abstract readonly cancelLabel: string;
  /** The texts and the button IDs of the question that is asked before the user's input is discarded. */
  protected abstract readonly cancelTexts: {
    question: string;
    confirmKey: string;
    cancelKey?: string;
    confirmId?: string;
    cancelId?: string;
  };
  /** The URL that opens after the wizard. */
  protected abstract readonly endAddress: string;

  /** Loads the sites to choose from, and creates the form. */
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
    const isConfirmed =
      !this.edition.formGroup.dirty ||
      (await askPopup(this.popoverController, {
        title: `${question}.title`,
        message: `${question}.description`,
        ...buttons,
      }));
    if (isConfirmed) await this.leave();
  }

  /** Called when the form exists. */
  protected onReady() {}

  protected goTo(step: string) {
    return this.navController.navigateForward(['..', step], { relativeTo: this.route });
  }

  /**
   * Loads the networks that can be connected between the chosen sites, then opens the next step. After an error, the
   * user can try again.
   */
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
      this.logger.error(`Failed to load the networks of the sites: ${describeError(error)}`);
      this.notificationDisplayService.showNotification(READ_FAILED_MESSAGE);
    } finally {
      this.isLoading = false;
    }
  }

  protected submit() {
    // all steps share the form, which an earlier page has created: let this page save it
    this.form.saveChanges = domain => this.send(domain as Domain);
    this.edition.onFormSubmit();
  }

  private send(domain: Domain) {
    void this.submitService.submitAndGoBack({
      request: this.save(domain),
      reload: () =>
        forkJoin([this.domainDatasource.forceRefreshObservable(), this.siteDatasource.forceRefreshObservable()]),
      name: domain.name,
      leave: () => this.leave(),
    });
  }

  private leave() {
    return this.navController.navigateBack(this.endAddress);
  }
}
