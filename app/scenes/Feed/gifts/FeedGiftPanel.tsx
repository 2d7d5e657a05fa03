import {memo} from 'react';
import {Image, ImageBackground, ScrollView, StyleSheet, Text, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MoreUser, TitleBgCenter, TitleBgLeft, TitleBgRight} from '@/app/img';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {SectionPlaceholder} from '../../Comment/DiscussionSection';
import {GOODS_TYPE, setPayInfo, setRewardSuccessCallback, setUserInfo} from '../../Reward/PayActions';
import {showRewardStep} from '../../Reward/rewardSteps';
import type {FeedDetailProps} from '../detail/feedDetailProps';
import type {PartState} from '../detail/useFeedParts';
import {type ScoreType, ScoreTypes} from './ScoreTypes';

interface FeedGiftPanelProps extends Given {
  load: PartState;
  reload: () => void;
}

type Given = Pick<
  FeedDetailProps,
  | 'feedId'
  | 'title'
  | 'abstract'
  | 'likeDegree'
  | 'activeUserId'
  | 'activeUserInfo'
  | 'activeUserDetail'
  | 'creatorId'
  | 'giftCountDetail'
  | 'likeUserCount'
  | 'likeUserList'
  | 'postDeluxeLike'
  | 'fetchFeedDeluxeLikeCountDetail'
>;

export const FeedGiftPanel = memo((props: FeedGiftPanelProps) => (
  <View style={styles.panel}>
    <Divider />
    <LikeDegree count={props.likeDegree} />
    <ScrollView
      horizontal
      bounces={false}
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.cards}
    >
      {ScoreTypes.map(gift => (
        <GiftCard
          key={gift.type}
          gift={gift}
          count={isKnown(props) ? props.giftCountDetail[gift.type] || 0 : undefined}
          onPress={() => give(gift, props)}
        />
      ))}
    </ScrollView>
    <RightDivider />
    {isKnown(props) ? (
      <Givers {...props} />
    ) : (
      <SectionPlaceholder
        text="送礼物记录"
        hasFailed={props.load === 'failed'}
        reload={props.reload}
        style={styles.awaited}
      />
    )}
  </View>
));

/** Stored counts are shown until new ones are loaded. */
const isKnown = ({load, giftCountDetail}: FeedGiftPanelProps) =>
  load === 'ready' || Object.keys(giftCountDetail).length > 0;

const LikeDegree = ({count}: {count?: number}) => (
  <View style={styles.title}>
    <Image source={TitleBgLeft} />
    <ImageBackground source={TitleBgCenter} resizeMode="stretch" style={styles.titleText}>
      <Text style={styles.likes}>文章喜欢度:</Text>
      <Text style={[styles.likes, styles.count]}>{count}</Text>
    </ImageBackground>
    <Image source={TitleBgRight} />
  </View>
);

interface GiftCardProps {
  gift: ScoreType;
  /** How many the article has received; missing until loaded. */
  count?: number;
  onPress: () => void;
}

const GiftCard = ({gift, count, onPress}: GiftCardProps) => (
  <TouchButton
    changeUnderlayColor
    onPress={() => onPress()}
    customAnalPayload={gift.customAnalPayload}
    buttonStyle={styles.card}
    style={styles.inCard}
  >
    <Image source={gift.icon} style={styles.icon} />
    <Text style={styles.name}>{gift.name}</Text>
    <Text style={styles.note}>{gift.type === 'reward' ? '给作者鼓励' : `喜欢度${gift.addLike}`}</Text>
    <Text style={styles.note}>{count === undefined ? '\u00a0' : `收到${count}${gift.unit}`}</Text>
  </TouchButton>
);

function give(gift: ScoreType, props: FeedGiftPanelProps) {
  const {feedId, activeUserId, creatorId, activeUserDetail, postDeluxeLike} = props;
  if (!activeUserId) return open('LOGIN_VIEW');
  if (gift.type === 'reward') return tip(props);
  if (activeUserId === creatorId) return showToast({text: '不能给自己送礼物哦'});
  // without a loaded profile the user's points are unknown, not 0
  const known = activeUserDetail?.id ? activeUserDetail : undefined;
  open('FEED_SEND_GIFT', {feedId, gift, activeUserDetail: known, postDeluxeLike});
}

function tip({feedId, title = '', abstract, activeUserId, activeUserInfo, creatorId, ...actions}: FeedGiftPanelProps) {
  if (osName === 'ios') return showRewardStep('iosMessage');
  if (activeUserId === creatorId) return showToast({text: '不可给自己的文章进行赞赏哦'});
  setPayInfo({feedId, subject: title, body: abstract || title, goodsType: GOODS_TYPE.REWARD});
  setUserInfo(activeUserInfo);
  setRewardSuccessCallback(() => {
    actions.fetchFeedDeluxeLikeCountDetail({feedId, noLocalCache: true, noCache: true, platform: osName});
  });
  showRewardStep('chooseMoney');
}

const SHOWN = 3;

function Givers({feedId, activeUserId, creatorId, likeUserCount = 0, likeUserList = []}: FeedGiftPanelProps) {
  const from = calcuStatFromParam('user', {source: 'feedDetail', subSource: 'gift', objectId: ''});
  const openRecord = () => open('REWARD_RECORD', {feedId, activeUserId, creatorId, from});
  return (
    <View style={styles.givers}>
      <Text style={styles.sent}>{`${Math.max(0, likeUserCount)}人送来了礼物`}</Text>
      <TouchRow
        onPress={openRecord}
        customAnalPayload={{code: 60209, event: '文章详情-查看送礼物记录'}}
        style={styles.avatars}
      >
        <RowBody label="送礼物记录" style={StyleSheet.absoluteFill}>
          {null}
        </RowBody>
        {likeUserList.slice(0, SHOWN).map(person => (
          <RoundAvatar key={person.id} person={person} size={24} onPress={openRecord} />
        ))}
        {likeUserList.length > SHOWN && <Image source={MoreUser} />}
      </TouchRow>
    </View>
  );
}

const UNIT = (PAGE_WIDTH - 30) / 43;

const styles = StyleSheet.create({
  panel: {backgroundColor: Colors.white},
  title: {flexDirection: 'row', justifyContent: 'center', marginTop: 32, marginBottom: 8},
  titleText: {width: 140, height: 24, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 4},
  likes: {fontSize: Sizes.font13, color: Colors.mainColor},
  count: {fontWeight: 'bold'},
  strip: {height: 150},
  cards: {alignItems: 'center', gap: UNIT, paddingHorizontal: 15},
  card: {
    width: 10 * UNIT,
    height: 118,
    borderRadius: 4,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: osName === 'ios' ? Colors.white : Colors.BrColor,
    backgroundColor: Colors.white,
    boxShadow: '0 1px 6px rgba(0, 0, 0, 0.08)',
  },
  inCard: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 2},
  icon: {width: 40, height: 40, borderRadius: 20, marginBottom: 2},
  name: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.mainTextColor},
  note: {fontSize: Sizes.font11, lineHeight: 15, color: Colors.text96},
  awaited: {minHeight: 45},
  givers: {
    minHeight: 45,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 15,
  },
  sent: {fontSize: Sizes.font13, color: Colors.text75},
  avatars: {
    minHeight: 45,
    minWidth: 60,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 6,
    paddingHorizontal: 15,
  },
});
