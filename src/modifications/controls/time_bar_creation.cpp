#include "modifications/controls/time_bar_creation.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/date_time_records.h"
#include "base/text/interface_language.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/transfer/data_sources.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/properties/control_property_change.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "module/services/window_kinds.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/application/thread_context.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "templates/model/default_look.h"

#include <algorithm>

struct CCreationBarreTemps::stMODELE
{
    int nType;
    const char16_t *pszFrancais, *pszInternational;
};

namespace {
CXYString sSansBlancsFinaux(const CXYString& sCode)
{
    const std::u16string_view s = sCode.sGetChaine();
    return sCode.Gauche(static_cast<int>(s.find_last_not_of(u"\t\n\v\f\r \x1B\xA0") + 1));
}

// In the code of a button; 0 for a month.
CXYString sPas(char16_t cSigne, int nJours)
{
    return nJours ? sChaineFormatee(u"..Jour %c= %d\n", cSigne, nJours) : sChaineFormatee(u"..Mois %c= 1\n", cSigne);
}
} // namespace

void SuitPeriode(CObjetFenetre& clObjet, const CEBase& clChamp, int nAvant)
{
    const int nJours = nGetPasPeriode(*clChamp.pGetObjetAssocie());
    ICodeObjet* pclCode = nJours == nAvant ? nullptr : clObjet.pGetObjetCode();
    const CXYString sDebut = clChamp.sGetNom() += u"..DateDébut";
    CXYString sCode;
    for (int i = 0; const CEBase* pcl = pclCode ? clObjet.pGetElement(i) : nullptr; ++i) {
        if (!pclCode->bGetCode(pcl->NomComplet(), EVENEMENT_CLIC, sCode) || sCode.nCherche(sDebut) < 0) continue;
        const CXYString sAncien = sCode;
        for (const char16_t cSigne : {u'+', u'-'}) sCode.Remplace(sPas(cSigne, nAvant), sPas(cSigne, nJours));
        if (!(sCode == sAncien)) pclCode->FixeCode(pcl->NomComplet(), EVENEMENT_CLIC, sCode);
    }
}

CCreationBarreTemps::CCreationBarreTemps(CEBase& clChamp) : m_pclChamp(&clChamp)
{
    static constexpr stMODELE MODELES[] = {
        {76, u"KX\\TimeBar\\FEN_BarreAgenda.kxw", u"KX\\TimeBar\\WIN_OrganizerBar.kxw"},
        {80, u"KX\\TimeBar\\FEN_BarrePlanning.kxw", u"KX\\TimeBar\\WIN_SchedulerBar.kxw"}};
    for (const stMODELE& st : MODELES)
        if (st.nType == clChamp.nGetTypeElement()) m_pstModele = &st;
}

CCreationBarreTemps::~CCreationBarreTemps() = default;

bool CCreationBarreTemps::nCreeBarre(CDocEdite& clDocument)
{
    if (!m_pstModele || clDocument.bPlateformeMobileDocument()) return false;
    m_pclDocument = &clDocument;
    const bool bCreee = bChargeModele() && bPrepareBarre() && bCopieBarre();
    if (bCreee) {
        bAjusteChamp();
        bCopieCode();
    }
    Termine();
    return bCreee;
}

void CCreationBarreTemps::Termine()
{
    m_clSupport.reset();
    m_tabBarre.clear();
    m_tabRenommes.clear();
    m_pclObjetModele = nullptr;
}

// ---- The model ------------------------------------------------------------------------------------------------------

// The model in the editor's language, or else the one in the other language.
bool CCreationBarreTemps::bChargeModele()
{
    constexpr int FRANCAIS = 12;
    char16_t szDossier[nTAILLE_CHEMIN];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (!pclContexte || !pclContexte->bGetRepertoire(u"Data", szDossier, nTAILLE_CHEMIN)) return false;
    CXYString sChemin = sChaineFormatee(u"%s\\%s", szDossier, m_pstModele->pszFrancais);
    CXYString sAutre = sChaineFormatee(u"%s\\%s", szDossier, m_pstModele->pszInternational);
    if (nGetLangueInterface() != FRANCAIS) std::swap(sChemin, sAutre);
    if (!bFichierExiste(sChemin)) sChemin = sAutre;
    if (!bFichierExiste(sChemin)) return false;

    const CXYString sNom = sChaineFormatee(u"@BarreTemp_%d", static_cast<int>(GetTickCount() & INT_MAX));
    m_pclObjetModele = pGetEditeurParType(FENETRE_NORMALE)->pOuvreObjet(sNom, sChemin);
    m_pclCodeModele = m_pclObjetModele && m_pclObjetModele->pGetFenetre() ? m_pclObjetModele->pGetObjetCode() : nullptr;
    return m_pclCodeModele;
}

int CCreationBarreTemps::nGetHauteurBarre() const
{
    const RECT rc = UnionRectangles(m_tabBarre);
    return rc.bottom + stGetEspacement(m_pclChamp->bPlateformeMobile()).nEcartY - rc.top;
}

