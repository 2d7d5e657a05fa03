import {scene} from '@/app/router/sceneTable';
import type {ActiveUserGiven} from '@/packages/user/containers/ActiveUserContainer';

/** Of a member who changes his password: he is signed out after it. */
type Leaving = Partial<Pick<ActiveUserGiven, 'logOut'>>;

/** "reward" when a tip has to wait for the binding of a phone. */
interface FromPage {
  pageFrom?: string;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    FINDPASSWORD_STEP_TWO_VIEW: {types?: string; payload?: {phoneNum?: string; randCode?: string; types?: string}};
    FINDPASSWORD_VIEW: Leaving & {types?: string};
    FINDPASSWORD_STEP_THREE_VIEW: Leaving;
    BIND_PHONE_STEP_ONE: FromPage;
    BIND_PHONE_STEP_TWO: {};
    BIND_PHONE_STEP_THREE: FromPage & {title?: string};
    /** The binding of a phone sets `shouldRefresh` when it leads back. */
    ACCOUNT_SECURITY: FromPage & {shouldRefresh?: boolean};
  }
}

export const FindPasswordScenes = [
  scene('FINDPASSWORD_STEP_TWO_VIEW', () => import('./FindPasswordStepOneWrapper')),
  scene('FINDPASSWORD_VIEW', () => import('./FindPasswordStepTwoWrapper')),
  scene('FINDPASSWORD_STEP_THREE_VIEW', () => import('./FindPasswordStepThree')),
];

export const BindPhoneScenes = [
  scene('BIND_PHONE_STEP_ONE', () => import('./BindPhoneStepOneView')),
  scene('BIND_PHONE_STEP_TWO', () => import('./BindPhoneStepTwoView')),
  scene('BIND_PHONE_STEP_THREE', () => import('./BindPhoneStepThreeView')),
];

export const AccountSecurityScenes = [scene('ACCOUNT_SECURITY', () => import('./AccountSecurityWrapper'))];
