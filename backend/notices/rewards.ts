import type {Database} from '../database';
import {INVITE_REWARD, onReward} from '../people/invites';
import {notify} from './notices';

/** Whoever brought somebody hears when the reward has come. */
export const tellOfRewards = (db: Database) =>
  onReward(db, (inviter, createdAt) => {
    const words = `你邀请的朋友完善了资料，得到${INVITE_REWARD.point}积分和${INVITE_REWARD.miles}里程，`;
    const link = {text: '查看里程', jumpType: 'miles', jumpId: inviter} as const;
    notify({db}, inviter, 'SYSTEM', [words, link], {}, createdAt);
  });
