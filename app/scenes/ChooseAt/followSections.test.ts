import {layOut, sectionIndexAt} from './followSections';
import {entryIndexAt} from './SectionIndexBar';

const people = (...ids: string[]) => ids.map(id => ({id}) as never);

test('letters without users are left out, and each scroll offset belongs to one section', () => {
  const {entries, sections} = layOut({A: people('1', '2'), B: [], '#': people('3')});
  expect(entries.map(({key}) => key)).toEqual(['search', 'A', 'A:1', 'A:2', '#', '#:3']);
  const at = (offset: number) => sections[sectionIndexAt(sections, offset)]?.name;
  // where two sections meet, the second one is returned; beyond the last section, none is
  expect([0, 43, 44, 177, 178, 9999].map(at)).toEqual(['search', 'search', 'A', 'A', '#', undefined]);
  expect(layOut({A: [], '#': []}).sections).toEqual([]);
});

test('a touch above the first letter or below the last one selects nothing', () => {
  const found = Array.from({length: 2000}, (_, pageY) => entryIndexAt(pageY, 5));
  expect([...new Set(found)]).toEqual([undefined, 0, 1, 2, 3, 4]);
  expect([found[0], found.at(-1)]).toEqual([undefined, undefined]);
});
