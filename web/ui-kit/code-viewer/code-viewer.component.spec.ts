/*
 * Draws the code viewer and reads back its text, tokens and classes. The inputs go through one
 * helper that waits for the drawing, so the block and code elements found after the first call
 * stay valid for later changes.
 */
import { TestBed } from '@angular/core/testing';
import { AppConstants } from '@kernel/environment/app-constants';
import { CodeViewerComponent } from './code-viewer.component';

describe('CodeViewerComponent', () => {
  async function start(inputs: Record<string, unknown>) {
    const fixture = TestBed.createComponent(CodeViewerComponent);
    const set = async (changes: Record<string, unknown>) => {
      for (const [name, value] of Object.entries(changes))
        fixture.componentRef.setInput(name, value);
      await fixture.whenStable();
    };
    // The language is a required input, so it must be set before the first drawing reads it.
    await set(inputs);
    const element = fixture.nativeElement as HTMLElement;
    return { set, block: element.querySelector('pre')!, code: element.querySelector('code')! };
  }

  it.each(AppConstants.PROGRAMMING_LANGUAGES.map(({ value }) => value))(
    'finds the tokens of %s and leaves the text as it is',
    async (language) => {
      // The tag and the entity must come out as they were typed: unencoded, the tag would become
      // an element and "&amp;" would shrink to "&".
      const text = 'if (a < 1 && b) { <b>"text"</b> }\n\treturn "&amp;" 12\n';
      const { code } = await start({ code: text, language });
      expect(code.textContent).toBe(text);
      expect(code.querySelectorAll('.token').length).toBeGreaterThan(2);
      expect(code.querySelector('b')).toBeNull();
    },
  );

  it('follows its inputs', async () => {
    const { set, block, code } = await start({ language: 'js' });
    expect(code.textContent).toBe('');

    await set({ code: 'def f(): pass' });
    const isKeyword = () => code.querySelector('.keyword')?.textContent;
    // In JavaScript "def" is no keyword; changing the language alone must highlight the same code
    // anew.
    expect(isKeyword()).toBeUndefined();
    await set({ language: 'py', backgroundColor: '#26282a' });
    expect(isKeyword()).toBe('def');
    // Sorted, since the order of the classes doesn't matter.
    expect([...block.classList].sort()).toEqual(['language-py', 'line-numbers']);
    expect(code.className).toBe('language-py');
    expect(block.style.getPropertyValue('--bg-color')).toBe('#26282a');

    await set({ showLineNumbers: false });
    expect(block.className).toBe('language-py');
  });
});
