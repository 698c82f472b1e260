/*
 * Records which open description belongs to which document template, and passes selections and
 * requests for a refresh on to it. A selection waits in m_tabAttente, a document in
 * m_pclDocAttente, until the dialog handles the message that DemandeRafraichissement sends.
 */
#include "editing/layers/non_modal_description.h"

#include "elements/base/element.h"

#include <map>
#include <set>

namespace {
auto& tabDescriptions()
{
    static std::map<const CDocTemplate*, CFDescNonModalSync*> s_tab;
    return s_tab;
}
} // namespace

CFDescNonModalSync::~CFDescNonModalSync()
{
    // The map holds bare pointers, so each entry with this object must go, under whatever template
    // it stands.
    std::erase_if(tabDescriptions(), [this](const auto& paire) { return paire.second == this; });
}

CFDescNonModalSync* CFDescNonModalSync::pGetDescription(const CDocTemplate* pclModele)
{
    const auto it = tabDescriptions().find(pclModele);
    return it == tabDescriptions().end() ? nullptr : it->second;
}

void CFDescNonModalSync::FixeDescriptionNonModale(const CDocTemplate* pclModele, CFDescNonModalSync* pclDescription)
{
    if (pclDescription)
        tabDescriptions()[pclModele] = pclDescription;
    else
        tabDescriptions().erase(pclModele);
}

void CFDescNonModalSync::DocumentFerme(const CDocFenetre& clDoc)
{
    // A description can stand under several templates; the set has it handled once and keeps the
    // loop off the map itself.
    std::set<CFDescNonModalSync*> tab;
    for (const auto& [pclModele, pcl] : tabDescriptions()) tab.insert(pcl);
    for (CFDescNonModalSync* pcl : tab) {
        pcl->m_tabAttente.RemoveAll(); // the next refresh takes the selection as it is then
        if (pcl->m_pclDocAttente == &clDoc) pcl->m_pclDocAttente = nullptr;
        if (pcl->pGetDocument() != &clDoc) continue;
        pcl->DetacheDocument();
        pcl->DemandeRafraichissement(nullptr);
    }
}

bool CFDescNonModalSync::bContientElement(const CEBase* pclElement) const
{
    return m_tabDecrits.nIndice(pclElement) >= 0;
}

void CFDescNonModalSync::MemoriseSelection(const CElementSelectionArrayEx& tabElements)
{
    if (!m_bSuspendu) m_tabAttente.Copy(tabElements);
}

void CFDescNonModalSync::DemandeRafraichissement(CDocFenetre* pclDoc)
{
    if (m_bSuspendu) return;
    // Comes before the test for a running request, so that a later call can still change the
    // awaited document.
    if (pclDoc && pclDoc != pGetDocument()) m_pclDocAttente = pclDoc;
    if (m_bRafraichissement) return;
    // Set before sending, because SendMessageW returns only after the dialog has handled the
    // message and may have cleared the flag.
    m_bRafraichissement = true;
    SendMessageW(m_hFenetre, WM_ACTIONEXTERNE, reinterpret_cast<WPARAM>(u"RAFRAICHIR"), 0);
}
