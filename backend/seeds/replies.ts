import type {Database} from '../database';
import {applyFunctions} from '../functions/applies';
import {isOpen} from '../groups/applications';
import {isManager} from '../groups/members';
import {idOf} from '../ids';
import {dayOf, today} from '../times';
import {actingAs} from './notifications';

/** Developers log in as these people, and decide themselves. */
const PLAYED = ['林小满', '沈砚秋', '站长老周', '温故'].map(idOf);

/** Only people of the sample data have IDs that are made from their nicknames. */
const isOfSchool = (db: Database, id: string) => idOf(db.get('_User', id)?.nickname ?? '') === id;

/** Approves what new users applied for on earlier days, if a person of the sample data decides on it. */
export function reply(db: Database) {
  for (const asked of db.find('Status', {inboxType: 'apply'})) {
    const {objectId: group = '', creator: owner = ''} = db.get('Group', asked.group) ?? {};
    // the founder may have left the group
    const decides = isOfSchool(db, owner) && !PLAYED.includes(owner) && isManager(db, db.get('_User', owner), group);
    const isDue = isOpen(db, asked) && !isOfSchool(db, asked.source) && dayOf(asked.createdAt) < today();
    if (!decides || !isDue) continue;
    applyFunctions.wexaApproveApply({statusId: asked.objectId, operType: 'APPROVE'}, actingAs(db, owner));
  }
}
