/*
 * Puts questions to a feature filter and turns its answers into marks on the controls of a dialog.
 * The question functions wrap the window and the element in a context that lives only for the
 * call. The marking functions reduce the answer to one mark with nMarque, show it and return it.
 * Texts carry their mark as a colour escape inside the string itself, so a former one has to be
 * found and cut out before another is added.
 */
#include "objects/platforms/filter_marks.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/shared_element_base.h"
#include "objects/platforms/filter_context.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/property_ids.h"

namespace {
constexpr int MARQUE_EFFACE = 8192;
constexpr char16_t SECTION_CIBLES[] = u"150_Filterfonc";
// Each literal is split after \x1B because a hexadecimal escape takes in all the hex digits behind
// it: with F or B directly after it, it would name another character.
constexpr std::u16string_view DEBUT_COULEUR = u"\x1B"
                                              u"FRVB(",
                              DEBUT_IMAGE = u"\x1B"
                                            u"B";

// A verdict other than DISPO_NON and DISPO_MIXTE counts as available and gives no mark.
int nMarque(const stFFReponse& st)
{
    return st.dwVerdict == DISPO_NON     ? MARQUE_INDISPONIBLE
           : st.dwVerdict == DISPO_MIXTE ? MARQUE_PARTIELLE
                                         : MARQUE_AUCUNE;
}

// Expects a real mark: MARQUE_AUCUNE would get the colour of the partial one, so callers rule it
// out first. Without the colour service the answer is 0, which is black.
COLORREF clCouleurMarque(int nMarque)
{
    constexpr int ROLE_INDISPONIBLE = 97, ROLE_PARTIELLE = 98;
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    return pclCouleurs ? pclCouleurs->nGetCouleur(nMarque == MARQUE_INDISPONIBLE ? ROLE_INDISPONIBLE : ROLE_PARTIELLE)
                       : 0;
}

std::u16string sEchappement(int nMarque)
{
    const COLORREF cl = clCouleurMarque(nMarque);
    return std::u16string(DEBUT_COULEUR) +
           sChaineFormatee(u"%d,%d,%d)", GetRValue(cl), GetGValue(cl), GetBValue(cl)).sGetChaine();
}

// The text with this mark in place of its former ones, behind its picture.
std::u16string sTexteMarque(std::u16string s, int nMarque)
{
    // Both kinds go, since the text may change from one to the other. A former mark is recognised
    // by its exact escape, built from the colours that the service gives now.
    for (const int nAncienne : {MARQUE_INDISPONIBLE, MARQUE_PARTIELLE}) {
        const std::u16string sAncienne = sEchappement(nAncienne);
        for (std::size_t n; (n = s.find(sAncienne)) != s.npos;) s.erase(n, sAncienne.size());
    }
    // The picture's escape must stay first, so the mark goes right behind its closing bracket:
    // ESC"B[x]Text" becomes ESC"B[x]", the mark, then "Text". If no bracket is found, npos + 1
    // wraps to 0 and the mark goes to the front.
    if (nMarque != MARQUE_AUCUNE) s.insert(s.starts_with(DEBUT_IMAGE) ? s.find(u']') + 1 : 0, sEchappement(nMarque));
    return s;
}

void MarqueTexteLigne(const char16_t* pszChamp, int nLigne, int nMarque)
{
    constexpr int TYPES_LISTE[] = {7, 27, 10002};
    if (!std::ranges::count(TYPES_LISTE, nLitPropEntierChamp(pszChamp, PROP_TYPE))) return;
    const std::u16string sLignes = sLitPropChaineChamp(pszChamp, PROP_CONTENU).sGetChaine();
    std::size_t nDebut = 0;
    // Rows count from 1 and are separated by line ends, so row 3 starts behind the second one. A
    // row beyond the content is left alone.
    for (int i = 1; i < nLigne; ++i) {
        if ((nDebut = sLignes.find(u"\r\n", nDebut)) == sLignes.npos) return;
        nDebut += 2;
    }
    // In the last row the search gives npos; the count is then far too large, and substr cuts it
    // at the end of the content.
    const std::u16string sLigne = sLignes.substr(nDebut, sLignes.find(u"\r\n", nDebut) - nDebut);
    if (const std::u16string sNouvelle = sTexteMarque(sLigne, nMarque); sNouvelle != sLigne)
        EcritValeurChampInd(pszChamp, nLigne, sNouvelle.c_str());
}
} // namespace

stFFReponse stFiltreFoncPourElement(IFilterFoncEd& clFiltre, int nFonctionnalite, CObjetFenetre* pclObjet,
                                    CEBaseCommun* pclElement)
{
    CFilterFoncGenContextFen clContexte(pclObjet, pclElement);
    return clFiltre.GetFeatureDispo(nFonctionnalite, pclElement ? pclElement->nGetTypeElement() : -1, &clContexte);
}

stFFReponse stFiltreFoncGlobal(int nFonctionnalite, CObjetFenetre* pclObjet, CEBaseCommun* pclElement)
{
    // The element's root is asked only when there is no window but there is an element. The
    // context below still gets the null window in that case.
    const CTReference<IFilterFoncEd> clFiltre =
        pGetFiltreFoncObjet(pclObjet || !pclElement ? pclObjet : pclElement->pGetInfoRacine());
    return clFiltre ? stFiltreFoncPourElement(*clFiltre, nFonctionnalite, pclObjet, pclElement)
                    : stFFReponse{DISPO_OUI};
}

