/*
 * Lets the user edit a gradient whose working state lives in the window's controls: the background
 * colours of four images, an angle, a count and two positions. nInitDialogue copies m_stDegrade
 * into them, OnSelCouleur changes one colour at a time, and Valide builds m_stDegrade anew from
 * them. Until Valide runs, stGetDegrade therefore doesn't show the user's changes.
 */
#include "dialogs/fields/gradient_editor.h"

#include "dialogs/fields/colour_choices.h"
#include "dialogs/runtime/named_control_access.h"

namespace {
// The two ends, then the two stops.
constexpr const char16_t* s_tabImages[] = {u"IMG_Image1", u"IMG_Image2", u"IMG_Image3", u"IMG_Image4"};
constexpr const char16_t *ANGLE = u"SAI_ANGLE", *POSITION1 = u"SAI_DistanceCoul1A2",
                         *POSITION2 = u"SAI_DistanceCoul1A3", *NOMBRE = u"gnModeXCouleurs";

COLORREF clLitImage(int nIndice)
{
    return static_cast<COLORREF>(nLitPropEntierChamp(s_tabImages[nIndice], PROP_COULEURFOND));
}
void EcritImage(int nIndice, COLORREF cl)
{
    EcritPropChamp(s_tabImages[nIndice], PROP_COULEURFOND, static_cast<int>(cl));
}
} // namespace

CFFondDegrade::CFFondDegrade(COptionCouleurEx* pclOption, const stVALEURDEGRADEE& stDegrade, HWND hParent)
    : CKXDialogPilot(u"FondDegrade", hParent), m_stDegrade(stDegrade), m_pclOption(pclOption)
{
}

template <int N>
void CFFondDegrade::OnSelCouleur()
{
    // The image may hold a colour that has to be resolved first, so the picker gets the resolved
    // one. If the choice is given up, the image keeps its unresolved value.
    COLORREF cl = nCouleurOuBlanc(nResoutCouleur(clLitImage(N)));
    if (!bChoisitCouleurHote(pHandleFenetre(), cl)) return;
    EcritImage(N, cl);
    nExecuteProcedure(u"OnChangeCouleurs");
}

CKXDialog::tACTIONS CFFondDegrade::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnSelCouleur1", &CFFondDegrade::OnSelCouleur<0>},
                                {u"OnSelCouleur2", &CFFondDegrade::OnSelCouleur<1>},
                                {u"OnSelCouleur3", &CFFondDegrade::OnSelCouleur<2>},
                                {u"OnSelCouleur4", &CFFondDegrade::OnSelCouleur<3>}});
    return s_cl;
}

void CFFondDegrade::nInitDialogue()
{
    if (m_pclOption) m_pclOption->RemplitDegradesPopup(m_stDegrade);
    if (const stVALEURDEGRADEE& st = m_stDegrade; st.bPresent) {
        EcritValeurChampEntier(u"POT_Potentiomètre1", st.nGenre);
        EcritValeurChampEntier(NOMBRE, st.nGenre);
        EcritImage(0, st.cl1);
        EcritImage(1, st.cl2);
        EcritValeurChampEntier(ANGLE, st.nAngle);
        // nGenre is the number of colours. With 3, the third image and the first position are
        // written, while the fourth image and the second position stay as the window has them.
        if (st.nGenre > 2) EcritValeurChampEntier(POSITION1, st.nPositionEtape1), EcritImage(2, st.clEtape1);
        if (st.nGenre > 3) EcritValeurChampEntier(POSITION2, st.nPositionEtape2), EcritImage(3, st.clEtape2);
    }
    // Also run when no gradient was given, so that the window's procedure sees the initial state
    // in both cases.
    nExecuteProcedure(u"OnChangeCouleurs");
    CKXDialogPilot::nInitDialogue();
}

void CFFondDegrade::Valide()
{
    // All four colours and both positions are read whatever the count is; stSansEtapesInutiles
    // gets the count along with them.
    m_stDegrade = {
        stSansEtapesInutiles({clLitImage(0), clLitImage(1), clLitImage(2), clLitImage(3), nLitValeurChamp(ANGLE),
                              nLitValeurChamp(NOMBRE), nLitValeurChamp(POSITION1), nLitValeurChamp(POSITION2)}),
        true};
    CKXDialogPilot::Valide();
}
