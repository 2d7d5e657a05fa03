import {useEffect, useState} from 'react';
import {type ImageURISource, ScrollView, StyleSheet, View} from 'react-native';
import {useDispatch} from 'react-redux';
import {GroupRankArticleCell} from '@/app/cells/article/GroupRankArticleCell';
import {AuthorView} from '@/app/cells/parts/AuthorView';
import {BottomStatusView} from '@/app/cells/parts/BottomStatusView';
import {FeedTagTypes, FeedTagView} from '@/app/cells/parts/FeedTagView';
import {FollowButton, followStatusEnum} from '@/app/cells/parts/FollowButton';
import {LabelCountPairs} from '@/app/cells/parts/LabelCountPairs';
import {TitleView} from '@/app/cells/parts/TitleView';
import {UserRanking} from '@/app/cells/people/UserRanking';
import {UserRankingStar} from '@/app/cells/people/UserRankingStar';
import {ContributeRecord, type ContributeRecordData} from '@/app/cells/records/ContributeRecord';
import {PageContent} from '@/app/components/lists/PageContent';
import type {AnyProps} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {type ListViewLocation, ListViewLocations as places} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {Photo1} from '@/app/img';
import {action} from '@/packages/common/actions';
import type {GallerySection} from './Gallery';

const LONG =
  '那年夏天的雨一直下到了傍晚，我们在教学楼的走廊里等着天晴，谁也没有说话，只听见水珠从屋檐落下来，一滴，又一滴，像在替谁数着日子';
const photo = (Photo1 as ImageURISource).uri;
const now = Date.now();
const ago = (hours: number) => new Date(now - 3600_000 * hours).toISOString();

const writer = {id: 'u1', nickname: '林小满', gender: 0, type: 'student', school: '青川第一中学'};
const usual = {
  active: 1,
  category: 'originalFeed',
  readCount: 128,
  likeDegree: 36,
  reviewCount: 2,
  totalCommentCount: 9,
};
const rows = [
  {creator: writer, feed: {title: '雨后的操场'}},
  {creator: {...writer, id: 'u2', nickname: '许多多', avatar: photo}, feed: {title: LONG}},
  {
    creator: {id: 'u3', nickname: '一个名字很长很长的同学，长到这一行怎么也放不下他', gender: 1},
    feed: {title: LONG, active: 2},
  },
  {creator: writer, feed: {title: '外婆的菜园', active: 2, category: 'reprintFeed'}},
  {creator: writer, feed: {title: '给十年后的自己', anonymousFlag: true}},
  {creator: {id: 'u4', gender: 1}, feed: {title: '期末活动：我的城市', category: 'activityFeed'}},
  {
    creator: writer,
    feed: {title: '寒假征文通知', category: 'noticeFeed', readCount: 1234567, likeDegree: 98765, reviewCount: 45678},
  },
  {creator: writer, feed: {title: '', readCount: -3, likeDegree: 0, reviewCount: 0, totalCommentCount: 0}},
].map((row, index) => ({...row, feed: {...usual, id: `a${index}`, pubTime: ago(index * index * 20), ...row.feed}}));

const full = async () => ({length: 0});
const accept = async ({onSuccess}: {onSuccess: (answer: object) => void}) => onSuccess({});

const Favourites = () => (
  <View style={styles.list}>
    <PageContent<AnyProps>
      datas={rows}
      fetchDatas={full}
      deleteFeedFav={accept}
      scrollEnabled={false}
      pageConfig={{
        listPropName: 'datas',
        location: places.MY_COLLECTED_ARTICLES,
        hideSeperator: true,
        listCellOpers: passThrough('deleteFeedFav'),
        actionSheetOptions: ['取消收藏', '取消'],
      }}
    />
  </View>
);

const illustrated = rows.map((row, index) => ({
  ...row,
  feed: {...row.feed, abstract: index % 3 ? LONG : LONG.slice(0, 20), cover: index % 2 ? photo : ''},
}));

/** Returns a component that shows `datas` as the list at `location` does. */
const articles =
  (
    location: ListViewLocation,
    datas: object[] = illustrated,
    listCellProps: Record<string, unknown> = {},
    isSelf = false,
  ) =>
  () => (
    <View style={styles.list}>
      <PageContent
        {...listCellProps}
        datas={datas}
        fetchDatas={full}
        deleteFeed={accept}
        deleteTimeline={accept}
        unlikeTimeline={accept}
        likeTimeline={accept}
        destroyFeed={accept}
        fetchFeedUsage={accept}
        stickFeed={accept}
        unStickFeed={accept}
        deleteContributionByFeedId={accept}
        deleteDraft={accept}
        resolveConflictDraft={accept}
        submitHomeworkToClassSite={accept}
        scrollEnabled={false}
        pageConfig={{
          listPropName: 'datas',
          location,
          hideSeperator: true,
          isSelf,
          actionSheetOptions: ['删除', '取消'],
          listCellProps: Object.fromEntries(Object.keys(listCellProps).map(name => [name, name])),
          listCellOpers: Object.fromEntries(operations.map(name => [name, name])),
        }}
      />
    </View>
  );

