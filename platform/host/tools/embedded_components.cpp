/*
 * Stands in for the components of a machine with small fixed tables and message boxes. Controls
 * and OLE servers come from constant arrays, while assemblies live in one list that the user can
 * extend and that lasts as long as the program. An OLE object is a string of bytes: bCree or
 * bOuvre must fill it before bEdite or bSauve do anything, since both refuse an empty one. Editing
 * a control or an object means asking a question and, on OK, appending one '+' to its bytes.
 */
#include "platform/host/tools/embedded_components.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/text_helpers.h"
#include "base/values/variant_value.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {

struct stINSTALLE
{
    const char16_t *pszNom, *pszIdentifiant;
};
constexpr stINSTALLE CONTROLES[] = {{u"Calendrier mensuel", u"{8E27C92B-1264-101C-8A2F-040224009C02}"},
                                    {u"Lecteur de plans", u"{5A8F3C1D-77E2-4B0B-9C6B-2F1E6A1D0C11}"}};
constexpr stINSTALLE SERVEURS[] = {
    {u"Image bitmap", u"ImageBitmap"}, {u"", u"Equation.3"}, {u"Feuille de calcul", u"Feuille.1"}};

// Shared by controls and servers: copies the constant pairs into the type that the interfaces hand
// out, in table order.
std::vector<stCOMPOSANTHOTE> tabInstalles(std::span<const stINSTALLE> tabSource)
{
    std::vector<stCOMPOSANTHOTE> tab;
    for (const stINSTALLE& st : tabSource) tab.push_back({st.pszNom, st.pszIdentifiant});
    return tab;
}

struct stASSEMBLYDUPROJET
{
    IAssembliesHote::stASSEMBLY st;
    std::vector<IAssembliesHote::stESPACE> tabEspaces;
};
// Built on the first call and returned by reference, so what AjouteAssembly appends is seen by
// later calls of the other methods.
std::vector<stASSEMBLYDUPROJET>& tabAssemblies()
{
    static std::vector<stASSEMBLYDUPROJET> s_tab = {{{u"Graphiques", u"C:\\Assemblies\\Graphiques.dll"},
                                                     {{u"Graphiques.Vues", {u"Nuage", u"Courbe", u"Echelle"}},
                                                      {u"Graphiques.Outils", {}},
                                                      {u"Graphiques.Axes", {u"Axe"}}}},
                                                    {{u"Ressources", u"C:\\Assemblies\\Ressources.dll"}, {}}};
    return s_tab;
}

} // namespace

// ---- ActiveX --------------------------------------------------------------------------------------------------------

static stINSTALLE stGetControle(const CXYString& sIdentifiant)
{
    // Either the identifier or the displayed name will do, whatever the case: "calendrier mensuel"
    // finds the first entry. Without a match both pointers of the result are null.
    for (const stINSTALLE& st : CONTROLES)
        if (!_wcsicmp(st.pszIdentifiant, sIdentifiant) || !_wcsicmp(st.pszNom, sIdentifiant)) return st;
    return {};
}

CXYString sGetNomActiveX(const CXYString& sIdentifiant) { return stGetControle(sIdentifiant).pszNom; }

std::vector<stCOMPOSANTHOTE> CActiveXHote::tabGetControles() { return tabInstalles(CONTROLES); }

CXYString CActiveXHote::sGetIdentifiantInscrit(const CXYString& sIdentifiant)
{
    return stGetControle(sIdentifiant).pszIdentifiant;
}

bool CActiveXHote::bEditeProprietes(HWND hParent, const CXYString& sIdentifiant, CAny& clProprietes)
{
    // The identifier is tested first, so an unknown control fails without a question being shown.
    if (sGetIdentifiantInscrit(sIdentifiant).bEstVide() ||
        MessageBoxW(hParent, sIdentifiant, u"Propriétés du contrôle", MB_OKCANCEL) != IDOK)
        return false;
    CXYBuffer clOctets;
    clProprietes.nLitBinaire(&clOctets);
    // Goes through a string to gain room for one more byte: 12 bytes of properties come back as
    // 13. Cancel has already returned, leaving clProprietes as it was.
    std::string s(clOctets.pGetDonnees(), clOctets.pGetDonnees() + clOctets.nGetLongueur());
    s += '+';
    clProprietes.FixeBuffer(s.data(), static_cast<int>(s.size()));
    return true;
}

