// The description of a bar code: its options follow its kind, and a value that the kind can't hold is told at once.

#include "description/framework/control_tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/properties/property_ids.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/settings.h"

#include <algorithm>

namespace {

constexpr int BITS_OPTIONS[] = {1 << 29, 1 << 30, 1 << 21, 1 << 28}; // by row of their control
constexpr int NB_OPTIONS = std::size(BITS_OPTIONS);
constexpr int GENRE_QRCODE = 23;

struct stOPTION
{
    int nDefaut; // -1: it stays as it is
    bool bGrisee;
};
constexpr stOPTION LIBRE{-1, false}, COCHEE{1, false}, FIGEE{-1, true}, ABSENTE{0, true};

struct stGENRE
{
    int nGenre;
    stOPTION tabOptions[NB_OPTIONS];
    const char16_t* pszExemple;
};
constexpr stGENRE GENRES[] = {
    {1, {ABSENTE, ABSENTE, LIBRE, COCHEE}, u"01234567890"}, {2, {ABSENTE, ABSENTE, LIBRE, COCHEE}, u"01234500005"},
    {20, {ABSENTE, ABSENTE, FIGEE, LIBRE}, u"0123456789"},  {3, {ABSENTE, ABSENTE, LIBRE, COCHEE}, u"012345678901"},
    {4, {ABSENTE, ABSENTE, LIBRE, COCHEE}, u"0123456"},     {5, {ABSENTE, ABSENTE, FIGEE, LIBRE}, u"0123456789"},
    {6, {LIBRE, LIBRE, ABSENTE, LIBRE}, u"01234"},          {10, {LIBRE, LIBRE, ABSENTE, LIBRE}, u"0123456789"},
    {14, {ABSENTE, ABSENTE, ABSENTE, LIBRE}, u"01234"},     {15, {LIBRE, ABSENTE, ABSENTE, LIBRE}, u"1234567890"},
    {17, {LIBRE, ABSENTE, ABSENTE, LIBRE}, u"A0123456-A"},  {19, {ABSENTE, ABSENTE, ABSENTE, LIBRE}, u"12345678"},
    {21, {ABSENTE, ABSENTE, FIGEE, FIGEE}, u"0123456789"},  {22, {ABSENTE, ABSENTE, FIGEE, FIGEE}, u"0123456789"},
    {23, {ABSENTE, ABSENTE, FIGEE, FIGEE}, u"0123456789"},  {24, {ABSENTE, ABSENTE, FIGEE, FIGEE}, u"0123456789"},
    {25, {ABSENTE, ABSENTE, FIGEE, FIGEE}, u"0123456789"}};
constexpr stGENRE GENRE_INCONNU{0, {LIBRE, LIBRE, LIBRE, LIBRE}, u""};

class CFOngletCodeBarre final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    ACTIONS_HERITEES(CFOngletChamp)
    tACTIONS pGetTableActions() override
    {
        static const stACTIONDIALOGUE s_tab[] = {{u"TYPECB", &CFOngletCodeBarre::OnTypeCodeBarre},
                                                 {u"VALEURINITIALE", &CFOngletCodeBarre::OnValeurInitiale}};
        return s_tab;
    }

    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        MarqueOptionsIndisponibles();
        MajOptionsCodeBarre(false);
        OnValeurInitiale();
    }

    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        m_pclCopieTravail->FixeValeurApercu(bReel ? m_pclCopieTravail->LitPropValeur(PROP_VALEURINITIALE)
                                                  : CAny(u"01234500005"));
    }

    const stGENRE& stGetGenre()
    {
        const auto* pst = std::ranges::find(GENRES, nGetPropriete(PROP_ATTTYPECODEBARRE), &stGENRE::nGenre);
        return pst == std::end(GENRES) ? GENRE_INCONNU : *pst;
    }

    void MarqueOptionsIndisponibles()
    {
        constexpr int FONC_OPTIONCODEBARRE = 16;
        for (int i = 0; pGetFiltreFonc() && i < NB_OPTIONS; ++i)
            nColoreLigneFiltre(stFiltreValeurFoncPourElement(*pGetFiltreFonc(), FONC_OPTIONCODEBARRE,
                                                             CAny(BITS_OPTIONS[i]), nullptr, m_pclElement),
                               pszGetNomChampPropriete(PROP_ATTOPTIONCODEBARRE), i + 1);
    }

    void MajOptionsCodeBarre(bool bDefauts)
    {
        const char16_t* pszOptions = pszGetNomChampPropriete(PROP_ATTOPTIONCODEBARRE);
        const stGENRE& stGenre = stGetGenre();
        for (int nLigne = 1; nLigne <= NB_OPTIONS; ++nLigne) {
            const stOPTION& st = stGenre.tabOptions[nLigne - 1];
            if (bDefauts && st.nDefaut >= 0) EcritValeurChampIndEntier(pszOptions, nLigne, st.nDefaut);
            if (st.bGrisee)
                DesactiveChampInd(pszOptions, nLigne);
            else
                ActiveChampInd(pszOptions, nLigne);
        }
        AfficheMasqueChamp(u"GR_QRCODE", stGenre.nGenre == GENRE_QRCODE);
    }

    void OnTypeCodeBarre()
    {
        MajOptionsCodeBarre(true);
        SetProprieteTexte(PROP_VALEURINITIALE, stGetGenre().pszExemple);
        SetProprieteEntier(PROP_ATTSOUSTYPEENCODAGECODEBARRE, 0);
    }

    void OnValeurInitiale()
    {
        for (const int nId : {PROP_VALEURINITIALE, PROP_ATTTYPECODEBARRE, PROP_ATTSOUSTYPEENCODAGECODEBARRE})
            EcritProprieteTousAgencements(nId);
        EcritValeurChamp(u"LIBERREUR", m_pclChampRuntime->sReglage(REGLAGE_ERREURCODEBARRE));
    }
};

const CClasseOnglet<CFOngletCodeBarre> s_clClasse{TYPE_CODEBARRE};

} // namespace
