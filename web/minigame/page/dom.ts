/*
 * Finds the canvas, decodes pictures and asks for files on behalf of the page's other scripts,
 * which get this object through `parts()`.
 */
import { CANVAS_ID, FILE_CHOOSER_ID, parts, type Dom } from './parts.ts';

const dom: Dom = {
  canvas: () => document.querySelector<HTMLCanvasElement>(`canvas#${CANVAS_ID}`),

  async image(file) {
    const image = new Image();
    image.src = URL.createObjectURL(file);
    await image.decode();
    // Decoding is done, so the URL needn't hold the file in memory any longer.
    URL.revokeObjectURL(image.src);
    return image;
  },

  chooseFile(accepted) {
    // A chooser stays in the page after its choice, so the next call clears it away.
    document.getElementById(FILE_CHOOSER_ID)?.remove();
    const chooser = document.createElement('input');
    chooser.type = 'file';
    chooser.id = FILE_CHOOSER_ID;
    chooser.accept = accepted;
    chooser.hidden = true;
    dom.canvas()?.after(chooser);
    return new Promise((done) => {
      chooser.addEventListener('change', () => done(chooser.files?.[0] ?? null));
      chooser.addEventListener('cancel', () => done(null));
      // Browsers open files only for somebody who presses, and a finger does so as it is lifted.
      if (navigator.userActivation?.isActive !== false) chooser.click();
      else window.addEventListener('touchend', () => chooser.click(), { once: true });
    });
  },
};

parts().dom = dom;
