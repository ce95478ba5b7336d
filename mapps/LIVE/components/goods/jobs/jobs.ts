/*
 * Turns a job post into the short texts that viewers read, and opens its page. The text functions
 * depend on the post alone; `areJobsShown` is shared by whoever imports it.
 */
import { ref } from 'vue'
import { tell } from '#events'
import { isInApp } from '#globalData'
import type { LiveJobPost } from '#records'
import { openNewWindow } from '#windows'

/** Nothing before the list was first opened. */
export const areJobsShown = ref<boolean>()
export function showJobs() {
  areJobsShown.value = true
}

/**
 * An empty `companyName` falls back to `businessName`, too.
 */
export const companyOf = ({ companyName, businessName }: LiveJobPost) => companyName || businessName

/**
 * The position carries the meaning: level 1 is the first entry, so 6 gives `本科`. Inserting an
 * entry would shift all later levels.
 */
const EDUCATIONS = ['小学', '初中', '中专', '高中', '专科', '本科', '硕士', '博士']
const educationOf = ({ educationRequire, minEducation = 1 }: LiveJobPost) =>
  educationRequire ? (EDUCATIONS[minEducation - 1] ?? EDUCATIONS[0]!) : '学历不限'

function experienceOf({ workingYearsRequire, minWorkingYears, maxWorkingYears }: LiveJobPost) {
  // A demand without either bound says nothing, so it reads like no demand. Zero counts as
  // missing.
  if (!workingYearsRequire || !(minWorkingYears || maxWorkingYears)) return '经验不限'
  if (!maxWorkingYears) return `${minWorkingYears}年以上`
  return minWorkingYears ? `${minWorkingYears}-${maxWorkingYears}年经验` : `0-${maxWorkingYears}年`
}

/** What is asked and offered, in a word each. */
export const tagsOf = (job: LiveJobPost) =>
  [experienceOf(job), job.employmentForm, educationOf(job), job.industryInfo || '行业不限'].filter(
    Boolean,
  )

/**
 * Other types, and a missing one, are paid by the month.
 */
const PERIODS: Record<number, string> = { 2: '日', 3: '小时' }

export function payOf({ isSalaryFace, salaryType = 1, minimumWage, maximumWage }: LiveJobPost) {
  if (isSalaryFace) return '面议'
  // Without a maximum the range stays open: 3000 with type 2 gives `3000以上/日`.
  const range = maximumWage ? `-${maximumWage}` : '以上'
  return `${minimumWage || 0}${range}/${PERIODS[salaryType] ?? '月'}`
}

/** Opens the post's page on the job site, which only the app can do. */
export function applyFor({ url }: LiveJobPost) {
  // Outside the app this only passes on the wish to open it; a post without `url` does nothing
  // inside.
  if (!isInApp()) tell('openApp')
  else if (url) openNewWindow(`${url}&delivery=1&showStatusBar=0&hideTopView=1&nory=3`)
}
