// The description of an image: how its picture is shown, cut into nine, clicked, and moved by fingers.

#include "base/drawing/image_options_record.h"
#include "base/drawing/nine_image_record.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/animation/control_animation_dialog.h"
#include "dialogs/frames/nine_image_dialog.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/looks/control_pictures.h"
#include "platform/live/interface/property_ids.h"

namespace {

// Messages handed over with the condition, to explain why a control is disabled.
constexpr UINT IDS_MODE9IMAGES = 21515, IDS_MODEINCOMPATIBLE = 21516;
// Values of the display mode, to be compared only after masking with AFFIMAGE_MODE, since
// dwAffichage can hold other bits.
constexpr DWORD AFFICHAGE_ETIRE = 3, AFFICHAGE_REPETE = 4, AFFICHAGE_HOMOTHETIQUE_CENTRE = 6;
constexpr int ZOOM_AUX_DOIGTS = 2;

// Describes an image. PROP_ATTOPTIONIMAGE holds one record for all display options, and on mobile
// platforms two lists edit its mode: the ordinary one and the one for zooming with fingers.
// Changes from either go through m_clOptions and OnOptionImage, so the record is written in one
// place.
class CFOngletImage final : public CFOngletChamp
{
public:
    explicit CFOngletImage(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclImage(
              pCreeObjetChampHote(pszGetNomChampPropriete(PROP_VALEURINITIALE), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletImage;
        static const CActions s_cl(CFOngletChamp::pGetTableActions(), {{u"OPTIONIMG", &C::OnOptionImage},
                                                                       {u"ANIM", &C::OnAnimation},
                                                                       {u"DECOR9", &C::OnDecor9Images},
                                                                       {u"OnZoneClicage", &C::OnZoneClicage},
                                                                       {u"OnAttScrollZoomDoigt", &C::OnZoomAuxDoigts},
                                                                       {u"OPTIONIMGZOOM", &C::OnOptionImageZoom}});
        return s_cl;
    }

    void InitialiseOngletSpecifique() override
    {
        CFOngletChamp::InitialiseOngletSpecifique();
        CSaisieImageFDCOptionBase* pcl = pGetOptionsSaisieImage(m_pclImage);
        if (!pcl) return;
        pcl->FixeProprietes9Images(PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES);
        // Added to the extensions already there, not put in their place.
        pcl->m_tabExtensions.emplace_back(u"svg");
    }

    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        if (bAvecChampPropriete(PROP_ATTOPTIONIMAGE)) {
            // The lists must be filled before AfficheOptions, which can only select modes that are
            // present.
            m_clOptions.Remplit(pGetFiltreFonc(), pGetObjetFenetre());
            AfficheOptions(m_clOptions);
            if (bAvecZoom()) RemplitZoom();
        }
        if (!m_bModeGabaritChamp) {
            AjouteMajUI<&CFOngletImage::MajEtatAscenseurAuto>(pszGetNomChampPropriete(PROP_ATTASCZOOMAUTO));
            // These three make sense only on an image that can be clicked, so they share one
            // procedure.
            for (const int nId : {PROP_ATTPRIORITAIRESOURIS, PROP_ATTMENUFAAMANIPIMAGE, PROP_ATTPCODEMULTITOUCHE})
                AjouteMajUI<&CFOngletImage::MajEtatClic>(pszGetNomChampPropriete(nId));
            // The two lists of modes take turns: the zoom list is enabled while fingers zoom, the
            // ordinary one while they do not.
            if (m_bVarianteMobile) {
                for (const CXYString& sChamp :
                     {CXYString(pszGetNomChampPropriete(PROP_ATTZOOMMAXDOIGT)),
                      CXYString(pszGetNomChampPropriete(PROP_ATTZOOMDOUBLETAP)), m_clZoom.sGetChamp(OPTIMAGE_MODE)})
                    AjouteMajUI<&CFOngletImage::MajEtatAvecDoigts>(sChamp);
                AjouteMajUI<&CFOngletImage::MajEtatSansDoigts>(m_clOptions.sGetChamp(OPTIMAGE_MODE));
            }
        }
        AfficheTypeAnimation(sGetLibelleAnimation(*this, false));
        AjouteMajUI<&CFOngletImage::MajEtatSymetrie>(m_clOptions.sGetChamp(OPTIMAGE_SYMETRIE));
        // Comes last, so that every procedure attached above takes part in this first update.
        MetAJourUIChamp();
    }

    bool ApresApplication(bool bApplique) override
    {
        const bool bSucces = CFOngletChamp::ApresApplication(bApplique);
        // Selects the options again from the stored record, whatever the base answered; that
        // answer is returned unchanged.
        if (bApplique && bAvecChampPropriete(PROP_ATTOPTIONIMAGE)) AfficheOptions(m_clOptions);
        return bSucces;
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {PROP_VALEURINITIALE, PROP_ATTOPTIONIMAGE, PROP_ATTMODE9IMAGES,
                                        PROP_ATTOPTION9IMAGES};
        return s_tab;
    }

    // ---- Display ----------------------------------------------------------------------------------------------------

    stOPTIONAFFIMAGE stGetOptions()
    {
        CAny clValeur;
        bGetValeurPropriete(PROP_ATTOPTIONIMAGE, clValeur);
        return stOptionAffImageDepuisAny(clValeur);
    }

    void AfficheOptions(const COptionAffImage& clOptions)
    {
        clOptions.Selectionne(stGetOptions());
        clOptions.MajEtatChamps();
    }

    void OnOptionImage()
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        if (!bAvecChampPropriete(PROP_ATTOPTIONIMAGE)) return;
        // Starts from the stored record, so that whatever Lit does not set keeps its value.
        stOPTIONAFFIMAGE st = stGetOptions();
        m_clOptions.Lit(st);
        CAny clValeur;
        // The record is stored as raw bytes of the whole structure, the form stGetOptions reads
        // back.
        clValeur.FixeBuffer(&st, sizeof st);
        SetPropriete(PROP_ATTOPTIONIMAGE, clValeur);
        m_clOptions.MajEtatChamps();
        MajProprietesApercu();
    }

