import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import {createGroup} from '../actions/groupMaking';

const form = {injectedProps: 'none', actions: {createGroup}} satisfies ContainerSpec;
export type CreateGroupGiven = GivenBy<typeof form>;

/** The forms that make a column or a class. */
export const CreateGroupContainer = <View,>(own: Shows<View, typeof form>) => <Container spec={form} {...own} />;
