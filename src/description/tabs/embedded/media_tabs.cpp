// The descriptions of maps, media players, advertising and cameras.

#include "base/host/kept_paths.h"
#include "base/text/text_helpers.h"
#include "description/framework/control_tab_base.h"
#include "description/tabs/embedded/file_choice.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"

namespace {

// ---- Map ------------------------------------------------------------------------------------------------------------

class CFOngletMapView final : public CFOngletChamp
{
public:
    // CFOngletChamp is complete when pOptionsMarqueur runs, so a method may be called from the
    // initialiser list. It must not touch m_pclMarqueur, which is still being built.
    explicit CFOngletMapView(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclMarqueur(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pOptionsMarqueur()))
    {
    }

private:
    // The options that the base prepares are narrowed here: one kind of image replaces whatever
    // was accepted, with a name and a size of 48 by 48.
    CTReference<CSaisieImageFDCOptionBase> pOptionsMarqueur()
    {
        constexpr unsigned GENRE_IMAGE = 1;
        CTReference<CSaisieImageFDCOptionBase> pclOptions = CFOngletBase::pCreeSaisieImage();
        pclOptions->RemplaceParValeurUnique(GENRE_IMAGE);
        pclOptions->m_sNomOption = u"POI";
        pclOptions->m_szTaille = {48, 48};
        return pclOptions;
    }
    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        if (!m_bModeGabaritChamp) MontreMarqueur();
    }
    // MontreMarqueur reads the path from PROP_IMAGE and not from pstChemin, so the base has to
    // handle the change first. The context object lives to the end of the method and so covers the
    // loading of the image.
    void OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin* pstChemin) override
    {
        CFOngletChamp::OnCheminImageModifie(pstChemin);
        const CContexteElementTemporaire clContexte(this);
        MontreMarqueur();
    }
    // Two cases end with the default marker: an empty PROP_IMAGE, and a file that can't be loaded.
    // The order of the test matters, as an empty path is then neither completed with the image
    // folder nor opened. A window without IMG_POI is left as it is.
    void MontreMarqueur()
    {
        constexpr const char16_t* MARQUEUR = u"IMG_POI";
        if (!bChampExiste(MARQUEUR)) return;
        const CXYString s = sGetPropriete(PROP_IMAGE);
        if (s.bEstVide() || !ChargeFichierDansChamp(MARQUEUR, -1, sCheminDepuisGarde(s, sGetRepertoireImagesDefaut())))
            EcritValeurChamp(MARQUEUR, sLitValeurChamp(u"IMG_POIDEFAUT"));
    }

    const CPtrObjetChampHote m_pclMarqueur;
};

// ---- Media player ---------------------------------------------------------------------------------------------------

struct stMODEVIDEO
{
    // Serves twice: as the bit tested in the mask of allowed modes, and as the value stored with
    // the list row. It has to stay unique and small enough for a shift of an int.
    int nMode;
    UINT nIdTexte;
};
constexpr stMODEVIDEO MODES_VIDEO[] = {{1, 3337}, {2, 3338}, {3, 3339}, {4, 3340},  {5, 3341},
                                       {6, 3342}, {7, 6380}, {8, 6381}, {9, 14143}, {10, 14637}};
constexpr const char16_t *LISTE_MODES = u"MODEAFFICHAGEVIDEO", *FILM_LU = u"GR_VIDEOCHARGEE",
                         *FILM_ILLISIBLE = u"GR_VIDEONONCHARGEE";

class CFOngletMediaPlayer final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"ParcoursVideo", &CFOngletMediaPlayer::OnParcours},
                                    {u"ModeAffichageVideo", &CFOngletMediaPlayer::OnMode}});
        return s_cl;
    }

    // Both groups are hidden before the base fills the window, and the choice between them is made
    // afterwards. Without an initial value both stay hidden. Without a live object the film counts
    // as not loaded, and the mask of modes is 0, which adds no row.
    void nInitDialogue() override
    {
        if (!m_bModeGabaritChamp && !m_bVarianteMobile) MontreFilm(false, false);
        CFOngletChamp::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        const IObjetVivant* pclVivant = m_pclElement->pGetObjetAssocie();
        if (!m_bVarianteMobile && !sGetPropriete(PROP_VALEURINITIALE).bEstVide()) {
            const bool bLu = pclVivant && pclVivant->nReglage(REGLAGE_MEDIACHARGE);
            MontreFilm(bLu, !bLu);
        }
        RemplitModes(pclVivant ? pclVivant->nReglage(REGLAGE_MODESVIDEO) : 0);
    }
    void MontreFilm(bool bLu, bool bIllisible)
    {
        AfficheMasqueChamp(FILM_LU, bLu);
        AfficheMasqueChamp(FILM_ILLISIBLE, bIllisible);
    }

    // Bit n of the mask allows mode n. With 20, which is 4 + 16, bits 2 and 4 are set: modes 2 and
    // 4 become rows 1 and 2. nLigne therefore counts the rows added, not the entries of the table,
    // or the filter would colour the wrong row. The count starts from 0, so the list must be empty
    // on entry.
    void RemplitModes(int nModesPermis)
    {
        constexpr int FONC_MODEVIDEO = 8;
        int nLigne = 0;
        for (const stMODEVIDEO& st : MODES_VIDEO) {
            if (!(nModesPermis & (1 << st.nMode))) continue;
            AjouteElementListeResValeur(LISTE_MODES, st.nIdTexte, st.nMode);
            ++nLigne;
            if (IFilterFoncEd* pclFiltre = pGetFiltreFonc())
                nColoreLigneFiltre(stFiltreValeurFoncPourElement(*pclFiltre, FONC_MODEVIDEO, CAny(st.nMode),
                                                                 pGetObjetFenetre(), m_pclElement),
                                   LISTE_MODES, nLigne);
        }
        // Rows count from 1. A mode that the mask doesn't allow has no row: nothing is selected
        // then, and the property keeps its value.
        if (const int n = nListeCherche(LISTE_MODES, nGetPropriete(PROP_ATTMODEAFFICHAGEVIDEO)); n > 0)
            nListeSelectionne(LISTE_MODES, n);
    }
    // The visible list isn't the field of the property. The value stored with the chosen row is
    // carried over to that field, not the text that the user sees.
    void OnMode()
    {
        EcritValeurChamp(pszGetNomChampPropriete(PROP_ATTMODEAFFICHAGEVIDEO), sListeValeurSelectionnee(LISTE_MODES));
    }
    void OnParcours() { ParcourtFichierPropriete(*this, {u".AVI", 17708}); }

    // The base runs first, so the value set here is the one that stays. It comes from the working
    // copy, whatever bReel says.
    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        m_pclCopieTravail->FixeValeurApercu(m_pclCopieTravail->LitPropValeur(PROP_VALEURINITIALE));
    }
};

