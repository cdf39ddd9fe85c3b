/*
 * Checks how `RecordForm` keeps a user's changes apart from what is stored, first alone and then
 * through `OthersChanges`. Each case starts with a form that follows the same record, types into
 * it and lets another version of the record arrive. An accepted `mayReplace` makes the form follow
 * that version and notes the remaining changes as sent, so later calls in a case depend on the
 * earlier ones.
 */
import { FormControl } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { Refusals } from '@kernel/requests/refusals';
import { OthersChanges } from './others-changes';
import { RecordForm } from './record-form';

describe('the form of a stored record', () => {
  const stored = { title: 'Kite', text: '<p>Fly</p>', date: new Date('2026-05-01T10:00:30Z') };
  const start = () => {
    const form = new RecordForm({
      title: new FormControl('', { nonNullable: true }),
      text: new FormControl('', { nonNullable: true }),
      date: new FormControl<Date | null>(null),
    });
    form.follow(stored);
    return form;
  };

  it('sends only what its user has changed, and follows the record in the rest', () => {
    const form = start();
    // A picker knows no seconds.
    form.patchValue({ title: 'Kites', date: new Date('2026-05-01T10:00:00Z') });
    // The date is 30 seconds off the stored one and still counts as unchanged, so only the title
    // is to be sent.
    expect(form.changes()).toEqual({ title: 'Kites' });

    form.follow({ ...stored, text: '<p>Fly higher</p>' });
    expect(form.getRawValue()).toMatchObject({ title: 'Kites', text: '<p>Fly higher</p>' });
    expect(form.changes()).toEqual({ title: 'Kites' });
  });

  it('keeps what is typed during a save as another change', () => {
    const form = start();
    form.controls.title.setValue('Kites');
    const sent = form.changes();
    form.controls.title.setValue('Kites 2');
    // The stored title becomes 'Kites' while the form holds 'Kites 2': that is a new change, and
    // typing 'Kites' again ends it.
    form.settle(sent);
    form.follow({ ...stored, title: 'Kites' });
    expect(form.changes()).toEqual({ title: 'Kites 2' });
    form.controls.title.setValue('Kites');
    expect(form.hasChanges).toBe(false);
  });

  it("asks before it replaces somebody else's text, and only then", () => {
    const asked = vi.spyOn(window, 'confirm').mockReturnValue(false);
    const others = TestBed.inject(OthersChanges);
    const form = start();
    form.controls.title.setValue('Kites');
    expect(others.mayReplace(form, { ...stored, text: '<p>New</p>' })).toBe(true);
    expect(others.mayReplace(form, { ...stored, title: 'Kites' })).toBe(true);
    // So the server has stored it, although nobody heard its answer.
    form.controls.title.setValue('Kites  over the sea ');
    expect(others.mayReplace(form, { ...stored, title: 'Kites over the sea' })).toBe(true);
    expect(others.mayReplace(form, { ...stored, title: 'kites-over-the-sea' })).toBe(true);
    expect(asked).not.toHaveBeenCalled();

    form.controls.text.setValue('<p>Mine</p>');
    const theirs = { ...stored, text: '<p>Theirs &amp; <b>long</b></p>' };
    // A "no" returns before `follow`, so the form still compares with the old record and the same
    // call asks again below.
    expect(others.mayReplace(form, theirs)).toBe(false);
    expect(asked.mock.lastCall?.[0]).toContain('"Theirs & long"');
    asked.mockReturnValue(true);
    expect(others.mayReplace(form, theirs)).toBe(true);
    expect(form.changes()).toMatchObject({ text: '<p>Mine</p>' });
  });

  it('knows that what it has sent may be stored until it hears of a refusal', () => {
    const asked = vi.spyOn(window, 'confirm').mockReturnValue(false);
    const others = TestBed.inject(OthersChanges);
    const form = start();
    form.controls.title.setValue('Kites');
    expect(others.mayReplace(form, stored)).toBe(true);
    form.controls.title.setValue('Kite');
    // 'Kite' equals the stored title, but 'Kites' was sent and may be stored by now, so going back
    // counts as a change.
    expect(form.changes()).toEqual({ title: 'Kite' });
    form.controls.title.setValue('Kites 2');
    expect(others.mayReplace(form, { ...stored, title: 'Kites' })).toBe(true);
    expect(asked).not.toHaveBeenCalled();

    // A refusal empties what the form notes as sent, here 'Kites 2'. The same title arriving
    // afterwards is taken for somebody else's.
    TestBed.inject(Refusals).heard.next();
    form.controls.title.setValue('Kites 3');
    expect(others.mayReplace(form, { ...stored, title: 'Kites 2' })).toBe(false);
  });
});
