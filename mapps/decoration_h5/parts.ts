import { markRaw, type Component } from 'vue'

/** Something that is drawn by its name, and whose code comes when it is needed. */
export interface Part {
  load: () => Promise<{ default: Component }>
}

/** Milliseconds after which what was lost in a gap of the network is asked for again. */
export const ANOTHER_TRY = 2000

const components = new Map<Part['load'], Component>()

/** The component itself. Rejects when its code doesn't arrive: who asks later may get it. */
export async function componentOf({ load }: Part): Promise<Component> {
  const known = components.get(load)
  if (known) return known
  const code = await load().catch((error) => {
    throw Object.assign(error, { isUnanswered: true })
  })
  const component = markRaw(code.default)
  components.set(load, component)
  return component
}
