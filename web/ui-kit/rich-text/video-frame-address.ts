const VIDEO_PAGE =
  /^(?:https?:\/\/)?(?:(?:www|m)\.)?(?:youtube\.com\/(?:watch\?(?:.*&)?v=|shorts\/|live\/)|youtu\.be\/)([\w-]+)/;

/** Videos can be framed under another address than that of their page, which is the one people copy. */
export function videoFrameAddress(address: string): string {
  const id = VIDEO_PAGE.exec(address)?.[1];
  return id ? `https://www.youtube.com/embed/${id}` : address;
}
