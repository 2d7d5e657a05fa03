import {AuditCellTypes} from '@/app/cells/audit/auditTypes';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {ListViewLocations} from '@/app/constants/listLocations';
import {ContributeAppliesContainer} from '@/packages/content/containers/ContributeAppliesContainer';
import {RecommendListContainer} from '@/packages/content/containers/RecommendListContainer';
import type {SimpleGroupProvidedProps} from '@/packages/content/containers/SimpleGroupContainer';
import type {AuditTabs, StarFilter} from './auditTabs';
import {StarFilterRow} from './StarFilterRow';

interface AuditListProps {
  type: (typeof AuditTabs)[number]['type'];
  /** A new key reloads the list. */
  listKey: string;
  emptyText: string;
  groupId: string;
  groupType: string;
  group: SimpleGroupProvidedProps['group'];
  innerTabType: StarFilter;
  onFilter: (filter: StarFilter) => void;
}

const SOURCES: Record<string, string | undefined> = {[PLATE]: 'plate', [SPECIAL_COLUMN]: 'column'};

/** `typeProp` is the name of the list's prop whose value the cells receive as `itemType`. */
const configOf = <N extends string>(desc: string, typeProp: N) =>
  ({
    listPropName: 'datas',
    location: ListViewLocations.AUDIT_FEED_LIST,
    hideSeperator: true,
    separatorStyle: {height: 1},
    empty: {emptyType: 'EMPTY_CONTRIBUTE', desc},
    listCellOpers: passThrough(
      'approveApply',
      'fetchDatas',
      'checkFeedIsRecommendedIntoGroup',
      'contributionIntoRecommendation',
      'deleteContributions',
      'deleteContributionByFeedId',
      'revokeReject',
    ),
    listCellProps: {...passThrough('groupId', 'group', 'from'), itemType: typeProp},
  }) as const;

export function AuditList({type, listKey, emptyText, groupType, innerTabType, onFilter, ...ofGroup}: AuditListProps) {
  const from = {source: 'approveCenter', subSource: SOURCES[groupType] ?? '', objectId: ofGroup.groupId};
  if (type === AuditCellTypes.recommended) {
    return (
      <RecommendListContainer
        key={listKey}
        component={PageContent<ListPropsOf<typeof RecommendListContainer, 'from' | 'group'>>}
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
        component={PageContent<ListPropsOf<typeof ContributeAppliesContainer, 'from' | 'group'>>}
        {...ofGroup}
        applyStatus={type}
        filterBy={innerTabType}
        from={from}
        pageConfig={configOf(emptyText, 'applyStatus')}
      />
    </>
  );
}
