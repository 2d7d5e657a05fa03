import {useEffect, useState} from 'react';
import {Animated, Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {NAV_BAR_PADDING_TOP, PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {ChooseTypes} from '@/app/constants/AppConfigTables';
import {Colors} from '@/app/constants/Theme';
import {ArrowRightGrey, ArrowWhiteRightBig, CancelBlueRotate, Coffee} from '@/app/img';
import {isBrowser, osName} from '@/app/platform/os';
import {open, popIfShowing, setPrevStatusBar, setStatusBar, useScene} from '@/app/router';

export interface ChooseArticleTypeProps {
  /** The user may publish notices. */
  havePostSiteNotifyArticlePerm?: boolean;
  havePostActivityArticlePerm?: boolean;
  /** Closes the surrounding card. Missing if the view is a scene of its own. */
  closeModal?: () => void;
}

const TURN = 400;
const CLOSE_AFTER = osName === 'ios' ? 350 : 500;

export function ChooseArticleTypeView(props: ChooseArticleTypeProps) {
  const {havePostSiteNotifyArticlePerm, havePostActivityArticlePerm, closeModal} = props;
  const {id} = useScene();
  const [turn] = useState(() => new Animated.Value(0));

  useEffect(() => {
    // Hides the status bar. By default, the style would be stored for the tab below this card. `HOME_TABS_2`, the
    // publish tab, has no page whose style could be lost.
    setStatusBar({routeName: 'HOME_TABS_2', isHide: true});
    Animated.timing(turn, {toValue: 1, duration: TURN, delay: 100, useNativeDriver: !isBrowser}).start();
  }, [turn]);

  const cancel = () => {
    Animated.timing(turn, {toValue: 0, duration: TURN, useNativeDriver: !isBrowser}).start();
    setTimeout(() => {
      if (!closeModal) return popIfShowing(id);
      closeModal();
      setPrevStatusBar();
    }, CLOSE_AFTER);
  };
  const visitSquare = () => {
    open('ACTIVITY_SPECIAL_BANNER', {});
    closeModal?.();
    // the activity square can be the tab below this card: a tab that already shows doesn't set the status bar again
    setPrevStatusBar();
  };
  const write = ({category, tags = []}: ChooseType) => {
    open('PUBLISH_ARTICLE', {category, tags});
    closeModal?.();
  };

  const allowed = [true, havePostSiteNotifyArticlePerm, havePostActivityArticlePerm];
  const rotate = turn.interpolate({inputRange: [0, 0.8, 1], outputRange: ['0deg', '-60deg', '-45deg']});
  return (
    <View style={styles.page}>
      <ScrollView bounces={false} showsVerticalScrollIndicator={false}>
        <SquareLink onPress={visitSquare} />
        {ChooseTypes.filter(({enable}, index) => enable || allowed[index]).map(type => (
          <TypeItem key={type.category} type={type} onPress={() => write(type)} />
        ))}
      </ScrollView>
      <View style={styles.bar}>
        <TouchButton changeOpacity accessibilityLabel="取消" onPress={cancel} style={styles.cancel}>
          <Animated.Image source={CancelBlueRotate} resizeMode="contain" style={{transform: [{rotate}]}} />
        </TouchButton>
      </View>
    </View>
  );
}

type ChooseType = (typeof ChooseTypes)[number];

const SquareLink = ({onPress}: {onPress: () => void}) => (
  <View style={styles.pill}>
    <TouchButton changeOpacity onPress={() => onPress()} style={styles.link}>
      <Image source={Coffee} />
      <Text numberOfLines={1} style={styles.linkText}>
        不知道写什么，去活动广场瞧瞧？
      </Text>
      <Image source={ArrowWhiteRightBig} />
    </TouchButton>
  </View>
);

const TypeItem = ({type: {icon, name, intro}, onPress}: {type: ChooseType; onPress: () => void}) => (
  <View style={styles.card}>
    <TouchButton changeUnderlayColor onPress={() => onPress()} buttonStyle={styles.touch} style={styles.item}>
      <Image source={icon} resizeMode="contain" style={styles.icon} />
      <View style={styles.words}>
        <Text style={styles.name}>{name}</Text>
        <Text style={styles.intro}>{intro}</Text>
      </View>
      <Image source={ArrowRightGrey} />
    </TouchButton>
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColorF9},
  pill: {
    minHeight: 32,
    borderRadius: 16,
    marginTop: 30 + NAV_BAR_PADDING_TOP,
    marginHorizontal: 47,
    marginBottom: 68,
    paddingHorizontal: 10,
    backgroundColor: Colors.alphaBlue036,
  },
  link: {
    minHeight: 32,
    borderRadius: 16,
    paddingHorizontal: 10,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.blueCA,
  },
  linkText: {fontSize: 12, fontWeight: 'bold', marginLeft: 9, color: Colors.white},
  card: {
    width: PAGE_WIDTH - 54,
    minHeight: 100,
    borderRadius: 6,
    marginHorizontal: 27,
    marginBottom: 25,
    backgroundColor: Colors.white,
    boxShadow: '0 0 10px rgba(0, 0, 0, 0.1)',
  },
  touch: {flex: 1, borderRadius: 7},
  item: {flex: 1, flexDirection: 'row', alignItems: 'center', paddingLeft: 20, paddingRight: 25, paddingVertical: 12},
  icon: {width: 40, height: 40, borderRadius: 20},
  words: {flex: 1, marginLeft: 12, marginRight: 15},
  name: {fontSize: 16, color: Colors.mainTextColor},
  intro: {fontSize: 12, lineHeight: 18, marginTop: 3, color: Colors.text96},
  bar: {flexDirection: 'row', justifyContent: 'center', paddingBottom: PAGE_PADDING_BOTTOM},
  cancel: {width: 100, marginVertical: 16, alignItems: 'center', justifyContent: 'center'},
});
