import {useEffect, useReducer, useState} from 'react';
import {osName} from '@/app/platform/os';
import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {DetailCount, ProfileProps} from './profileProps';

export type BoutiqueColumn = AnswerOf<'wexaFetchUserCompetitiveColumn'>['data'][number];

export interface ProfileDatas {
  /** Missing as long as nobody has told them. */
  userDetailCount?: DetailCount;
  /** What the user bought of the shop: not empty for its members. */
  vipInfos: object[];
  boutiqueColumns: BoutiqueColumn[];
  /** Of a user who isn't known yet: whether his record is still asked for, or couldn't be had. */
  isWaiting: boolean;
  hasFailed: boolean;
  /** Asks for all of it again. */
  reload: () => void;
}

const counted = (count: Partial<DetailCount>): DetailCount => {
  const {articleCount = 0, wordCount = 0, likeDegree = 0, followerCount = 0, followeeCount = 0} = count;
  return {articleCount, wordCount, likeDegree, followerCount, followeeCount};
};

const NOBODY = {isWaiting: true, hasFailed: false};

/** What the page asks for. Each answer counts by itself; what hasn't come is missed by nobody else. */
export function useProfileDatas(props: ProfileProps): ProfileDatas {
  const {userId, userInfo, userDetail, certifiedTeacher, fetchUserProfileCounts, fetchUserMedal} = props;
  const {fetchUserInfo, fetchUserPermissions, fetchUserEducationRecord} = props;
  const [attempt, reload] = useReducer((count: number) => count + 1, 0);
  const [record, setRecord] = useState(NOBODY);

  const asked = {platform: osName, userId, detailId: userDetail?.id, from: props.from};
  const count = useAnswer(
    () => fetchUserProfileCounts(asked as ParamsOf<'wexaFetchUserProfileCounts'>),
    userId,
    attempt,
  );
  const vipInfos = useAnswer(() => runCloudFunc('wexaFindUserVovodPayInfo', {userId: userId!}), userId, attempt);
  const columns = useAnswer(
    () => runCloudFunc('wexaFetchUserCompetitiveColumn', {userId: userId!}),
    certifiedTeacher && userId,
    attempt,
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each attempt
  useEffect(() => {
    if (!userId) return;
    fetchUserMedal({userId});
    setRecord(NOBODY);
    fetchUserInfo({userId})
      .then(
        () => setRecord({isWaiting: false, hasFailed: false}),
        () => setRecord({isWaiting: false, hasFailed: true}),
      )
      .then(() => {
        // both are of use also where the user's own record couldn't be had
        fetchUserPermissions({userId});
        fetchUserEducationRecord({userId});
      });
  }, [userId, attempt]);

  const isKnown = Boolean(userInfo?.id);
  // until the counts have come, those of the user's record serve
  const known = count ?? (userDetail?.id ? (userDetail as Partial<DetailCount>) : undefined);
  return {
    userDetailCount: known && counted(known),
    vipInfos: vipInfos ?? [],
    boutiqueColumns: columns?.data ?? [],
    isWaiting: !isKnown && record.isWaiting,
    hasFailed: !isKnown && record.hasFailed,
    reload,
  };
}

/** The latest answer to a question, which is asked for the first time when what it is about is known. */
function useAnswer<T>(ask: () => Promise<T>, subject: unknown, attempt: number): T | undefined {
  const [answer, keep] = useState<T>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the rest only goes with the question
  useEffect(() => {
    if (!subject) return;
    let isOpen = true;
    ask().then(
      given => isOpen && given && keep(given),
      // the page shows what else is known
      () => undefined,
    );
    return () => {
      isOpen = false;
    };
  }, [subject, attempt]);
  return answer;
}
