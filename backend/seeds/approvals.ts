import type {Database} from '../database';
import {applyFunctions} from '../functions/applies';
import {isUndecided} from '../groups/applications';
import {isManager} from '../groups/members';
import {idFromName} from '../ids';
import {dayOf, today} from '../times';
import {actingAs} from './notifications';

/** Developers sign in as these users, and decide on applications themselves. */
const DEVELOPER_ACCOUNTS = ['林小满', '沈砚秋', '站长老周', '温故'].map(idFromName);

/** Whether the user belongs to the sample data: only then is the id made from the nickname. */
const isSampleUser = (db: Database, id: string) => idFromName(db.get('_User', id)?.nickname ?? '') === id;

/** Approves what new users applied for before today, if a sample user other than `DEVELOPER_ACCOUNTS` decides on it. */
export function approveApplications(db: Database) {
  for (const asked of db.find('Status', {inboxType: 'apply'})) {
    const {objectId: group = '', creator: owner = ''} = db.get('Group', asked.group) ?? {};
    // the founder may have left the group
    const decides =
      isSampleUser(db, owner) && !DEVELOPER_ACCOUNTS.includes(owner) && isManager(db, db.get('_User', owner), group);
    const isDue = isUndecided(db, asked) && !isSampleUser(db, asked.source) && dayOf(asked.createdAt) < today();
    if (!decides || !isDue) continue;
    applyFunctions.wexaApproveApply({statusId: asked.objectId, operType: 'APPROVE'}, actingAs(db, owner));
  }
}
