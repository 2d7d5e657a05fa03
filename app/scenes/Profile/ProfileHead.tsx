import {type ReactNode, useRef, useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {FollowButton, followStatusEnum} from '@/app/cells/parts/FollowButton';
import {Avatar} from '@/app/components/Avatar';
import {CacheImage} from '@/app/components/CacheImage';
import type {ActionSheetHandle} from '@/app/components/menus/actionSheet';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {ImageSheet} from '@/app/components/pictures/ImageSheet';
import {TouchButton} from '@/app/components/TouchButton';
import {getUserTypeProps} from '@/app/constants/IdentityIcons';
import {Colors, Sizes} from '@/app/constants/Theme';
import * as images from '@/app/img';
import type {PickedImage} from '@/app/platform/imagePicker';
import {open} from '@/app/router';
import {openChat} from '@/app/services/chats';
import {uploadFile} from '@/app/services/upload';
import {handleFollowee, handleFollower} from './openFollows';
import type {ProfileProps} from './profileProps';
import type {ProfileDatas} from './useProfileDatas';

interface ProfileHeadProps {
  page: ProfileProps;
  isOwn: boolean;
  datas: ProfileDatas;
}

/** A picture of the user's choice, and who he is. */
export function ProfileHead({page, isOwn, datas}: ProfileHeadProps) {
  const {userInfo = {}, certifiedTeacher, editorRole} = page;
  const {picture, sheet, change} = useHeadPicture(page);
  const badges = [certifiedTeacher ? 'certifiedTeacher' : '', userInfo.type, editorRole].flatMap(
    name => getUserTypeProps(name) ?? [],
  );
  const usual = certifiedTeacher ? images.UserHomepageBackground : images.MineDefaultBg;
  return (
    <View style={styles.head}>
      <CacheImage uri={picture} defaultSource={usual} style={styles.picture} />
      <View style={[styles.picture, styles.veil]} />
      <Portrait user={userInfo} isMember={datas.vipInfos.length > 0} />
      <View style={styles.line}>
        <Text numberOfLines={1} style={styles.nickname}>
          {userInfo.nickname}
        </Text>
        <Image
          source={userInfo.gender === 0 ? images.MineFemale : images.MineMale}
          accessibilityLabel={userInfo.gender === 0 ? '女' : '男'}
        />
      </View>
      <View style={styles.badges}>
        {badges.map((badge, index) => (
          <Image key={index} source={badge} />
        ))}
      </View>
      {!certifiedTeacher && <School detail={page.userDetail} />}
      <Counts page={page} datas={datas} />
      {isOwn ? (
        <PictureButton label="编辑资料" image={images.EditInformation} onPress={() => open('EDIT_PROFILE_VIEW')} />
      ) : (
        <View style={styles.buttons}>
          <FollowPicture userId={page.userId} />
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
          <ImageSheet ref={sheet} callback={change} />
        </View>
      )}
    </View>
  );
}

/** The head's picture; one that was just picked shows at once, and goes again when it can't be saved. */
function useHeadPicture({userDetail, updateUserDetailInfo}: ProfileProps) {
  const sheet = useRef<ActionSheetHandle>(null);
  const [picked, pick] = useState<string>();
  async function change({mime, path}: PickedImage) {
    if (!mime.includes('image/')) return;
    pick(path);
    try {
      const {savedPos} = await uploadFile({mime, fileUri: path});
      await updateUserDetailInfo({detailInfo: {backgroundImg: savedPos}});
    } catch {
      pick(current => (current === path ? undefined : current));
      showToast({text: '网络错误'});
    }
  }
  return {picture: picked ?? userDetail?.backgroundImg, sheet, change};
}

function Portrait({user, isMember}: {user: ProfileProps['userInfo']; isMember: boolean}) {
  const {avatar, gender} = user;
  const showWhole = () => open('FULL_IMAGE_VIEWER', {imageUrls: [{url: `${avatar}?imageView2/0/w/500/format/jpg`}]});
  return (
    <View style={[styles.ring, isMember && styles.goldRing]}>
      <Avatar
        isUser
        uri={avatar}
        gender={gender}
        width={AVATAR}
        height={AVATAR}
        radius={AVATAR / 2}
        onPress={avatar ? showWhole : undefined}
      />
      {isMember && <Image source={images.PersonalVipCrown} accessibilityLabel="会员" style={styles.crown} />}
    </View>
  );
}

const School = ({detail}: {detail: ProfileProps['userDetail']}) => (
  <Text numberOfLines={2} style={styles.school}>
    {[detail?.school, detail?.grade, detail?.classNo].filter(Boolean).join(' ')}
  </Text>
);

function Counts({page, datas}: {page: ProfileProps; datas: ProfileDatas}) {
  const {articleCount, wordCount, likeDegree, followerCount} = datas.userDetailCount;
  if (page.certifiedTeacher) {
    return (
      <View style={styles.counts}>
        <CountLink text={`关注 ${page.userDetail?.followeeCount || 0}`} onPress={() => handleFollowee(page)} />
        <CountLink text={`粉丝 ${followerCount}`} onPress={() => handleFollower(page)} />
      </View>
    );
  }
  const texts = [`作品 ${Math.max(0, articleCount)}`, `字数 ${Math.max(0, wordCount)}`, `喜欢 ${likeDegree}`];
  return <Text style={styles.count}>{texts.join('  ')}</Text>;
}

const CountLink = ({text, onPress}: {text: string; onPress: () => void}) => (
  <TouchButton changeOpacity hitSlop={10} onPress={onPress}>
    <Text style={styles.count}>{text}</Text>
  </TouchButton>
);

const followPictures: Record<string, number | undefined> = {
  [followStatusEnum.FOLLOWED]: images.MineFollowing as number,
  [followStatusEnum.FOLLOWEDEACH]: images.MineFollowEachOther as number,
};

const FollowPicture = ({userId}: {userId?: string}) => (
  <FollowButton
    followeeId={userId}
    isSingle
    analPayload={{code: 70202, event: '用户详情-关注用户'}}
    renderCustomView={(_isOpen, status): ReactNode => (
      <Image
        source={followPictures[status ?? ''] ?? images.MineAttention}
        accessibilityLabel={followPictures[status ?? ''] ? '已关注' : '关注'}
      />
    )}
    getLoadingStyle={isOpen => ({color: isOpen ? Colors.mainColor : Colors.white})}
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

const styles = StyleSheet.create({
  head: {
    width: PAGE_WIDTH,
    height: PAGE_WIDTH,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingTop: 30,
    backgroundColor: '#333',
    overflow: 'hidden',
  },
  picture: {position: 'absolute', top: 0, left: 0, width: PAGE_WIDTH, height: PAGE_WIDTH},
  veil: {backgroundColor: 'rgba(0, 0, 0, 0.2)'},
  ring: {borderWidth: 2, borderRadius: AVATAR / 2 + 2, borderColor: Colors.white},
  goldRing: {borderColor: '#FFDD52'},
  crown: {position: 'absolute', top: -4, right: -4, width: 22, height: 22},
  line: {maxWidth: PAGE_WIDTH - 40, flexDirection: 'row', alignItems: 'center', gap: 6},
  nickname: {flexShrink: 1, fontSize: Sizes.font18, lineHeight: 25, color: Colors.white},
  badges: {maxWidth: PAGE_WIDTH - 40, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 6},
  school: {width: 288, textAlign: 'center', fontSize: Sizes.font13, lineHeight: 18, color: 'rgba(255, 255, 255, 0.8)'},
  counts: {flexDirection: 'row', gap: 14},
  count: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.white},
  buttons: {flexDirection: 'row', gap: 14, marginTop: 4},
  change: {position: 'absolute', right: 15, bottom: 8},
});
