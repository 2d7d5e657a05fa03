import {StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {InputField} from '@/app/components/form/InputField';
import {removeSpace, validateSpecialCharacters} from '@/app/components/form/inputText';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {pop, popIfShowing, type SceneProps, useScene} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import {truncate} from '@/app/services/CommonUtils';
import {captureState, ifSameUser} from '@/app/services/currentStore';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {type Outcome, outcome} from '@/packages/common/outcome';
import {isSameUser} from '@/packages/common/slices';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';

type EditFormProps = ActiveUserProvidedProps & SceneProps['EDIT_PROFILE_INPUT_VIEW'];

interface Mode {
  title: string;
  placeholder: string;
  initial: string;
  /** The field has several lines. */
  isText?: boolean;
  keepsSpaces?: boolean;
  /** Conditions with their error messages. The message of the first true one is shown. */
  mistakes: (text: string) => [boolean, string][];
  /** Returns true if the page is closing. */
  save: (text: string) => Promise<boolean> | boolean;
}

const SIGN_LENGTH = 35;
const TEACHER_SIGN_LENGTH = 1000;

const report = (event: string) => collectStatDatas({event: `个人资料修改-${event}`, code: 0});

/** Edits one field of a profile. */
export function EditForm(props: EditFormProps) {
  const {types, certifiedTeacher} = props;
  const {id: sceneId} = useScene();

  async function finish(saving: Promise<Outcome>): Promise<boolean> {
    const atStart = captureState();
    const saved = await saving;
    if (isSameUser(atStart)) {
      showToast(saved.ok ? {text: '修改成功', type: 'success'} : {text: failureText(saved.error, '修改失败')});
    }
    return saved.ok && popIfShowing(sceneId);
  }
  const mode = modeOf(props, finish, classNo => popIfShowing(sceneId, {refresh: {chooseType: 'classNumber', classNo}}));

  const {field, values, submit, submitting} = useForm<{keys: string}>('EditForm', {
    initial: {keys: mode.initial},
    onSubmit({keys = ''}) {
      hideKeyboard();
      report('点击完成');
      const mistake = mode.mistakes(keys).find(([isMade]) => isMade);
      if (mistake) return showToast({text: mistake[1]});
      return mode.save(keys);
    },
  });
  useBackToClose(submitting);
  const leave = () => {
    report('点击返回');
    pop();
  };
  const {keys = ''} = values;
  const isTeacherSign = types === 'personalSign' && certifiedTeacher;
  return (
    <View style={styles.page}>
      <FormScrollView contentContainerStyle={styles.content}>
        <View style={styles.box}>
          <InputField
            {...field('keys', mode.keepsSpaces ? undefined : removeSpace)}
            autoFocus
            placeholder={mode.placeholder}
            multiline={mode.isText}
            submitBehavior={isTeacherSign ? 'newline' : 'blurAndSubmit'}
            showClearImg={!mode.isText}
            containerStyle={[styles.field, mode.isText && styles.text, isTeacherSign && styles.longText]}
          />
          <Text style={styles.count}>{keys.length}</Text>
        </View>
      </FormScrollView>
      <NavBar
        title={mode.title}
        showLeftImage
        leftClickEvent={leave}
        showRightText
        rightText="提交"
        rightClickEvent={submit}
      />
      {submitting && <LoadingOverlay />}
    </View>
  );
}

function modeOf(
  props: EditFormProps,
  finish: (saving: Promise<Outcome>) => Promise<boolean>,
  answer: (classNo: string) => boolean,
): Mode {
  const {types, certifiedTeacher, classNo = '', activeUserInfo, activeUserDetail} = props;
  if (types === 'nickname') {
    return {
      title: '昵称',
      placeholder: '取个超酷的笔名',
      initial: activeUserInfo.nickname ?? '',
      mistakes: text => [
        [!text, '昵称不能为空'],
        [text.length > MAX_LENGTHS.nickname, `昵称字数不能超过${MAX_LENGTHS.nickname}个`],
        [validateSpecialCharacters(text), '不能输入特殊字符'],
      ],
      async save(nickname) {
        const checked = await ifSameUser(props.checkNickname({nickname}));
        if (!checked) return false;
        if (checked.code === 0) return finish(outcome(props.updateUserInfo, {userId: activeUserInfo.id, nickname}));
        if (checked.msg) showToast({text: checked.msg});
        return false;
      },
    };
  }
  if (types === 'personalSign') {
    const {personalSign = ''} = activeUserDetail;
    const most = certifiedTeacher ? TEACHER_SIGN_LENGTH : SIGN_LENGTH;
    return {
      title: '简介',
      placeholder: certifiedTeacher
        ? '请填写老师简介,字数不能超过1000个字'
        : '用一句话向世界介绍你自己,字数不能超过35个字',
      initial: certifiedTeacher ? personalSign : truncate(personalSign, SIGN_LENGTH),
      isText: true,
      keepsSpaces: certifiedTeacher,
      mistakes: text => [
        [!text.trim(), '请填写简介'],
        [text.length > most, `字数不能超过${most}个`],
      ],
      save(text) {
        const detailInfo = {personalSign: text, ...(certifiedTeacher && {teacherInfoFilled: true})};
        return finish(outcome(props.updateUserDetailInfo, {detailInfo}));
      },
    };
  }
  return {
    title: '班级',
    placeholder: '请填写班级',
    initial: classNo,
    mistakes: text => [
      [!text, '班号不能为空'],
      [validateSpecialCharacters(text), '不能输入特殊字符'],
      [text.length < 2, '班级号不能少于2位'],
      [text.length > 10, '班级号不能大于10位'],
    ],
    save: answer,
  };
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT + 12},
  box: {flexDirection: 'row', alignItems: 'flex-end', paddingRight: 15, backgroundColor: Colors.white},
  field: {flex: 1, borderWidth: 0, backgroundColor: Colors.white},
  text: {height: 110},
  longText: {height: 260},
  count: {minWidth: 28, paddingBottom: 14, textAlign: 'right', fontSize: Sizes.font13, color: Colors.text96},
});
