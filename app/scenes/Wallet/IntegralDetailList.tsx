import {useEffect} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {Colors, Sizes} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {timeText} from '@/app/services/times';
import {outcome} from '@/packages/common/outcome';
import type {IntegralPage} from '@/packages/user/actions/points';
import type {IntegralDetailProvidedProps} from '@/packages/user/containers/IntegralDetailContainer';
import {recordPagingOptions, withSign} from './money';

type PointRecord = IntegralPage['integralDetails'][number];

interface IntegralDetailListProps extends Pick<IntegralDetailProvidedProps, 'fetchDatas'> {
  fetchConfig: () => unknown;
}

/** Points that the user has earned, spent or lost. */
export function IntegralDetailList({fetchDatas, fetchConfig}: IntegralDetailListProps) {
  const pages = useLocalPagination<PointRecord>({
    async fetchPage(page) {
      const answer = await outcome(fetchDatas, {platform: osName, page, count: 10});
      if (!answer.ok) throw answer.error;
      return answer.value?.integralDetails ?? [];
    },
    join: recordPagingOptions.join,
  });
  useEffect(() => {
    fetchConfig();
  }, [fetchConfig]);
  return (
    <PagedList
      pages={pages}
      disableRefreshControl
      empty={<EmptyView emptyType="EMPTY_LIST" desc="没有任何记录" containerStyle={styles.rest} />}
      keyExtractor={(_record, index) => String(index)}
      renderItem={({item: {desc, point = 0, updatedAt}}) => (
        <View style={styles.block}>
          <View style={styles.row}>
            <View style={styles.texts}>
              <Text style={styles.desc}>{desc}</Text>
              <Text style={styles.time}>{timeText(updatedAt)}</Text>
            </View>
            <Text style={styles.point}>{withSign(point, point)} 分</Text>
          </View>
          <Divider />
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({
  rest: {flexGrow: 1},
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10, padding: 15},
  texts: {flex: 1, gap: 4},
  desc: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.mainTextColor},
  time: {fontSize: Sizes.font12, lineHeight: 16, color: Colors.text75},
  point: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
});
