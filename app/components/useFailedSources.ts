import {useEffect, useState} from 'react';
import {onReconnected} from '@/app/platform/network';

/** The pictures that couldn't be loaded. When the connection is back, the list is emptied, so that they load again. */
export function useFailedSources(): [failed: readonly unknown[], add: (source: unknown) => void] {
  const [failed, setFailed] = useState<readonly unknown[]>([]);
  const isAny = failed.length > 0;
  useEffect(() => (isAny ? onReconnected(() => setFailed([])) : undefined), [isAny]);
  return [failed, source => setFailed([...failed, source])];
}
