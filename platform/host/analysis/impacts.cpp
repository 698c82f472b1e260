// Which controls an item of the analysis concerns, and where the code names a control.
#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "module/interface/analysis_synchronisation.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/main_window.h"
#include "platform/host/application/small_services.h"
#include "platform/host/code/code_service.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/results.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/mfc/core.h"

// Gives each control as "window.control", in the order in which the search finds them, and an
// empty list when no project is open. The property that each link carries is dropped here;
// OuvreAnalyseImpact shows it.
std::vector<CXYString> CUtilisationsHote::tabGetChampsLies(const CXYString& sRubrique)
{
    std::vector<CXYString> tab;
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    if (!pclProjet) return tab;
    // The leading :: is needed: this method has the same name and would hide the free function,
    // which takes two arguments.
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
    // Each row keeps its own copy of the link and a reference to the project, since it may be
    // opened long after this method has returned.
    for (const stCHAMPLIE& st : ::tabGetChampsLies(sRubrique, false))
        clResultats.Ajoute({.sTexte = st.sChamp.sGetChaine() + std::u16string(u" : ") + st.sPropriete.sGetChaine(),
                            .sElement = st.sFenetre.sGetChaine(),
                            .pfnOuvre = [=] { MontreChampLie(*clProjet, st); }});
    clResultats.Termine();
    pclFenetre->MontreVolet(ID_HOTE_RESULTATS, true);
}

// Runs the same search as MontreReferences, so an empty answer means that its list would be empty,
// too.
CXYString CUtilisationsHote::sGetFenetreReferences(const STInfoExplorateur& stFenetre, const CXYString& sElement)
{
    return m_clCode.tabGetReferences(stFenetre, sElement).empty() ? u"" : u"FI_References";
}

void CUtilisationsHote::MontreReferences(const STInfoExplorateur& stFenetre, const CXYString& sElement)
{
    // The cast gives null both without an application and for one that can't show results, so one
    // test covers the two.
    auto* pclResultats = dynamic_cast<IResultatsHote*>(pGetApplicationHote());
    const CTReference<IProjetHote> clProjet(m_clEnvironnement.pGetProjetCourant());
    if (!pclResultats || !clProjet) return;
    std::vector<stRESULTAT> tab;
    for (const CCodeObjet::stREFERENCE& st : m_clCode.tabGetReferences(stFenetre, sElement)) {
        const std::u16string sDebut = stFenetre.pszNom + std::u16string(u".");
        // The window's name is cut off together with its point: in window "FEN_A", "FEN_A.BTN_OK"
        // becomes "BTN_OK". The node "FEN_A" has no point behind it and stays whole.
        const std::u16string sPartie = st.sNoeud.substr(st.sNoeud.starts_with(sDebut) ? sDebut.size() : 0);
        const stCHAMPLIE stChamp{stFenetre.pszNom, sPartie.c_str(), {}};
        tab.push_back(
            {.sTexte = st.sLigne, .sElement = sPartie, .pfnOuvre = [=] { MontreChampLie(*clProjet, stChamp); }});
    }
    pclResultats->MontreResultats(sTexteHote(TEXTESHELL_REFERENCES, sElement), std::move(tab));
}
