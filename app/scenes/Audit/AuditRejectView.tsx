import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {InputField} from '@/app/components/form/InputField';
import {collapseSpaces} from '@/app/components/form/inputText';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {type SceneProps, useScene} from '@/app/router';
import type {ApplyResult} from '@/packages/common/contract/applies';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {outcome} from '@/packages/common/outcome';
import {getPlatePlaceHolder} from './rejectReasons';

export default function AuditRejectView(props: SceneProps['AUDIT_REJECT']) {
  const {
    applyType,
    statusId = '',
    groupType,
    rejectContributeAction,
    rejectSuccessCallback,
    rejectFailedCallback,
  } = props;
  const {id: sceneId, isShowing} = useScene();
  const [text, setText] = useState('');
  const {field, submit, submitting} = useForm<{remark: string}>('auditRejectForm', {onSubmit: handleSubmitChange});
  useBackToClose(submitting);

  /** Returns true if the page is closing. */
  async function handleSubmitChange({remark = ''}: {remark?: string}) {
    hideKeyboard();
    if (remark.length > MAX_LENGTHS.rejection) return showToast({text: '超过字数限制，请重新提交'});
    if (!rejectContributeAction) return;
    let answer: ApplyResult | undefined;
    const result = await outcome(rejectContributeAction, {
      platform: osName,
      operType: 'REJECT',
      applyType,
      statusId,
      remark,
      onSuccess: (given: ApplyResult) => {
        answer = given;
      },
    });
    if (!answer) {
      rejectFailedCallback?.();
      return showToast({text: failureText(!result.ok && result.error, '请求失败')});
    }
    if (answer.code === 0) showToast({text: '拒绝成功', type: 'success'});
    else showToast({text: answer.msg || '拒绝失败'});
    rejectSuccessCallback?.(answer, sceneId);
    return !isShowing();
  }

  const choose = (defaultReason: string) => setText(defaultReason);
  return (
    <View style={styles.page}>
      <FormScrollView contentContainerStyle={styles.content}>
        <View style={styles.box}>
          <InputField
            {...field('remark', collapseSpaces)}
            // the field shows `text`, so that a tap on a suggested reason can replace what the user has typed
            tagInput
            defaultValue={text}
            editCallback={setText}
            autoFocus
            multiline
            placeholder="说点安慰的话吧"
            containerStyle={styles.field}
          />
          <RemarkCounter count={text.length} />
        </View>
        <Text style={styles.hint}>给你准备了一些参考的话</Text>
        {getPlatePlaceHolder(groupType).map(reason => (
          <TouchButton key={reason} changeOpacity onPress={() => choose(reason)} style={styles.reason}>
            <Text style={styles.reasonText}>{reason}</Text>
          </TouchButton>
        ))}
      </FormScrollView>
      <NavBar
        title="拒绝理由"
        showLeftImage
        showRightText
        rightText={text ? '提交' : '跳过'}
        rightClickEvent={submit}
      />
      {submitting && <LoadingOverlay />}
    </View>
  );
}

const RemarkCounter = ({count}: {count: number}) => (
  <Text
    style={[styles.count, count > MAX_LENGTHS.rejection && styles.tooLong]}
  >{`${count}/${MAX_LENGTHS.rejection}`}</Text>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT + 12, paddingBottom: 20 + PAGE_PADDING_BOTTOM},
  box: {paddingBottom: 10, backgroundColor: Colors.white},
  field: {height: 130, borderWidth: 0, backgroundColor: Colors.white},
  count: {paddingRight: 15, textAlign: 'right', fontSize: Sizes.font12, color: Colors.text96},
  tooLong: {color: Colors.red5b},
  hint: {paddingHorizontal: 15, paddingTop: 16, paddingBottom: 10, fontSize: Sizes.font13, color: Colors.text75},
  reason: {
    paddingHorizontal: 15,
    paddingVertical: 13,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.BrColor,
    backgroundColor: Colors.white,
  },
  reasonText: {fontSize: Sizes.font14, lineHeight: 21, color: Colors.mainTextColor},
});
