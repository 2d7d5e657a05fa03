/*
 * Every text has a name for life, on all devices. It travels in front of the text's HTML, where no reader sees it and
 * other programs leave it alone; here it stands beside the text, so that no editor can drop it.
 */
const SIGN = /<!--text (.*?)-->/g;

const withoutName = (content: string) => content.replace(SIGN, '');

export const withName = (content: string, name: string | undefined): string =>
  name ? `<!--text ${name}-->${withoutName(content)}` : content;

/** A text as it came, parted from its name. */
export const partedFromName = (content: string | undefined) => ({
  name: content?.matchAll(SIGN).next().value?.[1],
  content: content && withoutName(content),
});
