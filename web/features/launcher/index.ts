// What other features show of the launcher. Its own pages are in the route table.
export { HtmlGameFrameComponent } from './html-game/html-game-frame.component';
