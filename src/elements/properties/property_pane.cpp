#include "elements/properties/property_pane.h"

#include "base/files/data_table.h"
#include "base/text/dates_and_colours.h"
#include "base/text/local_dates.h"
#include "base/text/text_coding.h"
#include "binding/model/hierarchical_files.h"
#include "elements/base/control_element.h"
#include "elements/containers/charts/chart_types.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/check_box_element.h"
#include "elements/controls/input/combo_box_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/row_sorting.h"
#include "elements/looks/looks_images.h"
#include "elements/looks/shared_colours.h"
#include "elements/names/name_scope.h"
#include "elements/properties/mask_catalogue.h"
#include "elements/properties/property_converters.h"
#include "elements/window/menu_option_elements.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/language_properties.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/shapes.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <limits>
#include <map>
#include <ranges>
#include <set>

CXYString sTexteBrut(const CXYString& sTexte)
{
    const auto* pcl = dynamic_cast<const ITextesDessines*>(g_pclPasserelle);
    return pcl ? pcl->sGetTexteBrut(sTexte) : sTexte;
}

bool bSansPlaceLibelle(int nType)
{
    constexpr int TYPES[] = {TYPE_FENETRE,      TYPE_BASCULE,         TYPE_RANGESLIDER,   TYPE_ASCENSEUR,
                             TYPE_SPIN,         TYPE_SPLITTER,        TYPE_SUPERCHAMP,    TYPE_MODELECHAMPS,
                             TYPE_LAYOUT,       TYPE_ONGLET,          TYPE_BOITEAOUTILS,  TYPE_RUBAN,
                             TYPE_TIROIR,       TYPE_PANNEAUDOCKABLE, TYPE_BARREOUTIL,    TYPE_CONTENEURNATIF,
                             TYPE_OLE,          TYPE_ACTIVEX,         TYPE_PUBLICITE,     TYPE_DOCUMENTTEXTE,
                             TYPE_EDITEURIMAGE, TYPE_LECTEURPDF,      TYPE_LIENGRAPHIQUE, TYPE_POSTIT};
    return std::ranges::count(TYPES, nType) != 0;
}

