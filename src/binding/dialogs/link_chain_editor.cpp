/*
 * Edits a chain that starts at an item of a base file, supplied by the host, and crosses up to two
 * linked files. Each link has combos for file, key and item, plus an image that shows whether it
 * is on. A change of file goes through OnFichierLien, which refills the dependent combos, sets the
 * image and notifies the host. The second link needs the first. FixeLien spreads a stored text
 * over the combos and bConstruitLien joins them into one again.
 */
#include "binding/dialogs/link_chain_editor.h"

#include "base/containers/name_tables.h"
#include "binding/model/link_texts.h"
#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {
constexpr const char16_t *ALLUME = u"LIENON.BMP", *ETEINT = u"LIENOFF.BMP";

CXYString sNomCourt(CComboElementLiaison& cl)
{
    CXYString sNom;
    cl.bGetNomCourtSelection(sNom);
    return sNom;
}
} // namespace

CEditeurChainette::CEditeurChainette(IGestionChainette& clHote, CGestionElementLiaison& clGestion)
    : m_clGestion(clGestion),
      m_clHote(clHote),
      m_tabLiens{{u"BASE2REL",
                  {u"FICREL1", clGestion},
                  {u"CLEREL1", clGestion, CComboElementLiaison::TABLEAUX_DEPLIES},
                  {u"RUBREL1", clGestion, CComboElementLiaison::TABLEAUX_DEPLIES}},
                 {u"REL2REL",
                  {u"FICREL2", clGestion},
                  {u"CLEREL2", clGestion, CComboElementLiaison::TABLEAUX_DEPLIES},
                  {u"RUBREL2", clGestion, CComboElementLiaison::TABLEAUX_DEPLIES}}}
{
    // Only the second link filters composite keys out of its items. The first doesn't, so
    // bRubriqueMontrable has to check its item when the chain ends there.
    m_tabLiens[1].clRubriques.clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_SansCleComposee>(),
                                                                    false);
}

// ---- States ---------------------------------------------------------------------------------------------------------

void CEditeurChainette::InitialiseFichiers()
{
    const CPtrElementLiaison clAnalyse = m_clGestion.pGetRacineAnalyse();
    for (stLIEN& st : m_tabLiens) {
        // Emptied first, so that a second call doesn't list the files twice.
        st.clFichiers.Vide();
        st.clFichiers.bAjouteFils(clAnalyse.pclGet());
        st.clFichiers.AjouteAucunRes();
    }
}

// The combos of a link are enabled when it has a file, and those of the second also need the first
// to have one. The second image needs only the first link, or the second could not be switched on.
void CEditeurChainette::MajEtats()
{
    m_clHote.ActiveBase();
    const bool bPremier = m_tabLiens[0].clFichiers.bGetCheminSelection();
    for (stLIEN& st : m_tabLiens) {
        const bool bActif = bPremier && st.clFichiers.bGetCheminSelection();
        for (const CComboElementLiaison* pcl : {&st.clFichiers, &st.clCles, &st.clRubriques})
            if (bActif)
                m_clHote.ActiveChampHote(pcl->sGetNomChamp());
            else
                DesactiveChamp(pcl->sGetNomChamp());
    }
    if (bPremier)
        m_clHote.ActiveChampHote(m_tabLiens[1].pszImage);
    else
        DesactiveChamp(m_tabLiens[1].pszImage);
}

// The first image depends on the base item, which the host knows, so it is left out of MajEtats
// and switched by these two calls.
void CEditeurChainette::DesactiveBase2Rel() { DesactiveChamp(m_tabLiens[0].pszImage); }
void CEditeurChainette::ActiveBase2Rel() { m_clHote.ActiveChampHote(m_tabLiens[0].pszImage); }

void CEditeurChainette::NotifieLien(int nLien)
{
    m_clHote.NotifieRubrique(m_tabLiens[nLien].clFichiers, m_tabLiens[nLien].clRubriques);
}

