import {EventEmitter} from 'node:events'

export type Message = Record<string, unknown>
type Options = Record<string, unknown>
type Entry = {id: number; topic: string; message: Message}

/** Whether a message is about what the subscriber follows. Topics without an entry go to everybody. */
const concerns: Record<string, (message: Message, options: Options) => boolean> = {
  'activity-feed': ({target_id}, {activity_feed_entities}) => {
    const {WORK_ORDER = []} = (activity_feed_entities ?? {}) as {WORK_ORDER?: unknown[]}
    return WORK_ORDER.map(String).includes(String(target_id))
  },
  'asset-statuses': ({asset_id}, {asset_ids}) => ((asset_ids ?? []) as unknown[]).includes(asset_id),
}

/** Keeps the fields that the subscriber asks for, and the one that tells whose they are. */
function narrow(message: Message, {only}: Options) {
  if (!Array.isArray(only)) return message
  return Object.fromEntries(
    Object.entries(message).filter(([key]) => key === 'asset_id' || only.includes(key)),
  )
}

/** All messages of all topics in their order. Each new one is an event "entry". */
export class Topics extends EventEmitter<{entry: [Entry]; disconnect: []}> {
  private entries: Entry[] = []
  private lastId = 0

  constructor() {
    super()
    this.setMaxListeners(0)
  }

  publish(topic: string, message: Message) {
    const entry = {id: ++this.lastId, topic, message}
    this.entries.push(entry)
    this.emit('entry', entry)
  }

  /**
   * Writes server-sent events through `write`: first what the subscriber missed, then what comes. An event's
   * id also says where the subscription began, so that history cut off half-way goes on as history.
   */
  subscribe(topic: string, options: Options, lastEventId: string | undefined, subscription: Subscription) {
    const [seen, began] = (
      lastEventId?.split('/') ?? [String(options.include_history) === 'true' ? 0 : this.lastId, this.lastId]
    ).map(Number)

    const receive = ({id, topic: itsTopic, message}: Entry) => {
      if (itsTopic !== topic || !(concerns[topic]?.(message, options) ?? true)) return
      const historic = id <= began ? {historic_event: true} : {}
      subscription.write(
        `id: ${id}/${began}\ndata: ${JSON.stringify({...narrow(message, options), ...historic})}\n\n`,
      )
    }
    // An event without data only tells the place to go on from, should the connection break before the first one.
    subscription.write(`id: ${Math.min(seen, this.lastId)}/${began}\n\n`)
    this.entries.filter(entry => entry.id > seen).forEach(receive)

    this.on('entry', receive)
    this.on('disconnect', subscription.end)
    return () => {
      this.off('entry', receive)
      this.off('disconnect', subscription.end)
    }
  }

  /** Cuts every connection, as a lost network does. */
  disconnect() {
    this.emit('disconnect')
  }

  /** Begins anew with this past, which is news to nobody. */
  restart(topic: string, past: Message[]) {
    this.entries = past.map(message => ({id: ++this.lastId, topic, message}))
  }
}

type Subscription = {write: (text: string) => void; end: () => void}
