/*
 * Ties three groups of controls, for the kind of list, its rows and its source, into one run of
 * pages and builds the list from them. Initialise fills the controls, nPageSuivante and bPrepare
 * follow the user through the pages, and LitChoix reads the answers from which pCreeContenu then
 * works. The kind is picked in m_clChoix but looked up through m_clConfiguration, so it is copied
 * across before the configuration is relied on. Sauve and Restaure pass the three groups through
 * one buffer in a fixed order.
 */
#include "wizards/windows/mobile_content_pages.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

CPagesContenuMobile::CPagesContenuMobile(const stPAGESCONTENU& st, CObjetFenetre& clObjet, CDocFenetre* pclDoc,
                                         IFOngletBase& clOnglet, IKXDialChamp& clParent)
    : m_stPages(st),
      m_clObjet(clObjet),
      m_pclDoc(pclDoc),
      m_clConfiguration(u"FENINT_ZoneContenuIOS", &clParent),
      m_clChoix(&clParent),
      m_clSource(m_clGestion, &clOnglet, &clParent)
{
    // m_clSource was constructed with m_clGestion, so m_clGestion has to stay declared before it.
    // The object must already have its main element, which is dereferenced here.
    m_clGestion.Initialise(stSourceLiaison(clObjet, *clObjet.pGetElementPrincipal()), clObjet.pGetProjet(), &clObjet,
                           pGetFiltreFoncObjet(&clObjet).pclGet());
    m_clGestion.FixeTypesRacinesDefaut();
}

void CPagesContenuMobile::Initialise()
{
    m_clChoix.RemplitListe();
    m_clSource.Initialise();
    m_clConfiguration.FixeContexte(m_clObjet, m_pclDoc);
    m_clConfiguration.Initialise();
    m_clConfiguration.FixeTypeContenu(CONTENU_ACTION);
}

// A kind that isn't in the table falls back to CONTENU_ACTION, which therefore has to be in it.
const STModeleZoneContenu& CPagesContenuMobile::stGetModele() const
{
    const STModeleZoneContenu* pst = pChercheModeleZoneContenu(m_clConfiguration.nGetTypeContenu());
    return pst ? *pst : *pChercheModeleZoneContenu(CONTENU_ACTION);
}

// Pages that the kind has no use for are left out. With pages 6, 7, 8, 9, a kind with content and
// binding goes 6, 7, 8, 9, then nFin; one with binding alone goes from 6 to 8; one with neither
// goes from 6 to nFin. The source page skips the last one when the rows are to be filled without a
// source.
int CPagesContenuMobile::nPageSuivante(int nPage, int nFin)
{
    constexpr int SANS_SOURCE = 2; // of "SEL_REMPLISSAGEZR"
    if (nPage == m_stPages.nGenre) {
        m_clConfiguration.FixeTypeContenu(m_clChoix.nGetChoix());
        if (stGetModele().bContenu) return m_stPages.nDescription;
        return stGetModele().bLiaison ? m_stPages.nSource : nFin;
    }
    if (nPage == m_stPages.nDescription) return stGetModele().bLiaison ? m_stPages.nSource : nFin;
    if (nPage == m_stPages.nSource)
        return m_clSource.nOnChangeRemplissage() == SANS_SOURCE ? nFin : m_stPages.nRubriques;
    return nPage == m_stPages.nRubriques ? nFin : 0;
}

bool CPagesContenuMobile::bPrepare(int nPage)
{
    if (nPage != m_stPages.nSource && nPage != m_stPages.nRubriques) return false;
    {
        // The source and the page after it are planes 1 and 2 of the same control. The guard makes
        // its context current, so that the plane changes there and not in the wizard's window.
        const CGardeContexteChamp clGarde(m_clSource);
        ChangePlanFenetre(nPage == m_stPages.nSource ? 1 : 2);
    }
    if (nPage == m_stPages.nSource) return true;
    const STDescriptionZoneContenu& st = m_clConfiguration.stGetConfiguration();
    const bool bGrilleLegendee = st.bDescriptionGrille() && st.nModeLibelleGrille;
    // The combos offered match what a row shows: a text, or the caption of a grid that has
    // captions, then a second text, then a picture.
    m_clSource.AfficheCombos(st.bAvecOption(OPTIONZONE_TEXTE) || bGrilleLegendee, st.nModeSousTexte != SOUSTEXTE_AUCUN,
                             st.nVignette != 0);
    return true;
}

void CPagesContenuMobile::LitChoix()
{
    m_clConfiguration.FixeTypeContenu(m_clChoix.nGetChoix());
    m_clChoix.bLitNbLignes();
    m_clSource.bLitValeurs();
}

CEBase* CPagesContenuMobile::pCreeContenu(const RECT& rc, bool bSousBarres, std::vector<CEBase*>* ptabCrees)
{
    // This happens before the list is made, so the window stops scrolling even when null is
    // returned.
    m_clObjet.pGetFenetre()->bEcritProp(PROP_ATTASCENSEURAUTO, 0); // the list scrolls by itself
    CPartiesZone tabParties{};
    CEBase* pclZone = m_clConfiguration.pCreeContenu(rc, m_clChoix.nGetNbLignes(), &tabParties);
    if (!pclZone) return nullptr;
    if (ptabCrees) ptabCrees->push_back(pclZone);
    // The list comes first in ptabCrees and the control around it second. Other kinds of list get
    // no such control, even under bars.
    if (bSousBarres && pCastCEChampZoneMultiligne(pclZone))
        if (CEBase* pclAutour = m_clConfiguration.pCreeSuperChampEnglobant(rc, *pclZone); pclAutour && ptabCrees)
            ptabCrees->push_back(pclAutour);
    // Binding comes last because it needs the parts that creation put into tabParties.
    if (stGetModele().bLiaison) m_clSource.AppliqueAuxChamps(tabParties);
    return pclZone;
}

// The order of the three writes is the format: Restaure has to read them back in the same order.
void CPagesContenuMobile::Sauve(CKXBuffer& clBuffer)
{
    m_clConfiguration.FixeTypeContenu(m_clChoix.nGetChoix());
    m_clChoix.bSauve(clBuffer);
    m_clConfiguration.bEcrit(clBuffer);
    m_clSource.bSauve(clBuffer);
}

void CPagesContenuMobile::Restaure(CKXBuffer& clBuffer, bool bMontre)
{
    m_clChoix.bRestaure(clBuffer, bMontre);
    m_clConfiguration.bLit(clBuffer, bMontre);
    m_clSource.bRestaure(clBuffer, bMontre);
}
