import type {ComponentType} from 'react';

/** Holds the place of a section whose page comes later: it takes its final props and draws nothing. */
const later =
  <P extends object>(): ComponentType<P> =>
  () =>
    null;

type Act = (...args: any[]) => unknown;

/** Actions that the container gives once they are there. */
export interface LaterActions {
  approveApply?: Act;
}

export const FeedAuditBar = later<{
  isShow: boolean;
  groupType?: string;
  groupId?: string;
  groupName?: string;
  approveApply?: Act;
  statusId?: string;
  applyType?: string;
  hideAudit: () => void;
}>();
