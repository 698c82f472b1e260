/*
 * Edits display options together with image paths, in one of two forms: a property modifier brings
 * a table with a value for each language, its absence a single path. Values are loaded into the
 * members before opening, nInitDialogue writes them to the controls, and Valide reads them back
 * for the caller to collect. m_pclModifieur decides the form in all these steps. The option combos
 * are handled by m_clOptions, which exchanges whole records with m_stOptions.
 */
#include "dialogs/pictures/image_options_dialog.h"

#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "dialogs/pictures/image_browser.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/looks/control_pictures.h"
#include "elements/properties/property_modifier.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_context.h"

namespace {
constexpr const char16_t *IMAGE = u"IMAGE", *TABLE = u"TABLE_", *COLONNE = u"COLCHAINE";
} // namespace

CFOptionAffImage::CFOptionAffImage(int nPropOptions, int nPropImage, int nType, CProprieteModifieur* pclModifieur,
                                   HWND hParent, DWORD dwParties)
    : CKXDialogPilot(u"OPTIONIMAGEMULTI", hParent),
      m_clOptions(dwParties),
      m_nIdTitre(TEXTE_DESCRIPTIONIMAGE),
      m_nPropOptions(nPropOptions),
      m_nPropImage(nPropImage),
      m_nType(nType),
      m_pclModifieur(pclModifieur)
{
}

CFOptionAffImage::CFOptionAffImage(UINT nIdTitre, const stOPTIONAFFIMAGE& stOptions, HWND hParent, DWORD dwParties)
    : CKXDialogPilot(u"OPTIONIMAGESIMPLE", hParent),
      m_stOptions(stOptions),
      m_clOptions(dwParties),
      m_nIdTitre(nIdTitre)
{
}

CFOptionAffImage::CFOptionAffImage(UINT nIdTitre, const CAny& clOptions, HWND hParent, DWORD dwParties)
    : CFOptionAffImage(nIdTitre, stOptionAffImageDepuisAny(clOptions), hParent, dwParties)
{
}

CKXDialog::tACTIONS CFOptionAffImage::pGetTableActions()
{
    // Made at the first call and shared by all instances, so it must not depend on one of them. It
    // starts from the base's actions to keep them.
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"PIM", &CFOptionAffImage::OnParcourt},
                                                                    {u"OPTIONIMG", &CFOptionAffImage::OnOptionImage}});
    return s_cl;
}

// ---- With the tab --------------------------------------------------------------------------------------------------

void CFOptionAffImage::LitOptions(CProprieteModifieur& clModifieur)
{
    // With -1 or a failed read, m_stOptions keeps what it held.
    if (CAny clValeur; m_nPropOptions != -1 && clModifieur.bLitValeurPropriete(m_nPropOptions, m_nType, clValeur))
        m_stOptions = stOptionAffImageDepuisAny(clValeur);
}

void CFOptionAffImage::EcritOptions(CProprieteModifieur& clModifieur) const
{
    if (m_nPropOptions != -1)
        clModifieur.AfficheValeurPropriete(m_nPropOptions, m_nType, clEcritEnregistrement(m_stOptions));
}

void CFOptionAffImage::LitValeursMulti(CProprieteModifieur& clModifieur, const char16_t* pszChamp)
{
    // Without a control name the images come from the property itself, otherwise from the property
    // found for that control. If none is found, m_tabValeurs stays as it was, but the options are
    // still read.
    if (!pszChamp)
        clModifieur.bLitValeursPropriete(m_nPropImage, m_nType, m_tabValeurs);
    else if (const auto stProp = clModifieur.stGetProprieteDans(m_nPropImage, pszChamp))
        clModifieur.bLitValeurs(*stProp, m_nType, m_tabValeurs, false);
    LitOptions(clModifieur);
}

void CFOptionAffImage::EcritValeursMulti(CProprieteModifieur& clModifieur, const char16_t* pszChamp) const
{
    if (!pszChamp)
        clModifieur.AfficheValeursPropriete(m_nPropImage, m_nType, m_tabValeurs);
    else if (const auto stProp = clModifieur.stGetProprieteDans(m_nPropImage, pszChamp))
        clModifieur.AfficheValeurs(*stProp, m_nType, m_tabValeurs);
    EcritOptions(clModifieur);
}

void CFOptionAffImage::FixeValeursMulti(const std::vector<stANYMULTI>& tabValeurs)
{
    m_tabValeurs = tabValeurs;
    if (m_pclModifieur) LitOptions(*m_pclModifieur);
}

void CFOptionAffImage::GetValeursMulti(std::vector<stANYMULTI>& tabValeurs) const
{
    tabValeurs = m_tabValeurs;
    // Although const, this writes the options through the modifier; the images only go to the
    // caller.
    if (m_pclModifieur) EcritOptions(*m_pclModifieur);
}