const operations = [
  'deleteTimeline',
  'unlikeTimeline',
  'likeTimeline',
  'stickFeed',
  'unStickFeed',
  'deleteContributionByFeedId',
  'deleteFeed',
  'destroyFeed',
  'fetchFeedUsage',
  'deleteDraft',
  'resolveConflictDraft',
  'submitHomeworkToClassSite',
];

const draft = {
  draftType: 'feed',
  syncFlag: true,
  title: '雨后的操场',
  abstract: LONG,
  content: LONG,
  wordCount: 128,
  updatedAt: now,
};
const drafts = [
  draft,
  {...draft, title: LONG, cover: photo, syncFlag: false},
  {...draft, title: '', abstract: '', wordCount: -1, category: 'noticeFeed'},
  {...draft, draftType: 'review', abstract: '开头那场雨写得真好，只是结尾收得急了一些。'},
  {...draft, title: '两处都改过', hasRemoteDraft: true, remoteDraft: {...draft, updatedAt: now - 3600_000}},
].map((row, index) => ({...row, draftId: `d${index}`, feedId: `d${index}`}));

const plate = {
  group: {id: 'g1', subType: 'plate'},
  groupId: 'g1',
  isGroupAdmin: true,
  showRecommendMsg: true,
  type: 'GROUP_LAST_UPDATED_FEED',
};
const inGroup = illustrated.map((row, index) => ({
  ...row,
  isSticked: index < 2,
  stickUserId: 'u1',
  penName: index % 2 ? '笔名' : undefined,
  metadata: {
    statusType: index % 2 ? 'postGroupFeed,postIntoGroupRecomendation' : '',
    recommendMsg: index % 3 ? LONG + LONG : '',
    markup: index,
    score: index * 10,
  },
}));
const dynamics = [
  {
    status: {type: 'postFeed', likeCount: 1000, likeFlag: true, timelineTypeText: '发布文章'},
    group: {subType: 'plate', name: '散文', id: 'g1'},
  },
  {
    status: {
      type: 'repostFeed',
      message: `@青柠 ${LONG}${LONG}${LONG}`,
      atUsers: [{id: 'u2', nickname: '青柠'}],
      commentCount: 3,
      timelineTypeText: '转发文章',
    },
  },
  {status: {type: 'reviewAndRepostFeed', message: '写得真好', timelineTypeText: '点评并转发'}},
  {
    status: {type: 'contributeAndRepostFeed', timelineTypeText: '收录文章'},
    group: {subType: 'interest', name: '草木小传', coverImage: photo, id: 'g2'},
  },
  {status: {type: 'repostFeed', message: '可惜看不到了'}},
  {type: 'userStory'},
].map((row, index) => ({
  source: writer,
  feedCreator: writer,
  id: `t${index}`,
  ...row,
  status: {id: `t${index}`, createdAt: ago(index * 9), ...row.status},
  feed: {...illustrated[index].feed, active: index === 4 ? 2 : 1, repostCount: 4, totalSocialCount: 12},
}));

const talk = [
  {text: '@青柠 我也记得那场雨', atUsers: [{id: 'u2', nickname: '青柠'}]},
  {text: LONG, replyToUser: {id: 'u2', nickname: '许多多'}},
  {text: '谢谢你们', replyToUser: {id: 'u3', nickname: '一个名字很长很长的同学，长到这一行怎么也放不下他'}},
].map(({replyToUser, ...comment}, index) => ({
  id: `c${index}`,
  creator: {...writer, nickname: index ? writer.nickname : ''},
  replyToUser,
  comment: {id: `c${index}`, createdAt: ago(index), ...comment},
}));

const answers = talk.map(({comment, creator, replyToUser}, index) => ({
  id: `r${index}`,
  content: comment.text,
  atUsers: comment.atUsers,
  creatorId: writer.id,
  nickname: creator.nickname,
  replyTo: 'u2',
  replyToName: replyToUser?.nickname ?? '许多多',
  createdAtTimestamp: now,
}));
const comments = [
  {abstract: LONG + LONG, comments: answers, commentCount: 12},
  {abstract: '写得真好', likeFlag: true, likeCount: 1024},
  {abstract: LONG, commentType: 'review', score: 4, nickname: '一个名字很长很长的同学，长到这一行怎么也放不下他'},
].map((row, index) => ({
  id: `c${index}`,
  creatorId: writer.id,
  creator: {...writer, type: 'teacher'},
  creatorDetail: {school: writer.school},
  nickname: writer.nickname,
  createdAt: ago(index * 30),
  ...row,
}));

