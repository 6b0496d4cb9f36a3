import {tieToUser} from '@/api/request/sameUser'
import {type AssetFile, openAdditionalDetails, openPrimaryDetails} from '@/assets/edit/editForm'
import {loadAssetFile} from '@/assets/edit/loadAssetFile'
import {reportFailure, sendChanges} from '@/assets/edit/saveSteps'
import {type AssetField, type AssetFormValues, getChangedFields, getFilled} from '@/assets/form/assetForm'
import type {AppThunk} from '@/store/thunks'
import {dismissToast, displayToast} from '@/store/toast'

import type {AssetCreation} from './createAssetOnce'

/** An asset that exists, with what of its form the servers don't have yet. */
export type AddedAsset = {assetId: number; form: AssetFormValues; unsaved: AssetField[]}

/** These follow once there is an asset to which they can belong. */
const FOLLOWING = {assetGroup: undefined, assetPurchaseDate: undefined, assetPurchasePrice: undefined}

/** Resolves to the new asset, or to nothing when there is none: the user has been told why. */
export const saveNewAsset =
  (values: AssetFormValues, creation: AssetCreation): AppThunk<Promise<AddedAsset | undefined>> =>
  async (dispatch, getState) => {
    dispatch(dismissToast())
    const form = getFilled(values)
    const assertSameUser = tieToUser()
    try {
      const {asset, held} = await creation.create(getState().auth.user.user_id, form)
      assertSameUser()
      // A branch can be replaced, but not taken back.
      const assetBranch = form.assetBranch && held.assetBranch
      const unsaved = getChangedFields(form, {...held, assetBranch, ...FOLLOWING})
      return dispatch(saveRest({assetId: asset.asset_id, form, unsaved}, {asset}))
    } catch (error) {
      dispatch(displayToast(reportFailure({text: 'Error creating asset', error}), 'error'))
    }
  }

/** Sends what is missing. What fails again is named. Never rejects. */
export const saveRest =
  (added: AddedAsset, known?: AssetFile): AppThunk<Promise<AddedAsset>> =>
  async dispatch => {
    const {assetId, form, unsaved} = added
    const load = () => dispatch(loadAssetFile(assetId))
    const look = async () => {
      const file = await load()
      return {...openPrimaryDetails(file), ...openAdditionalDetails(file)}
    }
    let file = known
    try {
      file ??= await load()
    } catch (error) {
      dispatch(displayToast(reportFailure({text: 'The asset could not be loaded', error}), 'error'))
      return added
    }
    const {saved, failures} = await sendChanges({form, changed: unsaved, file}, look)
    if (failures.length > 0) dispatch(displayToast(failures.map(reportFailure).join('\n\n'), 'error'))
    return {...added, unsaved: unsaved.filter(field => !saved.includes(field))}
  }
