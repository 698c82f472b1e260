/*
 * Hands each event to the matching subscribers in the order of their numbers, and walks the
 * declared names one window at a time. A round finds its place by number rather than by iterator,
 * which lets callbacks change the map under it.
 */
#include "platform/host/notifications.h"

#include "base/host/editor_interface.h"
#include "platform/host/interface/project/project.h"

void CNotificationsHote::Diffuse(int, ULONGLONG ullCode, const STInfoExplorateur& stElement, DWORD dwSousCode,
                                 const void* pDonnees)
{
    DiffuseEvenement({ullCode, &stElement, dwSousCode, pDonnees, nullptr});
}

// Whoever is called may subscribe or leave: the next one is looked up again after each call.
void CNotificationsHote::DiffuseEvenement(const stEVENEMENTHOTE& stEvenement)
{
    const int nDernier = m_nDernier; // later ones don't hear of what happened before
    for (auto it = m_tabAbonnes.begin(); it != m_tabAbonnes.end() && it->first <= nDernier;) {
        const int nNumero = it->first;
        const stABONNE& st = it->second;
        // An event with a class reaches only that class; one without reaches the masks that share
        // a bit with its code.
        if (stEvenement.nClasse ? st.nClasse == stEvenement.nClasse : (st.ullMasque & stEvenement.ullCode) != 0) {
            // Copied, since a subscriber that leaves during its own call destroys the stored
            // function.
            const PFNABONNE pfn = st.pfn;
            pfn(stEvenement);
        }
        it = m_tabAbonnes.upper_bound(nNumero);
    }
}

int CNotificationsHote::nAbonne(PFNABONNE pfn, ULONGLONG ullMasque)
{
    m_tabAbonnes[++m_nDernier] = {std::move(pfn), ullMasque};
    return m_nDernier;
}

int CNotificationsHote::nAbonneClasse(PFNABONNE pfn, int nClasse)
{
    // The zero mask matches no code, so events without a class pass this subscriber by.
    m_tabAbonnes[++m_nDernier] = {std::move(pfn), 0, nClasse};
    return m_nDernier;
}

bool CNotificationsHote::bDroitModification(const STInfoExplorateur& stElement)
{
    return !stElement.pclProjet || stElement.pclProjet->bDroitModification();
}

void CNotificationsHote::ParcourtNoms(const CXYString& sFenetre, IBrowserVisiteur& clVisiteur)
{
    // With the dot, FEN_A doesn't take in the names of FEN_AB. The map is sorted, so the first
    // name without this prefix ends the walk.
    const std::u16string sDebut = std::u16string(sFenetre.sGetChaine()) + u'.';
    for (auto it = m_tabNoms.lower_bound(sDebut); it != m_tabNoms.end() && it->first.starts_with(sDebut); ++it)
        if (!clVisiteur.bVisiteNoeud(it->second, it->first.c_str() + sDebut.size())) return;
}
