// An edit control becomes a label that shows the same, behind it one with its caption and its frame.
#include "conversion/controls/successor_rules.h"

#include "base/text/text_helpers.h"
#include "conversion/controls/style_part_copy.h"
#include "elements/base/element.h"
#include "elements/base/element_factory.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_values.h"
#include "elements/names/naming_rules.h"
#include "elements/properties/mask_catalogue.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "styles/objects/style_object_factory.h"
#include "templates/model/default_look.h"

#include <algorithm>
#include <cstdlib>
#include <string>

namespace {
// Parts and attributes of style identifiers.
constexpr int PARTIE_LIBELLE = 1, PARTIE_CADRE = 2, PARTIE_SAISIE = 4;
constexpr DWORD ATTRIBUT_POSITION = 0x2B, STYLE_POSITION = 0x102B;

bool bSansTexte(const CEBase& clElement)
{
    std::vector<stANYMULTI> tabTextes;
    if (clElement.nGetNbAgencements() == 0) return clElement.sLitProp(PROP_LIBELLE).bEstVide();
    clElement.LitPropTousAgencements(PROP_LIBELLE, tabTextes);
    return std::ranges::all_of(tabTextes, [](const stANYMULTI& st) {
        const CXYString s = st.clValeur.sVersTexte();
        return s.bEstVide();
    });
}

// A label has no calendar to open.
void RemplaceCalendrier(CEBase& clLibelle)
{
    constexpr char16_t CALENDRIER[] = u"UseDatePicker", SYSTEME[] = u"UseSystemMask";
    constexpr int LONGUEUR = std::size(CALENDRIER) - 1;
    std::vector<stANYMULTI> tabMasques;
    if (clLibelle.nGetNbAgencements() > 0)
        clLibelle.LitPropTousAgencements(PROP_MASQUESAISIE, tabMasques);
    else
        tabMasques.push_back({0, clLibelle.LitPropValeur(PROP_MASQUESAISIE)});
    for (const stANYMULTI& st : tabMasques) {
        CXYString sMasque = st.clValeur.sVersTexte();
        if (nCompareChaineSansCasse(sMasque.Gauche(LONGUEUR), CALENDRIER) == 0)
            clLibelle.bEcritPropAgencement(PROP_MASQUESAISIE, {st.nLangue, CAny(SYSTEME)});
    }
}

// What a number, a date or a time of that kind looks like; empty for a kind without an example.
CXYString sExemple(const CEBase& clLibelle, int nTypeSaisie)
{
    constexpr char16_t NOMBRE[] = u"999";
    const CXYString sMasque = clLibelle.sLitProp(PROP_MASQUESAISIE);
    CXYString sTexte;
    if (bExempleFormatMemorise(nTypeSaisie, clLibelle.sLitProp(PROP_FORMATMEMORISE), sTexte)) return sTexte;
    char16_t cDecimal, cMilliers;
    g_pclPasserelle->GetSeparateurs(cDecimal, cMilliers);
    const bool bNombre = bSaisieNumerique(nTypeSaisie);
    if (!bExempleMasque(nTypeSaisie, clLibelle.LitPropValeur(PROP_MASQUESAISIE), cMilliers, cDecimal, sTexte) ||
        sTexte.bEstVide())
        return bNombre ? CXYString(NOMBRE) : CXYString();
    // A mask with a percent sign shows the hundredfold.
    if (!bNombre || sMasque.nCherche(u"%") < 0 || sMasque.nCherche(u"%%") >= 0) return sTexte;
    CAny clQuotient;
    clQuotient.AffecteReel(wcstod(sTexte, nullptr) / 100.0);
    clQuotient.nLitChaineW(&sTexte);
    return sTexte;
}

void RemplitTexteVide(CEBase& clLibelle)
{
    if (!bSansTexte(clLibelle)) return;
    CXYString sTexte;
    if (const int nTypeSaisie = clLibelle.nLitProp(PROP_TYPESAISIE); nTypeSaisie != SAISIE_TEXTE)
        sTexte = sExemple(clLibelle, nTypeSaisie);
    else if (const std::u16string sLien = clLibelle.sLitProp(PROP_LIENOB).sGetChaine(); !sLien.empty())
        sTexte = sChaineFormatee(u"<%s>", sLien.substr(sLien.rfind(u'.') + 1).c_str());
    if (!sTexte.bEstVide()) clLibelle.bEcritPropTousAgencements(PROP_LIBELLE, CAny(sTexte.sGetChaine()));
}

int nGetPositionLibelle(const CEBase& clElement, int nDefaut)
{
    CAny clValeur;
    return bLitProprieteStyleChamp(clElement, STYLE_POSITION, clValeur) && !clValeur.bEstVide() ? clValeur.nVersEntier()
                                                                                                : nDefaut;
}

// ---- The label behind it --------------------------------------------------------------------------------------------

void HabilleCadre(const CEBase& clSaisie, CEBase& clCadre, int nPosition)
{
    CopiePartieStyle(clSaisie, PARTIE_LIBELLE, clCadre, PARTIE_LIBELLE, {ATTRIBUT_POSITION});
    CopiePartieStyle(clSaisie, PARTIE_CADRE, clCadre, PARTIE_CADRE);
    CAny clAvant;
    const auto clStyle = CreeStyleObjPourElement(&clCadre);
    if (!clStyle || !clStyle->bLitPropriete(STYLE_POSITION, clAvant, clCadre) || clAvant.bEgal(CAny(nPosition))) return;
    if (clStyle->bEcritPropriete(STYLE_POSITION, CAny(nPosition), clCadre))
        pAjouteStyleSurchargeElem(clCadre, STYLE_POSITION, clAvant);
}

// A caption that was cut off before the value still is, unless a frame goes around both.
void GardeLibelleCoupe(const CEChamp& clSaisie, CEBase& clCadre, LONG xValeur)
{
    RECT rc = clCadre.GetRect(), rcInterne, rcLibelle;
    SIZE taille;
    if (!clSaisie.bGetRectLibelle(rcLibelle) || rcLibelle.right > xValeur ||
        !clCadre.bGetTailleAjustee(taille, rcInterne, true) || taille.cx <= xValeur - rc.left ||
        CTReference<ILibelle>::Adopte(clCadre.pGetObjetChamp()->pGetCadreLibelle())->nGetTypeCadre() != TYPECADRE_AUCUN)
        return;
    rc.right = xValeur;
    clCadre.ModifieRect(rc);
}

std::unique_ptr<CEBase> pCreeCadre(CEBase& clSaisie, CEBase& clLibelle)
{
    constexpr int DEFAUT = 3, CENTRE = 4;
    constexpr int COMMUNES[] = {PROP_ETATINITIAL,
                                PROP_VISIBLEINITIAL,
                                PROP_GROUPE,
                                PROP_PLAN,
                                PROP_AUTOEXTENSION,
                                PROP_TAUXANCRAGEHAUTEUR,
                                PROP_TAUXANCRAGELARGEUR,
                                PROP_TAUXANCRAGEDROITE,
                                PROP_TAUXANCRAGEBAS};
    std::unique_ptr<CEBase> pclCadre(CreeEChampSelonType(TYPE_LIBELLE, clLibelle.pGetParentBase(), nullptr, true));
    if (!pclCadre) return nullptr;
    pclCadre->pGetObjetFenetre()->NommeElementUnique(
        *pclCadre, sNomSelonCharte(TYPE_LIBELLE, sChaineFormatee(u"%s_%s", clSaisie.sGetNom().sGetChaine(), u"Cadre")));
    pclCadre->bEcritProp(PROP_LETTREAPPELLIBELLE, 1);
    pclCadre->CopiePropAgencementDe(clSaisie, PROP_LIBELLE, PROP_LIBELLE);
    AppliqueGabaritDefaut(*pclCadre);
    const int nPosition = nGetPositionLibelle(clSaisie, DEFAUT);
    HabilleCadre(clSaisie, *pclCadre, nPosition == CENTRE ? DEFAUT : nPosition);
    for (const int nId : COMMUNES) pclCadre->CopiePropAgencementDe(clLibelle, nId, nId);
    const RECT rc = clSaisie.GetRect();
    pclCadre->ModifieRect(rc);
    if (RECT rcTexte; !clSaisie.nLitProp(PROP_MULTILIGNE) && clSaisie.pCastCEChamp()->bGetRectLibelle(rcTexte) &&
                      std::abs(rcTexte.top + rcTexte.bottom - rc.top - rc.bottom) <= 2)
        pclCadre->bEcritProp(PROP_CADRAGEV, CADRAGE_CENTRE); // in line with the value
    GardeLibelleCoupe(*clSaisie.pCastCEChamp(), *pclCadre, clLibelle.GetRect().left);
    pclCadre->CopieSurchargesAgencement(clSaisie); // the frame stands where the input did, in every layout
    return pclCadre;
}

// With the looks of the field, as high as its text.
void HabilleLibelle(CEBase& clSaisie, CEBase& clLibelle)
{
    constexpr int LIBELLE_CENTRE = 4;
    AppliqueGabaritDefaut(clLibelle);
    CopiePartieStyle(clSaisie, PARTIE_SAISIE, clLibelle, PARTIE_LIBELLE);
    RECT rc = clLibelle.GetRect(), rcInterne;
    if (SIZE taille; !clSaisie.nLitProp(PROP_MULTILIGNE) && clLibelle.bGetTailleAjustee(taille, rcInterne, true)) {
        if (nGetPositionLibelle(clSaisie, 0) == LIBELLE_CENTRE) rc.top += (rc.bottom - taille.cy - rc.top) / 2;
        rc.bottom = rc.top + taille.cy;
        clLibelle.ModifieRect(rc);
    }
    clLibelle.bEcritProp(PROP_CADRAGEV, CADRAGE_CENTRE);
    clLibelle.CopiePropAgencementDe(clSaisie, PROP_CADRAGEH, PROP_CADRAGEH);
}
} // namespace

