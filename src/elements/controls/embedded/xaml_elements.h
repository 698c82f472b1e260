#pragma once
// Controls that a XAML engine renders in the program.

#include "elements/controls/embedded/embedded_control_base.h"

class CESupportListView;

// A XAML document; without one, a sample.
class CEChampXaml : public CEChampSubstitut
{
public:
    static constexpr int TYPE = 36;

    explicit CEChampXaml(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void FixeValeurApercu(const CAny& clValeur) override;
};

// Pictures with captions on a ring. Its initial content has a line for each: the caption, a tab, the picture.
class CEChampXamlCarrousel : public CEChampIncorpore
{
public:
    static constexpr int TYPE = 37;

    explicit CEChampXamlCarrousel(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEChampXamlCarrousel() override;
    CESupportListView* pGetSupportListView(); // shown where the program can't turn pictures; made when first asked for
    void ReconstruitSousElements() override;
    int nGetTypeElement() const override { return TYPE; }

    // The control holds its items, and never a control.
    bool bEstConteneur() const override { return true; }
    bool bAccepteEnfantType(int) const override { return false; }
    bool bAccepteFils(WORD) const override { return false; }
    bool bEnfantsDansBuffer() const override { return false; }

    void RemplitContenuExemple(const CAny& clContenu) override;
    void FixeValeurApercu(const CAny& clValeur) override;
    bool bCreeFenetre(HWND hwndParent) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    bool bGetTailleContenu(int& cx, int& cy) const override; // of the background picture; false without one
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    CStyleElement* pCreeElementStyle(int nIndice) override;
    bool bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const override;

    // Lines and fields count from 0; missing ones are added.
    static void ModifieChampContenu(CXYString& sContenu, int nLigne, int nChamp, const CXYString& sValeur);

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    static bool ModifieImageContenu(CEBaseCommun& clElement, const stDEPMULTI& stImage);
    void AjouteItem(const CXYString& sLibelle, const CAny& clImage);
    void ListeFichiersListe(int nLangue, CListeDepMulti& tabFichiers) const;

    std::unique_ptr<CESupportListView> m_pclListView;
};

// Pictures on the faces of a cube.
class CEChampXamlCube : public CEChampSubstitut
{
public:
    static constexpr int TYPE = 38;

    explicit CEChampXamlCube(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void RemplitContenuExemple(const CAny&) override {}
    bool bGetTailleContenu(int& cx, int& cy) const override; // the size of the picture; false without one
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
};
