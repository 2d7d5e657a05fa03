import type {SceneProps} from '@/app/router/sceneTable';
import {SimpleGroupContainer} from '@/packages/content/containers/SimpleGroupContainer';
import {AuditHomeView} from './AuditHomeView';

/** The scene may be handed another group while it is open: that one begins anew. The store knows it best. */
const AuditHomeWrapper = ({group: _, ...props}: SceneProps['AUDIT_HOME']) => (
  <SimpleGroupContainer key={props.groupId} component={AuditHomeView} {...props} />
);
export default AuditHomeWrapper;
