#include "modifications/menus/pasting_menu_options.h"

#include "base/buffers/buffer_variants.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "editing/transfer/clipboard_copy.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/pasted_files.h"
#include "modifications/menus/context_menus.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/settings.h"
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"
#include "templates/model/part_style.h"
#include "view/document/window_document.h"

#include <algorithm>

COptionsHomonymes::COptionsHomonymes(CObjetFenetre& clObjet, CEOptionMenu& clMenu) : m_clObjet(clObjet)
{
    m_clObjet.NommeElementUnique(clMenu, clMenu.sGetNom());
    Cherche(clMenu, clMenu.sGetNom());
}

void COptionsHomonymes::Cherche(const CEOptionMenu& clMenu, const CXYString& sMenu)
{
    for (int i = 0; CEOptionMenu* pclOption = clMenu.pGetOption(i); ++i) {
        const CXYString sNom = pclOption->sGetNom();
        if (bMemeNom(sNom, sMenu) || m_clObjet.pChercheElementParNom(sNom)) m_tabOptions.push_back(pclOption);
        Cherche(*pclOption, sMenu);
    }
}

std::vector<std::pair<CXYString, CXYString>> COptionsHomonymes::Renomme() const
{
    std::vector<std::pair<CXYString, CXYString>> tabNoms;
    ICodeObjet* pclCode = m_tabOptions.empty() ? nullptr : m_clObjet.pGetObjetCode();
    for (CEOptionMenu* pclOption : m_tabOptions) {
        const CXYString sAncien = pclOption->sGetNom(), sNoeud = pclOption->NomComplet();
        m_clObjet.NommeElementUnique(*pclOption, sAncien);
        if (pclCode) pclCode->RenommeNoeud(sNoeud, pclOption->NomComplet());
        tabNoms.emplace_back(sAncien, pclOption->sGetNom());
    }
    return tabNoms;
}

namespace {
// What is read from the data is a new element.
bool bLitOption(CEOptionMenu& clOption, IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    if (clOption.nRelitElementDeclare(clGroupe, nEntree, clErreur) < 0) return false;
    clOption.RenumeroteOptions();
    clOption.MajIdentifiant(true);
    clOption.RenouvelleIdentite(true);
    return true;
}

// The code and the pictures that came with it.
void PrendContenu(CObjetFenetre& clObjet, CEOptionMenu& clOption, IKXGroup& clGroupe, int nEntree)
{
    CopieFichiersColles(clOption, clGroupe, nEntree, sGetRepertoireFichiers(clObjet), true);
    if (CSimpleBuffer clCode; clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_CODE, clCode))
        clOption.TransmetCodeElement(clCode, clGroupe.wGetTypeEntree(nEntree), false, nullptr, false);
}

bool bEstMenu(IKXGroup& clGroupe, int nEntree)
{
    CSimpleBuffer clMenu;
    return clGroupe.nGetParentEntree(nEntree) < 0 && clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_MENU, clMenu);
}

// Pastes one entry of the data, which are needed only for the first execution.
class CColleOption final : public CFoncOptionMenuBase
{
public:
    CColleOption(CEOptionMenu& clCible, int nPosition, IKXGroup& clGroupe, int nEntree)
        : CFoncOptionMenuBase(&clCible, nPosition), m_clGroupe(clGroupe), m_nEntree(nEntree)
    {
    }

    void sGetDescription(CXYString&) override {}

private:
    bool bChange(CDocument* pclDoc) override;

    IKXGroup& m_clGroupe;
    const int m_nEntree;
};

bool CColleOption::bChange(CDocument* pclDoc)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    m_pclHors = std::make_unique<CEOptionMenu>(m_pclParent);
    CEOptionMenu& clOption = *m_pclHors;
    if (!bLitOption(clOption, m_clGroupe, m_nEntree, clDoc.clGetErreur())) return false;
    if (clOption.pGetOption(0)) clOption.pGetObjetAssocie()->FixeReglage(REGLAGE_SOUSMENU, 1); // once a whole menu
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const COptionsHomonymes clHomonymes(clObjet, clOption);
    bMet(pclDoc);
    if (m_pclParent->nGetNbEnfants() > 1) PrendLooksDuMenu(clOption);
    PrendContenu(clObjet, clOption, m_clGroupe, m_nEntree);
    clHomonymes.Renomme();
    return true;
}
} // namespace

