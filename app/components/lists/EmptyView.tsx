import type {ReactNode} from 'react';
import {Image, type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native';
import {type EmptyStateType, emptyPicture} from '@/app/constants/EmptyStateTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {prefetchPictures} from '@/app/platform/prefetchPictures';
import {useReload} from '@/packages/common/useReload';
import {TouchButton} from '../TouchButton';

// loaded in advance, because lists also show this picture when there is no network
prefetchPictures(emptyPicture());

export interface EmptyViewProps {
  emptyType?: EmptyStateType;
  desc?: string;
  containerStyle?: StyleProp<ViewStyle>;
  showEmptyBtn?: boolean;
  emptyBtnText?: string;
  emptyBtnClick?: () => void;
  emptyBtnTextStyle?: StyleProp<TextStyle>;
  emptyBtnStyle?: StyleProp<ViewStyle>;
  /** Replaces the button below the text. */
  emptyView?: () => ReactNode;
}

export const EmptyView = ({emptyType, desc, containerStyle, emptyView, ...button}: EmptyViewProps) => (
  <View style={[styles.page, containerStyle]}>
    <Image source={emptyPicture(emptyType)} />
    <Text style={styles.text}>{desc || '暂时还没有内容'}</Text>
    {emptyView ? emptyView() : button.showEmptyBtn && <EmptyButton {...button} />}
  </View>
);

const EmptyButton = ({emptyBtnText, emptyBtnClick, emptyBtnTextStyle, emptyBtnStyle}: EmptyViewProps) => (
  <TouchButton
    changeOpacity
    onPress={emptyBtnClick && (() => emptyBtnClick())}
    buttonStyle={styles.buttonPlace}
    style={[styles.button, emptyBtnStyle]}
  >
    <Text style={[styles.buttonText, emptyBtnTextStyle]}>{emptyBtnText}</Text>
  </TouchButton>
);

interface LoadFailedViewProps extends Pick<EmptyViewProps, 'emptyType' | 'containerStyle'> {
  reload: () => void;
}

/** Shown instead of a list that couldn't be loaded, so that the list doesn't look empty. */
export function LoadFailedView({reload, emptyType, containerStyle}: LoadFailedViewProps) {
  const reloadAll = useReload(reload);
  return (
    <EmptyView
      emptyType={emptyType}
      desc="网络错误"
      showEmptyBtn
      emptyBtnText="点击重新加载"
      emptyBtnClick={reloadAll}
      containerStyle={containerStyle}
    />
  );
}

const styles = StyleSheet.create({
  page: {alignItems: 'center', paddingTop: 50, paddingBottom: 150, backgroundColor: Colors.white},
  text: {
    marginTop: 10,
    marginHorizontal: 30,
    textAlign: 'center',
    fontSize: Sizes.font15,
    lineHeight: 21,
    color: Colors.text96,
  },
  buttonPlace: {marginTop: 12},
  button: {
    minWidth: 84,
    minHeight: 28,
    paddingHorizontal: 14,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: Colors.mainColor,
    borderRadius: 2,
  },
  buttonText: {fontSize: Sizes.font14, color: Colors.mainColor},
});
