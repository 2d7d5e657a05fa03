/** Where those come from who go on from the page of forwarding. */
export const FROM = {source: 'timeline', subSource: 'repost', objectId: ''};
