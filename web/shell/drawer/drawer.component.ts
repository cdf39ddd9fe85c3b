import { Component, input, output, signal } from '@angular/core';

/** A panel that slides in over the page from one edge of the window. */
@Component({
  selector: 'qg-drawer',
  styleUrl: './drawer.component.css',
  template: `
    <ng-content select="[slot=drawerTrigger]" />
    @if (isOpen()) {
      <div class="panel" [class]="position()">
        <ng-content select="[slot=drawerContent]" />
      </div>
    }
  `,
})
export class DrawerComponent {
  readonly position = input<'left' | 'right' | 'top' | 'bottom'>('left');
  readonly closed = output<void>();
  readonly isOpen = signal(false);

  toggleDrawer(): void {
    if (this.isOpen()) this.close();
    else this.open();
  }

  open(): void {
    this.isOpen.set(true);
  }

  close(): void {
    this.isOpen.set(false);
    this.closed.emit();
  }
}
