/*
 * Hands a page's look to `readableLook` from a template. As a pure pipe, it reruns only when it
 * gets a new object, not when the old one is mutated.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import { type Look, readableLook } from '@kernel/styles/readable-text';

/** See `readableLook`. */
@Pipe({ name: 'readable' })
export class ReadablePipe implements PipeTransform {
  transform<Section extends string>(look: Look<Section>): Look<Section> {
    return readableLook(look);
  }
}
