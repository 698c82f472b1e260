#include "description/framework/tab_data_manager.h"

#include "base/host/host_services.h"
#include "description/framework/embedded_queries.h"
#include "description/framework/tab_items.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_types.h"
#include "platform/host/interface/project/database.h"
#include "view/document/window_document.h"

stLIAISONONGLETS& stGetLiaisonOnglets()
{
    static stLIAISONONGLETS s_st;
    return s_st;
}

CFOngletDataMgr::CFOngletDataMgr(const CXYString& sFenetre, HWND hParent) : CTableMultiDialog(sFenetre, hParent) {}
CFOngletDataMgr::~CFOngletDataMgr() = default;

// ---- Items ----------------------------------------------------------------------------------------------------------

void CFOngletDataMgr::CreeElementsDonnees(CEBase& clElement, bool bAssistant)
{
    const stLIAISONONGLETS& st = stGetLiaisonOnglets();
    if (const auto pfn = bAssistant ? st.pfnCreeElementsAssistant : st.pfnCreeElements) pfn(*this, clElement);
}

void CFOngletDataMgr::InitialiseLiaison(CEBase& clElement, CDocFenetre* pclDoc, CObjetFenetre* pclObjet)
{
    m_pclObjetLiaison = pclObjet ? pclObjet : pclDoc ? pclDoc->pGetObjetFenetre() : nullptr;
    if (!m_pclObjetLiaison) return;
    if (const auto pfn = stGetLiaisonOnglets().pfnCreeGestion) m_pclGestionLiaison = pfn(*m_pclObjetLiaison, clElement);
}

void CFOngletDataMgr::FixeOngletLien(IOngletLien* pclLien) { m_pclOngletLien = CTReference<IOngletLien>(pclLien); }

void CFOngletDataMgr::FixeOngletContenu(IOngletContenu* pclContenu)
{
    m_pclOngletContenu = CTReference<IOngletContenu>(pclContenu);
}

void CFOngletDataMgr::nInitDialogue()
{
    CTableMultiDialog::nInitDialogue();
    if (m_pclOngletLien) m_pclOngletLien->InitialiseVolet();
    if (m_pclOngletContenu) m_pclOngletContenu->InitialiseVolet();
    RemplitVoletLien();
}

void CFOngletDataMgr::Valide()
{
    CTableMultiDialog::Valide();
    bool bChange = false;
    if (!bValideLien(bChange))
        m_nResultat = DIALOGUE_RESTE;
    else if (!bChange)
        nFermeAvecResultat(DIALOGUE_ANNULE);
}

// ---- Actions --------------------------------------------------------------------------------------------------------

template <auto eAction>
void CFOngletDataMgr::Transmet()
{
    if constexpr (std::is_same_v<decltype(eAction), IOngletLien::eACTION>) {
        if (!m_pclOngletLien) return;
        m_pclOngletLien->OnAction(eAction);
        if constexpr (eAction == IOngletLien::SELECTION_ARBRE) OnLiaisonSelectionnee();
    } else {
        if (!m_pclOngletContenu) return;
        m_pclOngletContenu->OnAction(eAction);
        if constexpr (eAction == IOngletContenu::MODE_PARCOURS) MajTableRuptures();
    }
}

void CFOngletDataMgr::ChangeRemplissageExecution() { Transmet<IOngletContenu::REMPLISSAGE_EXECUTION>(); }

