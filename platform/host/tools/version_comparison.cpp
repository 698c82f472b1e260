/*
 * Compares two versions of an element, with a common ancestor when there is one, and carries
 * chosen differences from one side to the other. Compare lists the parts of each version by rank,
 * pairs them, then fills m_tabDifferences with what differs in structure, values, code and order.
 * bApplique hands a difference to the method for its kind; parts replaced on the way are noted by
 * rank, so that later differences about them are passed over. Pointers and ranks in a difference
 * belong to the comparison that made it, so carrying over is followed by a new Compare.
 */
#include "platform/host/tools/version_comparison.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/simple_heap_text.h"
#include "elements/base/code_events.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_modifier.h"
#include "platform/host/code/code_service.h"
#include "platform/host/tools/code_change.h"
#include "platform/host/tools/tool_texts.h"
#include "platform/language/dialogs/property_controls.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <set>

namespace {
// Upper bound on the rounds of nReporteTout, for values that keep changing one another. A round
// that carries nothing ends the loop earlier.
constexpr int NB_PASSES = 4;

// A name can only come with its control.
bool bStructure(const stDIFFERENCE& st)
{
    // These are carried by copying or removing a whole part. A changed name is among them because
    // bApplique then replaces the control instead of writing the property.
    return st.eGenre == enDIFFERENCE::Partie || st.eGenre == enDIFFERENCE::Deplace ||
           (st.eGenre == enDIFFERENCE::Valeur && st.nPropriete == PROP_NOM);
}

// Key for comparing names and paths without regard to case. Characters are changed one for one, so
// the positions of dots stay the same.
std::u16string sMinuscules(const CXYString& s)
{
    std::u16string sCle = s.sGetChaine();
    for (char16_t& c : sCle) c = towlower(c);
    return sCle;
}

// A property as the pane of properties calls it, where the module has no text for it.
std::u16string sLibelleDecrit(int nId)
{
    // An empty result is no failure: sLibelle then goes on to the plain name of the property.
    const auto tab = tabProprietesDecrites();
    const auto it = std::ranges::find(tab, nId, &stPROPRIETEDECRITE::nId);
    return it == tab.end() ? std::u16string() : it->sLibelle;
}

// Meant for the left and right sides only: the ancestor would give the left one.
constexpr int nAutre(int nVersion) { return nVersion == VERSION_GAUCHE ? VERSION_DROITE : VERSION_GAUCHE; }
} // namespace

CComparaisonVersions::CComparaisonVersions(CTReference<IDiffObjetManager> clGauche,
                                           CTReference<IDiffObjetManager> clDroite,
                                           CTReference<IDiffObjetManager> clAncetre, PFNTEXTE pfnTexte)
    : m_tabVersions{std::move(clGauche), std::move(clDroite), std::move(clAncetre)}, m_pfnTexte(pfnTexte)
{
    // The ancestor may be missing, and its root then stays unset. Roots have to be there before
    // Compare, since ListeParties starts from them.
    for (int n = 0; n < NB_VERSIONS; ++n)
        if (m_tabVersions[n]) m_tabRacines[n] = m_tabVersions[n]->pGetRacine();
    Compare();
}

// Narrows the comparison to one part on each side; the ancestor is searched by the left name. The
// search runs over the parts of the last Compare, so a second call looks only inside what the
// first one left. Where no name matches, the root of that version stays as it was.
void CComparaisonVersions::Restreint(const std::u16string& sGauche, const std::u16string& sDroite)
{
    for (int n = 0; n < NB_VERSIONS; ++n)
        for (const stPARTIE& st : m_tabParties[n])
            if (sMinuscules(sNomPartie(n, st.pcl).c_str()) ==
                sMinuscules((n == VERSION_DROITE ? sDroite : sGauche).c_str()))
                m_tabRacines[n] = st.pcl;
    // Ranks, pairs and differences all start from the roots, so none of the earlier ones can be
    // kept.
    Compare();
}

bool CComparaisonVersions::bPerime() const
{
    // One version out of date is enough, the ancestor included when it is there.
    return std::ranges::any_of(m_tabVersions, [](const auto& cl) { return cl && cl->bPerime(); });
}

bool CComparaisonVersions::bFusionPossible(std::u16string* psRaison) const
{
    UINT nMessage = 0;
    // The left version alone answers for the whole comparison. The call returns true when merging
    // is impossible and then gives the number of the message that says why.
    if (!clGetVersion(VERSION_GAUCHE).nGetIdMessageFusionImpossible(nMessage)) return true;
    if (psRaison) *psRaison = m_pfnTexte(nMessage);
    return false;
}

// ---- Pairs ----------------------------------------------------------------------------------------------------------

void CComparaisonVersions::ListeParties(int nVersion, IDiffObjet* pcl, int nParent)
{
    // Depth first, a container before what it holds, so a parent has a lower rank than its
    // children. A root with children A and B, where A holds C, gives root 0, A 1, C 2, B 3. Links
    // are kept as ranks because the vector may move its entries while it grows.
    IDiffObjetManager& clVersion = clGetVersion(nVersion);
    const int nRang = static_cast<int>(m_tabParties[nVersion].size());
    m_tabParties[nVersion].push_back({pcl, nParent});
    m_tabRangs[nVersion][pcl] = nRang;
    for (int i = 0; i < clVersion.nGetNbEnfants(pcl); ++i) ListeParties(nVersion, clVersion.pGetEnfant(pcl, i), nRang);
}

