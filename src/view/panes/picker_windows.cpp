/*
 * Decides which groups of a catalogue suit the edited window, fits them to its platform and
 * template, draws them as pictures and starts the drag that puts them down. bGroupeAccepte judges
 * a group by its description and its elements. PrepareGroupe then changes the elements of the
 * catalogue themselves, once for each group; both the picture and the drag go through it, so what
 * is dropped has the look that was shown. The action last takes out the sample content and hands
 * the elements over. The edited window serves as the model for colours, templates, scale and
 * arrangements.
 */
#include "view/panes/picker_windows.h"

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/text/dates_and_colours.h"
#include "base/values/variant_value.h"
#include "description/framework/tab_base.h"
#include "editing/transfer/data_sources.h"
#include "editing/transfer/picker_drop_data.h"
#include "elements/base/caption_width.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/mask_catalogue.h"
#include "elements/window/window_element.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/static_registrations.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"
#include "templates/model/standard_templates.h"
#include "templates/model/style_sheet_file.h"

#include <algorithm>

// The catalogue is itself opened as an object of the ordinary window editor, for both editions
// alike.
CTReference<CObjetFenetre> CSCSourceFen::pOuvreFenetreSource(const CXYString& sCle)
{
    return pGetEditeurParType(FENETRE_NORMALE)->pOuvreObjet(sCle, sGetNomSource());
}

namespace {
// The note of an animated image may say which of its pictures stands for it: "KEYFRAME=3". It isn't for the user.
void SuitNote(CEBase& clImage)
{
    const CXYString sNote = clImage.sLitProp(PROP_NOTE);
    if (sNote.bEstVide()) return;
    // Cleared after it was read and before it is examined, so the note goes even when it has no
    // KEYFRAME. A second call finds it empty and does nothing.
    clImage.bEcritPropTousAgencements(PROP_NOTE, CAny(u""));
    CXYString sLigne, sCle, sValeur;
    for (int i = 0; sNote.bChamp(i, u"\r\n", sLigne); ++i) {
        if (!sLigne.bChamp(0, u"=", sCle) || !sLigne.bChamp(1, u"=", sValeur)) continue;
        sCle.SupprimeEspaces();
        // The note counts from 1, the property from 0: KEYFRAME=3 gives 2. KEYFRAME=1 gives 0 and
        // text without a number gives -1; both are passed over below, and the image stays as it
        // is.
        const int nImage = _wtoi(sValeur) - 1;
        if (_wcsicmp(sCle, u"KEYFRAME") != 0 || nImage <= 0) continue;
        clImage.bEcritPropBase(PROP_ANIMATION, CAny(1));
        clImage.bEcritProp(PROP_ETAPEANIMATION, nImage);
    }
}
} // namespace

// ---- Which groups are offered ---------------------------------------------------------------------------------------

// Of the window's template, else of the product.
const CGabaritChamp* CSCControleurFen::pChercheGabarit(const CEBase& clElement, const CXYString& sNom,
                                                       const CGabaritFile** ppclFeuille) const
{
    const CEFenetre& clFenetre = *m_clObjet.pGetFenetre();
    const int nStandard = clFenetre.bPlateformeMobile() ? GABARIT_STANDARDMOBILE : GABARIT_STANDARD;
    // Either sheet may be null and is then passed over. The order makes the window's own template
    // win over the standard one.
    for (const CGabaritFile* pcl : {pGetGabaritFenetre(clFenetre), pGetGabaritStandard(nStandard)}) {
        const CGabaritChamp* pst = pcl ? pcl->pGetGabaritParNom(sNom) : nullptr;
        // A template of the right name but for another type of control doesn't end the search; the
        // next sheet may have one that fits.
        if (!pst || pst->nType != clElement.nGetTypeElement()) continue;
        // Written just on success, so a caller that reads it must set it to null beforehand.
        if (ppclFeuille) *ppclFeuille = pcl;
        return pst;
    }
    return nullptr;
}

