import {useEffect, useRef, useState} from 'react';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf} from '@/packages/common/contract';
import {outcome} from '@/packages/common/outcome';
import {anything, parseRequired} from '@/packages/common/schemas';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';

export type Bindings = AnswerOf<'wexaFetchUserBindedInfo'>['data'];

type Member = Pick<ActiveUserProvidedProps, 'activeUserId' | 'activeUserInfo' | 'fetchUserInfo'> & {
  shouldRefresh?: boolean;
};

/** Loads the user's ways to sign in: phone, e-mail, WeChat and QQ. */
export function useBindings({shouldRefresh, activeUserId = '', activeUserInfo, fetchUserInfo}: Member) {
  const [bindings, setBindings] = useState<Partial<Bindings>>({});
  const changes = useRef(0);

  async function read(): Promise<Bindings> {
    const changesBefore = changes.current;
    const {data} = await runCloudFunc('wexaFetchUserBindedInfo', {});
    // the user bound or unbound an account while this request ran, so its response is outdated: load again
    if (changesBefore !== changes.current) return read();
    setBindings(parseRequired<Bindings>(anything, data));
    return data;
  }
  // the next pages use the stored phone number, which may have been changed on another device
  const {state, reload} = useFirstLoad(() => Promise.all([read(), fetchUserInfo({userId: activeUserId})]), {});

  // biome-ignore lint/correctness/useExhaustiveDependencies: reload when `activeUserInfo` has a new phone number
  useEffect(() => {
    // after a failure the page continues to show the old bindings
    if (shouldRefresh) outcome(read);
  }, [shouldRefresh, activeUserInfo]);

  const change = (fields: Partial<Bindings>) => {
    changes.current += 1;
    setBindings(old => ({...old, ...fields}));
  };
  return {bindings, state, reload, read, change};
}
