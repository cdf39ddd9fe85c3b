/*
 * Tests the profile's appearance editor through the page: a small host component binds it, and the
 * tests press buttons, type text and look at what is shown, sent and toasted. Only the account
 * service and the query bus are stubbed, so editor, store, panel and preview work together as they
 * do in use. Before each test the host is rendered and the editor opened with a profile whose
 * column is red. Helpers wait for the page to settle after each action, so expectations can follow
 * directly.
 */
import { provideHttpClient } from '@angular/common/http';
import { Component, signal, viewChild } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { InvalidCssError, UnauthorizedError } from '@kernel/errors/domain-errors';
import { AccountService } from '@kernel/ports/account.service';
import { QueryBus } from '@kernel/queries/query-bus';
import type { ProfileUser } from '@kernel/records/profile';
import type { ProfileSection } from '@kernel/styles/page-sections';
import { ToastService } from '@kernel/toasts/toast.service';
import type { LookOf } from '../editor/appearance-editor';
import { ProfileAppearanceEditorComponent } from './profile-appearance-editor.component';

type Look = LookOf<ProfileSection>;

/**
 * The style is stored text with single quotes, which is not strict JSON; the editor has to read it
 * all the same and sends it with double quotes.
 */
const user = { nick: 'Ana', style: { column: "{'color': 'red'}" }, registerDate: '2026-01-02' };

/**
 * The hr wears the live background look, so a test can ask the browser what the declarations
 * really come to.
 */
@Component({
  imports: [ProfileAppearanceEditorComponent],
  template: `<hr [style]="live().background" />
    <qg-profile-appearance-editor
      [trustedCSS]="applied"
      [(trustedCSSEdit)]="live"
      [userProfile]="user"
      (appearanceSave)="saved = $event"
    />`,
})
class PageComponent {
  readonly applied = { column: { color: 'red' } } as unknown as Look;
  readonly live = signal({} as Look);
  readonly user = user as unknown as ProfileUser;
  readonly editor = viewChild.required(ProfileAppearanceEditorComponent);
  saved?: Look;
}

