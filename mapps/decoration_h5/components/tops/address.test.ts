/*
 * Checks that `shortAddress` cuts province and town from full addresses, but leaves a place's name
 * whole even when it holds the same signs.
 */
import { expect, test } from 'vitest'
import { shortAddress } from './address'

test.each([
  [{ address: '甲省乙市丙区丁路' }, '丙区丁路'],
  [{ name: '甲省乙市丙区丁路', address: '丁路' }, '丙区丁路'],
  [{ name: '市民中心', address: '甲省乙市丙区' }, '市民中心'],
  [{ name: '甲省市场监管局' }, '甲省市场监管局'],
  [{ address: '乙市' }, '乙市'],
  [{ name: '', address: '', provinces: '丙县丁镇' }, '丙县丁镇'],
  [{}, ''],
])('%o reads %s', (place, text) => expect(shortAddress(place)).toBe(text))
