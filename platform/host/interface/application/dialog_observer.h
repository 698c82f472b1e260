#pragma once

#include "platform/windows/types.h"

// Is told of the dialogs that modules show. Every beginning has its end.
class IObservateurDialogues
{
public:
    virtual void DialogueOuvert(HWND hDialogue) = 0;
    virtual void DialogueFerme(HWND hDialogue) = 0;
    virtual void EvenementDebut(HWND hDialogue) = 0;
    virtual void EvenementFin(HWND hDialogue) = 0;

protected:
    virtual ~IObservateurDialogues() = default;
};
