import {type ReactNode, useEffect} from 'react';
import {StyleSheet, View} from 'react-native';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import type {Attribution} from '@/app/constants/attribution';
import type {RankData} from '@/app/constants/RankBoardConfig';
import {Colors} from '@/app/constants/Theme';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';

export interface SectionProps<Row> {
  rankData: RankData;
  /** Without rows the section is hidden. */
  data?: readonly Row[];
  from?: Attribution;
}

interface RankSectionProps {
  rankData: RankData;
  moreText?: string;
  /** Opens the complete ranking. */
  onMore?: () => void;
  children: ReactNode;
}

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

export type FollowStatusProps = Pick<ActiveUserProvidedProps, 'fetchUserFollowStatus'>;

/**
 * Requests on mount whether the signed-in user follows the listed users or groups. The section remounts when another
 * user signs in.
 */
export const useFollowStatusOnce = (
  {fetchUserFollowStatus}: FollowStatusProps,
  type: 'user' | 'group',
  targetUserIds: string[],
) =>
  // biome-ignore lint/correctness/useExhaustiveDependencies: once; `RankingBoardView` repeats it on refresh
  useEffect(() => {
    if (targetUserIds.length) fetchUserFollowStatus({targetUserIds, type});
  }, []);

const styles = StyleSheet.create({section: {marginBottom: 12, backgroundColor: Colors.white}});
