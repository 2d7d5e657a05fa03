import {type ReactNode, useRef} from 'react';
import {ScrollView, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';

interface ChoiceStripProps<Choice> {
  choices: readonly Choice[];
  chosen: number;
  renderChoice: (choice: Choice, index: number, isChosen: boolean) => ReactNode;
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
}

/** A row of choices that scrolls horizontally. At first the chosen one is visible. */
export function ChoiceStrip<Choice>(props: ChoiceStripProps<Choice>) {
  const {choices, chosen, renderChoice, style, contentContainerStyle} = props;
  const strip = useRef<ScrollView>(null);
  const isPlaced = useRef(false);

  function place(x: number, width: number) {
    if (isPlaced.current) return;
    isPlaced.current = true;
    if (x + width > PAGE_WIDTH) strip.current?.scrollTo({x: x - (PAGE_WIDTH - width) / 2, animated: false});
  }
  return (
    <ScrollView
      ref={strip}
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={[styles.strip, style]}
      contentContainerStyle={[styles.content, contentContainerStyle]}
    >
      {choices.map((choice, index) => (
        <View
          key={index}
          onLayout={index === chosen ? ({nativeEvent: {layout}}) => place(layout.x, layout.width) : undefined}
        >
          {renderChoice(choice, index, index === chosen)}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: {flexGrow: 0, flexShrink: 0},
  content: {alignItems: 'center'},
});
