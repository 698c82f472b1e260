// Tables: their columns and breaks, their size, their storage.
#include "elements/containers/tables/table_element_base.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/column_header_texts.h"
#include "elements/containers/tables/column_shares.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/window/anchor_memory.h"
#include "modifications/tables/column_widths.h"
#include "objects/platforms/length_scaling.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/table_cells.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr eListeVivante COLONNES = eListeVivante::COLONNES;
constexpr int PARTIE_DIVERS = 3, ATTRIBUT_SEPARATEURLIGNES = 66;
// The style code packs two numbers: the part above the low 12 bits, the attribute in them. A code
// of 0x3042 would give part 3 and attribute 0x42, which is 66.
constexpr int PARTIE_TITRE = CEChampTableBase::STYLE_HAUTEURTITRE >> 12,
              ATTRIBUT_HAUTEUR = CEChampTableBase::STYLE_HAUTEURTITRE & 0xFFF;

// An attribute that can't be read gives 0, so callers can't tell it from one that holds 0.
int nLitAttribut(const CEBase& clElement, int nPartie, int nAttribut)
{
    CAny clValeur;
    return clElement.pGetObjetChamp()->bLitAttribut(nPartie, nAttribut, 0, clValeur) ? clValeur.nVersEntier() : 0;
}

// Tests the exact type code of the element. Both the wider choice of column contents and the
// search in pGetTableDeColonne depend on it.
bool bTableComplete(const CEBase& clElement)
{
    return clElement.nGetTypeElement() == TYPE_TABLE || clElement.nGetTypeElement() == TYPE_TABLEHIERARCHIQUE;
}
} // namespace

CEChampTableBase::CEChampTableBase(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTElementConteneur<CEChamp>(pclParent, pclVivant)
{
}

void CEChampTableBase::InitialiseChamp(bool bNouveau)
{
    constexpr int SANS_LETTRE = 65535;
    CEChamp::InitialiseChamp(bNouveau);
    m_clGestionRupture.FixeCible(pGetChampVivant());
    if (!pGetObjetLibelle()) PrendObjetLibelle();
    // A table that is not new gets its breaks and columns back from the live object; a new one
    // only has its call letter set to the "none" value.
    if (bNouveau)
        bEcritPropBase(PROP_ATTLETTREAPPEL, CAny(SANS_LETTRE));
    else
        ReconstruitSousElements();
    // Without a source, a file name left over from earlier is cleared, for new and existing tables
    // alike.
    if (!nLitProp(PROP_ATTSOURCEREMPLISSAGE)) bEcritPropBase(PROP_FICHIERPARCOURU, CAny(u""));
    nSetEtat(dwGetEtat() | ETAT_COMPOSITE | ETAT_GROUPANT | ETAT_CONTENEUR_DECOUPE | ETAT_RACINE | ETAT_DUNBLOC |
             ETAT_CONTENEUR_OPAQUE);
}

void CEChampTableBase::ReconstruitSousElements()
{
    // Breaks take the front of the child list and columns are placed behind m_nPartiesRuptures, so
    // the breaks come first.
    ReprendRuptures(*this);
    ReprendColonnes();
}

// Columns that are there keep their own live objects, in place of those that were read.
void CEChampTableBase::ReprendColonnes()
{
    IObjetVivant& clVivant = *pGetChampVivant();
    for (int i = 0; i < nGetNbColonnes(); ++i) {
        IObjetVivant* pclPropre = pGetColonneDeTable(i)->pGetObjetAssocie();
        // A live parent that is already this table means that the column is in place. Otherwise
        // the object read at position i makes way for the column's own; one out and one in at the
        // same index keeps the later positions valid.
        if (pclPropre->pGetParent() == &clVivant) continue;
        clVivant.Retire(COLONNES, clVivant.pGet(COLONNES, i));
        clVivant.Insere(COLONNES, i, pclPropre);
    }
    // Live columns that have no element yet get one. With 2 elements and 5 live columns, i runs
    // over 2, 3 and 4; PrendColonne raises the element count meanwhile, but i took its start
    // before that.
    for (int i = nGetNbColonnes(); i < clVivant.nNb(COLONNES); ++i) {
        auto pclColonne = std::make_unique<CEColonneDeTable>(this, clVivant.pGet(COLONNES, i));
        pclColonne->CopieAgencementsDe(*this);
        pclColonne->InitialiseValeursAgencement(true, true);
        // The live object already holds this column, so PrendColonne is enough; InsereColonne
        // would insert it there a second time.
        PrendColonne(i, *pclColonne.release());
    }
}

// ---- Children -------------------------------------------------------------------------------------------------------

bool CEChampTableBase::bAccepteEnfantType(int nType) const { return nType == CEColonneDeTable::TYPE; }

// The question goes to what surrounds the table, because the table itself accepts nothing but
// columns. With no table, or no parent around it, any type except a column passes.
bool bAccepteChampDansTable(const CEBase* pclTable, int nType)
{
    const CEBase* pclAutour = pclTable ? pclTable->pGetParentBase() : nullptr;
    return nType != CEColonneDeTable::TYPE && (!pclAutour || pclAutour->bAccepteEnfantType(nType));
}

void CEChampTableBase::AjouteEnfant(CElementSelection* pclEnfant, int nIndice)
{
    // Child indexes count the break parts first. With 4 of them, child index 5 is column 1, and
    // index 2, which lies among the breaks, becomes column 0. A negative index still means the
    // end, and a child that isn't a column is ignored.
    if (CEColonneDeTable* pclColonne = static_cast<CEBase*>(pclEnfant)->pCastCEColonneDeTable())
        InsereColonne(nIndice < 0 ? -1 : std::max(0, nIndice - m_nPartiesRuptures), *pclColonne);
}

int CEChampTableBase::RetireEnfant(CElementSelection* pclEnfant)
{
    // Breaks are not removed here: nIndiceColonne gives -1 for them. On success the result is the
    // child index that the column had, break parts included.
    const int nIndice = nIndiceColonne(pclEnfant);
    if (nIndice < 0) return -1;
    SupprimeColonne(nIndice);
    return m_nPartiesRuptures + nIndice;
}

int CEChampTableBase::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    // A target behind the last column is cut back to it; one among the breaks makes nVers
    // negative, and nothing moves.
    const int nDe = nIndiceColonne(pclEnfant), nVers = std::min(nIndice - m_nPartiesRuptures, nGetNbColonnes() - 1);
    if (nDe < 0 || nVers < 0) return -1;
    // Only one of the two loops runs. Swapping neighbours keeps the order of the columns passed
    // over: A from 0 to 2 in A B C D gives B A C D, then B C A D. The result is the old child
    // index, not the new one.
    for (int i = nDe; i < nVers; ++i) PermuteColonnes(i, i + 1);
    for (int i = nDe; i > nVers; --i) PermuteColonnes(i, i - 1);
    return m_nPartiesRuptures + nDe;
}

