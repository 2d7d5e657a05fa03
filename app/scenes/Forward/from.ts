/** The attribution of what is opened from the forwarding page. */
export const FROM = {source: 'timeline', subSource: 'repost', objectId: ''};
