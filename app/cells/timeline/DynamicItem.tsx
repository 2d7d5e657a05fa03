import {memo, useRef, useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {openActionSheet} from '@/app/components/menus/actionSheet';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {isForwardType, isPublishType} from '@/app/constants/DynamicTypes';
import {getGroupTypeNameWithSymbol} from '@/app/constants/GroupTypeNames';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {WEB_WEXA_URL} from '@/app/environment';
import {Letter} from '@/app/img';
import {open} from '@/app/router';
import {hideTimelineForwardGuide} from '@/app/services/guide/guideActions';
import {isTimelineForwardGuideShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type GivenBy} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {DynamicBottomBar} from './DynamicBottomBar';
import {DynamicArticleCard, DynamicContent} from './DynamicContent';
import {DynamicHeader} from './DynamicHeader';
import type {Dynamic, DynamicGroup} from './dynamic';
import {payloadOf} from './dynamicPayloads';
import {ForwardGuide} from './ForwardGuide';
import {openDynamic, openGroup, placeOf} from './openDynamic';

const guide = {
  props: state => ({isForwardGuideShowed: isTimelineForwardGuideShowed(state)}),
  actions: {hideTimelineForwardGuide},
} satisfies ContainerSpec<Dynamic>;

interface DynamicViewProps extends Dynamic, GivenBy<typeof guide> {}

const success = (text: string) => showToast({text, type: 'success'});

const remove = ({status, operations}: Dynamic) =>
  showDialog({
    headerText: '小提示',
    bodyText: '是否删除该条动态',
    onConfirm: async () => {
      try {
        const answer = await operations?.deleteTimeline?.({statusId: status?.id ?? ''});
        if (answer?.code === 0) success(answer.message || '删除动态成功');
      } catch {
        showToast({text: '删除动态失败'});
      }
    },
  });

const report = ({id: statusId, feedId, sourceId}: NonNullable<Dynamic['status']>) =>
  open('CHOOSE_REASON', {title: '举报动态', statusId, ratoutType: 'status', feedId, feedOwnerId: sourceId});

function openMenu(row: Dynamic) {
  const {status = {}, source, config, passedProps} = row;
  const isOwn = Boolean(config?.activeUserId) && config?.activeUserId === source?.id;
  if (isOwn || passedProps?.haveDeleteStatusPermission) openActionSheet(['删除动态', '取消'], [() => remove(row)]);
  else openActionSheet(['举报动态', '取消'], [() => report(status)]);
}

async function toggleLike({status = {}, operations}: Dynamic) {
  const {id, message = '', likeFlag} = status;
  const operation = likeFlag ? operations?.unlikeTimeline : operations?.likeTimeline;
  if (!operation) return;
  const notifyPayload = {statusId: id, statusName: message};
  const {ok} = await outcome(operation, {parentId: id, parentType: 'status', statusId: id, notifyPayload});
  if (ok) success(likeFlag ? '取消喜欢成功' : '喜欢成功');
  else showToast({text: '喜欢失败'});
}

function DynamicView(row: DynamicViewProps) {
  const {status = {}, feed, feedCreator, group, config, passedProps} = row;
  const [isShowForwardGuide, showForwardGuide] = useState(true);
  const isLiking = useRef(false);
  const openIt = () => openDynamic(row);
  // the answer to the first press decides; until then a second one would count again
  const like = async () => {
    if (isLiking.current) return;
    isLiking.current = true;
    await toggleLike(row);
    isLiking.current = false;
  };
  const forward = () => {
    if (!row.isForwardGuideShowed) row.hideTimelineForwardGuide();
    open('FORWARD_EDIT', {status, feed: feed ?? {}, feedCreator});
  };
  const Content = config?.isSelf
    ? status.type && DynamicContent
    : isPublishType(status.type)
      ? DynamicArticleCard
      : isForwardType(status.type) && DynamicContent;
  return (
    <View style={styles.block}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        analPayload={payloadOf('article', placeOf(row))}
        onPress={openIt}
        style={styles.row}
      >
        <DynamicHeader row={row} onMore={() => openMenu(row)} />
        {Content && <Content {...row} />}
        {group && <GroupTag group={group} />}
      </TouchRow>
      <Divider style={styles.divider} />
      <DynamicBottomBar
        {...placeOf(row)}
        feed={feed}
        handleToggleLike={like}
        handleComment={openIt}
        handleForward={forward}
      />
      {passedProps?.index === 0 && !passedProps.hideTimelineGuide && (
        <ForwardGuide
          isShow={isShowForwardGuide}
          isForwardGuideShowed={row.isForwardGuideShowed}
          hideTimelineForwardGuide={row.hideTimelineForwardGuide}
          changeForwardGuideStatus={top => passedProps.changeForwardGuideStatus?.({top, callback: showForwardGuide})}
        />
      )}
    </View>
  );
}

const GroupTag = ({group}: {group: DynamicGroup}) => (
  <TouchButton
    changeOpacity
    analPayload={
      group.subType === SPECIAL_COLUMN
        ? {event: '关注页-点击专栏标签', code: 30214}
        : {event: '关注页-点击版块标签', code: 30213}
    }
    onPress={() => openGroup(group)}
    buttonStyle={styles.tag}
  >
    <Text numberOfLines={1} style={styles.tagText}>
      {`${getGroupTypeNameWithSymbol(group.subType)}${group.name ?? ''}`}
    </Text>
  </TouchButton>
);

/** Stands in the timeline where the user was last. */
const StoryLetter = () => (
  <TouchButton
    changeOpacity
    accessibilityLabel="story"
    onPress={() => open('WEB_LINKING', {url: `${WEB_WEXA_URL}story`})}
    style={styles.letter}
  >
    <Image source={Letter} style={styles.picture} />
  </TouchButton>
);

/** An entry of a timeline. */
const DynamicItem = memo((row: Dynamic) => {
  if (row.type === 'userStory') return <StoryLetter />;
  return row.feed?.id ? <Container spec={guide} component={DynamicView} {...row} /> : null;
});
export default DynamicItem;

const WIDTH = PAGE_WIDTH - 30;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {paddingHorizontal: 15, paddingVertical: 14},
  divider: {marginHorizontal: 15},
  tag: {alignSelf: 'flex-start', maxWidth: '100%', marginTop: 12, borderRadius: 4, backgroundColor: Colors.bgColorF9},
  tagText: {paddingHorizontal: 8, fontSize: Sizes.font12, lineHeight: 24, color: Colors.mainColor},
  letter: {paddingHorizontal: 15, paddingVertical: 12, backgroundColor: Colors.white},
  picture: {width: WIDTH, height: (WIDTH * 326) / 690, borderRadius: 4},
});
