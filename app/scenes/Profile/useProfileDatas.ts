import {useEffect, useReducer, useState} from 'react';
import {useReturn} from '@/app/components/useReturn';
import {osName} from '@/app/platform/os';
import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import {type DetailCount, type ProfileProps, seesAllSchools} from './profileProps';

export type BoutiqueColumn = AnswerOf<'wexaFetchUserCompetitiveColumn'>['data'][number];

export interface ProfileDatas {
  /** Each missing as long as nobody has told it. */
  userDetailCount: Partial<DetailCount>;
  /** What the user bought of the shop: not empty for its members. */
  vipInfos: object[];
  boutiqueColumns: BoutiqueColumn[];
  /** Whether there is a name to show. */
  isKnown: boolean;
  /** His record is on its way. */
  isAwaited: boolean;
  /** His record couldn't be had: what shows of him may come from a list. */
  hasFailed: boolean;
  /** Asks for all of it again. */
  reload: () => void;
}

const COUNTS = ['articleCount', 'wordCount', 'likeDegree', 'followerCount', 'followeeCount'] as const;

/** A record that came with a list has no counts, and noughts in their place. */
const countsOf = (record: Partial<DetailCount>, isWhole: boolean): Partial<DetailCount> =>
  Object.fromEntries(COUNTS.map(name => [name, record[name] || (isWhole ? 0 : undefined)]));

type Loading = 'waiting' | 'done' | 'failed';

/** What the page asks for. Each answer counts by itself; what hasn't come is missed by nobody else. */
export function useProfileDatas(props: ProfileProps): ProfileDatas {
  const {userId, userInfo, userDetail, certifiedTeacher, fetchUserProfileCounts, fetchUserMedal} = props;
  const {fetchUserInfo, fetchUserPermissions, fetchUserEducationRecord} = props;
  const [attempt, reload] = useReducer((count: number) => count + 1, 0);
  // what he wrote or deleted on another page counts
  const [returns, comeBack] = useReducer((count: number) => count + 1, 0);
  useReturn(comeBack);
  const [record, setRecord] = useState<Loading>('waiting');

  const asked = {platform: osName, userId, detailId: userDetail?.id, from: props.from};
  const count = useAnswer(
    () => fetchUserProfileCounts(asked as ParamsOf<'wexaFetchUserProfileCounts'>),
    userId,
    attempt + returns,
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
    const settle = (now: Loading) => setRecord(before => (before === 'done' ? before : now));
    settle('waiting');
    fetchUserInfo({userId})
      .then(
        () => settle('done'),
        () => settle('failed'),
      )
      // of use also where the user's own record couldn't be had
      .then(() => fetchUserPermissions({userId}));
  }, [userId, attempt]);

  const isTrusted = seesAllSchools(props);
  // biome-ignore lint/correctness/useExhaustiveDependencies: friends are told more, and some become friends meanwhile
  useEffect(() => {
    if (userId) fetchUserEducationRecord({userId, noCache: true});
  }, [userId, attempt, isTrusted]);

  const ofRecord = countsOf(userDetail ?? {}, record === 'done');
  return {
    // until the counts have come, those of the user's record serve; whom he follows it knows best
    userDetailCount: {
      ...(count ? countsOf(count, true) : ofRecord),
      followeeCount: ofRecord.followeeCount ?? count?.followeeCount,
    },
    vipInfos: vipInfos ?? [],
    boutiqueColumns: columns?.data ?? [],
    isKnown: Boolean(userInfo?.id) || record === 'done',
    isAwaited: record === 'waiting',
    hasFailed: record === 'failed',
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
