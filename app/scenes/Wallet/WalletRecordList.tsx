import {useEffect, useRef} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MineWalletCalendar} from '@/app/img';
import {open} from '@/app/router';
import {runCloudFunc} from '@/app/services/cloud';
import {timeText} from '@/app/services/times';
import type {WalletEntry} from '@/packages/common/contract/wallet';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {formatYuan, recordPagingOptions, withSign} from './money';

interface WalletRecordListProps {
  tabLabel: string;
  listType: 'all' | 'income' | 'pay';
  userId: string;
  balance?: number;
  monthCount?: ActiveUserProvidedProps['wallet']['monthCount'];
}

const monthOf = ({createdAt}: WalletEntry) => {
  const date = new Date(createdAt);
  return {year: date.getFullYear(), month: date.getMonth() + 1};
};
const keyOf = (entry: WalletEntry) => {
  const {year, month} = monthOf(entry);
  return `${year}.${month}`;
};

/** Income and expenses of the wallet, by month. */
export function WalletRecordList({listType, userId, balance, monthCount}: WalletRecordListProps) {
  const pages = useLocalPagination<WalletEntry>({
    async fetchPage(page) {
      const asked = {userId, limit: 10, page, filterType: listType};
      return (await runCloudFunc('wexaFetchUserIncomeAndExpenditureRecord', asked)).datas;
    },
    ...recordPagingOptions,
  });
  // a changed balance means that there are new records
  const {refresh} = pages;
  const lastBalance = useRef(balance);
  useEffect(() => {
    if (lastBalance.current !== undefined && lastBalance.current !== balance) refresh();
    lastBalance.current = balance;
  }, [balance, refresh]);
  const sums = (entry: WalletEntry) => {
    const {year, month} = monthOf(entry);
    const {income, pay} = monthCount ? (monthCount[year]?.[month] ?? {income: 0, pay: 0}) : {};
    const texts = {pay: `支出:${formatYuan(pay && Math.abs(pay))}元`, income: `收入:${formatYuan(income)}元`};
    return listType === 'all' ? `${texts.income}  ${texts.pay}` : texts[listType];
  };
  return (
    <PagedList
      pages={pages}
      empty={<EmptyView emptyType="EMPTY_CONTRIBUTE" desc="暂时还没有记录哦" containerStyle={styles.rest} />}
      disableRefreshControl
      moreText="自动加载中"
      keyExtractor={(_entry, index) => String(index)}
      renderItem={({item, index}) => {
        const before = pages.rows[index - 1];
        const isFirst = !before || keyOf(before) !== keyOf(item);
        return (
          <View style={isFirst && index > 0 && styles.section}>
            {isFirst ? (
              <View style={styles.month}>
                <Image source={MineWalletCalendar} />
                <Text style={styles.monthText}>{keyOf(item)}月</Text>
                <Text style={styles.sums}>{sums(item)}</Text>
              </View>
            ) : null}
            <Divider />
            <EntryRow entry={item} />
          </View>
        );
      }}
    />
  );
}

function EntryRow({entry}: {entry: WalletEntry}) {
  const {tradeType, amount, recordLink, createdAt} = entry;
  const isPayment = tradeType === 'payment';
  const follow = (type: string, id = '') =>
    type === 'user' ? open('PERSONAL_PROFILE', {userId: id}) : open('FEED_DETAIL', {feedType: 'article', feedId: id});
  return (
    <View style={styles.row}>
      <View style={[styles.dot, isPayment && styles.faded]} />
      <View style={styles.texts}>
        <Text style={styles.desc}>
          {recordLink.map(({text, jumpType, jumpId}, index) =>
            jumpType ? (
              <Text
                key={index}
                accessibilityRole="link"
                onPress={() => follow(jumpType, jumpId)}
                style={styles.link}
              >{` ${text} `}</Text>
            ) : (
              text
            ),
          )}
        </Text>
        <Text style={styles.time}>{timeText(createdAt)}</Text>
      </View>
      <Text style={[styles.amount, isPayment && styles.paid]}>{withSign(amount, formatYuan(amount))}元</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  rest: {flexGrow: 1},
  section: {marginTop: 12},
  month: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 15,
    backgroundColor: Colors.white,
  },
  monthText: {fontSize: Sizes.font14, fontWeight: 'bold', color: Colors.mainTextColor},
  sums: {flex: 1, textAlign: 'right', fontSize: Sizes.font12, color: Colors.text75},
  row: {flexDirection: 'row', alignItems: 'flex-start', gap: 10, padding: 15, backgroundColor: Colors.white},
  dot: {width: 6, height: 6, marginTop: 7, borderRadius: 3, backgroundColor: Colors.mainColor},
  faded: {opacity: 0.4},
  texts: {flex: 1, gap: 4},
  desc: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.text96},
  link: {color: Colors.mainTextColor},
  time: {fontSize: Sizes.font12, lineHeight: 16, color: Colors.text75},
  amount: {fontSize: Sizes.font15, lineHeight: 20, color: '#FF8845'},
  paid: {color: Colors.text96},
});