CElementSelection* CEChampTableBase::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    const RECT rcTable = GetRect();
    while (CEBase* pclEnfant = pGetFils(stPosition.nIndice)) {
        // The position moves on before any test, so the next call resumes behind this child. Break
        // parts are returned unchecked; columns must be visible and overlap the table's rectangle.
        if (stPosition.nIndice++ < m_nPartiesRuptures) return pclEnfant;
        RECT rc = pclEnfant->GetRect();
        if (pclEnfant->nLitProp(PROP_VISIBLE) && IntersectRect(&rc, &rc, &rcTable)) return pclEnfant;
    }
    return nullptr;
}

std::pair<int, int> CEChampTableBase::GetIntervalleEnfant(const CEBase& clEnfant) const
{
    // Both ends are inclusive, so a table without breaks would give {0, -1}, an empty range.
    if (clEnfant.pCastCERuptureZone()) return {0, m_nPartiesRuptures - 1};
    return {m_nPartiesRuptures, nGetNbFils() - 1};
}

// ---- Columns --------------------------------------------------------------------------------------------------------

CEColonneDeTable* CEChampTableBase::pGetColonneDeTable(int nIndice) const
{
    // Null for an index out of range is part of the contract: nGetNumeroColonneTexte ends its loop
    // on it, and pGetColonneVisibleAvant passes -1 when it finds nothing.
    if (nIndice < 0 || nIndice >= nGetNbColonnes()) return nullptr;
    return static_cast<CEColonneDeTable*>(pGetFils(m_nPartiesRuptures + nIndice));
}

int CEChampTableBase::nIndiceColonne(const CElementSelection* pclColonne) const
{
    // A break part lies before the columns and gives a negative difference: child 1 with 4 break
    // parts gives -3, which is cut to -1 like any other child that isn't a column.
    return std::max(-1, nIndiceFils(pclColonne) - m_nPartiesRuptures);
}

std::vector<CEColonneDeTable*> CEChampTableBase::tabGetColonnes() const
{
    std::vector<CEColonneDeTable*> tabColonnes;
    for (int i = 0; i < nGetNbColonnes(); ++i) tabColonnes.push_back(pGetColonneDeTable(i));
    return tabColonnes;
}

CEColonneDeTable* CEChampTableBase::pGetDerniereColonneVisible() const
{
    // The search stops at column 0 without testing it, so a table with columns gets a result even
    // if they are all hidden. Null comes back only when there are no columns.
    int i = nGetNbColonnes() - 1;
    while (i > 0 && !pGetColonneDeTable(i)->nLitProp(PROP_VISIBLEINITIAL)) --i;
    return pGetColonneDeTable(i);
}

