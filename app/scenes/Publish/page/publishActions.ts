import {beforeFirstSave, isHeld, isTextSaved, keepDraft, savedCopyOf, savedTimeOf, saveText} from '../saving/saveText';

/** What the publish page needs beside the actions for content. */
export const publishActions = {beforeFirstSave, isHeld, isTextSaved, keepDraft, savedCopyOf, savedTimeOf, saveText};
