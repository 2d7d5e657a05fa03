import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {columnListConfig} from '@/app/cells/strips/stripLists';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageContentHandle} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {rowCount} from '@/app/components/lists/rows';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {SpecialListCellTypes} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {ClassAdd} from '@/app/img';
import type {BoundActions} from '@/packages/common/Container';
import {GroupListContainer} from '@/packages/content/containers/GroupListContainer';
import type {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {openColumns} from '../Mine/mineLists';

type Columns = ListPropsOf<typeof GroupListContainer, 'from'>;
type HomeProps = ActiveUserProvidedProps & BoundActions<{fetchUserFollowStatus: typeof fetchUserFollowStatus}>;

const {RECOMMEND_SPECIAL_COLUMN, LATEST_SPECIAL_COLUMN, HOT_SPECIAL_COLUMN} = SpecialListCellTypes;

/** The rows above the popular columns. The last one is their title. */
const SpecialColumnHomeRows = [RECOMMEND_SPECIAL_COLUMN, LATEST_SPECIAL_COLUMN, HOT_SPECIAL_COLUMN].map(
  (type, position) => ({position, item: {type}}),
);

const from = {source: 'find', subSource: 'hotColumn', objectId: ''};

/** Recommended, latest and popular columns, with a link to the user's own ones. */
export function SpecialColumnHomeView({activeUserId, fetchUserFollowStatus: askFollowStatus}: HomeProps) {
  const [hasFailed, setFailed] = useState(false);
  const navRightClickEvent = () => openColumns({activeUserId}, ClassAdd);
  const refreshDataDone = (result: {datas?: {id: string}[]} | undefined, {props}: PageContentHandle<Columns>) => {
    askFollowStatus({targetUserIds: (result?.datas ?? []).map(({id}) => id), type: 'group'});
    if (!result && !rowCount(props.groups)) setFailed(true);
  };
  // the rows above the popular columns load only on mount, so a retry remounts the whole list
  const list = hasFailed ? (
    <LoadFailedView reload={() => setFailed(false)} containerStyle={styles.rest} />
  ) : (
    <GroupListContainer
      component={PageContent<Columns>}
      dataType="hotGroups"
      groupType={SPECIAL_COLUMN}
      from={from}
      specialDatas={{recommend: SpecialColumnHomeRows}}
      pageConfig={{
        ...columnListConfig,
        noEmpty: true,
        activeUserId,
        analPayload: {code: 30206, event: '专栏主页-浏览热门专栏'},
        refreshDataDone,
        listCellProps: passThrough('from', 'userGroupIds'),
      }}
    />
  );
  return (
    <View style={styles.page}>
      {list}
      <NavBar
        title="专栏"
        showLeftImage
        {...(activeUserId && {
          showRightText: true,
          rightText: '我的专栏',
          rightAnalPayload: {code: 30201, event: '专栏主页-访问我的专栏'},
          rightClickEvent: navRightClickEvent,
        })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  rest: {flexGrow: 1},
});
