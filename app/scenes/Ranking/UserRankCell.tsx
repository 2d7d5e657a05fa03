import {memo} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {PersonRow, profileOpener} from '@/app/cells/people/PersonRow';
import {TaggedName} from '@/app/cells/people/TaggedName';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import type {RankData} from '@/app/constants/RankBoardConfig';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getTypeOrAllInfo} from '@/app/constants/userTypes';
import {DetailSmallLikeNor, RankingArticle} from '@/app/img';
import type {ListRow} from '@/packages/content/model/actionTypes/lists';

export interface RankCellProps {
  data: ListRow;
  rankData: RankData;
}

export const UserRankCell = memo(function UserRankCell(props: RankCellProps & {isLastIndex: boolean}) {
  const {data, rankData, isLastIndex} = props;
  const {userId, nickname, avatar, gender, type, school, grade, classNo} = data;
  return (
    <PersonRow
      user={{id: userId, avatar, gender}}
      name={<TaggedName nickname={nickname} type={type} maxWidth={PAGE_WIDTH - 178} />}
      line={type && getTypeOrAllInfo({school, grade, classNo}, type)}
      right={<View style={styles.right}>{countOf(data, rankData.rule)}</View>}
      onPress={profileOpener(userId, {source: 'ranking', subSource: 'popularUser', objectId: userId})}
      divider={isLastIndex ? 'full' : 'indented'}
    />
  );
});

function countOf({articleCount = 0, likeDegree = 0}: ListRow, rule?: string) {
  if (rule === 'rankByArticleCount') return <RankCount icon={RankingArticle} count={Math.max(0, articleCount)} />;
  return rule === 'rankByLikeDegree' && <RankCount icon={DetailSmallLikeNor} count={likeDegree} />;
}

/** The number by which a row is ranked. */
export const RankCount = ({icon, count}: {icon: ImageSourcePropType; count: number | ''}) => (
  <View style={styles.count}>
    <Image source={icon} />
    <Text style={styles.figure}>{Number(count) > 999 ? '999+' : count}</Text>
  </View>
);

const styles = StyleSheet.create({
  right: {minWidth: 62},
  count: {flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 4},
  figure: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.text75},
});
