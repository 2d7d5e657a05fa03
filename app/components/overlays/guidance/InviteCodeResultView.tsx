import type {ReactNode} from 'react';
import {Image} from 'react-native';
import {RewardClass, RewardFailure, RewardSuccess} from '@/app/img';
import {open} from '@/app/router';
import {INVITE_RESULTS} from '@/packages/common/contract/invites';
import {hideGuide} from '../DialogManager';
import {ClassPicture} from './ClassPicture';
import {ResultCard} from './ResultCard';
import type {GuidanceParams, InviteCodeParams} from './types';

interface Result {
  picture?: ReactNode;
  title?: string;
  message?: string;
  label?: string;
  go?: () => void;
}

/** The result of an invite code: the user has joined a class or gets a reward. */
export function InviteCodeResultView({inviteCodeParams = {}}: GuidanceParams) {
  const {type} = inviteCodeParams;
  const resultOf = type === 'group' ? groupResult : type === 'user' ? userResult : () => ({}) as Result;
  const {picture, title, message, label, go} = resultOf(inviteCodeParams);
  return <ResultCard picture={picture} title={title} lines={[message]} label={label} onPress={go} />;
}

const {rewardedBefore, memberBefore, accepted, rewarded} = INVITE_RESULTS;

const leaveTo = (next: () => void) => () => {
  hideGuide();
  next();
};

function groupResult({group = {}, inviteCodeStatus: status = 0}: InviteCodeParams): Result {
  const isMember = status === memberBefore || status === 10023;
  const {id, subType, name, coverImage, campus} = group;
  return {
    picture: <ClassPicture ground={RewardClass} coverImage={coverImage} name={name} size={74} />,
    title: isMember ? '你已经是该班级成员' : '恭喜通过邀请码加入班级',
    message: isMember ? '记得把邀请码告诉同班同学' : status === rewarded ? '获得了新用户积分和里程奖励' : campus,
    label: '去班级看看',
    go: id ? leaveTo(() => open('GROUP_DETAIL_VIEW', {groupId: id, groupType: subType})) : undefined,
  };
}

const success = <Image source={RewardSuccess} />;

function userResult({inviteCodeStatus: status = 0, activeUserId}: InviteCodeParams): Result {
  const usual: Result = {
    title: '邀请码验证成功',
    message: '完善资料后 可获得积分和里程奖励',
    label: '去完善资料',
    go: leaveTo(() => open('EDIT_PROFILE_VIEW')),
  };
  const others: Record<number, Result> = {
    [rewardedBefore]: {
      picture: <Image source={RewardFailure} />,
      title: '你已获得过新用户注册奖励',
      message: '邀请好友注册页可以获得奖励哟',
      label: '邀请好友',
      go: leaveTo(() => open('INVITE_FRIEND', {activeUserId})),
    },
    10016: {picture: success},
    [accepted]: {picture: success},
    [rewarded]: {
      picture: success,
      message: '获得了新用户积分和里程奖励',
      label: '查看我的账户',
      go: leaveTo(() => open('INTERGRAL_VIEW')),
    },
  };
  return {...usual, ...others[status]};
}
