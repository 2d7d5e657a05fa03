import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {TouchRow} from '@/app/components/rows/TouchRow';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {DailyCard} from '@/packages/common/contract/daily';
import {DailyActivityCard} from './cards/DailyActivityCard';
import {DailyArticleCard} from './cards/DailyArticleCard';
import {DailyAuthorCardWrapper} from './cards/DailyAuthorCard';
import {DailyColumnCard} from './cards/DailyColumnCard';
import {DailyReviewCard} from './cards/DailyReviewCard';
import {DailyRichTextCard} from './cards/DailyRichTextCard';
import {DailySectionTitle} from './cards/DailySectionTitle';
import {DailyHeaderCard} from './DailyHeaderCard';
import {type Commenter, openDailyComments} from './dailyComments';
import type {PlainDaily} from './data/dailySelectors';

export interface DailyListContentViewProps {
  dailyData: PlainDaily;
  activeUserId?: string;
  userInfo?: Commenter;
  /** The last issue on the page has no end marker. */
  isLast?: boolean;
  /** The issue is far from the visible part: its web views are unmounted. */
  isAway?: boolean;
}

const TITLE = 6;
const RICH_TEXT = 7;

/** An issue of the daily report, inside a page that scrolls. */
export const DailyListContentView = memo((props: DailyListContentViewProps) => {
  const {dailyData, activeUserId, userInfo, isLast, isAway} = props;
  const {objectId: dailyId = '', content = []} = dailyData;

  const renderCardView = (entry: DailyCard) => {
    switch (entry.type) {
      case 1:
        return <DailyArticleCard data={entry} dailyId={dailyId} />;
      case 2:
        return <DailyColumnCard {...entry} dailyId={dailyId} />;
      case 3:
        return <DailyReviewCard {...entry} dailyId={dailyId} />;
      case 4:
        return <DailyAuthorCardWrapper activeUserId={activeUserId} dailyId={dailyId} {...entry} />;
      case 5:
        return <DailyActivityCard {...entry} dailyId={dailyId} />;
      case TITLE:
        return <DailySectionTitle {...entry} />;
      case RICH_TEXT:
        return <DailyRichTextCard {...entry} isAway={isAway} />;
      default:
        // a type of card that this version doesn't know yet
        return null;
    }
  };

  return (
    <View style={styles.issue}>
      <TouchRow changeUnderlayColor onPress={() => openDailyComments(dailyData, activeUserId, userInfo, '')}>
        <DailyHeaderCard data={dailyData} activeUserId={activeUserId} activeUserInfo={userInfo} />
      </TouchRow>
      <View style={styles.band} />
      {content.map((entry, index) => (
        <View key={`card_${index}`}>
          {renderCardView(entry)}
          <Trailer type={entry.type} next={content[index + 1]?.type} isLastIssue={isLast} />
        </View>
      ))}
    </View>
  );
});

interface TrailerProps {
  type: number;
  /** The type of the next card. */
  next?: number;
  isLastIssue?: boolean;
}

/** The gap below a card, and the end marker of an issue. */
function Trailer({type, next, isLastIssue}: TrailerProps) {
  if (!(type >= 1 && type <= RICH_TEXT) || type === TITLE) return null;
  const isLast = next === undefined;
  // a rich text introduces the card below it, so there is no gap
  const isStick = type === RICH_TEXT && !isLast && next !== TITLE;
  return (
    <>
      {type === RICH_TEXT && !isLast && <Divider />}
      {!isStick && <View style={styles.band} />}
      {isLast && !isLastIssue && (
        <View style={styles.end}>
          <Text style={styles.faint}>已阅</Text>
          <Text style={styles.faint}>End</Text>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  issue: {backgroundColor: Colors.white},
  band: {height: 12, backgroundColor: Colors.bgColor},
  end: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
    paddingBottom: 12,
    backgroundColor: Colors.bgColor,
  },
  faint: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.textB4},
});