// By identifiers; what is left, by names. Parts of different types are never the same.
void CComparaisonVersions::Apparie(int nA, int nB)
{
    // Works in rounds from the surest sign to the weakest: identifier, full name, own name. A pair
    // once made is not undone, as bLibres refuses parts that already have one in the other
    // version.
    CParties &tabA = m_tabParties[nA], &tabB = m_tabParties[nB];
    IDiffObjetManager &clA = clGetVersion(nA), &clB = clGetVersion(nB);
    // Pairs are written on both sides, so that they can be followed from either version.
    const auto Lie = [&](int i, int j) {
        tabA[i].tabPaires[nB] = j;
        tabB[j].tabPaires[nA] = i;
    };
    const auto bLibres = [&](int i, int j) {
        return tabA[i].tabPaires[nB] < 0 && tabB[j].tabPaires[nA] < 0 &&
               clA.nGetType(tabA[i].pcl) == clB.nGetType(tabB[j].pcl);
    };
    // The roots are paired without a look at type or name, which lets elements with different
    // names be compared. The loops below therefore start at 1.
    Lie(0, 0);
    // A part with identifier 0 isn't entered, so parts of the other version without one find
    // nothing here. Of several with the same identifier, emplace keeps the first.
    std::unordered_map<std::uint64_t, int> tabIdentifiants;
    for (int j = 1; j < std::ssize(tabB); ++j)
        if (const std::uint64_t qw = clB.nGetIdentifiant(tabB[j].pcl)) tabIdentifiants.emplace(qw, j);
    for (int i = 1; i < std::ssize(tabA); ++i)
        if (const auto it = tabIdentifiants.find(clA.nGetIdentifiant(tabA[i].pcl));
            it != tabIdentifiants.end() && bLibres(i, it->second))
            Lie(i, it->second);

    // Names count below the same container first, then anywhere.
    for (const bool bComplet : {true, false}) {
        // Made anew for each round, as the round by full names has taken parts out of the choice.
        std::unordered_map<std::u16string, int> tabNoms;
        const auto sCle = [&](IDiffObjetManager& cl, IDiffObjet* pcl) {
            CXYString s;
            bComplet ? cl.GetNomComplet(pcl, s) : cl.GetNom(pcl, s);
            std::u16string sNom = sMinuscules(s);
            // The dot stays: "WIN1.EDIT1" and "WIN2.EDIT1" both give ".EDIT1". A full name without
            // a dot is erased whole, and the empty key is refused below.
            if (bComplet) sNom.erase(0, std::min(sNom.find(u'.'), sNom.size())); // versions may bear other names
            return sNom;
        };
        for (int j = 1; j < std::ssize(tabB); ++j)
            if (tabB[j].tabPaires[nA] < 0) tabNoms.emplace(sCle(clB, tabB[j].pcl), j);
        if (tabNoms.empty()) break;
        for (int i = 1; i < std::ssize(tabA); ++i) {
            // Marked parts are paired by full name but not by own name alone.
            if (tabA[i].tabPaires[nB] >= 0 || (!bComplet && clA.bEtatMarque(tabA[i].pcl))) continue;
            const auto it = tabNoms.find(sCle(clA, tabA[i].pcl));
            if (it != tabNoms.end() && !it->first.empty() && bLibres(i, it->second)) Lie(i, it->second);
        }
    }
}

IDiffObjet* CComparaisonVersions::pGetPaire(int nDe, IDiffObjet* pcl, int nVers) const
{
    // The pointer serves as a key and isn't followed, so a part that is gone may be asked for.
    // Null comes back when the part is not in the last lists or has no pair in that version.
    const auto it = m_tabRangs[nDe].find(pcl);
    const int nPaire = it == m_tabRangs[nDe].end() ? -1 : m_tabParties[nDe][it->second].tabPaires[nVers];
    return nPaire < 0 ? nullptr : m_tabParties[nVers][nPaire].pcl;
}

// ---- Differences ----------------------------------------------------------------------------------------------------

std::u16string CComparaisonVersions::sNomPartie(int nVersion, IDiffObjet* pcl) const
{
    CXYString sNom;
    clGetVersion(nVersion).GetNomComplet(pcl, sNom);
    std::u16string s = sNom.sGetChaine();
    if (const std::size_t nPoint = s.find(u'.'); nPoint != s.npos) s.erase(0, nPoint + 1);
    clGetVersion(nVersion).GetNom(pcl, sNom); // which has an index for members of an array
    // Without a dot, rfind gives npos and the sum wraps to 0, so the whole name is taken. With
    // "TABLE.COL" left and "COL[2]" as own name, the last piece starts at 6, "COL" begins
    // "COL[2]", and the result is "TABLE.COL[2]".
    const std::size_t nPropre = s.rfind(u'.') + 1;
    if (const std::u16string sPropre = sNom.sGetChaine(); sPropre.starts_with(s.substr(nPropre)))
        s.replace(nPropre, s.npos, sPropre);
    return s;
}

std::vector<int> CComparaisonVersions::tabGetLangues() const
{
    // Languages that both sides have, in the order of the left one: {5, 3} and {3, 7} give {3}.
    std::vector<int> tabA, tabB, tabCommunes;
    clGetVersion(VERSION_GAUCHE).RemplitLangues(tabA);
    clGetVersion(VERSION_DROITE).RemplitLangues(tabB);
    std::ranges::copy_if(tabA, std::back_inserter(tabCommunes),
                         [&](int n) { return std::ranges::count(tabB, n) != 0; });
    // 0 makes CompareValeur read without a language. With an empty list, the properties that go by
    // language would not be compared at all.
    if (tabCommunes.empty()) tabCommunes.push_back(0);
    return tabCommunes;
}

