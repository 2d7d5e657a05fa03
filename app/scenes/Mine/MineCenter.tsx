import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {MineCenterView} from './MineCenterView';
import {injectedActions, injectedProps} from './mineProps';

const MineCenter = () => (
  <ActiveUserContainer component={MineCenterView} injectedProps={injectedProps} injectedActions={injectedActions} />
);
export default MineCenter;
