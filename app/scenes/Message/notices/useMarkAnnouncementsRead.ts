import {useEffect, useRef} from 'react';
import {runCloudFunc} from '@/app/services/cloud';
import type {ParamsOf} from '@/packages/common/contract';
import type {NotificationDetailProvidedProps} from '@/packages/messaging/containers/notificationContainers';

/** Tells the backend which announcements the user has seen. Failures are ignored. */
export const readBroadCastMsg = (params: ParamsOf<'wexaReadBroadCastMessage'>) =>
  runCloudFunc('wexaReadBroadCastMessage', params).then(
    () => undefined,
    error => console.debug('readBroadCastMsg error is ', error?.code),
  );

/** Reports each announcement once per visit of the page, in whatever order the announcements arrive. */
export function useMarkAnnouncementsRead({
  broadCastMsg,
  activeUser,
}: Pick<NotificationDetailProvidedProps, 'broadCastMsg' | 'activeUser'>) {
  const reported = useRef(new Set<string>());
  useEffect(() => {
    const messageIds = (broadCastMsg ?? []).map(({id}) => id).filter(id => !reported.current.has(id));
    if (!activeUser || !messageIds.length) return;
    for (const id of messageIds) reported.current.add(id);
    readBroadCastMsg({userId: activeUser, messageIds});
  }, [broadCastMsg, activeUser]);
}
