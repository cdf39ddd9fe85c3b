/** A post of the platform itself, shown on the home page. */
export interface Article {
  id: number;
  /** HTML, like the content. */
  title: string;
  content: string;
  author: string;
  publishDate: string;
  /** File name in the bucket's articles folder. */
  cover: string;
}
