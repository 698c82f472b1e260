/*
 * Keeps the styles of one sheet that suit a control type as rows, and tells when such a list no
 * longer fits. The constructor records the sheet's path, file date and number of styles, which
 * bCorrespond and bPerime later compare with the present ones. Each row holds its own copy of the
 * looks, from which its picture is drawn; it goes back to the live sheet only for its identity and
 * to create the command that applies the style.
 */
#include "styles/refresh/style_cache.h"

#include "base/buffers/growable_buffer.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "features/templates/template_style_commands.h"
#include "platform/host/interface/application/colours.h"
#include "templates/model/default_look.h"
#include "templates/model/standard_templates.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_name.h"

// ---- Items ----------------------------------------------------------------------------------------------------------

bool CCacheStyleItem::bMemeStyle(std::uint64_t qwFeuille, DWORD dwStyle) const
{
    std::uint64_t qwSienne = 0;
    DWORD dwSien = 0;
    // A row that gives no identity matches nothing, not even 0 and 0.
    return bGetIdentite(qwSienne, dwSien) && qwSienne == qwFeuille && dwSien == dwStyle;
}

void CCacheStyleItem::PrendApercu(const std::vector<BYTE>& tabOctets)
{
    // Empty bytes mean that no picture could be made; one taken earlier then stays.
    if (!tabOctets.empty()) m_clApercu.FixeBuffer(tabOctets.data(), static_cast<int>(tabOctets.size()));
}

// Runs inside the constructor of the cache, whose sheet is already set by then. Looks and name are
// copied here, so later drawing doesn't read the sheet. The cache is held by plain reference:
// whoever keeps a row has to keep its cache alive, too.
CCacheStyleItemGabarit::CCacheStyleItemGabarit(CCacheStyle& clCache, const CGabaritChamp& clStyle)
    : m_clCache(clCache),
      m_stStyle(&clCache.clGetFeuille(), clStyle),
      m_dwStyle(clStyle.dwIdentifiant),
      m_sNom(sGetNomAffichageStyle(&clCache.clGetFeuille(), clStyle))
{
}

CXYString CCacheStyleItemGabarit::sGetNomOrigine() const { return m_clCache.sGetNomOrigine(); }
COLORREF CCacheStyleItemGabarit::nGetCouleur() const { return m_clCache.nGetCouleurOrigine(); }
int CCacheStyleItemGabarit::nGetOrigine() const { return m_clCache.nGetOrigine(); }

bool CCacheStyleItemGabarit::bGetIdentite(std::uint64_t& qwFeuille, DWORD& dwStyle) const
{
    qwFeuille = m_clCache.clGetFeuille().qwGetIdentifiant();
    dwStyle = m_dwStyle;
    return true;
}

std::vector<BYTE> CCacheStyleItemGabarit::tabPrepareApercu(CApercuStyle& clApercu, SIZE taille) const
{
    CSimpleBuffer clOctets;
    const CTReference<IImagePeinture> clImage = clApercu.pDessine(m_stStyle, taille);
    // Drawing changes the control inside clApercu, so threads that draw at the same time each need
    // their own.
    if (!clImage || !clImage->bExporte(clOctets)) return {};
    return {clOctets.pGetDonnees(), clOctets.pGetDonnees() + clOctets.nGetTaille()};
}

// Null when the sheet has lost the style since.
std::unique_ptr<CFoncUtil> CCacheStyleItemGabarit::pCreeFonc(const CListeElementsBase& tabChamps) const
{
    CGabaritFile& clFeuille = m_clCache.clGetFeuille();
    const CGabaritChamp* pclStyle = clFeuille.pGetGabaritParIdentifiant(m_dwStyle);
    if (!pclStyle) return nullptr;
    return std::make_unique<CFoncChangeGabaritChamp>(tabChamps, &clFeuille, *pclStyle);
}

// ---- Cache ----------------------------------------------------------------------------------------------------------

