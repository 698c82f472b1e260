/*
 * Passes project and element events on to subscribers, and keeps a map of the full dotted names of
 * what windows contain. Each event first updates that map and then goes to the subscribers, so a
 * subscriber that asks for names sees them as they are after the event. Window declarations fill
 * the same map between DebutDeclaration and FinDeclaration, and tabGetNoms and ParcourtNoms read
 * it by prefix.
 */
#include "platform/host/application/notifications.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "base/host/editor_interface.h"
#include "elements/base/element.h"
#include "platform/host/interface/project/project.h"

void CNotificationsHote::Diffuse(int, ULONGLONG ullCode, const STInfoExplorateur& stElement, DWORD dwSousCode,
                                 const void* pDonnees)
{
    DiffuseEvenement({ullCode, &stElement, dwSousCode, pDonnees, nullptr});
}

// Whoever is called may subscribe or leave: the next one is looked up again after each call.
void CNotificationsHote::DiffuseEvenement(const stEVENEMENTHOTE& stEvenement)
{
    SuitNoms(stEvenement);
    // Taken once before the loop, so a subscriber added by a callback has a higher number and
    // stays out of this round.
    const int nDernier = m_nDernier; // later ones don't hear of what happened before
    for (auto it = m_tabAbonnes.begin(); it != m_tabAbonnes.end() && it->first <= nDernier;) {
        const int nNumero = it->first;
        const stABONNE& st = it->second;
        // An event with a class reaches subscribers of that class only; without one, a shared bit
        // decides. Mask 5 hears code 4, but not code 2.
        if (stEvenement.nClasse ? st.nClasse == stEvenement.nClasse : (st.ullMasque & stEvenement.ullCode) != 0) {
            // The copy keeps the function alive while it runs, even if it ends its own
            // subscription and so erases its entry.
            const PFNABONNE pfn = st.pfn;
            pfn(stEvenement);
        }
        it = m_tabAbonnes.upper_bound(nNumero);
    }
}

int CNotificationsHote::nAbonne(PFNABONNE pfn, ULONGLONG ullMasque)
{
    // Counting up before use makes 1 the first number, and none is given twice: a late Desabonne
    // can't hit someone else.
    m_tabAbonnes[++m_nDernier] = {std::move(pfn), ullMasque};
    return m_nDernier;
}

int CNotificationsHote::nAbonneClasse(PFNABONNE pfn, int nClasse)
{
    // The mask of 0 shares no bit with any code, which keeps events without a class away from this
    // subscriber.
    m_tabAbonnes[++m_nDernier] = {std::move(pfn), 0, nClasse};
    return m_nDernier;
}

bool CNotificationsHote::bDroitModification(const STInfoExplorateur& stElement)
{
    return !stElement.pclProjet || stElement.pclProjet->bDroitModification();
}

// ---- Names ----------------------------------------------------------------------------------------------------------

std::map<std::u16string, CNotificationsHote::stNOM> CNotificationsHote::tabPrendNoms(const std::u16string& sNom)
{
    std::map<std::u16string, stNOM> tab;
    // Taken separately, because names such as "A-B" sort between "A" and "A.", so the two parts
    // needn't be neighbours.
    if (auto st = m_tabNoms.extract(sNom)) tab.insert(std::move(st));
    const std::u16string sDebut = sNom + u'.';
    // The iterator moves on before its node is extracted; afterwards it would no longer belong to
    // this map.
    for (auto it = m_tabNoms.lower_bound(sDebut); it != m_tabNoms.end() && it->first.starts_with(sDebut);)
        tab.insert(m_tabNoms.extract(it++));
    return tab;
}

void CNotificationsHote::Declare(const CXYString& sNom, const stDECLARATIONELEMENT& stElement)
{
    if (stElement.pstSousElement) return; // about what the element uses
    // The first name after DebutDeclaration is the window itself: its old names go, with all below
    // it, and the flag falls so that the following ones only add. The test above must come first,
    // or a sub-element would use up the flag.
    if (std::exchange(m_bTout, false)) tabPrendNoms(sNom.sGetChaine());
    m_tabNoms[sNom.sGetChaine()] = {stElement.nTypeObjetHote,
                                    stElement.pclElement ? stElement.pclElement->nGetTypeElement() : -1};
}

void CNotificationsHote::SuitNoms(const stEVENEMENTHOTE& stEvenement)
{
    if (stEvenement.nClasse || !stEvenement.pstElement || !stEvenement.pstElement->pszNom) return;
    const std::u16string sAncien = stEvenement.pstElement->pszNom;
    if (stEvenement.ullCode == EVENEMENT_RETIRE || stEvenement.ullCode == EVENEMENT_ABANDON) tabPrendNoms(sAncien);
    const bool bRenommage = stEvenement.ullCode == EVENEMENT_RUBRIQUE || stEvenement.ullCode == EVENEMENT_MODIFIE;
    if (!bRenommage || stEvenement.dwSousCode != SOUSCODE_RENOMMAGE || !stEvenement.pDonnees) return;
    const char16_t* pszNouveau = static_cast<const stInfoNotification*>(stEvenement.pDonnees)->pszNom;
    if (!pszNouveau) return;
    std::u16string sNouveau = pszNouveau;
    // A new name without a dot keeps the old parent: "FEN.A" renamed to "B" gives "FEN.B".
    if (const std::size_t n = sAncien.rfind(u'.'); n != sAncien.npos && sNouveau.find(u'.') == sNouveau.npos)
        sNouveau.insert(0, sAncien, 0, n + 1);
    // All names are taken out before one is put back, so none is renamed twice. What lies below
    // follows: "FEN.A.X" becomes "FEN.B.X".
    for (const auto& [sNom, st] : tabPrendNoms(sAncien)) m_tabNoms[sNouveau + sNom.substr(sAncien.size())] = st;
}

std::vector<std::pair<std::u16string, CNotificationsHote::stNOM>>
CNotificationsHote::tabGetNoms(const CXYString& sFenetre) const
{
    // The dot belongs to the prefix, so "FEN1" doesn't also yield what "FEN10" holds, nor the
    // window itself.
    const std::u16string sDebut = std::u16string(sFenetre.sGetChaine()) + u'.';
    std::vector<std::pair<std::u16string, stNOM>> tab;
    for (auto it = m_tabNoms.lower_bound(sDebut); it != m_tabNoms.end() && it->first.starts_with(sDebut); ++it)
        tab.push_back(*it);
    return tab;
}

void CNotificationsHote::ParcourtNoms(const CXYString& sFenetre, IBrowserVisiteur& clVisiteur)
{
    const std::u16string sDebut = std::u16string(sFenetre.sGetChaine()) + u'.';
    // The visitor gets the name without the window's part and ends the walk by returning false. It
    // must not remove names meanwhile, since the iterator stays in the map.
    for (auto it = m_tabNoms.lower_bound(sDebut); it != m_tabNoms.end() && it->first.starts_with(sDebut); ++it)
        if (!clVisiteur.bVisiteNoeud(it->second.nGenre, it->first.c_str() + sDebut.size())) return;
}
