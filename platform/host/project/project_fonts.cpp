/*
 * Loads font files from the project's "Polices" folder into the running process and keeps a count
 * of the families they bring. Opening, adding and removing all go through the list of loaded files
 * and the shared family counts, which have to change together. The modal dialog at the end sends
 * its events to one callback, which adds or removes a file and then fills the table again from
 * that list.
 */
#include "platform/host/project/project_fonts.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/font_files.h"

#include <algorithm>
#include <map>

namespace {
constexpr UINT TEXTE_PASUNEPOLICE = 500, TEXTE_DEJALA = 501, TEXTE_FILTRE = 502;

// Shared by all projects that are open. If a regular and a bold file bring the same family, its
// count is 2; removing one leaves 1, and the family stays known until the entry reaches 0 and is
// erased.
std::map<std::u16string, int>& tabFamilles() // how many files have brought each
{
    static std::map<std::u16string, int> s_tab;
    return s_tab;
}

// The result is false in every case, so that callers can refuse and return in one statement.
bool bRefuse(CXError& clErreur, UINT nTexte, const CXYString& sChemin)
{
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sTexteHote(nTexte, pGetNomFichier(sChemin)).c_str());
    return false;
}
} // namespace

bool bPoliceDeProjet(const char16_t* pszNom) { return tabFamilles().contains(pszNom); }

// Files that can't be loaded are passed over. The callback runs once for the whole folder, before
// the constructor has returned, so it can't count on its owner holding this object yet.
CPolicesProjet::CPolicesProjet(const CXYString& sRepertoire, std::function<void()> pfnChange)
    : m_sDossier(sChaineFormatee(u"%s\\Polices", sRepertoire.sGetChaine())), m_pfnChange(std::move(pfnChange))
{
    CParseDir clParcours;
    char16_t szChemin[nTAILLE_CHEMIN];
    for (int n = clParcours.nPremier(m_sDossier, u"*.*", false, szChemin, nTAILLE_CHEMIN, false); n;
         n = clParcours.nSuivant(szChemin, nTAILLE_CHEMIN))
        bCharge(szChemin);
    if (!m_tabPolices.empty()) m_pfnChange();
}

CPolicesProjet::~CPolicesProjet()
{
    const bool bChange = !m_tabPolices.empty();
    for (const stPOLICE& st : m_tabPolices) {
        // The families are asked of the handle, so this has to come before the handle is released.
        for (const std::u16string& s : tabGetFamillesPolices(st.hPolices))
            if (--tabFamilles()[s] == 0) tabFamilles().erase(s);
        RemoveFontMemResourceEx(st.hPolices);
    }
    if (bChange) m_pfnChange();
}

bool CPolicesProjet::bCharge(const CXYString& sChemin)
{
    std::string sOctets;
    if (!bLitFichierEntier(sChemin, sOctets)) return false;
    // The system keeps its own copy of the bytes, so the buffer may go when this method returns.
    const HANDLE hPolices = AddFontMemResourceEx(sOctets.data(), static_cast<DWORD>(sOctets.size()), nullptr, nullptr);
    if (!hPolices) return false;
    stPOLICE st{pGetNomFichier(sChemin), {}, hPolices};
    for (const std::u16string& s : tabGetFamillesPolices(hPolices)) {
        ++tabFamilles()[s];
        st.sNom += (st.sNom.empty() ? u"" : u", ") + s;
    }
    m_tabPolices.push_back(std::move(st));
    return true;
}

bool CPolicesProjet::bAjoute(const CXYString& sChemin, CXError& clErreur)
{
    const CXYString sCopie = sChaineFormatee(u"%s\\%s", m_sDossier.sGetChaine(), pGetNomFichier(sChemin));
    if (bCheminExiste(sCopie)) return bRefuse(clErreur, TEXTE_DEJALA, sChemin);
    if (!bCreeRepertoire(m_sDossier, &clErreur) || !bCopieFichier(sCopie, sChemin, &clErreur)) return false;
    // The name was free before the copy was made, so a failure here deletes just that copy and no
    // font that was there already.
    if (!bCharge(sCopie)) {
        bSupprimeFichier(sCopie, nullptr);
        return bRefuse(clErreur, TEXTE_PASUNEPOLICE, sChemin);
    }
    m_pfnChange();
    return true;
}

