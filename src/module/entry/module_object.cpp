#include "module/entry/module_object.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/files/file_object.h"
#include "base/host/host_services.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/command_pictures.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/window/window_object_manipulator.h"

#include <algorithm>

IMPLEMENT_DYNCREATE(CEditFenetre, CKXTarget)

CEditFenetre* g_pclEditFenetre = nullptr;
bool g_bModeEditeur = false;
bool g_bModeMobile = false;
bool g_bHoteRestreint = false;
WORD g_nMasqueProduit = 9;

namespace {
constexpr int PRODUIT_BUREAU = 0, PRODUIT_MOBILE = 6, PRODUIT_RESTREINT = 20;
constexpr int VERSION_HOTEMIN = 70;
constexpr UINT TEXTE_OPTIONS = 16602;

void FixeProduit(int nProduit)
{
    g_bModeMobile = nProduit == PRODUIT_MOBILE;
    g_bModeEditeur = g_bModeMobile || nProduit == PRODUIT_BUREAU;
    g_bHoteRestreint = nProduit == PRODUIT_RESTREINT;
    g_nMasqueProduit = g_bModeMobile ? 8 : g_bHoteRestreint ? 4 : 9;
}
} // namespace

// ---- What it has for a kind of windows --------------------------------------------------------------------------

CManipObjetFenetre* pGetManipParType(int nType)
{
    const int nGenre = nGenreDeType(nType);
    return g_pclEditFenetre && nGenre >= 0 ? g_pclEditFenetre->pGetManip(nGenre) : nullptr;
}

CDocKXTemplate* pGetDocTemplateParType(int nType)
{
    const int nGenre = nGenreDeType(nType);
    return g_pclEditFenetre && nGenre >= 0 ? g_pclEditFenetre->pGetModeleDocument(nGenre) : nullptr;
}

CEditeurFenetreInterf* pGetEditeurParType(int nType)
{
    const int nGenre = nGenreDeType(nType);
    return g_pclEditFenetre && nGenre >= 0 ? g_pclEditFenetre->pGetEditeur(nGenre) : nullptr;
}

// ---- Life ----------------------------------------------------------------------------------------------------

CEditFenetre::CEditFenetre()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    FixeProduit(pclHote ? pclHote->nGetCodeProduit() : PRODUIT_BUREAU);
    for (int i = 0; i < NB_GENREFENETRE; i++) {
        m_tabManip[i] = std::make_unique<CManipObjetFenetre>(g_tabGenreFenetre[i].nType);
        m_tabEditeurs[i] = std::make_unique<CEditeurFenetreInterf>(*m_tabManip[i]);
    }
    if (g_bModeEditeur) m_tabBoutonsDefaut = tabBoutonsDefaut(GROUPE_PRINCIPAL, g_bModeMobile);
    FixeBaseIdentifiants();
    CEtapeModule::bLance(eETAPEMODULE::Construction, *this);
}

CEditFenetre::~CEditFenetre()
{
    CEtapeModule::bLance(eETAPEMODULE::Destruction, *this);
    if (g_pclEditFenetre == this) g_pclEditFenetre = nullptr;
}

bool CEditFenetre::bChargeModule(IHoteModule& clHote)
{
    if (!bInitialiseHote(clHote)) return false;
    CodeProduitHote = static_cast<BYTE>(clHote.nGetCodeProduit());
    if (!CEtapeModule::bLance(eETAPEMODULE::GestionnaireGabarits, *this)) return false;
    if (g_bHoteRestreint) return CEtapeModule::bLance(eETAPEMODULE::Executeur, *this);
    if (clHote.nGetVersion() < VERSION_HOTEMIN) return true; // loaded, and without effect

    g_pclEditFenetre = this;
    const auto bEtape = [this](eETAPEMODULE eEtape) { return CEtapeModule::bLance(eEtape, *this); };
    if (g_bModeEditeur) {
        if (!bEtape(eETAPEMODULE::ModelesDocument)) return false;
        DeclarePrefixes();
        clHote.DeclareImagesCommandes(TABLE_IMAGESCOMMANDES, tabImagesCommandes());
    }
    if (!bEtape(eETAPEMODULE::LiensCode) || (g_bModeEditeur && !bEtape(eETAPEMODULE::Vues))) return false;
    if (!bEtape(eETAPEMODULE::Executeur) || (g_bModeEditeur && !bEtape(eETAPEMODULE::Dialogues))) return false;
    if (!bEtape(eETAPEMODULE::Descriptions)) return false;
    if (g_bModeEditeur) clHote.DeclareOptions(COMMANDE_OPTIONS, TEXTE_OPTIONS);
    return true;
}

void CEditFenetre::DeclareModeleFenetre(int nGenre, std::unique_ptr<CDocKXTemplate> pclModele)
{
    m_tabModeles[nGenre] = pclModele.get();
    DeclareModele(std::move(pclModele), g_tabGenreFenetre[nGenre].nRessource);
}

void CEditFenetre::DeclareModele(std::unique_ptr<CDocTemplate> pclModele, UINT nRessource)
{
    pGetHote()->DeclareModeleDocument(pclModele.release(), nRessource);
}
