/*
 * Moves breaks between two lists, those of the control and those it could have, and changes their
 * order. The constructor fills both, later steps work on the vectors, and Rafraichit then writes
 * the tables anew, so row n is element n - 1. An entry keeps a pointer to the break it came from,
 * or null when it is new; that tells Valide which breaks were removed, and it asks before controls
 * are lost. The caller takes the outcome from tabGetRuptures.
 */
#include "dialogs/tables/breaks_dialog.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/break_element.h"
#include "module/services/resource_strings.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

namespace {
// -1 without.
int nCherche(const CFModifRupture::CListe& tab, const CXYString& sRubrique)
{
    // Attributes are passed over, since one could bear the name of an item.
    const auto it = std::ranges::find_if(
        tab, [&](const auto& st) { return !st.bSurAttribut && nCompareChaineSansCasse(st.sNom, sRubrique) == 0; });
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}

void AjouteLigne(CXYString& sTexte, const CXYString& sLigne)
{
    if (!sTexte.bEstVide()) sTexte += u"\r\n";
    sTexte += sLigne;
}
} // namespace

CFModifRupture::CFModifRupture(HWND hParent, const CGestionERuptureZone& clZone,
                               std::span<const CInfoRupture> tabRuptures, const CSourceRupture& clSource)
    : CKXDialogPilot(u"FenModifRupture", hParent), m_clZone(clZone), m_stCandidats(clSource.stGetCandidats())
{
    constexpr UINT INVALIDE = 13535;
    const std::vector<CInfoChampPourRupture>& tabChamps = clSource.tabGetChamps();
    for (const CInfoRupture& st : tabRuptures) {
        // An index outside the source's fields has no name, so a text from the resources stands in
        // its place.
        const bool bConnu = st.nAttribut >= 0 && st.nAttribut < std::ssize(tabChamps);
        m_stRuptures.tab.push_back({&st, st.bSurAttribut,
                                    !st.bSurAttribut ? st.sRubrique
                                    : bConnu         ? tabChamps[st.nAttribut].sNom
                                                     : sTexteRessource(INVALIDE)});
    }
    // m_stRuptures must be complete by now: what it holds isn't offered again. Items are compared
    // by name, attributes by index.
    for (const auto& clRubrique : m_stCandidats.tabRubriques)
        if (nCherche(m_stRuptures.tab, clRubrique->sGetNom()) < 0)
            m_stPossibles.tab.push_back({nullptr, false, clRubrique->sGetNom()});
    for (const int nChamp : m_stCandidats.tabChamps)
        if (std::ranges::none_of(tabRuptures,
                                 [=](const auto& st) { return st.bSurAttribut && st.nAttribut == nChamp; }))
            m_stPossibles.tab.push_back({nullptr, true, tabChamps[nChamp].sNom});
}

CFModifRupture::tACTIONS CFModifRupture::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnCancel", &CFModifRupture::Annule},
                                {u"OnAjoutRupture", &CFModifRupture::OnAjoutRupture},
                                {u"OnEnleveRupture", &CFModifRupture::OnEnleveRupture},
                                {u"OnMonteRupture", &CFModifRupture::OnMonteRupture},
                                {u"OnDescendRupture", &CFModifRupture::OnDescendRupture}});
    return s_cl;
}

void CFModifRupture::nInitDialogue()
{
    Rafraichit();
    CKXDialogPilot::nInitDialogue();
}

// ---- The two lists --------------------------------------------------------------------------------------------------

bool CFModifRupture::bEstValide(const _stModifInfoRupture& st) const
{
    // A new attribute comes from the candidates and needs no test. binary_search relies on
    // tabChamps being in ascending order.
    if (!st.bSurAttribut) return m_stCandidats.nIndiceRubrique(st.sNom) >= 0;
    return !st.pstRupture || std::ranges::binary_search(m_stCandidats.tabChamps, st.pstRupture->nAttribut);
}

void CFModifRupture::Rafraichit()
{
    constexpr int IMAGES_GENRE = 12, IMAGES_ETAT = 13;
    for (const stLISTE* pstListe : {&m_stRuptures, &m_stPossibles}) {
        // Callers select their row after this, as the tables are emptied.
        nTableVide(pstListe->pszTable);
        for (const _stModifInfoRupture& st : pstListe->tab)
            nTableAjoute(pstListe->pszTable,
                         sChaineFormatee(u"%s\t%s\t%s", sImageElement(IMAGES_ETAT, bEstValide(st) ? 1 : 5).sGetChaine(),
                                         sImageElement(IMAGES_GENRE, st.bSurAttribut ? 2 : 1).sGetChaine(),
                                         st.sNom.sGetChaine()));
    }
}

