import {Image as Cover} from 'expo-image';
import {useState} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {failureText} from '@/app/cells/runWithToast';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RowBody} from '@/app/components/rows/TouchRow';
import {type AnalyticsPayload, TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {useFailedSources} from '@/app/components/useFailedSources';
import {useSinglePress} from '@/app/components/useSinglePress';
import {Colors, Sizes} from '@/app/constants/Theme';
import {HomeChat, HomelLikeNor, HomelLikeSel, HomeQuotationMarksDowm, HomeQuotationMarksUp} from '@/app/img';
import {secureUrl} from '@/app/platform/webUrl';
import {open} from '@/app/router';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {type Commenter, openDailyComments} from './dailyComments';
import {like, unlike} from './data/dailyActions';
import type {PlainDaily} from './data/dailySelectors';

interface DailyHeaderCardProps {
  data: PlainDaily;
  activeUserId?: string;
  activeUserInfo?: Commenter;
}

const liking = {actions: {like, unlike}} satisfies ContainerSpec<DailyHeaderCardProps>;

export const DailyHeaderCard = (props: DailyHeaderCardProps) => (
  <Container spec={liking} component={HeaderCard} {...props} />
);

function HeaderCard({
  data,
  activeUserId,
  activeUserInfo,
  like,
  unlike,
}: DailyHeaderCardProps & ProvidedProps<typeof liking>) {
  const {objectId = '', title, likeUsers = [], likeCount, commentCount, imageInfo} = data;
  const isLiked = likeUsers.some(({id}) => id === activeUserId);

  const toggleLike = useSinglePress(async (button: TouchButtonHandle) => {
    button.handleLoading(true);
    const params = {parentType: 'dailyReport', parentId: objectId, userId: activeUserId} as const;
    const result = await outcome(isLiked ? unlike : like, params);
    button.handleLoading(false);
    if (result.ok) showToast({text: isLiked ? '取消喜欢成功' : '喜欢成功', type: 'success'});
    else showToast({text: failureText(result.error, '喜欢失败')});
    return result.ok;
  });
  const handleToggleLike = (button: TouchButtonHandle) => (activeUserId ? toggleLike(button) : open('LOGIN_VIEW'));
  const handleCommentDetail = () =>
    activeUserId ? openDailyComments(data, activeUserId, activeUserInfo) : open('LOGIN_VIEW');

  return (
    <View style={styles.card}>
      <RowBody label={title}>
        <CoverPicture {...imageInfo} />
      </RowBody>
      <View style={styles.buttons}>
        <Count
          label={isLiked ? '取消喜欢' : '喜欢'}
          picture={isLiked ? HomelLikeSel : HomelLikeNor}
          count={atLeastZero(likeCount)}
          onPress={handleToggleLike}
          event={{event: '日报-点击卡片点赞', code: 10501}}
        />
        <Count
          label="评论"
          picture={HomeChat}
          count={atLeastZero(commentCount)}
          onPress={handleCommentDetail}
          event={{event: '日报-点击卡片评论', code: 10401}}
        />
      </View>
    </View>
  );
}

interface CountProps {
  label: string;
  picture: ImageSourcePropType;
  count: number;
  onPress: (button: TouchButtonHandle) => void;
  event: AnalyticsPayload;
}

const Count = ({label, picture, count, onPress, event}: CountProps) => (
  <TouchButton
    changeOpacity
    accessibilityLabel={`${label} ${count}`}
    onPress={onPress}
    customAnalPayload={event}
    style={styles.button}
  >
    <Image source={picture} />
    <Text style={styles.count}>{count}</Text>
  </TouchButton>
);

const WIDTH = PAGE_WIDTH - 60;
const USUAL = 2 / 3;

/** Shows an outline of the picture's size while the picture loads, so that nothing moves. */
function CoverPicture({url = '', width = 0, height = 0}: PlainDaily['imageInfo'] = {}) {
  const [showImageCard, setShown] = useState(false);
  const [failed, addFailed] = useFailedSources();
  const size = {width: WIDTH, height: WIDTH * (width > 0 && height > 0 ? height / width : USUAL)};
  const handleImageOnload = ({source}: {source?: {url?: string}}) => source?.url && setShown(true);
  return (
    <View>
      {!showImageCard && <Outline height={size.height} />}
      {Boolean(url) && !failed.includes(url) && (
        <Cover
          source={{uri: secureUrl(url)}}
          onLoad={handleImageOnload}
          onError={() => addFailed(url)}
          style={showImageCard ? [size, styles.cover] : styles.coming}
        />
      )}
    </View>
  );
}

const Outline = ({height}: {height: number}) => (
  <View aria-hidden style={[styles.outline, {minHeight: height}]}>
    <Text style={[styles.bar, styles.heading]}>标题标题标题</Text>
    <Text style={[styles.bar, styles.centred]}>solarTime</Text>
    <Image source={HomeQuotationMarksUp} />
    {INTRO.map((width, index) => (
      <Text key={index} style={[styles.bar, {width}]}>
        intro
      </Text>
    ))}
    <Image source={HomeQuotationMarksDowm} style={styles.right} />
    <Text style={[styles.bar, {width: (PAGE_WIDTH - 30) / 4}]}>dictumAuthor</Text>
  </View>
);

const INTRO = ['100%', '100%', '100%', '100%', (PAGE_WIDTH - 30) / 2] as const;

const styles = StyleSheet.create({
  card: {width: PAGE_WIDTH, paddingTop: 65, paddingHorizontal: 30},
  cover: {borderRadius: 4},
  // hides the picture while it loads
  coming: {position: 'absolute', width: WIDTH, height: 1},
  outline: {gap: 6, justifyContent: 'space-between'},
  bar: {
    height: 12,
    fontSize: 12,
    lineHeight: 12,
    overflow: 'hidden',
    color: Colors.bgColor,
    backgroundColor: Colors.bgColor,
  },
  heading: {height: 20, fontSize: 20, lineHeight: 20, alignSelf: 'center'},
  centred: {alignSelf: 'center'},
  right: {alignSelf: 'flex-end'},
  buttons: {flexDirection: 'row', justifyContent: 'flex-end', gap: 8, marginTop: 8, marginRight: -10},
  button: {minWidth: 60, height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 5},
  count: {fontSize: Sizes.font13, color: Colors.text96},
});
