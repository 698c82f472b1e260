// Values of columns: some are the live column's, the others those of the control that the cells show.
#include "base/text/access_letters.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/anchored_children.h"
#include "elements/containers/charts/gantt_chart_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <map>
#include <mutex>

namespace {
// What a cell shows, and how: a column has these too, but only for a content that hasn't. Sorted.
constexpr int DE_CELLULE[] = {PROP_VALEUR,         PROP_TYPE,           PROP_MASQUESAISIE, PROP_COULEUR,
                              PROP_COULEURFOND,    PROP_VALEURINITIALE, PROP_MULTILIGNE,   PROP_CADRAGEH,
                              PROP_CADRAGEV,       PROP_RICHEDIT,       PROP_TEXTEAFFICHE, PROP_TYPESAISIE,
                              PROP_CONTENUINITIAL, PROP_TRIEE,          PROP_DEPLACABLE,   PROP_MASQUETITREDATE};
// Properties of the content that mean nothing in cells. Sorted.
constexpr int SANS_CELLULE[] = {PROP_ATTOPTIONIMAGE, PROP_ATTTYPELIBELLEGABARIT, PROP_ATTINDICE,
                                PROP_ATTAFFICHEMIRE_ED};
// Settings of the live column, one to one. Sorted.
constexpr int REGLAGES[] = {PROP_ATTAJUSTABLE,    PROP_ATTFIXEAGAUCHE, PROP_ATTBOUTONCOMBO,    PROP_ATTCOLRECHERCHE,
                            PROP_ATTVALEURACTION, PROP_ATTTYPECALCUL,  PROP_ATTRETOURLIGNEAUTO};
// Dropped from the list when the content is a super-control. It is searched with count, so unlike
// the arrays above it needn't be sorted.
constexpr int SANS_SUPERCHAMP[] = {PROP_ETAT, 126, PROP_AFFICHAGEACTIF};

// Decides who is asked first. For these ids it is the content, and the column only when the
// content refuses; for the other ids it is the reverse. The binary search finds nothing reliably
// unless the array stays sorted.
bool bDeCellule(int nId) { return std::ranges::binary_search(DE_CELLULE, nId); }
bool bAvecOptionsImage(int nType) { return nType == CONTENU_IMAGE || nType == CONTENU_JAUGE; }

// The content of a column, or the element itself.
const CEBaseCommun& clGetCellule(const CEBaseCommun& clElement)
{
    // The source of a copy may be a column or a plain control. The cast of a pointer gives null
    // for the latter, where one of a reference would throw.
    const auto* pclColonne = dynamic_cast<const CEColonneDeTable*>(&clElement);
    return pclColonne ? pclColonne->clGetContenu() : clElement;
}
} // namespace

// Merges the ids of the live column with those of the content, once for each type of content, and
// keeps the result for later calls.
std::span<const int> CEColonneDeTable::ListeProprietesColonne(int nTypeContenu, bool bAvecColonne)
{
    const std::span<const int> tabContenu = tabGetProprietesVivantes(nTypeContenu);
    if (!bAvecColonne) return tabContenu;
    static std::mutex s_clVerrou; // previews have threads of their own
    static std::map<int, std::vector<int>> s_tabParType;
    // Held while the list is built too, so a second thread can't see it half filled.
    const std::lock_guard clGarde(s_clVerrou);
    // Nodes of a map don't move when other types are added, and a filled list isn't changed again.
    // The span returned therefore stays valid after the lock is released.
    std::vector<int>& tabIds = s_tabParType[nTypeContenu];
    if (!tabIds.empty()) return tabIds;
    // Needs both lists sorted by id, and gives a sorted one in which an id that both have comes
    // once.
    std::ranges::set_union(tabGetProprietesVivantes(TYPE), tabContenu, std::back_inserter(tabIds));
    std::erase_if(tabIds, [&](int nId) { // the table has the looks of its cells
        return nId == PROP_LIBELLE || nId == PROP_STYLE ||
               (nTypeContenu == CONTENU_SUPERCHAMP && std::ranges::count(SANS_SUPERCHAMP, nId));
    });
    return tabIds;
}

// ---- Reading --------------------------------------------------------------------------------------------------------

