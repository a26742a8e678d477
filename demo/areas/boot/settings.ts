const field = (name: string, label: string, more = {}) => ({
  name,
  label,
  isHide: false,
  isRequired: false,
  isPlaceholder: false,
  ...more,
})

const noUpdate = (platform: string) => ({
  [`app_${platform}_hot_edition`]: '',
  [`app_${platform}_hot_link`]: '',
  [`app_${platform}_hot_tip`]: '',
  [`app_${platform}_package_edition`]: '',
  [`app_${platform}_package_link`]: '',
})

/** Initial platform settings, by name. */
export const settings: Record<string, string> = {
  ...noUpdate('android'),
  ...noUpdate('ios'),
  app_guide_page: JSON.stringify({
    switch: 1,
    type: 'image',
    data: [
      '/img/poster/basket-mint.svg?text=逛一个村的集市&small=山里的菜、树上的果，从地头到你家',
      '/img/poster/honey-pot-cream.svg?text=每一家都是真店&small=果农、茶农、绣娘、铁匠，自己的东西自己卖',
      '/img/poster/handshake-peach.svg?text=买得放心&small=坏果包赔，七天可退，钱到确认收货才给网店',
    ],
  }),
  app_home_gray_button: '0',
  app_recommend_button: '0',
  basic_site_name: 'Selvaro',
  basic_site_phone: '0578-8012300',
  main_site_logo: '/icons/app.webp',
  platform_customer_service_name: '墟里客服',
  platform_customer_service_logo: '/img/logo/handshake-sky.svg',
  spreader_is_enable: '1',
  category_switch: '2',
  hot_search_words: '土鸡蛋,红心红薯,新米,蜂蜜,布鞋,春笋,老白茶,腊肉',
  login_wx_app_is_enable: '1',
  blessing_words: '山里的东西不值钱，是我的一点心意。愿你吃得好，睡得香，平平安安。',
  member_sort_set: JSON.stringify([
    field('memberName', '用户账号', { isPlaceholder: true }),
    field('memberAvatar', '头像'),
    field('memberNickName', '昵称', { isRequired: true }),
    field('memberTrueName', '真实姓名'),
    field('genderValue', '性别'),
    field('memberBirthday', '生日'),
    field('memberMobile', '手机号'),
    field('memberEmail', '邮箱'),
    field('idCardNo', '身份证号'),
    field('address', '家庭住址'),
    field('defaultAddress', '收货地址'),
    field('unitName', '工作单位'),
    field('unitPosition', '职务'),
    field('loginPwd', '登录密码'),
    field('payPwd', '支付密码'),
    field('followStoreNum', '关注网店'),
  ]),
  integral_mall_is_enable: '1',
  integral_cash_out_is_enable: '1',
  integral_conversion_ratio: '100',
  integral_use_lowest_amount: '20',
  integral_max_deduct_rate: '10',
  /** Payment methods of the cashier. The state "all-payments" adds the others. */
  pay_methods: 'wx,alipay,balance',
  /** 1: orders are paid through the bank's custody (存管). */
  pay_channel_type: '',
  paypal_client_id: 'demo-client',
  paypal_is_sandBox: '1',
  rank_background_image: '',
  seckill_is_enable: '1',
  video_switch: '1',
  live_switch: '1',
  /** 1: the "我的" tab reminds members of the daily sign-in (签到). */
  sign_remind: '0',
  /** "ask": members without a home address are asked for it. "force": they must enter it. */
  home_address: '',
}
