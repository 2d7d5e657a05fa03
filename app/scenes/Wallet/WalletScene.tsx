import {useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {ReloadLink} from '@/app/components/lists/ReloadLink';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {TabView} from '@/app/components/tabs/TabView';
import {useOnReturn} from '@/app/components/useOnReturn';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MineWalletIllustration} from '@/app/img';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {formatYuan} from './money';
import {openHelp} from './openHelp';
import {RecordTabs} from './RecordTabs';
import {WalletRecordList} from './WalletRecordList';

const WalletScene = () => <ActiveUserContainer component={WalletView} />;
export default WalletScene;

const tabs = [
  {tabLabel: '全部', listType: 'all'},
  {tabLabel: '收入', listType: 'income'},
  {tabLabel: '支出', listType: 'pay'},
] as const;

const explainWithdrawals = () =>
  showDialog({
    headerText: '小提示',
    bodyText: '目前钱包提现功能还未完善 \n 稍后将开通提现及钱包支付功能',
    footCustomizeText: '知道啦',
    onConfirm: () => undefined,
  });

function WalletView({wallet, activeUserId = '', fetchUserWallet}: ActiveUserProvidedProps) {
  const {balance, monthCount} = wallet;
  const [activeTab, setActiveTab] = useState(0);
  const {state, reload} = useFirstLoad(fetchUserWallet, {});
  // the user may have opened an article from a record, and paid there
  useOnReturn(reload);
  return (
    <View style={styles.page}>
      <View style={styles.header}>
        {balance === undefined && state === 'failed' ? (
          <ReloadLink reload={reload} style={styles.reload} />
        ) : (
          <Text style={styles.balance}>
            {formatYuan(balance && Math.max(0, balance))}
            <Text style={styles.unit}>元</Text>
          </Text>
        )}
        <TouchButton changeOpacity onPress={explainWithdrawals} style={styles.withdraw}>
          <Text style={styles.withdrawText}>提现</Text>
        </TouchButton>
        <Image source={MineWalletIllustration} resizeMode="cover" style={styles.picture} />
      </View>
      <RecordTabs labels={tabs.map(({tabLabel}) => tabLabel)} activeTab={activeTab} onPress={setActiveTab} />
      <TabView
        tabType="person"
        defaultPage={0}
        activeTab={activeTab}
        renderTabBar={false}
        onTabClicked={(_tab, index) => setActiveTab(index)}
      >
        {tabs.map(tab => (
          <WalletRecordList
            key={tab.listType}
            {...tab}
            userId={activeUserId}
            balance={balance}
            monthCount={monthCount}
          />
        ))}
      </TabView>
      <NavBar
        title="我的钱包"
        showLeftImage
        isHideShadow
        containerStyle={styles.bar}
        showRightText
        rightText="帮助"
        rightClickEvent={() => openHelp('wallet')}
      />
    </View>
  );
}

const BLUE = '#298FFF';

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  bar: {backgroundColor: BLUE},
  header: {paddingTop: NAV_BAR_HEIGHT + 8, alignItems: 'center', backgroundColor: BLUE},
  balance: {fontSize: 40, lineHeight: 52, fontWeight: 'bold', color: Colors.white},
  reload: {lineHeight: 52, color: Colors.white},
  unit: {fontSize: Sizes.font16},
  withdraw: {
    minHeight: 32,
    marginTop: 8,
    paddingHorizontal: 24,
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 16,
    borderColor: Colors.white,
  },
  withdrawText: {fontSize: Sizes.font14, color: Colors.white},
  picture: {width: PAGE_WIDTH, height: 80, marginTop: 6},
});
