#pragma once

#include "base/containers/reference_counting.h"
#include "elements/window/support_window.h"
#include "modifications/common/selected_elements.h"

class CDocEdite;
class CObjetFenetre;
class ICodeObjet;

// An agenda or planning shows another period than before, which the next one followed after so many days (0: a month).
// Buttons that lead there follow.
void SuitPeriode(CObjetFenetre& clObjet, const CEBase& clChamp, int nAvant);

// Puts buttons that change the period, and the name of the month, above a new agenda or planning. They come with their
// code from a window that is shipped with the editor, in which they stand above such a control.
class CCreationBarreTemps
{
public:
    explicit CCreationBarreTemps(CEBase& clChamp);
    ~CCreationBarreTemps();

    // The steps are changes of the document. False, without a message, when there is no bar for the control, or no
    // room.
    bool nCreeBarre(CDocEdite& clDocument);

private:
    struct stMODELE;

    bool bChargeModele();
    bool bPrepareBarre();
    void EcritMois();
    void RenommeBarre();
    void AdaptePas();
    bool bCopieBarre();
    void bAjusteChamp();
    void bCopieCode();
    void Termine();

    int nGetHauteurBarre() const;                                     // with the gap below it
    CXYString sGetCode(const CEBase& clModele, int nEvenement) const; // with the names of the edited window

    CEBase* const m_pclChamp;
    const stMODELE* m_pstModele = nullptr;
    CDocEdite* m_pclDocument = nullptr;
    CTReference<CObjetFenetre> m_pclObjetModele;
    ICodeObjet* m_pclCodeModele = nullptr;
    CEBase* m_pclChampModele = nullptr;
    CListeElementsBase m_tabBarre; // first those of the model, then those that were pasted
    std::unique_ptr<CXAutoCreateSCSupport> m_clSupport;
    std::vector<std::pair<CXYString, CXYString>> m_tabRenommes;
};
