import { accounts } from '../../../accounts.ts'
import { idOf, minutesAgo, picture } from '../common.ts'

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

/** Whether they are on duty. */
const ON_DUTY = 2

/** The think tank: some of every team. */
export const experts = NAMES.map((userName, at) => ({
  id: idOf(`expert/${userName}`),
  userName,
  coverPic:
    at % 11 === 10 ? '' : picture(`portrait/${['man', 'woman', 'elder'][at % 3]}`, at, 300, 400),
  career: CAREERS[at % CAREERS.length]!,
  teamType: (at % TEAMS) + 1,
  status: at === NAMES.length - 1 ? 1 : ON_DUTY,
}))

const ASKED = [
  ['村里的老宅能不能改成民宿？', '院子有两百多平方米，想请专家看看值不值得投。'],
  ['青梅卖不上价，该不该自己做深加工', '今年产量翻了一番，收购价反而跌了三成。'],
  ['小区想建共享菜园，需要谁同意', '空地属于公共绿地，物业说不归他们管。'],
  ['返乡开书店，有没有扶持政策', '打算开在老街上，面积六十平方米。'],
]

/** How much each phone owner has asked the experts. */
const CLUES = [10, 1, 0]

/** What somebody asked them, in each of the four states. */
export function cluesOf(reader: string) {
  const length = CLUES[accounts.findIndex(({ id }) => id === reader)] ?? 0
  return Array.from({ length }, (_, at) => {
    const [title, content] = ASKED[at % ASKED.length]!
    return {
      id: idOf(`${reader}/clue/${at}`),
      title,
      content,
      status: at % 4,
      createTime: minutesAgo((at + 1) * 2900),
    }
  })
}
