/*
 * Lists a control's overrides of its style in a tree table, and removes those that the user has
 * struck out. The constructor works out which overrides really differ from the style;
 * nInitDialogue then makes a row for each under its category. The buttons only set or clear the
 * strike-out of the selected rows, and the list of overrides isn't touched until Valide. Each row
 * holds the address of its override, so that list must not change in between.
 */
#include "styles/dialogs/style_override_removal.h"

#include "checks/compare/compared_values.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_values.h"
#include "elements/properties/property_records.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/model/control_style_record.h"
#include "templates/model/default_look.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_PROPRIETE = 2605;
constexpr const char16_t *TABLE = u"TableHSurcharge", *LIBELLE = u"LibelleSurcharge", *ENTREE = u"IdSurcharge",
                         *IDENTIQUE = u"ImgIdentique";

// Null for a category row, which is added without this column. The rest of the dialog tells
// categories and overrides apart by this.
const CStyleSurchargeElem* pGetEntree(int nLigne)
{
    return static_cast<const CStyleSurchargeElem*>(pLitPointeurChampInd(ENTREE, nLigne));
}

// For the whole control: old files kept those without an override.
bool bCouleurGardee(const CListeSurchargeStyle& clSurcharges)
{
    // Looks for a property identifier of the own colours among the overrides; one hit is enough.
    for (int i = 0; const CStyleSurchargeElem* pcl = clSurcharges.pGetSurcharge(i); ++i)
        if (std::ranges::count(COULEURS_PROPRES, pcl->nGetIndice())) return true;
    return false;
}

// The strike-out of the label is the only record of a pending removal.
bool bAnnulee(int nLigne) { return nLitPropEntierChampInd(LIBELLE, nLigne, PROP_BARRE); }
} // namespace

DWORD dwOptionsSansSurcharges(const CListeSurchargeStyle& clAvant, const CListeSurchargeStyle& clGardees)
{
    constexpr DWORD POSITION = dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE);
    // True if the label's position was overridden before and isn't any more. For example, an entry
    // in clAvant with none in clGardees selects GABARIT_GARDETAILLE; if it is in both or in
    // neither, GABARIT_USUEL is used.
    const bool bRendue = clAvant.pChercheSurchargeStyle(POSITION) && !clGardees.pChercheSurchargeStyle(POSITION);
    return GABARIT_GARDESURCHARGES | (bCouleurGardee(clAvant) ? GABARIT_RENDCOULEURS : 0) |
           (bRendue ? GABARIT_GARDETAILLE : GABARIT_USUEL);
}

CFEditStyleHeritage::CFEditStyleHeritage(const CEBase& clChamp, CListeSurchargeStyle& clSurcharges,
                                         const CGabaritFile& clFeuille, const CGabaritChamp& clStyle, HWND hParent)
    : CKXDialogPilot(u"EDITSTYLEHERITAGE", hParent), m_nType(clChamp.nGetTypeElement()), m_clSurcharges(clSurcharges)
{
    // The control is compared with a model that has the style applied and no overrides. If that
    // can't be made, m_tabDifferentes stays empty, and the rows then count as identical.
    const std::unique_ptr<CEChamp> pclModele = clStyle.pCreeChamp();
    if (pclModele && bAppliqueGabaritChamp(*pclModele, &clFeuille, clStyle, GABARIT_APERCU))
        nListeSurchargesStyle(clChamp, *pclModele, m_tabDifferentes);
}

CFEditStyleHeritage::tACTIONS CFEditStyleHeritage::pGetTableActions()
{
    using C = CFEditStyleHeritage;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"DEL", &C::OnAnnuleSurcharge},
                                                                    {u"ADD", &C::OnRetablitSurcharge},
                                                                    {u"SELIDENTIQUE", &C::OnIdentiques},
                                                                    {u"SelLigne", &C::MajBoutons},
                                                                    {u"Tous", &C::OnTous},
                                                                    {u"Aucun", &C::OnAucun}});
    return s_cl;
}

