import * as actions from './actions/userActions';
import * as apis from './api/socialApis';
import * as containers from './containers/serviceContainers';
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

export const serviceWEXA = {
  UserInfo,
  UserDetail,
  UserProfile,
  UserState,
  recordMap: [UserState, UserProfile, UserInfo, UserDetail, Star, IntegralDetail],
  actions,
  reducer: socialReducer,
  onRehydate,
  selectors,
  persistTransformer,
  apis,
  ...containers,
} satisfies UserService;

serviceProvider.init(serviceWEXA);
