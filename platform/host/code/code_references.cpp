// What the code of the project names, and how often.

#include "base/containers/name_tables.h"
#include "base/text/code_names.h"
#include "objects/project/editor_object.h"
#include "platform/host/application/application.h"

#include <algorithm>

namespace {
// What continues a name: next to one of these, a match is just a piece of a longer word.
bool bCarNom(char16_t c) { return iswalnum(c) || c == u'_'; }

// Counts whole words with exact case: "BTN_A" counts once in "BTN_A = BTN_AB". The search moves on
// by the length of the word, so sMot needs at least one character.
int nCompteMot(const std::u16string& sTexte, const std::u16string& sMot)
{
    int nNb = 0;
    for (std::size_t n = 0; (n = sTexte.find(sMot, n)) != sTexte.npos; n += sMot.size()) {
        const std::size_t nFin = n + sMot.size();
        nNb += (n == 0 || !bCarNom(sTexte[n - 1])) && (nFin == sTexte.size() || !bCarNom(sTexte[nFin]));
    }
    return nNb;
}
} // namespace

// Looks at the element's own texts; what a part merely follows from a template isn't counted.
int CCodeObjet::nCompteReferences(const std::u16string& sMot) const
{
    int nNb = 0;
    for (const auto& [sNom, st] : m_tabNoeuds)
        for (const auto& [nEvenement, sCode] : st.tabCode) nNb += nCompteMot(sCode.sGetChaine(), sMot);
    return nNb;
}

// Compares the last word of each node's path, or with bAvecParties the word before it, which asks
// whether the name has something directly below it. With a node "FEN.GR.BTN", "BTN" is found
// without the flag and "GR" with it, but "BTN" isn't found with it.
bool CCodeObjet::bAPartie(const std::u16string& sNom, bool bAvecParties) const
{
    return std::ranges::any_of(m_tabNoeuds, [&](const auto& st) {
        const CCheminNom tab = tabDecoupeChemin(st.first);
        return (!bAvecParties && bMemeNom(tab.back().c_str(), sNom.c_str())) ||
               (bAvecParties && tab.size() > 1 && bMemeNom(tab[tab.size() - 2].c_str(), sNom.c_str()));
    });
}

bool CCodeObjet::bNommeUnChamp(const std::u16string& sNom) const
{
    return m_clService.bDitUnChamp(sNom.c_str()) || bAPartie(sNom);
}

std::vector<CCodeObjet::stREFERENCE> CCodeObjet::tabGetNomsPerdus(const CAPartie& fAPartie) const
{
    std::vector<stREFERENCE> tab;
    for (const auto& [sNoeud, st] : m_tabNoeuds)
        for (const auto& [nEvenement, sCode] : st.tabCode)
            ParcourtNoms(sCode.sGetChaine(), [&](const CCheminNom& tabNom, std::size_t) {
                // Without a known prefix a name may be a variable or anything else, so it isn't
                // reported.
                if (!m_clService.bDitUnChamp(tabNom.back().c_str())) return;
                // What a control shows, such as an internal window, has names of its own.
                const std::u16string sDevant = tabNom.size() > 1 ? tabNom[tabNom.size() - 2] : m_sNom.sGetChaine();
                // The name is looked for in this element if what stands before it is the element
                // itself or a part that has parts. In FEN, "GR.BTN_X" counts as here if a node
                // such as "FEN.GR.BTN_A" exists.
                const bool bIci = bMemeNom(sDevant.c_str(), m_sNom) || bAPartie(sDevant, true);
                // A part without parts of its own that stands before the name ends the search: the
                // name may belong to what that part shows.
                if (bIci ? bAPartie(tabNom.back()) : bAPartie(sDevant)) return;
                const stREFERENCE stPerdu{sNoeud, bIci ? tabNom.back() : sJointChemin(tabNom)};
                // fAPartie has the last word, for this element as for others. A name that is lost
                // several times in one node is listed once.
                if (!fAPartie(bIci ? m_sNom.sGetChaine() : sDevant, tabNom.back()) && !std::ranges::count(tab, stPerdu))
                    tab.push_back(stPerdu);
            });
    return tab;
}

// Code that comes from a template follows the template.
bool CCodeObjet::bRemplaceNoms(const CNouveauNom& fNouveau)
{
    bool bChange = false;
    for (auto& [sNom, st] : m_tabNoeuds)
        for (auto& [nEvenement, sCode] : st.tabCode) {
            // Written straight into the map's entry: FixeCode could erase the entry that the loop
            // stands on, when the new text equals the template's.
            const std::u16string s = sCode.sGetChaine(), sRemplace = sRemplaceNoms(s, fNouveau);
            if (sRemplace == s) continue;
            sCode = sRemplace.c_str();
            bChange = true;
        }
    m_bModifie |= bChange;
    return bChange;
}

// Changes nothing: it gives the text before and after for each event that the renaming would
// touch. The node's path goes along to sRenommePartie, as the place from which the names are read.
std::vector<CCodeObjet::stTEXTECHANGE> CCodeObjet::tabRenomme(const stPARTIERENOMMEE& st,
                                                              std::span<const std::u16string> tabMontrePar) const
{
    std::vector<stTEXTECHANGE> tab;
    for (const auto& [sNoeud, stNoeud] : m_tabNoeuds)
        for (const auto& [nEvenement, sCode] : stNoeud.tabCode) {
            const std::u16string s = sCode.sGetChaine();
            const std::u16string sApres = sRenommePartie(s, st, tabDecoupeChemin(sNoeud), tabMontrePar);
            if (sApres != s) tab.push_back({sNoeud, nEvenement, s, sApres});
        }
    return tab;
}

