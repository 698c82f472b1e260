/*
 * Builds an editable model of a pivot table's headers and turns an edited hierarchy back into its
 * compact form. An axis loads the hierarchies that its dimensions use, splits them into links and
 * levels, then marks as shown the levels that a dimension stands for. After edits, bApplique
 * writes the links as text, lets CHierarchieOlap parse it, and gives levels their places in the
 * result; until it succeeds, nGetNiveau answers with the loaded places. Parents hold their
 * children by counted references, but a hierarchy's pointer back to its axis is raw, so code that
 * moves hierarchies must update it.
 */
#include "elements/containers/tables/olap_cube_description.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "binding/model/binding_names.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/names/naming_rules.h"
#include "platform/host/interface/project/database.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <ranges>

namespace {

// Takes the file off a qualified name: "Client.Nom" with the file "Client" has its point at index
// 6 and gives "Nom". A name of another file, or one without a prefix, comes back whole.
CXYString sSansFichier(const CXYString& sNom, const CXYString& sFichier)
{
    const int n = sFichier.nGetLongueur();
    return sNom.nGetLongueur() > n && sNom[n] == u'.' && bMemeNom(sNom.Gauche(n), sFichier) ? sNom.Milieu(n + 1) : sNom;
}

void AjouteApresTab(CXYString& sTexte, const CXYString& sSuite)
{
    if (!sTexte.bEstVide()) sTexte.nAjoute(u"\t");
    sTexte += sSuite;
}

// The pointer is borrowed: it lasts only while something still holds a reference to the object.
template <class T, class F>
T* pCherche(const std::vector<CTReference<T>>& tab, F fTeste)
{
    const auto it = std::ranges::find_if(tab, [&](const auto& cl) { return fTeste(*cl); });
    return it == tab.end() ? nullptr : it->pclGet();
}
} // namespace

// ---- Levels ---------------------------------------------------------------------------------------------------------

int CInfoDimensionOlapEd::nGetType() const
{
    // The answer depends on the number of levels in the link, so it can change when the link's
    // levels are replaced although m_nPartieDate is constant.
    return m_nPartieDate == PARTIEDATE_AUCUNE && m_clLiaison.m_tabNiveaux.size() > 1 ? PARTIEDATE_JOUR : m_nPartieDate;
}

// nDimension must be a dimension that the table has. Afterwards each option has a value, which
// tells a level read from the table from one that was added and still has none.
void CInfoDimensionOlapEd::LitDepuisElement(const CEChampTableOLAP& clTable, int nDimension)
{
    const CEDimensionOLAP& clDimension = *clTable.pGetDimension(nDimension);
    m_bAffiche = true;
    m_nElement = nDimension;
    m_sNom = clDimension.sGetNom();
    clDimension.LitPropTousAgencements(PROP_MASQUEAFFICHAGE, m_tabMasques);
    std::ranges::transform(OPTIONS, m_tabOptions.begin(), [&](int nId) { return clDimension.nLitProp(nId) != 0; });
}

CXYString CInfoDimensionOlapEd::sGetNomDefaut() const
{
    CXYString sNom = m_clLiaison.m_clAffichage.m_sNom;
    // Only a part of a date has a type name, so a plain level gets no suffix. Without it, the
    // levels of one date would propose the same name, since they share the link's source.
    if (const CXYString sPartie = sGetNomTypeDate(nGetType()); !sPartie.bEstVide())
        sNom += sChaineFormatee(u"_%s", sPartie.sGetChaine());
    char16_t szNom[260];
    nVerifieNom(szNom, static_cast<int>(std::size(szNom)), sNom, -1, false);
    return sNomSelonCharte(CEDimensionOLAP::TYPE, szNom);
}

// ---- Links ----------------------------------------------------------------------------------------------------------

void CInfoLiaisonDimensionOlapEd::AjouteNiveau(const stNIVEAUOLAP& stNiveau, int nEntree)
{
    // The first level of a link carries the file, keys, source and filter for the whole link.
    // Later levels of the same date add only themselves.
    if (stNiveau.bCommenceLiaison()) {
        m_sFichier = stNiveau.sFichier;
        m_sClePrecedente = sGetNomQualifieLiaison(stNiveau.sClePrecedente, m_sFichier);
        m_sCleSuivante = sGetNomQualifieLiaison(stNiveau.sCleSuivante, m_sFichier);
        stNiveau.stAffichage.Lit(m_clAffichage, m_sFichier);
        stNiveau.stFiltre.Lit(m_clFiltre);
    }
    // The levels of a date nest: the year is around the month. They are stored the other way.
    m_tabNiveaux.insert(m_tabNiveaux.begin(), clCreeCompte<CInfoDimensionOlapEd>(*this, stNiveau.nPartieDate, nEntree));
}

