/*
 * Reads the predefined windows from disk, where each entry is a folder with a description in INI
 * format. The list finds the folders, each entry reads its own texts and dependencies, and then
 * creates an object for each window named in the description. Masks of targets and hardware are
 * combined upwards, from object to entry to list, and cover only what loaded successfully. Entries
 * and objects build their paths by asking their parent for its folder, so the list must know its
 * own before it loads them. Lookups go by ID, then by device.
 */
#include "wizards/new_window/predefined_window_catalogue.h"

#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/interface_language.h"
#include "platform/windows/file.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <string_view>

namespace {
constexpr const char16_t *DESCRIPTION = u"exuinfos.ex", *INFOS = u"INFOS", *OBJETS = u"OBJECT";
constexpr DWORD TAILLE_TEXTE = 260, TAILLE_LISTE = 2048, TAILLE_SECTION = 32768;

// A missing file, section or key gives an empty text. The call returns the length without the
// closing null, which trims the buffer; a longer value is cut to dwTaille - 1 characters.
CXYString sLitCle(const CXYString& sFichier, const char16_t* pszSection, const char16_t* pszCle,
                  DWORD dwTaille = TAILLE_TEXTE)
{
    std::u16string s(dwTaille, u'\0');
    s.resize(GetPrivateProfileStringW(pszSection, pszCle, u"", s.data(), dwTaille, sFichier));
    return s.c_str();
}

// What a description names lies in its folder, and nowhere else.
bool bNomSimple(const CXYString& sNom)
{
    // Refusing separators and the colon rules out relative paths and drive letters: "a.png"
    // passes, "..\a.png" and "C:a.png" do not. Callers treat a refused name like an absent one.
    const std::u16string_view s(sNom.sGetChaine());
    return !s.empty() && s != u"." && s != u".." && s.find_first_of(u"\\/:*?\"<>|") == s.npos;
}
} // namespace

// ---- A window -------------------------------------------------------------------------------------------------------

CXYString CFenetrePredefiniItemObject::sGetChemin() const { return sCheminDans(m_clItem.sGetRepertoire(), m_sNom); }

// The window's file name is also the name of its section in the description. Returns false, and
// the entry then drops the object, when that name is refused or the file does not exist.
bool CFenetrePredefiniItemObject::bCharge(const CXYString& sDescription, int nCibles)
{
    constexpr DWORD CIBLE_DEFAUT = 4;
    constexpr int TOUS_MATERIELS = 15;
    m_dwCibles = nCibles ? static_cast<DWORD>(nCibles) : CIBLE_DEFAUT;
    if (!bNomSimple(m_sNom) || !bFichierExiste(sGetChemin())) return false;
    // Without the key the mask is 15, which sets the four lowest bits.
    m_dwMateriels = GetPrivateProfileIntW(m_sNom, u"materiel", TOUS_MATERIELS, sDescription);
    const auto sImage = [&](const char16_t* pszCle) {
        const CXYString s = sLitCle(sDescription, m_sNom, pszCle);
        return bNomSimple(s) ? s : CXYString();
    };
    m_sImage = sImage(u"image");
    // Each device may have its own picture, under a key that ends in the decimal value of its bit:
    // bit 2 reads "imagemateriel_2". If there is no general picture, the first one found here
    // takes its place.
    for (const stAPPAREILPREDEFINI& st : s_tabAppareils) {
        const CXYString s = sImage(sChaineFormatee(u"imagemateriel_%d", static_cast<int>(st.dwBit)));
        if (s.bEstVide()) continue;
        m_tabImages[st.nAppareil] = s;
        if (m_sImage.bEstVide()) m_sImage = s;
    }
    return true;
}

CXYString CFenetrePredefiniItemObject::GetImage(int nAppareil) const
{
    // bCharge copies a device's picture here when there is no general one, so an empty name means
    // that the object has no picture at all.
    if (m_sImage.bEstVide()) return {};
    const bool bPropre =
        nAppareil >= 0 && nAppareil < static_cast<int>(m_tabImages.size()) && !m_tabImages[nAppareil].bEstVide();
    return sCheminDans(m_clItem.sGetRepertoire(), bPropre ? m_tabImages[nAppareil] : m_sImage);
}

// ---- An entry -------------------------------------------------------------------------------------------------------

CXYString CFenetrePredefiniItem::sGetRepertoire() const { return sCheminDans(m_clListe.sGetRepertoire(), m_sNom); }

