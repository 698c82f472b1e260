#pragma once
// A property of controls gets another value.

#include "features/arrange/tab_order_commands.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/saved_values.h"
#include "modifications/common/selected_elements.h"
#include "modifications/common/stacked_property_change.h"

class CDocEdite;
class CEFenetre;

// Whatever the elements do about their new value, further changes of the document among it, is undone with it. Elements
// without the property are left alone.
class CModifPropChamp : public CFoncInfoRad, public CFoncSubHeritage
{
    DECLARE_CLASSE_RUNTIME(CFoncInfoRad)

    CModifPropChamp() = default; // for the automation
    // Language 0 is the one that is shown.
    CModifPropChamp(CListeElementsBase tabElements, int nPropriete, const CAny& clValeur, int nLangue);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    bool bAppliqueDirect() override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"Propriete"; }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    // Done again on what is selected then. A name is never repeated.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    eREJEU nAjusteRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bRattacheRejeu(CReplayFoncUtilSelection& clSelection) override;

protected:
    struct stCHANGE
    {
        CEBase* pclElement;
        bool bChange = false;       // the element has the property, and took the value
        bool bDejaModifiee = false; // the user had changed it before
        stANYMULTI stAncienne{};
    };

    // Before the first execution; false leaves the element alone.
    virtual bool bMemorise(stCHANGE& st);
    virtual void Complete(CEBase&) const {} // once an element has the new value
    // What the element changes by itself with this property.
    void MemoriseSuite(CEBase& clElement, int nPropriete) { m_clSuites.Memorise(clElement, nPropriete); }

private:
    bool bEcrit(CDocEdite* pclDoc, CEBase& clElement, const stANYMULTI& stValeur, bool bPremiere);
    void Reagit(CDocEdite* pclDoc, CEBase& clElement, const stANYMULTI& stValeur, bool bPremiere);
    bool bRenomme(CDocEdite& clDoc, CEBase& clElement, const stANYMULTI& stValeur, bool bPremiere);
    void AppliqueATous(CDocEdite* pclDoc, bool bPremiere);
    void MemoriseTitre(CEFenetre& clFenetre);
    void RendValeurs(CDocEdite* pclDoc);
    void OteMiseEnForme(CEBase& clElement, bool bPremiere);
    void MajZoneIFrame(CDocEdite& clDoc, const CEBase& clElement);
    void Montre(CDocEdite* pclDoc, CView* pclVue) const;
    void FixeElements(const CListeElementsBase& tabElements);
    CListeElementsBase tabGetElements() const;

    std::vector<stCHANGE> m_tabChanges;
    int m_nPropriete = -1;
    stANYMULTI m_stValeur;
    int m_nLangue = 0; // the one that language 0 stood for
    CValeursSauvees m_clSuites, m_clSuitesApres;
    CGeometrieSauvee m_clGeometrie;
    CMajOrdreNavAuto m_clOrdre;
};

// The kind of value of an edit control: it brings its own mask.
class CModifPropTypeSaisie final : public CModifPropChamp
{
public:
    CModifPropTypeSaisie() = default; // for the automation
    CModifPropTypeSaisie(CListeElementsBase tabElements, const CAny& clValeur, int nLangue);

    const char16_t* pszGetNomCommande() override { return u"ProprieteTypeSaisie"; }

protected:
    bool bMemorise(stCHANGE& st) override;
    void Complete(CEBase& clElement) const override;
};

// Amounts in two currencies, with the settings that go with them.
class CModifPropAttEuro final : public CModifPropChamp
{
public:
    CModifPropAttEuro(CListeElementsBase tabElements, const CAny& clValeur, int nLangue);

    // What the properties become when amounts in two currencies are switched on.
    void DefinitProprietesEuro(std::span<const int> tabProprietes, std::span<const CAny> tabValeurs);

    const char16_t* pszGetNomCommande() override { return u"ProprieteEuro"; }

protected:
    bool bMemorise(stCHANGE& st) override;
    void Complete(CEBase& clElement) const override;

private:
    std::vector<std::pair<int, CAny>> m_tabReglages;
};

// The right one for that property; language 0 is the one that is shown.
std::unique_ptr<CModifPropChamp> pCreeModifPropChamp(CEBase& clElement, int nPropriete, const CAny& clValeur,
                                                     int nLangue);
std::unique_ptr<CModifPropChamp> pCreeModifPropChampMulti(CListeElementsBase tabElements, int nPropriete,
                                                          const CAny& clValeur, int nLangue);

// "modification ancrage de 'BTN_1'"
void DecritModifPropriete(int nPropriete, std::span<CEBase* const> tabElements, CXYString& sTexte);

// A property and its value as scripts write them. False, with the script's error, when there is no such property; and
// for values that no script can hold.
bool bPrendPropriete(IPiloteCommande& clParametres, int& nPropriete, CAny& clValeur);
bool bParametresPropriete(int nPropriete, const CAny& clValeur, CXYString& sTexte);