CCacheStyle::CCacheStyle(CGabaritFile& clFeuille, int nType, bool bMode)
    : m_clFeuille(&clFeuille),
      m_nType(nType),
      m_bMode(bMode),
      m_sChemin(clFeuille.sGetChemin()),
      m_nNbStyles(std::as_const(clFeuille).tabGetChamps().size()),
      m_nOrigine(nCalculeOrigine()),
      m_sNomOrigine(sCalculeNom())
{
    // As long as the date can't be read, bPerime fails on the same read and reports the list as
    // out of date.
    if (!bLitDateFichier(m_sChemin, m_stDate)) m_stDate = {};
    for (const CGabaritChamp& clStyle : std::as_const(clFeuille).tabGetChamps())
        if (bTypesChampCompatibles(clStyle.nType, nType))
            m_tabItems.emplace_back(clCreeCompte<CCacheStyleItemGabarit>(*this, clStyle));
}

bool CCacheStyle::bCorrespond(const CGabaritFile& clFeuille, int nType, bool bMode) const
{
    // A sheet loaded again as another object still matches through its identifier, provided that
    // it has as many styles as before.
    const bool bMemeFeuille =
        m_clFeuille.pclGet() == &clFeuille || m_clFeuille->qwGetIdentifiant() == clFeuille.qwGetIdentifiant();
    // A spreadsheet takes the styles of tables, too, but not the other way round.
    const bool bMemesStyles = bTypesChampCompatibles(m_nType, nType) && bTypesChampCompatibles(nType, m_nType);
    return bMode == m_bMode && bMemeFeuille && bMemesStyles &&
           clFeuille.tabGetChamps().size() == m_nNbStyles; // read anew
}

bool CCacheStyle::bPerime() const
{
    stDATEFICHIER stDate;
    // The comparisons in memory come first, and the disk is read only when they find no
    // difference. A date that differs either way counts, as does a file that can't be read.
    // Changes that keep the number of styles show through the date once the sheet is saved.
    return std::as_const(*m_clFeuille).tabGetChamps().size() != m_nNbStyles ||
           !bMemeChemin(m_clFeuille->sGetChemin(), m_sChemin) || !bLitDateFichier(m_sChemin, stDate) ||
           nCompareDates(stDate, m_stDate) != 0;
}

// Called while the members are initialised: it needs m_clFeuille and m_sChemin, and sCalculeNom
// needs its result, so their order in the class matters.
int CCacheStyle::nCalculeOrigine() const
{
    if (bEstGabaritStandard(m_clFeuille.pclGet())) return ORIGINE_STANDARD;
    const CTReference<CGabaritFile> clProjet = pGetGabaritManager()->pGetFeuilleStyle();
    return clProjet && bMemeChemin(clProjet->sGetChemin(), m_sChemin) ? ORIGINE_PROJET : ORIGINE_GABARIT;
}

// A template is known by its folder, the project's sheet by its file.
CXYString CCacheStyle::sCalculeNom() const
{
    if (m_nOrigine == ORIGINE_STANDARD) return u"< Korvex >";
    const bool bGabarit = m_nOrigine == ORIGINE_GABARIT;
    // The folder loses its final separator first, so that its own name is the last part of the
    // path. Only a template's name has a version prefix to skip.
    CCheminLong clChemin(bGabarit ? m_clFeuille->GetRepertoireFichier() : m_sChemin);
    if (bGabarit) clChemin.RetireSeparateurFinal();
    clChemin.GardeNomSansExtension();
    return bGabarit ? pszSautePrefixeVersion(clChemin.pszGetTexte()) : clChemin.pszGetTexte();
}

COLORREF CCacheStyle::nGetCouleurOrigine() const
{
    // Indexed by origin: ORIGINE_PROJET, 2, gives role 89. nCalculeOrigine returns 1 to 3, so
    // entry 0 just fills the place of ORIGINE_AUCUNE, and there is none for ORIGINE_DISSOCIE.
    static constexpr int s_tabRoles[] = {0, 86, 89, 91};
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    return pclCouleurs ? pclCouleurs->nGetCouleur(s_tabRoles[m_nOrigine]) : nResoutCouleur(COULEUR_INVALIDE);
}
