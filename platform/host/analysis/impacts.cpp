// Which controls an item of the analysis concerns.
#include "module/interface/analysis_synchronisation.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/environment.h"
#include "platform/host/main_window.h"
#include "platform/host/small_services.h"
#include "platform/mfc/core.h"

std::vector<CXYString> CUtilisationsHote::tabGetChampsLies(const CXYString& sRubrique)
{
    std::vector<CXYString> tab;
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    if (!pclProjet) return tab;
    for (const stCHAMPLIE& st : ::tabGetChampsLies(sRubrique, true))
        tab.emplace_back((st.sFenetre.sGetChaine() + std::u16string(u".") + st.sChamp.sGetChaine()).c_str());
    return tab;
}

void CUtilisationsHote::OuvreAnalyseImpact(const CXYString& sRubrique)
{
    const CTReference<IProjetHote> clProjet(m_clEnvironnement.pGetProjetCourant());
    auto* pclFenetre = dynamic_cast<CFenetreHote*>(AfxGetMainWnd());
    if (!clProjet || !pclFenetre) return;
    CVoletResultats& clResultats = pclFenetre->clGetResultats();
    clResultats.Commence(sTexteHote(TEXTEANALYSE_IMPACT, sRubrique));
    for (const stCHAMPLIE& st : ::tabGetChampsLies(sRubrique, false))
        clResultats.Ajoute({.sTexte = st.sChamp.sGetChaine() + std::u16string(u" : ") + st.sPropriete.sGetChaine(),
                            .sElement = st.sFenetre.sGetChaine(),
                            .pfnOuvre = [=] { MontreChampLie(*clProjet, st); }});
    clResultats.Termine();
    pclFenetre->MontreVolet(ID_HOTE_RESULTATS, true);
}
