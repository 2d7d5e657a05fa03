import {useRef, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {CheckLabel} from '@/app/components/form/CheckLabel';
import {InputField} from '@/app/components/form/InputField';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {type SceneProps, useScene} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import {runCloudFunc} from '@/app/services/cloud';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {outcome} from '@/packages/common/outcome';
import {LoadLatest} from '../Common/LoadLatest';

const ALREADY_RECOMMENDED = 1;

/** Analytics events by kind of group: the first for every submission, the second only for one with a message. */
const events: Record<string, {event: string; code: number}[] | undefined> = {
  [SPECIAL_COLUMN]: [
    {event: '专栏推荐-点击提交', code: 60501},
    {event: '专栏推荐-有内容点击提交', code: 60601},
  ],
  [PLATE]: [
    {event: '版块推荐-点击提交', code: 70101},
    {event: '版块推荐-有内容点击提交', code: 70102},
  ],
};

type RecommendFormProps = SceneProps['RECOMMEND_FORM'];

const TITLE = '推荐语';

/**
 * Recommends an article with a message, or changes the message of an earlier recommendation. Loads the newest message
 * before editing, because another manager may have changed it.
 */
export default function RecommendFormScene(props: RecommendFormProps) {
  const {feedId = '', groupId = '', operation} = props;
  const load = () => outcome(() => runCloudFunc('wexaFetchContributeRecordStatus', {feedId, groupId}));
  return (
    <LoadLatest bar={{title: TITLE, showLeftImage: true}} load={operation === 'update' ? load : undefined}>
      {answer => <RecommendForm {...props} recommendMsg={answer?.metadata?.recommendMsg ?? props.recommendMsg} />}
    </LoadLatest>
  );
}

/** The form doesn't close itself: `fetchRecommendsWhenPostSucceed` is called after success, and closes it. */
function RecommendForm(props: RecommendFormProps) {
  const {recommendMsg: initial = '', operation, group} = props;
  const {id: sceneId} = useScene();
  const [commentToAuthor, setCommentToAuthor] = useState(false);
  // the last message that was sent: a second tap before the form closes must not send it again
  const accepted = useRef<string>(undefined);
  const {field, values, submit, submitting} = useForm<{recommend: string}>('RecommendArticleForm', {
    initial: {recommend: initial},
    async onSubmit({recommend: recommendMsg = ''}) {
      hideKeyboard();
      const [always, withMessage] = events[group?.subType ?? ''] ?? [];
      if (always) collectStatDatas(always);
      if (withMessage && recommendMsg) collectStatDatas(withMessage);
      if (recommendMsg.length > MAX_LENGTHS.recommendation) return showToast({text: '好像有点太长了啦'});
      if (accepted.current === recommendMsg) return;

      const {code, error} = await send(props, recommendMsg, commentToAuthor);
      if (code === ALREADY_RECOMMENDED) showToast({text: '已推荐此文章'});
      else if (code === 0) showToast({text: operation === 'update' ? '修改成功' : '推荐成功', type: 'success'});
      else return showToast({text: failureText(error, operation === 'update' ? '修改失败' : '推荐失败')});
      accepted.current = recommendMsg;
      props.fetchRecommendsWhenPostSucceed?.(code === ALREADY_RECOMMENDED ? undefined : recommendMsg, sceneId);
    },
  });
  useBackToClose(submitting);
  const count = (values.recommend ?? '').length;
  return (
    <View style={styles.page}>
      <FormScrollView contentContainerStyle={styles.content}>
        <View style={styles.box}>
          <InputField
            {...field('recommend')}
            multiline
            autoFocus
            placeholder="输入推荐该篇文章的理由"
            containerStyle={styles.field}
          />
          <View style={styles.foot}>
            <CheckLabel
              text="同时转发到我的动态"
              isChecked={commentToAuthor}
              onPress={() => setCommentToAuthor(!commentToAuthor)}
            />
            <Text style={styles.count}>
              <Text style={count > MAX_LENGTHS.recommendation && styles.tooLong}>{count}</Text>/
              {MAX_LENGTHS.recommendation}
            </Text>
          </View>
        </View>
        <Text style={styles.hint}>推荐语暂不支持自动保存，别搞丢了哦</Text>
      </FormScrollView>
      <NavBar
        title={TITLE}
        showLeftImage
        showRightText
        rightText={count > 0 ? '完成' : '跳过'}
        rightClickEvent={submit}
      />
      {submitting && <LoadingOverlay />}
    </View>
  );
}

/** Returns no `code` after an error, whose own code could be mistaken for `ALREADY_RECOMMENDED`. */
async function send(props: RecommendFormProps, recommendMsg: string, repostFlag: boolean) {
  const {feedId, groupId, abstUser, metadataId, statusId, operation: type} = props;
  const message = {recommendMsg, metadataId, statusId, feedId, groupId, abstUser, platform: osName, type, repostFlag};
  let error: unknown;
  const onFailed = (given: unknown) => {
    error = given;
  };
  try {
    const answer = await props.contributionIntoRecommendation?.({...message, onFailed});
    return {code: answer && ((answer as {code?: number}).code ?? 0), error};
  } catch (rejection) {
    return {error: rejection};
  }
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT + 12},
  box: {height: 150, backgroundColor: Colors.white},
  field: {flex: 1, borderWidth: 0, borderRadius: 0, backgroundColor: Colors.white},
  foot: {
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 12,
  },
  count: {fontSize: Sizes.font13, color: Colors.text96},
  tooLong: {color: Colors.red5b},
  hint: {padding: 12, fontSize: Sizes.font12, color: Colors.text96},
});
