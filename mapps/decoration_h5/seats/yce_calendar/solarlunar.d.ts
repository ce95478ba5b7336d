/** The package keeps its own types where nobody finds them. */
declare module 'solarlunar' {
  interface LunarDay {
    lDay: number
    monthCn: string
    dayCn: string
  }
  const solarLunar: {
    /** -1 for a day that it doesn't know. */
    solar2lunar(year: number, month: number, day: number): LunarDay | -1
  }
  export default solarLunar
}