CEColonneDeTable* CEChampTableBase::pGetColonneVisibleAvant(const CEColonneDeTable& clColonne) const
{
    // If no column before this one is visible, i ends at -1 and the result is null.
    int i = nIndiceColonne(&clColonne) - 1;
    while (i >= 0 && !pGetColonneDeTable(i)->nLitProp(PROP_VISIBLE)) --i;
    return pGetColonneDeTable(i);
}

int CEChampTableBase::nGetNumeroColonneTexte() const
{
    // Numbers count from 1, and 0 means no such column. The first multi-line text column wins at
    // once; failing that, the first single-line one is taken. With single-line text, image and
    // multi-line text, the result is 3.
    int nPremiere = 0;
    for (int i = 0; const CEColonneDeTable* pcl = pGetColonneDeTable(i); ++i) {
        if (pcl->nGetTypeContenu() != CONTENU_SAISIE || pcl->nLitProp(PROP_TYPESAISIE)) continue;
        if (pcl->nLitProp(PROP_MULTILIGNE)) return i + 1;
        if (!nPremiere) nPremiere = i + 1;
    }
    return nPremiere;
}

bool CEChampTableBase::bTypeColonneAutorise(int nType) const
{
    // The first five contents are open to any table, the other five only to the two types that
    // bTableComplete accepts.
    constexpr int SIMPLES[] = {CONTENU_SAISIE, CONTENU_LIBELLE, CONTENU_INTERRUPTEUR, CONTENU_IMAGE, CONTENU_JAUGE};
    constexpr int AUTRES[] = {CONTENU_COMBO, CONTENU_HTML, CONTENU_SUPERCHAMP, CONTENU_NOTATION, CONTENU_GANTT};
    return std::ranges::count(SIMPLES, nType) || (bTableComplete(*this) && std::ranges::count(AUTRES, nType));
}

int CEChampTableBase::nTypeColonneCompatible(int nType) const
{
    constexpr int SELECTEUR = 6, LISTE = 7;
    // Both codes turn into a combo before the permission test, so a table that takes no combo
    // columns answers -1 for them as well.
    if (nType == SELECTEUR || nType == LISTE) nType = CONTENU_COMBO;
    return bTypeColonneAutorise(nType) ? nType : -1;
}

CEColonneDeTable* CEChampTableBase::pAjouteNouvelleColonne(int nIndice, const CXYString& sNom, int nTypeContenu)
{
    nTypeContenu = nTypeColonneCompatible(nTypeContenu);
    // Refused before anything is built, so a null result leaves the table unchanged.
    if (nTypeContenu < 0) return nullptr;
    auto pclColonne = std::make_unique<CEColonneDeTable>(this, nullptr, nTypeContenu);
    MetAEchelleDe(this, *pclColonne);
    // Only the top and bottom margins are filled in; left and right are passed as 0.
    const RECT rcMarges{0, nLitProp(PROP_ATTMARGEGENERIQUEHAUT), 0, nLitProp(PROP_ATTMARGEGENERIQUEBAS)};
    pclColonne->FixeNom(sNom);
    pclColonne->bEcritProp(PROP_RETRAITGAUCHE, CEColonneDeTable::nRetraitGaucheColonne(nTypeContenu, rcMarges));
    pclColonne->CopieAgencementsDe(*this);
    pclColonne->InitialiseValeursAgencement(true, true);
    InsereColonne(nIndice, *pclColonne);
    // The table's child list refers to the column by now, so the unique_ptr lets go of it without
    // deleting it.
    return pclColonne.release();
}

bool CEChampTableBase::bLitSurEntetes(CGrilleSurEntete& clGrille) const
{
    // A grid whose column count differs from the table's is treated as if there were none.
    return clGrille.bLitGrilleSurEnteteValeur(LitPropValeur(PROP_ATTSURENTETE)) && clGrille.bGrilleUtilisee() &&
           clGrille.nGetColonnes() == nGetNbColonnes();
}

// Before the columns change.
template <class F>
void CEChampTableBase::ModifieSurEntetes(F&& fModifie)
{
    CGrilleSurEntete clGrille;
    // The read refuses a grid with another column count than the table. Called after a column was
    // added or removed, this would find no grid and leave the headers as they were.
    if (!bLitSurEntetes(clGrille)) return;
    // The texts by language are put into the grid before the change and written back from it
    // afterwards, so that they move along with their columns.
    AppliqueTextesLangues(*this, clGrille);
    fModifie(clGrille);
    CAny clValeur;
    clGrille.EcritGrilleSurEnteteValeur(clValeur);
    bEcritProp(PROP_ATTSURENTETE, clValeur);
    EcritTextesLangues(*this, clGrille);
}

