import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import * as AccountActions from '../actions/accountActions';
import {isUserLogined} from '../selectors/session';

const main: ContainerSpec = {
  props: state => ({isUserLogined: isUserLogined(state), ...plain(state.user)}),
  actions: AccountActions,
  injectedProps: 'none',
  injectedActions: 'last',
};

/** The whole slice. */
export const MainContainer = (own: ContainerProps) => <Container spec={main} {...own} />;
