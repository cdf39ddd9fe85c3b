/*
 * Plays a page that is left and then opened again by the same or another user. What was typed goes
 * to sessionStorage on pagehide, and a second set of services reads it back. Both pages share that
 * storage, so it is cleared after each case.
 */
import { TestBed } from '@angular/core/testing';
import { JwtService } from '@kernel/auth/jwt.service';
import { JamDraft } from './jam-draft';
import { JamForms } from './jam-forms';

/** The page as the user finds it after the site has been loaded anew. */
function open(user: number) {
  // Destroys the services of the page before, which also takes their pagehide listener off the
  // shared window.
  TestBed.resetTestingModule();
  const jwt = { loggedIn: true, tokenData: { data: { id: user } } };
  TestBed.configureTestingModule({
    providers: [JamForms, JamDraft, { provide: JwtService, useValue: jwt }],
  });
  // Must run before pagehide, as nothing is kept until there is a name.
  TestBed.inject(JamDraft).restore('new');
  return { jwt, forms: TestBed.inject(JamForms) };
}

describe('what a host has typed', () => {
  afterEach(() => sessionStorage.clear());

  it.each([
    ['comes back after an expired sign-in', false, 7, 'Kites'],
    ['is no business of the next user', false, 8, ''],
    ['goes with a page that the host loads anew', true, 7, ''],
  ])('%s', (_case, loggedIn, nextUser, name) => {
    const { jwt, forms } = open(7);
    const start = new Date('2030-01-01T10:00:00Z');
    for (const [field, value] of Object.entries({ name: 'Kites', startDate: start })) {
      forms.controls[field]!.setValue(value);
      // setValue leaves a control pristine, and only dirty ones are kept.
      forms.controls[field]!.markAsDirty();
    }
    forms.addCustomField({ name: 'Why?', type: 'input', options: [] });
    // JamDraft holds this same object, so its sign-in expires while the page is open.
    jwt.loggedIn = loggedIn;
    window.dispatchEvent(new Event('pagehide'));

    const later = open(nextUser).forms;
    expect(later.controls['name']!.value).toBe(name);
    expect(later.controls['startDate']!.value).toEqual(name ? start : null);
    expect(later.customFields).toHaveLength(name ? 1 : 0);
  });
});