namespace {
// The columns that a table names by their number, from 1: the anchored one, the one that shows the tree, and those that
// breaks are bound to. Noted before columns come, go or change places, which the live table may answer with numbers of
// its own.
class CColonnesNommees
{
public:
    explicit CColonnesNommees(CEChampTableBase& clTable) : m_clTable(clTable)
    {
        if (!clTable.nGetNbColonnes()) return;
        m_nAncree = clTable.nLitProp(PROP_ATTCOLONNEVARIABLE);
        m_nArbre = clTable.nLitProp(PROP_ATTCOLONNETV);
        // In a hierarchical table some column has to show the tree, so an unset number counts as
        // the first column.
        if (clTable.nGetTypeElement() == TYPE_TABLEHIERARCHIQUE) m_nArbre = std::max(m_nArbre, 1);
    }
    template <class F>
    void Suit(const F& fnNouveau)
    {
        // Zero and negative numbers mean no column and are not passed to fnNouveau. Nothing is
        // written when the number stays the same; a result of 0 says that the column is gone.
        const auto Ecrit = [&](int nId, int n, int nSansElle) { // nSansElle: once the column itself has gone
            if (const int nNouveau = n > 0 ? fnNouveau(n) : n; nNouveau != n)
                m_clTable.bEcritPropBase(nId, CAny(nNouveau ? nNouveau : nSansElle));
        };
        Ecrit(PROP_ATTCOLONNEVARIABLE, m_nAncree, 0);
        // When the column with the tree goes, the one before it takes over: removing column 3
        // gives 2. Removing column 1 gives 0.
        Ecrit(PROP_ATTCOLONNETV, m_nArbre, m_nArbre - 1);
        // Breaks hold column indexes from 0 while fnNouveau works with numbers from 1, hence the
        // shift both ways. A column that is gone gives 0 - 1 = -1.
        m_clTable.SuitAttributs([&](int n) { return fnNouveau(n + 1) - 1; });
    }

private:
    CEChampTableBase& m_clTable;
    int m_nAncree = 0, m_nArbre = 0;
};
} // namespace

// Links the element only. The live column must already be at the same index, as ReprendColonnes
// and InsereColonne see to.
void CEChampTableBase::PrendColonne(int nIndice, CEColonneDeTable& clColonne)
{
    clColonne.FixeParent(this);
    AjouteFils(&clColonne, m_nPartiesRuptures + nIndice);
    clColonne.RetrouveGroupeIndice();
}

void CEChampTableBase::InsereColonne(int nIndice, CEColonneDeTable& clColonne)
{
    // A negative index, or one at or behind the end, appends.
    const bool bFin = nIndice < 0 || nIndice >= nGetNbColonnes();
    if (bFin) nIndice = nGetNbColonnes();
    ModifieSurEntetes([&](CGrilleSurEntete& cl) { bFin ? cl.AjouteColonne({}) : cl.InsereColonne(nIndice, {}); });
    // Noted before the live insertion and applied after it. The headers above come earlier still,
    // while the grid and the table agree on the number of columns.
    CColonnesNommees clNommees(*this);
    pGetChampVivant()->Insere(COLONNES, nIndice, clColonne.pGetObjetAssocie());
    PrendColonne(nIndice, clColonne);
    // Numbers count from 1, nIndice from 0. Inserting at index 1 turns column 2 into 3 and leaves
    // column 1 alone. Appending shifts no number.
    if (!bFin) clNommees.Suit([=](int n) { return n + (n > nIndice); });
}

void CEChampTableBase::SupprimeColonne(int nIndice)
{
    CEColonneDeTable* pclColonne = pGetColonneDeTable(nIndice);
    if (!pclColonne) return;
    ModifieSurEntetes([&](CGrilleSurEntete& cl) { cl.SupprimeColonne(nIndice); });
    // Runs while the column is still there, so that the numbers noted are the old ones. Removing
    // index 1 turns number 2 into 0 and 3 into 2, and leaves 1.
    CColonnesNommees(*this).Suit([=](int n) { return n == nIndice + 1 ? 0 : n - (n > nIndice); });
    pclColonne->bDetacheDuGroupeIndice();
    nRetireFils(pclColonne);
    // The column is still used after leaving the child list, to name its live object; nRetireFils
    // must therefore not destroy it.
    pGetChampVivant()->Retire(COLONNES, pclColonne->pGetObjetAssocie());
}

