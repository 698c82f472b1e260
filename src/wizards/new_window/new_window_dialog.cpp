#include "wizards/new_window/new_window_dialog.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/files/files_by_path.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/window/window_object.h"
#include "platform/windows/user.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_source.h"

#include <algorithm>
#include <any>

namespace {
constexpr const char16_t *ONGLETS = u"ONGLETSEL", *GABARIT = u"GABARIT", *GROUPE_GABARIT = u"GR_GABARIT",
                         *RECHERCHE = u"SAI_RechercheModele";
constexpr UINT TEXTE_ASSISTANT = 5901;

// Reads the picture that the file of a template keeps.
class CCelluleModele final : public CChampThreadCell
{
public:
    explicit CCelluleModele(const CXYString& sChemin)
    {
        m_clValeur = CAny(sChemin);
        m_pfnPrepareThread = [](CChampThread&, CChampThreadCell& clCellule) {
            CXYString sFichier = clCellule.m_clValeur.sVersTexte();
            if (CTReference<CKXBuffer> clImage = pLitApercuFichier(sFichier))
                clCellule.m_clResultat = std::move(clImage);
            return clCellule.m_clResultat.has_value();
        };
        m_pfnLivre = [](CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne) {
            if (const auto* pcl = std::any_cast<CTReference<CKXBuffer>>(&clCellule.m_clResultat))
                EcritValeurChampIndTypee(clChamp.sGetCible(), nLigne, (*pcl)->pGetDonnees(),
                                         static_cast<int>((*pcl)->nGetTaille()));
            clCellule.m_clResultat.reset();
        };
    }
};
bool bContient(const CXYString& sNom, const CXYString& sTexte)
{
    for (int i = 0; i < sNom.nGetLongueur(); ++i)
        if (sNom.Milieu(i).bCommenceParSouple(sTexte)) return true;
    return false;
}
} // namespace

CFNouvFenetreBase::CFNouvFenetreBase(const CXYString& sFenetre, HWND hParent) : CKXDialogPilot(sFenetre, hParent)
{
    m_clGabarits.AttacheCombo(clGetChamps());
}

CFNouvFenetreBase::~CFNouvFenetreBase() = default;

CKXDialog::tACTIONS CFNouvFenetreBase::pGetTableActions()
{
    using C = CFNouvFenetreBase;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RET", &C::Valide},
                                                                    {u"ESC", &C::Annule},
                                                                    {u"GAB", &C::OnChangeGabarit},
                                                                    {u"PRE", &C::OnGabaritPrecedent},
                                                                    {u"SUI", &C::OnGabaritSuivant},
                                                                    {u"OnChangeOnglet", &C::OnChangeOnglet},
                                                                    {u"OnRechercheModele", &C::OnRechercheModele}});
    return s_cl;
}

// ---- Links of rows --------------------------------------------------------------------------------------------------

CXYString CFNouvFenetreBase::sFormateLien(int nGenre, int nIndice, int nPlateforme)
{
    return sChaineFormatee(u"%d;%d;%d", nGenre, nIndice, nPlateforme);
}

// Windows of a pattern only have their index.
CFNouvFenetreBase::stLIEN CFNouvFenetreBase::stLitLienSelection(CFDCNouvListe& clListe)
{
    const CXYString sLien = clListe.sLienSelection();
    if (sLien.bEstVide()) return {LIGNE_PATTERN, -1, 0};
    const std::u16string s(sLien.sGetChaine());
    const std::size_t nPremier = s.find(u';'), nSecond = nPremier == s.npos ? s.npos : s.find(u';', nPremier + 1);
    const auto nLit = [&](std::size_t nDebut) { return _wtoi(s.c_str() + nDebut); };
    if (nSecond == s.npos) return {LIGNE_PATTERN, nLit(0), 0};
    return {nLit(0), nLit(nPremier + 1), nLit(nSecond + 1)};
}

// ---- The start ------------------------------------------------------------------------------------------------------

