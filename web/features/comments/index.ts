export { CommentsComponent } from './comments.component';
