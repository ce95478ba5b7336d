/*
 * Describes image blocks that get their pictures either from a channel, named by alias and id, or
 * from a list made by `createImages`. That function reads `SCENES` as a flat list, with subjects
 * at even positions and titles at odd ones, so a title containing a space would shift all pairs
 * after it. Index 3, for example, takes words 6 and 7, `landscape/tea` and its title, gets an
 * empty subtitle because 3 is odd, and links to `#`. There are nine pairs and
 * `cardsWithoutCarousel` uses all of them, so a larger count needs more scenes first.
 */
import type { Edition } from '../../../editions.ts'
import { channelIdOf } from '../channels.ts'
import { hashId } from '../common.ts'
import {
  createHeader,
  imagePath,
  NO_HEADER,
  PADDING,
  samplePageUrl,
  type Blocks,
} from './blocks.ts'

/** Subjects of images. Each is followed by the title of the image. */
const SCENES =
  `landscape/lake 城湖晨雾 city/river 江边灯火 food/noodles 早市第一碗面 landscape/tea 上山采茶去
  product/books 周末书市 town/stage 戏台又开锣 landscape/terraces 梯田放水了 city/metro 三号线试运行
  product/lamp 灯笼师傅收徒`.split(/\s+/)

/** Creates a list of images as an operator would choose them. Every fourth image has no link. */
const createImages = (count: number, width: number, height: number) =>
  Array.from({ length: count }, (_, index) => ({
    title: SCENES[index * 2 + 1]!,
    subTitle: index % 2 ? '' : '编辑推荐',
    coverImg: imagePath(SCENES[index * 2]!, `image${index}`, width, height),
    url: index % 4 === 3 ? '#' : samplePageUrl(SCENES[index * 2 + 1]!, `from=${index}`),
  }))

/** Creates the settings for a block that shows the images of a channel's carousel. */
const createChannelSettings = (edition: Edition, alias: string) => ({
  contentExtractType: 1,
  sourceInfo: { alias, id: channelIdOf(edition, alias), name: '精选' },
})

/**
 * Shared by `carousel` and `tallCarousel`; the other blocks leave these keys out. Spread order
 * matters here, because a later key replaces an earlier one: `tallCarousel` sets `titleRowNum` to
 * 1 after the spread, and moving that line above it would bring back 2. In the same way, `cards`
 * must set its string `contentExtractType` after the channel settings, which contain the number 1.
 * The empty link that `carouselAndCards` passes to `createHeader` stays empty, since a default
 * parameter replaces only `undefined`.
 */
const CAROUSEL_TITLES = { showCarouselTitle: 1, titlePosition: 'bottom-left', titleRowNum: 2 }

/** Creates the sample blocks with images, either from a channel or chosen by an operator. */
export const imageBlocks = (edition: Edition) =>
  ({
    carousel: {
      type: 2,
      code: 201,
      ...createChannelSettings(edition, 'toutiao'),
      ...CAROUSEL_TITLES,
      aspectRatio: '16/9',
    },
    carouselWithInvalidRatio: {
      type: 2,
      code: 201,
      dataList: createImages(3, 702, 234),
      aspectRatio: '0/x',
    },
    tallCarousel: {
      type: 2,
      code: 202,
      ...createChannelSettings(edition, 'wenlv'),
      ...CAROUSEL_TITLES,
      titleRowNum: 1,
    },
    carouselOfUnknownChannel: { type: 2, code: 202, ...createChannelSettings(edition, 'nowhere') },
    halfLeft: { type: 2, code: 203, span: 12, ...createChannelSettings(edition, 'tiyu') },
    halfRight: { type: 2, code: 203, span: 12, dataList: createImages(3, 340, 160) },
    titledImages: {
      type: 2,
      code: 204,
      dataList: createImages(5, 318, 178),
      numOnRow: 2,
      displayRowNum: 2,
      ...createHeader('图说'),
    },
    titledImagesEmpty: {
      type: 2,
      code: 204,
      ...createChannelSettings(edition, 'jingji'),
      ...createHeader('没有图片的一组'),
    },
    bigAndSmall: {
      type: 2,
      code: 205,
      ...createHeader('一大两小'),
      ...PADDING,
      itemBorderRadius: 16,
      bigImgConfig: { sourceType: 1, sourceInfo: { alias: 'xiangcun' }, data: [] },
      smallImgConfig: { sourceType: 2, data: createImages(4, 320, 170), gap: 12 },
    },
    carouselAndCards: {
      type: 2,
      code: 206,
      ...createChannelSettings(edition, 'wenlv'),
      ...createHeader('文旅专区', ''),
      carouselTextColor: '#fff7e0',
    },
    cardsWithoutCarousel: {
      type: 2,
      code: 206,
      contentExtractType: 2,
      ...createHeader('全部卡片'),
      dataList: { cardList: createImages(9, 240, 180) },
    },
    strip: {
      type: 2,
      code: 207,
      dataList: createImages(7, 280, 210),
      numOnRow: 3,
      displayRowNum: 2,
      aspectRatio: '4/3',
      ...NO_HEADER,
      moreTextColor: '#b5472f',
    },
    /** `contentExtractType` is a string here, so the mini-app shows `dataList` instead of the channel. */
    cards: {
      type: 2,
      code: 208,
      ...createChannelSettings(edition, 'toutiao'),
      contentExtractType: '1',
      dataList: createImages(4, 356, 220).map((entry, index) => ({
        ...entry,
        ...(index === 1 && { id: hashId('light') }),
        ...(index === 2 && { isLive: true }),
      })),
    },
    singleCard: { type: 2, code: 208, dataList: createImages(1, 356, 220) },
    cardsOfChannel: { type: 2, code: 208, ...createChannelSettings(edition, 'wenlv') },
    unknown: { type: 2, code: 209, dataList: createImages(2, 356, 220) },
  }) satisfies Blocks
