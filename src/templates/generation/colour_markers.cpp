#include "templates/generation/colour_markers.h"

#include "base/containers/name_tables.h"
#include "base/text/dates_and_colours.h"
#include "elements/window/menu_option_elements.h"
#include "module/services/module_state.h"
#include "platform/live/interface/own_colours.h"
#include "styles/values/style_access.h"
#include "styles/values/style_attribute_vocabulary.h"
#include "templates/model/control_style_record.h"
#include "templates/model/part_style.h"

#include <algorithm>

// clang-format off
const std::array<stMarqueurCouleur, NB_MARQUEURSCOULEUR> TabMarqueursCouleur = {{
    {u"Couleur_Fond_Fenetre", 0xFFFFFF, "FondFenetre"},
    {u"Couleur_Fond_SansImage", 0xE8EBEE, "FondSansImage"},
    {u"Couleur_Fond_ChampSaisie", 0xDFDFDF, "FondChampSaisie"},
    {u"Couleur_Fond_Survol", 0xB0C6E8, "FondSurvol"},
    {u"Couleur_Fond_Selection", 0xA0D3FA, "FondSelection"},
    {u"Couleur_Fond_TableLignesImpaires", 0xEFFFDF, "FondTableLignesImpaires"},
    {u"Couleur_Fond_Note", 0xFFFFC6, "FondLibNote"},
    {u"Couleur_Fond_Attention", 0xFFB464, "FondLibAttention"},
    {u"Couleur_Texte_Normal", 0x2D2D2D, "TxtNormal"},
    {u"Couleur_Texte_Selectionne", 0xC56A31, "TxtSelection"},
    {u"Couleur_Texte_ChampSaisie", 0x808080, "TxtChampSaisie"},
    {u"Couleur_Titre_Fenetre", 0xFFFBFF, "TxtTitreFenetre"},
    {u"Couleur_SousTitre", 0x003399, "TxtSousTitre"},
    {u"Couleur_Titre_OptionSelecteur", 0x126E00, "TxtTitreOptionSelecteur"},
    {u"Couleur_General_Cadre", 0xC0C0C0, "CadreGeneral"},
    {u"Couleur_Fond_KVR", 0xDFFFEF, "EditeurFondKVR"},
    {u"Couleur_7onglets_ParamIHM", 0xC1C0C0, "Editeur7OngletsParamIHM"},
    {u"Couleur_7onglets_ParamSaisie", 0xD6E7FE, "Editeur7OngletsParamSaisie"},
    {u"Couleur_7onglets_ParamRetour", 0xCDF5A0, "Editeur7OngletsParamRetour"},
    {u"Couleur_Texte_Lien", 0xFF0000, "TxtLien"},
    {u"Couleur_Texte_Negatif", 0xF4F4F4, "TxtNegatif"},
    {u"Couleur_EtatTexte_Standard", 0x000000, "EtatTxtStandard"},
    {u"Couleur_EtatTexte_DebutFin", 0xFAFAFA, "EtatTxtDebutFin"},
    {u"Couleur_EtatTexte_Powered", 0x919191, "EtatTxtPowered"},
    {u"Couleur_EtatTexte_AvecFond", 0x3C3C3C, "EtatTxtAvecFond"},
    {u"Couleur_EtatFond_EnteteTableau", 0xB99D7F, "EtatFondEnteteTableau"},
    {u"Couleur_EtatFond_RubriqueTableau", 0xEEE200, "EtatFondRubriqueTableau"},
    {u"Couleur_EtatFond_CalculTableau", 0xFAD3A0, "EtatFondCalculTableau"},
    {u"Couleur_EtatFond_DebutFin", 0x4566EA, "EtatFondDebutFin"},
    {u"Couleur_Fond_Cadre_Degrade_Debut", 0xF3A772, "CadreFondDegradeDebut"},
    {u"Couleur_Fond_Cadre_Degrade_Fin", 0x8C6042, "CadreFondDegradeFin"},
    {u"Couleur_Cadre_Assorti", 0x492C13, "CadreAssorti"},
    {u"Couleur_Texte_Bouton", 0x908080, "TexteBouton"},
    {u"Couleur_Menu_Texte_Principal", 0x0DDCBA, "TexteMenuPrincipal"},
    {u"Couleur_Menu_Fond_Principal", 0x1DDCBA, "FondMenuPrincipal"},
    {u"Couleur_Menu_Texte_Principal_Selection", 0x2DDCBA, "TexteMenuPrincipalSelect"},
    {u"Couleur_Menu_Fond_Principal_Selection", 0x3DDCBA, "FondMenuPrincipalSelect"},
    {u"Couleur_Menu_Texte_Option", 0x4DDCBA, "TexteMenuOption"},
    {u"Couleur_Menu_Fond_Option", 0x5DDCBA, "FondMenuOption"},
    {u"Couleur_Menu_Texte_Option_Selection", 0x6DDCBA, "TexteMenuOptionSelect"},
    {u"Couleur_Menu_Fond_Option_Selection", 0x7DDCBA, "FondMenuOptionSelect"},
    {u"Couleur_Texte_Gris", 0x949494, "TexteGris"},
    {u"Couleur_Cadre_Bouton", 0x9292F4, "CadreBouton"},
    {u"Couleur_Cadre_ZoneSaisie", 0xA8A8DD, "CadreZoneSaisie"},
    {u"Couleur_Cadre_Coche", 0x66D8BA, "CadreCoche"},
    {u"Couleur_Jauge_Progress", 0xBD89C6, "JaugeProgress"},
    {u"Couleur_Jauge_ProgressNegatif", 0xA15DA8, "JaugeProgressNegatif"},
    {u"Couleur_Fond_Jauge", 0x782E7C, "FondJauge"},
    {u"Couleur_Fond_Potentiometre", 0xC408C4, "FondPotentiometre"},
    {u"Couleur_Fond_PotentiometreCurseur", 0xFC3DFC, "FondPotentiometreCurseur"},
    {u"Couleur_Fond_Ascenseur", 0x6A86A3, "FondAscenseur"},
    {u"Couleur_Fond_AscenseurSpin", 0x82A0C4, "FondAscenseurSpin"},
    {u"Couleur_Fleche_Ascenseur", 0x0048A8, "FondFlecheAscenseur"},
    {u"Couleur_Fond_AscenseurCurseur", 0x429ACC, "FondAscenseurCurseur"},
    {u"Couleur_ActionBar_Texte", 0x7EDCBA, "TexteActionBar"},
    {u"Couleur_ActionBar_Fond", 0x7FDCBA, "FondActionBar"},
    {u"Couleur_Fond_Leger", 0xF0F0F0, "FondLeger"},
    {u"Couleur_Texte_Leger", 0x828282, "TexteLeger"},
    {u"Couleur_Fond_Aujourdhui", 0xF4FF31, "FondAujourdhui"},
    {u"Couleur_Texte_Aujourdhui", 0x1C4266, "TexteAujourdhui"},
}};
// clang-format on

