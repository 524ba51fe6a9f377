import { Component, ElementRef, inject, input, linkedSignal, output } from '@angular/core';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { TranslatePipe } from '@ngx-translate/core';

export enum SectionTextStyle {
  Bold = 'font-weight-bold',
  Normal = 'font-weight-normal',
}

/** A section's title, which can fold the section. */
@Component({
  selector: 'app-section-separator',
  imports: [IonItemDivider, TranslatePipe],
  template: `
    <ion-item-divider [class]="textStyle()">
      @if (canFold()) {
        <button type="button" [attr.aria-expanded]="isExpanded()" (click)="toggle()"><i aria-hidden="true" [class]="isExpanded() ? 'qv-carat-up' : 'qv-carat-down'"></i>{{ text() | translate }}</button>
      } @else {
        <h2>{{ text() | translate }}</h2>
      }
    </ion-item-divider>
    @if (isExpanded() !== false) {
      <ng-content />
    }
  `,
  styleUrl: './section-separator.component.scss',
})
export class SectionSeparatorComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly text = input('');
  readonly textStyle = input(SectionTextStyle.Bold);
  /** Absent: the section does not fold. */
  readonly isMoreOptionsExpanded = input<boolean>();

  readonly sectionChange = output<boolean>();

  protected readonly isExpanded = linkedSignal(() => this.isMoreOptionsExpanded());

  protected canFold() {
    return this.isExpanded() !== undefined;
  }

  protected toggle() {
    const isExpanded = !this.isExpanded();
    this.isExpanded.set(isExpanded);
    this.sectionChange.emit(isExpanded);
    if (isExpanded) setTimeout(() => this.host.scrollIntoView({ behavior: 'smooth', block: 'start' }), 200);
  }
}
