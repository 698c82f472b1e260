/*
 * Turns the paths picked in a wizard into the columns of a table, and writes the event code that
 * goes through the file behind it. Each path is looked up in the binding tree; an item takes its
 * column type from its shared description or from the types that suit it, a member of an array
 * from its language type. Both ways insert the column through one undoable step of the document,
 * then write title and binding on the column that the step hands back. A path that leads nowhere
 * or has no fitting type is skipped, while a column that the document refuses ends the work with
 * false.
 */
#include "wizards/controls/table_data_columns.h"

#include "base/text/text_helpers.h"
#include "binding/model/binding_paths.h"
#include "binding/model/item_control_types.h"
#include "binding/model/item_defaults.h"
#include "binding/model/item_types.h"
#include "binding/model/shared_information.h"
#include "binding/tree/binding_manager.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/names/naming_rules.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/tables/columns.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_context.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"
#include "wizards/base/creation_wizard.h"

#include <algorithm>

namespace {
constexpr int TEXTE_UNICODE = 16, MEMO_UNICODE = 110; // types of the language

void FixeTitre(CEBase& clColonne, const CXYString& sTitre)
{
    clColonne.bEcritPropTousAgencements(PROP_TITRE, CAny(sTitre.sGetChaine()));
}
} // namespace

// ---- Items ----------------------------------------------------------------------------------------------------------

stRUBRIQUELIEE::stRUBRIQUELIEE(CGestionElementLiaison& clGestion, const CXYString& s) : sChemin(s)
{
    // When the path leads nowhere the reference stays empty. Test the object as a bool first,
    // because the other methods use the item without a check.
    if (const CPtrElementLiaison clElement = clGestion.pChercheElement(s)) clRubrique = clElement->pGetIRubrique();
}

int stRUBRIQUELIEE::nGetIndice() const
{
    int nIndice = 1;
    if (clRubrique->nGetDimension() < 2) return 0;
    // For an array, a path without a readable index stands for element 1, and an index below 1 is
    // raised to 1. That leaves 0 free to mean "not an array".
    return bDernierComposantIndice(sChemin.sGetChaine(), &nIndice) ? std::max(nIndice, 1) : 1;
}

CXYString stRUBRIQUELIEE::sGetNom() const
{
    const int nIndice = nGetIndice();
    // An array item PRICE reached with index 3 is named PRICE3; a single item keeps its bare name.
    return nIndice ? sChaineFormatee(u"%s%d", clRubrique->sGetNom(), nIndice) : clRubrique->sGetNom();
}

std::unique_ptr<CEBase> stRUBRIQUELIEE::pCreeModele(CDocEdite& clDoc, CEBase& clParent) const
{
    IAnalyseGenerique* pclAnalyse = clDoc.pGetDescriptionDonnees();
    // Without a data description there is no model, and the caller falls back on nGetType.
    return pclAnalyse ? pCreeElementInfoPartagee(*pclAnalyse, *clRubrique, -1, &clParent) : nullptr;
}

int stRUBRIQUELIEE::nGetType(const std::function<bool(int)>& bAccepte) const
{
    const int nDefaut = nTypeChampDefaut(*clRubrique);
    // The item's default type goes first, then the compatible ones in their own order, so the
    // caller's test decides but the default has precedence.
    if (nDefaut >= 0 && bAccepte(nDefaut)) return nDefaut;
    const auto tabTypes = pGetTypesChampsCompatibles(*clRubrique);
    const auto it = std::ranges::find_if(tabTypes, bAccepte);
    return it == tabTypes.end() ? -1 : *it;
}

// ---- Columns --------------------------------------------------------------------------------------------------------

CEBase* pAjouteColonne(CDocEdite& clDoc, CEChampTableBase& clTable, int nType, int nSousType, const CXYString& sNom)
{
    auto pclAjout = std::make_unique<CFoncColonneInsere>(clTable, clTable.nGetNbColonnes(), nType, nSousType, sNom);
    // The step is moved into the document on the next line, so a reference is taken now to ask it
    // for its column afterwards. It is used only when the step succeeded, and relies on the
    // document keeping that step alive.
    const CFoncColonneInsere& clAjout = *pclAjout;
    return clDoc.bExecuteFoncUtilSansContexte(std::move(pclAjout), nullptr) ? clAjout.pGetColonne() : nullptr;
}

