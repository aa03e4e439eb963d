import { networkInterfaces } from 'node:os';

/**
 * The names of network interfaces that belong to VPNs, containers and virtual machines. Phones can't be reached through
 * these.
 */
const virtual = /tun|tap|vpn|tailscale|^zt|zerotier|docker|^br-|bridge|veth|virbr|vbox|virtual|vmnet|vmware|wsl/i;
const ofHomes = /^(192\.168|10|172\.(1[6-9]|2\d|3[01]))\./;

/**
 * Returns this computer's address in the local network, which phones can reach. The network needn't have internet
 * access.
 */
export function findNetworkAddress(interfaces = networkInterfaces()): string | undefined {
  const addresses = Object.entries(interfaces)
    .flatMap(([name, entries = []]) => (virtual.test(name) ? [] : entries))
    // VPN tunnels have no MAC address.
    .filter(({ family, internal, mac }) => family === 'IPv4' && !internal && mac !== '00:00:00:00:00:00')
    .map(({ address }) => address);
  return addresses.find((address) => ofHomes.test(address)) ?? addresses[0];
}