void CComparaisonVersions::Compare()
{
    // All of this goes together: differences point into the lists of parts, and the replaced ones
    // are ranks in those lists. Left over from an earlier comparison, they would stand for other
    // parts.
    m_tabDifferences.clear();
    for (auto& tab : m_tabParties) tab.clear();
    for (auto& tab : m_tabRangs) tab.clear();
    for (auto& tab : m_tabRemplacees) tab.clear();
    m_tabFichiers = {};
    // Comes before the parts are listed, so that the lists show the layouts as this leaves them.
    if (bAncetre())
        clGetVersion(VERSION_GAUCHE).FusionneAgencements3(clGetVersion(VERSION_DROITE), clGetVersion(VERSION_ANCETRE));
    else
        clGetVersion(VERSION_GAUCHE).FusionneAgencements(clGetVersion(VERSION_DROITE));
    for (int n = 0; n < NB_VERSIONS; ++n)
        if (m_tabVersions[n]) ListeParties(n, m_tabRacines[n], -1);
    // Each two versions are paired by themselves. A part that one side has lost can thus still be
    // traced from the other side to the ancestor.
    Apparie(VERSION_GAUCHE, VERSION_DROITE);
    if (bAncetre()) {
        Apparie(VERSION_GAUCHE, VERSION_ANCETRE);
        Apparie(VERSION_DROITE, VERSION_ANCETRE);
    }
    m_tabLangues = tabGetLangues();
    // Needs the pairs. The left pass finds parts that the right lacks and parts that moved; the
    // right pass adds those that the left lacks.
    CompareStructure(VERSION_GAUCHE);
    CompareStructure(VERSION_DROITE);
    // Walking the left list is enough, since a pair has a part on both sides. Parts without a pair
    // were told by CompareStructure.
    for (const stPARTIE& st : m_tabParties[VERSION_GAUCHE])
        if (st.tabPaires[VERSION_DROITE] >= 0) {
            CompareValeurs(st);
            CompareCode(st);
        }
    CompareOrdre(PROP_ORDRE, TEXTEOUTILS_ORDRENAVIGATION);
    CompareOrdre(PROP_ZORDER, TEXTEOUTILS_ORDREAFFICHAGE);
}

void CComparaisonVersions::CompareStructure(int nVersion)
{
    const int nVers = nAutre(nVersion);
    const CParties &tab = m_tabParties[nVersion], &tabVers = m_tabParties[nVers];
    IDiffObjetManager& cl = clGetVersion(nVersion);
    // Starts after the root, which has a pair from the outset and no parent to look up.
    for (std::size_t i = 1; i < tab.size(); ++i) {
        const stPARTIE& st = tab[i];
        const int nPaire = st.tabPaires[nVers], nParentPaire = tab[st.nParent].tabPaires[nVers];
        // Layouts can't be carried over. A window without any stands for one.
        const bool bAgencement = !cl.bEstElement(st.pcl) && cl.bEtatMarque(st.pcl);
        stDIFFERENCE stDiff;
        const bool bAncien = st.tabPaires[VERSION_ANCETRE] >= 0;
        if (nPaire < 0) {
            // If the container has no counterpart either, the container is the difference. A lost
            // group with ten fields is told once, not eleven times.
            if (nParentPaire < 0 || (bAgencement && !cl.nGetIdentifiant(st.pcl))) continue; // goes with what it lies in
            stDiff.eGenre = enDIFFERENCE::Partie;
            // A part found on one side only was removed by the other side if the ancestor had it,
            // and added by this side if not. Left only and in the ancestor: bDroite is set,
            // bGauche is not.
            if (bAncetre()) (nVersion == VERSION_GAUCHE ? stDiff.bDroite : stDiff.bGauche) = bAncien;
            if (bAncetre()) (nVersion == VERSION_GAUCHE ? stDiff.bGauche : stDiff.bDroite) = !bAncien;
        } else if (nVersion == VERSION_GAUCHE && nParentPaire >= 0 && tabVers[nPaire].nParent != nParentPaire &&
                   !cl.bEtatMarque(st.pcl))
            stDiff.eGenre = enDIFFERENCE::Deplace;
        else
            continue;
        // A missing part leaves its side null, which bApplique takes as a removal when carrying
        // from that side. A move has both parts and is looked for in the left pass only, so it
        // isn't told twice.
        stDiff.tabParties[nVersion] = st.pcl;
        if (nPaire >= 0) stDiff.tabParties[nVers] = tabVers[nPaire].pcl;
        stDiff.sPartie = sNomPartie(nVersion, st.pcl);
        stDiff.sPropriete =
            sTexteHote(stDiff.eGenre == enDIFFERENCE::Partie ? TEXTEOUTILS_PRESENCE : TEXTEOUTILS_CONTENEUR);
        // For people to read: the container's name for a move, otherwise the type of the part, or
        // that it is absent.
        for (int n = 0; n < NB_VERSIONS; ++n) {
            IDiffObjet* pcl = n == nVersion ? st.pcl : m_tabVersions[n] ? pGetPaire(nVersion, st.pcl, n) : nullptr;
            if (!m_tabVersions[n]) continue;
            if (stDiff.eGenre == enDIFFERENCE::Deplace)
                stDiff.tabTextes[n] = pcl ? sNomPartie(n, clGetVersion(n).pGetParent(pcl)) : u"";
            else
                stDiff.tabTextes[n] = pcl ? m_pfnTexte(clGetVersion(n).nGetIdLibelleType(clGetVersion(n).nGetType(pcl)))
                                          : sTexteHote(TEXTEOUTILS_ABSENT);
        }
        // A layout is shown among the differences, though it can't be carried over.
        stDiff.bReportable = !bAgencement && bFusionPossible();
        m_tabDifferences.push_back(std::move(stDiff));
    }
}

// The places of parts that both versions have in the same container, by the rank of that.
std::map<int, std::vector<CComparaisonVersions::stPLACE>> CComparaisonVersions::tabGetPlaces(int nPropriete) const
{
    // Parts that moved to another container are left out, as their places there can't be compared.
    // The root falls out by its missing parent.
    const CParties &tabGauche = m_tabParties[VERSION_GAUCHE], &tabDroite = m_tabParties[VERSION_DROITE];
    std::map<int, std::vector<stPLACE>> tabConteneurs;
    for (const stPARTIE& st : tabGauche) {
        const int nPaire = st.tabPaires[VERSION_DROITE];
        if (nPaire < 0 || st.nParent < 0 ||
            tabDroite[nPaire].nParent != tabGauche[st.nParent].tabPaires[VERSION_DROITE])
            continue;
        stPLACE stPlace{.tabParties = {st.pcl, tabDroite[nPaire].pcl}};
        // Has to come before the places are read: during a carry-over these pointers may stand for
        // parts that are gone.
        if (bRemplacee(VERSION_GAUCHE, st.pcl) || bRemplacee(VERSION_DROITE, tabDroite[nPaire].pcl)) continue;
        if (bAncetre()) stPlace.tabParties[VERSION_ANCETRE] = pGetPaire(VERSION_GAUCHE, st.pcl, VERSION_ANCETRE);
        for (int n = 0; n < NB_VERSIONS; ++n) stPlace.tabPlaces[n] = nGetPlace(n, stPlace.tabParties[n], nPropriete);
        // 0 means no place, so both sides need one. The ancestor may lack it: CompareOrdre then
        // leaves the part out when it compares with the ancestor.
        if (stPlace.tabPlaces[VERSION_GAUCHE] > 0 && stPlace.tabPlaces[VERSION_DROITE] > 0)
            tabConteneurs[st.nParent].push_back(stPlace);
    }
    return tabConteneurs;
}

