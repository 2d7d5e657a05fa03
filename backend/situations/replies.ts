import type {Database} from '../database';
import {applyFunctions} from '../functions/applies';
import {isOpen} from '../groups/applications';
import {isManager} from '../groups/members';
import {idOf} from '../ids';
import {dayOf, today} from '../times';
import {actingAs} from './told';

/** As these people developers log in, and decide themselves. */
const PLAYED = ['林小满', '沈砚秋', '站长老周', '温故'].map(idOf);

/** Newcomers have other ids than those that are made from a name. */
const isOfSchool = (db: Database, id: string) => idOf(db.get('_User', id)?.nickname ?? '') === id;

/** Newcomers who asked people of the school for something have their answer on the next day. */
export function reply(db: Database) {
  for (const asked of db.find('Status', {inboxType: 'apply'})) {
    const {objectId: group = '', creator: owner = ''} = db.get('Group', asked.group) ?? {};
    // somebody else may run it by now
    const decides = isOfSchool(db, owner) && !PLAYED.includes(owner) && isManager(db, db.get('_User', owner), group);
    const isDue = isOpen(db, asked) && !isOfSchool(db, asked.source) && dayOf(asked.createdAt) < today();
    if (!decides || !isDue) continue;
    applyFunctions.wexaApproveApply({statusId: asked.objectId, operType: 'APPROVE'}, actingAs(db, owner));
  }
}
