// A new chart: its kind, its titles, its series, its axes and what lies behind it. A sample shows the choices.

#include "base/files/file_system_operations.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "description/tabs/charts/chart_list.h"
#include "description/tabs/charts/series_section.h"
#include "dialogs/controls/multilingual_text_editor.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/charts/chart_types.h"
#include "objects/platforms/filter_marks.h"
#include "platform/host/interface/tools/image_catalogue.h"
#include "platform/live/interface/property_ids.h"
#include "wizards/base/creation_wizard.h"
#include "wizards/controls/wizard_preview.h"

#include <algorithm>

namespace {
constexpr const char16_t *TYPES = u"ZR_TYPEGRAPHE", *NUMERO = u"NumGraphe", *DESCRIPTION = u"LIB_DESCRIPTIONGRAPHE",
                         *EXEMPLE = u"GrapheExemple", *FONDS = u"ZR_FondGraphe", *IMAGE_FOND = u"ATT_ImageFondGraphe",
                         *POSITION_TITRE = u"TitrePosition";
// The first number past the accepted kinds: a subtype from 0 to 40 is taken as a choice made
// beforehand.
constexpr int SANS_TYPE = 41;

// Types of charts that have no axes to give titles to.
constexpr int TYPES_SANSAXES[] = {0, 3, 10, 17, 23, 25, 26, 29, 30, 33, 34, 36, 39};

// Of the variable "gnTitre".
constexpr int TITRES[] = {PROP_TITRE, PROP_ATTTITREAXEX, PROP_ATTTITREAXEY};

// Where the title of the chart stands: the text, its picture, and what is stored.
constexpr struct
{
    UINT nIdTexte;
    const char16_t* pszImage;
    int nPosition;
} POSITIONS_TITRE[] = {{2781, u"arrow-up", 3}, {2716, u"arrow-down", 4}, {2693, u"block-helper", 0}};

// Most choices go straight into properties of the new element. The series stay in m_clSeries and
// the background in m_nFond until Valide stores them. The sample is a control of its own, into
// which MajExemple copies the choices.
class CFAssGraphe final : public CFAssCreation, private IVisiteurCatalogue
{
public:
    static constexpr const char16_t* FENETRE = u"AssGraphe";

    explicit CFAssGraphe(const stCREATIONONGLET& stCreation) : CFAssCreation(stCreation)
    {
        m_pclImage =
            pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), CFAssGraphe::pCreeSaisieImage());
    }

    void RafraichitApercu() override
    {
        // There is no sample until MajExemple has run once, so an earlier call does nothing.
        if (m_pclApercu) m_pclApercu->Rafraichit();
    }

