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
  putInto,
  restoreChain,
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
  const [chain, setChain] = useState(() => restoreChain(tagList, plateIds, tags));
  const [cover, setCover] = useState({index: 0, isShow: false});
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** The slot whose choice is still being shown. */
  const chosenIn = useRef<number>(undefined);
  const latest = useRef(chain);
  useEffect(() => () => clearTimeout(timer.current), []);

  const change = (next: typeof chain) => {
    latest.current = next;
    setChain(next);
  };
  const options = optionsAt(tagList, chain, cover.index);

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
  const choose = (next: typeof chain) => {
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
    ...chain,
    options,
    title: chain.selectTagTitles[cover.index] ?? '',
    slot: chain.selectTags[cover.index],
    isShow: cover.isShow && hasOptions(options),
    openMustTagCover: (index: number) => setCover({index, isShow: true}),
    closeMustTagCover: () => setCover({...cover, isShow: false}),
    chooseEntry: (entry: MustTagEntry) => choose(putInto(chain, cover.index, entry)),
    toggleName: (group: number, name: string) =>
      choose(putInto(chain, cover.index, toggleName(options.groups, group, name))),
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
