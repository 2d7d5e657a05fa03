/** All containers that provide user data, which are part of the user service. */
export {AchvDatasContainer} from './AchvDatasContainer';
export {ActiveUserContainer} from './ActiveUserContainer';
export {FollowActionContainer} from './FollowActionContainer';
export {FollowListContainer} from './FollowListContainer';
export {FollowUserContainer} from './FollowUserContainer';
export {IntegralDetailContainer} from './IntegralDetailContainer';
export {InviteInfoContainer} from './InviteInfoContainer';
export {LoginContainer} from './LoginContainer';
export {ModifyUserProfileContainer} from './ModifyUserProfileContainer';
export {PermissionContainer} from './PermissionContainer';
export {PopoverAvatarContainer} from './PopoverAvatarContainer';
export {RegisterContainer} from './RegisterContainer';
export {StarContainer} from './StarContainer';
export {StarListContainer} from './StarListContainer';
export {StatDataListContainer} from './StatDataListContainer';
export {UserProfileContainer} from './UserProfileContainer';