void CInfoLiaisonDimensionOlapEd::ReinitialiseNiveau()
{
    // The new level has no place in the loaded hierarchy and isn't shown. Levels that were here
    // are released, so plain pointers to them from earlier lists must not be used again.
    m_tabNiveaux = {clCreeCompte<CInfoDimensionOlapEd>(*this, PARTIEDATE_AUCUNE)};
}

void CInfoLiaisonDimensionOlapEd::ReinitialiseNiveauxDates()
{
    m_tabNiveaux.clear();
    // Positions run from the day at 0 to the year at 6. Counting down puts the year first, the
    // same order that AjouteNiveau gives.
    for (int i = NB_PARTIESDATE - 1; i >= 0; --i)
        m_tabNiveaux.push_back(clCreeCompte<CInfoDimensionOlapEd>(*this, nGetTypeDatePosition(i)));
}

CInfoDimensionOlapEd* CInfoLiaisonDimensionOlapEd::pChercheNiveau(int nEntree) const
{
    // Added levels have -1 as their entry, so without the test on nEntree a search for -1 would
    // find one of them.
    return pCherche(m_tabNiveaux, [=](const auto& cl) { return nEntree >= 0 && cl.m_nEntree == nEntree; });
}

// Compares the type from nGetType, not the stored part, so a date stored without a part is found
// as the day when it has other levels beside it.
CInfoDimensionOlapEd* CInfoLiaisonDimensionOlapEd::pChercheNiveauType(int nPartieDate) const
{
    return pCherche(m_tabNiveaux, [=](const auto& cl) { return cl.nGetType() == nPartieDate; });
}

CInfoDimensionOlapEd* CInfoLiaisonDimensionOlapEd::pPremierNiveauAffiche() const
{
    return pCherche(m_tabNiveaux, [](const auto& cl) { return cl.m_bAffiche; });
}

int CInfoLiaisonDimensionOlapEd::nMasqueTypes() const
{
    // A date with the year and the month shown gives 1 | 0x10 | 0x80 = 0x91. With no part shown it
    // still gives 1, which ConstruitTexte needs to mark the item as a date.
    if (m_tabNiveaux.size() < 2) return 0;
    int nMasque = MASQUE_DATE;
    for (const auto& cl : m_tabNiveaux)
        if (cl->m_bAffiche) nMasque |= nGetBitTypeDate(cl->nGetType());
    return nMasque;
}

CXYString CInfoLiaisonDimensionOlapEd::ConstruitTexte() const
{
    // The fields are file, item, next key, previous key and displayed item, in the order that
    // CHierarchieOlap::bCharge expects. File Client with item Nom and keys IDVille and IDClient
    // gives "Client.Nom.IDVille.IDClient.Nom". A link without a file gives nothing.
    if (m_sFichier.bEstVide()) return {};
    const CXYString sAffichee = sSansFichier(m_clAffichage.sGetTexte(m_sFichier), m_sFichier);
    CXYString sRubrique = sAffichee, sTexte = m_sFichier;
    if (!sRubrique.bEstVide() && (nMasqueTypes() & MASQUE_DATE))
        sRubrique += sChaineFormatee(u":%d", CHierarchieOlap::TYPE_DATE);
    for (const CXYString& s : {sRubrique, m_sCleSuivante, m_sClePrecedente, sAffichee}) {
        // A file name that starts with a colon switches the separator to a semicolon; bCharge
        // makes the same choice from the first character, so both must change together.
        sTexte.nAjoute(m_sFichier[0] == u':' ? u";" : u".");
        sTexte += sSansFichier(s, m_sFichier);
    }
    return sTexte;
}

// The text names no procedures: they come from the link.
int CInfoLiaisonDimensionOlapEd::nAppliqueA(CHierarchieOlap& clReconstruite, int nDebut)
{
    // Needs nDebut to be the first level of this link in the rebuilt hierarchy. Past the end there
    // is nothing to fill, and the position comes back unchanged.
    stNIVEAUOLAP* pstDebut = clReconstruite.pGetNiveau(nDebut);
    if (!pstDebut) return nDebut;
    pstDebut->stAffichage.Ecrit(m_clAffichage);
    pstDebut->stFiltre.Ecrit(m_clFiltre);
    int i = nDebut;
    // The levels of one link share the same first level, so the loop stops at the next link or at
    // the end, where the lookup gives null. A date that starts at 1 takes places 1 to 7, and 8 is
    // returned.
    for (; clReconstruite.pGetDebutLiaison(i) == pstDebut; ++i)
        if (CInfoDimensionOlapEd* pcl = pChercheNiveauType(clReconstruite.pGetNiveau(i)->nPartieDate))
            pcl->m_nRemplacement = i;
    return i;
}

