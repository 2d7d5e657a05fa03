import {useCallback, useEffect, useMemo, useRef, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {hideGuide, showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open, pop, useScene} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {createMenus} from './createMenus';
import FeedArticleContent from './FeedArticleContent';
import FeedAuthorInfo from './FeedAuthorInfo';
import FeedDetailHeader, {coverHeight} from './FeedDetailHeader';
import {FeedDetailMenu} from './FeedDetailMenu';
import {FeedDetailNavBar} from './FeedDetailNavBar';
import {FeedDetailToolbar} from './FeedDetailToolbar';
import {FeedForwardGuide} from './FeedForwardGuide';
import FeedIncludedGroups from './FeedIncludedGroups';
import FeedStarSummary from './FeedStarSummary';
import {
  CommentInputForm,
  type CommentInputHandle,
  FeedAuditBar,
  FeedComments,
  FeedGifts,
  FeedReviews,
} from './laterSections';
import {type Missing, useFeedLoading} from './useFeedLoading';
import {useSections} from './useSections';

/** What the opener gave, over it the stored feed, the reader's rights and the actions. */
export type FeedDetailProps = SceneProps['FEED_DETAIL'];

const AUDITED = ['plate', 'interest'];
const AUTHOR_FROM = {source: 'feedDetail', subSource: 'author', objectId: ''};

/** The page of an article or a one-line post. */
export function FeedDetailView(props: FeedDetailProps) {
  const {feedId, feedType, activeUserId, privacy, title} = props;
  const scene = useScene();
  const sections = useSections(scene.isShowing);
  const [isShowMenu, setShowMenu] = useState(false);
  const [isShowForwardGuide, setShowForwardGuide] = useState(false);
  const [isShowAudit, setShowAudit] = useState(Boolean(props.groupId) && AUDITED.includes(props.groupType ?? ''));
  const commentInput = useRef<CommentInputHandle>(null);
  const commentList = useRef<{onLoadMoreDatas(): void} | null>(null);

  const loading = useFeedLoading(props, () => setShowForwardGuide(true));
  useRewardGuide(props, sections.scroll.toLike);

  const back = useCallback(() => void pop({popActionName: props.popActionName}), [props.popActionName]);
  const openComment = useCallback(
    (parent: object) => {
      if (activeUserId) commentInput.current?.handleOpenCommentInput(parent);
      else open('LOGIN_VIEW');
    },
    [activeUserId],
  );
  const openOperation = useCallback(
    (selectedItem: object, extra?: object) =>
      open('COMMENT_OPERATION', {from: 'feedDetail', onOpenComment: openComment, selectedItem, ...extra}),
    [openComment],
  );
  const forward = useForward(props);
  const menus = useMemo(() => createMenus(props), [props]);

  if (loading.missing && !props.id) {
    return <MissingFeed reason={loading.missing} title={title} reload={loading.reload} onBack={back} />;
  }

  const isTopic = feedType === 'sentence';
  const hasMenu = Boolean(activeUserId && menus.length);
  const commentActs = {feedId, title, activeUserId, like: props.like, unlike: props.unlike};
  const open_ = {onOpenComment: openComment, onOpenOperation: openOperation};
  return (
    <View style={styles.page}>
      <RefreshScrollView
        refreshDatas={loading.refresh}
        onScroll={sections.onScroll}
        onEndReached={() => commentList.current?.onLoadMoreDatas()}
        refScrollView={sections.refScrollView}
        keyboardShouldPersistTaps="never"
      >
        <FeedDetailHeader
          isTopic={isTopic}
          title={title}
          cover={props.cover}
          pubTime={props.pubTime}
          readCount={props.readCount}
          wordCount={props.wordCount}
        />
        <FeedAuthorInfo
          anonymousFlag={props.anonymousFlag}
          creator={props.creator}
          creatorDetail={props.creatorDetail}
          from={AUTHOR_FROM}
        />
        <FeedStarSummary
          feedId={feedId}
          score={props.score}
          totalScore={props.totalScore}
          reviews={props.reviews}
          starDesc={props.starDesc}
        />
        <FeedArticleContent
          isTopic={isTopic}
          isLoading={loading.isLoadingContent}
          feedId={feedId}
          active={props.active}
          content={props.content}
          tags={props.tags}
          ctrbTags={props.ctrbTags}
          articles={props.articles}
          currArticle={props.currArticle}
          nickname={props.nickname}
          anonymousFlag={props.anonymousFlag}
        />
        <View ref={sections.markers.like} />
        <FeedGifts
          feedId={feedId}
          title={title}
          abstract={props.abstract}
          likeDegree={props.likeDegree}
          activeUserInfo={props.activeUserInfo}
          activeUserDetail={props.activeUserDetail}
          activeUserId={activeUserId}
          creatorId={props.creatorId}
          giftCountDetail={props.giftCountDetail}
          likeUserCount={props.likeUserCount}
          likeUserList={props.likeUserList}
          postDeluxeLike={props.postDeluxeLike}
          fetchFeedDeluxeLikeCountDetail={props.fetchFeedDeluxeLikeCountDetail}
        />
        <FeedIncludedGroups feedId={feedId} contributeRecords={props.contributeRecords} />
        <View ref={sections.markers.review} />
        {!isTopic && (
          <FeedReviews
            {...commentActs}
            {...open_}
            showReview
            feedType={feedType}
            reviews={props.reviews}
            isCreator={props.isCreator}
            starDesc={props.starDesc}
            haveDeleteReviewPerm={props.haveDeleteReviewPerm}
            haveWriteReviewPerm={props.haveWriteReviewPerm}
            isFeedRelaGroupEditor={props.isFeedRelaGroupEditor}
            haveDeleteCommentPerm={props.haveDeleteCommentPerm}
            publishReview={props.publishReview}
            deleteReview={props.deleteReview}
            deleteComment={props.deleteComment}
          />
        )}
        <View ref={sections.markers.comment} />
        <FeedComments
          {...commentActs}
          {...open_}
          showComment
          commentCount={props.commentCount}
          feedType={feedType}
          creatorId={props.creatorId}
          nickname={props.nickname}
          isLoading={loading.isLoadingData}
          getListRef={list => {
            commentList.current = list;
          }}
        />
        <View style={isShowAudit ? styles.aboveBothBars : styles.aboveToolbar} />
      </RefreshScrollView>

      <FeedAuditBar
        isShow={isShowAudit}
        groupType={props.groupType}
        groupId={props.groupId}
        groupName={props.groupName}
        approveApply={props.approveApply}
        statusId={props.statusId}
        applyType={props.applyType}
        hideAudit={() => setShowAudit(false)}
      />
      <FeedDetailToolbar
        likeDegree={props.likeDegree}
        commentCount={props.commentCount}
        repostCount={props.repostCount}
        actualReviewCount={props.actualReviewCount}
        scrollToLike={sections.scroll.toLike}
        scrollToReview={sections.scroll.toReview}
        scrollToComment={sections.scroll.toComment}
        handleForward={forward}
      />
      {!privacy && <FeedForwardGuide isShow={isShowForwardGuide} />}
      <CommentInputForm
        ref={commentInput}
        atGuideType="feedDetail"
        hideAtGuide={privacy}
        publishComment={props.publishComment}
      />
      <FeedDetailNavBar
        ref={sections.bar}
        title={title}
        totalHeight={coverHeight(isTopic)}
        onLeftPress={back}
        showRightMenuFlag={hasMenu}
        onRightPress={hasMenu ? () => setShowMenu(true) : undefined}
      />
      <FeedDetailMenu feed={props} menus={menus} isShow={isShowMenu} onClose={() => setShowMenu(false)} />
    </View>
  );
}

/** Shows once that articles can be rewarded; its button leads to the gifts. */
function useRewardGuide({isRewardShowed, hideRewardGuide}: FeedDetailProps, scrollToGifts: () => void) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: as the page opens
  useEffect(() => {
    if (isRewardShowed) return;
    showGuidance({
      guidanceType: 'reward_rewardGuide',
      modelStyle: {height: 383, backgroundColor: Colors.trans},
      scrollToLike: () => {
        hideGuide();
        hideRewardGuide();
        scrollToGifts();
      },
    });
  }, []);
}

