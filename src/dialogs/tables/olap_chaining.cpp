#include "dialogs/tables/olap_chaining.h"

#include "base/containers/name_tables.h"
#include "binding/model/binding_names.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/typed_sources.h"
#include "elements/containers/tables/olap_cube_description.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <ranges>

namespace {
constexpr const char16_t *PANNEAU = u"FIChainage", *MODELE = u"SCCellule";
constexpr const char16_t *FICHIER = u"FicRel", *CLE_SOURCE = u"CleRelSrc", *CLE_DESTINATION = u"CleRelDest",
                         *AFFICHAGE = u"BtnRubAffiche", *FILTRE = u"BtnFiltre", *SENS = u"BtnSensParcoursRubAffiche",
                         *DATES = u"INT_Date", *LIEN = u"ImgLienClic";

int nDatesDefaut()
{
    int n = CInfoLiaisonDimensionOlapEd::MASQUE_DATE;
    for (const int nPartie : {PARTIEDATE_ANNEE, PARTIEDATE_TRIMESTRE, PARTIEDATE_MOIS}) n |= nGetBitTypeDate(nPartie);
    return n;
}

int nCloneChamp(const char16_t* pszModele, const CXYString& sNom) { return nAppelleKSE(1, 196, 0, pszModele, sNom); }
int nSupprimeClone(const CXYString& sNom) { return nAppelleKSE(1, 235, 0, sNom); }
} // namespace

// ---- Cells ----------------------------------------------------------------------------------------------------------

CXYString CFIChainageOlap::stCELLULE::sChamp(const char16_t* pszChamp) const
{
    return sChaineFormatee(u"%s.%s", sNom.sGetChaine(), pszChamp);
}
CXYString CFIChainageOlap::stCELLULE::sLit(const char16_t* pszChamp) const { return sLitValeurChamp(sChamp(pszChamp)); }
void CFIChainageOlap::stCELLULE::Ecrit(const char16_t* pszChamp, const CXYString& sTexte) const
{
    EcritValeurChamp(sChamp(pszChamp), sTexte);
}

CFIChainageOlap::CFIChainageOlap(CDocFenetre* pclDoc, IKXDialChamp* pclParent)
    : CKXDialChamp({}, pclParent), m_pclDoc(pclDoc)
{
}

CFIChainageOlap::tACTIONS CFIChainageOlap::pGetTableActions()
{
    using C = CFIChainageOlap;
    static const stACTIONCHAMP s_tabActions[] = {{u"OnFichierChainage", &C::OnFichier},
                                                 {u"OnCleChainage", &C::OnCle},
                                                 {u"OnAffichageChainage", &C::OnAffichage},
                                                 {u"OnClicLien", &C::OnClicLien}};
    return s_tabActions;
}

IAnalyseGenerique* CFIChainageOlap::pGetAnalyse() const
{
    return m_pclDoc ? m_pclDoc->pGetDescriptionDonnees() : nullptr;
}

int CFIChainageOlap::nCelluleCourante() const
{
    const CXYString sChamp = sLitNomChamp(MOIMEME, true);
    const auto it =
        std::ranges::find_if(m_tabCellules, [&](const stCELLULE& st) { return sChamp.nCherche(st.sChamp(u"")) >= 0; });
    return it == m_tabCellules.end() ? -1 : static_cast<int>(it - m_tabCellules.begin());
}

CAttSourceRubVarProc_RubAffDimension CFIChainageOlap::clGetAffichage(const stCELLULE& st) const
{
    CAttSourceRubVarProc_RubAffDimension cl;
    if (!st.sLit(FICHIER).bEstVide()) LitTexteSource(st.sLit(AFFICHAGE), false, cl);
    return cl;
}

// An item is known to be one, too, when the level that the cell stands for says so.
bool CFIChainageOlap::bDate(const stCELLULE& st) const
{
    const CAttSourceRubVarProc_RubAffDimension cl = clGetAffichage(st);
    if (cl.bEstVide()) return false;
    return bSourceDate(pGetAnalyse(), st.sLit(FICHIER), cl) ||
           std::ranges::any_of(m_tabNiveaux, [&](const stHierachieOlap& stNiveau) {
               return stNiveau.nDates && bMemeNom(stNiveau.sFichier, st.sLit(FICHIER)) &&
                      stNiveau.clAffichage.bEgal(cl);
           });
}

