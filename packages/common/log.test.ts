import {error, fatal, logReducer} from './log';

const logged = (action: any) => logReducer(undefined, action).entries[0];

test('the log keeps ids, numbers and codes, but no texts, names or secrets', () => {
  const params = {
    feedId: '5f0c2b1e9d3a4b00aabbccdd',
    page: 2,
    isGroupAdmin: true,
    content: '<p>我的秘密日记</p>',
    title: '日记',
    nickname: '小满',
    phone: '13812345678',
    phoneNum: 13812345678,
    password: 'qwerty',
    randCode: 123456,
    token: 'abcdefghijklmnopqrstuvwxy',
    userInfo: {id: 'u1', token: 'abcdefghijklmnopqrstuvwxy', username: '13812345678'},
    list: [{userId: 'u2', text: '悄悄话'}],
  };
  const failure = {
    code: 211,
    message: 'no session abcdefghijklmnopqrstuvwxy for 13812345678 at https://a.b/c?key=secret',
  };
  const entry = logged(error('发布文章失败：', JSON.stringify(params), ' ', JSON.stringify(failure)));

  expect(entry).toMatchObject({
    message: '发布文章失败：',
    params: {
      feedId: '5f0c2b1e9d3a4b00aabbccdd',
      page: 2,
      isGroupAdmin: true,
      userInfo: {id: 'u1'},
      list: [{userId: 'u2'}],
    },
    error: {code: 211},
  });
  expect(JSON.stringify(entry)).not.toMatch(/日记|小满|1381234|qwerty|123456|abcdefghij|悄悄|secret/);
});

test('the log is bounded, counts repeats and can always be written as JSON', () => {
  const circular: any = new Error('boom');
  circular.self = circular;
  let log = logReducer(undefined, fatal(circular, true));
  log = logReducer(log, error('a：', 'not json', ' ', undefined));
  log = logReducer(log, error('a：', 'not json', ' ', undefined));
  expect(log.entries).toHaveLength(2);
  expect(log.entries[1].times).toBe(2);
  for (let n = 0; n < 500; n += 1) log = logReducer(log, error(`操作${n}：`, '{}', ' ', '{}'));
  expect(log.entries).toHaveLength(200);
  expect(() => JSON.stringify({LOG: log})).not.toThrow();

  const restored = logReducer(log, {type: 'REHYDRATE', payload: {LOG: {entries: [{message: '昨天'}]}}});
  expect(restored.entries).toHaveLength(200);
  expect(logReducer(undefined, {type: 'REHYDRATE', payload: undefined}).entries).toEqual([]);
});
