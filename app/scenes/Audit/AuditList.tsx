import {AuditCellTypes} from '@/app/cells/audit/auditTypes';
import {byName} from '@/app/components/lists/byName';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListOf} from '@/app/components/lists/pageConfig';
import {PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {ListViewLocations} from '@/app/constants/listLocations';
import {ContributeAppliesContainer} from '@/packages/content/containers/ContributeAppliesContainer';
import {RecommendListContainer} from '@/packages/content/containers/RecommendListContainer';
import type {SimpleGroupGiven} from '@/packages/content/containers/SimpleGroupContainer';
import type {AuditTabs, StarFilter} from './auditTabs';
import {StarFilterRow} from './StarFilterRow';

interface AuditListProps {
  type: (typeof AuditTabs)[number]['type'];
  /** A new one begins the list anew. */
  listKey: string;
  emptyText: string;
  groupId: string;
  groupType: string;
  group: SimpleGroupGiven['group'];
  innerTabType: StarFilter;
  onFilter: (filter: StarFilter) => void;
}

const SOURCES: Record<string, string | undefined> = {[PLATE]: 'plate', [SPECIAL_COLUMN]: 'column'};

/** `itemType` is the prop that tells the cells which list they stand in. */
const configOf = <N extends string>(desc: string, itemType: N) =>
  ({
    listPropName: 'datas',
    location: ListViewLocations.AUDIT_FEED_LIST,
    hideSeperator: true,
    separatorStyle: {height: 1},
    empty: {emptyType: 'EMPTY_CONTRIBUTE', desc},
    listCellOpers: byName(
      'approveApply',
      'fetchDatas',
      'checkFeedIsRecommendedIntoGroup',
      'contributionIntoRecommendation',
      'deleteContributions',
      'deleteContributionByFeedId',
      'revokeReject',
    ),
    listCellProps: {...byName('groupId', 'group', 'from'), itemType},
  }) as const;

/** One tab of a group's audit. */
export function AuditList({type, listKey, emptyText, groupType, innerTabType, onFilter, ...ofGroup}: AuditListProps) {
  const from = {source: 'approveCenter', subSource: SOURCES[groupType] ?? '', objectId: ofGroup.groupId};
  if (type === AuditCellTypes.recommended) {
    return (
      <RecommendListContainer
        key={listKey}
        component={PageContent<ListOf<typeof RecommendListContainer, 'from' | 'group'>>}
        {...ofGroup}
        type={type}
        from={from}
        pageConfig={configOf(emptyText, 'type')}
      />
    );
  }
  return (
    <>
      <StarFilterRow selected={innerTabType} onSelect={onFilter} />
      <ContributeAppliesContainer
        key={`${listKey}${innerTabType}`}
        component={PageContent<ListOf<typeof ContributeAppliesContainer, 'from' | 'group'>>}
        {...ofGroup}
        applyStatus={type}
        filterBy={innerTabType}
        from={from}
        pageConfig={configOf(emptyText, 'applyStatus')}
      />
    </>
  );
}