// What the window's template has for controls of the kind.
const CGabaritChamp* CSCControleurFen::pGetGabaritProjet(const CEBase& clElement) const
{
    const CGabaritFile* pclFeuille = pGetGabaritFenetre(*m_clObjet.pGetFenetre());
    // A negative kind is taken as 0 for the search.
    const int nGenre = std::max(clElement.nLitProp(PROP_ATTTYPERAD), 0);
    const CGabaritChamp* pst = pclFeuille ? pChercheChampGabarit(clElement, *pclFeuille, nGenre) : nullptr;
    // The search may come back with a template for another type, which can't be applied to this
    // control. There is no way back to the standard sheet here, unlike in pChercheGabarit.
    return pst && pst->nType == clElement.nGetTypeElement() ? pst : nullptr;
}

bool CSCControleurFen::bElementAccepte(const CEBase& clElement) const
{
    struct stREFUS // a value that some targets lack
    {
        int nPropriete, nType;
    };
    // Read as pairs of property and type; a type may have several rows, and each of them is
    // checked.
    static constexpr stREFUS REFUS[] = {{PROP_RICHEDIT, 3},
                                        {PROP_RICHEDIT, 2},
                                        {PROP_BOUTONCALENDRIER, 2},
                                        {PROP_JETONACTIF, 2},
                                        {PROP_SOUSLIBELLE, 51},
                                        {PROP_SOUSLIBELLE, 50},
                                        {PROP_TYPEJAUGE, 10},
                                        {PROP_ATTCHAMPNATIF, 5},
                                        {PROP_ATTCHAMPNATIF, 14},
                                        {PROP_ATTBOUTONBASCULE, 4},
                                        {PROP_ATTTYPEJAUGE_JAUGEINFINIE, 113}};
    const CTReference<IFilterFoncEd> clFiltre = pGetFiltreFoncObjet(&m_clObjet);
    // Without a filter nothing is known to be unavailable, so the element is accepted.
    if (!clFiltre) return true;
    CFilterFoncGenContextFen clContexte(&m_clObjet, nullptr);
    const int nType = clElement.nGetTypeElement();
    if (clFiltre->GetChampDispo(nType, &clContexte).dwVerdict == DISPO_NON) return false;
    for (const stREFUS& st : REFUS) {
        CAny clValeur;
        if (st.nType != nType || !clElement.LitPropElement(st.nPropriete, clValeur)) continue;
        if (nType == TYPE_JAUGE || nType == TYPE_JAUGEINFINIE) { // some kinds of them
            // For gauges the value itself is put to the filter, since a target may have the
            // property and still lack this kind of gauge.
            if (clFiltre->GetValeurPropAttDispo(st.nPropriete, nType, clValeur, &clContexte).dwVerdict == DISPO_NON)
                return false;
            continue;
        }
        if (clFiltre->GetPropAttDispo(st.nPropriete, nType, &clContexte).dwVerdict != DISPO_NON) continue;
        CXYString sTexte;
        // A property that the target lacks does harm just when the element uses it: PROP_RICHEDIT
        // at 0 passes, at 1 the element is refused. For PROP_SOUSLIBELLE a text that isn't empty
        // counts as use.
        const bool bValeur = st.nPropriete == PROP_SOUSLIBELLE
                                 ? clValeur.nGetTexteXY(&sTexte) == 0 && !sTexte.bEstVide()
                                 : clValeur.nVersEntier() > 0;
        if (bValeur) return false;
    }
    // One refused child is enough to refuse the whole element, at whatever depth it lies.
    for (int i = 0; const CEBase* pclEnfant = clElement.pGetEnfantBase(i); ++i)
        if (!bElementAccepte(*pclEnfant)) return false;
    return true;
}

