interface PackedFile {
  readonly fileName: string;
  readonly fileNameRaw: Uint8Array;
}

/**
 * macOS packs names in UTF-8 without saying so, and takes accents apart. Here all are as people
 * type them, which is also how games ask for their files.
 */
export function packedName({ fileName, fileNameRaw }: PackedFile): string {
  const isAscii = fileNameRaw.every((byte) => byte < 0x80);
  if (isAscii) return fileName.normalize();
  try {
    const name = new TextDecoder('utf-8', { fatal: true }).decode(fileNameRaw);
    return name.replaceAll('\\', '/').normalize();
  } catch {
    return fileName.normalize();
  }
}
