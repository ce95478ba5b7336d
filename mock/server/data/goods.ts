/*
 * Builds the product list of the sample market once, when the module loads. Two tables of shops,
 * one for delivery and one for offers that aren't delivered, pass through the same function, which
 * combines the rows with variants and then adds ids, serial numbers and images. The two lists are
 * joined and sorted by sales only afterwards, so an id reflects a product's place in the tables,
 * not its rank. Adding or moving a row, shop or variant therefore shifts the ids of products after
 * it in the same list.
 */
import { imageUrl } from './common.ts'

/** A product. `price` is in yuan, and `cover` says what the image shows, such as `food/tea`. */
type GoodsRow = [name: string, price: number | undefined, saleCount: number, cover: string]

/** Products that shops deliver, by the name of the shop. */
const ONLINE_GOODS: Record<string, GoodsRow[]> = {
  云雾山茶业: [
    ['明前云雾绿茶 250g 礼盒装', 168, 3206, 'product/tin'],
    ['高山红茶 小罐装 12 罐', 128, 1875, 'product/tin'],
    ['桂花乌龙茶包 20 袋', 39.9, 8812, 'product/box'],
    ['老树白茶饼 357g', 458, 96, 'product/box'],
    ['茉莉花茶 浓香型 500g', 56, 2310, 'product/tin'],
    ['手工紫砂茶壶 240ml', 299, 184, 'food/tea'],
    [
      '竹制茶盘整套茶具 含盖碗、公道杯与六只品茗杯 送礼自用两相宜 支持企业定制刻字',
      329,
      57,
      'food/tea',
    ],
  ],
  山里人家: [
    ['高山梯田大米 5kg 当季新米', 69.9, 12045, 'product/sack'],
    ['有机黄小米 2.5kg', 45, 3390, 'product/sack'],
    ['农家百花蜂蜜 500g', 78, 1520, 'product/jar'],
    ['紫糯米 1kg', 26.8, 655, 'product/sack'],
    ['玉米面条 4 袋', 32, 417, 'food/noodles'],
    ['甜米酒 900ml × 2 瓶', 35, 0, 'product/bottle'],
    ['冷榨山茶油 1L', 139, 702, 'product/bottle'],
    ['香菇木耳干货礼包', 118, 310, 'product/box'],
    ['农家剁椒酱 280g', 16.5, 2764, 'product/jar'],
    ['石磨豆瓣酱 500g', 19.9, 1108, 'product/jar'],
  ],
  知新文创: [
    ['公交卡卡套 1 路车联名款', 12.5, 3021, 'product/ticket'],
    ['老公交车合金模型 1:64', 89, 640, 'city/street'],
    ['《山水之间》风物志 精装画册', 98, 215, 'product/books'],
    ['小学生课外书 全 8 册 注音版', 108, 4120, 'product/books'],
    ['书法练习字帖 行楷', 19.9, 2877, 'product/books'],
    ['图书馆联名帆布包', 49, 1203, 'product/bag'],
    ['二十四节气手账本', 36, 988, 'product/books'],
    ['读书月纪念书签 会员免费领', 0, 5600, 'product/ticket'],
    ['家乡味道菜谱书 扫码看视频', 42, 176, 'product/books'],
  ],
  花间集: [
    ['鲜花包月 每周一束', 99, 5230, 'product/bouquet'],
    ['向日葵花束 次日达', 68, 810, 'product/bouquet'],
    ['绿萝盆栽 配陶盆', 25.8, 1934, 'product/plant'],
    ['多肉植物组合 12 盆', 39, 2766, 'product/plant'],
    ['桂花香薰蜡烛', 45, 402, 'product/jar'],
    ['花种子 四季易活 10 包', 9.9, 7311, 'product/sack'],
    ['蝴蝶兰盆花 双株', 128, 269, 'product/plant'],
  ],
  家和生活馆: [
    ['家用全棉四件套 1.8 米床', 199, 1322, 'product/pillow'],
    ['纯棉毛巾 家庭装 8 条', 59.9, 6120, 'product/towels'],
    ['家用不粘炒锅 32cm', 129, 2211, 'product/pan'],
    ['护眼台灯 书桌学习灯', 119, 988, 'product/lamp'],
    ['不锈钢保温杯 500ml', 79, 3456, 'product/thermos'],
    ['全自动晴雨伞', 45, 2790, 'product/umbrella'],
    ['靠背餐椅', 169, 240, 'product/chair'],
    ['陶瓷马克杯', 29.9, 1780, 'product/mug'],
    ['棉麻抱枕', 33, 519, 'product/pillow'],
    ['荞麦枕 颈椎枕', 66, 1466, 'product/pillow'],
  ],
  数码优选: [
    ['无线降噪耳机', 259, 1877, 'product/headphones'],
    ['智能运动手表', 499, 702, 'product/watch'],
    ['5G 手机 8GB+256GB', 1999, 356, 'product/phone'],
    ['长辈手机 大字大音量', 199, 1290, 'product/phone'],
    ['公交地铁通用 NFC 手环', 149, 833, 'product/watch'],
    ['螺丝刀套装 <10cm 迷你款>', 24.9, 615, 'product/box'],
  ],
  轻行服饰: [
    ['缓震跑步鞋', 239, 890, 'product/shoe'],
    ['纯棉短袖 T 恤', 59, 4410, 'product/shirt'],
    ['通勤手提包', 189, 377, 'product/bag'],
    ['儿童防滑运动鞋', 99, 1604, 'product/shoe'],
    ['速干衣 男女同款', 79, 1122, 'product/shirt'],
  ],
  小满母婴: [
    ['山茶花护手霜 3 支', 29.9, 2045, 'product/cream'],
    ['大米精华洗面奶 120g', 49, 731, 'product/cream'],
    ['毛绒小熊 安抚玩偶', 69, 1550, 'product/bear'],
    ['婴儿纱布浴巾', 55, 980, 'product/towels'],
    ['儿童保温水壶', 88, 1217, 'product/thermos'],
  ],
  鲜到家: [
    ['高山脐橙 5kg', 49.9, 15230, 'food/fruit'],
    ['手工水饺 三鲜馅 1kg', 39.9, 2040, 'food/dumplings'],
    ['生态草鱼 净重 1.5kg', 46, 688, 'food/fish'],
    ['有机蔬菜箱 8 种', 88, 1325, 'food/greens'],
    ['草莓奶油蛋糕 6 寸', 118, 904, 'food/cake'],
    ['牛油火锅底料 400g', 22.8, 3671, 'food/hotpot'],
    ['老面鲜肉包 20 只', 36, 1888, 'food/buns'],
    ['冷萃咖啡液 14 颗', 79, 2502, 'food/coffee'],
    ['烧烤食材家庭套餐 40 串', 108, 455, 'food/skewers'],
    ['时令水果盲盒', undefined, 0, 'food/fruit'],
  ],
}

