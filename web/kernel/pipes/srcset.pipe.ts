import { Pipe, type PipeTransform } from '@angular/core';

const LAST_LARGE = /\blarge\b(?!.*\blarge\b)/;

/** The name under which the bucket keeps another size of a stored image. */
@Pipe({ name: 'srcset' })
export class SrcsetPipe implements PipeTransform {
  transform(fileName: string | null | undefined, size: 'medium' | 'small'): string {
    return fileName?.replace(LAST_LARGE, size) ?? '';
  }
}
