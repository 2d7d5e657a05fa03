import {scene} from '@/app/router/sceneTable';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';

/** `logOut` is set if a signed-in user changes his own password: he is signed out afterwards. */
type WithLogOut = Partial<Pick<ActiveUserProvidedProps, 'logOut'>>;

interface FromPage {
  /** "reward" if the user must bind a phone number before he can tip an author. */
  pageFrom?: string;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    FINDPASSWORD_STEP_TWO_VIEW: {types?: string; payload?: {phoneNum?: string; randCode?: string; types?: string}};
    FINDPASSWORD_VIEW: WithLogOut & {types?: string};
    FINDPASSWORD_STEP_THREE_VIEW: WithLogOut;
    BIND_PHONE_STEP_ONE: FromPage;
    BIND_PHONE_STEP_TWO: {};
    BIND_PHONE_STEP_THREE: FromPage & {title?: string};
    /** `shouldRefresh` is set when the user returns from binding a phone. */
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
