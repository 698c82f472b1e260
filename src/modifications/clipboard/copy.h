#pragma once
// Selected controls, or the whole window, are copied to the clipboard.

#include "editing/transfer/data_sources.h"
#include "modifications/common/selected_elements.h"

class CDocEdite;

// Nothing changes, and nothing is recorded for undo; scripts and macros know it as a command.
class CFenCopieDansPressePapier final : public CFoncUtil
{
public:
    CFenCopieDansPressePapier() = default; // for the automation
    explicit CFenCopieDansPressePapier(CListeElementsBase tabSelection) : m_tabSelection(std::move(tabSelection)) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument*, CView*) override { return false; }
    bool bEnregistrable() override { return false; }
    bool bModifieDocument() override { return false; }

    void sGetDescription(CXYString& sTexte) override { sTexte.Vide(); }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    CListeElementsBase m_tabSelection; // empty: the window
};

// Without elements, the window. What belongs with the elements is copied, too. It stays on the clipboard whatever
// becomes of them. False when the clipboard can't be had.
bool CopieSelectionDansPressePapier(CDocEdite& clDoc, std::span<CEBase* const> tabSelection);
bool CopieElementDansPressePapier(CDocEdite& clDoc, CEBase* pclElement);

// In the macro that the user records, if he does: for copies that are made without the clipboard.
void EnregistreCopie();

// The data that copying puts on the clipboard, for those who paste them without it.
CSourcePtr<COleChampFenetreDataSource> pCreeSourceDonneesSelection(CDocEdite& clDoc,
                                                                   std::span<CEBase* const> tabSelection);