/** Offers that aren't delivered, such as set meals and tickets, by the name of the shop. */
const IN_STORE_GOODS: Record<string, GoodsRow[]> = {
  老城根火锅: [
    ['鸳鸯锅四人套餐', 268, 1920, 'food/hotpot'],
    ['工作日双人午餐', 98, 3104, 'food/hotpot'],
    ['鲜切牛肉加购券', 29.9, 876, 'food/skewers'],
  ],
  沈家米线: [
    ['招牌牛肉米线', 18.8, 8230, 'food/noodles'],
    ['米线 + 卤蛋 + 豆浆 早餐券', 15, 4512, 'food/noodles'],
    ['单人牛肉面套餐', 22, 3399, 'food/noodles'],
  ],
  茗香茶楼: [
    ['下午茶双人套餐', 88, 1204, 'food/tea'],
    ['茶艺体验课 90 分钟', 128, 166, 'food/tea'],
    ['功夫茶四人包间 3 小时 含时令点心与花生瓜子 节假日通用 需提前一天预约', 198, 351, 'food/tea'],
  ],
  花田咖啡: [
    ['大杯拿铁兑换券', 16.9, 6120, 'food/coffee'],
    ['插花体验课 含花材', 168, 92, 'product/bouquet'],
    ['生日花束 到店自取', 99, 407, 'product/bouquet'],
    ['提拉米苏 + 美式', 36, 1288, 'food/cake'],
  ],
  新知书店: [
    ['书店 50 元代金券', 45, 2077, 'product/ticket'],
    ['亲子绘本故事会', 39, 318, 'product/books'],
    ['自习位全天票 含热茶一杯', 25, 1660, 'product/books'],
  ],
  公交服务网点: [
    ['公交卡充值 100 元 营业厅办理', 100, 9904, 'product/ticket'],
    ['公交月票卡工本费', 15, 2210, 'product/ticket'],
    ['公交博物馆亲子票', 0, 1311, 'city/street'],
  ],
  安心家政: [
    ['家庭保洁 3 小时', 119, 2844, 'product/towels'],
    ['家电清洗 挂机空调', 79, 1975, 'product/box'],
    ['家庭收纳整理 半天', 299, 141, 'product/box'],
    ['擦玻璃 按户计价', undefined, 63, 'product/towels'],
  ],
  小米粒亲子乐园: [
    ['单次票 一大一小', 58, 3320, 'product/bear'],
    ['陶艺手工课', 88, 407, 'product/mug'],
    ['周末小厨师 烤蛋糕', 108, 266, 'food/cake'],
  ],
  山水旅行: [
    ['云雾山景区成人票', 80, 5016, 'landscape/lake'],
    ['古镇夜游船票', 60, 2733, 'landscape/village'],
    ['花海梯田观光车', 30, 1948, 'landscape/terraces'],
    ['采茶一日游 含午餐', 158, 389, 'landscape/tea'],
    ['海岛灯塔半日游', 128, 205, 'landscape/sea'],
    ['森林露营营位 含帐篷', 218, 177, 'landscape/forest'],
  ],
  街坊小馆: [
    ['清蒸鱼双人餐', 108, 920, 'food/fish'],
    ['手工水饺 任选 30 只', 33, 2418, 'food/dumplings'],
    ['家常菜四人餐', 148, 1653, 'food/greens'],
    ['早茶点心拼盘', 46, 2090, 'food/buns'],
    ['烤串畅吃 60 串', 129, 714, 'food/skewers'],
    ['招牌煲仔饭', 26, 3977, 'food/rice'],
    ['鲜榨果汁第二杯半价', 18, 1422, 'food/fruit'],
  ],
  身边服务: [
    ['精致洗车 五座', 35, 4208, 'product/towels'],
    ['剪发 + 造型', 48, 3310, 'product/cream'],
    ['全家福摄影 5 张精修', 199, 288, 'product/ticket'],
    ['羽毛球场 1 小时', 40, 1876, 'product/shoe'],
    ['宠物洗护 小型犬', 68, 905, 'product/bear'],
    ['眼镜验光配镜 立减券', 9.9, 512, 'product/ticket'],
  ],
}