void CFNouvFenetreBase::nInitDialogue()
{
    m_sTitreStandard = sLitPropChaineChampInd(ONGLETS, VOLET_STANDARD, PROP_LIBELLE);
    CKXDialogPilot::nInitDialogue();
    const int nProduit = pGetApplicationHote() ? pGetApplicationHote()->nGetCodeProduit() : 0;
    EcritValeurChampEntier(u"gnOccBatch", static_cast<int>(MAKELONG(nProduit, bEditionMobile())));
}

void CFNouvFenetreBase::InitialisePlateformes()
{
    m_sTitreStandard = sLitPropChaineChampInd(ONGLETS, VOLET_STANDARD, PROP_LIBELLE);
    m_clPlateformes.Remplit(true);
    m_clRegles = m_clPlateformes.pCreeRegles(0);
    m_nPlateforme = 0;
}

const CFenPlateformeMobile* CFNouvFenetreBase::pGetReglesMobiles() const
{
    return m_clRegles ? m_clRegles->pGetPlateformeMobile() : nullptr;
}

bool CFNouvFenetreBase::bGetGabaritDefaut(CNomEdition& clGabarit, bool& bImpose)
{
    clGabarit = GetGenerationCourante();
    bImpose = false;
    const CTReference<CFenPlateformeBase> clRegles = pCreeFenPlateformeCourante();
    const CFenPlateformeMobile* pclMobile = clRegles ? clRegles->pGetPlateformeMobile() : nullptr;
    if (pclMobile && pclMobile->bGabaritImpose()) {
        bImpose = true;
        if (!pclMobile->bGabaritAccepte(clGabarit.sNom))
            clGabarit = {pclMobile->sGetGabaritDefaut(), CNomEdition::MOBILE};
    }
    return !clGabarit.sNom.bEstVide();
}

void CFNouvFenetreBase::InitialiseListeGabarits()
{
    bGetGabaritDefaut(m_clGabarit, m_bGabaritImpose);
    if (m_bGabaritImpose) ActiveGroupeGabarit(false);
    CGabaritManager& clManager = *pGetGabaritManager();
    CListeGabarits tabGabarits = clManager.GetListeGabarits();
    clManager.FiltreDoublonsGabarits(tabGabarits, &m_clGabarit);
    clManager.FiltreGabaritsParEdition(tabGabarits, pGetReglesMobiles() ? EDITION_MOBILE : EDITION_BUREAU,
                                       &m_clGabarit);
    nListeVide(GABARIT);
    if (!bGabaritChoisi() || !m_clRegles || m_clRegles->bAccepteSansGabarit() || GetKeyState(VK_CONTROL) < 0)
        m_clGabarits.AjouteElement(sTexteRessource(TEXTE_AUCUNEVALEUR));
    m_clGabarits.RemplitCombo(tabGabarits);
    SelectionneGabarit(m_clGabarit);
}

// ---- The template ---------------------------------------------------------------------------------------------------

void CFNouvFenetreBase::SelectionneGabarit(const CNomEdition& clGabarit)
{
    m_clGabarit = clGabarit;
    const int nLigne = bGabaritChoisi() ? nListeCherche(GABARIT, clGabarit.sAjouteSuffixeProduit()) : 1;
    nListeSelectionne(GABARIT, std::max(nLigne, 1));
}

void CFNouvFenetreBase::ActiveGroupeGabarit(bool bActif)
{
    ActiveDesactiveChamp(GROUPE_GABARIT, bActif && !m_bGabaritImpose);
    if (IEnumGabaritFI* pclListe = m_clGabarits.pGetListeCombo()) pclListe->ApercuFenetreExemple();
}

int CFNouvFenetreBase::nGetVolet() const { return nLitValeurChamp(ONGLETS); }

void CFNouvFenetreBase::OnChangeGabarit()
{
    m_clGabarit = m_clGabarits.GetGabaritChoisi();
    ActualiseVolet();
    ActualiseOngletApresGabarit(nGetVolet());
}