void CFIChainageOlap::AjouteCellule()
{
    stCELLULE& st = m_tabCellules.emplace_back();
    st.sNom = sChaineFormatee(u"%s_%x", MODELE, m_nSuivante++);
    nCloneChamp(MODELE, st.sNom);
    EcritProp5Champ(st.sNom, sLitProp5Champ(m_tabCellules.size() == 1 ? u"LIB_CelluleSource" : u"LIB_CelluleLiee"));
    AfficheChamp(st.sNom);
    ProposeFichiers(st.sChamp(FICHIER), pGetAnalyse());
    EcritProp132Champ(st.sChamp(SENS), true);
}

void CFIChainageOlap::Raccourcit(int nNb)
{
    for (; std::ssize(m_tabCellules) > nNb; m_tabCellules.pop_back()) nSupprimeClone(m_tabCellules.back().sNom);
}

void CFIChainageOlap::Vide()
{
    Raccourcit(0);
    m_tabNiveaux.clear();
}

void CFIChainageOlap::ProposeLignes(const stCELLULE& st) const
{
    const CXYString sFichier = st.sLit(FICHIER);
    ProposeRubriques(st.sChamp(AFFICHAGE), pGetAnalyse(), sFichier, false, false);
    for (const char16_t* psz : {CLE_SOURCE, CLE_DESTINATION})
        ProposeRubriques(st.sChamp(psz), pGetAnalyse(), sFichier, true, true);
}

void CFIChainageOlap::Actualise() const
{
    for (int i = 0; const stCELLULE& st : m_tabCellules) {
        const bool bPremiere = i == 0, bDerniere = ++i == std::ssize(m_tabCellules);
        const bool bFichier = !st.sLit(FICHIER).bEstVide(), bPermis = bFichier && (bDerniere || !m_bAffichageDernier);
        const bool bAffiche = bPermis && !clGetAffichage(st).bEstVide();
        ActiveDesactiveChamp(st.sChamp(FICHIER), !bPremiere);
        AfficheMasqueChamp(st.sChamp(CLE_SOURCE), !bPremiere);
        for (const char16_t* psz : {CLE_SOURCE, CLE_DESTINATION}) ActiveDesactiveChamp(st.sChamp(psz), bFichier);
        ActiveDesactiveChamp(st.sChamp(AFFICHAGE), bPermis);
        ActiveDesactiveChamp(st.sChamp(FILTRE), bAffiche);
        AfficheMasqueChamp(st.sChamp(DATES), bAffiche && bDate(st));
        AfficheMasqueChamp(st.sChamp(SENS), bAffiche && !bDate(st));
        EcritProp132Champ(st.sChamp(LIEN), !bDerniere);
    }
}

void CFIChainageOlap::Notifie()
{
    Actualise();
    if (m_fSurChangement) m_fSurChangement();
}

// ---- The levels that were given -------------------------------------------------------------------------------------

// A cell takes the values of a level with its file that no other cell has.
void CFIChainageOlap::ChercheNiveau(stCELLULE& st, bool bAussiAffichage)
{
    const CXYString sFichier = st.sLit(FICHIER);
    const auto bLibre = [&](int n) { return std::ranges::count(m_tabCellules, n, &stCELLULE::nNiveau) == 0; };
    st.nNiveau = -1;
    for (int i = 0; i < std::ssize(m_tabNiveaux); ++i) {
        const stHierachieOlap& stNiveau = m_tabNiveaux[i];
        if (stNiveau.clAffichage.bEstVide() || !bMemeNom(stNiveau.sFichier, sFichier) || !bLibre(i)) continue;
        if (bAussiAffichage && !stNiveau.clAffichage.bEgal(clGetAffichage(st))) continue;
        st.nNiveau = i;
        return AppliqueNiveau(st);
    }
}

