import {useEffect, useLayoutEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {SearchBar} from '@/app/components/SearchBar';
import {useServiceDesk} from '@/app/components/useServiceDesk';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {open, popIfShowing, type SceneProps, useScene} from '@/app/router';
import {getLocationInfo, locationInfo} from '@/app/services/location';
import type {InjectedViewProps} from '@/packages/common/Container';
import type {SchoolRow} from '@/packages/common/contract/schools';
import * as SchoolApi from '@/packages/content/api/SchoolApi';
import type {ModifyUserProfileProvidedProps} from '@/packages/user/containers/ModifyUserProfileContainer';
import {activeUserId} from '@/packages/user/selectors/session';
import {AreaBar} from './AreaBar';
import {NameRow} from './NameRow';
import {useDeviceLocation} from './useDeviceLocation';

export const injectedProps = {activeUserId, locationInfo};
export const injectedActions = {getLocationInfo};

export type SchoolListProps = ModifyUserProfileProvidedProps &
  InjectedViewProps<typeof injectedProps, typeof injectedActions> &
  SceneProps['SCHOOL_LIST_VIEW'];

/** A search for schools by name, area code or location. Without a search, the list shows popular schools. */
type SchoolQuery = {searchKey: string; parentCode?: string; province?: string; city?: string; country?: string};

const PAGE = {pageSize: 20};

/** Finds a school and passes it to the page that asked for it. */
export function SchoolListView(props: SchoolListProps) {
  const {item, province, containerStyle, isAutoPosition, from, onChooseSchool} = props;
  const {id: sceneId} = useScene();
  const query = useRef<SchoolQuery>(undefined);
  const typed = useRef('');
  /** Code of the chosen area. Empty while the location of the device counts instead. */
  const parentCode = useRef('');
  const isChosen = useRef(false);
  const [areaText, setAreaText] = useState(province);
  const desk = useServiceDesk('school');

  const pages = useLocalPagination<SchoolRow>({
    startsManually: true,
    fetchPage: pageIndex =>
      query.current
        ? SchoolApi.searchSchool({...PAGE, pageIndex, ...query.current})
        : SchoolApi.getHotSchool({...PAGE, pageIndex}),
  });
  const load = (asked?: SchoolQuery) => {
    query.current = asked;
    return pages.restart();
  };

  const deviceLocation = useDeviceLocation(props, {
    onFound(names) {
      // forget the area, so that the user can choose the same one again
      setAreaText(undefined);
      parentCode.current = '';
      load({searchKey: typed.current, parentCode: '', ...names});
    },
    showHotSchools: () => load(),
  });

  // a layout effect, because the list would show as empty before the first request
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useLayoutEffect(() => {
    if (isAutoPosition) deviceLocation.begin();
    else load();
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only when the user has chosen an area
  useEffect(() => {
    if (!item || province === areaText) return;
    setAreaText(province);
    deviceLocation.showChosenArea(province);
    parentCode.current = item.code === undefined ? '' : String(item.code);
    // lists all schools of the area, even if there is a text in the search field
    load({searchKey: '', parentCode: parentCode.current});
  }, [item, province]);

  const search = () => {
    deviceLocation.keepResults();
    return load({searchKey: typed.current, parentCode: parentCode.current});
  };

  function choose(school: SchoolRow) {
    if (isChosen.current) return;
    isChosen.current = true;
    const {name, campus, code} = school;
    if (from === 'campusSquare') {
      const statFrom = calcuStatFromParam('school', {source: 'schoolSquare', subSource: 'searchSchool', objectId: ''});
      open('CAMPUS_DETAIL', {type: 'replace', groupId: campus, groupName: name, from: statFrom});
      return;
    }
    onChooseSchool?.(school);
    const schoolInfo = {school: name, campus, schoolCode: String(code)};
    popIfShowing(sceneId, {refresh: {chooseType: 'school', schoolInfo}});
  }

  return (
    <View style={styles.page}>
      <SearchBar
        placeholder="搜索你的学校"
        containerStyle={containerStyle}
        showBackArrow={osName === 'android'}
        onTextChange={text => {
          typed.current = text;
        }}
        onSearchBtnClicked={search}
        onSubmitEditing={search}
      />
      <AreaBar
        text={isAutoPosition ? deviceLocation.text : areaText || '选择学校所在的地区'}
        isUnknown={deviceLocation.isUnknown}
        button={isAutoPosition ? deviceLocation.button : ''}
        onPress={() => open('PROVINCE_VIEW', {containerStyle})}
        onButton={deviceLocation.retry}
      />
      <PagedList
        pages={pages}
        empty={
          <EmptyView
            emptyType="DEFAULT_NO_CONTENT"
            desc={'没有找到自己的学校？\n联系WEXA课代表添加学校吧'}
            showEmptyBtn
            emptyBtnText="立即反馈"
            emptyBtnClick={desk.ask}
            containerStyle={styles.rest}
          />
        }
        keyboardShouldPersistTaps="handled"
        keyExtractor={({code}) => String(code)}
        loadType="school"
        loadMoreOther={desk.ask}
        renderItem={({item: school, index}) => (
          <NameRow name={school.name} isLast={index === pages.rows.length - 1} onPress={() => choose(school)} />
        )}
      />
      {desk.isPreparing && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  rest: {flexGrow: 1},
});
