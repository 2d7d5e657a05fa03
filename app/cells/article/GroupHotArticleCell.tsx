import {memo} from 'react';
import {GroupArticleCard, recommend} from './GroupDetailArticleCell';
import type {GroupArticle} from './groupArticles';

const sheet = {0: recommend};

const GroupHotArticleCell = memo((row: GroupArticle) => <GroupArticleCard row={row} sheet={sheet} />);
export default GroupHotArticleCell;
