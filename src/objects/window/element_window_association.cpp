/*
 * Finds the window object of an element by climbing to the top of its tree and looking that up in
 * a map. The module's steps make and delete the one shared association. Clients enter its list
 * when they are made and leave it when they die, so they must be gone before the association is
 * deleted.
 */
#include "objects/window/element_window_association.h"

#include "elements/window/window_element.h"
#include "module/services/module_steps.h"
#include "objects/window/window_object.h"

#include <utility>

CAssocEtoO* g_pclAssocEtoO = nullptr;

namespace {
const CEtapeModule s_clDebut(eETAPEMODULE::Construction, [](CEditFenetre&) {
    g_pclAssocEtoO = new CAssocEtoO;
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::Destruction, [](CEditFenetre&) {
    delete std::exchange(g_pclAssocEtoO, nullptr);
    return true;
});
} // namespace

CAssocEtoOClientItem::CAssocEtoOClientItem(CAssocEtoO* pclAssoc) : m_pclAssoc(pclAssoc)
{
    if (m_pclAssoc) m_pclAssoc->m_tabClients.push_back(this);
}

CAssocEtoOClientItem::~CAssocEtoOClientItem()
{
    if (m_pclAssoc) std::erase(m_pclAssoc->m_tabClients, this);
}

CObjetFenetre* CAssocEtoOClientItem::pCherche(const CElementSelection* pclElement) const
{
    if (!m_pclAssoc) return nullptr;
    while (pclElement && pclElement->pGetParent()) pclElement = pclElement->pGetParent();
    // Null is never a key, so a null element simply isn't found.
    const auto it = m_pclAssoc->m_tabObjets.find(pclElement);
    return it == m_pclAssoc->m_tabObjets.end() ? nullptr : it->second;
}

// Clients may come while others are told: they are told too.
void CAssocEtoO::AjouteObjet(CObjetFenetre& clObjet)
{
    if (!clObjet.pGetFenetre()) return;
    m_tabObjets[clObjet.pGetFenetre()] = &clObjet;
    // By index, since a client that comes meanwhile may reallocate the list.
    for (std::size_t i = 0; i < m_tabClients.size(); ++i) m_tabClients[i]->OnAjouteObjet(clObjet);
}

void CAssocEtoO::RetireObjet(CObjetFenetre& clObjet)
{
    if (!clObjet.pGetFenetre()) return;
    // Erased before the clients are told: pCherche no longer finds the object during
    // OnRetireObjet.
    m_tabObjets.erase(clObjet.pGetFenetre());
    for (std::size_t i = 0; i < m_tabClients.size(); ++i) m_tabClients[i]->OnRetireObjet(clObjet);
}
