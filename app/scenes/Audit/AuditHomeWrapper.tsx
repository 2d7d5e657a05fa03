import type {SceneProps} from '@/app/router/sceneTable';
import {SimpleGroupContainer} from '@/packages/content/containers/SimpleGroupContainer';
import {AuditHomeView} from './AuditHomeView';

/**
 * The key remounts the page when it is opened again, maybe for another group. The prop `group` is dropped, because the
 * container passes the group from the store.
 */
const AuditHomeWrapper = ({group: _, askedAt, ...props}: SceneProps['AUDIT_HOME']) => (
  <SimpleGroupContainer key={`${props.groupId}_${askedAt}`} component={AuditHomeView} {...props} />
);
export default AuditHomeWrapper;
