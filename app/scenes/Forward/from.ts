/** Tells the statistics that a page was opened from the forwarding page. */
export const FROM = {source: 'timeline', subSource: 'repost', objectId: ''};
