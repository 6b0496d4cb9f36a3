import {useMutation} from '@tanstack/react-query'

import {own, request} from '../requests'
import {convertCamelToSnakeCase} from '../texts'
import {useInvalidateTime} from './queryKeys'

/** Time as the user corrects it. The keys may be in camel case. */
type Revision = {entryRevisionRequest: object}

export const createUserEntryRevision = ({entryRevisionRequest}: Revision) =>
  request.post(own('/revisions'), convertCamelToSnakeCase(entryRevisionRequest))

/** Names the entry that it replaces. */
export const updateUserEntryRevision = ({entryRevisionRequest}: Revision) =>
  request.patch(own('/revisions'), convertCamelToSnakeCase(entryRevisionRequest))

export const useMutateCreateUserEntryRevision = () =>
  useMutation({mutationFn: createUserEntryRevision, onSuccess: useInvalidateTime()})

export const useMutateUpdateEmployeeEntryRevision = () =>
  useMutation({mutationFn: updateUserEntryRevision, onSuccess: useInvalidateTime()})
