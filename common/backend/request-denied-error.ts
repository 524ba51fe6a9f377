/** It was sent by somebody who may not do it, or is signed out by now. They have been told, and led away: whoever waited for the answer leads nowhere. */
export class RequestDeniedError extends Error {}
