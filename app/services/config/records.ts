import {Map, Record} from 'immutable';
import {MAIN_COLUMN, WEB_WEXA_URL} from '@/app/environment';
import type {
  ColumnTag,
  HomePageConfig,
  HomeTab,
  PostPlate,
  PostTag,
  TagGroup,
} from '@/packages/common/contract/application';
import type {RecommendContent} from '@/packages/common/contract/discovery';
import {fieldsFrom, fieldsOf, type Incoming, props} from '@/packages/common/fields';
import {
  anything,
  array,
  choice,
  count,
  flag,
  id,
  ids,
  isObject,
  type Kind,
  type Kinds,
  list,
  maybe,
  number,
  object,
  or,
  text,
  texts,
  words,
} from '@/packages/common/kinds';

/** A record inside another one. */
const record = <F extends object, R>(Type: new (fields?: Partial<F>) => R, fields: F): Kind<R> => ({
  read: value => (isObject(value) ? new Type(fieldsOf(value, fields)) : undefined),
  none: new Type(),
});

const ColumnProps = props({type: or(text, 'default'), name: text, groupId: id, abstUser: id});

export class ColumnConfig extends Record(ColumnProps, 'ColumnConfig') {}

const ContentItemProps = props({
  itemCnt: or(number, 5),
  type: text,
  title: text,
  rule: or(text, 'default'),
  groupId: id,
  abstUser: id,
  content: anything,
});

export class ContentItemConfig extends Record(ContentItemProps, 'ContentItemConfig') {}

const RecommendProps = props({item: record(ContentItemConfig, ContentItemProps), position: number});

export class RecommendConfig extends Record(RecommendProps, 'RecommendConfig') {}

const recommended = list(record(RecommendConfig, RecommendProps));

/** What a banner leads to: a page of the web, an article or a group. */
interface Target {
  url?: string;
  title?: string;
  useWebLinking?: boolean;
  feedId?: string;
  groupId?: string;
}

const target = object<Target>({url: text, title: text, useWebLinking: maybe(flag), feedId: text, groupId: text});
const website = {url: WEB_WEXA_URL.replace(/^https?:\/\/|\/$/g, '')};
const BannerProps = props({cover: text, type: or(text, 'link'), content: or(target, website)});

export class BannerConfig extends Record(BannerProps, 'BannerConfig') {}

const banners = list(record(BannerConfig, BannerProps));

/** The backend sends the one object by itself. */
const recommendGroups = {
  ...maybe(recommended),
  read: (value: unknown) => recommended.read(isObject(value) ? [value] : value),
};
const GroupProps = props({banners, tags: list(text), recommendGroups});

export class GroupConfig extends Record(GroupProps, 'GroupConfig') {}

const CategoryProps = props({category: text, childs: array(anything), name: text});

export class CategoryConfig extends Record(CategoryProps, 'CategoryConfig') {}

const recommendContent = object<RecommendContent>({type: words, groupId: words, title: text, iconName: text});
const homeTab = object<HomeTab>({
  type: words,
  title: words,
  groupId: text,
  groupUserId: text,
  hasBanner: maybe(flag),
  isTeacherPlate: maybe(flag),
  url: text,
  content: maybe(array(recommendContent)),
});

type MainPage = {[field in keyof HomePageConfig['mainPage']]: unknown};

const PageProps = props({
  column: record(ColumnConfig, ColumnProps),
  recommend: recommended,
  banners,
  tags: list(text),
  homeTabs: list(homeTab),
} satisfies MainPage);

export class PageConfig extends Record(PageProps, 'PageConfig') {}

const page = record(PageConfig, PageProps);

const tagGroup = object<TagGroup>({subTagTitle: words, optionalRange: array(number), datas: texts});
const plate: Kinds<PostPlate> = {plateId: words, plateName: words, subTagTitle: words, datas: array(tagGroup)};
const plateTag = object<Extract<PostTag, PostPlate>>({...plate, isPlate: flag, feedCategory: words});
const platesTag = object<Exclude<PostTag, PostPlate>>({
  name: words,
  feedCategory: words,
  subTagTitle: words,
  datas: array(object<PostPlate>(plate)),
});
const postTags = array(choice<PostTag>(({isPlate}) => (isPlate ? plateTag : platesTag)));
const topics = object<ColumnTag['datas'][0]>({datas: texts, optionalRange: array(number)});
const columnTags = array(object<ColumnTag>({plateId: words, plateName: words, datas: array(topics)}));

type Installed = {isInstallQQ?: string; isInstallWechat?: string};

const ConfigProps = props({
  categoryTags: maybe(list(record(CategoryConfig, CategoryProps))),
  mainPage: page,
  statusBar: list(page),
  postFeedTags: or(object<HomePageConfig['postFeedTags']>({teacher: postTags, 'non-teacher': postTags}), Map()),
  group: record(GroupConfig, GroupProps),
  createColumnTag: or(
    object<HomePageConfig['createColumnTag']>({teacher: columnTags, 'non-teacher': columnTags}),
    Map(),
  ),
  ranking: recommended,
  starDesc: list(object<HomePageConfig['starDesc'][0]>({level: count, desc: words})),
  autoContributePlateIds: ids,
  sysAdminId: id,
  sysBroadId: id,
  feedbackGroupId: id,
  shareViaWeapp: flag,
  thirdAppInstalled: maybe(object<Installed>({isInstallQQ: text, isInstallWechat: text})),
});

export class Config extends Record(ConfigProps, 'Config') {
  /** From a backend answer or a saved configuration; what is missing keeps its default. */
  static from(raw?: Incoming<HomePageConfig>): Config {
    return new Config(fieldsFrom(raw, ConfigProps, {}));
  }
}

export const initialConfig = () => Config.from({mainPage: {column: {type: 'main', name: '今日', ...MAIN_COLUMN}}});
