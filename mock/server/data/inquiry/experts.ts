import { accounts } from '../../../accounts.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'

const TEAMS = 8

const NAMES =
  `周砚秋 林知远 何书勤 沈若谷 许明川 陆清和 顾长风 程亦舟 苏念安 韩以墨 唐景行 叶向晚 方圆 贺兰心
  温如玉 秦川 白芷 江晚舟 石磊 柳成荫 杜若 钟鸣 阮清 孟知秋 霍青山 简宁`.split(/\s+/)

const CAREERS = [
  '<p><b>市发展研究中心研究员</b>，长期从事县域经济研究，主持课题二十余项。</p>',
  '<p>高级农艺师，在乡镇一线工作<span style="color:#e02717">三十一年</span>，培育的青梅品种推广到五个县。</p>',
  '市职业技术学院教授，著有《老城更新十二讲》。',
  '<p style="position:fixed;top:0;left:0;font-size:80px">文旅策划人</p><script>document.title="hacked"</script><p>策划过四条乡村旅游线路。</p>',
  '',
]

/** Values of an expert's `status`. */
const OFF_DUTY = 1
const ON_DUTY = 2

/** The experts of the think tank. Each team has some of them. */
export const experts = NAMES.map((userName, index) => ({
  id: hashId(`expert/${userName}`),
  userName,
  coverPic:
    index % 11 === 10
      ? ''
      : imageUrl(`portrait/${['man', 'woman', 'elder'][index % 3]}`, index, 300, 400),
  career: CAREERS[index % CAREERS.length]!,
  teamType: (index % TEAMS) + 1,
  status: index === NAMES.length - 1 ? OFF_DUTY : ON_DUTY,
}))

const CLUES = [
  ['村里的老宅能不能改成民宿？', '院子有两百多平方米，想请专家看看值不值得投。'],
  ['青梅卖不上价，该不该自己做深加工', '今年产量翻了一番，收购价反而跌了三成。'],
  ['小区想建共享菜园，需要谁同意', '空地属于公共绿地，物业说不归他们管。'],
  ['返乡开书店，有没有扶持政策', '打算开在老街上，面积六十平方米。'],
]

/** Number of questions that each of the mock phone's users has asked the experts. */
const CLUE_COUNTS = [10, 1, 0]

/** Returns the questions that a user has asked the experts. The API calls them clues. */
export function cluesOf(userId: string) {
  const length = CLUE_COUNTS[accounts.findIndex(({ id }) => id === userId)] ?? 0
  return Array.from({ length }, (_, index) => {
    const [title, content] = CLUES[index % CLUES.length]!
    return {
      id: hashId(`${userId}/clue/${index}`),
      title,
      content,
      status: index % 4,
      createTime: minutesAgo((index + 1) * 2900),
    }
  })
}
