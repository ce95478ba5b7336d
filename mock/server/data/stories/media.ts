/*
 * Defines four subjects for contents that are watched, viewed or heard: videos, short videos,
 * albums and audios. Their stories have a title, a lead and a cover but no body, and the lists of
 * quotes and closings are empty, so code that picks from these lists must allow for finding
 * nothing. Videos and audios spell out each template, whereas short videos and albums list only
 * titles and covers and add the shared fields with `map`.
 */
import type { Subject } from '../storyTemplates.ts'

/**
 * Nearly every story has its own `{what}` or `{n}`, since the same name stands for different
 * things here. As the title and the lead often repeat `{what}`, a new value has to read well in
 * both. In the title with `秒看懂`, `30-90` can give 45, and the lead then promises 45 seconds too.
 */
export const videos: Subject = {
  stories: [
    {
      title: '航拍{place}：{what}',
      lead: '换一个高度看家乡。镜头从{park}升起：{what}。',
      cover: 'landscape/terraces',
      placeholderValues: {
        what: '梯田染上第一缕光|云海漫过山脊|稻浪从山脚铺到山顶|一级级水田映着天',
      },
    },
    {
      title: '{n}秒看懂：{what}怎么办',
      lead: '{what}，需要哪些材料、跑几个窗口？{n}秒讲清楚。',
      cover: 'city/hall',
      placeholderValues: {
        n: '30-90',
        what: '异地就医备案|公积金提取|居住证续签|新生儿落户|老年卡申领',
      },
    },
    {
      title: '直击{road}施工现场：{what}',
      lead: '记者来到{road}施工现场，{what}，项目负责人介绍了最新进度。',
      cover: 'city/site',
      placeholderValues: {
        what: '钢箱梁凌晨合龙|工人三班倒赶工期|最后一段路面今天摊铺|管道接口检测过关',
      },
    },
    {
      title: '记者跟车一夜：{place}末班公交上的{n}个人',
      lead: '最后一班车，{n}位乘客。有人下夜班，有人赶去上班，司机{name}记得他们每一个人。',
      cover: 'city/street',
      placeholderValues: { n: '6-24' },
    },
    {
      title: '{town}的早市有多热闹？跟着{person}走一趟',
      lead: '凌晨四点半，{town}早市已经灯火通明。{person}带我们认一认最新鲜的菜。',
      cover: 'town/market',
    },
    {
      title: '夜色{place}｜{what}',
      lead: '天黑以后，{what}。配上耳机，看三分钟{place}夜色。',
      cover: 'city/river',
      placeholderValues: {
        what: '大桥亮灯的那一刻|江边晚风与手风琴|最后一班轻轨驶过城市|写字楼里还亮着的窗',
      },
    },
    {
      title: '老师傅{man}：{n}年只修{thing}',
      lead: '一盏台灯，一把镊子，{man}修了{n}年{thing}。他说，东西修好了，人也就安心了。',
      cover: 'portrait/elder',
      placeholderValues: { n: '26-52', thing: '钟表|钢笔|相机|收音机|缝纫机' },
    },
    {
      title: '{place}新闻联播速览：今天的{n}件大事',
      lead: '{n}条新闻，两分钟看完。今天{place}发生了什么，看这条就够了。',
      cover: 'city/hall',
      placeholderValues: { n: '5-9' },
    },
    {
      title: '厨房实拍｜{dish}的{n}道工序',
      lead: '从选料到出锅一共{n}道工序，大厨{name}毫无保留。',
      cover: 'food/noodles',
      placeholderValues: { dish: '手擀面|鱼圆|豆腐|灯影牛肉|米粉', n: '6-18' },
    },
    {
      title: '列车穿过{place}，窗外是{what}',
      lead: '沿着铁路看{place}。列车驶过{town}时，窗外正是{what}。',
      cover: 'city/metro',
      placeholderValues: { what: '成片的稻田|新修的楼房|刚亮起的街灯|一河的晚霞' },
    },
  ],
  quotes: [],
  closings: [],
}

/**
 * The shared values must suit every title that uses them: `{n}` is minutes of queueing in one and
 * seconds of video in another, and `12-60` is plausible for both. Values that a title doesn't use
 * do no harm, because the renderer looks up only placeholders it meets. The shared fields come
 * after the spread, so a `lead` or `placeholderValues` written in an entry would be overwritten.
 */
