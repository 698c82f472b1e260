/*
 * Finds the elements of a window whose properties, calculations, bindings, click actions or code
 * name another element, and puts a new name there. A search yields pairs of element and property,
 * which the renaming then writes; menus, click actions and code go by ways of their own. One table
 * of properties serves both the search and the replacement by function. A rename compares with the
 * name that the element still has, so it must run before the element takes its new one. The last
 * functions follow an element of the project that was renamed, with the models that bear its name.
 */
#include "binding/model/element_references.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/values/variant_value.h"
#include "binding/model/automatic_calculation.h"
#include "binding/model/binding_accessors.h"
#include "elements/base/code_node.h"
#include "elements/base/element.h"
#include "elements/properties/internal_window_properties.h"
#include "elements/window/window_element.h"
#include "objects/files/files_by_path.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/names_in_code.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"

#include <algorithm>
#include <functional>
#include <map>

namespace {
// The search heeds both flags; RemplaceReferences uses the identifier alone.
struct stPROPRIETE
{
    int nId;
    bool bPartout = false;   // else only controls of the same space of names are meant
    bool bTousTypes = false; // else only buttons, edits, static texts and images
};
// A property added here is searched, renamed and replaced without other changes, provided that its
// value is a plain name.
constexpr stPROPRIETE s_tabProprietes[] = {
    {PROP_DOUBLECLIC},
    {PROP_CLICDROIT},
    {PROP_ATTCHAMPLIEEURO},
    {PROP_ATTCHAMPASSOCIE},
    {PROP_ATTCHAMPPRINCIPAL},
    {PROP_ATTCHAMPPOURGALERIE},
    {.nId = PROP_ATTMENUPOPUPFLECHE, .bPartout = true},
    {PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR},
    {.nId = PROP_CHAMPDEPART, .bTousTypes = true},
    {.nId = PROP_CHAMPARRIVEE, .bTousTypes = true},
};
// The types that count when neither the caller nor the property asks for all of them.
constexpr int s_tabTypesCites[] = {TYPE_SAISIE, TYPE_LIBELLE, TYPE_BOUTON, TYPE_IMAGE};

// Ignores case and accents, so that equal_range finds "Été" under "ete" too.
struct CAvant
{
    bool operator()(const CXYString& a, const CXYString& b) const
    {
        return nCompareChaine(a, b, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) < 0;
    }
};

// The root above the parent stands for the space of names and is only compared by address. An
// element without a parent is its own space.
const CElementSelection* pGetEspace(const CEBase& clElement)
{
    CEBase* pclParent = clElement.pGetParentBase();
    return pclParent ? pclParent->pElementRacine() : &clElement;
}
} // namespace

namespace {
// The order of the tests counts: st is filled only once the property is known to exist, and
// checked only once it is filled. A calculation on SOURCE_RUBRIQUE is refused, so its name doesn't
// count as that of a column or control.
bool bLitCalcul(const CEBase& clElement, stAttBinCalculeAuto& st)
{
    return clElement.bProprieteExiste(PROP_ATTBINCALCULEAUTO) &&
           st.bDepuisAny(clElement.LitPropValeur(PROP_ATTBINCALCULEAUTO)) && st.bEstValide() &&
           st.nSource != stAttBinCalculeAuto::SOURCE_RUBRIQUE;
}

// A label in a break calculates a column or a control of the table or looper in which it stands.
bool bCalcule(const CEBase& clCitant, const CEBase& clChamp, stAttBinCalculeAuto& st)
{
    // The container is sought from the parent of the named control, but from the citing element
    // itself. The name counts only when both lead to the same container.
    const CEBase* pclParent = clChamp.pGetParentBase();
    const CEBase* pclConteneur = pclParent ? pGetConteneurCalcul(*pclParent) : nullptr;
    return pclConteneur && bLitCalcul(clCitant, st) && bMemeNom(st.sColonne, clChamp.sGetNom()) &&
           pGetConteneurCalcul(clCitant) == pclConteneur;
}

// A control in a break can be anchored to a column of the same table.
bool bAncre(CEBase& clCitant, const CEBase& clColonne)
{
    // The name alone isn't enough, since two tables may have columns of the same name. The break
    // above the citing control must have the same parent as the column.
    constexpr int RUPTURES[] = {TYPE_RUPTURE};
    CEBaseCommun* pclRupture = nullptr;
    return clColonne.nGetTypeElement() == TYPE_COLONNE && clCitant.bProprieteExiste(PROP_ATTCOLONNEBASEANCRAGE) &&
           bMemeNom(clCitant.sLitProp(PROP_ATTCOLONNEBASEANCRAGE), clColonne.sGetNom()) &&
           clCitant.bAncetreDeType(RUPTURES, &pclRupture) && pclRupture &&
           pclRupture->pGetParentCommun() == clColonne.pGetParentCommun();
}
} // namespace

