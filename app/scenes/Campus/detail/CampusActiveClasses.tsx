import {ScrollView, StyleSheet} from 'react-native';
import {ActiveClassSiteHorizontal} from '@/app/cells/groups/ActiveClassSiteHorizontal';
import {openList} from '@/app/components/lists/generalList';
import type {PassedFromOpener} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {ListViewLocations} from '@/app/constants/listLocations';
import {StatDataListContainer} from '@/packages/content/containers/StatDataListContainer';
import {Group} from '@/packages/content/model/records/group/Group';
import {CampusSection} from './CampusSection';
import type {campusActiveClass} from './campusSections';

interface CampusActiveClassesProps {
  rankData: typeof campusActiveClass;
  data?: readonly {group?: any}[];
  totalCount: number;
  schoolCode?: string;
  groupId: string;
}

export function CampusActiveClasses({rankData, data = [], totalCount, schoolCode, groupId}: CampusActiveClassesProps) {
  const from = {source: 'schoolDetail', subSource: '', objectId: groupId};
  const {title, groupType, statType, period} = rankData;
  const openAll = () =>
    openList<typeof StatDataListContainer, PassedFromOpener<'from'>>({
      title,
      Container: StatDataListContainer,
      listConfig: {
        groupType,
        statType,
        period,
        from,
        // only the classes of this school
        areaCode: schoolCode,
        navConfig: {containerStyle: {}},
        pageConfig: {
          listPropName: 'datas',
          hideSeperator: true,
          location: ListViewLocations.ACTIVE_CLASS_SITE,
          empty: {containerStyle: {paddingTop: 150}, emptyType: 'EMPTY_CONTRIBUTE', desc: '暂时没有内容'},
          listCellOpers: {},
          listCellProps: passThrough('from'),
        },
      },
    });
  return (
    <CampusSection rankData={rankData} count={data.length} moreText={`查看全部班级(${totalCount})`} moreEvent={openAll}>
      <ScrollView
        horizontal
        bounces={false}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.cards}
      >
        {data.map(({group}, index) => (
          <ActiveClassSiteHorizontal
            key={index}
            data={Group.parseGroupPureObject(group)}
            passedProps={{index, isLastRow: index === data.length - 1, from}}
          />
        ))}
      </ScrollView>
    </CampusSection>
  );
}

const styles = StyleSheet.create({cards: {paddingVertical: 12}});
