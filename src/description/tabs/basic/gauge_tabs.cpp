// The descriptions of gauges: one that shows a value, as a bar or on a dial, and one that only shows that something is
// going on.

#include "base/text/text_helpers.h"
#include "description/framework/control_tab_base.h"
#include "description/sections/style_section.h"
#include "description/tabs/basic/nine_images.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_element_base.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

// ---- With a value ---------------------------------------------------------------------------------------------------

constexpr const char16_t *GENRE = u"TYPEJAUGE", *LINEAIRE = u"GR_JAUGELINEAIRE";

// Each kind stands for two properties; targets are asked about the property that makes it.
constexpr struct
{
    UINT nIdLibelle;
    // nValeur is compared with a truth value in SelectionneGenre, so it has to be 0 or 1. An
    // nFiltre of -1 means RemplitGenres asks no question about the targets for that row.
    int nImage, nCirculaire, nPropriete, nValeur, nFiltre;
} GENRES[] = {{18146, 2, 0, PROP_VERTICAL, 0, -1},
              {18147, 3, 0, PROP_VERTICAL, 1, PROP_VERTICAL},
              {18148, 4, 1, PROP_ATTJAUGECIRCULAIRELCD, 0, PROP_TYPEJAUGE},
              {18177, 5, 1, PROP_ATTJAUGECIRCULAIRELCD, 1, PROP_ATTJAUGECIRCULAIRELCD}};
constexpr int IMAGES_GENRES = 124;

// These have static storage, which lets OnDecor9 take them by reference as template arguments; a
// local constant could not serve there.
constexpr stPROPS9IMAGES IMAGE_ACTIVE{PROP_IMAGE, PROP_ATTOPTIONIMAGE, PROP_ATTMODE9IMAGES_IMAGE,
                                      PROP_ATTOPTION9IMAGES_IMAGE},
    IMAGE_FOND{PROP_IMAGEFOND, PROP_ATTOPTIONIMAGEFOND, PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES};

// Traits of the graduations of a dial, and which others a trait goes with: one of the first, and not the last.
constexpr DWORD PRINCIPALES = 0x1, SECONDAIRES = 0x2, FINES = 0x20, AVEC_TEXTE = 0x10000;
constexpr const char16_t* OUVREUR = u"MonChampPopup";
constexpr struct
{
    const char16_t* pszCoche;
    // dwTrait is the bit kept in the mask, and no two rows share one. A dwAvec of 0 marks a box
    // that depends on no other, and a dwSans of 0 forbids nothing.
    DWORD dwTrait, dwAvec, dwSans;
} TRAITS[] = {{u"nSTYGJ_GraduationPrincipal", PRINCIPALES, 0, 0},
              {u"nSTYGJ_GraduationSecondaire", SECONDAIRES, 0, 0},
              {u"nSTYGJ_Principal_Large", 0x4, PRINCIPALES, FINES},
              {u"nSTYGJ_Principal_Haut", 0x8, PRINCIPALES, 0},
              {u"nSTYGJ_Encadre", 0x10, PRINCIPALES | SECONDAIRES, 0},
              {u"nSTYGJ_Fin", FINES, PRINCIPALES, 0},
              {u"nSTYGJ_Court", 0x40, PRINCIPALES | AVEC_TEXTE, 0},
              {u"nSTYGJ_AvecTexte", AVEC_TEXTE, 0, 0},
              {u"nSTYGJ_TexteExterne", 0x20000, 0, 0},
              {u"nSTYGJ_TexteAvecAngle", 0x40000, AVEC_TEXTE, 0}};

