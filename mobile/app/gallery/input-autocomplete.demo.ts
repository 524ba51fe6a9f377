import { Component, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { InputAutocompleteComponent } from '@mobile/blocks/fields/input-autocomplete.component';

const PLACES = [
  'Bahnhofstrasse 1, Zürich',
  'Bahnhofplatz 10, Bern',
  'Verwaltungsgebäude der Industriellen Betriebe, Bahnhofstrasse 120a, St. Gallen',
];

/** Type "ba" to get suggestions, or anything else to get none. */
@Component({
  selector: 'app-input-autocomplete-demo',
  imports: [FormsModule, InputAutocompleteComponent],
  host: { style: 'display: block' },
  template: `
    <app-input-autocomplete
      fid="gallery-empty"
      [textOptions]="texts"
      [suggestions]="suggestions()"
      [showSpinner]="isSearching()"
      (searchChange)="search($event)"
    />
    <app-input-autocomplete
      fid="gallery-filled"
      errorMsg="Must be a valid location."
      [textOptions]="texts"
      [suggestions]="suggestions()"
      [showSpinner]="isSearching()"
      [(ngModel)]="place"
      (searchChange)="search($event)"
    />
    <app-input-autocomplete fid="gallery-readonly" [textOptions]="texts" [readonly]="true" [(ngModel)]="place" />
  `,
})
export default class InputAutocompleteDemo {
  protected readonly texts = { label: 'Location', title: 'Select location', placeholder: 'Search locations' };
  protected readonly suggestions = signal<string[]>([]);
  protected readonly isSearching = signal(false);
  protected place = PLACES[0];

  protected search(text: string) {
    this.isSearching.set(true);
    setTimeout(() => {
      this.suggestions.set(text ? PLACES.filter(place => place.toLowerCase().includes(text.toLowerCase())) : []);
      this.isSearching.set(false);
    }, 1000);
  }
}
