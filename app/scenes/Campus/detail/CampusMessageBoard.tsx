import {StyleSheet} from 'react-native';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import type {AnalyticsPayload} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {MessageBoardEntry} from '../../Group/blocks/MessageBoardEntry';
import type {GroupPageProps} from '../../Group/groupPage';

interface CampusMessageBoardProps extends Pick<GroupPageProps, 'site' | 'groupId' | 'isGroupAdmin' | 'activeUserId'> {
  customAnalPayload?: AnalyticsPayload;
}

/** The link to a school's message board. */
export function CampusMessageBoard({site, groupId, isGroupAdmin, activeUserId, ...rest}: CampusMessageBoardProps) {
  const {name = '', subType = ''} = site;
  const id = groupId || site.id || '';
  return (
    <MessageBoardEntry
      isGroupAdmin={isGroupAdmin}
      activeUserId={activeUserId}
      customAnalPayload={rest.customAnalPayload}
      msgNum={site.totalCommentCount}
      parentInfo={{type: 'group', id, subType, name}}
      notifyPayload={{name, groupId: id, groupType: subType}}
      backgroundColor={Colors.campusColor}
      discussionPlaceHolder="留言板"
      discussionStyle={styles.foot}
    />
  );
}

const styles = StyleSheet.create({foot: {paddingBottom: PAGE_PADDING_BOTTOM}});
