import {useEffect, useRef} from 'react';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {osName} from '@/app/platform/os';
import {MAX_MEMBERS_PER_PAGE} from '@/packages/common/contract/limits';
import {outcome} from '@/packages/common/outcome';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import type {MemberRow} from '@/packages/content/containers/groupPeople';

const NOBODY: MemberRow[] = [];

/** Loads the members of a class when the page opens, and again whenever their number changes. */
export function useClassMembers({groupId, membDetailInfos, fetchGroupMembers}: GroupProvidedProps & {groupId: string}) {
  const members: MemberRow[] = membDetailInfos ?? NOBODY;
  // "pageLoad" replaces the stored list, which may still contain members who have left
  const allMembers = {platform: osName, groupId, count: MAX_MEMBERS_PER_PAGE, pagingMode: 'pageLoad'} as const;
  const {state, reload} = useFirstLoad(fetchGroupMembers, allMembers);
  const {length} = members;
  const lastLength = useRef(length);
  useEffect(() => {
    if (lastLength.current === length) return;
    lastLength.current = length;
    outcome(fetchGroupMembers, {platform: osName, groupId});
  }, [length, groupId, fetchGroupMembers]);
  const refresh = () => outcome(fetchGroupMembers, {...allMembers, noCache: true});
  return {members, state, reload, refresh};
}
