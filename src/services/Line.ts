/** One socket to a service, and the next try once it is lost. Its owner says where it goes, and after which pause. */
interface Options {
  onMessage: (text: string) => void;
  /** The other end or the network has closed the socket. Not called when its owner did. */
  onLost: (code: number) => void;
  /** Called at this interval, in milliseconds, for as long as there is a socket. */
  onPing: () => void;
  pingInterval: number;
}

export class Line {
  socket: WebSocket | null = null;
  private retryTimer?: ReturnType<typeof setTimeout>;
  private pingTimer?: ReturnType<typeof setInterval>;

  constructor(private readonly options: Options) {}

  /** In place of the socket before, and of a try that was to come. */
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

  /** `pause` in milliseconds. There is only ever one try to come. */
  retryIn(pause: number, retry: () => void): void {
    clearTimeout(this.retryTimer);
    this.retryTimer = setTimeout(retry, pause);
  }

  /** Lets go of the socket, and of a try that was to come. */
  close(): void {
    clearTimeout(this.retryTimer);
    clearInterval(this.pingTimer);
    const { socket } = this;
    // Without its place here the socket closes unheard.
    this.socket = null;
    if (!socket) return;
    // What is still on its way was meant for who is leaving.
    socket.onmessage = null;
    // Android doesn't close one that is still opening.
    socket.onopen = () => socket.close();
    socket.close();
  }
}