// ---- Hierarchies ----------------------------------------------------------------------------------------------------

void CInfoHierachyOlapEd::Charge(const CHierarchieOlap& clHierarchie)
{
    m_clHierarchie = clHierarchie;
    m_bReconstruite = false;
    m_tabLiaisons.clear();
    for (int i = 0; const stNIVEAUOLAP& st : m_clHierarchie.m_tabNiveaux) {
        // The first level gets a link even if it doesn't begin one, so back() on the next line has
        // something to return. The index i becomes the level's entry, by which the axis finds it
        // again.
        if (st.bCommenceLiaison() || m_tabLiaisons.empty()) pAjouteLiaison();
        m_tabLiaisons.back()->AjouteNiveau(st, i++);
    }
}

CInfoLiaisonDimensionOlapEd& CInfoHierachyOlapEd::pAjouteLiaison()
{
    return *m_tabLiaisons.emplace_back(clCreeCompte<CInfoLiaisonDimensionOlapEd>());
}

CInfoDimensionOlapEd* CInfoHierachyOlapEd::pChercheNiveau(int nEntree) const
{
    for (const auto& clLiaison : m_tabLiaisons)
        if (CInfoDimensionOlapEd* pcl = clLiaison->pChercheNiveau(nEntree)) return pcl;
    return nullptr;
}

void CInfoHierachyOlapEd::AjouteNiveauxAffiches(CNiveauxOlapEd& tabNiveaux) const
{
    for (const auto& clLiaison : m_tabLiaisons)
        for (const auto& clNiveau : clLiaison->m_tabNiveaux)
            if (clNiveau->m_bAffiche) tabNiveaux.push_back(clNiveau.pclGet());
}

// False for a hierarchy that is on no axis.
bool CInfoHierachyOlapEd::bEstPremiere() const { return m_pclAxe && m_pclAxe->nIndice(*this) == 0; }

bool CInfoHierachyOlapEd::bEstDerniere() const
{
    // A hierarchy with an axis is in that axis's list, so the list isn't empty when back() is
    // called.
    return m_pclAxe && m_pclAxe->tabGetHierarchies().back().pclGet() == this;
}

// Links before the first shown level are dropped, while later ones stay even when hidden, because
// they are steps on the way. With A hidden, B shown and C hidden, the result is B and C.
// ConstruitTexte and bApplique both rely on this order.
std::vector<CInfoLiaisonDimensionOlapEd*> CInfoHierachyOlapEd::tabGetLiaisonsDecrites() const
{
    std::vector<CInfoLiaisonDimensionOlapEd*> tab;
    for (const auto& cl : m_tabLiaisons)
        if (!cl->m_sFichier.bEstVide() && (!tab.empty() || cl->bNiveauAffiche())) tab.push_back(cl.pclGet());
    return tab;
}

CXYString CInfoHierachyOlapEd::ConstruitTexte() const
{
    CXYString sTexte;
    for (const CInfoLiaisonDimensionOlapEd* pcl : tabGetLiaisonsDecrites())
        AjouteApresTab(sTexte, pcl->ConstruitTexte());
    return sTexte;
}

bool CInfoHierachyOlapEd::bApplique()
{
    constexpr UINT REFUSEE = 91800;
    const CXYString sTexte = ConstruitTexte();
    // Nothing to describe counts as success and leaves the hierarchy as it was.
    if (sTexte.bEstVide()) return true;
    // bCharge replaces its levels only once the whole text is read, so after a refusal the former
    // hierarchy and the levels' places still hold.
    if (!m_clHierarchie.bCharge(sTexte)) {
        nAfficheMessageResIcone(MB_OK, MB_ICONERROR, REFUSEE, sTexte.sGetChaine());
        return false;
    }
    m_bReconstruite = true;
    // Links left out of the text are not visited below. Without this reset their levels would keep
    // places from an earlier rebuild.
    for (const auto& clLiaison : m_tabLiaisons)
        for (const auto& clNiveau : clLiaison->m_tabNiveaux) clNiveau->m_nRemplacement = -1;
    int nDebut = 0;
    // The links come in the order in which the text was written, so each one starts where the one
    // before it ended.
    for (CInfoLiaisonDimensionOlapEd* pcl : tabGetLiaisonsDecrites()) nDebut = pcl->nAppliqueA(m_clHierarchie, nDebut);
    return true;
}

