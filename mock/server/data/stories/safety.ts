/*
 * Offers templates about roadworks, weather, rescues, fraud warnings and fire checks. The stories
 * bring their own values for what varies, and take places and people from the edition's local
 * names. Many depend on how `createRenderer` handles related values: repeated names agree,
 * differently named ones are independent, and a name with a digit, such as `{road2}`, gives
 * another entry of the same list. The ranges and lists are therefore chosen so that any mixture of
 * values still tells a coherent story.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * A detour must not lead along the closed road. `{road2}` has no values of its own, so the
 * renderer drops the digit, makes the same random choice as for `{road}` and moves on by one: with
 * five roads, index 4 for `{road}` gives (4 + 1) % 5 = 0 for `{road2}`. With a single road both
 * would be equal. In the rescue story, `32-45` and `11-18` don't overlap, so the fast trip is
 * always shorter. Temperatures start at 0 because a range takes digits only; `-5-3` would be
 * printed as it is.
 */
export const safety: Subject = {
  stories: [
    {
      title: '{road}{part}{when}起施工，过往车辆请绕行{road2}',
      lead: '因{work}，{road}{part}{when}起半幅封闭施工，工期约{n}天，过往车辆可绕行{road2}。',
      body: [
        '交警提醒，施工期间早晚高峰车流较大，建议提前 15 分钟出门。公交车临时改道，站点设在路口东侧 50 米。',
      ],
      cover: 'city/site',
      placeholderValues: {
        part: '东段|西段|北段|南段',
        when: '明天|下周一|本周六|今晚九点',
        work: '雨污分流改造|燃气管道更新|路面翻修|电缆入地',
        n: '12-75',
      },
      tally: '提醒',
    },
    {
      title: '冷空气{when}到{place}，最低气温{n}℃',
      lead: '{place}气象台发布消息，新一股冷空气{when}影响{place}，最低气温将降至{n}℃，阵风{wind}级。',
      body: [
        '降温期间早晚温差较大，请注意添衣保暖，农户要做好大棚和家畜的防寒，出门留意路面结冰。',
      ],
      cover: 'landscape/forest',
      placeholderValues: { when: '今晚|明天白天|周五|周末', n: '0-8', wind: '5-7' },
      tally: '天气',
    },
    {
      title: '凌晨{n}点的电话：{who}接力送{whom}就医',
      lead: '凌晨{n}点，一通求助电话打进{place}指挥中心。{who}一路接力，把{whom}及时送到{hospital}。',
      body: [
        '平时要开 {long} 分钟的路程，这一次只用了 {short} 分钟。医生说，再晚一点后果难料。',
        '家属第二天送来锦旗，值班民警{name}摆摆手：“人没事就好。”',
      ],
      cover: 'town/clinic',
      placeholderValues: {
        n: '1-4',
        who: '交警和出租车司机|民警和热心市民|三个路口的交警|骑警和公交司机',
        whom: '高热惊厥的幼童|突发心梗的老人|临产孕妇|误食异物的孩子',
        long: '32-45',
        short: '11-18',
      },
    },
    {
      title: '反诈提醒：接到“{trick}”电话，先挂断再核实',
      lead: '{place}警方发布提醒，近期以“{trick}”为由的诈骗电话有所增多，上月成功劝阻{n}起，挽回损失 {money} 万元。',
      body: [
        '民警梳理了三个特征：要求屏幕共享、要求转到“安全账户”、要求对家人保密。只要出现其中一个，就可以判定是诈骗。',
      ],
      cover: 'product/phone',
      placeholderValues: {
        trick: '快递理赔|退改签|注销会员|冒充客服|领取补贴|孩子在校受伤',
        n: '42-260',
        money: '86-740',
      },
      tally: '警方提醒',
    },
    {
      title: '{park}湖边，{who}跳入水中救起落水{whom}',
      lead: '昨天傍晚，{who}在{park}散步时发现有{whom}落水，来不及多想便跳入水中，{n}分钟后将人托上岸。',
      body: ['救人后他悄悄离开，直到当事人通过本报寻找恩人，大家才知道他的名字叫{man}。'],
      cover: 'landscape/lake',
      placeholderValues: {
        who: '退伍老兵|外卖骑手|体育老师|下班护士|在校大学生',
        whom: '儿童|老人|女孩',
        n: '3-9',
      },
    },
    {
      title: '{n}个路口装上“{thing}”，{effect}',
      lead: '{place}在{road}等{n}个路口试用“{thing}”，运行一个月，{effect}。',
      body: [
        '交警部门把每个路口一整天的流量画成曲线，再按曲线调整配时。下一步将优先在学校、医院周边推广。',
      ],
      cover: 'city/street',
      placeholderValues: {
        n: '6-48',
        thing: '可变车道|智能红绿灯|行人过街按钮|右转提醒屏|发光斑马线',
        effect: '通行效率提高了两成|事故数下降三成|平均少等一个红灯',
      },
    },
    {
      title: '消防夜查{n}家{where}，现场整改隐患{m}处',
      lead: '{place}消防救援大队昨晚对{n}家{where}开展突击检查，现场督促整改隐患{m}处。',
      body: [
        '检查发现，最常见的问题仍是疏散通道堆放杂物和灭火器过期。消防员现场教店员怎样在一分钟内取水出枪。',
      ],
      cover: 'city/site',
      placeholderValues: { n: '12-58', m: '14-96', where: '餐饮店|宾馆|棋牌室|小商铺|仓库' },
    },
    {
      title: '高速{place}段新增{thing}，回家路上更踏实',
      lead: '高速公路{place}段新增{thing}，覆盖 {n} 公里长下坡和多雾路段。',
      body: ['司机{person}每周往返两次：“晚上开车心里有底了。”'],
      cover: 'landscape/forest',
      placeholderValues: {
        thing: '雾天引导灯|紧急避险车道|服务区充电桩|隧道广播|夜间反光标识',
        n: '18-64',
      },
    },
    {
      title: '{n}只走失小狗找到家，{place}这个群真热闹',
      lead: '一个叫“{group}”的群，两年间帮{n}只走失的小狗找到了家，群里有宠物医生、环卫工人，也有片区民警。',
      body: [
        '群主{name}定了三条规矩：不卖东西、不吵架、看到就转发。警方提醒，遛狗请牵绳，记得给爱犬办证。',
      ],
      cover: 'landscape/village',
      placeholderValues: { n: '36-190', group: '汪汪回家|带你回家|毛孩子平安' },
    },
    {
      title: '{place}急救培训走进{where}，{n}人学会“救命四分钟”',
      lead: '{place}红十字会把急救课开到{where}，半个月里{n}人通过考核，学会了心肺复苏和除颤仪的使用。',
      body: ['授课的护士{name}反复叮嘱：先看环境是否安全，再呼救，然后开始按压，中间不要停。'],
      cover: 'town/clinic',
      placeholderValues: { where: '工地|商场|公交公司|快递站点|写字楼', n: '120-960' },
    },
  ],
  quotes: [
    '“多提醒一句，可能就少一次意外。”执勤民警{name}说。',
    '记者在{road}看到，不少市民停下脚步看公告，有人拍下来发到了家人群里。',
  ],
  closings: [
    '遇到紧急情况，请第一时间拨打 110、119 或 120。',
    '本报将持续关注，最新消息请留意客户端推送。',
  ],
}