// ---- Colours --------------------------------------------------------------------------------------------------------

int nIndiceMarqueurCouleur(COLORREF cl)
{
    const auto it = std::ranges::find(TabMarqueursCouleur, cl, &stMarqueurCouleur::clMarqueur);
    const int n = static_cast<int>(it - TabMarqueursCouleur.begin());
    const bool bMenu = n >= MARQUEUR_MENU && n < MARQUEUR_MENU + NB_MARQUEURS_MENU;
    return n == NB_MARQUEURSCOULEUR || bMenu ? -1 : n;
}

int nIndiceMarqueurValeur(const stETATGENERATION& st, const CAny& clValeur)
{
    constexpr COLORREF SANS_VALEUR = 0xFFFFFFFF;
    const COLORREF cl =
        clValeur.nVersEntierNonSigne() == COULEUR_TEXTESYSTEME ? 0 : static_cast<COLORREF>(clValeur.nVersEntier());
    if (cl == COULEUR_INVALIDE || cl == COULEUR_TRANSPARENT || cl == SANS_VALEUR || cl == COULEUR_AUTOMATIQUE)
        return -1;
    const int n = nIndiceMarqueurCouleur(nResoutCouleur(cl));
    return n >= 0 && st.stParametres.tabCouleurs[n] != cl ? n : -1;
}

int nIndiceMarqueurPropriete(const stETATGENERATION& st, const CEStyleObjBase& clStyle, DWORD dwIdentifiant,
                             const CEBase& clElement)
{
    CAny clValeur;
    return clStyle.bLitPropriete(dwIdentifiant, clValeur, clElement) ? nIndiceMarqueurValeur(st, clValeur) : -1;
}

// A black text of a template is a text without a colour, which is white on dark grounds.
static COLORREF clDonnee(DWORD dwIdentifiant, COLORREF cl)
{
    return cl == 0 && nAttributStyle(dwIdentifiant) == ATTRIBUT_COULEURTEXTE ? COULEUR_TEXTESYSTEME : cl;
}