private:
    enum
    {
        PAGE_TYPE = 8,
        PAGE_TITRE = 9,
        PAGE_SERIES = 10,
        PAGE_AXES = 11,
        PAGE_FOND = 12,
    };

    tACTIONS pGetTableActions() override
    {
        using C = CFAssGraphe;
        static const CActions s_cl(CFAssCreation::pGetTableActions(),
                                   {{u"EDITEMULTITITRE", &C::EditeTitreMultilangue},
                                    {u"MAJDESCRIPTIONGRAPHE", &C::MajDescriptionGraphe},
                                    {u"GETTITRE", &C::LitTitre},
                                    {u"DoubleClicTypeGraphe", &C::OnSuivant},
                                    {u"SelectionImageFond", &C::OnSelectionImageFond},
                                    {u"MAJEXEMPLE", &C::MajExemple}});
        return s_cl;
    }

    bool bTraiteActionSpecifique(const char16_t* pszAction) override
    {
        // The section of the series sees each action first; the base class gets those that it
        // doesn't handle.
        return m_clSeries.bExecuteAction(pszAction) || CFAssCreation::bTraiteActionSpecifique(pszAction);
    }

    // ---- Opening ----------------------------------------------------------------------------------------------------

    void nInitDialogue() override
    {
        SetParametreCreation(PAGE_TYPE);
        RemplitZoneTypes();
        if (bMobile()) MasqueChamp(u"GroupeZoom");
        for (const auto& st : POSITIONS_TITRE)
            nListeAjoute(POSITION_TITRE, sElementListe(sImageElementNommee(st.pszImage), sTexteRessource(st.nIdTexte),
                                                       sValeurCachee(st.nPosition)));
        RemplitFondsGraphe();
        CFAssCreation::nInitDialogue();
        // The list must have been filled by now, as this looks for the stored position in it. The
        // lower bound of 1 selects the first row when the search gives no row, so that there is a
        // selection for MajExemple and Valide to read.
        nListeSelectionne(POSITION_TITRE,
                          std::max(nListeCherche(POSITION_TITRE, nGetPropriete(PROP_ATTTITREPOSITION)), 1));
        m_clSeries.Initialise(CAny());

        if (m_nSousType >= 0 && m_nSousType < SANS_TYPE) { // who chose it from a gallery isn't asked again
            // The kind must be set before moving on: the page of titles reads m_nType to decide
            // whether it offers a depth.
            ChoisitType(m_nSousType);
            OnSuivant();
        }
    }

    void RemplitZoneTypes()
    {
        constexpr int FONCTION_TYPEGRAPHE = 12;
        for (const stTYPEGRAPHELISTE* pst : tabGetTypesGraphe(bMobile())) {
            // The number of the kind follows the tab and is read back through NUMERO. A row is
            // therefore matched to its kind by that number, not by its position.
            nZoneRepeteeAjoute(
                TYPES,
                sChaineFormatee(u"%s\t%d", sElementListe(sImageElementNommee(pst->pszImage), {}, {}), pst->nType));
            // Rows count from 1, so the number of rows is also the index of the row just added,
            // the one that the filter marks.
            if (IFilterFoncEd* pclFiltre = pGetFiltreFonc())
                nColoreChampFiltre(stFiltreValeurFoncPourElement(*pclFiltre, FONCTION_TYPEGRAPHE, CAny(pst->nType),
                                                                 nullptr, m_pclElement),
                                   TYPES, nZoneRepeteeNombre(TYPES), false);
        }
    }

    // ---- Kind -------------------------------------------------------------------------------------------------------

    void ChoisitType(int nType)
    {
        // The property, m_nType and the section of the series must agree on the kind.
        // SelectionneTypeCourant brings them together in the other direction, starting from the
        // property.
        m_nType = nType;
        SetProprieteEntier(PROP_ATTTYPEGRAPHE, nType);
        m_clSeries.FixeTypeGraphe(nType);
        AfficheDescriptionType(nType);
    }

    static void AfficheDescriptionType(int nType)
    {
        // The list is asked for with false on phones too. A kind that isn't in it empties the
        // description.
        const auto tab = tabGetTypesGraphe(false);
        const auto it = std::ranges::find(tab, nType, &stTYPEGRAPHELISTE::nType);
        EcritValeurChamp(DESCRIPTION, it == tab.end() ? CXYString(u"") : sTexteRessource((*it)->nDescription));
    }

    void SelectionneTypeCourant()
    {
        const int nType = nGetPropriete(PROP_ATTTYPEGRAPHE);
        // When no row has this kind, the selection stays as it is, but the kind is still taken
        // over below.
        for (int i = 1; i <= nZoneRepeteeNombre(TYPES); ++i)
            if (nLitValeurChampInd(NUMERO, i) == nType) {
                nZoneRepeteeSelectionne(TYPES, i);
                break;
            }
        m_nType = nType;
        m_clSeries.FixeTypeGraphe(nType);
        AfficheDescriptionType(nType);
    }

    void MajDescriptionGraphe()
    {
        // Without a selected row the former kind is kept.
        if (const int nLigne = nZoneRepeteeSelection(TYPES, 1); nLigne > 0)
            ChoisitType(nLitValeurChampInd(NUMERO, nLigne));
    }

    // ---- Pages ------------------------------------------------------------------------------------------------------

    int MajNavigationPage(int nPage, bool bAvant) override
    {
        // Kinds without axes skip that page in both directions. Kind 2 goes through pages 9, 11,
        // 10 and 12, kind 3 through 9, 10 and 12: the numbers of the pages don't give their order.
        const bool bAxes = !std::ranges::count(TYPES_SANSAXES, m_nType);
        switch (nPage) {
        case PAGE_SOURCE:
            return PAGE_TYPE;
        case PAGE_TYPE:
            return bAvant ? int{PAGE_TITRE} : int{PAGE_SOURCE};
        case PAGE_TITRE:
            return !bAvant ? PAGE_TYPE : bAxes ? PAGE_AXES : PAGE_SERIES;
        case PAGE_SERIES:
            return bAvant ? PAGE_FOND : bAxes ? PAGE_AXES : PAGE_TITRE;
        case PAGE_AXES:
            return bAvant ? PAGE_SERIES : PAGE_TITRE;
        case PAGE_FOND:
            return bAvant ? int{PAGE_FIN} : int{PAGE_SERIES};
        default:
            return CFAssCreation::MajNavigationPage(nPage, bAvant);
        }
    }

    // Flat charts can be given one; those in space have their own.
    bool bAvecProfondeur() const
    {
        const stTYPEGRAPHE st = DecomposeTypeGraphe(m_nType, 0, false);
        const stTYPEGRAPHEDESC* pst = pGetDescTypeGraphe(st.nGroupe);
        // A group without a description offers no depth either.
        return pst && pst->bRelief3D && st.nRelief != RELIEF_3D;
    }

    static bool bAvecExemple(int nPage) { return nPage == PAGE_TITRE || nPage == PAGE_AXES; }

    void InitPageLiaison(int nPage, bool bAvant) override
    {
        CFAssCreation::InitPageLiaison(nPage, bAvant);
        // Two pages share the one sample, so it is shown or hidden at every change of page.
        AfficheMasqueChamp(EXEMPLE, bAvecExemple(nPage));
        if (nPage == PAGE_TYPE) SelectionneTypeCourant();
        if (nPage == PAGE_TITRE) AfficheMasqueChamp(u"GR_PROFONDEUR", !bMobile() && bAvecProfondeur());
    }

    void ApresChangementPage(int nPage, bool) override
    {
        // The kind may have changed on another page since the sample was last drawn, so each
        // arrival brings it up to date.
        if (bAvecExemple(nPage)) MajExemple();
    }

    // ---- Sample -----------------------------------------------------------------------------------------------------

    void MajExemple()
    {
        constexpr UINT OPTIONS_DESSIN = 62;
        // Made at the first need and then kept, so later calls only resize it and write the
        // properties again.
        if (!m_pclApercu) m_pclApercu.emplace(*m_pclElement, pHandleFenetre(), OPTIONS_DESSIN, ZOOM_ADAPTE, EXEMPLE);
        m_pclApercu->Redimensionne();
        // The selection in this list reaches the property only when it is written. It has to be
        // there before the loop below copies it to the sample. Valide writes it again, since kinds
        // and pages can be left without passing here.
        SetProprieteEntier(PROP_ATTTITREPOSITION, _wtoi(sListeValeurSelectionnee(POSITION_TITRE)));
        CEChamp& clChamp = m_pclApercu->clGetChamp();
        clChamp.bEcritProp(PROP_ATTTYPEGRAPHE, CAny(m_nType));
        for (const int nId :
             {PROP_ATTTITREPOSITION, PROP_ATTPROFONDEUR, PROP_ATTLEGENDE, PROP_ATTQUADRILLAGEX, PROP_ATTQUADRILLAGEY})
            clChamp.bEcritProp(nId, CAny(nGetPropriete(nId)));
        // Titles are written for all layouts of the sample, unlike the plain values above.
        for (const int nId : TITRES) clChamp.bEcritPropTousAgencements(nId, CAny(sGetPropriete(nId).sGetChaine()));
        RafraichitApercu();
    }

    // ---- Titles -----------------------------------------------------------------------------------------------------

    void AfficheTitre(int nId)
    {
        EcritValeurChamp(u"gsTitres", sGetPropriete(nId));
        if (bAvecExemple(nGetPage())) MajExemple();
    }

    void LitTitre()
    {
        const int nTitre = nLitValeurChamp(u"gnTitre");
        // The variable counts from 1: 2 gives TITRES[1], the title of the X axis. Values outside 1
        // to 3 are ignored.
        if (nTitre >= 1 && nTitre <= std::ssize(TITRES)) AfficheTitre(TITRES[nTitre - 1]);
    }

    void EditeTitreMultilangue()
    {
        // IDS_TITRES runs parallel to TITRES, as the position found in one is used as an index
        // into the other. Keep both in the same order.
        constexpr UINT IDS_TITRES[] = {2694, 11952, 11954}, IDS_SERIE = 12041;
        // The variable holds the name without its final underscore, which the lookup of the
        // property needs.
        const CXYString sChamp = sChaineFormatee(u"%s_", sLitValeurChamp(u"gszProp"));
        const int nId = nIdProprieteParNomControle(sChamp);
        const bool bSerie = nId == PROP_ATTSERIESTITRE;
        // A new row may have no series yet, so one is made before its index is asked for. If there
        // is still none, the index is negative and no dialog opens.
        if (bSerie) m_clSeries.CreeSerieNouvelleLigne();
        const int nSerie = m_clSeries.nGetSerie();
        if (bSerie && nSerie < 0) return;
        const auto* pTitre = std::ranges::find(TITRES, nId);
        CFEditeMultilangue clDialogue(
            TYPE_GRAPHE, nId, m_clModifieur.nGetLangue(), &m_clModifieur.clGetLangues(),
            sTexteRessource(pTitre == std::end(TITRES) ? IDS_SERIE : IDS_TITRES[pTitre - TITRES]), pHandleFenetre());
        // Titles of a series are edited in the table of the section, under the same index before
        // and after the dialog. The other titles are loaded from the modifier and saved to it.
        if (bSerie)
            clDialogue.FixeValeurs(m_clSeries.tabGetTitres(nSerie));
        else
            clDialogue.ChargeValeurs(m_clModifieur);
        if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) {
            if (bSerie) {
                clDialogue.GetValeurs(m_clSeries.tabGetTitres(nSerie));
                m_clSeries.EcritLigneSerie(nSerie);
            } else
                clDialogue.EnregistreValeurs(m_clModifieur);
        }
        // This also runs after a cancelled dialog, and then shows the stored title again.
        if (!bSerie) AfficheTitre(nId);
    }

    // ---- Background: row 1 stands for none --------------------------------------------------------------------------

    void RemplitFondsGraphe()
    {
        auto* pclCatalogue = nAppelleApplicationHote<ICatalogueImages>(SERVICE_CATALOGUEIMAGES);
        // Without the catalogue the list stays empty, and m_nFond keeps its -1.
        if (!pclCatalogue) return;
        nZoneRepeteeAjoute(FONDS, u"block-helper");
        pclCatalogue->Enumere(CATEGORIE_FONDGRAPHE, *this);
    }

    bool bVisiteImage(const CTReference<IImageCatalogueClipart>& clImage) override
    {
        // The row and the entry of m_tabFonds must be added together: OnSelectionImageFond finds
        // the image from the row number alone.
        nZoneRepeteeAjoute(FONDS, u"");
        m_tabFonds.push_back(clImage);
        const auto tab = clImage->tabGetOctets();
        EcritValeurChampIndTypee(IMAGE_FOND, nZoneRepeteeNombre(FONDS), tab.data(), static_cast<int>(tab.size()));
        return true;
    }

    void OnSelectionImageFond()
    {
        const int nLigne = nZoneRepeteeSelection(FONDS, 1);
        // Row 2 gives image 0 and row 3 image 1. Row 1, no selection or a row past the images
        // gives -1.
        m_nFond = nLigne >= 2 && nLigne - 2 < std::ssize(m_tabFonds) ? nLigne - 2 : -1;
    }

    CXYString sGetNomFichierFond()
    {
        const CXYString sDossier = sGetRepertoireImagesDefaut();
        const std::u16string_view s = sDossier.sGetChaine();
        const char16_t* pszSeparateur = s.ends_with(u'\\') ? u"" : u"\\";
        CXYString sChemin = sChaineFormatee(u"%s%sfondgraphe.png", sDossier, pszSeparateur);
        // Takes the first free name: fondgraphe.png, then fondgraphe_1.png, fondgraphe_2.png and
        // so on, so that no existing file is overwritten.
        for (int i = 1; bCheminExiste(sChemin); ++i)
            sChemin = sChaineFormatee(u"%s%sfondgraphe_%d.png", sDossier, pszSeparateur, i);
        return sChemin;
    }

    // The project gets a copy. Without it, the chart has no image.
    void EnregistreImageFond()
    {
        // Equal values mean that there is nothing to do. This includes -1 on both sides, where no
        // background was ever chosen and the image property is left alone.
        if (m_nFond == m_nFondEnregistre || !m_pclDocument) return;
        // The copy of a former choice goes first. This also resets m_nFondEnregistre, so that a
        // copy that fails below is tried again the next time.
        OublieFichierFond();
        if (m_nFond < 0) return SetProprieteTexte(PROP_IMAGE, {});
        IImageCatalogueClipart& clImage = *m_tabFonds[m_nFond];
        const std::span<const BYTE> tab = clImage.tabGetOctets();
        const CXYString sChemin = sGetNomFichierFond();
        if (!bEcritFichierEntier(sChemin, tab.data(), tab.size(), nullptr)) return;
        // Recorded only once the file is written, so OublieFichierFond can delete nothing but a
        // copy made here.
        m_sFichierFond = sChemin;
        m_nFondEnregistre = m_nFond;
        SetProprieteTexte(PROP_IMAGE, sChemin);
        const std::optional<stDECOR9IMAGE> pstDecor = clImage.pGetDecor9Images();
        // Written for images without such a decor too, which sets the mode to 0 after a former
        // choice that had one.
        SetProprieteEntier(PROP_ATTMODE9IMAGES, pstDecor.has_value());
        if (!pstDecor) return;
        CAny clDecor;
        // The structure is stored as raw bytes, so its layout is also the layout of the stored
        // value.
        clDecor.FixeBuffer(&*pstDecor, sizeof *pstDecor);
        SetPropriete(PROP_ATTOPTION9IMAGES, clDecor);
    }

    void OublieFichierFond()
    {
        if (!m_sFichierFond.bEstVide()) bSupprimeFichier(m_sFichierFond, nullptr);
        m_sFichierFond.Vide();
        m_nFondEnregistre = -1;
    }

    // ---- End --------------------------------------------------------------------------------------------------------

    void Valide() override
    {
        SetProprieteEntier(PROP_ATTTITREPOSITION, _wtoi(sListeValeurSelectionnee(POSITION_TITRE)));
        CAny clSeries;
        // The series live in the section until now, and must be in the properties before the base
        // class validates. When the section has nothing to save, the property isn't touched.
        if (m_clSeries.bSauve(clSeries)) SetPropriete(PROP_ATTSERIES, clSeries);
        EnregistreImageFond();
        CFAssCreation::Valide();
    }

    void Annule() override
    {
        // A copy exists here only if Valide has already run once; otherwise there is nothing to
        // delete.
        OublieFichierFond();
        CFAssCreation::Annule();
    }

    CSectionSeriesGraphe m_clSeries{*this};
    // Holds until the page of kinds reads the property or a kind is chosen.
    int m_nType = 2;
    // Image i belongs to row i + 2 of the list. The references keep the images available after the
    // enumeration, until Valide copies the chosen one.
    std::vector<CTReference<IImageCatalogueClipart>> m_tabFonds;
    int m_nFond = -1;           // the chosen one
    int m_nFondEnregistre = -1; // in that file
    CXYString m_sFichierFond;
    CPtrObjetChampHote m_pclImage;
    std::optional<CApercuAssistant> m_pclApercu;
};

const CClasseCreation<CFAssGraphe> s_clClasse{TYPE_GRAPHE};
} // namespace
