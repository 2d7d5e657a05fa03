import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    MESSAGE_INDEX: {};
    /** The title is the other's name. */
    CHAT_DETAIL: {conversationId: string; title?: string; otherInfo?: unknown};
  }
}

export const MessageTabScenes = [scene('MESSAGE_INDEX', () => import('./MessageHelper'))];

export const MessageScenes = [scene('CHAT_DETAIL', () => import('./chat/ChatDetailScene'))];
