/** Where templates, documents and elements name pictures. */
const pictureFields = new Set([
  'uri',
  'image',
  'preview',
  'backgroundImage',
  'maskImage',
  'parameter',
  'componentImage',
]);

/** A copy of the record with other addresses of its pictures. Masks of a list go all together when one has none. */
export function changePictures<Value>(record: Value, change: (address: string) => string): Value {
  function copy(value: unknown, field?: string): unknown {
    if (field && pictureFields.has(field) && typeof value !== 'object' && value !== undefined) {
      if (typeof value !== 'string') return '';
      const addresses = (field === 'maskImage' ? value.split(',') : [value]).map(change);
      return addresses.every(Boolean) ? addresses.join(',') : '';
    }
    if (Array.isArray(value)) return value.map((entry) => copy(entry, field));
    if (!value || typeof value !== 'object') return value;
    // A picture's entry in markup templates: whatever stands there may be shown, and a sentence can't be. Notes such as
    // `isOwn` are kept.
    const isPicture = field === 'componentImage';
    const entries = Object.entries(value).filter(([key]) => !isPicture || key !== 'dataType');
    const nameOf = (key: string, entry: unknown) => (isPicture && typeof entry !== 'boolean' ? field : key);
    return Object.fromEntries(entries.map(([key, entry]) => [key, copy(entry, nameOf(key, entry))]));
  }
  return copy(record) as Value;
}
