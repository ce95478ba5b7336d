import type { ComponentRecord } from '#assembly'
import type { Part } from '#parts'

/** A block. Its component gets the record as `data`. */
export interface BlockPart extends Part {
  /** About how high it will be, in design pixels: its place until it has drawn. */
  height: number | ((record: ComponentRecord) => number)
  /** What its component asks for by itself. */
  inner?: Part
  /** Asks for what its component will show, while that is on its way. */
  askAhead?: (record: ComponentRecord) => void
  /** What the component gets besides `data`. */
  props?: (record: ComponentRecord) => Record<string, unknown>
}

/** `families/<name>/family.ts` exports one by default. */
export interface Family {
  type: number
  /** By the blocks' codes. */
  blocks?: Record<number, BlockPart>
  /** Draws the codes that aren't listed. */
  others?: BlockPart
}

/** `seats/<key>/seat.ts` exports one by default; blocks name the key. */
export interface Seat extends BlockPart {
  /** Drawn before the page is first shown: what stands at its top. */
  isEarly?: boolean
  /** Keeps what it shows clear of the phone's clock by itself. */
  isTop?: boolean | ((record: ComponentRecord) => boolean)
}

/** The code under which a block is a seat: what only one variant has. */
const SEAT = 703

const families = Object.values(
  import.meta.glob<Family>('./families/*/family.ts', { eager: true, import: 'default' }),
)
const seats = import.meta.glob<Seat>('./seats/*/seat.ts', { eager: true, import: 'default' })

function seatOf(key = ''): Seat | undefined {
  const seat = seats[`./seats/${key}/seat.ts`]
  if (!seat && key) console.warn(`SeatComponentRegistry: 未找到占位组件 ${key}`)
  return seat
}

/** What draws a block; nothing for one that nobody knows. */
export function blockOf({ type, code, componentCode }: ComponentRecord): Seat | undefined {
  const number = Number(code)
  if (type === 7 && number === SEAT) return seatOf(componentCode)
  const family = families.find((one) => one.type === type)
  const block = family?.blocks?.[number] ?? family?.others
  if (!family) console.warn(`装饰组件类型 ${type} 未注册，已跳过渲染`)
  else if (!block && number) console.warn(`装饰组件 ${code} 未实现，已跳过渲染`)
  return block
}

/** About how high a block will be, in design pixels. What nobody can draw takes no room. */
export function heightOf(record: ComponentRecord) {
  const { height = 0 } = blockOf(record) ?? {}
  return typeof height === 'number' ? height : height(record)
}

/** Whether a block keeps clear of the phone's clock by itself, where it heads the page. */
export function isTop(record: ComponentRecord) {
  const is = blockOf(record)?.isTop
  return typeof is === 'function' ? is(record) : !!is
}
