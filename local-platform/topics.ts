export type Message = Record<string, unknown>
type Options = Record<string, unknown>
type Entry = {id: number; topic: string; message: Message}
type Subscriber = {receive: (entry: Entry) => void; end: () => void}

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

/** All messages of all topics in their order, and who listens. */
export class Topics {
  private entries: Entry[] = []
  private lastId = 0
  private subscribers = new Set<Subscriber>()

  publish(topic: string, message: Message) {
    const entry = {id: ++this.lastId, topic, message}
    this.entries.push(entry)
    this.subscribers.forEach(subscriber => subscriber.receive(entry))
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

    const subscriber = {receive, end: subscription.end}
    this.subscribers.add(subscriber)
    return () => void this.subscribers.delete(subscriber)
  }

  /** Cuts every connection, as a lost network does. */
  disconnect() {
    this.subscribers.forEach(subscriber => subscriber.end())
  }

  clear() {
    this.entries = []
  }
}

type Subscription = {write: (text: string) => void; end: () => void}
