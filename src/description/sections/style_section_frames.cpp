// The popups in which the details of a frame are edited.

#include "base/host/kept_paths.h"
#include "description/framework/tab_base.h"
#include "description/sections/style_section.h"
#include "dialogs/frames/nine_image_dialog.h"
#include "dialogs/pictures/image_popups.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/looks/control_pictures.h"
#include "features/filters/feature_filters.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "styles/parts/frame_caption_parts.h"

#include <bit>

namespace {

constexpr const char16_t *LARGEUR_ARRONDI = u"LARGEURARRONDI", *HAUTEUR_ARRONDI = u"HAUTEURARRONDI";
constexpr const char16_t *IMAGE = u"IMAGECADRE", *NB_ETATS = u"IMAGECADRE_ETAT", *DEBORDEMENT = u"DEBORDEMENT";
// The position in this array is the index passed to sGetImage and FixeImage, so reordering the
// entries would swap the two images.
constexpr int IMAGES_ASCENSEUR[] = {PROP_ATTIMAGESTYLEASCV, PROP_ATTIMAGESTYLEASCH}; // as the part counts them
// Each control is tied to one side of the RECT, and both filling and reading go through this
// table: SAI_BlancHaut, for example, stands for rc.top. OnMarges relies on all four sides being
// listed, because its RECT has no initial values.
constexpr std::pair<const char16_t*, LONG RECT::*> MARGES[] = {{u"SAI_BlancHaut", &RECT::top},
                                                               {u"SAI_BlancGauche", &RECT::left},
                                                               {u"SAI_BlancBas", &RECT::bottom},
                                                               {u"SAI_BlancDroite", &RECT::right}};

// The values of a nine-image frame travel together because EcritCadreImage takes all of them. A
// caller that changes only one reads the others here first and hands them back as they were.
struct stCADREIMAGE
{
    CXYString sImage;
    stDECOR9IMAGE stDecor;
    int nNbEtats = 1, nDebordement = 0;

    // False means that the part gave no such values; callers then stop before they touch a control
    // or the looks.
    bool bLit(CStyleElement& clPartie, IApparence& clLooks)
    {
        return clPartie.bLitCadreImage(clLooks, &sImage, &stDecor, &nNbEtats, &nDebordement);
    }
};

} // namespace

// ---- Rounded frames -------------------------------------------------------------------------------------------------

void CSectionStyle::OnInitArrondi()
{
    double dHauteur = 0, dLargeur = 0;
    // The height comes before the width here and in EcritArrondi and SetArrondi. Both are doubles,
    // so a swap would compile unnoticed.
    if (!bPret() || !pCourant()->bLitArrondi(clLooks(), dHauteur, dLargeur)) return;
    EcritValeurChampReel(LARGEUR_ARRONDI, dLargeur);
    EcritValeurChampReel(HAUTEUR_ARRONDI, dHauteur);
}

void CSectionStyle::OnArrondi()
{
    if (!bPret()) return;
    const double dHauteur = pLitValeurChampReel(HAUTEUR_ARRONDI), dLargeur = pLitValeurChampReel(LARGEUR_ARRONDI);
    // The looks and the part each receive the values, so that they agree by the time the preview
    // is redrawn.
    pCourant()->EcritArrondi(clLooks(), dHauteur, dLargeur);
    pCourant()->SetArrondi(dHauteur, dLargeur);
    m_clOnglet.RafraichitApercu();
}

// ---- Image inputs ---------------------------------------------------------------------------------------------------

CFDCParentPopupConteneurSaisieImageEd& CSectionStyle::clNouveauConteneur()
{
    // The former container goes before the new one is built; a plain assignment would let both
    // exist for a moment over the same fields. References and pointers to the former one are
    // invalid from here on.
    DetruitConteneur();
    m_pclConteneur = std::make_unique<CFDCParentPopupConteneurSaisieImageEd>(&m_clOnglet.clGetChamps());
    return *m_pclConteneur;
}

void CSectionStyle::InitialiseConteneur()
{
    // Call this after clNouveauConteneur and once every image input has been added: it needs a
    // container.
    m_pclConteneur->FixeInitialise(false, false);
    m_pclConteneur->InitChamps();
    m_pclConteneur->ApresInitChamps();
}

void CSectionStyle::DetruitConteneur() { m_pclConteneur.reset(); }

