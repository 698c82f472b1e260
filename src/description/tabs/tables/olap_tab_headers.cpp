// The headers of a pivot table: where they stand, the tree of one axis, and what its selected row is about: the files
// of a hierarchy, what a link shows, or one level.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/tabs/tables/olap_tab.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/tables/olap_dimension_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {

// Fields and project variables of the window, reached by name at run time. The last two are read
// through the same calls as a field: together they tell which header table was clicked and on
// which row. The code here reads them and doesn't set them, so whoever uses them must check them
// against the table as it stands now.
constexpr const char16_t *DETAIL = u"FIDetailDimension", *NOM = u"NOM_DIMENSION", *PARTIES = u"INT_PourDate",
                         *AFFICHER = u"INT_AfficherDate", *LIGNE_CLIQUEE = u"gnIndiceClic",
                         *TABLE_CLIQUEE = u"gsNomTablePourMenu";
// Plans of the DETAIL field. A level and a link share PLAN_ENTETE, a hierarchy has PLAN_CHAINAGE,
// and PLAN_AUCUN is for a row that stands for no object or for no row at all.
constexpr int PLAN_ENTETE = 1, PLAN_AUCUN = 2, PLAN_CHAINAGE = 3;
constexpr UINT IDS_COLONNE = 21832, IDS_LIAISONS = 72113, IDS_EDITER = 92306, IDS_VALIDER = 92307;
constexpr int SANS_PARENT = -1;

// Full names of the four columns that each header table and the tree have alike, so one piece of
// code can fill them all. For a table "T" the text column is "T.ColAffichage". The three pointer
// columns hold bare addresses of objects that the axes own: a row must be written again or removed
// once its object goes, before anyone follows the pointer.
struct CNomsColonnesEntete
{
    explicit CNomsColonnesEntete(const char16_t* pszTable)
        : sAffichage(sChaineFormatee(u"%s.ColAffichage", pszTable)),
          sHierarchie(sChaineFormatee(u"%s.ColPtrHierarchie", pszTable)),
          sLiaison(sChaineFormatee(u"%s.ColPtrLiaisonDimension", pszTable)),
          sDimension(sChaineFormatee(u"%s.ColPtrDimension", pszTable))
    {
    }
    // A row is about one of them.
    void EcritObjet(int nLigne, const void* pHierarchie, const void* pLiaison, const void* pDimension) const
    {
        // All three columns are written, nulls included, because a row can be reused. An address
        // left in another column would make nLigneDe find the wrong row and SelectionneLigneDetail
        // open the wrong detail.
        EcritPointeurChampInd(sHierarchie, nLigne, pHierarchie);
        EcritPointeurChampInd(sLiaison, nLigne, pLiaison);
        EcritPointeurChampInd(sDimension, nLigne, pDimension);
    }

    const CXYString sAffichage, sHierarchie, sLiaison, sDimension;
};

// Gives the number of the new row, which callers need for writing its cells and for hanging
// further rows below it. SANS_PARENT makes it a root.
int nAjouteLigne(const char16_t* pszTable, int nParent) { return nTableAjouteFils(pszTable, nParent, u""); }
// Callers go on writing to nLigne after this call, so they count on the row itself keeping its
// place and its number while what hangs below it goes.
void SupprimeLignesSous(int nLigne) { nAppelleKSE(1, 314, 0, ARBRE_ENTETES, nLigne); }

// The colour is given as a role that the host turns into its own value. Without a colour service
// the row keeps the colour it has.
void EcritCouleur(int nLigne, int nPropriete, int nRole)
{
    if (IServiceCouleurHote* pcl = pGetServiceCouleurHote())
        EcritPropChampInd(ARBRE_ENTETES, nLigne, nPropriete, static_cast<int>(pcl->nGetCouleur(nRole)));
}

void EcritImage(const char16_t* pszTable, int nLigne, const char16_t* pszImage)
{
    // The picture's path is the value of a field of the window. It is set for both the folded and
    // the unfolded state, so opening a branch doesn't change the sign on its row.
    const CXYString sImage = sLitValeurChamp(pszImage);
    EcritPropChampInd(pszTable, nLigne, PROP_IMAGEPLIEE, sImage);
    EcritPropChampInd(pszTable, nLigne, PROP_IMAGEDEPLIEE, sImage);
}

// Shows in three ways whether something is displayed: picture, bold and colour. The colour is set
// for the hidden case alone, which is enough for rows just added, as they are in
// AjouteLignesLiaison. A caller that reuses a hidden row would have to reset the colour itself.
void EcritVisibilite(int nLigne, bool bVisible)
{
    constexpr int COULEUR_MASQUEE = 97;
    EcritImage(ARBRE_ENTETES, nLigne, bVisible ? u"IMG_Voir" : u"IMG_LiaisonNonVisible");
    EcritPropChampInd(ARBRE_ENTETES, nLigne, PROP_GRAS, bVisible);
    if (!bVisible) EcritCouleur(nLigne, 20, COULEUR_MASQUEE);
}

// Names a link by what it shows, else by its file.
CXYString sDecritLiaison(const CInfoLiaisonDimensionOlapEd& cl)
{
    // Three steps: the text of the shown item, then the description of the source if that text is
    // empty, then the file name for a link that shows nothing.
    const CXYString sTexte = cl.bNiveauAffiche() ? cl.m_clAffichage.sGetTexte(cl.m_sFichier) : CXYString();
    if (!sTexte.bEstVide()) return sTexte;
    return cl.bNiveauAffiche() ? sTexteSource(cl.m_clAffichage) : cl.m_sFichier;
}

} // namespace

// ---- The tables of the first page -----------------------------------------------------------------------------------

void CFOngletTableOlap::RemplitTablesEntetes()
{
    // Each axis is loaded before its table is filled, since RemplitTableEntete reads m_tabAxes and
    // puts the addresses of its levels in the rows.
    m_tabElements = tabGetElementsDimensions();
    for (int i = 0; i < NB_AXES; ++i) {
        m_tabAxes[i].Charge(m_clTable, i);
        RemplitTableEntete(i);
    }
}

