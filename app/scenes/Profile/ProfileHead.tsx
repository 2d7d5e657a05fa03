import {useRef} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {FollowButton, followStatusEnum} from '@/app/cells/parts/FollowButton';
import {countOrDash} from '@/app/components/lists/countOrDash';
import type {ActionSheetHandle} from '@/app/components/menus/actionSheet';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {ImageSheet} from '@/app/components/pictures/ImageSheet';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {getUserTypeProps} from '@/app/constants/IdentityIcons';
import {Colors, Sizes} from '@/app/constants/Theme';
import * as images from '@/app/img';
import type {PickedImage} from '@/app/platform/imagePicker';
import {open} from '@/app/router';
import {openChat} from '@/app/services/chats';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {useReload} from '@/packages/common/useReload';
import type {FollowStatus} from '@/packages/user/followStatus';
import {handleFollowee, handleFollower} from './openFollows';
import type {ProfileProps} from './profileProps';
import type {ProfileDatas} from './useProfileDatas';

interface ProfileHeadProps {
  page: ProfileProps;
  isOwn: boolean;
  datas: ProfileDatas;
  onPickCover: (image: PickedImage) => void;
}

export function ProfileHead({page, isOwn, datas, onPickCover}: ProfileHeadProps) {
  const {userInfo = {}, certifiedTeacher, editorRole} = page;
  const sheet = useRef<ActionSheetHandle>(null);
  const badges = [certifiedTeacher ? 'certifiedTeacher' : '', userInfo.type, editorRole].flatMap(
    name => getUserTypeProps(name) ?? [],
  );
  return (
    <View style={styles.head}>
      <Portrait user={userInfo} isMember={datas.vipInfos.length > 0} />
      <View style={styles.line}>{datas.isKnown && <Name user={userInfo} />}</View>
      <View style={styles.badges}>
        {badges.map((badge, index) => (
          <Image key={index} source={badge} />
        ))}
      </View>
      {!certifiedTeacher && <School detail={page.userDetail} isAwaited={datas.isAwaited} />}
      <Counts page={page} datas={datas} />
      {isOwn ? (
        <PictureButton label="编辑资料" image={images.EditInformation} onPress={() => open('EDIT_PROFILE_VIEW')} />
      ) : (
        <View style={styles.buttons}>
          <FollowPicture userId={page.userId} onChanged={datas.reload} />
          <PictureButton
            label="私信"
            image={images.MinePrivateLetter}
            analPayload={{code: 70203, event: '用户详情-发送私信'}}
            onPress={() => privateMsg(page)}
          />
        </View>
      )}
      {isOwn && (
        <View style={styles.change}>
          <PictureButton label="更换封面" image={images.EditCover} onPress={() => sheet.current?.actionSheet.show()} />
          <ImageSheet ref={sheet} callback={onPickCover} />
        </View>
      )}
    </View>
  );
}

function Portrait({user, isMember}: {user: ProfileProps['userInfo']; isMember: boolean}) {
  const {avatar} = user;
  const showWhole = () => open('FULL_IMAGE_VIEWER', {imageUrls: [{url: `${avatar}?imageView2/0/w/500/format/jpg`}]});
  return (
    <View style={[styles.ring, isMember && styles.goldRing]}>
      <RoundAvatar person={user} size={AVATAR} onPress={avatar ? showWhole : undefined} />
      {isMember && <Image source={images.PersonalVipCrown} accessibilityLabel="会员" style={styles.crown} />}
    </View>
  );
}

const Name = ({user}: {user: ProfileProps['userInfo']}) => (
  <>
    <Text numberOfLines={1} style={styles.nickname}>
      {user.nickname}
    </Text>
    <Image
      source={user.gender === 0 ? images.MineFemale : images.MineMale}
      accessibilityLabel={user.gender === 0 ? '女' : '男'}
    />
  </>
);

/** Reserves the height of one line until it is known whether the user has a school. */
function School({detail, isAwaited}: {detail: ProfileProps['userDetail']; isAwaited: boolean}) {
  const text = [detail?.school, detail?.grade, detail?.classNo].filter(Boolean).join(' ');
  if (!text && !isAwaited) return null;
  return (
    <Text numberOfLines={2} style={styles.school}>
      {text}
    </Text>
  );
}

