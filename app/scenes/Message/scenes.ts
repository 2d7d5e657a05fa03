import {scene} from '@/app/router/sceneTable';
import type {LinkSegment} from '@/packages/common/contract/shapes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    MESSAGE_INDEX: {};
    /** The title is the other's name. */
    CHAT_DETAIL: {conversationId: string; title?: string; otherInfo?: unknown};
    NOTIFY_DETAIL: {
      /** Those that stand together; the first says what an empty page tells. */
      notifyTypes: readonly string[];
      title: string;
      /** How many were new when the page was opened. */
      unread: number;
      needBroadCastMsg?: boolean;
    };
    /** The groups of a kind that have told the user something. */
    SOCIAL_NOTIFY_LIST: {SocialType: 'plate' | 'interest' | 'classSite' | 'activity'; title: string};
    /** What a group has told him; the title is its name. */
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
