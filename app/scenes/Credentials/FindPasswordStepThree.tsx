import {Image, StyleSheet, Text} from 'react-native';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Flower, Step3Bg} from '@/app/img';
import {open, type SceneProps} from '@/app/router';
import type {BoundActions} from '@/packages/common/Container';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {signOutActions, useLogOut} from '../Setting/useLogOut';
import {FindPasswordLayout} from './FindPasswordLayout';

const goHome = () => open('HOME_TABS', {type: 'reset'});

/** Confirms the new password. A user who was signed in must sign in again. */
const FindPasswordStepThree = ({logOut}: SceneProps['FINDPASSWORD_STEP_THREE_VIEW']) =>
  logOut ? (
    <ActiveUserContainer component={DoneByMember} injectedActions={signOutActions} />
  ) : (
    <DonePage onEnter={goHome} />
  );
export default FindPasswordStepThree;

function DoneByMember(props: ActiveUserProvidedProps & BoundActions<typeof signOutActions>) {
  const {isLeaving, leave} = useLogOut(props);
  // the new password has ended the session, which the pages below still use: the back button signs out, too
  useBackToClose(true, leave);
  return <DonePage onEnter={leave} isBusy={isLeaving} />;
}

const DonePage = ({onEnter, isBusy}: {onEnter: () => void; isBusy?: boolean}) => (
  <FindPasswordLayout title="设置完成" picture={Step3Bg} isBusy={isBusy}>
    <Image source={Flower} style={styles.flower} />
    <Text style={styles.text}>密码重置成功</Text>
    <SubmitButton label="进入WEXA" onPress={onEnter} />
  </FindPasswordLayout>
);

const styles = StyleSheet.create({
  flower: {alignSelf: 'center', marginTop: 40},
  text: {marginBottom: 20, textAlign: 'center', fontSize: Sizes.font18, color: Colors.mainTextColor},
});
