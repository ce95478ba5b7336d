/*
 * Supplies the school and education stories as plain data: templates whose texts hold placeholders
 * in braces, plus paragraphs that can follow any of them. `createRenderer` fills a placeholder
 * from the story's own `placeholderValues` first, and otherwise from the local names of the
 * edition. Its random choice depends on the seed and the placeholder's name, so `{n}` in a title
 * and `{n}` in the lead agree as long as the whole story is rendered with one seed. A placeholder
 * found in neither place makes rendering throw.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * A value such as `3-14` is a range with both ends included: the renderer rounds down a number
 * between 3 and 15, so 14.6 gives 14. Two different amounts in one story need two names, as with
 * `{n}` schools and `{m}` places, because one name yields one value per story. The title that
 * starts with `Q&A｜` has a character that HTML must escape; `titleMarkup` turns its styled start
 * into `<em>Q&amp;A</em>｜`, escaping first so that its own tags stay intact.
 */
export const education: Subject = {
  stories: [
    {
      title: '{place}{school}课后服务延到{time}，{n}门课随便选',
      lead: '从本周起，{place}{school}课后服务延长到{time}，开设{n}门兴趣课，家长可以在客户端选课。',
      body: [
        '最抢手的是{class}课，三分钟就满额。学校表示，没选上的学生下学期优先。',
        '“下班再来接，刚刚好。”家长{person}说。',
      ],
      cover: 'town/school',
      placeholderValues: {
        time: '晚六点|晚六点半|晚上七点',
        n: '26-88',
        class: '机器人|羽毛球|烘焙|篮球|无人机|陶艺',
      },
    },
    {
      title: '{place}新建{n}所{kind}，新增学位{m}个',
      lead: '{place}教育部门公布学校建设计划，今年新建、改扩建{kind}{n}所，新增学位{m}个。',
      body: ['新校区将配建地下接送系统，家长车辆即停即走，不再占用校门口道路。'],
      cover: 'town/school',
      placeholderValues: { n: '3-14', kind: '小学|幼儿园|中学', m: '1800-9600' },
    },
    {
      title: '{school}把课堂搬到{where}，孩子们记住了{n}种{thing}',
      lead: '没有黑板，没有铃声。{place}{school}把自然课搬到{where}，一个上午孩子们认识了{n}种{thing}。',
      body: ['带队老师{name}给每人发了一个放大镜。“不布置作业，只要回家讲给爸爸妈妈听。”'],
      cover: 'landscape/forest',
      placeholderValues: {
        where: '田埂上|湿地公园|植物园|山脚下',
        n: '12-46',
        thing: '植物|小鸟|昆虫|蘑菇',
      },
    },
    {
      title: '全校只有{n}名学生，{man}在山里教了{m}年',
      lead: '{town}最远的教学点只有{n}名学生，老师{man}在这里教了{m}年，语文、数学、体育、音乐都是他。',
      body: [
        '去年通了网络，孩子们每周和城里的同学同上一堂音乐课。',
        '退休申请压在抽屉里，他迟迟没有交。“等他们都毕业再说。”',
      ],
      cover: 'landscape/village',
      placeholderValues: { n: '4-16', m: '18-36' },
    },
    {
      title: 'Q&A｜家长问得最多的{n}个入学问题，答案都在这里',
      lead: '新一年入学报名即将开始，记者整理了家长最关心的{n}个问题，请{place}教育部门逐一作了回答。',
      body: [
        '问：租房能不能就近入学？答：可以，需提供居住证和租赁备案。',
        '问：材料要准备几份？答：线上报名不用纸质材料，系统自动核验。',
        '问：双胞胎能否同校？答：可以申请捆绑派位。',
      ],
      cover: 'product/books',
      placeholderValues: { n: '8-16' },
      tally: '提醒',
    },
    {
      title: '{place}学生获{what}大赛{prize}，作品来自{from}',
      lead: '{place}{school}学生团队获得{what}大赛{prize}，作品灵感来自{from}。',
      body: ['小组为一个零件反复改了 {n} 遍。指导老师{name}说，最难得的是失败后他们还愿意再来。'],
      cover: 'town/school',
      placeholderValues: {
        what: '青少年科技创新|机器人|中学生航模|编程',
        prize: '一等奖|金奖|最佳创意奖',
        from: '奶奶的拐杖|菜市场的秤|校门口的积水|晾不干的校服',
        n: '12-60',
      },
    },
    {
      title: '{age}岁学生、{n}门课：老年大学的座位比演唱会还难抢',
      lead: '{place}老年大学新学期开课，{n}门课程三天报满，年龄最大的学员{age}岁。',
      body: ['最热门的是手机摄影和声乐。{elder}报了三门课：“年轻时没机会学，现在补上。”'],
      cover: 'portrait/elder',
      placeholderValues: { age: '82-93', n: '36-88' },
    },
    {
      title: '午餐好不好吃？{school}请家长当“试吃员”',
      lead: '{place}{school}每天请{n}名家长到食堂陪餐打分，分数当天公布在校门口的屏幕上。',
      body: ['一个月下来，菜单换掉了 {m} 道“剩菜大户”，厨余减少了三分之一。'],
      cover: 'food/rice',
      placeholderValues: { n: '3-12', m: '5-14' },
    },
    {
      title: '{place}{n}名新生开学第一课：{what}',
      lead: '新学期第一天，{place}{n}名新生的第一课不是语文也不是数学，而是{what}。',
      body: ['“先学会照顾自己，再学会照顾别人。”{school}校长{name}说。'],
      cover: 'town/school',
      placeholderValues: {
        n: '4600-18000',
        what: '系鞋带和整理书包|防溺水和过马路|认识校园里的树|给家人写一封信',
      },
    },
  ],
  quotes: [
    '“孩子回家话变多了，每天抢着讲学校的事。”家长{person}说。',
    '放学铃响，操场上的笑声隔着一条街都听得见。',
  ],
  closings: [
    '具体安排以学校通知为准，家长也可拨打{place}教育热线咨询。',
    '{place}教育部门表示，这项做法将在更多学校推开。',
  ],
}
