import {type Ref, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {useHandle} from '@/app/components/useHandle';

export interface PullGroundHandle {
  follow(offset: number): void;
}

interface PullGroundProps {
  color?: string;
  /** Up to which offset it shows. */
  height?: number;
  ref?: Ref<PullGroundHandle>;
}

/** Goes on with the colour of the head where a page is pulled down over its edge. */
export function PullGround({color, height = 20, ref}: PullGroundProps) {
  const [isAtTop, setAtTop] = useState(true);
  useHandle(ref, {follow: (offset: number) => setAtTop(offset < height)});
  if (!color || !isAtTop) return null;
  return <View style={[styles.ground, {backgroundColor: color}]} />;
}

// short lists end above the foot of the page: nothing of it shows there
const styles = StyleSheet.create({ground: {position: 'absolute', top: 0, left: 0, right: 0, height: '40%'}});