// Loads the other hierarchy into a temporary model so that both sides have the same form. Sources,
// filters and the choice of shown levels don't count; the number and order of links, their files
// and keys, and whether they have several levels do.
bool CInfoHierachyOlapEd::bMemeStructure(const CHierarchieOlap& clHierarchie) const
{
    CInfoHierachyOlapEd clAutre;
    clAutre.Charge(clHierarchie);
    return std::ranges::equal(m_tabLiaisons, clAutre.m_tabLiaisons, [](const auto& a, const auto& b) {
        return (a->m_tabNiveaux.size() > 1) == (b->m_tabNiveaux.size() > 1) && bMemeNom(a->m_sFichier, b->m_sFichier) &&
               bMemeNom(a->m_sClePrecedente, b->m_sClePrecedente) && bMemeNom(a->m_sCleSuivante, b->m_sCleSuivante);
    });
}

// Links that go on within one file are one step of the way.
CXYString CInfoHierachyOlapEd::ConstruitSignature() const
{
    CXYString sSignature, sFichier, sPrecedente, sSuivante;
    const auto Termine = [&] {
        if (sFichier.bEstVide()) return;
        AjouteApresTab(sSignature, sChaineFormatee(u"%s.%s.%s", sFichier.sGetChaine(),
                                                   sSansFichier(sPrecedente, sFichier).sGetChaine(),
                                                   sSansFichier(sSuivante, sFichier).sGetChaine()));
    };
    // Runs from the last link to the first. Two links of VILLE with keys A to B and then B to C
    // meet at B, so they become one step, "VILLE.A.C": the next key comes from the link seen
    // first, the previous key from the one seen last.
    for (const auto& cl : m_tabLiaisons | std::views::reverse) {
        if (!bMemeNom(cl->m_sFichier, sFichier) || !bMemeNom(cl->m_sCleSuivante, sPrecedente)) {
            Termine();
            sFichier = cl->m_sFichier;
            sSuivante = cl->m_sCleSuivante;
        }
        sPrecedente = cl->m_sClePrecedente;
    }
    // The loop writes a step only when the next one starts, so the last step is still pending
    // here.
    Termine();
    std::u16string s = sSignature.sGetChaine();
    // Upper case lets two signatures be compared as plain text whatever the case of the names.
    MajusculeChaine(s.data());
    return s.c_str();
}

// ---- Axes -----------------------------------------------------------------------------------------------------------

void CInfoAxeOlapEd::Vide()
{
    // A hierarchy may be held elsewhere and outlive the axis, so its pointer is cleared before the
    // reference is released.
    for (const auto& cl : std::exchange(m_tabHierarchies, {})) cl->m_pclAxe = nullptr;
}

// A dimension whose level the table doesn't have is left out.
void CInfoAxeOlapEd::Charge(const CEChampTableOLAP& clTable, int nAxe)
{
    Vide();
    const CHierarchiesOlap tabHierarchies = clTable.tabGetHierarchies();
    for (int i = 0, nCourante = -1; i < clTable.nGetNbDimensions(); ++i) {
        const stENTREEAXE st = clTable.pGetDimension(i)->stGetEntreeAxe();
        // Entries on other axes, or with a hierarchy that the table doesn't have, are skipped
        // before nCourante changes, so they don't break a run.
        if (st.nAxe != nAxe || st.nHierarchie < 0 || st.nHierarchie >= std::ssize(tabHierarchies)) continue;
        // Dimensions of one hierarchy are expected to follow one another on the axis. The
        // hierarchies 0, 0, 2 load two, the first with two shown levels. Since nCourante starts at
        // -1, the first dimension kept adds a hierarchy before back() is used.
        if (std::exchange(nCourante, st.nHierarchie) != st.nHierarchie)
            pAjouteHierarchie().Charge(tabHierarchies[nCourante]);
        if (CInfoDimensionOlapEd* pcl = m_tabHierarchies.back()->pChercheNiveau(st.nNiveau))
            pcl->LitDepuisElement(clTable, i);
    }
}

void CInfoAxeOlapEd::AjouteNiveauxAffiches(CNiveauxOlapEd& tabNiveaux) const
{
    for (const auto& cl : m_tabHierarchies) cl->AjouteNiveauxAffiches(tabNiveaux);
}

void CInfoAxeOlapEd::AjouteNoms(CNomsOlapEd& tabNoms) const
{
    CNiveauxOlapEd tabNiveaux;
    AjouteNiveauxAffiches(tabNiveaux);
    // When two shown levels have the same name, the later one takes the entry.
    for (CInfoDimensionOlapEd* pcl : tabNiveaux)
        if (!pcl->m_sNom.bEstVide()) tabNoms[pcl->m_sNom.sGetChaine()] = pcl;
}

