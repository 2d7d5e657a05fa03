import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Icon201ArrowMore} from '@/app/img';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import type {ArticleReportForm} from '@/packages/common/contract/applies';
import {pickReportedProps} from './pickReportedProps';
import {Label, ReportLayout} from './ReportLayout';

const REASONS: [reason: string, reasonType: ArticleReportForm['type']][] = [
  ['文章抄袭或侵权', 'plagiarism'],
  ['不规范转载', 'reprinted'],
  ['广告或者垃圾内容', 'ad'],
  ['色情淫秽内容', 'nasty'],
  ['违反法律法规', 'illegal'],
  ['政治敏感内容', 'sensitive'],
  ['文章重复', 'repeat'],
  ['其他', 'other'],
];

/** The first step of a report. The second one replaces this page. */
export default function ChooseReasonScene(props: SceneProps['CHOOSE_REASON']) {
  const choose = (reason: string, reasonType: ArticleReportForm['type']) =>
    open('REPORT_EDIT', {type: 'replace', ...pickReportedProps(props), reason, reasonType});
  return (
    <ReportLayout title={props.title}>
      <ScrollView bounces={false} contentContainerStyle={styles.content}>
        <Label text="选择举报理由" />
        {REASONS.map(([reason, type], index) => (
          <View key={type} style={styles.block}>
            {index > 0 && <RightDivider />}
            <TouchButton changeUnderlayColor onPress={() => choose(reason, type)} style={styles.row}>
              <Text style={styles.reason}>{reason}</Text>
              <Image source={Icon201ArrowMore} />
            </TouchButton>
          </View>
        ))}
      </ScrollView>
    </ReportLayout>
  );
}

const styles = StyleSheet.create({
  content: {paddingBottom: 20 + PAGE_PADDING_BOTTOM},
  block: {backgroundColor: Colors.white},
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
  },
  reason: {fontSize: Sizes.font15, color: Colors.mainTextColor},
});