function useForward(props: FeedDetailProps) {
  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });
  return useCallback(() => {
    const {activeUserId, privacy, feedId, title, cover, repostCount, creatorId, nickname, ...rest} = latest.current;
    if (!activeUserId) return open('LOGIN_VIEW', {type: 'push'});
    if (privacy) return showToast({text: '私密文章不可转发'});
    if (!rest.isForwardGuideShowed) rest.hideFeedDetailForwardGuide();
    open('FORWARD_EDIT', {
      analyticeFrom: 'feedDetail',
      status: {},
      feed: {id: feedId, title, cover, repostCount},
      feedCreator: {id: creatorId, nickname},
    });
  }, []);
}

interface MissingFeedProps {
  reason: Missing;
  title?: string;
  reload: () => void;
  onBack: () => void;
}

const MissingFeed = ({reason, title, reload, onBack}: MissingFeedProps) => (
  <View style={styles.missing}>
    {reason === 'gone' ? <Text style={styles.gone}>抱歉，此文章已被删除</Text> : <LoadFailedView reload={reload} />}
    <FeedDetailNavBar
      title={title}
      titleStyle={{color: Colors.mainTextColor}}
      leftImage={undefined}
      containerStyle={{backgroundColor: Colors.white}}
      onLeftPress={onBack}
    />
  </View>
);

const TOOLBAR = 50 + StyleSheet.hairlineWidth + PAGE_PADDING_BOTTOM;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  aboveToolbar: {height: TOOLBAR},
  aboveBothBars: {height: TOOLBAR + 49},
  missing: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  gone: {marginTop: 120, textAlign: 'center', fontSize: Sizes.font15, color: Colors.text96},
});
