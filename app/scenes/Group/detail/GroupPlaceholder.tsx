import {LoadingView} from '@/app/components/lists/LoadingView';
import {useOnReturn} from '@/app/components/useOnReturn';

/**
 * Shows until the group has loaded, and after the user has deleted the group on another page. When he returns, `onBack`
 * requests the group again, and the backend responds that it is gone.
 */
export function GroupPlaceholder({onBack}: {onBack: () => void}) {
  useOnReturn(onBack);
  return <LoadingView />;
}
