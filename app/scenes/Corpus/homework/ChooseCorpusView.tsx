import {useState} from 'react';
import {Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {RightDivider} from '@/app/components/Divider';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {useMounted} from '@/app/components/useMounted';
import {useSubmitOnce} from '@/app/components/useSubmitOnce';
import {ListViewLocations} from '@/app/constants/listLocations';
import {popIfShowing, useScene} from '@/app/router';
import {blockPresses} from '@/app/router/PressGuard';
import type {SceneProps} from '@/app/router/sceneTable';
import {CorpusListContainer} from '@/packages/content/containers/CorpusListContainer';
import {type ChosenCorpus, handInToCorpora} from './handIn';
import {homeworkStyles} from './homeworkStyles';

/** Adds an article that was just handed in to a class to some of the class's homework sets. */
export default function ChooseCorpusView(props: SceneProps['CHOOSE_CORPUS_VIEW']) {
  const {groupId, group, feedId, from, handleContributeToCorpus} = props;
  const [chosen, setChosen] = useState<ChosenCorpus[]>([]);
  const {id: sceneId} = useScene();
  const isMounted = useMounted();

  const without = (sets: ChosenCorpus[], {corpusId}: ChosenCorpus) => sets.filter(set => set.corpusId !== corpusId);
  const add = ({corpus}: {corpus: ChosenCorpus}) => setChosen(sets => [...without(sets, corpus), corpus]);
  const remove = ({corpus}: {corpus: ChosenCorpus}) => setChosen(sets => without(sets, corpus));

  const {isSending, send: handleSubmitContrubite} = useSubmitOnce(async () => {
    if (chosen.length) {
      if (!handleContributeToCorpus) return;
      const {isFiled, error, gone} = await handInToCorpora(chosen, handleContributeToCorpus, {groupId, feedId});
      if (!isFiled) {
        if (isMounted()) showToast({text: failureText(error, '提交失败')});
        // ignores a second quick tap, which would report success and close the page if `chosen` is empty by then
        blockPresses();
        // deselects the deleted sets, because the user can't: the list no longer shows them
        return setChosen(sets => gone.reduce(without, sets));
      }
    }
    showToast({text: '提交成功', type: 'success'});
    return popIfShowing(sceneId);
  });

  return (
    <View style={homeworkStyles.page}>
      <Text style={homeworkStyles.hint}>若不选择命题作文集，点击确认跳过</Text>
      <RightDivider />
      <CorpusListContainer
        component={
          PageContent<
            ListPropsOf<
              typeof CorpusListContainer,
              | 'from'
              | 'group'
              | 'groupId'
              | 'chosenCorpusIds'
              | 'handleAddCorpusToContribute'
              | 'handleDeleteCorpusToContribute'
            >
          >
        }
        parentId={groupId}
        parentType="group"
        group={group}
        from={from}
        groupId={groupId}
        chosenCorpusIds={chosen.flatMap(({corpusId}) => corpusId ?? [])}
        handleAddCorpusToContribute={add}
        handleDeleteCorpusToContribute={remove}
        pageConfig={{
          listPropName: 'datas',
          location: ListViewLocations.CHOOSE_CORPUS_CELL,
          hideSeperator: true,
          empty: {emptyType: 'DEFAULT_NO_CONTENT', desc: '赶快添加一个命题作业集吧'},
          listCellProps: passThrough(
            'group',
            'groupId',
            'chosenCorpusIds',
            'handleDeleteCorpusToContribute',
            'handleAddCorpusToContribute',
          ),
        }}
      />
      <NavBar
        title="我的作业"
        showLeftImage
        showRightText
        rightText="确认"
        rightClickEvent={() => handleSubmitContrubite()}
        containerStyle={homeworkStyles.bar}
      />
      {isSending && <LoadingOverlay />}
    </View>
  );
}
