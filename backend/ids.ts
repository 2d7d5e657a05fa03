import {createHash, randomUUID} from 'node:crypto';

// it draws for many at once: a school has thousands of rows
export const newId = () => randomUUID().replaceAll('-', '').slice(0, 24);

/** The same id for the same name, so that tests can name what a situation holds. */
export const idOf = (name: string) => createHash('sha256').update(name).digest('hex').slice(0, 24);
