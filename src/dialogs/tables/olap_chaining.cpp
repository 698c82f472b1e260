/*
 * Edits the chain of files that leads from a source to the files linked with it, as a row of cells
 * cloned from one model field. Cell 0 holds the source; a further cell is reached through the
 * destination key of the one before it and its own source key. AfficheHierarchie builds the cells
 * from given levels, the user lengthens or shortens the row at its end, and LitHierarchie reads
 * the levels back, with the source last. nNiveau ties a cell to the level that gave it its values.
 * User actions end in Notifie, which refreshes the fields and tells the owner.
 */
#include "dialogs/tables/olap_chaining.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/model/binding_names.h"
#include "dialogs/fields/gliding_controls.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/olap_sources.h"
#include "elements/containers/tables/olap_cube_description.h"
#include "platform/host/interface/application/colours.h"

#include <algorithm>
#include <ranges>

namespace {
constexpr const char16_t *PANNEAU = u"FIChainage", *MODELE = u"SCCellule";
constexpr int ROLE_LIEE = 84, ROLE_ATTENDUE = 86, ROLE_SOURCE = 89, COULEUR_MANQUE = 0xFF; // red
constexpr const char16_t *FICHIER = u"FicRel", *CLE_SOURCE = u"CleRelSrc", *CLE_DESTINATION = u"CleRelDest",
                         *AFFICHAGE = u"BtnRubAffiche", *FILTRE = u"BtnFiltre", *SENS = u"BtnSensParcoursRubAffiche",
                         *DATES = u"INT_Date", *LIEN = u"ImgLienClic", *LIBELLE_FILTRE = u"LIB_Filtre";

int nDatesDefaut()
{
    // The base mask with year, quarter and month: what is ticked for a date that no given level
    // describes.
    int n = CInfoLiaisonDimensionOlapEd::MASQUE_DATE;
    for (const int nPartie : {PARTIEDATE_ANNEE, PARTIEDATE_TRIMESTRE, PARTIEDATE_MOIS}) n |= nGetBitTypeDate(nPartie);
    return n;
}

int nCloneChamp(const char16_t* pszModele, const CXYString& sNom) { return nAppelleKSE(1, 196, 0, pszModele, sNom); }
int nSupprimeClone(const CXYString& sNom) { return nAppelleKSE(1, 235, 0, sNom); }
CXYString sNomDans(const CXYString& sCellule, const char16_t* pszChamp)
{
    // SCCellule_0 and FicRel give SCCellule_0.FicRel. An empty field name gives the prefix with
    // its dot, which nCelluleDe relies on.
    return sChaineFormatee(u"%s.%s", sCellule, pszChamp);
}
} // namespace

// ---- Cells ----------------------------------------------------------------------------------------------------------

CFIChainageOlap::_stCelluleHiearchyOlap::_stCelluleHiearchyOlap(const CXYString& sCellule,
                                                                CGestionElementLiaison& clGestion,
                                                                IKXDialChamp* pclParent)
    : sNom(sCellule),
      clFichier(sNomDans(sCellule, FICHIER), clGestion, pclParent),
      clCleSource(sNomDans(sCellule, CLE_SOURCE), clGestion, pclParent),
      clCleDestination(sNomDans(sCellule, CLE_DESTINATION), clGestion, pclParent),
      clAffichage(sNomDans(sCellule, AFFICHAGE), clGestion, pclParent, 1),
      clFiltre(sNomDans(sCellule, FILTRE), clGestion, pclParent, 1)
{
    clFiltre.FixeOptions(CAttSourceRubVarProcBase::PROCEDURES_SEULES);
}

CXYString CFIChainageOlap::_stCelluleHiearchyOlap::sChamp(const char16_t* pszChamp) const
{
    return sNomDans(sNom, pszChamp);
}

CFIChainageOlap::CFIChainageOlap(CGestionElementLiaison& clGestion, IKXDialChamp* pclParent)
    : CKXDialChamp({}, pclParent), m_clGestion(clGestion)
{
}

