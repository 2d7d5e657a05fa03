import {createHash, randomBytes} from 'node:crypto';

export const newId = () => randomBytes(12).toString('hex');

/** The same id for the same name, so that tests can name what a situation holds. */
export const idOf = (name: string) => createHash('sha256').update(name).digest('hex').slice(0, 24);
