import {memo, type ReactNode, useState} from 'react';
import {type ImageURISource, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Divider, RightDivider} from '@/app/components/Divider';
import type {CellProps} from '@/app/components/lists/cell';
import {registerCells} from '@/app/components/lists/cellRegistry';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {PageContent} from '@/app/components/lists/PageContent';
import type {AnyProps, PageConfig, PageContentProps} from '@/app/components/lists/pageConfig';
import {RefreshListView, type RefreshListViewProps} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import {TouchButton} from '@/app/components/TouchButton';
import {TabView} from '@/app/components/tabs/TabView';
import {EMPTY_CONTRIBUTE} from '@/app/constants/EmptyStateTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultArticleBg, DefaultNoFollow, MineSchoolPic} from '@/app/img';
import {open} from '@/app/router';
import type {GallerySection} from './Gallery';
import {Moments} from './moments';

const LONG = '那年夏天的雨一直下到了傍晚，我们在教学楼的走廊里等着天晴，谁也没有说话。';

interface Article {
  id: string;
  title: string;
  text: string;
  cover: string;
}

const cover = (number: number) => `${(DefaultArticleBg as ImageURISource).uri}?row=${number}`;
const article = (_: unknown, number: number): Article => ({
  id: `article${number}`,
  title: number % 4 ? `${number + 1}. 雨后的操场` : `${number + 1}. ${LONG}`,
  text: LONG.repeat(1 + (number % 3)),
  cover: number % 5 === 3 ? '' : cover(number),
});
const articles = (count: number) => Array.from({length: count}, article);

const ArticleRow = memo(({title, text, cover: picture}: CellProps<Article>) => (
  <View style={styles.row} testID="row">
    <View style={styles.words}>
      <Text style={styles.title} numberOfLines={2}>
        {title}
      </Text>
      <Text style={styles.text} numberOfLines={2}>
        {text}
      </Text>
    </View>
    {picture !== '' && <CacheImage uri={picture} style={styles.cover} />}
  </View>
));
registerCells({gallery: ArticleRow});

const Box = ({children, height = 360}: {children: ReactNode; height?: number}) => (
  <View style={{height, width: PAGE_WIDTH}}>{children}</View>
);

const config: PageConfig<AnyProps> = {listPropName: 'datas', location: 'gallery'};
const never = () => new Promise(() => undefined);
const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));

const Page = ({pageConfig, ...props}: Partial<PageContentProps<AnyProps>>) => (
  <PageContent pageConfig={{...config, ...pageConfig}} {...props} />
);

/**
 * A list that loads twenty rows at a time, after a short wait. Every third request fails, unless it is for the first
 * page.
 */
function Paged(props: Partial<PageContentProps<AnyProps>>) {
  const [count, setCount] = useState(0);
  const [fetchDatas] = useState(() => {
    let calls = 0;
    return async ({page}: {page: number}) => {
      await wait(800);
      calls += 1;
      if (page && calls % 3 === 0) throw new Error('no network');
      setCount(20 * (page + 1));
      return {length: 20, totalCnt: 100};
    };
  });
  return <Page datas={articles(count)} fetchDatas={fetchDatas} {...props} />;
}

const FEW = articles(2);
const MANY = articles(2000);
const full = async () => ({length: 0});

const Footer = (props: Partial<RefreshListViewProps>) => (
  <Box height={190}>
    <RefreshListView
      data={FEW.slice(1)}
      renderItem={({item}) => <ArticleRow {...item} />}
      manuallyLoadMore
      loadMoreDatas={() => undefined}
      {...props}
    />
  </Box>
);

const Opener = ({text, press}: {text: string; press: () => void}) => (
  <TouchButton changeOpacity onPress={press} style={styles.opener}>
    <Text style={styles.openerText}>{text}</Text>
  </TouchButton>
);

const pictures = [MineSchoolPic, DefaultNoFollow, {uri: 'https://localhost/missing.png'}].map(picture => ({
  url: (picture as ImageURISource).uri ?? '',
}));

