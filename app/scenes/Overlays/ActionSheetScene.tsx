import {useEffect, useState} from 'react';
import {Animated, Pressable, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {PAGE_HEIGHT, PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {popIfShowing, useScene} from '@/app/router';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    ACTION_SHEET: {operations?: SheetOperation[]};
  }
}

export interface SheetOperation {
  text: string;
  color?: string;
  desc?: string;
  /** Called after the sheet has closed, so that it can open a scene. */
  event?: () => void;
  [more: string]: unknown;
}

export default function ActionSheetScene({operations = []}: {operations?: SheetOperation[]}) {
  const {id} = useScene();
  const [offset] = useState(() => new Animated.Value(PAGE_HEIGHT));
  useEffect(() => {
    Animated.timing(offset, {toValue: 0, duration: 200, useNativeDriver: !isBrowser}).start();
  }, [offset]);

  const choose = (event?: () => void) => () => {
    if (popIfShowing(id)) event?.();
  };
  return (
    <View style={styles.page}>
      <Pressable accessibilityRole="button" accessibilityLabel="关闭" onPress={choose()} style={styles.rest} />
      <Animated.View style={[styles.panel, {transform: [{translateY: offset}]}]}>
        {operations.map(({text, desc, color, event}, index) => (
          <ActionSheetItem
            key={index}
            text={text}
            desc={desc}
            color={color}
            onPress={choose(event)}
            showDivider={index < operations.length - 1}
          />
        ))}
        <View style={styles.gap} />
        <ActionSheetItem text="取消" onPress={choose()} />
      </Animated.View>
    </View>
  );
}

interface ActionSheetItemProps {
  text: string;
  desc?: string;
  color?: string;
  onPress: () => void;
  showDivider?: boolean;
}

export const ActionSheetItem = ({
  text,
  desc,
  color = Colors.mainTextColor,
  onPress,
  showDivider,
}: ActionSheetItemProps) => (
  <View style={styles.item}>
    <TouchButton changeUnderlayColor onPress={() => onPress()} style={styles.row}>
      <Text style={[styles.text, {color}]}>{text}</Text>
      {Boolean(desc) && <Text style={styles.desc}>{desc}</Text>}
    </TouchButton>
    {showDivider && <Divider />}
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.alphaBlack04},
  rest: {flex: 1},
  panel: {paddingBottom: PAGE_PADDING_BOTTOM, backgroundColor: Colors.bgColorF4},
  gap: {height: 5},
  item: {width: PAGE_WIDTH, backgroundColor: Colors.white},
  row: {paddingVertical: 17, paddingHorizontal: 20, alignItems: 'center'},
  text: {fontSize: 16, textAlign: 'center'},
  desc: {fontSize: 10, marginTop: 4, textAlign: 'center', color: Colors.text75},
});
