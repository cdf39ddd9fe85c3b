import { type ErrorHandler, REQUEST_CONTEXT, Service, inject } from '@angular/core';
import type { Drawing } from '../../draw';

/** A page on which something went wrong is not sent half drawn. */
@Service()
export class DrawingFailures implements ErrorHandler {
  private readonly drawing = inject(REQUEST_CONTEXT) as Drawing | null;

  handleError(error: unknown): void {
    this.drawing?.fail(error);
  }
}