// Describes a gauge with a value. The kind chosen in the list is written as two properties, from
// which the row is found again. The preview copy may show another kind than the gauge has while a
// part of the other kind is being styled, so code about the preview reads m_pclCopieTravail and
// code about the gauge reads the properties.
class CFOngletJauge final : public CFOngletChamp
{
public:
    explicit CFOngletJauge(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclImage(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pCreeSaisieImage())),
          m_pclFond(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGEFOND), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletJauge;
        // Built once, at the first call, and shared by all tabs of this class: the entries are
        // member pointers and hold no instance. The names must match those the controls call, and
        // the base table is passed in so that its actions stay available.
        static const CActions s_cl(CFOngletChamp::pGetTableActions(), {{u"OnTypeJauge", &C::OnTypeJauge},
                                                                       {u"DECOR9", &C::OnDecor9<IMAGE_ACTIVE>},
                                                                       {u"DECOR9FOND", &C::OnDecor9<IMAGE_FOND>},
                                                                       {u"OnValue2IHM", &C::OnOuvreGraduations},
                                                                       {u"OnChangePSGrad", &C::OnChangeGraduations}});
        return s_cl;
    }

    void InitialiseOngletSpecifique() override
    {
        CFOngletChamp::InitialiseOngletSpecifique();
        PrepareImage(m_pclImage, IMAGE_ACTIVE, &CFOngletJauge::OnOptionsImage);
        PrepareImage(m_pclFond, IMAGE_FOND, &CFOngletJauge::OnOptionsFond);
    }

    // Gives both image inputs the same set-up. They differ only in their properties and in the
    // handler of the options button, which is why these come in as parameters.
    void PrepareImage(const CPtrObjetChampHote& pclSaisie, const stPROPS9IMAGES& st,
                      void (CFOngletJauge::*pfnOptions)(IFDCSaisieImage*))
    {
        constexpr unsigned GENRE_IMAGEJAUGE = 21;
        CSaisieImageFDCOptionBase* pcl = pGetOptionsSaisieImage(pclSaisie);
        // Without an options object the input stays as it was created, and the other input is
        // still prepared.
        if (!pcl) return;
        pcl->RemplaceParValeurUnique(GENRE_IMAGEJAUGE);
        pcl->FixeProprietes9Images(st.nMode, st.nDecor);
        pcl->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, pfnOptions);
    }

    void nInitDialogue() override
    {
        // The base goes first; the list and the linear group are then set from the properties.
        CFOngletChamp::nInitDialogue();
        RemplitGenres();
        MajGroupeLineaire();
    }

    bool ApresApplication(bool bApplique) override
    {
        // A refusal by the base is passed on before anything is redrawn. When nothing was applied
        // the answer is true, and the list keeps its selection.
        if (!CFOngletChamp::ApresApplication(bApplique)) return false;
        if (!bApplique) return true;
        SelectionneGenre();
        MajGroupeLineaire();
        return true;
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        // Static, because the returned span only points at the array and must stay valid after the
        // call.
        static constexpr int s_tab[] = {PROP_TYPEJAUGE,     PROP_VERTICAL,           PROP_ATTJAUGECIRCULAIRELCD,
                                        PROP_IMAGE,         PROP_ATTOPTIONIMAGE,     PROP_ATTOPTION9IMAGES_IMAGE,
                                        PROP_IMAGEFOND,     PROP_ATTOPTIONIMAGEFOND, PROP_ATTOPTION9IMAGES,
                                        PROP_ATTSYMETRIQUE, PROP_ATTJAUGEPOURCENTAGE};
        return s_tab;
    }

    // Whether the percentage is shown is chosen on the pane Style, too.
    void RafraichitApercu() override
    {
        CFOngletChamp::RafraichitApercu();
        constexpr int ID = PROP_ATTJAUGEPOURCENTAGE;
        // The field is refreshed only when the preview copy and the pane disagree, and never in
        // template mode or before there is a copy.
        if (!m_bModeGabaritChamp && m_pclCopieTravail && m_pclCopieTravail->nLitProp(ID) != nGetPropriete(ID))
            ActualiseChampPropriete(ID);
    }

    // A sample value shows the colours of a bar, and where the needle of a dial ends.
    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        if (!m_pclCopieTravail) return;
        // The type comes from the copy and not from the pane, since bMontreGenreDe may have
        // switched it: once a linear gauge is shown as a dial for one of its parts, the copy reads
        // 1 and the sample is 100 instead of 30.
        const char16_t* pszExemple = m_pclCopieTravail->nLitProp(PROP_TYPEJAUGE) ? u"100" : u"30";
        m_pclCopieTravail->FixeValeurApercu(bReel ? m_pclElement->LitPropValeur(PROP_VALEUR) : CAny(pszExemple));
    }

    // ---- Kind -------------------------------------------------------------------------------------------------------

    void RemplitGenres()
    {
        // Emptying first lets the list be filled again without doubling its rows. Rows count from
        // 1 in the order of GENRES, which OnTypeJauge relies on to find the entry again.
        nListeVide(GENRE);
        for (int nLigne = 1; const auto& st : GENRES) {
            AjouteElementListeResImage(GENRE, st.nIdLibelle, IMAGES_GENRES, st.nImage);
            // A row is coloured only if there is a filter and the entry names a property to ask
            // about; the first row, with -1, is never coloured.
            if (pGetFiltreFonc() && st.nFiltre >= 0)
                nColoreChampFiltre(stFiltrePropChamp(*pGetFiltreFonc(), st.nFiltre, TYPE_JAUGE, pGetObjetFenetre()),
                                   GENRE, nLigne, true);
            ++nLigne;
        }
        SelectionneGenre();
    }

    // Finds the row whose two values both match. With a type of 1 and a nonzero
    // PROP_ATTJAUGECIRCULAIRELCD only the fourth row fits; PROP_VERTICAL does not count then, as
    // the rows that use it want a linear gauge. The four rows cover the four combinations, so no
    // two can match at once.
    void SelectionneGenre()
    {
        const int nCirculaire = nGetPropriete(PROP_TYPEJAUGE) == 1;
        for (int nLigne = 1; const auto& st : GENRES) {
            if (st.nCirculaire == nCirculaire && st.nValeur == (nGetPropriete(st.nPropriete) != 0))
                nListeSelectionne(GENRE, nLigne);
            ++nLigne;
        }
    }

    void OnTypeJauge()
    {
        const int nLigne = nListeSelectionN(GENRE, 1);
        // Without this test a row outside 1 to 4 would index beyond GENRES.
        if (nLigne < 1 || nLigne > std::ssize(GENRES)) return;
        SetProprieteEntier(PROP_TYPEJAUGE, GENRES[nLigne - 1].nCirculaire);
        // Only the property belonging to the chosen row is written. Row 3 sets the type to 1 and
        // PROP_ATTJAUGECIRCULAIRELCD to 0, and leaves PROP_VERTICAL alone. The preview follows
        // once both are set, so it never shows a half-changed kind.
        SetProprieteEntier(GENRES[nLigne - 1].nPropriete, GENRES[nLigne - 1].nValeur);
        MajProprietesApercu();
        MajGroupeLineaire();
    }

    // The cast drops the result of DesactiveChamp, because both branches of the conditional must
    // be void.
    void MajGroupeLineaire() { nGetPropriete(PROP_TYPEJAUGE) ? void(DesactiveChamp(LINEAIRE)) : ActiveChamp(LINEAIRE); }

    // ---- Images -----------------------------------------------------------------------------------------------------

    template <const stPROPS9IMAGES& st>
    void OnDecor9()
    {
        // One body serves both pictures: the template argument says which four properties the
        // dialog edits. The preview is left alone unless the edit reports a change.
        if (bEditeDecor9Images(*this, st)) MajProprietesApercu();
    }
    // The parameter is unused but needed, as PrepareImage expects handlers with this signature.
    void OnOptionsImage(IFDCSaisieImage*)
    {
        constexpr UINT IDS_IMAGEACTIVE = 4337;
        if (bEditeOptionsImage(IDS_IMAGEACTIVE, PROP_ATTOPTIONIMAGE, OPTIMAGE_TOUT)) MajProprietesApercu();
    }
    void OnOptionsFond(IFDCSaisieImage*)
    {
        constexpr UINT IDS_IMAGEFOND = 4338;
        if (bEditeOptionsImage(IDS_IMAGEFOND, PROP_ATTOPTIONIMAGEFOND, OPTIMAGE_TOUT)) MajProprietesApercu();
    }

    // ---- Graduations ------------------------------------------------------------------------------------------------

    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override
    {
        const bool bChange = CFOngletChamp::bChangeStyleElement(pclAncien, pclNouveau);
        // The call stands to the left of the || on purpose: the other way round, a true bChange
        // would skip it and the preview would keep the kind of the former part.
        return bMontreGenreDe(pclNouveau) || bChange;
    }

    // Parts that only a bar has, or only a dial, are seen on one, whatever the gauge is.
    bool bMontreGenreDe(const CStyleElement* pclPartie)
    {
        // Identifiers 57 to 59 call for a bar and 97 to 102 for a dial, both ends included; any
        // other part leaves the kind of the gauge itself.
        constexpr int BARRE = 57, BARRE_FIN = 59, CADRAN = 97, CADRAN_LCD = 102;
        if (!m_pclCopieTravail) return false;
        // No part gives 0, which lies in neither range, so the preview returns to the real kind of
        // the gauge.
        const int nId = pclPartie ? pclPartie->nGetIdentifiant() : 0;
        int nCirculaire = m_pclElement->nLitProp(PROP_TYPEJAUGE),
            nLCD = m_pclElement->nLitProp(PROP_ATTJAUGECIRCULAIRELCD);
        // In template mode the values of the element stand; otherwise those of the pane replace
        // them, so that choices not yet applied are respected.
        if (!m_bModeGabaritChamp) {
            nCirculaire = nGetPropriete(PROP_TYPEJAUGE);
            nLCD = nGetPropriete(PROP_ATTJAUGECIRCULAIRELCD);
        }
        if (nId >= BARRE && nId <= BARRE_FIN) nCirculaire = 0;
        if (nId >= CADRAN && nId <= CADRAN_LCD) {
            nCirculaire = 1;
            // Part 102 gives 1 and 1, while part 100 gives 1 and 0. A bar part leaves nLCD as it
            // was.
            nLCD = nId == CADRAN_LCD;
        }
        bool bChange = false;
        // Only values that differ are written, and only to the copy: neither the element nor the
        // pane learns of the switch.
        for (const auto& [nPropriete, nValeur] :
             {std::pair(PROP_TYPEJAUGE, nCirculaire), {PROP_ATTJAUGECIRCULAIRELCD, nLCD}})
            if (m_pclCopieTravail->nLitProp(nPropriete) != nValeur)
                bChange = m_pclCopieTravail->bEcritProp(nPropriete, CAny(nValeur));
        return bChange;
    }
    // Which marks the scale has stands in the note of the button that opens their popup.
    void OnOuvreGraduations()
    {
        // The mask is kept as decimal text. A note of 65537 is 0x10001 and ticks
        // nSTYGJ_GraduationPrincipal and nSTYGJ_AvecTexte; an empty note reads as 0 and ticks
        // nothing.
        const DWORD dwTraits = static_cast<DWORD>(_wtoi(sLitPropChaineChamp(OUVREUR, PROP_NOTE)));
        for (const auto& st : TRAITS) EcritBooleenChampLigne1(st.pszCoche, dwTraits & st.dwTrait);
        MajTraits(dwTraits);
    }

    void OnChangeGraduations()
    {
        DWORD dwTraits = 0;
        // The mask is rebuilt from all the boxes, not patched, and the test looks at the value of
        // a box and not at whether it is enabled.
        for (const auto& st : TRAITS)
            if (nLitValeurChamp(st.pszCoche)) dwTraits |= st.dwTrait;
        MajTraits(dwTraits);
        // Written in the form that OnOuvreGraduations reads back. All traits together make
        // 0x7007F, or 458879, so the cast to int cannot turn negative.
        EcritPropChamp(OUVREUR, PROP_NOTE, sChaineFormatee(u"%d", static_cast<int>(dwTraits)));
        const CGardeContexteChamp clGarde(clGetChamps()); // the part stands behind the popup
        clGetSectionStyle().OnEtatPropre();
    }

    void MajTraits(DWORD dwTraits)
    {
        for (const auto& st : TRAITS) {
            if (!st.dwAvec) continue;
            // One bit of dwAvec is enough, but one bit of dwSans forbids. With a mask of 0x1
            // nSTYGJ_Principal_Large is enabled; with 0x21 it is not, because FINES is set.
            // nSTYGJ_Encadre is content with either kind of graduation.
            const bool bPermis = (dwTraits & st.dwAvec) && !(dwTraits & st.dwSans);
            bPermis ? ActiveChamp(st.pszCoche) : void(DesactiveChamp(st.pszCoche));
        }
        if (bPlateformeMobile()) MasqueChamp(u"nSTYGJ_Encadre");
    }

    const CPtrObjetChampHote m_pclImage, m_pclFond;
};

