import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {createGroup} from '../actions/groupMaking';

const form = {injectedProps: 'none', actions: {createGroup}} satisfies ContainerSpec;
export type CreateGroupProvidedProps = ProvidedProps<typeof form>;

/** Provides `createGroup`, for the forms that create a column or a class. */
export const CreateGroupContainer = <View,>(own: ContainerProps<View, typeof form>) => (
  <Container spec={form} {...own} />
);
