// The two panes of windows that the host generates: those that follow a data file, and their interface alone.

#include "wizards/new_window/desktop_new_window.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/module_state.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/image_component.h"
#include "templates/model/template_source.h"

namespace {
constexpr const char16_t *GROUPE_MISEENPAGE = u"GR_MISEENPAGE", *MISEENPAGE = u"MISEENPAGE";
constexpr const char16_t* IMAGE_MODELE = u"Radfen_Pattern.png";

bool bProjetAvecDonnees()
{
    IProjetHote* pclProjet = pGetProjetCourant();
    IAnalyseGenerique* pclAnalyse = pclProjet ? pclProjet->pGetAnalyse() : nullptr;
    return pclAnalyse && pclAnalyse->bValide() && pclAnalyse->nGetNbFichiers() > 0;
}
} // namespace

std::vector<IPlateforme*> CFNouvFenetre::__RecupListePlateforme() const
{
    std::vector<IPlateforme*> tab;
    for (const CListePlateformePourFenetreItem& st : m_clPlateformes.GetItems())
        tab.push_back(st.clPlateforme.pclGet());
    return tab;
}

bool CFNouvFenetre::bChargePatterns()
{
    const bool bMobile = m_clRegles ? pGetReglesMobiles() != nullptr : g_bModeMobile;
    m_pclService = nAppelleApplicationHote<IServiceModelesHote>(SERVICE_MODELES);
    for (stGENERATEUR* pst : {&m_stRAD, &m_stRID})
        pst->clPatterns.Initialise(m_pclService, pst->clListe, bMobile ? u"RadFen_Vierge_pocket.png" : u"RadFen_00.png",
                                   pst->pszCombo);
    if (!m_pclService || m_pclService->nGetVersion() != IServiceModelesHote::VERSION || !bProjetAvecDonnees() ||
        (m_clRegles && !m_clRegles->bAccepteRAD()))
        return false;
    for (stGENERATEUR* pst : {&m_stRAD, &m_stRID}) {
        pst->clPatterns.RemplitCombo(__RecupListePlateforme());
        pst->clPatterns.SelectionneDernierPattern();
        ChangePattern(*pst);
    }
    return true;
}

void CFNouvFenetre::ChangePattern(stGENERATEUR& st)
{
    st.clPatterns.OnSelectionCombo();
    st.clListe.VideListe();
    AjouteLignesDebut(st.clListe);
    if (st.clPatterns.pGetPattern())
        st.clPatterns.AppliquePattern();
    else
        RemplitListeCompatible(st);
}

void CFNouvFenetre::ChangePatternCombo(stGENERATEUR& st)
{
    ChangePattern(st);
    OnSelectionGenere(st);
}

void CFNouvFenetre::AjouteLignesDebut(CFDCNouvListe& clListe)
{
    if (pGetReglesMobiles())
        RemplitListeStandard(clListe);
    else
        nAjouteLignesVierge(clListe);
}

void CFNouvFenetre::RemplitListeCompatible(stGENERATEUR& st)
{
    const std::vector<stMODELERAD>& tabModeles = m_pclService->tabGetModeles();
    for (std::size_t i = 0; i < tabModeles.size(); ++i) {
        const int nLigne = st.clListe.nAjouteLigne(tabModeles[i].sNom, IMAGE_MODELE,
                                                   sFormateLien(LIGNE_PATTERN, static_cast<int>(i), 0), u"RAD");
        const CTReference<IImagePeinture> clApercu =
            m_pclService->pGetApercu(tabModeles[i], m_clGabarit.sAjouteSuffixeProduit(), 1);
        if (CSimpleBuffer clOctets; clApercu && clApercu->bExporte(clOctets))
            st.clListe.EcritImageLigne(nLigne, clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
    }
    st.clListe.SelectionneLigne(1);
}

void CFNouvFenetre::OnSelectionGenere(stGENERATEUR& st)
{
    const int nOuverture = st.eGenre == GENERATION_RAD ? OUVERTURE_RAD : OUVERTURE_RID;
    ActiveGroupeGabarit(true);
    const stLIEN stLien = stLitLienSelection(st.clListe);
    if (stLien.nGenre != LIGNE_PATTERN) {
        ActiveDesactiveChamp(GROUPE_MISEENPAGE, true);
        return TraiteLigneStandard(stLien);
    }
    if (stLien.nIndice < 0) return;
    const bool bPattern = st.clPatterns.pGetPattern() != nullptr;
    ActiveDesactiveChamp(GROUPE_MISEENPAGE, !bPattern);
    if (bPattern) {
        st.clPatterns.SuitElementCourant(stLien.nIndice);
        const CTReference<IInfoPatternElt>& clFenetre = st.clPatterns.pGetElement();
        if (!clFenetre) return;
        ActiveGroupeGabarit(false); // the pattern has its own looks
        Decrit(clFenetre->sGetTitre(), clFenetre->sGetDescription());
        if (const CTReference<CKXBuffer> clImage = clFenetre->clGetImage())
            AfficheImage(*clImage);
        else
            AfficheImage(IMAGE_MODELE);
        m_nOuverture = nOuverture;
        return;
    }
    const std::vector<stMODELERAD>& tabModeles = m_pclService->tabGetModeles();
    if (stLien.nIndice >= static_cast<int>(tabModeles.size())) return;
    m_pstModele = &tabModeles[stLien.nIndice];
    if (!m_pstModele->sGabarit.bEstVide()) SelectionneGabarit(CNomEdition::clDepuisTexte(m_pstModele->sGabarit));
    Decrit(m_pstModele->sNom, m_pstModele->sDescription);
    m_nOuverture = nOuverture;
    AfficheApercu(m_pclService->pGetApercu(*m_pstModele,
                                           bGabaritChoisi() ? m_clGabarit.sAjouteSuffixeProduit() : CXYString(),
                                           nLitValeurChamp(MISEENPAGE)),
                  IMAGE_MODELE);
    if (IEnumGabaritFI* pclListe = m_clGabarits.pGetListeCombo())
        pclListe->ApercuElementHote(m_pstModele->nIdentifiant, nLitValeurChamp(MISEENPAGE));
}

// ---- The popup with pictures ----------------------------------------------------------------------------------------

CFNouvFenetre::stGENERATEUR* CFNouvFenetre::pGetGenerateurPopup()
{
    const CXYString sCombo = sApresDernierPoint(sLitNomChamp(u"MonChampPopup", true));
    for (stGENERATEUR* pst : {&m_stRAD, &m_stRID})
        if (nCompareNomLogique(sCombo, pst->pszCombo) == 0) return pst;
    return nullptr;
}

void CFNouvFenetre::OnCreationPopup()
{
    if (stGENERATEUR* pst = pGetGenerateurPopup()) pst->clPatterns.RemplitPopup(__RecupListePlateforme());
}

void CFNouvFenetre::OnSelPattern()
{
    if (stGENERATEUR* pst = pGetGenerateurPopup()) pst->clPatterns.ChoixPopup();
}