bool CSCControleurFen::bGroupeAccepte(const CSCSourceGroupeBase& clGroupe) const
{
    const std::vector<CEBase*> tab = clGroupe.CollecteChamps();
    // Checked before the description, because the tests below read tab.front().
    if (tab.empty() || !clGroupe.bDisponible()) return false;
    CDescriptionTexteSC clDescription;
    CXYString sValeur;
    // The description is optional; a group without one is judged by its elements alone.
    if (clGroupe.bLitDescription(clDescription)) {
        const CFenPlateformeBase* pclPlateforme = m_clObjet.pGetFenetre()->pGetPlateforme();
        const char16_t* pszPlateforme = pclPlateforme ? pclPlateforme->sGetIdentifiant() : u"";
        if (clDescription.bGetValeur(u"PLATEFORME", &sValeur) && _wcsicmp(sValeur, pszPlateforme) != 0) return false;
        if (clDescription.bGetValeur(u"GAB", &sValeur) && !pChercheGabarit(*tab.front(), sValeur)) return false;
        // Here the key counts by being there, whatever its value: the group makes sense just when
        // the window's template has something for its control.
        if (clDescription.bGetValeur(u"GABPRJDEFAUT") && !pGetGabaritProjet(*tab.front())) return false;
    }
    return std::ranges::all_of(tab, [&](const CEBase* pcl) { return bElementAccepte(*pcl); });
}

// ---- Fitting a group to the edited window ---------------------------------------------------------------------------

bool CSCControleurFen::bAppliqueGabaritGroupe(const CSCSourceGroupeBase& clGroupe) const
{
    const std::vector<CEBase*> tab = clGroupe.CollecteChamps();
    CDescriptionTexteSC clDescription;
    // A description names one look, so it is applied to groups of a single control. False sends
    // the caller on to adapt the elements one by one.
    if (tab.size() != 1 || !clGroupe.bLitDescription(clDescription)) return false;
    CXYString sProjet;
    // The template of the project comes first. The value of the key is the name to fall back on
    // when the project has none for this control.
    if (clDescription.bGetValeur(u"GABPRJDEFAUT", &sProjet) && !sProjet.bEstVide())
        if (const CGabaritChamp* pst = pGetGabaritProjet(*tab.front()))
            return bAppliqueGabaritChamp(*tab.front(), pGetGabaritFenetre(*m_clObjet.pGetFenetre()), *pst,
                                         GABARIT_GARDETAILLE);
    // The first key with a name decides, even if that template can't be applied. With
    // GABPRJDEFAUT=A and GABOUDEFAUT=B, A is tried and B is not.
    for (const char16_t* pszCle : {u"GABPRJDEFAUT", u"GABOUDEFAUT", u"GAB"}) {
        CXYString sNom;
        if (!clDescription.bGetValeur(pszCle, &sNom) || sNom.bEstVide()) continue;
        return bAppliqueGabaritNomme(*tab.front(), sNom);
    }
    return false;
}

