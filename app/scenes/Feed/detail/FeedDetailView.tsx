import {useCallback, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {CommentInputForm} from '@/app/components/comment/CommentInputForm';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {useWhenShowing} from '@/app/components/useOnReturn';
import {Colors} from '@/app/constants/Theme';
import {open, useScene} from '@/app/router';
import {FeedCommentList} from '../../Comment/FeedCommentList';
import {useCommenting} from '../../Comment/useCommenting';
import {MissingPage} from '../../Common/MissingPage';
import {useBack} from '../../Common/useBack';
import {FeedReviewList} from '../../Review/FeedReviewList';
import {FeedGiftPanel} from '../gifts/FeedGiftPanel';
import {createMenus} from './createMenus';
import {FeedArticleContent} from './FeedArticleContent';
import {AUDIT_BAR_HEIGHT, FeedAuditBar} from './FeedAuditBar';
import {FeedAuthorInfo} from './FeedAuthorInfo';
import {FeedDetailHeader} from './FeedDetailHeader';
import {FeedDetailMenu} from './FeedDetailMenu';
import {FeedDetailNavBar} from './FeedDetailNavBar';
import {FeedDetailToolbar} from './FeedDetailToolbar';
import {FeedForwardGuide} from './FeedForwardGuide';
import {FeedIncludedGroups} from './FeedIncludedGroups';
import {FeedStarSummary} from './FeedStarSummary';
import type {FeedDetailProps} from './feedDetailProps';
import {useFeedLoading} from './useFeedLoading';
import {PARTS_LOADING} from './useFeedParts';
import {useRewardGuide} from './useRewardGuide';
import {useSectionScrolling} from './useSectionScrolling';

const AUDITED = ['plate', 'interest'];
const AUTHOR_FROM = {source: 'feedDetail', subSource: 'author', objectId: ''};

/** Selects props of the page, so that a memoized section re-renders only if its own props change. */
const pick = <K extends keyof FeedDetailProps>(props: FeedDetailProps, ...names: K[]) =>
  Object.fromEntries(names.map(name => [name, props[name]])) as Pick<FeedDetailProps, K>;

/** Replaces this page by the activity's page if the loaded article is an activity's announcement. */
function useAnnouncement({category, relatedActivityId, feedId, from}: FeedDetailProps) {
  const whenShowing = useWhenShowing();
  const isActivity = category === 'activityFeed' && Boolean(relatedActivityId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the category is loaded
  useEffect(() => {
    if (isActivity) whenShowing(() => open('FEED_DETAIL', {feedId, from, type: 'replace'}));
  }, [isActivity]);
}

/** The page of an article or a one-line post. */
export function FeedDetailView(props: FeedDetailProps) {
  const {feedType, activeUserId, privacy, id} = props;
  const scene = useScene();
  const sections = useSectionScrolling(scene.isShowing);
  const [textTop, setTextTop] = useState(NAV_BAR_HEIGHT);
  const [isShowMenu, setShowMenu] = useState(false);
  const [isShowForwardGuide, setShowForwardGuide] = useState(false);
  const [isShowAudit, setShowAudit] = useState(Boolean(props.groupId) && AUDITED.includes(props.groupType ?? ''));

  const loading = useFeedLoading(props, () => setShowForwardGuide(true));
  const isReadable = props.active === 1 && Boolean(props.content) && !loading.isLoadingContent;
  useRewardGuide(props, isReadable, scene.isShowing, sections.scroll.toLike);
  useAnnouncement(props);
  const back = useBack(props.popActionName, scene.isShowing);
  const forward = useForward(props, loading.reloadComments);
  const {commentInput, ...commenting} = useCommenting('feedDetail', activeUserId);
  const deleteReview = useDeleteReview(props.deleteReview, loading.recount);
  const commentList = useRef<RefreshListViewHandle>(null);

  const isTopic = feedType === 'sentence';
  // a one-line post has no title: its text is shown instead
  const title = props.title || (isTopic ? props.abstract : undefined);
  const {missing, reload} = loading;
  if (missing && !id) {
    return <MissingPage reason={missing} desc="抱歉，此文章已被删除" title={title} reload={reload} onBack={back} />;
  }

  // the text's section shows that loading failed, so the other sections don't need to
  const isTextMissing = missing === 'failed' && !isTopic && props.active === 1 && !props.content;
  const parts = isTextMissing ? PARTS_LOADING : loading.parts;
  const menus = createMenus(props, {reviews: parts.reviews === 'ready', favourites: loading.isWhole});
  const hasMenu = Boolean(activeUserId && menus.length);
  const commentProps = {...commenting, ...pick(props, 'feedId', 'feedType', 'title', 'activeUserId', 'like', 'unlike')};
  return (
    <View style={styles.page}>
      <RefreshScrollView
        refreshDatas={loading.refresh}
        onScroll={sections.onScroll}
        {...sections.following}
        onEndReached={() => commentList.current?.onLoadMoreDatas()}
        refScrollView={sections.refScrollView}
        keyboardShouldPersistTaps="never"
      >
        <View ref={sections.markers.top} />
        <FeedDetailHeader
          isTopic={isTopic}
          title={title}
          onTextTop={setTextTop}
          {...pick(props, 'cover', 'pubTime', 'readCount', 'wordCount')}
        />
        <FeedAuthorInfo
          from={AUTHOR_FROM}
          isLoading={loading.isLoadingData || Boolean(missing)}
          {...pick(props, 'anonymousFlag', 'creator', 'creatorDetail')}
        />
        <FeedStarSummary {...pick(props, 'feedId', 'score', 'totalScore', 'reviews', 'starDesc')} />
        <FeedArticleContent
          isTopic={isTopic}
          isLoading={loading.isLoadingContent}
          reload={missing && reload}
          {...pick(props, 'feedId', 'active', 'content', 'tags', 'ctrbTags')}
          {...pick(props, 'articles', 'currArticle', 'nickname', 'anonymousFlag')}
        />
        <View ref={sections.markers.like} />
        <FeedGiftPanel
          load={parts.gifts}
          reload={reload}
          {...pick(props, 'feedId', 'title', 'abstract', 'creatorId', 'likeDegree', 'likeUserCount', 'likeUserList')}
          {...pick(props, 'activeUserInfo', 'activeUserDetail', 'activeUserId', 'giftCountDetail')}
          {...pick(props, 'postDeluxeLike', 'fetchFeedDeluxeLikeCountDetail')}
        />
        <FeedIncludedGroups load={parts.groups} reload={reload} {...pick(props, 'feedId', 'contributeRecords')} />
        <View ref={sections.markers.review} />
        {!isTopic && (
          <FeedReviewList
            {...commentProps}
            showReview
            load={parts.reviews}
            reload={reload}
            {...pick(props, 'reviews', 'isCreator', 'starDesc', 'publishReview', 'deleteComment')}
            {...pick(props, 'haveWriteReviewPerm', 'haveDeleteReviewPerm', 'haveDeleteCommentPerm')}
            {...pick(props, 'isFeedRelaGroupEditor', 'reviewCount')}
            deleteReview={deleteReview}
          />
        )}
        <View ref={sections.markers.comment} />
        {!isTextMissing && (
          <FeedCommentList
            {...commentProps}
            load={loading.comments}
            reload={reload}
            list={commentList}
            {...pick(props, 'commentCount', 'creatorId', 'nickname', 'anonymousFlag', 'privacy')}
          />
        )}
        <View style={isShowAudit ? styles.aboveBothBars : styles.aboveToolbar} />
      </RefreshScrollView>

      <FeedAuditBar
        isShow={isShowAudit}
        hideAudit={() => setShowAudit(false)}
        {...pick(props, 'groupType', 'groupName', 'approveApply', 'statusId', 'applyType', 'onDecidedElsewhere')}
      />
      <FeedDetailToolbar
        scrollToLike={sections.scroll.toLike}
        scrollToReview={sections.scroll.toReview}
        scrollToComment={sections.scroll.toComment}
        handleForward={forward}
        actualReviewCount={reviewCountOf(props, parts.reviews === 'ready')}
        {...pick(props, 'likeDegree', 'commentCount', 'repostCount')}
      />
      {!privacy && <FeedForwardGuide isShow={isShowForwardGuide && isReadable && !isShowAudit} />}
      <CommentInputForm
        ref={commentInput}
        atGuideType="feedDetail"
        hideAtGuide={privacy}
        publishComment={props.publishComment}
      />
      <FeedDetailNavBar
        ref={sections.bar}
        title={title}
        // the bar's white icons are visible on the cover, but not on the text
        totalHeight={textTop - NAV_BAR_HEIGHT}
        onLeftPress={back}
        showRightMenuFlag={hasMenu}
        onRightPress={hasMenu ? () => setShowMenu(true) : undefined}
      />
      <FeedDetailMenu feed={props} menus={menus} isShow={isShowMenu} onClose={() => setShowMenu(false)} />
    </View>
  );
}

/** Returns undefined until the reviews are loaded. If `reviewCount` is 0, there is nothing to wait for. */
const reviewCountOf = (
  {id, reviewCount, reviews, actualReviewCount}: FeedDetailProps,
  isKnown: boolean,
): number | undefined => (id && (isKnown || reviews?.length || !reviewCount) ? actualReviewCount : undefined);

/** Deleting a review also deletes its comments, so the article's comment count is loaded again. */
function useDeleteReview(operation: FeedDetailProps['deleteReview'], recount: () => void) {
  return useCallback(
    (params: Parameters<typeof operation>[0]) =>
      operation({
        ...params,
        onSuccess: answer => {
          params.onSuccess?.(answer);
          recount();
        },
      }),
    [operation, recount],
  );
}

function useForward(props: FeedDetailProps, reloadComments: () => void) {
  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });
  return useCallback(() => {
    const {activeUserId, privacy, feedId, title, cover, repostCount, anonymousFlag, ...rest} = latest.current;
    if (!activeUserId) return open('LOGIN_VIEW', {type: 'push'});
    if (privacy) return showToast({text: '私密文章不可转发'});
    if (!rest.isForwardGuideShowed) rest.hideFeedDetailForwardGuide();
    open('FORWARD_EDIT', {
      analyticeFrom: 'feedDetail',
      status: {},
      feed: {id: feedId, title, cover, repostCount, anonymousFlag},
      feedCreator: {id: rest.creatorId, nickname: rest.nickname},
      forwardCallback: isComment => isComment && reloadComments(),
    });
  }, [reloadComments]);
}

const TOOLBAR = 50 + StyleSheet.hairlineWidth + PAGE_PADDING_BOTTOM;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  aboveToolbar: {height: TOOLBAR},
  aboveBothBars: {height: TOOLBAR + AUDIT_BAR_HEIGHT},
});
