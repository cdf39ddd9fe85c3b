import { Service } from '@angular/core';
import { Subject } from 'rxjs';

/** Tells when the server has refused a change, which is not stored then. */
@Service()
export class Refusals {
  readonly heard = new Subject<void>();
}
