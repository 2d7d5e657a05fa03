import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Database} from '../database';

declare module '../database' {
  interface Tables {
    /** What somebody is to hear of; `type` is a name of the notice table. */
    Notice: {user: string; type: 'SYSTEM' | 'FOLLOW'; attrs: object & {notifyLink: LinkSegment[]}};
  }
}

/** Tells somebody what others did. */
export function notify(db: Database, user: string, type: 'SYSTEM' | 'FOLLOW', notifyLink: LinkSegment[], attrs = {}) {
  db.create('Notice', {user, type, attrs: {...attrs, notifyLink}});
}