namespace {
constexpr UINT CATEGORIE_GENERAL = 2601, TEXTE_DATECREATION = 2602, CATEGORIE_PROPRIETE = 2605,
               CATEGORIE_LECTURE = 4234;
constexpr int VERSION_NOMBRES = 2, VERSION_TEXTES = 3, VERSION_COULEURSTYLE = 4;

stTITREPANNEAU stTitres(const stPROPCONNUE& stProp)
{
    const auto n = [](int nId) { return static_cast<UINT>(nId); };
    return {n(stProp.nIdCategorie ? stProp.nIdCategorie : static_cast<int>(CATEGORIE_GENERAL)), n(stProp.nIdLibelle),
            n(stProp.nIdDescription)};
}

CXYString sTexte(const CAny& clValeur) { return clValeur.bEstNul() ? CXYString() : clValeur.sVersTexte(); }

constexpr int PARDEFAUT = std::numeric_limits<int>::min(); // the pane shows it as such

bool bLibelleOption(int nType, int nId) { return nType == TYPE_OPTIONMENU && nId == PROP_LIBELLE; }

// What people read of a text: the shortcut of an option has rows of its own in the description, as has the form of a
// rich text.
CXYString sTexteLu(int nType, int nId, const CXYString& s)
{
    return bLibelleOption(nType, nId) ? DecoupeLibelleOption(s).first : sTexteBrut(s);
}

bool bOptionsParBit(const stPROPCONNUE& st) { return st.eGenre == CONTROLE_BITS && !st.tabChoix.empty(); }

bool bEntiere(const stPROPLANGAGE* pst) { return pst && pst->bEntier; }

// A value to show. Without one, because several elements have different ones, it is empty.
struct stVALEURPANE
{
    CAny clValeur;
    bool bCommune = true;
};

// The buttons or menus that a property can name, after none. Empty for other properties.
CProprieteModifieur::CListeNoms tabNomsOfferts(const CProprieteModifieur& clModifieur, int nGenre)
{
    if (nGenre != PANE_BOUTONS && nGenre != PANE_MENUS) return {};
    CProprieteModifieur::CListeNoms tab =
        nGenre == PANE_BOUTONS ? clModifieur.tabGetBoutons() : clModifieur.tabGetMenus();
    tab.insert(tab.begin(), CXYString());
    return tab;
}

std::vector<const stTYPEGRAPHEDESC*> tabTypesGraphe(const CEBaseCommun& clElement)
{
    const bool bMobile = static_cast<const CEBase&>(clElement).bPlateformeMobile();
    std::vector<const stTYPEGRAPHEDESC*> tab;
    for (const stTYPEGRAPHEDESC& st : tabGetDescTypesGraphe())
        if (!bMobile || st.bSimplifie) tab.push_back(&st);
    return tab;
}

// Masks that are stored as a number or a code word have names; others are read as they are.
CListeMasques tabMasquesNommes(const CEBaseCommun& clElement)
{
    CListeMasques tab = tabGetMasques(clElement.nLitProp(PROP_TYPESAISIE), clElement.nLitProp(PROP_ATTEURO) > 0);
    std::erase_if(tab, [](const stValeurRetour& st) {
        const bool bMot = st.sMasque.find(u"Mask") != st.sMasque.npos || st.sMasque.ends_with(u"DiskSize");
        return st.sMasque.starts_with(MARQUE_MASQUE) && !bMot;
    });
    return tab;
}

bool bMasqueNomme(int nId) { return nId == PROP_MASQUESAISIE || nId == PROP_MASQUEAFFICHAGE; }

CAny clNomMasque(const CEBaseCommun& clElement, const CAny& clMasque)
{
    CAny clCode;
    ConvertitCodeOuTexte(clMasque, clCode, false, clElement.nGetTypeElement());
    const CListeMasques tab = tabMasquesNommes(clElement);
    const auto it = std::ranges::find(tab, clCode.sVersTexte().sGetChaine(), &stValeurRetour::sMasque);
    return it == tab.end() ? clMasque : CAny(it->sLibelle.c_str());
}

CAny clMasqueNomme(const CEBaseCommun& clElement, const CAny& clNom)
{
    const CListeMasques tab = tabMasquesNommes(clElement);
    const auto it = std::ranges::find(tab, clNom.sVersTexte().sGetChaine(), &stValeurRetour::sLibelle);
    CAny clMasque = clNom;
    if (it != tab.end()) ConvertitCodeOuTexte(CAny(it->sMasque.c_str()), clMasque, true, clElement.nGetTypeElement());
    return clMasque;
}

// Tables place their columns and breaks, menus their options, and a phone's window its bar; a window follows nothing.
bool bSansPlace(int nType, int nId)
{
    switch (nId) {
    case PROP_XINITIAL:
    case PROP_YINITIAL:
    case PROP_HAUTEURINITIALE:
    case PROP_HAUTEURMIN:
    case PROP_HAUTEURMAX:
        return nType != TYPE_FENETRE;
    case PROP_LARGEURINITIALE:
    case PROP_LARGEURMIN:
    case PROP_LARGEURMAX:
        return nType == TYPE_OPTIONMENU || nType == TYPE_RUPTURE || nType == TYPE_ACTIONBAR;
    case PROP_ATTLETTREAPPEL:
    case PROP_TAUXPARALLAXEY:
        return nType == TYPE_COLONNE;
    case PROP_AUTOEXTENSION:
    case PROP_TAUXANCRAGEDROITE:
    case PROP_TAUXANCRAGELARGEUR:
    case PROP_TAUXANCRAGEBAS:
    case PROP_TAUXANCRAGEHAUTEUR:
    case PROP_ZORDER:
        return true;
    default:
        return false;
    }
}

// Controls without any text, and among them those that cover their background.
bool bSansCouleur(int nType, int nId)
{
    constexpr int SANS_FOND[] = {TYPE_OLE,           TYPE_ACTIVEX,      TYPE_ASCENSEUR, TYPE_PUBLICITE,
                                 TYPE_DOCUMENTTEXTE, TYPE_EDITEURIMAGE, TYPE_LECTEURPDF};
    constexpr int SANS_TEXTE[] = {TYPE_FENETRE, TYPE_SPIN,       TYPE_SPLITTER,   TYPE_TIROIR,
                                  TYPE_LAYOUT,  TYPE_SUPERCHAMP, TYPE_RANGESLIDER};
    constexpr int COUVERTS[] = {TYPE_LIENGRAPHIQUE, TYPE_CARTE, TYPE_HTML};
    if (nId == PROP_COULEURFOND) return std::ranges::count(COUVERTS, nType) || std::ranges::count(SANS_FOND, nType);
    return nId == PROP_COULEUR && (std::ranges::count(SANS_TEXTE, nType) || std::ranges::count(SANS_FOND, nType));
}

// What a column offers for cells of another kind.
bool bPourAutresCellules(const CEBase& clContenu, int nId)
{
    constexpr std::pair<int, int> POUR_UN_TYPE[] = {{PROP_CONTENUINITIAL, TYPE_COMBO},
                                                    {PROP_ATTBOUTONCOMBO, TYPE_COMBO},
                                                    {PROP_MASQUETITREDATE, TYPE_GANTT},
                                                    {PROP_ATTRETOURLIGNEAUTO, TYPE_SAISIE}};
    constexpr int DES_SAISIES[] = {PROP_MASQUESAISIE, PROP_TYPESAISIE,     PROP_TAILLE,          PROP_MULTILIGNE,
                                   PROP_RICHEDIT,     PROP_FORMATMEMORISE, PROP_MASQUEAFFICHAGE, PROP_RETRAITGAUCHE};
    constexpr int SANS_COULEUR[] = {TYPE_INTERRUPTEUR, TYPE_IMAGE, TYPE_JAUGE, TYPE_NOTATION, TYPE_GANTT}; // of a text
    if (nId == PROP_COULEUR) return std::ranges::count(SANS_COULEUR, clContenu.nGetTypeElement());
    const auto* pst = std::ranges::find(POUR_UN_TYPE, nId, &std::pair<int, int>::first);
    return pst != std::end(POUR_UN_TYPE) ? pst->second != clContenu.nGetTypeElement()
                                         : std::ranges::count(DES_SAISIES, nId) && !clContenu.bProprieteExiste(nId);
}

bool bOptionsSansTexte(const CEChampInterrupteur& clElement)
{
    const CEBase* pcl = nullptr;
    for (int i = 0; (pcl = clElement.pGetOption(i)); i++)
        if (!pcl->sLitProp(PROP_LIBELLE).bEstVideOuBlanc()) return false;
    return true;
}

std::map<int, PFNOPTIONUTILE>& tabOptionsUtiles()
{
    static std::map<int, PFNOPTIONUTILE> s_tab;
    return s_tab;
}

} // namespace

