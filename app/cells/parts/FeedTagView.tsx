import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {FeedCategory} from '@/packages/common/contract/feedShapes';
import {getOwnValue} from '@/packages/common/getOwnValue';

const {essence, red, mainColor} = Colors;

export const FeedTagTypes = {
  essence: {name: '精', color: essence},
  top: {name: '置顶', color: red},
  reprint: {name: '转载', color: mainColor},
  notify: {name: '通知', color: mainColor},
  activity: {name: '活动', color: mainColor},
  model: {name: '范文', color: essence},
  excellent: {name: '优秀', color: essence},
  benchmarking: {name: '标杆', color: essence},
  goog: {name: '良好', color: essence},
};

const categoryTags: Record<FeedCategory, TagType | undefined> = {
  originalFeed: undefined,
  reprintFeed: 'reprint',
  noticeFeed: 'notify',
  activityFeed: 'activity',
};

export const tagOfCategory = (category?: string) => getOwnValue(categoryTags, category);

export interface FeedTagViewProps {
  feed?: {category?: string};
  /** Keys of `FeedTagTypes`. Their badges come before the badge of the article's category. */
  specialTagTypes?: string[];
  /** Shows only the first badge. */
  isSingle?: boolean;
  hideFeedTypeTag?: boolean;
  style?: StyleProp<ViewStyle>;
  fontStyle?: StyleProp<TextStyle>;
}

/** The badges before an article's title. */
export function FeedTagView({feed, specialTagTypes = [], isSingle = true, hideFeedTypeTag, ...look}: FeedTagViewProps) {
  const category = hideFeedTypeTag ? undefined : tagOfCategory(feed?.category);
  const types = category ? [...specialTagTypes, category] : specialTagTypes;
  const known = (isSingle ? types.slice(0, 1) : types).filter(isTagType);
  if (!known.length) return null;
  return (
    <View style={styles.line}>
      {known.map(type => (
        <Badge key={type} type={type} {...look} />
      ))}
    </View>
  );
}

type TagType = keyof typeof FeedTagTypes;

const isTagType = (type: string): type is TagType => Object.hasOwn(FeedTagTypes, type);

const Badge = ({type, style, fontStyle}: {type: TagType} & Pick<FeedTagViewProps, 'style' | 'fontStyle'>) => (
  <View style={[styles.badge, type === 'essence' && styles.narrow, {backgroundColor: FeedTagTypes[type].color}, style]}>
    <Text style={[styles.name, fontStyle]}>{FeedTagTypes[type].name}</Text>
  </View>
);

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center'},
  badge: {
    minHeight: 15,
    justifyContent: 'center',
    marginRight: 4,
    paddingHorizontal: 5,
    borderRadius: 3,
    borderBottomLeftRadius: 0,
  },
  narrow: {paddingHorizontal: 2.5},
  name: {fontSize: Sizes.font10, lineHeight: 13, color: Colors.white},
});