bool CPolicesProjet::bRetire(int nIndice, CXError& clErreur)
{
    if (nIndice < 0 || nIndice >= std::ssize(m_tabPolices)) return false;
    const stPOLICE st = m_tabPolices[nIndice];
    // The file goes first: if it can't be deleted, the font stays loaded, listed and counted.
    if (!bSupprimeFichier(sChaineFormatee(u"%s\\%s", m_sDossier.sGetChaine(), st.sFichier.c_str()), &clErreur))
        return false;
    for (const std::u16string& s : tabGetFamillesPolices(st.hPolices))
        if (--tabFamilles()[s] == 0) tabFamilles().erase(s);
    RemoveFontMemResourceEx(st.hPolices);
    m_tabPolices.erase(m_tabPolices.begin() + nIndice);
    m_pfnChange();
    return true;
}

// ---- The dialog -----------------------------------------------------------------------------------------------------

namespace {
CChampDialogue& clChamp(const char16_t* pszNom)
{
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(pszNom));
}
CChampDialogue& clTable() { return clChamp(u"table_polices"); }

void Remplit(const CPolicesProjet& cl)
{
    CMagasinLignes& clLignes = clTable().clGetLignes();
    const int nLigne = clLignes.nCourante();
    clLignes.Vide();
    for (const CPolicesProjet::stPOLICE& st : cl.tabGet()) clLignes.nInsere({st.sNom, st.sFichier});
    const int nNombre = clLignes.nNombre();
    // Rows count from 1. If the last of three rows was removed, 3 becomes 2; with no current row,
    // 0 becomes 1.
    if (nNombre) clTable().SelectionneLigne(std::clamp(nLigne, 1, nNombre));
    clChamp(u"btn_retire").Ecrit(PROP_ETAT, 0, std::int64_t{nNombre ? 0 : 4});
}

// "Creation" changes nothing and goes straight on to the first filling of the table; events that
// aren't handled return before it.
void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& cl = *static_cast<CPolicesProjet*>(pCookie);
    const std::u16string_view sEvenement = pszEvenement;
    _CXErrorModule355 clErreur;
    bool bFait = true;
    if (sEvenement == u"AJOUTE") {
        CFileDialog clFichier(TRUE, nullptr, nullptr, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST,
                              sTexteHote(TEXTE_FILTRE).c_str(), AfxGetMainWnd());
        if (clFichier.DoModal() != IDOK) return;
        bFait = cl.bAjoute(clFichier.GetPathName().GetString(), clErreur);
    } else if (sEvenement == u"RETIRE") {
        const int nLigne = clTable().clGetLignes().nCourante();
        if (nLigne < 1) return;
        // Rows follow the order of the list, so row 3 is index 2.
        bFait = cl.bRetire(nLigne - 1, clErreur);
    } else if (sEvenement != u"Creation") {
        if (sEvenement == u"RET" || sEvenement == u"ESC")
            CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
        return;
    }
    if (!bFait) CApplicationHote::clGet().AfficheErreur(clErreur);
    Remplit(cl);
}
} // namespace

// The client is set before the window opens, as its "Creation" event fills the table. It holds a
// plain pointer to this object, which must outlive the dialog.
void CPolicesProjet::Edite()
{
    CExecuteur& clExecuteur = CExecuteur::clGet();
    clExecuteur.FixeClient({Recoit, this});
    if (CWnd* pclPrincipale = AfxGetMainWnd()) clExecuteur.FixeParent(pclPrincipale->m_hWnd);
    clExecuteur.clOuvre(eOUVERTURE::Modale, u"PolicesProjet");
}
