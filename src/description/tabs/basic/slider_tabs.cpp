// The descriptions of sliders, with a thumb or with a knob that turns.

#include "description/tabs/basic/repetition_tab.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

namespace {

constexpr const char16_t *GENRE_CURSEUR = u"TypeCurseur", *GROUPE_IMAGE = u"Groupe_Image";
enum eGENRECURSEUR
{
    CURSEUR_IMAGE = 1,
    CURSEUR_STANDARD
};
constexpr int IMAGES_CURSEURS = 173;
constexpr unsigned GENRE_IMAGECURSEUR = 27;

// nValeur is the value attached to the list row, while nImage picks its picture within
// IMAGES_CURSEURS. The two are independent: the second row of CURSEURS has value 4 and picture 2.
struct stCURSEUR
{
    int nValeur;
    const char16_t* pszNom;
    int nImage;
};
// Arrows of one name point to the left, right, up and down.
constexpr stCURSEUR CURSEURS[] = {{1, u"Rectangle", 1},      {4, u"Flèche Windows", 2}, {3, u"Flèche Windows", 3},
                                  {5, u"Flèche Windows", 4}, {2, u"Flèche Windows", 5}, {8, u"Flèche Korvex", 6},
                                  {7, u"Flèche Korvex", 7},  {9, u"Flèche Korvex", 8},  {6, u"Flèche Korvex", 9}};
constexpr stCURSEUR CURSEURS_ROTATIFS[] = {{1, u"Trait", 10}, {2, u"Rond", 11}};

class CFOngletPotarRot : public CFOngletRepetition
{
public:
    using CFOngletRepetition::CFOngletRepetition;

protected:
    void nInitDialogue() override
    {
        // The rows are added before the base class initialises the dialog, so that it finds a
        // filled list. CFOngletPotar keeps the same order for its own list.
        RemplitCurseurs(PROP_ATTTYPECURSEURROT, CURSEURS_ROTATIFS);
        CFOngletRepetition::nInitDialogue();
    }

