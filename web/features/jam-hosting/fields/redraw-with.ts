import { ChangeDetectorRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';

/** Draws a component anew when its fields change from elsewhere, as after a save of another host. */
export function redrawWith(fields: AbstractControl): void {
  const view = inject(ChangeDetectorRef);
  fields.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => view.markForCheck());
}