// The look that the window's template has for controls of the kind.
void CSCControleurFen::AdapteElement(CEBase& clElement, DWORD dwOptions) const
{
    constexpr int GENRE_BOUTONTEXTE = 79, LARGEUR_BOUTONTEXTE = 90;
    constexpr int GENRES_AVECTAILLE[] = {1, 13, 14, 17, 18, 19, 21, 35}; // as large as the template's
    const CGabaritFile* pclFeuille = pGetGabaritFenetre(*m_clObjet.pGetFenetre());
    const bool bMobile = m_clObjet.pGetFenetre()->bPlateformeMobile();
    const int nGenre = clElement.nLitProp(PROP_ATTTYPERAD), nType = clElement.nGetTypeElement();
    // Taking the flag away lets the template set the size for these kinds.
    DWORD dwStyle = std::ranges::count(GENRES_AVECTAILLE, nGenre) ? dwOptions & ~GABARIT_GARDETAILLE : dwOptions;
    if (nType == TYPE_BOUTON && bMobile) {
        const SIZE tailleAvant = clElement.GetTaille(), tailleGenerale = clElement.GetTailleDefaut();
        const SIZE tailleDefaut = clElement.GetTailleDefaut(m_clObjet.pGetFenetre()->pGetPlateforme());
        SIZE taille = tailleAvant;
        // Width and height are treated apart, and one that differs from the general default is
        // kept. With a general default of 100 x 30 and a platform default of 120 x 40, a button of
        // 100 x 45 becomes 120 x 45.
        if (taille.cx == tailleGenerale.cx) taille.cx = tailleDefaut.cx;
        if (taille.cy == tailleGenerale.cy) taille.cy = tailleDefaut.cy;
        if (taille != tailleAvant) {
            clElement.ModifieTaille(taille, true);
            // Without this the template could overwrite the size that was just set, for the kinds
            // whose size it decides.
            dwStyle |= GABARIT_GARDETAILLE;
        }
    }
    if (const CGabaritChamp* pst = pGetGabaritProjet(clElement)) {
        const int nJauge = clElement.nLitProp(PROP_TYPEJAUGE); // a round one stays round
        OnStack<CKXBuffer> clJauge;
        // Saved before the template is applied, since that may replace the type of the gauge and
        // what belongs to it.
        if (nType == TYPE_JAUGE) clElement.SauveProprietesConservees(clJauge);
        bAppliqueGabaritChamp(clElement, pclFeuille, *pst, dwStyle);
        if (nType == TYPE_JAUGE && clElement.nLitProp(PROP_TYPEJAUGE) != nJauge) {
            // The type is put back first and the saved properties after it; the buffer has to be
            // rewound because it was just written.
            clElement.bEcritProp(PROP_TYPEJAUGE, nJauge);
            clJauge.Deplace(0);
            clElement.RestaureProprietesConservees(clJauge);
        }
    }
    if (CEBase* pclDeroule = pGetDeroule(clElement)) AppliqueGabaritDefaut(*pclDeroule, 0, dwOptions);
    // Done after the template, which may have changed the width: 70 becomes 90, 120 stays.
    if (!bMobile && nGenre == GENRE_BOUTONTEXTE && clElement.GetTaille().cx < LARGEUR_BOUTONTEXTE)
        clElement.ModifieTaille({LARGEUR_BOUTONTEXTE, clElement.GetTaille().cy}, true);
    // The children get the options as they came in, not dwStyle, which was worked out for this
    // element alone.
    for (int i = 0; CEBase* pclEnfant = clElement.pGetEnfantBase(i); ++i) AdapteElement(*pclEnfant, dwOptions);
}

void CSCControleurFen::AdapteTaille(CEBase& clElement) const
{
    constexpr int MARGE = 2, LARGEUR_COMBO = 350, PARTIE_TEXTE = 5;
    const int nType = clElement.nGetTypeElement();
    // These keep the size they have in the catalogue.
    if (nType == TYPE_NOTATION || nType == TYPE_IMAGE || nType == TYPE_ZONEREPETEE) return;
    CEChamp* pclChamp = clElement.pCastCEChamp();
    if (pclChamp) AjusteAuLibelle(*pclChamp, true);
    SIZE taille{};
    RECT rc{};
    // Without a computed size there is nothing to fit, and the size stays as it is.
    if (!clElement.bGetTailleAjustee(taille, rc, true)) return;
    taille.cx += MARGE;
    if (nType != TYPE_PUBLICITE && bLimiteLargeurEcran(m_clObjet.pGetFenetre()->pGetPlateforme(), taille.cx)) {
        // The margin is taken off on both sides: a width limited to 320 with a margin of 8 leaves
        // 304.
        if (m_clObjet.pGetFenetre()->bPlateformeMobile()) taille.cx -= 2 * stGetEspacement(true).nMargeGaucheDroite;
        if (nType == TYPE_LIBELLE && pclChamp) { // on several lines
            LOGFONTW stPolice;
            CTReference<ITexteStyle>::Adopte(pclChamp->pGetPoliceSousObjet(PARTIE_TEXTE, 0))->GetPolice(stPolice);
            // Measured with the final width, so it must follow the margins. The larger height
            // wins: a label may grow for its lines but doesn't shrink.
            taille.cy = std::max(taille.cy, TailleTexteChamp(stPolice, clElement.sLitProp(PROP_LIBELLE), taille.cx).cy);
        }
    }
    if (nType == TYPE_COMBO || nType == TYPE_COMBOTABLE) taille.cx = std::min<LONG>(taille.cx, LARGEUR_COMBO);
    clElement.ModifieTaille(taille, true);
}