// Tree tables have their columns side by side, each column has the picture of its title and its table their angle, and
// a chart's looks place its title. Settings of an input area that a combo lacks, euros of another type of input, days
// of a time line, which has seconds.
bool bSansEffet(const CEBaseCommun& clElement, int nId)
{
    constexpr int DES_JOURS[] = {PROP_ATTDIMANCHEPREMIER, PROP_ATTHEUREMINVISIBLE,    PROP_ATTHEUREMAXVISIBLE,
                                 PROP_HEUREOUVRABLEDEBUT, PROP_HEUREOUVRABLEFIN,      PROP_MASQUETITREDATE,
                                 PROP_MASQUEAFFICHAGE,    PROP_ATTMASQUENUMEROSEMAINE};
    constexpr int DU_TITRE[] = {PROP_LIBELLE, PROP_VISIBLEINITIAL, PROP_ETATINITIAL};
    constexpr std::pair<int, int> TOUJOURS[] = {{TYPE_TABLEHIERARCHIQUE, PROP_VERTICAL},
                                                {TYPE_TABLE, PROP_IMAGETITRE},
                                                {TYPE_COLONNE, PROP_ANGLETITRE},
                                                {TYPE_GRAPHE, PROP_CADRAGEH}};
    if (std::ranges::count(TOUJOURS, std::pair{clElement.nGetTypeElement(), nId})) return true;
    const auto it = tabOptionsUtiles().find(clElement.nGetTypeElement());
    if (it != tabOptionsUtiles().end() && !it->second(clElement, nId)) return true;
    if (bSansCouleur(clElement.nGetTypeElement(), nId)) return true;
    if (nId == PROP_LIBELLE && bSansPlaceLibelle(clElement.nGetTypeElement())) {
        const bool bBascule = clElement.nGetTypeElement() == TYPE_BASCULE; // shows one that it brought along
        return !bBascule || !dynamic_cast<const CEChamp&>(clElement).pGetObjetLibelle()->bAffiche();
    }
    switch (clElement.nGetTypeElement()) {
    case TYPE_COMBO:
    case TYPE_COMBOTABLE:
        if (nId == PROP_RUBRIQUEAFFICHEEIMAGE) return !clElement.nLitProp(PROP_ATTCOMBOLISTEIMAGE);
        return nId == PROP_ATTLARGEURDEROULE ? !clElement.nLitProp(PROP_ATTLARGDEROULEPERSO)
                                             : bReglageSaisieCombo(nId) && !clElement.nLitProp(PROP_ATTAVECSAISIE);
    case TYPE_FENETRE: // a template is chosen with its looks
        return nId == PROP_ATTGABARIT || bSansPlace(TYPE_FENETRE, nId);
    case TYPE_COLONNE: {
        const CEBase& clContenu = dynamic_cast<const CEColonneDeTable&>(clElement).clGetContenu();
        return bSansPlace(TYPE_COLONNE, nId) || bPourAutresCellules(clContenu, nId) || bSansEffet(clContenu, nId);
    }
    case TYPE_OPTIONMENU:
        return bSansPlace(TYPE_OPTIONMENU, nId);
    case TYPE_ACTIONBAR: // as long as its window has one, it shows the title of that
        return std::ranges::count(DU_TITRE, nId) || bSansPlace(TYPE_ACTIONBAR, nId);
    case TYPE_RUPTURE:
        return nId != dynamic_cast<const CERuptureZone&>(clElement).nGetProprieteEtendue() &&
               bSansPlace(TYPE_RUPTURE, nId);
    case TYPE_ZONEREPETEE: // the title has it; the controls in the rows have their own
        return nId == PROP_COULEUR && !dynamic_cast<const CEChamp&>(clElement).pGetObjetLibelle()->bAffiche();
    case TYPE_INTERRUPTEUR: // the options have the colour, where they have words
        return nId == PROP_COULEUR && bOptionsSansTexte(dynamic_cast<const CEChampInterrupteur&>(clElement));
    case TYPE_BOUTON: // the picture takes the place of the ground
        return nId == PROP_COULEURFOND && !clElement.sLitProp(PROP_IMAGEFOND).bEstVide();
    case TYPE_FORME:
        return (nId == PROP_COULEURFOND || nId == PROP_IMAGEFOND) &&
               bSansInterieur(clElement.nLitProp(PROP_ATTTYPEFORME));
    case TYPE_ZONEMULTILIGNE:
        return nId == PROP_HAUTEURINITIALE; // the height of the lines
    case TYPE_SAISIE:
        return nId == PROP_ATTEURO && clElement.nLitProp(PROP_TYPESAISIE) != SAISIE_MONETAIREEURO;
    case TYPE_TIMELINE:
        return std::ranges::count(DES_JOURS, nId);
    case TYPE_GRAPHE:
        return bSansEffetGraphe(clElement.nLitProp(PROP_ATTTYPEGRAPHE), nId);
    default:
        return false;
    }
}

namespace {
class CListePane
{
public:
    CListePane(const CProprieteModifieur& clModifieur, IPanneauProprietes& clPanneau, const CEBaseCommun& clElement)
        : m_clModifieur(clModifieur),
          m_clPanneau(clPanneau),
          m_clElement(clElement),
          m_nType(clElement.nGetTypeElement())
    {
    }

    // Whether the pane has a row for it. The values of others needn't be read.
    bool bMontre(int nId) const
    {
        const stPROPLANGAGE* pstLangage = pEntreeTableProprietes(nId);
        if (pstLangage && pstLangage->bMasquee) return false;
        if (const stPROPCONNUE* pst = pGetProprieteConnue(nId)) {
            const int nGenre = nGenreSaisie(*pst);
            return nGenre != PANE_AUCUN && nGenre >= SAISIEPANNEAU_PROCEDURE;
        }
        return pstLangage && !pstLangage->bFigee &&
               nIdProprieteEditeur(nId) == nId; // else its value at the start is listed already
    }

    void Ajoute(int nId, stVALEURPANE stValeur, bool bIgnoree)
    {
        if (!bMontre(nId)) return;
        if (bIgnoree && nId == PROP_ATTEURO) stValeur.clValeur.AffecteBooleen(false); // kept for the type that has it
        if (const CXYString s = sTexte(stValeur.clValeur), sLu = sTexteLu(m_nType, nId, s); sLu != s)
            stValeur.clValeur = CAny(sLu);
        const stPROPLANGAGE* pstLangage = pEntreeTableProprietes(nId);
        const stPROPCONNUE* pst = pGetProprieteConnue(nId);
        if (!pst) return AjouteItemPane(nullptr, pstLangage, stValeur);
        if (nId == PROP_ATTINDICE && !(stValeur.bCommune && stValeur.clValeur.nVersEntier())) return; // in no array
        const int nGenre = nGenreSaisie(*pst);
        if (bIgnoree || !m_clModifieur.bModifiable() || (pstLangage && pstLangage->bFigee))
            return AjouteItemPaneLecture(pst, pstLangage, stValeur);
        if (nGenre == PANE_BOUTONS || nGenre == PANE_MENUS)
            return AjouteNoms(*pst, tabNomsOfferts(m_clModifieur, nGenre), stValeur);
        if (nGenre == SAISIEPANNEAU_COULEUR || nGenre == SAISIEPANNEAU_COULEURSTYLE)
            return AjouteItemPaneNombre(*pst, nGenre, stValeur);
        if (nId == PROP_ATTTYPEGRAPHE) return AjouteTypesGraphe(*pst, stValeur);
        if (nGenre >= 0) return AjouteChoix(*pst, stValeur);
        if (nGenre == SAISIEPANNEAU_FICHIER || nGenre <= SAISIEPANNEAU_IMAGE)
            return AjouteItemPaneSpecial(*pst, nGenre, stValeur);
        AjouteItemPane(pst, pstLangage, stValeur);
    }

private:
    int nGenreSaisie(const stPROPCONNUE& stProp) const
    {
        return bNommeImage(m_nType, stProp.nId) ? int{SAISIEPANNEAU_IMAGE} : nGenrePane(stProp, m_nType);
    }

