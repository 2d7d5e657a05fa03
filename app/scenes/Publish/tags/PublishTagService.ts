import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {
  ManagedTarget,
  PublishConfiguration,
  PublishTarget,
  PublishTargets,
} from '@/packages/common/contract/publishTags';
import {
  array,
  count,
  dictionary,
  flag,
  object,
  oneOf,
  optional,
  parseRequired,
  type Schema,
  text,
  textOrEmpty,
} from '@/packages/common/schemas';

interface Callbacks<A> {
  onSuccess?: (answer: A) => void;
  onFailed?: () => void;
}

/** Wraps a request so that its result is passed to callbacks instead of a promise. */
const withCallbacks =
  <P extends object, A>(run: (params: P) => Promise<A>) =>
  ({onSuccess, onFailed, ...params}: P & Callbacks<A>): void => {
    run(params as unknown as P).then(
      answer => onSuccess?.(answer),
      () => onFailed?.(),
    );
  };

const fields = {
  objectId: textOrEmpty,
  name: textOrEmpty,
  desc: textOrEmpty,
  articCnt: count,
  ctrbTag: textOrEmpty,
  subType: oneOf('corpus'),
  classSiteName: text,
  recommendBy: text,
  canPost: optional(flag),
};

/** Drops tags without an id, which can't be chosen. */
const tagsOf = ({read, defaultValue}: Schema<PublishTarget>) =>
  array<PublishTarget | undefined>({
    read(value) {
      const tag = read(value);
      return tag?.objectId ? tag : undefined;
    },
    defaultValue,
  });

const corpora = tagsOf(object<Omit<PublishTarget, 'corpuses'>>(fields));
const tags = tagsOf(object<PublishTarget>({...fields, corpuses: optional(corpora)}));
const section = object<PublishTargets>({type: textOrEmpty, data: tags});
const sections = dictionary(section);

const targets = array(object<ManagedTarget>({name: textOrEmpty, ctrbTag: textOrEmpty}));
const configuration = object<PublishConfiguration>({
  activityTypes: array(object<{type: string; label: string}>({type: textOrEmpty, label: textOrEmpty})),
  plateList: targets,
  columnList: targets,
  campusList: targets,
  classSiteList: targets,
});

/** The groups in which the user may show an activity or a notice. */
export const fetchPublishConfiguration = withCallbacks(async ({userId, type}: ParamsOf<'wexaFetchPublishConfigInfo'>) =>
  parseRequired(configuration, await runCloudFunc('wexaFetchPublishConfigInfo', {userId, type})),
);

/** Recommended groups for an article, by `RecommendSource`. */
export const fetchRecommendTags = withCallbacks(
  async ({userId, feedId, plateId, tags: chosen}: ParamsOf<'wexaGetRecommendTags_v3_3'>) =>
    parseRequired(sections, await runCloudFunc('wexaGetRecommendTags_v3_3', {userId, feedId, plateId, tags: chosen})),
);

/** The user's classes with their corpora. */
export const fetchClassSiteTags = withCallbacks(async ({userId}: ParamsOf<'wexaGetClassSiteTag'>) =>
  parseRequired(section, await runCloudFunc('wexaGetClassSiteTag', {userId})),
);

const belonging = object<AnswerOf<'wexaFetchIsHaveClassSite'>>({code: count as Schema<0>, isHaveClass: flag});

export const isHaveClassSite = withCallbacks(async ({userId}: ParamsOf<'wexaFetchIsHaveClassSite'>) =>
  parseRequired(belonging, await runCloudFunc('wexaFetchIsHaveClassSite', {userId})),
);

export const PAGE_SIZE = 10;

interface Search {
  page?: number;
  feedId?: string;
  activeUserId?: string;
  searchKey: string;
  type?: ParamsOf<'wexaSearchTags'>['type'];
}

/** Searches groups by name: the first ones of each kind, or with `type` one page of that kind. */
export const fetchSearchTags = withCallbacks(async ({page = 0, feedId, activeUserId, searchKey, type}: Search) => {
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
  return {data, sections: type ? {} : parseRequired(sections, answer), length: data.length};
});
