import { createRandom } from '../random.ts'
import { oncePerEdition } from './oncePerEdition.ts'

/** Names that replace the placeholders in stories. `{road}` is replaced with one of the names in `road`. */
const NAMES = {
  road: `人民路 建设路 解放路 滨江路 文化路 学府路 迎宾大道 新华街 湖滨路 青年路 朝阳街 桂花路 望江路 长宁街
    和平路 菜园街`,
  town: `青石镇 柳溪镇 白沙镇 云门镇 沙河镇 桃源镇 石桥镇 渔沟镇 大田镇 松林镇 清泉镇 竹坪镇 枫树镇 长岭镇`,
  village: `上塘村 下湾村 石塘村 梅家村 水口村 高坪村 樟树村 茶亭村 双龙村 杨柳村 桥头村 金竹村 岭脚村 溪口村`,
  community: `阳光社区 锦绣社区 东湖社区 金桂社区 翠竹社区 南苑社区 北桥社区 城西社区 福安社区 望江社区 河畔社区`,
  park: `滨江公园 东湖公园 南山公园 人民公园 湿地公园 河滨公园 中心公园 月亮湾公园`,
  school: `实验小学 第二小学 城东小学 育才中学 第三中学 滨河小学 城北小学`,
  hospital: `人民医院 中医院 妇幼保健院 第二医院 康复医院`,
  person: `王阿姨 李女士 陈先生 张大姐 刘师傅 赵女士 黄先生 周大哥 吴阿姨 徐师傅 孙女士 马先生 朱大姐 胡师傅`,
  elder: `王奶奶 李爷爷 陈奶奶 张爷爷 刘奶奶 周爷爷 吴奶奶 郑爷爷`,
  name: `周敏 陈志强 林晓芳 黄建国 王雪 李海涛 何静 张卫东 刘洋 徐佳 孙立 马丽娟 朱文 胡勇 郭燕 罗平 高远 梁倩
    宋涛 谢颖 韩磊 唐慧 冯杰 董梅`,
  man: `赵国强 沈建军 郑海生 许志明 吕大勇 蒋春林 贺东升 潘长河 邹永福 丁学文`,
  woman: `苏晓棠 叶秋月 范玉珍 秦晓燕 姚春花 江文静 曾美玲 薛红梅 顾佳怡 邱丽萍`,
}

/** Maximum number of names that an edition uses for a placeholder. */
const MAX_NAMES_PER_PLACEHOLDER = 10

/** Returns the names of places and people that an edition uses, by placeholder, such as `road`. */
export const localNamesOf = oncePerEdition(({ siteId, region }): Record<string, string[]> => {
  const entries = Object.entries(NAMES).map(([placeholder, text]) => {
    const names = text.split(/\s+/)
    const start = createRandom(`${siteId}/${placeholder}`).between(0, names.length)
    const rotated = [...names.slice(start), ...names.slice(0, start)]
    return [placeholder, rotated.slice(0, MAX_NAMES_PER_PLACEHOLDER)]
  })
  return {
    ...Object.fromEntries(entries),
    place: [region],
    unit: [region.endsWith('县') ? '县' : '市'],
  }
})
