/*
 * Keeps two tables: the subscribers to project events, and the names declared with their kinds. A
 * subscription returns a number, which Desabonne takes back to end it. Events go out through
 * Diffuse or DiffuseEvenement, and a call may itself change the subscriptions.
 */
#pragma once

#include "platform/host/interface/code/declarations.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/application/notifications.h"

#include <map>
#include <string>

// Tells those who subscribed what happens to the project and its elements.
class CNotificationsHote : public IObjetHote, public IServiceNotificationHote, public IDeclarationsHote
{
public:
    int nGetVersion() override { return 3; }
    void Diffuse(int nCible, ULONGLONG ullCode, const STInfoExplorateur& stElement, DWORD dwSousCode,
                 const void* pDonnees) override;
    void DiffuseEvenement(const stEVENEMENTHOTE& stEvenement) override;
    int nAbonne(PFNABONNE pfn, ULONGLONG ullMasque) override;
    int nAbonneClasse(PFNABONNE pfn, int nClasse) override;
    // A number that is no longer there changes nothing.
    void Desabonne(int nAbonnement) override { m_tabAbonnes.erase(nAbonnement); }
    bool bDroitModification(const STInfoExplorateur& stElement) override;

    // A name declared again takes the new kind.
    void DeclareNom(const CXYString& sEntree, int nGenre) override { m_tabNoms[sEntree.sGetChaine()] = nGenre; }
    void RetireNom(const CXYString& sEntree) override { m_tabNoms.erase(sEntree.sGetChaine()); }
    void ParcourtNoms(const CXYString& sFenetre, IBrowserVisiteur& clVisiteur) override;

    int nGetNbAbonnes() const { return static_cast<int>(m_tabAbonnes.size()); }

private:
    struct stABONNE
    {
        PFNABONNE pfn;
        ULONGLONG ullMasque;
        // Stays 0 for those who subscribed by mask, so no event with a class matches them.
        int nClasse = 0;
    };
    std::map<int, stABONNE> m_tabAbonnes; // by number, so in the order in which they came
    // Only grows: a number isn't given again after its subscriber left, and newcomers sort last.
    int m_nDernier = 0;
    std::map<std::u16string, int> m_tabNoms; // with the kind of each
};
