import {
  type FieldTree,
  form,
  maxLength,
  pattern,
  required,
  validate,
} from '@angular/forms/signals';
import type { WritableSignal } from '@angular/core';
import { NOT_BLANK, kebabCaseSchemaValidator } from '@kernel/forms/control-validators';

/** What a developer writes, without the cover. */
export interface PostDraft {
  readonly title: string;
  /** HTML. */
  readonly body: string;
  /** The post's address word; empty for none. */
  readonly url: string;
}

/** In bytes: a cover must be smaller. */
export const COVER_LIMIT = 4 * 1024 * 1024;

/** The form of a post; `slugMessage` replaces the usual text about a wrong address word. */
export const postForm = (
  draft: WritableSignal<PostDraft>,
  slugMessage?: string,
): FieldTree<PostDraft> =>
  form(draft, (path) => {
    required(path.title);
    pattern(path.title, NOT_BLANK);
    maxLength(path.title, 260);
    required(path.body);
    maxLength(path.url, 160);
    validate(path.url, ({ value }) => {
      const error = kebabCaseSchemaValidator(value());
      return error && { ...error, message: slugMessage ?? error.message };
    });
  });
