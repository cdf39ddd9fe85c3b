import { Pipe, type PipeTransform } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';

/** The address of a post's cover, as wide as its text. */
@Pipe({ name: 'newsCover' })
export class NewsCoverPipe implements PipeTransform {
  private readonly srcset = new SrcsetPipe();

  transform(cover: string, gameId: number): string {
    return `${AppConstants.BUCKET}/game-news/${gameId}/${this.srcset.transform(cover, 'medium')}`;
  }
}
