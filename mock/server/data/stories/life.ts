/*
 * Collects the templates for everyday local news: lifts, markets, canteens, bus lines, vouchers
 * and lost property. Title, lead and body of a story are separate strings that become one article,
 * and they stay consistent only because the renderer derives each choice from the seed and the
 * placeholder's name. In the lost property story, `{person}` thus refers to the same owner in the
 * title, the lead and both places in the body. The quotes and closings use nothing but local
 * names, such as `{community}` and `{unit}`, so that they can be rendered with any story of the
 * subject.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * Some ranges depend on the wording around them. The voucher story offers `{a}` to `{b}` yuan,
 * drawn separately from `10-20` and `80-300`; the gap between the ranges ensures that the lower
 * amount comes first. The month in the housing fund story is `2-12`, so the notice never names
 * January. A list's values must also fit each sentence that repeats them: the market's `{what}`
 * ends both the title and the lead. Mind the two separators: `|` divides possible values, but
 * `tally` uses commas, so `提醒,出行` is two tags.
 */
export const life: Subject = {
  stories: [
    {
      title: '{community}{n}部电梯装好了，八旬老人重新下楼散步',
      lead: '{community}今年加装的{n}部电梯全部投入使用，住在六楼的{elder}时隔两年又能每天下楼散步。',
      body: [
        '装电梯最难的是意见统一。社区把每家每户的顾虑写在一张表上，开了 {times} 次协商会，才有了现在的方案。',
        '按照分摊办法，一楼不出钱，六楼出得最多，后续维护由业主共同承担。',
      ],
      cover: 'portrait/elder',
      placeholderValues: { n: '3-26', times: '6-17' },
    },
    {
      title: '{road}农贸市场改造归来，{what}',
      lead: '停业{n}天后，{road}农贸市场重新开门迎客。改造后的市场地面防滑、通道加宽，{what}。',
      body: [
        '“最直接的感受是不湿脚了。”{person}拎着刚买的青菜说。市场还设了复检台，买到的菜可以当场称重、检测。',
      ],
      cover: 'town/market',
      placeholderValues: {
        n: '42-96',
        what: '摊位价格一屏可查|老摊主都回来了|二楼多了社区食堂|早市提前到五点半|停车前两小时免费',
      },
    },
    {
      title: '社区食堂添新菜：{dish}{price}元，{who}再打八折',
      lead: '{community}食堂本周更新菜单，{dish}套餐{price}元，{who}凭证件再打八折。',
      body: [
        '食堂每天供应三餐，中午来吃饭的超过 {people} 人。行动不便的老人，志愿者会把饭送到家。',
      ],
      cover: 'food/rice',
      placeholderValues: {
        dish: '一荤两素|清蒸鱼|番茄牛腩|荷叶排骨|香菇滑鸡',
        price: '10-18',
        who: '七十岁以上老人|环卫工人|公交司机|志愿者',
        people: '120-460',
      },
    },
    {
      title: '{community}新增{n}个{thing}，装在哪儿由居民定',
      lead: '{community}近日新增{n}个{thing}。和以往不同，这一次装在哪儿由居民投票决定。',
      body: ['投票持续一周，{rate}% 的住户参与。结果张贴在每个单元门口，三天内没有异议才动工。'],
      cover: 'city/street',
      placeholderValues: {
        n: '12-90',
        thing: '电动车充电桩|停车位|休息座椅|晾衣架|直饮水点|快递柜',
        rate: '71-94',
      },
    },
    {
      title: '公积金{what}，{n}月起执行',
      lead: '{place}住房公积金管理中心发布通知，{what}，自{n}月 1 日起执行。',
      body: [
        '已经提交但尚未审批的申请，可以按照新标准重新计算。市民可登录客户端查询自己的可贷额度。',
      ],
      cover: 'city/river',
      placeholderValues: {
        what: '贷款额度上调|可以按月付房租|支持提取付首付|异地缴存互认范围扩大|多孩家庭额度再提高',
        n: '2-12',
      },
    },
    {
      title: '{thing}坏了谁来修？{community}“{who}”上门半小时搞定',
      lead: '{thing}出了问题，居民在群里说一声，{community}的“{who}”半小时内就能上门。服务开办以来已维修{n}次。',
      body: [
        '队员都是住在附近的手艺人，{man}就是其中之一，退休前当了三十年电工。“邻居客气，总要留我喝杯茶。”',
      ],
      cover: 'portrait/man',
      placeholderValues: {
        thing: '水龙头|门锁|电灯|马桶|纱窗',
        who: '小修队|红马甲|老师傅工作室|邻里帮帮团',
        n: '160-980',
      },
    },
    {
      title: '{unit}图书馆{what}，首月来了{n}人次',
      lead: '{unit}图书馆{what}满一个月，共接待读者{n}人次，自习区几乎天天坐满。',
      body: [
        '“家里有孩子，在这里能安静看两个小时书。”{person}是常客。馆里还为晚归的读者延长了门口路灯的照明时间。',
      ],
      cover: 'product/books',
      placeholderValues: {
        what: '延时开放到晚十点|开出夜间自习室|设立亲子阅读区|试行免押金借书',
        n: '9600-38000',
      },
    },
    {
      title: '{place}{n}条公交线路{when}调整，途经{road}的乘客请留意',
      lead: '{place}公交公司发布通告，{when}起调整{n}条线路的走向和发车间隔，途经{road}、{road2}的乘客请提前安排行程。',
      body: [
        '调整后，早晚高峰发车间隔缩短到 {minutes} 分钟。新站牌已经更换完毕，客户端“公交实时查询”同步更新。',
      ],
      cover: 'city/street',
      placeholderValues: { n: '4-16', when: '下周一|本周六|下月 1 日', minutes: '5-12' },
      tally: '提醒,出行',
    },
    {
      title: '消费券{when}开抢，{shop}都能用',
      lead: '{place}新一轮消费券{when}上午十点在客户端发放，面额 {a} 元至 {b} 元，{shop}均可使用。',
      body: ['本轮消费券共 {n} 份，每人每类限领一张，领取后七天内有效，过期自动收回再投放。'],
      cover: 'product/ticket',
      placeholderValues: {
        when: '明早|本周五|周六|下周一',
        shop: '商场超市|餐饮门店|家电卖场|书店影院|加油站',
        a: '10-20',
        b: '80-300',
        n: '20000-90000',
      },
      tally: '福利',
    },
    {
      title: '{person}丢失的{thing}找到了，捡到的人只留下一句话',
      lead: '在{road}丢失{thing}的{person}没想到，{n}小时后东西就送回了家门口，捡到的人没留姓名，只说“换谁都会这么做”。',
      body: [
        '沿路的店主帮着看监控、问路人，一个接一个地传话，才把东西送到主人手里。“{place}人就是这样。”{person}说。',
      ],
      cover: 'city/street',
      placeholderValues: { n: '2-20', thing: '助听器|钱包|录取通知书|老照片|二胡|病历袋' },
    },
    {
      title: '燃气、供水、电力：{community}一张单子看明白',
      shortTitle: '{community}水电气“一单清”',
      lead: '{community}把水、电、气的维修电话和缴费方式印在一张单子上，贴进了{n}户居民家里。',
      body: ['单子背面是停水停电通知的查询办法，字号特意放大了一倍，方便老年人看。'],
      cover: 'product/lamp',
      placeholderValues: { n: '640-3900' },
    },
  ],
  quotes: [
    '“事情不大，但办到了我们心里。”{person}说，街坊们见面常聊起这件事。',
    '社区工作人员{name}的本子上记着每一户的情况：谁家有老人独居，谁家孩子要接送，翻得卷了边。',
    '采访时正赶上傍晚，{community}的广场上有人下棋、有人带娃，灯一盏接一盏亮起来。',
  ],
  closings: [
    '如果你身边也有想反映的问题，可以在客户端留言，记者会继续跟进。',
    '据了解，类似的做法今年将在全{unit}推广。',
  ],
}
