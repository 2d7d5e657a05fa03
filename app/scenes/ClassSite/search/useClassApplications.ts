import {useRef, useState} from 'react';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import type {GroupListGiven} from '@/packages/content/containers/GroupListContainer';
import {applyToClass} from '../../Group/operations/applyToClass';

/** The classes that the user asks to join from a page. Rows come and go as they scroll, so the page keeps them. */
export function useClassApplications(submitApply: GroupListGiven['submitApply']) {
  const [approvingList, setApprovingList] = useState<readonly string[]>([]);
  const sending = useRef(new Set<string>());

  async function addClassSite(groupId: string, button: TouchButtonHandle) {
    if (sending.current.has(groupId)) return;
    sending.current.add(groupId);
    button.handleLoading(true);
    const isMade = await applyToClass(submitApply, groupId);
    sending.current.delete(groupId);
    button.handleLoading(false);
    if (isMade) setApprovingList(list => [...list, groupId]);
  }
  return {approvingList, addClassSite};
}
