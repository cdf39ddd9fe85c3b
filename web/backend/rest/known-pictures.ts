const isForeign = (value: unknown): value is File =>
  value instanceof File && /^image\/(?:bmp|hei[cf]|svg|tiff)/.test(value.type);

export const hasForeignPictures = (form: FormData): boolean => [...form.values()].some(isForeign);

/** The form with pictures that the server takes, for those fields that show no picture before. */
export async function withKnownPictures(form: FormData): Promise<FormData> {
  const { toKnownPicture } = await import('@kernel/browser/picture-file');
  const known = new FormData();
  for (const [name, value] of form) {
    // What can't be read is refused by the server, which has the words for it.
    known.append(name, isForeign(value) ? await toKnownPicture(value).catch(() => value) : value);
  }
  return known;
}
