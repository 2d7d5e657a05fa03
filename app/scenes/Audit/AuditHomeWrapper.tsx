import type {SceneProps} from '@/app/router/sceneTable';
import {SimpleGroupContainer} from '@/packages/content/containers/SimpleGroupContainer';
import {AuditHomeView} from './AuditHomeView';

/** The scene may be asked for while it is open, for another group, too: then it begins anew. The store knows the group best. */
const AuditHomeWrapper = ({group: _, askedAt, ...props}: SceneProps['AUDIT_HOME']) => (
  <SimpleGroupContainer key={`${props.groupId}_${askedAt}`} component={AuditHomeView} {...props} />
);
export default AuditHomeWrapper;
