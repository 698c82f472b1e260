#include "module/documentation/window_documentation.h"

#include "base/errors/error_records.h"
#include "base/text/local_dates.h"
#include "base/text/multilingual_string_lists.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_type_table.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "objects/window/window_streams.h"
#include "platform/host/interface/tools/documentation.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/file.h"

#include <map>

namespace {
constexpr int GEOMETRIE[] = {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE};
// 0 begins a new row.
constexpr int STYLE_FENETRE[] = {
    PROP_VISIBLEINITIAL,   PROP_ATTBARREDETITRE,     PROP_ATTMENUSYSTEME,   PROP_ATTICONEREDUCTION,
    PROP_ATTICONEAGRAND,   PROP_ATTBTNAIDECTX,       PROP_BARREDEMESSAGE,   PROP_ATTDETOURE,
    PROP_ATTMODE9IMAGES,   PROP_ATTREDIMEN,          PROP_ATTGRIP,          PROP_ATTGRIPDANSIMAGE,
    PROP_ATTDEPLACECLIENT, PROP_ATTSAUVEPOSITIONFEN, PROP_ATTASCENSEURAUTO, 0,
    PROP_ATTGRANDEPOLICE,  PROP_ATTMENUOFFICEXP,     PROP_ATTTHEMEXP,       0,
    PROP_ATTCTXOBINDEP};

CXYString sDate(LONGLONG llDate) { return llDate > 0 ? sDateEtHeureLocales(llDate) : CXYString(); }
} // namespace

CDossierFenetre::CDossierFenetre(CManipObjetFenetre& clManip) : m_clManip(clManip) {}
CDossierFenetre::~CDossierFenetre() = default;

bool CDossierFenetre::bOuvre(const CXYString& sNom)
{
    Ferme();
    const CTReference<CObjetKX> clOuvert = m_clManip.pOuvreObjetParNom(sNom, nullptr, false);
    const CTReference<CObjetFenetre> clObjet(static_cast<CObjetFenetre*>(clOuvert.pclGet()));
    _CXErrorModule355 clErreur;
    if (!clObjet || !clObjet->bChargeSiNecessaire(clErreur) || !clObjet->pGetFenetre()) return false;
    m_clObjet = clObjet;
    const CEFenetre& clFenetre = *clObjet->pGetFenetre();
    m_clLangues = CListeLangue();
    for (int i = 0; i < clFenetre.nGetNbAgencements(); ++i)
        m_clLangues.nAjouteLangue(clFenetre.nGetNumeroAgencement(i));
    const int nLangue = m_clLangues.nGetNb() ? m_clLangues[0].nLangue : 0;
    m_clModifieur.emplace(nLangue, m_clLangues.nGetNb() ? &m_clLangues : nullptr);
    m_clModifieur->FixePlateformeMobile(clFenetre.bPlateformeMobile());
    m_clProprietes.emplace(*m_clModifieur);
    return true;
}

void CDossierFenetre::Ferme()
{
    m_clProprietes.reset();
    m_clModifieur.reset();
    m_clObjet = nullptr;
}

bool CDossierFenetre::bGetObjet(CXYString& sNom, int& nType) const
{
    if (!m_clObjet) return false;
    sNom = m_clObjet->sGetNom();
    nType = m_clObjet->nGetType();
    return true;
}

// ---- General information
// ----------------------------------------------------------------------------------------------

void CDossierFenetre::ImprimeInfoGenerales(IEcritureDossier& clEcriture)
{
    const CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    m_tabEcrites.clear();
    ImprimeIdentite(clEcriture);
    ImprimeNote(clEcriture, clFenetre);
    clEcriture.Separateur();
    ImprimeGroupes(clEcriture, clFenetre, GEOMETRIE, 4);
    ImprimeGroupes(clEcriture, clFenetre, STYLE_FENETRE, 3);
    {
        const auto pclTable = clEcriture.pCreeTable();
        pclTable->AjouteColonne({}, 30, ITableDossier::LIBELLE);
        pclTable->AjouteColonne({}, 70);
        m_clProprietes->ListeProprietesDocumentation(clFenetre, *pclTable, m_tabEcrites, DOCPROP_SANSVIDE);
    }
    clEcriture.Separateur();
    ImprimeStatistiques(clEcriture);
}