// Makes a flat list of the displayed levels of one axis, whichever hierarchy they belong to.
// Hidden levels and the links between files don't appear here; the tree of the axis has those.
void CFOngletTableOlap::RemplitTableEntete(int nAxe)
{
    const char16_t* pszTable = TABLES_ENTETES[nAxe];
    const CNomsColonnesEntete clNoms(pszTable);
    // Lives until the method returns, so it covers the emptying of the table as well as all the
    // rows added after it.
    const CBasculeProprieteChamp clSansDessin(pszTable);
    nTableVide(pszTable);
    CNiveauxOlapEd tabNiveaux;
    m_tabAxes[nAxe].AjouteNiveauxAffiches(tabNiveaux);
    for (const CInfoDimensionOlapEd* pcl : tabNiveaux) {
        CXYString sTexte = sDecritLiaison(pcl->m_clLiaison);
        // A part of a date is added in brackets, as several levels of one link would otherwise
        // read the same: an item "Order date" gives "Order date  (Year)" and "Order date
        // (Month)". A type without a name leaves the text alone.
        if (const CXYString sPartie = sGetNomTypeDate(pcl->nGetType()); !sPartie.bEstVide())
            sTexte = sChaineFormatee(u"%s  (%s)", sTexte.sGetChaine(), sPartie.sGetChaine());
        const int nLigne = nAjouteLigne(pszTable, SANS_PARENT);
        EcritValeurChampInd(clNoms.sAffichage, nLigne, sTexte);
        EcritImage(pszTable, nLigne, u"IMG_Voir");
        // DeplaceHierarchieVersAxe reads this pointer back to find which hierarchy the clicked row
        // belongs to.
        clNoms.EcritObjet(nLigne, nullptr, nullptr, pcl);
    }
}

// ---- Moving between axes --------------------------------------------------------------------------------------------

CInfoHierachyOlapEd* CFOngletTableOlap::pGetHierarchie(const CInfoLiaisonDimensionOlapEd& clLiaison) const
{
    // Compares addresses, not file names, because two links may go through the same file. The
    // result is null for a link that isn't in any of the axes.
    for (const CInfoAxeOlapEd& clAxe : m_tabAxes)
        for (const auto& clHierarchie : clAxe.tabGetHierarchies())
            for (const auto& cl : clHierarchie->m_tabLiaisons)
                if (cl.pclGet() == &clLiaison) return clHierarchie.pclGet();
    return nullptr;
}

// The pointer returned points into m_tabAxes. Callers subtract m_tabAxes.data() from it to get the
// axis number, so it must stay an element of that array.
CInfoAxeOlapEd* CFOngletTableOlap::pGetAxe(const CInfoHierachyOlapEd& clHierarchie)
{
    const auto it = std::ranges::find_if(m_tabAxes, [&](const auto& cl) { return cl.nIndice(clHierarchie) >= 0; });
    return it == m_tabAxes.end() ? nullptr : &*it;
}

// A table doesn't offer to move its headers to itself, nor to exchange the others'.
void CFOngletTableOlap::OnMenuEntete()
{
    // nAxeSans is the axis whose table hides the option. For a move it is the target: "to rows" is
    // hidden on the table of rows. For an exchange it is the axis that takes no part: exchanging
    // rows and columns is hidden on the table of filters.
    constexpr struct
    {
        const char16_t* pszOption;
        int nAxeSans;
        bool bDeplace;
    } OPTIONS[] = {
        {u"OptCtx_DeplacerHVersLignes", AXE_LIGNES, true},      {u"OptCtx_DeplacerHVersColonnes", AXE_COLONNES, true},
        {u"OptCtx_DeplacerHAutreDim", AXE_FILTRES, true},       {u"OptCtx_EchangerLigneColonnes", AXE_FILTRES, false},
        {u"OptCtx_EchangerLigneAutreDim", AXE_COLONNES, false}, {u"OptCtx_EchangerColonneAutreDim", AXE_LIGNES, false}};
    const CXYString sTable = sNomChampEnCours();
    if (sTable.bEstVide()) return;
    for (const auto& st : OPTIONS) {
        AfficheMasqueChamp(st.pszOption, !bMemeNom(sTable, TABLES_ENTETES[st.nAxeSans]));
        // A move needs a header, so it is greyed when the click wasn't on a row. An exchange
        // concerns whole axes and needs none.
        if (st.bDeplace) ActiveDesactiveChamp(st.pszOption, nLitValeurChamp(LIGNE_CLIQUEE) > 0);
    }
}

// The tables only know the headers that there are while they are shown.
void CFOngletTableOlap::DeplaceHierarchieVersAxe(int nAxe)
{
    const CXYString sTable = sLitValeurChamp(TABLE_CLIQUEE);
    const int nLigne = nLitValeurChamp(LIGNE_CLIQUEE);
    // Table and row come from variables set at the click, so they are checked against the current
    // page and the current number of rows. Valid rows go from 1 to nTableNombre.
    if (m_ePage != PAGE_GENERALE || sTable.bEstVide() || nLigne <= 0 || nLigne > nTableNombre(sTable)) return;
    // A row is about one level, but a move takes its whole hierarchy. The path goes from the level
    // to its link, then to the hierarchy that holds the link, and then to the axis.
    const auto* pclDimension =
        static_cast<CInfoDimensionOlapEd*>(pLitPointeurChampInd(CNomsColonnesEntete(sTable).sDimension, nLigne));
    CInfoHierachyOlapEd* pclHierarchie = pclDimension ? pGetHierarchie(pclDimension->m_clLiaison) : nullptr;
    // Must be looked up before AjouteHierarchie: pGetAxe searches by content, and after the move
    // it could no longer tell which table the hierarchy came from.
    CInfoAxeOlapEd* pclAvant = pclHierarchie ? pGetAxe(*pclHierarchie) : nullptr;
    if (!pclAvant) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    m_tabAxes[nAxe].AjouteHierarchie(*pclHierarchie);
    // Both tables have to be filled again, since one lost rows and the other gained them.
    RemplitTableEntete(static_cast<int>(pclAvant - m_tabAxes.data()));
    RemplitTableEntete(nAxe);
}

// Trades all the hierarchies of two axes. Off the general page nothing happens, as the tables
// refilled here belong to that page.
void CFOngletTableOlap::EchangeAxes(int nAxe, int nAutre)
{
    if (m_ePage != PAGE_GENERALE) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    m_tabAxes[nAxe].EchangeHierarchies(m_tabAxes[nAutre]);
    RemplitTableEntete(nAxe);
    RemplitTableEntete(nAutre);
}

