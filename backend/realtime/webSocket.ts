import type {Server} from 'node:http';
import {WebSocketServer} from 'ws';
import type {Line} from './line';

const PROTOCOL = 'lc.proto2base64.3';
const LONGEST_COMMAND = 1024 * 1024;

/** Opens the line on the port of a web server. Answers how to end it, which the server can't do itself. */
export function serveLine(line: Line, server: Server): () => void {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: LONGEST_COMMAND,
    handleProtocols: offered => offered.has(PROTOCOL) && PROTOCOL,
  });

  server.on('upgrade', (request, connection, head) => {
    // nobody else listens any more, and a lost connection must not end the program
    connection.on('error', () => connection.destroy());
    if (line.state === 'refused') {
      connection.end('HTTP/1.1 503 Service Unavailable\r\nConnection: close\r\n\r\n');
      return;
    }
    sockets.handleUpgrade(request, connection, head, socket => {
      const {receive, leave} = line.join(
        {send: text => socket.send(text), close: () => socket.terminate()},
        `http://${request.headers.host}`,
      );
      socket.on('message', data => receive(String(data)));
      socket.on('close', leave);
      socket.on('error', leave);
    });
  });

  return () => {
    for (const socket of sockets.clients) socket.terminate();
    sockets.close();
  };
}
