#include "dialogs/runtime/named_control_access.h"

#include "base/text/text_splitter.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <vector>

// ---- Arguments -----------------------------------------------------------------------------------------------------

void EmpileKSE(bool bValeur)
{
    const std::int32_t nValeur = bValeur;
    nAppelHoteEmpile(&nValeur, KSE_BOOLEEN);
}
void EmpileKSE(int nValeur) { nAppelHoteEmpile(&nValeur, KSE_ENTIER); }
void EmpileKSE(std::int64_t nValeur) { nAppelHoteEmpile(&nValeur, KSE_ENTIER64); }
void EmpileKSE(double dValeur) { nAppelHoteEmpile(&dValeur, KSE_REEL); }
void EmpileKSE(const char16_t* pszValeur) { nAppelHoteEmpile(pszValeur ? pszValeur : u"", KSE_TEXTE); }
void EmpileKSE(const CAny& clValeur) { nAppelHoteEmpile(&clValeur, KSE_ANY); }
void EmpileKSE(const stOCTETSKSE& stValeur) { nAppelHoteEmpileEx(stValeur.pOctets, stValeur.nOctets); }

int nExecuteProcedureEx(const char16_t* pszProcedure, int nCode)
{
    constexpr int CODE_USUEL = 10;
    return nAppelleKSE(0, 0, 0, pszProcedure, nCode == -1 ? CODE_USUEL : nCode);
}

// ---- Properties and values -----------------------------------------------------------------------------------------

namespace {

int nEntierLu(int nCode) { return nCode == 0 ? nResultatEntierKSE() : 0; }
CXYString sTexteLu(int nCode) { return nCode == 0 ? pszResultatTexte() : nullptr; }

} // namespace

int nLitPropEntierChamp(const char16_t* pszChamp, int nPropriete)
{
    return nEntierLu(nAppelHoteLitPropElem(pszChamp, nPropriete));
}
int nLitPropEntierChampInd(const char16_t* pszChamp, int nIndice, int nPropriete)
{
    return nEntierLu(nAppelHoteLitPropElemInd(pszChamp, nIndice, nPropriete));
}
CXYString sLitPropChaineChamp(const char16_t* pszChamp, int nPropriete)
{
    return sTexteLu(nAppelHoteLitPropElem(pszChamp, nPropriete));
}
CXYString sLitPropChaineChampInd(const char16_t* pszChamp, int nIndice, int nPropriete)
{
    return sTexteLu(nAppelHoteLitPropElemInd(pszChamp, nIndice, nPropriete));
}

int EcritValeurSousElement(const char16_t* pszChamp, const char16_t* pszSousElement, int nMot,
                           const char16_t* pszValeur)
{
    EmpileKSE(pszValeur);
    return nAppelHoteEcritPropSousElem(pszChamp, pszSousElement, nMot, VALEUR_CHAMP);
}

double pLitValeurChampReel(const char16_t* pszChamp)
{
    return nAppelHoteLitPropElem(pszChamp, VALEUR_CHAMP) == 0 ? dResultatReel() : 0;
}

int nLitValeurChampInd2(const char16_t* pszChamp, int nIndice)
{
    return nEntierLu(nAppelHoteLitPropElemInd2(pszChamp, nIndice, 2, VALEUR_CHAMP));
}

CXYString sLitValeurChampInd2(const char16_t* pszChamp, int nIndice, int nIndice2)
{
    return sTexteLu(nAppelHoteLitPropElemInd2(pszChamp, nIndice, nIndice2, VALEUR_CHAMP));
}

void CopieValeurChamp(const char16_t* pszChamp, char16_t* pszTampon, int nTaille)
{
    if (nTaille <= 0) return;
    const CXYString sValeur = sLitValeurChamp(pszChamp);
    const int nCopies = std::min(sValeur.nGetLongueur(), nTaille - 1);
    std::copy_n(sValeur.sGetChaine(), nCopies, pszTampon);
    pszTampon[nCopies] = 0;
}

void LitValeurChampAny(const char16_t* pszChamp, CAny& clValeur)
{
    clValeur.Vide();
    nAppelHoteLitPropElemAny(pszChamp, VALEUR_CHAMP, clValeur);
}
void LitValeurChampIndAny(const char16_t* pszChamp, int nIndice, CAny& clValeur)
{
    clValeur.Vide();
    nAppelHoteLitPropElemAnyInd(pszChamp, nIndice, clValeur);
}
void LitValeurChampInd2Any(const char16_t* pszChamp, int nIndice, int nIndice2, CAny& clValeur)
{
    clValeur.Vide();
    nAppelHoteLitPropElemAnyInd2(pszChamp, nIndice, nIndice2, clValeur);
}

// ---- Objects behind rows -------------------------------------------------------------------------------------------

CXYString sFormatePointeur(const void* p) { return sChaineFormatee(u"%p", p); }

