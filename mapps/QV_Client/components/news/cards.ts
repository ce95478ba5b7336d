// Layouts that no first screen begins with: they come when the first of them is near.
export { default as CardTopicPicText } from 'kit/news/CardTopicPicText.vue'
export { default as HorizontalVideo } from 'kit/news/HorizontalVideo.vue'
export { default as VerticalVideo } from 'kit/news/VerticalVideo.vue'
export { default as BlocHotRank } from './BlocHotRank.vue'
export { default as SubscribePaipai } from './SubscribePaipai.vue'
export { default as SubscribeRecommend } from './SubscribeRecommend.vue'
