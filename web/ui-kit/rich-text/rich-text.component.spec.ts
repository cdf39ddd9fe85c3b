/*
 * Drives the rich text component in a browser, through a host page with a form control, and mostly
 * judges it by the HTML that the control ends up with. Each case of the component begins with
 * start(), which waits for the editor and returns helpers to press tools, paste and read the
 * alert. Cases click into the field before they type or paste, because both act at the caret.
 * Pictures are worked on in the background, so their results are polled for. A table at the end
 * checks the addresses of videos without any component.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { readAsDataUrl } from '@kernel/browser/read-as-data-url';
import { userEvent } from 'vitest/browser';
import { RichTextComponent } from './rich-text.component';
import type { RichTextEditor } from './rich-text-editor';
import { TEXT_TOOLS } from './rich-text-tools';
import { videoFrameAddress } from './video-frame-address';

/**
 * The label and the field share the id "comment", which is how a click on the label finds the
 * editor. The button gives the Tab key somewhere to go.
 */
@Component({
  selector: 'qg-rich-text-host',
  imports: [RichTextComponent, ReactiveFormsModule],
  template: `
    <label for="comment">Comment</label>
    <qg-rich-text
      customId="comment"
      aria-label="Comment"
      [toolbar]="tools"
      [maxlength]="maxlength()"
      [formControl]="text"
      (contentChange)="cut($event)"
    />
    <button id="next">Send</button>
  `,
})
class RichTextHostComponent {
  /**
   * Without "as const" the word would widen to string, and the array would no longer fit the
   * toolbar input.
   */
  readonly tools = [...TEXT_TOOLS, 'media' as const];
  readonly text = new FormControl('');
  /**
   * Counted in the editor's own length, not in HTML. It is a plain field because cut reads it at
   * each change, while maxlength is bound in the template and has to be a signal.
   */
  limit = 2000;
  readonly maxlength = signal(5_000_000);

  cut(editor: RichTextEditor): void {
    // The second argument is a count, not an end; asking for more than is left just takes the
    // rest. With a limit of 5, "123456" loses its 6.
    if (editor.getLength() >= this.limit) editor.deleteText(this.limit, editor.getLength());
  }
}

/** Noise hardly gets smaller by itself. */
async function noisyPhoto(width: number, height: number): Promise<File> {
  const canvas = new OffscreenCanvas(width, height);
  const picture = new ImageData(width, height);
  // A view of the same memory, so that one write sets the four bytes of a point.
  const points = new Uint32Array(picture.data.buffer);
  // The top byte stays 255, which is the opacity on little-endian machines, and the three others
  // are random. The sum stays below 2 ** 32, and the array drops its fraction.
  for (let point = 0; point < points.length; point++)
    points[point] = 0xff000000 + Math.random() * 2 ** 24;
  canvas.getContext('2d')!.putImageData(picture, 0, 0);
  return new File([await canvas.convertToBlob()], 'photo.png', { type: 'image/png' });
}

/** Two frames of one point each, and a remark that makes up the rest. */
function movingPicture(size: number): File {
  const frame = [0x21, 0xf9, 4, 0, 9, 0, 0, 0, 0x2c, 0, 0, 0, 0, 1, 0, 1, 0, 0, 2, 2, 0x44, 1, 0];
  // Each piece is a length byte and 255 blanks, 256 bytes together. The length is rounded down:
  // 400,000 gives 1562 pieces or 399,872 bytes, and 1000 gives 3 pieces or 768 bytes.
  const remark = Array.from({ length: size / 256 }, () => [255, ...new Uint8Array(255).fill(32)]);
  const head = [1, 0, 1, 0, 0x80, 0, 0, 0, 0, 0, 255, 255, 255, 0x21, 0xfe, ...remark.flat(), 0];
  // The frame goes in twice because shrinkPicture takes a GIF for a moving one only at its second
  // frame.
  const bytes = new Uint8Array([...head, ...frame, ...frame, 0x3b]);
  return new File(['GIF89a', bytes], 'moving.gif', { type: 'image/gif' });
}

