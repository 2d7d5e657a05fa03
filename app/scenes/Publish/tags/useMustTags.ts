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

/** The choice stays to be seen before the cover goes on. */
const SHOWN = 400;

/** The required tags of an article and the cover in which they are chosen. */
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

  /** Goes on to the next choice, when there is one. */
  const goOn = (index: number) => {
    if (isSlotFull(latest.current.selectTags[index])) {
      const next = advance(latest.current, index);
      change(next);
      const hasNext = next.selectTags.length > index + 1 && hasOptions(optionsAt(tagList, next, index + 1));
      // whoever closed the cover meanwhile isn't called back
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
      // whoever is quick has closed the cover before it went on
      finish();
      return areMustTagsComplete(latest.current);
    },
    mustTags: (isPublic: boolean) => mustTagsOf(latest.current, isPublic, others),
    /** The page is left: a choice that was just made changes nothing any more. */
    stop,
  };
}
