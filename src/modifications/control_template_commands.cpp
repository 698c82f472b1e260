#include "modifications/control_template_commands.h"

#include "elements/base/control_element.h"
#include "elements/base/view_hints.h"
#include "platform/mfc/doc.h"
#include "templates/style_sheet_file.h"

CFoncDissocieGabaritChamp::CFoncDissocieGabaritChamp(CEChamp& clChamp) : m_clChamp(clChamp)
{
    m_clLien.FixeTypeElement(clChamp.nGetTypeElement());
}

bool CFoncDissocieGabaritChamp::bExecute(CDocument* pclDoc, CView*)
{
    std::swap(m_clChamp.clGetSurchargesStyle(), m_clLien);
    m_clChamp.clGetSurchargesStyle().MiseAJourBlocInfo(m_clChamp.clGetInfo());
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

void CFoncDissocieGabaritChamp::sGetDescription(CXYString& sTexte)
{
    sTexte = sChaineFormatee(u"changement d'aspect de '%s'", m_clChamp.sGetNom().sGetChaine());
}

CFoncChangeGabaritChamp::CFoncChangeGabaritChamp(CEChamp& clChamp, const CGabaritFile& clGabarit,
                                                 const CGabaritChamp& clStyle)
    : CFoncDissocieGabaritChamp(clChamp), m_clStyle(clStyle), m_sRepertoire(clGabarit.GetRepertoireFichier())
{
    m_clLien.InitialiseDepuisGabarit({clGabarit.qwGetIdentifiant(), clStyle.dwIdentifiant, clStyle.dwCRC}, clStyle.sNom,
                                     false);
}

// A style leaves the control its size and what else is its own; what is given back is given whole.
bool CFoncChangeGabaritChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!m_clChamp.bTypeCompatible(m_clStyle.nType)) return false;
    CGabaritChamp clAvant;
    clAvant.PrendChamp(m_clChamp, m_sRepertoire);
    const RECT rcAvant = m_clChamp.GetRect();
    if (!m_clStyle.bDonneAChamp(m_clChamp, m_sRepertoire,
                                m_bPremiere ? CEChamp::LECTURE_GARDETAILLE : CEChamp::LECTURE_TOUT))
    {
        clAvant.bDonneAChamp(m_clChamp, m_sRepertoire, CEChamp::LECTURE_TOUT);
        return false;
    }
    if (!std::exchange(m_bPremiere, false)) m_clChamp.ModifieRect(m_rc);
    m_clChamp.AppliquePosition(true);
    m_rc = rcAvant;
    m_clStyle = std::move(clAvant);
    return CFoncDissocieGabaritChamp::bExecute(pclDoc, pclVue);
}
