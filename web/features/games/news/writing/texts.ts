import { SUCCESS } from '@kernel/toasts/toast.service';

/** Title and text of the message after a post has been saved. */
export const SAVED = [
  SUCCESS,
  $localize`:@@games.writing.saved:Publication posted correctly`,
] as const;
