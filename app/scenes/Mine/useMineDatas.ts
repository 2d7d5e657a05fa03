import {useEffect, useRef, useState} from 'react';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {useReturn} from '@/app/components/useReturn';
import {runCloudFunc} from '@/app/services/cloud';
import {outcome} from '@/packages/common/outcome';
import type {MineProps} from './mineProps';

/** Refreshes what the tab shows whenever somebody signs in; answers whether he is a member. */
export function useMineDatas(props: MineProps): {isVip: boolean} {
  const {activeUserId: userId} = props;
  const [member, setMember] = useState<{userId: string; isVip: boolean}>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: the actions stay the same
  useEffect(() => {
    if (!userId) return;
    // a failure leaves what is shown as it was
    outcome(props.fetchUserInfo, {userId});
    outcome(props.fetchUserAchvDatas, {userId});
    outcome(props.fetchUserApprovingCount, {userId});
    outcome(() => runCloudFunc('wexaFindUserVovodPayInfo', {userId})).then(
      answer => answer.ok && setMember({userId, isVip: answer.value?.length > 0}),
    );
  }, [userId]);

  // what is counted may have gone, or come, or never have been told; where nothing changed, the cache answers
  useReturn(() => {
    if (!userId) return;
    outcome(props.fetchUserAchvDatas, {userId});
    outcome(props.fetchUserApprovingCount, {userId});
  });

  // the next user must not wear the crown of the last one
  return {isVip: member?.userId === userId && Boolean(member?.isVip)};
}

/** Congratulates a teacher, once, when the certification has gone through. */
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
      // the page on which she signed in is still closing
      outlivesPage: true,
      guidanceType: 'apply_certification_success',
      modelStyle: {height: 347},
      hideApplyCertificationSuccessGuide: () => props.hideApplyCertificationSuccessGuide({userId}),
    });
  });
}