// Goes once through the window's elements and asks of each what it names. An element gives one
// entry for each property that names a control, so it can come several times. The entries point to
// the window's own elements and hold no copies.
std::vector<stREFERENCEELEMENT> tabChercheReferences(CObjetFenetre& clObjet, std::span<CEBase* const> tabChamps,
                                                     bool bTousTypes)
{
    std::multimap<CXYString, const CEBase*, CAvant> tabNoms; // from the first reference on: few windows have any
    // Fills the index when first needed, then returns the controls of that name. It is a multimap
    // because controls in different spaces may share a name. Sub-elements are left out, so a
    // property can't refer to them here.
    const auto tabNommes = [&](const CXYString& s) {
        if (tabNoms.empty())
            for (const CEBase* pclChamp : tabChamps)
                if (!pclChamp->bTesteEtat(ETAT_SOUSELEMENT)) tabNoms.emplace(pclChamp->sGetNom(), pclChamp);
        const auto [itDebut, itFin] = tabNoms.equal_range(s);
        return std::ranges::subrange(itDebut, itFin);
    };
    std::vector<stREFERENCEELEMENT> tabReferences;
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) {
        CEBase& clElement = *clObjet.pGetElement(i);
        for (const stPROPRIETE& st : s_tabProprietes) {
            // An absent property counts as an empty name, which ends the test below before the
            // index is built.
            const CXYString sNom = clElement.bProprieteExiste(st.nId) ? clElement.sLitProp(st.nId) : CXYString();
            // One control that fits is enough: the property gets a single entry however many
            // controls share the name.
            const bool bCite = !sNom.bEstVide() && std::ranges::any_of(tabNommes(sNom), [&](const auto& paire) {
                const CEBase& clChamp = *paire.second;
                return (bTousTypes || st.bTousTypes ||
                        std::ranges::count(s_tabTypesCites, clChamp.nGetTypeElement())) &&
                       (st.bPartout || pGetEspace(clChamp) == pGetEspace(clElement));
            });
            if (bCite) tabReferences.push_back({&clElement, st.nId, CAny(u"")});
        }
        // Few controls name something here.
        const bool bAncrage = !clElement.sLitProp(PROP_ATTCOLONNEBASEANCRAGE).bEstVide(),
                   bCalcul = clElement.bProprieteExiste(PROP_ATTBINCALCULEAUTO) && pGetConteneurCalcul(clElement);
        for (const CEBase* pclChamp : tabChamps) {
            // Leaves at the first pass when the element has neither an anchor nor a calculation
            // inside a container.
            if (!bAncrage && !bCalcul) break;
            if (bAncre(clElement, *pclChamp))
                tabReferences.push_back({&clElement, PROP_ATTCOLONNEBASEANCRAGE, CAny(u"")});
            if (stAttBinCalculeAuto stCalcul; bCalcule(clElement, *pclChamp, stCalcul)) {
                // A calculation holds more than a name, so what remains without it is a whole
                // default calculation, not an empty string.
                CAny clSans;
                stAttBinCalculeAuto().VersAny(clSans);
                tabReferences.push_back({&clElement, PROP_ATTBINCALCULEAUTO, clSans});
            }
        }
    }
    return tabReferences;
}

