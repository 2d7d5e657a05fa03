import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {RichTextView} from '@/app/components/RichTextView';
import {formatHtml} from '@/app/services/HtmlTextUtils';

interface FeedRichTextBodyProps {
  feedId: string;
  articleId?: string;
  content?: string;
}

/** The text of an article; drawn again only when it shows another text. */
const FeedRichTextBody = memo(({feedId, articleId, content}: FeedRichTextBodyProps) => (
  <View style={styles.body}>
    <RichTextView
      feedId={feedId}
      articleId={articleId}
      statFrom={{source: 'feedDetail', subSource: '', objectId: feedId}}
      content={content ? formatHtml(content) : ''}
    />
  </View>
));
export default FeedRichTextBody;

const styles = StyleSheet.create({body: {marginTop: 5}});
