import {LoadingView} from '@/app/components/lists/LoadingView';
import {useOnReturn} from '@/app/components/useOnReturn';

/**
 * Shown until the group has loaded. If a page above has deleted the group, it is missing for good: `onBack` requests it
 * again when the user returns, and the response says that it is gone.
 */
export function GroupPlaceholder({onBack}: {onBack: () => void}) {
  useOnReturn(onBack);
  return <LoadingView />;
}
