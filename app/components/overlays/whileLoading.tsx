import {currentPage} from '@/app/router/navigation';
import {hideSheet, showSheet} from './DialogManager';
import {LoadingOverlay} from './LoadingOverlay';

/** Covers the page while something is under way, so that nobody asks for it twice. */
export async function whileLoading<T>(work: Promise<T>): Promise<T> {
  const page = currentPage();
  showSheet(<LoadingOverlay />);
  try {
    return await work;
  } finally {
    // with another page the sheet has gone, and what is up now is that one's
    if (currentPage() === page) hideSheet();
  }
}
