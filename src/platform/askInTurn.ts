import {takeTurns} from './takeTurns'

/** Asks for a permission after all earlier questions are answered. Android treats a second open question as refused. */
export const askInTurn = takeTurns(1)
