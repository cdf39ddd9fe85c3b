/*
 * Drives the article routes over HTTP as one administrator and one moderator, from posting through
 * sending again and editing to deletion. The steps build on each other: ids, covers and list
 * lengths checked late depend on the posts made before, so a post added or dropped early shifts
 * the numbers below. Whether a picture is still kept is asked of the bucket, by its name.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { formOf, pictureFile } from '../testing/forms.ts';
import { TestPlatform, type TestUser } from '../testing/test-platform.ts';

it('administrators write the articles that everybody reads', async () => {
  // Disposed of when the test's scope ends, even after a failed assertion.
  await using platform = await TestPlatform.start();
  const [admin, moderator] = [
    await platform.register('ADMIN'),
    await platform.register('MODERATOR'),
  ];
  const texts = { title: 'News', content: '<p>Hello</p>', author: 'Quorvel Games' };
  const picture = [await pictureFile()];
  const send = (
    method: string,
    fields: Parameters<typeof formOf>[0],
    { token }: TestUser = admin,
  ) => platform.call(`${method} /api/articles`, { token, body: formOf(fields) });
  const read = async () => (await platform.call('GET /api/articles?page=1')).body.articles;
  const hasPicture = async (name: string) =>
    (await fetch(`${platform.settings.bucket}/articles/${name}`)).ok;

  assert.equal((await send('POST', texts, moderator)).status, 403);
  assert.equal((await send('POST', { ...texts, title: '' })).status, 400);
  assert.equal((await send('POST', { title: 'News' })).status, 400);
  // Without a file, browsers send an empty one or a word.
  assert.equal((await send('POST', { ...texts, cover: 'undefined' })).body.newCover, '');
  const { newId, newCover } = (await send('POST', { ...texts, cover: picture })).body;
  assert.deepEqual([(await read())[0].id, await hasPicture(newCover)], [newId, true]);
  // The post before, which has no cover, got the number just below. Asking for an id lists that
  // article alone.
  const one = await platform.call(`GET /api/articles?page=1&id=${newId - 1}`);
  assert.deepEqual([one.body.articles.length, one.body.articles[0].id], [1, newId - 1]);

  // Sent again with another word, as no answer came.
  const attempt = '1-2';
  const unheard = (await send('POST', { ...texts, cover: picture, attempt })).body;
  // Same attempt and same content, so it counts as the first post sent again: its row is
  // overwritten, and as no cover comes this time, the first one leaves the bucket.
  const heard = (await send('POST', { ...texts, title: 'Later', attempt })).body;
  assert.deepEqual([heard.newId, await hasPicture(unheard.newCover)], [unheard.newId, false]);
  // Three rows rather than four: the one without a file, the one with a picture, and the one sent
  // twice.
  assert.deepEqual([(await read()).length, (await read())[0].title], [3, 'Later']);
  // The attempt is the same, but neither title nor content is, so this becomes a row of its own.
  const next = (await send('POST', { ...texts, title: 'Next', content: 'Else', attempt })).body;
  assert.notEqual(next.newId, heard.newId);
  await platform.call(`DELETE /api/articles/${next.newId}`, { token: admin.token });
  assert.equal(
    (await platform.call(`DELETE /api/articles/${heard.newId}`, { token: admin.token })).status,
    200,
  );

  const edit = (changes: Parameters<typeof formOf>[0]) =>
    send('PUT', { id: String(newId), ...changes });
  assert.equal((await edit({ title: 'Old news' })).body.newCover, newCover);
  const edited = (await edit({ title: 'Old news', cover: picture })).body.newCover;
  assert.deepEqual([await hasPicture(newCover), await hasPicture(edited)], [false, true]);
  const { title, content, author } = (await read())[0];
  // Content and author were not sent with the edits, and keep their values.
  assert.deepEqual({ title, content, author }, { ...texts, title: 'Old news' });
  assert.equal((await edit({ content: '' })).status, 400);

  const remove = ({ token }: TestUser) => platform.call(`DELETE /api/articles/${newId}`, { token });
  assert.equal((await remove(moderator)).status, 403);
  assert.equal((await remove(admin)).status, 200);
  assert.deepEqual([(await read()).length, await hasPicture(edited)], [1, false]);
});
