/*
 * Drives routed pages in a test with Angular's router harness and the testing HTTP backend.
 * `visit` has to come first: it configures TestBed and creates the harness through which the other
 * methods reach the page. After that a test presses buttons, fills fields and answers requests,
 * and reads the results from the element, the address and the list of toasts.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type Routes, Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { AppConstants } from '@kernel/environment/app-constants';
import { ToastService } from '@kernel/toasts/toast.service';
import { expect, vi } from 'vitest';

/** Some pages in a browser, used like a visitor does, whose requests the test answers. */
export class Pages {
  readonly toasts: string[] = [];
  private harness!: RouterTestingHarness;

  /** As a visitor who is signed in, or not. */
  async visit(
    address: string,
    routes: Routes,
    providers: Provider[],
    isLoggedIn: boolean,
  ): Promise<void> {
    // Set before the first inject, so that whatever reads the token on creation finds it. It is
    // removed otherwise, since localStorage outlasts a test.
    if (isLoggedIn) localStorage.setItem('access_token', 'token');
    else localStorage.removeItem('access_token');
    TestBed.configureTestingModule({
      providers: [
        provideRouter(routes),
        provideHttpClient(),
        provideHttpClientTesting(),
        ...providers,
      ],
    });
    // Subscribed before the first navigation, so that toasts raised while the first page loads are
    // kept too.
    TestBed.inject(ToastService).toastEvents$.subscribe(({ type, message }) =>
      this.toasts.push(`${type}: ${message}`),
    );
    this.harness = await RouterTestingHarness.create();
    await this.harness.navigateByUrl(address);
  }

  get address(): string {
    return TestBed.inject(Router).url;
  }

  async goTo(address: string): Promise<void> {
    await this.harness.navigateByUrl(address);
  }

  get text(): string {
    return this.element.textContent;
  }

  get element(): HTMLElement {
    return this.harness.fixture.nativeElement;
  }

  /** The request for this path, once it is sent; answers with what it carried. */
  async answer(path: string, reply: object, status = 200): Promise<unknown> {
    const network = TestBed.inject(HttpTestingController);
    // `expectOne` throws until exactly one open request matches, and `waitFor` tries again until
    // then. `flush` is bound because it is taken off its object.
    const { request, flush } = await vi.waitFor(() => {
      const call = network.expectOne(`${AppConstants.SERVER}/api/${path}`);
      return { request: call.request, flush: call.flush.bind(call) };
    });
    flush(reply, { status, statusText: `${status}` });
    // A turn of the event loop lets promise chains behind the reply run before stability is
    // awaited.
    await new Promise((done) => setTimeout(done));
    await this.harness.fixture.whenStable();
    return request.body instanceof FormData ? Object.fromEntries(request.body) : request.body;
  }

  button(text: string): HTMLButtonElement {
    // An aria-label outranks the text. Without a match the result is undefined despite the type,
    // which `press` relies on while it waits.
    return [...this.element.querySelectorAll('button')].find(
      ({ textContent, ariaLabel }) => (ariaLabel ?? textContent.trim()) === text,
    )!;
  }

  async press(text: string): Promise<void> {
    await vi.waitFor(() => expect(this.button(text)).toBeTruthy());
    this.button(text).click();
    await this.harness.fixture.whenStable();
  }

  async fill(selector: string, text: string): Promise<void> {
    const field = await vi.waitFor(() => {
      const found = this.element.querySelector<HTMLInputElement>(selector);
      expect(found).not.toBeNull();
      return found!;
    });
    if (field.isContentEditable) field.textContent = text;
    else field.value = text;
    // Setting a value from code fires no event, so forms would not notice the text.
    field.dispatchEvent(new Event('input'));
    await new Promise((done) => setTimeout(done));
    await this.harness.fixture.whenStable();
  }
}