void CFIChainageOlap::AppliqueNiveau(const stCELLULE& st) const
{
    const stHierachieOlap& stNiveau = m_tabNiveaux[st.nNiveau];
    st.Ecrit(AFFICHAGE, sTexteSource(stNiveau.clAffichage));
    st.Ecrit(FILTRE, sTexteSource(stNiveau.clFiltre));
    EcritProp132Champ(st.sChamp(SENS), stNiveau.nSens != 0);
    AfficheMasqueDates(stNiveau.nDates, st.sChamp(DATES));
}

void CFIChainageOlap::ReglesAffichage(stCELLULE& st)
{
    if (st.nNiveau >= 0) {
        const stHierachieOlap& stNiveau = m_tabNiveaux[st.nNiveau];
        if (bMemeNom(stNiveau.sFichier, st.sLit(FICHIER)) && stNiveau.clAffichage.bEgal(clGetAffichage(st))) return;
    }
    ChercheNiveau(st, true);
    if (st.nNiveau >= 0) return;
    AfficheMasqueDates(bDate(st) ? nDatesDefaut() : 0, st.sChamp(DATES));
    EcritProp132Champ(st.sChamp(SENS), true);
}

// ---- What the user does ---------------------------------------------------------------------------------------------

void CFIChainageOlap::OnFichier()
{
    const int n = nCelluleCourante();
    if (n < 0) return;
    stCELLULE& st = m_tabCellules[n];
    ProposeLignes(st);
    for (const char16_t* psz : {CLE_SOURCE, CLE_DESTINATION, AFFICHAGE, FILTRE}) st.Ecrit(psz, {});
    ProposeCleSource(st);
    ChercheNiveau(st, false);
    ReglesAffichage(st);
    Notifie();
}

// The last key leads on as soon as the database knows where.
void CFIChainageOlap::OnCle()
{
    const int n = nCelluleCourante();
    if (n < 0) return;
    if (n + 1 == std::ssize(m_tabCellules))
        if (const auto stLie = stGetFichierLie()) Prolonge(stLie);
    Notifie();
}

void CFIChainageOlap::OnAffichage()
{
    const int n = nCelluleCourante();
    if (n < 0) return;
    ReglesAffichage(m_tabCellules[n]);
    Notifie();
}

void CFIChainageOlap::OnClicLien()
{
    const int n = nCelluleCourante();
    if (n < 0) return;
    const CBasculeProprieteChamp clSansDessin(PANNEAU);
    if (n + 1 == std::ssize(m_tabCellules))
        Prolonge(stGetFichierLie());
    else
        Raccourcit(n + 1);
    Notifie();
}

// One that the way hasn't passed yet.
std::optional<stLIENFICHIERS::stBOUT> CFIChainageOlap::stGetFichierLie() const
{
    IAnalyseGenerique* pclAnalyse = pGetAnalyse();
    const CXYString sFichier = m_tabCellules.back().sLit(FICHIER);
    CAttSourceRubVarProc_RubAffDimension clCle;
    clCle.AffecteNom(m_tabCellules.back().sLit(CLE_DESTINATION));
    const auto clRubrique = pChercheRubrique(pclAnalyse, sFichier, clCle);
    if (!clRubrique) return std::nullopt;
    const auto bPasse = [&](const CXYString& s) {
        return std::ranges::any_of(m_tabCellules, [&](const stCELLULE& st) { return bMemeNom(st.sLit(FICHIER), s); });
    };
    for (const stLIENFICHIERS& stLien : pclAnalyse->pGetFichier(sFichier)->tabGetLiens(clRubrique->nGetIdentifiant()))
        for (const stLIENFICHIERS::stBOUT& stBout : stLien.tabBouts)
            if (!bPasse(stBout.sFichier)) return stBout;
    return std::nullopt;
}

