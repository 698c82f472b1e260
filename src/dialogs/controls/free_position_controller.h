#pragma once
// Edits where a part of a button stands, for several of its states at once: a field is empty where they differ.

#include "base/drawing/free_positions.h"
#include "dialogs/arrange/anchoring_button_controller.h"

#include <functional>

class CFDCPositionLibre : public CKXDialChamp
{
public:
    CFDCPositionLibre(const char16_t* pszFenetreInterne, IKXDialChamp* pclParent, std::function<void()> pfnChange);

    // The owner fills these, all for the same size of the button, and then has them shown.
    std::vector<stPositionLibre> m_tabPositions;
    void AffichePosition();

protected:
    tACTIONS pGetTableActions() override;

private:
    void OnChangePosition();
    void MajMenuOptions();
    template <int nOption>
    void Place();
    void RemplitAncrage(CFDCBtnAncrage* pclBouton);
    void OnChangeAncrage(CFDCBtnAncrage* pclBouton);

    CFDCBtnAncrage m_clAncrage{this};
    const std::function<void()> m_pfnChange;
};
