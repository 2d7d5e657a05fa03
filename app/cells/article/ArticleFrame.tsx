import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import type {CellProps} from '@/app/components/lists/cell';
import {TouchRow} from '@/app/components/rows/TouchRow';
import type {AnalyticsPayload} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {Plain} from '@/packages/common/plain';
import type {FeedFields} from '@/packages/content/model/records/feed/Feed';
import type {Author} from '../parts/AuthorView';

/** Props of a row that shows an article. All are optional, since pages also render such rows outside of lists. */
export interface ArticleCellProps extends Partial<CellProps> {
  feed?: Partial<Plain<FeedFields>>;
  feedId?: string;
  creator?: Author;
  activeUserId?: string;
}

/** The actions of a list's action sheet, by the option's text or its index. */
export type ArticleSheetActions = Record<string | number, ((cell: ArticleCellProps) => unknown) | undefined>;

export interface ArticleFrameProps {
  cell: ArticleCellProps;
  sheet?: ArticleSheetActions;
  /** Replaces the list's `analPayload`. */
  analPayload?: AnalyticsPayload;
  /** Replaces opening the list's action sheet. */
  onLongPress?: () => void;
  /** Shown below the pressable part. */
  below?: ReactNode;
  /** By default, the divider is full below the last row and indented below the others. "between" omits the last one. */
  divider?: 'full' | 'indented' | 'between' | 'none';
  children: ReactNode;
}

export const openArticle = ({feed, feedId, passedProps}: ArticleCellProps) =>
  open('FEED_DETAIL', {
    feedType: 'article',
    feedId: (feed?.id ?? feedId)!,
    from: calcuStatFromParam('feed', passedProps?.from),
  });

/**
 * The frame of article rows. A press opens the article, a long press the list's action sheet. Put the row's texts into
 * a `RowBody`, the part that screen readers can press.
 */
export function ArticleFrame({cell, sheet, onLongPress, below, divider, children, ...rest}: ArticleFrameProps) {
  const {config, operations, passedProps} = cell;
  const {showActionSheet, options} = operations ?? {};
  const openSheet =
    sheet &&
    showActionSheet &&
    (() => showActionSheet(index => (sheet[index] ?? sheet[options?.[index] ?? ''])?.(cell)));
  const isLast = Boolean(passedProps?.isLastRow);
  const line = divider === 'between' ? (isLast ? 'none' : 'indented') : (divider ?? (isLast ? 'full' : 'indented'));
  return (
    <View style={styles.row}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        analPayload={rest.analPayload ?? config?.analPayload}
        onPress={() => openArticle(cell)}
        onLongPress={onLongPress ?? openSheet}
        ignoresLongPress
        style={styles.content}
      >
        {children}
      </TouchRow>
      {below}
      {line === 'full' && <Divider />}
      {line === 'indented' && <RightDivider />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {backgroundColor: Colors.white},
  content: {paddingHorizontal: 15, paddingVertical: 14},
});
