import {hideGuide} from '@/app/services/guide/guideActions';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {GuideView} from './GuideView';

const guide = {actions: {hideGuide}} satisfies ContainerSpec;
export type GuideProvidedProps = ProvidedProps<typeof guide>;

const GuideScene = () => <Container spec={guide} component={GuideView} />;
export default GuideScene;