describe('RichTextComponent', () => {
  async function start(html = '') {
    const fixture = TestBed.createComponent(RichTextHostComponent);
    const host = fixture.componentInstance;
    host.text.setValue(html);
    const changes: unknown[] = [];
    // Subscribed after the first value is set, so that the list holds only what is reported later.
    host.text.valueChanges.subscribe((value) => changes.push(value));
    // The component loads its editor as a pending task, which this waits for; before that there is
    // no textbox to find.
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const field = element.querySelector<HTMLElement>('[role=textbox]')!;
    const press = async (label: string) => {
      await userEvent.click(element.querySelector(`[aria-label="${label}"], [title="${label}"]`)!);
      await fixture.whenStable();
    };
    const paste = (content: File | string) => {
      const clipboardData = new DataTransfer();
      if (typeof content === 'string') clipboardData.setData('text/html', content);
      else clipboardData.items.add(content);
      // A paste event made by a script inserts nothing by itself, so whatever appears was put
      // there by the editor.
      field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, cancelable: true }));
    };
    const said = async () => {
      await fixture.whenStable();
      // Undefined while no alert is shown, which lets a case also check that a message has gone.
      return element.querySelector('[role=alert]')?.textContent;
    };
    return { fixture, host, element, field, press, paste, said, changes };
  }

  it('gives what is written as HTML whose lines wrap, and nothing when emptied', async () => {
    const { host, field, press } = await start();
    await userEvent.click(field);
    await userEvent.keyboard('some plain words ');
    // On and off again without a letter between: no empty tag may be left in the HTML.
    await press('Italic');
    await press('Italic');
    await press('Bold');
    await userEvent.keyboard('and <b>');
    expect(host.text.value).toBe('<p>some plain words <strong>and &lt;b&gt;</strong></p>');

    await userEvent.keyboard('{Control>}a{/Control}{Backspace}');
    // Not an empty paragraph, which a required field would count as filled in.
    expect(host.text.value).toBe('');
  });

  it('is as it was once somebody takes back what they typed', async () => {
    // The line break and blanks between the blocks are not kept by an editor. They come back
    // because the component returns the stored string once the HTML equals what was first shown.
    const stored = '<p>one</p>\n  <ul><li>two</li></ul>';
    const { host, element } = await start(stored);
    await userEvent.click(element.querySelector('label')!);
    await userEvent.keyboard('a');
    expect(host.text.value).not.toBe(stored);
    await userEvent.keyboard('{Backspace}');
    expect(host.text.value).toBe(stored);
  });

  it.each([
    ['<h2>Title</h2><p class="ql-align-center">text</p>'],
    [
      '<p><span class="ql-size-large">large</span> <a href="https://a.b" rel="noopener noreferrer" target="_blank">link</a></p>',
    ],
    ['<ul><li>one</li><li>two</li></ul>'],
    ['<pre>\nif (a &lt; b)\n  c();\n</pre>'],
    ['<p>two&nbsp; blanks</p>'],
  ])('shows %s without a change, and gives it back after one', async (html) => {
    const { host, field, changes } = await start(html);
    // Merely showing a text must not report a change, or the form would be dirty as soon as it
    // opens.
    expect(changes).toEqual([]);

    await userEvent.click(field);
    await userEvent.keyboard('{Control>}{End}{/Control}x{Backspace}');
    expect(host.text.value).toBe(html);
  });

  it('can be emptied again by the value that it had before', async () => {
    const { host, field } = await start();
    await userEvent.click(field);
    await userEvent.keyboard('sent');
    // The same empty string that the control began with: a component that skipped equal values
    // would leave "sent" standing.
    host.text.setValue('');
    expect(field.textContent).toBe('');
  });

  it('lets the page cut a text that is too long', async () => {
    const { host, field } = await start();
    host.limit = 5;
    await userEvent.click(field);
    await userEvent.keyboard('1234567');
    // The form hears of the longer text before the page cuts it, so this also needs the cut itself
    // to be reported.
    expect(host.text.value).toBe('<p>12345</p>');
  });

  it('takes links and videos by their address', async () => {
    const { host, field, press } = await start();
    await userEvent.click(field);
    await press('Video');
    // Changes from one address to the other with nothing entered for the video.
    await press('Link');
    await userEvent.keyboard('quorvel.com{Enter}');
    expect(host.text.value).toContain('href="https://quorvel.com"');
    expect(host.text.value).toContain('>quorvel.com</a>');
    // A part of it is bold.
    await userEvent.keyboard('{Shift>}{ArrowLeft}{/Shift}');
    // Selecting the "m" and making it bold splits the link into two elements. The new address must
    // reach both, though the caret stands in one.
    await press('Bold');
    await userEvent.keyboard('{ArrowRight}');
    await press('Link');
    await userEvent.keyboard('a.b{Enter}');
    expect(host.text.value).toMatch(/>quorvel\.co<.*>m<\/a><\/strong><\/p>$/);
    expect(host.text.value).not.toContain('https://quorvel.com');

    await press('Video');
    await userEvent.keyboard('https://youtu.be/abc{Enter}');
    expect(host.text.value).toContain('<iframe');
    expect(host.text.value).toContain('src="https://www.youtube.com/embed/abc"');
    await userEvent.keyboard('More');
    expect(host.text.value).toMatch(/<\/iframe><p>More<\/p>$/);
  });

  it('makes large photos smaller, and says why a picture can not be added', async () => {
    const { fixture, host, field, paste, said } = await start('<p>text</p>');
    await userEvent.click(field);
    paste(new File(['words'], 'words.png', { type: 'image/png' }));
    await expect.poll(said).toContain("can't be read");

    const photo = await noisyPhoto(2400, 1800);
    // Makes sure that the photo is far above what shrinkPicture lets through unchanged.
    expect(photo.size).toBeGreaterThan(6_000_000);
    paste(photo);
    // Typed while the photo is still being worked on, yet it has to end up behind the picture.
    await userEvent.keyboard('More');
    await expect.poll(() => host.text.value, { timeout: 10_000 }).toMatch(/<img.*>More</);
    expect(host.text.value!.length).toBeLessThan(1_000_000);
    expect(await said()).toBeUndefined();

    host.maxlength.set(100);
    // An effect hands the new limit to the editor, so it has to run before the next paste.
    await fixture.whenStable();
    const before = host.text.value;
    paste(photo);
    await expect.poll(said, { timeout: 10_000 }).toContain('no room');
    expect(host.text.value).toBe(before);
  });

  it('keeps moving pictures as they are, also those that come with a pasted text', async () => {
    const { fixture, host, field, paste, said } = await start();
    await userEvent.click(field);
    // Above the 250,000 bytes at which other pictures are drawn anew, which would leave this one
    // standing still.
    const address = await readAsDataUrl(movingPicture(400_000));
    const onDisk = '<img src="file:///C:/clip.png">';
    paste(`<p>one</p><p><img src="${address}"></p><p>two ${onDisk}</p>`);
    await expect.poll(said).toContain('did not come along');
    await userEvent.keyboard('three');
    expect(host.text.value).toBe(`<p>one</p><p><img src="${address}"></p><p>two three</p>`);

    // Leaves room for the words but not for a second copy of the picture, whose address has more
    // than 500,000 characters. The text must arrive without it.
    host.maxlength.set(host.text.value!.length + 1000);
    await fixture.whenStable();
    paste(`<p>four <img src="${address}"></p>`);
    await expect.poll(said).toContain('no room');
    expect(host.text.value).toContain('four');
    expect(host.text.value!.split('<img')).toHaveLength(2);
  });

  it('shows a picture in its own shape, whatever height it had where it was copied', async () => {
    const { field, paste } = await start();
    await userEvent.click(field);
    const address = await readAsDataUrl(movingPicture(1000));
    paste(`<img src="${address}" width="90" height="2000">`);
    // The picture is one point wide and one high, so a width of 90 gives a height of 90, not 2000.
    await expect.poll(() => field.querySelector('img')?.height).toBe(90);
  });

  it('takes what is typed on a tool, or after an address is given up, for a part of the text', async () => {
    const { host, element, press } = await start();
    element.querySelector<HTMLElement>('[aria-label="Bold"]')!.focus();
    // The blank matters: on a focused button it would count as a press and make the text bold.
    await userEvent.keyboard('One ');
    await press('Video');
    await userEvent.keyboard('{Escape}two');
    await press('Link');
    await press('Link');
    await userEvent.keyboard(' three');
    expect(host.text.value).toBe('<p>One two three</p>');
  });

  it('makes a sub-entry by the Tab key where an entry of a list was just begun, and only there', async () => {
    const { host, element, field } = await start();
    await userEvent.click(field);
    // The first Tab comes in an empty entry and indents it. The second comes at the start of
    // "two", which is no longer just begun, and leaves the field.
    await userEvent.keyboard('- one{Enter}{Tab}two{Home}{Tab}');
    expect(host.text.value).toBe('<ul><li>one<ul><li>two</li></ul></li></ul>');
    expect(document.activeElement).toBe(element.querySelector('#next'));
  });

  it('takes the words of who has looked at one of its lists and kept the entry', async () => {
    const { host, element, field } = await start('<p>text</p>');
    await userEvent.click(field);
    await userEvent.keyboard('{End}');
    await userEvent.click(element.querySelector('select')!);
    await userEvent.keyboard('{Enter} goes on');
    expect(host.text.value).toBe('<p>text goes on</p>');
  });

  it('is left by the Tab key, tells that it was visited and can be disabled', async () => {
    const { fixture, host, element, field } = await start('<p>text</p>');
    await userEvent.click(field);
    await userEvent.keyboard('{Tab}');
    expect(document.activeElement).toBe(element.querySelector('#next'));
    // Leaving the field marks it as visited, but nothing was typed, so it isn't dirty.
    expect([host.text.touched, host.text.dirty]).toEqual([true, false]);

    host.text.disable();
    await fixture.whenStable();
    expect(field.isContentEditable).toBe(false);
  });
});

// The id ends at the first character that is no letter, digit, underscore or hyphen, so "x?si=1"
// gives "x". An address that isn't recognised comes back unchanged.
it.each([
  ['https://www.youtube.com/watch?v=a-B_1&t=3', 'https://www.youtube.com/embed/a-B_1'],
  ['https://m.youtube.com/watch?app=m&v=x', 'https://www.youtube.com/embed/x'],
  ['youtu.be/x?si=1', 'https://www.youtube.com/embed/x'],
  ['https://www.youtube.com/shorts/x', 'https://www.youtube.com/embed/x'],
  ['https://example.com/frame', 'https://example.com/frame'],
])('the video %s is framed as %s', (page, frame) => {
  expect(videoFrameAddress(page)).toBe(frame);
});
