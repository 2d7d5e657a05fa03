import storage from 'expo-sqlite/kv-store';
import {getRecommendTopKeys, sortRecommendModels, topRecommendModel} from './RecommendTop';

const {texts} = storage as unknown as {texts: Map<string, string>};
const [a, b, c] = ['a', 'b', 'c'].map(groupId => ({type: 'plate', groupId}));
const KEY = 'RecommendTopKeys';

beforeEach(() => texts.clear());

test('the latest pin comes first, a second press removes it, and quick presses all count', async () => {
  const lists = await Promise.all([a, b, c, b].map(topRecommendModel));
  expect(lists).toEqual([['platea'], ['plateb', 'platea'], ['platec', 'plateb', 'platea'], ['platec', 'platea']]);
  expect(JSON.parse(texts.get(KEY) ?? '')).toEqual(['platec', 'platea']);
});

test('pins are not overwritten if they can not be read, and later presses work', async () => {
  await topRecommendModel(a);
  const read = jest.spyOn(storage, 'getItemAsync').mockRejectedValue(new Error('locked'));
  expect(await getRecommendTopKeys()).toEqual([]);
  await expect(topRecommendModel(b)).rejects.toThrow('locked');
  read.mockRestore();
  expect(await topRecommendModel(b)).toEqual(['plateb', 'platea']);
});

test('pinned modules come first, in the order of the pins; the others keep their order', () => {
  const twin = {...b, title: 'the same group again'};
  expect(sortRecommendModels([a, b, c, twin], ['plategone', 'platec', 'plateb'])).toEqual([
    {...c, isTop: true},
    {...b, isTop: true},
    {...twin, isTop: true},
    a,
  ]);
});