const TabContent = ({name}: {tabLabel: string; name: string}) => (
  <Paged pageConfig={{...config, hideSeperator: true}} key={name} />
);

const TabEmpty = (_: {tabLabel: string}) => <EmptyView />;

const Tabs = () => (
  <Box height={420}>
    <TabView tabType="person" underLine={styles.underLine} defaultPage={1}>
      <TabContent tabLabel="精华" name="essence" />
      <TabContent tabLabel="最新" name="newest" />
      <TabEmpty tabLabel="排行" />
    </TabView>
  </Box>
);

export const listExamples: GallerySection = {
  name: 'lists',
  exhibits: {
    '2000 rows': () => (
      <Box height={600}>
        <Page datas={MANY} fetchDatas={full} />
      </Box>
    ),
    '2000 moments': Moments,
    'page after page': () => (
      <Box height={500}>
        <Paged />
      </Box>
    ),
    tabs: Tabs,
    'lists inside a page': () => (
      <Box height={500}>
        <RefreshScrollView refreshDatas={() => wait(1000)}>
          <SectionTitleBar title="全部作品" />
          <Page datas={MANY} fetchDatas={full} scrollEnabled={false} manuallyLoadMore />
        </RefreshScrollView>
      </Box>
    ),
    loading: () => (
      <Box>
        <Page fetchDatas={never} pageConfig={{...config, loadingStyle: {height: 300}}} />
      </Box>
    ),
    empty: () => (
      <Box>
        <Page
          fetchDatas={full}
          pageConfig={{...config, empty: {emptyType: EMPTY_CONTRIBUTE, desc: '还未发布任何作品'}}}
        />
      </Box>
    ),
    failed: () => (
      <Box>
        <Page fetchDatas={() => wait(600)} pageConfig={{...config, empty: {emptyType: EMPTY_CONTRIBUTE}}} />
      </Box>
    ),
    'footer: more rows': () => <Footer hasMoreDatas />,
    'footer: last row': () => <Footer />,
    'footer: more schools': () => <Footer loadType="school" loadMoreOther={() => undefined} />,
    'empty with a button': () => (
      <EmptyView desc={LONG} showEmptyBtn emptyBtnText="去设置" emptyBtnClick={() => undefined} />
    ),
    'no data': () => <NoDataView emptyIcon={DefaultNoFollow} containerStyle={styles.noData} />,
    waiting: () => <LoadingView style={styles.waiting} />,
    'section titles': () => (
      <View>
        <SectionTitleBar title="明星作者" moreEvent={() => undefined} />
        <SectionTitleBar title={LONG} moreText="查看全部" moreEvent={() => undefined} />
        <SectionTitleBar title="没有更多" showMore={false} hideDivider />
      </View>
    ),
    dividers: () => (
      <View style={styles.dividers}>
        <RightDivider />
        <Divider />
      </View>
    ),
    scenes: () => (
      <View>
        <Opener text="看图片" press={() => open('FULL_IMAGE_VIEWER', {imageUrls: pictures})} />
        <Opener
          text="打开列表"
          press={() =>
            open('GENERAL_LIST_VIEW', {title: '公开文章', Container: Paged, listConfig: {pageConfig: config}})
          }
        />
      </View>
    ),
  },
};

const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 12, padding: 15, backgroundColor: Colors.white},
  words: {flex: 1},
  title: {fontSize: Sizes.font16, lineHeight: 23, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {marginTop: 6, fontSize: Sizes.font13, lineHeight: 20, color: Colors.text96},
  cover: {width: 80, height: 80, borderRadius: 4, backgroundColor: Colors.bgColor},
  underLine: {width: 12, height: 3, borderRadius: 3},
  noData: {paddingVertical: 40},
  waiting: {height: 120},
  dividers: {gap: 20, paddingVertical: 20, backgroundColor: Colors.white},
  opener: {alignItems: 'center', margin: 8, padding: 12, borderRadius: 22, backgroundColor: Colors.mainColor},
  openerText: {fontSize: Sizes.font16, color: Colors.white},
});
