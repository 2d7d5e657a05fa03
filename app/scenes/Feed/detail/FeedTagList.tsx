import {memo} from 'react';
import {type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {runCloudFunc} from '@/app/services/cloud';

interface FeedTagListProps {
  feedId: string;
  tags?: readonly string[];
  ctrbTags?: unknown;
  containerStyle?: StyleProp<ViewStyle>;
}

/** A tag of the article library opens the library, any other the articles that have it. */
async function openTag(feedId: string, tag: string) {
  try {
    const answer = await runCloudFunc('wexaFetchMatchedLibTags', {feedId, tagName: tag});
    const {category, ...tagObject} = answer ?? {};
    if (category)
      return open('SEARCH_LIBRARY', {categoryType: category, tagObject: tagObject as Record<string, string>});
  } catch {
    // the articles of the tag can be shown all the same
  }
  open('FEED_TAGS_LIST', {tag});
}

export const FeedTagList = memo(({feedId, tags, containerStyle}: FeedTagListProps) => {
  if (!tags?.length) return null;
  return (
    <View style={[styles.row, containerStyle]}>
      {tags.map(tag => (
        <TouchButton
          key={tag}
          changeOpacity
          buttonStyle={styles.place}
          style={styles.chip}
          onPress={() => void openTag(feedId, tag)}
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
