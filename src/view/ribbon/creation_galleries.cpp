/*
 * Builds the ribbon popups from which controls are created. clCreeGalerie takes a button's name
 * and a side, desktop or mobile, and fills a list supplied by the host. Most buttons have a table
 * of entries, each with its own command. Bar codes and charts instead list values that share one
 * command: the choice is stored first, then the command is posted and picks it up. The tables also
 * serve to enable the buttons, since the ribbon's panes read the commands of the list built here.
 */
#include "view/ribbon/creation_galleries.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/values/variant_value.h"
#include "description/tabs/charts/chart_list.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_factory.h"
#include "elements/properties/property_records.h"
#include "modifications/controls/control_creation_table.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
// Bits, so that one entry or gallery can belong to both sides and be tested with a single &.
enum : unsigned
{
    BUREAU = 1,
    MOBILE = 2,
    PARTOUT = BUREAU | MOBILE,
};

constexpr UINT TABLE = 2726, LISTE = 2593, ETATS = 40595, ZONEREPETEE = 12333, IMAGES = 43343, MULTILIGNE = 22133,
               ASSISTANT = 23655, CLASSIQUE = 23656;

// One line of a popup. nLibelle and nGroupe are numbers of resource texts, and a group of 0 means
// no heading. The defaults suit an entry without condition that shows on both sides.
struct stENTREE
{
    const char16_t* pszImage;
    UINT nLibelle, nCommande;
    UINT nGroupe = 0; // text
    int nType = 0;    // left out without that type
    unsigned uOu = PARTOUT;
};

constexpr stENTREE TABLES[] = {
    {u"IMG_PictoTable", 22935, 32926, TABLE},
    {u"IMG_PictoTableHorz", 22934, 35415, TABLE},
    {u"IMG_PictoTableHierachique", 14172, 34699, TABLE},
    {u"IMG_PictoTableauCroiseDynamise", 22603, 35347, TABLE, TYPE_TABLEOLAP},
    {u"IMG_PictoListe", 2593, 32898, LISTE},
    {u"IMG_PictoListView", 9841, 34062, LISTE},
    {u"IMG_PictoEtatTable", 22933, 33460, ETATS},
    {u"IMG_PictoEtatTable", 40599, 35669, ETATS, TYPE_TABLEOLAP},
};
constexpr stENTREE TABLES_MOBILES[] = {
    {u"IMG_PictoTable", 22935, 32926},
    {u"IMG_PictoTableHorz", 22934, 35415},
    {u"IMG_PictoTableHierachique", 14172, 34699},
};
constexpr stENTREE LISTES_MOBILES[] = {{u"IMG_PictoListe", 2593, 32898}, {u"IMG_PictoListView", 9841, 34062}};
// Shared by the desktop and mobile buttons; the entries marked BUREAU drop out on the mobile side.
constexpr stENTREE ZONES[] = {
    {u"IMG_PictoZR", 23103, 33903, ZONEREPETEE},
    {u"IMG_PictoZR_HORZ", 23104, 35417, ZONEREPETEE},
    {u"IMG_PictoGalerieLigne", 43344, 35930, IMAGES},
    {u"IMG_PictoGalerieColonne", 43345, 35931, IMAGES},
    {u"IMG_PictoZML", 22133, 35299, MULTILIGNE, 0, BUREAU},
    {u"IMG_PictoEtatZR", 41495, 35774, ETATS, 0, BUREAU},
};
constexpr stENTREE VIDEOS[] = {
    {u"IMG_PictoMediaPlayer", 15615, 34881},
    {u"IMG_PictoWebCam", 7174, 33787},
    {u"IMG_PictoVisioConference", 9119, 33930},
};
constexpr stENTREE FORMES[] = {
    {u"IMG_PictoForme", 23654, 33450, ASSISTANT},        {u"IMG_PictoFormeFleche", 23657, 33429, CLASSIQUE},
    {u"IMG_PictoFormeTrait", 23658, 33452, CLASSIQUE},   {u"IMG_PictoFormeRectangle", 23659, 33434, CLASSIQUE},
    {u"IMG_PictoFormeEllipse", 23660, 33435, CLASSIQUE}, {u"IMG_PictoFormeLosange", 40937, 35710, CLASSIQUE},
};
constexpr stENTREE TEMPS[] = {
    {u"IMG_PictoCalendrier", 16290, 34900},
    {u"IMG_PictoAgenda", 18299, 35038},
    {u"IMG_PictoPlanning", 19784, 35120},
    {u"IMG_PictoTimeLine", 22596, 35346, 0, 0, BUREAU},
    {u"IMG_PictoGantt", 23613, 35489, 0, 0, BUREAU},
    {u"IMG_PictoGanttHierachique", 24113, 35512, 0, 0, BUREAU},
};
constexpr stENTREE BUREAUTIQUE[] = {
    {u"IMG_PictoTraitementTexte", 41670, 35790},
    {u"IMG_PictoTableur", 24677, 35539, 0, 114},
    {u"IMG_PictoLecteurPDF", 42404, 35853},
    {u"IMG_PictoEditeurImage", 42302, 35843},
};
constexpr stENTREE ASCENSEURS[] = {{u"IMG_PictoAscenceur", 3513, 33099}, {u"IMG_PictoRangeSlider", 18247, 35034}};
constexpr stENTREE DISPOSITIONS[] = {{u"IMG_LAYOUTV", 42407, 35851}, {u"IMG_LAYOUTH", 42408, 35855}};
constexpr stENTREE ONGLETS[] = {
    {u"IMG_PictoOnglet", 3454, 33086},        {u"IMG_PictoOnglet", 24730, 35543, 0, 0, BUREAU},
    {u"IMG_PictoSideBar", 10601, 34174},      {u"IMG_PictoTiroir", 14171, 34697, 0, 34},
    {u"IMG_PictoRuban", 21606, 35241, 0, 87},
};
constexpr stENTREE POTENTIOMETRES[] = {{u"IMG_PictoPotar", 3016, 32963}, {u"IMG_PictoPotarRot", 4675, 33277}};
constexpr stENTREE SEPARATEURS[] = {{u"IMG_PictoSplitter", 23595, 34097}, {u"IMG_PictoSplitterVert", 23596, 35445}};
constexpr stENTREE FENETRESINTERNES[] = {{u"IMG_PictoFenetreInterne", 11366, 34292},
                                         {u"IMG_PictoZoneBalayage", 24951, 35567}};