describe('ProfileAppearanceEditorComponent', () => {
  let fixture: ComponentFixture<PageComponent>;
  let page: PageComponent;
  let toasts: string[];
  /** The profile as the server has it by now. */
  let stored: Pick<ProfileUser, 'style'>;
  const updateProfileCss = vi.fn();

  // The result is asserted to exist, but may be null at run time; tests for absence rely on that.
  const find = <E extends HTMLElement>(selector: string) =>
    (fixture.nativeElement as HTMLElement).querySelector<E>(selector)!;

  // Takes the last button with the text, as Background is both the label of a section and the
  // title of a box.
  async function press(text: string): Promise<void> {
    const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
    [...buttons].findLast((button) => button.textContent.trim() === text)!.click();
    await settle();
  }

  // Setting the value alone fires no event, so input is dispatched by hand for the editor to
  // notice.
  async function write(text: string): Promise<void> {
    const field = find<HTMLTextAreaElement>('textarea');
    field.value = text;
    field.dispatchEvent(new Event('input'));
    await settle();
  }

  // The timeout lets promises that are already resolved run their course before Angular is asked
  // whether it is stable.
  async function settle(): Promise<void> {
    await new Promise((done) => setTimeout(done));
    await fixture.whenStable();
  }

  beforeEach(async () => {
    // The query stub reads this variable at each call, so a test that assigns it changes what the
    // editor is told is stored.
    stored = user;
    // The mock is shared by all tests, so its calls and any rejection set by a former test are
    // cleared.
    updateProfileCss.mockReset().mockResolvedValue(undefined);
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideHttpClient(),
        { provide: AccountService, useValue: { updateProfileCss } },
        { provide: QueryBus, useValue: { execute: async () => ({ user: stored }) } },
      ],
    });
    toasts = [];
    TestBed.inject(ToastService).toastEvents$.subscribe(({ title, message }) =>
      toasts.push(`${title}: ${message}`),
    );
    fixture = TestBed.createComponent(PageComponent);
    page = fixture.componentInstance;
    await settle();
    // The editor is a required view child, so it can be reached only after the first rendering.
    page.editor().open(page.user);
    await settle();
  });

  it('shows a new form on the page at once, keeps it from tab to tab, and saves all sections', async () => {
    await press('Background');
    expect(page.live()).toMatchObject({ background: { background: '#fff' } });
    await press('Right Column');
    expect(find('app-text-box')).toBeTruthy();
    // The first tab is the background section, whose new form must have outlived the visit to the
    // other tab.
    find('.tabs button').click();
    await settle();
    expect(find('app-background-box')).toBeTruthy();

    await press('Save');
    const [sent] = updateProfileCss.mock.lastCall!;
    // All seven sections are sent, including those without any styles.
    expect(Object.keys(sent)).toHaveLength(7);
    expect(sent.background.toPrimitives()).toBe('{"background":"#fff"}');
    expect(sent.column.toPrimitives()).toBe('{"color":"red"}');
    expect(page.saved).toEqual(page.live());
    expect(toasts).toEqual(['Success: Updated correctly']);
  });

  it('shows why a text is refused, keeps the last valid look, and does not send broken texts', async () => {
    // The switch changes from the forms to the text field that write needs.
    find('[role=switch]').click();
    await settle();
    await write("{'color': 'blue'}");
    await write("{'color': 'gre");
    expect(find('[role=alert]').textContent).toBe('Invalid JSON');
    expect(page.live().background).toEqual({ color: 'blue' });
    await press('Save');
    expect(updateProfileCss).not.toHaveBeenCalled();

    // This text parses, unlike the one before, but holds a banned property, so it is refused for
    // another reason.
    await write("{'position': 'fixed'}");
    await press('Save');
    expect(updateProfileCss).not.toHaveBeenCalled();
    // A single toast for two attempts: the broken text is reported by the alert alone.
    expect(toasts).toEqual([
      'Error: Domain Exception: The CSS JSON Cannot have banned CSS Properties',
    ]);
    await write('{}');
    expect(find('[role=alert]')).toBeNull();
  });

  it('leaves nothing of the former styles on the page', async () => {
    find('[role=switch]').click();
    await settle();
    await write("{'border-top': '1px solid red', 'border-left': '1px solid red'}");
    // Were the top and left borders of the first text left over, the width would read 1px 3px 3px
    // 1px.
    await write("{'border': '3px solid red'}");
    expect(find('hr').style.borderWidth).toBe('3px');
  });

  it('previews declarations as the page shows them, in whatever order they are written', async () => {
    find('[role=switch]').click();
    await settle();
    // The shorthand background resets background-size, so applying these two in the written order
    // would lose cover.
    await write("{'background-size': 'cover', 'background': 'red'}");
    find('[role=switch]').click();
    await settle();
    const sizes = ['hr', '.preview .background'].map((name) => find(name).style.backgroundSize);
    expect(sizes).toEqual(['cover', 'cover']);
  });

  it('keeps the sections that were restyled in another window, unless its user says otherwise', async () => {
    // Another window has turned the column green, while this editor still holds the red it was
    // opened with.
    stored = { style: { column: '{"color":"green"}' } };
    await press('Background');
    await press('Save');
    const sent = () =>
      ['background', 'column'].map((name) =>
        updateProfileCss.mock.lastCall![0][name].toPrimitives(),
      );
    // The column was not touched here, so the stored green wins over the red from the opening.
    expect(sent()).toEqual(['{"background":"#fff"}', '{"color":"green"}']);
    expect(page.live().column).toEqual({ color: 'green' });

    // Now the conflict is in the very section that is edited next, and the stored column is gone.
    stored = { style: { background: '{"color":"pink"}' } };
    find('[role=switch]').click();
    await settle();
    await write("{'color': 'blue'}");
    // The first question is answered with no, which must stop the save; later ones with yes.
    const asked = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
    await press('Save');
    expect(updateProfileCss).toHaveBeenCalledTimes(1);
    await press('Save');
    expect(asked.mock.lastCall![0]).toContain('pink');
    // The user's blue replaces the pink, and the untouched column follows the server and is sent
    // empty.
    expect(sent()).toEqual(['{"color":"blue"}', '{}']);

    // It is written as the user wrote it, and stored as the server writes it.
    stored = { style: { background: '{"color":"blue"}' } };
    await write("{'color': 'red'}");
    await press('Save');
    // Still the two questions from before: other quotes and spaces do not count as a change.
    expect(asked).toHaveBeenCalledTimes(2);
    expect(sent()).toEqual(['{"color":"red"}', '{}']);
  });

  it('asks before a text that came back after a reload replaces what was stored meanwhile', async () => {
    find('[role=switch]').click();
    await settle();
    await write("{'color': 'blue'}");
    // Browsers fire this when a page is left; the unsaved text then survives the Cancel that
    // follows.
    window.dispatchEvent(new Event('pagehide'));
    await press('Cancel');
    stored = { style: { background: '{"color":"pink"}' } };
    // The profile passed in already has the pink, so comparing it with the stored one shows no
    // difference; the question must come because the text is older.
    page.editor().open({ ...page.user, ...stored });
    await settle();
    const asked = vi.spyOn(window, 'confirm').mockReturnValue(false);
    await press('Save');
    expect(asked.mock.lastCall?.[0]).toContain('pink');
    // Refusing keeps the text in the field, so no work is lost.
    expect(find<HTMLTextAreaElement>('textarea').value).toContain('blue');
  });

  it.each([
    [new InvalidCssError(), 'Invalid CSS: The CSS you tried to save is not valid'],
    [new UnauthorizedError(), expect.stringMatching(/^Error: /)],
  ])('tells that saving failed with %s', async (failure, toast) => {
    updateProfileCss.mockRejectedValue(failure);
    await press('Save');
    expect(toasts).toEqual([toast]);
    expect(page.saved).toBeUndefined();
    // The button must be usable again, so that the user can retry.
    expect(find<HTMLButtonElement>('.ends button').disabled).toBe(false);
  });

  it('starts again from the saved styles after it was cancelled', async () => {
    await press('Background');
    await press('Cancel');
    page.editor().open(page.user);
    await settle();
    expect(page.live()).toMatchObject({ background: {}, column: { color: 'red' } });
    // The form added before Cancel must not come back.
    expect(find('app-background-box')).toBeNull();
  });
});
