import { Component, input, model } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import {
  getRadiusServerRange,
  RadiusServerFormGroup,
  RadiusServerNumber,
  RadiusServersForm,
} from '@common/guest-portal/radius-servers-form';
import { RadiusServer } from '@common/guest-portal/radius-server';
import { HIDDEN_TEXT, InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { TranslatePipe } from '@ngx-translate/core';

interface NumberField {
  name: RadiusServerNumber;
  id: string;
  label: string;
}

/** The fields of a RADIUS server: its address and secret, and the advanced settings below them. */
@Component({
  selector: 'app-radius-server-fields',
  imports: [InputFieldComponent, LinkItemBlockComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    @let form = radiusForm();
    @let controls = server().controls;
    <app-input-field
      [id]="idPrefix() + '-radius-server-host'"
      [label]="
        form.isHostnameAllowed ? 'authentication-servers.label-server-host' : 'authentication-servers.label-server-ip'
      "
      inputmode="url"
      [maxCount]="maxHostLength"
      [errorMsg]="form.getHostErrorStr(server())"
      [readonly]="readonly()"
      [formControl]="controls.serverHost"
    />
    <app-input-field
      [id]="idPrefix() + '-radius-shared-secret'"
      label="authentication-servers.label-shared-secret"
      [placeholder]="form.isSecretHidden(server()) ? hiddenText : ''"
      type="password"
      [maxCount]="maxSecretLength"
      [errorMsg]="form.getSecretErrorStr(server())"
      [readonly]="readonly()"
      [formControl]="controls.sharedSecret"
    />
    @if (areMoreShown()) {
      @for (field of numberFields; track field.name) {
        @if (field.name !== 'accountingPort' || form.formGroup.value.isRadiusAccountingEnabled) {
          <app-input-field
            [id]="idPrefix() + field.id"
            [label]="field.label"
            inputmode="numeric"
            [errorMsg]="
              controls[field.name].invalid ? ('custom-validators.RANGE.str' | translate: rangeOf(field.name)) : ''
            "
            [readonly]="readonly()"
            [formControl]="controls[field.name]"
          />
        }
      }
    } @else {
      <app-link-item-block
        label="guest-portal.external.more-radius-parameters-label"
        (click)="areMoreShown.set(true)"
      />
    }
  `,
})
export class RadiusServerFieldsComponent {
  readonly radiusForm = input.required<RadiusServersForm>();
  readonly server = input.required<RadiusServerFormGroup>();
  readonly readonly = input(false);
  readonly idPrefix = input.required<string>();
  /** Whether the advanced settings are visible. If they aren't, a link shows them. */
  readonly areMoreShown = model(true);

  protected readonly hiddenText = HIDDEN_TEXT;
  protected readonly maxHostLength = RadiusServer.RADIUS_SERVER_HOST_MAX_LENGTH;
  protected readonly maxSecretLength = RadiusServer.RADIUS_SHARED_SECRET_MAX_LENGTH;
  protected readonly numberFields: NumberField[] = [
    { name: 'timeout', id: '-radius-server-timeout', label: 'authentication-servers.label-server-timeout' },
    { name: 'retryCount', id: '-radius-retry-count', label: 'authentication-servers.label-retry-count' },
    { name: 'authPort', id: '-radius-authentication-port', label: 'authentication-servers.label-authentication-port' },
    { name: 'accountingPort', id: '-radius-accounting-port', label: 'authentication-servers.label-accounting-port' },
  ];
  protected readonly rangeOf = getRadiusServerRange;
}
