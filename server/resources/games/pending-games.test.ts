import assert from 'node:assert/strict';
import { it } from 'node:test';
import { zipOf } from '../../testing/games.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

it('builds of a game that waits for approval reach its developer and staff only', async () => {
  await using platform = await TestPlatform.start();
  const [developer, stranger] = [await platform.register(), await platform.register()];
  const moderator = await platform.register('MODERATOR');
  platform.change(
    'INSERT INTO pendingGames (id, developerId, linuxFile) VALUES (5, ?, ?)',
    developer.id,
    'a.zip',
  );
  const file = await zipOf({ play: 'x' });
  const build = { fileName: 'a.zip', isHtmlGame: false, isJamGame: false };
  const open = ({ token }: TestUser) =>
    platform.call('POST /api/pending-games/5/init-upload', {
      token,
      body: { ...build, fileSize: file.length },
    });
  assert.equal((await open(stranger)).status, 403);
  const { urls, uploadId } = (await open(developer)).body;
  const sent = await fetch(urls['0'], { method: 'PUT', body: new Uint8Array(file) });
  const parts = [{ ETag: sent.headers.get('etag'), PartNumber: 1 }];
  const completed = await platform.call('PUT /api/pending-games/complete-upload', {
    token: developer.token,
    body: { ...build, pendingGameId: 5, uploadId, parts },
  });
  assert.equal(completed.status, 200, completed.body.message);

  const address = ({ token }: TestUser) =>
    platform.call('GET /api/pending-games/download?id=5&os=linux', { token });
  assert.equal((await address(stranger)).status, 403);
  const { url } = (await address(moderator)).body;
  assert.deepEqual(Buffer.from(await (await fetch(url)).arrayBuffer()), file);
  assert.equal((await fetch(url.split('?')[0])).status, 404);
});
