export type ServerEvent = {id: string; data: string}

// A line break of two characters may arrive in two parts. So a carriage return at the end waits for the next part.
const LINE_BREAK = /\r\n|\n|\r(?!$)/

/** Reads server-sent events as they arrive. Ignores an incomplete event at the end. Resolves when the stream ends. */
export async function readEvents(
  stream: ReadableStream<Uint8Array>,
  {onEvent, onSignOfLife}: {onEvent(event: ServerEvent): void; onSignOfLife(): void},
) {
  const reader = stream.getReader()
  const decoder = new TextDecoder()
  let rest = ''
  let id = ''
  let data: string[] = []

  function readLine(line: string) {
    if (line === '') {
      onEvent({id, data: data.join('\n')})
      data = []
      return
    }
    const [, field, value] = line.match(/^([^:]*):? ?(.*)$/s)!
    if (field === 'id') id = value
    if (field === 'data') data.push(value)
  }

  for (;;) {
    const {done, value} = await reader.read()
    if (done) return
    onSignOfLife()
    const lines = (rest + decoder.decode(value, {stream: true})).split(LINE_BREAK)
    rest = lines.pop()!
    lines.forEach(readLine)
  }
}
