import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {UserSchool} from '@/app/constants/userTypes';
import {open} from '@/app/router';
import type {Author} from '../parts/AuthorView';
import {PersonRow} from './PersonRow';

interface PubUserRankingProps {
  userInfo?: Author;
  detailInfo?: UserSchool;
  pubCount?: number;
  /** "find" if the user came from the find page. */
  comeFrom?: string;
}

/** One of the authors with the most contributions to a group. */
const PubUserRankingCell = memo(({userInfo = {}, detailInfo, pubCount = 0, comeFrom}: PubUserRankingProps) => (
  <PersonRow
    user={userInfo}
    line={detailInfo?.school}
    right={
      <View style={styles.count}>
        <Text style={styles.figure}>{pubCount}</Text>
        <Text style={styles.label}>总投稿</Text>
      </View>
    }
    customAnalPayload={comeFrom === 'find' ? {event: '发现-专栏-点击发文榜单'} : undefined}
    onPress={() => open('PERSONAL_PROFILE', {userId: userInfo.id})}
  />
));
export default PubUserRankingCell;

const styles = StyleSheet.create({
  count: {alignItems: 'center'},
  figure: {fontSize: Sizes.font20, lineHeight: 26, fontWeight: 'bold', color: Colors.mainTextColor},
  label: {fontSize: Sizes.font11, lineHeight: 16, color: Colors.text75},
});
