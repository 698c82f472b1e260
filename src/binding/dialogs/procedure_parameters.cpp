/*
 * Shows one cell for each parameter of a procedure call and keeps the cells in step with the
 * chosen procedure. A cell is a copy of a model group of controls, made under a name of its own;
 * cells with a combo hold a binding, the others only a fixed text. Filling, choosing, swapping,
 * adding and removing change m_tabCellules, after which captions, types and buttons are brought up
 * to date; changes made by the user then call the registered functions. Controls of a removed cell
 * are only hidden and wait in m_tabCopiesRetirees until a later action deletes them.
 */
#include "binding/dialogs/procedure_parameters.h"

#include "base/containers/name_tables.h"
#include "binding/model/binding_source.h"
#include "binding/model/link_texts.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/resource_strings.h"

#include <algorithm>
#include <set>

namespace {
constexpr const char16_t *SUPPORT = u"SCSupportParametre", *CELLULE_LIEN = u"SCCelluleLien",
                         *CELLULE_RESERVE = u"SCCelluleReserve", *COMPLETE = u"BTN_CompleteProcedure",
                         *LIAISON = u"CBXBaselien", *NOM = u"LibBaseLien", *NOM_RESERVE = u"LibBaseReserve",
                         *TYPE = u"LibTypeBaseLien", *MONTE = u"Btn_UpParametre", *DESCEND = u"Btn_DownParametre",
                         *SUPPRIME = u"Btn_SuppParametre";

int nSupprimeCopie(const CXYString& sNom) { return nAppelleKSE(1, 235, 0, sNom); }

// The item that a binding shows, as "file.item".
CXYString sRubriqueLiee(const CXYString& sLiaison)
{
    CXYString sRubrique = sLiaison;
    // A text that begins with two colons is used as it stands; other bindings are turned into a
    // path first.
    if (!bCommenceParDeuxPoints(sLiaison.sGetChaine())) sConstruitTexteChainette(sLiaison, &sRubrique);
    return sRubrique;
}
} // namespace

CXYString CFSCSupportParametreProcedure::_STParametreLienCombo::sChamp(const char16_t* pszChamp) const
{
    // Gives "SCCelluleLien_00000001.CBXBaselien", for example. With an empty control name the
    // result ends in the dot, which nCelluleCourante relies on.
    return sChaineFormatee(u"%s.%s", sNom, pszChamp);
}

bool CFSCSupportParametreProcedure::_STParametreLienCombo::bVerrouillee() const
{
    const CXYString s = sLiaison();
    // A tab in the text marks a binding that goes through links. It locks the cell only where
    // bChainette forbids them. Fixed cells are never locked.
    return pclCombo && !bChainette && !bCommenceParDeuxPoints(s.sGetChaine()) && bContientTabulation(s);
}

CFSCSupportParametreProcedure::CFSCSupportParametreProcedure(CGestionElementLiaison& clGestion, IKXDialChamp* pclParent)
    : CKXDialChamp(u"FIParametre", pclParent), m_clGestion(clGestion)
{
}
CFSCSupportParametreProcedure::~CFSCSupportParametreProcedure() = default;

CFSCSupportParametreProcedure::tACTIONS CFSCSupportParametreProcedure::pGetTableActions()
{
    using C = CFSCSupportParametreProcedure;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(), {{u"OnMonterParametre", &C::OnMonter},
                                                                  {u"OnDescendreParametre", &C::OnDescendre},
                                                                  {u"OnSupprimeParametre", &C::OnSupprime},
                                                                  {u"OnAjouteParametre", &C::OnAjoute},
                                                                  {u"OnCompleteProcedure", &C::OnComplete}});
    return s_cl;
}

