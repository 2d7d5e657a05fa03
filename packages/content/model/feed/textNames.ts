/**
 * Each text has a name that is the same on all devices and never changes. The backend stores it in an HTML comment in
 * front of the text. The client takes the name out of the text, so that no editor can delete it.
 */
const NAME_COMMENT = /<!--text (.*?)-->/g;

const withoutName = (content: string) => content.replace(NAME_COMMENT, '');

export const withName = (content: string, name: string | undefined): string =>
  name ? `<!--text ${name}-->${withoutName(content)}` : content;

/** Separates a text from the backend into its name and its HTML. */
export const separateName = (content: string | undefined) => ({
  name: content?.matchAll(NAME_COMMENT).next().value?.[1],
  content: content && withoutName(content),
});
