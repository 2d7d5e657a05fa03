import {scene} from '@/app/router/sceneTable';
import {AboutScenes, AboutTextScenes} from '../About/scenes';
import {CertificationScenes} from '../Certification/scenes';
import {AccountSecurityScenes, BindPhoneScenes} from '../Credentials/scenes';
import {EditProfileScenes} from '../EditProfile/scenes';
import {EducationScenes} from '../Education/scenes';
import {InviteScenes} from '../Invite/scenes';
import {NonPublicScenes} from '../Mine/scenes';
import {PointScenes, WalletScenes} from '../Wallet/scenes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    SETTING_VIEW: {};
  }
}

export const SettingScenes = [
  scene('SETTING_VIEW', () => import('./SettingScene')),
  ...EditProfileScenes,
  ...PointScenes,
  ...AboutScenes,
  ...InviteScenes,
  ...AboutTextScenes,
  ...BindPhoneScenes,
  ...EducationScenes,
  ...AccountSecurityScenes,
  ...NonPublicScenes,
  ...WalletScenes,
  ...CertificationScenes,
];