// Gives a full path, or an empty text when the key is absent, the name is refused or the file is
// missing, so a path returned here was found on disk.
CXYString CFenetrePredefiniItem::sLitFichier(const CXYString& sDescription, const char16_t* pszCle) const
{
    const CXYString sNom = sLitCle(sDescription, INFOS, pszCle);
    const CXYString sChemin = bNomSimple(sNom) ? sCheminDans(sGetRepertoire(), sNom) : CXYString();
    return !sChemin.bEstVide() && bFichierExiste(sChemin) ? sChemin : CXYString();
}

// The title falls back to the folder name and the ID to the title, so an entry can be looked up
// even when its description gives neither. An entry without a single usable object fails to load.
bool CFenetrePredefiniItem::bCharge()
{
    const CXYString sFichier = sCheminDans(sGetRepertoire(), DESCRIPTION);
    m_sTitre = sLitCle(sFichier, INFOS, u"title");
    if (m_sTitre.bEstVide()) m_sTitre = m_sNom;
    m_sOrdre = sLitCle(sFichier, INFOS, u"order");
    m_sImage = sLitFichier(sFichier, u"image");
    m_sDescription = sLitFichier(sFichier, u"description");
    m_sID = sLitCle(sFichier, INFOS, u"ID");
    if (m_sID.bEstVide()) m_sID = m_sTitre;
    const CXYString sDependances = sLitCle(sFichier, INFOS, u"dependsID", TAILLE_LISTE);
    // Cuts the list at semicolons and skips empty parts. With "A;;B", A is stored and ";B"
    // remains; then nFin is 0 and only the semicolon goes; then B is stored and the prefix is
    // limited to the single character left, which ends the loop.
    for (std::u16string_view s(sDependances.sGetChaine()); !s.empty();) {
        const std::size_t nFin = std::min(s.find(u';'), s.size());
        if (nFin) m_tabDependances.push_back(std::u16string(s.substr(0, nFin)).c_str());
        s.remove_prefix(std::min(nFin + 1, s.size()));
    }

    std::u16string sObjets(TAILLE_SECTION, u'\0');
    // A null key name makes the call return the names of all the keys in the section, one after
    // another, instead of a value.
    sObjets.resize(GetPrivateProfileStringW(OBJETS, nullptr, u"", sObjets.data(), TAILLE_SECTION, sFichier));
    for (std::u16string_view s(sObjets); !s.empty();) { // each name ends with a null character
        const CXYString sNom = std::u16string(s.substr(0, s.find(u'\0'))).c_str();
        // The step is the name plus its null, limited to what remains in case the last name has no
        // null after it.
        s.remove_prefix(std::min<std::size_t>(sNom.nGetLongueur() + 1, s.size()));
        // The number beside the name is the mask of targets; 0 or no number lets the object use
        // its default.
        const int nCibles = static_cast<int>(GetPrivateProfileIntW(OBJETS, sNom, 0, sFichier));
        auto clObjet = clCreeCompte<CFenetrePredefiniItemObject>(*this, sNom);
        if (!clObjet->bCharge(sFichier, nCibles)) continue;
        m_dwCibles |= clObjet->dwGetCibles();
        m_dwMateriels |= clObjet->dwGetMateriels();
        m_tabObjets.push_back(std::move(clObjet));
    }
    return !m_tabObjets.empty();
}

// The first object in the order of the description wins. A device that is not in the table gets
// bit 0, which matches no mask, so the result is null.
CFenetrePredefiniItemObject* CFenetrePredefiniItem::pChercheObjetPourMateriel(int nAppareil) const
{
    const auto itBit = std::ranges::find(s_tabAppareils, nAppareil, &stAPPAREILPREDEFINI::nAppareil);
    const DWORD dwBit = itBit == std::end(s_tabAppareils) ? 0 : itBit->dwBit;
    for (const auto& cl : m_tabObjets)
        if (cl->dwGetMateriels() & dwBit) return cl.pclGet();
    return nullptr;
}

// Follows direct dependencies only, in the order they were written. An unknown ID, or an entry
// with nothing for this device, is left out without notice. The objects belong to the list's
// entries, so the pointers should not be kept across a Recharge.
std::vector<CFenetrePredefiniItemObject*> CFenetrePredefiniItem::GetDependances(int nAppareil) const
{
    std::vector<CFenetrePredefiniItemObject*> tab;
    for (const CXYString& sID : m_tabDependances) {
        const CFenetrePredefiniItem* pclItem = m_clListe.pChercheParID(sID);
        if (CFenetrePredefiniItemObject* pcl = pclItem ? pclItem->pChercheObjetPourMateriel(nAppareil) : nullptr)
            tab.push_back(pcl);
    }
    return tab;
}

