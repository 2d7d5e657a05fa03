import type {Database, Row, Tables} from '../database';

type Text = Pick<Tables['Article'], 'abstract' | 'content' | 'creator'> &
  Partial<Tables['Article']> & {createdAt?: string};

/**
 * Stores the text of a version or draft. The client counts the words, but could send any number, which would falsify
 * rankings: at most one word for each character is accepted.
 */
export function createText(db: Database, text: Text): Row<'Article'> {
  const wordCount = Math.max(0, Math.min(text.wordCount ?? 0, text.content.length));
  return db.create('Article', {title: '', cover: '', tags: [], atUsers: [], active: 1, ...text, wordCount});
}

/** Updates the draft if it exists, so that it keeps its id. */
export function saveDraftText(db: Database, draft: string | undefined, text: Text): Row<'Article'> {
  return draft && db.get('Article', draft) ? db.update('Article', draft, text) : createText(db, text);
}

const DRAFT = 'postFeedDraft';

const draftStatus = (db: Database, content: string, owner?: string) =>
  db.first('Status', {content, type: DRAFT, owner});

/** The user's own unpublished text of an article. Each editor has a separate one. */
export const draftOf = (db: Database, feedId: string, owner?: string): Row<'Article'> | undefined =>
  db.get('Article', draftStatus(db, feedId, owner)?.draft);

export const draftsOf = (db: Database, owner: string) => db.find('Status', {owner, type: DRAFT});

export function saveDraft(db: Database, content: string, written: Text) {
  const owner = written.creator;
  const existing = draftStatus(db, content, owner);
  const text = saveDraftText(db, existing?.draft, written);
  const entry = {type: DRAFT, inboxType: 'draft', owner, source: owner, content, draft: text.objectId};
  return {text, status: existing ?? db.create('Status', entry)};
}

export function dropDraft(db: Database, feedId: string, owner: string) {
  const status = draftStatus(db, feedId, owner);
  if (status?.draft) db.remove('Article', status.draft);
  if (status) db.remove('Status', status.objectId);
}
