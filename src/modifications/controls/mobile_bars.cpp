#include "modifications/controls/mobile_bars.h"

#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "base/values/plane_numbers.h"
#include "elements/looks/style_values.h"
#include "elements/names/naming_rules.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "modifications/controls/default_event_code.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/kernel.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace {
constexpr COLORREF COULEUR_NAVIGATION = 0x00BF9169;
constexpr DWORD STYLE_FOND = 0x2029, IMAGE_ETIREE = 0x00200003, ELLIPSE_FIN = 0x8000;
constexpr const char16_t *NAVIGATION = u"NavBar", *REFLET_HAUT = u"iOS_Top-Bar.png";

// By kind, from the tab bar on.
constexpr struct
{
    UINT nIdTexte;
    int nHauteur;
    const char16_t *pszNom, *pszReflet;
    int nHauteurBouton, nMargeBas;
} s_tabBarres[] = {{35271, 49, u"TabBar", u"iOS_Tab-Bar.png", 46, 0}, {35272, 44, u"ToolBar", REFLET_HAUT, 42, 1}};

bool bExisteImageBarre(const CObjetFenetre& clObjet, const char16_t* pszNom)
{
    const CXYString sNom = sNomSelonCharte(TYPE_IMAGE, pszNom);
    const CEFenetre* pclFenetre = clObjet.pGetFenetre();
    const int nPlan = pclFenetre->nLitProp(PROP_PLAN);
    for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i) {
        if (pcl->nGetTypeElement() != TYPE_IMAGE || pcl->pGetParentBase() != pclFenetre) continue;
        const std::u16string sDebut = std::u16string(pcl->sGetNom().sGetChaine()).substr(0, sNom.nGetLongueur());
        const std::vector<int> tabPlans = tabLitPlans(pcl->LitPropValeur(PROP_PLAN));
        if (nCompareChaine(sDebut.c_str(), sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0 &&
            (tabPlans.empty() || std::ranges::count(tabPlans, 0) || std::ranges::count(tabPlans, nPlan)))
            return true;
    }
    return false;
}
} // namespace

CInsertionBarreIOS::CInsertionBarreIOS(CObjetFenetre& clObjet, CDocEdite* pclDoc)
{
    Initialise(clObjet, pclDoc, clObjet.pGetFenetre()->nLitProp(PROP_PLAN));
}

bool CInsertionBarreIOS::bExisteNavBar(const CObjetFenetre& clObjet) { return bExisteImageBarre(clObjet, NAVIGATION); }

bool CInsertionBarreIOS::bExisteTabToolBar(const CObjetFenetre& clObjet)
{
    return std::ranges::any_of(s_tabBarres, [&](const auto& st) { return bExisteImageBarre(clObjet, st.pszNom); });
}

// Where no template has buttons for bars, only their pictures are seen there.
static void RendPlat(CEBase& clBouton)
{
    if (clBouton.clGetSurchargesStyle().GetGabarit().dwA) return;
    for (const int nPartie : {PARTIE_CADREEXTERNE, PARTIE_BOUTONSURVOL, PARTIE_BOUTONENFONCE, PARTIE_BOUTONFOCUS}) {
        bEcritProprieteStyleChamp(clBouton, dwIdentifiantStyle(nPartie, ATTRIBUT_TYPECADRE), CAny(TYPECADRE_AUCUN));
        bEcritProprieteStyleChamp(clBouton, dwIdentifiantStyle(nPartie, ATTRIBUT_COULEURFOND),
                                  clValeurCouleur(COULEUR_AUCUNE));
    }
}

bool CInsertionBarreIOS::bEtroits() const
{
    constexpr int MODELE_ETROIT = 4001;
    const CFenPlateformeBase* pclRegles = clGetFenetre().pGetPlateforme();
    return pclRegles && pclRegles->clGetDescription().nGetModele() == MODELE_ETROIT;
}

