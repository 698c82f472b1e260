/*
 * Puts a window on another platform while its description is open, and makes the change to record
 * once it is accepted. The constructor builds a change with pCreeModif and runs it directly on the
 * document; Termine takes it back. Since pCreeModif reads the state of the window at the moment of
 * the call, the change to record must be built after Termine, when the window is on its own
 * platform again.
 */
#include "description/tabs/window/tried_platform.h"

#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_parameters.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/window_platforms.h"
#include "view/document/window_document.h"

#include <utility>

namespace {
// Of a window without layouts. Undo and redo are the same exchange.
class CModifPlateforme final : public CFoncUtil
{
public:
    explicit CModifPlateforme(const CTReference<IPlateforme>& clPlateforme) : m_clPlateforme(clPlateforme) {}

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        CObjetFenetre& clObjet = *static_cast<CDocFenetre*>(pclDoc)->pGetObjetFenetre();
        const CTReference<IPlateforme> clAvant(clObjet.pGetPlateforme());
        // With the window on A and B to set, the window gets B and the member keeps A; the next
        // call swaps them back.
        ChangePlateforme(clObjet, std::exchange(m_clPlateforme, clAvant));
        pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_POSITION | MAJ_ACTIONBAR);
        return true;
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override
    {
        constexpr UINT TEXTE_PLATEFORME = 24497;
        sTexte = sTexteRessource(TEXTE_PLATEFORME);
    }

private:
    CTReference<IPlateforme> m_clPlateforme; // to set next
};
} // namespace

CEssaiPlateforme::CEssaiPlateforme(CDocFenetre& clDoc, CTReference<IPlateforme> clPlateforme)
    : m_clDoc(clDoc), m_clPlateforme(std::move(clPlateforme)), m_pclFonc(pCreeModif())
{
    m_pclFonc->bExecute(&m_clDoc, nullptr);
    Retient(m_clDoc);
}

std::unique_ptr<CFoncUtil> CEssaiPlateforme::pCreeModif() const
{
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    const CAgencementEd* pclAgencement = clFenetre.clGetAgencements().pGetCourant();
    if (!pclAgencement) return std::make_unique<CModifPlateforme>(m_clPlateforme);
    stPARAMETRESAGENCEMENT st = stGetParametres(*pclAgencement); // other layouts have their own parameters
    st.clPlateforme = pCreeFenPlateforme(m_clPlateforme.pclGet());
    const DWORD dwMasque = CAgencementEd::nMasqueDePlateforme(m_clPlateforme->nGetCode());
    // A mask of 0 stays 0. A mask of 6 with a platform bit of 1 becomes 1, while a mask of 3 has
    // the bit and stays.
    if (st.dwMasque && !(st.dwMasque & dwMasque)) st.dwMasque = dwMasque;
    return pCreeModifParametres(clFenetre, *pclAgencement, std::move(st));
}

void CEssaiPlateforme::Termine()
{
    Oublie();
    TermineEssai();
}

void CEssaiPlateforme::TermineEssai()
{
    // The member is emptied before the undo, so a second call, such as the destructor's after
    // Termine, does nothing.
    if (const auto pclFonc = std::exchange(m_pclFonc, nullptr)) pclFonc->bAnnule(&m_clDoc, nullptr);
}
