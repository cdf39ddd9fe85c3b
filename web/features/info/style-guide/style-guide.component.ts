/*
 * Shows the style notation with examples and checks what the visitor types into a playground. The
 * text lives in the playground signal, which the form writes to. getTrustedCSS sends a text to the
 * validation service and puts the outcome into two signals, the accepted declarations and a
 * message. Since answers may come out of order, each is compared with the current text before it
 * counts.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import type { CssDeclarations } from '@kernel/records/appearance';
import { CssValidationService } from '@kernel/styles/css-validation.service';
import { StyleBlockDirective } from '@ui-kit/directives/style-block.directive';
import { ADVANCED_EXAMPLES, BASIC_EXAMPLES, SAMPLE } from './examples';
import { JsonBoxComponent } from './json-box/json-box.component';

/** Teaches the notation in which users style their pages, with a playground to try it. */
@Component({
  selector: 'app-style-guide',
  imports: [FormField, JsonBoxComponent, NgTemplateOutlet, StyleBlockDirective],
  templateUrl: './style-guide.component.html',
  styleUrl: './style-guide.component.css',
})
export class StyleGuideComponent {
  private readonly metaService = inject(MetaService);
  private readonly cssValidation = inject(CssValidationService);

  protected readonly sample = SAMPLE;
  /**
   * Pairs rather than an object, since the same key stands here twice.
   */
  protected readonly genericForm = [
    ['key', 'value'],
    ['key', 'value'],
  ] as const;
  protected readonly basicExamples = BASIC_EXAMPLES;
  protected readonly advancedExamples = ADVANCED_EXAMPLES;
  protected readonly cssTutorial =
    'https://developer.mozilla.org/docs/Learn_web_development/Core/Styling_basics/What_is_CSS';

  private readonly playground = signal({ input: '{}' });
  protected readonly playgroundForm = form(this.playground);
  protected readonly message = signal('');
  /**
   * The last block that was accepted; undefined until the first one is.
   */
  protected readonly trustedCSS = signal<CssDeclarations | undefined>(undefined);

  constructor() {
    this.updateMeta();
  }

  updateMeta(): void {
    this.metaService.updateAll(
      $localize`:@@info.styleGuide.pageTitle:Style guide`,
      $localize`:@@info.styleGuide.description:In this guide we will show you how profile and game page customization works and how to get the better looking page`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    this.metaService.setCanonicalUrl('style-guide');
  }

  /** A block that is refused leaves the preview as it was. */
  protected async getTrustedCSS(text: string): Promise<void> {
    // Both outcomes end in the same shape, so the code below needs no branch. A refusal arrives as
    // a rejected promise whose reason is taken as the message itself, and it carries the present
    // declarations along, so setting them again changes nothing. An accepted block clears the
    // message.
    const outcome = await this.cssValidation.getTrustedCSS(text).then(
      (css) => ({ css, message: '' }),
      (message: string) => ({ css: this.trustedCSS(), message }),
    );
    // Blocks with pictures take longer; by then the text may be another one.
    if (text !== this.playground().input) return;

    this.trustedCSS.set(outcome.css);
    this.message.set(outcome.message);
  }
}