// ---- All of them ----------------------------------------------------------------------------------------------------

bool CListeFenetrePredefini::Recharge()
{
    m_tabItems.clear();
    m_tabEndommages.clear();
    // The masks are only ever added to while loading, so bits of entries that are gone would stay
    // without this reset.
    m_dwCibles = m_dwMateriels = 0;
    return bCharge();
}

// Returns false when the root folder cannot be obtained or no entry loads; damaged entries alone
// do not make it fail as long as one other is usable.
bool CListeFenetrePredefini::bCharge()
{
    constexpr const char16_t* PRODUIT = u"ZT";
    char16_t szRacine[MAX_PATH + 1];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (!pclContexte || !pclContexte->bGetRepertoire(u"PredefinedWindow", szRacine, MAX_PATH + 1)) return false;
    const char16_t* tabLangues[] = {u"Nouveau", u"New"};
    if (nExtraitNombreChaineRessource()) std::swap(tabLangues[0], tabLangues[1]);
    CXYString sLangue = sCheminDans(szRacine, tabLangues[0]);
    // The second language serves only when the folder of the first is missing and its own exists.
    if (const CXYString sAutre = sCheminDans(szRacine, tabLangues[1]);
        !bRepertoireExiste(sLangue) && bRepertoireExiste(sAutre))
        sLangue = sAutre;
    // Must be set before AjouteItem, because the entries derive their folders from it while they
    // load.
    m_sRepertoire = sCheminDans(sLangue, PRODUIT);

    std::vector<CXYString> tabNoms;
    CRechercheFichier clRecherche;
    for (int nTrouve = bPremierFichier(sCheminDans(m_sRepertoire, u"*.*"), clRecherche, FILE_ATTRIBUTE_DIRECTORY, 0);
         nTrouve; nTrouve = bFichierSuivant(clRecherche))
        tabNoms.push_back(clRecherche.szNom);
    // Sorting makes the order of the entries, and which of two with the same ID is found first,
    // independent of the order in which the disk lists them.
    std::ranges::sort(tabNoms, [](const CXYString& a, const CXYString& b) { return nCompareNomLogique(a, b) < 0; });
    for (const CXYString& sNom : tabNoms) AjouteItem(sNom);
    return !m_tabItems.empty();
}

void CListeFenetrePredefini::AjouteItem(const CXYString& sNom)
{
    auto clItem = clCreeCompte<CFenetrePredefiniItem>(*this, sNom);
    // A folder that fails to load is remembered by name only, and adds nothing to the masks.
    if (!clItem->bCharge()) {
        m_tabEndommages.push_back(sNom);
        return;
    }
    m_dwCibles |= clItem->dwGetCibles();
    m_dwMateriels |= clItem->dwGetMateriels();
    m_tabItems.push_back(std::move(clItem));
}

// Case is ignored, the first match wins, and the result is null when there is none.
CFenetrePredefiniItem* CListeFenetrePredefini::pChercheParID(const CXYString& sID) const
{
    for (const auto& cl : m_tabItems)
        if (_wcsicmp(cl->sGetID(), sID) == 0) return cl.pclGet();
    return nullptr;
}

// Reads the whole catalogue again on each call and returns the path as text, since the objects go
// away with the local list. If loading fails, the list is empty and the search simply finds
// nothing.
CXYString sCheminFenetrePredefinie(const char16_t* pszID, int nAppareil, DWORD dwCibles)
{
    CListeFenetrePredefini clListe;
    clListe.Recharge();
    const CFenetrePredefiniItem* pclItem = clListe.pChercheParID(pszID);
    const CFenetrePredefiniItemObject* pclObjet = pclItem ? pclItem->pChercheObjetPourMateriel(nAppareil) : nullptr;
    // One common target bit is enough: an object with mask 4 is accepted for 6, as 4 & 6 is 4, but
    // not for 3, as 4 & 3 is 0. Only the object chosen for the device is tested.
    return pclObjet && pclObjet->dwGetCibles() & dwCibles ? pclObjet->sGetChemin() : CXYString();
}
