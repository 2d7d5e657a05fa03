import {isContainHomeTabs, open, popIfShowing} from '@/app/router';

/** Leads somebody who has just signed in back to where he was. */
export function leaveSignedIn(sceneId: string) {
  if (isContainHomeTabs()) popIfShowing(sceneId);
  else open('HOME_TABS', {type: 'reset'});
}
