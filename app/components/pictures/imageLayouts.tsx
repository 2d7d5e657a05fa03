import type {ComponentType, ReactNode} from 'react';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type LayoutChangeEvent,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {AddAvatar, AddPhoto, ColumnPicture, DefaultAvatar, DeleteCover, EditCover, LoginInCamera} from '@/app/img';
import type {PickedImage} from '@/app/platform/imagePicker';
import {CacheImage} from '../CacheImage';
import {PAGE_WIDTH} from '../pageMetrics';
import {TouchButton, type TouchButtonProps} from '../TouchButton';
import {thumbnailUrl} from './thumbnailUrl';

/** The uses of a picture. `ImagePickerField` has a layout for each. */
export const ImageTypes = {
  REGISTER_AVATAR: 'register_avatar',
  CHANGE_AVATAR: 'change_avatar',
  PUBLISH_COVER: 'publish_cover',
  PERSONCONTER_COVER: 'PersonCenter_cover',
  CREATE_GROUP_COVER: 'create_group_cover',
  CREATE_COLUMN_COVER: 'create_column_cover',
} as const;

export type ImageType = (typeof ImageTypes)[keyof typeof ImageTypes];

export type Picture = Partial<PickedImage>;

export interface LayoutOptions {
  getTarget?: (event: LayoutChangeEvent) => void;
  imageContainerBg?: StyleProp<ViewStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  DefaultIamge?: ImageSourcePropType;
  DefaultIamgeStyle?: StyleProp<ImageStyle>;
  otherText2?: ReactNode;
  otherComponentView?: ReactNode;
  hidePickImage?: boolean;
}

interface LayoutProps extends LayoutOptions {
  picture: Picture;
  /** Lets the user pick a picture. */
  press: () => void;
  remove: () => void;
  emptyStyle?: StyleProp<ViewStyle>;
}

type Layout = ComponentType<LayoutProps>;

const PickButton = ({press, label = '选择图片', ...props}: TouchButtonProps & {press: () => void; label?: string}) => (
  <TouchButton changeOpacity activeOpacity={0.6} onPress={press} accessibilityLabel={label} {...props} />
);

const RoundButton = ({image, press, label}: {image: ImageSourcePropType; press: () => void; label: string}) => (
  <PickButton press={press} label={label}>
    <Image source={image} style={styles.roundButton} />
  </PickButton>
);

const smallOf = ({path = ''}: Picture, size?: number) => thumbnailUrl(path, size, size);

const EmptyRegisterAvatar: Layout = ({press, getTarget, DefaultIamge, DefaultIamgeStyle, otherText2}) => (
  <PickButton press={press} onLayout={getTarget} buttonStyle={styles.narrow} style={[styles.avatar, styles.dashed]}>
    <Image source={DefaultIamge ?? LoginInCamera} style={DefaultIamgeStyle} onLayout={getTarget} />
    <Text style={styles.hint}>头像</Text>
    {typeof otherText2 === 'string' ? <Text style={styles.hint}>{otherText2}</Text> : otherText2}
  </PickButton>
);

const RegisterAvatar: Layout = ({picture, press, getTarget, imageContainerBg, imageStyle}) => (
  <PickButton press={press} onLayout={getTarget} buttonStyle={styles.narrow} style={[styles.avatar, imageContainerBg]}>
    <CacheImage uri={smallOf(picture)} style={[styles.avatarPicture, imageStyle as object]} onLayout={getTarget} />
  </PickButton>
);

const ChangeAvatar: Layout = ({picture, press, getTarget}) => (
  <PickButton press={press} onLayout={getTarget} buttonStyle={styles.narrow}>
    <CacheImage uri={smallOf(picture)} defaultSource={DefaultAvatar} style={styles.changeAvatar} onLayout={getTarget} />
    <Image source={AddAvatar} style={styles.addAvatar} />
  </PickButton>
);

const EmptyPublishCover: Layout = ({press, getTarget}) => (
  <PickButton press={press} onLayout={getTarget} buttonStyle={styles.bandPlace} style={styles.band}>
    <Image source={AddPhoto} style={styles.roundButton} onLayout={getTarget} />
    <Text style={styles.bandText}>添加封面图</Text>
  </PickButton>
);

