import {useEffect, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import {NavBar} from '@/app/components/NavBar';
import {SearchFieldButton} from '@/app/components/SearchFieldButton';
import {type TabPageLabel, TabView} from '@/app/components/tabs/TabView';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {HomeworkSubmitContainer} from '@/packages/content/containers/HomeworkSubmitContainer';
import {type HandInListProps, handInListConfig, searchHint} from './handInLists';
import {homeworkStyles} from './homeworkStyles';

const HomeworkSourceTabs = [
  {text: '公开文章', dataType: 'publicFeed'},
  {text: '私密文章', dataType: 'privacyFeed'},
  {text: '我的作业', dataType: 'homeworkFeed'},
] as const;

type SubmitProps = SceneProps['SUBMIT_HOMEWORK_VIEW'];

/** The user selects one of his articles and hands it in to a class. */
export default function SubmitHomeworkView({navBarConfig, ...props}: SubmitProps) {
  const isHaveCorpus = useIsHaveCorpus(props.groupId);
  return (
    <View style={homeworkStyles.page}>
      <TabView tabType="person">
        {HomeworkSourceTabs.map(tab => (
          <OwnArticles key={tab.dataType} tabLabel={tab.text} {...props} tab={tab} isHaveCorpus={isHaveCorpus} />
        ))}
      </TabView>
      <NavBar title="选择作品" showLeftImage {...navBarConfig} />
    </View>
  );
}

/** Whether the class has homework sets, to which the article can be added, too. */
function useIsHaveCorpus(groupId: string) {
  const [isHaveCorpus, setHaveCorpus] = useState(false);
  useEffect(() => {
    runCloudFunc('wexaFetchClassIsHaveCorpus', {groupId}).then(
      answer => setHaveCorpus(answer?.isHaveCorpus === true),
      // after a failure, articles are handed in to the class only
      () => undefined,
    );
  }, [groupId]);
  return isHaveCorpus;
}

interface OwnArticlesProps extends SubmitProps, TabPageLabel {
  tab: (typeof HomeworkSourceTabs)[number];
  isHaveCorpus: boolean;
}

function OwnArticles({tab, isHaveCorpus, ...props}: OwnArticlesProps) {
  const {groupId, group, site, activeUserId, isGroupAdmin, searchPayload = searchHint(tab.text)} = props;
  const {text: feedType, dataType} = tab;
  const openSearch = () =>
    open('GROUP_SEARCH_CONTRIBUTE_VIEW', {
      isGroupAdmin,
      destination: {groupId: site?.id},
      approveFlag: site?.approveFlag,
      feedOwner: {userId: activeUserId},
      site,
      searchType: 'classSite',
      feedType,
      dataType,
      groupId,
      group,
      isHaveCorpus,
    });
  return (
    <View style={styles.page}>
      <SearchFieldButton text={searchPayload} onPress={openSearch} />
      <HomeworkSubmitContainer
        component={PageContent<HandInListProps>}
        dataType={dataType}
        isHaveCorpus={isHaveCorpus}
        groupId={groupId}
        group={group}
        pageConfig={handInListConfig}
      />
    </View>
  );
}

const styles = StyleSheet.create({page: {flex: 1, backgroundColor: Colors.bgColor}});
