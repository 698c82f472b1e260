#include "dialogs/controls/post_it_adapters.h"

#include "base/host/host_services.h"
#include "objects/window/window_object.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

int nGenrePostIt(int nTypeObjet)
{
    static constexpr int GENRES[][3] = {{2, 258, 3}, {8, 259, 12}, {18, 260, 15}, {20, 261, 16}};
    for (const auto& [nType, nAutreType, nGenre] : GENRES)
        if (nTypeObjet == nType || nTypeObjet == nAutreType) return nGenre;
    return 0;
}

// ---- One note -------------------------------------------------------------------------------------------------------

POINT CPostItLocX::EcranDepuisFenetre(POINT pt) const
{
    RECT rc{pt.x, pt.y, pt.x, pt.y};
    m_clVue.ConvertitRectClient(rc);
    return {rc.left, rc.top};
}

POINT CPostItLocX::FenetreDepuisEcran(POINT pt) const { return m_clVue.ptFenetre(pt); }

int CPostItLocX::nGetZoom() const { return m_clVue.nGetZoom(); }

bool CPostItLocX::bPeutModifier() { return m_clVue.pGetDocFenetre()->bPeutModifier(); }

void CPostItLocX::MarqueModifie() { m_clVue.pGetDocFenetre()->SetModifiedFlag(TRUE); }

// ---- All of a window ------------------------------------------------------------------------------------------------

CPostItEditeurX::CPostItEditeurX(CVueFenetre& clVue)
    : m_clVue(clVue),
      m_pclService(nAppelleApplicationHote<IServicePostIt>(SERVICE_POSTIT)),
      m_nGenre(nGenrePostIt(clVue.pGetObjetFenetre()->nGetType()))
{
}

bool CPostItEditeurX::bAccepte() const
{
    return m_pclService && m_nGenre && m_pclService->bAccepte(m_clVue.pGetObjetFenetre()->sGetNom(), m_nGenre);
}

CPostItPlace CPostItEditeurX::pCreeLocalisation(POINT pt) const
{
    return clCreeCompte<CPostItLocX>(
        m_clVue, stPOSTIT{.nGenre = m_nGenre, .sElement = m_clVue.pGetObjetFenetre()->sGetNom(), .pt = pt});
}

std::vector<CPostItPlace> CPostItEditeurX::CollecteLocalisations() const
{
    std::vector<CPostItPlace> tab;
    for (stPOSTIT& st : m_pclService->tabGetNotes(m_clVue.pGetObjetFenetre()->sGetNom(), m_nGenre))
        tab.push_back(clCreeCompte<CPostItLocX>(m_clVue, std::move(st)));
    return tab;
}

void CPostItEditeurX::MasquePostIts() const
{
    if (m_pclService) m_pclService->Masque(m_clVue.m_hWnd);
}

void CPostItEditeurX::AffichePostIts() const
{
    MasquePostIts();
    if (bAccepte()) m_pclService->Affiche(m_clVue.m_hWnd, CollecteLocalisations());
}
