import { isPlatformBrowser } from '@angular/common';
import { PLATFORM_ID, Pipe, type PipeTransform, inject } from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';

const VIDEO = /^(https?:\/\/)?(www\.)?(youtube\.com|youtu\.be)\/embed\/[\w-]+$/;

/** Lets a frame load a video of the video service, and nothing else. */
@Pipe({ name: 'safe' })
export class SafePipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);
  /** Even an empty frame that came with the page can load twice, and take a step of the way back. */
  private readonly isBrowser = isPlatformBrowser(inject(PLATFORM_ID));

  transform(url: string | null | undefined): SafeResourceUrl | null {
    const isShown = this.isBrowser && url && VIDEO.test(url);
    return isShown ? this.sanitizer.bypassSecurityTrustResourceUrl(url) : null;
  }
}
