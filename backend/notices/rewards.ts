import {INVITE_CODE_LENGTHS} from '@/packages/common/contract/invites';
import type {Database, Row} from '../database';
import {userLink} from '../links';
import {INVITE_REWARD, setRewardListener} from '../people/invites';
import {dayOf} from '../times';
import {notify} from './notices';

const isOfClass = ({code}: Row<'Invite'>) => code.length === INVITE_CODE_LENGTHS.classSite;

/** Notifies inviters of their rewards from now on. For a class code, only the first reward of a day sends a notice. */
export const enableRewardNotices = (db: Database) =>
  setRewardListener(db, (invite, createdAt) => {
    const {inviter, invited, code} = invite;
    const isToday = ({objectId, updatedAt}: Row<'Invite'>) =>
      objectId !== invite.objectId && dayOf(updatedAt) === dayOf(invite.updatedAt);
    if (isOfClass(invite) && db.find('Invite', {code, status: 'info_completed'}).some(isToday)) return;
    const {point, miles} = INVITE_REWARD;
    const words = isOfClass(invite)
      ? [`有同学用班级邀请码注册并完善了资料，每位都会带给你${point}积分和${miles}里程，`]
      : ['你邀请的', userLink(db.getOrThrow('_User', invited)), `完善了资料，得到${point}积分和${miles}里程，`];
    const link = {text: '查看里程', jumpType: 'miles', jumpId: inviter} as const;
    notify({db}, inviter, 'SYSTEM', [...words, link], {}, createdAt);
  });