int CComparaisonVersions::nGetPlace(int nVersion, IDiffObjet* pcl, int nPropriete) const
{
    CAny clValeur;
    // A missing part and a value that can't be read both give 0, which callers take as no place.
    return pcl && clGetVersion(nVersion).bLitValeur(pcl, nPropriete, clValeur) ? clValeur.nVersEntier() : 0;
}

void CComparaisonVersions::CompareOrdre(int nPropriete, UINT nTexte)
{
    for (auto& [nConteneur, tabPlaces] : tabGetPlaces(nPropriete)) {
        const stPARTIE& st = m_tabParties[VERSION_GAUCHE][nConteneur];
        // Sorts the shared list in place by the version asked for, so its order afterwards is that
        // of the last call. Names come from the left version for both sides: a renamed part
        // doesn't look like another order. Places A 1, B 2 against A 2, B 1 give "A, B" and "B,
        // A".
        const auto sOrdre = [&](int nVersion, bool bAnciens) {
            std::ranges::stable_sort(tabPlaces, {},
                                     [&](const stPLACE& stPlace) { return stPlace.tabPlaces[nVersion]; });
            std::u16string s;
            for (const stPLACE& stPlace : tabPlaces)
                if (!bAnciens || stPlace.tabPlaces[VERSION_ANCETRE] > 0)
                    s += (s.empty() ? u"" : u", ") + sNomPartie(VERSION_GAUCHE, stPlace.tabParties[VERSION_GAUCHE]);
            return s;
        };
        stDIFFERENCE stDiff{.eGenre = enDIFFERENCE::Ordre,
                            .tabParties = {st.pcl, pGetPaire(VERSION_GAUCHE, st.pcl, VERSION_DROITE)},
                            .nPropriete = nPropriete,
                            .sPartie = sNomPartie(VERSION_GAUCHE, st.pcl),
                            .sPropriete = sTexteHote(nTexte),
                            .tabTextes = {sOrdre(VERSION_GAUCHE, false), sOrdre(VERSION_DROITE, false)},
                            .bReportable = bFusionPossible()};
        if (stDiff.tabTextes[VERSION_GAUCHE] == stDiff.tabTextes[VERSION_DROITE]) continue;
        // Only parts the ancestor knows are used to tell who changed the order. With A, B in the
        // ancestor, A, X, B on the left and A, B, X on the right, the two sides differ, yet
        // neither flag is set, as both come down to "A, B".
        if (bAncetre()) {
            const std::u16string sAncien = stDiff.tabTextes[VERSION_ANCETRE] = sOrdre(VERSION_ANCETRE, true);
            stDiff.bGauche = sOrdre(VERSION_GAUCHE, true) != sAncien;
            stDiff.bDroite = sOrdre(VERSION_DROITE, true) != sAncien;
        }
        m_tabDifferences.push_back(std::move(stDiff));
    }
}

void CComparaisonVersions::CompareValeurs(const stPARTIE& stGauche)
{
    IDiffObjetManager& cl = clGetVersion(VERSION_GAUCHE);
    const int nType = cl.nGetType(stGauche.pcl);
    std::vector<stPROPRIETECOMPAREE> tab;
    // The left part gives the list of properties for both sides.
    cl.RemplitProprietes(stGauche.pcl, tab);
    for (const stPROPRIETECOMPAREE& st : tab) {
        // Ranks follow from what came and went: the order is compared as a whole.
        if (st.nId == PROP_ZORDER || cl.bProprieteParticuliere(stGauche.pcl, st.nId)) continue;
        if (stGauche.nParent < 0 && st.nId == PROP_NOM) continue; // the elements compared may well bear others
        // A property that doesn't go by language is read once, with 0 for the language; the others
        // once for each language in m_tabLangues.
        if (!cl.bTypeValeurDansListe(st.nId, nType))
            CompareValeur(stGauche, st, 0);
        else
            for (const int nLangue : m_tabLangues) CompareValeur(stGauche, st, nLangue);
    }
}

