import type {FastifyInstance} from 'fastify'

import {drawPicture} from '../pictures'
import type {Platform} from '../platform'
import {answer, refuse, type Routes} from '../routes'

/** Files keep the names that users give them. An apostrophe, "!" and "*" stand in an address as they are. */
const toStoredName = encodeURIComponent

export const uploadRoutes: Routes = {
  /** An address to put each file at, by the name that it was announced with. */
  'GET /uploads': ({data, platform, query}) =>
    Object.fromEntries(
      (query.get('file') ?? '').split(',').map(name => {
        const stored = toStoredName(`${data.newId()}-${name}`)
        const url = `${platform.url}/uploads/${stored}`
        return [
          name,
          {upload_url: url, download_url: url, uploaded_filename: name, download_filename: stored},
        ]
      }),
    ),
  /** Makes a stored file the photo of a record to come. */
  'POST /photos-v2': ({data, body, user}) => {
    const {filename = '', user_id} = readForm(body)
    if (!data.uploads.has(filename)) refuse(400, 'There is no such file.')
    if (user_id !== String(user.user_id)) refuse(403, 'A photo belongs to whoever sends it.')
    const photo = {photo_id: data.newId(), filename}
    data.photos.set(photo.photo_id, photo)
    return answer(201, photo)
  },
}

/** The fields of a form as browsers and phones send it. */
const readForm = (body: Buffer) =>
  Object.fromEntries(
    [...body.toString().matchAll(/name="(\w+)"[^]*?\r\n\r\n([^]*?)\r\n--/g)].map(([, name, value]) => [
      name,
      value,
    ]),
  ) as Record<string, string | undefined>

/** What needs no token: the addresses above are secret enough, and pictures are shown by their address alone. */
export function fileServer(app: FastifyInstance, platform: Platform) {
  app.put<{Params: {file: string}; Body: Buffer | undefined}>('/uploads/:file', (request, reply) => {
    const type = request.headers['content-type'] ?? 'application/octet-stream'
    platform.data.uploads.set(toStoredName(request.params.file), {
      type,
      content: request.body ?? Buffer.alloc(0),
    })
    // A word, so that a test can cut it in two.
    return reply.code(200).send('Stored')
  })

  for (const path of ['/uploads/:file', '/uploads/:size(^small|thumbnail|medium|large$)/:file', '/img/:file'])
    app.get<{Params: {file: string}}>(path, ({params: {file}}, reply) => {
      const upload = platform.data.uploads.get(toStoredName(file))
      if (upload) return reply.type(upload.type).send(upload.content)
      return reply.type('image/svg+xml').header('cache-control', 'max-age=3600').send(drawPicture(file))
    })

  app.get<{Params: {file: string}}>('/uploads/work_order_files/:file', ({params: {file}}, reply) => {
    const name = file.replace(/[^\w.-]/g, '')
    return reply.type('text/html').send(`<!doctype html><title>${name}</title><h1>${name}</h1>`)
  })

  app.get<{Params: {id: string}}>('/c/:id', ({params: {id}}, reply) =>
    reply
      .type('text/html')
      .send(`<!doctype html><title>Contract</title><h1>Rental agreement ${id.replace(/\W/g, '')}</h1>`),
  )
}
