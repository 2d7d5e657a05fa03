import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {
  ManagedTarget,
  PublishConfiguration,
  PublishTag,
  PublishTags,
} from '@/packages/common/contract/publishTags';
import {array, byKey, count, flag, type Kind, maybe, need, object, oneOf, text, words} from '@/packages/common/kinds';

interface Hearing<A> {
  onSuccess?: (answer: A) => void;
  onFailed?: () => void;
}

/** A call whose caller hears of the outcome through callbacks alone. */
const calling =
  <P extends object, A>(run: (params: P) => Promise<A>) =>
  ({onSuccess, onFailed, ...params}: P & Hearing<A>): void => {
    run(params as unknown as P).then(
      answer => onSuccess?.(answer),
      () => onFailed?.(),
    );
  };

const fields = {
  objectId: words,
  name: words,
  desc: words,
  articCnt: count,
  ctrbTag: words,
  subType: oneOf('corpus'),
  classSiteName: text,
  recommendBy: text,
  canPost: maybe(flag),
};

/** What has no id can't be chosen. */
const tagsOf = ({read, none}: Kind<PublishTag>) =>
  array<PublishTag | undefined>({
    read(value) {
      const tag = read(value);
      return tag?.objectId ? tag : undefined;
    },
    none,
  });

const corpora = tagsOf(object<Omit<PublishTag, 'corpuses'>>(fields));
const tags = tagsOf(object<PublishTag>({...fields, corpuses: maybe(corpora)}));
const section = object<PublishTags>({type: words, data: tags});
const sections = byKey(section);

const targets = array(object<ManagedTarget>({name: words, ctrbTag: words}));
const configuration = object<PublishConfiguration>({
  activityTypes: array(object<{type: string; label: string}>({type: words, label: words})),
  plateList: targets,
  columnList: targets,
  campusList: targets,
  classSiteList: targets,
});

/** Where the user may show an activity or a notice. */
export const fetchPublishConfiguration = calling(async ({userId, type}: ParamsOf<'wexaFetchPublishConfigInfo'>) =>
  need(configuration, await runCloudFunc('wexaFetchPublishConfigInfo', {userId, type})),
);

/** Tags that may suit an article, by their source. */
export const fetchRecommendTags = calling(
  async ({userId, feedId, plateId, tags: chosen}: ParamsOf<'wexaGetRecommendTags_v3_3'>) =>
    need(sections, await runCloudFunc('wexaGetRecommendTags_v3_3', {userId, feedId, plateId, tags: chosen})),
);

/** The user's classes with their corpora. */
export const fetchClassSiteTags = calling(async ({userId}: ParamsOf<'wexaGetClassSiteTag'>) =>
  need(section, await runCloudFunc('wexaGetClassSiteTag', {userId})),
);

const belonging = object<AnswerOf<'wexaFetchIsHaveClassSite'>>({code: count as Kind<0>, isHaveClass: flag});

export const isHaveClassSite = calling(async ({userId}: ParamsOf<'wexaFetchIsHaveClassSite'>) =>
  need(belonging, await runCloudFunc('wexaFetchIsHaveClassSite', {userId})),
);

export const PAGE_SIZE = 10;

interface Search {
  page?: number;
  feedId?: string;
  activeUserId?: string;
  searchKey: string;
  type?: ParamsOf<'wexaSearchTags'>['type'];
}

/** Tags by a part of their names: the first of each kind, or a page of one. */
export const fetchSearchTags = calling(async ({page = 0, feedId, activeUserId, searchKey, type}: Search) => {
  const answer = await runCloudFunc('wexaSearchTags', {
    page,
    limit: PAGE_SIZE,
    feedId,
    userId: activeUserId,
    searchKey,
    pagingMode: page === 0 ? 'pageLoad' : 'pullLoad',
    ...(type && {type}),
  });
  const data = tags.read((answer as {data?: unknown}).data) ?? [];
  return {data, sections: type ? {} : need(sections, answer), length: data.length};
});
