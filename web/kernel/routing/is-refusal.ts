import { HttpErrorResponse } from '@angular/common/http';

/** Whether the server has said no. A broken line and a server in trouble say nothing. */
export const isRefusal = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && failure.status >= 400 && failure.status < 500;
