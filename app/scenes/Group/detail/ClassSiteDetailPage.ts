import {showGuidance} from '@/app/components/overlays/DialogManager';
import {open} from '@/app/router';
import type {GroupPageProps} from '../groupPage';
import type {GroupPageOperations} from './groupPageOperations';

const config = {
  tab: [
    {text: '精华', type: 'essence', analPayload: {code: 40209, event: '班级详情-切换精华'}},
    {text: '最新', type: 'newReply', analPayload: {code: 40208, event: '班级详情-切换最新'}},
    {text: '排行', type: 'ranking', analPayload: {code: 40210, event: '班级详情-切换排行'}},
  ],
  analyticeData: {enterComment: {code: 40205, event: '班级详情-进入讨论区'}},
  bottomDiscussParams: {backgroundColor: '#ddf2e1'},
  basicInfo: {artCountDes: '篇作品'},
  from: {source: 'classSiteDetail', subSource: 'discussArea', objectId: ''},
} as const;

const INVITE_AFTER = 50;

/** Asks an owner who is alone in his class to invite classmates. */
function showInviteClassmate({groupId, groupType, site, isGroupOwner, hideClassInviteGuide}: GroupPageProps) {
  if (groupType !== 'classSite') return;
  if ((site.memberCnt || 1) > 1) return void hideClassInviteGuide({});
  if (!isGroupOwner) return;
  showGuidance({
    guidanceText: '你的班级还没有一个同学\n快去邀请同学们加入吧',
    nextText: '邀请同学',
    imageType: 'INVITE_STUDENTS',
    sureBtn: () => setTimeout(() => open('GROUP_SEARCH_MEMBER', {groupId, groupType: 'classSite'}), INVITE_AFTER),
  });
}

/** How `GroupDetailView` differs from the pages of columns and plates. It also shows groups that aren't classes. */
export const ClassSiteDetailPage = {
  pageConfig: () => config,
  fetchGroupAdminOnly: () => false,
  guideConfig: showInviteClassmate,
} satisfies GroupPageOperations;
