import {useState} from 'react';
import type {KeyboardTypeOptions} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {InputField, InputTypes} from '@/app/components/form/InputField';
import type {InputType} from '@/app/components/form/inputText';
import {useForm} from '@/app/components/form/useForm';
import {showToast} from '@/app/components/overlays/Toast';
import {Step3Bg} from '@/app/img';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {open, popIfShowing, type SceneProps, useScene} from '@/app/router';
import {ifSameUser} from '@/app/services/currentStore';
import {setJoinViaInviteCodeResult} from '@/app/services/guide/guideActions';
import type {InjectedViewProps} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {joinGroupViaInviteCode} from '@/packages/content/actions/groupInvites';
import type {ModifyUserProfileProvidedProps} from '@/packages/user/containers/ModifyUserProfileContainer';
import {actionErrorMessage} from '../Account/errorMessage';
import {ChoiceField, StepLayout} from './StepLayout';

export const injectedActions = {joinGroupViaInviteCode, setJoinViaInviteCodeResult};

type IdentitySchoolInfoProps = ModifyUserProfileProvidedProps &
  InjectedViewProps<{}, typeof injectedActions> &
  SceneProps['IDENTITY_SCHOOL_INFO_VIEW'];

interface SchoolFields {
  shcool: string;
  grade: string;
  /** The `text` of the selected `ClassMode`. */
  chooseType: string;
  classNo: string;
}

interface ClassMode {
  text: string;
  desc: string;
  placeholder: string;
  inputType: InputType;
  keyboardType: KeyboardTypeOptions;
  shortest: number;
  longest: number;
  mistake: string;
}

const WITH_CODE: ClassMode = {
  text: '我有班级邀请码',
  desc: '输入班级码 快速免审核加入班级',
  placeholder: '请输入4位数邀请码',
  inputType: InputTypes.INVITE_CODE,
  keyboardType: 'default',
  shortest: 4,
  longest: 4,
  mistake: '请输入4位班级邀请码',
};
const WITHOUT_CODE: ClassMode = {
  text: '我没有班级邀请码',
  desc: '没有邀请码，输入所在班级号 系统匹配推荐',
  placeholder: '请输入班级号(例：1608)',
  inputType: InputTypes.CLASS_NUMBER,
  keyboardType: 'numeric',
  shortest: 2,
  longest: 5,
  mistake: '班级号不能小于2位',
};
const modes = [WITH_CODE, WITHOUT_CODE];
const modeOf = (chosen?: string) => modes.find(({text}) => text === chosen);

/** The second step of a new student or teacher: his school and class. */
export function IdentitySchoolInfoView(props: IdentitySchoolInfoProps) {
  // the pages for selecting the school and the grade set `schoolInfo` and `text`
  const {types, schoolInfo, text: grade} = props;
  const {id: sceneId} = useScene();
  const [choices, setChoices] = useState(0);
  const {field, values, change, submit, submitting} = useForm<SchoolFields>('schooleInfoFrom', {onSubmit: save});
  const isStudent = types === 'normal';
  const mode = modeOf(values.chooseType);

  /** Returns true if the page is closing. */
  async function save({shcool, grade = '', chooseType, classNo = ''}: Partial<SchoolFields>) {
    hideKeyboard();
    const chosen = modeOf(chooseType);
    if (isStudent && !grade) return showToast({text: '请选择年级'});
    if (chosen && classNo.length < chosen.shortest) return showToast({text: chosen.mistake});
    if (!shcool) return showToast({text: '请选择学校'});
    const {campus = '', schoolCode = ''} = schoolInfo ?? {};
    const isInvited = chosen === WITH_CODE;
    const detailInfo = {school: shcool, grade, campus, schoolCode, ...(!isInvited && {classNo})};
    const saved = await ifSameUser(outcome(props.updateUserDetailInfo, {platform: osName, detailInfo}));
    if (!saved) return;
    if (!saved.ok) return showToast({text: failureText(saved.error, '完善学校信息失败')});
    if (isInvited) {
      const result = await ifSameUser(props.joinGroupViaInviteCode({inviteCode: classNo, resetClassNo: true}));
      if (!result) return;
      // an unknown invite code returns an `inviteCodeStatus` without a group; other failures return neither
      if (!result.group)
        return showToast({text: result.inviteCodeStatus ? '邀请码不存在' : actionErrorMessage(result)});
      props.setJoinViaInviteCodeResult({result});
    }
    showToast({text: '欢迎加入WEXA', type: 'success'});
    return popIfShowing(sceneId);
  }

  const chooseMode = () =>
    open('ACTION_SHEET', {
      operations: modes.map(({text, desc}) => ({
        text,
        desc,
        event() {
          change({chooseType: text, classNo: ''});
          setChoices(count => count + 1);
        },
      })),
    });

  return (
    <StepLayout
      ground={Step3Bg}
      label="完成"
      isReady={Boolean(schoolInfo?.school && (!isStudent || (grade && values.classNo)))}
      submitting={submitting}
      submit={submit}
    >
      <ChoiceField
        {...field('shcool')}
        text={schoolInfo?.school}
        placeholder="选择你的学校"
        choose={() => open('SCHOOL_LIST_VIEW')}
      />
      {isStudent && (
        <>
          <ChoiceField
            {...field('grade')}
            text={grade}
            placeholder="选择年级"
            choose={() => open('CHOOSE_GRADE_VIEW')}
          />
          <ChoiceField {...field('chooseType')} text={values.chooseType} placeholder="你的班级" choose={chooseMode} />
        </>
      )}
      {mode && (
        <InputField
          key={choices}
          {...field('classNo')}
          inputType={mode.inputType}
          placeholder={mode.placeholder}
          keyboardType={mode.keyboardType}
          maxLength={mode.longest}
          autoCapitalize="characters"
          autoCorrect={false}
        />
      )}
    </StepLayout>
  );
}
