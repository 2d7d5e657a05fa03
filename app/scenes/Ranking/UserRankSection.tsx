import {ScrollView, StyleSheet} from 'react-native';
import {UserRanking} from '@/app/cells/people/UserRanking';
import {open} from '@/app/router';
import type {ParsedRow} from '@/packages/content/api/contentLists';
import {type FollowStatusProps, RankSection, type SectionProps, useFollowStatusOnce} from './RankSection';

export function UserRankSection({rankData, data = [], from, ...actions}: SectionProps<ParsedRow> & FollowStatusProps) {
  useFollowStatusOnce(
    actions,
    'user',
    data.flatMap(({userId}) => userId ?? []),
  );
  if (!data.length) return null;
  const {analPayload, rule} = rankData;
  return (
    <RankSection rankData={rankData} onMore={() => open('DATA_LIST', {rankData})}>
      <ScrollView
        horizontal
        bounces={false}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.cards}
      >
        {data.map((user, index) => (
          <UserRanking
            key={user.userId}
            data={user}
            passedProps={{index, isLastRow: index === data.length - 1, analPayload, rule, from}}
          />
        ))}
      </ScrollView>
    </RankSection>
  );
}

const styles = StyleSheet.create({cards: {paddingVertical: 12}});
