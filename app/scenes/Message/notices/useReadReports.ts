import {useEffect, useRef} from 'react';
import {runCloudFunc} from '@/app/services/cloud';
import type {ParamsOf} from '@/packages/common/contract';
import type {NotificationDetailGiven} from '@/packages/messaging/containers/notificationContainers';

/** Which announcements somebody has seen; nobody waits for the answer. */
export const readBroadCastMsg = (params: ParamsOf<'wexaReadBroadCastMessage'>) =>
  runCloudFunc('wexaReadBroadCastMessage', params).then(
    () => undefined,
    error => console.debug('readBroadCastMsg error is ', error?.code),
  );

/** Reports each announcement once for each visit, in whatever order they come in. */
export function useReadReports({
  broadCastMsg,
  activeUser,
}: Pick<NotificationDetailGiven, 'broadCastMsg' | 'activeUser'>) {
  const reported = useRef(new Set<string>());
  useEffect(() => {
    const messageIds = (broadCastMsg ?? []).map(({id}) => id).filter(id => !reported.current.has(id));
    if (!activeUser || !messageIds.length) return;
    for (const id of messageIds) reported.current.add(id);
    readBroadCastMsg({userId: activeUser, messageIds});
  }, [broadCastMsg, activeUser]);
}