    CAny clPane(const stPROPCONNUE& stProp, const stVALEURPANE& st) const
    {
        if (st.bCommune && bOptionsParBit(stProp)) return CAny(sNomsDesBits(stProp, st.clValeur.nVersEntier()).c_str());
        CAny cl;
        return st.bCommune && bConvertitVersPane(m_nType, stProp, st.clValeur, cl) ? cl : st.clValeur;
    }

    void AjouteItemPane(const stPROPCONNUE* pst, const stPROPLANGAGE* pstLangage, const stVALEURPANE& st)
    {
        if (!m_clModifieur.bModifiable()) return AjouteItemPaneLecture(pst, pstLangage, st);
        if (pst && bMasqueNomme(pst->nId) && st.bCommune)
            return m_clPanneau.AjouteTexte(stTitres(*pst), sTexte(clNomMasque(m_clElement, st.clValeur)));
        if (pst && pst->pfnConvertit == ConvertitTexteMultiligne)
            return AjouteItemPaneSpecial(*pst, SAISIEPANNEAU_LIGNES, st);
        if (pst && pst->pfnConvertitPane) return m_clPanneau.AjouteTexte(stTitres(*pst), sTexte(clPane(*pst, st)));
        if (bEntiere(pstLangage) && st.bCommune) {
            const int nValeur = st.clValeur.nVersEntier();
            return pst ? m_clPanneau.AjouteEntier(stTitres(*pst), nValeur)
                       : m_clPanneau.AjouteEntierNomme(CATEGORIE_PROPRIETE, pstLangage->sNom.c_str(), nValeur);
        }
        pst ? m_clPanneau.AjouteTexte(stTitres(*pst), sTexte(st.clValeur))
            : m_clPanneau.AjouteTexteNomme(CATEGORIE_PROPRIETE, pstLangage->sNom.c_str(), sTexte(st.clValeur));
    }

    void AjouteItemPaneLecture(const stPROPCONNUE* pst, const stPROPLANGAGE* pstLangage, const stVALEURPANE& st)
    {
        const bool bNombre = bEntiere(pstLangage) && st.bCommune;
        if (pst) {
            // A choice reads better by its name than by its number.
            const std::span<const stCHOIXPROPRIETE> tabChoix = pListeChoixPropriete(m_nType, pst->nId);
            const auto it = std::ranges::find(tabChoix, st.clValeur.nVersEntier(), &stCHOIXPROPRIETE::nValeur);
            if (it != tabChoix.end() && st.bCommune)
                return m_clPanneau.AjouteTexteLecture(stTitres(*pst), it->sLibelle.c_str());
            const int nGenre = nGenrePane(*pst, m_nType);
            if ((nGenre == SAISIEPANNEAU_COULEUR || nGenre == SAISIEPANNEAU_COULEURSTYLE) && st.bCommune) {
                const COLORREF cl = st.clValeur.nVersEntierNonSigne();
                return cl <= RGB(255, 255, 255)
                           ? m_clPanneau.AjouteTexteLecture(stTitres(*pst), sCouleurEnHexa(cl).c_str())
                           : m_clPanneau.AjouteEntierLecture(stTitres(*pst), PARDEFAUT);
            }
            return bNombre && !pst->pfnConvertitPane
                       ? m_clPanneau.AjouteEntierLecture(stTitres(*pst), st.clValeur.nVersEntier())
                       : m_clPanneau.AjouteTexteLecture(stTitres(*pst), sTexte(clPane(*pst, st)));
        }
        if (!m_clModifieur.bModifiable()) return;
        bNombre ? m_clPanneau.AjouteEntierNomme(CATEGORIE_LECTURE, pstLangage->sNom.c_str(), st.clValeur.nVersEntier())
                : m_clPanneau.AjouteTexteNomme(CATEGORIE_LECTURE, pstLangage->sNom.c_str(), sTexte(st.clValeur));
    }

    void AjouteItemPaneSpecial(const stPROPCONNUE& stProp, int nGenre, const stVALEURPANE& st)
    {
        const bool bConnu = m_clPanneau.nGetVersion() >= VERSION_TEXTES;
        m_clPanneau.AjouteTexteSpecial(stTitres(stProp), sTexte(clPane(stProp, st)),
                                       bConnu ? nGenre : SAISIEPANNEAU_FICHIER);
    }

    void AjouteItemPaneNombre(const stPROPCONNUE& stProp, int nGenre, const stVALEURPANE& st)
    {
        const int nVersion = m_clPanneau.nGetVersion();
        if (nVersion < VERSION_NOMBRES) return;
        if (nVersion < VERSION_COULEURSTYLE) nGenre = SAISIEPANNEAU_COULEUR;
        const auto nCouleur = static_cast<int>(st.clValeur.nVersEntierNonSigne());
        if (st.bCommune) return m_clPanneau.AjouteNombre(stTitres(stProp), nCouleur, nGenre);
        m_clPanneau.AjouteTexteSpecial(stTitres(stProp), CXYString(), nGenre); // else it would be black
    }

