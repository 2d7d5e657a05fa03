import {action, type Thunk} from '@/packages/common/actions';
import * as api from '../api/cloudFunctions';
import {getDeviceToken} from '../selectors/conversations';

/** Binds this device's push token to the signed-in user; without one it is kept for whoever signs in. */
export const updateDeviceToken =
  ({platform, deviceToken}: {deviceToken?: string; platform?: string}): Thunk<Promise<unknown> | undefined> =>
  (dispatch, getState) => {
    const activeUser = getState().user.activeUser;
    const token = deviceToken || getDeviceToken(getState());
    if (!token) return undefined;
    // also of one that is bound: signing out has to know which it was
    dispatch(action('ON_UPDATE_DEVICETOKEN', {deviceToken: token}));
    if (!platform) return undefined;
    // signing out without a network left it with him who was here
    if (!activeUser) return dispatch(clearUserBindedToken({platform}));
    const device = platform === 'ios' ? {deviceToken: token} : {installationId: token};
    return api.onUpdateUserDeviceToken({activeUser, platform, ...device});
  };

/** Pushes for who was signed in don't come here any more. */
export const clearUserBindedToken =
  ({platform}: {platform: string}): Thunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const deviceToken = getDeviceToken(getState());
    if (!deviceToken) return;
    const {token} = getState().user;
    const hasCome = () => ![undefined, token].includes(getState().user.token);
    await api
      .clearUserBindedToken({platform, deviceToken, hasCome})
      .catch(error => console.debug((error as {code?: number})?.code));
  };
