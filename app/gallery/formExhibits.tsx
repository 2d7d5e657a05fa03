import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {FormTextInput} from '@/app/components/form/FormTextInput';
import {InputField, InputTypes} from '@/app/components/form/InputField';
import {removeSpace} from '@/app/components/form/inputText';
import {useForm} from '@/app/components/form/useForm';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';

const LONG = '放学后我们沿着河边走，风把作业本吹开，露出上周写了一半的那首诗。';

const Fields = () => (
  <View style={styles.form}>
    <InputField placeholder="取个超酷的笔名" inputType={InputTypes.NICKNAME} />
    <InputField defaultValue="13800138000" text="13800138000" showClearImg inputType={InputTypes.PHONE} />
    <InputField defaultValue="secret-word" inputType={InputTypes.PASSWORD} maxLength={16} />
    <InputField placeholder="0.00" keyboardType="numeric" inputType={InputTypes.INPUT_MONEY} maxLength={6} />
    <InputField defaultValue={LONG} />
    <InputField defaultValue={LONG} text={LONG} showClearImg multiline containerStyle={styles.lines} />
    <FormTextInput placeholder="请选择年级" editable={false} dropMuneCallBack={() => undefined} />
    <FormTextInput text={LONG} editable={false} dropMuneCallBack={() => undefined} />
  </View>
);

interface Person {
  nickname: string;
  password: string;
  inviteCode: string;
  grade: string;
}

const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));

function Form() {
  const [grade, setGrade] = useState('');
  const [sent, setSent] = useState('');
  const form = useForm<Person>('galleryForm', {
    initial: {nickname: '林小满'},
    async onSubmit(values) {
      await wait(800);
      setSent(JSON.stringify({...values, password: values.password?.length}));
    },
  });
  const choose = () =>
    open('ACTION_SHEET', {operations: ['初中', '高中'].map(text => ({text, event: () => setGrade(text)}))});
  return (
    <View style={styles.form}>
      <InputField {...form.field('nickname', removeSpace)} showClearImg placeholder="笔名" />
      <InputField {...form.field('password')} inputType={InputTypes.PASSWORD} placeholder="请输入6-16位密码" />
      <InputField {...form.field('inviteCode')} inputType={InputTypes.INVITE_CODE} placeholder="邀请码" maxLength={6} />
      <FormTextInput
        {...form.field('grade')}
        text={grade}
        editable={false}
        placeholder="请选择年级"
        dropMuneCallBack={choose}
      />
      <TouchButton changeOpacity onPress={form.submit} style={[styles.submit, form.submitting && styles.busy]}>
        <Text style={styles.submitText}>{form.submitting ? '提交中' : '提交'}</Text>
      </TouchButton>
      <Text testID="sent">{sent}</Text>
    </View>
  );
}

export const formExhibits = {fields: Fields, 'a form': Form};

const styles = StyleSheet.create({
  form: {gap: 12, paddingHorizontal: 15, paddingVertical: 15, backgroundColor: Colors.white},
  lines: {height: 88},
  submit: {
    height: 44,
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.mainColor,
  },
  busy: {backgroundColor: Colors.disableBtnBg},
  submitText: {color: Colors.white, fontSize: 16},
});
