import {type Ref, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {useHandle} from '@/app/components/useHandle';

export interface PullDownBackgroundHandle {
  follow(offset: number): void;
}

interface PullDownBackgroundProps {
  color?: string;
  /** Scroll offset at which `color` disappears. */
  height?: number;
  ref?: Ref<PullDownBackgroundHandle>;
}

/** Fills the space above the page's head with `color` while the user pulls the page down. */
export function PullDownBackground({color, height = 20, ref}: PullDownBackgroundProps) {
  const [isAtTop, setAtTop] = useState(true);
  useHandle(ref, {follow: (offset: number) => setAtTop(offset < height)});
  if (!color || !isAtTop) return null;
  return <View style={[styles.ground, {backgroundColor: color}]} />;
}

// not the full height, or else the colour would show below short lists
const styles = StyleSheet.create({ground: {position: 'absolute', top: 0, left: 0, right: 0, height: '40%'}});
