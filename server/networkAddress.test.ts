import type { NetworkInterfaceInfo } from 'node:os';

import { findNetworkAddress } from './networkAddress';

const at = (address: string, mac = 'a4:83:e7:01:02:03') =>
  [{ family: 'IPv4', address, mac, internal: address.startsWith('127.') }] as NetworkInterfaceInfo[];
const noHardware = '00:00:00:00:00:00';

test.each([
  ['the wireless network beside a VPN', { utun4: at('10.8.0.2', noHardware), en0: at('192.168.1.20') }, '192.168.1.20'],
  ['the wired network beside containers', { docker0: at('172.17.0.1'), eth0: at('10.0.0.5') }, '10.0.0.5'],
  ['the home network beside a public address', { eth0: at('203.0.113.9'), WLAN: at('192.168.0.3') }, '192.168.0.3'],
  ['none without a network', { lo: at('127.0.0.1', noHardware), wg0: at('10.6.0.2', noHardware) }, undefined],
])('finds the address for phones: %s', (_, interfaces, address) =>
  expect(findNetworkAddress(interfaces)).toBe(address),
);
