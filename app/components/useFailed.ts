import {useEffect, useState} from 'react';
import {onReconnected} from '@/app/platform/network';

/** The addresses and pictures that couldn't be had, until the line is back: then they are asked for again. */
export function useFailed(): [failed: readonly unknown[], add: (source: unknown) => void] {
  const [failed, setFailed] = useState<readonly unknown[]>([]);
  const isAny = failed.length > 0;
  useEffect(() => (isAny ? onReconnected(() => setFailed([])) : undefined), [isAny]);
  return [failed, source => setFailed([...failed, source])];
}
