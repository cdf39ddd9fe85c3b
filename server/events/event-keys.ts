import type { Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { Tries } from '../frame/tries.ts';
import type { Event } from './event.ts';

/** The keys by which games come into events. Nobody finds one out by trying. */
export class EventKeys {
  readonly #database: Database;
  readonly #wrongTries = new Tries(20, 15);

  constructor(database: Database) {
    this.#database = database;
  }

  async findEvent(eventKey: string, { id }: Account): Promise<Event | undefined> {
    await this.#wrongTries.count(`${id}`);
    const event = this.#database.get<Event>('SELECT * FROM events WHERE eventKey = ?', eventKey);
    if (event) await this.#wrongTries.takeBack(`${id}`);
    return event;
  }
}
