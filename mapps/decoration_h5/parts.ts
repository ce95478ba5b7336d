import { markRaw, type Component } from 'vue'

/** Something that is drawn by its name, and whose code comes when it is needed. */
export interface Part {
  load: () => Promise<{ default: Component }>
}

/** Milliseconds after which what was lost in a gap of the network is asked for again. */
export const ANOTHER_TRY = 2000

const components = new Map<Part['load'], Component>()

/** For `load`, of a component that comes along with the page. */
export function atHand(component: Component): Part['load'] {
  const load = async () => ({ default: component })
  components.set(load, markRaw(component))
  return load
}

/** The component, if its code is here already. */
export const knownComponent = ({ load }: Part) => components.get(load)

/** The component itself. Rejects when its code doesn't arrive: who asks later may get it. */
export async function componentOf(part: Part): Promise<Component> {
  const known = knownComponent(part)
  if (known) return known
  const code = await part.load().catch((error) => {
    throw Object.assign(error, { isNetworkError: true })
  })
  const component = markRaw(code.default)
  components.set(part.load, component)
  return component
}