// The label holds a pattern for the width and the height that such an image should have.
void CSectionStyle::AfficheTailleImageRupture()
{
    constexpr const char16_t* LIBELLE = u"LIB_TaillePlusMoinsRupture";
    constexpr DWORD CIBLES_BUREAU = 0x311F;
    if (!bChampExiste(LIBELLE)) return;
    // Without a filter the mask is 0, and then bMobile decides instead of the targets.
    const DWORD dwCibles = m_clOnglet.pGetFiltreFonc() ? m_clOnglet.pGetFiltreFonc()->nGetMasqueCible() : 0;
    // One bit in common with CIBLES_BUREAU is enough for the smaller size. A mask of 0x0020 shares
    // none and gives 24 by 12; 0x0120 shares 0x0100 and gives 18 by 9.
    const SIZE taille = (dwCibles ? !(dwCibles & CIBLES_BUREAU) : bMobile()) ? SIZE{24, 12} : SIZE{18, 9};
    CXYString sTexte;
    // The label's own text serves as the pattern and is then overwritten by the result, so the
    // placeholders are gone after the first pass.
    nFormateMessageDansXYString(sLitValeurChamp(LIBELLE), sTexte, Arguments(taille.cx, taille.cy));
    EcritValeurChamp(LIBELLE, sTexte);
    AfficheChamp(LIBELLE);
}

// ---- Frames of nine images ------------------------------------------------------------------------------------------

void CSectionStyle::EcritCadreImage(const CXYString& sImage, const stDECOR9IMAGE& stDecor, int nNbEtats,
                                    int nDebordement)
{
    pCourant()->EcritCadreImage(clLooks(), sImage, stDecor, nNbEtats, nDebordement);
    pCourant()->SetCadreImage(sImage, stDecor, nNbEtats, nDebordement);
}

// Filling goes through the tab rather than straight to bRemplitCadreImage, just as OnCadreImage
// reads through the tab.
void CSectionStyle::OnInitCadreImage() { m_clOnglet.RemplitCadreImage(); }

bool CSectionStyle::bRemplitCadreImage()
{
    stCADREIMAGE st;
    // The part is read before anything is built, so a false return leaves the existing container
    // and the controls as they were.
    if (!bPret() || !st.bLit(*pCourant(), clLooks())) return false;
    const CTReference<CSaisieImageFDCOptionBase> pclOptions = m_clOnglet.pCreeSaisieImage();
    pclOptions->RemplaceParValeurUnique(pCourant()->nGetTypeImageCadre());
    pclOptions->FixeNbEtatsChamp(NB_ETATS);
    pclOptions->AjouteRetourCatalogue(this, &CSectionStyle::OnImageDuCatalogue);
    pclOptions->AjouteChangeChemin(this, &CSectionStyle::OnCheminCadre);
    clNouveauConteneur().AjouteSaisieImage(IMAGE, pclOptions);
    InitialiseConteneur();

    EcritValeurChamp(IMAGE, st.sImage);
    EcritValeurChampEntier(NB_ETATS, st.nNbEtats);
    EcritValeurChampEntier(DEBORDEMENT, st.nDebordement);
    // The control is hidden only after its value has been written, so LitCadreImage still finds
    // the part's own value in it.
    if (pCourant()->dwGetOptions() & ELTSTYLE_SANSDEBORDEMENT) MasqueChamp(u"GR_DEBORDEMENT");
    return true;
}

// An image path that was typed is kept as those that are chosen.
CXYString CSectionStyle::sImageGardee(const char16_t* pszChamp) const
{
    return sCheminGarde(sLitValeurChamp(pszChamp), m_clOnglet.sGetRepertoireImagesDefaut());
}

void CSectionStyle::LitCadreImage()
{
    // The current values are read first for the sake of stDecor, which none of these controls
    // holds; the path, the number of states and the overflow come from the controls.
    if (stCADREIMAGE st; bPret() && st.bLit(*pCourant(), clLooks()))
        EcritCadreImage(sImageGardee(IMAGE), st.stDecor, nLitValeurChamp(NB_ETATS), nLitValeurChamp(DEBORDEMENT));
}

void CSectionStyle::OnCadreImage()
{
    m_clOnglet.LitCadreImage();
    m_clOnglet.RafraichitApercu();
}

void CSectionStyle::OnCheminCadre(const ISaisieImageFDCOption::STUserChangeChemin*)
{
    // The guard lasts until the end of the method, so it covers both the reading of the controls
    // and the refresh of the preview.
    const CGardeContexteChamp clContexte(*m_pclConteneur);
    OnCadreImage();
}

