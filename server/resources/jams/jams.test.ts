/*
 * Exercises the jam routes through real calls to one platform that is started once and shared by
 * the tests, together with one host. Rows of earlier tests stay in its database, so later ones
 * look for their own jam by id, url or name, or leave room for strangers. Time isn't waited for: a
 * test rewrites the dates or flags of a jam with direct SQL and then calls the route that has to
 * react. The usual path is to add a jam, let verified users join and hand in games, move the jam
 * into its vote or past its end, and read the outcome back over a public route.
 */
import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { addGame } from '../../testing/games.ts';
import { addJam as addJamOf, inDays } from '../../testing/jams.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

describe('game jams', () => {
  let platform: TestPlatform;
  let host: TestUser;
  // The helpers below close over both variables and read them when called, so they may be defined
  // before this hook has filled them, but may run only inside tests.
  before(async () => {
    platform = await TestPlatform.start();
    host = await platform.register();
  });
  after(() => platform[Symbol.asyncDispose]());

  // Taking the type of the third parameter keeps the accepted changes in step with the shared
  // helper. Each jam made here belongs to the one host, which is why that user passes the checks
  // for hosts below.
  const addJam = (changes?: Parameters<typeof addJamOf>[2]) => addJamOf(platform, host, changes);

  // Games were due until two days ago and the vote runs from yesterday to tomorrow. The order of
  // the keys matters, since their values fill the placeholders of the UPDATE below by position.
  const VOTING = { endDate: inDays(-2), votingStart: inDays(-1), votingEnd: inDays(1) };
  // Call this after the entrants have handed in their games: it puts the end of submissions into
  // the past, and a later hand-in would be refused.
  const startVoting = (jam: number) =>
    platform.change(
      'UPDATE jams SET endDate = ?, votingStart = ?, votingEnd = ? WHERE id = ?',
      ...Object.values(VOTING),
      jam,
    );
  // Without a user the token is undefined and the call goes out as a guest's. The body key is left
  // out altogether when there is none, as for GET and DELETE.
  const send = (user: TestUser | undefined, route: string, body?: object) =>
    platform.call(route, { token: user?.token, ...(body && { body }) });
  // Voting asks for a confirmed mail address; a freshly registered user gets 403 for it further
  // down. Setting the column directly spares the way through a mail.
  const verified = async () => {
    const user = await platform.register();
    platform.change('UPDATE users SET isEmailVerified = 1 WHERE id = ?', user.id);
    return user;
  };

  /** A participant with a game in the jam. */
  async function entrant(jam: number): Promise<TestUser & { gameId: number }> {
    const user = await verified();
    // Yesterday lies after the start of a jam with default dates, so the game counts as made for
    // it; one from nine days ago would be refused.
    const gameId = addGame(platform, user, { title: user.nick, launchDate: inDays(-1) });
    await send(user, `POST /api/jams/${jam}/join`, {});
    const entry = { gameId, isPendingGame: false };
    // Checked here, so that a broken setup fails at this point and not later as a puzzling count
    // of votes or winners.
    assert.equal((await send(user, `PUT /api/jams/${jam}/submit-game`, entry)).status, 200);
    return { ...user, gameId };
  }

  it('let participants hand in one game that is younger than the jam, with their answers', async () => {
    const fields = [{ name: 'Tools', type: 'check', options: ['Pen', 'Code'] }];
    const jam = addJam({ customFields: JSON.stringify(fields) });
    const user = await verified();
    // The ages are days before now: nine is before the jam began, one and two are within it. The
    // ids therefore rise in the order old, fresh, other.
    const [old, fresh, other] = [-9, -1, -2].map((age) =>
      addGame(platform, user, { launchDate: inDays(age), isPublished: 0 }),
    );
    // Answers come as one entry for each field, and for a check field as one boolean for each
    // option. The default [[true, false]] ticks Pen and leaves Code, which is read back below as
    // 'Pen'.
    const submit = (gameId: number | undefined, customJamFields: unknown[] = [[true, false]]) =>
      send(user, `PUT /api/jams/${jam}/submit-game`, {
        gameId,
        isPendingGame: false,
        customJamFields,
      });
    // The game itself would do, as the same call succeeds later; what it lacks here is that the
    // user has joined.
    assert.equal((await submit(fresh)).status, 403);
    await send(user, `POST /api/jams/${jam}/join`, {});
    const { body } = await send(user, `GET /api/jams/${jam}/suitable-games`);
    // The comparison covers the order too: the game of yesterday stands before that of two days
    // ago, and the old one is left out.
    assert.deepEqual(
      body.games.map(({ id }: { id: number }) => id),
      [fresh, other],
    );
    assert.equal((await submit(old)).status, 403);
    // The answer is the text of an option where a row of booleans belongs, so the hand-in fails
    // although the game is suitable.
    assert.equal((await submit(fresh, ['Pen'])).status, 403);
    assert.equal((await submit(fresh)).status, 200);
    // A participant has one place in a jam. It is taken by the first game, hence 400 and not the
    // 403 of an unsuitable one.
    assert.equal((await submit(other)).status, 400);

    const { game } = (await platform.call(`GET /api/games/${fresh}`)).body;
    assert.deepEqual(game.jam.customFieldsResponses, ['Pen']);
    // A banned game frees the place of its developer, so the hand-in that has just failed with 400
    // goes through now.
    platform.change('UPDATE games SET bannedSince = ? WHERE id = ?', inDays(0), fresh!);
    assert.equal((await submit(other)).status, 200, 'the first one has been banned');

    assert.equal((await send(user, `DELETE /api/jams/${jam}/leave-jam`)).status, 200);
    // Leaving takes the submission along, not just the participant, so the public list is empty
    // again.
    const { totalItems } = (await platform.call(`GET /api/jams/${jam}/submissions`)).body;
    assert.equal(totalItems, 0);

    await send(user, `POST /api/jams/${jam}/join`, {});
    assert.equal((await submit(other)).status, 200);
    // From here on the game sits in a banned jam, and the question is whether it may move to
    // another one. While the old jam is finished it may not, since its results would lose a game;
    // once it is open again the same call succeeds.
    platform.change("UPDATE jams SET bannedSince = '2026-01-01' WHERE id = ?", jam);
    const next = addJam();
    await send(user, `POST /api/jams/${next}/join`, {});
    const entry = { gameId: other, isPendingGame: false };
    const moveOn = () => send(user, `PUT /api/jams/${next}/submit-game`, entry);
    platform.change('UPDATE jams SET finished = 1 WHERE id = ?', jam);
    assert.equal((await moveOn()).status, 403, 'its place stands, should the jam return');
    platform.change('UPDATE jams SET finished = 0 WHERE id = ?', jam);
    assert.equal((await moveOn()).status, 200);
    // Leaving has to work during the ban as well. The ban is lifted afterwards only to show that
    // the membership doesn't come back with it.
    assert.equal((await send(user, `DELETE /api/jams/${jam}/leave-jam`)).status, 200);
    platform.change('UPDATE jams SET bannedSince = NULL WHERE id = ?', jam);
    const { hasJoined } = (await send(user, `GET /api/jams/${jam}/personal-data-about-jam`)).body;
    assert.equal(hasJoined, false, 'whoever left while the jam was banned has left');
  });

  it('keep guests of a private jam waiting, unless they have its code', async () => {
    const jam = addJam({ url: 'cave', isPrivate: 1, invitationCode: 'sesame' });
    const user = await platform.register();
    // The jam is addressed by its url here and by its id in the join below; the routes take
    // either.
    const isAccepted = async (guest = user) =>
      (await send(guest, 'GET /api/jams/cave/personal-data-about-jam')).body.isAccepted;
    const join = (body: object, guest = user) => send(guest, `POST /api/jams/${jam}/join`, body);
    // A wrong code is refused outright, while no code at all puts the user on the waiting list.
    // The first attempt must leave no row behind that would count as waiting.
    assert.equal((await join({ invitationCode: 'guess' })).status, 403);
    assert.equal((await join({})).status, 200);
    assert.equal(await isAccepted(), false);
    assert.equal((await send(user, 'GET /api/jams/my-jams')).body.jams[0].isWaiting, true);
    // Joining a second time is allowed for somebody who waits: with the right code it turns the
    // same membership into an accepted one.
    assert.equal((await join({ invitationCode: 'sesame' })).status, 200);
    assert.equal(await isAccepted(), true);
    const jamFor = async (reader?: TestUser) =>
      (await send(reader, `GET /api/jams/${jam}`)).body.jam;
    // The code itself goes to the host alone among these three readers. A participant gets no such
    // field even after using it, and a guest learns just that one is needed.
    assert.equal((await jamFor(host)).invitationCode, 'sesame');
    assert.equal((await jamFor(user)).invitationCode, undefined);
    assert.equal((await jamFor()).needsInvitation, true);

    const cohost = await verified();
    platform.change('INSERT INTO jamHosts (jamId, userId) VALUES (?, ?)', jam, cohost.id);
    const gameId = addGame(platform, cohost, { launchDate: inDays(-1) });
    // The co-host hands in without having joined, and brings a late code that doesn't fit. It does
    // no harm as long as the jam still takes games in time.
    const entry = { gameId, isPendingGame: false, lateSubmissionCode: 'for another jam' };
    assert.equal((await send(cohost, `PUT /api/jams/${jam}/submit-game`, entry)).status, 200);
    // Whoever hands in a game is accepted by that.
    platform.change('DELETE FROM jamParticipants WHERE userId = ?', cohost.id);
    // The row is deleted first because the hand-in had already accepted this user. Only a fresh
    // join without a code shows that being a host is enough.
    assert.equal((await join({}, cohost)).status, 200);
    assert.equal(await isAccepted(cohost), true, 'hosts need no code');
  });

  it('take late games from whoever has the code for them', async () => {
    const jam = addJam({ endDate: inDays(-1), lateSubmissionCode: 'overslept' });
    const user = await verified();
    // The launch is a day later than the end of the jam, so a game finished after the deadline has
    // to be acceptable with the code.
    const gameId = addGame(platform, user, { launchDate: inDays(0) });
    // This user doesn't get to join, as the 400 below shows, so the success at the end proves that
    // the code alone lets a late game in.
    const submit = (code?: string, sender: TestUser = user) =>
      send(sender, `PUT /api/jams/${jam}/submit-game`, {
        gameId,
        isPendingGame: false,
        lateSubmissionCode: code,
      });
    assert.equal((await submit()).status, 403);
    // With no end date the start of the vote closes the submissions. Being a host opens no way
    // around that, as the next call shows.
    const toVote = 'UPDATE jams SET endDate = NULL, votingStart = ? WHERE id = ?';
    platform.change(toVote, inDays(-1), jam);
    const { message } = (await submit(undefined, host)).body;
    assert.equal(message, 'This jam does not take submissions now', 'it has no end but a vote');
    assert.equal((await send(user, `POST /api/jams/${jam}/join`, {})).status, 400);
    assert.equal((await submit('guess')).status, 403);
    // Finished without automaticFinish means that somebody closed the jam by hand, and that
    // outweighs even the right code. With the flag set, the same code works again.
    platform.change("UPDATE jams SET finished = 1, votingType = 'none' WHERE id = ?", jam);
    assert.equal((await submit('overslept')).status, 403, 'its hosts have closed it');
    assert.equal((await submit('guess')).body.message, 'This jam is closed', 'no code helps');
    platform.change('UPDATE jams SET automaticFinish = 1 WHERE id = ?', jam);
    assert.equal((await submit('overslept')).status, 200, 'it has closed by itself');
  });

  it('count single votes, end with winners, and let hosts break ties', async () => {
    const jam = addJam();
    // Created one after the other, so the index gives each game a fixed role: 0 and 1 will share
    // the votes, 2 gets none.
    const games = [await entrant(jam), await entrant(jam), await entrant(jam)];
    const vote = (user: TestUser, index: number) =>
      send(user, `POST /api/jams/${jam}/vote-game`, {
        gameId: games[index]!.gameId,
        isPendingGame: false,
      });
    const voter = await verified();
    // One voter walks through the cases in order: too early, then accepted, then a repeated vote
    // for the same game with 400. In between an unconfirmed account is turned away although the
    // vote is running.
    assert.equal((await vote(voter, 0)).status, 403);
    startVoting(jam);
    assert.equal((await vote(await platform.register(), 0)).status, 403);
    assert.equal((await vote(voter, 0)).status, 200);
    assert.equal((await vote(voter, 0)).status, 400);
    assert.equal((await vote(voter, 1)).status, 200);
    // As many votes as there are places.
    assert.equal((await vote(voter, 2)).status, 403);

    const finish = (user: TestUser) => send(user, `PUT /api/jams/${jam}/finish-jam-manual`, {});
    // The vote still runs until tomorrow, so even the host can't finish yet. Moving its end to
    // half a day ago keeps it behind the start of yesterday.
    assert.equal((await finish(host)).status, 400);
    platform.change('UPDATE jams SET votingEnd = ? WHERE id = ?', inDays(-0.5), jam);
    assert.equal((await finish(voter)).status, 403);
    const preview = await send(host, `GET /api/jams/${jam}/results-preview`);
    // Two games hold one vote each, so the first place of the preview carries both of them.
    assert.equal(preview.body.resultsPreview[0].length, 2);
    // The other host has decided the same.
    for (let time = 0; time < 2; time++) assert.equal((await finish(host)).status, 200);

    // Reduces the answer to ids grouped by place: [[1, 2]] is a shared first place, [[1], [2]] a
    // first and a second one.
    const winners = async () =>
      (
        (await platform.call(`GET /api/jams/${jam}/winners`)).body.winners as { id: number }[][]
      ).map((place) => place.map(({ id }) => id));
    const [first, second, third] = games.map(({ gameId }) => gameId);
    assert.deepEqual(await winners(), [[first, second]]);
    // The repeated title makes 200,000 characters for each game, so three games send about
    // 600,000. The route has to accept a body of that size and use the ids.
    const save = (places: (number | undefined)[][], user = host) =>
      send(user, `PUT /api/jams/${jam}/update-results`, {
        // Pages send all that they know of a game, and hundreds may share a place.
        newResults: JSON.stringify(
          places.map((place) => place.map((id) => ({ id, title: 'Kite'.repeat(50_000) }))),
        ),
      });
    assert.equal((await save([[second], [first]], voter)).status, 403);
    // Refused are one game on two places, and more places than the jam has winners, which is two
    // here.
    assert.equal((await save([[second], [second]])).status, 400);
    assert.equal((await save([[second], [first], [third]])).status, 400);

    // Whoever can't be found while hosts break a tie has lost nothing.
    const saveWithoutSecond = async (...places: (number | undefined)[][]) => {
      // Bans the second game, saves the places given, lifts the ban and returns the winners, so
      // the result shows what became of a game that the hosts couldn't see while saving.
      const hide = (since: string | null) =>
        platform.change('UPDATE games SET bannedSince = ? WHERE id = ?', since, second!);
      hide(inDays(0));
      assert.equal((await save(places)).status, 200);
      hide(null);
      return winners();
    };
    // All three share the first place before the second game is hidden. The hosts then split the
    // other two into third and first; the hidden one keeps its first place and is listed there
    // behind third.
    await save([[first, second, third]]);
    assert.deepEqual(await saveWithoutSecond([third], [first]), [[third, second], [first]]);
    assert.equal((await save([[second], [first]])).status, 200);
    // Here the hidden game held the first place alone. The hosts send just one place with first on
    // it, which lands behind the hidden game instead of beside it.
    assert.deepEqual(await saveWithoutSecond([first]), [[second], [first]]);

    await send(host, `PUT /api/jams/${jam}/update`, { maxWinners: 1 });
    // The limit has sunk to one while two places are already given. Saving as many as stand is
    // still allowed, and the winners keep showing both.
    assert.equal((await save([[second], [first]])).status, 200);
    assert.deepEqual(await winners(), [[second], [first]]);
    const toldTo = async (user: TestUser | undefined) =>
      (await send(user, 'GET /api/notifications')).body.notifications.map(
        ({ type }: { type: string }) => type,
      );
    // One notice of each kind, although the results have been saved several times since the jam
    // finished.
    assert.deepEqual(await toldTo(games[1]), ['jamWinner', 'jamFinished']);

    const query = `gameId=${second}&isPendingGame=false`;
    await send(host, `DELETE /api/jams/${jam}/remove-submission?${query}`);
    // The winner's submission is gone, so the game from the second place moves up, and its own
    // page counts the place from 1.
    assert.deepEqual(await winners(), [[first]]);
    const { game } = (await platform.call(`GET /api/games/${first}`)).body;
    assert.equal(game.jam.place, 1);
    assert.equal((await save([[third]])).status, 200);
    // With third on the only place, first has lost its win, and no jamWinner notice is left with
    // its developer.
    assert.deepEqual(await toldTo(games[0]), ['jamFinished']);
    // With the chosen winner banned and second removed, the votes decide again: first has one,
    // third none.
    platform.change('UPDATE games SET bannedSince = ? WHERE id = ?', inDays(0), third!);
    assert.deepEqual(await winners(), [[first]], 'the next one by the votes');
  });

  it('let the next game win while the first one is banned', async () => {
    const jam = addJam({ maxWinners: 1 });
    const [first, next] = [await entrant(jam), await entrant(jam)];
    startVoting(jam);
    // Two votes go to the first game, one of them from its own developer, and one to the next.
    // With a single winner each voter has one vote.
    for (const [user, { gameId }] of [
      [first, first],
      [next, first],
      [await verified(), next],
    ] as const) {
      await send(user, `POST /api/jams/${jam}/vote-game`, { gameId, isPendingGame: false });
    }
    const ban = (since: string | null) =>
      platform.change('UPDATE games SET bannedSince = ? WHERE id = ?', since, first.gameId);
    const winners = async () =>
      (await platform.call(`GET /api/jams/${jam}/winners`)).body.winners.map(
        (place: { id: number }[]) => place.map(({ id }) => id),
      );
    // The ban comes before the end, so the results are settled without the leading game. Lifting
    // it gives two places where maxWinners is one, and a new ban hides the first again.
    ban(inDays(0));
    platform.change('UPDATE jams SET votingEnd = ? WHERE id = ?', inDays(-0.5), jam);
    await send(host, `PUT /api/jams/${jam}/finish-jam-manual`, {});
    assert.deepEqual(await winners(), [[next.gameId]]);
    ban(null);
    assert.deepEqual(await winners(), [[first.gameId], [next.gameId]], 'both keep their win');
    ban(inDays(0));
    assert.deepEqual(await winners(), [[next.gameId]]);
  });

  it('give the mean of the stars, and end by themselves if they are to', async () => {
    const jam = addJam({
      votingType: 'rating',
      votingCategories: '["Fun","Art"]',
      hiddenVotes: 1,
      automaticFinish: 1,
    });
    const game = await entrant(jam);
    startVoting(jam);
    // Each call votes as a new user, because a second vote by the same one would get 400 and hide
    // the reason under test.
    const rate = async (vote: number[]) =>
      (
        await send(await verified(), `POST /api/jams/${jam}/vote-game`, {
          gameId: game.gameId,
          isPendingGame: false,
          vote: JSON.stringify(vote),
        })
      ).status;
    // Refused are one rating for two categories, a rating above five, and the fraction 0.2; the
    // half in 2.5 is accepted below.
    assert.deepEqual(
      [await rate([5]), await rate([5, 5.5]), await rate([3, 0.2])],
      [403, 403, 403],
    );
    assert.deepEqual([await rate([5, 2.5]), await rate([4, 2])], [200, 200]);
    const votes = async () =>
      (await platform.call(`GET /api/jams/${jam}/submissions`)).body.submissions[0].votes;
    // Hidden votes are left out of the answer altogether. Once shown, the means are taken by
    // category: (5 + 4) / 2 = 4.5 and (2.5 + 2) / 2 = 2.25.
    assert.equal(await votes(), undefined);
    platform.change('UPDATE jams SET hiddenVotes = 0 WHERE id = ?', jam);
    assert.deepEqual(await votes(), { total: 2, value: [4.5, 2.25] });
    platform.change('UPDATE jams SET votingEnd = ? WHERE id = ?', inDays(-0.5), jam);
    // No host has finished it: reading the jam settles what is due before the row is loaded.
    assert.equal((await platform.call(`GET /api/jams/${jam}`)).body.jam.finished, true);
    assert.deepEqual(await votes(), { total: 2, value: [4.5, 2.25] });
  });

  it('take stars for the categories that the voter saw', async () => {
    const jam = addJam({ votingType: 'rating', votingCategories: '["Fun","Art"]' });
    const { gameId } = await entrant(jam);
    startVoting(jam);
    const vote = async (changes: object) => {
      const body = { gameId, isPendingGame: false, ...changes };
      return (await send(await verified(), `POST /api/jams/${jam}/vote-game`, body)).status;
    };
    const change = (votingCategories: string) =>
      platform.change('UPDATE jams SET votingCategories = ? WHERE id = ?', votingCategories, jam);
    const stars = { vote: '[5,1]', categories: '["Fun","Art"]' };
    assert.equal(await vote(stars), 200);
    // The ratings are bound to categories by position, so a swapped order, a renamed category and
    // an added one each make the old page's stars invalid.
    for (const categories of ['["Art","Fun"]', '["Fun","Story"]', '["Fun","Art","Story"]']) {
      change(categories);
      assert.equal(await vote(stars), 403, categories);
    }
    // From a page that tells no categories; 400 would say that this player has voted before.
    assert.deepEqual([await vote({ vote: '[3,2,1]' }), await vote({})], [200, 403]);
    platform.change("UPDATE jams SET votingType = 'single' WHERE id = ?", jam);
    // After the switch to single votes the roles are reversed: stars are refused and a plain vote
    // counts.
    assert.deepEqual([await vote(stars), await vote({})], [403, 200]);
  });

  it('are restyled by their hosts, within limits', async () => {
    const jam = addJam();
    const restyle = async (user: TestUser, titles: string) => {
      // Styles are encoded twice: an object of sections whose values are JSON texts themselves,
      // which is also how they are read back below.
      const styles = JSON.stringify({ titles });
      return (await send(user, `PUT /api/jams/${jam}/update-styles`, { styles })).status;
    };
    assert.equal(await restyle(await platform.register(), '{}'), 403);
    // A property that could lift a section out of the page is refused with 400, whereas colours
    // pass.
    assert.equal(await restyle(host, '{"position":"fixed"}'), 400);
    assert.equal(await restyle(host, '{"color":"red"}'), 200);
    const { styles } = (await platform.call(`GET /api/jams/${jam}`)).body.jam;
    assert.deepEqual(JSON.parse(styles), { titles: '{"color":"red"}' });
  });

  it('show their games in waiting to all users', async () => {
    const jam = addJam();
    const user = await verified();
    // The developer here takes part with another game; the waiting one belongs to user. So this
    // caller is neither its owner nor a host and may not remove it.
    const [developer, reader] = [await entrant(jam), await verified()];
    platform.change(
      `INSERT INTO pendingGames (id, developerId, title, shortDescription, description, requirements,
         engine, technologies, genres, cover, uploadDate)
       VALUES (900, ?, 'Wait', '', '', '{}', 'Godot', '[]', '[]', '', ?)`,
      user.id,
      inDays(-1),
    );
    const read = async () =>
      (await send(reader, 'GET /api/pending-games/900/personal-data-about-pending-game')).status;
    // The same reader is refused, let in and refused again, depending just on whether the game
    // stands in the jam.
    assert.equal(await read(), 403);
    platform.change(
      "INSERT INTO jamSubmissions (jamId, userId, pendingGameId, date) VALUES (?, ?, 900, '')",
      jam,
      user.id,
    );
    assert.equal(await read(), 200);
    // The flag has to go along, since ids of games and of waiting games are counted separately and
    // 900 alone could mean either.
    const remove = `DELETE /api/jams/${jam}/remove-submission?gameId=900&isPendingGame=true`;
    assert.equal((await send(developer, remove)).status, 403);
    assert.equal((await send(host, remove)).status, 200);
    assert.equal(await read(), 403);
  });

  it('stand in the calendar by their start, those that run or come before all others', async () => {
    // Sixty are more than the fifty that the calendar returns. They ended 40 days ago and the
    // coming jam ends in 210, so sorting by distance alone would push it out.
    for (let past = 0; past < 60; past++) {
      addJam({ name: 'Past', startDate: inDays(-60), endDate: inDays(-40), finished: 1 });
    }
    addJam({ name: 'Coming', startDate: inDays(170), endDate: inDays(210) });
    const { jamsDates } = (await send(undefined, 'GET /api/jams/jams-dates')).body;
    // The last place shows that the chosen rows are sorted by start again, from 60 days ago to 170
    // days ahead.
    assert.deepEqual(
      [jamsDates.length, jamsDates[0].name, jamsDates.at(-1).name],
      [50, 'Past', 'Coming'],
    );
  });

  it('are found by name, tag, voting and time, and not while they are banned', async () => {
    const moderator = await platform.register('MODERATOR');
    const jam = addJam({
      name: 'Harvest 50%',
      tags: '["Autumn"]',
      votingType: 'none',
      startDate: inDays(0),
    });
    const ids = async (query: string) =>
      (await platform.call(`GET /api/jams?${query}`)).body.jams.map(({ id }: { id: number }) => id);
    // The first query decodes to HARVEST 50%, so case is ignored and the percent sign is taken
    // literally. The second asks for two tags, of which one has to match.
    for (const query of [
      'name=HARVEST+50%25',
      'tags=%5B%22autumn%22%2C%22x%22%5D',
      'name=harvest&hasVotings=false&startInterval=today',
    ]) {
      assert.deepEqual(await ids(query), [jam], query);
    }
    assert.deepEqual(await ids('name=harvest&startInterval=next+week'), []);
    const coming = addJam({ name: 'Harvest moon', startDate: inDays(30) });
    const thisMonth = 'name=harvest&startInterval=this+month';
    // The same interval is read in two ways: with limit=5 a jam 30 days ahead is included even
    // beyond the end of the month.
    assert.deepEqual(await ids(`${thisMonth}&limit=5`), [coming, jam], 'what starts soon');
    // Without that limit the calendar month counts, so the expectation depends on today: from 1
    // January 30 days lead to 31 January, from 15 June to 15 July.
    const isNextMonth = new Date().getUTCMonth() !== new Date(inDays(30)).getUTCMonth();
    assert.deepEqual(await ids(thisMonth), isNextMonth ? [jam] : [coming, jam]);
    // Removed so that the searches for harvest below can expect the one jam or nothing.
    platform.change('DELETE FROM jams WHERE id = ?', coming);
    assert.deepEqual(await ids('name=harvest&hasVotings=true'), []);

    const ban = (user: TestUser) => send(user, `PUT /api/jams/${jam}/ban`, { reason: 'Spam' });
    assert.equal((await ban(host)).status, 403);
    assert.equal((await ban(moderator)).status, 200);
    // The pattern [^]+ also spans line breaks, so the title, the link and the reason are found in
    // this order anywhere in the mail.
    assert.match(await platform.mailTo(host), /has been banned[^]+\/jams\/[^]+Reason: Spam/);
    assert.deepEqual(await ids('name=harvest'), []);
    // Guests get 404 while the host can still open the jam and ask for another look, which the
    // next calls rely on.
    assert.equal((await platform.call(`GET /api/jams/${jam}`)).status, 404);
    assert.equal((await send(host, `PUT /api/jams/${jam}/send-revalidation`, {})).status, 200);
    const { banInfo } = (await send(host, `GET /api/jams/${jam}`)).body.jam;
    assert.deepEqual([banInfo.reason, banInfo.revalidationSent], ['Spam', true]);
    // In the first round games were due two days ago, in the second the start of the vote was
    // their limit. The ban began three days ago, so either limit passed during it.
    for (const end of [inDays(-2), null]) {
      platform.change(
        `UPDATE jams SET votingType = 'single',
           bannedSince = ?, endDate = ?, votingStart = ?, votingEnd = ? WHERE id = ?`,
        inDays(-3),
        end,
        inDays(-1),
        inDays(1),
        jam,
      );
      // The second ban must keep the older date. If it set today's, the end would seem to lie
      // before the ban, and lifting it would leave the jam over.
      assert.equal((await ban(moderator)).status, 200, 'nothing shows that it is banned already');
      assert.equal((await send(moderator, `PUT /api/jams/${jam}/unban`, {})).status, 200);
      assert.deepEqual(await ids('name=harvest'), [jam]);
      const { endDate, votingEnd, finished } = (await send(host, `GET /api/jams/${jam}`)).body.jam;
      assert.deepEqual([endDate, votingEnd, finished], [null, null, false], 'it would end unseen');
    }
  });
});
