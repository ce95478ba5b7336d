/*
 * Supplies news texts about city administration as templates whose details can vary. `affairs` is
 * plain data typed as `Subject`: stories with a headline, a lead, one or two body paragraphs and
 * the name of a cover picture, plus quotes and closing lines that belong to no particular story.
 * Words in braces are gaps. A story describes its own gaps in `placeholderValues`, either as a
 * span such as `12-46` or as alternatives separated by `|`. General gaps such as `{place}` and
 * `{name}` have no entry here, so whoever fills the text must supply them.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * A gap that recurs within a story needs one value throughout: with `n` as 20 and `money` as 50,
 * both headline and lead of the first story must speak of 20 projects and 50 亿元. Keys are local to
 * a story, and the unit stands in the text, not in the value: `money` is `18-160` before 亿元 in the
 * first story but `8-60` before 万元 in the last. `rate` stops at 99 because it is a percentage.
 * Quotes and closings have no values of their own, so they use general gaps, here `{place}` and
 * `{person}`; a `{n}` there would have nothing to draw on.
 */
export const affairs: Subject = {
  stories: [
    {
      title: '{place}{n}个重点项目集中开工，总投资{money}亿元',
      lead: '{place}本季度重点项目今天在{town}集中开工。{n}个项目总投资{money}亿元，涵盖{field}、城市更新和公共服务等领域。',
      body: [
        '从签约到开工，这批项目平均用了 {days} 天。“土地、环评、施工许可并联办理，我们只跑了一趟。”{field}项目负责人{name}说。',
        '据介绍，项目全部建成后，预计可新增就业岗位 {jobs} 个。',
      ],
      cover: 'city/site',
      placeholderValues: {
        n: '12-46',
        money: '18-160',
        days: '28-55',
        jobs: '900-4200',
        field: '新材料|智能装备|食品加工|现代物流|生物医药',
      },
    },
    {
      title: '市民热线上月受理来电{n}件，{what}问题最集中',
      lead: '{place}市民热线发布上月运行情况：共受理群众来电{n}件，按时办结率{rate}%，其中{what}类诉求占比最高。',
      body: [
        '热线办公室对连续三个月排名靠前的问题逐一“会诊”，由牵头单位拿出解决时限，办理结果向社会公开。',
      ],
      cover: 'city/hall',
      placeholderValues: {
        n: '8200-19800',
        rate: '96-99',
        what: '停车难|噪声扰民|物业服务|路灯照明|公交线路',
      },
    },
    {
      title: '《{place}{law}条例》下月起施行，这些变化与你有关',
      lead: '《{place}{law}条例》将于下月 1 日起施行。条例共六章{n}条，对群众反映集中的问题作出了具体规定。',
      body: [
        '条例起草期间先后召开 {times} 场座谈会，收到书面意见 {notes} 条，不少建议被直接写进条文。',
        '施行后的前三个月为宣传引导期，执法部门将以提醒、劝导为主。',
      ],
      cover: 'city/hall',
      placeholderValues: {
        law: '文明养犬|电动自行车管理|历史街区保护|物业管理|生活垃圾分类|电梯安全|公园管理',
        n: '38-62',
        times: '9-18',
        notes: '310-990',
      },
    },
    {
      title: '{town}把办公桌搬进{spot}，一周解决{n}件烦心事',
      lead: '一张桌子、两把椅子、一个本子，{town}的干部这周在{spot}“上班”，当场办结群众诉求{n}件。',
      body: [
        '“以前反映问题要跑好几个部门，现在下楼就能说。”家住附近的{person}说。',
        '{town}负责人表示，现场办公将固定为每周二、周四上午，解决不了的问题三天内给答复。',
      ],
      cover: 'landscape/village',
      placeholderValues: { spot: '农贸市场|小区凉亭|村口晒场|公交站旁|文化广场', n: '11-37' },
    },
    {
      title: '今年十件民生实事票选出炉，“{thing}”得票最高',
      lead: '经过半个月的网络投票和现场票决，{place}今年十件民生实事正式确定，“{thing}”以 {n} 票排在第一位。',
      body: [
        '每件实事都明确了牵头单位、完成时限和投资金额，进展每季度在本报公布一次。',
        '人大代表将对实事办理情况全程跟踪，年底进行满意度测评。',
      ],
      cover: 'city/hall',
      placeholderValues: {
        thing: '新增公共停车位|老旧小区加装电梯|建设口袋公园|开办社区食堂|改造农贸市场|新建幼儿园',
        n: '10200-68900',
      },
    },
    {
      title: '政务大厅{day}不打烊，{n}项业务可以“延时办”',
      lead: '从本周起，{place}政务服务大厅{day}照常开放，{n}项高频业务提供延时服务。',
      body: [
        '{person}趁着休息来办理{paper}，从取号到办结用了 {minutes} 分钟。“不用请假了，这个安排很实在。”',
      ],
      cover: 'city/hall',
      placeholderValues: {
        day: '周六|周日上午|午间|工作日晚间',
        n: '46-188',
        minutes: '8-19',
        paper: '不动产登记|营业执照变更|社保转移|居住证续签',
      },
    },
    {
      title: '{place}与{city}签约，共建{thing}',
      lead: '{place}与{city}今天签署合作协议，双方将共同建设{thing}，首批合作事项共{n}项。',
      body: [
        '两地直线距离不足百公里，每天有近 {people} 人往来通勤。协议明确，双方将建立联席会议制度，每半年会商一次。',
      ],
      cover: 'city/river',
      placeholderValues: {
        city: '江城|安澜|望川|东屿',
        thing: '跨城公交线路|科创产业园|旅游环线|人才市场|农产品直供基地',
        n: '9-28',
        people: '3000-9000',
      },
    },
    {
      title: '{n}项业务实现“{way}”，群众办事少跑腿',
      lead: '记者从{place}政务服务中心获悉，新一批{n}项业务已实现“{way}”，申请材料平均减少 {less} 份。',
      body: [
        '“把麻烦留给系统，把方便留给群众。”中心负责人说，下一步还将把自助终端布设到{town}等乡镇。',
      ],
      cover: 'product/phone',
      placeholderValues: {
        n: '21-96',
        way: '两地通办|一件事一次办|掌上办|免申即享|全程帮办',
        less: '3-9',
      },
    },
    {
      title: '代表建议有了回音：{road}{thing}年内完成',
      lead: '人大代表{name}提出的关于{road}{thing}的建议已被采纳，相关工程列入今年城建计划，年内完成。',
      body: ['{name}此前用两个星期走访了沿线 {shops} 家商户。“大家说的都是小事，但每天都会遇到。”'],
      cover: 'city/street',
      placeholderValues: {
        thing: '增设过街天桥|路面改造|增设公厕|架空线入地|路灯补装',
        shops: '40-130',
      },
    },
    {
      title: '{place}发布人才新政：{who}最高可享{money}万元补贴',
      lead: '{place}今天发布新一轮人才政策，{who}来{place}就业创业，最高可申请{money}万元安家补贴。',
      body: ['政策还包括三年过渡性住房、子女就近入学、体检和景区免票等内容，申请全程网上办理。'],
      cover: 'city/river',
      placeholderValues: { who: '青年工程师|高技能人才|返乡创业者|博士毕业生', money: '8-60' },
    },
  ],
  quotes: [
    '“办得快不快、好不好，群众说了算。”{place}相关负责人表示，将把意见收集渠道长期保留下来。',
    '在现场，{person}拿着宣传单看得很仔细：“条条都写得明白，知道该找谁了。”',
  ],
  closings: [
    '记者了解到，相关配套细则将于近期公布，群众可通过客户端“服务”频道查询。',
    '下一步，{place}还将建立工作台账，定期向社会公布进展。',
  ],
}
