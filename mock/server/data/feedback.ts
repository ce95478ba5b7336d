/*
 * Derives a user's sample feedback from a fixed list of messages and replies. The account decides
 * how many entries there are, with all, two or none as the choices. Ids, dates and images depend
 * on the position in that list, so reordering the samples changes them.
 */
import { createRandom } from '../random.ts'
import { times } from '../times.ts'
import { hashId, minutesAgo, imageUrl } from './common.ts'
import { pickByAccount } from './users.ts'
import { oncePerUser } from './oncePerEdition.ts'

export interface Feedback {
  id: string
  content: string
  /** 1: suggestion, 2: complaint about personal data. */
  type: number
  /** 1 if there is a reply. */
  replyStatus: 0 | 1
  /**
   * Each position goes back 11 more days, plus 2 to 10 days: index 0 is 2 to 10 days ago, index 1
   * is 13 to 21. These ranges don't overlap, which keeps the list newest first without sorting.
   */
  createtime: string
  /**
   * One image for each cover. The sample at index 0 names two, so its images have the keys
   * `feedback00` and `feedback01`.
   */
  attachList: { path: string }[]
  replyContent: string
}

/**
 * Feedback with the editors' reply. `covers` are the subjects of the attached images, separated by
 * spaces.
 */
const SAMPLES: [content: string, reply?: string, covers?: string][] = [
  [
    '希望文章页的字号能记住，每次打开都要重新调大，爸妈用着不方便。另外夜间看的时候背景有点刺眼。',
    '您好，字号设置将在下个版本记住您的选择，深色模式也在开发中。感谢您的建议！',
    'city/street town/school',
  ],
  ['注销账号的入口在哪里？'],
  [
    '人民路那篇报道的配图好像是建设路，公交站牌都能看清楚。附上我早上拍的照片，供小编参考。',
    '感谢指正！配图已经更换，编辑部为您的细心点赞。',
    'city/street city/metro city/site',
  ],
  ['公交实时查询里 12 路总是显示“暂无车辆”，其实车一直在跑。', '已联系公交公司，数据已恢复。'],
  ['语音播报能不能加方言？奶奶听不太懂普通话，很想自己听新闻。'],
  ['早上八点的推送太密了，能不能合并成一条？', '您可以在“更多设置”里关闭推送，合并推送正在测试。'],
  [
    '评论发出去以后一直显示审核中，已经两天了。我只是说了一句食堂的豆腐好吃。',
    '您的评论已通过审核，让您久等了。豆腐确实好吃。',
    'food/greens',
  ],
  ['电子报翻到第三版会闪一下回到头版，手机是用了五年的旧机型。'],
  ['直播回放能不能倍速？两小时的市民议事厅想用一小时看完。', '已列入计划，预计下个月上线。'],
  ['图书馆座位预约成功了，但到馆扫码说没有记录，白跑一趟。', '已核实为系统延迟，并向馆方反馈。'],
  ['搜索“停车”出来的都是三年前的新闻，希望按时间排。'],
  ['积分商城的保温杯兑换后半个月没发货。', '快递已于昨日寄出，请留意短信。', 'product/cup'],
  [
    '我家门口的路灯坏了一周，在客户端报了以后当晚就修好了，特地来说声谢谢！',
    '为您转达给市政的师傅们了，祝您生活愉快！',
    'city/river',
  ],
  ['专题页的图片在流量下加载很慢，能不能先出一张小图？'],
  ['建议把天气放到首页最上面，出门前看一眼就够了。', '首页改版时会考虑您的建议。'],
  ['视频放到一半来电话，接完回来要从头看。', '新版本已支持续播，请更新后再试。'],
  ['换了手机号以后收不到验证码，客服电话也一直占线。', '已为您处理，请重新获取验证码。'],
  ['能不能出一个长辈版？字大一点，按钮少一点，不要弹窗。'],
  ['小区停水通知发得太晚了，早上起来才看到。', '我们已与水务公司约定提前 24 小时发布。'],
  ['收藏的文章多了以后不好找，希望可以分类。'],
  [
    '乡村频道的摄影作品太美了，能不能提供原图下载？想洗出来挂在家里。',
    '请在文章下方留言联系作者，多数作者很乐意分享。',
    'landscape/terraces landscape/village',
  ],
  ['字幕和声音差了两秒，看直播的时候有点出戏。', '已调整推流设置，感谢反馈。'],
  ['第一次用，找了半天才找到怎么评论。图标可以再明显一点。'],
]

/** A day in minutes. */
const DAY = 24 * 60

/** Returns the feedback that a user sent to the editors, newest first. */
export const feedbackOf = oncePerUser((edition, userId): Feedback[] =>
  times(pickByAccount(userId, [SAMPLES.length, 2, 0]), (index) => {
    // None of the counts offered to `pickByAccount` exceeds `SAMPLES.length`, so there is a sample
    // for the index. With a higher count, this destructuring would throw.
    const [content, replyContent = '', covers = ''] = SAMPLES[index]!
    const id = hashId(`${edition.siteId}/${userId}/feedback/${index}`)
    return {
      id,
      content,
      replyContent,
      replyStatus: replyContent ? 1 : 0,
      type: /账号|手机号/.test(content) ? 2 : 1,
      createtime: minutesAgo((index * 11 + createRandom(id).between(2, 10)) * DAY),
      attachList: covers
        .split(' ')
        .filter(Boolean)
        .map((cover, imageIndex) => ({
          path: imageUrl(cover, `feedback${index}${imageIndex}`, 600, 800),
        })),
    }
  }),
)
