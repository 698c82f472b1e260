#pragma once
// The looks of one control are given to others.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/buffer_variants.h"
#include "elements/looks/shared_colours.h"
#include "elements/looks/style_overrides.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/saved_geometry.h"

class CEBase;
class CEChamp;

constexpr UINT TEXTE_COPIESTYLE = 4271;

// The looks that the user has picked up, as they were then; one for the whole module.
class COrigineStyle
{
public:
    ~COrigineStyle();
    static const COrigineStyle* pGet(); // null while clicks select as usual
    static void Choisit(CEBase& clElement);
    static void Oublie();

    bool bEst(const CEBase& clElement) const;
    const CEChamp& clGetCopie() const { return *m_pclCopie; } // of no window
    // The whole looks for a control that can take them, else the parts that both have.
    std::unique_ptr<CFoncUtil> pCreeCopie(CEBase& clElement) const;
    // The selected control that a script may give them to; null, and the error told, without.
    static CEBase* pGetCiblePilote(IPiloteCommande& clParametres, CView* pclVue);
    static const COrigineStyle& clGetPourPilote(); // for that control; the next clicks select as usual

private:
    friend class CCopieStyleChamp;
    std::uint64_t m_qwElement = 0;
    int m_nType = -1;
    CSimpleBuffer m_clDonnees;
    CCouleursCommunes m_tabCouleurs;
    std::unique_ptr<CEChamp> m_pclCopie;
    CListeSurchargeStyle m_clSurcharges;
};

class CCopieStyleChamp final : public CFoncUtil, public CFoncSubHeritage
{
public:
    CCopieStyleChamp() = default; // for the automation
    CCopieStyleChamp(const COrigineStyle& clOrigine, CEBase& clElement) { Prend(clOrigine, clElement); }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    unsigned nGetTailleObjet() override { return sizeof *this; }
    const char16_t* pszGetNomCommande() override { return u"CopieStyleChamp"; }
    bool bGetParametres(CXYString&) override { return true; }
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    void Prend(const COrigineStyle& clOrigine, CEBase& clElement);
    bool bEchange();
    bool bRejoue(CDocument& clDoc);

    CEBase* m_pclElement = nullptr;
    CSimpleBuffer m_clDonnees; // the looks to apply next
    CCouleursCommunes m_tabCouleurs;
    CListeSurchargeStyle m_clSurcharges;
    CGeometrieSauvee m_clGeometrie;
};