void* pDepuisTextePointeur(const char16_t* pszTexte)
{
    const std::u16string_view sTexte(pszTexte ? pszTexte : u"");
    if (sTexte.size() != 2 * sizeof(void*)) return nullptr;
    const std::string sChiffres(sTexte.begin(), sTexte.end());
    std::uintptr_t nValeur = 0;
    const auto [pFin, eErreur] = std::from_chars(sChiffres.data(), sChiffres.data() + sChiffres.size(), nValeur, 16);
    return eErreur == std::errc() && pFin == sChiffres.data() + sChiffres.size() ? reinterpret_cast<void*>(nValeur)
                                                                                 : nullptr;
}

void* pLitPointeurChamp(const char16_t* pszChamp)
{
    return pDepuisTextePointeur(sLitValeurChamp(pszChamp).sGetChaine());
}
void* pLitPointeurChampInd(const char16_t* pszChamp, int nIndice)
{
    return pDepuisTextePointeur(sLitValeurChampInd(pszChamp, nIndice).sGetChaine());
}

// ---- Names and existence -------------------------------------------------------------------------------------------

namespace {

// What can't be read isn't there: no error for the next call.
bool bReussit(int nCode)
{
    if (nCode == 0) return true;
    nAppelHoteReprise();
    return false;
}

} // namespace

CXYString sLitNomChamp(const char16_t* pszChamp, bool bComplet)
{
    return sLitPropChaineChamp(pszChamp, bComplet ? PROP_NOMHOTE : PROP_NOM);
}

bool bChampExiste(const char16_t* pszChamp) { return nEntierLu(nAppelleKSE(0, 95, 0, pszChamp)) != 0; }

bool bElementExiste(const char16_t* pszNom)
{
    return bChampExiste(pszNom) || bReussit(nAppelHoteLitPropElem(pszNom, PROP_NOM));
}

bool bLitPlateformeEnCours(int& nPlateforme)
{
    if (!bReussit(nAppelHoteLitPropElem(u"gnPlateformeEnCours", VALEUR_CHAMP))) return false;
    nPlateforme = nResultatEntierKSE();
    return true;
}

CXYString sLitProp4Champ(const char16_t* pszChamp, bool& bLisible)
{
    bLisible = bReussit(nAppelHoteLitPropElem(pszChamp, PROP_BULLE));
    return bLisible ? pszResultatTexte() : nullptr;
}

CXYString sLitProp4ChampInd(const char16_t* pszChamp, int nIndice, bool& bLisible)
{
    bLisible = bReussit(nAppelHoteLitPropElemInd(pszChamp, nIndice, PROP_BULLE));
    return bLisible ? pszResultatTexte() : nullptr;
}

HWND pHandleFenetreEnCours()
{
    return bReussit(nAppelleKSE(1, 30, 0)) ? reinterpret_cast<HWND>(nResultatEntier64()) : nullptr;
}

HWND pHandleChamp(const char16_t* pszChamp)
{
    return bReussit(nAppelleKSE(1, 30, 1, pszChamp)) ? reinterpret_cast<HWND>(nResultatEntier64()) : nullptr;
}

// ---- Rows ----------------------------------------------------------------------------------------------------------

namespace {

// An argument that isn't given isn't pushed either.
int nAppelleLigne(int nFonction, const char16_t* pszChamp, bool bAvecIndice, int nIndice)
{
    return bAvecIndice ? nAppelleKSE(1, nFonction, 1, pszChamp, nIndice) : nAppelleKSE(1, nFonction, 0, pszChamp);
}

} // namespace

int nListeSupprime(const char16_t* psz, int nIndice) { return nAppelleLigne(10, psz, nIndice != -1, nIndice); }
int nTableSupprime(const char16_t* psz, int nIndice) { return nAppelleLigne(7, psz, nIndice != -1, nIndice); }
int nTableSelectionne(const char16_t* psz, int nIndice) { return nAppelleLigne(25, psz, nIndice >= 1, nIndice); }
int nTableDeselectionne(const char16_t* psz, int nIndice) { return nAppelleLigne(26, psz, nIndice >= 1, nIndice); }
int nZoneRepeteeSupprime(const char16_t* psz, int nIndice) { return nAppelleLigne(269, psz, nIndice != -1, nIndice); }
int nZoneRepeteeDeselectionne(const char16_t* psz, int nIndice)
{
    return nAppelleLigne(276, psz, nIndice != -1, nIndice);
}

CXYString sListeSelectionEtIndice(const char16_t* pszListe, int& nIndice)
{
    nIndice = nAppelleEntierKSE(1, 9, 0, pszListe);
    if (nIndice >= 1) return sLitPropChaineChampInd(pszListe, nIndice, PROP_VALEUR);
    // A combo in which one types has a text without a row.
    const bool bTexte = nAppelHoteLitPropElem(pszListe, PROP_VALEUR) == 0 && bResultatEstTexte();
    return bTexte ? pszResultatTexte() : nullptr;
}

