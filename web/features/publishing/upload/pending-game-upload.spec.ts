/*
 * Follows a game from the forms to the data that is sent. `beforeEach` fills a real `UploadForms`
 * until nothing is missing, and each test then spoils, extends or reloads it. `openTasks` shows
 * what is still asked, and `pendingGameUpload` what would be sent. The table at the end checks
 * `findImageError` by itself.
 */
import { TestBed } from '@angular/core/testing';
import { findImageError } from './advanced-step/find-image-error';
import { openTasks } from './open-tasks';
import { pendingGameUpload } from './pending-game-upload';
import type { MadeWith } from '@kernel/games/made-with';
import { NO_REQUIREMENTS } from '@kernel/games/no-requirements';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import { MAX_COVER_SIZE } from '../shared/pictures/cover-picker.component';
import { newEpisode } from '../shared/tutorials/tutorial-forms';
import { type EnteredGame, UploadForms } from './upload-forms';

const picture = new File(['x'], 'a.png');
const archive = new File(['x'], 'a.zip');

const madeWith = (changes: Partial<MadeWith>) => ({
  engine: 'Unity',
  technologies: ['C#'],
  ...changes,
});

describe('the forms of a new game', () => {
  let forms: UploadForms;
  // Reads `forms` at the moment of the call, so it follows when a test puts a new instance there.
  const upload = () => pendingGameUpload(forms, { developer: 3, lateSubmissionCode: null });
  const tasks = (step: number) => openTasks(step, forms, false);

  beforeEach(() => {
    // `UploadForms` isn't provided in root, so the test has to provide it. Each test gets its own
    // instance.
    TestBed.configureTestingModule({ providers: [UploadForms] });
    forms = TestBed.inject(UploadForms);
    void forms.cover.take(picture);
    forms.images.add([picture]);
    forms.basicInformationForm.patchValue({
      title: 'Kite',
      shortDescription: 'Fly',
      genres: [4, 2],
    });
    forms.advancedInformationForm.patchValue({
      requirements: { ...NO_REQUIREMENTS, storage: '1 GB' },
      description: '<p>Fly</p>',
    });
    // HTML is the one platform without an executable name, so a file and a version complete this
    // build.
    forms.gameFileForm.patchValue({ htmlFile: archive, htmlVersion: '1' });
  });

  it('let the developer through once they hold all that is needed', () => {
    // `flatMap` also passes an index and the array, but `tasks` takes the step alone.
    expect([1, 2, 3, 4, 5].flatMap(tasks)).toEqual([]);
  });

  // Each row holds a step, a change that spoils it and a part of the text expected then. The
  // values lie just past a limit where there is one: 61 characters for a title of at most 60, 9
  // technologies where 8 are allowed, one byte more than `MAX_COVER_SIZE`.
  it.each([
    [
      1,
      () => forms.cover.take(new File([new Uint8Array(MAX_COVER_SIZE + 1)], 'a.png')),
      'under 4MB',
    ],
    [1, () => forms.basicInformationForm.patchValue({ genres: [] }), 'Pick a genre'],
    [1, () => forms.basicInformationForm.patchValue({ title: 'x'.repeat(61) }), 'Shorten'],
    [1, () => forms.askFor([{ name: 'Theme?', type: 'input', options: [] }]), 'questions'],
    [2, () => forms.images.drop(), 'Select an image'],
    [2, () => forms.advancedInformationForm.patchValue({ urlIdentifier: 'kite!' }), 'custom URL'],
    [
      3,
      () => forms.technicalInformationForm.patchValue({ madeWith: madeWith({ engine: '' }) }),
      'Name the engine',
    ],
    [3, () => forms.technicalInformationForm.patchValue({ teamSize: '0' }), 'team size'],
    [
      3,
      () =>
        forms.technicalInformationForm.patchValue({
          madeWith: madeWith({ technologies: Array(9).fill('a') }),
        }),
      '8 technologies',
    ],
    [5, () => forms.gameFileForm.patchValue({ htmlFile: null }), 'Select a game file'],
    [5, () => forms.gameFileForm.patchValue({ htmlVersion: '' }), 'version of the HTML game'],
    [
      5,
      () => forms.gameFileForm.patchValue({ linuxFile: archive, linuxVersion: '1' }),
      'executable name of the Linux game',
    ],
    [5, () => forms.gameFileForm.patchValue({ htmlResolution: '1200 x 400' }), '1200x400'],
  ])('say what is missing in step %i', (step, spoil, text) => {
    void spoil();
    // The list must hold exactly one text, so a change that raises a second task fails as well.
    // The Linux row, for instance, adds a file and a version, and only the executable name may be
    // missing.
    expect(tasks(step)).toEqual([expect.stringContaining(text)]);
  });

  // Covers the values that change their shape on the way: the address becomes kebab case, the team
  // size a number, and the requirements and tutorials JSON texts.
  it('become what is sent', () => {
    forms.advancedInformationForm.patchValue({
      urlIdentifier: 'My Cool_Game',
      requirements: { ...NO_REQUIREMENTS, storage: '1 GB', os: 'Any' },
    });
    forms.technicalInformationForm.patchValue({
      madeWith: madeWith({ engine: 'Own' }),
      teamSize: '2',
    });
    const episode = newEpisode();
    episode.controls.parts.at(0).patchValue({ type: 'code', value: 'x = 1' });
    forms.codeAndTutorialsForm.push(episode);
    const game = upload();
    // The requirements are compared as text, so the order of the keys counts. `os` comes first
    // although it is set after `storage`, because a spread key keeps its place when it is set
    // again.
    expect(game).toMatchObject({
      title: 'Kite',
      engine: 'Own',
      urlIdentifier: 'my-cool-game',
      teamSize: 2,
      immediatePublish: false,
      customJamFields: [],
      requirements: '{"os":"Any","cpu":"","gpu":"","ram":"","storage":"1 GB","other":""}',
    });
    expect([...game.images].map(({ name }) => name)).toEqual(['a.png']);
    // Parsed first, so that here the order of the keys doesn't matter. The text exists only
    // because an episode was added; without one it is undefined.
    expect(JSON.parse(game.codeAndTutorials!)).toEqual([
      {
        title: '',
        parts: [{ type: 'code', title: '', content: 'x = 1', language: 'js', description: '' }],
      },
    ]);
  });

  it('hold all but the files again after a reload', () => {
    const questions: JamCustomField[] = [{ name: 'Theme?', type: 'input', options: [] }];
    // The jam's page had chosen it.
    forms.basicInformationForm.patchValue({ jams: 12 });
    // `changes` reads `jam` straight from the control, so the number is part of `kept` in any
    // case.
    forms.basicInformationForm.settle({ jams: 12 });
    forms.askFor(questions);
    forms.customFieldsForm().setValue(['Wind']);
    forms.codeAndTutorialsForm.push(newEpisode());
    const before = upload();
    // With undefined from the replacer, `JSON.stringify` drops a property, while an array gets
    // null in that place. So `htmlFile` disappears and `pictures` holds nulls, which `enter`
    // doesn't read.
    const withoutFiles = (_: string, value: unknown) => (value instanceof File ? undefined : value);
    const kept = JSON.parse(JSON.stringify(forms.changes(), withoutFiles)) as EnteredGame;

    // Created by hand, because `TestBed.inject` would return the same instance again. The context
    // is needed for the `inject` call in its fields.
    forms = TestBed.runInInjectionContext(() => new UploadForms());
    // Fresh forms must report nothing at all, not even their `attempt`.
    expect(forms.changes()).toEqual({});
    forms.enter(kept, (jamId) => (jamId === 12 ? questions : []));
    // The files are split off, since they can't come back. The rest must be equal, including
    // `attempt`, which `enter` takes over from `kept`.
    const { cover, images, htmlFile, ...texts } = before;
    expect(upload()).toMatchObject(texts);
    // Shows that the files were there before, so that their absence in the next line means
    // something.
    expect([cover, images.length, htmlFile]).toEqual([picture, 1, archive]);
    expect([forms.cover.file(), forms.gameFileForm.value.htmlFile]).toEqual([undefined, null]);
  });

  it('keep each answer with its question when hosts change them, also after a reload', () => {
    const [theme, place, tools]: JamCustomField[] = [
      { name: 'Theme?', type: 'input', options: [] },
      { name: 'Where?', type: 'radio', options: ['Here', 'There'] },
      { name: 'Made with', type: 'check', options: ['A', 'B'] },
    ];
    // The order is turned round, and `Where?` loses the option `There`, which had been its answer.
    const changed = [tools!, { ...place!, options: ['Here'] }, theme!];
    forms.askFor([theme!, place!, tools!]);
    forms.customFieldsForm().setValue(['Wind', 'There', [false, true]]);
    const kept = JSON.parse(JSON.stringify(forms.changes())) as EnteredGame;
    forms.askAnew(changed);
    // `Wind` moves from the first place to the last along with `Theme?`. The answer `There`
    // becomes empty, as it can no longer be chosen.
    const answers = { customJamFields: [[false, true], '', 'Wind'], customFields: changed };
    expect(upload()).toMatchObject(answers);

    // Asked without earlier answers, the same questions start open. This clears the form, so that
    // the answers checked next can only come from `kept`.
    forms.askFor(changed);
    expect(upload().customJamFields).toEqual([[false, false], '', '']);
    // `kept` brings along the questions as they were, and `enter` needs them to match the old
    // answers with the changed list.
    forms.enter(kept, () => changed);
    expect(upload()).toMatchObject(answers);
  });

  // A `check` question is answered by one boolean for each option, an `input` question by a text.
  // `immediatePublish` is still false in the form; the jam alone turns it to true.
  it('answer the questions of a jam, whose games are published at once', () => {
    forms.basicInformationForm.patchValue({ jams: 12 });
    forms.askFor([
      { name: 'Theme?', type: 'input', options: [] },
      { name: 'Made with', type: 'check', options: ['A', 'B'] },
    ]);
    forms.customFieldsForm().setValue(['Wind', [false, true]]);
    expect(upload()).toMatchObject({
      jamId: 12,
      customJamFields: ['Wind', [false, true]],
      immediatePublish: true,
    });
  });
});

// The limit is 4 * 1024 * 1024 = 4,194,304 bytes and is itself allowed. The last row breaks both
// rules and shows that the size is reported before the extension.
it.each([
  ['shot.PNG', 4_194_304, undefined],
  ['a.png.txt', 1, undefined],
  ['photo.bmp', 1, 'photo.bmp extension is not valid'],
  ['photo.bmp', 4_194_305, 'photo.bmp size is more than 4MBs'],
])('judges the image %s of %i bytes', (name, size, error) => {
  // A plain object with a name and a size takes the place of a file, so no megabytes have to be
  // created.
  expect(findImageError([{ name, size } as File, picture])).toBe(error);
});
