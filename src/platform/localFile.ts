import {File} from 'expo-file-system'
import {Asset} from 'expo-media-library'

/** An iPhone names the photos of its roll by an id; their file is fetched when somebody needs it. */
export const openLocalFile = async (uri: string) =>
  new File(uri.startsWith('ph://') ? await new Asset(uri).getUri() : uri)