CFIChainageOlap::tACTIONS CFIChainageOlap::pGetTableActions()
{
    static const CActions s_cl(CKXDialChamp::pGetTableActions(), {{u"OnClicLien", &CFIChainageOlap::OnClicLien},
                                                                  {u"OnDatesChainage", &CFIChainageOlap::Notifie}});
    return s_cl;
}

IAnalyseGenerique* CFIChainageOlap::pGetAnalyse() const { return m_clGestion.pGetAnalyse(); }

int CFIChainageOlap::nCelluleDe(const CXYString& sChamp) const
{
    const auto it =
        std::ranges::find_if(m_tabCellules, [&](const auto& pst) { return sChamp.nCherche(pst->sChamp(u"")) >= 0; });
    return it == m_tabCellules.end() ? -1 : static_cast<int>(it - m_tabCellules.begin());
}

CAttSourceRubVarProc_RubAffDimension CFIChainageOlap::clGetAffichage(const stCELLULE& st) const
{
    CAttSourceRubVarProc_RubAffDimension cl;
    // A cell without a file shows nothing, whatever its button still holds.
    if (!st.sFichier().bEstVide()) st.clAffichage.bGetSource(&cl);
    return cl;
}

// ---- What the combos offer ------------------------------------------------------------------------------------------

// The source may be a query, or a variable: then it is the only one.
void CFIChainageOlap::RemplitFichiers(CArbreElementLiaison& clArbre) const
{
    clArbre.AjouteElementAucun();
    const CPtrElementLiaison clSource = m_sSource.bEstVide() ? nullptr : m_clGestion.pChercheElement(m_sSource);
    // A source that the lookup doesn't find, or that isn't a file, is offered alone. An empty
    // source goes on to the tree of the analysis.
    if (!m_sSource.bEstVide() && (!clSource || !clSource->bEstFichier()))
        return clArbre.AjouteElement(m_sSource, 0, nullptr, false);
    clArbre.AjouteElementRacine(m_clGestion.pGetRacineAnalyse());
    clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_ANALYSE);
}

void CFIChainageOlap::RemplitCles(CArbreElementLiaison& clArbre, const stCELLULE& st) const
{
    clArbre.AjouteElementAucun();
    CXYString sFichier;
    {
        const CGardeContexteChamp clContexte(const_cast<CFIChainageOlap&>(*this)); // the cell stands behind the popup
        sFichier = st.sFichier();
    }
    if (!sFichier.bEstVide()) clArbre.AjouteElement(sFichier, 0, nullptr, true);
}

// An item is known to be one, too, when the level that the cell stands for says so.
bool CFIChainageOlap::bDate(const stCELLULE& st) const
{
    const CAttSourceRubVarProc_RubAffDimension cl = clGetAffichage(st);
    if (cl.bEstVide()) return false;
    // All levels are searched, not just the cell's own, so the answer holds even while nNiveau is
    // -1, as in ReglesAffichage.
    return bSourceDate(pGetAnalyse(), st.sFichier(), cl) ||
           std::ranges::any_of(m_tabNiveaux, [&](const stHierachieOlap& stNiveau) {
               return stNiveau.nDates && bMemeNom(stNiveau.sFichier, st.sFichier()) && stNiveau.clAffichage.bEgal(cl);
           });
}

