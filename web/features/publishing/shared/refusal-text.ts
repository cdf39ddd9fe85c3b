/*
 * Compares a failure with the known error classes, one after the other, and returns the texts of
 * the first that fits. Bad requests whose body carries a message come last and show that message
 * as the server wrote it. Callers have to deal with undefined, which stands for every other
 * failure.
 */
import { HttpErrorResponse } from '@angular/common/http';
import {
  ExecutableNotFoundError,
  IndexHtmlNotFoundError,
  InvalidGameFileError,
  InvalidGameVersionError,
} from '@kernel/errors/domain-errors';

/** Title and text of the toast that tells why builds were refused; nothing for other failures. */
export function refusalText(failure: Error): [title: string, text: string] | undefined {
  // Goes by class, so an error must be thrown as an instance; a plain object with the same name
  // falls through.
  if (failure instanceof IndexHtmlNotFoundError) {
    return [
      $localize`:@@publishing.update.noIndex.title:index.html not found`,
      $localize`:@@publishing.update.noIndex.text:index.html was not found inside the zip file root`,
    ];
  }
  if (failure instanceof InvalidGameFileError) {
    return [
      $localize`:@@publishing.update.noZip.title:Invalid Zip`,
      $localize`:@@publishing.update.noZip.text:Uploaded file is not a valid .zip file`,
    ];
  }
  if (failure instanceof InvalidGameVersionError) {
    return [
      $localize`:@@publishing.update.badVersion.title:Invalid version`,
      $localize`:@@publishing.update.badVersion.text:Please enter a version under 60 chars and different from current game version`,
    ];
  }
  if (failure instanceof ExecutableNotFoundError) {
    return [
      $localize`:@@publishing.update.noExecutable.title:Executable not found`,
      $localize`:@@publishing.update.noExecutable.text:Executable filename provided was not found inside zip file`,
    ];
  }
  // The body may be null, hence the optional access, and an empty message counts as none. Status
  // 400 with the message 'Too long' gives ['Error', 'Too long']; status 500 with the same body
  // gives undefined.
  if (failure instanceof HttpErrorResponse && failure.status === 400 && failure.error?.message) {
    return ['Error', failure.error.message];
  }
  return undefined;
}
