import {type ReactNode, useEffect, useState} from 'react';
import {Animated, Easing, StyleSheet, Text, View} from 'react-native';
import {HighlightedText} from '@/app/components/HighlightedText';
import {showToast} from '@/app/components/overlays/Toast';
import {CLIP_OVERFLOW} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {trimString} from '@/app/services/CommonUtils';
import {isAmong, keyOfRow, type Tag, type TagRowProps} from './tagTypes';

interface TagItemProps extends TagRowProps {
  data?: Tag;
  type: string;
  index: number;
  /** The searched text, highlighted in the name. */
  keyword?: string;
}

const MOST_CHARACTERS = 50;

function countLine({subType, classSiteName = '', recommendBy, articCnt = 0}: Tag) {
  if (subType === 'corpus') return classSiteName;
  return recommendBy ? `通过[${recommendBy}]标签推荐` : `${Math.max(0, articCnt)}篇文章`;
}

/** A row for one group; a tap expands its description and a button to choose it. */
export const TagItem = ({data, ...props}: TagItemProps) => data && <Item {...props} data={data} />;

function Item({data, type, index, keyword, selectTags = [], ...page}: TagItemProps & {data: Tag}) {
  const {openTagItem, toggleSelectTag, toggleOpenTag} = page;
  const [isOpen, setOpen] = useState(false);
  const [lastOpenTagItem, setLastOpenTagItem] = useState(openTagItem);
  if (lastOpenTagItem !== openTagItem) {
    setLastOpenTagItem(openTagItem);
    // only one row is expanded at a time
    if (openTagItem) setOpen(openTagItem === keyOfRow(type, index));
  }
  const isChosen = isAmong(selectTags, data);

  const unfold = (isNowOpen: boolean) => {
    setOpen(isNowOpen);
    toggleOpenTag?.(type, index, isNowOpen);
  };
  const press = () => {
    if (type === 'activity' && !data.canPost) showToast({text: '作品不符合投稿时间要求'});
    else unfold(!isOpen);
  };
  const choose = () => {
    setOpen(false);
    toggleSelectTag?.(type, data);
    toggleOpenTag?.(type, index, false);
  };

  return (
    <View style={[styles.box, (isChosen || isOpen) && styles.marked]}>
      <TouchButton changeOpacity onPress={press} aria-expanded={isOpen} aria-selected={isChosen} style={styles.head}>
        <Text numberOfLines={isOpen ? undefined : 1} style={styles.name}>
          <Text style={Boolean(keyword) && styles.found}>#</Text>
          <HighlightedText searchKey={keyword} text={data.name} />
        </Text>
        <Text numberOfLines={1} style={styles.count}>
          {countLine(data)}
        </Text>
      </TouchButton>
      <Unfolding isOpen={isOpen}>
        <Text style={styles.desc}>{trimString(data.desc, MOST_CHARACTERS)}</Text>
        <TouchButton changeOpacity onPress={choose} style={[styles.button, isChosen && styles.cancel]}>
          <Text style={[styles.buttonText, isChosen && styles.cancelText]}>{isChosen ? '取消' : '选择'}</Text>
        </TouchButton>
      </Unfolding>
    </View>
  );
}

const UNFOLDING = 200;

/** Renders its children only while open, so that a screen reader or the keyboard can't reach a hidden button. */
function Unfolding({isOpen, children}: {isOpen: boolean; children: ReactNode}) {
  const [isThere, setThere] = useState(isOpen);
  const [height, setHeight] = useState(0);
  const [progress] = useState(() => new Animated.Value(0));
  if (isOpen && !isThere) setThere(true);
  useEffect(() => {
    const easing = Easing.inOut(Easing.ease);
    const moving = Animated.timing(progress, {
      toValue: isOpen ? 1 : 0,
      duration: UNFOLDING,
      easing,
      useNativeDriver: false,
    });
    moving.start(({finished}) => finished && !isOpen && setThere(false));
    return () => moving.stop();
  }, [isOpen, progress]);
  if (!isThere) return null;
  return (
    <Animated.View style={[styles.unfolding, {height: Animated.multiply(progress, height)}]}>
      <View onLayout={({nativeEvent}) => setHeight(nativeEvent.layout.height)} style={styles.body}>
        {children}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  box: {borderWidth: 1, borderRadius: 6, borderColor: Colors.trans, backgroundColor: Colors.greyF8},
  marked: {borderColor: Colors.blueCA, backgroundColor: Colors.blueF5},
  head: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  name: {flexShrink: 1, fontSize: Sizes.font15, color: Colors.mainTextColor},
  found: {color: Colors.mainColor},
  count: {flexShrink: 0, maxWidth: '50%', fontSize: Sizes.font12, color: Colors.text75},
  unfolding: {overflow: CLIP_OVERFLOW},
  body: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 12,
    paddingBottom: 12,
  },
  desc: {flex: 1, fontSize: Sizes.font13, lineHeight: 19, color: Colors.text60},
  button: {
    minWidth: 60,
    minHeight: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 15,
    backgroundColor: Colors.mainColor,
  },
  buttonText: {fontSize: Sizes.font13, color: Colors.white},
  cancel: {borderWidth: 1, borderColor: Colors.greyD0, backgroundColor: Colors.white},
  cancelText: {color: Colors.text60},
});
