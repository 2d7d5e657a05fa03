import {LoadingView} from '@/app/components/lists/LoadingView';
import {useReturn} from '@/app/components/useReturn';

/**
 * Stands in for a group that hasn't come. One that was deleted from a page above doesn't come any more: it is asked for
 * when one is back, which tells that it is gone.
 */
export function AwaitedGroup({onBack}: {onBack: () => void}) {
  useReturn(onBack);
  return <LoadingView />;
}
