import {useState} from 'react';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {fetchWalletInfo, getUserInfo} from '../PayActions';

/** What the payer can spend, once that is known. */
export function useWallet() {
  const [balance, setBalance] = useState<number>();
  const {state, reload} = useFirstLoad(fetchWalletInfo, {userId: getUserInfo()?.id ?? ''}, ({wallet}) =>
    setBalance(wallet.balance),
  );
  return {balance, hasFailed: state === 'failed', reload};
}
