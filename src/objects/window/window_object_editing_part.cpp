// The editing part of a window's file: what the editor keeps beyond the live window. Elements are built from the live
// window first; each then finds its own buffer here, in the order of the tree.
//
//   u16  version of the format, u16 variant, u16 version that a reader must know
//        platform block
//        window element, its state record, its current plane
//        children, group links, rulers, template information, dependency folder
//        tracking records, languages of the window element
//        the rest behind its size: stamps, message bar, templates, errors switched off, storage points, layouts,
//        migration level

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "elements/base/element_binary_data.h"
#include "elements/names/name_scope.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "objects/project/storage_point.h"
#include "objects/window/disabled_error_list.h"
#include "objects/window/ruler_pair.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/platform_catalogue.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"
#include "templates/model/window_rad_information.h"

#include <algorithm>
#include <map>
#include <set>

namespace {
constexpr UINT MSG_CONSTRUCTION = 2521, MSG_TROPRECENT = 18789;

// Versions that brought something.
constexpr WORD VERSION_MIN = 0x204, VERSION_LECTEUR_MIN = 0x227;
constexpr WORD AVEC_NBGROUPES = 0x205, AVEC_PAIRESGROUPES = 0x206, AVEC_SUIVIS = 0x208, AVEC_SUIVIFENETRE = 0x20B,
               AVEC_LANGUES = 0x20C, AVEC_TAMPONS = 0x20D, AVEC_BARRE = 0x20E, AVEC_PLATEFORME = 0x210,
               AVEC_MODETEST = 0x214, AVEC_MODELES = 0x215, AVEC_MODELESCHAMPS = 0x216, AVEC_ERREURS = 0x219,
               AVEC_VERSIONMIN = 0x220, AVEC_POINTS = 0x222, AVEC_AGENCEMENTS = 0x226, PLATEFORME_ENTETE = 0x227,
               AVEC_TAMPON = 0x22A, AVEC_NIVEAU = 0x22C;
constexpr WORD VARIANTE_OCTETS = 0x600;

constexpr DWORD DRAPEAU_BARRE_IGNOREE = 0x100;
constexpr DWORD DRAPEAUX_REINITIALISES = 0x40000001;

// The host describes the device, so that one of the user's own is known again. Older files only have its number, and so
// has a host without descriptions. A device of the host's list is the one in the list, as it is now.
CTReference<IPlateforme> pLitPlateforme(CKXBuffer& clBuffer)
{
    const DWORD nFin = nLitBlocEntier(clBuffer), nLongueur = clBuffer.LitEntier<DWORD>();
    auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    ICataloguePlateformes* pclCatalogue = pclHote ? pclHote->pGetCataloguePlateformes() : nullptr;
    CTReference<IPlateforme> clPlateforme;
    if (pclHote && nLongueur == sizeof(std::uint64_t))
        clPlateforme = pclHote->pGetPlateforme(qwLitEntier64(clBuffer));
    else if (pclCatalogue && nLongueur) {
        clPlateforme = pclCatalogue->pLit(clBuffer);
        if (const auto clListee = clPlateforme ? pclHote->pGetPlateforme(clPlateforme->nGetIdentifiant()) : nullptr)
            clPlateforme = clListee;
    }
    clBuffer.SePositionne(nFin);
    return clPlateforme;
}

void EcritPlateforme(CKXBuffer& clBuffer, IPlateforme* pclPlateforme)
{
    OnStack<CKXBuffer> clDescription;
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    if (pclPlateforme && pclCatalogue)
        pclCatalogue->Ecrit(*pclPlateforme, clDescription);
    else if (pclPlateforme)
        EcritEntier64(clDescription, pclPlateforme->nGetIdentifiant());
    const DWORD nBloc = clBuffer.nDebutBlocTaille(), nLongueur = clDescription.nGetTailleActuelle();
    clBuffer.EcritEntier(nLongueur).Ecrit(clDescription.pGetDonnees(), nLongueur);
    clBuffer.nFinBlocTaille(nBloc);
}

constexpr DWORD VERSION_TAMPON = 1; // of both of its blocks

void EcritTampon(CKXBuffer& clBuffer, const stTAMPONOBJET& stTampon)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(VERSION_TAMPON).EcritXYString(stTampon.sTexte).EcritEntier(stTampon.dwValeur);
    const DWORD nDate = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(VERSION_TAMPON);
    EcritEntier64(clBuffer, static_cast<std::uint64_t>(stTampon.llDate));
    clBuffer.nFinBlocTaille(nDate);
    clBuffer.nFinBlocTaille(nBloc);
}

