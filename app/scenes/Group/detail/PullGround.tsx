import {type Ref, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {useHandle} from '@/app/components/useHandle';
import {osName} from '@/app/platform/os';

export interface PullGroundHandle {
  follow(offset: number): void;
}

interface PullGroundProps {
  color?: string;
  /** Up to which offset it shows. */
  height?: number;
  ref?: Ref<PullGroundHandle>;
}

/** Goes on with the colour of the head where a page is pulled down over its edge, which only iOS lets one do. */
export function PullGround({color, height = 20, ref}: PullGroundProps) {
  const [isAtTop, setAtTop] = useState(true);
  useHandle(ref, {follow: (offset: number) => setAtTop(offset < height)});
  if (osName !== 'ios' || !color || !isAtTop) return null;
  return <View style={[StyleSheet.absoluteFill, {backgroundColor: color}]} />;
}