namespace {
// What happens at a click, whoever has it. Whether anything changed.
bool bChangeActions(CObjetFenetre& clObjet, const std::function<bool(INomsActionHote&, CAny&)>& fChange)
{
    // Without this service of the host the actions are left as they are.
    auto* pclActions = nAppelleApplicationHote<INomsActionHote>(SERVICE_CODE);
    if (!pclActions) return false;
    bool bChange = false;
    // Takes itself as first argument, because a lambda can't call itself by name. The action is
    // written back only when fChange reports that it altered the copy read here.
    const auto Parcourt = [&](auto&& fArbre, CEBase& cl, bool bArbre) -> void {
        CAny clAction;
        if (cl.LitPropElement(PROP_ATTACTIONCLIC, clAction) && fChange(*pclActions, clAction))
            bChange |= cl.bEcritProp(PROP_ATTACTIONCLIC, clAction);
        for (int i = 0; bArbre && i < cl.nGetNbEnfants(); ++i) fArbre(fArbre, *cl.pGetEnfantBase(i), true);
    };
    for (CEBase* pclMenu : clObjet.pGetFenetre()->tabGetMenusEtBarre()) Parcourt(Parcourt, *pclMenu, true);
    // Menus are walked as trees, their options being reached through their parents; the elements
    // come as a flat list that ends at null.
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) Parcourt(Parcourt, *pcl, false);
    return bChange;
}

// Describes the rename for the code: the full path of the element in parts, and the last part of
// the new name. "Ancien" in "A.B" gives A, B, Ancien.
stPARTIERENOMMEE stGetRenommage(const CObjetFenetre& clObjet, const CEBase& clElement, const CXYString& sNom)
{
    const CXYString sAncien = clElement.sGetNom();
    const CElementSelection* pclParent = clElement.pGetParent();
    const CXYString sComplet = pclParent ? sChaineFormatee(u"%s.%s", pclParent->NomComplet(), sAncien) : sAncien;
    stPARTIERENOMMEE st{tabDecoupeChemin(sComplet.sGetChaine()), tabDecoupeChemin(sNom.sGetChaine()).back()};
    // An element of the same name under another parent clears bSeule for good, as the short name
    // then no longer tells which one is meant. Those under the same parent, the renamed element
    // among them, don't count.
    for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i)
        st.bSeule &= pcl->pGetParent() == pclParent || !bMemeNom(pcl->sGetNom(), sAncien);
    return st;
}
} // namespace

void RenommeDansCode(CObjetFenetre& clObjet, const CEBase& clElement, const CXYString& sNom)
{
    if (!bANoeudCode(clElement)) return;
    // Without a code record, or when the code object doesn't handle names, only the click actions
    // are renamed.
    auto* pclCode = clObjet.bAEnregistrementCode() ? dynamic_cast<INomsCode*>(clObjet.pGetObjetCode()) : nullptr;
    if (pclCode) pclCode->bRenommePartie(stGetRenommage(clObjet, clElement, sNom));
    const CXYString sAncien = clElement.sGetNom();
    bChangeActions(clObjet, [&](INomsActionHote& cl, CAny& clAction) {
        return cl.bRemplaceChamp(clAction, [&](const CXYString& s) { return bMemeNom(s, sAncien) ? &sNom : nullptr; });
    });
}

namespace {
// st is a copy: the column changes, and the rest of the calculation is written back as it was
// read.
void EcritColonneCalculee(CEBase& clElement, stAttBinCalculeAuto st, const CXYString& sColonne)
{
    CAny clValeur;
    st.sColonne = sColonne;
    st.VersAny(clValeur);
    clElement.bEcritPropTousAgencements(PROP_ATTBINCALCULEAUTO, clValeur);
}

// A binding names an element like a variable. Without the colon it would be a data file of the same name.
void RenommeVariable(CObjetFenetre& clObjet, const CEBase& clElement, const CXYString& sNom)
{
    const CXYString sAncien = clElement.sGetNom(), sComplet = clElement.NomComplet();
    // The full name less the short one leaves the containers with their last point: "A.B.Ancien"
    // gives "A.B.". The loop then renames ":A.B.Ancien", ":B.Ancien" and ":Ancien", and ends after
    // the empty prefix. It relies on that last point to get shorter each time.
    std::u16string sDans = sComplet.Gauche(sComplet.nGetLongueur() - sAncien.nGetLongueur()).sGetChaine();
    for (;; sDans.erase(0, sDans.find(u'.') + 1)) { // a binding may name all containers, or only the inner ones
        const CXYString s = sDans.c_str();
        clObjet.RenommeDansLiaisons(sChaineFormatee(u":%s%s", s, sAncien), sChaineFormatee(u":%s%s", s, sNom));
        if (sDans.empty()) return;
    }
}
} // namespace

