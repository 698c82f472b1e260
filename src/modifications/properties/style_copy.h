#pragma once
// The looks of one control are given to others.

#include "autres/commun_editeur/undo/command_objects.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "features/templates/saved_looks.h"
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
    CGabaritChamp m_clLooks; // but for a button's own picture
    bool m_bFace = false;    // the picture behind the words is one of the looks
    CCouleursCommunes m_tabCouleurs;
    std::unique_ptr<CEChamp> m_pclCopie;
};

class CCopieStyleChamp final : public CGroupeFoncUtil, public CFoncSubHeritage
{
public:
    CCopieStyleChamp() = default; // for the automation
    CCopieStyleChamp(const COrigineStyle& clOrigine, CEBase& clElement) { Prend(clOrigine, clElement); }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString&) override { return true; }
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    void Prend(const COrigineStyle& clOrigine, CEBase& clElement);
    bool bDonneAspect();
    void Rejoue(CDocument& clDoc);

    CEChamp* m_pclChamp = nullptr;
    CGabaritChamp m_clLooks;
    bool m_bGardePhoto = false; // behind the words of a button
    CCouleursCommunes m_tabCouleurs;
    CAspectsSauves m_clAspects; // to give next
    CGeometrieSauvee m_clGeometrie;
};
