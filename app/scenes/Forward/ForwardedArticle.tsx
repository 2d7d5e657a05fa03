import {Image, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ANONYMOUS_NICK_NAME} from '@/app/constants/userTypes';
import {DefaultPhoto} from '@/app/img';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/CommonUtils';
import {FORWARD_ATTRIBUTION} from './attribution';
import type {ForwardProps} from './scenes';

const SIDE = 66;

export function ForwardedArticle({feed, feedCreator}: Pick<ForwardProps, 'feed' | 'feedCreator'>) {
  const {id: feedId = '', title, cover, anonymousFlag} = feed;
  const author = anonymousFlag ? ANONYMOUS_NICK_NAME : feedCreator?.nickname;
  return (
    <TouchButton
      changeUnderlayColor
      onPress={() =>
        open('FEED_DETAIL', {feedType: 'article', feedId, from: calcuStatFromParam('feed', FORWARD_ATTRIBUTION)})
      }
      buttonStyle={styles.block}
      style={styles.card}
    >
      {cover ? (
        <CacheImage uri={smallImage(cover, SIDE, SIDE)} style={styles.cover} />
      ) : (
        <Image source={DefaultPhoto} style={styles.cover} />
      )}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.title}>
          {title ?? ''}
        </Text>
        <Text numberOfLines={1} style={styles.author}>{`文/${author ?? ''}`}</Text>
      </View>
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: 15,
    marginBottom: 15,
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: Colors.bgF8,
  },
  cover: {width: SIDE, height: SIDE, resizeMode: 'cover'},
  texts: {flex: 1, gap: 6, paddingHorizontal: 12},
  title: {fontSize: Sizes.font15, color: Colors.mainTextColor},
  author: {fontSize: Sizes.font12, color: Colors.text75},
});