bool CEColonneDeTable::LitPropElement(int nId, CAny& clValeur) const
{
    // Stops here, so that the caption of the content can't pass for one of the column.
    if (nId == PROP_LIBELLE) return CEBaseCommun::LitPropEtendue(nId, clValeur); // a column has a title instead
    if (bDeCellule(nId))
        return m_pclContenu->LitPropElement(nId, clValeur) || CEPartieVivante::LitPropElement(nId, clValeur);
    // The column comes first here. Its content is asked only for what the column can't answer, and
    // not for ids without a meaning in cells; for those the answer is false.
    if (CEPartieVivante::LitPropElement(nId, clValeur)) return true;
    return !std::ranges::binary_search(SANS_CELLULE, nId) && m_pclContenu->LitPropElement(nId, clValeur);
}

bool CEColonneDeTable::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (std::ranges::binary_search(REGLAGES, nId) || (nId == PROP_ATTCHAMPPRINCIPAL && bEstConteneur()))
        pGetObjetAssocie()->LitReglage(nId, clValeur);
    else if (nId == PROP_ATTCHAMPPRINCIPAL)
        clValeur = CAny(u"");
    else if (nId == PROP_ATTLARGEURATTEDITION)
        clValeur.AffecteEntier(m_nLargeurEdition);
    else if (nId == PROP_ATTINDICE && m_nIndice > 0 && nGetTypeContenu() == CONTENU_SAISIE)
        clValeur.AffecteEntier(m_nIndice);
    else if (nId == PROP_ATTOPTIONIMAGE && bAvecOptionsImage(nGetTypeContenu()))
        return m_pclContenu->LitPropElement(nId, clValeur);
    else if (nId == PROP_ATTLARGEURDEROULE && nGetTypeContenu() == CONTENU_COMBO) {
        // Unless the content has a drop-down width of its own, the current rectangle of the column
        // counts: a column 120 wide answers 120, and follows when it is resized.
        const RECT rc = GetRect(); // as wide as its cells
        clValeur.AffecteEntier(m_pclContenu->nLitProp(PROP_ATTLARGDEROULEPERSO) ? m_pclContenu->nLitProp(nId)
                                                                                : rc.nLargeur());
    } else
        return CEBaseCommun::LitPropEtendue(nId, clValeur);
    return true;
}

// ---- Writing --------------------------------------------------------------------------------------------------------

// The content keeps the copies of the languages that the column doesn't.
bool CEColonneDeTable::bEcritContenu(int nId, const CAny& clValeur)
{
    // When the content refuses the value, its copies stay as they are too.
    if (!m_pclContenu->bEcritPropBase(nId, clValeur)) return false;
    // A negative index means that the column has no copies of this value by layout. The content
    // then gets one for the current layout.
    if (nIndicePropAgencement(nId) < 0) m_pclContenu->FixeCopies(nId, {{nGetAgencementCourant(), clValeur}});
    return true;
}

// Offers the value to the column and its content in the order that bDeCellule gives. The second is
// tried only when the first refuses, so one of them takes it, or neither.
bool CEColonneDeTable::bEcritPropBase(int nId, const CAny& clValeur)
{
    if (nId == PROP_LIBELLE) return false;
    // Measured before the write and compared afterwards, so that any id which changes the width
    // moves the controls, without a list of such ids.
    const int nLargeur = nGetLargeur();
    const bool bEcrit = bDeCellule(nId)
                            ? bEcritContenu(nId, clValeur) || CEPartieVivante::bEcritPropBase(nId, clValeur)
                            : CEPartieVivante::bEcritPropBase(nId, clValeur) || bEcritContenu(nId, clValeur);
    // From 100 to 130, nPlus is 30: the controls get {30, 0} in a vertical table, and {0, 30} in
    // one turned round, where the width of a column runs downwards. Without children or a change,
    // nothing is anchored.
    if (const int nPlus = nGetLargeur() - nLargeur; nPlus && nGetNbEnfants()) // controls follow their anchoring
        AncreEnfants(*this, bSensVertical() ? SIZE{nPlus, 0} : SIZE{0, nPlus});
    return bEcrit;
}

