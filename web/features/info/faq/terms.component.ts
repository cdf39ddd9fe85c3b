import { Component } from '@angular/core';

/** What users and the platform agree on. */
@Component({
  selector: 'app-terms',
  templateUrl: './terms.component.html',
})
export class TermsComponent {}
