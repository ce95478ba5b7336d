/*
 * Contains the templates for news on factories, shops, jobs and trade, with the same division into
 * stories, quotes and closings as the other subjects. Values that a story varies are listed beside
 * it, so a new alternative needs no change elsewhere, provided it reads well in each sentence with
 * that gap. For example, `when` in the job fair story follows 专场 in the headline and precedes 在 in
 * the lead, so it has to be a time that fits both places.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * Not all values are spans: `q` lists 三 and 两 as words, because the phrase 前…季度 is written with
 * Chinese numerals here. The `n` of the factory that runs without a stop ends at 24, since it
 * counts hours of a day. Covers have the form `kind/subject`, which `videoNameOf` in
 * `sampleMedia.ts` splits at the slash: `food/skewers` would give `skewers-upright` for a vertical
 * video but `noodles` for a horizontal one, and `town/factory`, whose kind has no entry there,
 * falls back to `street`. The quote with `{man}` goes on with 他 and mentions his wife, so that gap
 * needs a man's name.
 */
export const economy: Subject = {
  stories: [
    {
      title: '{place}造{thing}卖到{n}个国家，订单排到{when}',
      lead: '在{town}的工厂里，{thing}刚下线就装上了货车。今年以来，{place}造{thing}已销往{n}个国家和地区，订单排到了{when}。',
      body: [
        '企业负责人{name}带记者看了检测车间：每件产品出厂前要过 {steps} 道关。“别人比价格，我们比返修率。”',
        '为了赶订单，工厂新添了两条生产线，招工启事贴到了村口。',
      ],
      cover: 'town/factory',
      placeholderValues: {
        thing: '阀门|儿童推车|茶具|折叠椅|登山鞋|小家电|雨伞|自行车',
        n: '18-76',
        when: '明年春天|明年三月|今年年底|下个季度',
        steps: '12-36',
      },
    },
    {
      title: '{place}新登记{who}{n}户，同比增长{rate}%',
      lead: '{place}市场监管部门发布数据，今年以来新登记{who}{n}户，同比增长{rate}%，其中服务业占六成以上。',
      body: ['开办时间压缩到半天，公章免费刻，首次办税有人带着走一遍。'],
      cover: 'city/street',
      placeholderValues: {
        who: '个体工商户|小微企业|网店|农民合作社',
        n: '1280-9900',
        rate: '6-24',
      },
    },
    {
      title: '{road}夜市{what}，摊主{person}一晚卖出{n}份',
      lead: '{road}夜市{what}，客流量比平时多了三成。摊主{person}昨晚卖出{n}份{dish}，收摊时嗓子都哑了。',
      body: ['夜市实行统一编号、统一垃圾清运，每晚十点半准时熄灯收摊，附近居民的投诉少了一大半。'],
      cover: 'food/skewers',
      placeholderValues: {
        what: '升级后首个周末|新增两排摊位|办起啤酒节|请来街头乐队',
        n: '180-640',
        dish: '烤串|炒粉|凉皮|糖水|锅贴',
      },
    },
    {
      title: '快递进村最后一公里：{village}日均收发{n}件',
      lead: '自从有了村级快递点，{village}每天收发包裹{n}件，寄出去的多是{thing}。',
      body: ['“以前取个快递要骑车去镇上，现在走路五分钟。”{person}一边扫码一边说。'],
      cover: 'landscape/village',
      placeholderValues: { n: '90-720', thing: '笋干|蜂蜜|腊肉|鲜果|竹编|粉丝' },
    },
    {
      title: '{n}家企业摆摊招人，{who}专场{when}开场',
      lead: '{place}{who}专场招聘会{when}在{park}南门举行，{n}家企业提供岗位{m}个，平均月薪比去年提高一成。',
      body: ['现场设有简历门诊、法律咨询和技能测评，找不到合适岗位的，可以登记免费培训。'],
      cover: 'city/hall',
      placeholderValues: {
        n: '48-220',
        m: '1600-8800',
        who: '高校毕业生|返乡务工人员|退役军人|女性就业|技能人才',
        when: '本周六|周日上午|下周三|明天',
      },
      tally: '招聘',
    },
    {
      title: '老厂房变身{thing}，{n}家店开了门',
      lead: '停产多年的{town}老厂房重新热闹起来，改造后的{thing}已有{n}家店开门营业。',
      body: [
        '设计师保留了红砖墙和行车轨道，当年的车间主任{name}被请来当讲解员。“机器声没了，人声回来了。”',
      ],
      cover: 'town/factory',
      placeholderValues: { thing: '文创园|创客空间|艺术街区|运动中心|电商基地', n: '18-96' },
    },
    {
      title: '{place}前{q}季度成绩单：{what}增长{rate}%',
      lead: '{place}统计局发布前{q}季度经济运行情况，{what}同比增长{rate}%，增速比上半年有所加快。',
      body: [
        '分行业看，装备制造、食品加工和现代服务业表现较好；居民人均可支配收入继续跑赢物价涨幅。',
      ],
      cover: 'city/river',
      placeholderValues: {
        q: '三|两',
        what: '工业增加值|社会消费品零售总额|固定资产投资|进出口总额|服务业收入',
        rate: '5-14',
      },
    },
    {
      title: '给小店留一盏灯：{road}{n}家店铺免租{m}个月',
      lead: '为支持小店经营，{road}沿街{n}家店铺获得{m}个月的租金减免，惠及从业人员上千人。',
      body: ['修鞋匠{person}在这条街上干了二十六年：“街坊们都在，我也舍不得走。”'],
      cover: 'city/street',
      placeholderValues: { n: '36-180', m: '2-4' },
    },
    {
      title: '{n}小时不停机，探访{place}的“{kind}工厂”',
      lead: '没有流水线上的人潮，只有机械臂安静地转动。记者探访位于{town}的{kind}工厂，这里每{sec}秒就有一件产品下线。',
      body: ['车间里只有 {people} 名巡检员。转岗的工人经过培训，如今负责编程和维护，工资也涨了。'],
      cover: 'town/factory',
      placeholderValues: { n: '20-24', kind: '智能|黑灯|零碳|无人', sec: '6-48', people: '6-18' },
    },
    {
      title: '{place}{thing}开通首条{way}，{n}小时到{city}',
      lead: '{place}{thing}首条{way}今天开通，货物{n}小时即可到达{city}，物流成本降低约两成。',
      body: ['首班发出的货物以农产品和日用品为主，预计全年可运送 {tons} 万吨。'],
      cover: 'city/port',
      placeholderValues: {
        thing: '物流园|货运中心',
        way: '冷链专线|铁水联运线路|夜间直达线',
        n: '4-18',
        city: '江城|安澜|望川|东屿',
        tons: '12-80',
      },
    },
  ],
  quotes: [
    '“有活干、有钱挣，日子就有奔头。”工人{man}说，他已经把妻子孩子接到了{place}。',
    '{place}相关部门表示，将继续派专人联系企业，一个月至少上门一次。',
  ],
  closings: [
    '业内人士认为，随着配套逐步完善，{place}的产业优势还将进一步显现。',
    '记者离开时，又有一辆货车驶出大门。',
  ],
}