CXYString sLitTexte(CKXBuffer& clBuffer)
{
    CXYString sTexte;
    if (!clBuffer.bLitXYString(sTexte)) throw CErreurLectureBuffer();
    return sTexte;
}

// Older files have no versions there: a text, which begins with a zero or a mark, follows at once.
void LitTampon(CKXBuffer& clBuffer, stTAMPONOBJET& stTampon)
{
    const DWORD nFin = nLitBlocEntier(clBuffer), nDebut = clBuffer.nGetPosition();
    const bool bVersions = clBuffer.LitEntier<DWORD>() == VERSION_TAMPON;
    if (!bVersions) clBuffer.SePositionne(nDebut);
    stTampon.sTexte = sLitTexte(clBuffer);
    clBuffer.LitEntier(stTampon.dwValeur);
    nLitBlocEntier(clBuffer);
    if (bVersions) clBuffer.LitEntier<DWORD>();
    stTampon.llDate = static_cast<LONGLONG>(qwLitEntier64(clBuffer));
    clBuffer.SePositionne(nFin);
}

// Templates that the controls follow, for test runs.
void EcritModeTest(CKXBuffer& clBuffer, CObjetFenetre& clObjet, bool bActif)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.pEcritOctet(bActif);
    std::set<std::pair<std::uint64_t, DWORD>> tabVus;
    for (int i = 0; bActif && i < clObjet.nGetNbElements(); ++i) {
        CListeSurchargeStyle& clStyle = clObjet.pGetElement(i)->clGetSurchargesStyle();
        const auto& stGabarit = clStyle.GetGabarit();
        if (!stGabarit.dwA || !tabVus.emplace(stGabarit.qwStyle, stGabarit.dwA).second) continue;
        EcritEntier64(clBuffer, stGabarit.qwStyle);
        clBuffer.EcritEntier(stGabarit.dwA).EcritXYString(clObjet.pGetElement(i)->sGetNomObjetChamp());
    }
    if (bActif) EcritEntier64(clBuffer, 0);
    clBuffer.nFinBlocTaille(nBloc);
}

bool bLitTemplate(CObjetFenetre& clObjet, CKXBuffer& clBuffer, int nType, CEBase& clRacine, DWORD dwOptions)
{
    const bool bChamps = nType == FENETRE_MODELECHAMPS;
    CTReference<CTemplateBase> clTemplate = clCreeCompte<CTemplateFenetre>();
    if (bChamps) clTemplate = clCreeCompte<CTemplateChampFenetre>();
    if (!clTemplate->bLitBuffer(clBuffer, clRacine, dwOptions)) return false;
    clObjet.AjouteTemplate(clTemplate.pclGet());
    if (bChamps ? clRacine.bEstChamp() : clTemplate->bPrincipal()) clRacine.FixeModele(clTemplate.pclGet());
    return true;
}

void SauteBloc(CKXBuffer& clBuffer) { clBuffer.SePositionne(nLitBlocEntier(clBuffer)); }
} // namespace

// ---- Writing -------------------------------------------------------------------------------------------------

// The table in the order of the tree: what is written doesn't tell in which order the elements came, or came back.
void CObjetFenetre::RangeTable()
{
    std::vector<CEBase*> tabRanges;
    const auto Range = [&](auto&& fRange, CEBase* pclElement) -> void {
        if (!pclElement) return;
        if (m_tabRangs.erase(pclElement)) tabRanges.push_back(pclElement);
        for (int i = 0; i < pclElement->nGetNbEnfants(); ++i) fRange(fRange, pclElement->pGetEnfantBase(i));
    };
    Range(Range, m_pclFenetre.get());
    for (CEBase* pclElement : m_pclFenetre->tabGetMenusEtBarre()) Range(Range, pclElement);
    Range(Range, m_pclFenetre->pGetElementBarreMessage());
    for (const stENTREE& st : m_tabElements) Range(Range, m_tabRangs.contains(st.pclElement) ? st.pclElement : nullptr);
    for (std::size_t i = 0; i < tabRanges.size(); ++i) {
        if (std::exchange(m_tabElements[i].pclElement, tabRanges[i]) != tabRanges[i]) m_stNoms = {};
        m_tabRangs.emplace(tabRanges[i], m_tabElements[i].nRang);
    }
}

