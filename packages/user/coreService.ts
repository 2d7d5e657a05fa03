import {persistTransformer} from './persistTransform';
import {IntegralDetail} from './records/IntegralDetail';
import {Star} from './records/Star';
import {UserDetail} from './records/UserDetail';
import {UserInfo} from './records/UserInfo';
import {UserProfile} from './records/UserProfile';
import {UserState} from './records/UserState';
import {onRehydate} from './reducers/restore';
import {socialReducer} from './reducers/social';
import * as selectors from './selectors';
import {serviceProvider, type UserService} from './serviceProvider';

/**
 * The part of the user service that the store needs. `service.ts` adds actions, backend calls and containers, which the
 * first screen doesn't need.
 */
export const coreService: UserService = {
  UserInfo,
  UserDetail,
  UserProfile,
  UserState,
  recordMap: [UserState, UserProfile, UserInfo, UserDetail, Star, IntegralDetail],
  actions: {},
  reducer: socialReducer,
  onRehydate,
  selectors,
  persistTransformer,
  apis: {},
};

serviceProvider.init(coreService);
