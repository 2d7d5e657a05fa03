import type {ImageSourcePropType} from 'react-native';
import {picture} from '@/app/img/picture';
import {
  NOTIFY_TYPE_ANNOUNCEMENT,
  NOTIFY_TYPE_COMMENT,
  NOTIFY_TYPE_FAV,
  NOTIFY_TYPE_FOLLOW,
  NOTIFY_TYPE_LIKE,
  NOTIFY_TYPE_RATOUT,
  NOTIFY_TYPE_REVIEW,
  NOTIFY_TYPE_STATUS,
  NOTIFY_TYPE_SYSTEM,
} from '@/packages/messaging/MessengerConstants';

export interface NoticeKind {
  name: string;
  /** Title of the page, if it differs from `name`. */
  title?: string;
  icon: ImageSourcePropType;
  /** Empty for notices from groups. */
  notifyType: string[];
  isHaveArrow?: boolean;
  SocialType?: 'plate' | 'interest' | 'classSite' | 'activity';
  /** For notices from groups: the prop with their unread count. */
  count?: 'plateCount' | 'interestCount' | 'classSiteCount' | 'activityCount';
  needBroadCastMsg?: boolean;
}

const SENIOR = ['Level4', 'Level5', 'SuperAdmin'];

const reports: NoticeKind = {
  name: '举报中心',
  notifyType: [NOTIFY_TYPE_RATOUT],
  icon: picture(require('./img/notice_report.png')),
};

const sections: NoticeKind[][] = [
  [
    {
      name: 'WEXA广播',
      notifyType: [NOTIFY_TYPE_SYSTEM, NOTIFY_TYPE_ANNOUNCEMENT],
      icon: picture(require('./img/notice_boardcast.png')),
      needBroadCastMsg: true,
    },
    reports,
  ],
  [
    {name: '点评', notifyType: [NOTIFY_TYPE_REVIEW], icon: picture(require('./img/notice_comments.png'))},
    {name: '评论与回复', notifyType: [NOTIFY_TYPE_COMMENT], icon: picture(require('./img/notice_reply.png'))},
    {
      name: '喜欢与收藏',
      notifyType: [NOTIFY_TYPE_LIKE, NOTIFY_TYPE_FAV],
      icon: picture(require('./img/notice_like.png')),
    },
    {name: '动态', title: '@动态', notifyType: [NOTIFY_TYPE_STATUS], icon: picture(require('./img/notice_at.png'))},
  ],
  [
    {
      name: '版块',
      SocialType: 'plate',
      count: 'plateCount',
      notifyType: [],
      icon: picture(require('./img/notice_plate.png')),
      isHaveArrow: true,
    },
    {
      name: '专栏',
      SocialType: 'interest',
      count: 'interestCount',
      notifyType: [],
      icon: picture(require('./img/mine_column.png')),
      isHaveArrow: true,
    },
    {
      name: '校园',
      SocialType: 'classSite',
      count: 'classSiteCount',
      notifyType: [],
      icon: picture(require('./img/notice_class.png')),
      isHaveArrow: true,
    },
    {
      name: '活动练笔',
      SocialType: 'activity',
      count: 'activityCount',
      notifyType: [],
      icon: picture(require('./img/notice_activity.png')),
      isHaveArrow: true,
    },
  ],
  [{name: '粉丝', notifyType: [NOTIFY_TYPE_FOLLOW], icon: picture(require('./img/notice_friend.png'))}],
];

const standard = sections.map(rows => rows.filter(row => row !== reports));

/** Only users whose role can act on reports get the row for reports. */
export const noticeSections = (editorRole?: string) => (SENIOR.includes(editorRole ?? '') ? sections : standard);