// ---- .NET -----------------------------------------------------------------------------------------------------------

std::vector<IAssembliesHote::stASSEMBLY> CAssembliesHote::tabGetAssemblies()
{
    std::vector<stASSEMBLY> tab;
    for (const stASSEMBLYDUPROJET& st : tabAssemblies()) tab.push_back(st.st);
    return tab;
}

std::vector<IAssembliesHote::stESPACE> CAssembliesHote::tabGetEspaces(const CXYString& sNom)
{
    // AjouteAssembly doesn't look for duplicates; among entries of the same name the first one
    // answers. An unknown name and an assembly without namespaces both give an empty list.
    for (const stASSEMBLYDUPROJET& st : tabAssemblies())
        if (st.st.sNom == sNom) return st.tabEspaces;
    return {};
}

void CAssembliesHote::AjouteAssembly(HWND hParent)
{
    constexpr UINT TEXTE_SANSCLASSE = 496;
    CFileDialog clFichier(TRUE, u".dll", nullptr, OFN_HIDEREADONLY, u"Assemblies .NET (*.dll)|*.dll||",
                          CWnd::FromHandle(hParent));
    if (clFichier.DoModal() != IDOK) return;
    const CXYString sNom(clFichier.GetFileTitle().GetString());
    // The chosen file isn't opened: the entry gets its name and path but no namespaces, and the
    // message that follows tells the user about it.
    tabAssemblies().push_back({{sNom, clFichier.GetPathName().GetString()}, {}});
    MessageBoxW(hParent, sTexteHote(TEXTE_SANSCLASSE, sNom).c_str(), sTexteHote(TEXTEHOTE_NOM).c_str(),
                MB_OK | MB_ICONINFORMATION);
}

// ---- OLE ------------------------------------------------------------------------------------------------------------

std::vector<stCOMPOSANTHOTE> CObjetOLEHote::tabGetServeurs() { return tabInstalles(SERVEURS); }

bool CObjetOLEHote::bCree(const CXYString& sServeur)
{
    // Unlike controls, servers are found by identifier alone, in its exact case.
    const auto* pst =
        std::ranges::find_if(SERVEURS, [&](const stINSTALLE& st) { return sServeur == st.pszIdentifiant; });
    if (pst == std::end(SERVEURS)) return false;
    // Narrowing each character loses nothing because the identifiers in the table are plain ASCII.
    // An empty object made from "Feuille.1" holds ten bytes: nine characters and the line end.
    for (const char16_t* p = pst->pszIdentifiant; *p; ++p) m_sContenu += static_cast<char>(*p);
    m_sContenu += '\n';
    return true;
}

bool CObjetOLEHote::bOuvre(const CXYString& sFichier)
{
    // An empty file counts as a failure, because empty content means that there is no object.
    return bLitFichierEntier(sFichier, m_sContenu) && !m_sContenu.empty();
}

bool CObjetOLEHote::bEdite(HWND hParent)
{
    if (m_sContenu.empty() || MessageBoxW(hParent, u"Modifier l'objet ?", u"Objet OLE", MB_OKCANCEL) != IDOK)
        return false;
    m_sContenu += '+';
    return true;
}

bool CObjetOLEHote::bSauve(const CXYString& sFichier)
{
    // Without an object nothing is written, so a file already there isn't replaced by an empty
    // one.
    return !m_sContenu.empty() && bEcritFichierEntier(sFichier, m_sContenu, nullptr);
}

// ---- HTML -----------------------------------------------------------------------------------------------------------

void CModeExecutionHote::Edite(HWND hParent)
{
    const int nReponse =
        MessageBoxW(hParent, u"Utiliser le moteur récent ?", u"Exécution des pages HTML", MB_YESNOCANCEL);
    // Cancel keeps the current choice, Yes takes the recent engine and No the system's. The flag
    // is static, so the answer holds for all instances until the program ends.
    if (nReponse != IDCANCEL) s_bRecent = nReponse == IDYES;
}