    void AjouteChoix(const stPROPCONNUE& stProp, const stVALEURPANE& st)
    {
        std::vector<CXYString> tab;
        for (const stCHOIXPROPRIETE& stChoix : pListeChoixPropriete(m_nType, stProp.nId))
            tab.emplace_back(stChoix.sLibelle.c_str());
        m_clPanneau.AjouteChoix(stTitres(stProp), tab, st.bCommune ? clPane(stProp, st).nVersEntier() : -1);
    }

    void AjouteTypesGraphe(const stPROPCONNUE& stProp, const stVALEURPANE& st)
    {
        const std::vector<const stTYPEGRAPHEDESC*> tabTypes = tabTypesGraphe(m_clElement);
        std::vector<CXYString> tab;
        for (const stTYPEGRAPHEDESC* pst : tabTypes) tab.push_back(sTexteRessource(pst->nIdLibelle));
        const auto it = std::ranges::find(tabTypes, int{stGetGenreGraphe(st.clValeur.nVersEntier()).eGroupe},
                                          &stTYPEGRAPHEDESC::nGroupe);
        const bool bConnu = st.bCommune && it != tabTypes.end();
        m_clPanneau.AjouteChoix(stTitres(stProp), tab, bConnu ? static_cast<int>(it - tabTypes.begin()) : -1);
    }

    void AjouteNoms(const stPROPCONNUE& stProp, CProprieteModifieur::CListeNoms tabNoms, const stVALEURPANE& st)
    {
        const auto it = std::ranges::find(tabNoms, sTexte(st.clValeur));
        const int nRang = st.bCommune && it != tabNoms.end() ? static_cast<int>(it - tabNoms.begin()) : -1;
        tabNoms.front() = sTexteRessource(TEXTE_AUCUNEVALEUR);
        m_clPanneau.AjouteChoix(stTitres(stProp), tabNoms, nRang);
    }

    const CProprieteModifieur& m_clModifieur;
    IPanneauProprietes& m_clPanneau;
    const CEBaseCommun& m_clElement; // the first of them
    const int m_nType;
};

// By category and order, as the table of known properties has them; what only the language knows comes last.
std::vector<int> tabEnOrdre(std::vector<int> tabIds)
{
    const auto Cle = [](int nId) {
        const stPROPCONNUE* pst = pGetProprieteConnue(nId);
        return pst ? std::tuple(0, pst->nIdCategorie, pst->nOrdre) : std::tuple(1, 0, 0);
    };
    std::ranges::stable_sort(tabIds, {}, Cle);
    return tabIds;
}

// A tree is read by the names of its files. Colours are told whether they were chosen here or among the looks. Those of
// a shape are of its line and inside.
bool bLitPourPane(const CEBaseCommun& clElement, int nId, int nLangue, CAny& clValeur)
{
    if (!clElement.LitPropAgencement(nId, nLangue, clValeur)) return false;
    if (nId == PROP_FICHIERPARCOURU && bParcourtNiveaux(clElement.nGetTypeElement()))
        clValeur = CAny(sNomsFichiers(clValeur.sVersTexte()));
    const bool bCouleur = nId == PROP_COULEUR || nId == PROP_COULEURFOND;
    if (bCouleur && clElement.nGetTypeElement() == TYPE_FORME && !bEstCouleurRGB(clValeur.nVersEntierNonSigne())) {
        COLORREF clTrait, clTrait2, clFond;
        CTReference<ILibelle>::Adopte(static_cast<const CEBase&>(clElement).pGetObjetChamp()->pGetCadreLibelle())
            ->GetCouleurs(clTrait, clTrait2, clFond);
        clValeur.AffecteEntierNonSigne(nId == PROP_COULEUR ? clTrait : clFond);
    }
    if (const COLORREF cl = bCouleur ? nResoutCouleur(clValeur.nVersEntierNonSigne()) : 0;
        clElement.bEstChamp() && !bEstCouleurRGB(cl) && clValeur.nVersEntierNonSigne() != COULEUR_TRANSPARENT)
        if (const auto stEntiere = stGetCouleurEntiere(static_cast<const CEBase&>(clElement), nId))
            clValeur = stEntiere->clValeur;
    return true;
}

void AjouteDateCreation(const CEBaseCommun& clElement, IPanneauProprietes& clPanneau)
{
    clPanneau.AjouteTexteLecture({CATEGORIE_GENERAL, TEXTE_DATECREATION, TEXTE_DATECREATION},
                                 sDateEtHeureLocales(clElement.nGetDateCreation(), false));
}

// The ready-made control that it was made from.
void AjouteChampMetier(const CEBaseCommun& clElement, IPanneauProprietes& clPanneau)
{
    constexpr UINT TEXTE_CHAMPMETIER = 44259, AIDE_CHAMPMETIER = 44260;
    const CXYString sLien = static_cast<const CEBase&>(clElement).clGetLienExterne().sGetDescriptionLien();
    if (!sLien.bEstVide())
        clPanneau.AjouteTexteLecture({CATEGORIE_GENERAL, TEXTE_CHAMPMETIER, AIDE_CHAMPMETIER}, sLien);
}

void Prepare(CProprieteModifieur& clModifieur, const CEBaseCommun& clElement, bool bLecture)
{
    clModifieur.FixeModifiable(!bLecture);
    clModifieur.FixePlateformeMobile(static_cast<const CEBase&>(clElement).bPlateformeMobile());
}
} // namespace

bool bDeclareOptionsUtiles(int nType, PFNOPTIONUTILE pfn) { return tabOptionsUtiles().emplace(nType, pfn).second; }

bool bNommeImage(int nType, int nPropriete)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nPropriete);
    return (pst && eGetGenreControle(*pst, nType) == CONTROLE_LISTEMLHOTE) || stGetPlaceImage(nType, nPropriete);
}

void ListeProprietesPane(const CProprieteModifieur& clModifieur, const CEBaseCommun& clElement,
                         IPanneauProprietes& clPanneau)
{
    CListePane clListe(clModifieur, clPanneau, clElement);
    for (const int nId : tabEnOrdre(tabGetProprietesLues(clElement))) {
        stVALEURPANE st;
        if (bLitPourPane(clElement, nId, clModifieur.nGetLangue(), st.clValeur))
            clListe.Ajoute(nId, st, bSansEffet(clElement, nId));
    }
}

