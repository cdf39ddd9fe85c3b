/*
 * Runs the cropping dialog in a real browser, from a picked file to the file it emits. Test
 * pictures are red with a blue border, so the colour of a crop's first pixel tells whether the
 * crop reaches the picture's edge. Each test opens the dialog with a real change event, waits
 * until the confirm button is enabled, and then reads the emitted files or measures the dialog.
 */
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';
import { ImageCropperComponent } from './image-cropper.component';

/** The change event of a file input in which a picture was picked: red with a blue border. */
async function pick(name: string, width = 200, height = 100): Promise<Event> {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'blue';
  context.fillRect(0, 0, width, height);
  context.fillStyle = 'red';
  // For 200 by 100 the red part spans 5 to 195 and 5 to 95, so the pixel at 0,0 is blue.
  context.fillRect(5, 5, width - 10, height - 10);
  // An input takes only a FileList, which scripts can't construct directly; a DataTransfer
  // supplies one.
  const files = new DataTransfer();
  files.items.add(new File([await canvas.convertToBlob()], name, { type: 'image/png' }));

  const input = document.createElement('input');
  input.type = 'file';
  input.files = files.files;
  return new Promise((resolve) => {
    // The listener has to come first, as dispatchEvent calls it synchronously. The event keeps the
    // input as its target, and with it the file.
    input.addEventListener('change', resolve);
    input.dispatchEvent(new Event('change'));
  });
}

async function read(file: File | undefined) {
  const picture = await createImageBitmap(file!);
  // One pixel is enough: drawn at 0,0, the picture is cut down to its top left corner, while the
  // size comes from the bitmap.
  const context = new OffscreenCanvas(1, 1).getContext('2d')!;
  context.drawImage(picture, 0, 0);
  const [red, , blue] = context.getImageData(0, 0, 1, 1).data;
  return { width: picture.width, height: picture.height, corner: red! > blue! ? 'red' : 'blue' };
}

describe('ImageCropperComponent', () => {
  async function start() {
    await page.viewport(1280, 900);
    const fixture = TestBed.createComponent(ImageCropperComponent);
    fixture.componentRef.setInput('aspectRatio', 1);
    const crops: File[] = [];
    fixture.componentInstance.cropped.subscribe((file) => crops.push(file));
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // Relies on the footer's order, with cancel before confirm.
    const [cancel, confirm] = element.querySelectorAll<HTMLButtonElement>('.dialog-footer button');
    return {
      cropper: fixture.componentInstance,
      crops,
      cancel: cancel!,
      confirm: confirm!,
      dialog: element.querySelector('dialog')!,
      slider: element.querySelector<HTMLInputElement>('input[type=range]')!,
    };
  }

  it('gives the framed part of each new picture as a file of its format', async () => {
    const { cropper, crops, confirm, dialog } = await start();
    cropper.openImageCropper({ format: 'png', imageChangedEvent: await pick('a.png') });
    await expect.poll(() => confirm.disabled).toBe(false);
    await userEvent.click(confirm);
    expect(dialog.open).toBe(false);
    expect([crops[0]!.name, crops[0]!.type]).toEqual(['cropped-image.png', '']);
    // The largest square in 200 by 100 has sides of 100 and touches the top edge, hence the blue
    // corner.
    expect(await read(crops[0])).toEqual({ width: 100, height: 100, corner: 'blue' });

    cropper.openImageCropper({ format: 'webp', imageChangedEvent: await pick('b.png', 60, 60) });
    // Too early: only the picture before has been cropped.
    confirm.click();
    // Counted right after the click, so a leftover crop of the first picture would show as a
    // second file.
    expect(crops).toHaveLength(1);
    await expect.poll(() => confirm.disabled).toBe(false);
    await userEvent.click(confirm);
    expect(crops[1]!.name).toBe('cropped-image.webp');
    // A picture of 60 by 60 is square already and keeps its full width.
    expect((await read(crops[1])).width).toBe(60);
  });

  it.each([
    ['upright', 700, 3000],
    ['wide', 3000, 1200],
  ])('keeps %s pictures, their frame and the buttons in sight', async (name, width, height) => {
    const { cropper, confirm, dialog } = await start();
    // Both sizes exceed the window of 1280 by 900 in at least one direction.
    const imageChangedEvent = await pick(`${name}.png`, width, height);
    cropper.openImageCropper({ format: 'png', imageChangedEvent });
    await expect.poll(() => confirm.disabled).toBe(false);
    expect(dialog.scrollHeight).toBeLessThanOrEqual(dialog.clientHeight);
    const bottomOf = (part: string) => dialog.querySelector(part)!.getBoundingClientRect().bottom;
    // One pixel of tolerance allows for fractional layout positions.
    expect(bottomOf('.ngx-ic-cropper')).toBeLessThanOrEqual(bottomOf('.ngx-ic-source-image') + 1);
  });

  it('gives nothing when it is cancelled, and keeps its zoom', async () => {
    const { cropper, crops, cancel, confirm, dialog, slider } = await start();
    cropper.openImageCropper({ format: 'png', imageChangedEvent: await pick('a.png') });
    await expect.poll(() => confirm.disabled).toBe(false);
    await userEvent.fill(slider, '2');
    await userEvent.click(cancel);
    expect([dialog.open, crops]).toEqual([false, []]);

    cropper.openImageCropper({ format: 'png', imageChangedEvent: await pick('b.png') });
    await expect.poll(() => confirm.disabled).toBe(false);
    expect(slider.value).toBe('2');
    await userEvent.click(confirm);
    // Without zoom the square would take the full height and start in the blue border. Red shows
    // that the zoom of 2 also applies to the second picture.
    expect((await read(crops[0])).corner).toBe('red');
  });
});
