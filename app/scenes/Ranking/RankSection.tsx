import {type ReactNode, useEffect} from 'react';
import {StyleSheet, View} from 'react-native';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import type {Attribution} from '@/app/constants/attribution';
import type {RankData} from '@/app/constants/RankBoardConfig';
import {Colors} from '@/app/constants/Theme';
import type {ActiveUserGiven} from '@/packages/user/containers/ActiveUserContainer';

export interface SectionProps<Row> {
  rankData: RankData;
  /** Without rows nothing is drawn. */
  data?: readonly Row[];
  from?: Attribution;
}

interface RankSectionProps {
  rankData: RankData;
  moreText?: string;
  /** Opens the whole ranking. */
  onMore?: () => void;
  children: ReactNode;
}

/** A block of the ranking board. */
export const RankSection = ({rankData: {title, analPayload}, moreText, onMore, children}: RankSectionProps) => (
  <View style={styles.section}>
    <SectionTitleBar
      title={title}
      showMore={Boolean(onMore)}
      moreText={moreText}
      moreEvent={onMore}
      analPayload={analPayload}
    />
    {children}
  </View>
);

export type AskFollowStatus = Pick<ActiveUserGiven, 'fetchUserFollowStatus'>;

/** For a section that is drawn anew for another viewer: how he stands to those who are in it by then. */
export const useFollowStatusOnce = (
  {fetchUserFollowStatus}: AskFollowStatus,
  type: 'user' | 'group',
  targetUserIds: string[],
) =>
  // biome-ignore lint/correctness/useExhaustiveDependencies: once; a refresh of the board asks by itself
  useEffect(() => {
    if (targetUserIds.length) fetchUserFollowStatus({targetUserIds, type});
  }, []);

const styles = StyleSheet.create({section: {marginBottom: 12, backgroundColor: Colors.white}});