void CFOngletTableOlap::RemplaceFichierSource(const CXYString& sAncien, const CXYString& sNouveau)
{
    // An empty old name has to be refused: it would match every empty source below and give it the
    // new file.
    if (bMemeNom(sAncien, sNouveau) || sAncien.bEstVide()) return;
    const int nAncien = sAncien.nGetLongueur();
    // For names that are a file and nothing else. The whole name must match, unlike the keys
    // further down, where the file is just the part before the point.
    const auto Remplace = [&](CXYString& sNom) {
        if (bMemeNom(sNom, sAncien)) sNom = sNouveau;
    };
    for (int i = 0; i < NB_AXES; ++i) {
        for (const auto& clHierarchie : m_tabAxes[i].tabGetHierarchies())
            for (const auto& cl : clHierarchie->m_tabLiaisons) {
                Remplace(cl->m_sFichier);
                Remplace(cl->m_clAffichage.m_sSource);
                Remplace(cl->m_clFiltre.m_sSource);
                // Keys read "file.item". With the old file "Client", 6 characters long,
                // "Client.City" has its point at index 6 and its first 6 characters match, so
                // ".City" is put after the new name. "ClientOld.City" has an "O" at index 6 and
                // stays. The length test comes first so that the index is within the text.
                for (CXYString* ps : {&cl->m_sClePrecedente, &cl->m_sCleSuivante})
                    if (ps->nGetLongueur() > nAncien && (*ps)[nAncien] == u'.' &&
                        bMemeNom(ps->Gauche(nAncien), sAncien))
                        *ps = sChaineFormatee(u"%s%s", sNouveau.sGetChaine(), ps->Milieu(nAncien).sGetChaine());
            }
        RemplitTableEntete(i);
    }
}

// ---- The tree of one axis -------------------------------------------------------------------------------------------

int CFOngletTableOlap::nLigneDe(const void* pObjet) const
{
    // Rows count from 1, so 0 means "not in the tree". Null has to be turned away here: unused
    // pointer cells hold null, and the search would answer with the first row that has one.
    if (!pObjet) return 0;
    const CNomsColonnesEntete clNoms(ARBRE_ENTETES);
    for (int i = 1, nNb = nTableNombre(ARBRE_ENTETES); i <= nNb; ++i)
        for (const CXYString* ps : {&clNoms.sDimension, &clNoms.sLiaison, &clNoms.sHierarchie})
            if (pLitPointeurChampInd(*ps, i) == pObjet) return i;
    return 0;
}

// Builds the whole tree of an axis again, so row numbers taken before are void and no selection is
// restored. The callers find their row again afterwards, by object, with nLigneDe.
void CFOngletTableOlap::RemplitDetailEntete(int nAxe)
{
    const CBasculeProprieteChamp clSansDessin(ARBRE_ENTETES);
    nTableVide(ARBRE_ENTETES);
    for (const auto& cl : m_tabAxes[nAxe].tabGetHierarchies())
        AjouteLigneHierarchie(*cl, nAjouteLigne(ARBRE_ENTETES, SANS_PARENT));
}

// The word on the left, and on the right what a click does.
void CFOngletTableOlap::AjouteLigneHierarchie(CInfoHierachyOlapEd& clHierarchie, int nLigne)
{
    // The two %s are the word for the links and the label of the edit action, in that order. The
    // rest is formatting that must reach the cell unchanged.
    constexpr const char16_t* FORMAT = u"\033CGV(\036%s\036)\033CDV(\036\033TG\033PT7T\033PI+(%s)\033PI-\036)";
    constexpr int COULEUR_TEXTE = 83;
    const CNomsColonnesEntete clNoms(ARBRE_ENTETES);
    // The row may be an existing one, as when RafraichitLiaison or OnSelectionDetail calls.
    // Clearing its branch first avoids showing the links twice, or beside the confirmation row.
    SupprimeLignesSous(nLigne);
    EcritValeurChampInd(
        clNoms.sAffichage, nLigne,
        sChaineFormatee(FORMAT, sTexteRessource(IDS_LIAISONS).sGetChaine(), sTexteRessource(IDS_EDITER).sGetChaine()));
    clNoms.EcritObjet(nLigne, &clHierarchie, nullptr, nullptr);
    EcritImage(ARBRE_ENTETES, nLigne, u"IMG_Liaison");
    EcritPropChampInd(ARBRE_ENTETES, nLigne, PROP_GRAS, true);
    EcritCouleur(nLigne, 20, COULEUR_TEXTE);
    // Starts with the first link; AjouteLignesLiaison goes on to the others by itself. A hierarchy
    // without links has just its title row.
    if (!clHierarchie.m_tabLiaisons.empty()) AjouteLignesLiaison(clHierarchie, 0, nAjouteLigne(ARBRE_ENTETES, nLigne));
}

// Writes link nIndice in a row that exists already, then calls itself for the next link below it,
// so the depth in the tree follows the path from file to file. An index past the end throws,
// through at().
void CFOngletTableOlap::AjouteLignesLiaison(CInfoHierachyOlapEd& clHierarchie, std::size_t nIndice, int nLigne)
{
    const CNomsColonnesEntete clNoms(ARBRE_ENTETES);
    SupprimeLignesSous(nLigne);
    CInfoLiaisonDimensionOlapEd& clLiaison = *clHierarchie.m_tabLiaisons.at(nIndice);
    EcritValeurChampInd(clNoms.sAffichage, nLigne, sDecritLiaison(clLiaison));
    EcritVisibilite(nLigne, clLiaison.bNiveauAffiche());
    // More than one level means a date split into parts. Such a link has a row of its own with its
    // parts below. A link with a single level has one row, and that row stands for the level, so
    // nLigneDe finds nothing for the link itself. Callers that look for a link must be ready to
    // fall back on its level.
    const bool bDate = clLiaison.m_tabNiveaux.size() > 1;
    clNoms.EcritObjet(nLigne, nullptr, bDate ? &clLiaison : nullptr,
                      bDate || clLiaison.m_tabNiveaux.empty() ? nullptr : clLiaison.m_tabNiveaux.front().pclGet());
    // The next link hangs below the last row written. For a link A with one level, a date link B
    // with parts and then a link C: B is under A, the parts are side by side under B, and C is
    // under the last of the parts.
    int nDerniere = nLigne;
    for (std::size_t i = 0; bDate && i < clLiaison.m_tabNiveaux.size(); ++i) {
        const CInfoDimensionOlapEd& clNiveau = *clLiaison.m_tabNiveaux[i];
        nDerniere = nAjouteLigne(ARBRE_ENTETES, nLigne);
        EcritValeurChampInd(clNoms.sAffichage, nDerniere, sGetNomTypeDate(clNiveau.nGetType()));
        // Hidden parts get a row too, greyed, so that they can be selected and switched on.
        EcritVisibilite(nDerniere, clNiveau.m_bAffiche);
        clNoms.EcritObjet(nDerniere, nullptr, nullptr, &clNiveau);
    }
    if (nIndice + 1 < clHierarchie.m_tabLiaisons.size())
        AjouteLignesLiaison(clHierarchie, nIndice + 1, nAjouteLigne(ARBRE_ENTETES, nDerniere));
}