// Elements of one file tell each other apart by these numbers.
void CObjetFenetre::NumeroteElements()
{
    RangeTable();
    DWORD dwNumero = 0;
    m_pclFenetre->FixeIdentifiantFichier(++dwNumero);
    for (const stENTREE& st : m_tabElements) st.pclElement->FixeIdentifiantFichier(++dwNumero);
    CEBase* pclBarre = m_pclFenetre->pGetElementBarreMessage();
    if (pclBarre && nIndiceElement(pclBarre) < 0) pclBarre->FixeIdentifiantFichier(++dwNumero);
}

// Each element of a group and the next one, in the order of the table.
void CObjetFenetre::EcritGroupes(CKXBuffer& clBuffer) const
{
    const DWORD nPosition = clBuffer.nGetPosition();
    clBuffer.EcritEntier(0);
    DWORD nNb = 0;
    std::set<const CElementSelection*> tabVus;
    for (const stENTREE& st : m_tabElements) {
        if (!st.pclElement->bEstGroupe() || tabVus.contains(st.pclElement)) continue;
        CElementSelection::CListeElements tabGroupe;
        st.pclElement->ListeGroupe(tabGroupe);
        std::vector<std::pair<int, CXYString>> tabMembres;
        for (int i = 0; i < tabGroupe.GetSize(); ++i) {
            tabVus.insert(tabGroupe[i]);
            const int nIndice = nIndiceElement(static_cast<CEBase*>(tabGroupe[i]));
            if (nIndice >= 0) tabMembres.emplace_back(nIndice, sNomDistinct(*tabGroupe[i], m_pclFenetre.get()));
        }
        if (tabMembres.size() < 2) continue;
        std::ranges::sort(tabMembres, {}, &std::pair<int, CXYString>::first);
        for (std::size_t i = 0; i < tabMembres.size(); ++i, ++nNb)
            clBuffer.EcritXYString(sChaineFormatee(u"%s,%s", tabMembres[i].second.sGetChaine(),
                                                   tabMembres[(i + 1) % tabMembres.size()].second.sGetChaine()));
    }
    clBuffer.EcritEntierEnPosition(nPosition, nNb);
}

void CObjetFenetre::EcritSuivis(CKXBuffer& clBuffer, DWORD dwOptions)
{
    const bool bTous = dwOptions & TAMPON_SUIVI || m_pclFenetre->bAIdentifiantSuivi();
    for (const stENTREE& st : m_tabElements) {
        if (!st.pclElement->bEstChamp() || (!bTous && !st.pclElement->bAIdentifiantSuivi())) continue;
        clBuffer.EcritEntier(st.pclElement->dwGetIdentifiantFichier());
        clBuffer.Ecrit(&st.pclElement->stGetIdentifiantSuivi(), sizeof(stIDENTIFIANTSUIVI));
    }
    clBuffer.EcritEntier(0);
    clBuffer.Ecrit(&m_pclFenetre->stGetIdentifiantSuivi(), sizeof(stIDENTIFIANTSUIVI));
}

// Models of the window, then those of its controls.
bool CObjetFenetre::bEcritModeles(CKXBuffer& clBuffer, bool bAvecElements) const
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    for (const bool bChamps : {false, true}) {
        if (bChamps && !bAvecElements) break;
        const DWORD nPosition = clBuffer.nGetPosition();
        clBuffer.EcritEntier(0);
        DWORD nNb = 0;
        for (const CTReference<CTemplateBase>& clTemplate : m_tabTemplates) {
            if (clTemplate->bEstTemplateChamp() != bChamps) continue;
            const CEBase* pclRacine =
                bChamps && clTemplate->pGetRacine() ? clTemplate->pGetRacine() : m_pclFenetre.get();
            if (bChamps) clBuffer.EcritEntier(1).EcritEntier(pclRacine->dwGetIdentifiantFichier());
            if (!clTemplate->bEcritCalque(clBuffer, pclRacine, bAvecElements ? 0 : CALQUE_CLESLOCALES)) return false;
            ++nNb;
        }
        clBuffer.EcritEntierEnPosition(nPosition, nNb);
    }
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

