import type {PlainAction} from '@/packages/common/actions';
import type {PersistTransform} from '@/packages/common/persist';
import type {UserDetail, UserDetailFields} from './records/UserDetail';
import type {UserInfo, UserInfoFields} from './records/UserInfo';
import type {UserProfile} from './records/UserProfile';
import type {UserState, UserStateFields} from './records/UserState';
import type {UserDetailResponse, UserResponse} from './records/userParsers';

type UserReducer = (state: UserState, action: PlainAction) => UserState;
type Functions = {[name: string]: (...args: any[]) => any};

/**
 * The records, reducer, actions and selectors for users. `serviceProvider.init` can replace them by another
 * implementation.
 */
export interface UserService {
  UserInfo: typeof UserInfo;
  UserDetail: typeof UserDetail;
  UserProfile: typeof UserProfile;
  UserState: typeof UserState;
  recordMap: Function[];
  actions: Functions;
  reducer: UserReducer;
  onRehydate: UserReducer;
  selectors: Functions;
  persistTransformer: (options: any) => PersistTransform;
  apis: Functions;
  /** Containers, by name. */
  [name: string]: unknown;
}

let original: UserService;
let current: UserService;

export const serviceProvider = {
  /** Installs a service, by default the first one that was installed, which is the package's own. */
  init(service?: UserService) {
    original ??= service as UserService;
    current = service ?? original;
  },
  getCurrentService: () => current,
  getUserInfoModel: () => current.UserInfo,
  getUserDetailModel: () => current.UserDetail,
  getUserProfileModel: () => current.UserProfile,
  getRootStoreState: () => current.UserState,
  parseUserInfoImmutable: (user?: UserResponse) => current.UserInfo.parseAsImmutable(user),
  parseUserInfoPureObject: (user?: UserResponse) => current.UserInfo.parseAsPureObject(user),
  parseUserDetailImmutable: (detail?: UserDetailResponse) => current.UserDetail.parseAsImmutable(detail),
  parseUserDetailPureObject: (detail?: UserDetailResponse) => current.UserDetail.parseAsPureObject(detail),
  UserInfo: (fields?: Partial<UserInfoFields>) => new current.UserInfo(fields),
  UserDetail: (fields?: Partial<UserDetailFields>) => new current.UserDetail(fields),
  UserProfile: (fields?: {userInfo?: UserInfo; userDetail?: UserDetail}) => new current.UserProfile(fields),
  UserState: (fields?: Partial<UserStateFields>) => new current.UserState(fields),
  actions: () => current.actions,
  selectors: () => current.selectors,
  handleActions: (state: UserState, action: PlainAction) => current.reducer(state, action),
  onRehydrate: (state: UserState, action: PlainAction) => current.onRehydate(state, action),
  getRecordMap: () => current.recordMap,
};