void CFIChainageOlap::AjouteCellule()
{
    // The counter isn't set back when cells go, so a new clone doesn't meet the name of an earlier
    // one. It is written in hexadecimal: 16 gives SCCellule_10.
    const CXYString sNom = sChaineFormatee(u"%s_%x", MODELE, m_nSuivante++);
    nCloneChamp(MODELE, sNom);
    // The clone comes first, as the cell's controls are given the names of its fields. The cell
    // lives behind a pointer, so the reference that the key combos capture below stays good when
    // the list grows.
    stCELLULE& st = *m_tabCellules.emplace_back(std::make_unique<stCELLULE>(sNom, m_clGestion, this));
    // The new cell is already counted, so a size of 1 means the source.
    EcritPropChamp(
        sNom, PROP_LIBELLE,
        sLitPropChaineChamp(m_tabCellules.size() == 1 ? u"LIB_CelluleSource" : u"LIB_CelluleLiee", PROP_LIBELLE));
    AfficheChamp(sNom);
    EcritPropChamp(st.sChamp(SENS), PROP_ENFONCE, true);

    // Common setup of the three combos. When a popup closes, the cell is looked up by the name of
    // its control, and nothing happens if there is none.
    const auto Surveille = [&](CComboPopupElementLiaison& clCombo, CPtrFiltreLiaison clFiltre,
                               CComboPopupElementLiaison::FREMPLIT fRemplit, void (CFIChainageOlap::*pfn)(int)) {
        AjouteFiltreCaseACocher(clCombo.clGetArbre().clGetFiltres(), clFiltre);
        clCombo.SetContexte(std::move(fRemplit));
        clCombo.AjouteSurFermeture([this, pfn](CComboPopupElementLiaison& cl) {
            const CGardeContexteChamp clContexte(*this);
            if (const int n = nCelluleDe(cl.sGetNom()); n >= 0) (this->*pfn)(n);
        });
        clCombo.MajAffichage();
    };
    Surveille(
        st.clFichier, clCreeCompte<CELFilterElem_TableauUniquement>(),
        [this](CArbreElementLiaison& cl) { RemplitFichiers(cl); }, &CFIChainageOlap::OnFichier);
    for (CComboPopupElementLiaison* pcl : {&st.clCleSource, &st.clCleDestination})
        Surveille(
            *pcl, clCreeCompte<CELFilterElem_LienOBTypeSimple>(),
            [this, &st](CArbreElementLiaison& cl) { RemplitCles(cl, st); },
            pcl == &st.clCleSource ? &CFIChainageOlap::OnCleSource : &CFIChainageOlap::OnCleDestination);
    st.clAffichage.AjouteSurSelection([this](CBtnSelectionRubVarProc& cl) {
        const CGardeContexteChamp clContexte(*this);
        if (const int n = nCelluleDe(cl.sGetNom()); n >= 0) OnAffichage(n);
    });
    for (CBtnSelectionRubVarProc* pcl : {&st.clAffichage, &st.clFiltre}) {
        pcl->InterditProcedures(m_bSansFiltre);
        pcl->Rafraichit();
    }
}

void CFIChainageOlap::Raccourcit(int nNb)
{
    // nNb is the number of cells to keep. Removal goes from the end, so the indexes of the others
    // stay. The name is copied because pop_back destroys the cell that holds it, and the controls
    // go before the clone they were made for.
    while (std::ssize(m_tabCellules) > nNb) {
        const CXYString sNom = m_tabCellules.back()->sNom;
        m_tabCellules.pop_back();
        nSupprimeClone(sNom);
    }
}

void CFIChainageOlap::Vide()
{
    // Cells go first, since their nNiveau is an index into the list of levels.
    Raccourcit(0);
    m_tabNiveaux.clear();
}

