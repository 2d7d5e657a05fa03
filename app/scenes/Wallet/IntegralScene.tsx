import {useState} from 'react';
import {ImageBackground, StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {IntegralBg} from '@/app/img';
import {fetchConfig} from '@/app/services/config';
import type {BoundActions} from '@/packages/common/Container';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {IntegralDetailContainer} from '@/packages/user/containers/IntegralDetailContainer';
import {IntegralDetailList} from './IntegralDetailList';
import {openHelp} from './openHelp';
import {RecordTabs} from './RecordTabs';

const injectedActions = {fetchConfig};

const IntegralScene = () => <ActiveUserContainer component={IntegralView} injectedActions={injectedActions} />;
export default IntegralScene;

const tabs = [
  {text: '获取记录', actionType: 'income'},
  {text: '消耗记录', actionType: 'payment'},
  {text: '扣除记录', actionType: 'deduction'},
] as const;

/** The user's points and their history. */
function IntegralView({
  activeUserDetail,
  activeUserId = '',
  ...rest
}: ActiveUserProvidedProps & BoundActions<typeof injectedActions>) {
  const [activeTab, setActiveTab] = useState(0);
  const {actionType} = tabs[activeTab];
  return (
    <View style={styles.page}>
      <ImageBackground source={IntegralBg} style={styles.header}>
        <Text style={styles.points}>{activeUserDetail.availablePoint || 0}</Text>
        <Text style={styles.label}>可用积分</Text>
        <Text style={styles.total}>累计积分 {activeUserDetail.cumulativePoint || 0}</Text>
      </ImageBackground>
      <RecordTabs labels={tabs.map(({text}) => text)} activeTab={activeTab} onPress={setActiveTab} />
      <IntegralDetailContainer
        key={actionType}
        component={IntegralDetailList}
        actionType={actionType}
        userId={activeUserId}
        fetchConfig={rest.fetchConfig}
      />
      <NavBar
        title="我的积分"
        showLeftImage
        isHideShadow
        containerStyle={styles.bar}
        showRightText
        rightText="积分规则"
        rightClickEvent={() => openHelp('points')}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  bar: {backgroundColor: Colors.mainColor},
  header: {
    width: PAGE_WIDTH,
    marginTop: NAV_BAR_HEIGHT,
    paddingVertical: 20,
    alignItems: 'center',
    gap: 4,
    backgroundColor: Colors.mainColor,
  },
  points: {fontSize: 40, lineHeight: 50, fontWeight: 'bold', color: Colors.white},
  label: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.white},
  total: {marginTop: 6, fontSize: Sizes.font13, lineHeight: 18, color: Colors.white},
});
