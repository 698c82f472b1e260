#pragma once

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/code/declarations.h"

#include <map>
#include <string>
#include <vector>

// Tells those who subscribed what happens to the project and its elements, and keeps the names of what these hold.
class CNotificationsHote : public IObjetHote,
                           public IServiceNotificationHote,
                           public IDeclarationsHote,
                           public ICollecteurDeclaration
{
public:
    int nGetVersion() override { return 3; }
    void Diffuse(int nCible, ULONGLONG ullCode, const STInfoExplorateur& stElement, DWORD dwSousCode,
                 const void* pDonnees) override;
    void DiffuseEvenement(const stEVENEMENTHOTE& stEvenement) override;
    int nAbonne(PFNABONNE pfn, ULONGLONG ullMasque) override;
    int nAbonneClasse(PFNABONNE pfn, int nClasse) override;
    void Desabonne(int nAbonnement) override { m_tabAbonnes.erase(nAbonnement); }
    bool bDroitModification(const STInfoExplorateur& stElement) override;

    void DeclareNom(const CXYString& sEntree, int nGenre) override { m_tabNoms[sEntree.sGetChaine()] = {nGenre}; }
    void RetireNom(const CXYString& sEntree) override { m_tabNoms.erase(sEntree.sGetChaine()); }
    void ParcourtNoms(const CXYString& sFenetre, IBrowserVisiteur& clVisiteur) override;

    // ---- ICollecteurDeclaration. A window tells everything when it is opened, and then what changes.
    void Declare(const CXYString& sNom, const stDECLARATIONELEMENT& stElement) override;
    void DebutDeclaration() override { m_bTout = true; }
    void FinDeclaration() override { m_bTout = false; }

    struct stNOM
    {
        int nGenre = 0;
        int nTypeChamp = -1; // of controls and menu options
    };
    // What a window had when it was last open, by full name; those that hold others come before them.
    std::vector<std::pair<std::u16string, stNOM>> tabGetNoms(const CXYString& sFenetre) const;

private:
    struct stABONNE
    {
        PFNABONNE pfn;
        ULONGLONG ullMasque;
        int nClasse = 0;
    };
    std::map<int, stABONNE> m_tabAbonnes; // by number, so in the order in which they came
    int m_nDernier = 0;

    void SuitNoms(const stEVENEMENTHOTE& stEvenement);                        // names that go, or change
    std::map<std::u16string, stNOM> tabPrendNoms(const std::u16string& sNom); // with those below it
    std::map<std::u16string, stNOM> m_tabNoms;
    bool m_bTout = false; // a whole window follows, itself first
};
