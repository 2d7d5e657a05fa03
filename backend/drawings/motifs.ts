import {outdoors} from './scenes/outdoors';
import {school} from './scenes/school';
import {things} from './scenes/things';
import {pickByNumber, type Scene} from './shapes';

const SCENES = {...outdoors, ...things, ...school};

/** What a picture can be about. */
export type Motif = keyof typeof SCENES;

export const sceneOf = (motif: Motif): Scene => SCENES[motif];

/** The words by which a text's motif is recognised. If two motifs match equally, the first one counts. */
const WORDS: Record<Motif, RegExp> = {
  night: /星(?!期)|(?<![\d个])月|夜|影子|宇宙|天文/g,
  sea: /[海潮浪帆船]|鲁滨逊/g,
  garden: /[叶花草春虫蚁]|蜗牛|植物/g,
  tree: /[树木]|银杏|梧桐/g,
  kitchen: /[菜锅饭碗秤糖葱]|厨房|馒头|食堂/g,
  scroll: /古人|宋朝|苏轼|论语/g,
  letter: /[信寄邮]|写给/g,
  shelf: /图书|书店|书架|文库/g,
  books: /[书读]|故事/g,
  lamp: /灯|批改|随笔|晚自习/g,
  bell: /[铃钟]/g,
  stairs: /楼梯|走廊|台阶/g,
  desk: /桌|教室|第三排/g,
  pencil: /笔|作文|习作|日记|开头|字数/g,
  telescope: /科学|观察|实验|望远镜/g,
  balloon: /[风云雨飞]|故事工坊|气球/g,
  card: /会员/g,
  blackboard: /[课班学]|老师/g,
  gate: /校门|门口/g,
  street: /[路街车]|门外/g,
};

export const MOTIFS = Object.keys(WORDS) as Motif[];

/** Finds the motif by the words of the name or, if they match none, of the text. */
export function motifOf(name: string, text = ''): Motif | undefined {
  const weight = (motif: Motif) => name.match(WORDS[motif])?.join('').length ?? 0;
  const best = MOTIFS.reduce((most, next) => (weight(next) > weight(most) ? next : most));
  if (weight(best)) return best;
  return text ? motifOf(text) : undefined;
}

const BUILDING_MOTIFS: Motif[] = ['gate', 'stairs', 'tree', 'bell', 'desk', 'blackboard'];

/**
 * Names of schools and classes have no motif, so their covers show a part of a school building. Classes with successive
 * numbers get different parts.
 */
export function buildingMotifFor(name: string): Motif | undefined {
  if (!/(中学|小学|\d班)$/.test(name)) return undefined;
  const sum = [...name].reduce((total, letter) => total + letter.charCodeAt(0), 0);
  return pickByNumber(BUILDING_MOTIFS, sum);
}