void CFIChainageOlap::Actualise()
{
    const bool bVariable = bCommenceParDeuxPoints(m_sSource.sGetChaine());
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    for (int i = 0; const auto& pst : m_tabCellules) {
        const stCELLULE& st = *pst;
        // The expected item outranks the place in the chain, so the source cell can have that
        // colour, too.
        if (pclCouleurs)
            EcritPropChamp(st.sNom, PROP_COULEURFOND,
                           static_cast<int>(pclCouleurs->nGetCouleur(bMontreAttendue(st) ? ROLE_ATTENDUE
                                                                     : i == 0            ? ROLE_SOURCE
                                                                                         : ROLE_LIEE)));
        // i is raised between the two tests, so the second compares the count with the cell's
        // number from 1. A lone cell is both first and last.
        const bool bPremiere = i == 0, bDerniere = ++i == std::ssize(m_tabCellules);
        // With m_bAffichageDernier set, only the last cell may show an item.
        const bool bFichier = !st.sFichier().bEstVide(), bPermis = bFichier && (bDerniere || !m_bAffichageDernier);
        // Filter, date parts and direction depend on an item being shown. bMene is false just for
        // the first cell of a source that begins with a colon: it gets neither destination key nor
        // link.
        const bool bAffiche = bPermis && !clGetAffichage(st).bEstVide(), bMene = !bPremiere || !bVariable;
        // The first file is locked while it is the given source; if it differs, the user can still
        // change it.
        ActiveDesactiveChamp(st.sChamp(FICHIER), !bPremiere || !bMemeNom(st.sFichier(), m_sSource));
        AfficheMasqueChamp(st.sChamp(CLE_SOURCE), !bPremiere);
        for (const char16_t* psz : {CLE_SOURCE, CLE_DESTINATION}) ActiveDesactiveChamp(st.sChamp(psz), bFichier);
        ActiveDesactiveChamp(st.sChamp(AFFICHAGE), bPermis);
        ActiveDesactiveChamp(st.sChamp(FILTRE), bAffiche);
        for (const char16_t* psz : {FILTRE, LIBELLE_FILTRE}) AfficheMasqueChamp(st.sChamp(psz), !m_bSansFiltre);
        // A date has parts to tick, other items have a direction, so at most one of the two fields
        // is visible.
        AfficheMasqueChamp(st.sChamp(DATES), bAffiche && bDate(st));
        AfficheMasqueChamp(st.sChamp(SENS), bAffiche && !bDate(st));
        for (const char16_t* psz : {CLE_DESTINATION, LIEN}) AfficheMasqueChamp(st.sChamp(psz), bMene);
        // Pressed means that another cell follows. OnClicLien goes by the cell's position and
        // doesn't read this state.
        EcritPropChamp(st.sChamp(LIEN), PROP_ENFONCE, !bDerniere);
        // Without a key the files behind it can't be reached.
        const bool bManque = !bDerniere && st.clCleDestination.sGetValeur().bEstVide();
        // Otherwise the colour of the file field is taken over, which removes the red once a key
        // is set.
        EcritPropChamp(st.sChamp(CLE_DESTINATION), PROP_COULEUR,
                       bManque ? COULEUR_MANQUE : nLitPropEntierChamp(st.sChamp(FICHIER), PROP_COULEUR));
    }
}

void CFIChainageOlap::Notifie()
{
    // The refresh comes first, so the owner finds the fields up to date. AfficheHierarchie calls
    // Actualise alone, so loading a chain isn't reported as a change.
    Actualise();
    if (m_fSurChangement) m_fSurChangement();
}

// ---- The levels that were given -------------------------------------------------------------------------------------

// A cell takes the values of a level with its file that no other cell has.
void CFIChainageOlap::ChercheNiveau(stCELLULE& st, bool bAussiAffichage)
{
    const CXYString sFichier = st.sFichier();
    const auto bLibre = [&](int n) {
        return std::ranges::none_of(m_tabCellules, [=](const auto& pst) { return pst->nNiveau == n; });
    };
    // Several levels can have the same file, so each is given to one cell at a time. Clearing the
    // number first makes the cell's former level free for itself again.
    st.nNiveau = -1;
    for (int i = 0; i < std::ssize(m_tabNiveaux); ++i) {
        const stHierachieOlap& stNiveau = m_tabNiveaux[i];
        // A level that shows no item is passed over. The first match in the list wins; without
        // one, nNiveau stays -1 and the fields keep what they hold.
        if (stNiveau.clAffichage.bEstVide() || !bMemeNom(stNiveau.sFichier, sFichier) || !bLibre(i)) continue;
        if (bAussiAffichage && !stNiveau.clAffichage.bEgal(clGetAffichage(st))) continue;
        st.nNiveau = i;
        return AppliqueNiveau(st);
    }
}

void CFIChainageOlap::AppliqueNiveau(stCELLULE& st) const
{
    // Needs a valid nNiveau. File and keys are not set here: the callers see to them.
    const stHierachieOlap& stNiveau = m_tabNiveaux[st.nNiveau];
    st.clAffichage.SetSource(stNiveau.clAffichage, stNiveau.sFichier);
    st.clFiltre.SetSource(stNiveau.clFiltre, stNiveau.sFichier);
    EcritPropChamp(st.sChamp(SENS), PROP_ENFONCE, stNiveau.nSens != 0);
    AfficheMasqueDates(stNiveau.nDates, st.sChamp(DATES));
}