void CFNouvFenetreBase::ChangeGabarit(int nPas)
{
    int nLigne = 0;
    sListeSelectionEtIndice(GABARIT, nLigne);
    nLigne += nPas;
    if (nLigne < 1 || nLigne > nListeNombre(GABARIT)) return;
    nListeSelectionne(GABARIT, nLigne);
    OnChangeGabarit();
}

void CFNouvFenetreBase::ActualiseVolet()
{
    if (nGetVolet() == VOLET_INTERNE) OnSelectionInterne(m_clListeInterne);
    if (nGetVolet() == VOLET_MODELE) OnSelectionModele(m_clListeModeles);
}

void CFNouvFenetreBase::OnChangeOnglet()
{
    ActualiseVolet();
    OnChangeOngletCourant(nGetVolet());
}

// ---- Internal windows -----------------------------------------------------------------------------------------------

void CFNouvFenetreBase::InitialiseOngletInterne()
{
    m_clListeInterne.AfficheRuptures(false);
    SurSelection(m_clListeInterne, &CFNouvFenetreBase::OnSelectionInterne);
    m_clListeInterne.nAjouteLigne(sTexteRessource(TEXTE_MODELEVIERGE), u"Radfen_Interne.png",
                                  sFormateLien(LIGNE_VIERGE, -1, 0));
    AjouteLigneAssistantZoneDroite();
    m_clListeInterne.SelectionneLigne(1);
    ActiveDesactiveChampInd(ONGLETS, VOLET_INTERNE, !m_clRegles || m_clRegles->bAccepteFenetreInterne());
}

void CFNouvFenetreBase::AjouteLigneAssistantZoneDroite()
{
    constexpr UINT ZONE_DROITE = 23576;
    for (int i = 0; pGetReglesMobiles() && i < m_clPlateformes.nGetNb(); ++i) {
        const CTReference<CFenPlateformeBase> cl = m_clPlateformes.pCreeRegles(i);
        const CFenPlateformeMobile* pclMobile = cl ? cl->pGetPlateformeMobile() : nullptr;
        if (!pclMobile || !pclMobile->bProposeAssistantZoneDroite()) continue;
        CXYString sLibelle;
        bFormateRessourceXY(ZONE_DROITE, sLibelle, sGetLibellePlateforme(i));
        m_clListeInterne.nAjouteLigne(sLibelle, u"Radfen_assistant_iPad.png", sFormateLien(LIGNE_ZONEDROITE, -1, i));
        return;
    }
}

void CFNouvFenetreBase::OnSelectionInterne(CFDCNouvListe&)
{
    const stLIEN stLien = stLitLienSelection(m_clListeInterne);
    m_nPlateforme = stLien.nPlateforme;
    m_nOuverture = stLien.nGenre == LIGNE_ZONEDROITE ? OUVERTURE_ZONECONTENU
                   : bGabaritChoisi()                ? OUVERTURE_INTERNECHOIX
                                                     : OUVERTURE_INTERNE;
    ActiveGroupeGabarit(true);
    AfficheChoixInterne(stLien.nGenre);
}

// ---- Templates of the project ---------------------------------------------------------------------------------------

void CFNouvFenetreBase::InitialiseOngletModele()
{
    constexpr UINT UTILISER = 9446;
    m_clListeModeles.AfficheRuptures(false);
    SurSelection(m_clListeModeles, &CFNouvFenetreBase::OnSelectionModele);
    const CFenPlateformeMobile* pclMobile = pGetReglesMobiles();
    int nSansVignette = pclMobile && pclMobile->bProposeAssistant() ? nAjouteLignesAssistant(m_clListeModeles) : 0;
    nSansVignette += nAjouteLignesVierge(m_clListeModeles);
    while (nSansVignette-- > 0) m_clListeModeles.AjouteVignette(nullptr);
    IProjetHote* pclProjet = pGetProjetCourant();
    for (const CXYString& sNom : tabGetModelesProjet(FENETRE_MODELE)) {
        const CXYString sChemin = pclProjet->sGetCheminElement(sNom);
        if (sChemin.bEstVide() || !bFichierExiste(sChemin)) continue;
        CXYString sLibelle;
        bFormateRessourceXY(UTILISER, sLibelle, sNom);
        m_clListeModeles.nAjouteLigne(sLibelle, pclMobile ? u"RadFen_Modele_pocket.png" : u"Radfen_modele.png",
                                      sFormateLien(LIGNE_MODELE, static_cast<int>(m_tabModeles.size()), 0));
        m_tabModeles.push_back(sNom);
        m_clListeModeles.AjouteVignette(clCreeCompte<CCelluleModele>(sChemin).pclGet());
    }
    m_clListeModeles.SelectionneLigne(1);
    AfficheMasqueChamp(u"GR_RechercheModele", bAModeles());
}

