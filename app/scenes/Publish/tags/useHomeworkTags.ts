import {useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {RecommendTagsConfig} from '@/app/constants/AppConfigTables';
import {MAX_TAGS} from '@/packages/common/contract/limits';
import type {PublishTargets} from '@/packages/common/contract/publishTags';
import {isHomework, parseContribution, withKind, withoutDuplicates} from '../contributions';
import {isAmong, type Tag, type TagsOfKind, toCtrbTags, toPresetTag, withCurrentNames} from './tagTypes';

const HOMEWORK = 'classSite:homework';

const isClass = (text: string) => parseContribution(text).kind.startsWith('classSite');

/** Preselects the article's classes; `others` are sent unchanged. */
function presetsOf(ctrbTags: string[] = []) {
  const texts = ctrbTags.filter(text => text.includes('_'));
  return {
    presets: texts.filter(isClass).map(text => toPresetTag(isHomework(text) ? text : withKind(text, HOMEWORK))),
    others: texts.filter(text => !isClass(text)),
  };
}

const corporaOf = ({objectId: parentId, name: classSiteName, corpuses = []}: Tag): Tag[] =>
  corpuses.map(corpus => ({...corpus, parentId, classSiteName}));

/** The classes and corpora that homework is handed in to. */
export function useHomeworkTags(ctrbTags?: string[]) {
  const [{presets, others}] = useState(() => presetsOf(ctrbTags));
  const [selectTags, setSelectTags] = useState(presets);
  const [classes, setClasses] = useState<TagsOfKind>();
  const [corpora, setCorpora] = useState<Tag[]>([]);

  const setAnswer = (answer: PublishTargets) => {
    const data = answer.data.map((one: Tag) => ({...one, corpuses: corporaOf(one)}));
    const section = {...RecommendTagsConfig.myClassSiteData, ...answer, data};
    setClasses(section);
    // a class that the student has left accepts no homework
    setSelectTags(withCurrentNames(selectTags, [section]).filter(tag => isAmong(data, tag)));
    setCorpora(selectTags.flatMap(tag => data.filter(one => one.objectId === tag.objectId).flatMap(corporaOf)));
  };

  const toggleSelectTag = (type: string, data: Tag) => {
    const tag = {...data, type};
    const isOther = ({objectId, parentId}: Tag) => objectId !== tag.objectId && parentId !== tag.objectId;
    if (isAmong(selectTags, tag)) {
      setSelectTags(selectTags.filter(isOther));
      setCorpora(corpora.filter(({parentId}) => parentId !== tag.objectId));
    } else if (selectTags.length >= MAX_TAGS.article) showToast({text: '标签已达上限'});
    else {
      setSelectTags([...selectTags, tag]);
      setCorpora([...(tag.corpuses ?? []), ...corpora]);
    }
  };

  return {
    selectTags,
    sections: classes ? [classes, {...RecommendTagsConfig.corpus, type: 'corpus', data: corpora}] : [],
    setAnswer,
    toggleSelectTag,
    /** The `ctrbTags` to send. */
    chosen: () => withoutDuplicates([...toCtrbTags(selectTags), ...others]),
  };
}
