import {type ComponentType, useEffect, useLayoutEffect, useRef, useState} from 'react';
import {type LayoutRectangle, ScrollView, StyleSheet, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import type {StripHandle} from '@/app/components/lists/cell';
import type {AnyProps, PropNames} from '@/app/components/lists/pageConfig';
import {SeeAllSectionHeader, type SeeAllSectionHeaderProps} from '@/app/components/SeeAllSectionHeader';
import type {AnalyticsPayload} from '@/app/components/TouchButton';
import type {Attribution} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {plain} from '@/packages/common/plain';
import {EmptyStripCard, FailedStrip} from './EmptyStripCard';

export interface UserClass {
  userId?: string;
  classNo?: string;
  schoolCode?: string;
}

/** `Given` are the props that the strip's container provides. */
export interface StripProps<Given extends object = AnyProps> {
  type?: string;
  title?: string;
  titleIcon?: SeeAllSectionHeaderProps['icon'];
  /** The text of the link while the strip has no cards. */
  moreText?: string;
  moreTextAnalPayload?: AnalyticsPayload;
  onMorePressed?: () => void;
  /** The name of the prop with the items. */
  listPropName?: PropNames<Given>;
  itemCnt?: number;
  listCellComponent?: ComponentType<any>;
  fetchDatas?: (params: object) => unknown;
  getListRef?: (strip: StripHandle | null) => void;
  isGroupAdmin?: boolean;
  isGroupMember?: boolean;
  userId?: string;
  groupId?: string;
  plateName?: string;
  activeUserDetail?: UserClass;
  activeUserId?: string;
  analPayload?: AnalyticsPayload;
  from?: Attribution;
  /** Called with the position of the strip in its page. */
  onScrollEnable?: (place: {key?: string; value: LayoutRectangle}) => void;
  scrollKey?: string;
}

const FEW = 5;

export function HorizontalStripView(props: StripProps & AnyProps) {
  const {type, title, titleIcon, onMorePressed, itemCnt, getListRef, listCellComponent: Card} = props;
  const {isGroupAdmin, isGroupMember, from, activeUserId, analPayload, scrollKey, onScrollEnable} = props;
  const {isLoading, hasFailed, load} = useStripLoading(props.fetchDatas, getListRef);
  const items = (plain<any[]>(props[props.listPropName ?? '']) ?? []).slice(0, itemCnt || FEW);

  const isOfCampus = type === 'CAMPUS_CLASS_SITE_LIST';
  const isOfPlate = type === 'GROUP_REC_GROUPS';
  if (isOfCampus && !isGroupMember) return null;
  if (isOfPlate && !isGroupAdmin && !items.length) return null;

  const header = {title, icon: titleIcon, showRight: true, onMoreArrowClicked: onMorePressed};
  // if loading has failed, the user may have groups, so don't suggest to join one
  if (!items.length && hasFailed) {
    return <FailedStrip title={title} icon={titleIcon} reload={load} />;
  }
  if (!items.length && !isLoading) {
    const {userId, groupId, plateName, activeUserDetail = {}} = props;
    const {classNo, schoolCode} = activeUserDetail;
    return (
      <View style={styles.block}>
        {!isOfCampus && (
          <SeeAllSectionHeader
            {...header}
            rightText={props.moreText || '更多排行'}
            analPayload={props.moreTextAnalPayload}
          />
        )}
        {isOfPlate && (
          <EmptyStripCard
            text="当前版块还没有专栏，快去挑选优秀的专栏"
            button="去添加专栏"
            onPress={() => open('SEARCH_REC_GROUP', {userId, groupId, plateName, isGroupAdmin})}
          />
        )}
        {isOfCampus && (
          <EmptyStripCard
            title={title}
            icon={titleIcon}
            text="这个人看起来还没有找到组织"
            button="立即加入"
            onPress={() => open('SEARCH_CLASS', {userId: activeUserDetail.userId, classNo, schoolCode})}
          />
        )}
      </View>
    );
  }
  return (
    <View
      onLayout={({nativeEvent}) => onScrollEnable?.({key: scrollKey, value: nativeEvent.layout})}
      style={styles.block}
    >
      <SeeAllSectionHeader {...header} rightText="更多" divider />
      <ScrollView
        horizontal
        nestedScrollEnabled
        bounces={false}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={[styles.cards, isOfCampus && styles.classes]}
      >
        {Card &&
          items.map((item, index) => (
            <Card
              key={item.id ?? item.userId ?? index}
              {...item}
              data={item}
              index={index}
              isLast={index === items.length - 1}
              from={from}
              activeUserId={activeUserId}
              analPayload={analPayload}
            />
          ))}
      </ScrollView>
      {!isOfPlate && <RightDivider />}
    </View>
  );
}

/**
 * Gives the page a function that loads the strip's items. Returns whether they are loading and whether that has failed.
 */
function useStripLoading(fetchDatas: StripProps['fetchDatas'], getListRef: StripProps['getListRef']) {
  const [state, setState] = useState<'idle' | 'loading' | 'failed'>('idle');
  const latest = useRef(fetchDatas);
  useLayoutEffect(() => {
    latest.current = fetchDatas;
  });
  async function load() {
    if (!latest.current) return;
    setState('loading');
    const {ok} = await outcome(latest.current, {});
    setState(ok ? 'idle' : 'failed');
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page gets the function once, and null at the unmount
  useEffect(() => {
    getListRef?.({fetchDatas: load});
    return () => getListRef?.(null);
  }, []);
  return {isLoading: state === 'loading', hasFailed: state === 'failed', load};
}

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  cards: {paddingVertical: 12},
  // the height of the cards, so that the articles below the strip don't move when the cards have loaded
  classes: {minHeight: 108},
});
