// Small pieces that most pages use. They come with the first script: a file of its own for each
// costs less than a kilobyte, but on a phone's line six of them cost a page another round trip.
// Nothing that brings the forms package with it belongs here.
import '@backend/articles/get-articles.use-case';
import '@backend/jams/jams.use-cases';
import '@features/catalogue/game-card/game-card.component';
import '@features/catalogue/games-list/with-games-list';
import '@kernel/browser/html-reader';
import '@kernel/domain/to-result-pair';
import '@kernel/environment/app-constants';
import '@kernel/genres/with-genres';
import '@kernel/meta/meta.service';
import '@kernel/pipes/safe-html-game.pipe';
import '@kernel/pipes/translate-genre.pipe';
import '@kernel/queries/games.queries';
import '@kernel/requests/with-pages';
import '@kernel/requests/with-requests';
import '@ui-kit/dialog/dialog-header.component';
import '@ui-kit/dialog/dialog.component';
import '@ui-kit/directives/outside-link.directive';
import '@ui-kit/directives/trigger-animation';
import '@ui-kit/game-cards/game-picture.pipe';
import '@ui-kit/layout/element-height';
import '@ui-kit/load-failed/load-failed.component';
import '@ui-kit/pager/pager.component';
import '@ui-kit/role-badge/role-badge.component';
import '@ui-kit/trusted-iframe/process-description';
import '@ui-kit/trusted-iframe/trusted-iframe.component';