const everybody = [
  {userInfo: writer, member: {}},
  {
    userInfo: {...writer, id: 'u2', nickname: '许多多多多多多多多', avatar: photo, type: 'normal'},
    member: {isAdmin: true},
  },
  {userInfo: {id: 'u3', gender: 1, nickname: '裴远山', type: 'teacher'}, member: {isAdmin: true, isOwner: true}},
  {userInfo: {id: 'u4', gender: 1, nickname: '来客', type: 'other'}, member: {}},
].map((row, index) => ({
  ...row,
  id: row.userInfo.id,
  user: row.userInfo,
  teacher: row.userInfo,
  creator: row.userInfo,
  beInvitedUser: {...row.userInfo, detail: {userId: row.userInfo.id}},
  detailInfo: {school: '青川第一中学', grade: '高二', classNo: '3班'},
  detail: {school: '青川第一中学', grade: '高二', classNo: '3班'},
  group: {intro: index ? LONG : ''},
  rankValue: 10 ** (index + 1) * 2,
  pubCount: index * 40,
  applyStatus: ['approving', 'approved', 'rejected', ''][index],
  status: ['registed', 'info_completed', ''][index],
  formatPubTime: '2026-12-20 08:30',
}));

const Cards = () => (
  <ScrollView horizontal style={styles.strip}>
    {everybody.map(({user, detail, rankValue}, index) => {
      const data = {...user, gender: user.gender as 0 | 1, userId: user.id, articleCount: index, rankValue};
      const passedProps = {index, isLastRow: index === 3, rule: 'rankByArticleCount'};
      return index % 2 ? (
        <UserRankingStar key={user.id} data={data} user={user} detail={detail} passedProps={passedProps} />
      ) : (
        <UserRanking key={user.id} data={data} passedProps={passedProps} />
      );
    })}
  </ScrollView>
);

const groups = [
  {
    name: '高二（3）班',
    subType: 'classSite',
    status: 'recognized',
    desc: '一起写，一起读',
    memberCnt: 45,
    articleCnt: 128,
  },
  {name: LONG, subType: 'interest', desc: LONG, coverImage: photo, articleCnt: -1, followerCount: 12345},
  {name: '草木小传', subType: 'interest', contributors: [1, 2, 3]},
].map((row, index) => ({...row, id: `g${index}`}));

const banners = ['link', 'feed', 'group'].map(type => ({id: type, type, cover: photo, content: {title: type}}));

function Choice() {
  const [chosenCorpusIds, choose] = useState<string[]>([]);
  const passed = {
    chosenCorpusIds,
    handleAddCorpusToContribute: ({corpus}: any) => choose(old => [...old, corpus.corpusId]),
    handleDeleteCorpusToContribute: ({corpus}: any) => choose(old => old.filter(id => id !== corpus.corpusId)),
  };
  return articles(places.CHOOSE_CORPUS_CELL, groups, passed)();
}

const contributed = illustrated.slice(0, 4).map((row, index) => ({
  ...row,
  feed: {...row.feed, score: index === 1 ? 87.26 : 0, reviewCount: index, commentCount: 0},
  status: {id: `s${index}`, type: 'applyContribute'},
  contributor: index ? {id: 'u9', nickname: '裴远山'} : row.creator,
  contributorNickname: '裴远山',
  approver: {nickname: '裴远山'},
  sourceGroup: index > 1 ? {name: '散文', subType: 'plate'} : undefined,
  isRecommended: index % 2 === 0,
  metadata: {
    createdAt: ago(index),
    applyRemark: index ? '题目和内容不太相符，改一改再来。' : '',
    recommendMsg: LONG,
  },
}));

const competing = illustrated.map(({feed, creator}, index) => ({
  ...feed,
  creator,
  contributedAt: ago(index),
  comprehensiveScore: index * 11.5,
}));

const activities = [
  {id: 'v1', name: '给未来写一封信', status: 'activated', bannerImg: photo, articleCnt: 128, joinCnt: 45},
  {id: 'v2', name: LONG, status: 'expired', articleCnt: 0, joinCnt: 0},
];

