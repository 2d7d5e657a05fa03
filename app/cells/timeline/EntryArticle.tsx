import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';
import {authorName} from '../parts/AuthorLink';
import {FeedTagView} from '../parts/FeedTagView';
import {TitleView} from '../parts/TitleView';
import type {Dynamic} from './dynamic';

interface EntryArticleProps extends Pick<Dynamic, 'feed' | 'feedCreator'> {
  analPayload?: AnalyticsPayload;
  onPress: () => void;
}

/** The article that an entry forwards. */
export const EntryArticle = ({feed = {}, feedCreator, analPayload, onPress}: EntryArticleProps) =>
  feed.active === 1 ? (
    <TouchButton
      changeUnderlayColor
      analPayload={analPayload}
      onPress={onPress}
      buttonStyle={styles.card}
      style={styles.cardLine}
    >
      <CacheImage
        uri={feed.cover ? smallImage(feed.cover, 66, 66) : undefined}
        defaultSource={DefaultPhoto}
        style={styles.cover}
      />
      <View style={styles.texts}>
        <View style={styles.line}>
          <FeedTagView feed={feed} />
          <TitleView title={feed.title || feed.abstract || ''} lineNumber={1} />
        </View>
        <Text numberOfLines={1} style={styles.author}>
          {`文/${authorName(feedCreator, feed.anonymousFlag)}`}
        </Text>
      </View>
    </TouchButton>
  ) : (
    <View style={styles.deleted}>
      <Text style={styles.deletedText}>抱歉，此文章已被删除</Text>
    </View>
  );

const styles = StyleSheet.create({
  card: {borderRadius: 4, overflow: 'hidden', backgroundColor: Colors.bgF8},
  cardLine: {flexDirection: 'row', alignItems: 'center', gap: 12, paddingRight: 12},
  cover: {width: 66, height: 66, borderRadius: 4, backgroundColor: Colors.bgF2},
  texts: {flex: 1, gap: 6},
  line: {flexDirection: 'row', alignItems: 'center'},
  author: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  deleted: {
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.bgF8,
  },
  deletedText: {fontSize: Sizes.font13, color: Colors.text75},
});
