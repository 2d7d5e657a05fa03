import type {SceneProps} from '@/app/router/sceneTable';
import {SimpleGroupContainer} from '@/packages/content/containers/SimpleGroupContainer';
import {AuditHomeView} from './AuditHomeView';

/**
 * The key remounts the page when it is opened again, maybe for another group. The `group` from the opener is dropped,
 * because the container passes the stored one.
 */
const AuditHomeWrapper = ({group: _, askedAt, ...props}: SceneProps['AUDIT_HOME']) => (
  <SimpleGroupContainer key={`${props.groupId}_${askedAt}`} component={AuditHomeView} {...props} />
);
export default AuditHomeWrapper;
