import {StyleSheet, Text, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open, type SceneProps} from '@/app/router';
import {StatDataListContainer as GroupRanking} from '@/packages/content/containers/StatDataListContainer';
import {StatDataListContainer as UserRanking} from '@/packages/user/containers/StatDataListContainer';

const containerStyle = {backgroundColor: Colors.white};
const from = (subSource: string) => ({source: 'schoolSquare', subSource, objectId: ''});
const rows = {listPropName: 'datas', hideSeperator: true, listCellProps: passThrough('from')} as const;
const emptyPlace = {containerStyle: {paddingTop: 150}};

const schools = {
  ...rows,
  location: ListViewLocations.ACTIVE_CAMPUS,
  empty: {...emptyPlace, emptyType: 'EMPTY_CONTRIBUTE', desc: '暂时没有内容'},
} as const;
const teachers = {
  ...rows,
  location: ListViewLocations.ACTIVE_TEACHER,
  empty: {...emptyPlace, emptyType: 'EMPTY_NO_FOLLOW', desc: '一大拨老师正在赶来'},
} as const;

/** Ranks the most active schools or teachers of this month, nationwide or in one area. */
export default function CampusDataListScene(props: SceneProps['CAMPUS_DATA_LIST']) {
  const {title, dataType, chooseAreaText, province, item} = props;
  const areaCode = String(item?.code ?? '');
  // another area remounts the list
  const key = `${dataType}${areaCode}`;
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <TouchButton changeOpacity onPress={() => open('PROVINCE_VIEW', {containerStyle})} style={styles.area}>
        <Text numberOfLines={1} style={styles.areaText}>
          {province || chooseAreaText || '选择所在地区'}
        </Text>
      </TouchButton>
      {dataType === 'campus' && (
        <GroupRanking
          key={key}
          component={PageContent<ListPropsOf<typeof GroupRanking, 'from'>>}
          period="monthly"
          areaCode={areaCode}
          from={from('activeSchool')}
          pageConfig={schools}
          groupType="campus"
          statType="liveness"
        />
      )}
      {dataType === 'teacher' && (
        <UserRanking
          key={key}
          component={PageContent<ListPropsOf<typeof UserRanking, 'from'>>}
          period="monthly"
          areaCode={areaCode}
          from={from('activeTeacher')}
          pageConfig={teachers}
          userType="teacher"
          statType="integral"
        />
      )}
      <NavBar title={title} showLeftImage containerStyle={containerStyle} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, width: PAGE_WIDTH, backgroundColor: Colors.bgColor},
  spacer: {height: NAV_BAR_HEIGHT},
  area: {
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 15,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.greyD9,
    backgroundColor: Colors.white,
  },
  areaText: {fontSize: Sizes.font14, color: Colors.mainColor},
});