CMenuColleDataObjet::CMenuColleDataObjet(CEOptionMenu& clCible, COleDataObject& clDonnees, int nPosition,
                                         bool bPredefini)
    : m_clCible(clCible), m_nPosition(nPosition), m_bPredefini(bPredefini), m_pclGroupe(pLitGroupe(clDonnees))
{
}

CMenuColleDataObjet::~CMenuColleDataObjet() = default;

bool CMenuColleDataObjet::bExecute(CDocument* pclDoc, CView* pclVue)
{
    const std::unique_ptr<IKXGroup> pclGroupe = std::move(m_pclGroupe);
    for (int i = 0; pclGroupe && i < pclGroupe->nGetNbEntrees(); ++i) {
        if (!bEstMenu(*pclGroupe, i)) continue;
        auto pclOption = std::make_unique<CColleOption>(m_clCible, m_nPosition, *pclGroupe, i);
        if (!pclOption->bExecute(pclDoc, pclVue)) {
            bAnnule(pclDoc, pclVue);
            return false;
        }
        m_tabOptions.push_back(std::move(pclOption));
    }
    return !m_tabOptions.empty();
}

bool CMenuColleDataObjet::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    return std::all_of(m_tabOptions.rbegin(), m_tabOptions.rend(),
                       [&](auto& pcl) { return pcl->bAnnule(pclDoc, pclVue); });
}

bool CMenuColleDataObjet::bRefait(CDocument* pclDoc, CView* pclVue)
{
    return std::ranges::all_of(m_tabOptions, [&](auto& pcl) { return pcl->bRefait(pclDoc, pclVue); });
}

void CMenuColleDataObjet::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE_PREDEFINI = 3293, TEXTE_FORMATGROUPE = 2588, TEXTE_COLLER = 2564;
    if (m_bPredefini && ChargeChaineDansXYString(TEXTE_PREDEFINI, sTexte)) return;
    CXYString sDescription, sFormat;
    ChargeChaineDansXYString(TEXTE_FORMATGROUPE, sDescription);
    sDescription.bChamp(0, u"\n", sFormat);
    bFormateRessourceXY(TEXTE_COLLER, sTexte, sFormat.sGetChaine());
}

// ---- Whole menus ----------------------------------------------------------------------------------------------------

CMenuCopie::CMenuCopie(CDocFenetre& clDoc) : m_clDoc(clDoc)
{
    COleDataObject clDonnees;
    if (!clDonnees.AttachClipboard() || !clDonnees.IsDataAvailable(g_cfFenetreMenuRapide)) return;
    m_pclGroupe = pLitGroupe(clDonnees);
    const int nNombre = m_pclGroupe ? m_pclGroupe->nGetNbEntrees() : 0;
    while (m_nEntree < nNombre && !bEstMenu(*m_pclGroupe, m_nEntree)) ++m_nEntree;
    if (m_nEntree == nNombre) return;
    auto pclMenu = clDoc.pCreeMenuContextuel(m_pclGroupe->sGetNomEntree(m_nEntree));
    if (bLitOption(*pclMenu, *m_pclGroupe, m_nEntree, clDoc.clGetErreur()) && pclMenu->pGetOption(0))
        m_pclMenu = std::move(pclMenu);
}

CMenuCopie::~CMenuCopie() = default;

CEOptionMenu* CMenuCopie::pColle()
{
    if (!m_pclMenu) return nullptr;
    CEOptionMenu& clMenu = *m_pclMenu;
    CObjetFenetre& clObjet = *m_clDoc.pGetObjetFenetre();
    const COptionsHomonymes clHomonymes(clObjet, clMenu);
    if (m_clDoc.bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuContextuel>(std::move(m_pclMenu)), nullptr) !=
        eEXECUTION::FAIT)
        return nullptr;
    PrendContenu(clObjet, clMenu, *m_pclGroupe, m_nEntree);
    clHomonymes.Renomme();
    return &clMenu;
}