void RemplitInfoProprietes(const CEBaseCommun& clElement, IPanneauProprietes& clPanneau, int nLangue, bool bLecture)
{
    CProprieteModifieur clModifieur(nLangue);
    AjouteDateCreation(clElement, clPanneau);
    AjouteChampMetier(clElement, clPanneau);
    Prepare(clModifieur, clElement, bLecture);
    ListeProprietesPane(clModifieur, clElement, clPanneau);
}

void RemplitInfoProprietes(std::span<CEBaseCommun* const> tabElements, IPanneauProprietes& clPanneau, int nLangue,
                           bool bLecture)
{
    if (tabElements.empty()) return;
    const CEBaseCommun& clPremier = *tabElements.front();
    if (tabElements.size() == 1) return RemplitInfoProprietes(clPremier, clPanneau, nLangue, bLecture);
    CProprieteModifieur clModifieur(nLangue);
    Prepare(clModifieur, clPremier, bLecture);
    struct stCANDIDATE
    {
        int nId;
        stVALEURPANE st;
        bool bToutes = true;  // the elements have it,
        bool bIgnoree = true; // and ignore it
    };
    std::vector<stCANDIDATE> tabCandidates;
    CListePane clListe(clModifieur, clPanneau, clPremier);
    for (const int nId : tabEnOrdre(tabGetProprietesLues(clPremier))) {
        const stPROPLANGAGE* pstLangage = pEntreeTableProprietes(nId);
        if (nId == PROP_NOM || (pstLangage && pstLangage->bFigee) || !clListe.bMontre(nId)) continue;
        if (stVALEURPANE st; bLitPourPane(clPremier, nId, nLangue, st.clValeur)) tabCandidates.push_back({nId, st});
    }
    // Reads one element after the other, as all that is read of one lies together.
    std::set<int> tabTypesVus;
    for (const CEBaseCommun* pcl : tabElements) {
        const bool bNouveauType = tabTypesVus.insert(pcl->nGetTypeElement()).second;
        for (stCANDIDATE& cl : tabCandidates) {
            cl.bIgnoree = cl.bIgnoree && bSansEffet(*pcl, cl.nId);
            if (!cl.bToutes || (!cl.st.bCommune && !bNouveauType)) continue;
            CAny clAutre;
            cl.bToutes = cl.st.bCommune ? bLitPourPane(*pcl, cl.nId, nLangue, clAutre)
                                        : pcl->LitPropElement(cl.nId, clAutre); // whether it exists is all that counts
            cl.st.bCommune = cl.st.bCommune && cl.bToutes && bValeursEgales(cl.nId, clAutre, cl.st.clValeur);
        }
    }
    for (stCANDIDATE& cl : tabCandidates) {
        if (!cl.bToutes) continue;
        if (!cl.st.bCommune) cl.st.clValeur = CAny(u"");
        clListe.Ajoute(cl.nId, cl.st, cl.bIgnoree);
    }
}

std::optional<double> dNombre(CAny clValeur)
{
    double d = 0;
    const bool bNombre =
        !clValeur.sVersTexte().bEstVide() && bConvertitEnReel(clValeur) && clValeur.nLitReel(&d) < ANY_ERREUR;
    return bNombre ? std::optional(d) : std::nullopt;
}

std::optional<double> dBornePropriete(const CEBaseCommun& clElement, int nIdPropriete, eBORNE eBorne,
                                      const CLitValeurs& fValeur)
{
    const std::string s = sBornePropriete(nIdPropriete, eBorne, clElement.nGetTypeElement());
    return dBorneStricte(sLarge(s), eBorne, [&](const std::u16string& sNom) -> std::optional<double> {
        if (sNom == u"PARTIES") return clElement.nGetNbEnfants();
        const int nId = nIdProprieteParNomControle(sNom.c_str());
        CAny clValeur;
        if (!clElement.LitPropElement(nId, clValeur)) return {};
        const std::optional<double> d = dNombre(fValeur ? CAny(fValeur(nId)) : clValeur);
        return eBorne == eBORNE::Maxi && d <= 0 ? std::nullopt : d;
    });
}

std::u16string sRefusHeures(int nType, int nIdPropriete, const CLitValeurs& fValeur)
{
    constexpr UINT HEURES_INVERSEES = 92072;
    for (const stPLAGEHEURES& st : {stHeuresVisibles(nType), HEURES_OUVRABLES}) {
        if (nIdPropriete != st.nIdDebut && nIdPropriete != st.nIdFin) continue;
        const auto sHeure = [&](int nId, int nDefaut) {
            const CXYString s = fValeur(nId);
            return s.bEstVide() ? sChaineFormatee(u"%02d0000000", nDefaut) : s;
        };
        const CXYString sDebut = sHeure(st.nIdDebut, st.nDebut), sFin = sHeure(st.nIdFin, st.nFin);
        if (std::u16string_view(sDebut.sGetChaine()) < sFin.sGetChaine()) return {};
        CAny clDebut, clFin;
        ConvertitHeure(CAny(sDebut), clDebut, false, nType);
        ConvertitHeure(CAny(sFin), clFin, false, nType);
        CXYString s;
        bFormateRessourceXY(HEURES_INVERSEES, s, clDebut.sVersTexte().sGetChaine(), clFin.sVersTexte().sGetChaine());
        return s.sGetChaine();
    }
    return {};
}

