/*
 * Checks CaptchaComponent with a fake RecaptchaService, so that no outside script is loaded. One
 * test plays the service's part by calling the callbacks that the component handed to it; the
 * others check what is shown when the service can't be used.
 */
import { TestBed } from '@angular/core/testing';
import { CaptchaComponent } from './captcha.component';
import { CAPTCHA_SETTINGS, CaptchaSettings } from './captcha.settings';
import { Recaptcha, RecaptchaService } from './recaptcha.service';

describe('CaptchaComponent', () => {
  async function open(settings: CaptchaSettings, load: () => Promise<Recaptcha>) {
    TestBed.configureTestingModule({
      providers: [
        { provide: CAPTCHA_SETTINGS, useValue: settings },
        { provide: RecaptchaService, useValue: { load } },
      ],
    });
    const fixture = TestBed.createComponent(CaptchaComponent);
    const answers: (string | null)[] = [];
    fixture.componentInstance.answer.subscribe((answer) => answers.push(answer));
    // Waits twice: the first render starts the loading, and its outcome changes the state, which
    // has to be rendered in turn.
    await fixture.whenStable();
    await fixture.whenStable();
    return { fixture, answers, element: fixture.nativeElement as HTMLElement };
  }

  it('passes on what the service says, as long as the page is open', async () => {
    const render = vi.fn<Recaptcha['render']>();
    const service = { ready: vi.fn(), render };
    const { fixture, answers, element } = await open(
      { siteKey: 'key', hasStandIn: true },
      async () => service,
    );
    // The arguments of the first render call: where the widget goes, and the options with the
    // callbacks.
    const [place, options] = render.mock.calls[0]!;
    expect(element.contains(place)).toBe(true);
    expect(options.sitekey).toBe('key');

    options.callback('solved');
    options['expired-callback']();
    // After this the page counts as left, so "late" must not appear among the answers.
    fixture.destroy();
    options.callback('late');
    expect(answers).toEqual(['solved', null]);
  });

  // In the first row load is never called, since without a key the component starts as
  // unavailable. In the other two it is called and rejects.
  it.each([
    ['a plain box without a key', '', true, 'a robot'],
    ['a plain box when the service is out of reach', 'key', true, 'a robot'],
    ['what is wrong, where a release must not do without', 'key', false, 'could not be loaded'],
  ])('shows %s', async (_name, siteKey, hasStandIn, text) => {
    // Keeps the expected failure, which the component logs, out of the test output.
    vi.spyOn(console, 'error').mockReturnValue();
    const { element } = await open({ siteKey, hasStandIn }, () => Promise.reject(new Error()));
    expect(element.textContent).toContain(text);
    expect(element.querySelector('input') !== null).toBe(hasStandIn);
  });
});