// Adds the row below its category and returns whether the override has the same value as the
// style. Categories are created when their first override arrives.
bool CFEditStyleHeritage::bAjouteLigne(const CStyleSurchargeElem& clSurcharge) const
{
    // A negative index means a look, which is named by its attribute; from 0 on it is a property,
    // listed under a common category. Both ways give category and name separated by a tab.
    const int nId = clSurcharge.nGetIndice(); // of a property that styles give besides looks
    const CXYString sNom =
        nId < 0 ? sGetNomProprieteStyle(m_nType, clSurcharge.nGetAttribut(), u"\t")
                : sChaineFormatee(u"%s\t%s", sTexteRessource(TEXTE_PROPRIETE), sNomPropriete(nId, false));
    CXYString sCategorie, sPropriete;
    if (!sNom.bChamp(0, u"\t", sCategorie) || !sNom.bChamp(1, u"\t", sPropriete))
        sCategorie = sPropriete = sTexteRessource(TEXTE_INCONNU);
    // Categories and overrides share the label column, so the search may hit an override with the
    // same text. Such rows are skipped until a row without an entry is found; the search stops at
    // the last row, and 0 leads to a new category.
    int nCategorie = nTableCherche(LIBELLE, sCategorie);
    while (nCategorie > 0 && pGetEntree(nCategorie)) // a look of that name
        nCategorie = nCategorie < nTableNombre(TABLE) ? nTableCherche(LIBELLE, sCategorie, nCategorie + 1) : 0;
    if (nCategorie < 1) nCategorie = nTableAjouteLigne(TABLE, std::array{sCategorie});

    // m_tabDifferentes holds only what differs from the style, so an override whose key isn't
    // found there repeats the style's value.
    const auto it = std::ranges::find_if(m_tabDifferentes, [&](auto& cl) { return cl->bMemeCle(clSurcharge); });
    const bool bIdentique = it == m_tabDifferentes.end();
    const CXYString sImage = bIdentique ? sLitValeurChamp(u"IMG_ImageIdentique") : CXYString();
    CXYString sValeur = sImage;
    if (!bIdentique && nId < 0)
        bTexteValeurStyle(clSurcharge.nGetAttribut(), (*it)->clGetValeur(), sValeur);
    else if (const stPROPCONNUE* pstProp = bIdentique ? nullptr : pGetProprieteConnue(nId))
        sValeur = sTexteValeurComparee(*pstProp, m_nType, (*it)->clGetValeur());
    // The columns are name, value, picture and address, in this order. The address is written as
    // text and read back by pGetEntree; the picture column is empty for a value that differs,
    // which OnIdentiques relies on.
    nTableAjouteFils(TABLE, nCategorie,
                     std::array<CXYString, 4>{sPropriete, sValeur, sImage, sFormatePointeur(&clSurcharge)});
    return bIdentique;
}

void CFEditStyleHeritage::nInitDialogue()
{
    bool bIdentiques = false;
    // An override without an attribute is shown only if its property is one that styles set for
    // this type of control. Others get no row, and so can't be removed here.
    for (int i = 0; const CStyleSurchargeElem* pcl = m_clSurcharges.pGetSurcharge(i); ++i)
        if (pcl->nGetAttribut() || std::ranges::count(tabGetProprietesDuStyle(m_nType), pcl->nGetIndice()))
            bIdentiques |= bAjouteLigne(*pcl);
    ActiveDesactiveChamp(u"BTN_IDENTIQUE", bIdentiques);
    MajBoutons();
    CKXDialogPilot::nInitDialogue();
}

// A selected category stands for its children and isn't returned itself. A child selected along
// with its category is in the result twice, which changes nothing for marking or for the tests in
// MajBoutons.
std::vector<int> CFEditStyleHeritage::tabGetLignesChoisies() const
{
    std::vector<int> tabLignes;
    for (int n = 1, nLigne; (nLigne = nTableSelection(TABLE, n)) > 0; ++n) {
        if (pGetEntree(nLigne)) tabLignes.push_back(nLigne);
        for (int nFils = nTableFilsOuFrere(TABLE, nLigne, true); nFils > 0;
             nFils = nTableFilsOuFrere(TABLE, nFils, false))
            tabLignes.push_back(nFils);
    }
    return tabLignes;
}

void CFEditStyleHeritage::MajBoutons()
{
    const std::vector<int> tabLignes = tabGetLignesChoisies();
    // Restoring needs at least one struck row, removing at least one that isn't. With no rows
    // chosen any_of is false and all_of is true, so both buttons are disabled.
    ActiveDesactiveChamp(u"BTN_RetablirSurcharge", std::ranges::any_of(tabLignes, bAnnulee));
    ActiveDesactiveChamp(u"BTN_AnnulerSurcharge", !std::ranges::all_of(tabLignes, bAnnulee));
}

// Nothing is removed yet: the mark can be taken back until the dialog is confirmed.
void CFEditStyleHeritage::Marque(bool bMarque)
{
    for (const int nLigne : tabGetLignesChoisies()) EcritPropChampInd(LIBELLE, nLigne, PROP_BARRE, bMarque);
    MajBoutons();
}

// The former selection is dropped first, so the result depends on the test alone. Rows count from
// 1 and include the categories, which OnTous selects as well.
void CFEditStyleHeritage::SelectionneSi(bool (*pfnVoulue)(int nLigne))
{
    nTableDeselectionne(TABLE);
    for (int nLigne = 1; nLigne <= nTableNombre(TABLE); ++nLigne)
        if (pfnVoulue(nLigne)) nTableSelectionne(TABLE, nLigne);
    MajBoutons();
}

void CFEditStyleHeritage::OnIdentiques()
{
    SelectionneSi([](int nLigne) { return !sLitValeurChampInd(IDENTIQUE, nLigne).bEstVide(); });
}

void CFEditStyleHeritage::OnTous()
{
    SelectionneSi([](int) { return true; });
}

void CFEditStyleHeritage::OnAucun()
{
    SelectionneSi([](int) { return false; });
}

void CFEditStyleHeritage::Valide()
{
    bool bRetiree = false;
    for (int nLigne = 1; nLigne <= nTableNombre(TABLE); ++nLigne)
        if (pGetEntree(nLigne) && bAnnulee(nLigne)) bRetiree |= m_clSurcharges.bRetireSurcharge(pGetEntree(nLigne));
    // The rows hold addresses of overrides, some of which have just been removed. They are cleared
    // before the closing code can cause them to be read again.
    nTableVide(TABLE);
    // With nothing removed the dialog ends as if cancelled, so the caller has no change to apply.
    if (bRetiree)
        CKXDialogPilot::Valide();
    else
        Annule();
}
