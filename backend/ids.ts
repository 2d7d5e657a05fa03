import {createHash, randomUUID} from 'node:crypto';

// `randomUUID` is fast because it gets random numbers for many ids at once: the sample data have thousands of rows
export const newId = () => randomUUID().replaceAll('-', '').slice(0, 24);

/** Returns the same id for the same name, so that tests can refer to the objects of the sample data. */
export const idFromName = (name: string) => createHash('sha256').update(name).digest('hex').slice(0, 24);
