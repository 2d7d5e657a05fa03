import {scene} from '@/app/router/sceneTable';
import type {LinkSegment} from '@/packages/common/contract/shapes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    MESSAGE_INDEX: {};
    /** `title` is the name of the chat partner. */
    CHAT_DETAIL: {conversationId: string; title?: string; otherInfo?: unknown};
    NOTIFY_DETAIL: {
      /** The types that show on one page. The first one decides the text of an empty page. */
      notifyTypes: readonly string[];
      title: string;
      /** The number of unread notices when the page was opened. */
      unread: number;
      needBroadCastMsg?: boolean;
    };
    /** The groups of one kind that have sent notices to the user. */
    SOCIAL_NOTIFY_LIST: {SocialType: 'plate' | 'interest' | 'classSite' | 'activity'; title: string};
    /** The notices from one group, whose name is `title`. */
    SOCIAL_NOTIFY_DETAIL: {title: string; groupId: string; convIds: readonly string[]; SocialType: string};
    REPORT_DETAIL: {notifyLink?: LinkSegment[]; createdAt?: string; reportId: string};
  }
}

export const MessageTabScenes = [scene('MESSAGE_INDEX', () => import('./MessageHelper'))];

export const MessageScenes = [
  scene('CHAT_DETAIL', () => import('./chat/ChatDetailScene')),
  scene('NOTIFY_DETAIL', () => import('./notices/NotifyDetailScene')),
  scene('SOCIAL_NOTIFY_LIST', () => import('./groups/SocialNotifyListScene')),
  scene('SOCIAL_NOTIFY_DETAIL', () => import('./groups/SocialNotifyDetailScene')),
  scene('REPORT_DETAIL', () => import('./notices/ReportDetailView')),
];
