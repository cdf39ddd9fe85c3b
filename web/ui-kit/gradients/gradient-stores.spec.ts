/*
 * Checks the two gradient stores without their components: which text they give back for the text
 * they read, and how adding, moving, recolouring and removing stops changes it. Each test gets a
 * fresh store from `TestBed` through the `start` of its group. Results are also put to
 * `CSS.supports` in the tables, so the expected text has to be valid CSS too.
 */
import { TestBed } from '@angular/core/testing';
import { GradientGeneratorStore } from './gradient-generator.store';
import { RadialGradientGeneratorStore } from './radial-gradient-generator.store';

/**
 * Expected whenever the text holds no gradient that can be read.
 */
const LINEAR_DEFAULT = 'linear-gradient(90deg, #ffffff 0%, #000000 100%)';
const RADIAL_DEFAULT = 'radial-gradient(circle at center, #ffffff 0%, #000000 100%)';

describe('GradientGeneratorStore', () => {
  const start = (text?: string) => {
    TestBed.configureTestingModule({ providers: [GradientGeneratorStore] });
    const store = TestBed.inject(GradientGeneratorStore);
    // Empty text is passed on as well, since it is a case of its own; only a missing argument
    // leaves the store in its initial state.
    if (text !== undefined) store.setStringGradientToState(text);
    return store;
  };

  // Where the second column is undefined, the text must come back unchanged. Colours without a
  // place are spread evenly and rounded: four of them stand at 0, 33, 67 and 100. A place without
  // a colour becomes transparent, and a colour with two places becomes two stops. A length such as
  // 20px has no place on the bar, so the colour gets its even share, here 0. Stops keep the order
  // in which they are written, as 80% before 12.5% shows.
  it.each([
    ['linear-gradient(90deg, black 0%, white 50%, black 100%)', undefined],
    [
      'linear-gradient(45deg, red, green, blue)',
      'linear-gradient(45deg, red 0%, green 50%, blue 100%)',
    ],
    [
      'linear-gradient(0deg, red, lime, aqua, blue)',
      'linear-gradient(0deg, red 0%, lime 33%, aqua 67%, blue 100%)',
    ],
    ['linear-gradient(red 10%, blue 90%)', 'linear-gradient(90deg, red 10%, blue 90%)'],
    [
      'linear-gradient(90deg, 30%, blue 100%)',
      'linear-gradient(90deg, transparent 30%, blue 100%)',
    ],
    ['linear-gradient(120deg, rgba(0, 0, 0, 0.5) 20%, #fff 80%)', undefined],
    ['linear-gradient(-5.5deg, blue 80%, hsl(120deg 50% 50%) 12.5%)', undefined],
    // Read by their meaning.
    ['linear-gradient(to right, red 0%, blue 100%)', 'linear-gradient(90deg, red 0%, blue 100%)'],
    ['linear-gradient(to top left, red, blue)', 'linear-gradient(315deg, red 0%, blue 100%)'],
    ['linear-gradient(0.25turn, red, blue)', 'linear-gradient(90deg, red 0%, blue 100%)'],
    [
      'linear-gradient(90deg, red 10% 30%, blue)',
      'linear-gradient(90deg, red 10%, red 30%, blue 100%)',
    ],
    ['linear-gradient(90deg, red 20px, blue)', 'linear-gradient(90deg, red 0%, blue 100%)'],
    // No gradient at all.
    ['', LINEAR_DEFAULT],
    ['none', LINEAR_DEFAULT],
  ])('reads %s', (text, gradient = text) => {
    const result = start(text).gradient();
    expect(result).toBe(gradient);
    expect(CSS.supports('background-image', result)).toBe(true);
  });

  it('sorts its stops on each change, and moves only the one that is held', () => {
    const store = start('linear-gradient(90deg, blue 80%, red 10%, lime 50%)');
    // Looks the stop up anew on each call, as its place in the list may have changed.
    const stop = (index: number) => store.stops()[index]!;
    store.addStop(30);
    expect(store.gradient()).toBe('linear-gradient(90deg, red 10%, #fff 30%, lime 50%, blue 80%)');
    // Puts the new stop level with lime at 50, where it still comes first, so `stop(1)` finds it
    // again. Its move on to 90 must then leave lime behind.
    store.changeStopPercentage(50, stop(1));
    store.changeStopColor('aqua', stop(1));
    store.changeStopPercentage(90, stop(1));
    expect(store.gradient()).toBe('linear-gradient(90deg, red 10%, lime 50%, blue 80%, aqua 90%)');
    // After the move to 90, aqua is the last of four.
    store.removeStop(stop(3));
    expect(store.gradient()).toBe('linear-gradient(90deg, red 10%, lime 50%, blue 80%)');
  });
});

describe('RadialGradientGeneratorStore', () => {
  const start = (text?: string) => {
    TestBed.configureTestingModule({ providers: [RadialGradientGeneratorStore] });
    const store = TestBed.inject(RadialGradientGeneratorStore);
    if (text !== undefined) store.setStringGradientToState(text);
    return store;
  };

  // The third column is the expected `rawPosition`, across and then down in percent: `top` is 50,
  // 0 and `bottom right` is 100, 100. Unlike the linear store, this one sorts as it reads, so blue
  // at 90% comes out behind red at 10%.
  it.each([
    ['radial-gradient(circle at top, white 0%, black 100%)', undefined, [50, 0]],
    ['radial-gradient(ellipse at bottom right, red 0%, blue 100%)', undefined, [100, 100]],
    ['radial-gradient(circle at 30% 70%, red 0%, blue 100%)', undefined, [50, 50]],
    [
      'radial-gradient(red 0%, blue 100%)',
      'radial-gradient(circle at center, red 0%, blue 100%)',
      [50, 50],
    ],
    [
      'radial-gradient(circle at left, blue 90%, red 10%)',
      'radial-gradient(circle at left, red 10%, blue 90%)',
      [0, 50],
    ],
    // Read by their meaning.
    [
      'radial-gradient(circle, red, blue)',
      'radial-gradient(circle at center, red 0%, blue 100%)',
      [50, 50],
    ],
    [
      'radial-gradient(wheat, slategray)',
      'radial-gradient(circle at center, wheat 0%, slategray 100%)',
      [50, 50],
    ],
    ['', RADIAL_DEFAULT, [50, 50]],
  ])('reads %s', (text, gradient = text, [x, y]) => {
    const store = start(text);
    expect(store.gradient()).toBe(gradient);
    expect(store.rawPosition()).toEqual({ x, y });
    expect(CSS.supports('background-image', store.gradient())).toBe(true);
  });

  it('removes all stops of a place, but never leaves less than two', () => {
    const store = start('radial-gradient(red 0%, lime 50%, aqua 50%, blue 100%)');
    // Lime and aqua share the place 50, so removing one takes both. The linear store also compares
    // the colour.
    store.removeStop(store.stops()[1]!);
    expect(store.gradient()).toBe('radial-gradient(circle at center, red 0%, blue 100%)');

    store.setStringGradientToState('radial-gradient(red 0%, lime 50%, aqua 50%)');
    // Here, removing both at 50 would leave red alone, so only lime goes and aqua stays.
    store.removeStop(store.stops()[1]!);
    expect(store.gradient()).toBe('radial-gradient(circle at center, red 0%, aqua 50%)');
  });
});