// While a hierarchy is being edited, its links give way to a single row that asks for
// confirmation. That row has no object. Clicking it is a change of selection like another:
// OnSelectionDetail stores the hierarchy and puts the links back.
void CFOngletTableOlap::AjouteLigneValidation(const CInfoHierachyOlapEd& clHierarchie)
{
    constexpr int COULEUR_INVITE = 86;
    const int nHierarchie = nLigneDe(&clHierarchie);
    if (!nHierarchie) return;
    SupprimeLignesSous(nHierarchie);
    const int nLigne = nAjouteLigne(ARBRE_ENTETES, nHierarchie);
    EcritValeurChampInd(CNomsColonnesEntete(ARBRE_ENTETES).sAffichage, nLigne, sTexteRessource(IDS_VALIDER));
    EcritPropChampInd(ARBRE_ENTETES, nLigne, PROP_GRAS, true);
    EcritCouleur(nLigne, 20, COULEUR_INVITE);
    // Twice the usual height: with rows of 20, this one gets 40.
    EcritPropChampInd(ARBRE_ENTETES, nLigne, PROP_HAUTEURVIVANTE,
                      2 * nLitPropEntierChamp(ARBRE_ENTETES, PROP_HAUTEURLIGNE));
}

// Shows anew the rows of a link and of those that follow it; the selected row stays.
void CFOngletTableOlap::RafraichitLiaison(CInfoLiaisonDimensionOlapEd& clLiaison)
{
    // The whole hierarchy is written again rather than the link, as the links after it are nested
    // in its rows.
    CInfoHierachyOlapEd* pclHierarchie = pGetHierarchie(clLiaison);
    const int nHierarchie = pclHierarchie ? nLigneDe(pclHierarchie) : 0;
    if (!nHierarchie) return;
    const CBasculeProprieteChamp clSansDessin(ARBRE_ENTETES);
    AjouteLigneHierarchie(*pclHierarchie, nHierarchie);
    nTableDeselectionne(ARBRE_ENTETES);
    // The selection is found by object, since numbers may have shifted. A caller that replaced the
    // levels of the link must have cleared m_pclDimensionCourante before. If neither object has a
    // row, nothing is selected.
    if (const int n = m_pclDimensionCourante ? nLigneDe(m_pclDimensionCourante) : nLigneDe(m_pclLiaisonCourante))
        nTableSelectionne(ARBRE_ENTETES, n);
}

// Sets the three current pointers, which the other methods use to know what the detail is about,
// then shows the matching detail. EcritObjet leaves at most one of them set. Nothing is saved
// here: whoever wants to keep what was typed calls bValideDetailCourant first. Row 0 means no
// selection.
void CFOngletTableOlap::SelectionneLigneDetail(int nLigne)
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    const CNomsColonnesEntete clNoms(ARBRE_ENTETES);
    nTableDeselectionne(ARBRE_ENTETES);
    // Cleared before the row is read, so that with row 0 no object of the former selection
    // remains.
    m_pclDimensionCourante = nullptr;
    m_pclLiaisonCourante = nullptr;
    m_pclHierarchieCourante = nullptr;
    if (nLigne > 0) {
        nTableSelectionne(ARBRE_ENTETES, nLigne);
        m_pclDimensionCourante = static_cast<CInfoDimensionOlapEd*>(pLitPointeurChampInd(clNoms.sDimension, nLigne));
        m_pclLiaisonCourante = static_cast<CInfoLiaisonDimensionOlapEd*>(pLitPointeurChampInd(clNoms.sLiaison, nLigne));
        m_pclHierarchieCourante = static_cast<CInfoHierachyOlapEd*>(pLitPointeurChampInd(clNoms.sHierarchie, nLigne));
    }
    if (m_pclDimensionCourante) return AfficheDetailDimension();
    if (m_pclLiaisonCourante) return AfficheDetailLiaison();
    if (m_pclHierarchieCourante) return AfficheDetailHierarchie();
    // Reached without a row, or on a row without an object such as the confirmation row. The
    // source control is then emptied of its item and keeps just the file.
    EcritPlanChamp(DETAIL, PLAN_AUCUN);
    m_clSourceAffichee.SetSource(CAttSourceRubVarProc_RubAffDimension(), sGetFichierSource());
}

// The details go to what was selected before.
void CFOngletTableOlap::OnSelectionDetail()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    const int nLigne = nTableSelection(ARBRE_ENTETES, 1);
    const void* pAvant = m_pclDimensionCourante ? static_cast<const void*>(m_pclDimensionCourante)
                         : m_pclLiaisonCourante ? static_cast<const void*>(m_pclLiaisonCourante)
                                                : m_pclHierarchieCourante;
    // Gives 0 when nothing was selected or the object has left the tree; there is then nothing to
    // store.
    const int nAvant = nLigneDe(pAvant);
    if (nAvant && nAvant == nLigne) return;
    if (nAvant) {
        // The table has already moved its selection to the new row. If the user goes back on the
        // question, the former row is selected again and its detail stays as it was.
        if (!bValideDetailCourant(true)) {
            nTableDeselectionne(ARBRE_ENTETES);
            nTableSelectionne(ARBRE_ENTETES, nAvant);
            return;
        }
        // For a hierarchy this replaces the confirmation row with the links just stored. For a
        // link or a level, text and picture may have changed with what was stored.
        if (m_pclHierarchieCourante)
            AjouteLigneHierarchie(*m_pclHierarchieCourante, nAvant);
        else
            RafraichitLiaison(m_pclDimensionCourante ? m_pclDimensionCourante->m_clLiaison : *m_pclLiaisonCourante);
    }
    // The tree may have become shorter meanwhile. A number past its end selects nothing.
    SelectionneLigneDetail(nLigne <= nTableNombre(ARBRE_ENTETES) ? nLigne : 0);
}