void CComparaisonVersions::CompareValeur(const stPARTIE& stGauche, const stPROPRIETECOMPAREE& st, int nLangue)
{
    std::array<CAny, NB_VERSIONS> tabValeurs;
    std::array<bool, NB_VERSIONS> tabLues{};
    std::array<IDiffObjet*, NB_VERSIONS> tabParties{stGauche.pcl,
                                                    pGetPaire(VERSION_GAUCHE, stGauche.pcl, VERSION_DROITE)};
    const auto Lit = [&](int n) {
        tabLues[n] = nLangue ? clGetVersion(n).bLitValeurAgencement(tabParties[n], st.nId, nLangue, tabValeurs[n])
                             : clGetVersion(n).bLitValeur(tabParties[n], st.nId, tabValeurs[n]);
    };
    // Two values that can't be read are equal; one that can and one that can't are different.
    // Without the first test, unset values would be compared.
    const auto bEgales = [&](int a, int b) {
        return tabLues[a] == tabLues[b] && (!tabLues[a] || bValeursEgales(tabValeurs[a], tabValeurs[b]));
    };
    Lit(VERSION_GAUCHE);
    Lit(VERSION_DROITE);
    // Equal sides are no difference, even if both have moved away from the ancestor in the same
    // manner.
    if (bEgales(VERSION_GAUCHE, VERSION_DROITE)) return;

    stDIFFERENCE stDiff{.nPropriete = st.nId, .nLangue = nLangue};
    // Who changed it follows from the ancestor: with 10 there, 10 on the left and 12 on the right,
    // only bDroite is set. If the ancestor lacks the part, both sides count as changed.
    if (bAncetre()) {
        tabParties[VERSION_ANCETRE] = pGetPaire(VERSION_GAUCHE, stGauche.pcl, VERSION_ANCETRE);
        if (tabParties[VERSION_ANCETRE]) Lit(VERSION_ANCETRE);
        stDiff.bGauche = !tabParties[VERSION_ANCETRE] || !bEgales(VERSION_GAUCHE, VERSION_ANCETRE);
        stDiff.bDroite = !tabParties[VERSION_ANCETRE] || !bEgales(VERSION_DROITE, VERSION_ANCETRE);
    }
    stDiff.tabParties = tabParties;
    stDiff.sPartie = sNomPartie(VERSION_GAUCHE, stGauche.pcl);
    stDiff.sPropriete = sLibelle(st, nLangue);
    if (const UINT nRubrique = clGetVersion(VERSION_GAUCHE).nGetIdCategorie(st.nId))
        stDiff.sRubrique = m_pfnTexte(nRubrique);
    // The texts are for display and are read apart from the values compared above. A version
    // without the part or the value keeps an empty text.
    for (int n = 0; n < NB_VERSIONS; ++n) {
        CXYString sTexte;
        if (!tabParties[n] || !tabLues[n]) continue;
        nLangue ? clGetVersion(n).bLitTexteAgencement(tabParties[n], st.nId, nLangue, sTexte)
                : clGetVersion(n).bLitTexte(tabParties[n], st.nId, sTexte);
        stDiff.tabTextes[n] = sTexte.sGetChaine();
    }
    // A name can't be written by itself, but the control can come as a whole.
    stDiff.bReportable =
        bFusionPossible() && (clGetVersion(VERSION_GAUCHE).bProprieteFusionnable(stGauche.pcl, st.nId) ||
                              (st.nId == PROP_NOM && stGauche.nParent >= 0));
    m_tabDifferences.push_back(std::move(stDiff));
}

CXYString CComparaisonVersions::sGetNoeud(int nVersion, IDiffObjet* pcl, const std::u16string& sProcedure) const
{
    CXYString sNom;
    clGetVersion(nVersion).GetNomComplet(pcl, sNom);
    // Code is found by the full name of its part; a procedure adds its own path, so "WIN.BTN" and
    // "X.Y" give "WIN.BTN.X.Y".
    return sProcedure.empty() ? sNom : sChaineFormatee(u"%s.%s", sNom.sGetChaine(), sProcedure.c_str());
}

std::optional<CXYString> CComparaisonVersions::sGetCode(int nVersion, IDiffObjet* pcl, int nEvenement,
                                                        const std::u16string& sProcedure) const
{
    // No value at all means there is no such code, which is not the same as an empty text.
    // AjouteCode needs that to tell a missing procedure from an empty one.
    CXYString sCode;
    ICodeObjet* pclCode = pcl ? clGetVersion(nVersion).pGetObjetAnnexe() : nullptr;
    if (!pclCode || !pclCode->bGetCode(sGetNoeud(nVersion, pcl, sProcedure), nEvenement, sCode)) return {};
    return sCode;
}

void CComparaisonVersions::AjouteCode(stDIFFERENCE st,
                                      const std::array<std::optional<CXYString>, NB_VERSIONS>& tabCodes)
{
    const auto sCode = [&](int n) { return tabCodes[n].value_or(CXYString()); };
    // For an event, no code and empty code are the same. For a procedure they are not: one that
    // exists without a body still differs from one that doesn't exist.
    const auto bEgaux = [&](int a, int b) {
        return sCode(a) == sCode(b) && (st.sProcedure.empty() || tabCodes[a].has_value() == tabCodes[b].has_value());
    };
    if (bEgaux(VERSION_GAUCHE, VERSION_DROITE)) return;
    st.eGenre = enDIFFERENCE::Code;
    st.sPartie = sNomPartie(VERSION_GAUCHE, st.tabParties[VERSION_GAUCHE]);
    for (int n = 0; n < NB_VERSIONS; ++n)
        st.tabTextes[n] = !st.sProcedure.empty() && st.tabParties[n] && !tabCodes[n] ? sTexteHote(TEXTEOUTILS_ABSENT)
                                                                                     : sCode(n).sGetChaine();
    if (bAncetre()) {
        st.bGauche = !bEgaux(VERSION_GAUCHE, VERSION_ANCETRE);
        st.bDroite = !bEgaux(VERSION_DROITE, VERSION_ANCETRE);
    }
    m_tabDifferences.push_back(std::move(st));
}

void CComparaisonVersions::CompareCode(const stPARTIE& stGauche)
{
    std::array<IDiffObjet*, NB_VERSIONS> tabParties{stGauche.pcl};
    // Events of the three versions together, each once and in order of number. Code that only one
    // side has is thus found as well.
    std::set<int> tabEvenements;
    for (int n = 0; n < NB_VERSIONS; ++n) {
        if (n != VERSION_GAUCHE && m_tabVersions[n]) tabParties[n] = pGetPaire(VERSION_GAUCHE, stGauche.pcl, n);
        if (!tabParties[n] || !clGetVersion(n).nGetEntreeCode(tabParties[n])) continue;
        if (const auto* pclCode = dynamic_cast<const CCodeObjet*>(clGetVersion(n).pGetObjetAnnexe()))
            for (const auto& [sNoeud, stNoeud] :
                 pclCode->tabExtrait(sGetNoeud(n, tabParties[n], {}).sGetChaine(), false))
                for (const auto& [nEvenement, sCode] : stNoeud.tabCode) tabEvenements.insert(nEvenement);
    }
    // The number of the event travels in nPropriete, where bReporteCode finds it again.
    for (const int nEvenement : tabEvenements) {
        std::array<std::optional<CXYString>, NB_VERSIONS> tabCodes;
        for (int n = 0; n < NB_VERSIONS; ++n) tabCodes[n] = sGetCode(n, tabParties[n], nEvenement);
        static constexpr int s_tabNommes[] = {EVENEMENT_INITIALISATION, EVENEMENT_CLIC, EVENEMENT_SELECTION};
        const auto it = std::ranges::find(s_tabNommes, nEvenement);
        // Named events have their own texts, which follow the general one: EVENEMENT_CLIC is at
        // index 1 and takes TEXTEOUTILS_CODEEVENEMENT + 2. Others take the general text with their
        // number.
        const UINT nNom = it == std::end(s_tabNommes) ? 0 : static_cast<UINT>(it - s_tabNommes) + 1;
        AjouteCode({.tabParties = tabParties,
                    .nPropriete = nEvenement,
                    .sPropriete = sTexteHote(TEXTEOUTILS_CODEEVENEMENT + nNom, nEvenement)},
                   tabCodes);
    }
    CompareProcedures(tabParties);
}

