/* eslint-disable @typescript-eslint/no-require-imports -- the camera is loaded only if the user opens the scanner */
import {useState} from 'react'

import {type AssetFormValues, getFilled} from '@/assets/form/assetForm'
import {createStack} from '@/components/createStack'
import {ScreenHeader} from '@/components/ScreenHeader'
import {useLeaveScreen} from '@/components/useLeaveScreen'
import {useAssetPhoto} from '@/uploads/useAssetPhoto'

import {AddAssetAdditionalDetails} from './AddAssetAdditionalDetails'
import {AddAssetDetails} from './AddAssetDetails'
import {AssetAdded} from './AssetAdded'
import {AssetName} from './AssetName'
import {AssetType} from './AssetType'
import {createAssetOnce} from './createAssetOnce'
import {Review} from './Review'
import type {AddAssetRoutes} from './routes'
import type {AddedAsset} from './saveNewAsset'
import {WizardProvider} from './wizard'

const Stack = createStack<AddAssetRoutes>()

/** Whether leaving would lose the user's work. The type doesn't count, because it is quickly chosen again. */
const hasInput = (form: AssetFormValues) =>
  Object.keys(getFilled(form)).some(field => field !== 'assetTypeId')

/** The steps to a new asset. They share one form. */
export function AddAssetStack() {
  const [form, setForm] = useState<AssetFormValues>({})
  const [creation] = useState(createAssetOnce)
  const [added, setAdded] = useState<AddedAsset>()
  const change = (changes: AssetFormValues) => setForm(current => ({...current, ...changes}))
  const photo = useAssetPhoto(assetImage => change({assetImage}))
  const hasPhoto = Boolean(photo.uploading ?? photo.unsent)
  const leaveWizard = useLeaveScreen(!added && (hasInput(form) || hasPhoto), 'Discard this asset?')

  return (
    <WizardProvider value={{form, change, creation, photo, added, setAdded, leaveWizard}}>
      <Stack.Navigator
        screenOptions={{
          title: 'Add Asset',
          header: ({navigation, options}) => (
            <ScreenHeader title={options.title ?? ''} navigation={navigation} />
          ),
        }}
      >
        <Stack.Screen name="AssetType" component={AssetType} />
        <Stack.Screen name="AssetName" component={AssetName} />
        <Stack.Screen name="Review" component={Review} options={{title: 'Review'}} />
        <Stack.Screen name="AssetDetails" component={AddAssetDetails} options={{title: 'Asset Details'}} />
        <Stack.Screen
          name="AdditionalDetails"
          component={AddAssetAdditionalDetails}
          options={{title: 'Additional Details'}}
        />
        <Stack.Screen
          name="Scanner"
          getComponent={() => require('./vin/VINScanner').VINScanner}
          options={{headerShown: false}}
        />
        <Stack.Screen name="AssetAdded" component={AssetAdded} />
      </Stack.Navigator>
    </WizardProvider>
  )
}
