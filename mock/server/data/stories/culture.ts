/*
 * Provides texts on heritage, outings, shows and local customs as unfilled templates. A story
 * mixes fixed sentences with gaps, so one entry can yield many different articles, and `quotes`
 * and `closings` hold sentences general enough to stand beside different stories. Two stories also
 * carry a `tally`, a short word such as 攻略; the others leave the field out, so code that reads
 * this data has to cope with its absence.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * In the story of the craftsman, `age` and `n` have to fit together even if they are drawn
 * separately: 68 years of age with 60 years of work means that he began at 8, so the lowest age
 * must stay above the highest `n`. In the story on footpaths, `what` ends the headline but stands
 * in the middle of the lead, which is why its alternatives are bare clauses without punctuation at
 * the end. The headline that begins with 征集 has HTML bold markup around that word, so the tags are
 * part of the string for code that shows, searches or compares headlines.
 */
export const culture: Subject = {
  stories: [
    {
      title: '{n}年老街亮灯，{place}夜色又多一处好去处',
      lead: '修缮一新的{town}老街昨晚亮灯。这条有{n}年历史的石板路上，{m}家老字号重新挂起招牌。',
      body: [
        '修缮坚持“能修不换”，拆下来的旧瓦一片片编号，再放回原处。木匠{man}带着徒弟干了整整一年。',
      ],
      cover: 'landscape/village',
      placeholderValues: { n: '120-480', m: '16-62' },
    },
    {
      title: '{thing}上新：{n}件藏品首次公开展出',
      lead: '{place}{thing}新展开幕，{n}件藏品首次与观众见面，免费开放至下月底。',
      body: [
        '展厅里最受欢迎的是一封百年前的家书，许多观众在它面前站了很久。周末有三场免费讲解，可在客户端预约。',
      ],
      cover: 'city/hall',
      placeholderValues: { thing: '博物馆|美术馆|非遗馆|档案馆', n: '46-320' },
    },
    {
      title: '周末去哪儿？{place}这{n}条步道，{what}',
      lead: '天气转好，正适合出门走走。记者实地走了{place}{n}条步道，{what}，最短的一条只要四十分钟。',
      body: [
        '推荐从{park}出发，沿河走到{town}，中途有三处观景台和两个补水点。请把垃圾带下山，不要下河戏水。',
      ],
      cover: 'landscape/forest',
      placeholderValues: { n: '5-12', what: '带娃也能走|公交直达入口|看得见整座城|一路有茶喝' },
      tally: '攻略',
    },
    {
      title: '{age}岁{man}和他的{craft}：一辈子只做一件事',
      lead: '{age}岁的{man}每天六点起床，烧水、磨刀、开工。{craft}这门手艺，他一做就是{n}年。',
      body: [
        '年轻时他也想过改行，是一位老主顾的话留住了他：“你不做，就没人会了。”',
        '如今他收了 {pupils} 个徒弟，最小的是放学后来帮忙的中学生。',
      ],
      cover: 'portrait/elder',
      placeholderValues: {
        age: '68-86',
        craft: '竹编|木偶|油纸伞|蓝印花布|铜壶|剪纸|古琴|年画',
        n: '42-60',
        pupils: '3-11',
      },
    },
    {
      title: '{park}{flower}开了，最佳观赏期还有{n}天',
      lead: '{park}的{flower}进入盛花期，园方预计最佳观赏期还有{n}天，周末开放时间延长到晚八点。',
      body: ['公园提醒：赏花别摘花，停车场周末易满，建议乘坐公交前往。'],
      cover: 'landscape/lake',
      placeholderValues: { flower: '蜡梅|茶花|山茶|水仙|早樱|三角梅', n: '6-15' },
    },
    {
      title: '{n}场演出免费看，“{show}”送戏下乡走进{town}',
      lead: '“{show}”送戏下乡活动今晚走进{town}，未来一个月将在各乡镇演出{n}场，全部免费。',
      body: [
        '下午三点，台前就摆满了自带的板凳。{person}带着孙女坐在第一排：“我小时候就爱看这个。”',
      ],
      cover: 'town/stage',
      placeholderValues: { n: '18-66', show: '好戏连台|百戏进百村|乡音乡情|家门口的剧场' },
    },
    {
      title: '{place}话“{word}”是什么意思？老{place}人说了三个版本',
      lead: '本报征集方言故事，一句“{word}”引来{n}条留言，老{place}人给出了三个版本的解释。',
      body: ['语言学者{name}认为，它们其实同源。方言采集计划仍在进行，欢迎把录音发到客户端。'],
      cover: 'portrait/elder',
      placeholderValues: { word: '打平伙|摆龙门|做大水|歇昼|吃晏|灶头间', n: '260-1900' },
    },
    {
      title: '民宿{n}间房全满，{village}靠{what}火出圈',
      lead: '{village}的{n}间民宿周末全部订满，让这个小村火起来的是{what}。',
      body: [
        '民宿主{name}原来在外地做设计，回村后把老牛棚改成了茶室。“客人说，在这里睡得特别沉。”',
      ],
      cover: 'landscape/terraces',
      placeholderValues: {
        n: '26-140',
        what: '一片星空|一场云海|一家山顶书店|一顿柴火饭|一条古道',
      },
    },
    {
      title: '{place}景区{who}免票，预约方式看这里',
      lead: '即日起，{place}{n}家景区对{who}免收门票，需提前一天在客户端预约。',
      body: ['预约成功后凭证件直接入园，不用再换票。当天名额约满后系统会自动提示其他景区。'],
      cover: 'landscape/lake',
      placeholderValues: { n: '8-23', who: '本地居民|教师和学生|医护人员|退役军人|献血者' },
      tally: '福利',
    },
    {
      title: '一部在{place}拍的{film}定档，这些街角你认得吗',
      lead: '在{place}取景的{film}宣布定档，剧组在{road}、{park}等地拍摄了{n}天，{extras}名市民参与演出。',
      body: ['{person}演了一个卖豆腐的摊主，只有一句台词。“我在家练了一个礼拜。”'],
      cover: 'city/river',
      placeholderValues: {
        film: '纪录片|青春电影|年代剧|悬疑剧|动画片',
        n: '24-92',
        extras: '130-890',
      },
    },
    {
      title: '<b>征集</b>丨你记忆里的{place}，是哪一张老照片',
      lead: '本报与{unit}档案馆联合征集老照片，年代、题材不限，已收到市民来稿{n}张。',
      body: ['入选作品将在{park}举办露天展，每位入选者可获得一本影集。'],
      cover: 'city/street',
      placeholderValues: { n: '380-2600' },
    },
  ],
  quotes: [
    '“慢下来，才看得见这座城。”来自江城的游客{person}说。',
    '现场，几个孩子围着师傅问个不停，有的干脆坐到地上画了起来。',
  ],
  closings: [
    '想去看看的读者，可以在客户端“服务”频道查询路线和开放时间。',
    '如果你也有和{place}有关的故事，欢迎告诉我们。',
  ],
}
