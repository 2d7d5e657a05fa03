import {useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {InputField} from '@/app/components/form/InputField';
import {removeSpace, validateSpecialCharacters} from '@/app/components/form/inputText';
import {useForm} from '@/app/components/form/useForm';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {showToast} from '@/app/components/overlays/Toast';
import {ImagePickerField, ImageTypes} from '@/app/components/pictures/ImagePickerField';
import type {Picture} from '@/app/components/pictures/imageLayouts';
import {closeSceneAfterDelay} from '@/app/components/useSubmitOnce';
import {identityChoices} from '@/app/constants/identities';
import {Step2Bg} from '@/app/img';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {open, useScene} from '@/app/router';
import {ifSameUser} from '@/app/services/currentStore';
import {uploadFile} from '@/app/services/upload';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {outcome} from '@/packages/common/outcome';
import type {ModifyUserProfileProvidedProps} from '@/packages/user/containers/ModifyUserProfileContainer';
import {ChoiceField, StepLayout} from './StepLayout';

interface BasicInfos {
  avatar: Picture;
  nickname: string;
  gender: string;
  /** The text in the field, not the value that is saved. */
  identity: string;
}

const GENDERS = {女: 0, 男: 1};
/** Milliseconds for which the welcome shows before the page closes. */
const WELCOME_TIME = 500;

const identities = identityChoices.map(([type, text]) => ({
  type,
  text,
  shown: type === 'other' ? '其他-学生家长/社会人士/特邀嘉宾等' : text,
}));

/** The first step of a new user: avatar, nickname, gender and identity. */
export function CompleteBasicInfosView({checkNickname, setPersonalInfo}: ModifyUserProfileProvidedProps) {
  const {id: sceneId, isShowing} = useScene();
  const [typedName, setTypedName] = useState('');
  const [uploaded, setUploaded] = useState<Picture>();
  const picked = useRef<string>(undefined);
  const {field, values, change, submit, submitting} = useForm<BasicInfos>('basicInfosFrom', {onSubmit: save});
  const {gender, identity} = values;

  /** Uploads the avatar before the form is submitted. If the upload fails or is too slow, `save` uploads the file. */
  async function upload({path = '', mime}: Picture) {
    picked.current = path;
    const {savedPos} = await uploadFile({mime, fileUri: path}).catch(() => ({savedPos: ''}));
    // the user may have picked another picture during the upload
    if (savedPos && picked.current === path) setUploaded({path: savedPos});
  }

  /** Returns true if the page is closing. */
  async function save(infos: Partial<BasicInfos>) {
    hideKeyboard();
    const mistake = mistakeIn(infos);
    if (mistake) return showToast({text: mistake});
    const {avatar, nickname = ''} = infos;
    const checked = await ifSameUser(checkNickname({nickname}));
    if (!checked) return;
    if (checked.code !== 0) return showToast({text: checked.msg});
    const type = identities.find(({shown}) => shown === infos.identity)?.type;
    const basicInfo = {
      type,
      nickname,
      gender: GENDERS[infos.gender as keyof typeof GENDERS],
      avatar: {type: 'file', fileUri: avatar?.path},
    };
    const saved = await ifSameUser(outcome(setPersonalInfo, {platform: osName, basicInfo}));
    if (!saved) return;
    if (!saved.ok) return showToast({text: '网络错误'});
    if (type === 'normal' || type === 'teacher') {
      if (!isShowing()) return;
      open('IDENTITY_SCHOOL_INFO_VIEW', {type: 'replace', types: type});
      return true;
    }
    showToast({text: '欢迎加入WEXA', type: 'success'});
    return closeSceneAfterDelay(WELCOME_TIME, sceneId);
  }

  const chooseGender = () =>
    openActionSheetWith(['男', '女'].map(text => [text, () => change({gender: text})] as const));
  const chooseIdentity = () =>
    openActionSheetWith(identities.map(({text, shown}) => [text, () => change({identity: shown})] as const));
  return (
    <StepLayout
      ground={Step2Bg}
      label="下一步"
      isReady={Boolean(typedName && gender && identity)}
      submitting={submitting}
      submit={submit}
    >
      <View style={styles.avatar}>
        <ImagePickerField
          {...field('avatar')}
          inputType={ImageTypes.REGISTER_AVATAR}
          image={uploaded}
          callback={upload}
        />
      </View>
      <InputField
        {...field('nickname', removeSpace)}
        editCallback={setTypedName}
        placeholder="取个超酷的笔名"
        showClearImg
      />
      <ChoiceField {...field('gender')} text={gender} placeholder="选择性别" choose={chooseGender} />
      <ChoiceField {...field('identity')} text={identity} placeholder="选择身份" choose={chooseIdentity} />
    </StepLayout>
  );
}

function mistakeIn({avatar, nickname, gender, identity}: Partial<BasicInfos>): string | undefined {
  if (!avatar?.path) return '来张照片当头像吧';
  if (!nickname) return '请填写昵称';
  if (validateSpecialCharacters(nickname)) return '不能输入特殊字符';
  if (nickname.length > MAX_LENGTHS.nickname) return `昵称长度不能大于${MAX_LENGTHS.nickname}字`;
  if (!gender) return '你选择性别';
  return identity ? undefined : '请选择身份';
}

const styles = StyleSheet.create({
  avatar: {alignSelf: 'center', marginBottom: 4},
});
