const MAX_IMAGES = 4;
const MAX_SIZE = 4 * 1024 * 1024;

/** What is wrong with the last image that can't be used; nothing when all can. */
export function findImageError(files: readonly File[]): string | undefined {
  return files.reduce<string | undefined>((error, { name, size }) => {
    if (size > MAX_SIZE) {
      return $localize`:@@publishing.upload.images.size:${name}:file: size is more than 4MBs`;
    }
    return /\.(jpe?g|png|gif|webp)/i.test(name)
      ? error
      : $localize`:@@publishing.upload.images.type:${name}:file: extension is not valid`;
  }, undefined);
}

export const isTooMany = (files: readonly File[]) => files.length > MAX_IMAGES;
