import {memo} from 'react';
import {tagOfCategory} from '../parts/FeedTagView';
import {ArticleCard} from './ArticleCard';
import {openArticle} from './ArticleFrame';
import {gradeTag} from './ClassWorkArticleCell';
import {authorInGroup, type GroupArticle} from './groupArticles';

interface Row extends Omit<GroupArticle, 'feed'> {
  feed?: GroupArticle['feed'] & {penName?: string};
}

/** An article in a set of homework or a collection of a class, with its score. */
const CorpusDetailArticleCell = memo((row: Row) => {
  const {feed, metadata} = row;
  const kind = tagOfCategory(feed?.category);
  return (
    <ArticleCard
      cell={{...row, creator: authorInGroup({...row, penName: feed?.penName})}}
      author={{authorType: 'score', score: metadata?.score}}
      tags={{
        isSingle: false,
        hideFeedTypeTag: true,
        specialTagTypes: [...(kind ? [kind] : []), ...gradeTag(metadata?.markup)],
      }}
      abstractLines={3}
      // here a long press is a press too
      onLongPress={() => openArticle(row)}
      divider="between"
    />
  );
});
export default CorpusDetailArticleCell;
