import {useState} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {LINE_HEIGHT_SCALE} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnUp, Spread} from '@/app/img';
import {useScene} from '@/app/router';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import {FadingLineEnd} from '../blocks/FadingLineEnd';
import type {GroupPageProps} from '../groupPage';
import {eventIfFromFind, isRecognized, trackIfFromFind} from './column';
import {openTag} from './openTag';

type ColumnIntroProps = Pick<GroupPageProps, 'site' | 'groupId' | 'comeFrom'>;

/** Two lines of a column's description. Expanded, it also shows the review time and the tags. */
export function ColumnIntro({site, groupId, comeFrom}: ColumnIntroProps) {
  const {desc, tags = [], preferAuditTime} = site;
  const [hidden, setHidden] = useState(true);
  const [showMoreDetail, setShowMoreDetail] = useState(false);
  const toggle = () => {
    trackIfFromFind(comeFrom, '发现-专栏-点击专栏简介');
    setHidden(!hidden);
  };
  if (hidden) {
    return (
      <View style={styles.collapsed}>
        <Text
          numberOfLines={2}
          onLayout={({nativeEvent}) => setShowMoreDetail(nativeEvent.layout.height > SCALED_LINE + 1)}
          style={styles.text}
        >
          {desc || '    '}
        </Text>
        {(isRecognized(site) || tags.length > 0 || showMoreDetail) && (
          <FadingLineEnd>
            <Toggle text="展开" image={Spread} onPress={toggle} />
          </FadingLineEnd>
        )}
      </View>
    );
  }
  return (
    <View style={styles.expanded}>
      <Text style={styles.text}>{collapseEmptyLines(desc) || '  '}</Text>
      {isRecognized(site) && <Text style={styles.text}>投稿审核: {preferAuditTime || '1周内'}</Text>}
      <ColumnTags tags={tags} groupId={groupId} comeFrom={comeFrom} />
      <Toggle text="收起" image={ColumnUp} onPress={toggle} style={styles.end} />
    </View>
  );
}

interface ToggleProps {
  text: string;
  image: ImageSourcePropType;
  onPress: () => void;
  style?: object;
}

const Toggle = ({text, image, onPress, style}: ToggleProps) => (
  <TouchButton changeOpacity hitSlop={12} onPress={onPress} buttonStyle={style} style={styles.toggle}>
    <Text style={styles.toggleText}>{text}</Text>
    <Image source={image} />
  </TouchButton>
);

type ColumnTagsProps = Pick<GroupPageProps, 'groupId' | 'comeFrom'> & {tags: readonly string[]};

function ColumnTags({tags, groupId, comeFrom}: ColumnTagsProps) {
  const {isShowing} = useScene();
  /** The tapped tag while `openTag` runs. Meanwhile, further taps on tags are ignored. */
  const [openingTag, setOpeningTag] = useState<string>();
  const press = async (tag: string) => {
    if (openingTag !== undefined) return;
    setOpeningTag(tag);
    await openTag(tag, {groupId}, isShowing);
    setOpeningTag(undefined);
  };
  if (!tags.length) return null;
  return (
    <View style={styles.tags}>
      {tags.map(tag => (
        <TouchButton
          key={tag}
          changeOpacity
          customAnalPayload={eventIfFromFind(comeFrom, '发现-专栏-点击专栏标签')}
          onPress={() => press(tag)}
          buttonStyle={styles.whole}
          style={[styles.tag, tag === openingTag && styles.sought]}
        >
          <Text numberOfLines={1} style={styles.tagText}>
            {tag}
          </Text>
        </TouchButton>
      ))}
    </View>
  );
}

const LINE = 18;
const SCALED_LINE = LINE * LINE_HEIGHT_SCALE;

const styles = StyleSheet.create({
  // two lines, so that the expand button doesn't cover a short text
  collapsed: {minHeight: 2 * SCALED_LINE, marginTop: 4, marginBottom: 8},
  expanded: {gap: 8, marginTop: 4, marginBottom: 10},
  text: {fontSize: Sizes.font12, lineHeight: LINE, color: Colors.text75},
  end: {alignSelf: 'flex-end'},
  toggle: {flexDirection: 'row', alignItems: 'center', gap: 3},
  toggleText: {fontSize: Sizes.font12, lineHeight: LINE, color: Colors.mainColor},
  tags: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  whole: {maxWidth: '100%'},
  tag: {height: 28, justifyContent: 'center', paddingHorizontal: 11, borderRadius: 2, backgroundColor: '#F0F8FF'},
  sought: {opacity: 0.5},
  tagText: {fontSize: Sizes.font14, color: Colors.text81f0},
});