void CFOngletTableOlap::OnAjouteEntete()
{
    // bValideDetailCourant comes last in the test because it can ask a question and stores values,
    // which must not happen when the page or the source rules out adding anyway.
    const CXYString sSource = sGetFichierSource();
    if (m_ePage == PAGE_GENERALE || m_ePage == PAGE_MESURES || sSource.bEstVide() || !bValideDetailCourant(true))
        return;
    const int nAxe = nGetAxe(m_ePage);
    CFAjouteDimension clAjout(*this, m_tabAxes[nAxe], sSource, clGetGestionLiaison(*this), pHandleFenetre());
    if (clAjout.nOuvreModal() != DIALOGUE_VALIDE) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    RemplitDetailEntete(nAxe);
    // A level has its own row in both cases. If the dialog's dimension has none, the row of the
    // link is taken, which a split date has.
    const int nDimension = nLigneDe(clAjout.pGetDimension());
    SelectionneLigneDetail(nDimension ? nDimension : nLigneDe(clAjout.pGetLiaison()));
}

// Adds nothing itself: it selects the hierarchy of the current link, whose detail shows the path
// of files that can be extended. With a hierarchy already selected there is no current link and
// nothing happens.
void CFOngletTableOlap::OnAjouteNiveau()
{
    const CInfoLiaisonDimensionOlapEd* pclLiaison =
        m_pclDimensionCourante ? &m_pclDimensionCourante->m_clLiaison : m_pclLiaisonCourante;
    if (!pclLiaison || !bValideDetailCourant(true)) return;
    SelectionneLigneDetail(nLigneDe(pGetHierarchie(*pclLiaison)));
}

void CFOngletTableOlap::OnSupprimeEntete()
{
    CInfoAxeOlapEd* pclAxe = m_pclHierarchieCourante ? pGetAxe(*m_pclHierarchieCourante) : nullptr;
    if (!pclAxe) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // The member is set to null before the hierarchy is removed, so that it can't keep the address
    // of an object that may be gone.
    pclAxe->bSupprimeHierarchie(*std::exchange(m_pclHierarchieCourante, nullptr));
    RemplitDetailEntete(static_cast<int>(pclAxe - m_tabAxes.data()));
    SelectionneLigneDetail(0);
}

void CFOngletTableOlap::DeplaceEntete(bool bVersFin)
{
    CInfoAxeOlapEd* pclAxe = m_pclHierarchieCourante ? pGetAxe(*m_pclHierarchieCourante) : nullptr;
    // A false answer from bMonte or bDescend means that the order didn't change, so the tree is
    // left alone.
    if (!pclAxe || !(bVersFin ? pclAxe->bDescend(*m_pclHierarchieCourante) : pclAxe->bMonte(*m_pclHierarchieCourante)))
        return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    RemplitDetailEntete(static_cast<int>(pclAxe - m_tabAxes.data()));
    nTableDeselectionne(ARBRE_ENTETES);
    // Selects the row directly and not through SelectionneLigneDetail, which would load the detail
    // again and drop what the user has changed in it.
    nTableSelectionne(ARBRE_ENTETES, nLigneDe(m_pclHierarchieCourante));
    // RemplitDetailEntete put the links back under the hierarchy, which is still being edited.
    AjouteLigneValidation(*m_pclHierarchieCourante);
}

// ---- Details --------------------------------------------------------------------------------------------------------

void CFOngletTableOlap::AfficheSources(const CInfoLiaisonDimensionOlapEd& clLiaison)
{
    m_clSourceAffichee.SetSource(clLiaison.m_clAffichage, clLiaison.m_sFichier);
    m_clProcFiltre.SetSource(clLiaison.m_clFiltre, clLiaison.m_sFichier);
}

// Fills the fields from the level. For a hidden level the property fields are left as they are,
// still holding another level's values; bValideDetailCourant relies on this when it skips them.
void CFOngletTableOlap::AfficheDetailDimension()
{
    const CInfoDimensionOlapEd& cl = *m_pclDimensionCourante;
    const CBasculeProprieteChamp clSansDessin(MAFENETRE);
    AfficheSources(cl.m_clLiaison);
    EcritPropChampInd(pszGetNomChampPropriete(PROP_ATTAFFICHELESNULL), 1, PROP_LIBELLE,
                      sLitPropChaineChamp(cl.nGetType() == PARTIEDATE_ANNEE ? u"LIB_ATTAFFICHELESNULL_ANNEE"
                                                                            : u"LIB_ATTAFFICHELESNULL_VALEUR",
                                          PROP_LIBELLE));
    EcritValeurChampEntier(AFFICHER, cl.m_bAffiche);
    EcritValeurChamp(u"Lib_PourDate", sGetNomTypeDate(cl.nGetType()));
    if (cl.m_bAffiche) {
        const tPROPSOUSELEMENTS tabProprietes = tabGetProprietesDimension();
        CInfoPourSubElement clInfo(static_cast<int>(tabProprietes.size()));
        // The values go from the level to clInfo and from there to the fields, one property at a
        // time. bValideDetailCourant goes the same way back with the same list of properties.
        VersInfo(cl, clInfo);
        for (const stPROPSOUSELEMENT& st : tabProprietes)
            clInfo.EcritChamp(st.nCle, m_clModifieur, st.nId, CEDimensionOLAP::TYPE, st.pszChamp);
        // The type of entry and the list of masks depend on the part of the date, so they are set
        // before the control loads.
        PrepareMasqueDimension(&cl);
        m_clMasqueDimension.Charge();
    }
    EcritPlanChamp(DETAIL, PLAN_ENTETE);
}

