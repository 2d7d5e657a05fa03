import {useRef, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {LINE_HEIGHT_SCALE} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {ACTIVITY, CLASS_SITE, EVENT, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import {iGetInnerText} from '@/app/services/HtmlTextUtils';
import type {GroupInfo} from '@/packages/content/model/group/selectors';

interface GroupIntroViewProps {
  group: GroupInfo;
}

export function GroupIntroView({group}: GroupIntroViewProps) {
  const {subType, name, desc, campus} = group;
  switch (subType) {
    case SPECIAL_COLUMN:
      return (
        <View style={styles.centred}>
          <Text style={styles.name}>{name}</Text>
          <FoldedText key={desc} text={collapseEmptyLines(iGetInnerText(desc))} />
        </View>
      );
    case CLASS_SITE:
      return (
        <View style={styles.centred}>
          <Text style={styles.name}>{name}</Text>
          <Text style={styles.text}>{collapseEmptyLines(desc) || '好像没什么好介绍的，大概是全年级最牛逼的'}</Text>
          <Text numberOfLines={1} style={styles.campus}>{`来自 ${campus ?? ''}`}</Text>
        </View>
      );
    case PLATE:
      return <Described caption="版块简介" {...group} />;
    case ACTIVITY:
    case EVENT:
      return <Described caption="简介" {...group} />;
    default:
      return null;
  }
}

/** Shows one line of a longer text, and a button that expands it. */
function FoldedText({text}: {text: string}) {
  const [oneLine, setOneLine] = useState(false);
  const [showControl, setShowControl] = useState(false);
  const isMeasured = useRef(false);
  const measure = (height: number) => {
    if (isMeasured.current) return;
    isMeasured.current = true;
    const isLong = height > ONE_LINE;
    setShowControl(isLong);
    setOneLine(isLong);
  };
  return (
    <>
      <Text
        numberOfLines={oneLine ? 1 : undefined}
        onLayout={({nativeEvent}) => measure(nativeEvent.layout.height)}
        style={styles.text}
      >
        {text}
      </Text>
      {showControl && (
        <TouchButton changeOpacity onPress={() => setOneLine(!oneLine)} style={styles.control}>
          <Text style={styles.controlText}>{`点击${oneLine ? '展开' : '收起'}详情`}</Text>
        </TouchButton>
      )}
    </>
  );
}

const Described = ({caption, desc, tags = []}: {caption: string; desc?: string; tags?: readonly string[]}) => (
  <View style={styles.described}>
    <Text style={styles.caption}>{caption}</Text>
    <Text style={styles.text}>{collapseEmptyLines(desc)}</Text>
    <View style={styles.tags}>
      {tags.filter(Boolean).map(tag => (
        <TouchButton
          key={tag}
          changeOpacity
          hitSlop={8}
          onPress={() => open('FEED_TAGS_LIST', {tag})}
          style={styles.tag}
        >
          <Text style={styles.tagText}>{tag}</Text>
        </TouchButton>
      ))}
    </View>
  </View>
);

/** Text higher than this has more than one line. */
const ONE_LINE = 24 * LINE_HEIGHT_SCALE;

const styles = StyleSheet.create({
  centred: {alignItems: 'center', paddingTop: 10, paddingBottom: 12, backgroundColor: Colors.white},
  name: {
    marginHorizontal: 15,
    marginBottom: 6,
    textAlign: 'center',
    fontSize: Sizes.font19,
    lineHeight: 26,
    fontWeight: 'bold',
    color: Colors.mainTextColor,
  },
  text: {alignSelf: 'stretch', marginHorizontal: 15, fontSize: Sizes.font14, lineHeight: 20, color: Colors.text75},
  campus: {
    alignSelf: 'stretch',
    textAlign: 'center',
    marginTop: 6,
    marginHorizontal: 15,
    fontSize: Sizes.font11,
    lineHeight: 16,
    color: Colors.textB4,
  },
  control: {paddingHorizontal: 15, paddingTop: 8},
  controlText: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.textBB9},
  described: {paddingVertical: 12, backgroundColor: Colors.white},
  caption: {
    marginHorizontal: 15,
    marginBottom: 6,
    fontSize: Sizes.font14,
    lineHeight: 20,
    fontWeight: 'bold',
    color: Colors.mainTextColor,
  },
  tags: {flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 10, marginHorizontal: 15},
  tag: {
    minHeight: 16,
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 8,
    borderColor: Colors.mainColor,
  },
  tagText: {fontSize: Sizes.font9, lineHeight: 13, color: Colors.mainColor},
});
