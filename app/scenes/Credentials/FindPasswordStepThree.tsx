import {Image, StyleSheet, Text} from 'react-native';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Flower, Step3Bg} from '@/app/img';
import {open, type SceneProps} from '@/app/router';
import type {Bound} from '@/packages/common/Container';
import {ActiveUserContainer, type ActiveUserGiven} from '@/packages/user/containers/ActiveUserContainer';
import {leavingActions, useLogOut} from '../Setting/useLogOut';
import {FindPasswordPage} from './FindPasswordPage';

const goHome = () => open('HOME_TABS', {type: 'reset'});

/** The new password holds. A member who changed it himself signs in with it again. */
const FindPasswordStepThree = ({logOut}: SceneProps['FINDPASSWORD_STEP_THREE_VIEW']) =>
  logOut ? (
    <ActiveUserContainer component={DoneByMember} injectedActions={leavingActions} />
  ) : (
    <DonePage onEnter={goHome} />
  );
export default FindPasswordStepThree;

function DoneByMember(props: ActiveUserGiven & Bound<typeof leavingActions>) {
  const {isLeaving, leave} = useLogOut(props);
  // the pages below still belong to the session that has ended
  useBackToClose(true, leave);
  return <DonePage onEnter={leave} isBusy={isLeaving} />;
}

const DonePage = ({onEnter, isBusy}: {onEnter: () => void; isBusy?: boolean}) => (
  <FindPasswordPage title="设置完成" picture={Step3Bg} isBusy={isBusy}>
    <Image source={Flower} style={styles.flower} />
    <Text style={styles.text}>密码重置成功</Text>
    <SubmitButton label="进入WEXA" onPress={onEnter} />
  </FindPasswordPage>
);

const styles = StyleSheet.create({
  flower: {alignSelf: 'center', marginTop: 40},
  text: {marginBottom: 20, textAlign: 'center', fontSize: Sizes.font18, color: Colors.mainTextColor},
});