// ---- The window ----------------------------------------------------------------------------------------------------

void CFOptionAffImage::nInitDialogue()
{
    EcritValeurChamp(u"RADTITRE", sTexteRessource(m_nIdTitre));
    // Goes through the bits 0x1, 0x2, 0x4, 0x8 and 0x10; 0x20 lies outside OPTIMAGE_TOUT (0x1F)
    // and ends the loop.
    for (DWORD dwPartie = 1; dwPartie & OPTIMAGE_TOUT; dwPartie <<= 1)
        if (!m_clOptions.bEdite(dwPartie)) DesactiveChamp(m_clOptions.sGetChamp(dwPartie));
    // bEdite is true when at least one bit matches, so the group shows as soon as one part is
    // edited.
    AfficheMasqueChamp(u"GR_AFFICHAGE", m_clOptions.bEdite(OPTIMAGE_TOUT));
    m_clOptions.Remplit();
    m_clOptions.Selectionne(m_stOptions);
    if (m_pclModifieur) {
        if (const auto stProp = m_pclModifieur->stGetProprieteDans(m_nPropImage, TABLE))
            m_pclModifieur->EcritValeursControle(*stProp, CONTROLE_TABLEML2, m_tabValeurs);
        nChampReprendSaisie(TABLE);
    } else if (bChampExiste(IMAGE)) {
        EcritValeurChamp(IMAGE, m_sImage);
        AfficheMasqueChamp(u"GR_IMAGE", !m_sImage.bEstVide()); // who gives none wants none back
    }
    // Comes after the selections, because it brings the combos in line with them; the OPTIONIMG
    // action repeats it later.
    m_clOptions.MajEtatChamps();
    if (!m_bModifiable) {
        FixeEtatChamp1SiExiste(u"GR_DROITTKQ");
        DesactiveChamp(u"BTN_OK");
    }
    CKXDialogPilot::nInitDialogue();
}

void CFOptionAffImage::OnParcourt()
{
    if (!m_bModifiable) return;
    const int nLigne = m_pclModifieur ? std::max(1, nLitValeurChamp(TABLE)) : 0;
    char16_t szChemin[CParcoursImageFen::nTAILLE_CHEMIN_IMAGE];
    // The buffer goes both ways: it holds the current path when browsing starts and the chosen one
    // afterwards.
    nCopieChaineCapacite(szChemin, std::size(szChemin),
                         nLigne ? sLitValeurChampInd(COLONNE, nLigne) : sLitValeurChamp(IMAGE));
    CFilterFoncGenContextFen clContexte;
    CParcoursImageFen clParcours;
    clParcours.FixeContexte(&clContexte);
    clParcours.AjouteRepertoire(m_sRepertoire);
    // A cancelled choice or an empty result leaves the control untouched, so browsing can't erase
    // an image.
    if (clParcours.ChoisitImage(szChemin) && *szChemin)
        nLigne ? EcritValeurChampInd(COLONNE, nLigne, szChemin) : EcritValeurChamp(IMAGE, szChemin);
}

void CFOptionAffImage::Valide()
{
    // Taken before Lit overwrites the member, to tell at the end whether the options changed.
    const stOPTIONAFFIMAGE stAvant = m_stOptions;
    m_clOptions.Lit(m_stOptions);
    if (m_pclModifieur) {
        if (const auto stProp = m_pclModifieur->stGetProprieteDans(m_nPropImage, TABLE)) {
            m_tabValeurs.clear();
            for (const int nLangue : m_pclModifieur->tabGetNumerosLangues()) {
                // New for each language, so a read that sets nothing can't pass on the value of
                // the language before.
                CAny clValeur;
                m_pclModifieur->LitValeurControle(*stProp, CONTROLE_TABLEML2, clValeur, nLangue, false);
                m_tabValeurs.push_back({nLangue, clValeur});
            }
        }
        // This form validates without comparing; the test for changes below serves the simple
        // form.
        return CKXDialogPilot::Valide();
    }
    const CXYString sImage = bChampExiste(IMAGE) ? sLitValeurChamp(IMAGE) : m_sImage;
    // Paths must differ both as texts and for bMemeChemin, so another spelling of the same path
    // isn't a change and m_sImage keeps the old one.
    const bool bAutreImage = !(sImage == m_sImage) && !bMemeChemin(sImage, m_sImage);
    if (bAutreImage) m_sImage = sImage;
    // With neither a new image nor changed options, OK ends as a cancel, which spares the caller a
    // useless update.
    bAutreImage || m_stOptions != stAvant ? CKXDialogPilot::Valide() : Annule();
}