void CComparaisonVersions::CompareProcedures(const std::array<IDiffObjet*, NB_VERSIONS>& tabParties)
{
    // Names from the three versions are joined first, so a procedure that one side lacks is looked
    // up everywhere.
    std::set<std::u16string> tabNoms;
    for (int n = 0; n < NB_VERSIONS; ++n) {
        auto* pclProcedures =
            tabParties[n] ? dynamic_cast<IProceduresPartie*>(clGetVersion(n).pGetObjetAnnexe()) : nullptr;
        if (!pclProcedures || !clGetVersion(n).bAUnNumeroType(tabParties[n])) continue;
        for (const CXYString& s : pclProcedures->tabGetProcedures(sGetNoeud(n, tabParties[n], {})))
            tabNoms.insert(s.sGetChaine());
    }
    for (const std::u16string& sNom : tabNoms) {
        const std::u16string sProcedure = NOEUD_PROCEDURES + (u"." + sNom);
        std::array<std::optional<CXYString>, NB_VERSIONS> tabCodes;
        // Without an entry the code stays unset, and AjouteCode shows the procedure as absent
        // where the part itself exists.
        for (int n = 0; n < NB_VERSIONS; ++n)
            if (tabParties[n] && clGetVersion(n).nGetEntreeCodeEvenement(tabParties[n], sProcedure.c_str()))
                tabCodes[n] = sGetCode(n, tabParties[n], 0, sProcedure);
        AjouteCode({.tabParties = tabParties,
                    .sProcedure = sProcedure,
                    .sPropriete = sTexteHote(TEXTEOUTILS_PROCEDURE, sNom.c_str())},
                   tabCodes);
    }
}

std::u16string CComparaisonVersions::sLibelle(const stPROPRIETECOMPAREE& st, int nLangue) const
{
    CXYString sTexte;
    // Goes from the best label to the plainest, and takes the first that isn't empty.
    std::u16string s = st.nLibelle ? m_pfnTexte(st.nLibelle) : u"";
    if (s.empty() && clGetVersion(VERSION_GAUCHE).bGetLibelleTexte(sTexte, st.nId)) s = sTexte.sGetChaine();
    if (s.empty()) s = sLibelleDecrit(st.nId);
    if (s.empty()) s = sNomPropriete(st.nId, false).sGetChaine();
    // With a single language compared, its name would tell nothing.
    if (nLangue && m_tabLangues.size() > 1) {
        CTString sNom;
        ConstruitLibelleParentheses(sNom, nLangue, nullptr, NOMLANGUE_COMPLET);
        s += u" (" + std::u16string(sNom.pszGetChaine()) + u")";
    }
    return s;
}

// ---- Carrying over --------------------------------------------------------------------------------------------------

bool CComparaisonVersions::bReporteCode(const stDIFFERENCE& st, int nDe)
{
    const int nVers = nAutre(nDe);
    // The node is named after the target's part, while sGetCode names it after the source's, since
    // the two may bear different names. Where the source has no code, bChangeCode gets an empty
    // optional rather than an empty text.
    return bChangeCode(*clGetVersion(nVers).pGetObjetAnnexe(), sGetNoeud(nVers, st.tabParties[nVers], st.sProcedure),
                       st.nPropriete, sGetCode(nDe, st.tabParties[nDe], st.nPropriete, st.sProcedure));
}

bool CComparaisonVersions::bPorteFichier(int nDe, const CAny& clValeur, CXError& clErreur)
{
    CXYString sValeur;
    // True means that nothing stands in the way of writing the value. Values that aren't text, or
    // are empty, name no file.
    if (!bEstValeurTexte(clValeur) || clValeur.nLitChaineW(&sValeur) >= ANY_ERREUR || sValeur.bEstVide()) return true;
    // Brings both spellings of a path together: ".\Img\A.png" becomes "img\a.png".
    const auto sRelatif = [](const CXYString& s) {
        std::u16string sNom = sMinuscules(s);
        if (sNom.starts_with(u".\\")) sNom.erase(0, 2);
        return sNom;
    };
    auto& tabFichiers = m_tabFichiers[nDe];
    // Filled when first needed and kept until the next Compare. It takes in the files of the whole
    // version, even when the comparison is restricted to one part.
    if (!tabFichiers) {
        tabFichiers.emplace();
        CXYString sFichier;
        IDiffObjetManager& cl = clGetVersion(nDe);
        for (int i = 0; cl.bGetFichier(i, cl.pGetRacine(), sFichier); ++i) tabFichiers->insert(sRelatif(sFichier));
    }
    if (!tabFichiers->contains(sRelatif(sValeur)) || sValeur.nCherche(u":") >= 0)
        return true; // elsewhere: it stays there
    const auto sACote = [&](int nVersion) {
        CCheminLong clChemin;
        clChemin.AffecteRepertoire(clGetVersion(nVersion).GetNomObjet());
        clChemin.AjouteChemin(sValeur);
        return CXYString(clChemin.pszGetTexte());
    };
    const CXYString sSource = sACote(nDe), sCible = sACote(nAutre(nDe));
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(clGetVersion(nAutre(nDe)).GetNomObjet());
    // A file already beside the target is left as it is, and one such as "..\A.png", which would
    // land outside the target's directory, isn't copied. The value is still written in these
    // cases.
    if (!bFichierExiste(sSource) || bFichierExiste(sCible) || !bCheminDansRepertoire(clRepertoire, sCible)) return true;
    // The name may contain directories that the target doesn't have yet, so they are made before
    // the copy.
    clRepertoire.AffecteRepertoire(sCible);
    return bCreeRepertoire(clRepertoire.pszGetTexte(), &clErreur) && bCopieFichier(sCible, sSource, &clErreur);
}

