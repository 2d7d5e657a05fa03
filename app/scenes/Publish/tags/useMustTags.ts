import {useEffect, useRef, useState} from 'react';
import {
  advance,
  areMustTagsComplete,
  categoryOf,
  hasOptions,
  isSlotFull,
  type MustTagEntry,
  mustTagsOf,
  optionsAt,
  replaceSlot,
  restoreChoices,
  splitContributions,
  toggleName,
} from './mustTags';

interface Article {
  tagList: MustTagEntry[];
  tags?: string[];
  ctrbTags?: string[];
  handleChangeCategory?: (category?: string) => void;
}

/** Milliseconds for which a choice stays visible before the overlay shows the next step. */
const SHOWN = 400;

/** The required tags of an article, and the cover (overlay) in which they are chosen. */
export function useMustTags({tagList, tags, ctrbTags, handleChangeCategory}: Article) {
  const [{plateIds, others}] = useState(() => splitContributions(ctrbTags));
  const [choices, setChoices] = useState(() => restoreChoices(tagList, plateIds, tags));
  const [cover, setCover] = useState({index: 0, isShow: false});
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** The slot whose choice is still being shown. */
  const chosenIn = useRef<number>(undefined);
  const latest = useRef(choices);
  useEffect(() => () => clearTimeout(timer.current), []);

  const change = (next: typeof choices) => {
    latest.current = next;
    setChoices(next);
  };
  const options = optionsAt(tagList, choices, cover.index);

  /** Shows the next step, if there is one. */
  const goOn = (index: number) => {
    if (isSlotFull(latest.current.selectTags[index])) {
      const next = advance(latest.current, index);
      change(next);
      const hasNext = next.selectTags.length > index + 1 && hasOptions(optionsAt(tagList, next, index + 1));
      // the cover stays closed if the user has closed it meanwhile
      setCover(({isShow}) => (hasNext ? {index: index + 1, isShow} : {index, isShow: false}));
    }
    handleChangeCategory?.(categoryOf(latest.current));
  };
  const choose = (next: typeof choices) => {
    change(next);
    stop();
    chosenIn.current = cover.index;
    timer.current = setTimeout(finish, SHOWN);
  };
  const stop = () => {
    clearTimeout(timer.current);
    chosenIn.current = undefined;
  };
  const finish = () => {
    const index = chosenIn.current;
    stop();
    if (index !== undefined) goOn(index);
  };

  return {
    ...choices,
    options,
    title: choices.selectTagTitles[cover.index] ?? '',
    slot: choices.selectTags[cover.index],
    isShow: cover.isShow && hasOptions(options),
    openMustTagCover: (index: number) => setCover({index, isShow: true}),
    closeMustTagCover: () => setCover({...cover, isShow: false}),
    chooseEntry: (entry: MustTagEntry) => choose(replaceSlot(choices, cover.index, entry)),
    toggleName: (group: number, name: string) =>
      choose(replaceSlot(choices, cover.index, toggleName(options.groups, group, name))),
    isComplete() {
      // the user may go on before `SHOWN` has passed
      finish();
      return areMustTagsComplete(latest.current);
    },
    mustTags: (isPublic: boolean) => mustTagsOf(latest.current, isPublic, others),
    /** Called when the page closes: cancels the next step. */
    stop,
  };
}
