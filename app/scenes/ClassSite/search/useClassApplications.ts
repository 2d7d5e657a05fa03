import {useRef, useState} from 'react';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {useOnReturn} from '@/app/components/useOnReturn';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import type {GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';
import {applyToClass} from '../../Group/operations/applyToClass';

type Applying = Pick<GroupListProvidedProps, 'submitApply' | 'fetchApplyStatus'>;

/** Applies to join classes, and remembers the applications: a row loses its state when it scrolls out of view. */
export function useClassApplications({submitApply, fetchApplyStatus}: Applying) {
  const [approvingList, setApprovingList] = useState<readonly string[]>([]);
  const sending = useRef(new Set<string>());
  const opened = useRef<string>(undefined);
  const mark = (groupId: string) => setApprovingList(list => [...list, groupId]);

  // the user can also apply on the class's own page
  useOnReturn(async () => {
    const groupId = opened.current;
    if (!groupId) return;
    const asked = await outcome(fetchApplyStatus, {groupId});
    if (asked.ok && asked.value === 'approving') mark(groupId);
  });

  function openClass(groupId: string) {
    opened.current = groupId;
    open('GROUP_DETAIL_VIEW', {groupType: CLASS_SITE, groupId});
  }

  async function addClassSite(groupId: string, button: TouchButtonHandle) {
    if (sending.current.has(groupId)) return;
    sending.current.add(groupId);
    button.handleLoading(true);
    const isMade = await applyToClass(submitApply, groupId);
    sending.current.delete(groupId);
    button.handleLoading(false);
    if (isMade) mark(groupId);
  }
  return {approvingList, addClassSite, openClass};
}
