import type {SceneProps} from '@/app/router/sceneTable';
import {getCreateColumnTag} from '@/app/services/config';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import type {ColumnPlate} from '@/packages/common/contract/app';
import {CreateGroupContainer} from '@/packages/content/containers/CreateGroupContainer';
import {CreateColumnForm} from './CreateColumnForm';

type Own = SceneProps['CREATE_GROUP_VIEW'];

const plates = {
  props: state => ({tags: getCreateColumnTag(state) as ColumnPlate[]}),
} satisfies ContainerSpec<Own>;

const CreateColumn = (props: Own & ProvidedProps<typeof plates>) => (
  <CreateGroupContainer {...props} component={CreateColumnForm} />
);

const CreateColumnScene = (props: Own) => <Container spec={plates} {...props} component={CreateColumn} />;
export default CreateColumnScene;