void CEChampTableBase::PermuteColonnes(int i, int j)
{
    if (i == j || !pGetColonneDeTable(i) || !pGetColonneDeTable(j)) return;
    // The header moves below count on i being the left one of the two.
    if (i > j) std::swap(i, j);
    ModifieSurEntetes([&](CGrilleSurEntete& cl) { // under a header that they can't leave, they only change places
        if (!cl.bDeplacementPossible(i, j)) return;
        // Two moves make a swap. For 0 and 2 in A B C D, moving A to 2 gives B C A D; C now stands
        // at j - 1 and goes to 0, giving C B A D. For neighbours the first move is already the
        // swap.
        cl.DeplaceColonne(i, j);
        if (j - 1 != i && cl.bDeplacementPossible(j - 1, i)) cl.DeplaceColonne(j - 1, i);
    });
    // The two numbers add up to i + j + 2, so subtracting one gives the other: for indexes 0 and 2
    // the sum is 4, and 1 and 3 change places.
    CColonnesNommees(*this).Suit([=](int n) { return n == i + 1 || n == j + 1 ? i + j + 2 - n : n; });
    pGetChampVivant()->Echange(COLONNES, i, j);
    EchangeFils(m_nPartiesRuptures + i, m_nPartiesRuptures + j);
}

// ---- Breaks ---------------------------------------------------------------------------------------------------------

CTReference<IGestionRuptureExec> CEChampTableBase::clCreeGestionRupture(IObjetVivant& clVivant) const
{
    return CTReference<IGestionRuptureExec>(new CGestionRuptureExec(&clVivant));
}

RECT CEChampTableBase::GetRectCorps() const
{
    // The row zone includes the separator, whose pixel is cut off at the end where rows follow
    // each other: the bottom if vertical, the right side otherwise.
    RECT rc;
    bGetRectZone(ZONE_LIGNE, 0, rc);
    (bSensVertical() ? rc.bottom : rc.right) -= nGetPixelSousCorps();
    return rc;
}

int CEChampTableBase::nGetPixelSousCorps() const
{
    // Yields 1 or 0: any separator value other than 0 counts as one pixel.
    return nLitAttribut(*this, PARTIE_DIVERS, ATTRIBUT_SEPARATEURLIGNES) != 0;
}

CEBase* CEChampTableBase::pGetSousElement(int nIndice) const { return pGetColonneDeTable(nIndice); }

CERuptureZone* CEChampTableBase::pGetRupture(int nIndice, bool bHaut) const
{
    if (nIndice < 0 || nIndice >= m_nPartiesRuptures / 2) return nullptr;
    // A break takes two neighbouring children, top then bottom: break 1 is children 2 and 3.
    // m_nPartiesRuptures counts the halves, hence the division by 2 above.
    return static_cast<CERuptureZone*>(pGetFils(2 * nIndice + !bHaut));
}

// Top and bottom halves change places together, or the pairs would be mixed up. Both indexes must
// belong to existing breaks, since higher ones lead to columns.
void CEChampTableBase::EchangeRuptures(int i, int j)
{
    EchangeFils(2 * i, 2 * j);
    EchangeFils(2 * i + 1, 2 * j + 1);
}

void CEChampTableBase::InsereRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int nIndice)
{
    // An index without a break puts the pair behind the last one, which is still ahead of the
    // columns.
    const int nPlace = pGetRupture(nIndice, true) ? 2 * nIndice : m_nPartiesRuptures;
    AjouteFils(&clHaut, nPlace);
    AjouteFils(&clBas, nPlace + 1);
    // Column positions are counted from this number, so they are right again only once it includes
    // both halves.
    m_nPartiesRuptures += 2;
}

void CEChampTableBase::RetireRupture(CERuptureZone& clHaut, CERuptureZone& clBas)
{
    // If the top half is not a child here, the bottom one and the count stay untouched, which
    // keeps the count in step with the list.
    if (nRetireFils(&clHaut) < 0) return;
    nRetireFils(&clBas);
    m_nPartiesRuptures -= 2;
}

bool CEChampTableBase::bPointSurRupture(POINT pt) const
{
    for (int i = 0; i < m_nPartiesRuptures; ++i)
        if (pGetFils(i)->bPointDans(pt)) return true;
    return false;
}

// ---- Rows and titles ------------------------------------------------------------------------------------------------

int CEChampTableBase::nGetMargesLigne(bool bAvecSeparateur) const
{
    // Only the margins along the direction in which rows follow each other add to a row's height.
    const int nMarges = bSensVertical()
                            ? nLitProp(PROP_ATTMARGEGENERIQUEHAUT) + nLitProp(PROP_ATTMARGEGENERIQUEBAS)
                            : nLitProp(PROP_ATTMARGEGENERIQUEGAUCHE) + nLitProp(PROP_ATTMARGEGENERIQUEDROITE);
    return nMarges + (bAvecSeparateur ? nGetPixelSousCorps() : 0);
}

int CEChampTableBase::nGetHauteurLigneTotale(bool bAvecSeparateur) const
{
    return nLitProp(PROP_ATTHAUTEURLIGNESANSMARGE) + nGetMargesLigne(bAvecSeparateur);
}

