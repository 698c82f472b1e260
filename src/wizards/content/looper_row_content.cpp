#include "wizards/content/looper_row_content.h"

#include "base/buffers/serialisation_buffer.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr const char16_t *VIGNETTE = u"INT_ZRContenu_AvecVignette", *SOUSLIBELLE = u"SEL_ZRContenu_SousLibelle",
                         *PLUSIEURS = u"INT_ZRContenu_SousLibelleMulti", *DROITE = u"SEL_ZRContenu_ChampDroite";
constexpr int CHOIX_AUCUN = 1, CHOIX_DESSOUS = 2, CHOIX_DROITE = 3;
} // namespace

// ---- The choice -----------------------------------------------------------------------------------------------------

void CConfigurationZoneContenu::FixeTypeContenu(UINT nIdNom)
{
    const STModeleZoneContenu* pst = pChercheModeleZoneContenu(nIdNom);
    if (!pst || nIdNom == m_nTypeContenu) return;
    m_nTypeContenu = nIdNom;
    m_st = pst->stDescription;
    AfficheConfiguration();
}

void CConfigurationZoneContenu::FixeConfiguration(const STDescriptionZoneContenu& st)
{
    m_nTypeContenu = CONTENU_ACTION;
    m_st = st;
    AfficheConfiguration();
}

void CConfigurationZoneContenu::bEcrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(m_nTypeContenu);
    for (const int n :
         {m_st.nTypeChamp, m_st.nOptions, m_st.nVignette, m_st.nModeSousTexte, m_st.nModePuce, m_st.nModeLibelleGrille})
        clBuffer.EcritEntier(n);
}

void CConfigurationZoneContenu::bLit(CKXBuffer& clBuffer, bool bMontre)
{
    clBuffer.LitEntier(m_nTypeContenu);
    for (int* pn : {&m_st.nTypeChamp, &m_st.nOptions, &m_st.nVignette, &m_st.nModeSousTexte, &m_st.nModePuce,
                    &m_st.nModeLibelleGrille})
        clBuffer.LitEntier(*pn);
    if (bMontre) AfficheConfiguration();
}

// ---- Making it ------------------------------------------------------------------------------------------------------

std::unique_ptr<CIZoneContenuBaseCreation>
CConfigurationZoneContenu::pCreeCreation(CIZoneContenuIOSPlacement_EChamp& clPlacement) const
{
    auto pclCreation = pCreeCreationZoneContenu(clPlacement, m_pclObjet->pGetFenetre()->pGetPlateforme());
    pclCreation->FixeRectComplet(m_bRectComplet);
    pclCreation->Initialise(*m_pclObjet, m_pclDoc, 0);
    return pclCreation;
}

CEBase* CConfigurationZoneContenu::pCreeContenu(const RECT& rc, int nNbLignes, CPartiesZone* ptabParties)
{
    CIZoneContenuIOSPlacement_EChamp clPlacement;
    CEBase* pclZone = pCreeCreation(clPlacement)->pCreeZoneContenu(rc, m_st);
    CEChampZoneMultiligne* pclLignes = pCastCEChampZoneMultiligne(pclZone);
    if (pclLignes && m_nTypeContenu == CONTENU_LIGNES_VIERGE) {
        pclZone->bEcritProp(PROP_ATTNUMLIGNEDYNAMIQUE, 0);
        for (int i = pclLignes->nGetNbEnfants(); i < nNbLignes; ++i)
            m_pclObjet->AjouteElementRecursif(&pclLignes->pAjouteLigne(-1));
        pclZone->AppliquePosition(true);
    }
    if (ptabParties) *ptabParties = clPlacement.tabGetParties();
    return pclZone;
}

CEBase* CConfigurationZoneContenu::pCreeSuperChampEnglobant(const RECT& rc, CEBase& clElement)
{
    CIZoneContenuIOSPlacement_EChamp clPlacement;
    return pCreeCreation(clPlacement)->pCreeSuperChampEnglobant(rc, clElement);
}

