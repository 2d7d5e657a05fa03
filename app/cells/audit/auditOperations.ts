import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {open, popIfShowing} from '@/app/router';
import {getOwnValue} from '@/packages/common/getOwnValue';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import {MenuSubmissionManager} from '../article/ArticleMenuItems';
import {
  articleAndGroupIds,
  closeRecommendForm,
  editRecommendation,
  type GroupArticle,
  openRecommendFormIfAllowed,
  withdrawRecommendation,
} from '../article/groupArticles';
import type {Author} from '../parts/AuthorView';
import {failureText, runWithToast} from '../runWithToast';
import {
  type AuditAction,
  AuditCellTypes,
  type AuditState,
  approvedActions,
  approvingActions,
  recommendActions,
  rejectedActions,
} from './auditTypes';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    approveApply?: (
      params: ActionParams<{operType: 'APPROVE' | 'REJECT'; applyType?: string; statusId: string}>,
    ) => any;
    revokeReject?: (params: ActionParams<{statusId: string; groupId: string}>) => unknown;
    fetchDatas?: (params: ActionParams<{limit: number}>) => unknown;
  }

  interface PassedProps {
    /** The state of the contributions that the list shows: see `AuditCellTypes`. */
    itemType?: string;
  }
}

export interface AuditRow extends Omit<GroupArticle, 'metadata'> {
  status?: {id?: string; type?: string};
  metadata?: GroupArticle['metadata'] & {
    createdAt?: string;
    updatedAt?: string;
    approveTime?: string;
    applyRemark?: string;
  };
  contributor?: Author;
  approver?: Author;
  sourceGroup?: {name?: string; subType?: string};
  isRecommended?: boolean;
  contributeTime?: string;
  contributorNickname?: string;
}

const applyTypes = {applyContribute: 'contribute', applyGroupRecommendation: 'groupRecommendation'} as const;

export const applyTypeOf = ({status}: AuditRow) => getOwnValue(applyTypes, status?.type);

async function pass(row: AuditRow) {
  let reloaded: unknown;
  try {
    await row.operations?.approveApply?.({
      platform: osName,
      operType: 'APPROVE',
      applyType: applyTypeOf(row),
      statusId: row.status?.id ?? '',
      onSuccess: ({code, msg}: {code?: number; msg?: string} = {}) => {
        if (!code) return showToast({text: '审核成功', type: 'success'});
        showToast({text: msg || '请求失败'});
        // another manager may already have decided, so the row is outdated
        reloaded = reloadList(row);
      },
      onFailed(error) {
        showToast({text: failureText(error, '请求失败')});
        // the author may have deleted the article, so the row is outdated
        reloaded = reloadList(row);
      },
    });
    await reloaded;
  } catch {
    // the callbacks have already shown the error
  }
}

const reject = (row: AuditRow) =>
  open('AUDIT_REJECT', {
    rejectContributeAction: row.operations?.approveApply,
    applyType: applyTypeOf(row),
    statusId: row.status?.id,
    groupType: row.passedProps?.group?.subType,
    rejectSuccessCallback: (answer, sceneId) => {
      popIfShowing(sceneId);
      if (answer?.code) reloadList(row);
    },
    rejectFailedCallback: () => void reloadList(row),
  });

const manageTags = (row: AuditRow) => {
  const {feed = {}} = row;
  return open('SUBMISSION_MANAGER', {
    feedId: feed.id,
    source: MenuSubmissionManager.type,
    tags: plain<string[]>(feed.tags),
    ctrbTags: plain<string[]>(feed.ctrbTags),
    disableCancelCtrbTags: true,
    failCallback() {
      showToast({text: '选择标签投稿失败！'});
      reloadList(row);
    },
  });
};

export const reloadList = ({operations}: AuditRow) =>
  operations?.fetchDatas?.({page: 0, limit: 10, platform: osName, pagingMode: 'pageLoad'});

const formOf = ({status, statusId, metadata}: AuditRow) => ({
  statusId: statusId ?? status?.id,
  metadataId: metadata?.id,
  fetchRecommendsWhenPostSucceed: closeRecommendForm,
});

const recommend = async (row: AuditRow) => {
  if (row.passedProps?.group) await openRecommendFormIfAllowed(row, formOf(row), () => reloadList(row));
};

const editMessage = (row: AuditRow) => {
  if (row.passedProps?.group) editRecommendation(row, formOf(row));
};

const withdraw = (row: AuditRow) =>
  withdrawRecommendation(
    {...row, statusId: row.statusId ?? row.status?.id},
    {success: '取消推荐成功', failure: '取消推荐失败'},
  );

const remove = (row: AuditRow) =>
  showDialog({
    headerText: '提示',
    bodyText: '确定要移除该文章吗?',
    onConfirm: async () => {
      const params = {inboxType: 'default', ...articleAndGroupIds(row)} as const;
      const texts = {success: '删除投稿成功', failure: '删除投稿失败'};
      if (await runWithToast(row.operations?.deleteContributionByFeedId, params, texts)) reloadList(row);
    },
  });

async function revoke(row: AuditRow) {
  const params = {statusId: row.status?.id ?? '', groupId: articleAndGroupIds(row).groupId};
  const texts = {success: '撤销投稿成功', failure: '撤销投稿失败'};
  await runWithToast(row.operations?.revokeReject, params, texts);
  reloadList(row);
}

type Operations = Record<AuditAction['type'], (row: AuditRow) => unknown>;

const operations: Operations = {
  pass,
  reject,
  tagPost: manageTags,
  recommend,
  remove,
  revoke,
  editRecommendMs: editMessage,
  cancelRecommend: withdraw,
};

function openSheet(row: AuditRow, actions: AuditAction[], own: Partial<Operations> = {}) {
  if (!actions.length) return;
  open('ACTION_SHEET', {
    operations: actions.map(({type, text, color}) => ({
      text,
      color,
      event: () => (own[type] ?? operations[type])(row),
    })),
  });
}

/**
 * `onBusy` is called with true when an approval begins, and with false when it has ended and the list is up to date.
 */
export const openAuditSheet = (row: AuditRow, onBusy: (isBusy: boolean) => void) =>
  openSheet(row, approvingActions, {
    async pass() {
      onBusy(true);
      await pass(row);
      onBusy(false);
    },
  });

/** Offers what a manager can do with a contribution in its present state. */
export function openSheetForState(row: AuditRow) {
  const [tagPost] = rejectedActions;
  const [, cancelRecommend] = recommendActions;
  const first: AuditAction = row.isRecommended ? cancelRecommend : {type: 'recommend', text: '推荐文章'};
  const actions: Record<AuditState, AuditAction[]> = {
    [AuditCellTypes.approving]: [tagPost],
    [AuditCellTypes.approved]: [first, ...approvedActions],
    [AuditCellTypes.rejected]: rejectedActions,
    [AuditCellTypes.recommended]: recommendActions,
  };
  openSheet(row, getOwnValue(actions, row.passedProps?.itemType) ?? []);
}