    // ---- Fingers, on mobile platforms -------------------------------------------------------------------------------

    bool bAvecZoom() { return m_bVarianteMobile && bChampExiste(m_clZoom.sGetChamp(OPTIMAGE_MODE)); }
    bool bZoomAuxDoigts() { return nGetPropriete(PROP_ATTSCROLLZOOMDOIGT) == ZOOM_AUX_DOIGTS; }

    void RemplitZoom()
    {
        constexpr DWORD MODES[] = {2, 6, 8};
        for (const DWORD dwMode : MODES) m_clZoom.AjouteModesAffichage(dwMode, pGetFiltreFonc(), pGetObjetFenetre());
        // Without finger zoom there is no stored zoom mode to show, so mode 6, one of the three
        // just added, is preselected.
        if (!bZoomAuxDoigts()) return m_clZoom.SelectionneAffichage(AFFICHAGE_HOMOTHETIQUE_CENTRE);
        // The stored mode may be none of the three, such as 3, so it is added before
        // AfficheOptions looks for it.
        m_clZoom.AjouteModesAffichage(stGetOptions().dwAffichage & AFFIMAGE_MODE, pGetFiltreFonc(), pGetObjetFenetre());
        AfficheOptions(m_clZoom);
    }

    void OnOptionImageZoom()
    {
        // The zoom mode is first copied to the ordinary list, because OnOptionImage builds the
        // record from that list alone.
        m_clOptions.SelectionneAffichage(m_clZoom.nGetAffichage());
        OnOptionImage();
    }

