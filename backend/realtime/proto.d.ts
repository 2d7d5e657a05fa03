/** Encodes and decodes the commands of the client library, which contains no type declarations for this file. */
declare module 'leancloud-realtime/proto/message-compiled.js' {
  const proto: {
    push_server: {
      messages2: {
        GenericCommand: {
          new (fields: object): {toBase64(): string};
          decode(text: string): {toRaw(): object};
        };
      };
    };
  };
  export default proto;
}
