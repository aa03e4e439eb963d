/** The fields in which templates, documents and elements store the addresses of pictures. */
const pictureFields = new Set([
  'uri',
  'image',
  'preview',
  'backgroundImage',
  'maskImage',
  'parameter',
  'componentImage',
]);

/**
 * Returns a copy of the record, in which `change` has replaced the addresses of all pictures. An empty string removes a
 * picture. If one mask in a list is removed, the whole list is.
 */
export function changePictures<Value>(record: Value, change: (address: string) => string): Value {
  function copy(value: unknown, field?: string): unknown {
    if (field && pictureFields.has(field) && typeof value !== 'object' && value !== undefined) {
      if (typeof value !== 'string') return '';
      const addresses = (field === 'maskImage' ? value.split(',') : [value]).map(change);
      return addresses.every(Boolean) ? addresses.join(',') : '';
    }
    if (Array.isArray(value)) return value.map((entry) => copy(entry, field));
    if (!value || typeof value !== 'object') return value;
    // `componentImage` is a data entry of markup templates, and any string in it may be rendered as a picture. So all
    // of them are treated as addresses, and `dataType`, which would insert a sentence, is removed. Flags such as
    // `isOwn` are kept.
    const isPicture = field === 'componentImage';
    const entries = Object.entries(value).filter(([key]) => !isPicture || key !== 'dataType');
    const nameOf = (key: string, entry: unknown) => (isPicture && typeof entry !== 'boolean' ? field : key);
    return Object.fromEntries(entries.map(([key, entry]) => [key, copy(entry, nameOf(key, entry))]));
  }
  return copy(record) as Value;
}
