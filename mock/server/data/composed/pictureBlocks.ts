/*
 * Builds sample picture blocks, all of type 2, from two sources. `ofChannel` points a block to a
 * channel and leaves the pictures to be looked up, while `entries` writes them into the block
 * itself, sized for its layout. Shared settings are spread into a block first and single fields
 * follow, so the order inside an object matters: a later field replaces the spread one. Some
 * blocks hold odd values on purpose, such as the ratio `0/x`, the alias `nowhere` and a `dataList`
 * that is an object.
 */
import type { Edition } from '../../../editions.ts'
import { channelIdOf } from '../channels.ts'
import { idOf } from '../common.ts'
import { bare, composed, headed, padded, specialOn, type Blocks } from './blocks.ts'

/**
 * A flat list of pairs: even positions hold a picture path, odd ones its caption. Entry 1 takes
 * positions 2 and 3, `city/river` and 江边灯火. Line breaks and indentation split like spaces, so a
 * caption must not contain a space, or all later pairs would shift. There are nine pairs, and
 * `entries(9, …)` uses them all; a tenth entry would read `undefined`, which the `!` hides from
 * the type check.
 */
const SCENES =
  `landscape/lake 城湖晨雾 city/river 江边灯火 food/noodles 早市第一碗面 landscape/tea 上山采茶去
  product/books 周末书市 town/stage 戏台又开锣 landscape/terraces 梯田放水了 city/metro 三号线试运行
  product/lamp 灯笼师傅收徒`.split(/\s+/)

/** Entries that an operator put together by hand; the link of every fourth leads nowhere. */
const entries = (count: number, width: number, height: number) =>
  Array.from({ length: count }, (_, at) => ({
    title: SCENES[at * 2 + 1]!,
    subTitle: at % 2 ? '' : '编辑推荐',
    coverImg: composed(SCENES[at * 2]!, `image${at}`, width, height),
    url: at % 4 === 3 ? '#' : specialOn(SCENES[at * 2 + 1]!, `from=${at}`),
  }))

/** The pictures of a channel's carousel. */
const ofChannel = (site: Edition, alias: string) => ({
  contentExtractType: 1,
  sourceInfo: { alias, id: channelIdOf(site, alias), name: '精选' },
})

/**
 * Must be spread before a block's own fields: `carouselTall` sets `titleRowNum` to 1 afterwards,
 * and with the order reversed it would fall back to 2.
 */
const titled = { showCarouselTitle: 1, titlePosition: 'bottom-left', titleRowNum: 2 }

/** Pictures, from a channel or chosen by hand. */
export const pictureBlocks = (site: Edition) =>
  ({
    carousel: { type: 2, code: 201, ...ofChannel(site, 'toutiao'), ...titled, aspectRatio: '16/9' },
    carouselOddRatio: { type: 2, code: 201, dataList: entries(3, 702, 234), aspectRatio: '0/x' },
    carouselTall: { type: 2, code: 202, ...ofChannel(site, 'wenlv'), ...titled, titleRowNum: 1 },
    carouselMissing: { type: 2, code: 202, ...ofChannel(site, 'nowhere') },
    halfLeft: { type: 2, code: 203, span: 12, ...ofChannel(site, 'tiyu') },
    halfRight: { type: 2, code: 203, span: 12, dataList: entries(3, 340, 160) },
    titles: {
      type: 2,
      code: 204,
      dataList: entries(5, 318, 178),
      numOnRow: 2,
      displayRowNum: 2,
      ...headed('图说'),
    },
    titlesEmpty: { type: 2, code: 204, ...ofChannel(site, 'jingji'), ...headed('没有图片的一组') },
    bigAndSmall: {
      type: 2,
      code: 205,
      ...headed('一大两小'),
      ...padded,
      itemBorderRadius: 16,
      bigImgConfig: { sourceType: 1, sourceInfo: { alias: 'xiangcun' }, data: [] },
      smallImgConfig: { sourceType: 2, data: entries(4, 320, 170), gap: 12 },
    },
    carouselAndCards: {
      type: 2,
      code: 206,
      ...ofChannel(site, 'wenlv'),
      ...headed('文旅专区', ''),
      carouselTextColor: '#fff7e0',
    },
    cardsAlone: {
      type: 2,
      code: 206,
      contentExtractType: 2,
      ...headed('全部卡片'),
      dataList: { cardList: entries(9, 240, 180) },
    },
    strip: {
      type: 2,
      code: 207,
      dataList: entries(7, 280, 210),
      numOnRow: 3,
      displayRowNum: 2,
      aspectRatio: '4/3',
      ...bare,
      moreTextColor: '#b5472f',
    },
    /** The number is a text: the entries chosen by hand count. */
    lights: {
      type: 2,
      code: 208,
      ...ofChannel(site, 'toutiao'),
      contentExtractType: '1',
      dataList: entries(4, 356, 220).map((entry, at) => ({
        ...entry,
        ...(at === 1 && { id: idOf('light') }),
        ...(at === 2 && { isLive: true }),
      })),
    },
    light: { type: 2, code: 208, dataList: entries(1, 356, 220) },
    lightsOfChannel: { type: 2, code: 208, ...ofChannel(site, 'wenlv') },
    unknown: { type: 2, code: 209, dataList: entries(2, 356, 220) },
  }) satisfies Blocks