void CSCControleurFen::AdapteElementsGroupe(CSCSourceGroupeBase& clGroupe) const
{
    // A template for the group as a whole replaces the treatment of its elements. Otherwise they
    // are adapted in turn, except images that are decoration.
    if (!bAppliqueGabaritGroupe(clGroupe))
        for (CEBase* pcl : clGroupe.m_tabElements)
            if (!clGroupe.bDecor(pcl) || pcl->nGetTypeElement() != TYPE_IMAGE) AdapteElement(*pcl, GABARIT_USUEL);
    const bool bSeul = clGroupe.m_tabElements.size() == 1;
    const int nType = clGroupe.m_tabElements.front()->nGetTypeElement();
    const CFenPlateformeBase* pclPlateforme = m_clObjet.pGetFenetre()->pGetPlateforme();
    const int nPourcentage = pclPlateforme ? pclPlateforme->nGetPourcentageAffichage() : 100;
    // A lone image or toggle isn't scaled; the others go from the percentage of the catalogue to
    // that of the window's platform.
    if (!(bSeul && (nType == TYPE_IMAGE || nType == TYPE_BASCULE)))
        for (CEBase* pcl : clGroupe.m_tabElements)
            MetAEchelle(*pcl, clGroupe.m_clSource.nGetPourcentage(), nPourcentage);
    // After the scaling, so that the fitted size is the last word. Elements of a larger group
    // aren't fitted.
    if (bSeul) AdapteTaille(*clGroupe.m_tabElements.front());
}

void CSCControleurFenImageAnimee::AdapteElementsGroupe(CSCSourceGroupeBase& clGroupe) const
{
    // A lone button takes the named template, and then neither the scaling nor the fitting of the
    // base class takes place. If there are more controls, another type or no such template, the
    // base class does the work.
    const std::vector<CEBase*> tab = clGroupe.CollecteChamps();
    if (tab.size() != 1 || tab[0]->nGetTypeElement() != TYPE_BOUTON ||
        !bAppliqueGabaritNomme(*tab[0], u"BTN_Lien_Simple"))
        CSCControleurFen::AdapteElementsGroupe(clGroupe);
}

bool CSCControleurFen::bAppliqueGabaritNomme(CEBase& clElement, const char16_t* pszNom) const
{
    // Filled together with the template, which has to be applied with the sheet it was found in.
    const CGabaritFile* pclFeuille = nullptr;
    const CGabaritChamp* pst = pChercheGabarit(clElement, pszNom, &pclFeuille);
    return pst && bAppliqueGabaritChamp(clElement, pclFeuille, *pst, GABARIT_GARDETAILLE);
}

void CSCControleurFen::PrepareGroupe(CSCSourceGroupeBase& clGroupe)
{
    // The steps below change the elements in place. A second pass would scale them again, from a
    // size that has already been scaled.
    if (std::exchange(clGroupe.m_bPrepare, true)) return;
    // Comes before the adaptation, so that templates and sizes are worked out for the platform of
    // the edited window.
    clGroupe.m_clSource.pGetObjet()->AppliquePlateforme(m_clObjet.pGetPlateforme());
    AdapteElementsGroupe(clGroupe);
    for (CEBase* pcl : clGroupe.m_tabElements)
        if (pcl->nGetTypeElement() == TYPE_IMAGE) SuitNote(*pcl);
}

