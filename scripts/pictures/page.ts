import {splashScreen} from './launch';

const {width, height, content} = splashScreen;

/**
 * The HTML page of the browser's client. It contains the splash screen, which therefore shows before any script has
 * loaded.
 */
export const indexHtml = `<!DOCTYPE html>
<!-- Written by \`npm run pictures\`. -->
<html lang="%LANG_ISO_CODE%">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1, shrink-to-fit=no" />
    <title>%WEB_TITLE%</title>
    <style>
      html,
      body {
        height: 100%;
      }
      body {
        overflow: hidden;
        background: #eeeeee;
      }
      #root {
        display: flex;
        height: 100%;
        flex: 1;
      }
      #launch {
        position: fixed;
        z-index: 1;
        inset: 0;
        width: 100%;
        /* as wide as the application in a wide window */
        max-width: 480px;
        height: 100%;
        margin: 0 auto;
        pointer-events: none;
        transition: opacity 0.4s;
      }
    </style>
  </head>
  <body>
    <noscript>
      <style>
        #launch {
          display: none;
        }
      </style>
      请打开浏览器的 JavaScript。
    </noscript>
    <div id="root"></div>
    <svg id="launch" viewBox="0 0 ${width} ${height}" preserveAspectRatio="xMidYMid slice" aria-hidden="true">${content}</svg>
  </body>
</html>
`;
