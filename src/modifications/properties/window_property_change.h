#pragma once
// A property of the window itself gets another value.

#include "features/arrange/tab_order_commands.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/saved_values.h"
#include "objects/platforms/window_platforms.h"

class CDocFenetre;
class CEFenetre;

// What the window does about it is undone with it: its size, its limits, the cells of its message bar, the label that
// shows its title.
class CModifPropFenetre final : public CGroupeFoncUtil, public CFoncSubHeritage
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    CModifPropFenetre() = default;                                        // for the automation
    CModifPropFenetre(int nPropriete, const CAny& clValeur, int nLangue); // language 0: all of them

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    // Done again on another window, while nothing is selected in it. A name is never repeated.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;

private:
    void Memorise(CDocFenetre& clDoc);
    bool bEcrit(CDocFenetre& clDoc);
    void MajCasesBarre(CDocFenetre& clDoc);
    void Renomme(CDocFenetre& clDoc, const CXYString& sNom) const;
    void Montre(CDocFenetre& clDoc) const;
    void SuitCadre(CEFenetre& clFenetre) const;

    int m_nPropriete = -1;
    stANYMULTI m_stValeur;
    CXYString m_sAncienNom;       // of the window or of its main menu, when that is what changes
    CEBase* m_pclTitre = nullptr; // the label that shows the title
    CValeursSauvees m_clValeurs;
    CCadreGarde m_clCadre;
    CMajOrdreNavAuto m_clOrdre;
};

// The change of a property of the window, or of one of its controls. What is anchored there follows another size.
std::unique_ptr<CFoncUtil> pCreeModifProp(CEBase& clElement, int nPropriete, const CAny& clValeur, int nLangue);
// The change of a property, with what is anchored staying as it is.
std::unique_ptr<CFoncUtil> pCreeModifPropSeule(CEBase& clElement, int nPropriete, const CAny& clValeur, int nLangue);
