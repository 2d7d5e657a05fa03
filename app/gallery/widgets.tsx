import {useRef, useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {Avatar} from '@/app/components/Avatar';
import {CacheImage} from '@/app/components/CacheImage';
import {ChatAvatar} from '@/app/components/ChatAvatar';
import {RightDivider} from '@/app/components/Divider';
import {ActionSheetMenu} from '@/app/components/menus/ActionSheetMenu';
import type {ActionSheetHandle} from '@/app/components/menus/actionSheet';
import {PopupMenu} from '@/app/components/menus/PopupMenu';
import {IconColumnItem} from '@/app/components/rows/IconColumnItem';
import {RollingDigit} from '@/app/components/rows/RollingDigit';
import {SettingRowItem} from '@/app/components/rows/SettingRowItem';
import {TouchButton} from '@/app/components/TouchButton';
import {UserTypeTag} from '@/app/components/UserTypeTag';
import {getUserTypeProps} from '@/app/constants/IdentityIcons';
import {Colors} from '@/app/constants/Theme';
import {UserTypes} from '@/app/constants/userTypes';
import {APPVERSION, LEAN} from '@/app/environment';
import * as ImageAssets from '@/app/img';
import {formExhibits} from './formExhibits';
import type {GallerySection} from './Gallery';
import {pictureExhibits} from './pictureExhibits';

const LONG = '一个名字特别特别长的写作社区成员和他的班级';
const photo = `${LEAN.serverURL}/pictures/boy/galleries.png`;
const missing = `${LEAN.serverURL}/pictures/missing.png`;
const nothing = () => undefined;
const round = {width: 48, height: 48, radius: 24};

const Avatars = () => (
  <View style={styles.line}>
    <Avatar {...round} uri={photo} userId="u1" viewProfileEnabled />
    <Avatar {...round} />
    <Avatar {...round} isUser gender={0} />
    <Avatar {...round} isUser gender={1} />
    <Avatar {...round} uri={photo} anonymousFlag userId="u1" viewProfileEnabled />
    <Avatar {...round} uri={photo} shadow onPress={nothing} />
    <Avatar {...round} uri={photo} radius={4.5} />
    <ChatAvatar uri={photo} containerStyle={styles.chat} />
  </View>
);

const BADGES = ['certifiedTeacher', 'teacher', 'normal', 'parent', 'Level1', 'Level5', 'SuperAdmin'];

const Tags = () => (
  <View style={styles.line}>
    {Object.keys(UserTypes).map(type => (
      <UserTypeTag key={type} userType={type} />
    ))}
    {BADGES.map(type => (
      <Image key={type} source={getUserTypeProps(type)} />
    ))}
  </View>
);

const MENU = [
  {icon: ImageAssets.Activity, text: '发布活动', clickEvent: nothing},
  {icon: ImageAssets.AddPhoto, text: '更换封面'},
  {icon: ImageAssets.Accounts, text: '一个特别长的菜单', isLastIndex: true},
];

function Menus() {
  const [isShow, setShow] = useState(false);
  const [chosen, setChosen] = useState('');
  const sheet = useRef<ActionSheetHandle>(null);
  return (
    <View style={[styles.line, styles.menus]}>
      <TouchButton changeOpacity onPress={() => sheet.current?.actionSheet.show()}>
        <Text style={styles.link}>长按菜单</Text>
      </TouchButton>
      <TouchButton changeOpacity onPress={() => setShow(true)}>
        <Text style={styles.link}>右上角菜单</Text>
      </TouchButton>
      <Text>{chosen}</Text>
      <ActionSheetMenu
        ref={sheet}
        buttonTexts={['置顶文章', '移除该文章', '取消']}
        buttonClicks={[() => setChosen('置顶'), () => setChosen('移除')]}
      />
      <PopupMenu isShow={isShow} menus={MENU} onClose={() => setShow(false)} />
    </View>
  );
}

const Rows = () => (
  <>
    <SettingRowItem title="头像" avatarUri={photo} action={nothing} showDivider />
    <SettingRowItem title="专栏封面" isAvatar types="group" action={nothing} showDivider />
    <SettingRowItem title="笔名" text="林小满" action={nothing} showDivider />
    <SettingRowItem title={LONG} text={LONG} action={nothing} showDivider />
    <SettingRowItem title="清除缓存" cache="12.4M" action={nothing} showDivider />
    <SettingRowItem title="学校" text="青禾中学" disabled action={nothing} showDivider />
    <SettingRowItem title="版本" text={APPVERSION} hiddenArrow showDivider isLastRow />
    <View style={styles.gap} />
    <IconColumnItem avatarUri={photo} nickname="林小满" action={nothing} />
    <RightDivider />
    <IconColumnItem isAvatar nickname={LONG + LONG} action={nothing} />
    <View style={styles.gap} />
    <IconColumnItem iconUri={ImageAssets.Accounts} text="我的账户" data="12.50元" action={nothing} />
    <RightDivider />
    <IconColumnItem iconUri={ImageAssets.Activity} bigIcon text={LONG} data={LONG} action={nothing} />
  </>
);

function Digits() {
  const [count, setCount] = useState(127);
  return (
    <TouchButton onPress={() => setCount((count * 7 + 5) % 300)} style={[styles.line, styles.digits]}>
      {count >= 10 && <Text style={styles.tens}>{Math.floor(count / 10)}</Text>}
      <RollingDigit tarValue={count % 10} delay={150} />
    </TouchButton>
  );
}

const Missing = () => (
  <View style={styles.line}>
    <Avatar {...round} uri={missing} />
    <Avatar {...round} uri={missing} isUser gender={0} />
    <ChatAvatar uri={missing} containerStyle={styles.chat} />
    <ChatAvatar uri={missing} localUri={photo} containerStyle={styles.chat} />
    <CacheImage uri={missing} style={styles.cover} />
  </View>
);

export const widgetExamples: GallerySection = {
  name: 'widgets',
  exhibits: {
    ...formExhibits,
    ...pictureExhibits,
    avatars: Avatars,
    'missing pictures': Missing,
    'tags and badges': Tags,
    menus: Menus,
    rows: Rows,
    'rolling digit that changes when pressed': Digits,
  },
};

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 8,
    padding: 15,
    backgroundColor: Colors.white,
  },
  cover: {width: 84, height: 84, borderRadius: 4},
  chat: {width: 40, height: 40, borderRadius: 20},
  menus: {height: 240, alignItems: 'flex-start', gap: 24, overflow: 'hidden'},
  link: {color: Colors.mainColor, fontSize: 15},
  gap: {height: 10},
  digits: {gap: 0, justifyContent: 'center'},
  tens: {fontSize: 24, fontWeight: 'bold', color: Colors.mainTextColor},
});