function Counts({page, datas}: {page: ProfileProps; datas: ProfileDatas}) {
  const {articleCount, wordCount, likeDegree, followerCount, followeeCount} = datas.userDetailCount;
  if (datas.hasFailed) return <FailedCounts reload={datas.reload} />;
  if (page.certifiedTeacher) {
    return (
      <View style={styles.counts}>
        <CountLink text={`关注 ${countOrDash(followeeCount)}`} onPress={() => handleFollowee(page)} />
        <CountLink text={`粉丝 ${countOrDash(followerCount)}`} onPress={() => handleFollower(page)} />
      </View>
    );
  }
  const [articles, words] = [articleCount, wordCount].map(count => countOrDash(count && Math.max(0, count)));
  const texts = [`作品 ${articles}`, `字数 ${words}`, `喜欢 ${countOrDash(likeDegree)}`];
  return <Text style={styles.count}>{texts.join('  ')}</Text>;
}

const CountLink = ({text, onPress}: {text: string; onPress: () => void}) => (
  <TouchButton changeOpacity hitSlop={10} onPress={onPress}>
    <Text style={styles.count}>{text}</Text>
  </TouchButton>
);

const FailedCounts = ({reload}: {reload: () => void}) => <CountLink text="点击重新加载" onPress={useReload(reload)} />;

const NOT_FOLLOWING = {source: images.MineAttention, accessibilityLabel: '关注'};
const followPictures: Record<FollowStatus, typeof NOT_FOLLOWING> = {
  [followStatusEnum.NOFOLLOWRELATION]: NOT_FOLLOWING,
  [followStatusEnum.BEFOLLOWED]: NOT_FOLLOWING,
  [followStatusEnum.FOLLOWED]: {source: images.MineFollowing, accessibilityLabel: '已关注'},
  [followStatusEnum.FOLLOWEDEACH]: {source: images.MineFollowEachOther, accessibilityLabel: '相互关注'},
};

const FollowPicture = ({userId, onChanged}: {userId?: string; onChanged: () => void}) => (
  <FollowButton
    followeeId={userId}
    isSingle
    analPayload={{code: 70202, event: '用户详情-关注用户'}}
    renderCustomView={(_isOpen, status) => <Image {...(getOwnValue(followPictures, status) ?? NOT_FOLLOWING)} />}
    getLoadingStyle={isOpen => (isOpen ? styles.following : styles.unfollowing)}
    handleFollowCallback={onChanged}
  />
);

async function privateMsg({userId = '', activeUserId, followStatus, userInfo}: ProfileProps) {
  if (!activeUserId) return open('LOGIN_VIEW', {});
  if (!followStatus) return;
  const follows = followStatus === followStatusEnum.FOLLOWED || followStatus === followStatusEnum.FOLLOWEDEACH;
  if (!follows) return showToast({text: '必须关注之后才能私信'});
  const isOpen = await openChat({userId, title: userInfo?.nickname, otherInfo: [userInfo]});
  if (!isOpen) showToast({text: '网络错误'});
}

interface PictureButtonProps {
  label: string;
  image: React.ComponentProps<typeof Image>['source'];
  analPayload?: {code: number; event: string};
  onPress: () => void;
}

const PictureButton = ({label, image, ...press}: PictureButtonProps) => (
  <TouchButton changeOpacity accessibilityLabel={label} hitSlop={8} {...press}>
    <Image source={image} />
  </TouchButton>
);

const AVATAR = 76;
/** Height of the badges, reserved so that nothing moves when they have loaded. */
const BADGE = 18;

// the spinner is as large as the picture that it replaces
const waiting = {width: 73, height: 28, borderRadius: 2} as const;

const styles = StyleSheet.create({
  following: {...waiting, color: Colors.mainColor, backgroundColor: Colors.white},
  unfollowing: {...waiting, color: Colors.white, backgroundColor: '#8cb5e1'},
  head: {
    width: PAGE_WIDTH,
    height: PAGE_WIDTH,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingTop: 30,
  },
  ring: {borderWidth: 2, borderRadius: AVATAR / 2 + 2, borderColor: Colors.white},
  goldRing: {borderColor: '#FFDD52'},
  crown: {position: 'absolute', top: -4, right: -4, width: 22, height: 22},
  line: {maxWidth: PAGE_WIDTH - 40, minHeight: 25, flexDirection: 'row', alignItems: 'center', gap: 6},
  nickname: {flexShrink: 1, fontSize: Sizes.font18, lineHeight: 25, color: Colors.white},
  badges: {
    maxWidth: PAGE_WIDTH - 40,
    minHeight: BADGE,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 6,
  },
  school: {
    width: 288,
    minHeight: 18,
    textAlign: 'center',
    fontSize: Sizes.font13,
    lineHeight: 18,
    color: 'rgba(255, 255, 255, 0.8)',
  },
  counts: {flexDirection: 'row', gap: 14},
  count: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.white},
  buttons: {flexDirection: 'row', gap: 14, marginTop: 4},
  change: {position: 'absolute', right: 15, bottom: 8},
});
