// What a page needs from the start; the comments themselves come later.
export { COMMENTS_PER_PAGE, COMMENTS_STORE } from './comments-store';
export { withComments } from './with-comments';
