import {memo} from 'react';
import {type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {useSinglePress} from '@/app/components/useSinglePress';
import {Colors, Sizes} from '@/app/constants/Theme';
import {useScene} from '@/app/router';
import {openTag} from '../../Group/column/openTag';

interface FeedTagListProps {
  feedId: string;
  tags?: readonly string[];
  ctrbTags?: unknown;
  containerStyle?: StyleProp<ViewStyle>;
}

export const FeedTagList = memo(({feedId, tags, containerStyle}: FeedTagListProps) => {
  const {isShowing} = useScene();
  const press = useSinglePress(async (tag: string) => {
    await openTag(tag, {feedId}, isShowing);
    return true;
  });
  if (!tags?.length) return null;
  return (
    <View style={[styles.row, containerStyle]}>
      {tags.map(tag => (
        <TouchButton
          key={tag}
          changeOpacity
          buttonStyle={styles.place}
          style={styles.chip}
          onPress={() => void press(tag)}
        >
          <Text numberOfLines={1} style={styles.tag}>
            {tag}
          </Text>
        </TouchButton>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  row: {flexDirection: 'row', flexWrap: 'wrap'},
  place: {maxWidth: '100%'},
  chip: {
    minWidth: 56,
    minHeight: 26,
    marginRight: 15,
    marginBottom: 14,
    paddingHorizontal: 10,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 2,
    backgroundColor: Colors.blueF6,
  },
  tag: {fontSize: Sizes.font12, color: Colors.mainColor},
});