namespace {
bool bPourStocker(int nType, const stPROPCONNUE& stProp, const CAny& clPane, CAny& clStocke)
{
    const bool bPlace = sBornePropriete(stProp.nId, eBORNE::Mini, nType).starts_with('-'); // 0 is one as any other
    if (bPlace && clPane.sVersTexte().bEstVide()) return false;
    if (!bOptionsParBit(stProp)) return bConvertitPaneVersStocke(nType, stProp, clPane, clStocke);
    const std::optional<int> nBits = nBitsDesNoms(stProp, clPane.sVersTexte().sGetChaine());
    if (nBits) clStocke.AffecteEntier(*nBits);
    return nBits.has_value();
}

// What the user reads who typed what the property doesn't take; else nothing.
std::u16string sRefusTexte(const stPROPCONNUE& stProp, const CEBaseCommun& clElement, const CAny& clStocke,
                           bool bConvertie)
{
    constexpr UINT TOUCHE_INCONNUE = 92050, OPTIONS_INCONNUES = 92051, HEURE_INCONNUE = 92061;
    const bool bHeure = stProp.pfnConvertitPane == ConvertitHeure;
    if (bHeure || stProp.pfnConvertitPane == ConvertitLettreAppel)
        return bConvertie ? std::u16string() : sTexteRessource(bHeure ? HEURE_INCONNUE : TOUCHE_INCONNUE).sGetChaine();
    if (bOptionsParBit(stProp)) {
        CXYString s;
        if (!bConvertie) bFormateRessourceXY(OPTIONS_INCONNUES, s, sNomsDesBits(stProp, -1).c_str());
        return s.sGetChaine();
    }
    if (stProp.nId == PROP_PLAN) return bConvertie ? std::u16string() : stBORNESNOMBRE{0, {}, true, u','}.sRefus();
    const int nType = clElement.nGetTypeElement();
    const bool bSaisie = nType == TYPE_SAISIE || nType == TYPE_COLONNE, // also an input of texts and dates
        bNumerique = !bSaisie || bSaisieNumerique(clElement.nLitProp(PROP_TYPESAISIE));
    const bool bBorne = stProp.nId == PROP_BORNEMIN || stProp.nId == PROP_BORNEMAX,
               bInitiale = stProp.pfnConvertitPane == ConvertitValeurInitiale,
               bBornee = bNumerique && !sBornePropriete(stProp.nId, eBORNE::Maxi, nType).empty();
    const bool bEntier = stProp.pfnConvertitPane == ConvertitEntier || (bBorne && !bSaisie);
    const bool bReel = stProp.pfnConvertitPane == ConvertitReel || stProp.pfnConvertitPane == ConvertitOrigine ||
                       (bInitiale && (!bConvertie || bBornee)) || (bBorne && bNumerique);
    const bool bFacultative = bInitiale || (bBorne && bSaisie);
    if ((!bEntier && !bReel) || (bFacultative && bConvertie && clStocke.sVersTexte().bEstVide())) return {};
    const stBORNESNOMBRE stBornes{dBornePropriete(clElement, stProp.nId, eBORNE::Mini),
                                  dBornePropriete(clElement, stProp.nId, eBORNE::Maxi), bEntier};
    const std::optional<double> dValeur = bConvertie ? dNombre(clStocke) : std::nullopt;
    return dValeur && stBornes.bPrend(*dValeur) ? std::u16string() : stBornes.sRefus(dValeur.value_or(0));
}

// A bound, or the length of what is typed, must leave in what the control begins with.
std::u16string sRefusPourInitiale(const CEBaseCommun& clElement, int nId, const CAny& clValeur)
{
    constexpr UINT HORS_BORNES = 92066;
    const eBORNE eBorne = nId == PROP_BORNEMIN ? eBORNE::Mini : eBORNE::Maxi;
    const std::string sBornes = sBornePropriete(PROP_VALEURINITIALE, eBorne, clElement.nGetTypeElement());
    const std::optional<double> dInitiale = dNombre(clElement.LitPropValeur(PROP_VALEURINITIALE)),
                                dAvant = dBornePropriete(clElement, PROP_VALEURINITIALE, eBorne),
                                dNouvelle = dNombre(clValeur);
    const auto bDehors = [&](std::optional<double> d) {
        return d && dInitiale && (eBorne == eBORNE::Mini ? dInitiale < d : dInitiale > d && d > 0);
    };
    CXYString s;
    if (sBornes.find(eBorne == eBORNE::Mini ? "BORNEMIN_" : "BORNEMAX_") != sBornes.npos && bDehors(dNouvelle) &&
        !bDehors(dAvant))
        bFormateRessourceXY(HORS_BORNES, s, clElement.sLitProp(PROP_VALEURINITIALE).sGetChaine());
    return s.sGetChaine();
}

// In an edit control.
UINT nRefusSaisie(int nId, const CLitValeurs& fValeur)
{
    const auto nLit = [&](int n) { return CAny(fValeur(n)).nVersEntier(); };
    const int nTypeSaisie = nLit(PROP_TYPESAISIE);
    const bool bTextePlat = nTypeSaisie == SAISIE_TEXTE && nLit(PROP_RICHEDIT) <= 0 && nLit(PROP_FORMATHTML) <= 0 &&
                            nLit(PROP_JETONACTIF) <= 0;
    if (bTextePlat && (nId == PROP_TAILLE || nId == PROP_VALEURINITIALE))
        return nRefusLongueur(fValeur(PROP_VALEURINITIALE), nLit(PROP_TAILLE));
    if (nId != PROP_VALEURINITIALE && nId != PROP_BORNEMIN && nId != PROP_BORNEMAX) return 0;
    const CXYString sFormat = fValeur(PROP_FORMATMEMORISE);
    if (const UINT nRefus = nRefusInstant(nTypeSaisie, sFormat, fValeur(nId))) return nRefus;
    return nRefusBornesInstant(nTypeSaisie, sFormat, fValeur(PROP_VALEURINITIALE), fValeur(PROP_BORNEMIN),
                               fValeur(PROP_BORNEMAX));
}

UINT nRefusGroupes(const std::u16string& sGroupes)
{
    for (const auto cl : std::views::split(sGroupes, u','))
        if (const UINT n = nRefusNomElement(std::u16string(cl.begin(), cl.end()).c_str())) return n;
    return 0;
}

} // namespace

