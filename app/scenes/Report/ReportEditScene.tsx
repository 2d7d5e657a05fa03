import {useEffect, useRef, useState} from 'react';
import {StyleSheet, Text} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {InputField} from '@/app/components/form/InputField';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {closeSceneAfterDelay, useSubmitOnce} from '@/app/components/useSubmitOnce';
import {Colors, Sizes} from '@/app/constants/Theme';
import {onBackButton} from '@/app/platform/backButton';
import {osName} from '@/app/platform/os';
import {open, useScene} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {outcome} from '@/packages/common/outcome';
import {FeedRatoutContainer, type FeedRatoutProvidedProps} from '@/packages/content/containers/FeedRatoutContainer';
import {pickReportedProps} from './pickReportedProps';
import {Label, ReportLayout} from './ReportLayout';

type ReportEditProps = SceneProps['REPORT_EDIT'];

/** The second step of a report, where the reader can add a description. */
const ReportEditScene = (props: ReportEditProps) => <FeedRatoutContainer {...props} component={ReportEditView} />;
export default ReportEditScene;

/** Milliseconds to read the toast before the page closes. */
const CLOSES_AFTER = 500;

function ReportEditView(props: ReportEditProps & FeedRatoutProvidedProps) {
  const {title, feedTitle, reason, statusId} = props;
  const description = useRef('');
  const {isSending, send} = useReporting(props);
  const scene = useScene();
  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });
  const [back] = useState(() => () => open('CHOOSE_REASON', {type: 'replace', ...pickReportedProps(latest.current)}));
  useEffect(
    () =>
      onBackButton(() => {
        if (!scene.isShowing()) return false;
        back();
        return true;
      }),
    [scene, back],
  );
  useBackToClose(isSending);
  return (
    <ReportLayout title={title} onBack={back}>
      <FormScrollView bounces={false} contentContainerStyle={styles.content}>
        {!statusId && (
          <>
            <Label text="举报作品" />
            <Text style={styles.value}>{feedTitle}</Text>
          </>
        )}
        <Label text="举报理由" />
        <Text style={styles.value}>{reason}</Text>
        <Label text="举报描述" />
        <InputField
          multiline
          placeholder="请输入举报内容"
          editCallback={text => {
            description.current = text;
          }}
          containerStyle={styles.field}
        />
        <TouchButton
          changeOpacity
          onPress={() => send(description.current)}
          buttonStyle={styles.place}
          style={styles.button}
        >
          <Text style={styles.buttonText}>确定</Text>
        </TouchButton>
      </FormScrollView>
      {isSending && <LoadingOverlay />}
    </ReportLayout>
  );
}

function useReporting({
  submitRatoutApply,
  currentUserId,
  reason,
  reasonType,
  feedTitle,
  ...props
}: ReportEditProps & FeedRatoutProvidedProps) {
  const {id} = useScene();
  return useSubmitOnce(async (description: string) => {
    const {statusId, ratoutType, feedId = '', feedOwnerId} = props;
    const sent = await outcome(submitRatoutApply, {
      platform: osName,
      statusId,
      ratoutType,
      feedId,
      title: feedTitle,
      feedOwnerId,
      type: reasonType,
      typeLabel: reason,
      applyType: 'ratout',
      reason: description,
      creatorId: currentUserId,
    });
    if (!sent.ok) return showToast({text: failureText(sent.error, '举报失败')});
    showToast({text: '已将举报信息发送至管理员', type: 'success'});
    return closeSceneAfterDelay(CLOSES_AFTER, id);
  });
}

const styles = StyleSheet.create({
  content: {paddingBottom: 30 + PAGE_PADDING_BOTTOM},
  value: {
    paddingVertical: 14,
    paddingHorizontal: 15,
    fontSize: Sizes.font15,
    lineHeight: 21,
    color: Colors.mainTextColor,
    backgroundColor: Colors.white,
  },
  field: {height: 134, marginHorizontal: 15, backgroundColor: Colors.white},
  place: {marginTop: 30, marginHorizontal: 15},
  button: {
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.mainColor,
  },
  buttonText: {fontSize: Sizes.font16, color: Colors.white},
});
