import type {Database} from '../database';
import {applyFunctions} from '../functions/applies';
import {isOpen} from '../groups/applications';
import {isManager} from '../groups/members';
import {idOf} from '../ids';
import {exactlyDaysAgo} from '../times';
import {actingAs} from './told';

/** Those whom somebody plays decide themselves. */
const PLAYED = ['林小满', '沈砚秋', '站长老周', '温故'].map(idOf);

const isOfSchool = (db: Database, id: string) => idOf(db.get('_User', id)?.nickname ?? '') === id;

/** Newcomers who asked people of the school for something have their answer after a day. */
export function reply(db: Database) {
  for (const asked of db.find('Status', {inboxType: 'apply'})) {
    const {objectId: group = '', creator: owner = ''} = db.get('Group', asked.group) ?? {};
    if (!isOpen(db, asked) || PLAYED.includes(owner) || !isOfSchool(db, owner)) continue;
    // somebody else may run it by now
    if (!isManager(db, db.get('_User', owner), group)) continue;
    if (isOfSchool(db, asked.source) || asked.createdAt > exactlyDaysAgo(0.5)) continue;
    applyFunctions.wexaApproveApply({statusId: asked.objectId, operType: 'APPROVE'}, actingAs(db, owner));
  }
}