void CFNouvFenetreBase::OnSelectionModele(CFDCNouvListe&)
{
    ActiveGroupeGabarit(true);
    const stLIEN stLien = stLitLienSelection(m_clListeModeles);
    if (stLien.nGenre == LIGNE_ASSISTANT || stLien.nGenre == LIGNE_VIERGE) {
        FixeTypeCreationVierge(stLien.nGenre);
        m_nPlateforme = stLien.nPlateforme;
    } else if (stLien.nIndice >= 0 && stLien.nIndice < static_cast<int>(m_tabModeles.size())) {
        m_nOuverture = OUVERTURE_MODELE;
        m_sCheminModele = pGetProjetCourant()->sGetCheminElement(m_tabModeles[stLien.nIndice]);
    } else {
        return;
    }
    AfficheChoixModele(stLien);
}

// The next one below the selection whose name has the text.
void CFNouvFenetreBase::OnRechercheModele()
{
    const CXYString sTexte = sLitValeurChamp(RECHERCHE);
    const int nNombre = static_cast<int>(m_tabModeles.size()), nAvant = m_clListeModeles.nNombreLignes() - nNombre;
    const int nDebut = std::max(m_clListeModeles.nLigneSelectionnee() - nAvant, 0);
    for (int i = 0; !sTexte.bEstVide() && i < nNombre; ++i) {
        const int n = (nDebut + i) % nNombre;
        if (!bContient(m_tabModeles[n], sTexte)) continue;
        m_clListeModeles.SelectionneLigne(nAvant + n + 1);
        return OnSelectionModele(m_clListeModeles);
    }
}

// ---- Blank windows and wizards --------------------------------------------------------------------------------------

void CFNouvFenetreBase::FixeTypeCreationVierge(int nGenre)
{
    if (nGenre == LIGNE_ASSISTANT)
        m_nOuverture = OUVERTURE_ASSISTANT;
    else if (nGenre == LIGNE_VIERGE)
        m_nOuverture = bGabaritChoisi() ? OUVERTURE_GABARIT : OUVERTURE_VIERGE;
}

const char16_t* CFNouvFenetreBase::sGetImageVierge(const CFenPlateformeBase* pclRegles)
{
    if (pclRegles) return pclRegles->sGetImageFenetreVierge();
    return g_bModeMobile ? u"RadFen_Vierge_pocket.png" : u"RadFen_00.png";
}

const char16_t* CFNouvFenetreBase::sGetImageAssistant(const CFenPlateformeBase* pclRegles)
{
    if (pclRegles) return pclRegles->sGetImageAssistant();
    return g_bModeMobile ? u"RadFen_Assistant_pocket.png" : u"RadFen_Assistant.png";
}

CXYString CFNouvFenetreBase::sGetLibellePlateforme(int nIndice) const
{
    constexpr UINT ET_SUPERIEUR = 24926;
    constexpr int IOS_TELEPHONE = 4001, IOS_TABLETTE = 4003;
    const CXYString sNom = m_clPlateformes.sGetNom(nIndice);
    IPlateforme* pcl = m_clPlateformes.pGetPlateforme(nIndice);
    if (!pcl || pcl->nGetCode() != PLATEFORME_IOS) return sNom;
    CXYString sLibelle = sNom;
    if (const int nModele = pcl->nGetModele(); nModele == IOS_TELEPHONE || nModele == IOS_TABLETTE)
        bFormateRessourceXY(ET_SUPERIEUR, sLibelle, sNom);
    return sLibelle;
}

