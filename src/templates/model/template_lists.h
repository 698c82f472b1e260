#pragma once
// The list of templates, with pictures, that dialogs show inside a control of theirs; and the same below a combo.

#include "base/containers/reference_counting.h"
#include "base/values/variant_value.h"
#include "templates/model/template_enumeration.h"

#include <vector>

class CObjetFenetre;
class IKXDialChamp;
class IPlateforme;

// What the user does in the list. Each is told the template and the text of its row.
class IEnumGabaritFICallBack
{
public:
    virtual void OnClic(const CNomEdition&, const CXYString& /*sLigne*/) {}
    virtual void OnSelection(const CNomEdition&, const CXYString&) {}
    virtual void OnAjouteLigne(const CNomEdition&, const char16_t* /*pszZone*/, int /*nLigne*/) {
    } // the callback may mark the row
    virtual void OnDoubleClic(const CNomEdition&, const CXYString&) {}
    virtual void OnClicVue(const CNomEdition&, const CXYString&) {} // on the large picture

protected:
    ~IEnumGabaritFICallBack() = default;
};

// A template, as the row of a list shows it.
struct stLIGNEGABARIT
{
    static constexpr COLORREF SANS_COULEUR = 0xFF000000;

    CTReference<IEnumGabaritItem> clItem;
    int nCategorie = clItem ? clItem->nGetCategorieAffichee() : 0;
    COLORREF clCouleur = SANS_COULEUR;
    int nEtat = 0;
    bool bVisible = true;
    CXYString sLigne{};
};

// Made by the template manager. The client chooses what the list shows, has its window loaded into a control, and reads
// the choice, also once the window is gone.
class IEnumGabaritFI : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() { return 7; }

    // ---- Before the window is loaded. Without a list it has all templates.
    virtual void SetListeGabarits(std::vector<stLIGNEGABARIT> tabGabarits) = 0;
    virtual void SetAvecAucun(bool bAvecAucun) = 0;                  // the first row is none
    virtual void SetCallBack(IEnumGabaritFICallBack* pclClient) = 0; // the client's; it outlives the window
    virtual void SetMasqueEdition(int nEditions) = 0;                // of lists for both: the others are folded

    // ---- What the pictures show
    virtual void ApercuStandard() = 0;
    virtual void ApercuFenetreProjet(CObjetFenetre& clObjet, int nPlan, int nModele, int nMiseEnPage) = 0;
    virtual void OptionsApercu(DWORD dwOptions) = 0; // with which that window takes the template
    virtual void ApercuFenetreExemple() = 0;
    virtual void ApercuFenetreExempleMobile(IPlateforme* pclPlateforme) = 0;
    virtual void ApercuElementHote(int nModele, int nMiseEnPage) = 0; // the window that a pattern of the host makes
    virtual void ApercuSuffixe(const CXYString& sSuffixe) = 0;

    // ---- The window
    virtual const char16_t* pszGetNomFenetre() = 0;
    virtual void PrepareFenetreInterne() = 0; // right before it is loaded
    virtual void Remplit() = 0;
    virtual void ArreteApercus() = 0;
    virtual int nGetModeVue() = 0; // 0 small pictures, 1 a large one
    virtual void SetModeVue(int nMode) = 0;

    // ---- The choice
    virtual bool bSelectionnePremier() = 0;
    virtual bool bSelectionneGabarit(const CNomEdition& clGabarit) = 0; // false, and as it was, when it isn't there
    virtual CNomEdition GetGabaritSelectionne() = 0;                    // no name without a selection
    virtual CXYString pszGetLigneComplete() = 0;
    virtual bool bGetApercuGabarit(const CNomEdition& clGabarit, CAny& clImage) = 0; // made at once
};

// A list of templates below a combo of a dialog, in place of its own list: the rows are those of the combo, with their
// colours and states, and the hidden value of each is the template's text. In the dialog's file it has
// popup=PopupListeGabaritEx.
class IEnumGabaritCombo : public IInterfaceAddRefRelease
{
public:
    virtual void SetNomCombo(const CXYString& sCombo, IKXDialChamp& clParent) = 0; // before the dialog is filled
    virtual IEnumGabaritFI* pGetListe() = 0;
};