bool CComparaisonVersions::bReporteValeur(const stDIFFERENCE& st, int nDe, CXError& clErreur)
{
    IDiffObjetManager &clDe = clGetVersion(nDe), &clVers = clGetVersion(nAutre(nDe));
    IDiffObjet *pclDe = st.tabParties[nDe], *pclVers = st.tabParties[nAutre(nDe)];
    if (!clVers.bPeutFusionner(pclVers, FUSION_VALEUR, clErreur)) return false;
    // The file comes before the value: if it can't be copied, the value isn't written and the
    // target names no file that failed to arrive.
    const auto bPorte = [&](int nId) {
        CAny clValeur;
        if (!(st.nLangue ? clDe.bLitValeurAgencement(pclDe, nId, st.nLangue, clValeur)
                         : clDe.bLitValeur(pclDe, nId, clValeur)))
            return false;
        return bPorteFichier(nDe, clValeur, clErreur) &&
               clVers.bEcritValeur(pclVers, nId, clValeur, st.nLangue, clErreur);
    };
    if (!bPorte(st.nPropriete)) return false;
    std::vector<int> tabLiees;
    clVers.RemplitProprietesLiees(pclVers, st.nPropriete, tabLiees);
    // Linked properties follow the main one, and are asked for after it is written. A failure
    // among them doesn't change the result.
    for (const int nId : tabLiees) bPorte(nId);
    return true;
}

// Parts that only the other version has keep their places among them.
bool CComparaisonVersions::bReporteOrdre(const stDIFFERENCE& st, int nDe, CXError& clErreur)
{
    const int nVers = nAutre(nDe);
    IDiffObjetManager& clVers = clGetVersion(nVers);
    if (!clVers.bPeutFusionner(st.tabParties[nVers], FUSION_VALEUR, clErreur)) return false;
    // Places are read anew, since earlier steps of the same carry-over may have moved parts. The
    // list goes by the rank of the left container, whichever side is the source.
    std::vector<stPLACE> tabPlaces =
        tabGetPlaces(st.nPropriete)[m_tabRangs[VERSION_GAUCHE].at(st.tabParties[VERSION_GAUCHE])];
    // The places the common parts hold in the target are kept and handed out again in the order of
    // the source. With A 1, X 2, B 3 in the target and B before A in the source, B gets 1 and A
    // gets 3, while X, which only the target has, stays at 2.
    std::vector<int> tabLibres;
    for (const stPLACE& stPlace : tabPlaces) tabLibres.push_back(stPlace.tabPlaces[nVers]);
    std::ranges::sort(tabLibres);
    // Makes the places strictly rising: {2, 2, 3} becomes {2, 3, 4}.
    for (std::size_t i = 1; i < tabLibres.size(); ++i) // a part that came may share the place of another one
        tabLibres[i] = std::max(tabLibres[i], tabLibres[i - 1] + 1);
    std::ranges::stable_sort(tabPlaces, {}, [&](const stPLACE& stPlace) { return stPlace.tabPlaces[nDe]; });
    bool bFait = true;
    for (std::size_t i = 0; i < tabPlaces.size(); ++i) { // parts before may have pushed it there
        IDiffObjet* pcl = tabPlaces[i].tabParties[nVers];
        // The place is read again just before writing, because a write may shift the parts after
        // it. One that is already right is left alone.
        if (nGetPlace(nVers, pcl, st.nPropriete) != tabLibres[i])
            bFait &= clVers.bEcritValeur(pcl, st.nPropriete, CAny(tabLibres[i]), 0, clErreur);
    }
    return bFait;
}

// By the ranks alone: the part itself may be gone.
bool CComparaisonVersions::bRemplacee(int nVersion, IDiffObjet* pcl) const
{
    const auto it = m_tabRangs[nVersion].find(pcl);
    // Climbs through the containers, since replacing one also replaces what lies in it. A null or
    // unknown part has no rank and gives false.
    for (int n = it == m_tabRangs[nVersion].end() ? -1 : it->second; n >= 0; n = m_tabParties[nVersion][n].nParent)
        if (m_tabRemplacees[nVersion].contains(n)) return true;
    return false;
}

bool CComparaisonVersions::bRetirePartie(IDiffObjet* pclPartie, int nVersion, CXError& clErreur)
{
    IDiffObjetManager& cl = clGetVersion(nVersion);
    // Permission is asked before anything is touched. The part is given up only once it is
    // detached and its rank is noted.
    if (!cl.bPeutFusionner(pclPartie, FUSION_RETRAIT, clErreur) || !cl.bDetache(pclPartie)) return false;
    m_tabRemplacees[nVersion].insert(m_tabRangs[nVersion].at(pclPartie));
    cl.bAbandonne(pclPartie);
    return true;
}

