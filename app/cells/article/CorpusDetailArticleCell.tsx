import {memo} from 'react';
import {tagOfCategory} from '../parts/FeedTagView';
import {ArticleCard} from './ArticleCard';
import {openArticle} from './ArticleFrame';
import {homeworkMarkTags} from './ClassWorkArticleCell';
import {authorInGroup, type GroupArticle} from './groupArticles';

interface Row extends Omit<GroupArticle, 'feed'> {
  feed?: GroupArticle['feed'] & {penName?: string};
}

/** An article in a set of homework or among a class's articles of one week, with its score. */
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
        specialTagTypes: [...(kind ? [kind] : []), ...homeworkMarkTags(metadata?.markup)],
      }}
      abstractLines={3}
      // this list has no action sheet, so a long press opens the article, too
      onLongPress={() => openArticle(row)}
      divider="between"
    />
  );
});
export default CorpusDetailArticleCell;
