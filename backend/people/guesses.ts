import type {Context} from '../context';
import {fail} from '../errors';

declare module '../database' {
  interface Tables {
    /** Wrong passwords and codes, by the network address that sent them. */
    WrongGuess: {address: string};
  }
}

const SPAN = 10 * 60000;
/** A whole school may share one address. */
const MOST_WRONG = 100;

/** For secrets short enough to be guessed: where too many attempts found nothing, no further one is made for a while. */
export function limited<T>({db, address = ''}: Context, attempt: () => T): T {
  const since = new Date(Date.now() - SPAN).toISOString();
  db.removeAll('WrongGuess', ({createdAt}) => createdAt < since);
  if (db.count('WrongGuess', {address}) >= MOST_WRONG) fail(601, '请求异常，请重试');
  const found = attempt();
  if (!found) db.create('WrongGuess', {address});
  return found;
}
