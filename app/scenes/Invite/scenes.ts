import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    INVITE_CODE: {};
    INVITE_FRIEND: {activeUserId?: string};
    INVITE_RECORD: {userId: string};
  }
}

export const InviteScenes = [
  scene('INVITE_CODE', () => import('./InviteCodeScene')),
  scene('INVITE_FRIEND', () => import('./InviteFriendScene')),
  scene('INVITE_RECORD', () => import('./InviteRecordScene')),
];