bool CCodeObjet::bNommePartie(const stPARTIERENOMMEE& st, std::span<const std::u16string> tabMontrePar) const
{
    return !tabRenomme(st, tabMontrePar).empty();
}

// The texts may have used the new name for something else before: as long as nobody changes them, whoever takes the
// name back gets them as they were.
bool CCodeObjet::bRenommePartie(const stPARTIERENOMMEE& st, std::span<const std::u16string> tabMontrePar)
{
    const std::u16string sAncien = st.sAncienComplet(), sNouveau = st.sNouveauComplet();
    std::vector<stTEXTECHANGE> tab = tabRenomme(st, tabMontrePar);
    // Looks for the exact opposite of this renaming, such as BTN_B to BTN_A after BTN_A to BTN_B.
    const auto it = std::ranges::find_if(
        m_tabRenommages, [&](const stRENOMMAGE& cl) { return cl.sNouveau == sAncien && cl.sAncien == sNouveau; });
    const bool bRetour = it != m_tabRenommages.end();
    if (bRetour) {
        for (const stTEXTECHANGE& stAller : it->tabTextes) {
            CXYString sCode;
            // A text that was edited since, or is gone, isn't restored; it gets the ordinary
            // renaming that tab already holds, if any.
            if (!bGetCode(stAller.sNoeud.c_str(), stAller.nEvenement, sCode) || sCode.sGetChaine() != stAller.sApres)
                continue;
            // The remembered text takes the place of the computed one. If it was the same before
            // and after, nothing is added again, and the text keeps the name that it used all
            // along.
            std::erase_if(tab, [&](const stTEXTECHANGE& cl) {
                return cl.sNoeud == stAller.sNoeud && cl.nEvenement == stAller.nEvenement;
            });
            if (stAller.sAvant != stAller.sApres)
                tab.push_back({stAller.sNoeud, stAller.nEvenement, stAller.sApres, stAller.sAvant});
        }
        m_tabRenommages.erase(it);
    }
    // Taken before texts that merely have to be remembered join the list, as they are no change.
    const bool bChange = !tab.empty();
    if (!bRetour) { // texts that stay now must stay then, too
        // The opposite renaming is tried on the texts as they are now, before anything is written.
        // What it would touch already uses the new name, and is remembered with equal texts so
        // that the way back spares it.
        stPARTIERENOMMEE stRetour{st.tabAncien, st.tabAncien.back()};
        stRetour.tabAncien.back() = st.sNouveau;
        for (const stTEXTECHANGE& cl : tabRenomme(stRetour, tabMontrePar))
            if (std::ranges::none_of(tab, [&](const stTEXTECHANGE& clAutre) {
                    return clAutre.sNoeud == cl.sNoeud && clAutre.nEvenement == cl.nEvenement;
                }))
                tab.push_back({cl.sNoeud, cl.nEvenement, cl.sAvant, cl.sAvant});
    }
    for (const stTEXTECHANGE& cl : tab)
        if (cl.sAvant != cl.sApres) FixeCode(cl.sNoeud.c_str(), cl.nEvenement, cl.sApres.c_str());
    if (bRetour || tab.empty()) return bChange;
    // Remembered under the name that the node will have: "FEN.BTN_A.X" becomes "FEN.BTN_B.X". The
    // added dots keep "FEN.BTN_AB" out.
    for (stTEXTECHANGE& cl : tab) // the part's own code follows it
        if ((cl.sNoeud + u'.').starts_with(sAncien + u'.')) cl.sNoeud.replace(0, sAncien.size(), sNouveau);
    m_tabRenommages.insert(m_tabRenommages.begin(), {sAncien, sNouveau, std::move(tab)});
    return bChange;
}

// In the element's own code the short name is enough. Only files that hold the name are opened.
int CUtilisationsHote::nGetNbReferences(const CXYString& sNomComplet, int)
{
    auto* pclApplication = dynamic_cast<CApplicationHote*>(AfxGetApp());
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    const std::u16string sComplet = sNomComplet.sGetChaine();
    // Splits at the first point: "FEN.GR.BTN" has the owner FEN and the short name "GR.BTN". A
    // name without a point gives 0.
    const std::size_t nPoint = sComplet.find(u'.');
    if (!pclApplication || !pclProjet || nPoint == sComplet.npos) return 0;
    const CXYString sProprietaire = sComplet.substr(0, nPoint).c_str();
    const std::vector<CXYString> tabUtilisateurs = tabGetUtilisateurs(sComplet.substr(nPoint + 1).c_str());
    int nNb = 0;
    for (const CXYString& sElement : pclProjet->tabGetElements(0)) {
        const int nType = pclProjet->nGetTypeElement(sElement);
        const bool bSien = sElement.bEgalSouple(sProprietaire);
        if (!bSien &&
            std::ranges::none_of(tabUtilisateurs, [&](const CXYString& s) { return s.bEgalSouple(sElement); }))
            continue;
        const CPtrEdObjet clObjet(
            pclApplication->clGetCompilation().clGetObjets().pOuvre(nType, sElement.sGetChaine()));
        if (const auto* pclCode = clObjet ? dynamic_cast<CCodeObjet*>(clObjet->Ouvre()) : nullptr)
            nNb += pclCode->nCompteReferences(bSien ? sComplet.substr(nPoint + 1) : sComplet);
    }
    return nNb;
}