// ---- Picture --------------------------------------------------------------------------------------------------------

COLORREF CSCControleurFen::clGetFond() const
{
    return nResoutCouleur(m_clObjet.pGetFenetre()->nLitProp(PROP_COULEURFOND));
}

// Draws the ground as the edited window looks, from its middle.
void CSCControleurFen::DessineFond(CDC& clDC, SIZE taille, int nZoom) const
{
    constexpr int BORD = 30;
    const CEFenetre& clFenetre = *m_clObjet.pGetFenetre();
    clDC.FillSolidRect(0, 0, taille.cx, taille.cy, clGetFond());
    CAny clDegrade;
    const bool bDegrade = clFenetre.LitPropElement(PROP_ATTFONDDEGARDEFEN, clDegrade) && !clDegrade.bEstVide();
    const IObjetVivant* pclVivant = clFenetre.pGetObjetAssocie();
    // The plain colour is enough without image and gradient, and has to do when there is no live
    // object to draw the window.
    if ((clFenetre.sLitProp(PROP_IMAGEFOND).bEstVide() && !bDegrade) || !pclVivant) return;
    const SIZE tailleFenetre = clFenetre.GetTaille();
    // At least 1, as both are divisors below and a small window could give 0 or less.
    const LONG cx = std::max<LONG>(tailleFenetre.cx - 2 * BORD, 1), cy = std::max<LONG>(tailleFenetre.cy - 2 * BORD, 1);
    // Enlarged until the window without its borders covers the picture both ways. For a picture of
    // 600 x 100 and a window of 460 x 360, 400 x 300 remain; that asks for 150 and 33 percent, so
    // a zoom of 100 becomes 150.
    nZoom = std::max({nZoom, ::MulDiv(100, taille.cx, cx), ::MulDiv(100, taille.cy, cy)});
    const POINT ptMilieu{::MulDiv(tailleFenetre.cx / 2, nZoom, 100), ::MulDiv(tailleFenetre.cy / 2, nZoom, 100)};
    POINT ptAvant;
    ::SetViewportOrgEx(clDC, taille.cx / 2 - ptMilieu.x, taille.cy / 2 - ptMilieu.y, &ptAvant);
    {
        // In a block of its own, so that the zoom ends before the origin is put back.
        const CDCZoom clZoom(clDC, nZoom);
        pclVivant->Dessine(clDC, {0, 0, tailleFenetre.cx, tailleFenetre.cy});
    }
    ::SetViewportOrgEx(clDC, ptAvant.x, ptAvant.y, nullptr);
}

bool CSCControleurFen::bDessineApercuGroupe(CSCSourceGroupeBase& clGroupe, CSimpleBuffer& clImage, SIZE& taille,
                                            int nZoom)
{
    PrepareGroupe(clGroupe);
    const RECT rc = clGroupe.GetRectangle(true);
    // The size before the zoom, whereas the picture is zoomed: 200 x 80 at 50 percent gives a
    // picture of 100 x 40. It is set even when the drawing then fails.
    taille = rc.GetTaille();
    const SIZE tailleImage{::MulDiv(taille.cx, nZoom, 100), ::MulDiv(taille.cy, nZoom, 100)};
    CDCBitmapIO clDC;
    if (tailleImage.cx <= 0 || tailleImage.cy <= 0 || !clDC.bCree(tailleImage)) return false;
    // Outside the zoom below, because its size is already in pixels of the picture.
    DessineFond(clDC, tailleImage, nZoom);
    {
        const CDCZoom clZoom(clDC, nZoom);
        for (CEBase* pcl : clGroupe.m_tabElements) {
            // Moves the group so that its upper left corner lies at 0,0 of the picture.
            RECT rcElement = pcl->GetRect();
            ::OffsetRect(&rcElement, -rc.left, -rc.top);
            // Shown switched on. This writes to the element itself and stays there after the
            // drawing.
            if (pcl->nGetTypeElement() == TYPE_BASCULE) pcl->bEcritProp(PROP_VALEUR, 1);
            if (const IObjetVivant* pclVivant = pcl->pGetObjetAssocie()) pclVivant->Dessine(clDC, rcElement);
        }
    }
    return clDC.bCopieDansBuffer(clImage);
}

