import type { Edition } from '../../editions.ts'
import { hashId, imageUrl } from './common.ts'
import { mediaContentsOf } from './mediaContents.ts'
import { oncePerEdition } from './oncePerEdition.ts'

/**
 * Themes that many media accounts write about, most popular first. A theme contains the contents whose titles
 * match its `keywords`.
 */
const THEMES: [title: string, cover: string, keywords: RegExp | undefined, description: string][] =
  [
    [
      '菜场里的人间烟火',
      'food/greens',
      /冬笋|小海鲜|腊肉|韭菜|土鸡蛋|凌晨菜场|豆浆|烧饼/,
      '天不亮就亮灯的地方，藏着一座城市最热乎的早晨。拍下你家门口的菜场：最会挑菜的阿姨、开了三十年的豆腐摊、一句讨价还价，都是好故事。',
    ],
    [
      '我在乡村做直播',
      'landscape/terraces',
      /莲子|稻花鱼|土蜂蜜|笋干|红薯粉|脐橙|紫菜/,
      '手机成了新农具，直播成了新农活。说说你和土地的故事。',
    ],
    [
      '看病这件小事',
      'city/hall',
      /夜间门诊|流感疫苗|结果互认|针灸夜诊|代煎送药|视力筛查/,
      '从排长队到家门口就能看，这些年看病有了哪些变化？说说你的经历，也说说你还盼着什么，医院的账号会挑留言来回答。',
    ],
    [
      '冬天的样子',
      'landscape/forest',
      /寒潮|入冬|流感|水仙|腌笃鲜|鱿鱼干/,
      '你那里降温了吗？晒晒今天的第一口热乎气。',
    ],
    ['给老手艺拍张照', 'product/lamp', /修表铺|理发店|茶饼|刺绣|古籍修复|旧书/, ''],
    [
      '十四岁，正当时',
      'product/books',
      /诗社|天文社|足球队|合唱团|机器人/,
      '操场、琴房、实验室，少年们在忙些什么？',
    ],
    [
      '骑车去看山',
      'landscape/lake',
      /环湖线|茶山爬坡|海岛三日骑|夜骑/,
      '路线、装备、风景，骑友互助。',
    ],
    [
      '阳台上的春天',
      'product/plant',
      /水仙|年宵花|月季|多肉|干花/,
      '一平方米也能种出四季。晒晒你的花。',
    ],
    ['通勤路上', 'city/metro', /错峰出行|潮汐车道|末班公交|折叠车|停车难/, ''],
    // This theme has no keywords, and therefore no contents.
    ['新年的第一个愿望', 'city/river', undefined, '刚刚发起，等你来说第一句。'],
  ]

/** Returns the themes of an edition. The `contents` of each theme are sorted, newest first. */
export const themesOf = oncePerEdition((edition) =>
  THEMES.map(([title, cover, keywords, description], index) => {
    const contents = mediaContentsOf(edition).filter((content) => keywords?.test(content.title))
    return {
      id: hashId(`${edition.siteId}/theme/${index}`),
      title,
      description,
      num: contents.length,
      contents,
      coverImg: imageUrl(cover, `theme${index}`, 400, 400),
    }
  }),
)

export const findTheme = (edition: Edition, id: unknown) =>
  themesOf(edition).find((theme) => theme.id === id)
