import { networkInterfaces } from 'node:os';

/** What VPNs, containers and virtual machines call theirs; no phone is there. */
const virtual = /tun|tap|vpn|tailscale|^zt|zerotier|docker|^br-|bridge|veth|virbr|vbox|virtual|vmnet|vmware|wsl/i;
const ofHomes = /^(192\.168|10|172\.(1[6-9]|2\d|3[01]))\./;

/** This machine's address in the network that it shares with phones. That may be one without a way to the world. */
export function findNetworkAddress(interfaces = networkInterfaces()): string | undefined {
  const addresses = Object.entries(interfaces)
    .flatMap(([name, entries = []]) => (virtual.test(name) ? [] : entries))
    // A tunnel has no hardware.
    .filter(({ family, internal, mac }) => family === 'IPv4' && !internal && mac !== '00:00:00:00:00:00')
    .map(({ address }) => address);
  return addresses.find((address) => ofHomes.test(address)) ?? addresses[0];
}