// Values that the content has no use for are taken, and change nothing.
bool CEColonneDeTable::bEcritPropType(int nId, const CAny& clValeur)
{
    constexpr int INDICE_MAX = 255, TOUS_CALCULS = 0x1F;
    const int n = clValeur.nVersEntier();
    switch (nId) {
    case PROP_ATTOPTIONIMAGE:
        if (bAvecOptionsImage(nGetTypeContenu())) m_pclContenu->bEcritPropBase(nId, clValeur);
        return true;
    case PROP_ATTINDICE:
        // An index outside 1 to 255, or a content that isn't for input, leaves name and group
        // alone.
        if (nGetTypeContenu() != CONTENU_SAISIE || n < 1 || n > INDICE_MAX) return true;
        // Starts from the name without its index, so that the old number isn't carried into the
        // new name. It must come before the search for the group, which goes by the name.
        Numerote(sGetNomBase(), n);
        // A column may know its table before the table holds it. The group is searched for among
        // the table's columns, hence the check of the index.
        if (pGetTable() && pGetTable()->nIndiceColonne(this) >= 0) RetrouveGroupeIndice();
        return true;
    case PROP_ATTTYPECALCUL:
        // Keeps the five lowest bits: 0x25 is stored as 0x05. The id is also in REGLAGES, but this
        // case catches it before the default, which stores values unmasked.
        pGetObjetAssocie()->FixeReglage(nId, n & TOUS_CALCULS);
        if (pGetTable()) pGetTable()->RafraichitContenuInitial(); // results need all records
        return true;
    case PROP_ATTCHAMPPRINCIPAL:
        if (bEstConteneur()) pGetObjetAssocie()->FixeReglage(nId, clValeur);
        return true;
    case PROP_ATTLARGEURATTEDITION:
        m_nLargeurEdition = n;
        return true;
    default:
        // False tells the caller that the id isn't one of those handled here.
        if (!std::ranges::binary_search(REGLAGES, nId)) return false;
        pGetObjetAssocie()->FixeReglage(nId, clValeur);
        return true;
    }
}

// Writes the value first, then brings what depends on it up to date. A refused value has no
// effects. The cases fall through from the particular to the general, so their order matters.
bool CEColonneDeTable::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!bEcritPropBase(nId, clValeur)) return false;
    switch (nId) {
    case PROP_VISIBLEINITIAL:
        bModifieEtat(ETAT_VISIBLE, clValeur.nVersEntier());
        [[fallthrough]];
    case PROP_LARGEURINITIALE:
        SignaleModifPropFenetre(nId, clValeur);
        [[fallthrough]];
    case PROP_ETATINITIAL:
    case PROP_ATTDIMZONEJOURSMIN:
        // The current state and visibility must follow the initial ones before the live column is
        // refreshed and the table places its columns again.
        ReappliqueProprietes();
        pGetObjetAssocie()->Rafraichit();
        RepositionneTable();
        break;
    case PROP_TYPESAISIE:
    case PROP_MASQUESAISIE:
        // Comes before the sample is refreshed below, which depends on the type of the value.
        // Contents that aren't for input skip it.
        if (CEChampSaisie* pclSaisie = m_pclContenu->pCastCEChampSaisie()) pclSaisie->MajTypeValeur();
        [[fallthrough]];
    case PROP_CONTENUINITIAL:
    case PROP_VALEURINITIALE:
        m_pclContenu->RafraichitContenuInitial();
        // A new mask or initial value stops at the content; these two ids concern the whole table.
        if ((nId == PROP_TYPESAISIE || nId == PROP_CONTENUINITIAL) && pGetTable())
            pGetTable()->RafraichitContenuInitial(); // the table's data read otherwise
        break;
    case PROP_FORMATMEMORISE: // the sample in its cells is written in it
        // For this id the column is offered the value first and may have kept it to itself, so the
        // content is given it explicitly.
        m_pclContenu->bEcritProp(nId, clValeur);
        break;
    case PROP_MOTDEPASSE: // the cells have another sample
    case PROP_JETONACTIF:
    case PROP_TROISETAT:
    case PROP_ATT1LIGNEPERSO:
    case PROP_ATT1LIGNEAFF:
        // The content's own sample is renewed before the table fills its rows.
        m_pclContenu->RafraichitContenuInitial();
        [[fallthrough]];
    case PROP_MULTILIGNE:
    case PROP_ATTOPTIONIMAGE:
    case PROP_LIENOB:
    case PROP_LIENSPROPRIETES:
    case PROP_TRIEE:
    case PROP_ATTSOURCEREMPLISSAGE: // the source of its combos
    case PROP_FICHIERPARCOURU:
    case PROP_RUBRIQUEPARCOURUE:
    case PROP_RUBRIQUEAFFICHEE:
    case PROP_RUBRIQUEMEMORISEE:
    case PROP_FILTRE:
    case PROP_ATTCHAMPPRINCIPAL: // the main control shows the column's item
        if (pGetTable()) pGetTable()->RafraichitContenuInitial();
        break;
    default:
        break;
    }
    return true;
}

