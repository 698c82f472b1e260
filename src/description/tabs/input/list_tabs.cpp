// The descriptions of lists: of texts, and of images with their captions. The second also serves the list that a combo
// drops.

#include "base/drawing/painting_service_access.h"
#include "binding/model/row_sources.h"
#include "description/framework/control_tab_base.h"
#include "description/tabs/input/initial_row.h"
#include "dialogs/arrange/caption_position_option.h"
#include "dialogs/controls/sort_options_dialog.h"
#include "dialogs/fields/control_previews.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/list_view_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/style_element_base.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"

#include <algorithm>

namespace {

// ---- What both share ------------------------------------------------------------------------------------------------

class CFOngletListeBase : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

protected:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"1LIGNE", &CFOngletListeBase::OnPremiereLigne}});
        return s_cl;
    }

    void OnPremiereLigne()
    {
        // Cancelling leaves everything as it was. Once validated, the dialog's values go into the
        // tab's modifier, and the attribute set last marks the first row as customised.
        CFOption1Ligne clDialogue(m_pclElement->nGetTypeElement(), m_clModifieur, pHandleFenetre());
        if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
        clDialogue.RestitueValeurs(m_clModifieur);
        SetProprieteEntier(PROP_ATT1LIGNEPERSO, 1);
    }

    int nVerifieNomElement(CEBase& clElement, CXYString* psNom) override
    {
        // The first row is checked before the name; if it is refused the dialog stays open and the
        // base check doesn't run.
        return bPrendLigneInitiale(*this) ? CFOngletChamp::nVerifieNomElement(clElement, psNom) : DIALOGUE_RESTE;
    }

    // A few sample rows without scroll bar show the looks best.
    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        // There may be no working copy. The writes below go to that copy alone, so the element
        // keeps its own source and scroll bar setting.
        if (!m_pclCopieTravail) return;
        m_pclCopieTravail->bEcritProp(PROP_ATTSOURCEREMPLISSAGE, CAny(0));
        m_pclCopieTravail->bEcritProp(PROP_ATTMODEASCVERT, CAny(ASCENSEUR_JAMAIS));
        const int nNb = m_pclElement->nGetTypeElement() == TYPE_LISTEIMAGE ? 4 : 3;
        CXYString sLignes;
        // The line break goes before each row except the first: three rows give two breaks and no
        // empty row at the end.
        for (int i = 1; i <= nNb; ++i) sLignes.nAjouteFormate(u"%s%s", i > 1 ? u"\r\n" : u"", sItemExemple(i));
        m_pclCopieTravail->RemplitContenuExemple(CAny(sLignes));
    }

private:
    static constexpr int ASCENSEUR_JAMAIS = 2;
};

// ---- List of texts --------------------------------------------------------------------------------------------------

constexpr UINT IDS_PASPROGRAMMEE = 22801;

// Adds to the common list behaviour the update procedures that grey out options according to the
// source of the rows and to other attributes. They read the tab's properties at each pass, so they
// hold no state of their own.
class CFOngletListe final : public CFOngletListeBase
{
public:
    using CFOngletListeBase::CFOngletListeBase;

private:
    void nInitDialogue() override
    {
        CFOngletListeBase::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        // These three options get an update procedure only in the mobile variant.
        if (m_bVarianteMobile) {
            AjouteMajUI<&CFOngletListe::MajEtatScrollRapide>(pszGetNomChampPropriete(PROP_ATTSCROLLRAPIDE));
            AjouteMajUI<&CFOngletListe::MajEtatIndex>(pszGetNomChampPropriete(PROP_ATTINDEXATIONALPHABETHIQUE));
            AjouteMajUI<&CFOngletListe::MajEtatBandeau>(pszGetNomChampPropriete(PROP_ATTSANSBANDEAUSELECTION));
        }
        // The initial content and the link attribute share one rule: they can be edited only while
        // the source is the program, and the text given with the rule says why not.
        for (const int nId : {PROP_CONTENUINITIAL, PROP_ATTVALEURESTGLIEN})
            AjouteMajUI<&CFOngletListe::MajEtatProgrammee>(pszGetNomChampPropriete(nId));
        MetAJourUIChamp();
    }

