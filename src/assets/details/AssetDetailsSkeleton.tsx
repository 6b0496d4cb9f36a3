import {styled} from 'styled-components/native'

import {Skeleton} from '@/ui-kit/Skeleton'

const StyledViewSkeleton = styled.View`
  background-color: ${({theme}) => theme.colors.surface};
`
const StyledViewMap = styled.View`
  height: 150px;
  background-color: ${({theme}) => theme.colors.surfaceVariant};
`
const StyledViewCard = styled.View`
  flex-direction: row;
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.md}px;
`
const StyledViewLines = styled.View`
  flex: 1;
  gap: ${({theme}) => theme.spacing.sm}px;
`
const StyledViewRow = styled.View`
  height: 80px;
  padding: 0 ${({theme}) => theme.spacing.md}px;
`
const ROWS = [1, 2, 3, 4, 5]

/** A placeholder while the asset loads. */
export const AssetDetailsSkeleton = () => (
  <StyledViewSkeleton accessible role="status" accessibilityLabel="Loading" aria-busy>
    <StyledViewMap />
    <StyledViewCard>
      <Skeleton shape="circle" borderRadius={30} width={60} height={60} />
      <StyledViewLines>
        <Skeleton size="small" height={16} />
        <Skeleton size="large" height={14} />
        <Skeleton size="medium" height={14} />
      </StyledViewLines>
    </StyledViewCard>
    {ROWS.map(row => (
      <StyledViewRow key={row}>
        <Skeleton size="full" height={60} />
      </StyledViewRow>
    ))}
  </StyledViewSkeleton>
)
