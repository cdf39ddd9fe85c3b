import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import { HttpJamsService } from '@backend/jams/http-jams.service';
import { JwtService } from '@kernel/auth/jwt.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { JamsService } from '@kernel/ports/jams.service';

/** What the stores of jams need to send requests that a test answers, for a signed-in visitor. */
export const provideJamsServer = () => [
  provideHttpClient(),
  provideHttpClientTesting(),
  { provide: JamsService, useExisting: HttpJamsService },
  { provide: JwtService, useValue: { loggedIn: true } },
];

/** Waits for the request, answers it, and gives back what it carried. */
export async function answer(path: string, body: object, status = 200): Promise<unknown> {
  const network = TestBed.inject(HttpTestingController);
  return vi.waitFor(() => {
    const call = network.expectOne(`${AppConstants.SERVER}/api/${path}`);
    call.flush(body, { status, statusText: `${status}` });
    return call.request.body;
  });
}
