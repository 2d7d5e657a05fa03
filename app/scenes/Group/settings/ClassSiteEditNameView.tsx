import {useState} from 'react';
import {FormTextInput} from '@/app/components/form/FormTextInput';
import {InputField} from '@/app/components/form/InputField';
import {removeSpace} from '@/app/components/form/inputText';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {classStages, nameOfClass, stageOf} from '@/app/constants/classStages';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {outcome} from '@/packages/common/outcome';
import {GroupFormLayout, plainFieldStyle} from './GroupFormLayout';
import type {GroupFormProps} from './scenes';
import {useGroupForm} from './useGroupForm';

const TAKEN = 202;

const mistakesOf = (name: string, isNumber: boolean): [boolean, string][] => [
  [!name, '班级不能为空'],
  [isNumber && name.length < 2, '班级号不能少于2位'],
  [isNumber && name.length > 5, '班级号不能超过5位'],
  [isNumber && /[^0-9]/.test(name), '班级号只能为数字'],
  [name.length > 10, '班级名称不能超过10位'],
];

/** Form for the stage and number of a class, from which its name is built. */
export default function ClassSiteEditNameView({title, groupObj, updateGroup}: GroupFormProps) {
  const {id, grade, classNo} = groupObj;
  // key of the name field: choosing a stage remounts the field, which empties it
  const [choices, setChoices] = useState(0);
  const form = useGroupForm('ClassSiteEditNameForms', {
    initial: {chooseType: grade || stageOf().grade, name: classNo ?? ''},
    mistakes: ({chooseType, name}) => mistakesOf(name, Boolean(stageOf(chooseType).prefix)),
    save({chooseType, name}) {
      const groupInfo = {name: nameOfClass(stageOf(chooseType), name), classNo: name, grade: chooseType};
      return outcome(updateGroup, {platform: osName, groupId: id!, groupInfo});
    },
    failure: error => (error?.code === TAKEN ? '该班级已经存在' : '修改信息失败'),
  });
  const {chooseType} = form.values;
  const hasNumber = Boolean(stageOf(chooseType).prefix);

  function chooseStage() {
    hideKeyboard();
    const choose = (stage: string) => {
      form.change({chooseType: stage, name: ''});
      setChoices(choices + 1);
    };
    openActionSheetWith(classStages.map(stage => [stage.text, () => choose(stage.grade)] as const));
  }
  return (
    <GroupFormLayout title={title} form={form}>
      <FormTextInput
        {...form.field('chooseType')}
        text={chooseType}
        editable={false}
        containerStyle={plainFieldStyle}
        placeholder="请选择年级"
        dropMuneCallBack={chooseStage}
      />
      <InputField
        key={choices}
        {...form.field('name', hasNumber ? removeSpace : text => text.trim())}
        showClearImg
        containerStyle={plainFieldStyle}
        placeholder={hasNumber ? '请输入你的班号(例:1608)' : '请输入班级名称'}
        keyboardType={hasNumber ? 'numeric' : 'default'}
      />
    </GroupFormLayout>
  );
}
