import type {FastifyInstance} from 'fastify'

import {drawPicture} from '../pictures'
import type {Platform} from '../platform'
import {answer, refuse, type Routes} from '../routes'

/** Encodes a file name as it stands in an address. An apostrophe, "!" and "*" stay as they are. */
const toStoredName = encodeURIComponent

export const uploadRoutes: Routes = {
  /** Returns the addresses to which the app can upload its files, by the names in the request. */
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
  /** Creates a photo from an uploaded file. The app then uses its id in a new record. */
  'POST /photos-v2': ({data, body, user}) => {
    const {filename = '', user_id} = readForm(body)
    if (!data.uploads.has(filename)) refuse(400, 'There is no such file.')
    if (user_id !== String(user.user_id)) refuse(403, 'A photo belongs to whoever sends it.')
    const photo = {photo_id: data.newId(), filename}
    data.photos.set(photo.photo_id, photo)
    return answer(201, photo)
  },
}

/** Reads the fields of a form (multipart/form-data). */
const readForm = (body: Buffer) =>
  Object.fromEntries(
    [...body.toString().matchAll(/name="(\w+)"[^]*?\r\n\r\n([^]*?)\r\n--/g)].map(([, name, value]) => [
      name,
      value,
    ]),
  ) as Record<string, string | undefined>

/**
 * Serves uploads, pictures and contracts without a token. Upload addresses are secret enough, and the app shows
 * pictures by their address alone.
 */
export function fileServer(app: FastifyInstance, platform: Platform) {
  app.put<{Params: {file: string}; Body: Buffer | undefined}>('/uploads/:file', (request, reply) => {
    const type = request.headers['content-type'] ?? 'application/octet-stream'
    platform.data.uploads.set(toStoredName(request.params.file), {
      type,
      content: request.body ?? Buffer.alloc(0),
    })
    // The answer has some text, so that a test can cut it in the middle.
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
