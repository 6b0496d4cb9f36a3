import {useQuery} from '@tanstack/react-query'
import type {ReactNode} from 'react'
import {Keyboard} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {FormProblems, FormProps} from '@/assets/form/assetForm'
import {ContentWrapper} from '@/assets/form/ContentWrapper'
import {ScreenHeader} from '@/components/ScreenHeader'
import {TryAgain} from '@/components/TryAgain'
import {CentredSpinner} from '@/ui-kit/CentredSpinner'

import type {AssetData} from './editForm'
import {type Editing, useAssetEditor} from './useAssetEditor'

type Fields = (props: FormProps & {problems: FormProblems}) => ReactNode

type Props = {
  title: string
  assetId: number
  navigation: {goBack: () => void}
  editing: Editing
  /** Draws the fields. */
  children: Fields
}

/** A screen that edits an asset. The form opens after everything has loaded, or saving could clear missing values. */
export function EditAsset({title, assetId, navigation, editing, children}: Props) {
  const {data, isError, refetch} = useQuery({
    queryKey: ['asset-to-edit', title, assetId],
    queryFn: editing.load,
    gcTime: 0,
    staleTime: Infinity,
    retry: false,
  })
  return (
    <>
      <ScreenHeader title={title} navigation={navigation} />
      {data ? (
        <Editor data={data} editing={editing}>
          {children}
        </Editor>
      ) : isError ? (
        <TryAgain text="The asset could not be loaded." onPress={() => void refetch()} />
      ) : (
        <CentredSpinner size="large" accessibilityLabel="Loading" />
      )}
    </>
  )
}

function Editor({data, editing, children}: {data: AssetData; editing: Editing; children: Fields}) {
  const {form, change, problems, save, isSaving, failure} = useAssetEditor(data, editing)
  const press = () => {
    AnalyticsEventCatalog.events.addAsset.saveAdditionalDetails()
    Keyboard.dismiss()
    save()
  }
  return (
    <ContentWrapper buttonText="Save" buttonOnPress={press} showLoadingOverlay={isSaving} failure={failure}>
      {children({form, change, problems})}
    </ContentWrapper>
  )
}
