import {StyleSheet, Text} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';
import type {RecommendedColumnFeed} from '@/packages/common/contract/discovery';
import {authorLine, openRecommendedArticle, readingEvent} from './recommended';

/** An article of a column, in a horizontal list. */
export const RecommendArticleCard = ({data = {}}: {data?: Partial<RecommendedColumnFeed>}) => (
  <TouchButton
    changeUnderlayColor
    analPayload={readingEvent}
    onPress={() => openRecommendedArticle(data.objectId)}
    buttonStyle={styles.card}
  >
    <CacheImage uri={smallImage(data.cover, HEIGHT, HEIGHT)} defaultSource={DefaultPhoto} style={styles.cover} />
    <Text numberOfLines={1} style={styles.title}>
      {data.title}
    </Text>
    <Text numberOfLines={1} style={styles.author}>
      {authorLine(data.creator)}
    </Text>
  </TouchButton>
);

const WIDTH = 250;
const HEIGHT = 130;

const styles = StyleSheet.create({
  card: {width: WIDTH, marginLeft: 15, borderRadius: 4},
  cover: {width: WIDTH, height: HEIGHT, borderRadius: 4, backgroundColor: Colors.bgColor},
  title: {marginTop: 10, fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold', color: Colors.mainTextColor},
  author: {marginTop: 4, marginBottom: 16, fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