// In place of the one that is there. What only its container can make comes with that.
bool CComparaisonVersions::bReportePartie(IDiffObjet* pclSource, int nDe, CXError& clErreur)
{
    const int nVers = nAutre(nDe);
    IDiffObjetManager &clDe = clGetVersion(nDe), &clVers = clGetVersion(nVers);
    // Tries the part itself, then its containers one after the other, up to but not including the
    // root. A container is passed over if it has no counterpart to go into, is marked, or can't be
    // copied.
    for (IDiffObjet* pcl = pclSource; pcl != m_tabRacines[nDe]; pcl = clDe.pGetParent(pcl)) {
        IDiffObjet* pclParent = pGetPaire(nDe, clDe.pGetParent(pcl), nVers);
        IDiffObjet* pclAncien = pGetPaire(nDe, pcl, nVers);
        if (!pclParent || clDe.bEtatMarque(pcl) || !clDe.bPeutFusionner(pcl, FUSION_COPIE, clErreur)) continue;
        IDiffObjet* pclParentAncien = clVers.pGetParent(pclAncien);
        // The old part is only detached for now, so that it can be put back if the copy fails. If
        // it may not leave, the whole attempt ends here.
        if (pclAncien && (!clVers.bPeutFusionner(pclAncien, FUSION_RETRAIT, clErreur) || !clVers.bDetache(pclAncien)))
            return false;
        IDiffObjet* pclCopie = clDe.pCopieVers(pcl, clVers, pclParent);
        // A copy that ended up in another container doesn't count as done.
        const bool bFait = pclCopie && clVers.pGetParent(pclCopie) == pclParent;
        if (bFait && pclAncien) clVers.bAbandonne(pclAncien);
        if (bFait) {
            // Both ranks are noted, so that later differences about these parts, or about what
            // they hold, are taken as settled.
            m_tabRemplacees[nDe].insert(m_tabRangs[nDe].at(pcl));
            if (pclAncien) m_tabRemplacees[nVers].insert(m_tabRangs[nVers].at(pclAncien));
            return true;
        }
        // The target gets its old part back before the next container is tried.
        if (pclAncien) clVers.bAjouteEnfant(pclParentAncien, pclAncien);
    }
    return false;
}

bool CComparaisonVersions::bApplique(const stDIFFERENCE& st, int nDe, CXError& clErreur)
{
    const int nVers = nAutre(nDe);
    if (!st.bReportable) return false;
    // Has to stand before any use of the parts, whose pointers may be out of date by now. It
    // counts as a success, because a later entry of the same choice was fulfilled by an earlier
    // one.
    for (const int n : {nDe, nVers})
        if (bRemplacee(n, st.tabParties[n])) return true; // the part came, or went, with what it lies in
    if (st.eGenre == enDIFFERENCE::Code) return bReporteCode(st, nDe);
    if (st.eGenre == enDIFFERENCE::Ordre) return bReporteOrdre(st, nDe, clErreur);
    if (!bStructure(st)) return bReporteValeur(st, nDe, clErreur);
    // The source lacks the part, so carrying over means taking it out of the target.
    if (!st.tabParties[nDe]) return bRetirePartie(st.tabParties[nVers], nVers, clErreur);
    return bReportePartie(st.tabParties[nDe], nDe, clErreur);
}

// The step of the history names the part when there is only one.
std::u16string CComparaisonVersions::sDescription(const std::vector<stDIFFERENCE>& tab, int nDe) const
{
    const auto bMeme = [&](const stDIFFERENCE& st) { return st.sPartie == tab.front().sPartie; };
    // The test for an empty list comes first, as bMeme reads the front entry.
    if (tab.empty() || !std::ranges::all_of(tab, bMeme)) return sTexteHote(TEXTEOUTILS_REPORT);
    // For a removal the source has no part, so the name comes from the target.
    const int nVersion = tab.front().tabParties[nDe] ? nDe : nAutre(nDe);
    CXYString sNom;
    clGetVersion(nVersion).GetNomCourt(tab.front().tabParties[nVersion], sNom);
    return sTexteHote(TEXTEOUTILS_REPORTPARTIE, sNom.sGetChaine());
}

// The differences have to come from the latest comparison, as their pointers and ranks are looked
// up in the current lists. An empty choice gives false.
bool CComparaisonVersions::bReporte(const std::vector<stDIFFERENCE>& tab, int nDe, CXError& clErreur)
{
    IDiffObjetManager& clVers = clGetVersion(nAutre(nDe));
    clVers.DebutFusion(sDescription(tab, nDe).c_str());
    bool bFait = !tab.empty();
    // The call stands on the right of &=, so a failure doesn't keep the later differences from
    // being tried.
    for (const stDIFFERENCE& st : tab) bFait &= bApplique(st, nDe, clErreur);
    clVers.FinFusion();
    Compare();
    return bFait;
}

int CComparaisonVersions::nReporteTout(int nDe, CXError& clErreur)
{
    IDiffObjetManager& clVers = clGetVersion(nAutre(nDe));
    // Without an ancestor nobody knows who changed what, so whatever can be carried is taken. With
    // one, only changes of the source side without a conflict are: if just the right changed a
    // value, carrying from the left leaves it.
    const auto bVoulue = [&](const stDIFFERENCE& st) {
        const bool bSienne = nDe == VERSION_GAUCHE ? st.bGauche : st.bDroite;
        return st.bReportable && (!bAncetre() || (bSienne && !st.bConflit(true)));
    };
    clVers.DebutFusion(CXYString(sTexteHote(TEXTEOUTILS_REPORT).c_str()));
    // Parts first, as they bring their values. A value may change others, so there are several rounds.
    std::set<std::u16string> tabRefusees;
    for (int nPasse = 0; nPasse < NB_PASSES; ++nPasse) {
        bool bParties = false, bValeurs = false;
        // The insertion comes last in the test, so only parts really tried are noted. One that was
        // refused isn't tried again until another part has come through.
        for (const stDIFFERENCE& st : m_tabDifferences)
            if (bStructure(st) && bVoulue(st) && tabRefusees.insert(st.sPartie).second)
                bParties |= bApplique(st, nDe, clErreur);
        if (bParties) {
            tabRefusees.clear(); // what stood in the way may be gone
            // Parts were exchanged, so the pointers in the differences are out of date, and the
            // values that came with the parts no longer differ.
            Compare();
        }
        for (const stDIFFERENCE& st : m_tabDifferences)
            if (!bStructure(st) && bVoulue(st)) bValeurs |= bApplique(st, nDe, clErreur);
        // Nothing was carried in this round, so another would meet the same list, which is still
        // up to date for the count below.
        if (!bValeurs && !bParties) break;
        Compare();
    }
    clVers.FinFusion();
    // The number of differences that remain, including those left on purpose because they
    // conflict, can't be carried or belong to the other side.
    return static_cast<int>(m_tabDifferences.size());
}
