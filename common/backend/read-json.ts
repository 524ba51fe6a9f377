/** The content of a reply, as the framework reads it: nothing where the reply is empty. */
export async function readJson(body: Blob): Promise<unknown> {
  const text = await body.text();
  return text ? JSON.parse(text) : null;
}
