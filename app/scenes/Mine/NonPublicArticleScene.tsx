import {StyleSheet, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {TabView} from '@/app/components/tabs/TabView';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {FeedListContainer} from '@/packages/content/containers/FeedListContainer';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {type MineArticlesProps, NON_PUBLIC_TYPES, nonPublicPageConfig} from './mineLists';

type Own = SceneProps['NON_PUBLIC_ARTICLE'];

const NonPublicArticleScene = (props: Own) => <ActiveUserContainer component={NonPublicArticles} {...props} />;
export default NonPublicArticleScene;

const pageConfig = nonPublicPageConfig('还没有自己的小秘密');

const from = (subSource: string) => ({source: 'mine', subSource, objectId: ''});
const tabs = [
  {tabLabel: '私密文章', from: from('privacy')},
  {tabLabel: '我的作业', from: from('homeworkFeed')},
] as const;

/** The user's private articles and his homework. */
const NonPublicArticles = ({activeUserId, defaultPage}: ActiveUserProvidedProps & Own) => (
  <View style={styles.page}>
    <TabView tabType="person" defaultPage={defaultPage}>
      {tabs.map(tab => (
        <FeedListContainer
          key={tab.tabLabel}
          {...tab}
          component={PageContent<MineArticlesProps>}
          dataType={NON_PUBLIC_TYPES[tab.tabLabel]}
          feedType="article"
          userId={activeUserId}
          pageConfig={pageConfig}
        />
      ))}
    </TabView>
    <NavBar title="非公开文章" showLeftImage />
  </View>
);

const styles = StyleSheet.create({page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor}});
