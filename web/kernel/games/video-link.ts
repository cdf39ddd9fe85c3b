const VIDEO_LINK =
  /^(?:https?:\/\/)?(?:www\.|m\.)?(?:youtu\.be\/(?:embed\/)?|youtube\.com\/(?:embed\/|shorts\/|live\/|watch\?(?:[^#]*&)?v=))([\w-]{11})(?![\w-])/;

/** Which video a link leads to, in whichever form somebody copied it; nothing for other links. */
export const videoOf = (link: string): string | undefined => VIDEO_LINK.exec(link.trim())?.[1];
