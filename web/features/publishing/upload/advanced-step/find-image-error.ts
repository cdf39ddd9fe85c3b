const MAX_SIZE = 4 * 1024 * 1024;

/** What is wrong with the last image that can't be used; nothing when all can. */
export function findImageError(files: Iterable<File>): string | undefined {
  let error: string | undefined;
  for (const { name, size } of files) {
    if (size > MAX_SIZE) {
      error = $localize`:@@publishing.upload.images.size:${name}:file: size is more than 4MBs`;
    } else if (!/\.(jpe?g|png|gif|webp)/i.test(name)) {
      error = $localize`:@@publishing.upload.images.type:${name}:file: extension is not valid`;
    }
  }
  return error;
}
