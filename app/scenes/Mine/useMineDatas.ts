import {useEffect, useRef, useState} from 'react';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {useOnReturn} from '@/app/components/useOnReturn';
import {runCloudFunc} from '@/app/services/cloud';
import {outcome} from '@/packages/common/outcome';
import type {MineProps} from './mineProps';

/** Loads the data of the "mine" tab after each sign-in. `isVip` tells whether the user is a paying member. */
export function useMineDatas(props: MineProps): {isVip: boolean} {
  const {activeUserId: userId} = props;
  const [member, setMember] = useState<{userId: string; isVip: boolean}>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: the actions stay the same
  useEffect(() => {
    if (!userId) return;
    // if a request fails, the old data stays visible
    outcome(props.fetchUserInfo, {userId});
    outcome(props.fetchUserAchvDatas, {userId});
    outcome(props.fetchUserApprovingCount, {userId});
    outcome(() => runCloudFunc('wexaFindUserVovodPayInfo', {userId})).then(
      answer => answer.ok && setMember({userId, isVip: answer.value?.length > 0}),
    );
  }, [userId]);

  // another page may have changed these numbers. Without a change, responses of the last minute come from the cache
  useOnReturn(() => {
    if (!userId) return;
    outcome(props.fetchUserAchvDatas, {userId});
    outcome(props.fetchUserApprovingCount, {userId});
  });

  // ignores the membership of the previous user
  return {isVip: member?.userId === userId && Boolean(member?.isVip)};
}

/** Congratulates a teacher once on his certification. */
export function useCertificationGuidance(props: MineProps) {
  const applyUserId = useRef<string>(undefined);
  const {activeUserInfo, activeUserDetail, isShowApplyCertification: seenBy} = props;
  useEffect(() => {
    const {id: userId, type} = activeUserInfo;
    const {teacherIdentifiedStatus, teacherInfoFilled} = activeUserDetail;
    const isNew = type === 'teacher' && teacherIdentifiedStatus === 'review_passed' && !teacherInfoFilled;
    if (!userId || !isNew || userId === applyUserId.current || seenBy.includes(userId)) return;
    applyUserId.current = userId;
    showGuidance({
      // the login page may still be closing, which would close the card too
      staysOnPageChange: true,
      guidanceType: 'apply_certification_success',
      modelStyle: {height: 347},
      hideApplyCertificationSuccessGuide: () => props.hideApplyCertificationSuccessGuide({userId}),
    });
  });
}
