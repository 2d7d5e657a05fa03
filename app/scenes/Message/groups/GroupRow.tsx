import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Divider, RightDivider} from '@/app/components/Divider';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';
import UnreadBadge from '../UnreadBadge';
import {goGroupDetailPage} from './goGroupDetailPage';

interface GroupRowProps {
  groupId: string;
  name?: string;
  subType?: string;
  coverImage?: string;
  unreadCount: number;
  isLast: boolean;
  onPress: () => void;
}

/** A tap on the cover opens the group's page, a tap elsewhere its notices. */
export const GroupRow = ({groupId, name, subType, coverImage, unreadCount, isLast, onPress}: GroupRowProps) => (
  <View style={styles.ground}>
    <TouchRow changeUnderlayColor onPress={onPress} style={styles.row}>
      <TouchButton
        changeOpacity
        accessibilityLabel={`${name}的主页`}
        onPress={() => goGroupDetailPage({groupId, SocialType: subType, title: name})}
      >
        <CacheImage uri={smallImage(coverImage, COVER, COVER)} defaultSource={DefaultPhoto} style={styles.cover} />
      </TouchButton>
      <RowBody style={styles.body}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        {unreadCount > 0 && <UnreadBadge unreadCnt={unreadCount} />}
      </RowBody>
    </TouchRow>
    {isLast ? <Divider /> : <RightDivider />}
  </View>
);

const COVER = 48;

const styles = StyleSheet.create({
  ground: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15, paddingVertical: 10},
  cover: {width: COVER, height: COVER, borderRadius: 4},
  body: {flex: 1, flexDirection: 'row', alignItems: 'center', marginLeft: 12},
  name: {flex: 1, marginRight: 12, fontSize: Sizes.font14, lineHeight: 20, color: Colors.text21},
});