bool bAjouteColonnesRubriques(CDocEdite& clDoc, CEBase& clChamp, CEChampTableBase& clTable,
                              CGestionElementLiaison& clGestion, IFilterFoncEd* pclFiltre,
                              const std::vector<CXYString>& tabChemins, const std::vector<CXYString>& tabTitres)
{
    CFilterFoncGenContextFen clContexte(clDoc.pGetObjetFenetre(), &clChamp);
    // A type counts when the table has a matching column type and the filter, if there is one,
    // lets that column type through.
    const auto bUtilisable = [&](int nType) {
        const int nContenu = clTable.nTypeColonneCompatible(nType);
        return nContenu >= 0 && (!pclFiltre || pclFiltre->bChampDispo(nContenu, &clContexte));
    };
    for (std::size_t i = 0; i < tabChemins.size(); ++i) {
        const CXYString& sChemin = tabChemins[i];
        const stRUBRIQUELIEE st(clGestion, sChemin);
        // A skipped path still advances i, so the titles stay matched to their paths.
        if (!st) continue;
        std::unique_ptr<CEBase> pclModele = st.pCreeModele(clDoc, clTable);
        // A model of a type that the table cannot take is dropped here, and the type is then
        // looked for as if there had been no model.
        if (pclModele && !bUtilisable(pclModele->nGetTypeElement())) pclModele.reset();
        const int nType = pclModele ? pclModele->nGetTypeElement() : st.nGetType(bUtilisable);
        if (nType < 0) continue;
        const CXYString sNom = sNomSelonCharte(CEColonneDeTable::TYPE, st.sGetNom());
        CEBase* pclColonne = pAjouteColonne(clDoc, clTable, clTable.nTypeColonneCompatible(nType), -1, sNom);
        if (!pclColonne) return false;

        const stDescriptionRubrique stRubrique = RemplitDepuisRubrique(*st.clRubrique);
        if (pclModele) {
            // The copy may bring the model's name along, so the one the column got at insertion is
            // kept and put back.
            const CXYString sNomColonne = pclColonne->sGetNom();
            pclColonne->CopieProprietesDe(*pclModele);
            pclColonne->FixeNom(sNomColonne);
            pclColonne->nModifieDrapeaux(DRAPEAU_FABRIQUE, 0);
            if (pclModele->nLitProp(PROP_MULTILIGNE)) pclColonne->bEcritProp(PROP_ATTRETOURLIGNEAUTO, 1);
        } else {
            AppliqueDescriptionRubrique(stRubrique, *pclColonne);
            pclColonne->nModifieDrapeaux(DRAPEAU_COLLE, 0); // the column follows the item
        }
        const CXYString sTitre = i < tabTitres.size() ? tabTitres[i] : CXYString();
        // A given title wins if it is not empty and differs from the item's label. Otherwise the
        // label is used, with the index for an array: label Price and index 3 give "Price 3".
        FixeTitre(*pclColonne, !sTitre.bEstVide() && !(sTitre == stRubrique.sLibelle) ? sTitre
                               : st.nGetIndice() ? sChaineFormatee(u"%s %d", stRubrique.sLibelle, st.nGetIndice())
                                                 : stRubrique.sLibelle);
        pclColonne->bEcritProp(PROP_LIENOB, sChemin.sGetChaine());
        pclColonne->bEcritProp(PROP_TAUXANCRAGELARGEUR, 0);
    }
    return true;
}

