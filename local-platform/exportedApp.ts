import type {FastifyInstance, FastifyReply} from 'fastify'
import {existsSync, readFileSync, statSync} from 'node:fs'
import {extname, join, normalize} from 'node:path'

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
  '.woff2': 'font/woff2',
}

/** Reads the files of an exported browser build. The given build keys are put into its page, and replace its own. */
export function exportedApp(folder: string, buildKeys: () => Record<string, string>) {
  if (!existsSync(join(folder, 'index.html'))) throw new Error(`No exported app in ${folder}`)

  return {
    page() {
      const keys = JSON.stringify(buildKeys()).replaceAll('<', '\\u003c')
      return readFileSync(join(folder, 'index.html'), 'utf8').replace(
        /<head[^>]*>/,
        head => `${head}<script>globalThis.ambrelBuildKeys = ${keys}</script>`,
      )
    },
    file(path: string) {
      const file = join(folder, normalize(decodeURIComponent(path)))
      if (!file.startsWith(folder) || !statSync(file, {throwIfNoEntry: false})?.isFile()) return undefined
      return {type: TYPES[extname(file)] ?? 'application/octet-stream', content: readFileSync(file)}
    },
  }
}

export type ExportedApp = ReturnType<typeof exportedApp>

export const sendPage = (reply: FastifyReply, exported: ExportedApp) =>
  reply.type('text/html; charset=utf-8').header('cache-control', 'no-store').send(exported.page())

export function serveFiles(app: FastifyInstance, exported: ExportedApp) {
  // Runs before the routes, because the pictures of the build and the asset records of the API both lie under /assets.
  app.addHook('onRequest', async (request, reply) => {
    if (request.method !== 'GET') return
    const path = request.url.split('?')[0]
    if (path === '/' || path === '/index.html') return sendPage(reply, exported)
    const file = exported.file(path)
    if (file) return reply.type(file.type).header('cache-control', 'max-age=3600').send(file.content)
  })
}
