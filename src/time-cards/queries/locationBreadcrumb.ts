import {useMutation} from '@tanstack/react-query'

import type {Coordinates} from '@/api-types/people'

import {own, request, SOURCE_APPLICATION_ID} from '../requests'

type Breadcrumb = {currentLocation: Coordinates}

export const createLocationBreadcrumb = ({currentLocation: {latitude, longitude}}: Breadcrumb) =>
  request.post(own('/location-breadcrumbs'), {
    source_application_id: SOURCE_APPLICATION_ID,
    latitude,
    longitude,
  })

export const useLocationBreadCrumb = () => useMutation({mutationFn: createLocationBreadcrumb})
