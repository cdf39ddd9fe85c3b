import { Component } from '@angular/core';

@Component({
  selector: 'app-root',
  template: `<main class="page"><h1 i18n="@@app.title">Quorvel Games</h1></main>`,
})
export class AppComponent {}
