import {isContainHomeTabs, open, popIfShowing} from '@/app/router';

/** Returns to the page below after signing in, or opens the home page if there is none. */
export function returnAfterLogin(sceneId: string) {
  if (isContainHomeTabs()) popIfShowing(sceneId);
  else open('HOME_TABS', {type: 'reset'});
}