bool bAjouteColonnesMembres(CDocEdite& clDoc, CEBase& clChamp, CEChampTableBase& clTable,
                            CGestionElementLiaison& clGestion, const std::vector<CXYString>& tabChemins)
{
    constexpr int NUMERIQUE = 1, SANS_SIGNE_MAX = 5, ENTIER_MAX = 9, ENTIER_LONG = 14;
    const CXYString sSource = clChamp.sLitProp(PROP_FICHIERPARCOURU);
    bool bVariable = false;
    for (const CXYString& sChemin : tabChemins) {
        const CPtrElementLiaison clMembre = clGestion.pChercheElement(sChemin);
        if (!clMembre) continue;
        // An array of single values shows them.
        const int nTypeLangage = clMembre->bEstTableau() ? clMembre->nGetTypeElement() : clMembre->nGetType();
        const int nType = CFAssCreation::nTypeChampColonne(nTypeLangage);
        if (!clTable.bTypeColonneAutorise(nType)) continue;
        const bool bSaisie = nType == CONTENU_SAISIE;
        // An input type is worked out for input columns alone; other columns pass -1.
        const int nSousType = bSaisie ? CFAssCreation::nTypeSaisieColonne(nTypeLangage) : -1;
        CXYString sLibelle, sNom;
        CFAssCreation::CalculeNomLibelleRubrique(sChemin, sSource, sLibelle, sNom);
        CEBase* pclColonne =
            pAjouteColonne(clDoc, clTable, nType, nSousType, sNomSelonCharte(CEColonneDeTable::TYPE, sNom));
        if (!pclColonne) return false;
        FixeTitre(*pclColonne, sLibelle);
        // Numeric columns for language types 2 to 9 and 14 get a mask made from the item type's
        // digits and decimals. Types up to 5 take it plain, the others with a plus in front: type
        // 4 gives the bare mask, type 7 the mask after "+".
        if (nSousType == NUMERIQUE &&
            ((nTypeLangage >= 2 && nTypeLangage <= ENTIER_MAX) || nTypeLangage == ENTIER_LONG))
            if (const CInfoType* pst = pGetInfoTypeRubrique(nTypeRubriqueDeTypeLangage(nTypeLangage))) {
                const bool bSigne = nTypeLangage > SANS_SIGNE_MAX;
                const CXYString sMasque = sMasqueNumerique(pst->nChiffres, pst->nDecimales, false);
                pclColonne->bEcritPropTousAgencements(
                    PROP_MASQUESAISIE, CAny(sChaineFormatee(bSigne ? u"+%s" : u"%s", sMasque).sGetChaine()));
            }
        // The exchange runs for input columns alone, so the first of them becomes the variable
        // column even if others stand before it. The property counts from 1: index 2 is written as
        // 3.
        if (bSaisie && !std::exchange(bVariable, true))
            clChamp.bEcritProp(PROP_ATTCOLONNEVARIABLE, clTable.nIndiceColonne(pclColonne) + 1);
        if (nSousType == 0 && (nTypeLangage == TEXTE_UNICODE || nTypeLangage == MEMO_UNICODE))
            pclColonne->bEcritProp(PROP_PROPUNICODE, 1);
        pclColonne->bEcritProp(PROP_LIENOB, sChemin.sGetChaine());
    }
    return true;
}

// ---- Code -----------------------------------------------------------------------------------------------------------

// A minus in front of the key reads it backwards.
void EcritCodeParcours(CDocEdite& clDoc, const CEBase& clChamp)
{
    constexpr UINT PREMIER = 4640, PRECEDENT = 4641, SUIVANT = 4642, DERNIER = 4643;
    // Backwards, first swaps with last and previous with next: event 22 gets PREMIER for a rising
    // key and DERNIER for a falling one.
    constexpr struct
    {
        int nEvenement;
        UINT nCroissant, nDecroissant;
    } CODES[] = {{22, PREMIER, DERNIER}, {24, PRECEDENT, SUIVANT}, {23, SUIVANT, PRECEDENT}, {25, DERNIER, PREMIER}};
    const CXYString sFichier = clChamp.sLitProp(PROP_FICHIERPARCOURU);
    CXYString sCle = clChamp.sLitProp(PROP_RUBRIQUEPARCOURUE);
    // Nothing is written unless the source is set, the automatic reading is off, and both file and
    // key are known. The test for an empty key also protects the look at its first character
    // below.
    if (!clChamp.nLitProp(PROP_ATTSOURCEREMPLISSAGE) || clChamp.nLitProp(PROP_PARCOURTAUTO) || sFichier.bEstVide() ||
        sCle.bEstVide())
        return;
    const bool bDecroissant = sCle[0] == u'-';
    if (bDecroissant) sCle = sCle.Milieu(1);
    for (const auto& st : CODES) {
        CXYString sCode;
        // A text that cannot be formatted costs its own event its code; the loop goes on with the
        // others.
        if (!bFormateRessourceXY(bDecroissant ? st.nDecroissant : st.nCroissant, sCode,
                                 sNomDansCode(sFichier).sGetChaine(), sNomDansCode(sCle).sGetChaine()))
            continue;
        sCode.nAjoute(u"\r\n");
        EcritCodeEvenement(clDoc, clChamp, st.nEvenement, sCode);
    }
}