void CDossierFenetre::ImprimeIdentite(IEcritureDossier& clEcriture)
{
    const CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    const std::pair<UINT, CXYString> tabLignes[] = {
        {6330, sAvecCheminsReels(m_clObjet->sGetNomElement().sGetChaine()).c_str()},
        {2606, m_clObjet->sGetTexte()},
        {10651, m_clObjet->sGetCreateur()},
        {2602, sDate(m_clObjet->nGetDateCreation())},
        {10652, m_clObjet->sGetModificateur()},
        {10653, sDate(m_clObjet->nGetDateModif())}};
    const auto pclTable = clEcriture.pCreeTable();
    pclTable->AjouteColonne({}, 30, ITableDossier::LIBELLE);
    pclTable->AjouteColonne({}, 70);
    for (const auto& [nLibelle, sValeur] : tabLignes) {
        if (sValeur.bEstVideOuBlanc()) continue;
        pclTable->DebutLigne();
        pclTable->FixeTexte(0, sTexteRessource(nLibelle));
        pclTable->FixeTexte(1, sValeur);
    }
    for (const int nId : {PROP_TITRE, PROP_ATTGABARIT, PROP_ATTGENREMDI, PROP_ATTMODEOUVREDESKTOP})
        if (m_clProprietes->bEcritLigne(clFenetre, nId, *pclTable, DOCPROP_SANSVIDE)) m_tabEcrites.push_back(nId);
}

void CDossierFenetre::ImprimeNote(IEcritureDossier& clEcriture, const CEBase& clElement)
{
    constexpr UINT TEXTE_NOTE = 2623;
    const auto pclTable = clEcriture.pCreeTable();
    pclTable->AjouteColonne(sTexteRessource(TEXTE_NOTE), 100);
    for (const int nId : {PROP_TITRENOTE, PROP_NOTE}) {
        m_tabEcrites.push_back(nId);
        CTStringPL clTextes;
        if (!clElement.LitPropTousAgencementsTexte(nId, clTextes) || clTextes.bEstVide()) continue;
        pclTable->DebutLigne();
        pclTable->FixeTextes(0, clTextes);
    }
}

// Several properties side by side.
void CDossierFenetre::ImprimeGroupes(IEcritureDossier& clEcriture, const CEBase& clElement, std::span<const int> tabIds,
                                     int nGroupes)
{
    const auto pclTable = clEcriture.pCreeTable();
    for (int i = 0; i < nGroupes; ++i) {
        if (i) pclTable->AjouteEspace(4);
        pclTable->AjouteColonne({}, 80.0 / nGroupes, ITableDossier::LIBELLE);
        pclTable->AjouteColonne({}, 20.0 / nGroupes);
    }
    int nGroupe = 0;
    for (const int nId : tabIds) {
        const CXYString sLibelle = nId ? m_clProprietes->sGetLibelle(nId, clElement.nGetTypeElement()) : CXYString();
        if (nId == 0) nGroupe = 0;
        if (sLibelle.bEstVide() || !bElementAPropriete(clElement, nId)) continue;
        if (nGroupe == 0) pclTable->DebutLigne();
        if (!m_clProprietes->bEcritValeur(clElement, nId, *pclTable, nGroupe * 2 + 1)) continue;
        pclTable->FixeTexte(nGroupe * 2, sLibelle);
        m_tabEcrites.push_back(nId);
        nGroupe = (nGroupe + 1) % nGroupes;
    }
}

void CDossierFenetre::ImprimeStatistiques(IEcritureDossier& clEcriture) const
{
    constexpr UINT TEXTE_STATISTIQUES = 12238, TEXTE_TOTAL = 12239;
    std::map<int, int> tabNombres;
    for (int i = 0; i < m_clObjet->nGetNbElements(); ++i) ++tabNombres[m_clObjet->pGetElement(i)->nGetTypeElement()];
    if (const int nFlux = static_cast<int>(tabGetFlux(*m_clObjet).size())) tabNombres[TYPE_FLUX] = nFlux;
    int nTotal = 0;
    clEcriture.Legende(sTexteRessource(TEXTE_STATISTIQUES));
    {
        const auto pclTable = clEcriture.pCreeTable();
        for (int i = 0; i < 2; ++i) {
            if (i) pclTable->AjouteEspace(3);
            pclTable->AjouteColonne({}, 4);
            pclTable->AjouteColonne({}, 36, ITableDossier::LIBELLE);
            pclTable->AjouteColonne({}, 8, ITableDossier::NOMBRE);
        }
        int nColonne = 0;
        for (const auto& [nType, nNombre] : tabNombres) {
            nTotal += nNombre;
            if (nColonne == 0) pclTable->DebutLigne();
            pclTable->FixeImage(nColonne, sImageTypeChamp(nType));
            pclTable->FixeTexte(nColonne + 1, sTexteRessource(static_cast<UINT>(nGetIdNomTypeChamp(nType))));
            pclTable->FixeTexte(nColonne + 2, sChaineFormatee(u"%d", nNombre));
            nColonne = nColonne ? 0 : 3;
        }
    }
    clEcriture.Espace(2);
    CXYString sTotal;
    if (bFormateRessourceXY(TEXTE_TOTAL, sTotal, nTotal)) clEcriture.Paragraphe(sTotal);
}

