import {useEffect, useRef, useState} from 'react';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import {outcome} from '@/packages/common/outcome';
import type {GroupPageProps} from '../groupPage';

/**
 * Loads the status of the user's request to join a class. `applyStatus` is undefined until then, and empty if there is
 * no request or the first load has failed.
 */
export function useJoinApplication({site, activeUserId, fetchApplyStatus}: GroupPageProps) {
  const [applyStatus, setApplyStatus] = useState<string>();
  const button = useRef<TouchButtonHandle>(null);
  const isSending = useRef(false);
  const latestRequest = useRef(0);
  const groupId = site.subType === CLASS_SITE && activeUserId ? site.id : undefined;

  async function refresh() {
    latestRequest.current += 1;
    const thisRequest = latestRequest.current;
    if (!groupId) return setApplyStatus('');
    const answer = await outcome(fetchApplyStatus, {groupId});
    // ignore this status if the user has asked to join meanwhile; after a failed request keep the last known status
    if (thisRequest === latestRequest.current) setApplyStatus(known => (answer.ok ? answer.value : (known ?? '')));
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: reload for another user or another class
  useEffect(() => {
    setApplyStatus(undefined);
    refresh();
  }, [activeUserId, groupId]);

  return {
    applyStatus,
    button,
    refresh,
    /** Returns false if a request to join is already being sent. */
    begin() {
      if (isSending.current) return false;
      isSending.current = true;
      button.current?.handleLoading(true, {color: Colors.white});
      return true;
    },
    end(isMade: boolean) {
      isSending.current = false;
      button.current?.handleLoading(false);
      if (!isMade) return;
      latestRequest.current += 1;
      setApplyStatus('approving');
    },
  };
}

export type JoinApplication = ReturnType<typeof useJoinApplication>;
