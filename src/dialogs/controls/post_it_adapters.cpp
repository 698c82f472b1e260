#include "dialogs/controls/post_it_adapters.h"

#include "objects/window/window_object.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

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

// ---- All notes of a window -----------------------------------------------------------------------------------------

namespace {
// The note editor of the window's document template, which lives as long as the module.
CPostItEditeur clGetEditeur(const CVueFenetre& clVue)
{
    const auto* pclModele = dynamic_cast<const CDocFenTemplate*>(clVue.pGetDocFenetre()->GetDocTemplate());
    const CPostItEditeur* pcl = pclModele ? pclModele->pGetPostIt() : nullptr;
    return pcl ? *pcl : CPostItEditeur(clVue.pGetObjetFenetre()->nGetType());
}
} // namespace

CPostItEditeurX::CPostItEditeurX(CVueFenetre& clVue) : CPostItEditeur(clGetEditeur(clVue)), m_clVue(clVue) {}

bool CPostItEditeurX::bAccepte() const
{
    return pGetService() && nGetGenre() && pGetService()->bAccepte(m_clVue.pGetObjetFenetre()->sGetNom(), nGetGenre());
}

CPostItPlace CPostItEditeurX::pCreeLocalisation(POINT pt) const
{
    return clCreeCompte<CPostItLocX>(
        m_clVue, stPOSTIT{.nGenre = nGetGenre(), .sElement = m_clVue.pGetObjetFenetre()->sGetNom(), .pt = pt});
}

std::vector<CPostItPlace> CPostItEditeurX::CollecteLocalisations() const
{
    std::vector<CPostItPlace> tab;
    for (stPOSTIT& st : pGetService()->tabGetNotes(m_clVue.pGetObjetFenetre()->sGetNom(), nGetGenre()))
        tab.push_back(clCreeCompte<CPostItLocX>(m_clVue, std::move(st)));
    return tab;
}

void CPostItEditeurX::MasquePostIts() const
{
    if (pGetService()) pGetService()->Masque(m_clVue.m_hWnd);
}

void CPostItEditeurX::AffichePostIts() const
{
    MasquePostIts();
    if (bAccepte()) pGetService()->Affiche(m_clVue.m_hWnd, CollecteLocalisations());
}