// Just split dates come here, as a link with a single level is shown through that level. The boxes
// tell which parts are displayed.
void CFOngletTableOlap::AfficheDetailLiaison()
{
    AfficheSources(*m_pclLiaisonCourante);
    AfficheMasqueDates(m_pclLiaisonCourante->nMasqueTypes(), PARTIES);
    EcritPlanChamp(DETAIL, PLAN_ENTETE);
}

void CFOngletTableOlap::AfficheDetailHierarchie()
{
    const CWaitCursor clAttente;
    m_clChainage.AfficheHierarchie(tabGetNiveaux(*m_pclHierarchieCourante), sGetFichierSource());
    EcritPlanChamp(DETAIL, PLAN_CHAINAGE);
    // Comes after the fields are filled: from here on the links in the tree could differ from
    // those being edited.
    AjouteLigneValidation(*m_pclHierarchieCourante);
}

// Stores the detail in the current object. The result is false in one case: bDemande is set, the
// path of a hierarchy isn't valid and the user declines to keep it. With nothing selected it is
// true.
bool CFOngletTableOlap::bValideDetailCourant(bool bDemande)
{
    constexpr UINT LIAISONS_INVALIDES = 23229;
    if (m_pclHierarchieCourante) {
        if (bDemande && !m_clChainage.bEstValide() &&
            nMessageHote(pHandleFenetre(), LIAISONS_INVALIDES, MB_YESNO | MB_ICONQUESTION) != IDYES)
            return false;
        ValideHierarchie();
        return true;
    }
    if (!m_pclDimensionCourante && !m_pclLiaisonCourante) return true;
    CInfoLiaisonDimensionOlapEd& clLiaison =
        m_pclDimensionCourante ? m_pclDimensionCourante->m_clLiaison : *m_pclLiaisonCourante;
    if (CInfoDimensionOlapEd* pcl = m_pclDimensionCourante) {
        const bool bDate = pcl->nGetType() != PARTIEDATE_AUCUNE;
        // Stores the new state and yields the former one. A level other than a date part is shown
        // when it has a source; a date part needs its box ticked too. Going from hidden to shown
        // gives bRemplis false, and the fields are then not read.
        const bool bRemplis =
            std::exchange(pcl->m_bAffiche, m_clSourceAffichee.bGetSource() && (!bDate || nLitValeurChamp(AFFICHER)));
        if (!bRemplis || !pcl->m_bAffiche) return true; // else the fields are still about another level
        const tPROPSOUSELEMENTS tabProprietes = tabGetProprietesDimension();
        CInfoPourSubElement clInfo(static_cast<int>(tabProprietes.size()));
        // clInfo starts from the level's present values, so that a property no field has replaced
        // goes back unchanged.
        VersInfo(*pcl, clInfo);
        for (const stPROPSOUSELEMENT& st : tabProprietes)
            clInfo.LitChamp(st.nCle, m_clModifieur, st.nId, CEDimensionOLAP::TYPE, st.pszChamp);
        const CXYString sAvant = pcl->m_sNom;
        DepuisInfo(clInfo, *pcl);
        // The name is put right in place when it changed. The answer isn't used: telling the user
        // about a refused name is the work of OnSortieNomDimension.
        if (!bMemeNom(sAvant, pcl->m_sNom)) bRendNomPermis(pcl->m_sNom);
    }
    m_clProcFiltre.bGetSource(&clLiaison.m_clFiltre);
    return true;
}

// ---- A hierarchy as the files that it passes ------------------------------------------------------------------------

CFIChainageOlap::CNiveaux CFOngletTableOlap::tabGetNiveaux(const CInfoHierachyOlapEd& clHierarchie) const
{
    CFIChainageOlap::CNiveaux tab;
    for (const auto& cl : clHierarchie.m_tabLiaisons) {
        // The sort direction is that of the single displayed level, and an option not yet set
        // counts as 1. A split date, or a link that shows nothing, gets 1 as well.
        const CInfoDimensionOlapEd* pclSeul = cl->m_tabNiveaux.size() == 1 ? cl->pPremierNiveauAffiche() : nullptr;
        // The order is that of the fields of the structure. The last value, the address of the
        // link, lets ValideHierarchie find the existing link again and keep its levels.
        tab.push_back({cl->m_sFichier, cl->m_sCleSuivante, cl->m_sClePrecedente, cl->m_clAffichage, cl->m_clFiltre,
                       pclSeul ? pclSeul->m_tabOptions[1].value_or(true) : 1, cl->nMasqueTypes(), cl.pclGet()});
    }
    return tab;
}

void CFOngletTableOlap::ValideHierarchie()
{
    CInfoHierachyOlapEd& clHierarchie = *m_pclHierarchieCourante;
    // The new list is built in full while the old one still holds its links, and replaces it at
    // the end, so a link that is kept isn't released in between.
    std::vector<CTReference<CInfoLiaisonDimensionOlapEd>> tabLiaisons;
    for (const stNIVEAU& st : m_clChainage.LitHierarchie()) {
        // A cell whose file was emptied drops out: the files A, nothing, C become a path from A to
        // C.
        if (st.sFichier.bEstVide()) continue;
        tabLiaisons.push_back(st.pclLiaison ? CTReference<CInfoLiaisonDimensionOlapEd>(st.pclLiaison)
                                            : pCreeLiaisonNiveau(st));
        MajLiaisonDepuisNiveau(*tabLiaisons.back(), st);
    }
    clHierarchie.m_tabLiaisons = std::move(tabLiaisons);
    // The links that the cells stand for may have gone.
    m_clChainage.AfficheHierarchie(tabGetNiveaux(clHierarchie), sGetFichierSource());
}

// Prepares just the levels; MajLiaisonDepuisNiveau fills in the rest. It can't do without them: it
// takes the first level of a link that isn't a date, and for a link with no levels it would see no
// change of kind and create none.
CTReference<CInfoLiaisonDimensionOlapEd> CFOngletTableOlap::pCreeLiaisonNiveau(const stNIVEAU& stNiveau)
{
    auto clLiaison = clCreeCompte<CInfoLiaisonDimensionOlapEd>();
    if (stNiveau.nDates & CInfoLiaisonDimensionOlapEd::MASQUE_DATE)
        clLiaison->ReinitialiseNiveauxDates();
    else
        clLiaison->ReinitialiseNiveau();
    return clLiaison;
}

