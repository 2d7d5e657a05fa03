import {StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open, popIfShowing} from '@/app/router';
import type {ApplyResult} from '@/packages/common/contract/applies';
import type {FeedDetailProps} from './feedDetailProps';

interface FeedAuditBarProps
  extends Pick<
    FeedDetailProps,
    'groupType' | 'groupName' | 'statusId' | 'applyType' | 'approveApply' | 'onDecidedElsewhere'
  > {
  isShow: boolean;
  hideAudit: () => void;
}

const KINDS: Record<string, string | undefined> = {[PLATE]: '[版块]', [SPECIAL_COLUMN]: '[专栏]'};

/** Approves or rejects an article that was submitted to a group. Shown above the toolbar. */
export function FeedAuditBar(props: FeedAuditBarProps) {
  const {isShow, hideAudit, groupType = '', groupName = '', statusId = '', applyType, approveApply} = props;
  if (!isShow) return null;

  /** Any response closes the bar: with an error code, the contribution was decided or withdrawn elsewhere. */
  const finish = ({code, msg}: Partial<ApplyResult> = {}) => {
    if (code === 0) showToast({text: '审核成功', type: 'success'});
    else {
      showToast({text: msg || '请求失败'});
      props.onDecidedElsewhere?.();
    }
    hideAudit();
  };
  const asked = {statusId, groupType, applyType} as Omit<Parameters<typeof approveApply>[0], 'operType'>;

  const pass = (button: TouchButtonHandle) => {
    button.handleLoading(true, {color: Colors.white});
    approveApply({
      ...asked,
      operType: 'APPROVE',
      onSuccess: finish,
      onFailed: error => {
        button.handleLoading(false);
        showToast({text: failureText(error, '请求失败')});
        props.onDecidedElsewhere?.();
      },
    });
  };
  const reject = () =>
    open('AUDIT_REJECT', {
      ...asked,
      rejectContributeAction: approveApply,
      rejectSuccessCallback: (answer, sceneId) => {
        popIfShowing(sceneId);
        finish(answer);
      },
      rejectFailedCallback: props.onDecidedElsewhere,
    });
  return (
    <View style={styles.bar}>
      <Text numberOfLines={2} style={styles.name}>
        {`${KINDS[groupType] ?? ''}${groupName}(待审核)`}
      </Text>
      <TouchButton changeOpacity onPress={reject} style={styles.button}>
        <Text style={styles.text}>拒绝</Text>
      </TouchButton>
      <TouchButton changeOpacity onPress={pass} style={[styles.button, styles.filled]}>
        <Text style={[styles.text, styles.onFilled]}>通过</Text>
      </TouchButton>
    </View>
  );
}

export const AUDIT_BAR_HEIGHT = 49;

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 50 + StyleSheet.hairlineWidth + PAGE_PADDING_BOTTOM,
    height: AUDIT_BAR_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 15,
    backgroundColor: Colors.white,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: Colors.BrColor,
  },
  name: {flex: 1, fontSize: Sizes.font14, lineHeight: 18, color: Colors.mainTextColor},
  button: {
    width: 64,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: Colors.mainColor,
    borderRadius: 2,
  },
  filled: {backgroundColor: Colors.mainColor},
  text: {fontSize: Sizes.font14, color: Colors.mainColor},
  onFilled: {color: Colors.white},
});