// ---- Drag -----------------------------------------------------------------------------------------------------------

std::unique_ptr<CSCActionOleDropFen> CSCControleurFen::pCreeAction(CSCSourceGroupeBase& clGroupe)
{
    // A group can get here without having been drawn, as when a gallery is created by its name.
    PrepareGroupe(clGroupe);
    return std::make_unique<CSCActionOleDropFen>(m_clObjet, clGroupe);
}

// What only served to show the control stays behind.
void CSCActionOleDropFen::PrepareElement(CEBase& clElement) const
{
    const int nType = clElement.nGetTypeElement();
    if (nType == TYPE_SAISIE) {
        clElement.bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(u""));
        const int nSaisie = clElement.nLitProp(PROP_TYPESAISIE);
        const CAny clMasque = clMasqueDefaut(nSaisie, clElement.nLitProp(PROP_ATTEURO));
        // Text keeps the mask of the catalogue. Other kinds get the default for their type,
        // provided there is one.
        if (nSaisie != SAISIE_TEXTE && !clMasque.bEstVide())
            clElement.bEcritPropTousAgencements(PROP_MASQUESAISIE, clMasque);
    }
    if (nType == TYPE_INTERRUPTEUR || nType == TYPE_SELECTEUR)
        for (int i = 0; CEBase* pclOption = clElement.pGetEnfantBase(i); ++i)
            pclOption->bEcritPropTousAgencements(PROP_IMAGE, CAny(u""));
    const CEFenetre& clFenetre = *m_clObjet.pGetFenetre();
    // Brings the arrangements into line with the window: those that are missing are added first,
    // then the surplus ones go. With 1 and 2 in the window and 1 and 5 in the element, 2 is added
    // and 5 removed.
    for (int i = 0; i < clFenetre.nGetNbAgencements(); ++i)
        if (const int nLangue = clFenetre.nGetNumeroAgencement(i); !clElement.bAgencementExiste(nLangue))
            clElement.AjouteAgencement(nLangue, true);
    // Runs backwards, since a removal moves the numbers that follow.
    for (int i = clElement.nGetNbAgencements() - 1; i >= 0; --i)
        if (const int nLangue = clElement.nGetNumeroAgencement(i); !clFenetre.bAgencementExiste(nLangue))
            clElement.SupprimeAgencement(nLangue);
}

bool CSCActionOleDropFen::bExecute()
{
    const std::vector<CEBase*> tab = m_clGroupe.CollecteChamps();
    if (tab.empty()) return false;
    for (CEBase* pcl : tab) PrepareElement(*pcl);
    const RECT rc = m_clGroupe.GetRectangle(false);
    // The point is the middle of the group: a rectangle from 10,20 to 110,60 gives 60,40. It is
    // measured after PrepareElement, which may have changed the elements.
    const CSourcePtr<COleChampDataSource> pclSource(new COleChampDataSource(
        m_clGroupe.m_clSource.pGetObjet(), tab, {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2}, false));
    CSCInfoDropBase().bPlaceDansDataSource(*pclSource);
    // A drag that was given up ends here, and the remembered tabs below are left alone.
    if (!bGlisseDepuisCurseur(*pclSource)) return false;
    for (const CEBase* pcl : tab) CFOngletBase::OublieOngletMemorise(pcl->nGetTypeElement());
    return true;
}