constexpr stENTREE LECTEURS[] = {{u"IMG_PictoLecteurPDF", 44231, 35853}, {u"IMG_PictoFenetreLecteurPDF", 44232, 35999}};

// Links a button to its entries. Both the name and the side must match, and the side asked for
// then filters the entries a second time.
constexpr struct
{
    const char16_t* pszBouton;
    unsigned uOu;
    std::span<const stENTREE> tabEntrees;
} GALERIES[] = {
    {u"KXFEN_Btn_TableAssocie", BUREAU, TABLES},
    {u"KXFEN_Btn_ZoneRepetee", BUREAU, ZONES},
    {u"KXFEN_Btn_VideoCapture", BUREAU, VIDEOS},
    {u"WMCOMMAND_IDC_CHAMP_NOUVEAU_FORME_33450", BUREAU, FORMES},
    {u"KXFEN_Btn_Temps", BUREAU, TEMPS},
    {u"KXFEN_Btn_Bureautique", BUREAU, BUREAUTIQUE},
    {u"KXFEN_Btn_Ascenseur", BUREAU, ASCENSEURS},
    {u"KXFEN_Btn_Disposition", PARTOUT, DISPOSITIONS},
    {u"KXFEN_Btn_Disposition_06", PARTOUT, DISPOSITIONS},
    {u"KXFEN_Btn_OngletAssocie", BUREAU, ONGLETS},
    {u"KXFEN_Btn_Potentiometre", BUREAU, POTENTIOMETRES},
    {u"WMCOMMAND_IDC_CHAMP_NOUVEAU_SPLITTER_34097", BUREAU, SEPARATEURS},
    {u"KXFEN_Btn_TableAssocie06", MOBILE, TABLES_MOBILES},
    {u"KXFEN_Btn_Liste06", MOBILE, LISTES_MOBILES},
    {u"WMUPDATEUI_IDC_CHAMP_NOUVEAU_ZONEREPETEE_06_33903", MOBILE, ZONES},
    {u"WMCOMMAND_IDC_CHAMP_NOUVEAU_FORME_06_33450", MOBILE, FORMES},
    {u"KXFEN_Btn_Temps06", MOBILE, TEMPS},
    {u"KXFEN_Btn_OngletAssocie06", MOBILE, ONGLETS},
    {u"WMCOMMAND_IDC_CHAMP_NOUVEAU_SPLITTER_06_34097", MOBILE, SEPARATEURS},
    {u"WMCOMMAND_IDC_CHAMP_NOUVEAU_IFRAMEFEN_06_34292", MOBILE, FENETRESINTERNES},
    {u"KXFEN_Btn_LecteurPDF_06", MOBILE, LECTEURS},
};