    void RemplitCurseurs(int nId, std::span<const stCURSEUR> tabCurseurs)
    {
        // CFOngletPotar also runs the initialisation of CFOngletPotarRot, so both lists are
        // requested for it; one whose property has no field in the window is skipped here.
        if (!bAvecChampPropriete(nId)) return;
        for (const stCURSEUR& st : tabCurseurs)
            AjouteElementListeImageValeur(pszGetNomChampPropriete(nId), st.pszNom, IMAGES_CURSEURS, st.nImage,
                                          st.nValeur);
    }
};

class CFOngletPotar final : public CFOngletPotarRot
{
public:
    explicit CFOngletPotar(const stCREATIONONGLET& stCreation)
        : CFOngletPotarRot(stCreation),
          m_pclCurseurImage(
              pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pCreeSaisieImage())),
          m_pclImageFond(
              pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGEFOND), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        // Built at the first call and reused by the later ones, with the actions of the base class
        // included, so an entry must not depend on the state of one tab.
        static const CActions s_cl(CFOngletPotarRot::pGetTableActions(),
                                   {{u"OnTypeCurseur", &CFOngletPotar::MajGenreCurseur}});
        return s_cl;
    }

    void InitialiseOngletSpecifique() override
    {
        CFOngletPotarRot::InitialiseOngletSpecifique();
        // Each picture control gets its own options button, and each button edits its own
        // property. Only the cursor image is also linked to the field that gives the number of
        // states.
        if (CSaisieImageFDCOptionBase* pcl = pGetOptionsSaisieImage(m_pclImageFond)) {
            pcl->RemplaceParValeurUnique(GENRE_IMAGECURSEUR);
            pcl->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, &CFOngletPotar::OnOptionsFond);
        }
        if (CSaisieImageFDCOptionBase* pcl = pGetOptionsSaisieImage(m_pclCurseurImage)) {
            pcl->RemplaceParValeurUnique(GENRE_IMAGECURSEUR);
            pcl->FixeNbEtatsChamp(pszGetNomChampPropriete(PROP_IMAGE_ETAT));
            pcl->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, &CFOngletPotar::OnOptionsCurseur);
        }
    }

    void nInitDialogue() override
    {
        RemplitCurseurs(PROP_ATTTYPECURSEUR, CURSEURS);
        CFOngletPotarRot::nInitDialogue();
        if (m_bVarianteMobile) {
            AjouteMajUI<&CFOngletPotar::MajEtatNatif>(pszGetNomChampPropriete(PROP_ATTCHAMPNATIF));
            AjouteMajUI<&CFOngletPotar::MajEtatGraduation>(pszGetNomChampPropriete(PROP_ATTPASDESSINREGLE));
        }
        // The kind of cursor is derived from the image: an empty PROP_IMAGE selects
        // CURSEUR_STANDARD, anything else CURSEUR_IMAGE. The call that follows then makes the
        // enabled fields agree with it.
        EcritValeurChampEntier(GENRE_CURSEUR, sGetPropriete(PROP_IMAGE).bEstVide() ? CURSEUR_STANDARD : CURSEUR_IMAGE);
        MajGenreCurseur();
        MetAJourUIChamp();
    }

    void MajGenreCurseur()
    {
        // Only one of the image group and the shape list is enabled at a time. Any value other
        // than CURSEUR_IMAGE counts as the standard kind.
        const bool bImage = nLitValeurChamp(GENRE_CURSEUR) == CURSEUR_IMAGE;
        const char16_t* pszFormes = pszGetNomChampPropriete(PROP_ATTTYPECURSEUR);
        ActiveChamp(bImage ? GROUPE_IMAGE : pszFormes);
        DesactiveChamp(bImage ? pszFormes : GROUPE_IMAGE);
    }

    // A standard cursor never keeps an image.
    void RecupereSaisiesSpecifiques() override
    {
        // Choosing the standard kind in the dialog only disables the image group. The image is
        // removed here, when the input is collected, so switching back before then still finds it.
        if (nLitValeurChamp(GENRE_CURSEUR) == CURSEUR_STANDARD && !sGetPropriete(PROP_IMAGE).bEstVide())
            SetProprieteTexte(PROP_IMAGE, {});
        CFOngletPotarRot::RecupereSaisiesSpecifiques();
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {PROP_IMAGE,     PROP_IMAGE_ETAT,         PROP_ATTOPTIONIMAGE,
                                        PROP_IMAGEFOND, PROP_ATTOPTIONIMAGEFOND, PROP_ATTTYPECURSEUR};
        return s_tab;
    }

    void OnOptionsFond(IFDCSaisieImage*)
    {
        constexpr UINT IDS_IMAGEFOND = 4338;
        // The preview properties are updated only when the options editor returns true.
        if (bEditeOptionsImage(IDS_IMAGEFOND, PROP_ATTOPTIONIMAGEFOND, OPTIMAGE_TOUT)) MajProprietesApercu();
    }
    void OnOptionsCurseur(IFDCSaisieImage*)
    {
        constexpr UINT IDS_IMAGECURSEUR = 4852;
        if (bEditeOptionsImage(IDS_IMAGECURSEUR, PROP_ATTOPTIONIMAGE, OPTIMAGE_TOUT)) MajProprietesApercu();
    }

    void MajEtatNatif(CKXDialUICmd& cl)
    {
        constexpr UINT IDS_VERTICAL = 23597;
        DefinitEtatActivation(cl, !nGetProprieteConvertie(PROP_VERTICAL), IDS_VERTICAL);
    }
    void MajEtatGraduation(CKXDialUICmd& cl)
    {
        constexpr UINT IDS_CHAMPNATIF = 23910;
        // Only a slider that is both horizontal and native closes this field. With PROP_VERTICAL
        // at 1 the native setting no longer matters, which agrees with MajEtatNatif, where a
        // vertical slider cannot change it.
        DefinitEtatActivation(cl, nGetProprieteConvertie(PROP_VERTICAL) || !nGetProprieteConvertie(PROP_ATTCHAMPNATIF),
                              IDS_CHAMPNATIF);
    }

    const CPtrObjetChampHote m_pclCurseurImage, m_pclImageFond;
};

const CClasseOnglet<CFOngletPotar> s_clPotar{TYPE_POTAR};
const CClasseOnglet<CFOngletPotarRot> s_clPotarRot{TYPE_POTARROT};

} // namespace