    int nGetSource() { return nGetPropriete(PROP_ATTSOURCEREMPLISSAGE); }

    void MajEtatScrollRapide(CKXDialUICmd& cl)
    {
        DefinitEtatActivation(cl, nGetSource() != SOURCE_FICHIERDIRECT, TEXTE_SANSACCESDIRECT);
    }
    void MajEtatIndex(CKXDialUICmd& cl)
    {
        // The index depends on fast scrolling. Without it the option is simply disabled; with it,
        // the same rule on the source applies, along with the same explanation.
        if (!nGetProprieteConvertie(PROP_ATTSCROLLRAPIDE))
            DefinitEtatActivation(cl, false);
        else
            MajEtatScrollRapide(cl);
    }
    void MajEtatBandeau(CKXDialUICmd& cl)
    {
        DefinitEtatActivation(cl, !nGetProprieteConvertie(PROP_ATTMULTISELECTION));
    }
    void MajEtatProgrammee(CKXDialUICmd& cl)
    {
        DefinitEtatActivation(cl, nGetSource() == SOURCE_PROGRAMME, IDS_PASPROGRAMMEE);
    }
};

// ---- List of images -------------------------------------------------------------------------------------------------

// The first cell of the preview's list, for the picture that tells its measures.
class CApercuCellule final : public CImplInterfaceAddRefRelease<IListViewApercu>
{
public:
    explicit CApercuCellule(CEChamp& clListe) : m_clListe(clListe) {}

    HWND hGetFenetre() override { return m_clListe.pGetHwnd(); }
    void GetRectangles(RECT& rcTout, RECT& rcCellule) override
    {
        // A cell of 80 by 60 gives a total of 104 by 84, with the cell from (12, 12) to (92, 72).
        // DessineVignette has to use the same margins, or the drawing would not match these
        // rectangles.
        const SIZE taille = GetTaille();
        rcTout = {0, 0, taille.cx + 2 * MARGE, taille.cy + 2 * MARGE};
        rcCellule = {MARGE, MARGE, MARGE + taille.cx, MARGE + taille.cy};
    }
    void DessineVignette(HDC hDC) override
    {
        const SIZE taille = GetTaille(), tailleListe = m_clListe.pGetChampVivant()->GetTaille();
        RECT rcVue{};
        m_clListe.bGetRectZone(ZONE_VUE, -1, rcVue);
        // Shifts the whole list so that the corner of its view falls on the margin: a view that
        // starts at (2, 3) is drawn from (10, 9).
        const int x = MARGE - rcVue.left, y = MARGE - rcVue.top;
        // The white background comes before the clipping; in the other order the margins would not
        // be painted.
        CDC::FromHandle(hDC)->FillSolidRect(0, 0, taille.cx + 2 * MARGE, taille.cy + 2 * MARGE, RGB(255, 255, 255));
        IntersectClipRect(hDC, MARGE, MARGE, MARGE + taille.cx, MARGE + taille.cy); // without what lies around it
        m_clListe.pGetChampVivant()->Dessine(hDC, {x, y, x + tailleListe.cx, y + tailleListe.cy});
    }
    SIZE GetTaille() const
    {
        // Asked of the list at each call and not cached, so a new image size shows as soon as the
        // copy has received it.
        RECT rc{};
        m_clListe.bGetRectZone(ZONE_PASITEM, -1, rc);
        return rc.GetTaille();
    }

private:
    static constexpr int MARGE = 12;
    // Not owned. The list must outlive this object, which is why CreeCopieTravail destroys the
    // preview window before it replaces the copy.
    CEChamp& m_clListe;
};

