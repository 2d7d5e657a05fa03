import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {Avatar} from '@/app/components/Avatar';
import {RightDivider} from '@/app/components/Divider';
import {HighlightedText} from '@/app/components/HighlightedText';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ListCertification} from '@/app/img';
import {open} from '@/app/router';
import {searchTypes} from '@/app/services/searchService';
import type {FoundGroup} from '@/packages/common/contract/groupShapes';

interface SearchGroupCellProps {
  hit: FoundGroup;
  searchKey: string;
  searchType: number;
}

/** How each kind of group shows among the results, and which page it opens. */
const looks = {
  column: {
    size: 60,
    payload: {code: 20206, event: '全站搜索-浏览专栏'},
    line: ({desc}: FoundGroup) => desc,
    open: (groupId: string, from: string) => open('GROUP_DETAIL_VIEW', {groupId, groupType: 'interest', from}),
    origin: 'column',
  },
  campus: {
    size: 50,
    payload: {code: 20208, event: '全站搜索-浏览班级'},
    line: () => undefined,
    open: (groupId: string, from: string) => open('CAMPUS_DETAIL', {groupId, from}),
    origin: 'schoolDetail',
  },
  classSite: {
    size: 50,
    payload: {code: 20208, event: '全站搜索-浏览班级'},
    line: ({campus}: FoundGroup) => campus,
    open: (groupId: string, from: string) => open('GROUP_DETAIL_VIEW', {groupId, groupType: 'classSite', from}),
    origin: 'classSite',
  },
};

function lookOf(searchType: number, {subType}: FoundGroup) {
  if (searchType === searchTypes.searchColumns) return looks.column;
  return subType === 'campus' ? looks.campus : looks.classSite;
}

export const SearchGroupCell = memo(({hit, searchKey, searchType}: SearchGroupCellProps) => {
  const {id, name, coverImage = '', status, subType, articleCnt, followCnt, memberCnt} = hit;
  const look = lookOf(searchType, hit);
  const line = look.line(hit);
  const people = subType === 'interest' ? `${atLeastZero(followCnt)}人关注` : `${atLeastZero(memberCnt)}名成员`;
  const openGroup = () =>
    look.open(id, calcuStatFromParam(look.origin, {source: 'searchResult', subSource: '', objectId: id}));
  return (
    <View style={styles.block}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        analPayload={look.payload}
        onPress={openGroup}
        style={styles.row}
      >
        <Avatar uri={coverImage} width={look.size} height={look.size} radius={6} onPress={openGroup} />
        <RowBody style={styles.texts}>
          <View style={styles.line}>
            <HighlightedText searchKey={searchKey} text={name} numberOfLines={1} style={styles.name} />
            {status === 'recognized' && <Image source={ListCertification} />}
          </View>
          {Boolean(line) && (
            <HighlightedText
              searchKey={searchKey}
              text={line}
              plainColor={Colors.text75}
              numberOfLines={1}
              style={styles.about}
            />
          )}
          <Text style={styles.counts}>{`${atLeastZero(articleCnt)}篇作品 · ${people}`}</Text>
        </RowBody>
      </TouchRow>
      <RightDivider />
    </View>
  );
});

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 15, paddingVertical: 12},
  texts: {flex: 1, gap: 3},
  line: {flexDirection: 'row', alignItems: 'center', gap: 4},
  name: {flexShrink: 1, fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold'},
  about: {fontSize: Sizes.font12, lineHeight: 17},
  counts: {fontSize: Sizes.font11, lineHeight: 15, color: Colors.textB4},
});
