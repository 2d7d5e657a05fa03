import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {RichTextView} from '@/app/components/RichTextView';
import {formatHtml} from '@/app/services/HtmlTextUtils';

interface FeedRichTextBodyProps {
  feedId: string;
  content?: string;
}

/** The text of an article. It re-renders only if the text changes. */
export const FeedRichTextBody = memo(({feedId, content}: FeedRichTextBodyProps) => (
  <View style={styles.body}>
    <RichTextView
      feedId={feedId}
      statFrom={{source: 'feedDetail', subSource: '', objectId: feedId}}
      content={content ? formatHtml(content) : ''}
    />
  </View>
));

const styles = StyleSheet.create({body: {marginTop: 5}});
