import {StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {open} from '@/app/router';
import {CardHead} from './CardHead';
import {type CardProps, cardStyles, coverSource, dailyAttributionCode, getStatFromParams} from './card';
import {DailyImageCover} from './DailyImageCover';

/** Recommends a column, with one of its articles as a sample. */
export function DailyColumnCard(props: CardProps<2>) {
  const {columnId, columnName, columnCover, columnDesc, dailyId} = props;
  const {feedId, feedTitle, feedCover, feedCreatorId, feedCreatorName, editorSaying} = props;
  const getFeedDetailPayload = () => ({
    feedId,
    feedType: 'article',
    creatorId: feedCreatorId,
    title: feedTitle,
    cover: feedCover,
    id: feedCreatorId,
    nickname: feedCreatorName,
    from: dailyAttributionCode('feed', dailyId),
  });
  const handleToFeed = () => open('FEED_DETAIL', getFeedDetailPayload());
  const handleToGroup = () => {
    if (!columnId) return;
    open('GROUP_DETAIL_VIEW', {
      groupId: columnId,
      groupType: 'interest',
      from: dailyAttributionCode('column', dailyId),
    });
  };
  return (
    <View style={cardStyles.card}>
      <CardHead
        picture={columnCover}
        name={`[专栏] ${columnName ?? ''}`}
        followeeId={columnId}
        type="group"
        onPress={handleToGroup}
      />
      {Boolean(columnDesc) && (
        <TouchButton changeOpacity onPress={handleToGroup} style={[cardStyles.box, styles.about]}>
          <Text style={cardStyles.boxText}>{columnDesc}</Text>
        </TouchButton>
      )}
      <DailyImageCover
        showText
        feedTitle={feedTitle}
        feedCreatorName={feedCreatorName}
        source={coverSource(feedCover)}
        style={cardStyles.cover}
        data={{type: 'feed', content: getFeedDetailPayload()}}
        from={getStatFromParams(dailyId)}
      />
      <TouchButton changeOpacity onPress={feedId ? handleToFeed : undefined}>
        <Text style={cardStyles.text}>{editorSaying}</Text>
      </TouchButton>
    </View>
  );
}

const styles = StyleSheet.create({about: {marginBottom: 12}});