int CEChampTableBase::nGetHauteurLigneSansMarges(int nTotale, bool bAvecSeparateur) const
{
    // Reverses nGetHauteurLigneTotale: with margins of 3 and 3 and a separator, 27 gives 20. At
    // least 1 is returned, so a total of 5 gives 1 and not -2; the row then ends up taller than
    // was asked.
    return std::max(1, nTotale - nGetMargesLigne(bAvecSeparateur));
}

void CEChampTableBase::FixeHauteurLigneTotale(int nTotale, bool bAvecSeparateur)
{
    bEcritPropBase(PROP_ATTHAUTEURLIGNESANSMARGE, CAny(nGetHauteurLigneSansMarges(nTotale, bAvecSeparateur)));
}

int CEChampTableBase::nGetHauteurHorsLignes() const
{
    RECT rc;
    bGetRectClient(rc);
    const RECT rcTitres = CalculeRectTitres();
    const SIZE taille = GetTaille();
    // What remains of the size without the stretch from the end of the titles to the end of the
    // view. With a height of 200, a view ending at 190 and titles ending at 30, that is 200 - 160
    // = 40.
    return bSensVertical() ? taille.cy - (rc.bottom - rcTitres.bottom) : taille.cx - (rc.right - rcTitres.right);
}

int CEChampTableBase::nGetHauteurTitre() const { return nLitAttribut(*this, PARTIE_TITRE, ATTRIBUT_HAUTEUR); }

void CEChampTableBase::FixeHauteurTitre(int nHauteur)
{
    pGetObjetChamp()->EcritAttribut(PARTIE_TITRE, ATTRIBUT_HAUTEUR, 0, CAny(nHauteur));
}

// At least one pixel of the table stays outside the title.
int CEChampTableBase::nGetHauteurTitreMax() const { return (bSensVertical() ? GetTaille().cy : GetTaille().cx) - 1; }

RECT CEChampTableBase::CalculeRectTitres() const
{
    RECT rc;
    bGetRectZone(ZONE_BANDEAU, -1, rc);
    return rc;
}

int CEChampTableBase::nHauteurTitreDepuisBandeau(int nBandeau) const
{
    CGrilleSurEntete clGrille;
    if (!bLitSurEntetes(clGrille)) return std::max(1, nBandeau);
    const int nLignes = clGrille.nGetLignes();
    RECT rcPremiere{}, rcDerniere{}; // the last one may need more for turned titles
    bGetRectZone(ZONE_BANDEAU, 0, rcPremiere);
    bGetRectZone(ZONE_BANDEAU, nLignes - 1, rcDerniere);
    const LONG nDerniere = bSensVertical() ? rcDerniere.nHauteur() : rcDerniere.nLargeur(),
               nPremiere = bSensVertical() ? rcPremiere.nHauteur() : rcPremiere.nLargeur();
    int n = nBandeau / nLignes;
    // A taller last line keeps its extent and the others share the rest. For a band of 90 with 3
    // lines, the first 20 and the last 50, the even share is 30 but (90 - 50) / 2 = 20, so 20 is
    // taken. With a single line both rectangles are the same and the division by nLignes - 1 is
    // not reached.
    if (nDerniere > nPremiere) n = std::min<int>(n, (nBandeau - nDerniere) / (nLignes - 1));
    return std::max(1, n);
}

