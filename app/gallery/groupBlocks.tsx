import type {ImageURISource} from 'react-native';
import {ColumnCommentBlue, Photo1} from '@/app/img';
import {GroupHeaderView} from '@/app/scenes/Group/blocks/GroupHeaderView';
import {GroupIntroView} from '@/app/scenes/Group/blocks/GroupIntroView';
import {GroupMemberCell} from '@/app/scenes/Group/blocks/GroupMemberCell';
import {MessageBoardEntry} from '@/app/scenes/Group/blocks/MessageBoardEntry';
import {PlateIntroView} from '@/app/scenes/Group/blocks/PlateIntroView';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import type {GroupInfo} from '@/packages/content/model/group/selectors';
import type {GallerySection} from './Gallery';

const LONG = '一个很长很长的名字，长到这一行怎么也放不下它，可是大家都舍不得把它改短';
const STORY = '每周三交一篇，写什么都行。沈老师不打分，只在喜欢的句子下面画波浪线。'.repeat(3);
const coverImage = (Photo1 as ImageURISource).uri;

const group = (subType: string, fields: object = {}) =>
  ({
    id: subType,
    subType,
    status: 'recognized',
    name: '高二（3）班',
    articleCnt: 1280,
    coverImage,
    ...fields,
  }) as GroupInfo;
const classSite = group('classSite', {memberCnt: 6, siteStarMem: 'p1', campus: '青川第一中学', desc: STORY});
const column = group('interest', {name: '海边来信', desc: STORY});
const plate = group('plate', {name: '科学手记', desc: STORY, tags: ['天文', '', LONG, '植物']});

const people = ['p0', 'p1', 'p2', 'p3', 'p4', 'p5'].map((id, index) => ({
  userInfo: {id, gender: index % 2},
  membInfo: {isAdmin: index > 0},
})) as unknown as MemberRow[];

const header = (site: GroupInfo) => (
  <GroupHeaderView
    key={`${site.id} ${site.status}`}
    group={site}
    site={site}
    groupType={site.subType}
    groupConfig={{basicInfo: {artCountDes: '篇作品'}}}
  />
);
const members = (site: GroupInfo, membDetailInfos = people) => (
  <GroupMemberCell
    site={site}
    groupType={site.subType}
    membDetailInfos={membDetailInfos}
    adminCnt={5}
    isGroupMember
    siteClassStar={people[1]}
  />
);
const board = {parentInfo: {type: 'group', id: 'g1'}} as const;

/** The parts of a group's page. */
export const groupBlockExamples: GallerySection = {
  name: 'group blocks',
  exhibits: {
    'page headers': () => [
      header(classSite),
      header(column),
      header(group('interest', {status: 'unrecognized', articleCnt: -3, coverImage: undefined})),
      header(group('campus', {articleCnt: 123456789})),
    ],
    'a class': () => <GroupIntroView group={classSite} />,
    'a class without a description': () => <GroupIntroView group={group('classSite', {name: LONG, campus: LONG})} />,
    'a column': () => <GroupIntroView group={column} />,
    'a column in one line': () => <GroupIntroView group={group('interest', {desc: '<p>每封信里都有一点盐。</p>'})} />,
    'an activity': () => <GroupIntroView group={{...plate, subType: 'activity'}} />,
    members: () => (
      <>
        {members(classSite)}
        {members({...classSite, siteStarMem: undefined}, people.slice(0, 4))}
        {members(plate)}
        {members(column)}
      </>
    ),
    'a plate': () => <PlateIntroView groupId="nowhere" site={plate} membDetailInfos={people} />,
    'message boards': () => (
      <>
        <MessageBoardEntry {...board} />
        <MessageBoardEntry
          {...board}
          msgNum={12}
          discussionPlaceHolder="班级讨论区"
          backgroundColor="white"
          icon={ColumnCommentBlue}
          textStyle={{color: '#384548'}}
        />
      </>
    ),
  },
};
