import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ListCertification} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';
import {CardSpace} from './CardSpace';

interface GroupCardProps {
  name?: string;
  coverImage?: string;
  isCertified?: boolean;
  lines: string[];
  analPayload?: AnalyticsPayload;
  position: {index?: number; isLast?: boolean};
  onPress: () => void;
}

export const GroupCard = ({name, coverImage, isCertified, lines, position, ...press}: GroupCardProps) => (
  <CardSpace {...position}>
    <TouchButton
      changeUnderlayColor
      underlayColor={Colors.bgColorF5}
      {...press}
      buttonStyle={styles.button}
      style={styles.card}
    >
      <CacheImage uri={coverImage && smallImage(coverImage, COVER, COVER)} style={styles.cover} />
      <View style={styles.texts}>
        <CertifiedName name={name} mark={isCertified && ListCertification} />
        {lines.map((line, index) => (
          <Text key={index} numberOfLines={1} style={styles.line}>
            {line}
          </Text>
        ))}
      </View>
    </TouchButton>
  </CardSpace>
);

interface CertifiedNameProps {
  name?: string;
  mark?: ImageSourcePropType | false;
}

export const CertifiedName = ({name, mark}: CertifiedNameProps) => (
  <View style={styles.title}>
    <Text numberOfLines={1} style={styles.name}>
      {name}
    </Text>
    {mark && <Image source={mark} style={styles.mark} />}
  </View>
);

const COVER = 60;

const styles = StyleSheet.create({
  button: {borderRadius: 4, overflow: 'hidden', backgroundColor: Colors.white},
  card: {
    width: 228,
    minHeight: 84,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 4,
    borderColor: Colors.BrColor,
  },
  cover: {width: COVER, height: COVER, borderRadius: 4, backgroundColor: Colors.bgF2},
  texts: {flex: 1, gap: 4},
  title: {flexDirection: 'row', alignItems: 'center', gap: 4},
  name: {flexShrink: 1, fontSize: Sizes.font14, lineHeight: 20, fontWeight: 'bold', color: Colors.mainTextColor},
  mark: {width: 13, height: 13, resizeMode: 'contain'},
  line: {fontSize: Sizes.font11, lineHeight: 16, color: Colors.text75},
});
