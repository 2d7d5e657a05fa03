import type {Database, Row, Tables} from '../database';
import type {Reader} from './access';

type Text = Pick<Tables['Article'], 'abstract' | 'content' | 'creator'> & Partial<Tables['Article']>;

/** A new version, or a new draft. */
export const createText = (db: Database, text: Text): Row<'Article'> =>
  db.create('Article', {title: '', cover: '', wordCount: 0, tags: [], atUsers: [], active: 1, ...text});

/** Drafts keep their ids while they are written on. */
export function saveDraftText(db: Database, draft: string | undefined, text: Text): Row<'Article'> {
  return draft && db.get('Article', draft) ? db.update('Article', draft, text) : createText(db, text);
}

const DRAFT = 'postFeedDraft';

export const draftStatusOf = (db: Database, feedId: string) => db.first('Status', {content: feedId, type: DRAFT});

export const keepDraftStatus = ({db}: Reader, content: string, owner: string): Row<'Status'> =>
  draftStatusOf(db, content) ?? db.create('Status', {type: DRAFT, inboxType: 'draft', owner, source: owner, content});

/** Forgets the unpublished text of a feed. */
export function dropDraft(db: Database, {objectId, draft}: Row<'Feed'>) {
  const status = draftStatusOf(db, objectId);
  if (status) db.remove('Status', status.objectId);
  if (draft) db.remove('Article', draft);
  if (draft) db.update('Feed', objectId, {draft: undefined});
}
