import { markRaw, type Component } from 'vue'

/** Something that is drawn by its name, and whose code comes when it is needed. */
export interface Part {
  load: () => Promise<{ default: Component }>
}

const components = new Map<Part['load'], Component>()

let isIncomplete = false

/** Whether code was lost that this window can't ask for again: browsers remember that it didn't come. */
export const hasLostCode = () => isIncomplete

/** The component itself. Rejects when its code doesn't arrive. */
export async function componentOf({ load }: Part): Promise<Component> {
  const known = components.get(load)
  if (known) return known
  try {
    const component = markRaw((await load()).default)
    components.set(load, component)
    return component
  } catch (error) {
    isIncomplete = true
    throw error
  }
}
