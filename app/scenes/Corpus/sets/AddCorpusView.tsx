import {useEffect} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {InputField} from '@/app/components/form/InputField';
import {collapseSpaces} from '@/app/components/form/inputText';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {useKeyboardHeight} from '@/app/components/overlays/keyboard';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {popIfShowing, useScene} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import type {setHideCreateCorpusGuide} from '@/app/services/guide/guideActions';
import type {BoundActions} from '@/packages/common/Container';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import {outcome} from '@/packages/common/outcome';
import type {CorpusProvidedProps} from '@/packages/content/containers/CorpusContainer';

type AddCorpusViewProps = SceneProps['ADD_CORPUS_VIEW'] &
  Pick<CorpusProvidedProps, 'createCorpus' | 'fetchCorpusesByParentId'> &
  BoundActions<{setHideCreateCorpusGuide: typeof setHideCreateCorpusGuide}> & {isCreateCorpusShowed: boolean};

interface Fields {
  title: string;
  content: string;
}

/** Returns the message for the first invalid field. */
function faultOf({title, content}: Fields): string | undefined {
  if (!title) return '标题不能为空';
  if (!content) return '内容不能为空';
  if (title.length > 15) return '标题字数不能超过15个';
  if (content.length > 100) return '内容字数不能超过100个';
}

/** The form for a new homework set, which collects the articles on one topic. */
export function AddCorpusView(props: AddCorpusViewProps) {
  const {groupId, navBarConfig, toast, inputPayload, createCorpus, fetchCorpusesByParentId} = props;
  const {id: sceneId} = useScene();
  const keyboardHeight = useKeyboardHeight();
  useGuide(props);
  const handleSumbit = async ({title = '', content = ''}: Partial<Fields>) => {
    const fault = faultOf({title, content});
    if (fault) return showToast({text: fault});
    hideKeyboard();
    const corpusInfo = {name: title, desc: content};
    const result = await outcome(createCorpus, {type: 'group', parent: groupId, corpusInfo});
    if (!result.ok) {
      const isTaken = result.error?.code === ERROR_CODES.corpusNameTaken;
      // the list on the page below may lack the homework set with this name, so it is reloaded
      if (isTaken) outcome(fetchCorpusesByParentId, {type: 'group', parentId: groupId, pagingMode: 'pullLoad'});
      return showToast({text: isTaken ? '请勿添加重名文集' : failureText(result.error, toast.failed)});
    }
    showToast({text: toast.success, type: 'success'});
    return popIfShowing(sceneId, {refresh: {createType: 'success'}});
  };
  const {field, submit, submitting} = useForm<Fields>('ClassAddCorpusForm', {onSubmit: handleSumbit});
  useBackToClose(submitting);
  return (
    <View style={styles.page}>
      <InputField
        {...field('title', collapseSpaces)}
        placeholder={inputPayload.title}
        containerStyle={styles.title}
        inputStyle={styles.titleText}
      />
      <InputField
        {...field('content', collapseSpaces)}
        multiline
        placeholder={inputPayload.content}
        containerStyle={styles.content}
      />
      {!keyboardHeight && <Tips />}
      <NavBar showLeftImage {...navBarConfig} rightClickEvent={() => submit()} />
      {submitting && <LoadingOverlay />}
    </View>
  );
}

/** Shows a hint on the first visit. */
function useGuide({isCreateCorpusShowed, setHideCreateCorpusGuide}: AddCorpusViewProps) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => {
    if (isCreateCorpusShowed) return;
    setHideCreateCorpusGuide(true);
    showGuidance({
      guidanceType: 'noImage',
      nextText: '确定',
      guidanceText: '命题作业集发布字数限制100字 \n若发布材料命题 \n 请在文章发布后 \n在此粘贴文章链接',
    });
  }, []);
}

const TIPS = [
  '命题名称添加后不可修改',
  '可在网页版进行删除文集及修改命题描述',
  '学生通过发文时选择命题标签自动归入对应文集',
];

const Tips = () => (
  <View style={styles.tips}>
    <Text style={styles.tipsTitle}>有爱小提示</Text>
    {TIPS.map(text => (
      <Text key={text} style={styles.tip}>
        {text}
      </Text>
    ))}
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  title: {marginTop: 16, marginHorizontal: 15, backgroundColor: Colors.white},
  titleText: {fontSize: Sizes.font16},
  content: {height: 120, marginTop: 12, marginHorizontal: 15},
  tips: {
    position: 'absolute',
    left: 15,
    right: 15,
    bottom: 40 + PAGE_PADDING_BOTTOM,
    alignItems: 'center',
    gap: 4,
  },
  tipsTitle: {marginBottom: 4, fontSize: Sizes.font13, color: Colors.text75},
  tip: {textAlign: 'center', fontSize: Sizes.font12, lineHeight: 18, color: Colors.text96},
});