// Sets how images are displayed and how large their cells are, and shows one cell enlarged or
// reduced. Changes are written to the properties, then AppliqueTailleImage carries them to the
// working copy, measures the cell there and redraws it. The same class serves a list dropped by a
// combo, with fewer panes.
class CFOngletListView final : public CFOngletListeBase
{
public:
    explicit CFOngletListView(const stCREATIONONGLET& stCreation)
        : CFOngletListeBase(stCreation),
          m_bPourCombo(dynamic_cast<CESupportListView*>(m_pclElement)),
          m_pclImageDefaut(
              pCreeObjetChampHote(pszGetNomChampPropriete(PROP_ATTIMAGEDEFAUT), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    static constexpr const char16_t *HAUTE_QUALITE = u"INT_AFFICHAGEHQ", *ZONE_CELLULE = u"ZONE_CELLULE",
                                    *MODE_APERCU = u"SELMODE";

    tACTIONS pGetTableActions() override
    {
        using C = CFOngletListView;
        static const CActions s_cl(CFOngletListeBase::pGetTableActions(), {{u"SELMODE", &C::OnModeApercu},
                                                                           {u"BTNPERSO", &C::OnPositionPerso},
                                                                           {u"TAILLEIMAGE", &C::AppliqueTailleImage},
                                                                           {u"TAILLEFEN", &C::MajApercuCellule},
                                                                           {u"ADAPTER", &C::OnAdapteTaille},
                                                                           {u"OPTIONIMG", &C::OnOptionImage},
                                                                           {u"AffichageHQ", &C::OnHauteQualite}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        CFOngletListeBase::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        // The lists of modes and transparencies are filled before AfficheOptions, which selects
        // entries in them.
        m_clOptions.Remplit(pGetFiltreFonc(), pGetObjetFenetre());
        AfficheOptions();
        AjouteMajUI<&CFOngletListView::MajEtatHauteQualite>(HAUTE_QUALITE);
        if (IFilterFoncEd* pclFiltre = pGetFiltreFonc())
            nAppliqueEtatFiltre(HAUTE_QUALITE,
                                stFiltreValeurFoncPourElement(*pclFiltre, 0, CAny(int{AFFIMAGE_HAUTEQUALITE}),
                                                              pGetObjetFenetre(), m_pclElement));
        if (m_bPourCombo) {
            constexpr int DERNIER_VOLET = 8;
            AfficheMasqueChampSiExiste(u"GR_CACHEPOURCOMBOLV", false);
            // Hides panes 2 to 7; the bound itself is excluded, so this loop leaves pane 8 alone.
            for (int i = 2; i < DERNIER_VOLET; ++i) MasqueChampInd(u"ONGINFO", i);
        }
        AppliqueTailleImage();
        MetAJourUIChamp();
    }

    bool ApresApplication(bool bApplique) override
    {
        const bool bSucces = CFOngletListeBase::ApresApplication(bApplique);
        // The stored options are read again after an application, so the fields show what the
        // property holds now.
        if (bApplique && !m_bModeGabaritChamp) AfficheOptions();
        return bSucces;
    }

    // ---- Display of the images --------------------------------------------------------------------------------------

    // Some modes have no such variant.
    void MajEtatHauteQualite(CKXDialUICmd& clCommande)
    {
        // Adds the high quality bit to the current mode and looks for a label; an answer of 0
        // means that this combination doesn't exist, and the box is disabled.
        const DWORD dwVariante = m_clOptions.nGetAffichage() | AFFIMAGE_HAUTEQUALITE;
        DefinitEtatActivation(clCommande, nGetLibelleModeAffichage(dwVariante) != 0);
    }

    void AfficheOptions()
    {
        CAny clOptions;
        bGetValeurPropriete(PROP_ATTOPTIONIMAGELISTVIEW, clOptions);
        // Mode, transparency and high quality come from a single property. The quality bit is
        // shown twice: within the selected mode and as the box of its own.
        const stOPTIONAFFIMAGE st = stOptionAffImageDepuisAny(clOptions);
        m_clOptions.SelectionneAffichage(st.dwAffichage);
        m_clOptions.SelectionneTransparence(st.nTransparence);
        EcritValeurChampEntier(HAUTE_QUALITE, (st.dwAffichage & AFFIMAGE_HAUTEQUALITE) != 0);
    }

    void OnOptionImage()
    {
        // The chosen mode may carry the high quality bit or not; the box is aligned with it before
        // saving. OnHauteQualite does the reverse, from the box to the mode.
        EcritValeurChampEntier(HAUTE_QUALITE, (m_clOptions.nGetAffichage() & AFFIMAGE_HAUTEQUALITE) != 0);
        EcritOptions();
    }

    void OnHauteQualite()
    {
        // The bit is cleared first and put back only if the box is ticked, so the result doesn't
        // depend on whether the mode had it already.
        const DWORD dwMode = m_clOptions.nGetAffichage() & ~AFFIMAGE_HAUTEQUALITE;
        m_clOptions.SelectionneAffichage(nLitValeurChamp(HAUTE_QUALITE) ? dwMode | AFFIMAGE_HAUTEQUALITE : dwMode);
        EcritOptions();
    }

    // The position isn't edited here.
    void EcritOptions()
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        CAny clOptions;
        bGetValeurPropriete(PROP_ATTOPTIONIMAGELISTVIEW, clOptions);
        // Starts from the stored structure so that whatever isn't edited here survives the write.
        stOPTIONAFFIMAGE st = stOptionAffImageDepuisAny(clOptions);
        // Position bits come from the stored value and all the others from the selection. If the
        // position mask were 0xF0, a stored 0x21 and a selected 0x13 would give 0x23.
        st.dwAffichage = (st.dwAffichage & AFFIMAGE_POSITION) | (m_clOptions.nGetAffichage() & ~AFFIMAGE_POSITION);
        st.nTransparence = m_clOptions.nGetTransparence();
        // The property holds the bytes of the structure itself, so the value must be written back
        // whole, not field by field.
        clOptions.FixeBuffer(&st, sizeof st);
        SetPropriete(PROP_ATTOPTIONIMAGELISTVIEW, clOptions);
        AppliqueTailleImage();
    }

    // ---- Cells ------------------------------------------------------------------------------------------------------

    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {PROP_ATTLARGEURIMAGE,       PROP_ATTHAUTEURIMAGE,    PROP_ATTBORDUREVERTICALE,
                                        PROP_ATTBORDUREHORIZONTALE, PROP_ATTNBLIGNELISTVIEW, PROP_ATTIMAGEDEFAUT,
                                        PROP_ATTOPTIONIMAGELISTVIEW};
        return s_tab;
    }

    void AppliqueTailleImage()
    {
        // The copy must receive the new properties before it is measured; otherwise the width and
        // height shown would be those of the previous settings.
        MajProprietesApercu();
        if (!m_pclCopieTravail) return;
        const SIZE taille = CApercuCellule(*m_pclCopieTravail).GetTaille();
        EcritValeurChampEntier(u"LARGEURCELLULE", taille.cx);
        EcritValeurChampEntier(u"HAUTEURCELLULE", taille.cy);
        MajApercuCellule();
    }

    void MajApercuCellule()
    {
        constexpr UINT IDS_APERCUCELLULE = 10181;
        if (!m_pclCopieTravail || !bChampExiste(ZONE_CELLULE)) return;
        // The window is created at the first display that finds its zone, then reused. Creation
        // can fail, hence the second test of the handle.
        if (!m_clApercu.m_hWnd && pHandleChamp(ZONE_CELLULE))
            m_clApercu.bCree(clCreeCompte<CApercuCellule>(*m_pclCopieTravail).pclGet(),
                             CWnd::FromHandle(pHandleChamp(ZONE_CELLULE)));
        if (!m_clApercu.m_hWnd) return;
        // Resizing comes before the title is made, since the title quotes the zoom. The redraw is
        // immediate and doesn't wait for the next paint message.
        m_clApercu.Redimensionne();
        m_clApercu.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_UPDATENOW);
        CXYString sTitre;
        bFormateRessourceXY(IDS_APERCUCELLULE, sTitre, m_clApercu.nGetZoom());
        EcritValeurChamp(u"LIBAPERCUCELLULE", sTitre);
    }

    // The new copy is another control.
    void CreeCopieTravail() override
    {
        // The cell preview holds a reference to the old copy, so its window goes before the base
        // makes another. The chosen preview mode is then applied to the new copy, and the cell is
        // shown again only if it was there before.
        const bool bCellule = m_clApercu.m_hWnd != nullptr;
        if (bCellule) m_clApercu.DestroyWindow();
        CFOngletListeBase::CreeCopieTravail();
        AppliqueModeApercu();
        if (bCellule) MajApercuCellule();
    }

    void OnAdapteTaille()
    {
        const CXYString sImage = sCheminImage(*m_pclElement, sGetPropriete(PROP_ATTIMAGEDEFAUT));
        // Without a default image no object is created, and the test below leaves; a file that
        // can't be loaded also leaves the sizes as they were.
        const CTReference<IImagePeinture> pclImage = sImage.bEstVide() ? nullptr : pCreeImageVide();
        if (!pclImage || !pclImage->bChargeFichier(sImage)) return;
        // Each dimension is taken only if positive. A picture of 64 by 48 sets the width to 64 and
        // the height to 48, and the cell is then measured again.
        if (pclImage->nGetLargeur() > 0) SetProprieteEntier(PROP_ATTLARGEURIMAGE, pclImage->nGetLargeur());
        if (pclImage->nGetHauteur() > 0) SetProprieteEntier(PROP_ATTHAUTEURIMAGE, pclImage->nGetHauteur());
        AppliqueTailleImage();
    }

    // The preview shows the pictures, or the texts alone.
    void AppliqueModeApercu()
    {
        // Only the working copy changes mode: this is a choice of view, which isn't written to the
        // properties of the list.
        if (m_pclCopieTravail && bChampExiste(MODE_APERCU))
            m_pclCopieTravail->bEcritProp(PROP_MODELISTVIEW, CAny(nLitValeurChamp(MODE_APERCU) == 1));
    }
    void OnModeApercu()
    {
        AppliqueModeApercu();
        RafraichitApercu();
    }

    // The place of a caption in its cell, beyond those of the list.
    void OnPositionPerso()
    {
        constexpr int CATEGORIES[] = {15, 16, 17};
        constexpr const char16_t* POSITION = u"PositionLibelle";
        // Only styles of these three categories have a caption position to edit; without a current
        // style there is nothing to do either.
        if (!m_pclStyleElementCourant || !std::ranges::count(CATEGORIES, m_pclStyleElementCourant->nGetCategorie()))
            return;
        stENTREEVALEUR st{};
        const auto tab = m_pclStyleElementCourant->pGetTableValeurs();
        // The selected entry's text is used as an index into the style's table. An index outside
        // the table leaves st zeroed, and the dialog opens from that.
        if (const int n = _wtoi(sListeValeurSelectionnee(POSITION)); n >= 0 && n < std::ssize(tab)) st = tab[n];
        CFOptionPosition clDialogue(st, pHandleFenetre());
        if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
        // The position is written to the previewed object first, then the style reads its state
        // back from it, and the pane is filled from that state. Another order would show the old
        // position.
        m_pclStyleElementCourant->EcritValeur(*m_stApercu.pclObjet, clDialogue.stGetPosition());
        m_pclStyleElementCourant->LitEtatSource(*m_stApercu.pclObjet, true);
        m_pclStyleElementCourant->EcritEtatVolet();
        RafraichitApercu();
    }

    const bool m_bPourCombo;
    const CPtrObjetChampHote m_pclImageDefaut;
    // Offers the mode and the transparency but not the position, which is why EcritOptions has to
    // carry the position bits over.
    COptionAffImage m_clOptions{OPTIMAGE_MODE | OPTIMAGE_TRANSPARENCE};
    // Its handle stays null until MajApercuCellule creates the window; CreeCopieTravail uses that
    // to tell whether a preview was on display.
    CStaticAcceuilListView m_clApercu;
};

// Both classes are local to this file, so these two objects are what ties each element type to its
// tab.
const CClasseOnglet<CFOngletListe> s_clListe{TYPE_LISTE};
const CClasseOnglet<CFOngletListView> s_clListView{TYPE_LISTEIMAGE};

} // namespace
