import {useCallback, useEffect, useRef, useState} from 'react';
import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {parseTimeForMsg} from '@/app/services/times';
import type {ApplyStatus} from '@/packages/common/contract/feedShapes';
import {outcome} from '@/packages/common/outcome';
import {SegmentLine} from './NoticeCell';
import {ReportApi} from './ReportApi';

type Status = ApplyStatus | 'none';

const labels: {[status in Status]?: {text: string; color: string}} = {
  approving: {text: '待处理', color: Colors.Kermes},
  approved: {text: '已处理', color: Colors.textB4},
  rejected: {text: '已忽略', color: Colors.textB4},
};

/** A reported article, for the editors who can act on it. */
export default function ReportDetailView({notifyLink = [], createdAt, reportId}: SceneProps['REPORT_DETAIL']) {
  const {status, animating, handle} = useReport(reportId);
  const label = labels[status];
  return (
    <View style={styles.page}>
      <ScrollView style={styles.content}>
        <View style={styles.report}>
          <Text style={styles.time}>{parseTimeForMsg(createdAt)}</Text>
          <SegmentLine segments={notifyLink} />
          <View style={styles.status}>
            <Text style={[styles.label, label && {color: label.color}]}>{label?.text}</Text>
            {status === 'approving' && (
              <View style={styles.buttons}>
                <TouchButton changeOpacity onPress={() => handle('approved')} style={styles.button}>
                  <Text style={[styles.label, styles.done]}>标记处理</Text>
                </TouchButton>
                <TouchButton changeOpacity onPress={() => handle('rejected')} style={styles.button}>
                  <Text style={[styles.label, styles.ignored]}>忽略举报</Text>
                </TouchButton>
              </View>
            )}
          </View>
        </View>
        <Divider />
      </ScrollView>
      <NavBar showLeftImage title="举报详情" />
      {animating && <LoadingOverlay style={styles.loading} />}
    </View>
  );
}

function useReport(reportId: string) {
  const [status, setStatus] = useState<Status>('none');
  const [animating, setAnimating] = useState(true);
  const isBusy = useRef(true);

  const end = useCallback(() => {
    isBusy.current = false;
    setAnimating(false);
  }, []);

  useEffect(() => {
    outcome(ReportApi.getReportStatus, {reportId}).then(loaded => {
      if (loaded.ok) setStatus(loaded.value.applyStatus);
      else console.debug('getReportStatus error is ', loaded.error?.code);
      end();
    });
  }, [reportId, end]);

  async function handle(decision: 'approved' | 'rejected') {
    // a second press would send the decision twice, or its opposite
    if (isBusy.current) return;
    isBusy.current = true;
    setAnimating(true);
    const {ok} = await outcome(ReportApi.ApproveReport, {status: decision, statusId: reportId});
    if (ok) setStatus(decision);
    end();
  }
  return {status, animating, handle};
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {flex: 1, marginTop: NAV_BAR_HEIGHT},
  report: {paddingHorizontal: 15, paddingTop: 14, paddingBottom: 12, backgroundColor: Colors.white},
  time: {marginBottom: 6, fontSize: Sizes.font12, color: Colors.text96},
  status: {minHeight: 30, marginTop: 8, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  label: {fontSize: Sizes.font14},
  buttons: {flexDirection: 'row', gap: 20},
  button: {minHeight: 30, justifyContent: 'center'},
  done: {color: Colors.text81f0},
  ignored: {color: Colors.text60},
  // lets taps through, so that the user can still go back
  loading: {backgroundColor: Colors.trans, pointerEvents: 'none'},
});
