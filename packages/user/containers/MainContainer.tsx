import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import * as AccountActions from '../actions/accountActions';
import {isUserLogined} from '../selectors/session';

const main = {
  props: state => ({isUserLogined: isUserLogined(state), ...plain(state.user)}),
  actions: AccountActions,
  injectedProps: 'none',
  injectedActions: 'last',
} satisfies ContainerSpec;

/** Provides the whole `user` slice. */
export const MainContainer = <View,>(own: ContainerProps<View, typeof main>) => <Container spec={main} {...own} />;