// The model takes the size of the control, and its bar follows by its anchors. A bar may take a third of the height.
bool CCreationBarreTemps::bPrepareBarre()
{
    CEFenetre& clFenetre = *m_pclObjetModele->pGetFenetre();
    m_pclChampModele = nullptr;
    for (int i = 0; CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i)
        if (pcl->nGetTypeElement() == m_pstModele->nType)
            m_pclChampModele = pcl;
        else
            m_tabBarre.push_back(pcl);
    if (!m_pclChampModele || m_tabBarre.empty()) return false;

    m_clSupport = std::make_unique<CXAutoCreateSCSupport>(&clFenetre);
    m_clSupport->bCree();
    const SIZE taille = m_pclChamp->GetTaille(), tailleModele = m_pclChampModele->GetTaille();
    const SIZE tailleFenetre = clFenetre.GetTailleFenetre();
    clFenetre.ModifieTaille(
        {tailleFenetre.cx + taille.cx - tailleModele.cx, tailleFenetre.cy + taille.cy - tailleModele.cy}, true);
    if (nGetHauteurBarre() * 3 > taille.cy) return false;
    EcritMois();
    RenommeBarre();
    return true;
}

// The month in which the control begins: that of its first appointment, or else this one.
void CCreationBarreTemps::EcritMois()
{
    constexpr int JOUR = 8;
    const auto it = std::ranges::find_if(m_tabBarre, [](const CEBase* pcl) {
        const auto bNomme = [&](const char16_t* psz) {
            return nCompareChaine(pcl->sGetNom(), psz, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
        };
        return pcl->nGetTypeElement() == TYPE_LIBELLE && (bNomme(u"LIB_Mois") || bNomme(u"CAP_Month"));
    });
    if (it == m_tabBarre.end()) return;
    CXYString sDate = m_pclChamp->pGetObjetAssocie()->sReglage(REGLAGE_JOURDEPART);
    if (sDate.bEstVide()) {
        stDateHeure stDate;
        stDate.FixeDateCourante();
        stDate.DateEnTexte(sDate);
    }
    (*it)->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sDate.Gauche(JOUR).sGetChaine()));
}

CXYString CCreationBarreTemps::sGetCode(const CEBase& clModele, int nEvenement) const
{
    CXYString sCode;
    m_pclCodeModele->bGetCode(clModele.NomComplet(), nEvenement, sCode);
    sCode = sSansBlancsFinaux(sCode);
    for (const auto& [sAncien, sNouveau] : m_tabRenommes) sCode.Remplace(sAncien, sNouveau);
    return sCode;
}

// The buttons lead to the next period that the control shows.
void CCreationBarreTemps::AdaptePas()
{
    const int nJours = nGetPasPeriode(*m_pclChamp->pGetObjetAssocie());
    for (const char16_t cSigne : {u'+', u'-'})
        for (const int nModele : {7, 0}) m_tabRenommes.emplace_back(sPas(cSigne, nModele), sPas(cSigne, nJours));
}

// All its controls get the first number with which none has a namesake in the edited window.
void CCreationBarreTemps::RenommeBarre()
{
    constexpr int NB_EVENEMENTS = 300;
    CXYString sSuffixe;
    const auto sNouveau = [&](const CEBase* pcl) { return pcl->sGetNom() += sSuffixe; };
    const auto bPris = [&](const CEBase* pcl) {
        return m_pclDocument->pGetObjetFenetre()->pChercheElementParNom(sNouveau(pcl));
    };
    for (int i = 1; std::ranges::any_of(m_tabBarre, bPris); ++i) sSuffixe = sChaineFormatee(u"%d", i);
    for (CEBase* pcl : m_tabBarre) {
        if (sSuffixe.bEstVide()) break;
        m_tabRenommes.emplace_back(pcl->sGetNom(), sNouveau(pcl));
        const CXYString sNoeud = pcl->NomComplet();
        pcl->FixeNom(m_tabRenommes.back().second);
        m_pclCodeModele->RenommeNoeud(sNoeud, pcl->NomComplet());
    }
    m_tabRenommes.emplace_back(m_pclChampModele->sGetNom(), m_pclChamp->sGetNom());
    AdaptePas();
    for (const CEBase* pcl : m_tabBarre)
        for (int i = 0; i < NB_EVENEMENTS; ++i)
            if (const CXYString sCode = sGetCode(*pcl, i); !sCode.bEstVide())
                m_pclCodeModele->FixeCode(pcl->NomComplet(), i, sCode);
}

// ---- The edited window ----------------------------------------------------------------------------------------------

