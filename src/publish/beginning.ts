/**
 * Returns the parameters for a publish form that is opened without an editor. If the form is opened from an event, they
 * contain the event's tag, which is used only once.
 */
export function takeBeginning() {
  const defaultTags = globalThis.defaultWorksPublishTags;
  globalThis.defaultWorksPublishTags = '';
  return { defaultTags, startFromPublish: true };
}
