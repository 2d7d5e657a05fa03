import {useEffect, useRef, useState} from 'react';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf} from '@/packages/common/contract';
import {anything, need} from '@/packages/common/kinds';
import {outcome} from '@/packages/common/outcome';

export type Bindings = AnswerOf<'wexaFetchUserBindedInfo'>['data'];

/** The ways in which the member can log in, as the backend has them. */
export function useBindings(shouldRefresh: boolean | undefined, member: object) {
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
  const {state, reload} = useFirstLoad(read, {});

  // biome-ignore lint/correctness/useExhaustiveDependencies: a number was bound, which changes the member too
  useEffect(() => {
    // what shows stays when this fails
    if (shouldRefresh) outcome(read);
  }, [shouldRefresh, member]);

  const change = (fields: Partial<Bindings>) => {
    changes.current += 1;
    setBindings(old => ({...old, ...fields}));
  };
  return {bindings, state, reload, read, change};
}
