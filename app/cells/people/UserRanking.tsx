import {memo} from 'react';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import type {RankedUser as RankRow} from '@/packages/common/contract/discovery';
import {profileOpener} from './PersonRow';
import {type CardPassedProps, UserCard} from './UserCard';

export type RankedUser = Partial<RankRow>;

interface UserRankingProps extends RankedUser {
  data?: RankedUser;
  passedProps?: CardPassedProps;
}

const countText = (rule: string | undefined, {articleCount = 0, likeDegree = 0}: RankedUser) => {
  if (rule === 'rankByArticleCount') return `本周发文 ${Math.max(0, articleCount)} 篇`;
  return rule === 'rankByLikeDegree' ? `本周喜欢度 ${likeDegree}` : '';
};

/** An author in a ranking. A strip passes the author as `data`; in a list the row itself is the author. */
export const UserRanking = memo(({data, passedProps, ...row}: UserRankingProps) => {
  const user = data ?? row;
  const {userId, nickname, avatar, type, detailId, classNo, grade, likeDegree, school, remark} = user;
  const press = profileOpener(userId, passedProps?.from, {
    userInfo: {id: userId, nickname, avatar, type, detailId},
    userDetail: {id: detailId, userId, classNo, grade, likeDegree, school, remark},
  });
  return (
    <UserCard
      userId={userId}
      nickname={nickname}
      avatar={<RoundAvatar person={user} size={60} onPress={press} />}
      lines={[countText(passedProps?.rule, user)]}
      height={187}
      passedProps={passedProps}
      onPress={press}
    />
  );
});
export default UserRanking;
