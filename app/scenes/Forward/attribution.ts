/** Tells the statistics that a page was opened from the forwarding page. */
export const FORWARD_ATTRIBUTION = {source: 'timeline', subSource: 'repost', objectId: ''};