void CConfigurationZoneContenu::AjouteLignes(CEBase& clZone, int nNbLignes)
{
    constexpr UINT TEXTE_CHOIX = 40202;
    CEChampZoneMultiligne* pclLignes = pCastCEChampZoneMultiligne(&clZone);
    if (!pclLignes || pclLignes->nGetNbEnfants() == 0) return;
    for (int i = pclLignes->nGetNbEnfants(); i < nNbLignes; ++i) {
        CEBase& clLigne = pclLignes->pAjouteLigne(-1);
        m_pclObjet->AjouteElementRecursif(&clLigne);
        CIZoneContenuIOSPlacement_EChamp clPlacement;
        pCreeCreation(clPlacement)->bRegenereContenu(clLigne, m_st);
        CXYString sTexte;
        if (CEBase* pclTexte = clPlacement.tabGetParties()[PARTIEZONE_TEXTE];
            pclTexte && bFormateRessourceXY(TEXTE_CHOIX, sTexte, i + 1))
            pclTexte->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sTexte));
    }
    clZone.AppliquePosition(true);
}

// ---- The window -----------------------------------------------------------------------------------------------------

CKXDialChamp::tACTIONS CFIConfigZRZoneMultiligneIOS::pGetTableActions()
{
    using C = CFIConfigZRZoneMultiligneIOS;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnChangeParametre", &C::OnChangeParametre},
                                {u"OnUpdateUIFromKXTouch", &C::OnUpdateUI, &CKXDialChamp::bConcerneContexte}});
    return s_cl;
}

void CFIConfigZRZoneMultiligneIOS::Initialise()
{
    static constexpr auto Etat = [](CKXDialUICmd& clCommande, bool bPossible) {
        clCommande.m_eEtat = bPossible ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
    };
    for (const char16_t* psz : {VIGNETTE, SOUSLIBELLE, DROITE})
        m_clUpdateUI.AjouteProc(psz, [](void* p, CKXDialUICmd& clCommande) {
            Etat(clCommande, static_cast<CFIConfigZRZoneMultiligneIOS*>(p)->m_nTypeContenu != CONTENU_VIGNETTE);
        });
    m_clUpdateUI.AjouteProc(PLUSIEURS, [](void*, CKXDialUICmd& clCommande) {
        Etat(clCommande, nLitValeurChamp(SOUSLIBELLE) == CHOIX_DESSOUS);
    });
    AfficheConfiguration();
}

void CFIConfigZRZoneMultiligneIOS::OnUpdateUI()
{
    const CGardeContexteChamp clGarde(*this);
    m_clUpdateUI.nMetAJour();
}

void CFIConfigZRZoneMultiligneIOS::AfficheConfiguration()
{
    const CGardeContexteChamp clGarde(*this);
    EcritValeurChampEntier(VIGNETTE, m_st.nVignette != 0);
    EcritValeurChampEntier(SOUSLIBELLE,
                           m_st.nModeSousTexte == SOUSTEXTE_DROITE ? CHOIX_DROITE
                           : m_st.nModeSousTexte == SOUSTEXTE_DESSOUS || m_st.nModeSousTexte == SOUSTEXTE_LIGNES
                               ? CHOIX_DESSOUS
                               : CHOIX_AUCUN);
    EcritValeurChampEntier(PLUSIEURS, m_st.nModeSousTexte == SOUSTEXTE_LIGNES);
    const bool bConnue = m_st.nModePuce >= PUCE_AUCUNE && m_st.nModePuce <= PUCE_DETAIL;
    EcritValeurChampEntier(DROITE, bConnue ? m_st.nModePuce + 1 : -1);
    RafraichitExemple();
}

void CFIConfigZRZoneMultiligneIOS::OnChangeParametre()
{
    const CGardeContexteChamp clGarde(*this);
    m_st.nVignette = nLitValeurChamp(VIGNETTE) != 0;
    const int nSous = nLitValeurChamp(SOUSLIBELLE), nDroite = nLitValeurChamp(DROITE);
    m_st.nModeSousTexte = nSous == CHOIX_DESSOUS  ? (nLitValeurChamp(PLUSIEURS) ? SOUSTEXTE_LIGNES : SOUSTEXTE_DESSOUS)
                          : nSous == CHOIX_DROITE ? SOUSTEXTE_DROITE
                                                  : SOUSTEXTE_AUCUN;
    if (nDroite >= PUCE_AUCUNE + 1 && nDroite <= PUCE_DETAIL + 1) m_st.nModePuce = nDroite - 1;
    RafraichitExemple();
}

void CFIConfigZRZoneMultiligneIOS::RafraichitExemple()
{
    m_clExemple.PlaceContenu(m_st);
    m_clUpdateUI.nMetAJour();
}
