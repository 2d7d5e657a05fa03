import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ANONYMOUS_NICK_NAME} from '@/app/constants/userTypes';
import {open} from '@/app/router';
import {transformTime} from '@/app/services/CommonUtils';
import {DeletedText} from './DeletedText';
import {FeedRichTextBody} from './FeedRichTextBody';
import {FeedTagList} from './FeedTagList';

interface FeedArticleContentProps {
  feedId: string;
  /** 1: normal, 2: text deleted, 0: whole article deleted. Missing until the article is loaded. */
  active?: number;
  isTopic?: boolean;
  content?: string;
  tags?: readonly string[];
  ctrbTags?: unknown;
  isLoading?: boolean;
  /** Set if the text couldn't be loaded. */
  reload?: () => void;
  articles?: readonly unknown[];
  currArticle?: {article?: {createdAt?: string}; creator?: {id?: string; nickname?: string}; isAuthor?: boolean};
  nickname?: string;
  anonymousFlag?: boolean;
}

export const FeedArticleContent = memo((props: FeedArticleContentProps) => {
  const {feedId, isTopic, active, isLoading, anonymousFlag} = props;
  if (isTopic) return null;
  const isKnown = active !== undefined;
  const owner = anonymousFlag ? ANONYMOUS_NICK_NAME : props.nickname;
  return (
    <View style={styles.block}>
      <Body {...props} />
      <FeedTagList feedId={feedId} tags={props.tags} ctrbTags={props.ctrbTags} containerStyle={styles.tags} />
      <LastEdit {...props} />
      {isKnown && (
        <Text style={styles.rights}>{owner ? `©本文版权归 ${owner} 所有，任何形式转载请联系作者。` : '\u00a0'}</Text>
      )}
      {isLoading && (active === 1 || !isKnown) && <LoadingView style={styles.loading} />}
    </View>
  );
});

/** Mounts the web view before the text is loaded, so that the text shows without delay. */
const Body = ({active, feedId, content, isLoading, reload}: FeedArticleContentProps) => {
  if (active === 1 && !content && !isLoading && reload) return <LoadFailedView reload={reload} />;
  if (active === 1 || active === undefined) return <FeedRichTextBody feedId={feedId} content={content} />;
  if (active === 0) return <View style={styles.waiting} />;
  return <DeletedText text="抱歉，此文章已被删除" />;
};

const LastEdit = ({feedId, articles, currArticle, anonymousFlag}: FeedArticleContentProps) => {
  const {article, creator, isAuthor} = currArticle ?? {};
  if ((articles?.length ?? 0) < 2 || !article?.createdAt) return null;
  const isUnnamed = anonymousFlag && isAuthor;
  const editor = isUnnamed ? ANONYMOUS_NICK_NAME : creator?.nickname;
  // the author is loaded later than the text
  const isComing = isAuthor && !isUnnamed && !creator?.id;
  return (
    <View style={styles.edit}>
      <Text style={styles.editText}>
        {!isComing && `文章最后由 ${editor ?? ''} 编辑于${transformTime(new Date(article.createdAt).getTime() / 1000)}`}
      </Text>
      <TouchButton changeOpacity onPress={() => open('FEED_EDIT_RECORD', {feedId})}>
        <Text style={styles.record}>查看记录</Text>
      </TouchButton>
    </View>
  );
};

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white, paddingBottom: 20},
  waiting: {height: 200},
  loading: {position: 'absolute', top: 0, height: 200, backgroundColor: Colors.white},
  tags: {marginTop: 10, marginLeft: 25, marginRight: 10},
  edit: {flexDirection: 'row', justifyContent: 'space-between', gap: 30, marginHorizontal: 25, marginTop: 10},
  editText: {flexShrink: 1, fontSize: Sizes.font12, lineHeight: 18, color: Colors.text75},
  record: {fontSize: Sizes.font12, lineHeight: 18, color: Colors.mainColor},
  rights: {marginHorizontal: 25, marginTop: 10, fontSize: Sizes.font12, lineHeight: 18, color: Colors.text75},
});
