import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Bg} from '@/app/img';

interface AccountHeaderProps {
  title: string;
  height: number;
  background?: ImageSourcePropType;
}

export const AccountHeader = ({title, height, background = Bg}: AccountHeaderProps) => (
  <View style={[styles.header, {height}]}>
    <Image source={background} resizeMode="cover" style={[styles.ground, {height}]} />
    <Text style={styles.title}>{title}</Text>
  </View>
);

const styles = StyleSheet.create({
  header: {justifyContent: 'flex-end', paddingHorizontal: 30, paddingBottom: 28},
  ground: {position: 'absolute', top: 0, left: 0, width: PAGE_WIDTH},
  title: {fontSize: Sizes.font20, color: Colors.white},
});