void RenommeReferences(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom)
{
    RenommeVariable(clObjet, clElement, sNom);
    const auto Renomme = [&](CEBase& clCitant, int nId) {
        clCitant.bEcritPropTousAgencements(nId, CAny(sNom.sGetChaine()));
    };
    CEBase* pclConteneur = clElement.pGetParentBase(); // a container names its own attributes, or columns, in its index
    if (pclConteneur && pclConteneur->bProprieteExiste(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR) &&
        bMemeNom(pclConteneur->sLitProp(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR), clElement.sGetNom()))
        Renomme(*pclConteneur, PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR);
    if (clElement.nGetTypeElement() == TYPE_COLONNE) { // the one that a combo shows is known by its name alone
        // The combo is the parent of the column's table, hence two steps up.
        const CEBase* pclTable = clElement.pGetParentBase();
        CEBase* pclCombo = pclTable ? pclTable->pGetParentBase() : nullptr;
        if (pclCombo && pclCombo->bProprieteExiste(PROP_ATTNOMCOLRETOUR) &&
            bMemeNom(pclCombo->sLitProp(PROP_ATTNOMCOLRETOUR), clElement.sGetNom()))
            Renomme(*pclCombo, PROP_ATTNOMCOLRETOUR);
    }
    // Controls go through the general search and leave at the return; what follows concerns menus
    // alone.
    if (clElement.nGetTypeElement() != TYPE_OPTIONMENU) {
        // All types are asked for, since a rename must also reach names whose loss would leave no
        // gap.
        for (const stREFERENCEELEMENT& st : tabChercheReferences(clObjet, {{&clElement}}, true)) {
            if (st.nPropriete != PROP_ATTBINCALCULEAUTO) {
                Renomme(*st.pclElement, st.nPropriete);
                continue;
            }
            // The reference only carries the value without a name, so the calculation is read
            // again to keep its other parts.
            if (stAttBinCalculeAuto stCalcul; bLitCalcul(*st.pclElement, stCalcul))
                EcritColonneCalculee(*st.pclElement, stCalcul, sNom);
        }
        return;
    }
    // An option inside another option isn't a menu that controls can name, so nothing is left to
    // do.
    if (clElement.pGetParentBase() && clElement.pGetParentBase()->nGetTypeElement() == TYPE_OPTIONMENU) return;
    const auto RenommeMenu = [&](CEBase& clCitant) {
        for (const int nId : {PROP_ATTMENUCONTEXTUEL, PROP_ATTMENUPOPUPFLECHE})
            if (clCitant.bProprieteExiste(nId) && bMemeNom(clCitant.sLitProp(nId), clElement.sGetNom()))
                Renomme(clCitant, nId);
    };
    // The window can have a context menu of its own, so it is treated besides its elements.
    RenommeMenu(*clObjet.pGetFenetre());
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) RenommeMenu(*clObjet.pGetElement(i));
}

