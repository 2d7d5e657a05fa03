import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';

type Writing = SceneProps['FEED_REVIEW'];

interface Reviewed extends Pick<Writing, 'feedId' | 'feedType' | 'title' | 'starDesc' | 'publishReview'> {
  activeUserId?: string;
  reviews?: readonly ReviewOfFeed[];
}

type ReviewOfFeed = NonNullable<Writing['review']> & {creatorId?: string};

export const ownReviewOf = <R extends {creatorId?: string}>(reviews: readonly R[], activeUserId?: string) =>
  activeUserId ? reviews.findLast(({creatorId}) => creatorId === activeUserId) : undefined;

/** Opens the page where the reader writes his review, or changes its text if he has written one. */
export const openReviewWriting = ({feedId, feedType, title, reviews = [], activeUserId, ...given}: Reviewed) =>
  open('FEED_REVIEW', {
    feedId,
    feedType,
    title,
    review: ownReviewOf(reviews, activeUserId),
    starDesc: given.starDesc,
    publishReview: given.publishReview,
    from: {source: 'feedDetail', subSource: 'review', objectId: ''},
  });
