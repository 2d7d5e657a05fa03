import {StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {isUserLogined} from '@/packages/user/selectors/session';

const session = {props: state => ({isUserLogined: isUserLogined(state)})} satisfies ContainerSpec;

interface NoSchoolBoxProps {
  text: string;
}

/** Asks a user without a school to add one to his profile, and a visitor to sign in. */
export const NoSchoolBox = (own: NoSchoolBoxProps) => <Container spec={session} component={NoSchoolView} {...own} />;

const NoSchoolView = ({text, isUserLogined: isLogined}: NoSchoolBoxProps & ProvidedProps<typeof session>) => (
  <View style={styles.box}>
    <Text style={styles.text}>{text}</Text>
    <TouchButton
      changeOpacity
      onPress={() => open(isLogined ? 'EDIT_PROFILE_VIEW' : 'LOGIN_VIEW')}
      style={styles.button}
    >
      <Text style={styles.buttonText}>去设置</Text>
    </TouchButton>
  </View>
);

const styles = StyleSheet.create({
  box: {alignItems: 'center', gap: 14, paddingVertical: 24, paddingHorizontal: 15, backgroundColor: Colors.white},
  text: {fontSize: Sizes.font14, lineHeight: 20, textAlign: 'center', color: Colors.text75},
  button: {
    minWidth: 81,
    minHeight: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 2,
    backgroundColor: Colors.mainColor,
  },
  buttonText: {fontSize: Sizes.font14, color: Colors.white},
});
