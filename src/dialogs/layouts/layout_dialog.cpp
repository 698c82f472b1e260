/*
 * Edits the device, orientation and target systems of the current layout. The fields are filled
 * from a set of parameters, and validation builds a second set from them and compares the two. If
 * they differ, and the user accepts a possible duplicate, a window resize and the parameter change
 * go to the document as one command group. The parameter command swaps its set with the layout's,
 * which is how it can be undone.
 */
#include "dialogs/layouts/layout_dialog.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "base/host/host_services.h"
#include "view/frame/multi_view_frame.h"
#include "dialogs/runtime/named_control_access.h"
#include "objects/layouts/layout_manager.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/window_resize.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_layouts.h"
#include "view/document/window_document.h"
#include "objects/platforms/platform_rules.h"

#include <algorithm>
#include <array>

namespace {
constexpr UINT TEXTE_IDENTIQUE = 24193, TEXTE_MODIFICATION = 90177;
// The place in this array plus one is the number of the option, when the field is written and when
// it is read.
constexpr std::array<int, 3> CLASSES{APPAREIL_TELEPHONE, APPAREIL_TABLETTE, APPAREIL_SANSECRAN}; // by option

// Validation starts from the former platform reference, so a device that wasn't touched compares
// equal.
struct stPARAMETRES
{
    CTReference<CFenPlateformeBase> clPlateforme;
    int nOrientation;
    DWORD dwMasque;
    bool operator==(const stPARAMETRES&) const = default;
};

stPARAMETRES stGetParametres(const CAgencementEd& cl)
{
    return {CTReference(cl.pGetPlateforme()), cl.nGetOrientation(), cl.clGetExec().dwGetMasqueCible()};
}

// A layout without a platform counts as one without a screen.
int nGetClasse(const stPARAMETRES& st)
{
    return st.clPlateforme ? CAgencementEd::nGetClasseAppareil(st.clPlateforme->clGetDescription())
                           : APPAREIL_SANSECRAN;
}

// As it is held; empty when any size or orientation will do.
SIZE GetEcran(const stPARAMETRES& st)
{
    // This return also covers a missing platform, so the lines below can use the reference.
    if (nGetClasse(st) == APPAREIL_SANSECRAN || st.nOrientation == ORIENTATION_LIBRE) return {};
    const SIZE taille = st.clPlateforme->clGetDescription().GetTaille();
    return st.nOrientation == ORIENTATION_PAYSAGE ? SIZE{taille.cy, taille.cx} : taille;
}

// The window fills the new screen along each side on which it filled the former one, or had none to fill.
SIZE GetTailleApres(const CEFenetre& clFenetre, SIZE ecranAvant, SIZE ecran)
{
    const RECT rcClient = clFenetre.GetRectLocal();
    SIZE taille = clFenetre.GetTailleFenetre();
    // The difference is added to the outer size, which keeps the borders: with a client width of
    // 360 in a window of 376, going from a 360 screen to an 800 one gives 376 + 440 = 816. A
    // window narrower or wider than its former screen keeps its width, and so does any window when
    // the new screen is empty.
    if (ecran.cx && (!ecranAvant.cx || ecranAvant.cx == rcClient.right)) taille.cx += ecran.cx - rcClient.right;
    if (ecran.cy && (!ecranAvant.cy || ecranAvant.cy == rcClient.bottom)) taille.cy += ecran.cy - rcClient.bottom;
    return taille;
}

// Of the current layout. Undo and redo are the same exchange.
class CModifParametresAgencement : public CFoncUtil
{
public:
    explicit CModifParametresAgencement(stPARAMETRES st) : m_st(std::move(st)) {}

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        auto& clDoc = *static_cast<CDocFenetre*>(pclDoc);
        CAgencementEd& cl = *clDoc.pGetElementRacine()->clGetAgencements().pGetCourant();
        // The layout's present values are read before anything is set and stay in the command,
        // ready for the next call in the other direction. It acts on whichever layout is current
        // at that moment, so undoing needs the same one to be current.
        const stPARAMETRES st = std::exchange(m_st, stGetParametres(cl));
        cl.bSetPlateforme(st.clPlateforme.pclGet());
        cl.clGetExec().FixeOrientation(st.nOrientation);
        cl.clGetExec().FixeMasqueCible(st.dwMasque);
        clDoc.pGetElementRacine()->SetPlateforme(cl.pGetPlateforme());
        RafraichitVuesAgencements(clDoc, 0);
        return true;
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override { ChargeChaineDansXYString(TEXTE_MODIFICATION, sTexte); }

private:
    stPARAMETRES m_st;
};

// The number of another layout for the same screen, 0 without.
int nChercheIdentique(const CAgencementEdManager& clManager, const stPARAMETRES& st)
{
    // The current layout and those without a device are passed over, and nothing matches if the
    // new parameters have no platform. Indices start at 0, hence the + 1 that leaves 0 free for
    // "none".
    for (const auto& cl : clManager.tabGetAgencements())
        if (cl.pclGet() != clManager.pGetCourant() && cl->pGetDescription() && st.clPlateforme &&
            CAgencementEd::bMemeEcran(*cl->pGetDescription(), cl->nGetOrientation(), cl->clGetExec().dwGetMasqueCible(),
                                      st.clPlateforme->clGetDescription(), st.nOrientation, st.dwMasque))
            return cl->nGetIndice() + 1;
    return 0;
}
} // namespace

