/** A WebSocket that can reconnect. Its owner chooses the URL, and the delay before each retry. */
interface Options {
  onMessage: (text: string) => void;
  /** Called when the server or the network has closed the socket. Not called after `close()`. */
  onLost: (code: number) => void;
  /** Called every `pingInterval` milliseconds while the socket is open. */
  onPing: () => void;
  pingInterval: number;
}

export class Line {
  socket: WebSocket | null = null;
  private retryTimer?: ReturnType<typeof setTimeout>;
  private pingTimer?: ReturnType<typeof setInterval>;

  constructor(private readonly options: Options) {}

  /** Opens a socket. Closes the previous socket and cancels any scheduled retry. */
  open(address: string): WebSocket {
    this.close();
    const { onMessage, onLost, onPing, pingInterval } = this.options;
    const socket = new WebSocket(address);
    this.socket = socket;
    socket.onmessage = ({ data }) => onMessage(data);
    socket.onclose = ({ code }) => {
      if (this.socket !== socket) return;
      this.close();
      onLost(code);
    };
    this.pingTimer = setInterval(onPing, pingInterval);
    return socket;
  }

  /** Calls `retry` after `pause` milliseconds. Replaces a retry that was already scheduled. */
  retryIn(pause: number, retry: () => void): void {
    clearTimeout(this.retryTimer);
    this.retryTimer = setTimeout(retry, pause);
  }

  /** Closes the socket and cancels any scheduled retry. */
  close(): void {
    clearTimeout(this.retryTimer);
    clearInterval(this.pingTimer);
    const { socket } = this;
    // `this.socket` is cleared first, so that the `onclose` handler doesn't report a lost connection.
    this.socket = null;
    if (!socket) return;
    // Messages that still arrive are ignored, because they are meant for the user who is signing out.
    socket.onmessage = null;
    // Android can't close a socket that is still connecting (`WebSocketModule.kt`), so the socket closes as soon as it
    // has opened.
    socket.onopen = () => socket.close();
    socket.close();
  }
}
