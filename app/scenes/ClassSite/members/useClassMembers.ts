import {useEffect, useRef} from 'react';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {osName} from '@/app/platform/os';
import {MOST_MEMBERS} from '@/packages/common/contract/limits';
import {outcome} from '@/packages/common/outcome';
import type {GroupGiven} from '@/packages/content/containers/GroupContainer';
import type {MemberRow} from '@/packages/content/containers/groupPeople';

const NOBODY: MemberRow[] = [];

/** The people of a class, asked for when the page opens and whenever their number has changed. */
export function useClassMembers({groupId, membDetailInfos, fetchGroupMembers}: GroupGiven & {groupId: string}) {
  const members: MemberRow[] = membDetailInfos ?? NOBODY;
  // those who left meanwhile go
  const everybody = {platform: osName, groupId, count: MOST_MEMBERS, pagingMode: 'pageLoad'} as const;
  const {state, reload} = useFirstLoad(fetchGroupMembers, everybody);
  const {length} = members;
  const known = useRef(length);
  useEffect(() => {
    if (known.current === length) return;
    known.current = length;
    outcome(fetchGroupMembers, {platform: osName, groupId});
  }, [length, groupId, fetchGroupMembers]);
  const refresh = () => outcome(fetchGroupMembers, {...everybody, noCache: true});
  return {members, state, reload, refresh};
}
