import {currentPageId} from '@/app/router/navigation';
import {hideSheet, showSheet} from './DialogManager';
import {LoadingOverlay} from './LoadingOverlay';

/** Covers the page until `work` is finished, so that the user can't start it twice. */
export async function withLoadingOverlay<T>(work: Promise<T>): Promise<T> {
  const page = currentPageId();
  showSheet(<LoadingOverlay />);
  try {
    return await work;
  } finally {
    // if the user has left the page, its sheet is already closed, and an open sheet belongs to the new page
    if (currentPageId() === page) hideSheet();
  }
}
