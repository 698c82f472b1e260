// The description of the chart of a window.

#include "description/framework/repeated_content.h"
#include "description/tabs/charts/chart_tab_base.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_element_base.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

// Places in the full list of style elements. Together the three lists take 0 to 14, each once, so
// a new part has to be added to exactly one of them.
constexpr int PARTIES_GRAPHE[] = {0, 1, 3, 5, 6, 7, 8, 9, 10, 13, 14}, PARTIES_TITRE[] = {2},
              PARTIES_LEGENDE[] = {4, 11, 12};
// Beside parts of the whole chart, by their place in its list.
constexpr std::pair<int, const char16_t*> REMARQUES[] = {{0, u"LIB_AUTRETITRE"}, {7, u"LIB_COULEURBORDURE"}};

// One class serves the whole chart, its title and its legend. The mode decides which style
// elements, panes and inputs an instance has.
class CFOngletGraphe final : public CFOngletGrapheCommun
{
public:
    // The initialiser tests `m_eMode`, not the argument, since the base has already turned
    // MODE_SELONZONE into a real mode. Only the whole chart has an image, so the pointer stays
    // empty for a title or a legend.
    explicit CFOngletGraphe(const stCREATIONONGLET& stCreation, eMODE eMode = MODE_SELONZONE)
        : CFOngletGrapheCommun(stCreation, eMode),
          m_pclImage(m_eMode == MODE_GRAPHE
                         ? pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pCreeSaisieImage())
                         : CPtrObjetChampHote())
    {
        // The full list is kept before it is narrowed, because a template needs it back in
        // `nInitDialogue`.
        m_tabToutesParties = m_tabStyleElements;
        const std::span<const int> tab = m_eMode == MODE_TITRE     ? std::span<const int>(PARTIES_TITRE)
                                         : m_eMode == MODE_LEGENDE ? PARTIES_LEGENDE
                                                                   : std::span<const int>(PARTIES_GRAPHE);
        m_tabStyleElements.clear();
        // A chart may have fewer parts than the lists name. With 12 elements, the legend gets 4
        // and 11 and goes without 12.
        for (const int n : tab)
            if (n < std::ssize(m_tabToutesParties)) m_tabStyleElements.push_back(m_tabToutesParties[n]);
    }

private:
    bool bModeSimplifie() override { return bPlateformeMobile() || m_bVarianteMobile; }
    int nGetProprieteInitiale() override { return PROP_TITRE; }

    void nInitDialogue() override
    {
        // A template styles the chart with its title and legend, so the full list returns before
        // the base sets up the dialog.
        if (m_bModeGabaritChamp) m_tabStyleElements = m_tabToutesParties;
        if (!m_bModeGabaritChamp && m_eMode == MODE_GRAPHE)
            AjouteMajUI<&CFOngletGraphe::MajEtatMemeInstance>(pszGetNomChampPropriete(PROP_ATTMEMEINSTANCEPARLIGNEZR));
        CFOngletGrapheCommun::nInitDialogue();
    }

    void MajEtatMemeInstance(CKXDialUICmd& clCommande)
    {
        MontreSiRepete(clCommande, *m_pclElement, bPlateformeMobile());
    }

    void MajZoomType(const stTYPEGRAPHEDESC& stType) override
    {
        if (bModeSimplifie()) return;
        // Both branches are made void because a conditional expression needs matching types.
        for (const int nId : {PROP_ATTZOOMX, PROP_ATTZOOMY})
            stType.bZoom ? ActiveChamp(pszGetNomChampPropriete(nId))
                         : void(DesactiveChamp(pszGetNomChampPropriete(nId)));
    }

    std::unique_ptr<CFOngletGrapheCommun> pCreeOngletPartie(eMODE eMode) override
    {
        // The caller owns the new tab. It works on the same element, and its explicit mode keeps
        // the zone that is current in the chart from deciding.
        return std::make_unique<CFOngletGraphe>(stCREATIONONGLET{m_pclDocument, *m_pclElement, pHandleFenetre()},
                                                eMode);
    }

    // The preview never shows range sliders.
    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletGrapheCommun::EcritLibelleApercu(bReel);
        if (!m_pclCopieTravail) return;
        // Only the working copy is changed, so the element keeps its setting. A property that is
        // already 0 isn't written again.
        for (const int nId : {PROP_ATTZOOMX, PROP_ATTZOOMY})
            if (m_pclCopieTravail->nLitProp(nId)) m_pclCopieTravail->bEcritProp(nId, CAny(0));
    }

    void InitialiseOngletSpecifique() override
    {
        constexpr unsigned GENRE_FONDGRAPHE = 6;
        CFOngletGrapheCommun::InitialiseOngletSpecifique();
        CSaisieImageFDCOptionBase* pcl = pGetOptionsSaisieImage(m_pclImage);
        // Outside MODE_GRAPHE there is no image input, so the options have to be tested before
        // they are set.
        if (!pcl) return;
        pcl->RemplaceParValeurUnique(GENRE_FONDGRAPHE);
        pcl->FixeProprietes9Images(PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES);
        pcl->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, &CFOngletGraphe::OnOptionsImage);
    }

    void OnOptionsImage(IFDCSaisieImage*)
    {
        // The preview is refreshed only if the options were really edited.
        if (bEditeOptionsImage(TEXTE_DESCRIPTIONIMAGE, PROP_ATTOPTIONIMAGE, OPTIMAGE_TOUT)) MajProprietesApercu();
    }

    void OnChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau, int nIndice) override
    {
        CFOngletGrapheCommun::OnChangeStyleElement(pclAncien, pclNouveau, nIndice);
        // The index counts within the narrowed list: place 7 is part 9, as 2 and 4 are missing
        // from it. The mode has to be tested too, since place 0 of a title is another part.
        for (const auto& [nPartie, psz] : REMARQUES)
            AfficheMasqueChampSiExiste(psz, nIndice == nPartie && m_eMode == MODE_GRAPHE && !m_bModeGabaritChamp);
    }

    // The title and the legend have two panes, the second one for their looks.
    void OnVoletChange(int nVolet, bool bAvecContenu) override
    {
        constexpr int VOLET_STYLE = 2;
        // Pane 2 has this meaning only for a title or a legend; for the whole chart the base
        // decides.
        if (m_eMode != MODE_GRAPHE && nVolet == VOLET_STYLE) return AfficheVoletStyle();
        CFOngletGrapheCommun::OnVoletChange(nVolet, bAvecContenu);
    }
    void OnVoletLien() override {} // the binding pane holds the series

    std::span<const int> pGetProprietesTousAgencements() override
    {
        // Static, as the span returned doesn't own the array.
        static constexpr int s_tab[] = {PROP_IMAGE,         PROP_ATTOPTIONIMAGE,  PROP_ATTTYPEGRAPHE,
                                        PROP_ATTPROFONDEUR, PROP_ATTSERIES,       PROP_ATTTITREPOSITION,
                                        PROP_ATTLEGENDE,    PROP_ATTQUADRILLAGEX, PROP_ATTQUADRILLAGEY};
        return s_tab;
    }

    std::vector<CTReference<CStyleElement>> m_tabToutesParties;
    const CPtrObjetChampHote m_pclImage;
};

// Ties the tab to the chart type; the class itself is hidden in this namespace.
const CClasseOnglet<CFOngletGraphe> s_clClasse{TYPE_GRAPHE};

} // namespace
