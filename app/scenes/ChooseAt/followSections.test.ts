import {layOut, sectionAt} from './followSections';
import {entryAt} from './SectionIndexBar';

const people = (...ids: string[]) => ids.map(id => ({id}) as never);

test('letters without people are left out, and each place of the list belongs to one letter', () => {
  const {entries, sections} = layOut({A: people('1', '2'), B: [], '#': people('3')});
  expect(entries.map(({key}) => key)).toEqual(['search', 'A', 'A:1', 'A:2', '#', '#:3']);
  const at = (offset: number) => sections[sectionAt(sections, offset)]?.name;
  // where two meet, the lower one counts; beyond the end there is none
  expect([0, 43, 44, 177, 178, 9999].map(at)).toEqual(['search', 'search', 'A', 'A', '#', undefined]);
  expect(layOut({A: [], '#': []}).sections).toEqual([]);
});

test('a finger above the first letter or below the last one chooses nothing', () => {
  const found = Array.from({length: 2000}, (_, pageY) => entryAt(pageY, 5));
  expect([...new Set(found)]).toEqual([undefined, 0, 1, 2, 3, 4]);
  expect([found[0], found.at(-1)]).toEqual([undefined, undefined]);
});
