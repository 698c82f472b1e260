#include "modifications/controls/control_creation_helper.h"

#include "base/buffers/growable_buffer.h"
#include "base/files/whole_files.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/controls/embedded/placeholder_painting.h"
#include "elements/looks/style_values.h"
#include "elements/names/naming_rules.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/pasted_files.h"
#include "modifications/controls/adding_built_element.h"
#include "modifications/controls/container_association.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "styles/values/style_access.h"
#include "templates/model/default_look.h"

#include <algorithm>
#include <array>
#include <cstdlib>

void SortDuTitre(const CEBase& clConteneur, RECT& rc)
{
    const auto* pclFenetre = dynamic_cast<const CEFenetre*>(&clConteneur);
    if (pclFenetre && rc.top < 0 && rc.bottom > -pclFenetre->GetMargesCadre().top) OffsetRect(&rc, 0, -rc.top);
    SortDesEntetes(clConteneur, {&rc, 1});
}

void SortDesEntetes(const CEBase& clConteneur, std::span<RECT> tabRects)
{
    RECT rcDedans, rcCommun;
    if (!bCacheDehors(clConteneur) || !clConteneur.bGetRectClient(rcDedans)) return;
    const bool bVolet = dynamic_cast<const CEVoletBase*>(&clConteneur);
    const RECT rcChamp = bVolet ? clConteneur.pGetParentBase()->GetRect() : RECT{};
    RECT rcTous{};
    for (const RECT& rc : tabRects) UnionRect(&rcTous, &rcTous, &rc);
    const bool bTiennent = rcTous.nLargeur() <= rcDedans.nLargeur() && rcTous.nHauteur() <= rcDedans.nHauteur();
    LONG nX = 0, nY = 0;
    const auto Retient = [](LONG& nPlusLoin, LONG n) {
        if (std::abs(n) > std::abs(nPlusLoin)) nPlusLoin = n;
    };
    for (const RECT& rc : tabRects) {
        const POINT ptMilieu{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
        const bool bEntete = PtInRect(&rcChamp, ptMilieu) && !PtInRect(&rcDedans, ptMilieu);
        const bool bSeulDehors = bTiennent && tabRects.size() > 1 && !IntersectRect(&rcCommun, &rc, &rcDedans);
        if (!bEntete && !bSeulDehors) continue;
        Retient(nX, std::max(rcDedans.left, std::min(rc.left, rcDedans.right - rc.nLargeur())) - rc.left);
        Retient(nY, std::max(rcDedans.top, std::min(rc.top, rcDedans.bottom - rc.nHauteur())) - rc.top);
    }
    for (RECT& rc : tabRects) OffsetRect(&rc, nX, nY);
}

void CHelperChampCreation::Initialise(CObjetFenetre& clObjet, CDocEdite* pclDoc, int nPlan)
{
    m_pclObjet = &clObjet;
    m_pclDoc = pclDoc;
    m_nPlan = nPlan;
}

CEFenetre& CHelperChampCreation::clGetFenetre() const { return *m_pclObjet->pGetFenetre(); }
CEBase& CHelperChampCreation::clGetConteneur() const { return *m_pclObjet->pGetElementPrincipal(); }

CHelperChampCreation::CModification::CModification(const CHelperChampCreation& clAide, UINT nIdTexte)
{
    CDocEdite* pclDoc = clAide.pGetDocument();
    if (!pclDoc || pclDoc->clGetContremaitre().bModificationEnCours()) return;
    CXYString sTexte = sTexteRessource(nIdTexte);
    if (const int n = sTexte.nCherche(u"\n"); n >= 0)
        sTexte = CXYString(std::u16string(sTexte.sGetChaine(), n).c_str());
    m_bPossible = pclDoc->clGetContremaitre().DebutModification(sTexte) == eEXECUTION::FAIT;
    if (m_bPossible) m_pclDoc = pclDoc;
}

CHelperChampCreation::CModification::~CModification()
{
    if (m_pclDoc) m_pclDoc->clGetContremaitre().bFinModification();
}

// ---- Controls -------------------------------------------------------------------------------------------------------

std::unique_ptr<CEBase> CHelperChampCreation::pCreeChamp(CEBase& clConteneur, int nType, const CXYString& sNom,
                                                         const CXYString& sStyle, const RECT& rc) const
{
    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, &clConteneur, nullptr, true));
    if (!pclElement) return nullptr;
    AppliqueGabaritOuStyle(*pclElement, sStyle);
    m_pclObjet->NommeElementUnique(*pclElement, sNomSelonCharte(nType, sNom));
    pclElement->ModifieRect(rc);
    return pclElement;
}

