import { Pipe, type PipeTransform, inject } from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';

const VIDEO = /^(https?:\/\/)?(www\.)?(youtube\.com|youtu\.be)\/embed\/[\w-]+$/;

/** Lets a frame load a video of the video service, and nothing else. */
@Pipe({ name: 'safe' })
export class SafePipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(url: string | null | undefined): SafeResourceUrl | null {
    return url && VIDEO.test(url) ? this.sanitizer.bypassSecurityTrustResourceUrl(url) : null;
  }
}