void CFSCSupportParametreProcedure::Notifie(const std::vector<FRAPPEL>& tab) const
{
    // A function that is added during the calls runs from the next notification on.
    for (const FRAPPEL& f : std::vector(tab)) f(); // functions may add others
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

void CFSCSupportParametreProcedure::InitialiseCellules(DWORD dwOptions)
{
    // The names must be saved before the cells go, since DetruitCopies only knows the retired
    // ones. Clearing the cells first also destroys the combos before the controls they work on.
    for (const _STParametreLienCombo& st : m_tabCellules) m_tabCopiesRetirees.push_back(st.sNom);
    m_tabCellules.clear();
    DetruitCopies();
    m_nRemplies = 0;
    m_dwOptions = dwOptions;
    MasqueChamp(COMPLETE);
}

void CFSCSupportParametreProcedure::DetruitCopies()
{
    // The exchange empties the member before the first deletion, so no name is handled twice.
    for (const CXYString& sNom : std::exchange(m_tabCopiesRetirees, {})) nSupprimeCopie(sNom);
}

CFSCSupportParametreProcedure::_STParametreLienCombo&
CFSCSupportParametreProcedure::stCreeCellule(const char16_t* pszModele)
{
    // One counter serves all instances and is never reset, so a new copy can't take the name of a
    // hidden one that still waits for its deletion.
    static DWORD s_dwSuivante = 1;
    const CXYString sNom = sChaineFormatee(u"%s_%08x", pszModele, s_dwSuivante++);
    nAppelleKSE(1, 196, 0, pszModele, sNom);
    AfficheChamp(sNom);
    // The reference holds only until a cell is added or removed, as the vector may then move its
    // cells.
    return m_tabCellules.emplace_back(_STParametreLienCombo{.sNom = sNom});
}

void CFSCSupportParametreProcedure::AjouteCelluleReserve(const CXYString& sTexte)
{
    const _STParametreLienCombo& st = stCreeCellule(CELLULE_RESERVE);
    EcritValeurChamp(st.sChamp(u"LibReserve"), sTexte);
    m_nRemplies = nNombre();
}

void CFSCSupportParametreProcedure::CreeCelluleLien(const CXYString& sLiaison)
{
    const int n = nNombre();
    _STParametreLienCombo& st = stCreeCellule(CELLULE_LIEN);
    // With PREMIER_SANS_LIAISON the first cell that has a combo may not use links. After two fixed
    // cells, n is 2 and cell 1 has no combo, so the answer is no; for n = 3, cell 2 has one and
    // links are allowed.
    st.bChainette = !(m_dwOptions & CAttSourceRubVarProcBase::PREMIER_SANS_LIAISON) || bEstLien(n - 1);
    st.pclCombo = std::make_unique<CComboPopupChainette>(st.sChamp(LIAISON), m_clGestion, this);
    st.pclCombo->FixeChainetteAutorisee(st.bChainette);
    AjouteFiltreCaseACocher(st.pclCombo->clGetArbre().clGetFiltres(), clCreeCompte<CELFilterElem_LienOBTypeSimple>());
    InstalleRemplissageTexteCourant(*st.pclCombo, m_sElement);
    // No index is captured, because removing a cell shifts the later ones. OnChoix finds the cell
    // by the address of its combo.
    st.pclCombo->AjouteSurFermeture([this](CComboPopupElementLiaison& cl) { OnChoix(cl); });
    st.pclCombo->bAfficheValeur(sLiaison);
    MajType(n);
    // The cell above was the last one until now, so its button for moving down may have to change
    // too.
    MajBoutons(n - 1, n);
}

void CFSCSupportParametreProcedure::AjouteCelluleLien(const CXYString& sLiaison)
{
    CreeCelluleLien(sLiaison);
    // Counts the cell as filled even when the binding is empty, so that a procedure with fewer
    // parameters doesn't remove it. Cells that FixeProcedure creates don't count.
    m_nRemplies = nNombre();
    Notifie(m_tabSurChangement);
}

void CFSCSupportParametreProcedure::TermineCellules()
{
    // Also true without any cell: the index is then -1, for which bEstLien answers false.
    if (m_dwOptions & CAttSourceRubVarProcBase::PREMIER_OBLIGATOIRE && !bEstLien(nNombre() - 1)) {
        CreeCelluleLien({});
        m_nRemplies = nNombre();
    }
    MajLibelles(0);
}

int CFSCSupportParametreProcedure::nCelluleCourante() const
{
    const CXYString sChamp = sLitNomChamp(MOIMEME, true);
    // The dot at the end of the searched text closes the cell's name, so a longer name that begins
    // alike doesn't match.
    const auto it = std::ranges::find_if(
        m_tabCellules, [&](const _STParametreLienCombo& st) { return sChamp.nCherche(st.sChamp(u"")) >= 0; });
    return it == m_tabCellules.end() ? -1 : static_cast<int>(it - m_tabCellules.begin());
}

// ---- What the user does ---------------------------------------------------------------------------------------------

void CFSCSupportParametreProcedure::OnChoix(const CComboPopupElementLiaison& clCombo)
{
    const auto it = std::ranges::find(
        m_tabCellules, &clCombo, [](const auto& st) -> const CComboPopupElementLiaison* { return st.pclCombo.get(); });
    if (it == m_tabCellules.end()) return;
    const int n = static_cast<int>(it - m_tabCellules.begin());
    const CGardeContexteChamp clContexte(*this);
    // A choice keeps this cell and all before it. Choosing in cell 3 gives at least 4, and a
    // procedure with two parameters then still leaves four cells.
    m_nRemplies = std::max(m_nRemplies, n + 1);
    // The neighbours are included because they can't be swapped with a locked cell, and the choice
    // may have locked or unlocked this one.
    MajBoutons(n - 1, n + 1);
    MajType(n);
    Notifie(m_tabSurChangement);
}

void CFSCSupportParametreProcedure::Echange(int nCellule, int nSens)
{
    const int nAutre = nCellule + nSens;
    // Also covers a current cell of -1 and a move past either end. Fixed cells don't take part.
    if (!bEstLien(nCellule) || !bEstLien(nAutre)) return;
    // Only the bindings change places; controls, captions and the permission for links belong to
    // the position. Both values are read before either combo is overwritten.
    const CXYString sIci = m_tabCellules[nCellule].sLiaison(), sLa = m_tabCellules[nAutre].sLiaison();
    m_tabCellules[nCellule].pclCombo->bAfficheValeur(sLa);
    m_tabCellules[nAutre].pclCombo->bAfficheValeur(sIci);
    m_nRemplies = std::max({m_nRemplies, nCellule + 1, nAutre + 1});
    for (const int n : {nCellule, nAutre}) MajType(n);
    MajBoutons(std::min(nCellule, nAutre) - 1, std::max(nCellule, nAutre) + 1);
    Notifie(m_tabSurChangement);
}

void CFSCSupportParametreProcedure::SupprimeCellule(int nCellule)
{
    const auto it = m_tabCellules.begin() + nCellule;
    // Read before the erase, after which the next cell stands at this index. That cell inherits
    // the permission, so the first combo stays without links if it was so before.
    const bool bChainette = it->bChainette;
    MasqueChamp(it->sNom);
    m_tabCopiesRetirees.push_back(it->sNom);
    m_tabCellules.erase(it);
    if (bEstLien(nCellule)) {
        _STParametreLienCombo& stSuivante = m_tabCellules[nCellule];
        stSuivante.bChainette = bChainette;
        stSuivante.pclCombo->FixeChainetteAutorisee(bChainette);
    }
    // Keeps the count on the same cells: with 4 filled, removing cell 1 leaves 3, while removing
    // cell 5 changes nothing.
    if (nCellule < m_nRemplies) --m_nRemplies;
}

void CFSCSupportParametreProcedure::OnSupprime()
{
    const int n = nCelluleCourante();
    if (!bEstLien(n)) return;
    // Must come before SupprimeCellule. The other way round it would delete the controls whose
    // button is being handled.
    DetruitCopies();
    SupprimeCellule(n);
    MajLibelles(n);
    // The cell above may now be the last, and the one that moved up may have got another
    // permission for links.
    MajBoutons(n - 2, n + 1);
    Notifie(m_tabSurChangement);
}

void CFSCSupportParametreProcedure::OnAjoute()
{
    DetruitCopies();
    AjouteCelluleLien({});
    MajLibelles(nNombre() - 1);
    nChampDonneFocus(m_tabCellules.back().sChamp(LIAISON)); // scrolls there
}

void CFSCSupportParametreProcedure::OnComplete() { Notifie(m_tabSurCompletion); }

// ---- The procedure --------------------------------------------------------------------------------------------------

int CFSCSupportParametreProcedure::nGetNbParametres() const
{
    return m_clProcedure ? m_clProcedure->nGetNbParametres(0) : 0;
}

CXYString CFSCSupportParametreProcedure::sGetNomParametre(int nParametre) const
{
    const stPARAMETREGENERIQUE* pst = m_clProcedure ? m_clProcedure->pGetParametre(0, nParametre) : nullptr;
    return pst ? pst->sNom : CXYString();
}

void CFSCSupportParametreProcedure::FixeProcedure(const CPtrElementLiaison& clProcedure)
{
    const CGardeContexteChamp clContexte(*this);
    const CBasculeProprieteChamp clSansDessin(SUPPORT);
    m_clProcedure = clProcedure;
    DetruitCopies();
    const int nParametres = nGetNbParametres();
    // Filled cells outlast a shorter procedure. With 5 cells, 3 parameters and m_nRemplies at 4,
    // one cell goes and the fourth gets a numbered caption. Removal starts at the end and stops at
    // a fixed cell.
    const int nGardees = std::max(nParametres, m_nRemplies);
    while (nNombre() < nParametres) CreeCelluleLien({});
    while (nNombre() > nGardees && bEstLien(nNombre() - 1)) SupprimeCellule(nNombre() - 1);
    MajLibelles(0);
    MajBoutons(0, nNombre() - 1);
    Notifie(m_tabSurChangement);
}

void CFSCSupportParametreProcedure::RemplitLiens(std::vector<CXYString>& tabLiens) const
{
    tabLiens.clear();
    // Fixed cells are left out, so positions differ from those of the cells: after two fixed ones,
    // the first entry belongs to cell 2. Empty bindings keep their place.
    for (const _STParametreLienCombo& st : m_tabCellules)
        if (st.pclCombo) tabLiens.push_back(st.sLiaison());
}

void CFSCSupportParametreProcedure::CalculeNomsParametres(std::vector<CXYString>& tabNoms) const
{
    constexpr const char16_t* DEFAUT = u"pParam";
    struct stORDRE
    {
        bool operator()(const CXYString& a, const CXYString& b) const { return nCompareNomLogique(a, b) < 0; }
    };
    std::set<CXYString, stORDRE> tabPris(tabNoms.begin(), tabNoms.end());
    // The bare default counts as taken, so a first cell without an item gets "pParam1".
    tabPris.insert(DEFAUT);
    // Never shortens the list: names past the last cell stay, and as they are in tabPris they
    // aren't given again.
    tabNoms.resize(std::max(tabNoms.size(), m_tabCellules.size()));
    for (int i = 0; i < nNombre(); ++i) {
        CXYString& sNom = tabNoms[i];
        if (!sNom.bEstVide()) continue;
        const CXYString sRubrique = sRubriqueLiee(m_tabCellules[i].sLiaison());
        const CXYString sDernier = sTexteVue(DecoupeDernier(SupprimeIndices(sRubrique.sGetChaine())).sReste);
        const CXYString sBase =
            sDernier.bEstVide()
                ? CXYString(DEFAUT)
                : sChaineFormatee(u"%s_%s", DEFAUT, sTexteVue(pszSansDeuxPoints(sDernier.sGetChaine())));
        sNom = sBase;
        // The number starts at the cell's position, counted from 1. If "pParam_NOM" is taken, the
        // second cell tries "pParam_NOM2", then "pParam_NOM3". The number is always added to
        // sBase, not to the last try.
        for (int n = i + 1; tabPris.contains(sNom); ++n) sNom = sChaineFormatee(u"%s%d", sBase, n);
        tabPris.insert(sNom);
    }
}

// ---- What cells show ------------------------------------------------------------------------------------------------

void CFSCSupportParametreProcedure::MajLibelles(int nPremier)
{
    constexpr UINT TEXTE_PARAMETRE = 23319;
    constexpr COLORREF SANS_NOM = 0xC8C8C8;
    constexpr int COULEUR_DEFAUT = -1;
    bool bIncomplet = false;
    for (int i = std::max(nPremier, 0); i < nNombre(); ++i) {
        CXYString sNom = sGetNomParametre(i);
        const bool bDeclare = !sNom.bEstVide();
        if (!bDeclare) bFormateRessourceXY(TEXTE_PARAMETRE, sNom, i + 1);
        bIncomplet |= !bDeclare;
        const CXYString sChamp = m_tabCellules[i].sChamp(m_tabCellules[i].pclCombo ? NOM : NOM_RESERVE);
        EcritPropChamp(m_tabCellules[i].sNom, PROP_COULEURFOND, bDeclare ? COULEUR_DEFAUT : static_cast<int>(SANS_NOM));
        EcritProp116Champ(sChamp, !bDeclare);
        EcritPropChamp(sChamp, PROP_GRAS, bDeclare);
        EcritValeurChamp(sChamp, sNom);
        EcritPropChamp(sChamp, PROP_BULLE, sNom); // the name may be too long for the caption
    }
    // Compares the counts of all cells, since the loop saw only those from nPremier on, and none
    // at all after the last cell was removed.
    const bool bManque = m_clProcedure && !m_tabSurCompletion.empty() && nGetNbParametres() < nNombre();
    AfficheMasqueChamp(COMPLETE, (bIncomplet && m_clProcedure) || bManque);
}

void CFSCSupportParametreProcedure::MajType(int nCellule) const
{
    const _STParametreLienCombo& st = m_tabCellules[nCellule];
    if (!st.pclCombo) return;
    CXYString sType;
    const CXYString sLiaison = sRubriqueLiee(st.sLiaison());
    if (!sLiaison.bEstVide()) m_clGestion.bGetDescriptionTypeChemin(sType, sLiaison);
    // Written even when empty, so that the type of an earlier binding disappears.
    EcritValeurChamp(st.sChamp(TYPE), sType);
}

void CFSCSupportParametreProcedure::MajBoutons(int nPremier, int nDernier) const
{
    // The range is clipped here, so callers may pass neighbours that don't exist.
    for (int i = std::max(nPremier, 0); i <= std::min(nDernier, nNombre() - 1); ++i) {
        const _STParametreLienCombo& st = m_tabCellules[i];
        if (!st.pclCombo) continue;
        // A fixed cell above counts as the upper end, because bindings can't be swapped with it.
        const bool bPremiere = !bEstLien(i - 1), bDerniere = i + 1 == nNombre(), bFixe = st.bVerrouillee();
        // The tests for first and last must stay in front: they keep i - 1 and i + 1 inside the
        // vector.
        ActiveDesactiveChamp(st.sChamp(MONTE), !bPremiere && !bFixe && !m_tabCellules[i - 1].bVerrouillee());
        ActiveDesactiveChamp(st.sChamp(DESCEND), !bDerniere && !bFixe && !m_tabCellules[i + 1].bVerrouillee());
        const bool bSeule = m_dwOptions & CAttSourceRubVarProcBase::PREMIER_OBLIGATOIRE && bPremiere && bDerniere;
        // A locked cell can go only from the end, where no other cell would move into its place.
        // The only combo stays if the source requires one.
        ActiveDesactiveChamp(st.sChamp(SUPPRIME), !bSeule && (!bFixe || bDerniere));
    }
}