const gifts = ['heart', 'flower', 'shit', 'dog'].map((gift, index) => ({
  id: gift,
  gift,
  likeDegree: gift === 'shit' ? -1 : index + 1,
  amount: -500 * index,
  createdAt: ago(index * 30),
  sender: writer,
}));
const tips = {type: 'reward', rewardAmount: 3000, creatorId: 'u1', activeUserId: 'u1'};

const RankedInGroup = () => (
  <View style={styles.list}>
    {inGroup.map((row, index) => (
      <GroupRankArticleCell key={row.feed.id} {...row} passedProps={{index, isLastRow: false, showEssence: true}} />
    ))}
  </View>
);

const homework = illustrated.map((row, index) => ({
  ...row,
  metadata: {markup: index, score: index % 2 ? 4.5 : 0},
  createdAt: ago(index),
}));
const handedIn = illustrated.map(({feed, creator}, index) => ({
  ...feed,
  creatorId: creator.id,
  nickname: creator.nickname,
  homeworkOwners: index % 3 ? [] : ['g1'],
  feed: {
    ...feed,
    creatorId: creator.id,
    nickname: creator.nickname,
    homeworkOwners: index % 3 ? [] : ['g1'],
  },
}));

const statuses = [...Object.values(followStatusEnum), undefined];

/** Shows the buttons in each follow status. The statuses must be in the store before the buttons render. */
function FollowButtons() {
  const dispatch = useDispatch();
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const data = statuses.flatMap(status => (status ? [{userId: status, status}] : []));
    dispatch(action('FETCH_ACTIVE_USER_FOLLOWSTATUS', {data}) as any);
    setReady(true);
  }, [dispatch]);
  if (!isReady) return null;
  return (
    <>
      {(['text', 'image', 'imageSmall', 'imageWhite'] as const).map(showType => (
        <View key={showType} style={[styles.buttons, showType === 'imageWhite' && styles.blue]}>
          {statuses.map(status => (
            <FollowButton key={status ?? 'unknown'} followeeId={status ?? 'unknown'} showType={showType} />
          ))}
        </View>
      ))}
    </>
  );
}

const records: ContributeRecordData[] = [
  {groupId: 'g1', groupSubType: 'classSite', groupName: '高二（3）班', recommendMsg: '写得真切，推荐同学们都读一读。'},
  {groupId: 'g2', groupSubType: 'interest', groupName: '草木小传'},
  {groupId: 'g3', groupSubType: 'plate', groupName: LONG},
  {groupId: 'g4', groupSubType: 'activity', groupName: '春天征文'},
].map(record => ({...record, contributeTime: ago(999)}));

const recommended: Record<string, object> = {
  g2: {hasPermission: true, isRecommended: true, metadata: {objectId: 'm', recommendMsg: LONG}},
  g3: {hasPermission: true},
};
const fetchContributeRecordStatus = async ({groupId}: {groupId: string}) => recommended[groupId];

const Records = () => (
  <>
    {records.map((data, index) => (
      <ContributeRecord
        key={data.groupId}
        data={data}
        showOpers
        deleteContributionByFeedId={accept}
        passedProps={{feedId: 'a1', index, fetchContributeRecordStatus, containerStyle: styles.record}}
      />
    ))}
  </>
);

const Strip = () => (
  <ScrollView horizontal style={styles.strip}>
    {records.map((data, index) => (
      <ContributeRecord key={data.groupId} data={data} passedProps={{feedId: 'a1', index, itemStyle: styles.card}} />
    ))}
  </ScrollView>
);

const Parts = () => (
  <View style={styles.parts}>
    <AuthorView creator={writer} pubTime={now} />
    <AuthorView creator={{...writer, type: 'parent', avatar: photo}} pubTime={ago(24)} />
    <AuthorView creator={writer} anonymousFlag pubTime={ago(9999)} />
    <AuthorView creator={writer} authorType="score" score={95} />
    <AuthorView creator={writer} authorType="score" />
    <FeedTagView isSingle={false} specialTagTypes={Object.keys(FeedTagTypes)} />
    <TitleView title={LONG} />
    <BottomStatusView readCount={12} likeDegree={3} commentCount={0} />
    <LabelCountPairs
      labelCntPairs={[
        {label: '阅读', count: 1024, separator: ' '},
        {label: '喜欢度', separator: ' '},
        {label: '点评和评论', count: '7', separator: ' '},
      ]}
    />
  </View>
);

