import {useCallback, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {CommentInputForm} from '@/app/components/comment/CommentInputForm';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {hideGuide, showGuidance} from '@/app/components/overlays/DialogManager';
import {isFilled} from '@/app/components/overlays/slots';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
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
import {AUDIT_BAR, FeedAuditBar} from './FeedAuditBar';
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
import {useSections} from './useSections';

const AUDITED = ['plate', 'interest'];
const AUTHOR_FROM = {source: 'feedDetail', subSource: 'author', objectId: ''};

/** The named props of the page: a section that gets only its own isn't drawn again for the others. */
const pick = <K extends keyof FeedDetailProps>(props: FeedDetailProps, ...names: K[]) =>
  Object.fromEntries(names.map(name => [name, props[name]])) as Pick<FeedDetailProps, K>;

/** The page of an article or a one-line post. */
export function FeedDetailView(props: FeedDetailProps) {
  const {feedType, activeUserId, privacy, id} = props;
  const scene = useScene();
  const sections = useSections(scene.isShowing);
  const [textTop, setTextTop] = useState(NAV_BAR_HEIGHT);
  const [isShowMenu, setShowMenu] = useState(false);
  const [isShowForwardGuide, setShowForwardGuide] = useState(false);
  const [isShowAudit, setShowAudit] = useState(Boolean(props.groupId) && AUDITED.includes(props.groupType ?? ''));

  const loading = useFeedLoading(props, () => setShowForwardGuide(true));
  const isReadable = props.active === 1 && Boolean(props.content) && !loading.isLoadingContent;
  useRewardGuide(props, isReadable, scene.isShowing, sections.scroll.toLike);
  const back = useBack(props.popActionName, scene.isShowing);
  const forward = useForward(props, loading.reloadComments);
  const {commentInput, ...commenting} = useCommenting('feedDetail', activeUserId);
  const commentList = useRef<RefreshListViewHandle>(null);

  const isTopic = feedType === 'sentence';
  // a one-line post has no title: its text stands there
  const title = props.title || (isTopic ? props.abstract : undefined);
  if (loading.missing && !id) {
    const {missing, reload} = loading;
    return <MissingPage reason={missing} desc="抱歉，此文章已被删除" title={title} reload={reload} onBack={back} />;
  }

  const menus = createMenus(props);
  const hasMenu = Boolean(activeUserId && menus.length);
  const talk = {...commenting, ...pick(props, 'feedId', 'feedType', 'title', 'activeUserId', 'like', 'unlike')};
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
          onTextTop={setTextTop}
          {...pick(props, 'cover', 'pubTime', 'readCount', 'wordCount')}
        />
        <FeedAuthorInfo
          from={AUTHOR_FROM}
          isLoading={loading.isLoadingData || Boolean(loading.missing)}
          {...pick(props, 'anonymousFlag', 'creator', 'creatorDetail')}
        />
        <FeedStarSummary {...pick(props, 'feedId', 'score', 'totalScore', 'reviews', 'starDesc')} />
        <FeedArticleContent
          isTopic={isTopic}
          isLoading={loading.isLoadingContent}
          reload={loading.missing && loading.reload}
          {...pick(props, 'feedId', 'active', 'content', 'tags', 'ctrbTags')}
          {...pick(props, 'articles', 'currArticle', 'nickname', 'anonymousFlag')}
        />
        <View ref={sections.markers.like} />
        <FeedGiftPanel
          {...pick(props, 'feedId', 'title', 'abstract', 'creatorId', 'likeDegree', 'likeUserCount', 'likeUserList')}
          {...pick(props, 'activeUserInfo', 'activeUserDetail', 'activeUserId', 'giftCountDetail')}
          {...pick(props, 'postDeluxeLike', 'fetchFeedDeluxeLikeCountDetail')}
        />
        <FeedIncludedGroups {...pick(props, 'feedId', 'contributeRecords')} />
        <View ref={sections.markers.review} />
        {!isTopic && (
          <FeedReviewList
            {...talk}
            showReview
            {...pick(props, 'reviews', 'isCreator', 'starDesc', 'publishReview', 'deleteReview', 'deleteComment')}
            {...pick(props, 'haveWriteReviewPerm', 'haveDeleteReviewPerm', 'haveDeleteCommentPerm')}
            {...pick(props, 'isFeedRelaGroupEditor')}
          />
        )}
        <View ref={sections.markers.comment} />
        {(props.content || loading.missing !== 'failed') && (
          <FeedCommentList
            {...talk}
            load={loading.comments}
            reload={loading.reloadComments}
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
        actualReviewCount={reviewCountOf(props)}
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
        // its white signs need the cover behind them, and no text
        totalHeight={textTop - NAV_BAR_HEIGHT}
        onLeftPress={back}
        showRightMenuFlag={hasMenu}
        onRightPress={hasMenu ? () => setShowMenu(true) : undefined}
      />
      <FeedDetailMenu feed={props} menus={menus} isShow={isShowMenu} onClose={() => setShowMenu(false)} />
    </View>
  );
}

/** Reviews come after the feed, which says whether there are any. */
const reviewCountOf = ({id, reviewCount, reviews, actualReviewCount}: FeedDetailProps): number | undefined =>
  id && (reviews?.length || !reviewCount) ? actualReviewCount : undefined;

/** Shows once that articles can be rewarded, over one that can be read; its button leads to the gifts. */
function useRewardGuide(
  {isRewardShowed, hideRewardGuide}: FeedDetailProps,
  isReadable: boolean,
  isShowing: () => boolean,
  scrollToGifts: () => void,
) {
  const isSeen = useRef(isRewardShowed);
  // biome-ignore lint/correctness/useExhaustiveDependencies: as the article comes, or goes
  useEffect(() => {
    // another card, as after homework was handed in, is there only once, and a comment may have opened over the
    // article; this one can wait for the next article
    if (isSeen.current || !isReadable || !isShowing() || isFilled('guidance')) return;
    showGuidance({
      guidanceType: 'reward_rewardGuide',
      modelStyle: {height: 383, backgroundColor: Colors.trans},
      scrollToLike: () => {
        isSeen.current = true;
        hideGuide();
        hideRewardGuide();
        scrollToGifts();
      },
    });
    return () => {
      if (!isSeen.current) hideGuide();
    };
  }, [isReadable]);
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
  aboveBothBars: {height: TOOLBAR + AUDIT_BAR},
});
