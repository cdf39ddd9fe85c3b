import { TestBed } from '@angular/core/testing';
import type { Jam } from '@kernel/records/jam';
import { JamForms } from '../fields/jam-forms';
import { fillForms, hasChanges, takeChanges } from './jam-changes';

const jam = {
  id: 5,
  url: 'kites',
  name: 'Kites',
  description: 'Wind',
  text: '<p>Up</p>',
  primaryColor: '#000',
  secondaryColor: '#fff',
  tags: ['wind'],
  startDate: '2030-01-01T10:00:30.000Z',
  endDate: null,
  votingType: 'rating',
  votingScope: 'all',
  votingCategories: ['Art'],
  maxWinners: 2,
  hiddenVotes: true,
  isPrivate: false,
  automaticFinish: true,
  customFields: [{ name: 'Why?', type: 'input', options: [] }],
  editionOf: { id: 3 },
} as unknown as Jam;

/** As a host does: through the field. */
function type(forms: JamForms, field: string, value: unknown): void {
  forms.controls[field]!.markAsDirty();
  forms.controls[field]!.setValue(value);
}

describe('the changes of a jam', () => {
  let forms: JamForms;
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [JamForms] });
    forms = TestBed.inject(JamForms);
    fillForms(forms, jam);
  });

  it('are none for a date that a picker reports back without its seconds', () => {
    expect(hasChanges(forms, jam)).toBe(false);
    type(forms, 'startDate', new Date('2030-01-01T10:00:00Z'));
    expect(hasChanges(forms, jam)).toBe(false);
    type(forms, 'startDate', new Date('2030-01-01T10:01:00Z'));
    expect(hasChanges(forms, jam)).toBe(true);
  });

  it('hold what was touched, in the form in which it travels', () => {
    type(forms, 'url', 'My Kites');
    type(forms, 'maxWinners', '3');
    type(forms, 'editionOf', 'no');
    type(forms, 'startDate', null);
    const { timeZone, customFields, ...changed } = takeChanges(forms, jam).props;
    expect([timeZone, customFields]).toEqual([expect.any(String), jam.customFields]);
    expect(changed).toEqual({ url: 'my-kites', maxWinners: 3, editionOf: null, startDate: null });
  });

  it('stay open when they are made during a save, and only then', () => {
    type(forms, 'name', 'Kites 2');
    type(forms, 'description', 'More wind');
    forms.addCustomField();
    const { settle } = takeChanges(forms, jam);
    type(forms, 'name', 'Kites 3');
    settle();
    const { name, description } = takeChanges(forms, jam).props;
    expect([name, description]).toEqual(['Kites 3', undefined]);
    expect(forms.customFieldsForm.dirty).toBe(false);
  });

  it('leave out a picture that is too large, but not a trophy that is a drawing', () => {
    const size = 4 * 1024 * 1024;
    const file = (mediaType: string, length: number) =>
      new File([new Uint8Array(length)], 'picture', { type: mediaType });
    forms.pictures.banner.take(file('image/png', size));
    forms.pictures.icon.take(file('image/png', size - 1));
    forms.pictures.winnerTrophyImage.take(file('image/svg+xml', size));
    const { banner, icon, winnerTrophyImage } = takeChanges(forms, jam).props;
    expect([banner, icon?.size, winnerTrophyImage?.size]).toEqual([undefined, size - 1, size]);
  });
});
