/*
 * Edits the properties of a style sheet by lending them to a window element. While the tab lives,
 * the window carries the sheet's values, so the window tab's base class can show and edit them;
 * the window's own values wait in m_tabAvant and return when the tab is destroyed. Applying sends
 * the changed properties to the sheet, which is then written to the window again.
 */
#include "description/tabs/window/template_tab.h"

#include "base/files/paths.h"
#include "description/tabs/window/window_preview.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "features/templates/template_controls.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "templates/model/style_sheet_file.h"
#include "view/document/window_document.h"

#include <algorithm>

CFOngletGabarit::CFOngletGabarit(CDocFenetre& clDoc, CEBase& clFenetre, HWND hParent, CGabaritFile& clFeuille)
    : CFOngletFen({&clDoc, clFenetre, hParent, u"OngletGabarit"}),
      m_clFeuille(clFeuille),
      m_clGarde(clDoc.pGetCheckDeleteThis())
{
    // The old values must be read before the sheet overwrites them. They are kept in the order of
    // tabGetProprietes, by which the destructor pairs them again.
    for (const int nId : CGabaritFile::tabGetProprietes()) m_tabAvant.push_back(clFenetre.LitPropValeur(nId));
    clFeuille.EcritProprietesElement(clFenetre);
}

CFOngletGabarit::~CFOngletGabarit()
{
    // The guard is asked before each write, so the window is left alone once its document is gone.
    for (std::size_t i = 0; m_clGarde->bVivant() && i < m_tabAvant.size(); ++i)
        clFenetre().bEcritPropTousAgencements(CGabaritFile::tabGetProprietes()[i], m_tabAvant[i]);
}

void CFOngletGabarit::nInitDialogue()
{
    CFOngletFen::nInitDialogue();
    CCheminLong clNom(m_clFeuille.sGetChemin());
    clNom.GardeNomSansExtension();
    EcritValeurChamp(pszGetNomChampPropriete(PROP_NOM), clNom.pszGetTexte());
    EcritValeurChamp(u"NOMPHYSIQUE", sAvecCheminsReels(m_clFeuille.sGetChemin().sGetChaine()).c_str());
}

// As much of the styles as a usual window would show.
void CFOngletGabarit::MontreApercu()
{
    constexpr SIZE TAILLE = {480, 420};
    if (m_pclApercu) m_pclApercu->clGetVivante().FixeTaille(TAILLE);
    CFOngletFen::MontreApercu();
}

// The name on show is that of the file, which only saving changes.
int CFOngletGabarit::nVerifieAvantApplication(bool bSimpleQuestion)
{
    const CXYString sMontre = sGetPropriete(PROP_NOM);
    SetProprieteTexte(PROP_NOM, pGetObjetFenetre()->sGetNom());
    const int nCode = CFOngletFen::nVerifieAvantApplication(bSimpleQuestion);
    SetProprieteTexte(PROP_NOM, sMontre);
    return nCode;
}

bool CFOngletGabarit::bAppliqueModifications()
{
    // The two lists of changes run in parallel, and properties that the sheet does not hold are
    // passed over. With none left, this succeeds without running a modification.
    CFoncLooksGabarit::CLooks tabLooks;
    for (std::size_t i = 0; i < m_tabProprietesModifiees.size(); ++i)
        if (std::ranges::count(CGabaritFile::tabGetProprietes(), m_tabProprietesModifiees[i]))
            tabLooks.emplace_back(m_tabProprietesModifiees[i], m_tabValeursModifiees[i].clValeur);
    return tabLooks.empty() ||
           bExecuteModification(std::make_unique<CFoncLooksGabarit>(m_clFeuille, std::move(tabLooks)));
}

bool CFOngletGabarit::ApresApplication(bool bApplique)
{
    if (bApplique) m_clFeuille.EcritProprietesElement(clFenetre());
    return CFOngletFen::ApresApplication(bApplique);
}