void EcritCouleursMarqueurs(const stETATGENERATION& st, const CEStyleObjBase& clStyle, CEBase& clElement,
                            const LISTESMARQUEURS& tabListes)
{
    for (int i = 0; i < NB_MARQUEURSCOULEUR; ++i)
        for (const DWORD dw : tabListes[i])
            clStyle.bEcritPropriete(dw, clValeurCouleur(clDonnee(dw, st.stParametres.tabCouleurs[i])), clElement);
}

namespace {
// A gradient holds its colours in one record.
void RecoloreDegrade(const stETATGENERATION& st, const CEStyleObjBase& clStyle, DWORD dwIdentifiant, CEBase& clElement)
{
    const CTReference<ICadre> clCadre = clStyle.pGetCadrePourIdentifiant(dwIdentifiant, clElement);
    if (!clCadre || !clCadre->bADegrade()) return;
    stDESCDEGRADE stDegrade = stLitDegradeCadre(*clCadre);
    bool bChange = false;
    for (COLORREF* pcl : {&stDegrade.cl1, &stDegrade.cl2, &stDegrade.clEtape1, &stDegrade.clEtape2})
        if (const int n = nIndiceMarqueurValeur(st, clValeurCouleur(*pcl)); n >= 0) {
            *pcl = st.stParametres.tabCouleurs[n];
            bChange = true;
        }
    if (bChange) EcritDegradeCadre(*clCadre, stDegrade);
}

// In the colours of the system, only one style keeps a background of its own: that of the system's windows.
void AppliqueFondSysteme(CEBase& clElement, const CXYString& sNom)
{
    constexpr COLORREF FOND_FENETRE_SYSTEME = 0xF4800000;
    IApparence* pclLooks = clElement.pGetObjetChamp();
    if (!pclLooks) return;
    const bool bSansFond = bMemeNom(sNom, u"SAI_Sans_Fond");
    EcritStyle(*pclLooks, {PARTIE_DIVERS, ATTRIBUT_THEME}, !bSansFond);
    if (!bSansFond) return;
    for (const int nPartie : {PARTIE_CADREEXTERNE, PARTIE_CADREINTERNE})
        EcritCouleurStyle(*pclLooks, {nPartie, ATTRIBUT_COULEURFOND}, FOND_FENETRE_SYSTEME);
}
} // namespace

void AppliqueMarqueursCouleurStyle(const stETATGENERATION& st, const CEStyleObjBase& clStyle, CEBase& clElement,
                                   const CXYString& sNom)
{
    constexpr DWORD FLECHES_ASCENSEUR = dwIdentifiantStyle(PARTIE_ASCENSEUR, ATTRIBUT_AVECFLECHES),
                    POURCENTAGE_INVERSE = dwIdentifiantStyle(PARTIE_JAUGE, ATTRIBUT_POURCENTAGEINVERSE);
    // All are read before the first is written: a chosen colour may be the marker of another.
    LISTESMARQUEURS tabListes;
    for (const DWORD dw : clStyle.pGetListeProprietes())
        if (bAttributCouleur(dw)) {
            if (const int n = nIndiceMarqueurPropriete(st, clStyle, dw, clElement); n >= 0) tabListes[n].push_back(dw);
        } else if (nAttributStyle(dw) == ATTRIBUT_DEGRADE)
            RecoloreDegrade(st, clStyle, dw, clElement);
        else
            SubstituePoliceStyle(st, clStyle, dw, clElement);
    EcritCouleursMarqueurs(st, clStyle, clElement, tabListes);
    if (st.stParametres.nMode == GENERATION_SYSTEME) AppliqueFondSysteme(clElement, sNom);
    if (!st.stParametres.bAscenseurAvecFleche) clStyle.bEcritPropriete(FLECHES_ASCENSEUR, CAny(0), clElement);
    clStyle.bEcritPropriete(POURCENTAGE_INVERSE, CAny(int{st.stParametres.bJaugeInverseVideo}), clElement);
}

// ---- Fonts ----------------------------------------------------------------------------------------------------------

namespace {
constexpr int PIXELS_POUCE = 96, POINTS_POUCE = 72;
constexpr LONG nHauteurPoints(int nPoints) { return MulDiv(-nPoints, PIXELS_POUCE, POINTS_POUCE); }

void FixeNomPolice(LOGFONTW& stPolice, const CXYString& sNom)
{
    std::ranges::fill(stPolice.lfFaceName, u'\0');
    std::u16string_view(sNom.sGetChaine()).copy(stPolice.lfFaceName, std::size(stPolice.lfFaceName) - 1);
}

// The fonts of the master stand for the chosen ones. Null: it isn't one of them.
const CXYString* psPoliceChoisie(const stPARAMETRESGENERATION& st, const CXYString& sMaitre)
{
    const CXYString& sLegere = st.stLegere.sNom.bEstVide() ? st.stGenerale.sNom : st.stLegere.sNom;
    if (sMaitre.bEgalSouple(u"Open Sans Light")) return &sLegere;
    if (st.bCibleProduit() || sMaitre.bEgalSouple(u"Trebuchet MS")) return &st.stGenerale.sNom;
    return sMaitre.bEgalSouple(u"Verdana") ? &st.stAnnotation.sNom : nullptr;
}
} // namespace