export const shortVideos: Subject = {
  stories: [
    { title: '这就是{place}的{when}，美哭了', cover: 'landscape/lake' },
    { title: '{town}的云，今天好像不用上班', cover: 'landscape/forest' },
    { title: '排队{n}分钟的{dish}，一口下去值了', cover: 'food/skewers' },
    { title: '{person}的拿手菜，全家人抢着吃', cover: 'food/hotpot' },
    { title: '路过{road}，被这群跳皮筋的阿姨圈粉', cover: 'city/street' },
    { title: '{village}的日出，{n}秒看完', cover: 'landscape/terraces' },
    { title: '公交司机的这个动作，全车人都安静了', cover: 'city/street' },
    { title: '在{place}，下雨天也有下雨天的好看', cover: 'landscape/village' },
    { title: '{park}的小松鼠又来要吃的了', cover: 'landscape/forest' },
    { title: '码头上的告别，不说再见', cover: 'landscape/sea' },
    { title: '给{elder}拍的第一张证件照', cover: 'portrait/elder' },
    { title: '{place}夜空出现“{what}”，你看到了吗', cover: 'city/river' },
  ].map((clip) => ({
    ...clip,
    lead: '{name}拍摄于{town}。看见好风景、好故事，欢迎上传你的视频。',
    placeholderValues: {
      n: '12-60',
      when: '清晨|傍晚|冬天|雨后',
      dish: '炸串|烤鱿鱼|烤面筋|羊肉串',
      what: '双彩虹灯光|无人机编队|超级月亮|火烧云',
    },
  })),
  quotes: [],
  closings: [],
}

/**
 * One range, `12-36`, counts windows, hands, days, years and smiles, so changing it affects all of
 * these titles. The title that names the photographer agrees with the shared lead, because both
 * use `{name}` and get the same choice from the same seed.
 */
export const albums: Subject = {
  stories: [
    { title: '组图｜{place}的{n}扇窗', cover: 'city/river' },
    { title: '镜头里的{town}：{what}', cover: 'landscape/village' },
    { title: '{mood}的{park}，随手一拍都是屏保', cover: 'landscape/lake' },
    { title: '茶山上的{n}双手', cover: 'landscape/tea' },
    { title: '一座城市的{time}：摄影师{name}拍了整整{n}天', cover: 'city/street' },
    { title: '丰收的颜色｜来自{village}的照片', cover: 'landscape/fields' },
    { title: '他们守着灯塔，灯塔守着海', cover: 'landscape/sea' },
    { title: '{road}，{n}年前后对比', cover: 'city/metro' },
    { title: '图说｜{place}港口的一天一夜', cover: 'city/port' },
    { title: '在{school}，遇见{n}张笑脸', cover: 'town/school' },
  ].map((album) => ({
    ...album,
    lead: '摄影师{name}用镜头记录下{place}的瞬间。左右滑动，查看全部照片。',
    placeholderValues: {
      n: '12-36',
      what: '炊烟与石桥|赶集日|老屋新居|河埠头的清晨',
      mood: '起雾|落雪|初晴|黄昏',
      time: '凌晨|午后|深夜',
    },
  })),
  quotes: [],
  closings: [],
}

/**
 * Each title starts with the name of a programme and a `｜`. `titleMarkup` can emphasise that part,
 * turning `夜读｜城南旧巷` into `<em>夜读</em>｜城南旧巷`, so the separator must not be replaced by a colon.
 */
export const audios: Subject = {
  stories: [
    {
      title: '早安{place}｜{what}',
      lead: '每天早上七点，用三分钟听完{place}的大事小情。今天说说{what}。',
      cover: 'landscape/lake',
      placeholderValues: {
        what: '这场雨什么时候停|今天的菜价|通勤路上的新变化|一封听众来信|出门穿什么',
      },
    },
    {
      title: '夜读｜{what}',
      lead: '关上灯，听一篇短文：{what}。主播{name}，晚安。',
      cover: 'product/lamp',
      placeholderValues: {
        what: '母亲的菜园|城南旧巷|等一个人回家|把日子过慢一点|外公的收音机|写给二十岁的自己',
      },
    },
    {
      title: '方言故事｜{what}',
      lead: '用{place}话讲一个老故事：{what}。讲述人{name}。',
      cover: 'landscape/village',
      placeholderValues: { what: '石桥的来历|聪明的小长工|龙潭求雨|三兄弟分家|卖油郎进城' },
    },
    {
      title: '记者手记｜在{town}住了{n}天',
      lead: '记者{name}在{town}住了{n}天，回来后录下了这段声音。',
      cover: 'landscape/terraces',
      placeholderValues: { n: '3-21' },
    },
    {
      title: '听见{place}｜{what}的声音',
      lead: '闭上眼睛，猜猜这是哪里。{what}，是许多人关于家乡的记忆。',
      cover: 'product/headphones',
      placeholderValues: { what: '早市|渡口|学堂|茶馆|火车站' },
    },
  ],
  quotes: [],
  closings: [],
}
