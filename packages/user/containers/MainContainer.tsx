import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import * as AccountActions from '../actions/accountActions';
import {isUserLogined} from '../selectors/session';

const main = {
  props: state => ({isUserLogined: isUserLogined(state), ...plain(state.user)}),
  actions: AccountActions,
  injectedProps: 'none',
  injectedActions: 'last',
} satisfies ContainerSpec;
export type MainGiven = GivenBy<typeof main>;

/** The whole slice. */
export const MainContainer = <View,>(own: Shows<View, typeof main>) => <Container spec={main} {...own} />;
