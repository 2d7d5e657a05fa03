import {Image, ImageBackground, StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import type {SeeAllSectionHeaderProps} from '@/app/components/SeeAllSectionHeader';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnBg} from '@/app/img';
import {useReload} from '@/packages/common/useReload';

interface EmptyStripCardProps extends Pick<SeeAllSectionHeaderProps, 'title' | 'icon'> {
  text: string;
  button: string;
  onPress: () => void;
}

/** Shown in place of an empty strip: a text, and a button that leads on. */
export const EmptyStripCard = ({title, icon, text, button, onPress}: EmptyStripCardProps) => (
  <ImageBackground source={ColumnBg} style={styles.card}>
    {title && (
      <View style={styles.title}>
        {icon && <Image source={icon} style={styles.icon} />}
        <Text style={styles.name}>{title}</Text>
      </View>
    )}
    <Text style={styles.text}>{text}</Text>
    <TouchButton changeOpacity onPress={onPress} style={styles.button}>
      <Text style={styles.label}>{button}</Text>
    </TouchButton>
  </ImageBackground>
);

interface FailedStripProps extends Pick<EmptyStripCardProps, 'title' | 'icon'> {
  reload: () => void;
}

export function FailedStrip({reload, ...props}: FailedStripProps) {
  const reloadAll = useReload(reload);
  return <EmptyStripCard {...props} text="网络错误" button="点击重新加载" onPress={reloadAll} />;
}

const styles = StyleSheet.create({
  card: {width: PAGE_WIDTH, minHeight: 144, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 15},
  title: {position: 'absolute', top: 12, left: 15, flexDirection: 'row', alignItems: 'center', gap: 6},
  icon: {width: 18, height: 18},
  name: {fontSize: Sizes.font14, color: Colors.text75},
  text: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.mainTextColor},
  button: {
    minHeight: 32,
    justifyContent: 'center',
    paddingHorizontal: 20,
    borderRadius: 16,
    backgroundColor: Colors.mainColor,
  },
  label: {fontSize: Sizes.font13, color: Colors.white},
});
