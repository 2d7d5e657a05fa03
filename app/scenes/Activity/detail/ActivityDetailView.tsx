import {useCallback, useMemo, useRef, useState} from 'react';
import {Image, type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet, Text, View} from 'react-native';
import {CommentInputForm} from '@/app/components/comment/CommentInputForm';
import {Divider} from '@/app/components/Divider';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {useBlockPressesOnChange} from '@/app/components/useBlockPressesOnChange';
import {useBlockPressesOnResize} from '@/app/components/useBlockPressesOnResize';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ActivitySquare} from '@/app/img';
import {open, useScene} from '@/app/router';
import type {RawActivity} from '@/packages/common/contract/groupShapes';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {useCommenting} from '../../Comment/useCommenting';
import {MissingPage} from '../../Common/MissingPage';
import {useBack} from '../../Common/useBack';
import {ActivityMenu} from '../menu/ActivityMenu';
import {menusFor} from '../menu/ActivityMenus';
import {openActivitySquare} from '../openActivitySquare';
import {ActivityBottomBar} from './ActivityBottomBar';
import {ActivityCommentList} from './ActivityCommentList';
import {ActivityContributeInfo} from './ActivityContributeInfo';
import {ActivityCoverHeader} from './ActivityCoverHeader';
import {ActivityFacts} from './ActivityFacts';
import {ActivityIntroduction} from './ActivityIntroduction';
import {ActivityJudgesView} from './ActivityJudgesView';
import {ActivityNavBar, type ActivityNavBarHandle} from './ActivityNavBar';
import type {ActivityDetail, ActivityDetailProps} from './activityDetailProps';
import {useActivityLoading} from './useActivityLoading';
import {useContributing} from './useContributing';

/** The page of an activity: a writing contest, or one in which users take part by commenting. */
export function ActivityDetailView(props: ActivityDetailProps) {
  const {groupId = '', activeUserId, popActionName, isGroupOwner, isSysAdmin} = props;
  const {isShowing} = useScene();
  const loading = useActivityLoading(props);
  const {activity, comments, reloadComments} = loading;
  const {relatedFeed: feed, creator, activityType, name = ''} = activity;
  const isKnown = Boolean(activity.groupId);

  const bar = useRef<ActivityNavBarHandle>(null);
  const commentList = useRef<RefreshListViewHandle | null>(null);
  const [isShowMenu, setShowMenu] = useState(false);
  const deletion = useDeletion();
  const back = useBack(popActionName, isShowing);
  const {commentInput, onOpenComment, onOpenOperation} = useCommenting('activityDetail', activeUserId);
  const contribute = useContributing(props, activity);
  useBlockPressesOnChange(isKnown);
  const blockPressesOnResize = useBlockPressesOnResize();
  const leaveMessage = useCallback(() => {
    if (!feed?.id || !creator?.id) return;
    onOpenComment({showRepost: true, type: 'feed', id: feed.id, replyTo: creator.id, replyToName: creator.nickname});
  }, [feed?.id, creator?.id, creator?.nickname, onOpenComment]);

  const {scroll, getListRef} = useMemo(
    () => ({
      scroll: ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) =>
        bar.current?.follow(nativeEvent.contentOffset.y),
      getListRef(list: RefreshListViewHandle | null) {
        commentList.current = list;
      },
    }),
    [],
  );

  if (loading.missing) {
    const {missing, reload} = loading;
    return <MissingPage reason={missing} desc="抱歉，此内容已被删除" title={name} reload={reload} onBack={back} />;
  }

  const acts: Record<RawActivity['activityType']['type'], {text: string; onPress: () => void}> = {
    activity_contributions: {text: '投稿', onPress: contribute},
    leaving_message: {text: '写留言', onPress: leaveMessage},
  };
  const menus = feed?.id && creator?.id ? menusFor({isGroupOwner, isSysAdmin, active: feed.active}) : [];
  return (
    <View style={styles.page}>
      <RefreshScrollView
        disableRefreshControl
        showsVerticalScrollIndicator={false}
        onScroll={scroll}
        onEndReached={() => commentList.current?.onLoadMoreDatas()}
        keyboardShouldPersistTaps="never"
      >
        <ActivityCoverHeader title={name} cover={activity.bannerImg || activity.coverImage} />
        {isKnown && (
          <ActivityFacts
            activityType={activityType}
            creator={creator}
            isGlobal={activity.isGlobal}
            publishGroups={activity.publishGroups}
            activeUserId={activeUserId}
          />
        )}
        <ActivityIntroduction
          introHtml={activity.introHtml}
          isDeleted={feed?.active === 2}
          isLoading={loading.isLoading && !isKnown}
        />
        <View onLayout={blockPressesOnResize}>
          <ActivityJudgesView judges={activity.judges} />
          <ActivityContributeInfo
            groupId={groupId}
            activeUserId={activeUserId}
            activityType={activityType}
            articCnt={activity.articCnt}
            joinCnt={activity.joinCnt}
            contributeCnt={activity.myContributeCnt}
          />
          <SquareButton />
        </View>
        {feed?.id && (
          <>
            <Divider />
            <ActivityCommentList
              feedId={feed.id}
              title={feed.title}
              feedType={feed.feedType}
              commentCount={feed.commentCount}
              like={props.like}
              unlike={props.unlike}
              load={comments}
              reloadComments={reloadComments}
              getListRef={getListRef}
              leaveMessage={leaveMessage}
              onOpenOperation={onOpenOperation}
              onOpenComment={onOpenComment}
            />
          </>
        )}
        <View style={styles.aboveBar} />
      </RefreshScrollView>

      {isKnown && (
        <ActivityBottomBar
          act={getOwnValue(acts, activityType?.type)}
          isRunning={activity.status === 'activated'}
          repostCount={activity.repostCount}
          onForward={() => forward(props, activity, reloadComments)}
        />
      )}
      <CommentInputForm ref={commentInput} atGuideType="activityDetail" publishComment={props.publishComment} />
      <ActivityNavBar
        ref={bar}
        title={name}
        leftClickEvent={back}
        showRightImage={menus.length > 0}
        rightClickEvent={menus.length ? () => setShowMenu(!isShowMenu) : undefined}
      />
      {feed?.id && (
        <ActivityMenu
          {...feed}
          feedId={feed.id}
          groupId={groupId}
          activeUserId={activeUserId}
          articleCount={activity.articCnt}
          activityType={activityType}
          creator={creator}
          isShow={isShowMenu}
          menus={menus}
          onClose={() => setShowMenu(false)}
          fetchActivityInfo={props.fetchActivityInfo}
          deleteActivity={props.deleteActivity}
          deleteActivityRelatedFeed={props.deleteActivityRelatedFeed}
          handleSubmitting={deletion.begin}
          deleteCallback={deletion.end}
          onDeleted={() => isShowing() && back()}
        />
      )}
      {deletion.isSubmitting && <LoadingOverlay />}
    </View>
  );
}