// Null without the host's ribbon or when it gives no list. The list must be initialised with its
// inner window before entries are added.
CTReference<IPopupListeRuban> clCreeListe()
{
    auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN);
    CTReference<IPopupListeRuban> clListe = pclRuban ? pclRuban->clCreeListe() : nullptr;
    if (clListe) clListe->InitialiseListe(u"FI_PourPopupListeRuban_KXFEN");
    return clListe;
}

// The entries of a pivot table also tell how its controls are named.
CXYString sSuffixeCroise()
{
    // The underscores go and the rest is put in brackets: a text "_ROW" would give " (ROW)". An
    // empty text adds nothing.
    std::u16string s = sTexteRessource(22605).sGetChaine();
    std::erase(s, u'_');
    return s.empty() ? CXYString() : sChaineFormatee(u" (%s)", s.c_str());
}

void AjouteCommandes(IPopupListeRuban& clListe, std::span<const stENTREE> tabEntrees, unsigned uOu)
{
    for (const stENTREE& st : tabEntrees) {
        // An entry for BUREAU (1) asked for MOBILE (2) gives 1 & 2 = 0 and is skipped. Type 0
        // means no condition, so bTypeCreable is asked only for entries that name a type.
        if (!(st.uOu & uOu) || (st.nType && !bTypeCreable(st.nType))) continue;
        CXYString sLibelle = sTexteRessource(st.nLibelle);
        if (st.nType == TYPE_TABLEOLAP) sLibelle += sSuffixeCroise();
        clListe.AjouteCommande(st.pszImage, sLibelle, st.nCommande,
                               st.nGroupe ? sTexteRessource(st.nGroupe) : CXYString());
    }
}

// ---- Values: the command that creates such a control finds the one that was chosen ----------------------------------

template <UINT COMMANDE>
bool bChoisit(const void*, int nValeur)
{
    // The choice must be stored before the command is posted, because the command reads it when it
    // runs. The command number is a template argument since the callback receives only the value,
    // with no place for the command.
    MemoriseChoixCreation(COMMANDE, nValeur);
    if (const CWnd* pclPrincipale = AfxGetMainWnd()) ::PostMessageW(pclPrincipale->m_hWnd, WM_COMMAND, COMMANDE, 0);
    return true;
}

void AjouteCodesBarres(IPopupListeRuban& clListe)
{
    constexpr int PREMIER_2D = 21, DERNIER_2D = 25;
    constexpr UINT GROUPE_2D = 23600, GROUPE_1D = 23599, COMMANDE = 34043;
    clListe.FixeTailleElement(120, 48);
    clListe.FixeNbColonnes(3);
    clListe.FixeRappelChoix(&bChoisit<COMMANDE>);
    for (const stCHOIXPROPRIETE& st : pListeChoixPropriete(TYPE_CODEBARRE, PROP_ATTTYPECODEBARRE)) {
        // Values 21 to 25, both ends included, go under the 2D heading with the qrcode picture; 20
        // or 26 would go under the 1D one.
        const bool b2D = st.nValeur >= PREMIER_2D && st.nValeur <= DERNIER_2D;
        clListe.AjouteValeur(b2D ? u"qrcode" : u"barcode", st.sLibelle.c_str(), st.nValeur,
                             sTexteRessource(b2D ? GROUPE_2D : GROUPE_1D));
    }
}

