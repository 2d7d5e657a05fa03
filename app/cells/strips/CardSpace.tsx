import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';

interface CardSpaceProps {
  index?: number;
  isLast?: boolean;
  children: ReactNode;
}

export const CardSpace = ({index, isLast, children}: CardSpaceProps) => (
  <View style={[styles.space, index === 0 && styles.first, isLast && styles.last]}>{children}</View>
);

const styles = StyleSheet.create({
  space: {marginLeft: 12},
  first: {marginLeft: 15},
  last: {marginRight: 15},
});