/** Allows one deletion at a time. `isSubmitting` shows an overlay, which also blocks presses. */
function useDeletion() {
  const [isSubmitting, setSubmitting] = useState(false);
  const isBusy = useRef(false);
  const set = (isOn: boolean) => {
    isBusy.current = isOn;
    setSubmitting(isOn);
  };
  return {
    isSubmitting,
    begin() {
      if (isBusy.current) return false;
      set(true);
      return true;
    },
    end: () => set(false),
  };
}

function forward(
  {activeUserId, groupId}: ActivityDetailProps,
  {relatedFeed, repostCount, creator}: ActivityDetail,
  reloadComments: (feedId: string) => void,
) {
  if (!activeUserId) return open('LOGIN_VIEW', {type: 'push'});
  if (!relatedFeed?.id) return;
  const {id, title, cover} = relatedFeed;
  open('FORWARD_EDIT', {
    status: {},
    feed: {id, title, cover, repostCount},
    feedCreator: {id: creator?.id, nickname: creator?.nickname},
    groupId,
    repostType: 'activity',
    forwardCallback: () => reloadComments(id),
  });
}

const SquareButton = () => (
  <View style={styles.square}>
    <TouchButton changeOpacity onPress={openActivitySquare} style={styles.squareButton}>
      <Image source={ActivitySquare} />
      <Text style={styles.squareText}>进入活动广场</Text>
    </TouchButton>
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  square: {alignItems: 'center', paddingVertical: 24, backgroundColor: Colors.white},
  squareButton: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 20,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: Colors.mainColor,
  },
  squareText: {fontSize: Sizes.font14, color: Colors.mainColor},
  aboveBar: {height: 50 + PAGE_PADDING_BOTTOM},
});
