import { Pipe, type PipeTransform } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';

/** The address of a game's cover or screenshot; empty without one. */
@Pipe({ name: 'gamePicture' })
export class GamePicturePipe implements PipeTransform {
  private readonly srcset = new SrcsetPipe();

  /** The pictures of a game that awaits approval travel with its record, as Base64 text. */
  transform(
    picture: string | undefined,
    size: 'small' | 'medium' | 'large',
    isPendingGame = false,
  ): string {
    if (!picture) return '';
    if (isPendingGame) return `data:image/jpeg;base64,${picture}`;
    const file = size === 'large' ? picture : this.srcset.transform(picture, size);
    return `${AppConstants.BUCKET}/games/${file}`;
  }
}
