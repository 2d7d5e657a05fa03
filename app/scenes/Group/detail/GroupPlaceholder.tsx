import {LoadingView} from '@/app/components/lists/LoadingView';
import {useOnReturn} from '@/app/components/useOnReturn';

/**
 * Shows until the group has loaded. If the user deletes the group on another page, it never loads: when he returns,
 * `onBack` requests the group again, and the backend responds that it no longer exists.
 */
export function GroupPlaceholder({onBack}: {onBack: () => void}) {
  useOnReturn(onBack);
  return <LoadingView />;
}
