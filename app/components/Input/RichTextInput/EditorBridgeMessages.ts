const named = <T extends string>(...names: T[]) => Object.fromEntries(names.map(name => [name, name])) as {[N in T]: N};

/**
 * Messages between the app and `bridgedEditor`, the old editor's web page. `MSG_SPLIT` separates the name of a message
 * from its text, if it has one.
 */
export const EditorBridgeMessages = named(
  ...([
    'COVER_OPEN_PICKER',
    'COVER_DELETE',
    'COVER_START_UPLOAD',
    'COVER_UPLOAD_PROGRESS',
    'COVER_END_UPLOAD',
  ] as const),
  ...(['TITLE_GET_FOCUS', 'TITLE_START_EDIT', 'CONTENT_GET_FOCUS', 'LOAD_DRAFT', 'LOAD_DRAFT_COVER'] as const),
  ...(['HIDE_KEYBOARD', 'LOAD_DATA_END', 'COUNTER', 'CONTENTS', 'HEIGHT', 'STATUS'] as const),
);

export const MSG_SPLIT = '#';
