import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    MESSAGE_INDEX: {};
    /** The title is the other's name. */
    CHAT_DETAIL: {conversationId: string; title?: string; otherInfo?: unknown};
    /** The groups of a kind that have told the user something. */
    SOCIAL_NOTIFY_LIST: {SocialType: 'plate' | 'interest' | 'classSite' | 'activity'; title: string};
    /** What a group has told him; the title is its name. */
    SOCIAL_NOTIFY_DETAIL: {title: string; groupId: string; convIds: readonly string[]; SocialType: string};
  }
}

export const MessageTabScenes = [scene('MESSAGE_INDEX', () => import('./MessageHelper'))];

export const MessageScenes = [
  scene('CHAT_DETAIL', () => import('./chat/ChatDetailScene')),
  scene('SOCIAL_NOTIFY_LIST', () => import('./groups/SocialNotifyListScene')),
  scene('SOCIAL_NOTIFY_DETAIL', () => import('./groups/SocialNotifyDetailScene')),
];