// ---- Advertising ----------------------------------------------------------------------------------------------------

class CFOngletPub final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;
};

// ---- Camera ---------------------------------------------------------------------------------------------------------

class CFOngletWebCam final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    // The cameras are listed before the base fills the window, so their rows are already there
    // when it does. The rest concerns the mobile variant outside template mode. The percentage
    // field and its group share one update procedure, which keeps them enabled or disabled
    // together.
    void nInitDialogue() override
    {
        using C = CFOngletWebCam;
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        if (bChampExiste(pszGetNomChampPropriete(PROP_ATTVIDEO))) RemplitCameras();
        CFOngletChamp::nInitDialogue();
        if (m_bModeGabaritChamp || !m_bVarianteMobile) return;
        constexpr int VOLET_DETAIL = 3;
        ActiveChampInd(u"ONGINFO", VOLET_DETAIL);
        AjouteMajUI<&C::MajEtatMire>(pszGetNomChampPropriete(PROP_ATTPOURCENTAGEMIREDECODEVIDEO));
        AjouteMajUI<&C::MajEtatMire>(u"GR_FF_ATTPOURCENTAGEMIREDECODEVIDEO");
        AjouteMajUI<&C::MajEtatTypeDecode>(pszGetNomChampPropriete(PROP_ATTTYPECODEBARREDECOD));
    }

    // What the machine has, by the line that the control keeps: name, tab, device.
    void RemplitCameras()
    {
        const char16_t* pszListe = pszGetNomChampPropriete(PROP_ATTVIDEO);
        // This row has an empty value and stands for no camera. It is the only one when there is
        // no live object.
        AjouteElementListeResValeurChaine(pszListe, TEXTE_AUCUNEVALEUR, u"");
        const IObjetVivant* pclVivant = m_pclElement->pGetObjetAssocie();
        CXYString sReste = pclVivant ? pclVivant->sReglage(REGLAGE_CAMERAS) : CXYString();
        // Each pass takes one line off the front. With "Cam<tab>dev0", CR LF, "B<tab>dev1", nFin
        // is 8, and the rest starts at 10, behind the two end characters. A last line without them
        // empties the rest and so ends the loop.
        while (!sReste.bEstVide()) {
            const int nFin = sReste.nCherche(u"\r\n");
            const CXYString sLigne = nFin < 0 ? sReste : sReste.Gauche(nFin);
            sReste = nFin < 0 ? CXYString() : sReste.Milieu(nFin + 2);
            // "Cam<tab>dev0" gives 3 and is shown as "Cam - (dev0)". Without a tab the result is
            // negative: the name is empty and the whole line goes between the brackets. The value
            // of the row is the untouched line, tab included.
            const int nTab = sLigne.nCherche(u"\t");
            AjouteElementListeTexteValeurChaine(
                pszListe,
                sChaineFormatee(u"%s - (%s)", nTab < 0 ? CXYString() : sLigne.Gauche(nTab), sLigne.Milieu(nTab + 1)),
                nullptr, sLigne);
        }
    }

    // The values are compared with PROP_ATTTYPEDECODAGESURVIDEO, and MajEtatTypeDecode tests a
    // range of them, so both their numbers and their order count.
    enum eDECODAGE
    {
        AUCUN,
        TOUTE_IMAGE,
        MIRE,
        MIRE_CONTINU
    };
    int nGetDecodage() { return nGetPropriete(PROP_ATTTYPEDECODAGESURVIDEO); }
    void MajEtatMire(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, nGetDecodage() == MIRE || nGetDecodage() == MIRE_CONTINU);
    }
    // Values 1 to 3 enable the field; 0 or a value outside the enumeration disables it.
    void MajEtatTypeDecode(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, nGetDecodage() >= TOUTE_IMAGE && nGetDecodage() <= MIRE_CONTINU);
    }
};

// Nothing below refers to these objects again: constructing them is what ties each description
// class to its type of control.
const CClasseOnglet<CFOngletMapView> s_clCarte{TYPE_CARTE};
const CClasseOnglet<CFOngletMediaPlayer> s_clMedia{TYPE_MULTIMEDIA};
const CClasseOnglet<CFOngletPub> s_clPub{TYPE_PUBLICITE};
const CClasseOnglet<CFOngletWebCam> s_clCamera{TYPE_WEBCAM};

} // namespace
