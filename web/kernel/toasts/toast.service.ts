import { Injectable } from '@angular/core';
import { Observable, Subject } from 'rxjs';

export type ToastType = 'success' | 'info' | 'warning' | 'error';
export type ToastPosition = 'right' | 'left' | 'center';

export interface ToastEvent {
  readonly title: string;
  readonly message: string;
  readonly type: ToastType;
  readonly position: ToastPosition;
}

/** Tells the user something in passing; the toaster of the page frame shows it. */
@Injectable({ providedIn: 'root' })
export class ToastService {
  private readonly events = new Subject<ToastEvent>();
  readonly toastEvents$: Observable<ToastEvent> = this.events.asObservable();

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

  private emit(
    type: ToastType,
    title: string,
    message: string,
    position: ToastPosition = 'right',
  ): void {
    this.events.next({ title, message, type, position });
  }
}
