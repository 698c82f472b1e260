// The descriptions of spin buttons, splitters and conferences.

#include "base/host/host_services.h"
#include "description/tabs/basic/repetition_tab.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {

// ---- Splitter -------------------------------------------------------------------------------------------------------

class CFOngletSplitter final : public CFOngletChamp
{
public:
    // pOptionsImage runs while m_pclImage is still being built, so it must not use that member.
    explicit CFOngletSplitter(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclImage(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pOptionsImage()))
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletSplitter;
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"MODPOS", &C::OnModifPosition},
                                    {u"BORNEMIN", &C::OnModifBorne<PROP_BORNEMIN, PROP_BORNEMAX, true>},
                                    {u"BORNEMAX", &C::OnModifBorne<PROP_BORNEMAX, PROP_BORNEMIN, false>}});
        return s_cl;
    }
    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        // The position shown is computed from other properties, so it is filled once here and
        // again each time MODPOS runs.
        if (!m_bModeGabaritChamp) OnModifPosition();
    }

    CTReference<CSaisieImageFDCOptionBase> pOptionsImage()
    {
        constexpr unsigned GENRE_SEPARATEUR = 29;
        CTReference<CSaisieImageFDCOptionBase> pclOptions = CFOngletBase::pCreeSaisieImage();
        pclOptions->RemplaceParValeurUnique(GENRE_SEPARATEUR);
        pclOptions->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, &CFOngletSplitter::OnOptionsImage);
        return pclOptions;
    }
    void OnOptionsImage(IFDCSaisieImage*)
    {
        constexpr DWORD PARTIES_IMAGE = 25;
        if (bEditeOptionsImage(TEXTE_DESCRIPTIONIMAGE, PROP_ATTOPTIONIMAGE, PARTIES_IMAGE)) MajProprietesApercu();
    }
    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {PROP_IMAGE, PROP_ATTOPTIONIMAGE};
        return s_tab;
    }

    // Where the separator stands in the direction in which it moves.
    int nGetPosition() { return nGetPropriete(nGetPropriete(PROP_VERTICAL) ? PROP_XINITIAL : PROP_YINITIAL); }
    void OnModifPosition()
    {
        // The field is optional in the window; without it there is nothing to write.
        if (bChampExiste(u"POSITIONACTUELLE")) EcritValeurChampEntier(u"POSITIONACTUELLE", nGetPosition());
    }
    // A bound stays on its side of the position, then of the other bound; -1 is none.
    template <int nId, int nIdAutre, bool bMinimum>
    void OnModifBorne()
    {
        constexpr int SANS_BORNE = -1;
        // A minimum is lowered to the limit when it lies above it, and a maximum is raised to the
        // limit when it lies below it.
        const auto nBorne = [](int n, int nLimite) { return bMinimum ? std::min(n, nLimite) : std::max(n, nLimite); };
        int n = nGetPropriete(nId);
        // Has to come before the limits are applied: for a maximum with the position at 100,
        // max(-1, 100) would turn no bound into a bound of 100.
        if (n == SANS_BORNE) return;
        // A minimum of 150, with the position at 100 and a maximum of 90, becomes 100 here and 90
        // on the next line. An absent maximum is skipped there, since -1 as a limit would turn any
        // minimum into none.
        n = nBorne(n, nGetPosition());
        if (const int nAutre = nGetPropriete(nIdAutre); nAutre != SANS_BORNE) n = nBorne(n, nAutre);
        SetProprieteEntier(nId, n);
    }

    const CPtrObjetChampHote m_pclImage;
};

// ---- Conference -----------------------------------------------------------------------------------------------------

class CFOngletStream final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletChamp::pGetTableActions(), {{u"FLUX", &CFOngletStream::OnFlux}});
        return s_cl;
    }

    // The streams are the window's: its command edits them, once this description has closed.
    void OnFlux()
    {
        constexpr UINT COMMANDE_FLUX = 33935;
        // Input that cannot be collected counts as DIALOGUE_RESTE and keeps the description open.
        // The question is asked only for DIALOGUE_VALIDE; other states go straight on to closing.
        const int nEtat = bRecupereSaisie() ? nVerifieApplication() : DIALOGUE_RESTE;
        if (nEtat == DIALOGUE_RESTE) return;
        if (nEtat == DIALOGUE_VALIDE) {
            const int nReponse = nMessageHote(pHandleFenetre(), TEXTE_APPLIQUERAVANT, MB_YESNOCANCEL | MB_ICONQUESTION);
            // Cancel stops here, and so does Yes when applying fails. No goes on without applying.
            if (nReponse == IDCANCEL || (nReponse == IDYES && !nApplique())) return;
        }
        // The view is fetched before Annule closes the description, so that no member of this tab
        // has to be read afterwards.
        CVueFenetre* pclVue = m_pclDocument ? m_pclDocument->pGetVueFenetre() : nullptr;
        Annule();
        // Posted rather than sent, so the command waits in the message queue instead of running
        // inside this handler.
        if (pclVue) pclVue->PostMessage(WM_COMMAND, COMMANDE_FLUX);
    }
};

const CClasseOnglet<CFOngletRepetition> s_clSpin{TYPE_SPIN};
const CClasseOnglet<CFOngletSplitter> s_clSplitter{TYPE_SPLITTER};
const CClasseOnglet<CFOngletStream> s_clStream{TYPE_CONFERENCE};

} // namespace
