import {useEffect, useReducer, useState} from 'react';
import {useOnReturn} from '@/app/components/useOnReturn';
import {osName} from '@/app/platform/os';
import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import {type DetailCount, type ProfileProps, seesAllSchools} from './profileProps';

export type BoutiqueColumn = AnswerOf<'wexaFetchUserCompetitiveColumn'>['data'][number];

export interface ProfileDatas {
  /** A count is missing until it has loaded. */
  userDetailCount: Partial<DetailCount>;
  /** The user's paid memberships from the external shop. Empty if he isn't a member. */
  vipInfos: object[];
  boutiqueColumns: BoutiqueColumn[];
  /** Whether the user's name is known. */
  isKnown: boolean;
  /** The user's record is loading. */
  isAwaited: boolean;
  /** The user's record failed to load. The page may still show what a list has stored of him. */
  hasFailed: boolean;
  /** Repeats all requests. */
  reload: () => void;
}

const COUNTS = ['articleCount', 'wordCount', 'likeDegree', 'followerCount', 'followeeCount'] as const;

/**
 * Turns 0 into undefined unless the record is complete: a record that came with a list has 0 in place of unknown
 * counts.
 */
const countsOf = (record: Partial<DetailCount>, isWhole: boolean): Partial<DetailCount> =>
  Object.fromEntries(COUNTS.map(name => [name, record[name] || (isWhole ? 0 : undefined)]));

type Loading = 'waiting' | 'done' | 'failed';

/** Loads the data of a profile. The requests are independent: what has loaded shows, even if others fail. */
export function useProfileDatas(props: ProfileProps): ProfileDatas {
  const {userId, userInfo, userDetail, certifiedTeacher, fetchUserProfileCounts, fetchUserMedal} = props;
  const {fetchUserInfo, fetchUserPermissions, fetchUserEducationRecord} = props;
  const [attempt, reload] = useReducer((count: number) => count + 1, 0);
  // the counts change when the user publishes or deletes an article on another page
  const [returns, countReturn] = useReducer((count: number) => count + 1, 0);
  useOnReturn(countReturn);
  const [record, setRecord] = useState<Loading>('waiting');

  const asked = {platform: osName, userId, detailId: userDetail?.id, from: props.from};
  const count = useResponse(
    () => fetchUserProfileCounts(asked as ParamsOf<'wexaFetchUserProfileCounts'>),
    userId,
    attempt + returns,
  );
  const vipInfos = useResponse(() => runCloudFunc('wexaFindUserVovodPayInfo', {userId: userId!}), userId, attempt);
  const columns = useResponse(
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
      // also after a failure: the page shows the permissions without the user's record
      .then(() => fetchUserPermissions({userId}));
  }, [userId, attempt]);

  const isTrusted = seesAllSchools(props);
  // biome-ignore lint/correctness/useExhaustiveDependencies: mutual followers (`isTrusted`) get more schools
  useEffect(() => {
    if (userId) fetchUserEducationRecord({userId, noCache: true});
  }, [userId, attempt, isTrusted]);

  const ofRecord = countsOf(userDetail ?? {}, record === 'done');
  return {
    // the counts of the user's record are shown until `count` has loaded; its `followeeCount` is always preferred,
    // because follows and unfollows update only the record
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

/**
 * Calls `request` once `subject` has a value, and again when `subject` or `attempt` changes. Returns the latest
 * response.
 */
function useResponse<T>(request: () => Promise<T>, subject: unknown, attempt: number): T | undefined {
  const [answer, keep] = useState<T>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: `request` is a new function on each render
  useEffect(() => {
    if (!subject) return;
    let isOpen = true;
    request().then(
      given => isOpen && given && keep(given),
      // if the request fails, the page leaves out this part
      () => undefined,
    );
    return () => {
      isOpen = false;
    };
  }, [subject, attempt]);
  return answer;
}
