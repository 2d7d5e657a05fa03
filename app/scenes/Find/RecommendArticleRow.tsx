import {Image, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Divider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {FindPlateColumn, FindPlateColumnMore} from '@/app/img';
import {open} from '@/app/router';
import {decodeEntities} from '@/app/services/HtmlTextUtils';
import {smallImage} from '@/app/services/imageAddresses';
import type {RecommendedPlateFeed} from '@/packages/common/contract/discovery';
import {authorLine, openRecommendedArticle, readingEvent} from './recommended';

interface RecommendArticleRowProps {
  data: RecommendedPlateFeed;
  isLast?: boolean;
}

const MOST_COLUMNS = 3;

/** An article of a plate, with links to columns that also contain it. */
export function RecommendArticleRow({data, isLast}: RecommendArticleRowProps) {
  const {feed, creator, contributes} = data;
  const columns = contributes?.slice(0, MOST_COLUMNS) ?? [];
  return (
    <View>
      <TouchButton
        changeUnderlayColor
        analPayload={readingEvent}
        onPress={() => openRecommendedArticle(feed.id)}
        style={styles.row}
      >
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.title}>
            {feed.title?.trim()}
          </Text>
          <Text numberOfLines={2} style={styles.abstract}>
            {decodeEntities(feed.abstract).trim()}
          </Text>
          <Text numberOfLines={1} style={styles.author}>
            {authorLine(creator)}
          </Text>
        </View>
        {Boolean(feed.cover) && <CacheImage uri={smallImage(feed.cover, HEIGHT, HEIGHT)} style={styles.cover} />}
      </TouchButton>
      <View style={[styles.columns, columns.length > 0 && styles.someColumns]}>
        {columns.map(column => (
          <ColumnTag key={column.groupId} {...column} />
        ))}
      </View>
      {!isLast && <Divider style={styles.divider} />}
    </View>
  );
}

const LONGEST_NAME = 8;
const shortened = (name = '') => (name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME)}...` : name);

const ColumnTag = ({groupId, columnName}: {groupId: string; columnName: string}) => (
  <TouchButton
    changeOpacity
    onPress={() => open('GROUP_DETAIL_VIEW', {groupId, groupType: 'interest', comeFrom: 'find'})}
    buttonStyle={styles.shrinking}
    style={styles.tag}
  >
    <Image source={FindPlateColumn} />
    <Text numberOfLines={1} style={styles.tagText}>
      {shortened(columnName)}
    </Text>
    <Image source={FindPlateColumnMore} />
  </TouchButton>
);

const SIDE = 15;
const HEIGHT = 84;

const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 19, minHeight: 22 + HEIGHT, paddingTop: 22, paddingHorizontal: SIDE},
  texts: {flex: 1, justifyContent: 'space-between'},
  title: {fontSize: Sizes.font17, lineHeight: 24, fontWeight: 'bold', color: Colors.mainTextColor},
  abstract: {fontSize: Sizes.font12, lineHeight: 18, color: Colors.text75},
  author: {fontSize: Sizes.font12, lineHeight: 16, color: Colors.text75},
  cover: {width: HEIGHT, height: HEIGHT, borderRadius: 4, backgroundColor: Colors.bgColor},
  columns: {flexDirection: 'row', gap: 8, paddingHorizontal: SIDE, marginBottom: 22},
  someColumns: {marginTop: 14},
  tag: {
    minHeight: 23,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 6,
    borderRadius: 3,
    backgroundColor: Colors.blueF6,
  },
  shrinking: {flexShrink: 1},
  tagText: {flexShrink: 1, fontSize: Sizes.font11, color: Colors.mainColor},
  divider: {marginLeft: SIDE},
});
