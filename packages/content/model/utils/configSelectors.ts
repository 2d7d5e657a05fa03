import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';

const none: any[] = [];

/** The markups for feeds that the remote configuration offers. */
export function getFeedMarkups(state: RootState): any[] {
  const markups = plain((state as {config?: {feedMarkups?: unknown}}).config?.feedMarkups);
  return Array.isArray(markups) ? markups : none;
}