void CEColonneDeTable::ReappliqueProprietes()
{
    // Uses bEcritPropBase, not bEcritPropElement: the latter calls this method, and its refreshing
    // is left to the caller.
    bEcritPropBase(PROP_ETAT, LitPropValeur(PROP_ETATINITIAL));
    bEcritPropBase(PROP_VISIBLE, LitPropValeur(PROP_VISIBLEINITIAL));
}

// The table repeats the controls of a super-control in its rows.
void CEColonneDeTable::RemplitContenuExemple(const CAny& clContenu)
{
    // Other contents do nothing here; nor does a super-control without a table, or while
    // s_bRafraichitContenu is off.
    if (bEstConteneur() && pGetTable() && s_bRafraichitContenu) pGetTable()->RemplitContenuExemple(clContenu);
}

void CEColonneDeTable::RemplitCellule()
{
    // The sample is read through the column, which asks its content first for this id. A Gantt
    // chart gets sample tasks on top of it.
    m_pclContenu->RemplitContenuExemple(LitPropValeur(PROP_CONTENUINITIAL));
    if (nGetTypeContenu() == CONTENU_GANTT)
        CEChampDiagrammeDeGantt::RemplitExempleTaches(*m_pclContenu->pGetChampVivant());
}

// ---- Copies ---------------------------------------------------------------------------------------------------------

// Of a control, the caption becomes the title, which has no letter to underline, and the options of radio buttons those
// of a combo.
void CEColonneDeTable::CopieProprietesDe(CEBaseCommun& clSource)
{
    // Null when the source is a control; the caption then has to be turned into a title.
    CEColonneDeTable* pclColonne = clSource.pGetElementBase()->pCastCEColonneDeTable();
    CEPartieVivante::CopieProprietesDe(clSource);
    if (!pclColonne) {
        CopiePropAgencementDe(clSource, PROP_LIBELLE, PROP_TITRE);
        // Without layouts, the current title is handled alone, as language 0.
        std::vector<stANYMULTI> tabTitres{{0, LitPropValeur(PROP_TITRE)}};
        if (nGetNbAgencements()) LitPropTousAgencements(PROP_TITRE, tabTitres);
        // Only titles with an ampersand are written back, each to its own language: "&Price" in
        // one layout becomes "Price", and the titles of the others stay untouched.
        for (const stANYMULTI& st : tabTitres)
            if (const CXYString s = st.clValeur.sVersTexte(); s.nCherche(u"&") >= 0)
                bEcritPropAgencement(PROP_TITRE, {st.nLangue, CAny(sSansLettreAppel(s).sGetChaine())});
    }
    // Contents are copied from contents: a source column passes on the control in its cells, not
    // itself.
    m_pclContenu->CopieProprietesDe(pclColonne ? pclColonne->clGetContenu() : clSource);
    // The copy may have brought the position that the control had in its window, which has no
    // meaning in a cell.
    m_pclContenu->pGetChampVivant()->FixePosition({});
    // Taken from the content after its copy, so that column and content agree on the sample. The
    // masks below come from the source itself.
    CopiePropAgencementDe(*m_pclContenu, PROP_CONTENUINITIAL, PROP_CONTENUINITIAL);
    for (const int nId : {PROP_MASQUESAISIE, PROP_MASQUEAFFICHAGE}) CopiePropAgencementDe(clSource, nId, nId);
    if (nGetTypeContenu() == CONTENU_INTERRUPTEUR) InitialiseCase();
}