CEBase* CHelperChampCreation::pAjouteElement(std::unique_ptr<CEBase> pclElement, CEBase& clConteneur) const
{
    CEBase* pcl = pclElement.get();
    if (!pcl) return nullptr;
    pcl->bEcritProp(PROP_PLAN, m_nPlan);
    if (m_pclDoc) {
        auto pclFonc = std::make_unique<CAjouteChampSimple>(&clConteneur, std::move(pclElement));
        return m_pclDoc->bExecuteFoncUtil(std::move(pclFonc), nullptr) == eEXECUTION::FAIT ? pcl : nullptr;
    }
    pcl->bEcritProp(PROP_ORDRE, m_pclObjet->nMaxValeurPropEnfants(&clConteneur) + 1);
    clConteneur.AjouteEnfant(pclElement.release(), -1);
    m_pclObjet->AjouteElementRecursif(pcl);
    return pcl;
}

CEBase* CHelperChampCreation::pCreeAttributZoneRepetee(CEBase& clZone, const CXYString& sNom, const CEBase* pclChamp,
                                                       int nPropriete) const
{
    if (!pclChamp || !pCastCEChampZoneRepete(&clZone)) return nullptr;
    std::unique_ptr<CEBase> pclAttribut = pCreeAttributZone(clZone, sNom);
    m_pclObjet->NommeElementUnique(*pclAttribut, sNomSelonCharte(CEAttributZone::TYPE, sNom));
    pclAttribut->bEcritProp(PROP_ATTCHAMPASSOCIE, pclChamp->sGetNom());
    pclAttribut->bEcritProp(PROP_ATTPROPASSOCIE, nPropriete);
    return pAjouteElement(std::move(pclAttribut), clZone);
}

void CHelperChampCreation::AjusteAuContenu(CEBase& clElement)
{
    SIZE taille;
    RECT rc;
    if (clElement.bGetTailleAjustee(taille, rc, true)) clElement.ModifieTaille(taille, false);
}

// ---- Looks ----------------------------------------------------------------------------------------------------------

void CHelperChampCreation::SurchargeStyleSiDifferent(CEBase& clElement, DWORD dwStyle, const CAny& clValeur)
{
    CAny clAvant;
    if (!bLitProprieteStyleChamp(clElement, dwStyle, clAvant) || clAvant.bEgal(clValeur)) return;
    if (bEcritProprieteStyleChamp(clElement, dwStyle, clValeur)) pAjouteStyleSurchargeElem(clElement, dwStyle, clAvant);
}

void CHelperChampCreation::FixeOptionImage(CEBase& clElement, DWORD dwMode)
{
    std::array<DWORD, 10> tabOptions{dwMode};
    clElement.bEcritProp(PROP_ATTOPTIONIMAGE, clValeurOctets(tabOptions.data(), sizeof tabOptions));
}

// ---- Code and files -------------------------------------------------------------------------------------------------

void CHelperChampCreation::DefinitCodeEvenement(const CXYString& sCode, const CEBase& clElement, int nEvenement) const
{
    if (ICodeObjet* pclCode = m_pclObjet->pGetObjetCode()) pclCode->FixeCode(clElement.NomComplet(), nEvenement, sCode);
}

void CHelperChampCreation::AjouteCodeEvenement(const CXYString& sCode, const CEBase& clElement, int nEvenement) const
{
    CXYString sAvant;
    ICodeObjet* pclCode = m_pclObjet->pGetObjetCode();
    if (pclCode && pclCode->bGetCode(clElement.NomComplet(), nEvenement, sAvant) && !sAvant.bEstVide())
        sAvant.nAjoute(u"\n");
    sAvant += sCode;
    DefinitCodeEvenement(sAvant, clElement, nEvenement);
}

CXYString CHelperChampCreation::sExtraitFichierExemple(const CXYString& sFichier) const
{
    CXYString sChemin;
    CXYBuffer clContenu;
    if (sFichier.bEstVide() || !m_pclObjet->bGetRepertoireProjet(sChemin)) return {};
    const std::u16string s = sFichier.sGetChaine();
    const std::size_t n = s.find_last_of(u"\\/");
    const CXYString sNom(s.substr(n == s.npos ? 0 : n + 1).c_str());
    sChemin += sNom;
    const auto sGarde = [&] { return sCheminColle(*m_pclObjet, sChemin); };
    if (GetFileAttributesW(sChemin) != INVALID_FILE_ATTRIBUTES) return sGarde();
    if (!bLitFichierProduit(sNom, clContenu) || clContenu.nGetLongueur() == 0) return {};
    const auto nTaille = static_cast<std::size_t>(clContenu.nGetLongueur());
    return bEcritFichierEntier(sChemin, clContenu.pGetDonnees(), nTaille, nullptr) ? sGarde() : CXYString();
}
