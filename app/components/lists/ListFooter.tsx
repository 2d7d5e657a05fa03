import {ActivityIndicator, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Divider} from '../Divider';
import {TouchButton} from '../TouchButton';

interface FooterProps {
  text?: string;
  style?: StyleProp<ViewStyle>;
}

const LinedText = ({text}: {text: string}) => (
  <>
    <Divider style={styles.line} />
    <Text style={styles.text}>{text}</Text>
    <Divider style={styles.line} />
  </>
);

export const LoadMoreFooter = ({text = '自动加载更多', style, onPress}: FooterProps & {onPress: () => void}) => (
  <TouchButton changeOpacity onPress={() => onPress()} style={[styles.footer, style]}>
    <LinedText text={text} />
  </TouchButton>
);

export const LoadingFooter = ({text = '加载中...', style}: FooterProps) => (
  <View style={[styles.footer, style]}>
    <ActivityIndicator size="small" color="#C8C8C8" />
    <Text style={styles.text}>{text}</Text>
  </View>
);

export const EndFooter = ({style}: FooterProps) => (
  <View style={[styles.footer, style]}>
    <LinedText text="我是有底线的" />
  </View>
);

/** The footer of a list of schools, with which a user can report that his school is missing. */
export const SchoolFooter = ({style, onPress}: FooterProps & {onPress?: () => void}) => (
  <TouchButton changeOpacity onPress={onPress && (() => onPress())} style={[styles.footer, style]}>
    <Text style={styles.question}>没有你的学校？</Text>
    <Text style={styles.link}>立即反馈</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  footer: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 15,
    backgroundColor: Colors.bgColor,
  },
  line: {flex: 1, backgroundColor: Colors.greyE4},
  text: {marginHorizontal: 12, fontSize: Sizes.font12, color: Colors.textB4},
  question: {fontSize: Sizes.font12, color: Colors.textB4},
  link: {fontSize: Sizes.font12, color: Colors.mainColor},
});
