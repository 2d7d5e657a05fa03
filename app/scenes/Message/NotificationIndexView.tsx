import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {RedDot} from '@/app/components/RedDot';
import {TouchButton} from '@/app/components/TouchButton';
import {useBlockPressesOnChange} from '@/app/components/useBlockPressesOnChange';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRightGrey} from '@/app/img';
import {open} from '@/app/router';
import type {NotificationProvidedProps} from '@/packages/messaging/containers/notificationContainers';
import {type NoticeKind, noticeSections} from './noticeRows';

/** The kinds of notices. A red dot marks those with unread notices. */
export function NotificationIndexView(props: NotificationProvidedProps) {
  const {staticNotifyData, editorRole} = props;
  const sections = noticeSections(editorRole);
  // `editorRole` can load later than the page, and adds a second row to the first section
  useBlockPressesOnChange(sections[0].length);
  const unreadOf = ({notifyType}: NoticeKind) =>
    notifyType.reduce((sum, type) => sum + (staticNotifyData[type]?.unreadCount ?? 0), 0);

  function press(row: NoticeKind) {
    const {notifyType, name, title = name, SocialType, needBroadCastMsg} = row;
    // read the count now, because the page marks its notices as read
    const unread = unreadOf(row);
    if (SocialType) open('SOCIAL_NOTIFY_LIST', {SocialType, title});
    else open('NOTIFY_DETAIL', {notifyTypes: notifyType, title, unread, needBroadCastMsg});
  }

  return (
    <ScrollView contentContainerStyle={styles.page} showsVerticalScrollIndicator={false}>
      {sections.map((rows, index) => (
        <View key={rows[0].name} style={index > 0 && styles.section}>
          {rows.map((row, at) => (
            <View key={row.name} style={styles.ground}>
              <NoticeRowView
                row={row}
                hasNews={(row.count ? props[row.count] : unreadOf(row)) > 0}
                onPress={() => press(row)}
              />
              {at === rows.length - 1 ? <Divider /> : <RightDivider />}
            </View>
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

interface NoticeRowViewProps {
  row: NoticeKind;
  hasNews: boolean;
  onPress: () => void;
}

const NoticeRowView = ({row: {name, icon, isHaveArrow}, hasNews, onPress}: NoticeRowViewProps) => (
  <TouchButton onPress={onPress} changeUnderlayColor style={styles.row}>
    <Image source={icon} />
    <Text style={styles.name}>{name}</Text>
    {hasNews && <RedDot style={styles.dot} />}
    {isHaveArrow ? <Image source={ArrowRightGrey} /> : <View style={styles.noArrow} />}
  </TouchButton>
);

const styles = StyleSheet.create({
  page: {paddingBottom: PAGE_PADDING_BOTTOM + 20},
  section: {marginTop: 9},
  ground: {backgroundColor: Colors.white},
  row: {height: 51, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15},
  name: {flex: 1, marginLeft: 12, fontSize: Sizes.font15, color: Colors.text21},
  dot: {position: 'relative', width: 8, height: 8, borderRadius: 4, marginRight: 8},
  noArrow: {width: 12},
});
