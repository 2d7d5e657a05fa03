import type {AnalyticsPayload} from '@/app/components/TouchButton';
import {isForwardType} from '@/app/constants/DynamicTypes';

/** Events for a forward with a text, for one without, and for any other entry. */
type Payloads = [withMessage: Payload, forward: Payload, other: Payload];
type Payload = [event: string, code: number] | undefined;

const same = (event: string, code: number): Payloads => [
  [event, code],
  [event, code],
  [event, code],
];

const payloads = {
  article: {
    timeline: [
      ['关注页-点击有内容卡片文章', 30205],
      ['关注页-点击动态文章', 30204],
      ['关注页-点击文章', 30203],
    ],
    own: [
      ['个人主页-动态-点击有内容卡片文章', 40104],
      ['个人主页-动态-点击动态文章', 40103],
      ['个人主页-动态-点击文章', 40102],
    ],
    other: same('Ta人主页-动态-点击文章', 50102),
  },
  /** An additional event, sent when the article opens. */
  count: {
    timeline: same('关注页-进入文章详情页的人数', 60201),
    own: same('个人主页-动态-进入文章详情页的人数', 60201),
    other: same('Ta人主页-动态-进入文章详情页的人数', 60201),
  },
  more: {
    timeline: same('关注页-点击动态操作', 30202),
    own: same('个人主页-点击动态操作', 40101),
    other: same('Ta人主页-点击转发', 50101),
  },
  like: {
    timeline: [
      ['关注页-点击有内容卡片点赞', 30208],
      ['关注页-点击动态点赞', 30207],
      ['关注页-点击原创卡片点赞', 30206],
    ],
    own: [
      ['个人主页--动态-点击有内容卡片点赞', 40107],
      ['个人主页--动态-点击动态点赞', 40106],
      ['个人主页--动态-点击动态点赞', 40105],
    ],
    other: [
      ['Ta人主页--动态-点击有内容卡片文章', 50104],
      ['Ta人主页--动态-点击动态文章', 50103],
      ['Ta人主页-动态-点击动态点赞', 50105],
    ],
  },
  comment: {
    timeline: [['关注页-点击有内容动态评论', 30212], ['关注页-点击动态评论', 30209], undefined],
    own: same('个人主页--动态-点击动态评论', 40108),
    other: [
      ['Ta人主页-点击有内容动态评论', 50108],
      ['Ta人主页-动态-点击动态评论', 50106],
      ['Ta人主页-动态-点击动态评论', 50106],
    ],
  },
  forward: {
    timeline: [
      ['关注页-点击有内容动态转发', 30211],
      ['关注页-点击动态转发', 30210],
      ['关注页-点击动态转发', 30210],
    ],
    own: same('个人主页--动态-点击动态转发', 40109),
    other: [
      ['Ta人主页-点击有内容动态转发', 50109],
      ['Ta人主页-动态-点击动态转发', 50107],
      ['Ta人主页-动态-点击动态转发', 50107],
    ],
  },
} satisfies Record<string, Record<'timeline' | 'own' | 'other', Payloads>>;

interface AnalyticsContext {
  status?: {type?: string; message?: string};
  activeUserId?: string;
  passedProps?: {parent?: string; userId?: string};
}

/** The analytics event for a press on an entry. Undefined outside the timeline and profiles. */
export function analyticsPayloadOf(
  what: keyof typeof payloads,
  {status = {}, activeUserId, passedProps = {}}: AnalyticsContext,
) {
  const {parent, userId} = passedProps;
  if (parent !== 'timeline' && parent !== 'personalProfile') return undefined;
  const place = parent === 'timeline' ? parent : userId === activeUserId ? 'own' : 'other';
  const kind = isForwardType(status.type) ? (status.message ? 0 : 1) : 2;
  const payload: Payload = payloads[what][place][kind];
  return payload && ({event: payload[0], code: payload[1]} satisfies AnalyticsPayload);
}
