#pragma once
// The order in which the controls of each container are initialised when their window opens.

#include "modifications/common/selected_elements.h"

// Controls that the container's order doesn't name yet come last, as they lie in it.
CListeElementsBase tabGetOrdreInitialisation(const CEBase& clConteneur);
int nIndiceOrdreInitialisation(const CEBase& clChamp, const CEBase& clConteneur); // -1: not a control of the container

class CModifOrdreInitialisation final : public CFoncUtil
{
public:
    struct stORDRE
    {
        CEBase* pclConteneur;
        CListeElementsBase tabChamps;
    };
    explicit CModifOrdreInitialisation(const std::vector<stORDRE>& tabOrdres);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override { return EchangeOrdres(*pclDoc); }
    bool bRefait(CDocument* pclDoc, CView*) override { return EchangeOrdres(*pclDoc); }
    unsigned nGetTexteDescription() override { return 8822; } // "modification de l'ordre d'initialisation"
    const char16_t* pszGetNomCommande() override { return u"XX"; }

private:
    bool EchangeOrdres(CDocument& clDoc);

    std::vector<std::pair<CEBase*, std::vector<std::uint64_t>>> m_tabOrdres; // the identifiers to write next
};
