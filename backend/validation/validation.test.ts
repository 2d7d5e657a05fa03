/** @jest-environment node */
import {join} from 'node:path';
import {type Backend, createBackend} from '../backend';
import {idFromName} from '../ids';
import {openSession} from '../people/sessions';
import {feedId} from '../seeds/articles';
import {groupId} from '../seeds/groups';
import {callFunction, FUNCTIONS, sampleValue, sendRequest} from './everyFunction.fixture';
import {PROJECT_ROOT, readTypes} from './readTypes';
import {fitToShape, type Shape} from './shapes';

const tables = readTypes(join(PROJECT_ROOT, 'backend/database.ts'), 'Tables', [
  join(PROJECT_ROOT, 'backend/backend.ts'),
]);
const accepted = (typeName: string) => Object.entries(readTypes(join(__dirname, 'requestTypes.ts'), typeName));

const IDS = [feedId('外婆的秤'), groupId('海边来信'), idFromName('林小满'), 'x'];

const WRONG = [undefined, null, {title: 'x'}, ['x'], -1.5, true, '', 'nowhere', '长'.repeat(6000)];

/** Copies of `good`, each with one wrong value. */
function withWrongValues(shape: Shape, good: any): unknown[] {
  if (typeof shape === 'string') return WRONG;
  if ('list' in shape) return [...WRONG, ...withWrongValues(shape.list, good?.[0]).map(one => [one])];
  if (!('fields' in shape)) return WRONG;
  const parts = Object.entries(shape.fields).flatMap(([name, one]) =>
    withWrongValues(one, good?.[name]).map(value => ({...good, [name]: value})),
  );
  return [...WRONG, ...parts];
}

/** Functions that can't be repeated: a group's name must be unique. */
const UNREPEATABLE = ['wexaCreateGroup_2'];

/** The functions that succeed with valid parameters, each with the id that was sent. */
async function succeedingFunctions(backend: Backend) {
  const userId = idFromName('林小满');
  const token = openSession(backend.db, userId);
  const found: string[] = [];
  for (const {func, params} of FUNCTIONS.filter(({func}) => !UNREPEATABLE.includes(func))) {
    for (const id of IDS) {
      const {status} = await callFunction(
        backend,
        func,
        sampleValue(params, {userId, id, withoutOptional: true}),
        token,
      );
      if (status === 200) found.push(`${func} ${id}`);
    }
  }
  return found;
}

/** Expects that all stored rows still have their types, and that the same functions succeed as in a new backend. */
async function expectValidData(backend: Backend) {
  for (const [className, rows] of Object.entries(JSON.parse(JSON.stringify(backend.db.dump())))) {
    for (const {objectId, createdAt, updatedAt, ...row} of rows as any[]) {
      expect({className, row: fitToShape(tables[className], row)}).toEqual({className, row});
    }
  }
  expect(await succeedingFunctions(backend)).toEqual(await succeedingFunctions(createBackend({quiet: true})));
}

const refused = {status: 400, code: expect.any(Number), error: expect.any(String)};

test.each(['nobody', '唐果', '沈砚秋'])(
  'whatever %s sends, each function refuses it or responds by the contract, and the data stays valid',
  async nickname => {
    const backend = createBackend({quiet: true});
    const userId = idFromName(nickname);
    const token = backend.db.get('_User', userId) && openSession(backend.db, userId);
    for (const {func, params, answer} of FUNCTIONS) {
      const choices = [false, true].flatMap(isShort =>
        IDS.map(id => sampleValue(params, {userId, id, withoutOptional: isShort})),
      );
      let [good] = choices;
      for (const choice of choices)
        if ((await callFunction(backend, func, choice, token)).status === 200) good = choice;
      for (const sent of [good, ...withWrongValues(params, good)]) {
        const {status, result, ...refusal} = await callFunction(backend, func, sent, token);
        const proper = status === 200 ? {status, result: fitToShape(answer, result)} : refused;
        expect({func, sent, status, result, ...refusal}).toEqual({func, sent, ...proper});
      }
    }
    await expectValidData(backend);
  },
);

test('the service’s own requests and direct writes to classes also refuse wrong types', async () => {
  const backend = createBackend({quiet: true});
  const me = idFromName('唐果');
  const token = openSession(backend.db, me);
  const own: {[className: string]: string} = {
    _User: me,
    UserDetail: idFromName('detail:唐果'),
    GroupMember: backend.db.first('GroupMember', {user: me})!.objectId,
  };
  const routes = [
    ...accepted('RequestBodies').map(([route, shape]) => [route.replace(/:\w+/g, 'x'), shape] as const),
    ...accepted('DirectWrites').map(([name, shape]) => [`PUT /classes/${name}/${own[name]}`, shape] as const),
  ];
  for (const [route, shape] of routes) {
    for (const body of withWrongValues(shape, sampleValue(shape, {userId: me, id: 'x', withoutOptional: true}))) {
      const answer = await sendRequest(backend, route, body, token);
      if (answer.status !== 200) expect({route, body, ...answer}).toEqual({route, body, ...refused});
    }
  }
  await expectValidData(backend);
});