void CFIChainageOlap::ReglesAffichage(stCELLULE& st)
{
    // A level that still fits is not applied again, since that would overwrite a filter or date
    // parts changed in the meantime. An item that belongs to another free level brings that
    // level's values; the rest start with the default parts if they are dates, and with the
    // direction button pressed.
    if (st.nNiveau >= 0) {
        const stHierachieOlap& stNiveau = m_tabNiveaux[st.nNiveau];
        if (bMemeNom(stNiveau.sFichier, st.sFichier()) && stNiveau.clAffichage.bEgal(clGetAffichage(st))) return;
    }
    ChercheNiveau(st, true);
    if (st.nNiveau >= 0) return;
    AfficheMasqueDates(bDate(st) ? nDatesDefaut() : 0, st.sChamp(DATES));
    EcritPropChamp(st.sChamp(SENS), PROP_ENFONCE, true);
}

// ---- What the user does ---------------------------------------------------------------------------------------------

// What the first one shows stays, where the new source has it, too. No key leads to it.
void CFIChainageOlap::OnFichier(int nCellule)
{
    stCELLULE& st = *m_tabCellules[nCellule];
    const CXYString sFichier = st.sFichier();
    CAttSourceRubVarProc_RubAffDimension clAffichage;
    CAttSourceRubVarProc_ProcFiltreDimension clFiltre;
    if (nCellule == 0) {
        st.clAffichage.bGetSource(&clAffichage);
        st.clFiltre.bGetSource(&clFiltre);
        // The item is moved to the new file, then given up if that file has none of this name.
        if (clAffichage.m_eGenre == CAttSourceRubVarProcBase::RUBRIQUE) clAffichage.m_sSource = sFichier;
        if (!m_clGestion.pChercheElement(sGetNomQualifieLiaison(clAffichage.m_sNom, sFichier))) clAffichage = {};
    }
    for (CComboPopupElementLiaison* pcl : {&st.clCleSource, &st.clCleDestination}) pcl->MajAffichage();
    // In linked cells both sources are still empty here, which clears what was chosen for the
    // former file.
    st.clAffichage.SetSource(clAffichage, sFichier);
    st.clFiltre.SetSource(clFiltre, sFichier);
    if (nCellule > 0) {
        // The level is then sought by file alone, as no item is chosen yet; ReglesAffichage below
        // finds that it fits and leaves it.
        ProposeCleSource(st);
        ChercheNiveau(st, false);
    }
    ReglesAffichage(st);
    Notifie();
}

// The last key leads on, where the database doesn't know: to a file that the user chooses.
void CFIChainageOlap::OnCleDestination(int nCellule)
{
    const bool bDerniere = nCellule + 1 == std::ssize(m_tabCellules);
    // Only a key in the last cell adds another; further up, the next cell exists already and
    // stays. The answer is kept, because after Prolonge this cell is no longer the last.
    const bool bProlonge = bDerniere && !m_tabCellules.back()->clCleDestination.sGetValeur().bEstVide();
    if (bProlonge) Prolonge(stGetFichierLie());
    Notifie();
    if (bProlonge) MontreDerniere();
}

void CFIChainageOlap::OnAffichage(int nCellule)
{
    ReglesAffichage(*m_tabCellules[nCellule]);
    Notifie();
}

void CFIChainageOlap::OnClicLien()
{
    const int n = nCelluleDe(sLitNomChamp(MOIMEME, true));
    if (n < 0) return;
    // On the last cell a click adds one, on an earlier one it removes all that follow: at index 1
    // of 4 cells, 2 remain.
    const bool bProlonge = n + 1 == std::ssize(m_tabCellules);
    {
        // Lives only in this block, so it has ended before the panel slides to the new cell.
        const CBasculeProprieteChamp clSansDessin(PANNEAU);
        if (bProlonge)
            Prolonge(stGetFichierLie());
        else
            Raccourcit(n + 1);
        Notifie();
    }
    if (bProlonge) MontreDerniere();
}

void CFIChainageOlap::MontreDerniere() const
{
    constexpr int DUREE = 200;
    GlisseJusquauBout(PANNEAU, m_tabCellules.back()->sChamp(FICHIER), DUREE);
}

