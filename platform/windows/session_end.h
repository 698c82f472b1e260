#pragma once

#include <functional>

// Somebody wants the program to end: a signal (hang-up, interrupt, end) or the desktop's session. Asked in the message
// loop, once at a time. False: it goes on, and so does the session. A signal that comes while the loop doesn't turn
// ends the program at once, if it is the second one.
void SuitFinDemandee(std::function<bool()> pfnTermine);

bool bSansPersonne(); // no screen is there on which anybody could answer
