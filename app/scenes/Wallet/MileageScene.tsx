import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {countOrDash} from '@/app/components/lists/countOrDash';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {PagedList} from '@/app/components/lists/PagedList';
import {ReloadLink} from '@/app/components/lists/ReloadLink';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MileageButton, MileageIllustration, Profit} from '@/app/img';
import {open} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import {runCloudFunc} from '@/app/services/cloud';
import {timeText} from '@/app/services/times';
import type {AnswerOf} from '@/packages/common/contract';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {formatYuan, recordPagingOptions} from './money';
import {openHelp} from './openHelp';

const MileageScene = () => <ActiveUserContainer component={MileageView} />;
export default MileageScene;

type Grant = AnswerOf<'wexaFetchMilesRecords'>['datas'][number];

function explain() {
  collectStatDatas({event: '我的里程-点击去了解WEXA里程'});
  openHelp('mileage');
}

/** The user's miles, which the platform gives as a reward, and their history. */
function MileageView({wallet, activeUserId = '', fetchUserWallet}: ActiveUserProvidedProps) {
  const {miles, milesIncome} = wallet;
  const {state, reload} = useFirstLoad(fetchUserWallet, {});
  const pages = useLocalPagination<Grant>({
    fetchPage: async page => (await runCloudFunc('wexaFetchMilesRecords', {userId: activeUserId, page})).datas,
    ...recordPagingOptions,
  });
  return (
    <View style={styles.page}>
      <View style={styles.header}>
        {miles === undefined && state === 'failed' ? (
          <ReloadLink reload={reload} style={styles.reload} />
        ) : (
          <Text style={styles.miles}>{countOrDash(miles, known => known.toFixed(2))}</Text>
        )}
        <Text style={styles.label}>累计里程</Text>
        <TouchButton changeOpacity onPress={() => open('MY_WALLET')} style={styles.income}>
          <Text style={styles.incomeText}>里程总收益 +{formatYuan(milesIncome)}元</Text>
        </TouchButton>
        <Image source={MileageIllustration} resizeMode="cover" style={styles.picture} />
      </View>
      <Text style={styles.title}>获取记录</Text>
      <Divider />
      <PagedList
        pages={pages}
        disableRefreshControl
        moreText="自动加载中"
        contentContainerStyle={styles.rows}
        empty={
          <EmptyView
            emptyType="MILEAGE_EMPTY"
            desc=" "
            containerStyle={styles.rest}
            emptyView={() => (
              <TouchButton changeOpacity accessibilityLabel="了解WEXA里程" onPress={explain}>
                <Image source={MileageButton} />
              </TouchButton>
            )}
          />
        }
        keyExtractor={(_grant, index) => String(index)}
        renderItem={({item}) => <GrantRow grant={item} />}
      />
      <NavBar
        title="WEXA里程"
        showLeftImage
        isHideShadow
        containerStyle={styles.bar}
        showRightText
        rightText="帮助"
        rightClickEvent={explain}
      />
    </View>
  );
}

const GrantRow = ({grant: {desc, givenTime, miles}}: {grant: Grant}) => (
  <View style={styles.row}>
    <Image source={Profit} />
    <View style={styles.texts}>
      <Text style={styles.desc}>{desc || `获得来自${new Date(givenTime).getMonth() + 1}月的里程`}</Text>
      <Text style={styles.time}>{timeText(givenTime)}</Text>
    </View>
    <Text style={styles.grant}> +{miles}</Text>
  </View>
);

const GREEN = Colors.userTypeBgNormal;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  bar: {backgroundColor: GREEN},
  header: {paddingTop: NAV_BAR_HEIGHT + 8, alignItems: 'center', backgroundColor: GREEN},
  miles: {fontSize: 40, lineHeight: 52, fontWeight: 'bold', color: Colors.white},
  reload: {lineHeight: 52, color: Colors.white},
  label: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.white},
  income: {
    minHeight: 32,
    marginTop: 10,
    paddingHorizontal: 18,
    justifyContent: 'center',
    borderRadius: 16,
    backgroundColor: 'rgba(255, 255, 255, 0.25)',
  },
  incomeText: {fontSize: Sizes.font13, color: Colors.white},
  picture: {width: PAGE_WIDTH, height: 80, marginTop: 6},
  title: {
    minHeight: 44,
    lineHeight: 44,
    textAlign: 'center',
    fontSize: Sizes.font15,
    color: Colors.mainTextColor,
    backgroundColor: Colors.white,
  },
  rest: {flexGrow: 1},
  rows: {paddingTop: 5},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 9,
    marginHorizontal: 15,
    padding: 15,
    borderRadius: 6,
    backgroundColor: Colors.white,
  },
  texts: {flex: 1, gap: 4},
  desc: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.mainTextColor},
  time: {fontSize: Sizes.font12, lineHeight: 16, color: Colors.text75},
  grant: {fontSize: Sizes.font16, fontWeight: 'bold', color: '#50BF55'},
});
