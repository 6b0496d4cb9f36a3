import {EventEmitter} from 'node:events'

export type Message = Record<string, unknown>
type Options = Record<string, unknown>
type Entry = {id: number; topic: string; message: Message}

/** Decides by topic whether a subscriber gets a message. For topics that are not listed, all subscribers get it. */
const concerns: Record<string, (message: Message, options: Options) => boolean> = {
  'activity-feed': ({target_id}, {activity_feed_entities}) => {
    const {WORK_ORDER = []} = (activity_feed_entities ?? {}) as {WORK_ORDER?: unknown[]}
    return WORK_ORDER.map(String).includes(String(target_id))
  },
  'asset-statuses': ({asset_id}, {asset_ids}) => ((asset_ids ?? []) as unknown[]).includes(asset_id),
}

/** Returns the message with only the fields that the subscriber asks for, and with `asset_id`. */
function narrow(message: Message, {only}: Options) {
  if (!Array.isArray(only)) return message
  return Object.fromEntries(
    Object.entries(message).filter(([key]) => key === 'asset_id' || only.includes(key)),
  )
}

/** Stores the messages of all topics in their order. Emits an event "entry" for each new message. */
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
   * Writes server-sent events: first the messages that the subscriber has missed, then new ones. The id of an event
   * also contains the last message at the start of the subscription. So if the connection breaks while past messages
   * are sent, the rest of them is still marked as historic.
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
    // This event has no data. Its id lets the subscriber continue if the connection breaks before the first message.
    subscription.write(`id: ${Math.min(seen, this.lastId)}/${began}\n\n`)
    this.entries.filter(entry => entry.id > seen).forEach(receive)

    this.on('entry', receive)
    this.on('disconnect', subscription.end)
    return () => {
      this.off('entry', receive)
      this.off('disconnect', subscription.end)
    }
  }

  /** Cuts all connections, as if the network were lost. */
  disconnect() {
    this.emit('disconnect')
  }

  /** Replaces all messages by these past ones. They are not sent to current subscribers. */
  restart(topic: string, past: Message[]) {
    this.entries = past.map(message => ({id: ++this.lastId, topic, message}))
  }
}

type Subscription = {write: (text: string) => void; end: () => void}