void CFOngletTableOlap::MajLiaisonDepuisNiveau(CInfoLiaisonDimensionOlapEd& clLiaison, const stNIVEAU& stNiveau)
{
    const bool bDate = stNiveau.nDates & CInfoLiaisonDimensionOlapEd::MASQUE_DATE;
    // The levels are made anew just when the link changes between date and single item. Otherwise
    // they keep their names, options and masks.
    if (bDate != (clLiaison.m_tabNiveaux.size() > 1))
        bDate ? clLiaison.ReinitialiseNiveauxDates() : clLiaison.ReinitialiseNiveau();
    clLiaison.m_sFichier = stNiveau.sFichier;
    // The source key leads to the next file and the destination key to the previous one;
    // tabGetNiveaux pairs them the same way.
    clLiaison.m_sCleSuivante = stNiveau.sCleSource;
    clLiaison.m_sClePrecedente = stNiveau.sCleDestination;
    clLiaison.m_clAffichage.Copie(stNiveau.clAffichage);
    clLiaison.m_clFiltre.Copie(stNiveau.clFiltre);
    if (!bDate) {
        CInfoDimensionOlapEd& cl = *clLiaison.m_tabNiveaux.front();
        if (stNiveau.clAffichage.bEstVide()) return DesactiveDimension(cl);
        ActiveDimension(cl, false);
        // Option 1 is the ascending order: 0 gives false and another value true.
        cl.m_tabOptions[1] = stNiveau.nSens != 0;
        return;
    }
    for (const auto& cl : clLiaison.m_tabNiveaux) {
        const bool bVoulue = stNiveau.nDates & nGetBitTypeDate(cl->nGetType());
        // Parts already in the wanted state are skipped, so a part that stays shown isn't tested
        // for a new name.
        if (bVoulue != cl->m_bAffiche) bVoulue ? ActiveDimension(*cl, false) : DesactiveDimension(*cl);
    }
}

// ---- What a link shows ----------------------------------------------------------------------------------------------

void CFOngletTableOlap::OnSourceAffichee()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    CInfoLiaisonDimensionOlapEd* pclLiaison =
        m_pclDimensionCourante ? &m_pclDimensionCourante->m_clLiaison : m_pclLiaisonCourante;
    if (!pclLiaison) return;
    bValideDetailCourant(false); // what was set beside it stays
    CAttSourceRubVarProcGenerique clSource;
    const bool bSource = m_clSourceAffichee.bGetSource(&clSource);
    // Three cases follow. An ordinary item for a selected level keeps that level. A selected level
    // that loses its item is hidden. A date, or a change made on the link itself, makes the levels
    // of the link anew.
    const bool bDate = bSourceDate(pGetAnalyse(), pclLiaison->m_sFichier, clSource);
    if (m_pclDimensionCourante && !bDate && bSource) {
        // Must be compared before the copy. Choosing another item resets the name and the first
        // options; choosing the same one leaves them.
        const bool bAutre = !pclLiaison->m_clAffichage.bEgal(clSource);
        pclLiaison->m_clAffichage.Copie(clSource);
        ActiveDimension(*m_pclDimensionCourante, bAutre);
    } else if (m_pclDimensionCourante && !bSource) {
        DesactiveDimension(*m_pclDimensionCourante);
    } else {
        AppliqueSourceLiaison(clSource, *pclLiaison);
        m_pclDimensionCourante = nullptr; // the dimension went with the former item
        m_pclLiaisonCourante = nullptr;
        RafraichitLiaison(*pclLiaison);
        const int nLigne = nLigneDe(pclLiaison);
        // A split date has a row of its own. Otherwise the link is represented by its single
        // level, so that row is taken.
        return SelectionneLigneDetail(nLigne ? nLigne : nLigneDe(pclLiaison->m_tabNiveaux.front().pclGet()));
    }
    RafraichitLiaison(*pclLiaison);
    SelectionneLigneDetail(nLigneDe(m_pclDimensionCourante));
}

// A date starts with month, quarter and year shown and the other parts hidden. These levels exist
// because ReinitialiseNiveauxDates has just made them; pChercheNiveauType is followed without a
// test.
void CFOngletTableOlap::AppliqueSourceLiaison(const CAttSourceRubVarProcBase& clSource,
                                              CInfoLiaisonDimensionOlapEd& clLiaison)
{
    clLiaison.m_clAffichage.Copie(clSource);
    if (bSourceDate(pGetAnalyse(), clLiaison.m_sFichier, clSource)) {
        clLiaison.ReinitialiseNiveauxDates();
        for (const int nPartie : {PARTIEDATE_MOIS, PARTIEDATE_TRIMESTRE, PARTIEDATE_ANNEE})
            ActiveDimension(*clLiaison.pChercheNiveauType(nPartie), false);
        return;
    }
    clLiaison.ReinitialiseNiveau();
    CInfoDimensionOlapEd& cl = *clLiaison.m_tabNiveaux.front();
    // The single level follows the source: without an item it stays hidden.
    clSource.bEstVide() ? DesactiveDimension(cl) : ActiveDimension(cl, false);
}

void CFOngletTableOlap::ActiveDimension(CInfoDimensionOlapEd& clDimension, bool bReinitialise)
{
    clDimension.m_bAffiche = false; // the dimension's own name doesn't count against it
    CXYString sNom = clDimension.m_sNom;
    // The default name is taken on a reset or when there is none yet. A name kept from before is
    // used again, but nNomUnique may still change it if another element has taken it meanwhile.
    if (bReinitialise || sNom.bEstVide()) sNom = clDimension.sGetNomDefaut();
    nNomUnique(sNom, IDS_COLONNE, CEDimensionOLAP::TYPE);
    clDimension.m_sNom = sNom;
    clDimension.m_bAffiche = true;
    constexpr bool DEPART[] = {true, true, true, false, false}; // what a new header of the window has
    constexpr int NB_REPRISES = 2;                              // collapsed, ascending
    // The options are optional values, so the test is for "not set", not for false. If option 1
    // was set to false, it stays false without a reset and becomes true with one. Options 2 to 4
    // are filled in just when they are not set.
    for (int i = 0; i < std::ssize(DEPART); ++i)
        if ((bReinitialise && i < NB_REPRISES) || !clDimension.m_tabOptions[i]) clDimension.m_tabOptions[i] = DEPART[i];
    // Masks already there are kept unless there is a reset. Otherwise the list is made again with
    // an empty mask for each language number.
    if (!bReinitialise && !clDimension.m_tabMasques.empty()) return;
    clDimension.m_tabMasques.clear();
    for (const int nLangue : m_clModifieur.tabGetNumerosLangues())
        clDimension.m_tabMasques.push_back({nLangue, CAny(u"")});
}

