/** A file that the app can't use. The message tells the user why. */
export class RefusedFile extends Error {}
