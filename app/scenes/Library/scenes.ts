import {scene} from '@/app/router/sceneTable';
import type {TagObject} from './tagObjects';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    DOCUMENT_INDEX: {};
    SEARCH_LIBRARY: {
      /** One of the library's categories; "all" contains every article. */
      categoryType?: string;
      tagObject?: TagObject;
    };
  }
}

export const LibraryTabScenes = [scene('DOCUMENT_INDEX', () => import('./ResourceLibraryTab'))];

export const SearchLibraryScenes = [scene('SEARCH_LIBRARY', () => import('./SearchLibraryScene'))];
