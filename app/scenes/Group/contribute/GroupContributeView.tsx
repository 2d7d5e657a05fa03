import {useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {SmallSearch} from '@/app/img';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {ContributeSearchContainer} from '@/packages/content/containers/ContributeSearchContainer';
import {ContributeSearchList} from './ContributeSearchList';

/** One's own public articles, each with a button that brings it into the group. */
export default function GroupContributeView(props: SceneProps['GROUP_CONTRIBUTE_VIEW']) {
  const {title, navBarConfig, site, groupId = '', groupType, activeUserId, isGroupAdmin, showAlertType} = props;
  const [isSearching, setSearching] = useState(false);
  const destination = {groupId: site?.id || groupId};
  const feedOwner = {userId: activeUserId};

  function openSearch() {
    const approveFlag = site?.approveFlag;
    const onLeave = () => setSearching(false);
    setSearching(true);
    open('GROUP_SEARCH_CONTRIBUTE_VIEW', {isGroupAdmin, destination, approveFlag, feedOwner, site, onLeave});
  }
  return (
    <View style={styles.page}>
      <TouchButton changeOpacity accessibilityRole="search" onPress={openSearch} style={styles.search}>
        <View style={styles.box}>
          <Image source={SmallSearch} />
          <Text numberOfLines={1} style={styles.hint}>
            {props.searchPayload || '在我的公开文章中搜索'}
          </Text>
        </View>
      </TouchButton>
      <ContributeSearchContainer
        component={ContributeSearchList}
        getSearchFeeds
        groupType={groupType as GroupSubType}
        activeUserId={activeUserId}
        isGroupAdmin={isGroupAdmin}
        searchKey=""
        destination={destination}
        feedOwner={feedOwner}
        showAlertType={showAlertType}
        canAutoContribute={props.autoContributionPlateIds?.includes(groupId)}
        isCovered={isSearching}
      />
      <NavBar title={title} showLeftImage clickWidth={80} {...navBarConfig} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  search: {height: 44, justifyContent: 'center', paddingHorizontal: 7.5},
  box: {
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: 4,
    backgroundColor: Colors.white,
  },
  hint: {fontSize: Sizes.font14, color: Colors.text96},
});
