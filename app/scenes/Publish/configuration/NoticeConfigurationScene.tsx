import type {SceneProps} from '@/app/router/sceneTable';
import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {ConfigurationPage} from './ConfigurationPage';
import {type ConfigurationProvidedProps, injectedActions} from './configurationProps';

type Own = SceneProps['NOTICE_CONFIGURATION'];

const NoticeConfiguration = (props: Own & ConfigurationProvidedProps) => (
  <ConfigurationPage {...props} kind="notice" presets={props.ctrbTags ?? []} />
);

const NoticeConfigurationScene = (props: Own) => (
  <ActiveUserContainer {...props} component={NoticeConfiguration} injectedActions={injectedActions} />
);
export default NoticeConfigurationScene;
