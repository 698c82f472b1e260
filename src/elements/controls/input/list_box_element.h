#pragma once

#include "elements/base/control_element.h"

// The lines of a text; an empty piece is a line too.
std::vector<CXYString> tabLignesContenu(CXYString sContenu);
CXYString sItemExemple(int nNumero); // "Elément 3"
IObjetVivant& clAjouteItem(IObjetVivant& clListe, const CXYString& sTexte);
// What the mouse resizes then holds a whole number of rows, or of cells both ways, and the pixels to spare.
void FixePasItems(const CEChamp& clChamp, bool bCellules, int nEnPlus);
// What a control declares of the file that fills it; false for one that is filled otherwise.
bool bGetFichierParcouru(const CEBase& clElement, stSOUSELEMENTDECLARE& stSousElement);

// What lists of texts and of images share.
class CEChampListeBase : public CEChamp
{
public:
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    // The lines of the initial content, or samples; nothing for a list that data fill.
    void RemplitContenuExemple(const CAny& clContenu) override;
    void FixeValeurApercu(const CAny& clValeur) override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;
    bool bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int nPropriete) const override;

protected:
    using CEChamp::CEChamp;
    void InitialiseChamp(bool bNouveau) override;
    virtual void AjouteItemExemple(const CXYString& sTexte) = 0;
};

class CEChampListe : public CEChampListeBase
{
public:
    static constexpr int TYPE = 7;

    explicit CEChampListe(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void InitialiseNouvelElement() override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

protected:
    void AjouteItemExemple(const CXYString& sTexte) override { clAjouteItem(*pGetChampVivant(), sTexte); }
};
