export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, sign => `&#${sign.charCodeAt(0)};`);

/** Returns a complete web page, for example for a link in an e-mail. `body` is HTML and isn't escaped. */
export const page = (title: string, body: string) => `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>${escapeHtml(title)}</title>
    <link rel="icon" href="data:," />
    <style>
      body { margin: 3rem auto; padding: 0 1.5rem; max-width: 26rem; color: #1d2733; background: #f6f8fa; font: 1rem/1.5 system-ui, sans-serif; }
      input, button { width: 100%; box-sizing: border-box; margin: 0.25rem 0 1rem; padding: 0.75rem; border: 1px solid #8a97a6; border-radius: 0.5rem; font: inherit; }
      button { color: #fff; background: #0b63ce; border: 0; }
    </style>
  </head>
  <body>
    <h1>${escapeHtml(title)}</h1>
    ${body}
  </body>
</html>
`;
