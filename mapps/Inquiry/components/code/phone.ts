/** Whether it can be the number of a mobile phone, to which codes are sent. */
export const isPhone = (text: string) => /^1[3-9]\d{9}$/.test(text)
