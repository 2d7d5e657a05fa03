import {useState} from 'react';
import {ScrollView, StyleSheet, View} from 'react-native';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RichTextView} from '@/app/components/RichTextView';
import {Colors} from '@/app/constants/Theme';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {FeedAuthorInfo} from '../Feed/detail/FeedAuthorInfo';
import {FeedDetailHeader} from '../Feed/detail/FeedDetailHeader';
import {FeedDetailNavBar, useScrollingNavBar} from '../Feed/detail/FeedDetailNavBar';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    PUBLISH_PREVIEW: PublishPreviewProps;
  }
}

interface PublishPreviewProps {
  data: {
    /** A URL; until the picture is uploaded, a `data:` URI. */
    cover?: string;
    title?: string;
    wordCount?: number;
    /** HTML. */
    content?: string;
    feedCreator?: {id?: string; nickname?: string; avatar?: string};
    feedCreatorDetail?: object;
  };
  handlePublish?: () => void;
}

export default function PublishPreview({data, handlePublish}: PublishPreviewProps) {
  const {cover, title, wordCount = 0, content, feedCreator, feedCreatorDetail} = data;
  const [now] = useState(() => new Date());
  const {bar, scrolling} = useScrollingNavBar();
  return (
    <View style={styles.page}>
      <ScrollView bounces={false} {...scrolling} contentContainerStyle={styles.content}>
        <FeedDetailHeader
          isTopic={false}
          title={title}
          cover={cover}
          pubTime={now}
          readCount={0}
          wordCount={Math.max(0, wordCount)}
          showReadCount={false}
        />
        <FeedAuthorInfo anonymousFlag={false} creator={feedCreator} creatorDetail={feedCreatorDetail} />
        <RichTextView content={formatHtml(content)} />
      </ScrollView>
      <FeedDetailNavBar
        ref={bar}
        title="预览文章"
        totalHeight={PAGE_WIDTH - NAV_BAR_HEIGHT}
        showRightMenuFlag={false}
        showRightImage={false}
        showRightText
        rightText="发布"
        onRightPress={() => handlePublish?.()}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  content: {paddingBottom: PAGE_PADDING_BOTTOM + 20},
});
