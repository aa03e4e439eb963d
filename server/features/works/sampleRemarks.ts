/** Sample comments for any kind of picture. */
// prettier-ignore
export const remarks = [
  '配色太舒服了', '这张可以当壁纸吗？', '一看就想起小时候。', '今天也被治愈了', '构图绝了！', '求教程～', '光影好温柔',
  '这是在哪里拍的呀？', '正好是我此刻的心情。', '晚上看更有感觉', '留白留得恰到好处', '想把它印成明信片', '每天来看一眼',
  '太有意境了', '已经转给朋友了', '第一眼就停下来了', '可以出一个系列吗', '我也想去走走了', '书架上正缺这样一张',
  '颜色像水洗过一样', '看完想泡一杯茶', '下次也带上我', '这种安静很难得',
];

/** Sample comments for pictures with a verse. */
export const remarksOnVerses = [
  '好喜欢这句，收藏了。',
  '字体选得真好',
  '读了三遍，越读越有味道。',
  '这首诗我能背全',
  '竖排就是好看',
  '句子和画面刚刚好',
  '印章是点睛之笔',
];

/** Sample comments for drawings, and the replies of their authors. */
// prettier-ignore
export const onDrawings = {
  remarks: [
    '可爱到了！', '拿走啦，谢谢！', '求一整套', '被治愈了', '想要贴纸版', '配色太舒服了', '像极了今天的我', '发给朋友了，他也要', '好想捏一下',
    '每次看到都想笑', '画得真好', '颜色好温柔', '换上了，同事都在问', '再来一张！',
  ],
  answers: ['谢谢喜欢！', '画的时候我也在笑。', '有你这句就值了。'],
};

/** Sample replies that suit any comment on a work. */
export const answers = ['谢谢喜欢！', '谢谢你来看～', '有你这句就值了。', '看到你的留言真开心。'];

/** Sample replies to comments that ask a question or express a wish. */
export const answersTo: Partial<Record<string, string>> = {
  '这张可以当壁纸吗？': '可以呀，尽管拿去用。',
  '求教程～': '教程下周发～',
  '这是在哪里拍的呀？': '随手拍的，在家附近。',
  可以出一个系列吗: '好主意，试试看。',
  我也想去走走了: '哈哈，一起去。',
  下次也带上我: '哈哈，一起去。',
  想把它印成明信片: '印好了送我一张～',
  书架上正缺这样一张: '可以呀，尽管拿去用。',
  '拿走啦，谢谢！': '尽管拿去用。',
  求一整套: '下周再画几张。',
  想要贴纸版: '好，记下了～',
  '再来一张！': '下周再画几张。',
};

/** Descriptions with which the sample people introduce a verse. Some are empty. */
export const captions = [
  '',
  '',
  '今天路过，忽然想起这一句。',
  '抄一句喜欢的。',
  '翻到旧照片，配上旧诗。',
  '风刚刚好。',
  '送给正在看的你。',
  '练习排版第一百天。',
  '雨停了，出门走走。',
  '给自己放半天假。',
  '试了新的字体。',
  '愿你今天也顺利。',
];

/** A popular place for photos in each city. */
// prettier-ignore
export const spots: Record<string, string> = {
  杭州: '西湖', 苏州: '平江路', 成都: '人民公园', 北京: '什刹海', 昆明: '翠湖', 厦门: '鼓浪屿',
  南京: '玄武湖', 拉萨: '八廓街', 上海: '武康路', 西安: '大雁塔', 大理: '洱海', 桂林: '象鼻山',
  绍兴: '仓桥直街', 扬州: '东关街', 武汉: '江汉关', 酒泉: '鸣沙山', 福州: '三坊七巷', 呼和浩特: '大召',
  广州: '永庆坊', 哈尔滨: '中央大街', 无锡: '蠡园', 景德镇: '陶溪川', 重庆: '十八梯', 济南: '大明湖',
  西宁: '塔尔寺', 长沙: '橘子洲', 佛山: '祖庙', 青岛: '栈桥', 黄山: '宏村', 三亚: '亚龙湾',
};