// Brings a link in line with the file its combo now holds. Keys and items are emptied first, then
// filled from the same file with the first entry selected, so a caller that wants others must
// select them after this call.
void CEditeurChainette::OnFichierLien(int nLien)
{
    stLIEN& st = m_tabLiens[nLien];
    MajEtats();
    st.clCles.Vide();
    st.clRubriques.Vide();
    const CPtrElementLiaison clFichier = st.clFichiers.pGetElementSelection();
    EcritValeurChamp(st.pszImage, clFichier ? ALLUME : ETEINT);
    if (clFichier) {
        for (CComboElementLiaison* pcl : {&st.clCles, &st.clRubriques}) {
            pcl->bAjouteFils(clFichier.pclGet());
            pcl->SelectionnePremier();
        }
        NotifieLien(nLien);
    } else if (nLien == 1)
        NotifieLien(0);
    else {
        m_clHote.NotifieRubriqueBase();
        // The second link can't stand without the first. This comes back into the method with 1,
        // takes the branch above and stops there.
        Eteint(1);
    }
}

// ---- Switches -------------------------------------------------------------------------------------------------------

void CEditeurChainette::Eteint(int nLien)
{
    // Deselected before the call, since OnFichierLien decides by the current selection.
    m_tabLiens[nLien].clFichiers.bSelectionneAucun();
    OnFichierLien(nLien);
}

// Switching the first link off takes the second with it.
void CEditeurChainette::Vide() { Eteint(0); }

void CEditeurChainette::Allume(int nLien, const CXYString& sFichier, const CXYString& sRubrique)
{
    stLIEN& st = m_tabLiens[nLien];
    CXYString sFichierLie, sCle;
    if (bChercheLien(m_clGestion, sFichier, sRubrique, sFichierLie, sCle))
        st.clFichiers.bSelectionneValeur(sFichierLie);
    else
        st.clFichiers.SelectionnePremier();
    OnFichierLien(nLien);
    // Comes after OnFichierLien, which has just selected the first key. When no link was found
    // sCle is empty and that first key stays.
    if (!sCle.bEstVide()) st.clCles.bSelectionneValeur(sCle);
}

void CEditeurChainette::BasculeLien1()
{
    CXYString sFichier, sRubrique;
    if (m_tabLiens[0].clFichiers.bGetCheminSelection())
        Eteint(0);
    else if (m_clHote.bGetRubriqueBase(sRubrique) && m_clHote.bGetFichierBase(sFichier))
        Allume(0, sFichier, sRubrique);
}

void CEditeurChainette::BasculeLien2()
{
    stLIEN& stPremier = m_tabLiens[0];
    // The second link goes off if it was on, or if there is no first link to start from.
    if (m_tabLiens[1].clFichiers.bGetCheminSelection() || !stPremier.clFichiers.bGetCheminSelection())
        Eteint(1);
    else if (stPremier.clRubriques.bGetCheminSelection())
        Allume(1, sNomCourt(stPremier.clFichiers), sNomCourt(stPremier.clRubriques));
}

