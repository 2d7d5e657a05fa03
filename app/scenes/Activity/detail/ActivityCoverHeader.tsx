import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {thumbnailImageWithoutHeight} from '@/app/services/imageAddresses';

interface ActivityCoverHeaderProps {
  cover?: string;
  title?: string;
}

const LONG = 30;

export const ActivityCoverHeader = memo(({cover, title = ''}: ActivityCoverHeaderProps) => {
  const size = {width: PAGE_WIDTH, height: title.length > LONG ? 240 : 200};
  return (
    <View style={[styles.box, size]}>
      <CacheImage
        uri={thumbnailImageWithoutHeight(cover, PAGE_WIDTH, 'jpg')}
        defaultSource={DefaultPhoto}
        style={[styles.picture, size]}
      />
      <View style={styles.shade} />
      <Text accessibilityRole="header" style={styles.title}>
        {title}
      </Text>
    </View>
  );
});

const styles = StyleSheet.create({
  box: {maxWidth: PAGE_WIDTH, maxHeight: PAGE_WIDTH, justifyContent: 'flex-end', overflow: 'hidden'},
  picture: {position: 'absolute', top: 0, left: 0, backgroundColor: Colors.greyEE},
  shade: {...StyleSheet.absoluteFill, backgroundColor: Colors.alphaBlack03},
  title: {
    marginHorizontal: 15,
    marginBottom: 20,
    fontSize: 23,
    lineHeight: 32,
    fontWeight: 'bold',
    color: Colors.white,
    textShadowColor: 'rgba(48, 48, 48, 0.5)',
    textShadowOffset: {width: 1, height: 1},
    textShadowRadius: 2,
  },
});