// ---- Menus
// ------------------------------------------------------------------------------------------------------------

bool CDossierFenetre::bAMenus() const
{
    const CEFenetre* pclFenetre = m_clObjet ? m_clObjet->pGetFenetre() : nullptr;
    const CEOptionMenu* pclMenu = pclFenetre ? pclFenetre->pGetElementMenu() : nullptr;
    return pclFenetre && ((pclMenu && pclMenu->nGetNbEnfants() > 0) || pclFenetre->nGetNbMenusContextuels() > 0);
}

void CDossierFenetre::ImprimeMenus(IEcritureDossier& clEcriture)
{
    constexpr UINT TEXTE_MENU = 5775, TEXTE_CONTEXTUEL = 6333;
    const CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    const CEOptionMenu* pclMenu = clFenetre.pGetElementMenu();
    if (pclMenu && pclMenu->nGetNbEnfants() > 0) ImprimeMenu(clEcriture, *pclMenu, sTexteRessource(TEXTE_MENU));
    for (int i = 0; i < clFenetre.nGetNbMenusContextuels() && !clEcriture.bArretDemande(); ++i) {
        const CEOptionMenu& clMenu = *clFenetre.pGetElementListe(i);
        CXYString sTitre;
        bFormateRessourceXY(TEXTE_CONTEXTUEL, sTitre, clMenu.sGetNom());
        ImprimeMenu(clEcriture, clMenu, sTitre);
    }
}

void CDossierFenetre::ImprimeMenu(IEcritureDossier& clEcriture, const CEOptionMenu& clMenu,
                                  const CXYString& sTitre) const
{
    constexpr UINT TEXTE_NOMS = 6335, TEXTE_LIBELLES = 6336;
    constexpr int NIVEAU_MAX = 9, SANS_LANGUE = -1;
    // Names, or captions in one language.
    const auto Ecrit = [&](auto& rEcrit, IListeDossier& clListe, const CEOptionMenu& clNiveau, int nNiveau,
                           int nLangue) -> void {
        for (int i = 0; i < clNiveau.nGetNbEnfants(); ++i) {
            const CEOptionMenu& clOption = *clNiveau.pGetOption(i);
            CXYString sTexte;
            CAny clLibelle;
            if (clOption.nLitProp(PROP_ATTMENUSEPARATEUR))
                sTexte = u"------------";
            else if (nLangue == SANS_LANGUE)
                sTexte =
                    sChaineFormatee(u"%s (%d)", clOption.sGetNom().sGetChaine(), clOption.nLitProp(PROP_ATTMENUID));
            else if (clOption.LitPropAgencement(PROP_LIBELLE, nLangue, clLibelle))
                clLibelle.nLitChaineW(&sTexte);
            clListe.Ligne(nNiveau, sTexte);
            if (clOption.bASousMenu() && nNiveau < NIVEAU_MAX) rEcrit(rEcrit, clListe, clOption, nNiveau + 1, nLangue);
        }
    };
    clEcriture.Titre(1, sTitre);
    clEcriture.Titre(2, sTexteRessource(TEXTE_NOMS));
    Ecrit(Ecrit, *clEcriture.pCreeListe(), clMenu, 0, SANS_LANGUE);
    for (int i = 0; i < m_clLangues.nGetNb(); ++i) {
        CXYString sLibelles;
        bFormateRessourceXY(TEXTE_LIBELLES, sLibelles, m_clLangues[i].szNom);
        clEcriture.Titre(2, sLibelles);
        Ecrit(Ecrit, *clEcriture.pCreeListe(), clMenu, 0, m_clLangues[i].nLangue);
    }
}
