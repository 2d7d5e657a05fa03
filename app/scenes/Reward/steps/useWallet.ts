import {useState} from 'react';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {fetchWalletInfo, getUserInfo} from '../PayActions';

/** The balance of the payer's wallet. It is undefined until it has loaded. */
export function useWallet() {
  const [balance, setBalance] = useState<number>();
  const {state, reload} = useFirstLoad(fetchWalletInfo, {userId: getUserInfo()?.id ?? ''}, ({wallet}) =>
    setBalance(wallet.balance),
  );
  return {balance, hasFailed: state === 'failed', reload};
}
