import {List, Map, Record} from 'immutable';
import {MAIN_COLUMN, WEB_WEXA_URL} from '@/app/environment';

const absent = undefined as any;
const list = List<any>();

export class ColumnConfig extends Record(
  {type: 'default', name: absent as string | undefined, groupId: absent, abstUser: absent},
  'ColumnConfig',
) {}

export class ContentItemConfig extends Record(
  {
    itemCnt: 5,
    type: absent,
    title: absent,
    rule: 'default',
    groupId: absent,
    abstUser: absent,
    content: absent,
  },
  'ContentItemConfig',
) {}

export class RecommendConfig extends Record({item: new ContentItemConfig(), position: absent}, 'RecommendConfig') {}

export class BannerConfig extends Record(
  {cover: absent, type: 'link', content: {url: WEB_WEXA_URL.replace(/^https?:\/\/|\/$/g, '')} as any},
  'BannerConfig',
) {}

export class GroupConfig extends Record({banners: list, tags: list, recommendGroups: absent}, 'GroupConfig') {}

export class CategoryConfig extends Record({category: absent, childs: [] as any[], name: absent}, 'CategoryConfig') {}

export class PageConfig extends Record(
  {column: new ColumnConfig(), recommend: list, banners: list, tags: list, homeTabs: list},
  'PageConfig',
) {}

export class Config extends Record(
  {
    categoryTags: absent as List<CategoryConfig> | undefined,
    mainPage: new PageConfig(),
    statusBar: list,
    postFeedTags: Map<string, any>() as any,
    group: new GroupConfig(),
    createColumnTag: Map<string, any>() as any,
    ranking: list,
    starDesc: list,
    autoContributePlateIds: list as List<string>,
    sysAdminId: absent as string | undefined,
    sysBroadId: absent as string | undefined,
    feedbackGroupId: absent as string | undefined,
    shareViaWeapp: false,
    thirdAppInstalled: absent as {isInstallQQ?: string; isInstallWechat?: string} | undefined,
  },
  'Config',
) {
  /** From a backend answer or a saved configuration; empty fields keep their defaults. */
  static from(raw: any): Config {
    const fields = Object.entries(raw ?? {}).filter(([, value]) => value);
    return new Config(Object.fromEntries(fields.map(([name, value]) => [name, builders[name]?.(value) ?? value])));
  }
}

const listOf = (build: (item: any) => unknown) => (items: any[]) => List(items.map(build));
const recommend = ({position, item}: any) => new RecommendConfig({position, item: new ContentItemConfig(item)});

const page = ({column, recommend: rows, banners, tags, homeTabs}: any) =>
  new PageConfig({
    column: new ColumnConfig(column),
    recommend: listOf(recommend)(rows ?? []),
    banners: listOf(item => new BannerConfig(item))(banners ?? []),
    tags: List(tags),
    homeTabs: List(homeTabs),
  });

const builders: {[name: string]: (value: any) => unknown} = {
  categoryTags: listOf(item => new CategoryConfig(item)),
  mainPage: page,
  statusBar: listOf(page),
  group: ({banners, tags, recommendGroups}) =>
    new GroupConfig({
      banners: listOf(item => new BannerConfig(item))(banners ?? []),
      tags: List(tags),
      recommendGroups: recommendGroups && List([recommend([recommendGroups].flat()[0] ?? {})]),
    }),
  ranking: listOf(item => new RecommendConfig(item)),
  starDesc: List,
  autoContributePlateIds: List,
};

export const initialConfig = () => Config.from({mainPage: {column: {type: 'main', name: '今日', ...MAIN_COLUMN}}});
