const LONGEST = 1000;

/** Settles when something shows: what loads before that holds the first screen back. */
export const firstPaint = new Promise<void>(resolve => {
  setTimeout(resolve, LONGEST);
  try {
    new PerformanceObserver(list => {
      if (list.getEntriesByName('first-contentful-paint').length) resolve();
    }).observe({type: 'paint', buffered: true});
  } catch {
    // not every browser tells
  }
});
