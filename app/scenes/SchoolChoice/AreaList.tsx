import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import * as SchoolApi from '@/packages/content/api/SchoolApi';
import {NameRow} from './NameRow';
import type {AreaItem} from './scenes';

interface AreaListProps {
  title?: string;
  /** The first row. It stands for the whole area and ends the choice. */
  all: AreaItem;
  parentCode?: AreaItem['code'];
  onChoose: (area: AreaItem, isAll: boolean) => void;
  containerStyle?: StyleProp<ViewStyle>;
}

/** The areas of one level: provinces, cities or districts. */
export function AreaList({title, all, parentCode, onChoose, containerStyle}: AreaListProps) {
  const pages = useLocalPagination<AreaItem>({
    async fetchPage() {
      const parent = parentCode === undefined ? {} : {parentCodes: [String(parentCode)]};
      return [all, ...(await SchoolApi.getSchoolByParentCode(parent))];
    },
    isLast: () => true,
  });
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <PagedList
        pages={pages}
        empty={null}
        hideFooter
        disableRefreshControl
        keyExtractor={({code}, index) => `${index} ${code}`}
        renderItem={({item, index}) => <NameRow name={item.name} onPress={() => onChoose(item, index === 0)} />}
      />
      <NavBar title={title} showLeftImage containerStyle={containerStyle} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  spacer: {height: NAV_BAR_HEIGHT},
});
