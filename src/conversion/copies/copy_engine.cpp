#include "conversion/copies/copy_engine.h"

#include "base/files/streams.h"
#include "base/text/language_catalogue_numbers.h"
#include "conversion/copies/screen_layout.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"

CMoteurConversion::CMoteurConversion(IMutageneEditeur& clEditeur, IEditeurFenetre& clFenetres, IMutConteneur& clSource,
                                     IMutConteneur& clCible, const stDEMANDECONVERSION& stDemande,
                                     stBILANCONVERSION& stBilan)
    : m_clEditeur(clEditeur),
      m_clFenetres(clFenetres),
      m_clSource(clSource),
      m_clCible(clCible),
      m_stDemande(stDemande),
      m_stBilan(stBilan),
      m_clReference(clEditeur.pCreeConteneurTemporaire(FENETRE_NORMALE, clSource.pGetObjetFenetre())),
      m_clCatalogue(clEditeur, clCible, tabGetTypes(), stDemande.dwCibles)
{
    IPlateforme *pclDe = clSource.pGetObjetFenetre()->pGetPlateforme(),
                *pclVers = clCible.pGetObjetFenetre()->pGetPlateforme();
    const auto& clTable = *clEditeur.pGetTablePropAtt();
    for (int i = 0; i < clTable.nGetNb(); ++i) m_tabCommunes.insert(clTable.GetElement(i).nCle);
    const auto& clLooks = *clEditeur.pGetTableStyleAtt();
    for (int i = 0; i < clLooks.nGetNb(); ++i) m_tabLooksCommuns.insert(clLooks.GetElement(i).nCle);
    const auto nCode = [](IPlateforme* pcl) { return pcl ? pcl->nGetCode() : int{PLATEFORME_BUREAU}; };
    m_bMemePlateforme = nCode(pclDe) == nCode(pclVers);
    if (pclVers && nCode(pclVers) != PLATEFORME_BUREAU) m_tailleEcran = pclVers->GetTaille();
}

void CMoteurConversion::Convertit()
{
    CObjetFenetre &clDe = *m_clSource.pGetObjetFenetre(), &clVers = *m_clCible.pGetObjetFenetre();
    CListeLangue clLangues;
    m_clEditeur.RemplitLangues(m_clSource, clLangues);
    for (int i = 0; i < clLangues.nGetNb(); ++i) clVers.bAjouteLangue(clLangues[i].nLangue);
    std::vector<CXYString> tabPlans;
    m_clEditeur.RemplitListeNomsHote(m_clSource, tabPlans);
    m_clEditeur.AjouteNomsHote(m_clCible, tabPlans);

    CEBase *pclDe = m_clEditeur.nGetInfoConteneur(&m_clSource), *pclVers = m_clEditeur.nGetInfoConteneur(&m_clCible);
    m_tabFaits.emplace_back(pclDe, pclVers);
    if (m_bMemePlateforme) SuitGabarit(*pclDe->pCastCEFenetre());
    CopieReste(*pclDe, *pclVers, nullptr);
    CopieProprietes(*pclDe, *pclVers, pclDe);
    ConvertitFils(*pclDe, *pclVers);
    if (m_tailleEcran.cx > 0) DisposeSurEcran(clVers, m_tailleEcran);
    for (const auto& [pcl1, pcl2] : m_tabFaits) CopieAncrage(*pcl1, *pcl2);
    ConvertitBarres(*pclDe->pCastCEFenetre(), *pclVers->pCastCEFenetre());
    ConvertitMenus();
    if (m_stDemande.bGardeModeles && m_bMemePlateforme) CopieModeles();
    CopieParties(clVers);
    SuitNoms();
    for (const auto& [pcl1, pcl2] : m_tabFaits) CopieCode(*pcl1, *pcl2);
    SuitNomsDansCode();
    clDe.FixeModifie(false);
}

// The copy follows the style sheet that its source follows. On another device it has that of new windows there.
void CMoteurConversion::SuitGabarit(const CEFenetre& clDe)
{
    std::array<BYTE, 16> tabVoulu{}, tabPris{};
    const std::uint64_t qwGabarit = clDe.qwGetIdentifiantGabarit();
    std::memcpy(tabVoulu.data(), &qwGabarit, sizeof qwGabarit);
    m_clEditeur.bCompareIdentifiant(m_clCible, tabVoulu, tabPris);
}

void CMoteurConversion::Signale(eREMARQUECONVERSION eGenre, CEBase& cl, const std::u16string& sDetail)
{
    CXYString sType;
    m_clEditeur.sGetNomTypeChamp(sType, cl.nGetTypeElement());
    m_stBilan.tabRemarques.push_back(
        {eGenre, sDansFenetre(m_clEditeur.sGetNomComplet(&cl)), sType.sGetChaine(), sDetail});
}

// Embedded queries and the like.
void CMoteurConversion::CopieParties(CObjetFenetre& clVers)
{
    CXYString sNom;
    CTReference<IXStream> clFlux;
    for (int i = 0; m_clEditeur.bLitBufferSuivant(m_clSource, sNom, clFlux, i);)
        if (const auto clPartie = m_clSource.pGetObjetFenetre()->pGetPartieAvecReference(sNom))
            clVers.AjoutePartie(clPartie.pclGet());
}

void CMoteurConversion::CopieModeles()
{
    std::vector<stORIGINEMODELE> tabModeles;
    CEBase *pclDe = m_tabFaits.front().first, *pclVers = m_tabFaits.front().second;
    const auto clOrigine = m_clEditeur.pCreeInfoOrigine(m_clSource, pclDe),
               clCible = m_clEditeur.pCreeInfoOrigine(m_clCible, pclVers);
    if (clOrigine->nListeModeles(tabModeles) != 1 || tabModeles.front().nGenre != FENETRE_MODELE)
        return; // instances keep their own
    const stORIGINEMODELE& st = tabModeles.front();
    clCible->AppliqueModele({.pszNom = st.sNom, .dwType = static_cast<DWORD>(st.nGenre), .pszNomPhysique = st.sChemin});
    for (const auto& [pcl1, pcl2] : m_tabFaits) {
        ULONGLONG ull = 0;
        CXYString sNom;
        int nIndice = -1;
        if (m_clEditeur.pCreeInfoOrigine(m_clSource, pcl1)->nGetInfoModele(ull, sNom, nIndice))
            m_clEditeur.pCreeInfoOrigine(m_clCible, pcl2)->RattacheAuModele(pcl1, ull, sNom, nIndice);
    }
}
