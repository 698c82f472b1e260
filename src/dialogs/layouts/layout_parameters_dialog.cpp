/*
 * Lets the user choose a device class, an orientation, the systems and a model for a layout, and
 * applies the choice to an existing one. The list of platforms is built first, then the registered
 * callbacks put the layout's values into the fields. Each change in a field refills the list of
 * models and reads all the fields again into the current choice. Validation reads them once more
 * and lets the callbacks refuse; the editing dialog then turns the choice into one command on the
 * document.
 */
#include "dialogs/layouts/layout_parameters_dialog.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_layouts.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <array>

namespace {
constexpr const char16_t *APPAREIL = u"POT_Resolution", *ORIENTATION = u"SELOrientation",
                         *CHOIX_SYSTEMES = u"SEL_MULTIOS", *SYSTEMES = u"INT_OS", *MODELE = u"CBX_Plateforme";
constexpr int TOUS_SYSTEMES = 1, CERTAINS_SYSTEMES = 2;
constexpr std::array<int, 3> CLASSES{APPAREIL_TELEPHONE, APPAREIL_TABLETTE, APPAREIL_SANSECRAN}; // by option

int nGetClasseChoisie() // -1: any
{
    const int n = nLitValeurChamp(APPAREIL);
    return n >= 1 && n <= std::ssize(CLASSES) ? CLASSES[static_cast<std::size_t>(n - 1)] : -1;
}

// An empty mask means all systems, not none. That is what comes back unless "some systems" is
// chosen, even though the boxes are then ticked.
DWORD dwGetMasque()
{
    DWORD dwMasque = 0;
    if (nLitValeurChamp(CHOIX_SYSTEMES) != CERTAINS_SYSTEMES) return dwMasque;
    for (int i = 0; const stCIBLEAGENCEMENT* pst = CAgencementEd::pGetCible(i); ++i)
        if (bChampVisibleInd(SYSTEMES, i + 1) && nLitValeurChampInd(SYSTEMES, i + 1)) dwMasque |= pst->dwBit;
    return dwMasque;
}

bool bGenerique(IPlateforme& cl)
{
    // The class is only an output the call asks for; the answer alone matters here.
    int nClasse;
    return CAgencementEd::bClasseAppareilGenerique(cl.nGetModele(), nClasse);
}

// A device that isn't bound to a system is for all, or for several; a real one is for its system alone.
bool bOfferte(IPlateforme& cl, DWORD dwMasque)
{
    if (bGenerique(cl)) return !CAgencementEd::bUneSeuleCible(dwMasque);
    // The mask must equal the system's bit, not just contain it: a real device disappears as soon
    // as a second system is ticked.
    for (int i = 0; const stCIBLEAGENCEMENT* pst = CAgencementEd::pGetCible(i); ++i)
        if (pst->nPlateforme == cl.nGetCode() && pst->dwBit == dwMasque) return true;
    return false;
}

int nGetModeleChoisi() // the place of the chosen device in the list, -1 without
{
    const CXYString s = sListeValeurSelectionnee(MODELE);
    // The row's value is the place in the platform list, as text. Emptiness is tested first
    // because _wtoi would turn it into 0, which is a valid place.
    return s.bEstVide() ? -1 : _wtoi(s);
}
} // namespace

// ---- Filling --------------------------------------------------------------------------------------------------------

bool CFDCParametreAgencement::bContientReel(int nPlateforme) const
{
    // Generic devices don't count, so adding them to the list never makes a system appear.
    return m_clPlateformes.bContientType(nPlateforme, [](IPlateforme& cl) { return !bGenerique(cl); });
}

