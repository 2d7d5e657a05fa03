import {outcome} from '@/packages/common/outcome';
import type {GroupPageOperations} from '../Group/detail/groupPageOperations';
import type {GroupPageProps} from '../Group/groupPage';

const config = {
  tab: [
    {text: '精华', type: 'essence', analPayload: {code: 40209, event: '学校详情-切换精华'}},
    {text: '最新', type: 'newReply', analPayload: {code: 40208, event: '学校详情-切换最新'}},
    {text: '排行', type: 'ranking', analPayload: {code: 40210, event: '学校详情-切换排行'}},
  ],
} as const;

export interface CampusPageProps extends GroupPageProps {
  /** Loads the school's figures and rankings. Never rejects. */
  rankFetchDatas: () => Promise<void>;
}

/** How the page of a school differs from those of other groups. */
export const GroupDetailPageOps = {
  pageConfig: () => config,
  fetchGroupAdminOnly: () => false,
  fetchMore(page: GroupPageProps) {
    const {groupId, activeUserId, rankFetchDatas, fetchUserAndGroupMixedInfo} = page as CampusPageProps;
    return Promise.all([
      rankFetchDatas(),
      activeUserId && outcome(fetchUserAndGroupMixedInfo, {groupId, userId: activeUserId}),
    ]);
  },
  pinsLast: true,
} satisfies GroupPageOperations;
