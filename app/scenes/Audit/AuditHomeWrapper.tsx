import type {SceneProps} from '@/app/router/sceneTable';
import {SimpleGroupContainer} from '@/packages/content/containers/SimpleGroupContainer';
import {AuditHomeView} from './AuditHomeView';

/** Who asks for the scene while it is open, maybe for another group, sees it begin anew. The store knows the group best. */
const AuditHomeWrapper = ({group: _, askedAt, ...props}: SceneProps['AUDIT_HOME']) => (
  <SimpleGroupContainer key={`${props.groupId}_${askedAt}`} component={AuditHomeView} {...props} />
);
export default AuditHomeWrapper;