export const cellExamples: GallerySection = {
  name: 'cells',
  exhibits: {
    'articles with their status': Favourites,
    'articles in compact rows': articles(places.STANDARD_ARTICLE_CELL),
    'articles in cards': articles(places.TIMELINE_INDEX),
    'own articles': articles(places.MY_PUBLIC_ARTICLE),
    drafts: articles(places.DRAFT_BOX, drafts),
    'articles of a ranking': articles(places.ARTICLE_RANKING, illustrated, {hiddenStatus: true, showImageIndex: true}),
    'articles of a group': articles(places.GROUP_DETAIL_ESSENCE, inGroup, plate),
    'latest articles of a group': articles(places.GROUP_DETAIL_NEW_RELEASE, inGroup, plate),
    'articles of a closed column': articles(places.GROUP_PERSON_ARTICLE, inGroup, plate),
    'articles that a group recommends': articles(places.COLUMN_REC_ARTICLE_LIST, inGroup, plate),
    'articles in a ranking of a group': RankedInGroup,
    'articles of a collection': articles(places.CORPUS_DETAIL_ARTICLE, inGroup, plate),
    'a timeline': articles(places.DYNAMIC_LIST, dynamics, {parent: 'timeline', from: {source: 'timeline'}}),
    'the user’s own timeline': articles(places.DYNAMIC_LIST, dynamics, {hideTimelineGuide: true}, true),
    'comments on an entry': articles(places.DYNAMIC_COMMENT_LIST, talk),
    comments: articles(places.COMMENT_LIST, comments),
    replies: articles(places.SUB_COMMENT_LIST, answers),
    forwards: articles(places.FORWARD_RECORD_LIST, dynamics.slice(1, 4)),
    'members of a column': articles(places.GROUP_MEMBER_CELL, everybody, {...plate, isGroupOwner: true}),
    'cards of a ranking': Cards,
    'active teachers': articles(places.ACTIVE_TEACHER, everybody),
    'teachers of a school': articles(places.CAMPUS_TEACHER, everybody),
    'authors of a group': articles(places.GROUP_PUB_RANKING_USER, everybody),
    'applications for a class': articles(places.MEMBER_REVIEW_LIST, everybody),
    'invited people': articles(places.INVITE_RECORD_CELL, everybody),
    columns: articles(places.SPECIAL_COLUMN_LIST, groups),
    classes: articles(places.MY_CLASS_GROUP_LIST, groups),
    schools: articles(places.CAMPUS_LIST, groups),
    'sets of homework': articles(places.CORPUS_LIST, groups),
    'sets of homework to choose': Choice,
    banners: articles(places.ACTIVITY_BANNER, banners, {dividerTop: 15, dividerHeight: 10, dividerBottom: 15}),
    'contributions waiting for approval': articles(places.AUDIT_FEED_LIST, contributed, {
      ...plate,
      itemType: 'approving',
    }),
    'contributions approved': articles(places.AUDIT_FEED_LIST, contributed, {...plate, itemType: 'approved'}),
    'contributions rejected': articles(places.AUDIT_FEED_LIST, contributed, {...plate, itemType: 'rejected'}),
    'contributions recommended': articles(places.AUDIT_FEED_LIST, contributed, {
      ...plate,
      itemType: 'GROUP_RECOMMENDATION',
    }),
    'articles of an activity': articles(places.ACTIVITY_RANKING_LIST, competing, {rightType: 'normal'}),
    'ranking of an activity': articles(places.ACTIVITY_RANKING_LIST, illustrated, {rightType: 'hotView'}),
    activities: articles(places.ACTIVITY_CELL, activities),
    'gifts to an article': articles(places.FEED_LIKE_RECORD, gifts, {type: 'like'}),
    'tips for an article': articles(places.FEED_LIKE_RECORD, gifts, tips),
    mileage: articles(places.MILEAGE_CELL, gifts.slice(0, 1)),
    'latest articles': articles(places.ARTICLE_NEWEST),
    'recommended articles': articles(places.ARTICLE_RECOMMEND),
    homework: articles(places.CLASS_WORK_ARTICLE_CELL, homework, {showMark: true, authType: 'useCreator'}),
    'articles to hand in': articles(places.SUBMIT_CLASS_WORK, handedIn, {groupId: 'g1'}),
    'follow buttons': FollowButtons,
    'records of contributions': Records,
    'records in a strip': Strip,
    parts: Parts,
  },
};

const styles = StyleSheet.create({
  list: {width: PAGE_WIDTH},
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    backgroundColor: Colors.white,
  },
  blue: {backgroundColor: Colors.mainColor},
  record: {marginBottom: 10},
  strip: {backgroundColor: Colors.white, padding: 15},
  card: {minHeight: 134, maxWidth: 0.84 * PAGE_WIDTH, marginRight: 15, borderWidth: 1, borderColor: Colors.BrColor},
  parts: {gap: 18, padding: 15, backgroundColor: Colors.white},
});
