import { inject } from '@angular/core';
import { signalStore, withMethods } from '@ngrx/signals';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import type { ArticleEdit, GameEdit, UserEdit } from '../data/admin.records';
import { EditArticleUseCase, EditGameUseCase, EditUserUseCase } from '../data/admin.use-cases';

type ResultOf<UseCase extends { execute(input: never): Promise<unknown> }> = Awaited<
  ReturnType<UseCase['execute']>
>;

interface RowsNow<Row> {
  readRow(id: number): Promise<Row | undefined>;
}

/** Saves what is edited in a dialog; each dialog has one of its own. */
export const EditStore = signalStore(
  withRequests<'saving'>(),
  withMethods(
    (
      store,
      articles = inject(EditArticleUseCase),
      games = inject(EditGameUseCase),
      users = inject(EditUserUseCase),
    ) => ({
      /** The row as it is stored by now; nothing when the administrator leaves it so, or it can't be read. */
      async latest<Row extends { readonly id: number }>(
        shown: Row,
        list: RowsNow<Row>,
        mayReplace: (stored: Row) => boolean,
      ): Promise<Row | undefined> {
        let latest: Row | undefined;
        await store.send('saving', list.readRow(shown.id), {
          onSuccess: (stored = shown) => (latest = mayReplace(stored) ? stored : undefined),
        });
        return latest;
      },

      editArticle: (article: ArticleEdit, outcome: Outcome<ResultOf<EditArticleUseCase>>) =>
        store.send('saving', articles.execute({ article }), outcome),
      editGame: (game: GameEdit, outcome: Outcome<ResultOf<EditGameUseCase>>) =>
        store.send('saving', games.execute({ game }), outcome),
      editUser: (user: UserEdit, outcome: Outcome<void>) =>
        store.send('saving', users.execute({ user }), outcome),
    }),
  ),
);