// An image of the catalogue brings its margins.
void CSectionStyle::OnImageDuCatalogue(ISaisieImageFDCRetourCatalogue* pstRetour)
{
    stCADREIMAGE st;
    if (!pstRetour->tabDescription || !bPret() || !st.bLit(*pCourant(), clLooks())) return;
    // Only the margins change; the path, states and overflow are written back as read. The
    // bit_cast copies the description byte for byte and compiles only while both types have the
    // same size.
    EcritCadreImage(st.sImage, std::bit_cast<stDECOR9IMAGE>(*pstRetour->tabDescription), st.nNbEtats, st.nDebordement);
    m_clOnglet.RafraichitApercu();
}

void CSectionStyle::OnDecor9Image()
{
    stCADREIMAGE st;
    if (!bPret() || !st.bLit(*pCourant(), clLooks())) return;
    const CEBase& clElement = *m_clOnglet.m_pclElement;
    // The dialog gets the path resolved by sCheminImage, while the path as stored is what goes
    // back to the part. The number of states becomes the number of columns.
    CFDecor9Image clDecor(sCheminImage(clElement, st.sImage), clElement.GetRectLocal(), st.stDecor,
                          {.nMode = 0, .nColonnes = st.nNbEtats}, pHandleFenetreEnCours(), m_clOnglet.pGetFiltreFonc());
    // Nothing has been written up to here, so a cancelled dialog leaves the frame unchanged.
    if (clDecor.nOuvreModal() != DIALOGUE_VALIDE) return;
    EcritCadreImage(st.sImage, clDecor.stGetDecor(), st.nNbEtats, st.nDebordement);
    m_clOnglet.RafraichitApercu();
}

// ---- Images of a scroll bar -----------------------------------------------------------------------------------------

void CSectionStyle::OnInitImagesAscenseur()
{
    constexpr unsigned GENRE_ASCENSEUR = 16;
    // This is null for another kind of part and also when there is no part. The popup is still
    // built then, but its image fields are not filled.
    const auto* pclAscenseur = dynamic_cast<const CStyleElementBaseAscenseur*>(pCourant());
    const CTReference<CSaisieImageFDCOptionBase> pclOptions = m_clOnglet.pCreeSaisieImage();
    pclOptions->RemplaceParValeurUnique(GENRE_ASCENSEUR);
    pclOptions->AjouteChangeChemin(this, &CSectionStyle::OnCheminAscenseur);
    CFDCParentPopupConteneurSaisieImageEd& clConteneur = clNouveauConteneur();
    // Both inputs share one set of options, so a change in either ends up in OnCheminAscenseur.
    for (const int nId : IMAGES_ASCENSEUR) clConteneur.AjouteSaisieImage(pszGetNomChampPropriete(nId), pclOptions);
    InitialiseConteneur();
    for (int i = 0; pclAscenseur && i < std::ssize(IMAGES_ASCENSEUR); ++i)
        EcritValeurChamp(pszGetNomChampPropriete(IMAGES_ASCENSEUR[i]), pclAscenseur->sGetImage(i));
    m_clOnglet.DesactiveGroupesSpecifiques();
}

void CSectionStyle::OnCheminAscenseur(const ISaisieImageFDCOption::STUserChangeChemin*)
{
    auto* pclAscenseur = dynamic_cast<CStyleElementBaseAscenseur*>(pCourant());
    if (!pclAscenseur) return;
    const CGardeContexteChamp clContexte(*m_pclConteneur);
    // The callback does not look at which path changed, so both are read again.
    for (int i = 0; i < std::ssize(IMAGES_ASCENSEUR); ++i)
        pclAscenseur->FixeImage(i, sImageGardee(pszGetNomChampPropriete(IMAGES_ASCENSEUR[i])));
    // The part must hold both images before it writes its state to the looks.
    pclAscenseur->EcritEtatSource(clLooks());
    m_clOnglet.RafraichitApercu();
}

// ---- Margins around a frame, which its button keeps -----------------------------------------------------------------

void CSectionStyle::OnInitMarges()
{
    if (!bPret()) return;
    const RECT rc = LitRectTexte(pCourant()->sGetNomControleMarges());
    for (const auto& [pszChamp, pCote] : MARGES) EcritValeurChampEntier(pszChamp, rc.*pCote);
}

void CSectionStyle::OnMarges()
{
    if (!bPret()) return;
    RECT rc;
    for (const auto& [pszChamp, pCote] : MARGES) rc.*pCote = nLitValeurChamp(pszChamp);
    // OnInitMarges reads this text and not the looks, so without this line a reopened popup would
    // show the former margins.
    EcritRectTexte(pCourant()->sGetNomControleMarges(), rc);
    pCourant()->EcritMarges(clLooks(), rc);
    pCourant()->SetMarges(rc);
    m_clOnglet.RafraichitApercu();
}