std::u16string sPrendLigneInitiale(const CEBaseCommun& clListe, const CLitValeurs& fValeur, CAny& clValeur)
{
    const auto fLit = [&](int nId) { return CAny(fValeur(nId)); };
    const CXYString sLigne = clValeur.sVersTexte();
    if (!bListeDeLignes(clListe.nGetTypeElement()) || fLit(PROP_ATTSOURCEREMPLISSAGE).nVersEntier() > 0 ||
        fLit(PROP_ATTAVECSAISIE).nVersEntier() > 0 || sLigne.bEstVide() || dNombre(CAny(sLigne)))
        return {};
    const int nLigne = nNumeroLigne(fLit, sLigne);
    CXYString sRefus;
    if (nLigne)
        clValeur = CAny(nLigne);
    else
        bFormateRessourceXY(TEXTE_LIGNEINCONNUE, sRefus, sLigne.sGetChaine());
    return sRefus.sGetChaine();
}

UINT nRefusValeur(int nType, int nId, const CLitValeurs& fValeur)
{
    const CXYString sValeur = fValeur(nId);
    if (nId == PROP_NOM) return nRefusNomElement(sValeur);
    if (nId == PROP_GROUPE) return nRefusGroupes(sValeur.sGetChaine());
    if (nType == TYPE_LIBELLE && nId == PROP_MASQUESAISIE && !CAny(fValeur(PROP_TYPESAISIE)).nVersEntier() &&
        std::ranges::any_of(std::u16string_view(sValeur.sGetChaine()), [](char16_t c) { return iswalpha(c) != 0; }))
        return MASQUE_DUNAUTRETYPE; // nobody types there what letters of a mask stand for
    if (nId == PROP_MASQUESAISIE || nId == PROP_MASQUEAFFICHAGE || nId == PROP_FORMATMEMORISE)
        return nRefusMasque(nType == TYPE_CALENDRIER ? SAISIE_DATE : CAny(fValeur(PROP_TYPESAISIE)).nVersEntier(),
                            sValeur.sGetChaine());
    if (nType == TYPE_CALENDRIER && nId == PROP_VALEURINITIALE) return nRefusInstant(SAISIE_DATE, {}, sValeur);
    if (nType == TYPE_SAISIE) return nRefusSaisie(nId, fValeur);
    if (nId == PROP_BORNEMIN || nId == PROP_BORNEMAX)
        return nRefusBornesInstant(SAISIE_NUMERIQUE, {}, {}, fValeur(PROP_BORNEMIN), fValeur(PROP_BORNEMAX));
    return 0;
}

// What was typed, as the property keeps it. False where it is refused, or what the control has.
static bool bStocke(const stPROPCONNUE& stProp, const CEBaseCommun& clElement, const CAny& clAvant, CAny& clValeur,
                    std::u16string& sRefus)
{
    const int nType = clElement.nGetTypeElement();
    CAny clStocke;
    bool bConvertie = false;
    const auto Lit = [&](const CAny& cl) {
        bConvertie = bPourStocker(nType, stProp, cl, clStocke);
        if (nGenrePane(stProp, nType) == PANE_TEXTE) sRefus = sRefusTexte(stProp, clElement, clStocke, bConvertie);
    };
    Lit(clValeur);
    const CAny clNombre(sSansEspaces(clValeur.sVersTexte().sGetChaine()).c_str());
    if (!sRefus.empty() && dNombre(clNombre)) Lit(clNombre);
    if (bConvertie && bValeursEgales(stProp.nId, clAvant, clStocke)) // the present value may be out of bounds
        return sRefus.clear(), false;
    if (!bConvertie || !sRefus.empty()) return false;
    clValeur = clStocke;
    return true;
}

bool bPrendValeurPane(const CProprieteModifieur& clModifieur, IElementPanneau& clItem, const CEBaseCommun& clElement,
                      int& nId, CAny& clValeur, std::u16string& sRefus)
{
    sRefus.clear();
    const stPROPCONNUE* pst = nullptr;
    nId = nIdProprieteElementPane(clItem.nGetIdLibelle(), clItem.sGetNom(), &pst);
    if (nId < 0 || bSansEffet(clElement, nId)) return false; // other selected elements may use it
    const int nType = clElement.nGetTypeElement();
    clValeur = clItem.clGetValeur();
    CAny clAvant;
    if (!bLitPourPane(clElement, nId, clModifieur.nGetLangue(), clAvant)) return false;
    const auto sAvec = [&](int n) { return n == nId ? clValeur.sVersTexte() : clElement.sLitProp(n); };
    if (pst) {
        if (const auto tabNoms = tabNomsOfferts(clModifieur, nGenrePane(*pst, nType)); !tabNoms.empty()) {
            const auto n = static_cast<std::size_t>(clValeur.nVersEntier());
            if (n >= tabNoms.size()) return false;
            clValeur = CAny(tabNoms[n]);
        } else if (nId == PROP_ATTTYPEGRAPHE) {
            const auto tabTypes = tabTypesGraphe(clElement);
            const auto n = static_cast<std::size_t>(clValeur.nVersEntier());
            if (n >= tabTypes.size()) return false;
            clValeur = CAny(tabTypes[n]->nTypeRepresentatif);
        } else if (bMasqueNomme(nId)) {
            clValeur = clMasqueNomme(clElement, clValeur);
        } else {
            if (nId == PROP_VALEURINITIALE) sRefus = sPrendLigneInitiale(clElement, sAvec, clValeur);
            if (!sRefus.empty() || !bStocke(*pst, clElement, clAvant, clValeur, sRefus)) return false;
        }
    }
    if (bEstValeurTexte(clAvant) && bValeursEgales(nId, CAny(sTexteLu(nType, nId, sTexte(clAvant))), clValeur))
        return false;
    if (bLibelleOption(nType, nId)) {
        CXYString sLibelle = clValeur.sVersTexte();
        sLibelle += DecoupeLibelleOption(sTexte(clAvant)).second;
        clValeur = CAny(sLibelle);
    }
    if (bValeursEgales(nId, clAvant, clValeur)) return false;
    const UINT nRefus = nRefusValeur(nType, nId, sAvec);
    if (nRefus)
        sRefus = sTexteRessource(nRefus).sGetChaine();
    else if (nId == PROP_BORNEMIN || nId == PROP_BORNEMAX)
        sRefus = sRefusPourInitiale(clElement, nId, clValeur);
    else
        sRefus = sRefusHeures(nType, nId, sAvec);
    return sRefus.empty();
}