// As in the model, whose control follows the width of its window, beside one that may do otherwise.
static void SuitAncrage(CEBase& clElement, const CEBase& clChamp)
{
    const stANCRAGE stModele = stANCRAGE::stLit(clElement), stChamp = stANCRAGE::stLit(clChamp);
    const auto nTaux = [](const stANCRAGE& st, int nBit, int stANCRAGE::*pnTaux) {
        return st.nBits & nBit ? st.*pnTaux : 0;
    };
    const int nLargeur = nTaux(stChamp, ANCRAGE_LARGEUR, &stANCRAGE::nTauxLargeur);
    stANCRAGE st;
    const auto Fixe = [&](int nBit, int stANCRAGE::*pnTaux, int n) {
        if (n <= 0) return;
        st.nBits |= nBit;
        st.*pnTaux = n;
    };
    Fixe(ANCRAGE_LARGEUR, &stANCRAGE::nTauxLargeur,
         nTaux(stModele, ANCRAGE_LARGEUR, &stANCRAGE::nTauxLargeur) * nLargeur / TAUX_ENTIER);
    Fixe(ANCRAGE_DROITE, &stANCRAGE::nTauxDroite,
         nTaux(stChamp, ANCRAGE_DROITE, &stANCRAGE::nTauxDroite) +
             nTaux(stModele, ANCRAGE_DROITE, &stANCRAGE::nTauxDroite) * nLargeur / TAUX_ENTIER);
    Fixe(ANCRAGE_BAS, &stANCRAGE::nTauxBas, nTaux(stChamp, ANCRAGE_BAS, &stANCRAGE::nTauxBas));
    st.Ecrit(clElement);
}

bool CCreationBarreTemps::bCopieBarre()
{
    constexpr int MARGE_MODELE = 6;
    const RECT rc = UnionRectangles(m_tabBarre);
    const POINT ptMilieu{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    const CSourcePtr<COleChampDataSource> pclSource(
        new COleChampDataSource(m_pclObjetModele.pclGet(), m_tabBarre, ptMilieu, false));
    COleDataObject clDonnees;
    clDonnees.Attach(pclSource.get());
    const POINT ptChamp = m_pclChamp->GetPosition(), ptPremier = m_tabBarre.front()->GetPosition();
    const POINT pt{ptChamp.x - MARGE_MODELE + ptPremier.x, ptChamp.y + ptPremier.y - rc.top};
    auto pclColle = std::make_unique<CFoncColleDataObjetCreation>(m_pclChamp->pGetParentBase(), clDonnees, nullptr,
                                                                  g_cfKXGroup, pt);
    const CFoncColleDataObjetCreation& clColle = *pclColle;
    if (!m_pclDocument->bExecuteFoncUtilSansContexte(std::move(pclColle), nullptr)) return false;
    m_tabBarre = clColle.tabGetElements();
    for (CEBase* pcl : m_tabBarre) {
        AppliqueGabaritDefaut(*pcl);
        SuitAncrage(*pcl, *m_pclChamp);
        pcl->nSelectionneAgencement(pcl->nGetAgencementCourant()); // in which the month is named
        for (const int nId : {PROP_PLAN, PROP_VOLETSASSOCIES}) pcl->CopiePropAgencementDe(*m_pclChamp, nId, nId);
    }
    return true;
}

// The control makes room, and no longer shows what the bar does.
void CCreationBarreTemps::bAjusteChamp()
{
    constexpr UINT MASQUE = 20814;
    const auto Execute = [&](std::unique_ptr<CFoncUtil> pclFonc) {
        m_pclDocument->bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr);
    };
    RECT rc = m_pclChamp->GetRect();
    rc.top += nGetHauteurBarre();
    Execute(m_pclChamp->pCreeModifPosTaille(rc, true));
    for (const int nId : {PROP_ATTAVECBOUTONCHANGEPERIODE, PROP_ATTAVECNUMEROSEMAINE, PROP_ATTAVECMOISSELONMASQUE})
        Execute(pCreeModifPropChamp(*m_pclChamp, nId, CAny(0), 0));
    const CAny clMasque(sTexteRessource(MASQUE).sGetChaine());
    for (int i = 0; i < m_pclChamp->nGetNbAgencements(); ++i)
        Execute(pCreeModifPropChamp(*m_pclChamp, PROP_MASQUETITREDATE, clMasque, m_pclChamp->nGetNumeroAgencement(i)));
}

// Behind what the control does already when it is initialised.
void CCreationBarreTemps::bCopieCode()
{
    ICodeObjet* pclCode = m_pclDocument->pGetObjetFenetre()->pGetObjetCode();
    const CXYString sAjout = sGetCode(*m_pclChampModele, EVENEMENT_INITIALISATION);
    if (!pclCode || sAjout.bEstVide()) return;
    CXYString sCode;
    pclCode->bGetCode(m_pclChamp->NomComplet(), EVENEMENT_INITIALISATION, sCode);
    sCode = sSansBlancsFinaux(sCode);
    if (!sCode.bEstVide()) sCode.nAjoute(u"\n");
    pclCode->FixeCode(m_pclChamp->NomComplet(), EVENEMENT_INITIALISATION, sCode += sAjout);
}
