/*
 * Edits the off and on pictures of a toggle as a pair: index 0 is off and 1 is on, in the control
 * names, the wanted flags, the pictures and the margins alike. Filling the dialog reads the
 * caller's record. The nine-part dialog and the catalogue then change the working copy
 * m_tabDecors, and Valide writes pictures and margins back into the record. That record and the
 * tab are held by reference, so both must outlive the dialog.
 */
#include "styles/dialogs/toggle_images_dialog.h"

#include "description/framework/tab_interfaces.h"
#include "dialogs/frames/nine_image_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/looks/control_pictures.h"

#include <bit>

namespace {

// The choice fields hold 1 for a picture and 2 for none. NB_ETATS must agree between the picture
// input and the nine-part dialog, which takes it as its number of columns.
constexpr int AVEC_IMAGE = 1, SANS_IMAGE = 2, NB_ETATS = 5;
// Off must stay first: the loops index this table with 0 and 1, and the templates index it with
// bActive, where false is 0.
constexpr struct
{
    const char16_t *pszSection, *pszChoix, *pszGroupe, *pszImage, *pszLibelle, *pszLibelleCurseur;
} s_tabCotes[] = {{u"TIR_IMAGEOFF", u"SEL_IMAGEOFF", u"GR_IMAGEOFF", u"SAI_IMAGEOFF", u"LIB_OFF", u"LIB_CURSEUR_OFF"},
                  {u"TIR_IMAGEON", u"SEL_IMAGEON", u"GR_IMAGEON", u"SAI_IMAGEON", u"LIB_ON", u"LIB_CURSEUR_ON"}};

} // namespace

// pCreeOptions runs while the members are still being built and reads m_stImages and m_clOnglet,
// so both must stay declared ahead of m_tabSaisies.
CFParamImageIAB::CFParamImageIAB(stIMAGESBASCULE& stImages, IFOngletBase& clOnglet, bool bDemandees)
    : CKXDialogPilot(u"ParamImageIAB", clOnglet.pHandleFenetre()),
      m_stImages(stImages),
      m_clOnglet(clOnglet),
      m_bDemandees(bDemandees),
      m_tabDecors(stImages.tabDecors),
      m_tabSaisies{pCreeObjetChampHote(s_tabCotes[0].pszImage, clGetChamps(), pCreeOptions(false)),
                   pCreeObjetChampHote(s_tabCotes[1].pszImage, clGetChamps(), pCreeOptions(true))}
{
}

CTReference<CSaisieImageFDCOptionBase> CFParamImageIAB::pCreeOptions(bool bActive)
{
    // Each state has its own picture, side by side in the file.
    constexpr unsigned IMAGES_CURSEUR = 12, IMAGES_CADRE = 9; // kinds of the catalogue
    const auto pclOptions = clCreeCompte<CSaisieImageFDCOptionBase>();
    pclOptions->m_sRepertoire = m_clOnglet.pCreeSaisieImage()->m_sRepertoire;
    pclOptions->FixeNbEtats(NB_ETATS);
    pclOptions->RemplaceParValeurUnique(m_stImages.bCurseur ? IMAGES_CURSEUR : IMAGES_CADRE);
    // The callback isn't told which side it serves, so the side is fixed by picking one of two
    // instantiations.
    pclOptions->AjouteRetourCatalogue(this, bActive ? &CFParamImageIAB::OnRetourCatalogue<true>
                                                    : &CFParamImageIAB::OnRetourCatalogue<false>);
    return pclOptions;
}

CFParamImageIAB::tACTIONS CFParamImageIAB::pGetTableActions()
{
    using C = CFParamImageIAB;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"OnDecore9Image_OFF", &C::OnDecore9Image<false>},
                                                                    {u"OnDecore9Image_ON", &C::OnDecore9Image<true>},
                                                                    {u"OnChangeSel_OFF", &C::OnChangeSel},
                                                                    {u"OnChangeSel_ON", &C::OnChangeSel}});
    return s_cl;
}

void CFParamImageIAB::nInitDialogue()
{
    for (int i = 0; i < 2; ++i) {
        const auto& st = s_tabCotes[i];
        EcritPropChamp(st.pszSection, PROP_TIROIROUVERT, m_stImages.tabVoulues[i]); // unfolded
        EcritValeurChamp(st.pszImage, m_stImages.tabImages[i]);
        // With bDemandees an empty picture still starts at choice 1; without it the same empty
        // picture starts at 2.
        const bool bImage = m_bDemandees || !m_stImages.tabImages[i].bEstVide();
        EcritValeurChampEntier(st.pszChoix, bImage ? AVEC_IMAGE : SANS_IMAGE);
        if (m_stImages.bCurseur) EcritValeurChamp(st.pszLibelle, sLitValeurChamp(st.pszLibelleCurseur));
        m_stImages.tabVoulues[i] ? ActiveInactiveChamp(st.pszChoix, m_clOnglet.bModifiable())
                                 : DesactiveChamp(st.pszChoix);
    }
    // Comes after the loop because it reads back the choices just written there.
    OnChangeSel();
    CKXDialogPilot::nInitDialogue();
}

void CFParamImageIAB::OnChangeSel()
{
    for (int i = 0; i < 2; ++i)
        if (const auto& st = s_tabCotes[i]; m_stImages.tabVoulues[i] && nLitValeurChamp(st.pszChoix) == AVEC_IMAGE)
            ActiveInactiveChamp(st.pszGroupe, m_clOnglet.bModifiable());
        else
            DesactiveChamp(st.pszGroupe);
}

template <bool bActive>
void CFParamImageIAB::OnDecore9Image()
{
    const CEBase& clElement = *m_clOnglet.pGetElement();
    // The picture is the one now in the field, which may differ from the one in the record.
    CFDecor9Image clDecor(sCheminImage(clElement, sLitValeurChamp(s_tabCotes[bActive].pszImage)),
                          clElement.GetRectLocal(), m_tabDecors[bActive], {.nColonnes = NB_ETATS}, pHandleFenetre(),
                          m_clOnglet.pGetFiltreFonc());
    if (clDecor.nOuvreModal() == DIALOGUE_VALIDE) m_tabDecors[bActive] = clDecor.stGetDecor();
}

// An image of the catalogue brings its margins.
template <bool bActive>
void CFParamImageIAB::OnRetourCatalogue(ISaisieImageFDCRetourCatalogue* pstRetour)
{
    // bit_cast compiles only while both types have the same size. A null description leaves the
    // margins as they are.
    if (pstRetour->tabDescription) m_tabDecors[bActive] = std::bit_cast<stDECOR9IMAGE>(*pstRetour->tabDescription);
}

// Without its image a position keeps the margins, should it get one again.
void CFParamImageIAB::Valide()
{
    for (int i = 0; i < 2; ++i) {
        // A position that wasn't wanted keeps its picture and margins, whatever its disabled
        // fields hold.
        if (!m_stImages.tabVoulues[i]) continue;
        const bool bImage = nLitValeurChamp(s_tabCotes[i].pszChoix) == AVEC_IMAGE;
        m_stImages.tabImages[i] = bImage ? sLitValeurChamp(s_tabCotes[i].pszImage) : CXYString();
        if (bImage) m_stImages.tabDecors[i] = m_tabDecors[i];
    }
    CKXDialogPilot::Valide();
}
