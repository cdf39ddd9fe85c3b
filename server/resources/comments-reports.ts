import type { CommentThreads } from '../comments/comment-threads.ts';
import type { Database } from '../data/database.ts';
import { signedIn } from '../frame/caller.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { addReport, allowDiscarding, allowReading, settleReport } from '../reports/report.ts';
import { gameThreads } from './games/comments.ts';
import { profileThreads } from './profile-comments.ts';

const THREADS: Readonly<Record<string, CommentThreads>> = {
  game: gameThreads,
  profile: profileThreads,
};

/**
 * Settles the report that led to a decision about a comment's author. The comment goes with it, and
 * so do the reports of others about it: nobody is punished once for each of them.
 */
export function settleCommentReport(database: Database, fields: Fields): void {
  const report = settleReport<{ readonly type: string; readonly commentId: number }>(
    database,
    'commentsReports',
    fields,
    'commentReportId',
  );
  if (!report) return;
  const { type, commentId } = report;
  database.run('DELETE FROM commentsReports WHERE type = ? AND commentId = ?', type, commentId);
  THREADS[type]!.remove(database, commentId);
}

const commentsReports: Resource = {
  schema: [
    // Keeps what was written, also after the comment is gone.
    `CREATE TABLE commentsReports (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      type TEXT NOT NULL,
      commentId INTEGER NOT NULL,
      comment TEXT NOT NULL,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      informerId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      reason TEXT NOT NULL,
      date TEXT NOT NULL,
      UNIQUE (type, commentId, informerId)
    ) STRICT;
    CREATE INDEX commentsReportsOfUser ON commentsReports (userId);
    CREATE INDEX commentsReportsOfInformer ON commentsReports (informerId);`,
  ],

  routes(app, { database }) {
    for (const [type, threads] of Object.entries(THREADS)) {
      app.post(`/api/comments-reports/${type}`, { onRequest: signedIn }, (request) => {
        const commentId = new Fields(request.body).integer('commentId');
        // The page sends author and text too; what counts is what really stands there.
        const { comment, userId } = threads.find(database, commentId);
        addReport(database, 'comment', { type, commentId, comment, userId }, request);
        return {};
      });
    }

    allowReading(app, database, '/api/comments-reports', {
      table: 'commentsReports',
      join: 'JOIN users ON users.id = report.userId',
      about: `'user', json_object('id', users.id, 'avatar', users.avatar, 'name', users.nick),
        'type', report.type,
        'comment', json_object('id', report.commentId, 'body', report.comment)`,
      searched: 'users.nick',
    });
    allowDiscarding(app, database, '/api/comments-reports', 'commentsReports');
  },
};

export default commentsReports;
