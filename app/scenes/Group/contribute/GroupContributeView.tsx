import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {SearchFieldButton} from '@/app/components/SearchFieldButton';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {ContributeSearchContainer} from '@/packages/content/containers/ContributeSearchContainer';
import {ContributeSearchList} from './ContributeSearchList';

/** The user's public articles, each with a button that contributes it to the group. */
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
      <SearchFieldButton text={props.searchPayload || '在我的公开文章中搜索'} onPress={openSearch} />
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
});
