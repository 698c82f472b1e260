#include "checks/audit/unused_groups_check.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "checks/audit/disabled_finding_kinds.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "features/arrange/group_features.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/host/interface/tools/report_writer.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr stCONTROLEAUDIT CONTROLE{
    .nIdentifiant = 4, .nNiveau = 1, .nIdTitre = 19596, .bRapport = true, .nOption21 = 0, .nOption22 = 1};
constexpr UINT TEXTE_REFERENCES = 18554;
constexpr const char16_t* GROUPE_BOUTONETAT = u"GRFAA_BTNETATRTF"; // the editor's own

std::unique_ptr<CFoncUtil> pCreeSuppression(const CXYString& sGroupe)
{
    CGroupeArrayState clEtat;
    clEtat.m_tabGroupes.push_back({sGroupe, {}});
    return std::make_unique<CFoncGroupe>(clEtat);
}
} // namespace

bool bGroupeExiste(const CObjetFenetre& clObjet, const CXYString& sGroupe)
{
    return std::ranges::any_of(tabGetGroupesFenetre(clObjet), [&](const CXYString& s) { return bMemeNom(s, sGroupe); });
}

bool bGroupeUtilise(CObjetFenetre& clObjet, const CXYString& sGroupe)
{
    CListeElementsBase tabMembres;
    return bElementsDuGroupe(clObjet, sGroupe, tabMembres) ||
           bChercheGroupeDansListe(clObjet.pGetFenetre()->sLitProp(PROP_GROUPE), sGroupe);
}

// ---- One finding ----------------------------------------------------------------------------------------------------

bool CElemAuditStatiqueGroupe::bAppliqueAction(CDocEdite& clDoc, CEBase&)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    return bGroupeExiste(clObjet, m_sGroupe) && !bGroupeUtilise(clObjet, m_sGroupe) &&
           clDoc.bExecuteFoncUtilSansContexte(pCreeSuppression(m_sGroupe), nullptr);
}

CTReference<CDesactivationBase> CElemAuditStatiqueGroupe::pCreeDesactivation() const
{
    return clCreeCompte<CDesactivationGroupeInnutilise>(m_sGroupe);
}

// ---- The check ------------------------------------------------------------------------------------------------------

CIAS_GroupesChampsInutilises::CIAS_GroupesChampsInutilises(CConcentrateurAuditStatique& clConcentrateur)
    : CControleFenetres(CONTROLE, clConcentrateur),
      m_pclCode(nAppelleApplicationHote<IReferencesCodeHote>(SERVICE_UTILISATIONS))
{
}

const STTypeDesactivation* CIAS_GroupesChampsInutilises::pstGetDesactivation() const
{
    return &CDesactivationGroupeInnutilise::TYPE;
}

void CIAS_GroupesChampsInutilises::Reinitialise()
{
    CControleFenetres::Reinitialise();
    m_nGroupes = m_nReferences = 0;
}

void CIAS_GroupesChampsInutilises::DebutDocument(CObjetFenetre& clObjet)
{
    m_tabGroupes = tabGetGroupesFenetre(clObjet);
    std::erase_if(m_tabGroupes, [](const CXYString& s) { return bMemeNom(s, GROUPE_BOUTONETAT); });
}

void CIAS_GroupesChampsInutilises::AuditeElement(CObjetFenetre&, CEBase& clElement, int)
{
    if (m_tabGroupes.empty()) return;
    const CXYString sListe = clElement.sLitProp(PROP_GROUPE);
    if (!sListe.bEstVide())
        std::erase_if(m_tabGroupes, [&](const CXYString& s) { return bChercheGroupeDansListe(sListe, s); });
}

void CIAS_GroupesChampsInutilises::FinDocument(CObjetFenetre& clObjet)
{
    for (const CXYString& sGroupe : m_tabGroupes) {
        const auto cl = clCreeCompte<CElemAuditStatiqueGroupe>(sGroupe);
        AjouteResultat(cl, clObjet, *clObjet.pGetFenetre());
        CompteReferencesCode(*cl);
    }
    m_tabGroupes.clear();
}

void CIAS_GroupesChampsInutilises::CompteReferencesCode(CElemAuditStatiqueGroupe& clElement) const
{
    const CXYString sNom = sChaineFormatee(u"%s.%s", clElement.sGetNomObjet(), clElement.sGetGroupe());
    clElement.FixeNbReferences(m_pclCode ? m_pclCode->nGetNbReferences(sNom, clElement.nGetTypeObjet()) : 0);
}

void CIAS_GroupesChampsInutilises::DebutComptage()
{
    m_nGroupesAvant = std::exchange(m_nGroupes, 0);
    m_nReferencesAvant = std::exchange(m_nReferences, 0);
}

void CIAS_GroupesChampsInutilises::CompteElement(CElemAuditStatiqueBase& clElement)
{
    ++m_nGroupes;
    m_nReferences += static_cast<CElemAuditStatiqueGroupe&>(clElement).nGetNbReferences();
}

bool CIAS_GroupesChampsInutilises::bFinComptage()
{
    TermineComptage(m_nGroupes);
    return m_nGroupes != m_nGroupesAvant || m_nReferences != m_nReferencesAvant;
}

CXYString CIAS_GroupesChampsInutilises::GetResume()
{
    CXYString sReferences;
    if (m_nReferences > 0)
        sReferences = sChaineFormatee(u"\x1BPI+(%s)\x1BPI-", sTexteCompte(TEXTE_REFERENCES, m_nReferences));
    return sResumeFenetres(m_nGroupes, TEXTES, sReferences);
}

void CIAS_GroupesChampsInutilises::EcritRapport()
{
    if (!m_pclRapport) return;
    const auto pclReferences = pCreeTable(3, 64, true), pclSans = pCreeTable(3, 97, true);
    pclReferences->AjouteColonne({}, 33, false, ITableRapport::COLONNE_USUELLE);
    pclReferences->FixeOption(ITableRapport::OPTION_SANSBORD, 2, true);
    pclReferences->FixeOption(ITableRapport::OPTION_DROITE, 2, true);
    EcritParFenetre(m_nGroupes, TEXTES, 2, [&](const CElemAuditStatiqueBase& clElement) {
        const auto& cl = static_cast<const CElemAuditStatiqueGroupe&>(clElement);
        const int nReferences = cl.nGetNbReferences();
        ITableRapport& clTable = nReferences > 0 ? *pclReferences : *pclSans;
        clTable.CommenceLigne();
        clTable.FixeCellule(1, cl.sGetGroupe(), false);
        if (nReferences > 0) clTable.FixeCellule(2, sTexteCompte(TEXTE_REFERENCES, nReferences), false);
        clTable.TermineLigne();
    });
}