// A linked file that the way hasn't passed yet.
std::optional<stLIENFICHIERS::stBOUT> CFIChainageOlap::stGetFichierLie() const
{
    IAnalyseGenerique* pclAnalyse = pGetAnalyse();
    const CXYString sFichier = m_tabCellules.back()->sFichier();
    CAttSourceRubVarProc_RubAffDimension clCle;
    clCle.AffecteNom(m_tabCellules.back()->clCleDestination.sGetValeur());
    const auto clRubrique = pChercheRubrique(pclAnalyse, sFichier, clCle);
    // An empty key, or one that isn't an item of this file, gives no link to follow.
    if (!clRubrique) return std::nullopt;
    const auto bPasse = [&](const CXYString& s) {
        // The file searched from is among the cells, so its own end of a link is skipped, and so
        // is a file that would close a circle. For a link between A and B, seen from A, the result
        // is B.
        return std::ranges::any_of(m_tabCellules, [&](const auto& pst) { return bMemeNom(pst->sFichier(), s); });
    };
    for (const stLIENFICHIERS& stLien : pclAnalyse->pGetFichier(sFichier)->tabGetLiens(clRubrique->nGetIdentifiant()))
        for (const stLIENFICHIERS::stBOUT& stBout : stLien.tabBouts)
            if (!bPasse(stBout.sFichier)) return stBout;
    return std::nullopt;
}

void CFIChainageOlap::Prolonge(const std::optional<stLIENFICHIERS::stBOUT>& stLie)
{
    // The cell is added even without a link, and stays empty until the user chooses a file.
    AjouteCellule();
    if (!stLie) return;
    stCELLULE& st = *m_tabCellules.back();
    st.clFichier.bAfficheValeur(stLie->sFichier);
    st.clCleSource.bAfficheValeur(sGetNomQualifieLiaison(stLie->sRubrique, stLie->sFichier));
    st.clAffichage.SetSource(CAttSourceRubVarProc_RubAffDimension(), stLie->sFichier);
    st.clFiltre.SetSource(CAttSourceRubVarProc_ProcFiltreDimension(), stLie->sFichier);
    ChercheNiveau(st, false);
}

// A unique key, as a rule the file's own.
void CFIChainageOlap::ProposeCleSource(stCELLULE& st)
{
    IAnalyseGenerique* pclAnalyse = pGetAnalyse();
    const CXYString sFichier = st.sFichier();
    const auto clFichier = pclAnalyse && !sFichier.bEstVide() ? pclAnalyse->pGetFichier(sFichier) : nullptr;
    // The kind is the outer loop, so a CLE_UNIQUE at position 3 wins over a CLE_UNIQUEAUTRE at 0.
    // Without a match the field isn't touched.
    for (const WORD nGenre : {CLE_UNIQUE, CLE_UNIQUEAUTRE})
        for (WORD i = 0; clFichier && i < clFichier->nGetNbRubriques(); ++i)
            if (const auto cl = clFichier->pGetRubrique(i); cl && cl->nGetGenreCle() == nGenre)
                return void(st.clCleSource.bAfficheValeur(sGetNomQualifieLiaison(cl->sGetNom(), sFichier)));
}

// ---- Its owner ------------------------------------------------------------------------------------------------------

void CFIChainageOlap::AfficheHierarchie(const CNiveaux& tabNiveaux, const CXYString& sSource)
{
    const CBasculeProprieteChamp clSansDessin(PANNEAU);
    Vide();
    m_tabNiveaux = tabNiveaux;
    m_sSource = sSource;
    // Levels end with the source, cells begin with it: of 3 levels, number 2 fills cell 0.
    for (int i = static_cast<int>(tabNiveaux.size()) - 1; i >= 0; --i) {
        AjouteCellule();
        stCELLULE& st = *m_tabCellules.back();
        // Set directly, not through ChercheNiveau, so that levels with the same file each keep
        // their place. AppliqueNiveau reads it below.
        st.nNiveau = i;
        st.clFichier.bAfficheValeur(tabNiveaux[i].sFichier);
        st.clCleSource.bAfficheValeur(tabNiveaux[i].sCleSource);
        st.clCleDestination.bAfficheValeur(tabNiveaux[i].sCleDestination);
        AppliqueNiveau(st);
    }
    Actualise();
}

