import { makeBases } from './endpoint';
import { makeEndpoints } from './endpoints';

const hosts = { api: 'https://a.test', events: 'https://e.test', member: 'https://m.test', media: 'https://s.test' };
const oneHost = { api: '', events: '', member: '', media: '' };

function addresses(table: object, name = ''): [name: string, address: string][] {
  return Object.entries(table).flatMap(([key, value]) =>
    typeof value === 'string' ? [[name + key, value]] : addresses(value, `${name}${key}.`),
  );
}

test.each([
  ['works.publish', 'https://a.test/api/works/publish'],
  ['users.applyV', 'https://a.test/api/proifle/apply-v'],
  ['users.bindPushDeviceId', 'https://s.test/api/push-notification/bind-device'],
  ['events.topics.index', 'https://s.test/api/events/talk_subject/list'],
  ['moodWall.publish', 'https://e.test/api/mood_wall/add_mood'],
  ['pushSocket', 'https://s.test/rtm/endpoint'],
])('%s lies on its own server', (name, address) => {
  const all = new Map(addresses(makeEndpoints(makeBases(hosts))));
  expect(all.get(name)).toBe(address);
});

// The local service handles the endpoints of all servers on a single origin.
test('on a single host no two endpoints meet but those that are meant to', () => {
  const { host, eventsHost, memberHost, msHost, wsHost, ...endpoints } = makeEndpoints(makeBases(oneHost));
  const names: Record<string, string[]> = {};
  for (const [name, address] of addresses(endpoints)) {
    (names[address] ??= []).push(name);
  }
  expect(Object.values(names).filter((those) => those.length > 1)).toEqual([
    ['setUserConfigs', 'users.configs'],
    ['moodWall.info', 'moodWall.detail'],
    ['getNewMessages', 'messages.list'],
  ]);
});
