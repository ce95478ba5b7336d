import { confirm } from 'kit/overlays/confirm'

/** Tells how services are listed and where they come. */
export const showOrderNotice = () =>
  confirm(
    '用户进入点单服务时，会自动根据默认地址展示点单信息，同时服务单只能服务于固定的区域，当用户点其他区域的点单时需要重新选择地址',
    { title: '点单须知', confirmText: '我知道了', cancelText: '' },
  )