// Where a control stands and how it follows its window mean nothing to a column, nor does another's index.
void CEColonneDeTable::CopiePropAgencementDe(CEBaseCommun& clSource, int nIdSource, int nId)
{
    constexpr int DE_CHAMP[] = {
        8, 9, 10, PROP_XINITIAL, PROP_YINITIAL, PROP_HAUTEURINITIALE, PROP_AUTOEXTENSION, PROP_TAUXANCRAGELARGEUR};
    // The index is refused from any source, the places of DE_CHAMP only from one that isn't a
    // column: an initial height is skipped from a control, but passes between columns.
    if (nId == PROP_ATTINDICE || (clSource.nGetTypeElement() != TYPE && std::ranges::count(DE_CHAMP, nId))) return;
    CEPartieVivante::CopiePropAgencementDe(clSource, nIdSource, nId);
}

int CEColonneDeTable::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    int nNb = 0;
    // Adds up the files of four values. For a switch, the image and the background image are left
    // out, while the pointer and the title's image still count.
    for (const int nId : {PROP_CURSEURSOURIS, PROP_IMAGE, PROP_IMAGEFOND, PROP_IMAGETITRE})
        if (nGetTypeContenu() != CONTENU_INTERRUPTEUR || (nId != PROP_IMAGE && nId != PROP_IMAGEFOND))
            nNb += nListeTextesAgencements(tabFichiers, nId, nLangue);
    return nNb;
}

const char16_t* CEColonneDeTable::sGetNomGabarit() const
{
    return pGetTable() ? pGetTable()->sGetNomGabarit() : CEPartieVivante::sGetNomGabarit();
}

const char16_t* CEColonneDeTable::pszGetNomOngletDescription() const
{
    // Tested before the table, so a Gantt column keeps its own tab inside a table too.
    if (nGetTypeContenu() == CONTENU_GANTT) return u"OngletGanttPourColonne";
    return pGetTable() ? pGetTable()->pszGetNomOngletDescription() : CEPartieVivante::pszGetNomOngletDescription();
}

// ---- Languages ------------------------------------------------------------------------------------------------------

void CEColonneDeTable::AjouteAgencement(int nLangue, bool bCopieCourant)
{
    CEPartieVivante::AjouteAgencement(nLangue, bCopieCourant);
    // The content may already have the language, and then keeps its values for it.
    if (!m_pclContenu->bAgencementExiste(nLangue)) m_pclContenu->AjouteAgencement(nLangue, bCopieCourant);
}

void CEColonneDeTable::SupprimeAgencement(int nLangue)
{
    // The reverse order of AjouteAgencement: the content loses the language before the column
    // does.
    m_pclContenu->SupprimeAgencement(nLangue);
    CEPartieVivante::SupprimeAgencement(nLangue);
}

void CEColonneDeTable::CopieValeursTousAgencements(const CEBaseCommun& clSource)
{
    CEPartieVivante::CopieValeursTousAgencements(clSource);
    const CEBaseCommun& clCellule = clGetCellule(clSource);
    // Values of the content are copied only between equal types. From an input column to a combo
    // column, the column's own values are taken over and the combo keeps its own.
    if (clCellule.nGetTypeElement() == nGetTypeContenu()) m_pclContenu->CopieValeursTousAgencements(clCellule);
}

void CEColonneDeTable::CopieValeursAgencement(const CEBaseCommun& clSource, int nLangue)
{
    CEPartieVivante::CopieValeursAgencement(clSource, nLangue);
    const CEBaseCommun& clCellule = clGetCellule(clSource);
    if (clCellule.nGetTypeElement() == nGetTypeContenu()) m_pclContenu->CopieValeursAgencement(clCellule, nLangue);
}

// Of the values that both keep, the column's copies count.
void CEColonneDeTable::NotifieAgencementCourant(int nLangue)
{
    // The content switches first. When its answer differs from the language asked for, the column
    // applies its copies after those of the content, so that they overwrite them; the other order
    // would let the content's win.
    if (m_pclContenu->nSelectionneAgencement(nLangue) != nLangue) AppliqueAgencementCourant();
}
