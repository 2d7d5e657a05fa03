import {useEffect, useRef, useState} from 'react';
import {ScrollView, StyleSheet, View} from 'react-native';
import {atLeastZero, GroupRow, type GroupRowFields} from '@/app/cells/groups/GroupRow';
import {PillButton} from '@/app/cells/parts/PillButton';
import {runWithToast} from '@/app/cells/runWithToast';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {useSinglePress} from '@/app/components/useSinglePress';
import {CONTRUBITE_SPECAIL_GROUP} from '@/app/constants/EmptyStateTypes';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {outcome} from '@/packages/common/outcome';
import {GroupListContainer, type GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';

type Props = SceneProps['CHOOSE_CONTRIBUTE'] & GroupListProvidedProps;
type Column = GroupRowFields & {id: string; abstUser?: string};

/** Adds an article to the user's columns or removes it; each tap takes effect at once. */
function ChooseContributeView(props: Props) {
  const {feedId, showRightBtn, postedGroups = [], activeUserId = ''} = props;
  const columns = props.groups ?? [];
  const [posted, setPosted] = useState(postedGroups);
  const {state, load} = useColumns(props.fetchDatas);

  const contribute = async ({id: groupId, abstUser: groupUserId = ''}: Column) => {
    const params = {
      feedId,
      feedType: 'article' as const,
      currentUserId: activeUserId,
      groups: [{groupId, groupUserId}],
    };
    const texts = {success: '投稿成功', failure: '投稿失败'};
    const isDone = await runWithToast(props.contributeArticleIntoGroups, params, texts);
    if (isDone) setPosted(held => [...held, groupId]);
    return isDone;
  };
  const withdraw = async ({id: groupId}: Column) => {
    const params = {feedId, inboxType: 'default' as const, groupId};
    const texts = {success: '删除投稿成功', failure: '删除投稿失败'};
    const isDone = await runWithToast(props.deleteContributionByFeedId, params, texts);
    if (isDone) setPosted(held => held.filter(id => id !== groupId));
    return isDone;
  };

  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      {columns.length > 0 && (
        <ScrollView contentContainerStyle={styles.content}>
          {columns.map(column => (
            <GroupRow
              key={column.id}
              group={column}
              hasPlaceholder
              counts={`${atLeastZero(column.articleCnt)}篇文章  ·  ${atLeastZero(column.memberCnt)}人关注 `}
              right={
                <ChangeButton
                  isPosted={posted.includes(column.id)}
                  change={() => (posted.includes(column.id) ? withdraw(column) : contribute(column))}
                />
              }
            />
          ))}
        </ScrollView>
      )}
      {!columns.length && <NoColumns state={state} reload={load} />}
      {showRightBtn ? (
        <NavBar
          title="投稿到专栏"
          disabledBack
          showRightText
          rightText="完成"
          rightClickEvent={() => open('FEED_DETAIL', {type: 'replace', feedType: 'article', feedId})}
        />
      ) : (
        <NavBar title="投稿到专栏" showLeftImage />
      )}
    </View>
  );
}

function ChangeButton({isPosted, change}: {isPosted: boolean; change: () => Promise<boolean>}) {
  const press = useSinglePress(async (button: TouchButtonHandle) => {
    button.handleLoading(true);
    const isDone = await change();
    button.handleLoading(false);
    return isDone;
  });
  return <PillButton text={isPosted ? '已投稿' : '投稿'} isQuiet={isPosted} onPress={press} />;
}

type Loading = 'loading' | 'done' | 'failed';

const NoColumns = ({state, reload}: {state: Loading; reload: () => void}) => {
  if (state === 'loading') return <LoadingView />;
  if (state === 'failed') return <LoadFailedView reload={reload} />;
  return <EmptyView emptyType={CONTRUBITE_SPECAIL_GROUP} desc={'创建专栏之后就可以投稿\n快去“我的专栏”看看吧'} />;
};

function useColumns(fetchDatas: Props['fetchDatas']) {
  const [state, setState] = useState<Loading>('loading');
  const load = () => {
    setState('loading');
    outcome(fetchDatas, {count: 100} as object).then(({ok}) => setState(ok ? 'done' : 'failed'));
  };
  const first = useRef(load);
  useEffect(() => first.current(), []);
  return {state, load};
}

const ChooseContributeScene = (props: SceneProps['CHOOSE_CONTRIBUTE']) => (
  <GroupListContainer {...props} dataType="typedUserGroups" groupType="interest" component={ChooseContributeView} />
);
export default ChooseContributeScene;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  spacer: {height: NAV_BAR_HEIGHT},
  content: {paddingBottom: PAGE_PADDING_BOTTOM + 20},
});
