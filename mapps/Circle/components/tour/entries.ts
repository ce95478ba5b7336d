import { isInHost } from 'kit/host/env'
import { qv } from '#host'
import { openWindow } from '#links'

const label = (alias: string, userType: number, title: string) => () =>
  openWindow('/pages/tour/label-page', { alias, userType, title })

const ways = [
  { name: '攻略游记', draw: 'func_0', open: label('LY_glyj', 1, '攻略游记') },
  {
    name: '旅途先声',
    draw: 'func_1',
    open: () => qv.openWindow({ url: `${import.meta.env.VITE_TOUR_VOICE}?hideTopView=1` }),
  },
  {
    name: '周边旅游',
    draw: 'func_2',
    needsHost: true,
    open: () => qv.openChannel({ alias: 'LY_zby' }),
  },
  { name: '潮玩', draw: 'func_3', open: label('LY_cw', 2, '潮玩') },
]

/** Ways to go on, by the names on their pictures: those that lead somewhere from here. */
export const entries = ways.filter(({ needsHost }) => isInHost() || !needsHost)