void CObjetFenetre::EcritPointsStockage(CKXBuffer& clBuffer) const
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille(), nPosition = clBuffer.nGetPosition();
    clBuffer.EcritEntier(0);
    DWORD nNb = 0;
    const auto Ecrit = [&](CEBase& clElement) {
        const CTReference<CPointStockage> clPoint = clElement.pGetPointStockage(false);
        if (!clPoint || clPoint->bEstVide()) return;
        clBuffer.EcritEntier(clElement.dwGetIdentifiantFichier());
        clPoint->bEcrit(clBuffer);
        ++nNb;
    };
    Ecrit(*m_pclFenetre);
    for (const stENTREE& st : m_tabElements) Ecrit(*st.pclElement);
    clBuffer.EcritEntierEnPosition(nPosition, nNb);
    clBuffer.nFinBlocTaille(nBloc);
}

bool CObjetFenetre::bEcritBarreMessage(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    CEBase* pclBarre = m_pclFenetre->pGetElementBarreMessage();
    if (pclBarre && !pclBarre->bToBuffer(clBuffer, dwOptions | TAMPON_ENFANTS)) return false;
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

bool CObjetFenetre::bEcritPartieEdition(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    const DWORD dwElements = dwOptions & (TAMPON_LANGUES | TAMPON_SUIVI | TAMPON_SANSIDENTIFIANT);
    const bool bAvecElements = !(dwOptions & TAMPON_SANSIDENTIFIANT);
    NumeroteElements();
    clBuffer.Ecrit16(VERSION_EDITION).Ecrit16(WORD{0}).Ecrit16(VERSION_LECTEUR_MIN);
    // A new window may have none yet: the one that it would get when it is opened.
    EcritPlateforme(clBuffer, (m_clPlateforme ? m_clPlateforme : pChoisitPlateforme(nullptr)).pclGet());

    if (bAvecElements && !m_pclFenetre->bToBuffer(clBuffer, dwElements)) return false;
    CInfoBase stEtat = m_pclFenetre->clGetInfo();
    stEtat.qwGabarit = m_pclFenetre->qwGetIdentifiantGabarit();
    stEtat.Ecrit(clBuffer);
    clBuffer.EcritEntier(0).Ecrit16(static_cast<WORD>(m_pclFenetre->nLitProp(PROP_PLAN))).Ecrit16(WORD{0});
    for (int i = 0; bAvecElements && i < m_pclFenetre->nGetNbEnfants(); ++i) {
        CEBase& clEnfant = *m_pclFenetre->pGetEnfantBase(i);
        if (dwOptions & TAMPON_SUIVI) clEnfant.InitialiseIdentifiantSuivi(static_cast<WORD>(i + 1));
        if (!clEnfant.bToBuffer(clBuffer, dwElements | TAMPON_ENFANTS)) return false;
    }

    EcritGroupes(clBuffer);
    m_pclRegles->Ecrit(clBuffer);
    m_pclGabaritInfo->bEcrit(clBuffer);
    clBuffer.EcritXYString(m_sRepertoireDependance);
    EcritSuivis(clBuffer, dwOptions);
    m_pclFenetre->bEcritMultilingue(clBuffer, dwOptions & TAMPON_LANGUES);

    const DWORD nReste = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(static_cast<DWORD>(m_nDateCreation)).EcritXYString(m_sCreateur);
    if (bAvecElements) {
        clBuffer.EcritEntier(static_cast<DWORD>(m_nDateModif)).EcritXYString(m_sModificateur);
        if (!bEcritBarreMessage(clBuffer, dwElements)) return false;
    }
    EcritModeTest(clBuffer, *this, bAvecElements && dwOptions & EDITION_MODETEST && nLitOption(u"XModeTestDev"));
    if (!bEcritModeles(clBuffer, bAvecElements)) return false;
    const DWORD nErreurs = clBuffer.nDebutBlocTaille();
    m_pclErreursDesactivees->Ecrit(clBuffer);
    clBuffer.nFinBlocTaille(nErreurs);
    if (bAvecElements) EcritPointsStockage(clBuffer);
    m_pclFenetre->clGetAgencements().bToBuffer(clBuffer);
    EcritTampon(clBuffer, m_stTampon);
    clBuffer.EcritEntier(m_dwNiveauMigration);
    clBuffer.nFinBlocTaille(nReste);
    return true;
}

// ---- Reading -------------------------------------------------------------------------------------------------

struct CObjetFenetre::stLECTUREEDITION
{
    const int nMode;
    CKXBufferMark& clBuffer;
    CXError& clErreur;
    const bool bAvecElements;
    ILectureElement* const pclElements; // where they are otherwise; may be null
    WORD wVersion = 0;
    WORD wVariante = 0;
    bool bConstruit = false; // the elements are there
    bool bEtrangere = false; // not even a description that could be shown
    DWORD nFin = 0;          // of the last block; 0 in files that lack it
    CTReference<IPlateforme> clPlateforme = {};
    std::unordered_map<DWORD, CEBase*> tabParIdentifiant = {};
};

// What the live window says is all that is left.
void CObjetFenetre::ReinitialiseEdition()
{
    const auto Reinitialise = [](CEBase& clElement) {
        clElement.nSetEtat(ETAT_VISIBLE);
        clElement.clGetInfo() = {};
        clElement.clGetInfo().dwDrapeaux = DRAPEAUX_REINITIALISES;
        clElement.LibereLienModele();
        clElement.clGetSurchargesStyle().Vide();
        clElement.QuitteGroupe();
    };
    Reinitialise(*m_pclFenetre);
    for (const stENTREE& st : m_tabElements) Reinitialise(*st.pclElement);
    VideInstancesModele();
    m_pclGabaritInfo = std::make_unique<CGabaritInfo>(m_pclFenetre.get());
    m_pclErreursDesactivees->VideTout();
    InitialiseRegles();
    m_sRepertoireDependance.Vide();
    m_stTampon.Reinitialise();
}

bool CObjetFenetre::bLitEnteteEdition(stLECTUREEDITION& st)
{
    constexpr const char16_t* pszMINEURE =
        u"##(CObjetFenetre)-Mauvaise version mineure : lu<%1!u!> attendu<%2!u!> min<%3!u!>##";
    CKXBuffer& clBuffer = st.clBuffer;
    clBuffer.Lit16(st.wVersion).Lit16(st.wVariante);
    m_dwVersionLue = static_cast<DWORD>(st.wVariante) << 16 | st.wVersion;
    if (st.wVariante != 0 && st.wVariante != VARIANTE_OCTETS) {
        st.clErreur.AjouteDebugFormate(u"##(CObjetFenetre)-Mauvaise version  : lu<%1!u!> attendu<%2!u!>##",
                                       st.wVariante, 0);
        st.bEtrangere = (st.wVariante & 0xFF) == 0;
        return false;
    }
    if (st.wVersion < VERSION_MIN) {
        st.clErreur.AjouteDebugFormate(pszMINEURE, st.wVersion, VERSION_EDITION, VERSION_MIN);
        return false;
    }
    const WORD wLecteur = st.wVersion >= AVEC_VERSIONMIN ? clBuffer.Lit16() : WORD{0};
    if (wLecteur > VERSION_EDITION) {
        st.clErreur.AjouteMessageRes(gstErrorDef, MSG_TROPRECENT);
        st.clErreur.AjouteDebugFormate(pszMINEURE, st.wVersion, VERSION_EDITION, wLecteur);
        return false;
    }
    if (st.wVersion >= PLATEFORME_ENTETE) st.clPlateforme = pLitPlateforme(clBuffer);
    return true;
}

// Elements that are stored elsewhere have no numbers, but get the same ones as when they were written.
bool CObjetFenetre::bLitElementsAilleurs(stLECTUREEDITION& st)
{
    RangeTable();
    NumeroteElements();
    if (!st.pclElements) return true;
    if (!m_pclFenetre->bLitDonnees(*st.pclElements, TAMPON_ENFANTS, st.clErreur)) return false;
    CEBase* pclBarre = m_pclFenetre->pGetElementBarreMessage();
    if (!pclBarre) return true;
    ILectureElement* pclPlace = st.pclElements->pGetEnfant(pclBarre->GetIdentite());
    return pclPlace && pclBarre->bLitDonnees(*pclPlace, TAMPON_ENFANTS, st.clErreur);
}

bool CObjetFenetre::bLitElementsEdition(stLECTUREEDITION& st)
{
    constexpr WORD ETAT_AVECPLAN = 2;
    CKXBufferMark& clBuffer = st.clBuffer;
    if (st.bAvecElements ? !m_pclFenetre->bFromBuffer(clBuffer, 0, st.clErreur, nullptr) : !bLitElementsAilleurs(st))
        return false;

    const DWORD nEtat = clBuffer.nGetPosition();
    const WORD wEtat = clBuffer.Lit16();
    clBuffer.SePositionne(nEtat);
    CInfoBase stEtat;
    stEtat.Lit(clBuffer);
    m_pclFenetre->FixeIdentifiantGabaritFenetre(stEtat.qwGabarit);
    if (wEtat >= ETAT_AVECPLAN) {
        clBuffer.LitEntier();
        const int nPlan = clBuffer.Lit16<short>(); // -1: all
        if (nPlan != m_pclFenetre->nLitProp(PROP_PLAN)) m_pclFenetre->bEcritPropBase(PROP_PLAN, CAny(nPlan));
        clBuffer.Lit16();
    }
    if (st.wVariante == VARIANTE_OCTETS && st.wVersion != AVEC_PLATEFORME)
        for (BYTE& n : m_abVariante) n = clBuffer.nLitOctet();

    for (int i = 0; st.bAvecElements && i < m_pclFenetre->nGetNbEnfants(); ++i)
        if (!m_pclFenetre->pGetEnfantBase(i)->bFromBuffer(clBuffer, 0, st.clErreur, nullptr)) return false;
    for (const stENTREE& stElement : m_tabElements)
        st.tabParIdentifiant.emplace(stElement.pclElement->dwGetIdentifiantFichier(), stElement.pclElement);
    if (!st.bAvecElements) return true;
    // Menus are written with the live window, without their numbers: those of their places in the table.
    RangeTable();
    DWORD dwNumero = m_pclFenetre->dwGetIdentifiantFichier();
    for (const stENTREE& stElement : m_tabElements)
        if (CEBase& cl = *stElement.pclElement;
            ++dwNumero && cl.dwGetIdentifiantFichier() == 0 && st.tabParIdentifiant.emplace(dwNumero, &cl).second)
            cl.FixeIdentifiantFichier(dwNumero);
    return true;
}

// Elements that came with their languages give them to the window.
void CObjetFenetre::PrendLanguesEnfants()
{
    if (m_pclFenetre->nGetNbAgencements() > 0 || m_pclFenetre->nGetNbEnfants() == 0) return;
    const CEBase& clEnfant = *m_pclFenetre->pGetEnfantBase(0);
    for (int i = 0; i < clEnfant.nGetNbAgencements(); ++i)
        m_pclFenetre->AjouteAgencement(clEnfant.nGetNumeroAgencement(i), true);
    m_pclFenetre->InitialiseValeursAgencement(false, true);
}

bool CObjetFenetre::bLitGroupes(stLECTUREEDITION& st)
{
    const DWORD nNb =
        st.wVersion >= AVEC_NBGROUPES ? st.clBuffer.LitEntier<DWORD>() : static_cast<DWORD>(m_tabElements.size());
    for (DWORD i = 0; i < nNb; ++i) {
        const CXYString sLien = sLitTexte(st.clBuffer);
        if (sLien.bEstVide()) continue;
        CEBase* pclElement = nullptr;
        CXYString sAutre = sLien;
        if (st.wVersion >= AVEC_PAIRESGROUPES) {
            const std::u16string s = sLien.sGetChaine();
            const std::size_t nVirgule = s.find(u',');
            pclElement = pChercheElementParNom(s.substr(0, nVirgule).c_str(), true);
            sAutre = nVirgule == s.npos ? u"" : s.substr(nVirgule + 1).c_str();
        } else
            pclElement = pGetElement(static_cast<int>(i));
        if (!pclElement) continue;
        CEBase* pclAutre = pChercheElementParNom(sAutre, true);
        if (!pclAutre) {
            st.clErreur.AjouteDebugFormate(u"##(CObjetFenetre)-Groupe inconnu <%1>##", sAutre.sGetChaine());
            return false;
        }
        pclAutre->FusionneGroupe(pclElement); // pclAutre is still alone: its group is soon looked through
    }
    return true;
}

void CObjetFenetre::LitSuivis(stLECTUREEDITION& st)
{
    while (const DWORD dwIdentifiant = st.clBuffer.LitEntier<DWORD>()) {
        stIDENTIFIANTSUIVI stSuivi;
        if (!st.clBuffer.nLit(&stSuivi, sizeof stSuivi)) throw CErreurLectureBuffer();
        const auto it = st.tabParIdentifiant.find(dwIdentifiant);
        if (it != st.tabParIdentifiant.end()) it->second->stGetIdentifiantSuivi() = stSuivi;
    }
}

void CObjetFenetre::LitBarreMessage(stLECTUREEDITION& st)
{
    const DWORD nDebut = st.clBuffer.nGetPosition(), nFin = nLitBlocEntier(st.clBuffer);
    CEBase* pclBarre = m_pclFenetre->pGetElementBarreMessage();
    if (pclBarre && m_pclFenetre->clGetInfo().dwDrapeaux & DRAPEAU_BARRE_IGNOREE)
        m_pclFenetre->clGetInfo().dwDrapeaux &= ~DRAPEAU_BARRE_IGNOREE;
    else if (pclBarre && nFin - nDebut > sizeof(DWORD))
        pclBarre->bFromBuffer(st.clBuffer, 0, st.clErreur, nullptr);
    st.clBuffer.SePositionne(nFin);
    for (int i = 0; pclBarre && i < pclBarre->nGetNbEnfants(); ++i)
        st.tabParIdentifiant.emplace(pclBarre->pGetEnfantBase(i)->dwGetIdentifiantFichier(),
                                     pclBarre->pGetEnfantBase(i));
}

// What belongs to the window itself.
bool CObjetFenetre::bLitFenetreEdition(stLECTUREEDITION& st)
{
    CKXBufferMark& clBuffer = st.clBuffer;
    m_pclRegles->Lit(clBuffer);
    if (!m_pclGabaritInfo->bLit(clBuffer, st.clErreur)) return false;
    m_sRepertoireDependance = sLitTexte(clBuffer);
    if (st.wVersion >= AVEC_SUIVIS) LitSuivis(st);
    if (st.wVersion >= AVEC_SUIVIFENETRE &&
        !clBuffer.nLit(&m_pclFenetre->stGetIdentifiantSuivi(), sizeof(stIDENTIFIANTSUIVI)))
        throw CErreurLectureBuffer();
    if (st.wVersion >= AVEC_LANGUES && !m_pclFenetre->bLitMultilingue(clBuffer, st.clErreur)) return false;

    m_nDateCreation = m_pclFenetre->nGetDateCreation();
    m_nDateModif = 0;
    m_sCreateur.Vide();
    m_sModificateur.Vide();
    if (st.wVersion >= AVEC_TAMPONS) {
        st.nFin = nLitBlocEntier(clBuffer);
        m_nDateCreation = clBuffer.LitEntier<DWORD>();
        m_sCreateur = sLitTexte(clBuffer);
    }
    if (st.wVersion >= AVEC_TAMPONS && st.bAvecElements) {
        m_nDateModif = clBuffer.LitEntier<DWORD>();
        m_sModificateur = sLitTexte(clBuffer);
    }
    if (st.wVersion >= AVEC_BARRE && st.bAvecElements) LitBarreMessage(st);

    if (st.wVersion < PLATEFORME_ENTETE) {
        if (st.wVersion >= AVEC_PLATEFORME) st.clPlateforme = pLitPlateforme(clBuffer);
        const bool bBureau = !st.clPlateforme || st.clPlateforme->nGetCode() == PLATEFORME_BUREAU;
        if (bBureau && st.wVariante != VARIANTE_OCTETS) m_pclFenetre->bEcritProp(PROP_ATTMODEOUVREMOBILE, 1);
    }
    AppliquePlateforme(st.clPlateforme.pclGet());
    if (st.wVersion >= AVEC_MODETEST) SauteBloc(clBuffer);
    return true;
}

bool CObjetFenetre::bLitModele(CKXBuffer& clBuffer, int nType)
{
    return bLitTemplate(*this, clBuffer, nType, *m_pclFenetre, 0);
}

bool CObjetFenetre::bLitModeles(stLECTUREEDITION& st)
{
    CKXBufferMark& clBuffer = st.clBuffer;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    const bool bChamps = st.wVersion >= AVEC_MODELESCHAMPS && st.bAvecElements;
    for (const int nType : {FENETRE_MODELE, FENETRE_MODELECHAMPS}) {
        if (nType == FENETRE_MODELECHAMPS && !bChamps) break;
        for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) {
            CEBase* pclRacine = m_pclFenetre.get();
            if (nType == FENETRE_MODELECHAMPS) {
                clBuffer.LitEntier();
                const auto it = st.tabParIdentifiant.find(clBuffer.LitEntier<DWORD>());
                if (it != st.tabParIdentifiant.end()) pclRacine = it->second;
            }
            if (!bLitTemplate(*this, clBuffer, nType, *pclRacine, st.bAvecElements ? 0 : CALQUE_CLESLOCALES))
                return false;
        }
    }
    clBuffer.SePositionne(nFin);
    return true;
}

