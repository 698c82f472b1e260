/*
 * Offers the host's patterns in a combo and in a popup, then adds the windows of the chosen one to
 * the list of new windows. Both views load through ChargePatterns and choose through
 * SelectionnePattern, which turns a row number into a pattern by its place in m_tabPatterns.
 * AppliquePattern then reads the elements of that pattern, and SuitElementCourant keeps
 * m_clElement in step with a row. Initialise has to come first, as it gives the service, the list
 * and the name of the combo.
 */
#include "wizards/new_window/rad_pattern_chooser.h"

#include "base/buffers/serialisation_buffer.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/restricted_project.h"
#include "wizards/new_window/new_window_list.h"

#include <algorithm>
#include <utility>

namespace {
constexpr const char16_t *POPUP = u"FPopupPatternRAD", *ZONE = u"ZR_PATTERNRAD", *IMAGE = u"ZR_PATTERNRAD.ATT_Image";
// The lowest version of a pattern on which bUtilisable, sGetLibelle and bInterfaceSeule, in that
// order, may be called. Each call to one of them must stay behind its test.
constexpr int VERSION_UTILISABLE = 2, VERSION_LIBELLE = 3, VERSION_INTERFACE = 5;

// A pattern below version 3, or one with an empty label, is shown under its name.
CXYString sGetLibellePattern(IInfoPattern& clPattern)
{
    const CXYString s = clPattern.nGetVersion() >= VERSION_LIBELLE ? clPattern.sGetLibelle() : CXYString();
    return s.bEstVide() ? clPattern.sGetNom() : s;
}
} // namespace

// Neither mobile windows nor those of .NET can be made from the models.
CGestionPatternRAD::CGestionPatternRAD(eGENERATION eGenre)
    : m_eGenre(eGenre), m_bClassique(!g_bModeMobile && !bProjetRestreint())
{
    constexpr UINT CLASSIQUE = 15294;
    m_sClassique = sTexteRessource(CLASSIQUE);
}

void CGestionPatternRAD::Initialise(IServiceModelesHote* pclService, CFDCNouvListe& clListe,
                                    const CXYString& sImageClassique, const CXYString& sCombo)
{
    m_pclService = pclService;
    m_pclListe = &clListe;
    m_sImageClassique = sImageClassique;
    m_sCombo = sCombo;
}

void CGestionPatternRAD::ChargePatterns(const tPLATEFORMES& tabPlateformes)
{
    // The patterns are asked for once and kept; the platforms of a later call then change nothing.
    // An empty result isn't remembered, so the next call asks again.
    if (!m_tabPatterns.empty() || !m_pclService) return;
    m_tabPatterns = m_pclService->tabGetPatterns(tabPlateformes);
    // What is refused here never gets a row, so the positions in the combo and the popup match
    // m_tabPatterns without gaps. For GENERATION_RID, a pattern of version 5 or more must be
    // interface only; an older one can't be asked and stays. Patterns without elements go too.
    std::erase_if(m_tabPatterns, [&](const CTReference<IInfoPattern>& cl) {
        const bool bRefuse =
            m_eGenre == GENERATION_RID && cl->nGetVersion() >= VERSION_INTERFACE && !cl->bInterfaceSeule();
        return bRefuse || (cl->nGetVersion() >= VERSION_UTILISABLE && !cl->bUtilisable()) || cl->nGetNbElements() <= 0;
    });
}

void CGestionPatternRAD::RemplitCombo(const tPLATEFORMES& tabPlateformes)
{
    ChargePatterns(tabPlateformes);
    nListeVide(m_sCombo);
    for (const auto& cl : m_tabPatterns) nListeAjoute(m_sCombo, sGetLibellePattern(*cl));
    // This choice has to come last: with three patterns it is row 4, which SelectionnePattern
    // finds beyond the table and takes as no pattern.
    if (m_bClassique) nListeAjoute(m_sCombo, m_sClassique);
    nListeSelectionne(m_sCombo, 1);
    SelectionnePattern(1);
}

void CGestionPatternRAD::SelectionneDernierPattern()
{
    const CXYString sDernier = m_pclService ? m_pclService->sGetDernierPattern() : CXYString();
    if (sDernier.bEstVide()) return;
    // The stored text is first looked for as it is shown. If that fails, it is compared with the
    // names, without regard to case, and the label of the match is looked for instead.
    int nPosition = nListeCherche(m_sCombo, sDernier);
    if (nPosition <= 0)
        for (const auto& cl : m_tabPatterns)
            if (_wcsicmp(cl->sGetNom(), sDernier) == 0) nPosition = nListeCherche(m_sCombo, sGetLibellePattern(*cl));
    if (nPosition > 0) nListeSelectionne(m_sCombo, nPosition);
}

