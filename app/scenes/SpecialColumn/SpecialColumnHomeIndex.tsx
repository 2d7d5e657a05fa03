import {useSelector} from 'react-redux';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {activeUserId} from '@/packages/user/selectors/session';
import {SpecialColumnHomeView} from './SpecialColumnHomeView';

const injectedActions = {fetchUserFollowStatus};

const SpecialColumnHomeWrapper = () => (
  // remounts when another user signs in, who follows other columns
  <ActiveUserContainer
    key={useSelector(activeUserId) ?? 'defaultKey'}
    component={SpecialColumnHomeView}
    injectedActions={injectedActions}
  />
);

const SpecialColumnHomeIndex = () => <SpecialColumnHomeWrapper />;
export default SpecialColumnHomeIndex;
