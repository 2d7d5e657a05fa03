import {useEffect, useRef, useState} from 'react';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf} from '@/packages/common/contract';
import {anything, need} from '@/packages/common/kinds';
import {outcome} from '@/packages/common/outcome';
import type {ActiveUserGiven} from '@/packages/user/containers/ActiveUserContainer';

export type Bindings = AnswerOf<'wexaFetchUserBindedInfo'>['data'];

type Member = Pick<ActiveUserGiven, 'activeUserId' | 'activeUserInfo' | 'fetchUserInfo'> & {shouldRefresh?: boolean};

/** The ways in which the member can log in, as the backend has them. */
export function useBindings({shouldRefresh, activeUserId = '', activeUserInfo, fetchUserInfo}: Member) {
  const [bindings, setBindings] = useState<Partial<Bindings>>({});
  const changes = useRef(0);

  async function read(): Promise<Bindings> {
    const before = changes.current;
    const {data} = await runCloudFunc('wexaFetchUserBindedInfo', {});
    // an answer from before a change would undo it
    if (before !== changes.current) return read();
    setBindings(need<Bindings>(anything, data));
    return data;
  }
  // the next pages go by the stored number, which may have changed on another device
  const {state, reload} = useFirstLoad(() => Promise.all([read(), fetchUserInfo({userId: activeUserId})]), {});

  // biome-ignore lint/correctness/useExhaustiveDependencies: a number was bound, which changes the member too
  useEffect(() => {
    // what shows stays when this fails
    if (shouldRefresh) outcome(read);
  }, [shouldRefresh, activeUserInfo]);

  const change = (fields: Partial<Bindings>) => {
    changes.current += 1;
    setBindings(old => ({...old, ...fields}));
  };
  return {bindings, state, reload, read, change};
}
