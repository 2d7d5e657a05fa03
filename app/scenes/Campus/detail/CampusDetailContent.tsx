import {useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {FadingNavBar, type FadingNavBarHandle} from '@/app/components/FadingNavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import type {BoundActions} from '@/packages/common/Container';
import {useFailedLoad} from '@/packages/common/useReload';
import type {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {eventIfFromFind, isRecognized} from '../../Group/column/column';
import {GroupFrame} from '../../Group/detail/GroupFrame';
import type {GroupPageProps} from '../../Group/groupPage';
import {GroupDetailPageOps} from '../GroupDetailPageOps';
import {CampusHeader} from './CampusHeader';
import {CampusMenu} from './CampusMenu';
import {CampusMessageBoard} from './CampusMessageBoard';
import {CampusRanking} from './CampusRanking';
import {campusMenus} from './campusSections';
import {SchoolfellowStrip} from './SchoolfellowStrip';
import {useCampusData} from './useCampusData';

type CampusDetailContentProps = GroupPageProps & BoundActions<{fetchUserFollowStatus: typeof fetchUserFollowStatus}>;

// the header's `campusColor` as red, green and blue
const GREEN = [136, 200, 107] as const;
const menus = [campusMenus.addCompusSupport];

export function CampusDetailContent(props: CampusDetailContentProps) {
  const {groupId, site, from, comeFrom, activeUserId} = props;
  const bar = useRef<FadingNavBarHandle>(null);
  const [isShowMenu, showMenu] = useState(false);
  const [refreshCount, setPulls] = useState(0);
  const {pageData, hasFailed, rankFetchDatas} = useCampusData({
    groupId,
    from,
    onMembers(targetUserIds) {
      if (activeUserId) props.fetchUserFollowStatus({targetUserIds, type: 'user'});
    },
  });
  // any button "点击重新加载" on the page also repeats this load, because the header shows no such button
  const reload = useFailedLoad(hasFailed && Boolean(site.abstUser), rankFetchDatas);
  const page = {...props, campusData: pageData, rankFetchDatas};
  const school = pageData.achvData?.schoolInfo ?? (site.abstUser ? site : undefined);
  const needsSupport = school !== undefined && !isRecognized(school);
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <GroupFrame
        page={page}
        operations={GroupDetailPageOps}
        groundColor={Colors.campusColor}
        onScrollY={y => bar.current?.setScrollOffset(y)}
        onRefresh={() => setPulls(count => count + 1)}
        head={
          <View style={styles.head}>
            <CampusHeader {...page} />
            <SchoolfellowStrip {...props} refreshCount={refreshCount} />
            <View style={styles.gap} />
          </View>
        }
        renderRank={() => (
          <CampusRanking groupId={groupId} campusData={pageData} hasFailed={hasFailed} reload={reload} />
        )}
        foot={<CampusMessageBoard {...props} customAnalPayload={eventIfFromFind(comeFrom, '发现-校园-点击留言板')} />}
      />
      <FadingNavBar
        ref={bar}
        color={GREEN}
        fadeLength={150}
        name={site.name}
        onMenu={needsSupport ? () => showMenu(!isShowMenu) : undefined}
      />
      <CampusMenu menus={menus} isShow={isShowMenu} onClose={() => showMenu(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  spacer: {height: NAV_BAR_HEIGHT},
  head: {backgroundColor: Colors.white},
  gap: {height: 15},
});
