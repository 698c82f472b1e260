// The own code of the windows that stay open beside the edited one.

#include "base/text/date_time_records.h"
#include "platform/language/runtime/executor.h"
#include "platform/language/windows/picker_windows.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/text.h"

namespace {
// Shows what is hidden, and hides it again.
tVALEUR clBasculeOptions(const CAppelLangage&)
{
    CElementDialogue& cl = *CExecuteur::clGet().stTrouve(u"GR_Options").pcl;
    return cl.Ecrit(PROP_VISIBLE, 0, nEntierDe(cl.clLit(PROP_VISIBLE, 0)) == 0), tVALEUR();
}

// The row that the last click in the thumbnails was on.
tVALEUR clNoteLigne(const CAppelLangage&)
{
    CExecuteur& cl = CExecuteur::clGet();
    const int nLigne = dynamic_cast<CChampDialogue&>(*cl.stTrouve(u"ZRVignette").pcl).clGetLignes().nCourante();
    return cl.stTrouve(u"nIndZR").pcl->Ecrit(VALEUR_CHAMP, 0, std::int64_t{nLigne}), tVALEUR();
}

// Controls lie on panes of one control, or on none: the row selected last decides. A control stands for its first pane.
tVALEUR clGardeUnChamp(const CAppelLangage&)
{
    CMagasinLignes& cl =
        dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().stTrouve(u"TABLEHELEMENT").pcl).clGetLignes();
    if (const int nChamp = cl.nCourante(), nVolet = nChamp ? cl.nPremierFils(nChamp) : 0; nVolet > 0) {
        cl.Deselectionne(nChamp);
        cl.bSelectionne(nVolet);
    }
    const stLIGNEMAGASIN* pstDerniere = cl.pstLigne(cl.nCourante());
    const std::vector<int> tabSelection = cl.tabSelection();
    for (const int n : tabSelection)
        if (const stLIGNEMAGASIN* pst = cl.pstLigne(n);
            pst != pstDerniere && (!pstDerniere || !pst->pstParent || pst->pstParent != pstDerniere->pstParent))
            cl.Deselectionne(n);
    return {};
}

// ---- Days, which the editor reads and writes as digits ------------------------------------------

constexpr const char16_t* s_tabJours[][2] = {{u"SAI_DateMin", u"SAI_Du"}, {u"SAI_DateMax", u"SAI_Au"}};

std::u16string sLitTexte(const char16_t* psz)
{
    return sTexteDe(CExecuteur::clGet().stTrouve(psz).pcl->clLit(VALEUR_CHAMP, 0));
}
void EcritTexte(const char16_t* psz, const std::u16string& s)
{
    CExecuteur::clGet().stTrouve(psz).pcl->Ecrit(VALEUR_CHAMP, 0, s);
}

tVALEUR clMontreJours(const CAppelLangage&)
{
    for (const auto& [pszDate, pszJour] : s_tabJours) {
        const std::u16string s = sLitTexte(pszDate);
        EcritTexte(pszJour, s.size() < 8 ? u"" : s.substr(6, 2) + u"/" + s.substr(4, 2) + u"/" + s.substr(0, 4));
    }
    return {};
}

// Without a text, the last day stays. What is none has no digits: the editor tells so.
tVALEUR clLitJours(const CAppelLangage& a)
{
    bool bJours = true;
    for (const auto& [pszDate, pszJour] : s_tabJours) {
        const std::u16string sJour = sLitTexte(pszJour);
        if (sJour.empty()) continue;
        int nJour = 0, nMois = 0, nAnnee = 0, nNumero;
        swscanf(sJour.c_str(), u"%d/%d/%d", &nJour, &nMois, &nAnnee);
        const bool bJour = nAnnee <= 9999 && nGetNumeroJour(nJour, nMois, nAnnee, nNumero);
        EcritTexte(pszDate, bJour ? sFormate(u"%04d%02d%02d000000000", nAnnee, nMois, nJour) : u"");
        bJours &= bJour;
    }
    return bJours ? clMontreJours(a) : tVALEUR();
}
} // namespace

void DeclareProceduresVolets(CExecuteur& cl)
{
    cl.DeclareProcedure(u"PopupTlmTelecommande.MontreJours", clMontreJours);
    cl.DeclareProcedure(u"PopupTlmTelecommande.LitJours", clLitJours);
    cl.DeclareProcedure(u"VersOngletMulti.UpdateLastSel", clGardeUnChamp);
    cl.DeclareProcedure(u"PanelVisuDevice.MontreOptions", clBasculeOptions);
    cl.DeclareProcedure(u"SupportVignetteMultivue.NoteLigne", clNoteLigne);
}