// Unlike the search, this pays no heed to types or spaces of names: fNouveau alone decides, and a
// property for which it gives null isn't written.
void RemplaceReferences(CEBase& clElement, const std::function<const CXYString*(const CXYString&)>& fNouveau)
{
    const auto Remplace = [&](int nId) {
        const CXYString sNom = clElement.sLitProp(nId);
        const CXYString* psNouveau = sNom.bEstVide() ? nullptr : fNouveau(sNom);
        if (psNouveau) clElement.bEcritPropTousAgencements(nId, CAny(psNouveau->sGetChaine()));
    };
    for (const stPROPRIETE& st : s_tabProprietes)
        if (clElement.bProprieteExiste(st.nId)) Remplace(st.nId);
    // These two aren't in the table, because the search ties anchors to their table and a rename
    // treats menus apart.
    for (const int nId : {PROP_ATTMENUCONTEXTUEL, PROP_ATTCOLONNEBASEANCRAGE})
        if (clElement.bProprieteExiste(nId)) Remplace(nId);
    stAttBinCalculeAuto stCalcul;
    if (const CXYString* ps = bLitCalcul(clElement, stCalcul) ? fNouveau(stCalcul.sColonne) : nullptr)
        EcritColonneCalculee(clElement, stCalcul, *ps);
    for (const stLIAISONELEMENT& st : tabGetLiaisonsElement(clElement))
        for (const std::u16string& sNom : st.tabNoms) {
            const std::u16string sNouveau =
                sNom.starts_with(u':') ? sRemplaceNoms(sNom, fNouveau) : sNom; // else a file
            if (sNouveau != sNom) bRenommeDansLiaisons(clElement, sNom.c_str(), sNouveau.c_str());
        }
}

bool bRemplaceNomsProjet(CObjetFenetre& clObjet, const CNouveauNom& fNouveau)
{
    // Kept in a variable, because the || below would skip the actions once the code had changed.
    const bool bChange = bChangeActions(
        clObjet, [&](INomsActionHote& cl, CAny& clAction) { return cl.bRemplaceElement(clAction, fNouveau); });
    auto* pclCode = dynamic_cast<INomsCode*>(clObjet.pGetObjetCode());
    return (pclCode && pclCode->bRemplaceNoms(fNouveau)) || bChange;
}

void SuitModele(CTemplateBase& clTemplate, const CXYString& sNom, const CXYString& sFichier, bool bMemeVersion)
{
    // The stamp must be compared before the path changes. Only when the file at the old path is
    // still the version held here does the model follow the new file with that file's stamp;
    // otherwise just the name and path are set.
    if (bMemeVersion && nTamponFichierObjet(clTemplate.sGetCheminTemplate()) == clTemplate.dwGetVersion())
        clTemplate.SuitCopie(sNom, sFichier, static_cast<DWORD>(nTamponFichierObjet(sFichier)), std::identity());
    clTemplate.FixeNom(sNom);
    clTemplate.FixeCheminTemplate(sFichier);
}

bool bSuitNomElement(CObjetFenetre& clObjet, const CXYString& sAncien, const CXYString& sNouveau,
                     const CXYString& sFichier, bool bMemeVersion)
{
    if (sAncien.bEstVide()) return false; // which many properties are
    const auto sVariable = [](const CXYString& sNom) { return sChaineFormatee(u":%s", sNom.sGetChaine()); };
    bool bChange = false;
    // Index -1 stands for the window, which so goes through the same tests as its elements.
    for (int i = -1; CEBase* pcl = i < 0 ? clObjet.pGetFenetre() : clObjet.pGetElement(i); ++i) {
        const auto Suit = [&](int nId) {
            if (bMemeNom(pcl->sLitProp(nId), sAncien)) bChange |= pcl->bEcritProp(nId, CAny(sNouveau));
        };
        // The properties of internal windows are numbered from 0 until a negative identifier ends
        // them.
        for (int n = 0, nId; (nId = nProprieteFenetreInterne(n)) >= 0; ++n) Suit(nId);
        Suit(PROP_ATTFENETREPOPUP);
        // |= doesn't stop early, so the bindings are renamed even when a property has already
        // changed.
        bChange |= bRenommeDansLiaisons(*pcl, sVariable(sAncien), sVariable(sNouveau));
    }
    for (int i = 0; CTemplateBase* pcl = clObjet.pGetTemplate(i); ++i) {
        if (!bMemeNom(pcl->sGetNom(), sAncien)) continue;
        SuitModele(*pcl, sNouveau, sFichier, bMemeVersion);
        bChange = true;
    }
    // Stands on the left of || so that actions and code are treated whatever has changed before.
    return bRemplaceNomsProjet(clObjet,
                               [&](const CXYString& s) { return bMemeNom(s, sAncien) ? &sNouveau : nullptr; }) ||
           bChange;
}
