import { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { TROUBLE, causeOf, failureReason } from './failure-reason';

export type ToastType = 'success' | 'info' | 'warning' | 'error';
export type ToastPosition = 'right' | 'left' | 'center';

export interface ToastEvent {
  readonly title: string;
  readonly message: string;
  readonly type: ToastType;
  readonly position: ToastPosition;
}

/** The title of most toasts about what has worked. */
export const SUCCESS = $localize`:@@kernel.success:Success`;

/** In milliseconds: as long as a toast is in sight, the same trouble is not told again. */
const TOLD_TIME = 5000;

/** Tells the user something in passing; the toaster of the page frame shows it. */
@Injectable({ providedIn: 'root' })
export class ToastService {
  private readonly events = new Subject<ToastEvent>();
  readonly toastEvents$: Observable<ToastEvent> = this.events.asObservable();
  private readonly takenBack = new Subject<string | undefined>();
  /** Messages that don't hold any more, or that the page shows itself from now on. */
  readonly takenBack$: Observable<string | undefined> = this.takenBack.asObservable();
  private lastTrouble = -TOLD_TIME;

  success(title: string, message: string, position?: ToastPosition): void {
    this.emit('success', title, message, position);
  }

  info(title: string, message: string, position?: ToastPosition): void {
    this.emit('info', title, message, position);
  }

  warning(title: string, message: string, position?: ToastPosition): void {
    this.emit('warning', title, message, position);
  }

  error(title: string, message: string, position?: ToastPosition): void {
    this.emit('error', title, message, position);
  }

  /** Tells why something failed; a lost connection once, however many requests it broke. */
  failure(failure: unknown): void {
    const reason = failureReason(failure);
    if (reason) return this.error('Error', reason);
    // The browser lists failed requests itself.
    if (!(causeOf(failure) instanceof HttpErrorResponse)) console.error(failure);
    if (performance.now() - this.lastTrouble < TOLD_TIME) return;
    this.lastTrouble = performance.now();
    this.error($localize`:@@kernel.failure.title:Something went wrong`, TROUBLE);
  }

  /** For what stands on a page in place of something that could not be loaded. */
  leaveTroubleToPage(): void {
    this.lastTrouble = performance.now();
    this.takeBack(TROUBLE);
  }

  /** For what a new attempt makes untrue. */
  takeBack(message: string | undefined): void {
    this.takenBack.next(message);
  }

  private emit(
    type: ToastType,
    title: string,
    message: string,
    position: ToastPosition = 'right',
  ): void {
    this.events.next({ title, message, type, position });
  }
}
