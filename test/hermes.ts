/**
 * Removes the JavaScript features that Hermes, the engine on phones, doesn't support, so that a test fails where the
 * app would.
 */
const missing: [owner: any, ...names: string[]][] = [
  [globalThis, 'Atomics', 'FinalizationRegistry', 'SharedArrayBuffer'],
  [Array, 'fromAsync'],
  [Array.prototype, 'toSorted'],
  [ArrayBuffer.prototype, 'maxByteLength', 'resizable', 'resize', 'transfer', 'transferToFixedLength'],
  [Intl, 'DisplayNames', 'ListFormat', 'PluralRules', 'RelativeTimeFormat', 'Segmenter', 'supportedValuesOf'],
  [Object, 'groupBy'],
  [Map, 'groupBy'],
];
for (const [owner, ...names] of missing) for (const name of names) delete owner[name];

/** The methods that all iterators share, such as `map.values().filter(…)`. */
const iterators = Object.getPrototypeOf(Object.getPrototypeOf([][Symbol.iterator]()));
for (const name of Object.getOwnPropertyNames(iterators)) if (name !== 'constructor') delete iterators[name];
delete (globalThis as any).Iterator;
