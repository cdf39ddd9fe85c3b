/*
 * Runs both gradient editors in a real browser, each inside a small host that binds a form control
 * and records what `gradientChange` emits. `start` renders a host and returns the tools of the
 * tests: finding elements, dragging, and waiting until the page is stable. The tests then act by
 * pointer or keyboard and compare the control's text, which changes only when an editor reports
 * something.
 */
import { Component, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { page, userEvent } from 'vitest/browser';
import { GradientGeneratorComponent } from './gradient-generator.component';
import { RadialGradientGeneratorComponent } from './radial-gradient-generator.component';

@Component({
  selector: 'qg-linear-host',
  imports: [GradientGeneratorComponent, ReactiveFormsModule],
  template: `<qg-gradient-generator
    [formControl]="gradient"
    (gradientChange)="changes.push($event)"
  />`,
})
class LinearHostComponent {
  /**
   * Written without places, so the first reported edit also shows the derived ones, 0% and 100%.
   */
  readonly gradient = new FormControl('linear-gradient(90deg, #ffffff, #000000)');
  /**
   * Each emission in order; its length shows whether an action was reported at all.
   */
  readonly changes: string[] = [];
}

@Component({
  selector: 'qg-radial-host',
  imports: [RadialGradientGeneratorComponent, ReactiveFormsModule],
  template: `<qg-radial-gradient-generator
    [formControl]="gradient"
    (gradientChange)="changes.push($event)"
  />`,
})
class RadialHostComponent {
  readonly gradient = new FormControl('radial-gradient(ellipse at top, #ffffff, #000000)');
  readonly changes: string[] = [];
}

async function start<T extends LinearHostComponent | RadialHostComponent>(type: Type<T>) {
  // A fixed size keeps the layout, and with it the measured places, the same on each run.
  await page.viewport(1280, 800);
  const fixture = TestBed.createComponent(type);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const find = (selector: string) => element.querySelector<HTMLElement>(selector)!;
  /** Presses on an element, drags to a place and releases there. */
  const drag = async (target: HTMLElement, x: number, y: number) => {
    const at = { bubbles: true, buttons: 1, clientX: x, clientY: y };
    // Only the press goes to the element. The moves and the release go to the document, as a drag
    // may leave the element it began on.
    target.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
    document.dispatchEvent(new PointerEvent('pointermove', at));
    document.dispatchEvent(new PointerEvent('pointerup', at));
    // A move after the release, with coordinates left at 0. If the drag were still going on, it
    // would spoil the place just reached, and the test would fail.
    document.dispatchEvent(new PointerEvent('pointermove', { bubbles: true, buttons: 1 }));
    await fixture.whenStable();
  };
  const { gradient, changes } = fixture.componentInstance;
  return { element, find, drag, gradient, changes, stable: () => fixture.whenStable() };
}

describe('GradientGeneratorComponent', () => {
  it('adds a stop where its bar is clicked, unless one is there', async () => {
    const { find, gradient, changes } = await start(LinearHostComponent);
    const bar = find('.bar');
    const position = { x: bar.offsetWidth / 2, y: 10 };
    await userEvent.click(bar, { position });
    // The new stop is `#fff` while the first is `#ffffff`, which tells the two whites apart.
    const expected = 'linear-gradient(90deg, #ffffff 0%, #fff 50%, #000000 100%)';
    expect([gradient.value, changes]).toEqual([expected, [expected]]);

    // Three pixels beside the middle is a different place, so this click does add a stop and makes
    // the second change.
    await userEvent.click(bar, { position: { x: position.x - 3, y: 18 } });
    expect(changes).toHaveLength(2);
    // A click on a handle must not count as one on the bar beneath it.
    await userEvent.click(find('.handle'));
    expect(changes).toHaveLength(2);
    // A handle that is let go on another one ends in a click on the bar.
    find('.handle').dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
    bar.click();
    expect(changes).toHaveLength(2);
  });

  it('slides a handle past another one without letting go of it', async () => {
    const { element, find, drag, gradient } = await start(LinearHostComponent);
    const { left, width } = find('.bar').getBoundingClientRect();
    // Both elements are kept for the whole test. Rows are drawn in the order of their making, so
    // each handle still belongs to its own stop after the two change places in the list.
    const [white, black] = element.querySelectorAll<HTMLElement>('.handle');
    find('.row .input').focus();
    await drag(black!, left + width * 0.6, 0);
    // No arrow key changes what was used before.
    expect(document.activeElement).toBe(document.body);
    await drag(white!, left + width * 0.7, 0);
    expect(gradient.value).toBe('linear-gradient(90deg, #000000 60%, #ffffff 70%)');
    expect([white!.style.left, black!.style.left]).toEqual(['70%', '60%']);
    // Fifty pixels beyond the right end still gives 100%.
    await drag(white!, left + width + 50, 0);
    expect(gradient.value).toBe('linear-gradient(90deg, #000000 60%, #ffffff 100%)');
  });

  // Blank text reads as 0, and "x" is no number, so the control keeps the very text it was given,
  // with no place for black. A typed 120 is not held to the bar's end and sorts behind the black
  // stop at 100.
  it.each([
    ['12.5', 'linear-gradient(90deg, #ffffff 12.5%, #000000 100%)'],
    ['', 'linear-gradient(90deg, #ffffff 0%, #000000 100%)'],
    ['x', 'linear-gradient(90deg, #ffffff 20%, #000000)'],
    ['120', 'linear-gradient(90deg, #000000 100%, #ffffff 120%)'],
  ])('moves a stop to the typed place "%s"', async (text, expected) => {
    const { find, gradient } = await start(LinearHostComponent);
    const field = find('.row .input');
    gradient.setValue('linear-gradient(90deg, #ffffff 20%, #000000)');
    await userEvent.fill(field, text);
    expect(gradient.value).toBe(expected);
    // Typing 120 reorders the stops, yet the field must stay where it is in the document to keep
    // the focus.
    expect(document.activeElement).toBe(field);
  });

  // The offsets are in pixels from the middle of the ring. As y grows downwards, -40 lies above
  // it, which is 0 degrees, and the angle grows clockwise from there.
  it.each([
    ['above', 0, -40, 0],
    ['to the right', 40, 0, 90],
    ['below', 0, 40, 180],
    ['to the left', -40, 0, 270],
  ])('turns with the pointer %s', async (_, x, y, angle) => {
    const { find, drag, gradient } = await start(LinearHostComponent);
    const { left, top, width, height } = find('.ring').getBoundingClientRect();
    // From elsewhere, since nothing is told of an angle that stays.
    await userEvent.fill(find('.angle .input'), '-45');
    expect(gradient.value).toContain('(-45deg,');
    await drag(find('.ring'), left + width / 2 + x, top + height / 2 + y);
    expect(gradient.value).toContain(`(${angle}deg,`);
    expect(find('.ring').textContent.trim()).toBe(`${angle}°`);
  });

  it('works by keyboard', async () => {
    const { gradient, stable } = await start(LinearHostComponent);
    // The first Tab reaches the control that adds a stop in the widest gap: between 0 and 100 that
    // is 50.
    await userEvent.keyboard('{Tab}{Enter}');
    await stable();
    expect(gradient.value).toContain('#fff 50%');
    // The first row: its colour, its place and its removal.
    await userEvent.keyboard('{Tab}{Tab}{Tab}{Enter}');
    // Three stops were there, so the first may go; what remains starts at 50%.
    expect(gradient.value).toBe('linear-gradient(90deg, #fff 50%, #000000 100%)');
  });
});

describe('RadialGradientGeneratorComponent', () => {
  it('moves its middle with the pointer and by keys, within its box', async () => {
    const { find, drag, gradient } = await start(RadialHostComponent);
    const box = find('.position');
    await userEvent.click(box);
    // A click in the middle replaces the written `top` with percentages, here 50% on both axes.
    expect(gradient.value).toContain('(ellipse at 50% 50%,');
    const { left, top, width } = box.getBoundingClientRect();
    // The pointer ends a box's width too far right and 50 pixels too high, and each axis stops at
    // its own edge.
    await drag(box, left + width * 2, top - 50);
    expect(gradient.value).toContain('(ellipse at 100% 0%,');

    box.focus();
    // From 100% 0%, the right arrow has no room and must not be saved up: left then gives 95%, and
    // down gives 5%. Each key moves by five.
    await userEvent.keyboard('{ArrowRight}{ArrowLeft}{ArrowDown}');
    expect(gradient.value).toContain('(ellipse at 95% 5%,');
  });

  it('takes its shape from a dropdown that follows the written value', async () => {
    const { element, find, gradient, changes } = await start(RadialHostComponent);
    expect(find('#radialType').textContent.trim()).toBe('Ellipse');
    // Taking over the form's value is not a change by the user, so nothing may be emitted.
    expect(changes).toEqual([]);
    await userEvent.click(find('#radialType button'));
    await userEvent.click(element.querySelectorAll<HTMLElement>('[role=option]')[0]!);
    // The first option changes the shape alone; the position `top` stays.
    expect(gradient.value).toBe('radial-gradient(circle at top, #ffffff 0%, #000000 100%)');
  });
});
