/*
 * Fills a real EventForm with a stored event, edits it as a user would, and checks which changes
 * would be sent and which input is refused.
 */
import type { Event } from '@kernel/records/event';
import { EventForm } from './event-form';

/**
 * The start has 42 seconds for the case of the same minute: a picked 18:00 must count as
 * unchanged.
 */
const event = {
  name: 'Expo',
  description: '<p>Games</p>',
  url: 'expo',
  eventKey: 'sesame',
  primaryColor: '#000',
  secondaryColor: '#fff',
  country: 'ES',
  webLink: 'https://expo.test',
  twitterLink: null,
  startDate: '2027-03-01T18:00:42.000Z',
  endDate: null,
} as Event;

describe('the form of an event', () => {
  function edited(changes: Parameters<EventForm['patchValue']>[0]): EventForm {
    const form = new EventForm();
    form.patchForm(event);
    // As the widgets do.
    for (const [name, value] of Object.entries(changes)) {
      // The name must be one of the form's controls.
      const control = form.get(name)!;
      // Setting a value from code does not mark a control as dirty, so this is done by hand.
      control.markAsDirty();
      control.setValue(value);
    }
    return form;
  }

  it.each([
    ['nothing', {}, {}],
    ['a text', { name: 'Fair' }, { name: 'Fair' }],
    ['an emptied link', { webLink: '' }, { webLink: null }],
    ['an emptied description', { description: '' }, { description: null }],
    ['no country', { country: 'null' }, { country: null }],
    [
      'a new date',
      { endDate: new Date('2027-03-02T10:00Z') },
      { endDate: '2027-03-02T10:00:00.000Z' },
    ],
    ['an emptied date', { startDate: null }, { startDate: null }],
    ['the same minute', { startDate: new Date('2027-03-01T18:00Z') }, {}],
    ['a date that never was', { endDate: null }, {}],
  ])('sends %s', (_name, changes, sent) => {
    const form = edited(changes);
    expect(form.getModifiedValues()).toEqual(sent);
    expect(form.hasChanges).toBe(Object.keys(sent).length > 0);
  });

  // The last case ends the event at 17:00, an hour before its start.
  it.each([
    { name: ' ' },
    { eventKey: '' },
    { url: '' },
    { url: 'My Event' },
    { webLink: 'not a link' },
    { endDate: new Date('2027-03-01T17:00Z') },
  ])('refuses %o', (changes) => {
    expect(edited(changes).valid).toBe(false);
  });
});
