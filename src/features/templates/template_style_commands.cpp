#include "features/templates/template_style_commands.h"

#include "base/buffers/growable_buffer.h"
#include "base/host/host_services.h"
#include "editing/transfer/data_sources.h"
#include "elements/base/control_element.h"
#include "elements/base/view_hints.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/mfc/doc.h"
#include "platform/windows/kernel.h"
#include "templates/model/style_sheet_file.h"
#include "view/editview/window_view.h"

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
    const int nCodeAvant = m_clChamp.nCodeTypeCorrespondant(false);
    if (!m_clStyle.bDonneAChamp(m_clChamp, m_sRepertoire,
                                m_bPremiere ? CEChamp::LECTURE_GARDETAILLE : CEChamp::LECTURE_TOUT))
    {
        clAvant.bDonneAChamp(m_clChamp, m_sRepertoire, CEChamp::LECTURE_TOUT);
        m_clChamp.FixeCodeType(nCodeAvant);
        return false;
    }
    if (!std::exchange(m_bPremiere, false)) {
        m_clChamp.ModifieRect(m_rc);
        m_clChamp.FixeCodeType(m_nCodeType);
    }
    m_clChamp.AppliquePosition(true);
    m_rc = rcAvant;
    m_nCodeType = nCodeAvant;
    m_clStyle = std::move(clAvant);
    return CFoncDissocieGabaritChamp::bExecute(pclDoc, pclVue);
}

// ---- From data ------------------------------------------------------------------------------------------------------

namespace {
const CDeclareFoncUtil<CFoncAppliqueGabarit> s_clDeclaration(u"AppliqueGabaritPressePapier");
}

// The looks hang below an entry that tells their type.
void CFoncAppliqueGabarit::PrendDonnees(CEChamp& clChamp, COleDataObject& clDonnees)
{
    constexpr int DONNEE_LOOKS = 21;
    m_sChamp = clChamp.sGetNom();
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const HGLOBAL hBloc = pclGroupes ? clDonnees.GetGlobalData(g_cfGabaritKXGroup) : nullptr;
    if (!hBloc) return;
    const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes->pLitGroupe(hBloc);
    GlobalFree(hBloc);
    for (int i = 0; pclGroupe && !m_pclFonc && i < pclGroupe->nGetNbEntrees(); ++i) {
        CSimpleBuffer clLooks;
        const int nParent = pclGroupe->nGetParentEntree(i);
        if (nParent < 0 || !pclGroupe->bLitDonnee(i, DONNEE_LOOKS, clLooks)) continue;
        CGabaritChamp clStyle;
        clStyle.nType = pclGroupe->wGetTypeEntree(nParent);
        const auto* pOctets = static_cast<const BYTE*>(clLooks.pGetDonnees());
        clStyle.tabElement.assign(pOctets, pOctets + clLooks.nGetTaille());
        if (clChamp.bTypeCompatible(clStyle.nType))
            m_pclFonc = std::make_unique<CFoncChangeGabaritChamp>(clChamp, std::move(clStyle));
    }
}

void CFoncAppliqueGabarit::sGetDescription(CXYString& sTexte)
{
    sTexte = sChaineFormatee(u"application du gabarit sur '%s'", m_sChamp.sGetChaine());
}

bool CFoncAppliqueGabarit::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    auto* pclVueFenetre = dynamic_cast<CVueFenetre*>(pclVue);
    CEBase* pclElement = pclVueFenetre ? pclVueFenetre->pGetElementUnique() : nullptr;
    if (clParametres.nGetNbParametre() != 0 || !pclElement || !pclElement->pCastCEChamp()) return false;
    COleDataObject clDonnees;
    if (!clDonnees.AttachClipboard() || !clDonnees.IsDataAvailable(g_cfGabaritKXGroup)) {
        clParametres.FixeErreur(u"Pas de format dispo pour l'application de gabarit");
        return false;
    }
    PrendDonnees(*pclElement->pCastCEChamp(), clDonnees);
    return true;
}
