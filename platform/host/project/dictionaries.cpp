/*
 * Lists, reads and adds the items of dictionaries kept as folders on disk. Nothing is cached: each
 * call builds its paths with clChemin and looks at the folders anew. Groups pass through a global
 * memory block on their way from and to the item's file.
 */
#include "platform/host/project/dictionaries.h"

#include "base/files/file_object.h"
#include "base/files/file_system_operations.h"
#include "base/files/whole_files.h"

namespace {
constexpr const char16_t* EXTENSION = u".kxg";

// Joins dictionary, category and name without checking them; "*" as the name makes a search
// pattern.
CCheminLong clChemin(const CXYString& sDictionnaire, const CXYString& sCategorie, const CXYString& sNom,
                     const char16_t* pszExtension)
{
    CCheminLong cl(sDictionnaire);
    cl.AjouteChemin(sCategorie);
    cl.AjouteChemin(sNom);
    cl.Ajoute(pszExtension);
    return cl;
}

std::vector<CXYString> tabListe(const char16_t* pszMotif, bool bDossiers)
{
    std::vector<CXYString> tabNoms;
    CRechercheFichier st;
    const DWORD dwDossier = FILE_ATTRIBUTE_DIRECTORY;
    // The directory attribute is passed in the first mask to find folders and in the second to
    // find files, so that neither list has the other's names.
    for (int b = bPremierFichier(pszMotif, st, bDossiers ? dwDossier : 0, bDossiers ? 0 : dwDossier); b;
         b = bFichierSuivant(st))
    {
        CCheminLong clNom(st.szNom);
        // Items are known by their bare name: pLitElement adds the extension again.
        if (!bDossiers) clNom.GardeNomSansExtension();
        tabNoms.emplace_back(clNom.pszGetTexte());
    }
    return tabNoms;
}
} // namespace

std::vector<CXYString> CServiceDictionnaires::tabGetCategories(const CXYString& sDictionnaire)
{
    // An empty path would make a pattern that belongs to no dictionary.
    return sDictionnaire.bEstVide() ? std::vector<CXYString>()
                                    : tabListe(CCheminLong::CCheminLongMotif(sDictionnaire), true);
}

std::vector<CXYString> CServiceDictionnaires::tabGetElements(const CXYString& sDictionnaire,
                                                             const CXYString& sCategorie)
{
    return tabListe(clChemin(sDictionnaire, sCategorie, u"*", EXTENSION), false);
}

std::unique_ptr<IKXGroup> CServiceDictionnaires::pLitElement(const CXYString& sDictionnaire,
                                                             const CXYString& sCategorie, const CXYString& sElement)
{
    CXFile clFichier;
    if (!clFichier.Ouvre(clChemin(sDictionnaire, sCategorie, sElement, EXTENSION), GENERIC_READ, FILE_SHARE_READ,
                         OPEN_EXISTING, 0))
        return nullptr;
    const LONGLONG nTaille = clFichier.nGetTaille();
    // An empty file is refused like one that is too big; below INT_MAX the size also fits the
    // DWORD that reading takes.
    const HGLOBAL hBloc =
        nTaille > 0 && nTaille < INT_MAX ? GlobalAlloc(GMEM_MOVEABLE, static_cast<SIZE_T>(nTaille)) : nullptr;
    if (!hBloc) return nullptr;
    const bool bLu = clFichier.nLit(GlobalLock(hBloc), static_cast<DWORD>(nTaille));
    GlobalUnlock(hBloc);
    // The block is freed right after this, so the group must not go on using it.
    std::unique_ptr<IKXGroup> pclGroupe = bLu ? pLitGroupe(hBloc) : nullptr;
    GlobalFree(hBloc);
    return pclGroupe;
}

bool CServiceDictionnaires::bAjouteElement(const CXYString& sDictionnaire, const CXYString& sCategorie,
                                           const IKXGroup& clGroupe, const stELEMENT& stElement)
{
    if (clGroupe.nGetNbEntrees() == 0) return false;
    // Without a name of its own, the item is called after the group's first entry.
    const CXYString sNom = stElement.sNom.bEstVide() ? clGroupe.sGetNomEntree(0) : stElement.sNom;
    const auto Fichier = [&](const char16_t* pszExtension) {
        return clChemin(sDictionnaire, sCategorie, sNom, pszExtension);
    };
    // A separator in the name would lead into another folder, and Windows allows none of the other
    // characters in file names.
    const bool bNomSimple =
        std::u16string_view(sNom.sGetChaine()).find_first_of(u"\\/:*?\"<>|") == std::u16string_view::npos;
    // An item that exists is never replaced: the block is only made once the name is good and
    // free.
    const HGLOBAL hBloc = bNomSimple && !bCheminExiste(Fichier(EXTENSION)) ? hEcritGroupe(clGroupe, nullptr) : nullptr;
    if (!hBloc) return false;
    // The element comes last: with it, all is there.
    const std::string sTexte = s8Bits(stElement.sDescription.sGetChaine());
    // Description and picture are optional: an empty text or a picture that doesn't exist is left
    // out and doesn't make the call fail.
    const bool bAjoute =
        (sTexte.empty() || bEcritFichierEntier(Fichier(u".txt"), sTexte, nullptr)) &&
        (!bFichierExiste(stElement.sImage) || bCopieFichier(Fichier(u".bmp"), stElement.sImage, nullptr)) &&
        bEcritFichierEntier(Fichier(EXTENSION), GlobalLock(hBloc), GlobalSize(hBloc), nullptr);
    GlobalUnlock(hBloc);
    GlobalFree(hBloc);
    // Without its item, neither companion is of use.
    if (!bAjoute)
        for (const char16_t* psz : {u".txt", u".bmp"}) bSupprimeFichier(Fichier(psz), nullptr);
    return bAjoute;
}