bool bCreeLibelle(stSUCCESSION& st)
{
    if (!bCreeNeuf(st)) return false;
    CEBase &clSaisie = st.clSource, &clLibelle = *st.pclNouveau;
    RemplaceCalendrier(clLibelle);
    clLibelle.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u""));
    clLibelle.CopiePropAgencementDe(clSaisie, PROP_VALEURINITIALE, PROP_LIBELLE);
    RemplitTexteVide(clLibelle);
    if (bSansTexte(clLibelle)) {
        clSaisie.RafraichitContenuInitial();
        clLibelle.CopiePropAgencementDe(clSaisie, PROP_VALEUR, PROP_LIBELLE);
    }
    RECT rc = clSaisie.GetRectInterne();
    rc.left = std::min(rc.right, rc.left + std::max(0, clSaisie.nLitProp(PROP_RETRAITGAUCHE)) + 1);
    clLibelle.ModifieRect(rc);
    return true;
}

bool bCompleteLibelle(const stSUCCESSION& st, CEBase& clLibelle, CDocEdite& clDoc)
{
    HabilleLibelle(st.clSource, clLibelle);
    auto pclCadre = pCreeCadre(st.clSource, clLibelle);
    return pclCadre && bAjoute(clDoc, *clLibelle.pGetParentBase(), std::move(pclCadre), clLibelle.nIndiceDansParent());
}

std::unique_ptr<CEBase> pCreeLibelleDeSaisie(CEBase& clSaisie, std::unique_ptr<CEBase>* ppclCadre)
{
    stSUCCESSION st(clSaisie, TYPE_LIBELLE);
    if (clSaisie.nGetTypeElement() != TYPE_SAISIE || !bCreeLibelle(st)) return nullptr;
    HabilleLibelle(clSaisie, *st.pclNouveau);
    if (ppclCadre) *ppclCadre = pCreeCadre(clSaisie, *st.pclNouveau);
    return std::move(st.pclNouveau);
}