stFFReponse stFiltreValeurFoncPourElement(IFilterFoncEd& clFiltre, int nGenre, const CAny& clValeur,
                                          CObjetFenetre* pclObjet, CEBaseCommun* pclElement)
{
    CFilterFoncGenContextFen clContexte(pclObjet, pclElement);
    return clFiltre.GetValueFeatureDispo(nGenre, pclElement ? pclElement->nGetTypeElement() : -1, clValeur,
                                         &clContexte);
}

stFFReponse stFiltrePropChamp(IFilterFoncEd& clFiltre, int nPropriete, int nType, CObjetFenetre* pclObjet)
{
    CFilterFoncGenContextFen clContexte(pclObjet);
    // The programming standard property is answered before the filter is asked anything.
    if (nPropriete == PROP_ATTNORMEPROGRAMMATION || clFiltre.GetChampDispo(nType, &clContexte).dwVerdict == DISPO_NON)
        return {DISPO_OUI};
    return clFiltre.GetPropAttDispoChampNonDispo(nPropriete, nType, &clContexte);
}

bool bFiltreAccepteFonc(IFilterFoncEd* pclFiltre, int nType, int nPropriete, IFFContextGen* pclContexte)
{
    constexpr DWORD DETAIL_VALEURS = 1;
    // The control itself has to be available before its property is looked at. After that both
    // conditions count: a verdict that isn't DISPO_NON, and a detail of exactly 1.
    if (!pclFiltre || !pclFiltre->bChampDispo(nType, pclContexte)) return false;
    const stFFReponse st = pclFiltre->GetPropAttDispo(nPropriete, nType, pclContexte);
    return st.dwVerdict != DISPO_NON && st.dwDetail == DETAIL_VALEURS;
}

int nAppliqueEtatFiltre(const char16_t* pszChamp, const stFFReponse& stReponse)
{
    const int n = nMarque(stReponse);
    // The mark is returned even for an absent control, so the caller can still combine it with
    // others.
    if (!bChampExiste(pszChamp)) return n;
    EcritPropChamp(pszChamp, PROP_MARQUECIBLES, MARQUE_EFFACE);
    if (n != MARQUE_AUCUNE) EcritPropChamp(pszChamp, PROP_MARQUECIBLES, n);
    // The list of targets is written for each verdict: with 0 the names are empty, which replaces
    // a list from an earlier answer.
    MetAJourInfoFiltre(n == MARQUE_PARTIELLE ? stReponse.dwMasqueIndisponible : 0, pszChamp, 0);
    return n;
}

int nColoreLigneFiltre(const stFFReponse& stReponse, const char16_t* pszChamp, int nLigne)
{
    const int n = nMarque(stReponse);
    if (n == MARQUE_AUCUNE) return n;
    const CXYString sLibelle = sLitPropChaineChampInd(pszChamp, nLigne, PROP_LIBELLE);
    EcritPropChampInd(pszChamp, nLigne, PROP_LIBELLE, sTexteMarque(sLibelle.sGetChaine(), n).c_str());
    return n;
}

int nColoreChampFiltre(const stFFReponse& stReponse, const char16_t* pszChamp, int nLigne, bool bTexte)
{
    const int n = nMarque(stReponse);
    // An available row keeps the background it has. Its text is still processed below, because
    // MARQUE_AUCUNE makes sTexteMarque take a former mark out.
    if (n != MARQUE_AUCUNE) EcritPropChampInd(pszChamp, nLigne, PROP_COULEURFOND, static_cast<int>(clCouleurMarque(n)));
    if (bTexte) MarqueTexteLigne(pszChamp, nLigne, n);
    return n;
}

void MetAJourInfoFiltre(DWORD dwCibles, const char16_t* pszChamp, int nLigne)
{
    MetAJourTexteElementRuntimeInd(pszChamp, nLigne > 0 ? nLigne : -1, SECTION_CIBLES, sNomsCibles(dwCibles),
                                   u"Non disponible sur :");
}

CXYString sNomsCibles(DWORD dwCibles)
{
    static constexpr std::pair<DWORD, const char16_t*> s_tab[] = {{0x1, u"Windows"},
                                                                  {0x2, u"Windows (statique)"},
                                                                  {0x4, u"Windows CE/Pocket PC"},
                                                                  {0x8, u"Linux"},
                                                                  {0x10, u"Java"},
                                                                  {0x20, u"Universal Windows Apps"},
                                                                  {0x40, u"Android"},
                                                                  {0x80, u"iOS"},
                                                                  {0x100, u".NET"},
                                                                  {0x1000, u"Web"},
                                                                  {0x2000, u"MacOSX"},
                                                                  {0x4000, u"Apple Watch"}};
    // Bits without an entry in the table are skipped, and 0 gives an empty text. For 0x41 the
    // result is " - Windows", a line end and " - Android".
    std::u16string s;
    for (const auto& [dwCible, pszNom] : s_tab)
        if (dwCibles & dwCible) (s += s.empty() ? u" - " : u"\r\n - ") += pszNom;
    return s.c_str();
}
