import {beforeFirstSave, isTextSaved, saveText} from '../saving/saveText';

/** What the publish page needs beside the actions for content. */
export const publishActions = {beforeFirstSave, isTextSaved, saveText};
