/*
 * Renders the games folder dialog and works it through its buttons, with the main process played
 * by the fake surroundings. Before each test the dialog has already received '/games' as its
 * current folder. The tests then press buttons by their text, send the replies and check the page,
 * the messages sent and whether the dialog was closed.
 */
import { TestBed } from '@angular/core/testing';
import { FakeSurroundings } from '../testing/fake-surroundings';
import { DialogOptions } from './dialog-options.component';

describe('DialogOptions', () => {
  const close = vi.fn();
  let around: FakeSurroundings;
  let element: HTMLElement;
  // Compares the whole trimmed text, and throws when no button carries it.
  const press = (text: string) =>
    [...element.querySelectorAll('button')]
      .find((button) => button.textContent.trim() === text)!
      .click();

  beforeEach(async () => {
    close.mockClear();
    around = new FakeSurroundings();
    const fixture = TestBed.createComponent(DialogOptions);
    fixture.componentRef.setInput('dialog', { close });
    fixture.autoDetectChanges();
    element = fixture.nativeElement;
    // Answers the question for the path that the component asks in its constructor.
    await around.say('getPath-reply', '/games');
  });

  it('searches the folder in use, and writes down what it finds there', async () => {
    press('Scan games');
    // An unrelated message must not end the scan: both buttons stay disabled until 'scaned-games'
    // comes.
    await around.say('uninstalled', '1');
    expect([...element.querySelectorAll('button:disabled')]).toHaveLength(2);
    expect(around.sentAs('scan-games')).toEqual([{ apply: true }]);
    await around.say('scaned-games', { scannedGames: 3 });
    expect(element.textContent).toMatch(/Games found:\s+3/);
  });

  it('only counts while another folder is picked, and uses that one when told to', async () => {
    press('change folder');
    // An empty list means that no folder was picked, so the old path stays.
    await around.say('directoryChanged', []);
    expect(element.textContent).toContain('/games');
    press('change folder');
    await around.say('directoryChanged', ['/other']);
    expect(element.textContent).toContain('/other');

    press('Scan games');
    await around.say('scaned-games', { scannedGames: 3 });
    press('Apply');
    expect(around.sentAs('change-path')).toEqual(['/other']);
    await around.say('change-path-reply', 'refused');
    expect(element.textContent).toContain("can't write to this folder");
    expect(close).not.toHaveBeenCalled();
    // A refusal leaves the dialog open with the picked folder, so Apply can be pressed again.
    press('Apply');
    await around.say('change-path-reply', 'ok');
    expect(around.sentAs('scan-games')).toEqual([{ apply: false }, { apply: true }]);
    expect(around.toasts).toEqual(['Success: Games directory updated']);
    expect(close).toHaveBeenCalled();
  });
});
