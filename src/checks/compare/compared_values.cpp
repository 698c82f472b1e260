#include "checks/compare/compared_values.h"

#include "base/drawing/image_options_record.h"
#include "base/drawing/nine_image_record.h"
#include "base/text/text_helpers.h"
#include "base/values/variant_value.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_information.h"
#include "elements/window/plane_names.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "styles/values/style_attribute_vocabulary.h"
#include "styles/values/style_property_identifiers.h"

#include <algorithm>

CXYString (*g_pfnResumeOptionsImage)(const stOPTIONAFFIMAGE& stOptions) = nullptr;

namespace {
constexpr UINT TEXTE_VRAI = 2640, TEXTE_FAUX = 2641, TEXTE_NONAFFICHABLE = 17537;

bool bTexteSimple(const CAny& clValeur, CXYString& sTexte)
{
    if (clValeur.bEstVide()) return sTexte.Vide(), true;
    return clValeur.nLitChaineW(&sTexte) < ANY_ERREUR;
}

bool bOptionsImage(int nId)
{
    return nId == PROP_ATTOPTIONIMAGE || nId == PROP_ATTOPTIONIMAGEFOND || nId == PROP_ATTOPTIONIMAGEMDI ||
           nId == PROP_ATTOPTIONIMAGELISTVIEW;
}
} // namespace

CXYString sTexteValeurComparee(const stPROPCONNUE& stProp, int nType, const CAny& clValeur)
{
    constexpr int PANE_COULEURDEFAUT = 143;
    const bool bOctets = clValeur.nGetType() == TYPEANY_BIN;
    if (bOctets && bOptionsImage(stProp.nId) && g_pfnResumeOptionsImage)
        return g_pfnResumeOptionsImage(stOptionAffImageDepuisAny(clValeur));
    if (bOctets && (stProp.nId == PROP_ATTOPTION9IMAGES || stProp.nId == PROP_ATTOPTION9IMAGES_IMAGE))
        return sDecritDecor9Image(stRecordValeur<stDECOR9IMAGE>(clValeur));
    if (stProp.nId == PROP_ATTNOMPLANS && !clValeur.bEstVide()) return LitListePlansValeur(clValeur).sGetTexte();
    if (stProp.eGenrePane == PANE_COULEUR || stProp.eGenrePane == PANE_COULEURDEFAUT)
        return sTexteCouleur(clValeur.nVersEntierNonSigne());

    const eGENRECONTROLE eGenre = eGetGenreControle(stProp, nType);
    if (bOctets || eGenre == CONTROLE_HEXA || eGenre == CONTROLE_AUCUN) return sTexteRessource(TEXTE_NONAFFICHABLE);
    if (eGenre == CONTROLE_INTERRUPTEUR || eGenre == CONTROLE_BOUTON || eGenre == CONTROLE_SELECTEURINVERSE)
        return sTexteRessource(clValeur.nVersEntier() ? TEXTE_VRAI : TEXTE_FAUX);
    const auto tabChoix = pListeChoixPropriete(nType, stProp.nId);
    if (const auto it = std::ranges::find(tabChoix, clValeur.nVersEntier(), &stCHOIXPROPRIETE::nValeur);
        it != tabChoix.end() && !bEstValeurTexte(clValeur))
        return it->sLibelle.c_str();
    CAny clAffiche;
    CXYString sTexte;
    const bool bConverti = tabChoix.empty() && bConvertitVersAffiche(nType, stProp, clValeur, clAffiche);
    return bTexteSimple(bConverti ? clAffiche : clValeur, sTexte) ? sTexte : sTexteRessource(TEXTE_NONAFFICHABLE);
}

bool bTexteValeurStyle(DWORD dwIdentifiant, const CAny& clValeur, CXYString& sTexte)
{
    constexpr int ATTRIBUT_TAILLEPOLICE = 2, POINTS = 72, PIXELS = 96;
    CAny clTaille;
    if (nAttributStyle(dwIdentifiant) == ATTRIBUT_TAILLEPOLICE && clValeur.nVersEntier() < 0)
        clTaille.AffecteEntier(MulDiv(-clValeur.nVersEntier(), POINTS, PIXELS)); // a height in pixels
    const CAny& cl = clTaille.bEstVide() ? clValeur : clTaille;
    if (bAttributCouleur(dwIdentifiant) && !bEstValeurTexte(cl))
        sTexte = sTexteCouleur(cl.nVersEntierNonSigne());
    else if (cl.nGetType() == TYPEANY_BOOL)
        sTexte = sTexteRessource(cl.nVersEntier() ? TEXTE_VRAI : TEXTE_FAUX);
    else if (cl.nGetType() == TYPEANY_BIN)
        sTexte = sTexteRessource(TEXTE_NONAFFICHABLE);
    else if (!bTexteValeurAttribut(dwIdentifiant, cl, sTexte))
        return bTexteSimple(cl, sTexte);
    return true;
}

bool bLibelleStyle(DWORD dwIdentifiant, CXYString& sLibelle)
{
    const stNOMSTYLE *pstPartie = pInfoPartieStyle(dwIdentifiant), *pstAttribut = pInfoAttributStyle(dwIdentifiant);
    if (!pstPartie && !pstAttribut) return false;
    const auto sNom = [](const stNOMSTYLE* pst) { return pst ? sTexteRessource(pst->nIdNom) : CXYString(); };
    sLibelle = sChaineFormatee(u"%s : %s", sNom(pstPartie).sGetChaine(), sNom(pstAttribut).sGetChaine());
    return true;
}
