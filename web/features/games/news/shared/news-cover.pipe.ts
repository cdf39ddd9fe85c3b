import { Pipe, type PipeTransform } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';

/** The address of a post's cover. */
@Pipe({ name: 'newsCover' })
export class NewsCoverPipe implements PipeTransform {
  transform(cover: string, gameId: number): string {
    return `${AppConstants.BUCKET}/game-news/${gameId}/${cover}`;
  }
}
