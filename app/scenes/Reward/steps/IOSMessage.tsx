import {StyleSheet, Text} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {WEB_WEXA_URL} from '@/app/environment';
import {StepCard} from './StepCard';

const REASON =
  '根据苹果公司要求\n打赏必须接入IAP机制进行支付。\n因结算规则的调整，\nWEXA暂不开放IOS版本的赞赏功能，\n您可以选择在网页版进行操作。';

/** Explains that tips can't be paid in the iOS app, and names the website. */
export const IOSMessage = () => (
  <StepCard title="iOS还未开通赞赏哦">
    <Text style={styles.text}>{REASON}</Text>
    <Text style={styles.address}>{WEB_WEXA_URL}</Text>
  </StepCard>
);

const styles = StyleSheet.create({
  text: {fontSize: Sizes.font14, lineHeight: 24, textAlign: 'center', color: Colors.mainTextColor},
  address: {marginTop: 12, fontSize: Sizes.font13, color: Colors.text75},
});