CFEditeAgencement::CFEditeAgencement(CDocFenetre& clDoc, HWND hParent)
    : CKXDialogPilot(u"ParametreAgencement", hParent), m_clDoc(clDoc)
{
}

void CFEditeAgencement::nInitDialogue()
{
    const stPARAMETRES st = stGetParametres(*m_clDoc.pGetElementRacine()->clGetAgencements().pGetCourant());
    EcritValeurChampEntier(u"POT_Resolution",
                           static_cast<int>(std::ranges::find(CLASSES, nGetClasse(st)) - CLASSES.begin()) + 1);
    EcritValeurChampEntier(u"SELOrientation", std::clamp(st.nOrientation, ORIENTATION_PORTRAIT, ORIENTATION_LIBRE) + 1);
    // The targets end at the first null, and the fields are numbered from 1.
    for (int i = 0; const stCIBLEAGENCEMENT* pst = CAgencementEd::pGetCible(i); ++i)
        EcritValeurChampIndEntier(u"INT_OS", i + 1, (st.dwMasque & pst->dwBit) != 0);
    CKXDialogPilot::nInitDialogue();
}

void CFEditeAgencement::Valide()
{
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    const stPARAMETRES stAvant = stGetParametres(*clFenetre.clGetAgencements().pGetCourant());
    // An orientation field without a choice reads 0 and is taken as the first orientation. The
    // mask starts empty and is rebuilt from the boxes.
    stPARAMETRES st{stAvant.clPlateforme, std::max(nLitValeurChamp(u"SELOrientation") - 1, 0), 0};
    // The platform is replaced only when the class changes; otherwise the layout keeps its precise
    // device.
    if (const int nOption = nLitValeurChamp(u"POT_Resolution");
        nOption >= 1 && CLASSES.at(nOption - 1) != nGetClasse(st))
        st.clPlateforme = pCreePlateformeMultiOS(0, CLASSES[nOption - 1]);
    for (int i = 0; const stCIBLEAGENCEMENT* pst = CAgencementEd::pGetCible(i); ++i)
        if (nLitValeurChampInd(u"INT_OS", i + 1)) st.dwMasque |= pst->dwBit;
    // Nothing changed: closing as a cancel leaves no command to undo.
    if (st == stAvant) return Annule();
    const int nIdentique = nChercheIdentique(clFenetre.clGetAgencements(), st);
    // Refusing leaves the dialog open with the document untouched.
    if (nIdentique && nMessageHote(pHandleFenetre(), TEXTE_IDENTIQUE, MB_YESNO | MB_ICONQUESTION, nIdentique) != IDYES)
        return;

    auto pclPile = std::make_unique<CPileFoncUtilGrp>(u"");
    // The size is worked out before either command runs, from the window as it still is, and the
    // resize is left out when it would change nothing.
    if (const SIZE taille = GetTailleApres(clFenetre, GetEcran(stAvant), GetEcran(st));
        taille != clFenetre.GetTailleFenetre())
        pclPile->Empile(std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_ANCRE));
    pclPile->Empile(std::make_unique<CModifParametresAgencement>(std::move(st)));
    m_clDoc.bExecuteFoncUtil(std::move(pclPile), nullptr);
    CKXDialogPilot::Valide();
}