// Searches in two passes: first the links declared on the item, then the files that have a key of
// the same name. For CMD.IDCLIENT, a declared link to CLIENT wins; failing that, the first
// suitable file with a key IDCLIENT is taken. The file itself and those in tabEvites are skipped
// in both. The outputs are left untouched when the answer is false.
bool bChercheLien(const CGestionElementLiaison& clGestion, const CXYString& sFichier, const CXYString& sRubrique,
                  CXYString& sFichierLie, CXYString& sCle, const std::vector<CXYString>& tabEvites)
{
    IAnalyseGenerique* pclAnalyse = clGestion.pGetAnalyse();
    if (!pclAnalyse) return false;
    const auto bAutre = [&](const CXYString& sNom) {
        return !bMemeNom(sNom, sFichier) &&
               std::ranges::none_of(tabEvites, [&](const CXYString& s) { return bMemeNom(s, sNom); });
    };
    const auto clFichier = pclAnalyse->pGetFichier(sFichier);
    if (const auto clRubrique = clFichier ? clFichier->pGetRubrique(sRubrique) : nullptr)
        for (const stLIENFICHIERS& stLien : clFichier->tabGetLiens(clRubrique->nGetIdentifiant())) {
            // The comparison serves as index: if end 0 is the file itself it gives 1, otherwise 0,
            // so the other end is picked. When a file is linked with itself the end picked has the
            // same name, and bAutre refuses it.
            const auto& stBout = stLien.tabBouts[bMemeNom(stLien.tabBouts[0].sFichier, sFichier)];
            const auto clLie = bAutre(stBout.sFichier) ? pclAnalyse->pGetFichier(stBout.sFichier) : nullptr;
            if (!clLie || !clLie->bProposable()) continue;
            sFichierLie = clLie->sGetNom();
            sCle = stBout.sRubrique;
            return true;
        }
    const WORD nNombre = pclAnalyse->nGetNbFichiers();
    for (WORD i = 0; i < nNombre; ++i) {
        const auto clLie = pclAnalyse->pGetFichier(i);
        if (!clLie || !clLie->bProposable() || !bAutre(clLie->sGetNom())) continue;
        const auto clRubrique = clLie->pGetRubrique(sRubrique);
        // An item that isn't a key gives 0 and can't be the target of a link.
        if (!clRubrique || !clRubrique->nGetGenreCle()) continue;
        sFichierLie = clLie->sGetNom();
        sCle = sRubrique;
        return true;
    }
    return false;
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CEditeurChainette::FixeLien(const CXYString& sLien)
{
    CXYString sFichier, sRubrique, sCle, sBase;
    const bool bBase = m_clHote.bGetRubriqueBase(sBase);
    for (int i = 0; i < 2; ++i) {
        stLIEN& st = m_tabLiens[i];
        const bool bDepart = i == 0 ? bBase : m_tabLiens[0].clRubriques.bASelection();
        // Part 0 is the base, so link i reads part i + 1. The first missing part switches its link
        // off and ends the loop; for link 0 that also clears the second.
        if (!bDepart || !bExtraitPartieLien(sLien, i + 1, &sFichier, &sRubrique, &sCle)) return Eteint(i);
        st.clFichiers.bSelectionneValeur(sFichier);
        OnFichierLien(i);
        // Key and item are selected after OnFichierLien, which refills their combos and would undo
        // an earlier choice.
        st.clCles.bSelectionneValeur(sCle);
        st.clRubriques.bSelectionneValeur(sRubrique);
    }
}

CXYString CEditeurChainette::sGetPartie(stLIEN& st)
{
    const CXYString sFichier = sNomCourt(st.clFichiers);
    // No file means no link, and bConstruitLien relies on the empty text to see that.
    if (sFichier.bEstVide()) return {};
    return sChaineFormatee(u"%s.%s.%s", sFichier, sNomCourt(st.clCles), sNomCourt(st.clRubriques));
}

// Tells whether a chain may end at this item. An unknown name is refused silently, a composite key
// with an error shown by the host.
bool CEditeurChainette::bRubriqueMontrable(const CXYString& sNom)
{
    const CPtrElementLiaison clElement = m_clGestion.pChercheElement(sNom);
    if (!clElement) return false;
    if (!clElement->bEstCleComposee()) return true;
    CXYString sFichier, sRubrique;
    bExtraitPartieLien(clElement->pszGetNom(), 0, &sFichier, &sRubrique, nullptr);
    m_clHote.AfficheErreurCleComposee(sFichier, sRubrique);
    return false;
}

// Joins the parts with tabs: base CMD.IDCLIENT, then CLIENT.IDCLIENT.IDVILLE, then
// VILLE.IDVILLE.NOM. Callers must go by the result, since sLien may already hold text when it is
// false.
bool CEditeurChainette::bConstruitLien(CXYString& sLien)
{
    CXYString sFichier, sRubrique;
    sLien.Vide();
    if (!m_clHote.bGetFichierBase(sFichier) || !m_clHote.bGetRubriqueBase(sRubrique)) return false;
    sLien = sChaineFormatee(u"%s.%s", sFichier, sRubrique);
    const CXYString sLien1 = sGetPartie(m_tabLiens[0]), sLien2 = sGetPartie(m_tabLiens[1]);
    if (sLien1.bEstVide()) return bRubriqueMontrable(sLien);
    sLien = sChaineFormatee(u"%s\t%s", sLien, sLien1);
    if (sLien2.bEstVide())
        return bRubriqueMontrable(
            sChaineFormatee(u"%s.%s", sNomCourt(m_tabLiens[0].clFichiers), sNomCourt(m_tabLiens[0].clRubriques)));
    // No check of the last item here, as the filter set in the constructor keeps composite keys
    // out of that combo.
    sLien = sChaineFormatee(u"%s\t%s", sLien, sLien2);
    return true;
}