int CFNouvFenetreBase::nAjouteLignes(CFDCNouvListe& clListe, int nGenre, UINT nLibelle,
                                     const char16_t* (*pfnImage)(const CFenPlateformeBase*))
{
    constexpr UINT POUR_PLATEFORME = 21898;
    const CXYString sTexte = sTexteRessource(nLibelle);
    const int nNombre = pGetReglesMobiles() ? m_clPlateformes.nGetNb() : 1;
    for (int i = 0; nNombre > 1 && i < nNombre; ++i) {
        CXYString sLibelle;
        bFormateRessourceXY(POUR_PLATEFORME, sLibelle, sTexte, sGetLibellePlateforme(i));
        clListe.nAjouteLigne(sLibelle, pfnImage(m_clPlateformes.pCreeRegles(i).pclGet()), sFormateLien(nGenre, -1, i),
                             m_sTitreStandard);
    }
    if (nNombre <= 1)
        clListe.nAjouteLigne(sTexte, pfnImage(m_clRegles.pclGet()), sFormateLien(nGenre, -1, 0), m_sTitreStandard);
    return std::max(nNombre, 1);
}

int CFNouvFenetreBase::nAjouteLignesVierge(CFDCNouvListe& clListe)
{
    return nAjouteLignes(clListe, LIGNE_VIERGE, TEXTE_MODELEVIERGE, sGetImageVierge);
}

int CFNouvFenetreBase::nAjouteLignesAssistant(CFDCNouvListe& clListe)
{
    return nAjouteLignes(clListe, LIGNE_ASSISTANT, TEXTE_ASSISTANT, sGetImageAssistant);
}

// ---- The choice -----------------------------------------------------------------------------------------------------

void CFNouvFenetreBase::OnDoubleClicListe(CFDCNouvListe&) { Valide(); }

bool CFNouvFenetreBase::bPopoverAccepte()
{
    constexpr UINT QUESTION_POPOVER = 23102;
    if (!g_bModeMobile || m_nOuverture != OUVERTURE_POPOVER) return true;
    for (int i = 0; i < m_clPlateformes.nGetNb(); ++i) {
        const CTReference<CFenPlateformeBase> cl = m_clPlateformes.pCreeRegles(i);
        const CFenPlateformeMobile* pclMobile = cl ? cl->pGetPlateformeMobile() : nullptr;
        if (pclMobile && !pclMobile->bAccepteFenetrePopover())
            return nMessageHote(pHandleFenetre(), QUESTION_POPOVER, MB_YESNO | MB_ICONQUESTION,
                                m_clPlateformes.sGetNom(i)) == IDYES;
    }
    return true;
}

CTReference<IPlateforme> CFNouvFenetreBase::pGetPlateformeChoisie() const
{
    IPlateforme* pcl = m_clPlateformes.pGetPlateforme(m_nPlateforme);
    return CTReference<IPlateforme>(pcl ? pcl : m_clPlateformes.pGetPlateforme(0));
}

void CFNouvFenetreBase::Valide()
{
    if (m_nOuverture == OUVERTURE_ASSISTANT)
        FixeAssFenetreVierge(1);
    else if (m_nOuverture == OUVERTURE_VIERGE || m_nOuverture == OUVERTURE_GABARIT)
        FixeAssFenetreVierge(0);
    const CTReference<IPlateforme> clPlateforme = pGetPlateformeChoisie();
    EcritOptionIDPlateformeFenetreVierge(clPlateforme ? clPlateforme->nGetIdentifiant() : 0);
    FixeNouvFen(nGetVolet());
    CKXDialogPilot::Valide();
}

void CFNouvFenetreBase::GetChoix(stNOUVELLEFENETRE& stChoix) const
{
    stChoix.nOuverture = m_nOuverture;
    stChoix.clGabarit = m_clGabarit;
    stChoix.clPlateforme = pGetPlateformeChoisie();
    if (m_nOuverture == OUVERTURE_MODELE) stChoix.sNom = m_sCheminModele;
    CompleteChoix(stChoix);
}
