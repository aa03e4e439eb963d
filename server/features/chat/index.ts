/** Private chats. A client requests a ticket from the API and then opens the chat socket with it. */
import {
  chatSocketPath,
  TICKET_REFUSED,
  type Answer,
  type Ask,
  type AnswerFrame,
  type QuestionFrame,
} from '@/services/chat/protocol';

import { type Feature, on, Refusal } from '../../contracts';
import { atOnce } from '../../database';
import { api } from '../../endpoints';
import { refuseTooMuch } from '../../requests';
import { acceptSockets, dismiss } from '../../visitors';
import { answers, catchUp, chatVisitors, type Speaker } from './answers';
import { chatTables, endOfBlockedTalks, newestMessage, sendIds } from './conversations';
import { sampleConversations } from './samples';

/** The time in milliseconds after which a chat socket is closed if the client hasn't signed in. */
const signInTime = 10_000;

export const chat: Feature = {
  name: 'chat',
  tables: [chatTables, sendIds, endOfBlockedTalks],
  endpoints: [
    on(api.chatTicket, ({ chatId }, call) => {
      if (call.service.person(call.requireUser())?.chatId !== chatId) throw new Refusal('请重新登录');
      return { ticket: chatVisitors(call.service).makeTicket(call) };
    }),
  ],
  routes(app, service) {
    acceptSockets(app, chatSocketPath, (socket) => {
      let speaker: Speaker | undefined;
      const patience = setTimeout(() => speaker ?? dismiss(socket, TICKET_REFUSED), signInTime);
      socket.on('close', () => clearTimeout(patience));

      const logIn = ({ ticket, since }: Ask<'login'>): Answer<'login'> => {
        const visitor = chatVisitors(service).admit(ticket, socket);
        if (!visitor) throw new Refusal('请重新登录');
        speaker = { ...visitor, chatId: service.person(visitor.userId)!.chatId };
        // Sent after the response to "login", so that the app already knows that it is signed in.
        setImmediate(catchUp, speaker, Number.isSafeInteger(since) ? since : undefined);
        return { newest: newestMessage(service.db) };
      };

      socket.on('message', (data) => {
        const frame = readQuestion(String(data));
        if (!frame) return dismiss(socket, 1008);
        const { number, question, ask } = frame;
        const reply = (answer: AnswerFrame) => socket.send(JSON.stringify(answer));
        try {
          refuseTooMuch(ask);
          if (question === 'login') reply({ number, answer: logIn(ask as Ask<'login'>) });
          else if (!speaker) throw new Refusal('请先登录');
          else {
            const asker = speaker;
            reply({ number, answer: atOnce(service.db, () => answers[question](asker, ask as never)) });
          }
        } catch (error) {
          const isRefusal = error instanceof Refusal;
          if (!isRefusal) console.error(error);
          reply({ number, error: isRefusal ? error.message : '服务器开小差了，请稍候重试' });
        }
      });
    });
  },
  samples: [sampleConversations],
};

function readQuestion(text: string): QuestionFrame | undefined {
  try {
    const frame = JSON.parse(text);
    const known = frame?.question === 'login' || Object.hasOwn(answers, frame?.question);
    return known && Number.isInteger(frame.number) && frame.ask instanceof Object ? frame : undefined;
  } catch {
    return undefined;
  }
}
