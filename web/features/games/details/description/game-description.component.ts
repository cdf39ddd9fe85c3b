import {
  Component,
  ElementRef,
  EnvironmentInjector,
  afterRenderEffect,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { LucideChevronsDown, LucideChevronsUp } from '@ui-kit/icons';
import type { CssDeclarations } from '@kernel/records/appearance';
import { elementHeight } from '@ui-kit/layout/element-height';
import { replaceFramePlaceholders } from '@ui-kit/trusted-iframe/frame-placeholders';
import { EditableComponent } from '../editing/editable.component';

/** In pixels: a taller description is folded. */
const FOLD_HEIGHT = 1000;

/** The long description, with the videos and shop pages that the developer embedded. */
@Component({
  selector: 'app-game-description',
  imports: [EditableComponent, LucideChevronsDown, LucideChevronsUp],
  templateUrl: './game-description.component.html',
  styleUrl: './game-description.component.css',
})
export class GameDescriptionComponent {
  readonly title = input.required<string>();
  readonly html = input.required<string>();
  /** The developer's style for it. */
  readonly look = input<CssDeclarations>({});

  protected readonly descriptionExpanded = signal(false);
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly text = viewChild.required<ElementRef<HTMLElement>>('text');
  private readonly height = elementHeight(this.box);
  protected readonly isTall = computed(() => this.height() > FOLD_HEIGHT);

  constructor() {
    const application = inject(EnvironmentInjector);
    afterRenderEffect(() => {
      // Its developers may change it while it is shown.
      this.html();
      replaceFramePlaceholders(this.text().nativeElement, application);
    });
  }

  protected turnFold(): void {
    // Its reader is at its end, which goes.
    if (this.descriptionExpanded()) this.box().nativeElement.scrollIntoView();
    this.descriptionExpanded.update((isExpanded) => !isExpanded);
  }
}