CEBase* CInsertionBarreIOS::pCreeImageBarre(const RECT& rc, const char16_t* pszNom, const stBARRE& st,
                                            const char16_t* pszReflet, bool bEnBas)
{
    std::unique_ptr<CEBase> pclImage = pCreeChamp(clGetFenetre(), TYPE_IMAGE, pszNom, u"IMG_Simple", rc);
    if (!pclImage) return nullptr;
    pclImage->bEcritProp(PROP_AUTOEXTENSION, bEnBas ? ANCRAGE_BAS | ANCRAGE_LARGEUR : ANCRAGE_LARGEUR);
    pclImage->bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    if (bEnBas) pclImage->bEcritProp(PROP_TAUXANCRAGEBAS, TAUX_ENTIER);
    if (st.bDegrade) {
        auto tabOptions = stRecordValeur<std::array<DWORD, 10>>(pclImage->LitPropValeur(PROP_ATTOPTIONIMAGE));
        tabOptions[0] = IMAGE_ETIREE;
        pclImage->bEcritProp(PROP_ATTOPTIONIMAGE, clValeurRecord(tabOptions));
        pclImage->bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(sExtraitFichierExemple(pszReflet)));
    } else
        pclImage->bEcritProp(PROP_ATTAFFICHEMIRE_ED, 0); // no place for a picture
    SurchargeStyleSiDifferent(*pclImage, STYLE_FOND, clValeurCouleur(st.clCouleur));
    return pAjouteElement(std::move(pclImage), clGetFenetre());
}

// ---- The bar above --------------------------------------------------------------------------------------------------

CEBase* CInsertionBarreIOS::pCreeBoutonRetour(POINT pt)
{
    constexpr SIZE TAILLE{84, 30};
    constexpr UINT TEXTE_RETOUR = 21929, CODE_FERME = 11133;
    CXYString sLibelle, sCode;
    ChargeChaineDansXYString(TEXTE_RETOUR, sLibelle);
    ChargeChaineDansXYString(CODE_FERME, sCode);
    const RECT rc{pt.x, pt.y, pt.x + TAILLE.cx, pt.y + TAILLE.cy};
    std::unique_ptr<CEBase> pclBouton = pCreeChamp(clGetFenetre(), TYPE_BOUTON, sLibelle, u"BTN_App_Retour", rc);
    if (!pclBouton) return nullptr;
    pclBouton->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sLibelle));
    pclBouton->ModifieRect(rc);
    CEBase* pcl = pAjouteElement(std::move(pclBouton), clGetFenetre());
    if (pcl) DefinitCodeEvenement(sCode, *pcl, EVENEMENT_CLIC);
    return pcl;
}

// A window has one title.
void CInsertionBarreIOS::CreeTitre(const RECT& rc)
{
    constexpr UINT TEXTE_NOM = 22180;
    if (clGetObjet().pChercheElementParNom(u"RadTitre") || clGetObjet().pChercheElementParNom(u"RadTitle")) return;
    CXYString sNom = sTexteRessource(TEXTE_NOM);
    std::unique_ptr<CEBase> pclTitre = pCreeChamp(clGetFenetre(), TYPE_LIBELLE, sNom, u"LIB_Titre_Estampé", rc);
    if (!pclTitre) return;
    clGetObjet().NommeElementUnique(*pclTitre, sNom); // by which it is found, whatever the project's rules
    pclTitre->bEcritProp(PROP_CADRAGEH, CADRAGE_CENTRE);
    pclTitre->bEcritProp(PROP_CADRAGEV, CADRAGE_CENTRE);
    pclTitre->bEcritProp(PROP_ELLIPSE, static_cast<int>(ELLIPSE_FIN));
    pclTitre->bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_LARGEUR);
    pclTitre->bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    if (CTStringPL clTitres; clGetFenetre().LitPropTousAgencementsTexte(PROP_TITRE, clTitres))
        pclTitre->bEcritPropTousAgencementsTexte(PROP_LIBELLE, clTitres);
    pclTitre->ModifieRect(rc);
    pAjouteElement(std::move(pclTitre), clGetFenetre());
}

bool CInsertionBarreIOS::bInsereNavBar()
{
    constexpr UINT TEXTE_NAVIGATION = 35270;
    constexpr int HAUTEUR = 44, MARGE = 7, MARGE_ETROITE = 5, ECART = 4;
    const CModification clModification(*this, TEXTE_NAVIGATION);
    if (!clModification.bOuverte()) return false;
    const RECT rc = clGetFenetre().GetRectLocal();
    const stBARRE st{true, COULEUR_NAVIGATION, {}};
    if (!pCreeImageBarre({rc.left, rc.top, rc.right, rc.top + HAUTEUR}, NAVIGATION, st, REFLET_HAUT, false))
        return false;
    if (const CEBase* pclRetour = pCreeBoutonRetour({rc.left + (bEtroits() ? MARGE_ETROITE : MARGE), rc.top + MARGE})) {
        const RECT rcRetour = pclRetour->GetRect();
        CreeTitre({rcRetour.right + ECART, rcRetour.top, rc.right, rcRetour.bottom});
    }
    return true;
}