void CFIChainageOlap::Prolonge(const std::optional<stLIENFICHIERS::stBOUT>& stLie)
{
    AjouteCellule();
    if (!stLie) return;
    stCELLULE& st = m_tabCellules.back();
    st.Ecrit(FICHIER, stLie->sFichier);
    ProposeLignes(st);
    st.Ecrit(CLE_SOURCE, sGetNomQualifieLiaison(stLie->sRubrique, stLie->sFichier));
    ChercheNiveau(st, false);
}

// A unique key, as a rule the file's own.
void CFIChainageOlap::ProposeCleSource(stCELLULE& st)
{
    IAnalyseGenerique* pclAnalyse = pGetAnalyse();
    const CXYString sFichier = st.sLit(FICHIER);
    const auto clFichier = pclAnalyse && !sFichier.bEstVide() ? pclAnalyse->pGetFichier(sFichier) : nullptr;
    for (const WORD nGenre : {CLE_UNIQUE, CLE_UNIQUEAUTRE})
        for (WORD i = 0; clFichier && i < clFichier->nGetNbRubriques(); ++i)
            if (const auto cl = clFichier->pGetRubrique(i); cl && cl->nGetGenreCle() == nGenre)
                return st.Ecrit(CLE_SOURCE, sGetNomQualifieLiaison(cl->sGetNom(), sFichier));
}

// ---- Its owner ------------------------------------------------------------------------------------------------------

void CFIChainageOlap::AfficheHierarchie(const CNiveaux& tabNiveaux)
{
    const CBasculeProprieteChamp clSansDessin(PANNEAU);
    Vide();
    m_tabNiveaux = tabNiveaux;
    for (int i = static_cast<int>(tabNiveaux.size()) - 1; i >= 0; --i) {
        AjouteCellule();
        stCELLULE& st = m_tabCellules.back();
        st.nNiveau = i;
        st.Ecrit(FICHIER, tabNiveaux[i].sFichier);
        ProposeLignes(st);
        st.Ecrit(CLE_SOURCE, tabNiveaux[i].sCleSource);
        st.Ecrit(CLE_DESTINATION, tabNiveaux[i].sCleDestination);
        AppliqueNiveau(st);
    }
    Actualise();
}

void CFIChainageOlap::InitialiseDepuisSource(const CXYString& sSource)
{
    stHierachieOlap st;
    st.sFichier = sSource;
    AfficheHierarchie({st});
}

CFIChainageOlap::CNiveaux CFIChainageOlap::LitHierarchie() const
{
    CNiveaux tabNiveaux;
    for (const stCELLULE& st : m_tabCellules | std::views::reverse) {
        stHierachieOlap& stNiveau = tabNiveaux.emplace_back();
        stNiveau.sFichier = st.sLit(FICHIER);
        stNiveau.sCleSource = st.sLit(CLE_SOURCE);
        stNiveau.sCleDestination = st.sLit(CLE_DESTINATION);
        stNiveau.clAffichage = clGetAffichage(st);
        if (stNiveau.clAffichage.m_eGenre == CAttSourceRubVarProcBase::RUBRIQUE)
            stNiveau.clAffichage.m_sSource = stNiveau.sFichier;
        LitTexteSource(st.sLit(FILTRE), true, stNiveau.clFiltre);
        stNiveau.nSens = bLitProp132Champ(st.sChamp(SENS)) != 0;
        if (st.nNiveau >= 0) stNiveau.pclLiaison = m_tabNiveaux[st.nNiveau].pclLiaison;
        if (!bDate(st)) continue;
        stNiveau.nDates = CInfoLiaisonDimensionOlapEd::MASQUE_DATE;
        LitMasqueDates(st.sChamp(DATES), stNiveau.nDates);
    }
    return tabNiveaux;
}

bool CFIChainageOlap::bEstValide() const
{
    for (int i = 0; const stCELLULE& st : m_tabCellules) {
        const bool bPremiere = i == 0, bDerniere = ++i == std::ssize(m_tabCellules);
        if (st.sLit(FICHIER).bEstVide() || (!bPremiere && st.sLit(CLE_SOURCE).bEstVide()) ||
            (!bDerniere && st.sLit(CLE_DESTINATION).bEstVide()))
            return false;
    }
    return !m_tabCellules.empty();
}
