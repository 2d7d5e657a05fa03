import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';

const none: any[] = [];

/** The marks that an article can get in a group, from the remote configuration. */
export function getFeedMarkups(state: RootState): any[] {
  const markups = plain((state as {config?: {feedMarkups?: unknown}}).config?.feedMarkups);
  return Array.isArray(markups) ? markups : none;
}
