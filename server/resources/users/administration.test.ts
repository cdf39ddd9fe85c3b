/*
 * Sends requests to the account routes of administrators on one test platform that the tests
 * share, with one administrator registered before them. `call` acts as that administrator unless
 * another user is given, and `listed` reads an account back the way the panel sees it. States that
 * would take a detour through other routes are written straight into the database with
 * `platform.change`. The last test deletes the shared administrator, so a test that needs this
 * account has to stand before it.
 */
import assert from 'node:assert/strict';
import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { formOf, pictureFile } from '../../testing/forms.ts';
import { addGame } from '../../testing/games.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

describe('administrators', () => {
  let platform: TestPlatform;
  let admin: TestUser;
  before(async () => {
    platform = await TestPlatform.start();
    admin = await platform.register('ADMIN');
  });
  after(() => platform[Symbol.asyncDispose]());

  // The `body` key is left out altogether when no body is given, so such a request goes out
  // without one.
  const call = (route: string, body?: object, { token }: TestUser = admin) =>
    platform.call(route, { token, ...(body && { body }) });
  // Takes the first hit of the search by nick, so it relies on nicks that don't contain one
  // another. With no hit it gives undefined, and reading a field of that fails the test.
  const listed = async (nick: string) =>
    (await call(`GET /api/users?page=0&limit=5&value=${nick}`)).body.users[0];

  it('are the only ones who see and change accounts', async () => {
    const moderator = await platform.register('MODERATOR');
    for (const route of [
      'GET /api/users',
      'PUT /api/users/edit',
      `DELETE /api/users/${admin.id}`,
      `POST /api/users/unban/${admin.id}`,
    ]) {
      // No fields are sent, yet the answers are 403 and 401 and not 400: the guard runs before a
      // handler reads anything. A known caller with too low a role gets 403, one without a token
      // 401.
      assert.equal((await call(route, undefined, moderator)).status, 403, route);
      assert.equal((await platform.call(route)).status, 401, route);
    }
  });

  it('edit a user, whose new address waits to be verified', async () => {
    const [user, other] = [await platform.register(), await platform.register()];
    // Later keys win: the user's own values are sent first, then the role, then what a test wants
    // changed.
    const edit = (changes: object) =>
      call('PUT /api/users/edit', { ...user, role: 'USER', ...changes });
    assert.equal((await edit({ email: other.email })).status, 400);
    assert.equal((await edit({ role: 'KING' })).status, 400);
    const email = 'edited@example.com';
    assert.equal((await edit({ nick: 'Edited', role: 'FOUNDER', email })).status, 200);
    // A newer account now stands before the edited one in the list, which is sorted by id from the
    // highest down. So the row found below must come from the `id` in the query.
    await platform.register();
    const { users } = (await call(`GET /api/users?page=1&id=${user.id}`)).body;
    assert.equal(users.length, 1);
    const { id, role, strikes } = users[0];
    assert.deepEqual([id, role, strikes], [user.id, 'FOUNDER', 0]);
    assert.match(await platform.mailTo({ email }), /verify-email/);

    // Its owner has changed the address since the panel showed the old one.
    assert.equal((await call('PUT /api/users/edit', { id, role: 'USER' })).status, 200);
    // The search text is in lower case and the nick is not, so this also shows that case doesn't
    // matter. Nick and email were not sent in the last edit and keep their values.
    const after = await listed('edited');
    assert.deepEqual([after.role, after.nick, after.email], ['USER', 'Edited', email]);
  });

  it('end a ban', async () => {
    const user = await platform.register();
    await call(`POST /api/users/ban/${user.id}`, { until: 'permanent', reason: 'Spam' });
    assert.equal((await listed(user.nick)).bannedUntil, '2033-12-12');
    assert.equal((await call(`POST /api/users/unban/${user.id}`, {})).status, 200);
    assert.equal((await listed(user.nick)).bannedUntil, null);
  });

  it("can't ban themselves, who could not take it back", async () => {
    const body = { until: '1 day', reason: 'By mistake' };
    // Administrators may ban other staff, so this 403 comes from the comparison of the two ids,
    // not from the check of roles.
    assert.equal((await call(`POST /api/users/ban/${admin.id}`, body)).status, 403);
    assert.equal((await listed(admin.nick)).bannedUntil, null);
  });

  it('delete a user with every file', async () => {
    const user = await platform.register();
    // The listing goes through all subfolders and is sorted, as two listings are compared as a
    // whole and the order of `readdir` is not guaranteed.
    const storedFiles = async () =>
      (await readdir(join(platform.settings.data, 'storage'), { recursive: true })).sort();
    const stored = await storedFiles();
    const cover = [await pictureFile()];
    await call(
      'PUT /api/users/update-profile',
      formOf({ nick: user.nick, biography: '', avatar: cover }),
      user,
    );
    const game = addGame(platform, user);
    await call(`PUT /api/games/${game}/update-cover`, formOf({ cover }), user);
    platform.change('UPDATE users SET isEmailVerified = 1 WHERE id = ?', user.id);
    const jam = formOf({
      name: 'Duck Jam',
      text: '<p>Quack</p>',
      description: 'About ducks',
      url: 'duck-jam',
      primaryColor: '#0d0d0f',
      secondaryColor: '#0d6a97',
      icon: cover,
      banner: cover,
      votingType: 'none',
      votingScope: 'all',
      hiddenVotes: 'false',
      isPrivate: 'false',
      maxWinners: '1',
      automaticFinish: 'false',
      timeZone: 'UTC',
    });
    assert.equal((await call('POST /api/jams', jam, user)).status, 200);
    // Without this check the comparison after the deletion would also pass if the uploads had
    // stored nothing.
    assert.notDeepEqual(await storedFiles(), stored);

    assert.equal((await call(`DELETE /api/users/${user.id}`)).status, 200);
    // Folders made for the uploads may stay behind empty. Names with a dot are taken for files,
    // and just these are compared.
    const files = (await storedFiles()).filter((name) => name.includes('.'));
    assert.deepEqual(
      files,
      stored.filter((name) => name.includes('.')),
    );
    assert.equal((await call('GET /api/notifications', undefined, user)).status, 401);
    // A colleague wants the same a moment later.
    assert.equal((await call(`DELETE /api/users/${user.id}`)).status, 200);
  });

  it('never remove themselves, nor the last of them', async () => {
    assert.equal((await call(`DELETE /api/users/${admin.id}`)).status, 403);
    // At this point the shared administrator is the only one, so the new role would leave the
    // platform without any.
    const demotion = { ...admin, role: 'USER' };
    assert.equal((await call('PUT /api/users/edit', demotion)).status, 403);
    const { password } = admin;
    const leave = `DELETE /api/auth/delete-account?${new URLSearchParams({ password })}`;
    assert.equal((await call(leave)).status, 403);
    const { id } = await platform.register('ADMIN');
    // A banned administrator doesn't count as one who remains: the same request is refused while
    // the second is banned and passes once the ban is gone.
    platform.change("UPDATE users SET bannedUntil = '2033-12-12' WHERE id = ?", id);
    assert.equal((await call(leave)).status, 403);
    platform.change('UPDATE users SET bannedUntil = NULL WHERE id = ?', id);
    assert.equal((await call(leave)).status, 200);
  });
});
