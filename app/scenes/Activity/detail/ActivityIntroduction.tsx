import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RichTextView} from '@/app/components/RichTextView';
import {Colors} from '@/app/constants/Theme';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {DeletedText} from '../../Feed/detail/DeletedText';

interface ActivityIntroductionProps {
  introHtml?: string;
  isDeleted: boolean;
  isLoading: boolean;
}

export const ActivityIntroduction = memo(({introHtml, isDeleted, isLoading}: ActivityIntroductionProps) => (
  <View style={styles.block}>
    <Divider />
    {isDeleted ? (
      <DeletedText text="抱歉，此内容已被删除" />
    ) : (
      <View style={styles.text}>
        <RichTextView
          activityType="activity"
          width={PAGE_WIDTH + 2 * OVERHANG}
          webViewHeight={50}
          content={introHtml ? formatHtml(introHtml) : ''}
        />
      </View>
    )}
    {isLoading && <LoadingView style={styles.loading} />}
    <Divider />
  </View>
));

/** `RichTextView` has a wider margin than this page: widening it by this much on each side aligns the text. */
const OVERHANG = 5;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  text: {marginHorizontal: -OVERHANG, paddingTop: 6},
  loading: {position: 'absolute', width: '100%', height: '100%'},
});
