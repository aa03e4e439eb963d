/** When the newest work was published that the user has seen in the follows feed, in Unix seconds. */
export const latestKey = 'follow-works-latesttime';