void CopieSelectionListe(const char16_t* pszListe, CXYString* psValeur, int* pnIndice)
{
    int nIndice = -1;
    const CXYString sValeur = sListeSelectionEtIndice(pszListe, nIndice);
    if (psValeur) *psValeur = sValeur;
    if (pnIndice) *pnIndice = nIndice;
}

namespace {
// A function whose last arguments are the cells of a row.
template <class... A>
int nAppelleCellules(int nFonction, std::span<const CXYString> tabCellules, const A&... arg)
{
    (EmpileKSE(arg), ...);
    for (const CXYString& sCellule : tabCellules) EmpileKSE(sCellule);
    return nAppelHoteAppelle(1, nFonction, 0, static_cast<int>(sizeof...(A) + tabCellules.size()));
}

std::vector<CXYString> tabCellules(const char16_t* pszLigne)
{
    std::vector<CXYString> tab;
    CDecoupeChaine clDecoupe(pszLigne, u"\t");
    const char16_t* pszDebut = nullptr;
    for (int n = 0; clDecoupe.bAvance() && clDecoupe.bGetMorceau(&pszDebut, &n);)
        tab.emplace_back().nAffecte(pszDebut, n);
    return tab;
}
} // namespace

int nTableAjouteLigne(const char16_t* pszTable, std::span<const CXYString> tabColonnes)
{
    return nAppelleCellules(38, tabColonnes, pszTable) == 0 ? nTableNombre(pszTable) : 0;
}

int nTableAjouteFils(const char16_t* pszTable, int nParent, std::span<const CXYString> tabColonnes)
{
    return nEntierLu(nAppelleCellules(306, tabColonnes, pszTable, nParent));
}

int nTableAjouteFils(const char16_t* pszTable, int nParent, const char16_t* pszColonnes)
{
    return nTableAjouteFils(pszTable, nParent, tabCellules(pszColonnes));
}

int nZoneRepeteeAjouteLigne(const char16_t* pszZone, std::span<const CXYString> tabAttributs)
{
    return nEntierLu(nAppelleCellules(265, tabAttributs, pszZone));
}

CXYString sArbreSelection(const char16_t* pszArbre, bool bOption)
{
    return bOption ? sAppelleTexteKSE(1, 54, 1, pszArbre, true) : sAppelleTexteKSE(1, 54, 0, pszArbre);
}

namespace {
void EmpileOu(const char16_t* psz, int nSinon) { psz ? EmpileKSE(psz) : EmpileKSE(nSinon); }

// Answers which images are there, from 0 to 3: the syntax follows that.
int nEmpileFeuille(const char16_t* pszArbre, const char16_t* pszChemin, const char16_t* pszImage1,
                   const char16_t* pszImage2, const char16_t* pszIdentifiant, int nEntier)
{
    constexpr int SANS_IMAGE = 7;
    EmpileKSE(pszArbre);
    EmpileKSE(pszChemin);
    EmpileOu(pszImage1, SANS_IMAGE);
    EmpileOu(pszImage2, SANS_IMAGE);
    EmpileOu(pszIdentifiant, 0);
    EmpileKSE(nEntier);
    return (pszImage1 ? 2 : 0) + (pszImage2 ? 1 : 0);
}
} // namespace

int nArbreAjoute(const char16_t* pszArbre, const char16_t* pszChemin, const char16_t* pszImage1,
                 const char16_t* pszImage2, const char16_t* pszIdentifiant, int nEntier)
{
    constexpr int SYNTAXES[] = {4, 7, 14, 10};
    const int nImages = nEmpileFeuille(pszArbre, pszChemin, pszImage1, pszImage2, pszIdentifiant, nEntier);
    return nAppelHoteAppelle(1, 42, SYNTAXES[nImages], 6);
}

int nArbreAjoute(const char16_t* pszArbre, const char16_t* pszChemin, const char16_t* pszImage1,
                 const char16_t* pszImage2, const char16_t* pszIdentifiant, int nEntier, const char16_t* pszTexte)
{
    constexpr int SYNTAXES[] = {15, 16, 18, 17};
    const int nImages = nEmpileFeuille(pszArbre, pszChemin, pszImage1, pszImage2, pszIdentifiant, nEntier);
    EmpileOu(pszTexte, 0);
    return nAppelHoteAppelle(1, 42, SYNTAXES[nImages], 7);
}

int nMessageEphemere(const char16_t* pszTexte, int nOption1, int nOption2, HWND hFenetre)
{
    constexpr int GRIS_FONCE = 0x414141;
    if (hFenetre) nAppelleKSE(1, 312, 0, reinterpret_cast<std::int64_t>(hFenetre));
    return nAppelleKSE(1, 452, 3, pszTexte, nOption1, nOption2, 1, GRIS_FONCE);
}
