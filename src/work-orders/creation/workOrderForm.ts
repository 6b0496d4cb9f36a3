import {getImageUrl} from '@/api/rules/getImageUrl'
import type {AssetRecord} from '@/api-types/assets'
import {SEVERITY_LEVEL_ID, URGENCY_LEVEL_ID} from '@/api-types/ids'
import type {BranchRecord, UserRecord} from '@/api-types/people'
import type {CompanyTag, SeverityLevel, UrgencyLevel} from '@/api-types/workOrders'
import type {PhotoUploadFile} from '@/uploads/photoFiles'

/** What the user has entered for a new work order. */
export type WorkOrderForm = {
  includeAssetOnWorkOrder: boolean
  selectedAsset?: AssetRecord
  selectedBranch?: BranchRecord
  dueDate: Date
  tags: CompanyTag[]
  description: string
  usersToAssign: UserRecord[]
  selectedSeverity: SeverityLevel
  selectedUrgency: UrgencyLevel
  selectedPhotos: PhotoUploadFile[]
}

export const emptyForm = (now: Date): WorkOrderForm => ({
  includeAssetOnWorkOrder: true,
  dueDate: now,
  tags: [],
  description: '',
  usersToAssign: [],
  selectedSeverity: {
    id: SEVERITY_LEVEL_ID.softDown,
    severity_level_id: SEVERITY_LEVEL_ID.softDown,
    name: 'Soft Down',
  },
  selectedUrgency: {
    id: URGENCY_LEVEL_ID.medium,
    urgency_level_id: URGENCY_LEVEL_ID.medium,
    name: 'Medium',
  },
  selectedPhotos: [],
})

/** Sets the asset, and the branch that services it. */
export const withAsset = (form: WorkOrderForm, asset: AssetRecord): WorkOrderForm => ({
  ...form,
  selectedAsset: asset,
  selectedBranch: asset.service_branch?.branch_id ? asset.service_branch : form.selectedBranch,
})

export function withUserToggled(form: WorkOrderForm, user: UserRecord): WorkOrderForm {
  const others = form.usersToAssign.filter(({user_id}) => user_id !== user.user_id)
  const wasChosen = others.length < form.usersToAssign.length
  return {...form, usersToAssign: wasChosen ? others : [...others, user]}
}

export const isComplete = (form: WorkOrderForm) =>
  Boolean(form.description && form.selectedBranch && (form.selectedAsset || !form.includeAssetOnWorkOrder))

const assetIdOf = ({includeAssetOnWorkOrder, selectedAsset}: WorkOrderForm) =>
  includeAssetOnWorkOrder ? selectedAsset?.asset_id : undefined

/** Returns the body of the request that creates the work order. `storedNames` are in the order of the form's photos. */
export const toRequestBody = (form: WorkOrderForm, storedNames: string[]) => ({
  asset_id: assetIdOf(form),
  branch_id: form.selectedBranch?.branch_id,
  company_tag_ids: form.tags.length > 0 ? form.tags.map(({id}) => id) : undefined,
  description: form.description,
  due_date: form.dueDate.toISOString(),
  severity_level_id: form.selectedSeverity.id,
  urgency_level_id: form.selectedUrgency.id,
  user_ids_to_assign: form.usersToAssign.map(({user_id}) => user_id),
  work_order_files: form.selectedPhotos.map(({type, filename, size}, index) => ({
    mime_type: type,
    original_filename: filename,
    size_bytes: size,
    url: getImageUrl({photo: {filename: storedNames[index]}}),
  })),
})

export type WorkOrderRequest = ReturnType<typeof toRequestBody>

const joined = (ids: number[]) => ids.join(',') || undefined

export const toEventProperties = (form: WorkOrderForm) => ({
  asset_id: assetIdOf(form),
  branch_id: form.selectedBranch?.branch_id,
  description: form.description,
  due_date: form.dueDate.toISOString(),
  severity: form.selectedSeverity.severity_level_id,
  tag_ids: joined(form.tags.map(({id}) => id)),
  urgency: form.selectedUrgency.urgency_level_id,
  user_ids_to_assign: joined(form.usersToAssign.map(({user_id}) => user_id)),
})