    // Zooming has a display mode of its own; the former one comes back with its end.
    void OnZoomAuxDoigts()
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        if (bZoomAuxDoigts() && bAvecZoom()) {
            // Must precede OnOptionImageZoom, which overwrites this selection. With mode 3
            // selected and zoom mode 6, 3 is remembered and 6 stored; when zooming ends, 3 is
            // stored again.
            m_dwAffichageAvant = m_clOptions.nGetAffichage();
            OnOptionImageZoom();
        } else if (!bZoomAuxDoigts() && m_dwAffichageAvant) {
            // The exchange clears the memory, so ending twice restores only once. If the tab
            // opened with zooming already on, the value is 0 and nothing is restored.
            m_clOptions.SelectionneAffichage(std::exchange(m_dwAffichageAvant, 0));
            OnOptionImage();
        }
    }

    // ---- Nine images ------------------------------------------------------------------------------------------------

    void OnDecor9Images()
    {
        CAny clDecor;
        bGetValeurPropriete(PROP_ATTOPTION9IMAGES, clDecor);
        CFDecor9Image clDialogue(sCheminImage(*m_pclElement, sGetPropriete(PROP_VALEURINITIALE)),
                                 m_pclElement->GetRectLocal(), stLitEnregistrement<stDECOR9IMAGE>(clDecor),
                                 {.nModeAffichage = m_clOptions.nGetTransparence()}, pHandleFenetre(),
                                 pGetFiltreFonc());
        // Any other way out leaves both properties and the preview untouched.
        if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
        const CFOngletAutoAllUpdateUI clMaj(*this);
        clDecor.FixeBuffer(&clDialogue.stGetDecor(), sizeof(stDECOR9IMAGE));
        SetPropriete(PROP_ATTOPTION9IMAGES, clDecor);
        // Accepting a cut also turns the nine-image mode on, which in turn disables automatic
        // scrolling and symmetry through their update procedures.
        SetProprieteEntier(PROP_ATTMODE9IMAGES, 1);
        MajProprietesApercu();
    }

    // The click options depend on PROP_ATTCLICABLE, so their states are worked out again here.
    void OnZoneClicage() { MetAJourUIChamp(); }

    void OnAnimation()
    {
        if (bEditeAnimation(*this, false)) AfficheTypeAnimation(sGetLibelleAnimation(*this, false));
    }

    // ---- Update procedures ------------------------------------------------------------------------------------------

    bool bMode9Images() { return nGetProprieteConvertie(PROP_ATTMODE9IMAGES) != 0; }

    void MajEtatAscenseurAuto(CKXDialUICmd& cl)
    {
        const DWORD dwMode = stGetOptions().dwAffichage & AFFIMAGE_MODE;
        // The nine-image mode is tested first, so its message wins when the display mode is
        // unsuitable too. Otherwise modes 3 and 4 disable the control and, for example, 6 enables
        // it.
        if (bMode9Images())
            DefinitEtatActivation(cl, false, IDS_MODE9IMAGES);
        else
            DefinitEtatActivation(cl, dwMode != AFFICHAGE_ETIRE && dwMode != AFFICHAGE_REPETE, IDS_MODEINCOMPATIBLE);
    }
    void MajEtatClic(CKXDialUICmd& cl) { DefinitEtatActivation(cl, nGetProprieteConvertie(PROP_ATTCLICABLE)); }
    void MajEtatAvecDoigts(CKXDialUICmd& cl) { DefinitEtatActivation(cl, bZoomAuxDoigts()); }
    void MajEtatSansDoigts(CKXDialUICmd& cl) { DefinitEtatActivation(cl, !bZoomAuxDoigts()); }
    void MajEtatSymetrie(CKXDialUICmd& cl) { DefinitEtatActivation(cl, !bMode9Images(), IDS_MODE9IMAGES); }

    const CPtrObjetChampHote m_pclImage;
    COptionAffImage m_clOptions{OPTIMAGE_TOUT};
    // Covers the mode alone; the suffix sets its controls apart from those of m_clOptions.
    COptionAffImage m_clZoom{OPTIMAGE_MODE, u"_ZOOM"};
    // The mode to bring back when finger zoom ends; 0 means that none is remembered.
    DWORD m_dwAffichageAvant = 0;
};

const CClasseOnglet<CFOngletImage> s_clClasse{TYPE_IMAGE};

} // namespace
