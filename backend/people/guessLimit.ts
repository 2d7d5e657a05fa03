import type {Context} from '../context';
import {fail} from '../errors';

declare module '../database' {
  interface Tables {
    /** A wrong password or code, with the IP address that sent it. */
    WrongGuess: {address: string};
  }
}

const TIME_WINDOW = 10 * 60000;
/** High, because a whole school may share one IP address. */
const MAX_WRONG_GUESSES = 100;

/** Protects short secrets: refuses attempts from an IP address after `MAX_WRONG_GUESSES` wrong ones in ten minutes. */
export function limitGuesses<T>({db, address = ''}: Context, attempt: () => T): T {
  const since = new Date(Date.now() - TIME_WINDOW).toISOString();
  db.removeAll('WrongGuess', ({createdAt}) => createdAt < since);
  if (db.count('WrongGuess', {address}) >= MAX_WRONG_GUESSES) fail(601, '请求异常，请重试');
  const found = attempt();
  if (!found) db.create('WrongGuess', {address});
  return found;
}
