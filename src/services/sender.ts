/** The error of a request that wasn't sent, because somebody else has signed in since the user tapped the button. */
export class OtherSender extends Error {
  constructor() {
    super('账号已经换了，没有发送');
  }
}

/**
 * Remembers who is signed in when the user taps a button. Requests are sent by whoever is signed in at that moment, so
 * call the returned function before each request that follows a wait: it throws if this is somebody else by then.
 */
export function rememberSender(): () => void {
  const { userid } = User;
  return () => {
    if (User.userid !== userid) throw new OtherSender();
  };
}
