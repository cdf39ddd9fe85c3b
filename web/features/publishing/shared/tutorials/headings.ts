/**
 * Builds the translated headings of episodes and parts; the two `titled` functions put in whatever
 * title they get, while the other two fall back to the number alone when the title is empty.
 */
export const titledEpisode = (number: number, title: string) =>
  $localize`:@@publishing.tutorials.titledEpisode:Episode ${number}:number: - ${title}:title:`;

export const titledPart = (number: number, title: string) =>
  $localize`:@@publishing.tutorials.titledPart:Part ${number}:number: - ${title}:title:`;

/**
 * (2, 'Maps') gives 'Episode 2 - Maps' and (2, '') gives 'Episode 2', before translation.
 */
export const episodeHeading = (number: number, title: string) =>
  title
    ? titledEpisode(number, title)
    : $localize`:@@publishing.tutorials.episode:Episode ${number}:number:`;

export const partHeading = (number: number, title: string) =>
  title
    ? titledPart(number, title)
    : $localize`:@@publishing.tutorials.part:Part ${number}:number:`;
