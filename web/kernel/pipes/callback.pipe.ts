import { Pipe, type PipeTransform } from '@angular/core';

/** The records whose title contains a text. Impure, since pages change such lists in place. */
@Pipe({ name: 'filterTitle', pure: false })
export class CallbackPipe implements PipeTransform {
  transform<List extends readonly { title: string }[] | null | undefined>(
    list: List,
    text: string | null | undefined,
  ): List {
    if (!list || !text) return list;
    const wanted = text.toLowerCase();
    return list.filter(({ title }) => title.toLowerCase().includes(wanted)) as unknown as List;
  }
}
