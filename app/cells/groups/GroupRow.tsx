import type {ReactNode} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {RightDivider} from '@/app/components/Divider';
import {HighlightedText} from '@/app/components/HighlightedText';
import type {CellProps} from '@/app/components/lists/cell';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto, ListCertification} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';
import type {GroupFields} from '@/packages/content/model/records/group/Group';

type Counts = 'articleCnt' | 'memberCnt' | 'followerCount';
type Shown = 'id' | 'name' | 'desc' | 'coverImage' | 'subType' | 'status' | Counts;

export interface GroupRowFields extends Partial<Pick<GroupFields, Shown> & CellProps> {
  /** In the columns that a plate recommends: the id of the recommendation. */
  statusId?: string;
}

interface GroupRowProps {
  group: GroupRowFields;
  counts: string;
  /** This text is highlighted in the name. */
  searchKey?: string;
  /** Shows a placeholder picture if the group has no cover. */
  hasPlaceholder?: boolean;
  hasNoDesc?: boolean;
  hasNoDivider?: boolean;
  right?: ReactNode;
  onPress?: () => void;
  onLongPress?: () => void;
  ignoresLongPress?: boolean;
}

export const atLeastZero = (count = 0) => Math.max(0, count);

export const GroupRow = ({
  group,
  counts,
  searchKey,
  hasPlaceholder,
  hasNoDesc,
  hasNoDivider,
  right,
  ...press
}: GroupRowProps) => (
  <View style={styles.block}>
    <TouchRow
      changeUnderlayColor
      underlayColor={Colors.bgColorF5}
      analPayload={group.config?.analPayload}
      {...press}
      style={styles.row}
    >
      <CacheImage
        uri={group.coverImage && smallImage(group.coverImage, SIZE, SIZE)}
        defaultSource={hasPlaceholder ? DefaultPhoto : undefined}
        style={styles.cover}
      />
      <RowBody style={styles.texts}>
        <View style={styles.line}>
          <Text numberOfLines={1} style={styles.name}>
            {searchKey ? <HighlightedText searchKey={searchKey} text={group.name} /> : group.name}
          </Text>
          {group.status === 'recognized' && group.subType === CLASS_SITE && <Image source={ListCertification} />}
        </View>
        {!hasNoDesc && (
          <Text numberOfLines={1} style={styles.text}>
            {group.desc}
          </Text>
        )}
        <Text numberOfLines={1} style={styles.text}>
          {counts}
        </Text>
      </RowBody>
      {right}
    </TouchRow>
    {!hasNoDivider && <RightDivider />}
  </View>
);

const SIZE = 60;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 15, paddingVertical: 12},
  cover: {width: SIZE, height: SIZE, borderRadius: 6, backgroundColor: Colors.bgF2},
  texts: {flex: 1, gap: 3},
  line: {flexDirection: 'row', alignItems: 'center', gap: 4},
  name: {flexShrink: 1, fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
