// The description of a bar code: its options follow its kind, and a value that the kind can't hold is told at once.

#include "description/framework/control_tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/bar_code.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"

#include <iterator>

namespace {

// Keeps the options, sample value and error text of a bar code in step with its kind. Opening the
// tab marks the options that the filter restricts, then greys those that the kind fixes, without
// touching saved values. Changing the kind goes further: it writes the kind's defaults and its
// example value. The error text is read back from the live control once the current values have
// been written to it.
constexpr int NB_OPTIONS = std::size(OPTIONS_CODEBARRE);
constexpr int GENRE_QRCODE = 23;

class CFOngletCodeBarre final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"TYPECB", &CFOngletCodeBarre::OnTypeCodeBarre},
                                    {u"VALEURINITIALE", &CFOngletCodeBarre::OnValeurInitiale}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        MarqueOptionsIndisponibles();
        // False keeps the options as they were saved; only a change of kind writes defaults.
        MajOptionsCodeBarre(false);
        OnValeurInitiale();
    }

    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        // When the real caption isn't wanted, a fixed run of digits replaces the initial value in
        // the preview.
        m_pclCopieTravail->FixeValeurApercu(bReel ? m_pclCopieTravail->LitPropValeur(PROP_VALEURINITIALE)
                                                  : CAny(u"01234500005"));
    }

    const stGENRECODEBARRE& stGetGenre()
    {
        // Static, as a reference to it is returned. It covers a kind that the table doesn't know:
        // number 0 hides the QR code group, and the example is empty.
        static constexpr stGENRECODEBARRE INCONNU{0, {}, u""};
        const auto* pst = stGENRECODEBARRE::pstGet(nGetPropriete(PROP_ATTTYPECODEBARRE));
        return pst ? *pst : INCONNU;
    }

    void MarqueOptionsIndisponibles()
    {
        constexpr int FONC_OPTIONCODEBARRE = 16;
        // Without a filter the loop doesn't start. Options count from 0 and rows from 1, hence i +
        // 1 for the row.
        for (int i = 0; pGetFiltreFonc() && i < NB_OPTIONS; ++i)
            nColoreLigneFiltre(stFiltreValeurFoncPourElement(*pGetFiltreFonc(), FONC_OPTIONCODEBARRE,
                                                             CAny(OPTIONS_CODEBARRE[i]), nullptr, m_pclElement),
                               pszGetNomChampPropriete(PROP_ATTOPTIONCODEBARRE), i + 1);
    }

    void MajOptionsCodeBarre(bool bDefauts)
    {
        const char16_t* pszOptions = pszGetNomChampPropriete(PROP_ATTOPTIONCODEBARRE);
        const stGENRECODEBARRE& stGenre = stGetGenre();
        for (int nLigne = 1; nLigne <= NB_OPTIONS; ++nLigne) {
            const int nDefaut = stGenre.nGetDefaut(nLigne - 1);
            // A negative default means that the kind has none, and the row keeps its value. An
            // option that the kind fixes gets its default first, then is greyed so that it can't
            // be changed.
            if (bDefauts && nDefaut >= 0) EcritValeurChampIndEntier(pszOptions, nLigne, nDefaut);
            if (stGenre.bFigee(nLigne - 1))
                DesactiveChampInd(pszOptions, nLigne);
            else
                ActiveChampInd(pszOptions, nLigne);
        }
        AfficheMasqueChamp(u"GR_QRCODE", stGenre.nGenre == GENRE_QRCODE);
    }

    void OnTypeCodeBarre()
    {
        // A new kind replaces the typed value by its example and puts the encoding subtype back to
        // 0, as a value or subtype of the former kind may not fit.
        MajOptionsCodeBarre(true);
        SetProprieteTexte(PROP_VALEURINITIALE, stGetGenre().pszExemple);
        SetProprieteEntier(PROP_ATTSOUSTYPEENCODAGECODEBARRE, 0);
    }

    void OnValeurInitiale()
    {
        // All three values go to the layouts before the error is read. In the other order, the
        // text would tell about the previous value or kind.
        for (const int nId : {PROP_VALEURINITIALE, PROP_ATTTYPECODEBARRE, PROP_ATTSOUSTYPEENCODAGECODEBARRE})
            EcritProprieteTousAgencements(nId);
        EcritValeurChamp(u"LIBERREUR", m_pclChampRuntime->sReglage(REGLAGE_ERREURCODEBARRE));
    }
};

const CClasseOnglet<CFOngletCodeBarre> s_clClasse{TYPE_CODEBARRE};

} // namespace
