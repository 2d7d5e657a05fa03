import {memo, type RefObject, useEffect, useRef} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {Categories} from '@/app/constants/AppConfigTables';
import {osName} from '@/app/platform/os';
import {currentScene, open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import type {ActionParams} from '@/packages/common/params';
import {articleCounts} from '../parts/BottomStatusView';
import {PillButton} from '../parts/PillButton';
import {failureText} from '../runWithToast';
import type {ArticleCellProps} from './ArticleFrame';
import {CompactArticle} from './CompactArticle';

type HandIn = (params: ActionParams<{groupId: string; feedId: string}>) => unknown;

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    submitHomeworkToClassSite?: HandIn;
    submitHomeworkToCorpus?: (params: any) => unknown;
  }

  interface PassedProps {
    /** The class has sets of homework: after handing in an article, the user chooses sets for it. */
    isHaveCorpus?: boolean;
  }
}

interface Row extends Omit<ArticleCellProps, 'feed'> {
  feed?: ArticleCellProps['feed'] & {avatar?: string; nickname?: string; activeUserId?: string};
}

const isHandedIn = ({feed, passedProps}: Row) => feed?.homeworkOwners?.includes(passedProps?.groupId ?? '');

function chooseSets({feed, operations, passedProps}: Row) {
  open('CHOOSE_CORPUS_VIEW', {
    groupId: passedProps?.groupId ?? '',
    group: passedProps?.group,
    handleContributeToCorpus: operations?.submitHomeworkToCorpus,
    submitHomeworkToClassSite: operations?.submitHomeworkToClassSite,
    feedId: feed?.id ?? '',
  });
}

async function handIn(latest: RefObject<Row>, button: TouchButtonHandle) {
  const row = latest.current;
  const {feed, operations, passedProps} = row;
  // an article that is already handed in may still lack a set, if the user skipped the choice or it failed
  if (isHandedIn(row)) return chooseSets(row);
  if (feed?.category === Categories.ACTIVITY) return showToast({text: '该类型文章不可提交'});
  const submitHomeworkToClassSite = operations?.submitHomeworkToClassSite;
  if (!submitHomeworkToClassSite) return;
  const {groupId = ''} = passedProps ?? {};
  const scene = currentScene()?.id;
  button.handleLoading(true);
  const asked = {platform: osName, groupId, feedId: feed?.id ?? ''};
  // covers the page, so that the user can't press another article meanwhile: the page for choosing sets doesn't say
  // which article it is for
  const result = await withLoadingOverlay(outcome(submitHomeworkToClassSite, asked));
  button.handleLoading(false);
  if (!result.ok) return showToast({text: failureText(result.error, '提交失败')});
  // the list may have learned only now that the class has sets
  const {isHaveCorpus} = latest.current.passedProps ?? {};
  // the page for choosing sets must not open over another page that the user has opened meanwhile
  if (!isHaveCorpus || currentScene()?.id !== scene) return showToast({text: '提交成功', type: 'success'});
  chooseSets(row);
}

const SubmitClassWorkCell = memo((row: Row) => {
  const {feed = {}, passedProps} = row;
  const {creatorId, avatar, nickname, activeUserId, commentCount} = feed;
  const from = {source: 'classSiteDetail', subSource: 'publishWork', objectId: activeUserId};
  const isDone = isHandedIn(row);
  const latest = useRef(row);
  useEffect(() => {
    latest.current = row;
  });
  return (
    <CompactArticle
      cell={{
        ...row,
        creator: {id: creatorId, avatar, nickname},
        activeUserId,
        passedProps: {...passedProps, from} as Row['passedProps'],
      }}
      pubTime={feed.pubTime}
      counts={{...articleCounts(feed), commentCount: commentCount ?? 0}}
      divider="indented"
      aside={
        <PillButton
          text={isDone ? '已提交' : '提交'}
          isDone={isDone && !passedProps?.isHaveCorpus}
          isQuiet={isDone}
          onPress={button => handIn(latest, button)}
        />
      }
    />
  );
});
export default SubmitClassWorkCell;