// ---- Those below ----------------------------------------------------------------------------------------------------

CInsertionBarreIOS::stPLACE CInsertionBarreIOS::stPositionBouton(int nBouton, int nNbBoutons, int nLargeurBarre,
                                                                 bool bEtroits)
{
    constexpr int ECART_MAX = 34;
    int nLargeur = bEtroits ? 60 : 76;
    if (nNbBoutons <= 0) return {0, nLargeur};
    const int nReste = nLargeurBarre - nNbBoutons * nLargeur;
    if (nReste <= 0) nLargeur = nLargeurBarre / nNbBoutons;
    const int nEcart = nNbBoutons >= 2 ? std::min(std::max(nReste, 0) / (nNbBoutons + 1), ECART_MAX) : 0;
    return {(nLargeurBarre - (nNbBoutons - 1) * nEcart - nNbBoutons * nLargeur) / 2 + (nLargeur + nEcart) * nBouton,
            nLargeur};
}

// The anchoring moves each button to where it stands when the phone is turned.
void CInsertionBarreIOS::CreeBoutonsBarre(const stBARRE& st, int nHauteur, int nMargeBas)
{
    const RECT rc = clGetFenetre().GetRectLocal();
    const int nLargeurBarre = rc.nLargeur(), nHauteurFenetre = rc.nHauteur();
    const int nDifference = std::abs(nLargeurBarre - nHauteurFenetre), nNb = static_cast<int>(st.tabImages.size());
    for (int i = 0; i < nNb; ++i) {
        const stPLACE stPlace = stPositionBouton(i, nNb, nLargeurBarre, bEtroits());
        const stPLACE stTourne = stPositionBouton(i, nNb, nHauteurFenetre, bEtroits());
        const LONG nX = rc.left + stPlace.nX, nY = rc.bottom - nHauteur - nMargeBas;
        const RECT rcBouton{nX, nY, nX + stPlace.nLargeur, nY + nHauteur};
        std::unique_ptr<CEBase> pclBouton = pCreeChamp(clGetFenetre(), TYPE_BOUTON, u"Menu", u"BTN_App_Menu", rcBouton);
        if (!pclBouton) return;
        RendPlat(*pclBouton);
        pclBouton->bEcritPropTousAgencements(PROP_LIBELLE, CAny(u""));
        if (const CXYString sImage = sExtraitFichierExemple(st.tabImages[static_cast<std::size_t>(i)]);
            !sImage.bEstVide())
            pclBouton->bEcritPropTousAgencements(PROP_IMAGE, CAny(sImage));
        pclBouton->bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_BAS | ANCRAGE_DROITE);
        pclBouton->bEcritProp(PROP_TAUXANCRAGEDROITE,
                              nDifference ? MulDiv(TAUX_ENTIER, std::abs(stPlace.nX - stTourne.nX), nDifference) : 0);
        pclBouton->bEcritProp(PROP_TAUXANCRAGEBAS, TAUX_ENTIER);
        pclBouton->ModifieRect(rcBouton);
        pAjouteElement(std::move(pclBouton), clGetFenetre());
    }
}

bool CInsertionBarreIOS::bInsereBarreBas(eBARREIOS eBarre, const stBARRE& st)
{
    const auto& stGenre = s_tabBarres[eBarre - BARREIOS_ONGLETS];
    const CModification clModification(*this, stGenre.nIdTexte);
    if (!clModification.bOuverte()) return false;
    const RECT rc = clGetFenetre().GetRectLocal();
    if (!pCreeImageBarre({rc.left, rc.bottom - stGenre.nHauteur, rc.right, rc.bottom}, stGenre.pszNom, st,
                         stGenre.pszReflet, true))
        return false;
    CreeBoutonsBarre(st, stGenre.nHauteurBouton, stGenre.nMargeBas);
    return true;
}