bool CEChampTableBase::bTitresDessinesParLive() const
{
    CGrilleSurEntete clGrille;
    return bLitSurEntetes(clGrille);
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

bool CEChampTableBase::bGetRectClient(RECT& rc, int) const { return bGetRectZone(ZONE_VUE, -1, rc); }

int CEChampTableBase::nGetDepassement() const
{
    RECT rc;
    bGetRectClient(rc);
    // There must be at least one column, or the pointer is null; the callers here check that
    // first.
    const RECT rcDerniere = pGetDerniereColonneVisible()->GetRect();
    // Scrolling shifts the columns back, so the scroll position is added again. A last column
    // ending at 250 in a view ending at 300, scrolled by 100, exceeds it by 50. The result is
    // negative when the columns end short of the edge.
    return (bSensVertical() ? rcDerniere.right - rc.right : rcDerniere.bottom - rc.bottom) + nGetPositionAscenseur();
}

bool CEChampTableBase::bGetTailleContenu(int& cx, int& cy) const
{
    // The results are differences from the present size, not sizes: bGetTailleAjustee adds them to
    // it. The direction in which rows follow each other stays 0.
    cx = cy = 0;
    if (nGetNbColonnes() == 0) return false;
    (bSensVertical() ? cx : cy) = nGetDepassement();
    return true;
}

// The table gets as long as its columns.
bool CEChampTableBase::bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const
{
    int dx, dy;
    if (!bGetTailleContenu(dx, dy)) return false;
    rc = GetRect();
    // Without the label only the body is measured, yet rc keeps the table's corner and takes the
    // new size from there.
    const RECT rcMesure = bAvecLibelle ? rc : pGetObjetLibelle()->GetRectCorps(rc);
    taille = {rcMesure.nLargeur() + dx, rcMesure.nHauteur() + dy};
    rc = {rc.left, rc.top, rc.left + taille.cx, rc.top + taille.cy};
    return true;
}

void CEChampTableBase::ModifieTaille(SIZE taille, bool bComplet)
{
    // Size, overshoot and column widths are taken before the base resizes the table, because the
    // shares below are worked out from the old state.
    const SIZE tailleAvant = GetTaille();
    const int nDepassement = nGetNbColonnes() > 0 ? nGetDepassement() : 0;
    // Stands in when no anchor memory is found, so the code below needs no second path. What it
    // notes is gone when the method returns.
    CAncresVivantes clSansFenetre;
    CAncresVivantes& clAncres = pGetAncres(*this) ? *pGetAncres(*this) : clSansFenetre;
    const std::vector<int> tabLargeurs = tabGetLargeursColonnes(*this);
    std::vector<std::int64_t> tabExactes, tabRestes;
    for (const CEColonneDeTable* pcl : tabGetColonnes()) {
        const auto [nExacte, nReste] = clAncres.stGetLargeur(*pcl->pGetObjetAssocie());
        tabExactes.push_back(nExacte);
        tabRestes.push_back(nReste);
    }
    // Columns that are longer than the table scroll, unless they are so because it got too small for them; where no bar
    // was wanted for the rest, it lies under the frame.
    RECT rcAscenseur;
    const bool bCouchees = bSensVertical(),
               bAutomatique = !nLitProp(bCouchees ? PROP_ATTMODEASCHORIZ : PROP_ATTMODEASCVERT);
    // Decided before the resize, as the scroll bar must be looked for in the old layout. Columns
    // scroll if they exceed the view, were not squeezed, and either the bar's mode is not
    // automatic or the bar is really there.
    const bool bDefilent =
        nDepassement > 0 && !bSerrees(tabLargeurs, tabExactes) &&
        (!bAutomatique || bGetRectZone(bCouchees ? ZONE_ASCENSEURH : ZONE_ASCENSEURV, -1, rcAscenseur));
    CEChamp::ModifieTaille(taille, bComplet);
    // Taken from the size that the base really set, which need not be the one asked for.
    const int nDelta = bCouchees ? GetTaille().cx - tailleAvant.cx : GetTaille().cy - tailleAvant.cy;
    if (!bComplet || nGetNbColonnes() == 0 || nDelta == 0) return;
    const std::vector<int> tabTaux = tabGetTauxColonnes(*pGetChampVivant());
    // Remainders are kept in thousandths of a pixel. Scrolling columns start again from their
    // present widths, so 80 becomes 80000.
    if (bDefilent) std::ranges::transform(tabLargeurs, tabRestes.begin(), [](int n) { return std::int64_t{n} * 1000; });
    // Columns that don't scroll shrink by no more than they can give: for a change of -50 with 30
    // to give, the part is -30. Growth passes unchanged.
    const int nPart = bDefilent ? nGetPartDefilantes(nDelta, nDepassement)
                                : std::max(nDelta, -nGetRendable(tabLargeurs, tabRestes, tabTaux));
    // The last argument is the room left behind the columns: an overshoot of -20 is passed as 20.
    // For scrolling columns it is 0.
    const std::vector<int> tabApres =
        tabPartageExacte(tabLargeurs, tabExactes, tabTaux, nPart, bDefilent ? 0 : -nDepassement);
    for (int i = 0; i < nGetNbColonnes(); ++i) {
        pGetColonneDeTable(i)->EcritLargeur(tabApres[i]);
        // The column gets whole pixels; the finer values go to the anchor memory, where the next
        // resize reads them with stGetLargeur.
        clAncres.FixeLargeur(*pGetColonneDeTable(i)->pGetObjetAssocie(), {tabExactes[i], tabRestes[i]});
    }
    AppliquePosition(false);
}

// ---- Storage --------------------------------------------------------------------------------------------------------
// Behind the common part, sized: a length and that many bytes of what the live control keeps beside its values. Formats
// before 11 lack the size, the type's revision 0 lacks them all.

ITableVivante& CEChampTableBase::clGetTableVivante() const { return dynamic_cast<ITableVivante&>(*pGetChampVivant()); }

bool CEChampTableBase::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChamp::bToBuffer(clBuffer, dwOptions)) return false;
    // The mark returned here must go to nFinBlocTaille once the content is written. The length is
    // written even for an empty part, since bFromBuffer reads it whenever the type's revision is
    // not 0.
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    const CSimpleBuffer& clPartie = clGetTableVivante().clGetPartiePerso();
    clBuffer.EcritEntier(clPartie.nGetTaille());
    clBuffer.Ecrit(clPartie.pGetDonnees(), clPartie.nGetTaille());
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

