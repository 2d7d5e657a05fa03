import {memo, useState} from 'react';
import {Image, StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {useSinglePress} from '@/app/components/useSinglePress';
import {isForwardType, isPublishType} from '@/app/constants/DynamicTypes';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import {WEB_WEXA_URL} from '@/app/environment';
import {Letter} from '@/app/img';
import {open} from '@/app/router';
import {hideTimelineForwardGuide} from '@/app/services/guide/guideActions';
import {isTimelineForwardGuideShowed} from '@/app/services/guide/guideSelectors';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {DynamicBottomBar} from './DynamicBottomBar';
import {DynamicArticleCard, DynamicContent} from './DynamicContent';
import {DynamicHeader} from './DynamicHeader';
import type {Dynamic, DynamicGroup} from './dynamic';
import {analyticsPayloadOf} from './dynamicPayloads';
import {ForwardGuide} from './ForwardGuide';
import {GroupTag} from './GroupTag';
import {analyticsContextOf, openDynamic} from './openDynamic';
import {openEntryMenu} from './openEntryMenu';

const guide = {
  props: state => ({isForwardGuideShowed: isTimelineForwardGuideShowed(state)}),
  actions: {hideTimelineForwardGuide},
} satisfies ContainerSpec<Dynamic>;

interface DynamicViewProps extends Dynamic, ProvidedProps<typeof guide> {}

const success = (text: string) => showToast({text, type: 'success'});

async function toggleLike({status = {}, operations}: Dynamic) {
  const {id = '', message = '', likeFlag} = status;
  const operation = likeFlag ? operations?.unlikeTimeline : operations?.likeTimeline;
  if (!operation) return false;
  const notifyPayload = {statusId: id, statusName: message};
  const {ok} = await outcome(operation, {parentId: id, parentType: 'status', statusId: id, notifyPayload});
  if (ok) success(likeFlag ? '取消喜欢成功' : '喜欢成功');
  else showToast({text: '喜欢失败'});
  return ok;
}

function DynamicView(row: DynamicViewProps) {
  const {status = {}, feed, feedCreator, group, config, passedProps} = row;
  const [isShowForwardGuide, showForwardGuide] = useState(true);
  const openIt = () => openDynamic(row);
  const openMenu = () =>
    openEntryMenu({
      status,
      source: row.source,
      activeUserId: config?.activeUserId,
      haveDeleteStatusPermission: passedProps?.haveDeleteStatusPermission,
      deleteTimeline: row.operations?.deleteTimeline,
    });
  const like = useSinglePress(() => toggleLike(row));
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
        analPayload={analyticsPayloadOf('article', analyticsContextOf(row))}
        onPress={openIt}
        style={styles.row}
      >
        <DynamicHeader row={row} onMore={openMenu} />
        {Content && <Content {...row} />}
        {group && <GroupTag group={group} analPayload={tagPayloadOf(group)} />}
      </TouchRow>
      <Divider style={styles.divider} />
      <DynamicBottomBar
        {...analyticsContextOf(row)}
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

const tagPayloadOf = ({subType}: DynamicGroup) =>
  subType === SPECIAL_COLUMN
    ? {event: '关注页-点击专栏标签', code: 30214}
    : {event: '关注页-点击版块标签', code: 30213};

/** A picture between the entries since the user's last login and the older ones. It links to a web page. */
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
  letter: {paddingHorizontal: 15, paddingVertical: 12, backgroundColor: Colors.white},
  picture: {width: WIDTH, height: (WIDTH * 326) / 690, borderRadius: 4},
});
