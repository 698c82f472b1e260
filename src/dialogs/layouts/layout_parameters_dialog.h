#pragma once
// Asks for which device, orientation and systems a layout is meant.

#include "dialogs/runtime/dialog_pilot.h"
#include "features/layouts/layout_parameters.h"
#include "objects/platforms/window_platforms.h"

#include <functional>

class CDocFenetre;
class CObjetFenetre;

// The internal window "CFIParametreAgencement".
class CFDCParametreAgencement final : public CKXDialChamp
{
public:
    CFDCParametreAgencement(bool bSaisieAutorisee, IKXDialChamp* pclParent)
        : CKXDialChamp(u"CFIParametreAgencement", pclParent), m_bSaisieAutorisee(bSaisieAutorisee)
    {
    }

    // The devices that the window may be shown on; then those who asked are told.
    void InitialisePlateformes(CObjetFenetre& clObjet);
    void FixeParametres(const stPARAMETRESAGENCEMENT& st);
    bool bPrevalide(); // reads the controls; false when somebody objects
    const stPARAMETRESAGENCEMENT& stGetChoix() const { return m_stChoix; }

    using PFNPRET = std::function<void(CFDCParametreAgencement&)>;
    using PFNPREVALIDE = std::function<bool(CFDCParametreAgencement&)>;
    void SurInitialisation(PFNPRET pfn) { m_tabSurInit.push_back(std::move(pfn)); }
    void SurPrevalidation(PFNPREVALIDE pfn) { m_tabPrevalide.push_back(std::move(pfn)); }

protected:
    tACTIONS pGetTableActions() override;

private:
    bool bContientReel(int nPlateforme) const; // a device of that system, no generic one
    void MajBoutons();
    void MajOS();
    void RemplitComboPlateformes();
    void LitParametres();

    CListePlateformePourFenetre m_clPlateformes;
    stPARAMETRESAGENCEMENT m_stChoix;
    const bool m_bSaisieAutorisee;
    bool m_bSansTelephoneTablette = false;
    std::vector<PFNPRET> m_tabSurInit;
    std::vector<PFNPREVALIDE> m_tabPrevalide;
};

class CFParametreAgencement : public CKXDialogPilot
{
public:
    CFParametreAgencement(CDocFenetre& clDoc, bool bModifiable, HWND hParent);

    CFDCParametreAgencement& clGetParametres() { return m_clParametres; }
    void Valide() override;

protected:
    void nInitDialogue() override;

    CDocFenetre& m_clDoc;
    CFDCParametreAgencement m_clParametres;
};

// Changes those of one layout, in one step.
class CFEditeAgencement final : public CFParametreAgencement
{
public:
    CFEditeAgencement(CDocFenetre& clDoc, std::uint64_t qwAgencement, bool bModifiable, HWND hParent);
    void Valide() override;

private:
    const std::uint64_t m_qwAgencement;
    const bool m_bModifiable;
};

// Another layout for the same screen is only of use to a program that chooses by itself: the user says whether he wants
// one. The number is that of the layout that is there.
bool bConfirmeDoublon(HWND hFenetre, int nNumero);
bool bMemeEcran(const stPARAMETRESAGENCEMENT& stA, const stPARAMETRESAGENCEMENT& stB);
