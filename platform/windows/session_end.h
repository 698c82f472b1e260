#pragma once

#include <functional>

// Somebody wants the program to end: a signal (hang-up, interrupt, end) or the desktop's session. Asked in the message
// loop, once at a time. False: it goes on, and so does the session. A signal that comes while the loop doesn't turn
// ends the program at once, if it is the second one.
void SuitFinDemandee(std::function<bool()> pfnTermine);

// While one lives, such a signal also ends a read that waits for somebody to type.
class CLectureInterruptible
{
public:
    CLectureInterruptible();
    ~CLectureInterruptible();
    CLectureInterruptible(const CLectureInterruptible&) = delete;
    CLectureInterruptible& operator=(const CLectureInterruptible&) = delete;
};
bool bSignalRecu(); // and the message loop hasn't asked yet

bool bSansPersonne(); // no screen is there on which anybody could answer