// Items keep the order of their source; the others go to the end.
int CFModifRupture::nGetPlace(const CListe& tab, const _stModifInfoRupture& st) const
{
    int nRubrique = st.bSurAttribut ? -1 : m_stCandidats.nIndiceRubrique(st.sNom);
    if (nRubrique < 0) return static_cast<int>(tab.size());
    // Looks for the nearest item before it in the source that the list has. With A, B, C, D in the
    // source and A, D in the list, C finds no B, then A at 0, and goes to 1, between A and D.
    // Without one before it, it goes to the front.
    while (nRubrique-- > 0)
        if (const int nAvant = nCherche(tab, m_stCandidats.tabRubriques[nRubrique]->sGetNom()); nAvant >= 0)
            return nAvant + 1;
    return 0;
}

void CFModifRupture::Transfere(stLISTE& stDe, stLISTE& stVers)
{
    const int nLigne = nLitValeurChamp(stDe.pszTable);
    // Without a usable selection, the message tells an empty list from one where nothing is
    // selected.
    if (nLigne < 1 || nLigne > std::ssize(stDe.tab)) {
        AfxMessageBox(sTexteRessource(stDe.tab.empty() ? stDe.nVide : stDe.nSansSelection));
        return;
    }
    const auto it = stDe.tab.begin() + nLigne - 1;
    const int nPlace = nGetPlace(stVers.tab, *it);
    // The entry is copied before it is erased, and the two lists must be different ones, or the
    // insertion could make the iterator invalid.
    stVers.tab.insert(stVers.tab.begin() + nPlace, *it);
    stDe.tab.erase(it);
    Rafraichit();
    nTableSelectionne(stVers.pszTable, nPlace + 1);
    // The selection goes to the row above: after row 3 is moved, row 2.
    if (nLigne > 1) nTableSelectionne(stDe.pszTable, nLigne - 1);
}

void CFModifRupture::Decale(int nPas)
{
    CListe& tab = m_stRuptures.tab;
    const int nDe = nLitValeurChamp(m_stRuptures.pszTable) - 1, nVers = nDe + nPas;
    // Covers both ends and a missing selection: moving row 1 up gives nDe 0 and nVers -1, and
    // nothing happens.
    if (std::min(nDe, nVers) < 0 || std::max(nDe, nVers) >= std::ssize(tab)) return;
    std::swap(tab[nDe], tab[nVers]);
    Rafraichit();
    nTableSelectionne(m_stRuptures.pszTable, nVers + 1);
}

// ---- Accepting ------------------------------------------------------------------------------------------------------

// A paragraph for each part of a removed break that holds controls.
CXYString CFModifRupture::sGetChampsPerdus() const
{
    constexpr UINT PARAGRAPHE = 13427;
    CXYString sTexte;
    for (const _stModifInfoRupture& st : m_stPossibles.tab)
        for (const bool bHaut : {true, false}) {
            // Entries without a pointer were never in the control and get -1. The others sit in
            // this list because they were removed.
            const int nIndice = st.pstRupture ? m_clZone.nIndiceRupture(st.pstRupture->m_pclSource) : -1;
            const CEBase* pclPartie = m_clZone.pGetRupture(nIndice, bHaut);
            if (!pclPartie || pclPartie->nGetNbEnfants() == 0) continue;
            CXYString sChamps, sParagraphe;
            for (int i = 0; i < pclPartie->nGetNbEnfants(); ++i)
                AjouteLigne(sChamps, sChaineFormatee(u"      %s", pclPartie->pGetEnfant(i)->sGetNom().sGetChaine()));
            bFormateRessourceXY(PARAGRAPHE, sParagraphe, pclPartie->sGetNom().sGetChaine(), sChamps.sGetChaine());
            AjouteLigne(sTexte, sParagraphe);
        }
    return sTexte;
}

void CFModifRupture::Valide()
{
    constexpr UINT QUESTION = 13426;
    const CXYString sPerdus = sGetChampsPerdus();
    // Any answer but 1 returns without the base's Valide, so the dialog stays open with its lists
    // as they are.
    if (sPerdus.bEstVide() || nAfficheMessageResIcone(2, ICONE_ATTENTION, QUESTION, sPerdus.sGetChaine()) == 1)
        CKXDialogPilot::Valide();
}