void CObjetFenetre::LitPointsStockage(stLECTUREEDITION& st)
{
    const DWORD nFin = nLitBlocEntier(st.clBuffer);
    for (DWORD n = st.clBuffer.LitEntier<DWORD>(); n > 0; --n) {
        const DWORD dwIdentifiant = st.clBuffer.LitEntier<DWORD>();
        const auto it = st.tabParIdentifiant.find(dwIdentifiant);
        CEBase* pclElement = it != st.tabParIdentifiant.end() ? it->second : nullptr;
        if (dwIdentifiant == m_pclFenetre->dwGetIdentifiantFichier()) pclElement = m_pclFenetre.get();
        CPointStockage clPerdu;
        (pclElement ? *pclElement->pGetPointStockage(true) : clPerdu).bLit(st.clBuffer);
    }
    st.clBuffer.SePositionne(nFin);
}

bool CObjetFenetre::bLitFinPartieEdition(stLECTUREEDITION& st)
{
    CKXBufferMark& clBuffer = st.clBuffer;
    if (st.wVersion >= AVEC_MODELES && !bLitModeles(st)) return false;
    if (st.wVersion >= AVEC_ERREURS) {
        const DWORD nFin = nLitBlocEntier(clBuffer);
        m_pclErreursDesactivees->Lit(clBuffer);
        clBuffer.SePositionne(nFin);
    }
    if (st.wVersion >= AVEC_POINTS && st.bAvecElements) LitPointsStockage(st);
    if (st.wVersion >= AVEC_AGENCEMENTS && !m_pclFenetre->clGetAgencements().bFromBuffer(clBuffer)) return false;
    m_stTampon.Reinitialise();
    if (st.wVersion >= AVEC_TAMPON) LitTampon(clBuffer, m_stTampon);
    m_dwNiveauMigration = st.wVersion >= AVEC_NIVEAU ? clBuffer.LitEntier<DWORD>() : 0;
    if (st.nFin) clBuffer.SePositionne(st.nFin);
    if (st.clPlateforme && !m_pclFenetre->clGetAgencements().bAAgencements()) { // the size is that on st.clPlateforme
        const CTReference<IPlateforme> clChoisie = m_clPlateforme;
        FixePlateforme(st.clPlateforme);
        ChangePlateforme(*this, clChoisie);
    }
    ApresLecture(st.nMode, st.wVersion);
    return true;
}

bool CObjetFenetre::bLitPartieEdition(int nMode, CKXBufferMark& clBuffer, CXError& clErreur, DWORD dwOptions,
                                      ILectureElement* pclElements)
{
    stLECTUREEDITION st{nMode, clBuffer, clErreur, !(dwOptions & TAMPON_SANSIDENTIFIANT), pclElements};
    const auto bConstruit = [&](WORD wVersion) {
        if (bConstruitPartieEdition(nMode, wVersion)) return true;
        VideTable();
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
        clErreur.AjouteMessageRes(gstErrorDef, MSG_CONSTRUCTION);
        return false;
    };
    try {
        if (bLitEnteteEdition(st)) {
            if (!bConstruit(st.wVersion)) return false;
            st.bConstruit = true;
            if (bLitElementsEdition(st)) {
                if (nMode == LECTURE_PAQUET) PrendLanguesEnfants();
                if (bLitGroupes(st) && bLitFenetreEdition(st) && bLitFinPartieEdition(st)) return true;
            }
        }
    } catch (const CErreurLectureBuffer&) {
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
    }
    if (!st.bEtrangere && (st.bConstruit || bConstruit(VERSION_SANSEDITION))) ReinitialiseEdition();
    return false;
}
