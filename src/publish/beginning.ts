/** How the form of a work begins that nobody has an editor for: with the tag of the event it was opened from, once. */
export function takeBeginning() {
  const defaultTags = globalThis.defaultWorksPublishTags;
  globalThis.defaultWorksPublishTags = '';
  return { defaultTags, startFromPublish: true };
}
