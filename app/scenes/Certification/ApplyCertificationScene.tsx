import {useEffect, useRef, useState} from 'react';
import {StyleSheet, Text, TextInput, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {noOutline} from '@/app/components/form/fieldStyles';
import {useForm} from '@/app/components/form/useForm';
import {ReloadLink} from '@/app/components/lists/ReloadLink';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import type {ActionSheetHandle} from '@/app/components/menus/actionSheet';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {ImageSheet} from '@/app/components/pictures/ImageSheet';
import {useMounted} from '@/app/components/useMounted';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {pop, popIfShowing, type SceneProps, useScene} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import type {InjectedViewProps} from '@/packages/common/Container';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {outcome} from '@/packages/common/outcome';
import type {RootState} from '@/packages/common/state';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {getTeacherIdentifyInfo} from '@/packages/user/selectors/belongings';
import {errorMessage} from '../Account/errorMessage';
import {PaperGrid} from './PaperGrid';
import {MOST_PAPERS, type Paper, paperFromImage, paperFromUrl, uploadPapers} from './papers';

type Own = SceneProps['APPLY_CERTIFICATION'];

const injectedProps = {data: (state: RootState, {userId}: Own) => getTeacherIdentifyInfo(state, userId)};

const ApplyCertificationScene = (props: Own) => (
  <ActiveUserContainer component={ApplyCertification} injectedProps={injectedProps} {...props} />
);
export default ApplyCertificationScene;

interface Application {
  desc: string;
  papers: Paper[];
}

const RULES = [
  '1、证明身份的图片可以是教师资格证、工作证、校园卡等可证明是教师身份的文件。',
  '2、申请说明可简单阐述学校信息，班级信息，真实姓名等等。',
  '3、如果是帮他人申请，可直接填写申请说明，阐述教师真实身份即可。',
  '4、提交成功了，后台将会在1-3个工作日内完成审核。',
  '5、申请说明和证明身份的图片至少添加一项。',
];

const report = (event: string) => collectStatDatas({event: `认证申请页面-${event}`});

function ApplyCertification(props: ActiveUserProvidedProps & InjectedViewProps<typeof injectedProps> & Own) {
  const {userId, data, fetchTeacherIdentifyInfo, submitTeacherIdentifyInfo} = props;
  const {id: sceneId} = useScene();
  const imageSheet = useRef<ActionSheetHandle>(null);
  const isMounted = useMounted();
  const [isKnown] = useState(data.imageList !== undefined);
  const last = useFirstLoad(fetchTeacherIdentifyInfo, {userId}, answer => {
    // the user may have added pictures before his last application loaded: keep both, but if there are too many, drop
    // the oldest
    const earlier = (answer?.data?.imageList ?? []).map(paperFromUrl);
    if (!isKnown && values.papers) change({papers: [...earlier, ...values.papers].slice(-MOST_PAPERS)});
  });

  // fields that the user hasn't edited show the last application, which may load later than the page
  const fill = ({desc = data.desc ?? '', papers = (data.imageList ?? []).map(paperFromUrl)}: Partial<Application>) => ({
    desc,
    papers,
  });
  const {values, change, submit, submitting} = useForm<Application>('ApplyCertification', {
    async onSubmit(touched) {
      // without the last application, fields that the user hasn't edited would be submitted empty
      if (last.state === 'failed' && !(touched.desc && touched.papers)) return showToast({text: '网络错误'});
      const {desc, papers} = fill(touched);
      if (!desc && !papers.length) return showToast({text: '请完善认证信息'});
      hideKeyboard();
      // marks both fields as edited: if the last application loads now, it must not change what is submitted
      change({desc, papers});
      const imageList = await uploadPapers(papers, latest => isMounted() && change({papers: latest})).catch(
        () => undefined,
      );
      if (!isMounted()) return;
      if (!imageList) return showToast({text: '提交失败'});
      const result = await outcome(submitTeacherIdentifyInfo, {userId, desc, imageList});
      if (!isMounted()) return;
      if (!result.ok) return showToast({text: errorMessage(result.error) || '提交失败'});
      showToast({text: '提交成功，请耐心等待审核', type: 'success'});
      return popIfShowing(sceneId);
    },
  });
  const {desc, papers} = fill(values);
  const shown = useRef(papers);
  shown.current = papers;

  const [isWaiting, setWaiting] = useState(false);
  useBackToClose(submitting || isWaiting);
  const isLoading = last.state === 'loading';
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the last application has loaded
  useEffect(() => {
    if (!isWaiting || isLoading) return;
    setWaiting(false);
    submit();
  }, [isWaiting, isLoading]);

  const press = () => {
    report('点击提交按钮');
    // wait for the last application, because it fills the fields that the user hasn't edited
    if (isLoading) setWaiting(true);
    else submit();
  };
  const leave = () => {
    report('点击返回按钮');
    pop();
  };
  return (
    <View style={styles.page}>
      <FormScrollView bounces={false} contentContainerStyle={styles.content}>
        {last.state === 'failed' && <ReloadLink reload={last.reload} />}
        <TextInput
          multiline
          value={desc}
          maxLength={MAX_LENGTHS.certification}
          placeholder="请输入申请说明"
          placeholderTextColor={Colors.textB4}
          selectionColor={Colors.mainColor}
          underlineColorAndroid="transparent"
          onChangeText={typed => change({desc: typed})}
          style={styles.input}
        />
        <PaperGrid
          papers={papers}
          onAdd={() => imageSheet.current?.actionSheet.show()}
          onRemove={removed => change({papers: papers.filter(paper => paper !== removed)})}
        />
        <View style={styles.rules}>
          <Text style={styles.title}>申请规则</Text>
          {RULES.map(rule => (
            <Text key={rule} style={styles.rule}>
              {rule}
            </Text>
          ))}
        </View>
      </FormScrollView>
      <NavBar
        title="申请认证教师"
        showLeftImage
        leftClickEvent={leave}
        showRightText
        rightText="提交"
        rightClickEvent={press}
      />
      <ImageSheet
        ref={imageSheet}
        isCrop="false"
        callback={image => change({papers: [...shown.current, paperFromImage(image)].slice(-MOST_PAPERS)})}
      />
      {(submitting || isWaiting) && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT + 12, paddingBottom: 30 + PAGE_PADDING_BOTTOM},
  input: {
    height: 150,
    padding: 15,
    fontSize: Sizes.font15,
    lineHeight: 22,
    textAlignVertical: 'top',
    color: Colors.mainTextColor,
    backgroundColor: Colors.white,
    ...noOutline,
  },
  rules: {padding: 15, gap: 8},
  title: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  rule: {fontSize: Sizes.font13, lineHeight: 20, color: Colors.text75},
});