void AjouteGraphes(IPopupListeRuban& clListe, bool bMobile)
{
    constexpr int FONCTION_GRAPHES = 12, TAILLE = 65;
    constexpr UINT COMMANDE = 34387;
    clListe.FixeTailleElement(TAILLE, TAILLE);
    // With cells of 65, six columns take 390 across and four take 260.
    clListe.FixeNbColonnes(bMobile ? 4 : 6);
    clListe.PrepareValeurs();
    clListe.FixeRappelChoix(&bChoisit<COMMANDE>);
    const auto* pclVue = dynamic_cast<CVueFenetre*>(pGetVueActive());
    CDocFenetre* pclDoc = pclVue ? pclVue->pGetDocFenetre() : nullptr;
    CObjetFenetre* pclObjet = pclDoc ? pclDoc->pGetObjetFenetre() : nullptr;
    // Null without a window in front or without its object. No filter then applies, and the charts
    // listed for this side are all offered.
    const CTReference<IFilterFoncEd> clFiltre = pclObjet ? pclDoc->pGetFiltre() : nullptr;
    for (const stTYPEGRAPHELISTE* pst : tabGetTypesGraphe(bMobile)) {
        // With a filter, a chart stays only if the verdict for its type is exactly DISPO_OUI; any
        // other verdict leaves it out.
        if (clFiltre &&
            stFiltreValeurFoncPourElement(*clFiltre, FONCTION_GRAPHES, CAny(pst->nType), pclObjet, nullptr).dwVerdict !=
                DISPO_OUI)
            continue;
        clListe.AjouteValeur(pst->pszImage, sTexteRessource(pst->nDescription), pst->nType,
                             sTexteRessource(pst->nGroupe));
    }
}
} // namespace

CXYString sNomCourtBouton(const CXYString& sBouton)
{
    // Cuts after the last dot: "A.B.KXFEN_Btn_Temps" gives "KXFEN_Btn_Temps". A name without a dot
    // comes back whole.
    const char16_t* pszPoint = wcsrchr(sBouton.sGetChaine(), u'.');
    return pszPoint ? CXYString(pszPoint + 1) : sBouton;
}

// Null means either that the button has no gallery or that the host gave no list.
// pOuvrePopupBouton then goes on to its other popups, and MajBoutonsGalerie disables the button.
CTReference<IPopupListeRuban> clCreeGalerie(int nGalerie, const CXYString& sBouton)
{
    const CXYString sNom = sNomCourtBouton(sBouton);
    const bool bMobile = nGalerie == GALERIE_MOBILE;
    const unsigned uOu = bMobile ? MOBILE : BUREAU;
    // Compares with the one name that belongs to the side asked for, so a desktop button isn't
    // recognised on the mobile side.
    const auto bParmi = [&](const char16_t* pszBureau, const char16_t* pszMobile) {
        return bMemeNom(sNom, bMobile ? pszMobile : pszBureau);
    };
    const auto* pst =
        std::ranges::find_if(GALERIES, [&](const auto& st) { return (st.uOu & uOu) && bMemeNom(sNom, st.pszBouton); });
    // Bar codes and charts stay out of GALERIES because their entries are computed values, not
    // fixed commands.
    const bool bCodes =
        bParmi(u"WMCOMMAND_IDC_CHAMP_NOUVEAU_CODEBARRE_34043", u"WMCOMMAND_IDC_CHAMP_NOUVEAU_CODEBARRE_06_34043");
    const bool bGraphes =
        bParmi(u"WMCOMMAND_IDC_CHAMP_NOUVEAU_GRAPHE_34387", u"WMCOMMAND_IDC_CHAMP_NOUVEAU_GRAPHE_06_34387");
    // Decided before a list is asked for, so an unknown button costs the host nothing. It also
    // ensures that pst points to a real gallery when the last branch below uses it.
    if (pst == std::end(GALERIES) && !bCodes && !bGraphes) return nullptr;
    CTReference<IPopupListeRuban> clListe = clCreeListe();
    if (!clListe) return nullptr;
    if (bCodes)
        AjouteCodesBarres(*clListe);
    else if (bGraphes)
        AjouteGraphes(*clListe, bMobile);
    else
        AjouteCommandes(*clListe, pst->tabEntrees, uOu);
    return clListe;
}
