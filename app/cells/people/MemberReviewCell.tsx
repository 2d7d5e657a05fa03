import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import type {CellProps} from '@/app/components/lists/cell';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {ApplyStatus} from '@/packages/common/contract/feedShapes';
import {getOwnValue} from '@/packages/common/getOwnValue';
import type {Author} from '../parts/AuthorView';
import {profileOpener} from './PersonRow';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    handlePass?: (statusId?: string) => unknown;
    handleReject?: (statusId?: string) => unknown;
  }
}

interface Row extends Partial<CellProps> {
  id?: string;
  applyStatus?: string;
  creator?: Author;
  formatPubTime?: string;
}

const from = {source: 'classSiteDetail', subSource: 'memberApprove', objectId: ''};
const ends: Record<Exclude<ApplyStatus, 'approving'>, string> = {approved: '已通过', rejected: '已拒绝'};

/** A request to join a class. */
const MemberReviewCell = memo(({id, applyStatus, creator, formatPubTime, operations, config}: Row) => {
  const {id: userId, nickname} = creator ?? {};
  const openProfile = userId === config?.activeUserId ? undefined : profileOpener(userId, from);
  const review = () =>
    operations?.showActionSheet?.(index => {
      if (index === 0) operations.handlePass?.(id);
      if (index === 1) operations.handleReject?.(id);
    });
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <RoundAvatar person={creator} size={40} onPress={openProfile} />
        <View style={styles.texts}>
          <View style={styles.line}>
            <TouchButton changeOpacity onPress={openProfile} buttonStyle={styles.person}>
              <Text numberOfLines={1} style={styles.name}>
                {nickname}
              </Text>
            </TouchButton>
            <Text numberOfLines={1} style={styles.wish}>
              申请加入该班级
            </Text>
          </View>
          <Text style={styles.time}>{formatPubTime}</Text>
        </View>
        {applyStatus === 'approving' ? (
          <TouchButton changeOpacity onPress={review} style={styles.button}>
            <Text style={styles.review}>立即审核</Text>
          </TouchButton>
        ) : (
          <Text style={styles.time}>{getOwnValue(ends, applyStatus)}</Text>
        )}
      </View>
      <RightDivider />
    </View>
  );
});
export default MemberReviewCell;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 15},
  texts: {flex: 1, gap: 4},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  person: {flexShrink: 1, maxWidth: 120},
  name: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.textBB9},
  wish: {flexShrink: 0, fontSize: Sizes.font14, lineHeight: 20, color: Colors.mainTextColor},
  time: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  button: {minHeight: 44, justifyContent: 'center'},
  review: {fontSize: Sizes.font14, color: Colors.mainColor},
});