// Steps depend on their order: real devices, then those the layouts already use, then the generic
// ones, then the sort. Places in the list are final only after that, so the callbacks that look
// devices up come later.
void CFDCParametreAgencement::InitialisePlateformes(CObjetFenetre& clObjet)
{
    const CGardeContexteChamp clGarde(*this);
    m_bSansTelephoneTablette = clObjet.nGetType() == FENETRE_INTERNE;
    m_clPlateformes.RemplitPourObjet(clObjet, true);
    // A device used by an existing layout is added if the list has no equivalent, so that it can
    // be found again when that layout is edited.
    for (const auto& cl : clObjet.pGetFenetre()->clGetAgencements().tabGetAgencements())
        if (IPlateforme* pcl = cl->pGetDescription();
            pcl && !cl->bEstGenerique() && m_clPlateformes.nChercheEquivalent(*pcl) < 0)
            m_clPlateformes.AjoutePlateforme(CTReference(pcl));

    // Gathered apart and added after both loops, so that the tests see the list without the
    // generic devices. The class without a screen is always added, phone and tablet only if the
    // list has such a device.
    std::vector<CTReference<IPlateforme>> tabGeneriques;
    for (const int nClasse : CLASSES)
        if (nClasse == APPAREIL_SANSECRAN || m_clPlateformes.bContientMateriel(nClasse))
            tabGeneriques.push_back(pCreeProfilMultiOS(0, nClasse));
    for (int i = 0; const stCIBLEAGENCEMENT* pst = CAgencementEd::pGetCible(i); ++i)
        if (bContientReel(pst->nPlateforme)) tabGeneriques.push_back(pCreeProfilTailleLibre(pst->nPlateforme));
    for (const auto& cl : tabGeneriques) m_clPlateformes.AjoutePlateforme(cl);
    m_clPlateformes.DedoublonneEtTrie();

    // The loop runs over a copy, so a callback may register another without disturbing it.
    for (const PFNPRET& pfn : std::vector(m_tabSurInit)) pfn(*this);
    MajBoutons();
    // Comes last, because the updates above enable fields again.
    if (!m_bSaisieAutorisee)
        for (const char16_t* psz : {APPAREIL, ORIENTATION, CHOIX_SYSTEMES, SYSTEMES, MODELE}) DesactiveChamp(psz);
}

void CFDCParametreAgencement::MajBoutons()
{
    for (int i = 0; i < std::ssize(CLASSES); ++i) {
        const int nClasse = CLASSES[static_cast<std::size_t>(i)];
        // An internal window refuses phones and tablets even if the list holds some. The class
        // without a screen escapes that rule but must still be in the list.
        ActiveDesactiveChampInd(APPAREIL, i + 1,
                                (nClasse == APPAREIL_SANSECRAN || !m_bSansTelephoneTablette) &&
                                    m_clPlateformes.bContientMateriel(nClasse));
    }
    // Hiding a box also takes it out of the count: the mask and the number of ticked systems
    // ignore hidden ones.
    for (int i = 0; const stCIBLEAGENCEMENT* pst = CAgencementEd::pGetCible(i); ++i)
        AfficheMasqueChampInd(SYSTEMES, i + 1, bContientReel(pst->nPlateforme));
}

void CFDCParametreAgencement::FixeParametres(const stPARAMETRESAGENCEMENT& st)
{
    const CGardeContexteChamp clGarde(*this);
    MajBoutons(); // the systems that aren't shown don't count
    IPlateforme* pclAppareil = st.clPlateforme ? &st.clPlateforme->clGetDescription() : nullptr;
    const int nClasse = pclAppareil ? CAgencementEd::nGetClasseAppareil(*pclAppareil) : int{APPAREIL_SANSECRAN};
    if (const auto it = std::ranges::find(CLASSES, nClasse); it != CLASSES.end())
        EcritValeurChampEntier(APPAREIL, static_cast<int>(it - CLASSES.begin()) + 1);
    // Any orientation other than landscape or free is shown as the first option.
    const bool bConnue = st.nOrientation == ORIENTATION_PAYSAGE || st.nOrientation == ORIENTATION_LIBRE;
    EcritValeurChampEntier(ORIENTATION, bConnue ? st.nOrientation + 1 : 1);
    for (int i = 0; const stCIBLEAGENCEMENT* pst = CAgencementEd::pGetCible(i); ++i)
        EcritValeurChampIndEntier(SYSTEMES, i + 1, (st.dwMasque & pst->dwBit) != 0);
    EcritValeurChampEntier(CHOIX_SYSTEMES, st.dwMasque ? CERTAINS_SYSTEMES : TOUS_SYSTEMES);
    // Needs the boxes and the choice above to be written. It also refills the models, so the
    // device can only be looked for afterwards.
    MajOS();
    const int nPlace = pclAppareil ? m_clPlateformes.nChercheEquivalent(*pclAppareil) : -1;
    // The place in the platform list is turned into a row. If the filters left the device out, the
    // row chosen by the refill stays.
    if (const int nLigne = nPlace < 0 ? 0 : nListeCherche(MODELE, nPlace); nLigne > 0)
        nListeSelectionne(MODELE, nLigne);
    // The selection has just changed, so the choice read by the previous step may be out of date.
    LitParametres();
}

