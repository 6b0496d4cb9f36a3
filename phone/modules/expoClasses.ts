type Listener = (...values: any[]) => void

/** The base class of Expo's native modules and shared objects. */
export class EventEmitter {
  private readonly listeners = new Map<string, Set<Listener>>()

  addListener(event: string, listener: Listener) {
    if (!this.listeners.has(event)) this.listeners.set(event, new Set())
    this.listeners.get(event)!.add(listener)
    return {remove: () => this.removeListener(event, listener)}
  }
  removeListener(event: string, listener: Listener) {
    this.listeners.get(event)?.delete(listener)
  }
  emit(event: string, ...values: unknown[]) {
    this.listeners.get(event)?.forEach(listener => listener(...values))
  }
}

export class NativeModule extends EventEmitter {}

export class SharedObject extends EventEmitter {
  release() {}
}

export class SharedRef extends SharedObject {}
