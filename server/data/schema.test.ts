/*
 * Runs the schema upgrade against a fresh in-memory database for each test. A test upgrades once,
 * adds a row, then upgrades again with changed steps; the row count shows whether the table
 * outlived the second run, and refusals are matched by their message.
 */
import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import { beforeEach, describe, it } from 'node:test';
import { Database } from './database.ts';
import { upgradeSchema } from './schema.ts';

const GAMES = 'CREATE TABLE games (id INTEGER PRIMARY KEY, title TEXT NOT NULL) STRICT;';
const YEAR = 'ALTER TABLE games ADD COLUMN year INTEGER;';

describe('the schema of a data folder', () => {
  let database: Database;
  const upgrade = (steps: string[], name = 'games') => upgradeSchema(database, [{ name, steps }]);
  const addGame = () =>
    database.transaction(() => database.run("INSERT INTO games (title) VALUES ('Kite')"));
  const titles = () => database.all<{ title: string }>('SELECT title FROM games').length;

  beforeEach(() => (database = new Database(':memory:')));

  it('gets each step once, and keeps its rows', () => {
    upgrade([GAMES]);
    addGame();
    // Runs of whitespace count as one blank in a fingerprint, so the rebroken first step is known
    // and only the second one runs.
    upgrade([GAMES.replace(' title', '\n  title'), YEAR]);
    // Under a new resource name no number is known, but the same fingerprints are: the steps are
    // recorded without running. Run again, CREATE TABLE would fail on the existing table.
    upgrade([GAMES, YEAR], 'games/catalogue');
    assert.equal(titles(), 1);
  });

  it('refuses a step that was edited after it had run', () => {
    upgrade([GAMES, YEAR]);
    addGame();
    const edited = GAMES.replace('title TEXT', 'title TEXT UNIQUE');
    assert.throws(() => upgrade([edited, YEAR]), /Step 1 .*games\.ts has been edited/);
    assert.equal(titles(), 1);
  });

  it('never loses the rows of a table that a step would drop', () => {
    upgrade([GAMES]);
    addGame();
    assert.throws(() => upgrade([GAMES, `DROP TABLE games; ${GAMES}`]), /delete the rows of games/);
    assert.equal(titles(), 1);
  });

  it('knows the steps of folders from before they had numbers', () => {
    database.transaction(() => {
      database.execute(`CREATE TABLE schemaStepsDone (step TEXT PRIMARY KEY) STRICT; ${GAMES}`);
      // The older table holds hashes of the raw text, with its whitespace as written.
      const step = createHash('sha256').update(GAMES).digest('hex');
      database.run('INSERT INTO schemaStepsDone (step) VALUES (?)', step);
    });
    addGame();
    upgrade([GAMES, YEAR]);
    assert.equal(titles(), 1);
  });
});