void SubstituePolice(const stETATGENERATION& st, LOGFONTW& stPolice)
{
    constexpr int POINTS_ANDROID = 7, POINTS_IOS = 6, POINTS_IOS_MAITRE = 8, POINTS_WINDOWSRT = 6;
    const stPARAMETRESGENERATION& stParametres = st.stParametres;
    if (stParametres.bCibleAndroid() && stParametres.nMode != GENERATION_ANDROIDMATERIAL)
        FixeNomPolice(stPolice, u"Droid Sans");
    else if (const CXYString* ps = psPoliceChoisie(stParametres, stPolice.lfFaceName))
        FixeNomPolice(stPolice, *ps);
    else
        return;

    if (stParametres.bCibleAndroid())
        stPolice.lfHeight = nHauteurPoints(POINTS_ANDROID);
    else if (stParametres.bCibleIOS()) {
        if (std::abs(MulDiv(stPolice.lfHeight, POINTS_POUCE, PIXELS_POUCE)) == POINTS_IOS_MAITRE)
            stPolice.lfHeight = nHauteurPoints(POINTS_IOS);
    } else if (stParametres.bCibleWindowsRT() && g_bModeMobile)
        stPolice.lfHeight = nHauteurPoints(POINTS_WINDOWSRT);
}

void SubstituePoliceStyle(const stETATGENERATION& st, const CEStyleObjBase& clStyle, DWORD dwIdentifiant,
                          CEBase& clElement)
{
    CAny clNom, clTaille;
    if (nAttributStyle(dwIdentifiant) != ATTRIBUT_POLICE || !clStyle.bLitPropriete(dwIdentifiant, clNom, clElement))
        return;
    // A null value is that of another part.
    const auto bPropre = [](const CAny& cl) { return !cl.bEstVide() && !cl.bEstNul(); };
    LOGFONTW stPolice{};
    const CXYString sNom = clNom.sVersTexte();
    FixeNomPolice(stPolice, sNom);
    const DWORD dwTaille =
        dwIdentifiantStyle(nPartieStyle(dwIdentifiant), ATTRIBUT_TAILLEPOLICE, nEtatStyle(dwIdentifiant));
    const bool bTaille = clStyle.bLitPropriete(dwTaille, clTaille, clElement) && bPropre(clTaille);
    if (bTaille) stPolice.lfHeight = clTaille.nVersEntier();

    SubstituePolice(st, stPolice);
    if (bPropre(clNom)) clStyle.bEcritPropriete(dwIdentifiant, CAny(CXYString(stPolice.lfFaceName)), clElement);
    if (bTaille) clStyle.bEcritPropriete(dwTaille, CAny(static_cast<int>(stPolice.lfHeight)), clElement);
}

// ---- Menus ----------------------------------------------------------------------------------------------------------

void AppliqueStyleMenu(const stETATGENERATION& st, CGabaritChamp& clStyle)
{
    constexpr int PARTIES[] = {PARTIE_MENU, PARTIE_MENUSELECTION, PARTIE_ELEMENT, PARTIE_SELECTION};
    CEOptionMenu clMenu(nullptr);
    IApparence* pclLooks = clMenu.pGetObjetChamp();
    if (!pclLooks || !bDonneAspectPartie(clStyle, clMenu)) return;
    int nMarqueur = MARQUEUR_MENU; // a text and a background for each part
    for (const int nPartie : PARTIES) {
        const auto clTexte = clTexteStyle(*pclLooks, nPartie);
        LOGFONTW stPolice{};
        clTexte->GetPolice(stPolice);
        SubstituePolice(st, stPolice);
        clTexte->FixePolice(stPolice);
        const COLORREF clEncre = st.stParametres.tabCouleurs[nMarqueur++],
                       clFond = st.stParametres.tabCouleurs[nMarqueur++];
        if (!st.stParametres.bPatchMenu) continue;
        clTexte->FixeCouleurTexte(clEncre);
        clTexte->FixeCouleurFondTexte(clFond);
    }
    PrendAspectPartie(clStyle, clMenu);
    clStyle.CalculeCRC();
}