/** A variant of a product: what is added to its name, and the factor for its price. */
type Variant = [nameSuffix: string, priceFactor: number]
/**
 * Keeps the price of the row (factor 1). It must stay first in `VARIANTS`, because sales are
 * divided by the square of the position, and only the first position keeps the full number.
 * In-store offers have just this variant, so each of their rows gives one product.
 */
const STANDARD_VARIANT: Variant = ['', 1]

/** Variants of each online product. There are many, so that the market has more than a thousand products. */
const VARIANTS: Variant[] = [
  STANDARD_VARIANT,
  [' · 2 件装', 1.9],
  [' · 3 件装', 2.8],
  [' · 5 件装', 4.5],
  [' · 10 件团购', 8.5],
  [' · 产地直发', 0.95],
  [' · 同城急送', 1.05],
  [' · 临期特惠', 0.6],
  [' · 老客专享', 0.9],
  [' · 节日限定', 1.1],
  [' · 尝鲜小份', 0.4],
  [' · 加赠礼袋', 1.08],
  [' · 满减专区', 0.98],
  [' · 第二件半价', 1.5],
  [' · 企业采购', 8],
]

/**
 * Turns the rows of all shops into products, one for each pair of row and variant. The 69 online
 * rows with 15 variants give 1,035 products, and the 45 in-store rows with one variant give 45.
 * `goodsOperateType` is 1 for products that are delivered and 0 for the other offers, and it also
 * selects the range of ids.
 */
function createGoods(
  shops: Record<string, GoodsRow[]>,
  goodsOperateType: 0 | 1,
  variants: Variant[],
) {
  // Prices are rounded to a tenth of a yuan: 39.9 with factor 1.9 is 75.81, which becomes 75.8.
  // Because of `price &&`, an undefined price stays undefined instead of becoming `NaN`, and 0
  // stays 0. Sales fall with the square of the variant's position: 3206 gives 3206, 801 and 356
  // for the first three variants, which spreads the variants of a product over the sorted list.
  const products = Object.entries(shops).flatMap(([merchantName, rows], shopIndex) =>
    rows.flatMap(([name, price, saleCount, cover]) =>
      variants.map(([nameSuffix, priceFactor], variantIndex) => ({
        merchantId: 500 + shopIndex,
        merchantName,
        goodsName: name + nameSuffix,
        goodsOperateType,
        actualPrice: price && Math.round(price * priceFactor * 10) / 10,
        saleTotal: Math.floor(saleCount / (variantIndex + 1) ** 2),
        cover,
      })),
    ),
  )
  // Ids need the position in the whole list, so they are assigned in a second pass, after shops,
  // rows and variants have been flattened into one array. `cover` is taken out here because it
  // only serves to create the images and isn't a field of the finished product.
  return products.map(({ cover, ...product }, index) => {
    // Online products count from 10,000 (2 - 1 = 1) and in-store offers from 20,000 (2 - 0 = 2).
    // The ranges stay apart as long as there are at most 10,000 online products. The tables above
    // give 10000 to 11034 and 20000 to 20044.
    const id = (2 - goodsOperateType) * 10_000 + index
    // The index decides which irregular cases a product has. At index 2, 7, 12 and so on, it has
    // an unusual serial number, such as `A&B 10002#2/6+1`. At index 1, 7, 13 and so on, it has no
    // `mainPicSmall`, because spreading `false` adds no field, so users of the list must cope with
    // a missing small image. Index 7 has both.
    return {
      id,
      // Some serial numbers contain characters that must be encoded in URLs.
      goodsSn: index % 5 === 2 ? `A&B ${id}#2/6+1` : `SN${id}`,
      ...product,
      mainPic: imageUrl(cover, id, 800, 800),
      ...(index % 6 !== 1 && { mainPicSmall: imageUrl(cover, id, 240, 240) }),
    }
  })
}

/** All products on the market, most popular first. */
export const goods = [
  ...createGoods(ONLINE_GOODS, 1, VARIANTS),
  ...createGoods(IN_STORE_GOODS, 0, [STANDARD_VARIANT]),
].sort((a, b) => b.saleTotal - a.saleTotal)
