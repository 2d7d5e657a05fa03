import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {truncate} from '@/app/services/CommonUtils';
import {decodeEntities} from '@/app/services/HtmlTextUtils';
import {smallImage} from '@/app/services/imageAddresses';
import {AtUserText} from '../parts/AtUserText';
import {FeedTagView} from '../parts/FeedTagView';
import {TitleView} from '../parts/TitleView';
import type {Dynamic} from './dynamic';
import {analyticsPayloadOf} from './dynamicPayloads';
import {EntryArticle} from './EntryArticle';
import {analyticsContextOf, openStatus, reportArticleOpened} from './openDynamic';

const LONGEST_MESSAGE = 140;

/** A forwarded article, with the text of the user who forwarded it. */
export function DynamicContent(row: Dynamic) {
  const {status = {}, feed = {}, feedCreator, passedProps} = row;
  const {message = '', atUsers} = status;
  const isCut = message.length > LONGEST_MESSAGE;
  const openArticle = () => {
    reportArticleOpened(row);
    open('FEED_DETAIL', {feedId: feed.id ?? '', feedType: 'article'});
  };
  return (
    <View style={styles.block}>
      {Boolean(message) && (
        <AtUserText
          content={isCut ? `${truncate(message, LONGEST_MESSAGE)}...` : message}
          atUsers={atUsers}
          from={passedProps?.from}
          textStyle={styles.message}
        />
      )}
      {isCut && (
        <TouchButton changeOpacity onPress={() => openStatus(status.id)} buttonStyle={styles.more}>
          <Text style={styles.moreText}>查看详情</Text>
        </TouchButton>
      )}
      <EntryArticle
        feed={feed}
        feedCreator={feedCreator}
        analPayload={analyticsPayloadOf('article', analyticsContextOf(row))}
        onPress={openArticle}
      />
    </View>
  );
}

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = (WIDTH * 159) / 345;

/** The article of an entry that publishes one. */
export const DynamicArticleCard = ({feed = {}}: Dynamic) => (
  <View style={styles.block}>
    {Boolean(feed.cover) && <CacheImage uri={smallImage(feed.cover, WIDTH, HEIGHT)} style={styles.wide} />}
    <View style={styles.line}>
      <FeedTagView feed={feed} style={styles.tag} fontStyle={styles.tagText} />
      <TitleView title={feed.title ?? ''} lineNumber={1} />
    </View>
    {Boolean(feed.abstract) && (
      <Text numberOfLines={2} style={styles.abstract}>
        {decodeEntities(feed.abstract)}
      </Text>
    )}
  </View>
);

const styles = StyleSheet.create({
  block: {gap: 10, marginTop: 12},
  message: {fontSize: Sizes.font15, lineHeight: 23, color: Colors.mainTextColor},
  more: {alignSelf: 'flex-start', marginTop: -4},
  moreText: {fontSize: Sizes.font14, lineHeight: 24, color: Colors.textBB9},
  line: {flexDirection: 'row', alignItems: 'center'},
  wide: {width: WIDTH, height: HEIGHT, borderRadius: 4, backgroundColor: Colors.bgF2},
  tag: {minHeight: 19},
  tagText: {fontSize: Sizes.font12, lineHeight: 17},
  abstract: {fontSize: Sizes.font14, lineHeight: 22, color: Colors.text75},
});
