import {takeTurns} from './takeTurns'

/** Asks the user for a permission once all earlier questions are answered: Android takes a second one for refused. */
export const askInTurn = takeTurns(1)