CInfoHierachyOlapEd& CInfoAxeOlapEd::pAjouteHierarchie()
{
    AjouteHierarchie(*clCreeCompte<CInfoHierachyOlapEd>());
    return *m_tabHierarchies.back();
}

void CInfoAxeOlapEd::AjouteHierarchie(CInfoHierachyOlapEd& clHierarchie)
{
    // Removal from the former axis may drop the last reference, so one is held here until the list
    // has its own. A hierarchy already on this axis moves to its end.
    const CTReference<CInfoHierachyOlapEd> clGardee(&clHierarchie);
    if (clHierarchie.m_pclAxe) clHierarchie.m_pclAxe->bSupprimeHierarchie(clHierarchie);
    clHierarchie.m_pclAxe = this;
    m_tabHierarchies.push_back(clGardee);
}

bool CInfoAxeOlapEd::bSupprimeHierarchie(const CInfoHierachyOlapEd& clHierarchie)
{
    const int n = nIndice(clHierarchie);
    if (n < 0) return false;
    // The pointer is cleared first, because the erase may destroy the hierarchy.
    m_tabHierarchies[n]->m_pclAxe = nullptr;
    m_tabHierarchies.erase(m_tabHierarchies.begin() + n);
    return true;
}

void CInfoAxeOlapEd::EchangeHierarchies(CInfoAxeOlapEd& clAutre)
{
    std::swap(m_tabHierarchies, clAutre.m_tabHierarchies);
    // The lists have changed sides but the hierarchies still point to their former axis, so both
    // lists are gone through.
    for (CInfoAxeOlapEd* pclAxe : {this, &clAutre})
        for (const auto& cl : pclAxe->m_tabHierarchies) cl->m_pclAxe = pclAxe;
}

int CInfoAxeOlapEd::nIndice(const CInfoHierachyOlapEd& clHierarchie) const
{
    // Compares addresses, not contents: an equal copy isn't found.
    const auto it = std::ranges::find(m_tabHierarchies, &clHierarchie, &CHierarchies::value_type::pclGet);
    return it == m_tabHierarchies.end() ? -1 : static_cast<int>(it - m_tabHierarchies.begin());
}

bool CInfoAxeOlapEd::bDecale(const CInfoHierachyOlapEd& clHierarchie, int nSens)
{
    const int n = nIndice(clHierarchie), nVers = n + nSens;
    // The test on n matters by itself: a hierarchy that isn't here has -1, and a step of 1 would
    // make nVers a valid 0.
    if (n < 0 || nVers < 0 || nVers >= std::ssize(m_tabHierarchies)) return false;
    std::swap(m_tabHierarchies[n], m_tabHierarchies[nVers]);
    return true;
}

// ---- Dates ----------------------------------------------------------------------------------------------------------

void AfficheMasqueDates(int nMasque, const char16_t* pszChamp)
{
    // Relies on each part's bit being twice the one before it, from the year to the day: box 1
    // tests 0x10, box 4 tests 0x80 for the month and box 7 tests 0x400.
    for (int i = 0; i < NB_PARTIESDATE; ++i)
        EcritValeurChampIndEntier(pszChamp, i + 1, (nMasque & nGetBitTypeDate(PARTIEDATE_ANNEE) << i) != 0);
}

void LitMasqueDates(const char16_t* pszChamp, int& nMasque)
{
    for (int i = 0; i < NB_PARTIESDATE; ++i) {
        const int nBit = nGetBitTypeDate(PARTIEDATE_ANNEE) << i;
        // Changes one bit at a time, so MASQUE_DATE in the lowest bit survives a round trip
        // through the dialog.
        nMasque = nLitValeurChampInd(pszChamp, i + 1) ? nMasque | nBit : nMasque & ~nBit;
    }
}

bool bEstRubriqueDate(IAnalyseGenerique& clAnalyse, const stNIVEAUOLAP& stNiveau)
{
    constexpr int DATES[] = {10, CHierarchieOlap::TYPE_DATE, 34};
    const auto clFichier = clAnalyse.pGetFichier(stNiveau.sFichier);
    // An unknown file or item gives false, the same answer as an item of another type.
    const auto clRubrique = clFichier ? clFichier->pGetRubrique(stNiveau.stAffichage.sRubrique) : nullptr;
    return clRubrique && std::ranges::count(DATES, clRubrique->nGetType());
}
