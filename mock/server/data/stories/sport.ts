/*
 * Contains templates for races, village football, sports grounds and athletes. Numbers and events
 * are drawn per story, while `{park}`, `{road}` and the names of people come from the edition.
 * Since draws with different names don't know of each other, the limits of the ranges alone keep
 * scores and ages believable.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * In the football final, `{a}` from `3-5` is always above `{b}` from `0-2`, as the text says that
 * the first team won; overlapping ranges could report a draw or a defeat as a victory. The veteran
 * is at least 70 and has trained for at most 40 years, so the earliest possible start is at 30.
 * Each `{event}` is a women's event because the athlete is `{woman}`, and `{prize}` follows it
 * without a space or a verb.
 */
export const sport: Subject = {
  stories: [
    {
      title: '{place}{race}{when}开跑，{n}名选手从{park}出发',
      lead: '{place}{race}{when}上午八点鸣枪，{n}名选手将从{park}出发，途经{road}、{road2}。',
      body: ['比赛当天部分路段分时封闭，沿途设 {m} 个补给点。市民可以在赛道两侧加油，请勿横穿。'],
      cover: 'town/stadium',
      placeholderValues: {
        race: '半程马拉松|十公里公路赛|环城接力赛|亲子健康跑',
        when: '本周日|下周日|元旦',
        n: '2000-18000',
        m: '8-16',
      },
    },
    {
      title: '{a}比{b}！{town}队在村超决赛中{how}',
      lead: '昨晚的{place}村超决赛坐满了人，{town}队以{a}比{b}战胜对手，{how}。',
      body: [
        '队里有厨师、快递员，也有中学老师。队长{man}赛前还在店里切菜：“踢完回去接着干活。”',
        '看台上锣鼓不停，奖品是一头羊和两百斤大米。',
      ],
      cover: 'town/stadium',
      placeholderValues: { a: '3-5', b: '0-2', how: '首次捧杯|卫冕成功|逆转夺冠|笑到最后' },
    },
    {
      title: '{place}新增{n}处{what}，离你家最近的在哪',
      lead: '{place}今年新建、改造{n}处{what}，全部免费或低收费开放，家门口就能动起来。',
      body: ['场地开放到晚上九点半，灯光和音量都装了定时开关，不影响周边居民休息。'],
      cover: 'town/stadium',
      placeholderValues: { n: '12-68', what: '足球场|篮球场|健身步道|乒乓球长廊|儿童滑板场' },
    },
    {
      title: '{age}岁{elder}{what}，一坚持就是{n}年',
      lead: '每天清晨，{park}里都能看到{elder}的身影。老人今年{age}岁，{what}已有{n}年。',
      body: ['“不图快，图个舒坦。”跟着一起练的街坊，从三个人变成了六十多人。'],
      cover: 'portrait/elder',
      placeholderValues: { age: '70-84', what: '打太极|慢跑|冬泳|踢毽子|练剑', n: '16-40' },
    },
    {
      title: '{place}小将{woman}夺得{event}{prize}',
      lead: '在刚刚结束的青少年锦标赛上，{place}选手{woman}夺得{event}{prize}，成绩比个人最好纪录提高不少。',
      body: [
        '{woman}八岁进入{place}少体校，每天训练四小时。教练说，她最大的优点是“输了不哭，赢了不飘”。',
      ],
      cover: 'town/stadium',
      placeholderValues: {
        event: '女子跳远|女子四百米|女子标枪|女子三级跳远|女子八百米|女子铅球',
        prize: '金牌|银牌|冠军',
      },
    },
    {
      title: '体育场馆{when}免费开放，{n}个场次今起预约',
      lead: '{place}体育中心{when}向市民免费开放，{n}个场次今起在客户端预约。',
      body: ['每人每周可预约两次，爽约三次将暂停一个月。羽毛球馆最热门，建议错峰。'],
      cover: 'town/stadium',
      placeholderValues: { when: '每周三|工作日上午|晚八点后|法定节假日', n: '120-860' },
      tally: '福利',
    },
    {
      title: '骑行{place}：{n}公里绿道串起{m}座公园',
      lead: '{place}环城绿道全线贯通，{n}公里骑行道串起{m}座公园，起点设在{park}。',
      body: ['沿途有 {k} 个驿站，可以打气、接水、借工具。新手建议从河边的平路骑起。'],
      cover: 'landscape/lake',
      placeholderValues: { n: '36-128', m: '5-14', k: '8-22' },
    },
  ],
  quotes: [
    '“出一身汗，什么烦心事都没了。”{person}擦着汗说。',
    '天色暗下来，球场的灯亮了，孩子们又开始了一局。',
  ],
  closings: ['运动前请做好热身，量力而行。', '更多赛事报名信息，请留意客户端“体育”频道。'],
}
