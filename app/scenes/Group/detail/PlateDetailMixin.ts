import type {GroupPageProps} from '../groupPage';
import {showArticleGuide} from './articleGuide';
import type {GroupPageOperations} from './groupPageOperations';

const config = {
  tab: [
    {
      text: '精华',
      type: 'essence',
      analPayload: {code: 30112, event: '版块详情-精华'},
      customAnalPayload: {event: '版块-点击tab精华', code: 0},
    },
    {
      text: '最新',
      type: 'newReply',
      analPayload: {code: 30113, event: '版块详情-切换最新'},
      customAnalPayload: {event: '版块-点击tab最新', code: 0},
    },
    {
      text: '排行',
      type: 'ranking',
      analPayload: {code: 30111, event: '版块详情-排行'},
      customAnalPayload: {event: '版块-点击tab排行', code: 0},
    },
  ],
} as const;

/** How the page of a plate differs from the pages of other groups. Most plates are tabs of the find page. */
export const PlateDetailMixin = {
  pageConfig: () => config,
  fetchGroupAdminOnly: () => true,
  guideConfig({isGroupAdmin, isPlateArticleGuideShowed, hidePlateArticleGuide}: GroupPageProps) {
    if (isGroupAdmin) showArticleGuide(isPlateArticleGuideShowed, hidePlateArticleGuide);
  },
  isTab: true,
} satisfies GroupPageOperations;