// Nothing calls this object by name: its construction at start-up is what ties the class to
// TYPE_JAUGE.
const CClasseOnglet<CFOngletJauge> s_clJauge{TYPE_JAUGE};

// ---- Without a value ------------------------------------------------------------------------------------------------

class CFOngletUICmdJaugeInfinie : public CKXDialUICmd
{
public:
    // These fields are filled by pCreeUICmd and read by the MajEtat procedures, so that one round
    // of updates works from the same reading of the properties.
    bool bTypeImage = false;
    CXYString sImage;
    bool bGif = false; // an animated picture
    int nNbEtapes = 0;
};

// Describes a gauge without a value. Which controls are enabled or visible follows from three
// properties: the type, the picture path and the number of steps. They are gathered in a command
// object of its own, which the update procedures then judge.
class CFOngletJaugeInfinie final : public CFOngletChamp
{
public:
    explicit CFOngletJaugeInfinie(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclImage(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    using stCOMMANDE = CFOngletUICmdJaugeInfinie;

    void InitialiseOngletSpecifique() override
    {
        constexpr unsigned GENRE_IMAGEANIMEE = 4;
        CFOngletChamp::InitialiseOngletSpecifique();
        CSaisieImageFDCOptionBase* pcl = pGetOptionsSaisieImage(m_pclImage);
        if (!pcl) return;
        // Names the control of the step count to the image input, so that the two work together.
        pcl->FixeChampNbEtapes(pszGetNomChampPropriete(PROP_ATTNBETAPEANIMATION));
        pcl->RemplaceParValeurUnique(GENRE_IMAGEANIMEE);
    }

    void nInitDialogue() override
    {
        // Declared first so that its scope spans the base call and all the registrations, and also
        // ends properly on the early return.
        const CFOngletAutoAllUpdateUI clPortee(*this);
        CFOngletChamp::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        using C = CFOngletJaugeInfinie;
        AjouteMajUI<&C::MajEtatGif>(u"MDC_InfoGifAnime");
        for (const char16_t* psz : {u"IMAGE_", u"GR_FF_IMAGE", u"ATTNBETAPEANIMATION_", u"GR_FF_ATTNBETAPEANIMATION"})
            AjouteMajUI<&C::MajEtatImage>(psz);
        for (const char16_t* psz :
             {u"ANIMATIONALLERRETOUR_", u"GR_FF_ANIMATIONALLERRETOUR", u"DUREEANIM_", u"GR_FF_DUREEANIM"})
            AjouteMajUI<&C::MajEtatAnimation>(psz);
    }

    void OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin* pst) override
    {
        // The file extension decides between an animated picture and steps, so a new path calls
        // for all states to be worked out again.
        CFOngletChamp::OnCheminImageModifie(pst);
        MetAJourUIChamp();
    }

    std::unique_ptr<CKXDialUICmd> pCreeUICmd() override
    {
        constexpr int TYPE_IMAGE = 2;
        auto pcl = std::make_unique<stCOMMANDE>();
        pcl->bTypeImage = nGetPropriete(PROP_ATTTYPEJAUGE_JAUGEINFINIE) == TYPE_IMAGE;
        pcl->sImage = sGetPropriete(PROP_IMAGE);
        const std::u16string_view sv = pcl->sImage.sGetChaine();
        // The length test keeps the pointer from starting before the text when the path is shorter
        // than four characters. For "a.GIF" the comparison starts at offset 1 and matches, as case
        // is ignored. The view stays valid because it looks into the string held by the command
        // itself.
        pcl->bGif = sv.size() >= 4 && nCompareChaineSansCasse(sv.data() + sv.size() - 4, u".gif") == 0;
        pcl->nNbEtapes = nGetPropriete(PROP_ATTNBETAPEANIMATION);
        return pcl;
    }

    void MajEtatGif(CKXDialUICmd& cl)
    {
        using enum CKXDialUICmd::eCHOIX;
        // The cast holds only because pCreeUICmd makes every command of this tab a stCOMMANDE; the
        // two must change together.
        cl.m_eVisible = static_cast<stCOMMANDE&>(cl).bGif ? OUI : NON;
    }
    void MajEtatImage(CKXDialUICmd& cl) { DefinitEtatActivation(cl, static_cast<stCOMMANDE&>(cl).bTypeImage); }
    void MajEtatAnimation(CKXDialUICmd& cl)
    {
        const auto& st = static_cast<stCOMMANDE&>(cl);
        // The animation settings need a picture cut into several steps: 8 steps in a .png enable
        // them, a single step does not, and a .gif never does, whatever its count.
        DefinitEtatActivation(cl, st.bTypeImage && !st.bGif && st.nNbEtapes > 1);
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {PROP_ATTTYPEJAUGE_JAUGEINFINIE, PROP_IMAGE, PROP_ATTNBETAPEANIMATION};
        return s_tab;
    }

    const CPtrObjetChampHote m_pclImage;
};

const CClasseOnglet<CFOngletJaugeInfinie> s_clJaugeInfinie{TYPE_JAUGEINFINIE};

} // namespace
