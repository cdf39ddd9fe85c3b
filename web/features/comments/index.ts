export { COMMENTS_PER_PAGE, COMMENTS_STORE } from './comments-store';
export { CommentsComponent } from './comments.component';
export { withComments } from './with-comments';
