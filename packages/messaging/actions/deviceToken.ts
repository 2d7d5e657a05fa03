import {action, type Thunk} from '@/packages/common/actions';
import * as api from '../api/cloudFunctions';
import {getDeviceToken} from '../selectors/conversations';

/** Binds this device's push token to the signed-in user. If `deviceToken` is missing, the stored token is used. */
export const updateDeviceToken =
  ({platform, deviceToken}: {deviceToken?: string; platform?: string}): Thunk<Promise<unknown> | undefined> =>
  (dispatch, getState) => {
    const activeUser = getState().user.activeUser;
    const token = deviceToken || getDeviceToken(getState());
    if (!token) return undefined;
    // store the token even if it is bound already, because the sign-out needs it
    dispatch(action('ON_UPDATE_DEVICETOKEN', {deviceToken: token}));
    if (!platform) return undefined;
    // the last user may have signed out offline, so that the token is still bound to him
    if (!activeUser) return dispatch(clearUserBindedToken({platform}));
    const device = platform === 'ios' ? {deviceToken: token} : {installationId: token};
    return api.onUpdateUserDeviceToken({activeUser, platform, ...device});
  };

/** Ends the push notifications for the last user on this device. */
export const clearUserBindedToken =
  ({platform}: {platform: string}): Thunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const deviceToken = getDeviceToken(getState());
    if (!deviceToken) return;
    const {token} = getState().user;
    const hasNextUser = () => ![undefined, token].includes(getState().user.token);
    await api
      .clearUserBindedToken({platform, deviceToken, hasNextUser})
      .catch(error => console.debug((error as {code?: number})?.code));
  };
