#include "checks/audit/style_template_checks.h"

#include "checks/audit/disabled_finding_kinds.h"
#include "checks/audit/project_audit.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "templates/model/template_layers.h"
#include "templates/update/project_update.h"

#include <algorithm>

namespace {
constexpr stCONTROLEAUDIT CONTROLE_STYLES{.nIdentifiant = 51, .nNiveau = 5, .nIdTitre = 20938, .nOption21 = 0};
constexpr stCONTROLEAUDIT CONTROLE_MODELES{
    .nIdentifiant = 18, .nNiveau = 4, .nIdTitre = 18431, .nOption21 = 0, .nOption22 = 1};
constexpr UINT TEXTE_PASAJOUR = 18556;
constexpr int s_tabSansStyle[] = {TYPE_IMAGE,         TYPE_FORME,        TYPE_FENETREINTERNE, TYPE_SUPPORTFENETRE,
                                  TYPE_SUPPORTMODELE, TYPE_MODELECHAMPS, TYPE_LAYOUT};
} // namespace

// ---- Styles ---------------------------------------------------------------------------------------------------------

bool bStyleDissocie(const CObjetFenetre& clObjet, const CEBase& clElement)
{
    return clObjet.pGetFenetre()->qwGetIdentifiantGabarit() != 0 && !bEstElementSpecial(clElement) &&
           const_cast<CEBase&>(clElement).pCastCEChamp() && clElement.bEstChamp() &&
           std::ranges::find(s_tabSansStyle, clElement.nGetTypeElement()) == std::end(s_tabSansStyle) &&
           clElement.clGetSurchargesStyle().GetGabarit().dwA == 0;
}

CTReference<CDesactivationBase> CElemAuditStatiqueStyleDissocie::pCreeDesactivation() const
{
    return clCreeCompte<CDesactivationStyleDissocie>();
}

CIAS_StyleDissocie::CIAS_StyleDissocie(CConcentrateurAuditStatique& clConcentrateur)
    : CControleFenetres(CONTROLE_STYLES, clConcentrateur)
{
}

const STTypeDesactivation* CIAS_StyleDissocie::pstGetDesactivation() const
{
    return &CDesactivationStyleDissocie::TYPE;
}

void CIAS_StyleDissocie::Reinitialise()
{
    CControleFenetres::Reinitialise();
    m_nChamps = 0;
}

void CIAS_StyleDissocie::AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int)
{
    if (bStyleDissocie(clObjet, clElement))
        AjouteResultat(clCreeCompte<CElemAuditStatiqueStyleDissocie>(), clObjet, clElement);
}

bool CIAS_StyleDissocie::bFinComptage()
{
    TermineComptage(m_nChamps);
    return m_nChamps != m_nChampsAvant;
}

CXYString CIAS_StyleDissocie::GetResume() { return sResumeFenetres(m_nChamps, {20897, 19699, 20898, 0}); }

// ---- Templates ------------------------------------------------------------------------------------------------------

CIAS_ModelesPasAJours::CIAS_ModelesPasAJours() : CInfoAuditStatiqueFenBase(CONTROLE_MODELES) {}

void CIAS_ModelesPasAJours::Actualise(int)
{
    std::vector<CXYString> tabNoms;
    const bool bChoisis = pGetClientAudit() && pGetClientAudit()->bElementsChoisis();
    if (bChoisis) ListeElementsProjet(tabNoms);
    m_nElements = CReactualisationTemplate().nCompteElementsPasAJour(bChoisis ? &tabNoms : nullptr);
    FixeAucunResultat(m_nElements <= 0);
}

int CIAS_ModelesPasAJours::AfficheResultats(HWND) { return CReactualisationTemplate().bMajTousModeles(false, true); }

CXYString CIAS_ModelesPasAJours::GetResume()
{
    return m_nElements > 0 ? sTexteCompte(TEXTE_PASAJOUR, m_nElements) : CXYString();
}

void CIAS_ModelesPasAJoursFen::ListeElementsProjet(std::vector<CXYString>& tabNoms)
{
    ListeFenetresAudit(pGetClientAudit(), tabNoms);
}
