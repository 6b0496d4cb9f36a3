import {tieToUser} from '@/api/request/sameUser'
import {type AssetData, openAdditionalDetails, openPrimaryDetails} from '@/assets/edit/editForm'
import {loadAssetData} from '@/assets/edit/loadAssetData'
import {reportFailure, sendChanges} from '@/assets/edit/saveSteps'
import {type AssetField, type AssetFormValues, getChangedFields, getFilled} from '@/assets/form/assetForm'
import type {AppThunk} from '@/store/thunks'
import {dismissToast, displayToast} from '@/store/toast'

import type {AssetCreation} from './createAssetOnce'

/** An asset that was created, with its form and the fields that the servers don't have yet. */
export type AddedAsset = {assetId: number; form: AssetFormValues; unsaved: AssetField[]}

/** These fields can be saved only after the asset was created. */
const FOLLOWING = {assetGroup: undefined, assetPurchaseDate: undefined, assetPurchasePrice: undefined}

/** Creates an asset. Resolves to undefined if that fails: the user has been told why. */
export const saveNewAsset =
  (values: AssetFormValues, creation: AssetCreation): AppThunk<Promise<AddedAsset | undefined>> =>
  async (dispatch, getState) => {
    dispatch(dismissToast())
    const form = getFilled(values)
    const assertSameUser = tieToUser()
    try {
      const {asset, held} = await creation.create(getState().auth.user.user_id, form)
      assertSameUser()
      // A branch can be replaced, but not removed. So it stays if the user has cleared it since an earlier attempt.
      const assetBranch = form.assetBranch && held.assetBranch
      const unsaved = getChangedFields(form, {...held, assetBranch, ...FOLLOWING})
      return dispatch(saveRest({assetId: asset.asset_id, form, unsaved}, {asset}))
    } catch (error) {
      dispatch(displayToast(reportFailure({text: 'Error creating asset', error}), 'error'))
    }
  }

/** Saves the fields that the servers don't have yet. Never rejects: the result names the fields that failed again. */
export const saveRest =
  (added: AddedAsset, known?: AssetData): AppThunk<Promise<AddedAsset>> =>
  async dispatch => {
    const {assetId, form, unsaved} = added
    const load = () => dispatch(loadAssetData(assetId))
    const loadCurrent = async () => {
      const data = await load()
      return {...openPrimaryDetails(data), ...openAdditionalDetails(data)}
    }
    let data = known
    try {
      data ??= await load()
    } catch (error) {
      dispatch(displayToast(reportFailure({text: 'The asset could not be loaded', error}), 'error'))
      return added
    }
    const {saved, failures} = await sendChanges({form, changed: unsaved, data}, loadCurrent)
    if (failures.length > 0) dispatch(displayToast(failures.map(reportFailure).join('\n\n'), 'error'))
    return {...added, unsaved: unsaved.filter(field => !saved.includes(field))}
  }