void CFDCParametreAgencement::MajOS()
{
    const CGardeContexteChamp clGarde(*this);
    const bool bTous = nLitValeurChamp(CHOIX_SYSTEMES) != CERTAINS_SYSTEMES;
    int nCochee = 0, nNbCochees = 0;
    for (int i = 1; CAgencementEd::pGetCible(i - 1); ++i) {
        // The ticks remain when the user switches to "some systems", which therefore starts with
        // all the visible ones.
        if (bTous && bChampVisibleInd(SYSTEMES, i)) EcritValeurChampIndEntier(SYSTEMES, i, 1);
        ActiveDesactiveChampInd(SYSTEMES, i, !bTous);
        if (!bChampVisibleInd(SYSTEMES, i) || !nLitValeurChampInd(SYSTEMES, i)) continue;
        nCochee = i;
        ++nNbCochees;
    }
    // Without any tick the mask would be 0 and mean all systems. With boxes 1 and 3 ticked,
    // unticking 3 leaves a count of 1 and fixes box 1; the loop enables it again at the next
    // change.
    if (!bTous && nNbCochees == 1) FixeEtatChamp1Ind(SYSTEMES, nCochee); // the last one stays
    LitParametres();
}

void CFDCParametreAgencement::RemplitComboPlateformes()
{
    // Read before the list is emptied, since the chosen model is lost with its row.
    const int nAvant = nGetModeleChoisi(), nClasse = nGetClasseChoisie();
    const DWORD dwMasque = dwGetMasque();
    nListeVide(MODELE);
    int nPetite = -1;
    LONGLONG nPlusPetite = 0;
    for (int i = 0; IPlateforme* pcl = m_clPlateformes.pGetPlateforme(i); ++i) {
        if ((nClasse >= 0 && CAgencementEd::nGetClasseAppareil(*pcl) != nClasse) || !bOfferte(*pcl, dwMasque)) continue;
        AjouteElementListeValeur(MODELE, pcl->sGetNom(), i);
        const SIZE taille = pcl->GetTaille();
        // Squared diagonal, in 64 bits so that the products can't overflow: 360 x 640 gives 539200
        // and is preferred to 800 x 1280, which gives 2278400. On a tie the first one stays.
        const LONGLONG n = LONGLONG{taille.cx} * taille.cx + LONGLONG{taille.cy} * taille.cy;
        if (nPetite >= 0 && n >= nPlusPetite) continue;
        nPetite = i;
        nPlusPetite = n;
    }
    const int nGardee = nAvant >= 0 ? nListeCherche(MODELE, nAvant) : 0;
    // The former model is kept if it is still offered, otherwise the smallest is taken. Rows start
    // at 1; 0 means not found, and an empty list selects nothing.
    const int nLigne = nGardee > 0 ? nGardee : nPetite >= 0 ? nListeCherche(MODELE, nPetite) : 0;
    if (nLigne > 0) nListeSelectionne(MODELE, nLigne);
}

// ---- Reading --------------------------------------------------------------------------------------------------------

void CFDCParametreAgencement::LitParametres()
{
    const CGardeContexteChamp clGarde(*this);
    // Refilled before reading, because a new class or system may have removed the chosen model.
    RemplitComboPlateformes();
    m_stChoix = {m_clPlateformes.pCreeRegles(nGetModeleChoisi()),
                 std::clamp(nLitValeurChamp(ORIENTATION) - 1, ORIENTATION_PORTRAIT, ORIENTATION_LIBRE), dwGetMasque()};
}

bool CFDCParametreAgencement::bPrevalide()
{
    LitParametres();
    // Stops at the first callback that refuses, so later ones don't ask their questions.
    return std::ranges::all_of(std::vector(m_tabPrevalide), [this](const PFNPREVALIDE& pfn) { return pfn(*this); });
}

CKXDialChamp::tACTIONS CFDCParametreAgencement::pGetTableActions()
{
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnChangeResolution", &CFDCParametreAgencement::LitParametres},
                                {u"OnChangeINTOS", &CFDCParametreAgencement::MajOS},
                                {u"OnChangeOrientation", &CFDCParametreAgencement::LitParametres}});
    return s_cl;
}

