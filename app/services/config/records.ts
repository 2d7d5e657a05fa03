import {Map, Record} from 'immutable';
import {MAIN_COLUMN, WEB_WEXA_URL} from '@/app/environment';
import type {ColumnPlate, HomePageConfig, HomeTab, PostPlate, PostTag, TagGroup} from '@/packages/common/contract/app';
import type {RecommendModuleConfig} from '@/packages/common/contract/discovery';
import {fieldsFrom, fieldsOf, type PartialResponse, props} from '@/packages/common/fields';
import {
  anything,
  array,
  count,
  flag,
  id,
  ids,
  isObject,
  list,
  number,
  object,
  optional,
  type Schema,
  type Schemas,
  text,
  textOrEmpty,
  texts,
  union,
  withDefault,
} from '@/packages/common/schemas';

/** The schema of a record inside another record. */
const record = <F extends object, R>(Type: new (fields?: Partial<F>) => R, fields: F): Schema<R> => ({
  read: value => (isObject(value) ? new Type(fieldsOf(value, fields)) : undefined),
  defaultValue: new Type(),
});

const ColumnProps = props({type: withDefault(text, 'default'), name: text, groupId: id, abstUser: id});

export class ColumnConfig extends Record(ColumnProps, 'ColumnConfig') {}

const ContentItemProps = props({
  itemCnt: withDefault(number, 5),
  type: text,
  title: text,
  rule: withDefault(text, 'default'),
  groupId: id,
  abstUser: id,
  content: anything,
});

export class ContentItemConfig extends Record(ContentItemProps, 'ContentItemConfig') {}

const RecommendProps = props({item: record(ContentItemConfig, ContentItemProps), position: number});

export class RecommendConfig extends Record(RecommendProps, 'RecommendConfig') {}

const recommended = list(record(RecommendConfig, RecommendProps));

/** What a banner opens: a web page, an article or a group. */
interface Target {
  url?: string;
  title?: string;
  useWebLinking?: boolean;
  feedId?: string;
  groupId?: string;
}

const target = object<Target>({url: text, title: text, useWebLinking: optional(flag), feedId: text, groupId: text});
const website = {url: WEB_WEXA_URL.replace(/^https?:\/\/|\/$/g, '')};
const BannerProps = props({cover: text, type: withDefault(text, 'link'), content: withDefault(target, website)});

export class BannerConfig extends Record(BannerProps, 'BannerConfig') {}

const banners = list(record(BannerConfig, BannerProps));

/** The backend sends a single object here. An array is accepted, too. */
const recommendGroups = {
  ...optional(recommended),
  read: (value: unknown) => recommended.read(isObject(value) ? [value] : value),
};
const GroupProps = props({banners, tags: list(text), recommendGroups});

/** Banners, tags and recommended groups from the backend's configuration. No page shows them at present. */
export class GroupConfig extends Record(GroupProps, 'GroupConfig') {}

const CategoryProps = props({category: text, childs: array(anything), name: text});

export class CategoryConfig extends Record(CategoryProps, 'CategoryConfig') {}

const recommendContent = object<RecommendModuleConfig>({
  type: textOrEmpty,
  groupId: textOrEmpty,
  title: text,
  iconName: text,
});
const homeTab = object<HomeTab>({
  type: textOrEmpty,
  title: textOrEmpty,
  groupId: text,
  groupUserId: text,
  hasBanner: optional(flag),
  isTeacherPlate: optional(flag),
  url: text,
  content: optional(array(recommendContent)),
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

const tagGroup = object<TagGroup>({subTagTitle: textOrEmpty, optionalRange: array(number), datas: texts});
const plate: Schemas<PostPlate> = {
  plateId: textOrEmpty,
  plateName: textOrEmpty,
  subTagTitle: textOrEmpty,
  datas: array(tagGroup),
};
const plateTag = object<Extract<PostTag, PostPlate>>({...plate, isPlate: flag, feedCategory: textOrEmpty});
const platesTag = object<Exclude<PostTag, PostPlate>>({
  name: textOrEmpty,
  feedCategory: textOrEmpty,
  subTagTitle: textOrEmpty,
  datas: array(object<PostPlate>(plate)),
});
const postTags = array(union<PostTag>(({isPlate}) => (isPlate ? plateTag : platesTag)));
const topics = object<ColumnPlate['datas'][0]>({datas: texts, optionalRange: array(number)});
const columnTags = array(object<ColumnPlate>({plateId: textOrEmpty, plateName: textOrEmpty, datas: array(topics)}));

type Installed = {isInstallQQ?: string; isInstallWechat?: string};

const ConfigProps = props({
  categoryTags: optional(list(record(CategoryConfig, CategoryProps))),
  mainPage: page,
  statusBar: list(page),
  postFeedTags: withDefault(
    object<HomePageConfig['postFeedTags']>({teacher: postTags, 'non-teacher': postTags}),
    Map(),
  ),
  group: record(GroupConfig, GroupProps),
  createColumnTag: withDefault(
    object<HomePageConfig['createColumnTag']>({teacher: columnTags, 'non-teacher': columnTags}),
    Map(),
  ),
  ranking: recommended,
  starDesc: list(object<HomePageConfig['starDesc'][0]>({level: count, desc: textOrEmpty})),
  autoContributePlateIds: ids,
  sysAdminId: id,
  sysBroadId: id,
  feedbackGroupId: id,
  shareViaWeapp: flag,
  thirdAppInstalled: optional(object<Installed>({isInstallQQ: text, isInstallWechat: text})),
});

export class Config extends Record(ConfigProps, 'Config') {
  /** Reads a backend response or a saved configuration. Missing fields get their default. */
  static from(raw?: PartialResponse<HomePageConfig>): Config {
    return new Config(fieldsFrom(raw, ConfigProps, {}));
  }
}

export const initialConfig = () => Config.from({mainPage: {column: {type: 'main', name: '今日', ...MAIN_COLUMN}}});
