import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import * as AccountActions from '../actions/accountActions';
import {isUserLogined} from '../selectors/session';

const main = {
  props: state => ({isUserLogined: isUserLogined(state), ...plain(state.user)}),
  actions: AccountActions,
  injectedProps: 'none',
  injectedActions: 'last',
} satisfies ContainerSpec;
export type MainProvidedProps = ProvidedProps<typeof main>;

/** Provides the whole `user` slice. */
export const MainContainer = <View,>(own: ContainerProps<View, typeof main>) => <Container spec={main} {...own} />;
