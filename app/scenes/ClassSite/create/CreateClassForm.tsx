import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {FormTextInput, type FormTextInputProps} from '@/app/components/form/FormTextInput';
import {InputField, InputTypes} from '@/app/components/form/InputField';
import {useForm} from '@/app/components/form/useForm';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {ImagePickerField, ImageTypes} from '@/app/components/pictures/ImagePickerField';
import type {Picture} from '@/app/components/pictures/imageLayouts';
import {useWhenShowing} from '@/app/components/useOnReturn';
import {type ClassStage, classStages, nameOfClass} from '@/app/constants/classStages';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {open, type SceneProps} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import type {CreateGroupProvidedProps} from '@/packages/content/containers/CreateGroupContainer';
import {useCoverUpload} from '../../Group/useCoverUpload';

interface ClassFields {
  avatar: Picture;
  shcool: string;
  chooseType: string;
  classNo: string;
  desc: string;
}

const TAKEN = 202;

/** Returns the message for the first invalid field. */
const mistakeIn = (avatar: string, school: string, classNo: string, stage?: ClassStage): string | undefined => {
  if (!avatar) return '请上传封面图';
  if (!school) return '请选择学校';
  if (stage?.prefix) {
    if (classNo.length < 2) return '班级号不能小于2位';
    return classNo.length > 5 ? '班级号不能大于5位' : undefined;
  }
  // the name field only appears once a stage is selected
  if (!stage || !classNo) return '班级名不能为空';
  return classNo.length > 10 ? '班级名字数不能大于10位' : undefined;
};

/** Creates a class, then shows its invite code. */
export function CreateClassForm({schoolInfo, createGroup}: SceneProps['CREATE_CLASSSITE'] & CreateGroupProvidedProps) {
  const onceShowing = useWhenShowing();
  const {avatar, animating, failures, upload} = useCoverUpload();
  const [stage, setStage] = useState<ClassStage>();
  const [choices, setChoices] = useState(0);
  const {field, change, submit, submitting} = useForm<ClassFields>('createGroupForm', {onSubmit: create});
  useBackToClose(submitting);
  const {school = '', schoolCode = ''} = schoolInfo ?? {};

  /** Returns true if the page is closing. */
  async function create({classNo = '', desc = ''}: Partial<ClassFields>) {
    const mistake = mistakeIn(avatar, school, classNo, stage);
    if (mistake || !stage) return showToast({text: mistake});
    hideKeyboard();
    const made = await outcome(createGroup, {
      platform: osName,
      groupInfo: {
        articeCnt: 0,
        memberCnt: 1,
        type: 'public',
        subType: CLASS_SITE,
        name: nameOfClass(stage, classNo),
        desc,
        grade: stage.grade,
        campus: school,
        classNo,
        schoolCode,
        coverImage: avatar,
        status: 'unrecognized',
      },
    });
    if (!made.ok) {
      const text = made.error?.code === TAKEN ? '该班级已经存在' : '创建班级失败';
      return showToast({text: failureText(made.error, text)});
    }
    showToast({text: '创建班级成功', type: 'success'});
    const groupId = made.value.id ?? '';
    onceShowing(() => open('CLASSSITE_INVITE', {groupId, groupType: CLASS_SITE, type: 'replace', types: 'create'}));
    return true;
  }

  function choose(chosen: ClassStage) {
    setStage(chosen);
    // a number or name typed for another stage is dropped; the new key empties the field
    change({classNo: ''});
    setChoices(count => count + 1);
  }

  return (
    <View style={styles.page}>
      <FormScrollView contentContainerStyle={styles.content}>
        <View style={styles.cover}>
          <ImagePickerField
            key={failures}
            {...field('avatar')}
            inputType={ImageTypes.CREATE_GROUP_COVER}
            image={{path: avatar}}
            callback={upload}
          />
        </View>
        <Choice
          {...field('shcool')}
          text={school}
          placeholder="选择你的学校"
          dropMuneCallBack={() => open('SCHOOL_LIST_VIEW')}
        />
        <Choice
          {...field('chooseType')}
          text={stage?.grade}
          placeholder="请选择年级"
          dropMuneCallBack={() => openActionSheetWith(classStages.map(one => [one.text, () => choose(one)]))}
        />
        {stage && (
          <InputField
            key={choices}
            {...field('classNo', text => text.trim())}
            {...(stage.prefix
              ? {
                  inputType: InputTypes.CLASS_NUMBER,
                  keyboardType: 'numeric',
                  placeholder: '请输入你的班号(例:1608)',
                }
              : {placeholder: '请输入班级名称'})}
          />
        )}
        <InputField
          {...field('desc')}
          multiline
          maxLength={100}
          placeholder="向大家介绍你的班级吧"
          containerStyle={styles.desc}
        />
      </FormScrollView>
      <NavBar title="创建新的班级" showLeftImage showRightText rightText="完成" rightClickEvent={submit} />
      {(submitting || animating) && <LoadingOverlay />}
    </View>
  );
}

const Choice = ({dropMuneCallBack, ...props}: FormTextInputProps) => (
  <FormTextInput
    {...props}
    editable={false}
    dropMuneCallBack={() => {
      hideKeyboard();
      dropMuneCallBack?.();
    }}
  />
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  content: {gap: 16, paddingTop: NAV_BAR_HEIGHT + 28, paddingHorizontal: 30, paddingBottom: 28 + PAGE_PADDING_BOTTOM},
  cover: {flexDirection: 'row', justifyContent: 'center', marginBottom: 12},
  desc: {height: 88, backgroundColor: Colors.bgColorF4},
});