// ---- The dialog -----------------------------------------------------------------------------------------------------

CFParametreAgencement::CFParametreAgencement(CDocFenetre& clDoc, bool bModifiable, HWND hParent)
    : CKXDialogPilot(u"ParametreAgencement", hParent), m_clDoc(clDoc), m_clParametres(bModifiable, &clGetChamps())
{
}

void CFParametreAgencement::nInitDialogue()
{
    m_clParametres.InitialisePlateformes(*m_clDoc.pGetObjetFenetre());
    CKXDialogPilot::nInitDialogue();
}

void CFParametreAgencement::Valide()
{
    if (m_clParametres.bPrevalide()) CKXDialogPilot::Valide();
}

bool bConfirmeDoublon(HWND hFenetre, int nNumero)
{
    constexpr UINT TEXTE_IDENTIQUE = 24193;
    return nMessageHote(hFenetre, TEXTE_IDENTIQUE, MB_YESNO | MB_ICONQUESTION, nNumero) == IDYES;
}

bool bMemeEcran(const stPARAMETRESAGENCEMENT& stA, const stPARAMETRESAGENCEMENT& stB)
{
    // Two layouts without a platform are not the same screen.
    return stA.clPlateforme && stB.clPlateforme &&
           CAgencementEd::bMemeEcran(stA.clPlateforme->clGetDescription(), stA.nOrientation, stA.dwMasque,
                                     stB.clPlateforme->clGetDescription(), stB.nOrientation, stB.dwMasque);
}

// ---- An existing layout ---------------------------------------------------------------------------------------------

CFEditeAgencement::CFEditeAgencement(CDocFenetre& clDoc, std::uint64_t qwAgencement, bool bModifiable, HWND hParent)
    : CFParametreAgencement(clDoc, bModifiable, hParent), m_qwAgencement(qwAgencement), m_bModifiable(bModifiable)
{
    const CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    // The layout is looked up by identifier when the callback runs; if it is gone, the fields
    // aren't filled from it.
    m_clParametres.SurInitialisation([&](CFDCParametreAgencement& cl) {
        if (const CAgencementEd* pcl = clManager.pChercheAgencement(m_qwAgencement))
            cl.FixeParametres(stGetParametres(*pcl));
    });
    m_clParametres.SurPrevalidation([&](CFDCParametreAgencement& clParametres) {
        // Only the first duplicate is asked about, and a no makes the validation fail, which keeps
        // the dialog open.
        for (const auto& cl : clManager.tabGetAgencements())
            if (cl->qwGetIdentifiant() != m_qwAgencement && bMemeEcran(stGetParametres(*cl), clParametres.stGetChoix()))
                return bConfirmeDoublon(pHandleFenetre(), cl->nGetIndice() + 1);
        return true;
    });
}

void CFEditeAgencement::Valide()
{
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    const CAgencementEd* pcl = clFenetre.clGetAgencements().pChercheAgencement(m_qwAgencement);
    // Closes as a cancel when the dialog is read-only or the layout no longer exists.
    if (!m_bModifiable || !pcl) return Annule();
    if (!m_clParametres.bPrevalide()) return;
    const stPARAMETRESAGENCEMENT stAvant = stGetParametres(*pcl);
    stPARAMETRESAGENCEMENT st = m_clParametres.stGetChoix();
    // The choice holds newly made rules even for the same device. Taking the former reference back
    // makes the comparison below see a real change only, and covers a list without a model.
    if (!st.clPlateforme || bMemeAppareil(st.clPlateforme.pclGet(), stAvant.clPlateforme.pclGet()))
        st.clPlateforme = stAvant.clPlateforme;
    const bool bChange = st.clPlateforme != stAvant.clPlateforme || st.nOrientation != stAvant.nOrientation ||
                         st.dwMasque != stAvant.dwMasque;
    if (!bChange) return CKXDialogPilot::Valide();

    m_clDoc.bExecuteFoncUtil(pCreeModifParametres(clFenetre, *pcl, std::move(st)), nullptr);
    // Calls the base directly: the parent's version would prevalidate again and could ask about
    // the duplicate a second time.
    CKXDialogPilot::Valide();
}