CFOngletDataMgr::tACTIONS CFOngletDataMgr::pGetTableActions()
{
    using C = CFOngletDataMgr;
    static const CActions s_cl(CTableMultiDialog::pGetTableActions(),
                               {
                                   {u"RET", &C::Valide},
                                   {u"ESC", &C::Annule},
                                   {u"FIB", &C::Transmet<IOngletLien::FICHIER_BASE>},
                                   {u"RUB", &C::Transmet<IOngletLien::RUBRIQUE_BASE>},
                                   {u"B2R", &C::Transmet<IOngletLien::LIEN_BASE_RELATION>},
                                   {u"FI1", &C::Transmet<IOngletLien::FICHIER_RELATION1>},
                                   {u"RU1", &C::Transmet<IOngletLien::RUBRIQUE_RELATION1>},
                                   {u"R2R", &C::Transmet<IOngletLien::LIEN_RELATIONS>},
                                   {u"FI2", &C::Transmet<IOngletLien::FICHIER_RELATION2>},
                                   {u"RU2", &C::Transmet<IOngletLien::RUBRIQUE_RELATION2>},
                                   {u"LSE", &C::Transmet<IOngletLien::SELECTION_ARBRE>},
                                   {u"FTL", &C::Transmet<IOngletLien::TYPE_LIAISON>},
                                   {u"TVANALYSEDEROULE", &C::Transmet<IOngletLien::DEROULE_ARBRE>},
                                   {u"MODIFINDICEENUMERATEUR", &C::Transmet<IOngletLien::INDICE_ENUMERATEUR>},
                                   {u"FIC", &C::Transmet<IOngletContenu::FICHIER_PARCOURU>},
                                   {u"MEM", &C::Transmet<IOngletContenu::MODE_REMPLISSAGE>},
                                   {u"REM", &C::Transmet<IOngletContenu::MODE_PARCOURS>},
                                   {u"FRA", &C::Transmet<IOngletContenu::RUBRIQUE_AFFICHEE>},
                                   {u"FRM", &C::Transmet<IOngletContenu::RUBRIQUE_MEMORISEE>},
                                   {u"FRP", &C::Transmet<IOngletContenu::RUBRIQUE_PARCOURUE>},
                                   {u"FRI", &C::Transmet<IOngletContenu::RUBRIQUE_IMAGE>},
                                   {u"REQUETE", &C::Transmet<IOngletContenu::REQUETE>},
                                   {u"CHGREMPLEXE", &C::ChangeRemplissageExecution},
                                   {u"SelTVLiaison", &C::Transmet<IOngletContenu::SELECTION_LIAISON>},
                                   {u"OnLiaisonReflexive", &C::Transmet<IOngletContenu::LIAISON_REFLEXIVE>},
                                   {u"OnAddTVLiaison", &C::Transmet<IOngletContenu::AJOUTE_LIAISON>},
                                   {u"OnDelTVLiaison", &C::Transmet<IOngletContenu::SUPPRIME_LIAISON>},
                                   {u"SelectImageNiveau", &C::Transmet<IOngletContenu::IMAGE_NIVEAU>},
                               });
    return s_cl;
}

// ---- Binding pane ---------------------------------------------------------------------------------------------------

bool CFOngletDataMgr::bLienActif() const { return m_pclOngletLien && m_pclOngletLien->m_bActif; }

void CFOngletDataMgr::DesactiveLien()
{
    if (m_pclOngletLien) m_pclOngletLien->m_bActif = false;
}

void CFOngletDataMgr::FixeTexteLiaison(const CXYString& sLiaison)
{
    if (m_pclOngletLien) m_pclOngletLien->m_sLiaison = sLiaison;
}

CXYString CFOngletDataMgr::sGetTexteLiaison() const
{
    return m_pclOngletLien ? m_pclOngletLien->m_sLiaison : CXYString();
}

void CFOngletDataMgr::FixeLiaisonValeurFixe(bool bValeurFixe)
{
    if (m_pclOngletLien) m_pclOngletLien->m_bValeurFixe = bValeurFixe;
}

void CFOngletDataMgr::RemplitVoletLien()
{
    if (m_pclOngletLien) m_pclOngletLien->LitLiaison();
}

void CFOngletDataMgr::InitialiseVoletLien()
{
    if (!m_pclOngletLien || m_pclOngletLien->m_bCharge) return;
    m_pclOngletLien->Charge();
    AfficheMasqueChampSiExiste(u"GR_INIT_CACHE", true);
}

void CFOngletDataMgr::ReinitialiseVoletLien()
{
    if (m_pclOngletLien && std::exchange(m_pclOngletLien->m_bCharge, false)) InitialiseVoletLien();
}

void CFOngletDataMgr::MajLibelleFonctionLien(int nType)
{
    if (!m_pclOngletLien || !::bChampExiste(u"LibFonctionLien")) return;
    const char16_t* pszSource = nType == TYPE_ATTRIBUTZONE ? u"LibFonctionLienAttZR"
                                : nType == TYPE_COLONNE    ? u"LibFonctionLienColonneTable"
                                                           : u"LibFonctionLienStd";
    EcritValeurChamp(u"LibFonctionLien", sLitValeurChamp(pszSource));
}

bool CFOngletDataMgr::bValideLien(bool& bChange) { return !bLienActif() || m_pclOngletLien->bValide(bChange); }

void CFOngletDataMgr::MajVoletFichier(bool bMasque)
{
    AfficheVoletFichier(!bMasque && m_pclOngletLien && ::bChampExiste(u"TYPELIAISON") &&
                        (bLiaisonPossible() || !sGetTexteLiaison().bEstVide()));
}

