import {ScrollView, StyleSheet, View} from 'react-native';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RichTextView} from '@/app/components/RichTextView';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router/sceneTable';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {
  FeedVersionDetailContainer,
  type FeedVersionDetailProvidedProps,
} from '@/packages/content/containers/FeedVersionDetailContainer';
import {FeedAuthorInfo} from '../detail/FeedAuthorInfo';
import {FeedDetailHeader} from '../detail/FeedDetailHeader';
import {FeedDetailNavBar, useScrollingNavBar} from '../detail/FeedDetailNavBar';

const FeedPreviewScene = (props: SceneProps['FEED_PREVIEW']) => (
  <FeedVersionDetailContainer {...props} component={FeedPreviewView} />
);
export default FeedPreviewScene;

interface FeedPreviewViewProps extends FeedVersionDetailProvidedProps {
  feedId: string;
  articleId: string;
}

/**
 * One version of an article, as its readers saw it. `article` comes from the store, where `FEED_EDIT_RECORD` has put
 * it; `fetchFeedArticleById` stores nothing.
 */
function FeedPreviewView(props: FeedPreviewViewProps) {
  const {feedId, articleId, article, anonymousFlag, creator, creatorDetail, fetchFeedArticleById} = props;
  const {state} = useFirstLoad(fetchFeedArticleById, {feedId, articleId});

  const {bar, scrolling} = useScrollingNavBar();
  const {title, cover, createdAt, wordCount = 0, content} = article;
  return (
    <View style={styles.page}>
      <ScrollView
        bounces={false}
        showsVerticalScrollIndicator={false}
        {...scrolling}
        contentContainerStyle={styles.content}
      >
        <FeedDetailHeader
          isTopic={false}
          title={title}
          cover={cover}
          pubTime={createdAt}
          readCount={0}
          showReadCount={false}
          wordCount={Math.max(0, wordCount)}
        />
        <FeedAuthorInfo anonymousFlag={anonymousFlag} creator={creator} creatorDetail={creatorDetail} />
        <RichTextView feedId={feedId} articleId={articleId} content={formatHtml(content || '')} />
      </ScrollView>
      {state === 'loading' && <LoadingView style={styles.loading} />}
      <FeedDetailNavBar ref={bar} title="预览文章" totalHeight={PAGE_WIDTH - NAV_BAR_HEIGHT} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  content: {paddingBottom: 20 + PAGE_PADDING_BOTTOM},
  loading: {position: 'absolute', bottom: 0, height: 120, pointerEvents: 'none'},
});
