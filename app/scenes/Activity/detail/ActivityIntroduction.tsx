import {memo, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RichTextView} from '@/app/components/RichTextView';
import {useBlockPressesOnChange} from '@/app/components/useBlockPressesOnChange';
import {Colors} from '@/app/constants/Theme';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {DeletedText} from '../../Feed/detail/DeletedText';

interface ActivityIntroductionProps {
  introHtml?: string;
  isDeleted: boolean;
  isLoading: boolean;
}

export const ActivityIntroduction = memo(({introHtml, isDeleted, isLoading}: ActivityIntroductionProps) => {
  const [hasHeight, setHasHeight] = useState(false);
  // only for the first height: each picture changes the height again when it loads
  useBlockPressesOnChange(hasHeight);
  useBlockPressesOnChange(isDeleted);
  return (
    <View style={styles.block}>
      <Divider />
      {isDeleted ? (
        <DeletedText text="抱歉，此内容已被删除" />
      ) : (
        <View
          // phones report heights such as 56.2 for 56
          onLayout={({nativeEvent: {layout}}) =>
            setHasHeight(had => had || Math.round(layout.height) > FIRST_HEIGHT + GAP)
          }
          style={styles.text}
        >
          <RichTextView
            activityType="activity"
            width={PAGE_WIDTH + 2 * OVERHANG}
            webViewHeight={FIRST_HEIGHT}
            content={introHtml ? formatHtml(introHtml) : ''}
          />
        </View>
      )}
      {isLoading && <LoadingView style={styles.loading} />}
      <Divider />
    </View>
  );
});

/** The height until the text has been measured. */
const FIRST_HEIGHT = 50;
const GAP = 6;
/** `RichTextView` has a wider margin than this page: widening it by this much on each side aligns the text. */
const OVERHANG = 5;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  text: {marginHorizontal: -OVERHANG, paddingTop: GAP},
  loading: {position: 'absolute', width: '100%', height: '100%'},
});
