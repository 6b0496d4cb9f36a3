import type {Page} from '@playwright/test'

import type {WorkOrderTaskItem} from '@/api-types/workOrders'

import type {LocalPlatform} from '../local-platform/server'
import {expect, findOpen, OPEN_TASK, row, signIn} from './fixtures'

/** Creates the open work order "Pump whines" for Marcus. Some of its tasks have equal ids, but different kinds. */
export function seedTasks(platform: LocalPlatform) {
  const workOrder = findOpen(platform)
  const guard: WorkOrderTaskItem = {
    ...OPEN_TASK,
    id: 1,
    task_type_id: 2,
    work_order_state_item_id: 1,
    display_name: 'Guard',
  }
  const cleaned: WorkOrderTaskItem = {
    ...OPEN_TASK,
    id: 1,
    task_type_id: 1,
    work_order_checklist_item_id: 1,
    completed: false,
    display_name: 'Cleaned',
  }
  const damage: WorkOrderTaskItem = {
    ...OPEN_TASK,
    id: 1,
    task_type_id: 3,
    work_order_text_item_id: 1,
    text: null,
    display_name: 'Damage',
  }
  const fueled = {...cleaned, id: 2, work_order_checklist_item_id: 2, display_name: 'Fueled'}
  workOrder.description = 'Pump whines'
  workOrder.work_order_task_list_items = [
    {task_list_id: 1, name: 'Before', description: '', items: [guard, cleaned]},
    {task_list_id: 2, name: 'After', description: '', items: [damage, fueled]},
  ]
  return {workOrder, guard, cleaned, damage}
}

export async function openTask(page: Page, name: string) {
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await row(page, 'Pump whines').click()
  await page.getByRole('button', {name}).click()
  await expectTask(page, name)
}

export async function expectTask(page: Page, name: string) {
  await expect(page.getByRole('dialog').getByRole('heading', {name})).toBeInViewport({ratio: 0.99})
}