void CFIChainageOlap::InitialiseDepuisSource(const CXYString& sSource)
{
    stHierachieOlap st;
    st.sFichier = sSource;
    AfficheHierarchie({st}, sSource);
}

CFIChainageOlap::CNiveaux CFIChainageOlap::LitHierarchie() const
{
    CNiveaux tabNiveaux;
    // Reversed again, so the result can be given back to AfficheHierarchie.
    for (const auto& pst : m_tabCellules | std::views::reverse) {
        const stCELLULE& st = *pst;
        stHierachieOlap& stNiveau = tabNiveaux.emplace_back();
        stNiveau.sFichier = st.sFichier();
        stNiveau.sCleSource = st.clCleSource.sGetValeur();
        stNiveau.sCleDestination = st.clCleDestination.sGetValeur();
        stNiveau.clAffichage = clGetAffichage(st);
        if (stNiveau.clAffichage.m_eGenre == CAttSourceRubVarProcBase::RUBRIQUE)
            stNiveau.clAffichage.m_sSource = stNiveau.sFichier;
        st.clFiltre.bGetSource(&stNiveau.clFiltre);
        stNiveau.nSens = nLitPropEntierChamp(st.sChamp(SENS), PROP_ENFONCE) != 0;
        // No field shows this link, so it is carried over from the level that the cell took.
        if (st.nNiveau >= 0) stNiveau.pclLiaison = m_tabNiveaux[st.nNiveau].pclLiaison;
        if (!bDate(st)) continue;
        stNiveau.nDates = CInfoLiaisonDimensionOlapEd::MASQUE_DATE;
        LitMasqueDates(st.sChamp(DATES), stNiveau.nDates);
    }
    return tabNiveaux;
}

bool CFIChainageOlap::bEstValide() const
{
    for (int i = 0; const auto& pst : m_tabCellules) {
        const bool bPremiere = i == 0, bDerniere = ++i == std::ssize(m_tabCellules);
        // The ends of the chain are open: the first cell needs no source key, the last no
        // destination key. An empty chain passes this loop and is turned down below.
        if (pst->sFichier().bEstVide() || (!bPremiere && pst->clCleSource.sGetValeur().bEstVide()) ||
            (!bDerniere && pst->clCleDestination.sGetValeur().bEstVide()))
            return false;
    }
    const bool bAttendue = !m_sFichierAttendu.bEstVide() && !m_sRubriqueAttendue.bEstVide();
    // If an item is expected, at least one cell has to show it. The mask starts at 0, not at
    // MASQUE_DATE as in LitHierarchie, so a date with no part ticked counts as not shown.
    return !m_tabCellules.empty() && (!bAttendue || std::ranges::any_of(m_tabCellules, [this](const auto& pst) {
        int nDates = 0; // of a date, only the parts that are ticked are shown
        if (bDate(*pst)) LitMasqueDates(pst->sChamp(DATES), nDates);
        return bMontreAttendue(*pst) && (nDates || !bDate(*pst));
    }));
}

bool CFIChainageOlap::bMontreAttendue(const stCELLULE& st) const
{
    // Both names are needed; the test also keeps cells without a file or an item from matching
    // empty names.
    return !m_sFichierAttendu.bEstVide() && !m_sRubriqueAttendue.bEstVide() &&
           bMemeNom(st.sFichier(), m_sFichierAttendu) && bMemeNom(clGetAffichage(st).m_sNom, m_sRubriqueAttendue);
}

void CFIChainageOlap::FixeAttendu(const CXYString& sFichier, const CXYString& sRubrique)
{
    // Only stores the names: the colours of the cells follow at the next Actualise.
    m_sFichierAttendu = sFichier;
    m_sRubriqueAttendue = sRubrique;
}

void CFIChainageOlap::CalculeOptionsDate(IAnalyseGenerique* pclAnalyse, stHierachieOlap& st)
{
    // Works on a level without any cell, so bSourceDate alone decides. Other items get 0, which
    // bDate doesn't take for a date.
    st.nDates = bSourceDate(pclAnalyse, st.sFichier, st.clAffichage) ? nDatesDefaut() : 0;
}
