import {beforeFirstSave, isTextSaved, keepDraft, savedTimeOf, saveText} from '../saving/saveText';

/** What the publish page needs beside the actions for content. */
export const publishActions = {beforeFirstSave, isTextSaved, keepDraft, savedTimeOf, saveText};