bool CEChampTableBase::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    constexpr BYTE VERSION_AVEC_BLOCS = 11;
    // Read into a local because the caller may pass no pwVersion, while the version is needed here
    // in any case. The low byte is the format, the high byte the type's revision: 0x010B is format
    // 11, revision 1.
    WORD wVersion = 0;
    if (!CEChamp::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    if (pwVersion) *pwVersion = wVersion;
    const bool bBloc = LOBYTE(wVersion) >= VERSION_AVEC_BLOCS;
    // The part must end before nFin: the end of the block, or that of the whole buffer in formats
    // without one.
    const DWORD nFin = bBloc ? nLitBlocEntier(clBuffer) : clBuffer.nGetTailleActuelle();
    CSimpleBuffer clPartie;
    if (HIBYTE(wVersion) != 0) {
        // The declarators run from left to right, so nDebut is the position behind the length.
        const DWORD nPartie = clBuffer.LitEntier<DWORD>(), nDebut = clBuffer.nGetPosition();
        // The length is compared with the space left rather than added to nDebut, as a huge length
        // would wrap around in a DWORD. The first test keeps the subtraction from wrapping too.
        if (nDebut > nFin || nPartie > nFin - nDebut) throw CErreurLectureBuffer();
        clPartie.Copie(clBuffer.pGetDonnees() + nDebut, nPartie);
        clBuffer.SePositionne(nDebut + nPartie);
    }
    // Also done with an empty part, so that a table read from revision 0 doesn't keep its former
    // content.
    clGetTableVivante().FixePartiePerso(clPartie);
    // Goes to the end of the block even if more bytes follow the part, so the next reader starts
    // in the right place.
    if (bBloc) clBuffer.SePositionne(nFin);
    return true;
}

CEChamp::eLECTURE CEChampTableBase::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                     const CXYString& sRepertoireCible, DWORD dwOptions)
{
    // The breaks with a style of their own are listed before the base reads the data, and get it
    // again only if that reading succeeded.
    const std::vector<CERuptureZone*> tabRuptures = ListeRupturesStyleSpecifique(*this, dwOptions);
    const eLECTURE eResultat = CEChamp::nLitDonneesChamp(clBuffer, sRepertoireSource, sRepertoireCible, dwOptions);
    if (eResultat == LECTURE_OK) ReappliqueStyleRuptures(*this, tabRuptures, sRepertoireCible);
    return eResultat;
}

// The table is declared again behind its columns: they belong to its type.
void CEChampTableBase::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    CTElementConteneur::DeclareElement(clCollecteur, sPrefixe);
    if (nGetNbColonnes() > 0) DeclareElementSeul(clCollecteur, sPrefixe);
}

// ---- Questions about any element ------------------------------------------------------------------------------------

namespace {
// An element that is not a table simply gives false.
bool bTableAvecContenu(const CEBase& clElement, int nType)
{
    const CEChampTableBase* pclTable = clElement.pCastCEChampTableBase();
    return pclTable && std::ranges::count(pclTable->tabGetColonnes(), nType, &CEColonneDeTable::nGetTypeContenu);
}
} // namespace

bool bColonneSuperChamp(const CEBase& clElement)
{
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    return pclColonne && pclColonne->nGetTypeContenu() == CONTENU_SUPERCHAMP;
}

bool bTableAvecColonneSuperChamp(const CEBase& clElement) { return bTableAvecContenu(clElement, CONTENU_SUPERCHAMP); }

bool bTableAvecColonneGantt(const CEBase& clElement) { return bTableAvecContenu(clElement, CONTENU_GANTT); }

// Climbs from the element itself through its parents. Columns without a table, or in a table that
// bTableComplete refuses, are passed over; the first one in a full table settles the answer, and
// gives null if its content is of another kind. ppclColonne may be null and is set only on
// success.
CEChampTableBase* pGetTableDeColonne(CEBase& clElement, CEColonneDeTable** ppclColonne)
{
    for (CEBase* pcl = &clElement; pcl; pcl = pcl->pGetParentBase()) {
        CEColonneDeTable* pclColonne = pcl->pCastCEColonneDeTable();
        if (!pclColonne || !pclColonne->pGetTable() || !bTableComplete(*pclColonne->pGetTable())) continue;
        if (!bColonneSuperChamp(*pclColonne)) return nullptr;
        if (ppclColonne) *ppclColonne = pclColonne;
        return pclColonne->pGetTable();
    }
    return nullptr;
}