// Name and values of the dimension stay for when it is shown again.
void CFOngletTableOlap::DesactiveDimension(CInfoDimensionOlapEd& clDimension)
{
    clDimension.m_bAffiche = false;
    // When its single level is hidden, the link shows nothing, so its source is emptied. A split
    // date keeps it, because the other parts use the same item.
    if (clDimension.m_clLiaison.m_tabNiveaux.size() <= 1) clDimension.m_clLiaison.m_clAffichage.Vide();
}

// Works on the name in place: first made valid as an element name, then tested for uniqueness. The
// text may have changed even when the answer is false, so a caller that wants to quote the entry
// must keep a copy.
bool CFOngletTableOlap::bRendNomPermis(CXYString& sNom)
{
    sNom = sNomElementValide(sNom);
    return nNomUnique(sNom, IDS_COLONNE, CEDimensionOLAP::TYPE) == 0;
}

void CFOngletTableOlap::OnSortieNomDimension()
{
    if (!m_pclDimensionCourante) return;
    const CXYString sAncien = m_pclDimensionCourante->m_sNom, sSaisi = sLitValeurChamp(NOM);
    if (!sAncien.bEstVide() && bMemeNom(sAncien, sSaisi)) return;
    // An emptied field gets the former name back without a message, as a dimension that has a name
    // can't lose it.
    if (sSaisi.bEstVide() && !sAncien.bEstVide()) return void(EcritValeurChamp(NOM, sAncien));
    CXYString sNom = sSaisi;
    if (bRendNomPermis(sNom)) {
        // Just the field is written. The dimension takes its name from it later, when
        // bValideDetailCourant reads the fields.
        EcritValeurChamp(NOM, sNom);
        return;
    }
    nMessageHote(pHandleFenetre(), TEXTE_NOMREFUSE, MB_OK | MB_ICONEXCLAMATION, sSaisi);
    EcritValeurChamp(NOM, sAncien);
    nChampDonneFocus(NOM);
}

// ---- Dates ----------------------------------------------------------------------------------------------------------

void CFOngletTableOlap::OnAfficherDate()
{
    CInfoDimensionOlapEd* pcl = m_pclDimensionCourante;
    if (!pcl) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // Without a reset, so a part shown again comes back with the name and options it had.
    nLitValeurChamp(AFFICHER) ? ActiveDimension(*pcl, false) : DesactiveDimension(*pcl);
    RafraichitLiaison(pcl->m_clLiaison);
    // Selecting the part again loads its fields, which are not filled while it is hidden.
    SelectionneLigneDetail(nLigneDe(pcl));
}

void CFOngletTableOlap::OnPartiesDate()
{
    if (!m_pclLiaisonCourante) return;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    int nVoulues = 0;
    LitMasqueDates(PARTIES, nVoulues);
    for (const auto& cl : m_pclLiaisonCourante->m_tabNiveaux) {
        const bool bVoulue = nVoulues & nGetBitTypeDate(cl->nGetType());
        // Parts that didn't change are skipped. Unlike in OnAfficherDate, a part switched on here
        // is reset: default name, first options as for a new header, empty masks.
        if (bVoulue != cl->m_bAffiche) bVoulue ? ActiveDimension(*cl, true) : DesactiveDimension(*cl);
    }
    RafraichitLiaison(*m_pclLiaisonCourante);
}

// A part of a date has masks of its own.
void CFOngletTableOlap::PrepareMasqueDimension(const CInfoDimensionOlapEd* pclDimension)
{
    constexpr struct
    {
        int nPartie;
        UINT nPremier, nDernier;
    } MASQUES[] = {{PARTIEDATE_ANNEE, 23539, 23540},
                   {PARTIEDATE_SEMESTRE, 23541, 23553},
                   {PARTIEDATE_TRIMESTRE, 23554, 23566},
                   {PARTIEDATE_QUINZAINE, 23570, 23572},
                   {PARTIEDATE_SEMAINE, 23940, 23941}};
    constexpr UINT MASQUES_MOIS[] = {23567, 23568, 23569, 16961, 16963, 16965, 16967, 21076, 21078};

    // No dimension is treated like one that isn't a part of a date: numeric entry and no list of
    // masks of its own.
    const int nPartie = pclDimension ? pclDimension->nGetType() : PARTIEDATE_AUCUNE;
    stInfoTypeSaisie& stInfo = m_clMasqueDimension.m_stInfo;
    stInfo.nTypeSaisie = nPartie == PARTIEDATE_AUCUNE ? SAISIE_NUMERIQUE : SAISIE_DATE;
    stInfo.ptabMasques = nullptr;
    if (nPartie == PARTIEDATE_AUCUNE) return;
    // The lists are loaded once, for all the parts together, when a date is first shown. The list
    // for the year serves as the sign that this was done, so it must get at least one mask.
    if (m_tabMasquesPartieDate[PARTIEDATE_ANNEE].empty()) {
        const auto Ajoute = [this](int n, UINT nId) {
            const CXYString s = sTexteRessource(nId);
            AjouteMasque(m_tabMasquesPartieDate[n], s.sGetChaine(), s.sGetChaine());
        };
        // Both ends of a range count: 23570 to 23572 gives three masks. The months have scattered
        // numbers and so a list of their own.
        for (const auto& st : MASQUES)
            for (UINT nId = st.nPremier; nId <= st.nDernier; ++nId) Ajoute(st.nPartie, nId);
        for (const UINT nId : MASQUES_MOIS) Ajoute(PARTIEDATE_MOIS, nId);
    }
    // Points into a member and not into a local list, so the masks are still there when the
    // control loads after this method returns.
    stInfo.ptabMasques = &m_tabMasquesPartieDate[nPartie];
}
