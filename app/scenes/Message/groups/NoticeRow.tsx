import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {Colors, Sizes} from '@/app/constants/Theme';
import {QuotationMarks} from '@/app/img';
import {open} from '@/app/router';
import {checkBlankSpace} from '@/app/services/CommonUtils';
import {goGroupDetailPage} from '@/app/services/groupPage';
import {jumpNotify} from '@/app/services/notifyLink';
import {parseTimeForMsg} from '@/app/services/times';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {MessageFields} from '@/packages/messaging/records/Message';

interface OfGroup {
  groupId: string;
  title: string;
  SocialType: string;
}

interface NoticeRowProps extends OfGroup {
  message: MessageFields;
  isLast: boolean;
}

/** Something that happened in the group. */
export const NoticeRow = memo(({message, isLast, ...group}: NoticeRowProps) => {
  const {timestamp, text, attributes} = message;
  const {notifyLink, content} = attributes.attrs?.notifyLink ? attributes.attrs : attributes;
  const time = <Text style={styles.time}>{parseTimeForMsg(timestamp)}</Text>;
  return (
    <View style={styles.ground}>
      {notifyLink ? (
        <TouchRow changeUnderlayColor onPress={() => goGroupDetailPage(group)} style={styles.row}>
          <RowBody label={`${group.title}的主页`}>{time}</RowBody>
          <Segments notifyLink={notifyLink} group={group} />
          {!checkBlankSpace(content) && (
            <View style={styles.quote}>
              <Image source={QuotationMarks} />
              <Text style={styles.content}>{content}</Text>
            </View>
          )}
        </TouchRow>
      ) : (
        <View style={styles.row}>
          {time}
          <Text style={styles.text}>{text}</Text>
        </View>
      )}
      {isLast ? <Divider /> : <RightDivider />}
    </View>
  );
});

const Segments = ({notifyLink, group}: {notifyLink: LinkSegment[]; group: OfGroup}) => (
  <Text style={styles.text}>
    {notifyLink.map((segment, index) =>
      segment.jumpType ? (
        <Text key={index} accessibilityRole="link" onPress={() => follow(segment, group)} style={styles.link}>
          {segment.text}
        </Text>
      ) : (
        segment.text
      ),
    )}
  </Text>
);

function follow({jumpType, jumpId}: LinkSegment, {title, SocialType}: OfGroup) {
  if (!jumpId) return;
  if (jumpType === 'user' || jumpType === 'feed') jumpNotify({jumpType, jumpId});
  if (jumpType === 'group') goGroupDetailPage({groupId: jumpId, title, SocialType});
  if (jumpType === 'groupSetting') {
    open('GROUP_SETTING_VIEW', {siteType: SocialType, groupId: jumpId, isGroupAdmin: true});
  }
}

const styles = StyleSheet.create({
  ground: {backgroundColor: Colors.white},
  row: {paddingHorizontal: 15, paddingVertical: 14},
  time: {marginBottom: 6, fontSize: Sizes.font12, color: Colors.textB4},
  text: {fontSize: Sizes.font14, lineHeight: 21, color: Colors.text75},
  link: {color: Colors.text81f0},
  quote: {flexDirection: 'row', marginTop: 8},
  content: {flex: 1, marginLeft: 8, fontSize: Sizes.font14, lineHeight: 23, color: Colors.text21},
});