CXYString CGestionPatternRAD::SelectionnePattern(int nPosition)
{
    // -1 keeps the current choice and just returns its text. Any other position drops the pattern
    // with its elements, so that AppliquePattern can't add the windows of the former one.
    if (nPosition != -1) {
        m_clPattern = nullptr;
        m_clElement = nullptr;
        m_tabElements.clear();
        if (nPosition >= 1 && nPosition <= static_cast<int>(m_tabPatterns.size()))
            m_clPattern = m_tabPatterns[nPosition - 1];
    }
    return m_clPattern ? sGetLibellePattern(*m_clPattern) : m_sClassique;
}

void CGestionPatternRAD::OnSelectionCombo() { SelectionnePattern(nLitValeurChamp(m_sCombo)); }

// ---- The popup ------------------------------------------------------------------------------------------------------

void CGestionPatternRAD::RemplitPopup(const tPLATEFORMES& tabPlateformes)
{
    ChargePatterns(tabPlateformes);
    int nChoisi = 0;
    for (const auto& cl : m_tabPatterns) {
        // The picture cell starts empty, since the image comes as bytes in memory and is written
        // into the row afterwards, if there is one.
        const int nLigne = nZoneRepeteeAjouteLigne(
            ZONE, std::vector<CXYString>{CXYString(), sGetLibellePattern(*cl), cl->sGetDescription()});
        if (const CTReference<CKXBuffer> clImage = cl->clGetImage())
            EcritValeurChampIndTypee(IMAGE, nLigne, clImage->pGetDonnees(), static_cast<int>(clImage->nGetTaille()));
        if (cl.pclGet() == m_clPattern.pclGet()) nChoisi = nLigne;
    }
    if (m_bClassique) {
        const int nLigne =
            nZoneRepeteeAjouteLigne(ZONE, std::vector<CXYString>{m_sImageClassique, m_sClassique, CXYString()});
        // No chosen pattern means that the classic row is the current one.
        if (!m_clPattern) nChoisi = nLigne;
    }
    if (nChoisi) nZoneRepeteeSelectionne(ZONE, nChoisi);
}

void CGestionPatternRAD::ChoixPopup()
{
    // The choice must be made before the popup closes: its text becomes the value that the popup
    // returns.
    const CXYString sChoix = SelectionnePattern(nLitValeurChamp(ZONE));
    EcritPropChamp(POPUP, PROP_VALEURRENVOYEE, sChoix);
    FermeFenetreEnCours();
}

// ---- Windows of the chosen pattern ----------------------------------------------------------------------------------

void CGestionPatternRAD::AppliquePattern()
{
    if (!m_clPattern || !m_pclListe) return;
    const int nAvant = m_pclListe->nNombreLignes();
    // The elements are read from the pattern the first time; applying it again reuses them. Null
    // elements are left out, so an index in m_tabElements can differ from the one in the pattern.
    const int nNombre = m_tabElements.empty() ? m_clPattern->nGetNbElements() : 0;
    for (int i = 0; i < nNombre; ++i)
        if (CTReference<IInfoPatternElt> cl = m_clPattern->pGetElement(i)) m_tabElements.push_back(std::move(cl));
    for (std::size_t i = 0; i < m_tabElements.size(); ++i) {
        IInfoPatternElt& cl = *m_tabElements[i];
        // The row carries its index in m_tabElements as text, "0" for the first, which is the
        // numbering that SuitElementCourant expects.
        const int nLigne =
            m_pclListe->nAjouteLigne(cl.sGetTitre(), {}, sFormate(u"%d", static_cast<int>(i)).c_str(), cl.sGetGroupe());
        if (const CTReference<CKXBuffer> clImage = cl.clGetImage())
            m_pclListe->EcritImageLigne(nLigne, clImage->pGetDonnees(), static_cast<int>(clImage->nGetTaille()));
    }
    m_clElement = nullptr;
    if (!m_tabElements.empty()) {
        m_pclListe->SelectionneLigne(std::max(nAvant, 1));
        m_clElement = m_tabElements.front();
    } else if (nAvant > 0) {
        m_pclListe->SelectionneLigne(1);
    }
}

void CGestionPatternRAD::SuitElementCourant(int nIndice)
{
    // A negative index means no element; one past the end leaves the current element as it was.
    if (nIndice < 0)
        m_clElement = nullptr;
    else if (nIndice < static_cast<int>(m_tabElements.size()))
        m_clElement = m_tabElements[nIndice];
}