void CFOngletDataMgr::SignaleLiaisonCleComposee(const CXYString& sFichier, const CXYString& sRubrique)
{
    constexpr UINT TEXTE_CLE_COMPOSEE = 6423;
    if (m_pclOngletLien)
        nMessageHote(pHandleFenetre(), TEXTE_CLE_COMPOSEE, MB_OK | MB_ICONEXCLAMATION, sFichier, sRubrique);
}

bool CFOngletDataMgr::bExisteElementDonnees()
{
    return m_pclGestionLiaison && m_pclGestionLiaison->bExisteElementDonnees();
}

bool CFOngletDataMgr::bSourceAvecDonnees() { return m_pclGestionLiaison && m_pclGestionLiaison->bSourceAvecDonnees(); }

// ---- Content pane ---------------------------------------------------------------------------------------------------

bool CFOngletDataMgr::bAvecFichierParcouru() { return ::bChampExiste(u"FICHIERPARCOURU_"); }

bool CFOngletDataMgr::bAfficheVoletContenu(bool bAvecFichier, bool bInfosPartagees)
{
    if (!m_pclOngletContenu || !bAvecFichierParcouru()) return false;
    const bool bAffiche = bAvecFichier && (!bInfosPartagees || bSourceAvecDonnees());
    AfficheVoletContenu(bAffiche);
    return bAffiche;
}

void CFOngletDataMgr::InitialiseVoletContenu(bool bRemplit, bool bInfosPartagees)
{
    if (bRemplit && m_pclOngletContenu) m_pclOngletContenu->RemplitVolet(bInfosPartagees);
}

void CFOngletDataMgr::ChangeOngletContenu(int nType)
{
    FixeOngletContenu(nullptr);
    if (const auto pfn = stGetLiaisonOnglets().pfnCreeContenu) pfn(*this, nType);
    if (m_pclOngletContenu) m_pclOngletContenu->InitialiseVolet();
}

bool CFOngletDataMgr::bAvecComboRubriqueParcourue()
{
    return m_pclOngletContenu && m_pclOngletContenu->bAvecComboRubriqueParcourue();
}

CTReference<IFichierGenerique> CFOngletDataMgr::pGetFichierParcouru()
{
    return m_pclOngletContenu ? m_pclOngletContenu->pGetFichierParcouru() : nullptr;
}

// ---- Embedded queries -----------------------------------------------------------------------------------------------

void CFOngletDataMgr::EditeRequete(const CXYString& sRequete)
{
    if (!bAvantEditionRequete(sRequete)) return;
    m_sRequeteAEditer = sRequete;
    FermePourEditionRequete(sRequete);
}

bool CFOngletDataMgr::bOuvreRequeteAEditer(CDocFenetre& clDoc)
{
    if (m_sRequeteAEditer.bEstVide()) return false;
    OuvreRequeteIntegree(clDoc, m_sRequeteAEditer);
    return true;
}

void CFOngletDataMgr::ActualiseRequetes(bool bReselectionne)
{
    if (m_pclOngletLien && m_pclOngletLien->m_bCharge && bAvecRacineRequete())
        m_pclOngletLien->ActualiseRequetes(bReselectionne);
}

void CFOngletDataMgr::NotifieRequeteCreee(const CXYString& sRequete)
{
    ActualiseRequetes(false);
    OnRequeteCreee(sRequete);
}

void CFOngletDataMgr::NotifieRequeteModifiee(const CTReference<IPartieNommee>& clAvant)
{
    ActualiseRequetes(true);
    OnRequeteModifiee(clAvant);
}

void CFOngletDataMgr::NotifieRequeteSupprimee(const CXYString& sRequete)
{
    ActualiseRequetes(true);
    OnRequeteSupprimee(sRequete);
}

// ---- Controls -------------------------------------------------------------------------------------------------------

bool CFOngletDataMgr::bChampExiste(const char16_t* pszChamp) { return ::bChampExiste(pszChamp); }
bool CFOngletDataMgr::bElementExiste(const char16_t* pszNom) { return ::bElementExiste(pszNom); }
void CFOngletDataMgr::ActiveChamp(const char16_t* pszChamp) { ::ActiveChamp(pszChamp); }
void CFOngletDataMgr::ActiveChampInd(const char16_t* pszChamp, int nLigne) { ::ActiveChampInd(pszChamp, nLigne); }