const PublishCover: Layout = ({picture, press, remove, getTarget}) => (
  <View style={{height: Math.min(Math.max(picture.height ?? 0, 80), PAGE_WIDTH)}}>
    <CacheImage uri={picture.path} style={styles.whole} onLayout={getTarget} />
    <View style={[styles.whole, styles.dark]} />
    <View style={styles.coverButtons}>
      <RoundButton image={DeleteCover} press={remove} label="删除封面图" />
      <RoundButton image={AddPhoto} press={press} label="选择图片" />
    </View>
  </View>
);

const PersonCenterCover: Layout = ({picture, press, getTarget, otherComponentView, hidePickImage}) => (
  <View style={styles.square}>
    <CacheImage uri={picture.path} style={styles.whole} onLayout={getTarget} />
    <View style={[styles.whole, styles.dark]} />
    {otherComponentView}
    {!hidePickImage && (
      <View style={styles.editCover}>
        <RoundButton image={EditCover} press={press} label="更换封面图" />
      </View>
    )}
  </View>
);

const EmptyCover: Layout = ({press, getTarget, emptyStyle}) => (
  <PickButton
    press={press}
    onLayout={getTarget}
    buttonStyle={styles.narrow}
    style={[styles.cover, styles.dashed, emptyStyle]}
  >
    <Image source={ColumnPicture} onLayout={getTarget} />
    <Text style={styles.coverText}>设置封面图</Text>
  </PickButton>
);

const GroupCover: Layout = ({picture, press, getTarget}) => (
  <PickButton press={press} onLayout={getTarget} buttonStyle={styles.narrow}>
    <CacheImage uri={smallOf(picture, COVER)} style={styles.coverPicture} onLayout={getTarget} />
  </PickButton>
);

const AVATAR = 100;
const COVER = 84;

const styles = StyleSheet.create({
  narrow: {alignSelf: 'flex-start'},
  avatar: {width: AVATAR, height: AVATAR, borderRadius: AVATAR / 2, alignItems: 'center', justifyContent: 'center'},
  avatarPicture: {width: AVATAR, height: AVATAR, borderRadius: AVATAR / 2},
  dashed: {borderWidth: 1, borderStyle: 'dashed', borderColor: Colors.dashedColor},
  hint: {marginTop: 4, fontSize: Sizes.font12, color: Colors.text75},
  changeAvatar: {width: 90, height: 90, borderRadius: 45},
  addAvatar: {position: 'absolute', right: 0, bottom: 0, width: 30, height: 30},
  bandPlace: {marginTop: 15, marginHorizontal: 15},
  band: {
    height: 80,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.bgColor,
  },
  bandText: {marginLeft: 10, fontSize: Sizes.font14, color: Colors.text96},
  whole: {position: 'absolute', top: 0, left: 0, width: '100%', height: '100%'},
  dark: {backgroundColor: Colors.alphaBlack04},
  roundButton: {width: 32, height: 32},
  coverButtons: {
    position: 'absolute',
    right: 15,
    bottom: 0,
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 15,
  },
  square: {width: PAGE_WIDTH, height: PAGE_WIDTH},
  editCover: {position: 'absolute', right: 15, bottom: 4},
  cover: {width: COVER, height: COVER, borderRadius: 6, alignItems: 'center', justifyContent: 'center'},
  coverPicture: {width: COVER, height: COVER, borderRadius: 6},
  coverText: {marginTop: 6, fontSize: Sizes.font12, color: Colors.text75},
  blue: {borderColor: Colors.blueC9, backgroundColor: Colors.bgAlphaColorblue},
});

/** The views of a field without and with a picture. */
export const layouts: Record<ImageType, {Empty?: Layout; emptyStyle?: ViewStyle; Filled: Layout}> = {
  [ImageTypes.REGISTER_AVATAR]: {Empty: EmptyRegisterAvatar, Filled: RegisterAvatar},
  [ImageTypes.CHANGE_AVATAR]: {Empty: ChangeAvatar, Filled: ChangeAvatar},
  [ImageTypes.PUBLISH_COVER]: {Empty: EmptyPublishCover, Filled: PublishCover},
  [ImageTypes.PERSONCONTER_COVER]: {Filled: PersonCenterCover},
  [ImageTypes.CREATE_GROUP_COVER]: {Empty: EmptyCover, Filled: GroupCover},
  [ImageTypes.CREATE_COLUMN_COVER]: {Empty: EmptyCover, emptyStyle: styles.blue, Filled: GroupCover},
};
