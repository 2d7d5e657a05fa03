import {useEffect, useState} from 'react';
import {osName} from '@/app/platform/os';
import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf} from '@/packages/common/contract';
import type {DetailCount, ProfileProps} from './profileProps';

export type BoutiqueColumn = AnswerOf<'wexaFetchUserCompetitiveColumn'>['data'][number];

export interface ProfileDatas {
  userDetailCount: DetailCount;
  /** What the user bought of the shop: not empty for its members. */
  vipInfos: object[];
  boutiqueColumns: BoutiqueColumn[];
}

const counted = (count: Partial<DetailCount> | null = {}): DetailCount => {
  const {articleCount = 0, wordCount = 0, likeDegree = 0, followerCount = 0, followeeCount = 0} = count ?? {};
  return {articleCount, wordCount, likeDegree, followerCount, followeeCount};
};

/** What the page asks for itself. Each answer counts by itself; what hasn't come is missed by nobody else. */
export function useProfileDatas(props: ProfileProps): ProfileDatas {
  const {userId, userDetail, certifiedTeacher, fetchUserProfileCounts, fetchUserMedal} = props;
  const [count, setCount] = useState<Partial<DetailCount>>();
  const [vipInfos, setVipInfos] = useState<object[]>([]);
  const [boutiqueColumns, setColumns] = useState<BoutiqueColumn[]>([]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each user; the rest only goes with the question
  useEffect(() => {
    if (!userId) return;
    let isOpen = true;
    const take = <T>(asked: Promise<T>, keep: (answer: T) => void) =>
      asked.then(
        answer => isOpen && answer && keep(answer),
        // the page shows what else is known
        () => undefined,
      );
    const asked = {platform: osName, userId, detailId: userDetail?.id, from: props.from};
    fetchUserMedal({userId});
    take(fetchUserProfileCounts(asked as Parameters<typeof fetchUserProfileCounts>[0]), setCount);
    take(runCloudFunc('wexaFindUserVovodPayInfo', {userId}), setVipInfos);
    return () => {
      isOpen = false;
    };
  }, [userId]);

  useEffect(() => {
    if (!userId || !certifiedTeacher) return;
    let isOpen = true;
    runCloudFunc('wexaFetchUserCompetitiveColumn', {userId}).then(
      answer => isOpen && setColumns(answer?.data ?? []),
      () => undefined,
    );
    return () => {
      isOpen = false;
    };
  }, [userId, certifiedTeacher]);

  // until the counts have come, those of the user's record serve
  return {userDetailCount: counted(count ?? (userDetail as Partial<DetailCount>)), vipInfos, boutiqueColumns};
}
