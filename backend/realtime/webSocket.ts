import type {Server} from 'node:http';
import {WebSocketServer} from 'ws';
import type {RealtimeServer} from './realtimeServer';

const PROTOCOL = 'lc.proto2base64.3';
const LONGEST_COMMAND = 1024 * 1024;

/** Accepts realtime connections on the port of an HTTP server. Returns a function that closes them. */
export function serveRealtime(realtime: RealtimeServer, server: Server): () => void {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: LONGEST_COMMAND,
    handleProtocols: offered => offered.has(PROTOCOL) && PROTOCOL,
  });

  server.on('upgrade', (request, connection, head) => {
    // the server no longer handles errors of this connection, and an unhandled one would end the process
    connection.on('error', () => connection.destroy());
    if (realtime.state === 'refused') {
      connection.end('HTTP/1.1 503 Service Unavailable\r\nConnection: close\r\n\r\n');
      return;
    }
    sockets.handleUpgrade(request, connection, head, socket => {
      const {receive, leave} = realtime.connect(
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
