#include "dialogs/fields/small_interface_objects.h"

#include "base/containers/json_nodes.h"
#include "base/values/variant_value.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/mfc/doc.h"
#include "platform/windows/text.h"

#include <algorithm>

// ---- Docked dialogs ------------------------------------------------------------------------------------------------

CDockKXDial::~CDockKXDial()
{
    if (m_hWnd) UnsubclassWindow();
}

bool CDockKXDial::bAttacheDialogue()
{
    const HWND hDialogue =
        m_pclDialogue && m_pclDialogue->nOuvreIntegre() == 0 ? m_pclDialogue->pHandleFenetre() : nullptr;
    if (!hDialogue || !SubclassWindow(hDialogue)) return false;
    SetWindowPos(nullptr, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    return true;
}

// ---- Test runs -----------------------------------------------------------------------------------------------------

static void AjouteMot(CXYString& sTexte, const CXYString& sMot)
{
    if (sMot.bEstVide()) return;
    if (!sTexte.bEstVide()) sTexte.nAjoute(u" ");
    sTexte += sMot;
}

void CInfoGo::AjouteParametre(const CXYString& sParametre) { AjouteMot(m_sParametres, sParametre); }
void CInfoGo::AjouteTexte4(const CXYString& sTexte) { AjouteMot(m_sTexte4, sTexte); }

// ---- Queries of controls -------------------------------------------------------------------------------------------

CContexteEditionRequeteIntegre::CContexteEditionRequeteIntegre(CDocument& clDoc)
    : m_pclDoc(&clDoc), m_sChemin(clDoc.GetPathName()), m_pclModele(clDoc.GetDocTemplate())
{
}

CDocument* CContexteEditionRequeteIntegre::pChercheDocument() const
{
    for (POSITION pos = m_pclModele ? m_pclModele->GetFirstDocPosition() : nullptr; pos;) {
        CDocument* pclDoc = m_pclModele->GetNextDoc(pos);
        if (m_sChemin.IsEmpty() ? pclDoc == m_pclDoc : _wcsicmp(pclDoc->GetPathName(), m_sChemin) == 0) return pclDoc;
    }
    return nullptr;
}

void CContexteEditionRequeteIntegre::Notifie(bool bFin)
{
    CDocument* pclDoc = pChercheDocument();
    if (!pclDoc) return;
    LRESULT lResultat = 0;
    NMHDR stEntete{nullptr, reinterpret_cast<UINT_PTR>(this), static_cast<UINT>(bFin ? FIN : MODIFIEE)};
    AFX_NOTIFY stNotification{&lResultat, &stEntete};
    pclDoc->OnCmdMsg(COMMANDE, MAKELONG(stEntete.code, WM_NOTIFY), &stNotification, nullptr);
}

// ---- Members -------------------------------------------------------------------------------------------------------

bool bLitMembreTexte(const INoeudJSON& clObjet, const char16_t* pszNom, CXYString& sTexte)
{
    const CTReference<INoeudJSON> pclMembre = clObjet.pGetMembre(pszNom);
    CAny clValeur;
    return pclMembre && pclMembre->LitValeur(clValeur) && clValeur.nLitChaineW(&sTexte) < ANY_INCOMPATIBLE;
}

// ---- Colour choices ------------------------------------------------------------------------------------------------

namespace {

struct STLiaisonComboFenetre
{
    HWND hFenetre;
    IComboCouleur* pclCombo;
};

std::vector<STLiaisonComboFenetre>& tabLiaisons()
{
    static std::vector<STLiaisonComboFenetre> s_tab;
    return s_tab;
}

bool bPorteNom(const IComboCouleur& clCombo, const CXYString& sNom)
{
    return !clCombo.sGetNom().bEstVide() && _wcsicmp(clCombo.sGetNom(), sNom) == 0;
}

} // namespace

void LieComboCouleur(HWND hFenetre, IComboCouleur& clCombo)
{
    std::erase_if(tabLiaisons(), [&](const STLiaisonComboFenetre& st) {
        return st.hFenetre == hFenetre && (st.pclCombo == &clCombo || bPorteNom(*st.pclCombo, clCombo.sGetNom()));
    });
    tabLiaisons().push_back({hFenetre, &clCombo});
}

void DelieComboCouleur(const IComboCouleur& clCombo)
{
    std::erase_if(tabLiaisons(), [&](const STLiaisonComboFenetre& st) { return st.pclCombo == &clCombo; });
}

void PropageComboCouleur(const IComboCouleur& clCombo)
{
    const auto tab = tabLiaisons();
    const auto it = std::ranges::find(tab, &clCombo, &STLiaisonComboFenetre::pclCombo);
    if (it == tab.end() || !clCombo.bPropage()) return;
    for (const STLiaisonComboFenetre& st : tab)
        if (st.hFenetre == it->hFenetre) st.pclCombo->ReappliqueCouleur();
}

IComboCouleur* pChercheComboCouleur(HWND hFenetre, const CXYString& sNom)
{
    for (const STLiaisonComboFenetre& st : tabLiaisons())
        if (st.hFenetre == hFenetre && bPorteNom(*st.pclCombo, sNom)) return st.pclCombo;
    return nullptr;
}

IComboCouleur* pGetComboCouleurPopup(HWND hFenetre)
{
    return tabLiaisons().empty() ? nullptr : pChercheComboCouleur(hFenetre, sLitNomChamp(u"MonChampPopup", false));
}
