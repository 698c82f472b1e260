#include "templates/model/template_layers.h"

#include "base/buffers/checked_fields.h"
#include "base/containers/name_tables.h"
#include "base/files/file_object.h"
#include "base/files/paths.h"
#include "base/values/plane_numbers.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "objects/files/object_files.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "templates/model/template_inheritance.h"

#include <algorithm>
#include <ranges>
#include <unordered_set>

bool bApporteParGabarit(const CEBase& clElement)
{
    return (clElement.clGetInfo().dwDrapeaux & 0xFFFFFF & ~DRAPEAU_HERITE) == DRAPEAUX_INSERE;
}

bool bOrnement(const CEBase& clElement)
{
    constexpr int ORNEMENTS[] = {TYPE_LIBELLE, TYPE_IMAGE, TYPE_FORME};
    const int nType = clElement.nGetTypeElement();
    return bApporteParGabarit(clElement) && std::ranges::count(ORNEMENTS, nType) &&
           clElement.nCodeTypeCorrespondant(true) == CEBase::nCodeTypePourType(nType);
}

void ListeArbre(CEBase& clElement, std::vector<CEBase*>& tabElements)
{
    tabElements.push_back(&clElement);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) ListeArbre(*clElement.pGetEnfantBase(i), tabElements);
}

std::vector<CEBase*> tabGetArbre(CEBase& clElement)
{
    std::vector<CEBase*> tab;
    ListeArbre(clElement, tab);
    return tab;
}

CTemplateBase* pGetTemplatePorte(const CEBaseCommun& clElement)
{
    return clElement.pGetModele() ? clElement.pGetModele()->pGetTemplateBase() : nullptr;
}

CTemplateBase* pGetTemplateSuivi(const CEBase& clElement)
{
    CTemplateBase* pclPorte = pGetTemplatePorte(clElement);
    return pclPorte ? pclPorte : clElement.pGetTemplate();
}

bool bEstElementSpecial(const CEBase& clElement)
{
    constexpr DWORD DU_CADRE = 0x5; // members of a layer have another flag besides
    return clElement.pCastCEChamp() && (clElement.clGetInfo().dwDrapeaux & DU_CADRE) == DU_CADRE;
}

bool bEstElementExclu(const CEBase& clElement)
{
    return clElement.bEstInterne() && clElement.nGetTypeElement() != CEOptionMenu::TYPE;
}

// ---- The template ---------------------------------------------------------------------------------------------------

// Members of a template can't be changed until they are overridden.
CTemplateBase::CTemplateBase(int nType) : m_qwIdentifiant(nGenereIdentifiant()), m_nType(nType)
{
    nSetEtat(ETAT_VISIBLE | ETAT_FIXE_PAR_MODELE);
}

CTemplateFenetre::CTemplateFenetre() : CTemplateBase(FENETRE_MODELE) {}

CEBase* CTemplateFenetre::pGetRacine() const
{
    return pGetObjetFenetre() ? pGetObjetFenetre()->pGetElementPrincipal() : nullptr;
}

CTemplateChampFenetre::CTemplateChampFenetre() : CTemplateBase(FENETRE_MODELECHAMPS) {}

CXYString CTemplateChampFenetre::sGetLibelle() const
{
    if (!m_pclRacine) return sGetNom();
    return sChaineFormatee(u"%s(%s)", sGetNom().sGetChaine(), m_pclRacine->sGetNom().sGetChaine());
}

void CTemplateBase::RenouvelleIdentifiant() { m_qwIdentifiant = nGenereIdentifiant(); }

CXYString CTemplateBase::sGetNomComplet() const
{
    if (m_nType != FENETRE_INTERNE && m_nType != FENETRE_MODELECHAMPS) return sGetNom();
    return sChaineFormatee(u"%s.%s", sGetNom().sGetChaine(), sGetNom().sGetChaine());
}

void CTemplateBase::InitDepuisNom(const CXYString& sNom, const CXYString& sChemin, int nType)
{
    FixeNom(sNom);
    m_sChemin = sChemin;
    m_nType = nType;
    m_tabPaire[0] = m_tabPaire[1] = 0;
    m_dwVersion = 0;
}

void CTemplateBase::InitDepuisObjet(CObjetFenetre& clModele)
{
    InitDepuisNom(clModele.sGetNom(), clModele.sGetNomElement(), clModele.nGetType());
    if (clModele.pGetFichier()) m_dwVersion = clModele.pGetFichier()->nGetEmpreinte();
}

CXYString CTemplateBase::sGetCheminTemplate() const
{
    IProjetHote* pclProjet = m_pclObjet ? m_pclObjet->pGetProjet() : nullptr;
    if (!pclProjet || nCompareNomLogique(pclProjet->sGetElementDuFichier(m_sChemin), sGetNom()) == 0) return m_sChemin;
    const CXYString sChemin = pclProjet->sGetCheminElement(sGetNom());
    return sChemin.bEstVide() ? m_sChemin : sChemin;
}

bool CTemplateBase::bMemeModele(const CTemplateBase& clAutre) const
{
    return bMemeChemin(m_sChemin, clAutre.m_sChemin) || bMemeChemin(sGetCheminTemplate(), clAutre.sGetCheminTemplate());
}

void CTemplateBase::SuitCopie(const CXYString& sNom, const CXYString& sChemin, DWORD dwVersion,
                              const std::function<std::uint64_t(std::uint64_t)>& fTraduit)
{
    FixeNom(sNom);
    m_sChemin = sChemin;
    m_dwVersion = m_dwVersionProposee = dwVersion;
    for (stElementHerite& st : m_tabEntrees) {
        st.qwIdentifiant = fTraduit(st.qwIdentifiant);
        st.qwParent = fTraduit(st.qwParent);
        if (CHeritage* pcl = st.pclElement ? st.pclElement->pGetLienModele() : nullptr)
            pcl->FixeGabarit(fTraduit(pcl->qwGetGabarit()));
    }
}

// ---- Members --------------------------------------------------------------------------------------------------------

const stElementHerite* CTemplateBase::pChercheEntreeElement(const CEBase* pclElement) const
{
    const auto it = m_tabParElement.find(pclElement);
    return it == m_tabParElement.end() ? nullptr : &m_tabEntrees[it->second];
}

void CTemplateBase::AjouteElementHerite(stElementHerite st)
{
    CEBase* const pclElement = st.pclElement;
    if (pclElement) m_tabParElement[pclElement] = m_tabEntrees.size();
    m_tabEntrees.push_back(std::move(st));
    if (pclElement) AttacheElement(*pclElement);
}

// Members stand in the order of their records, also when one comes back.
void CTemplateBase::AttacheElement(CEBase& clElement)
{
    const stElementHerite* const pst = pChercheEntreeElement(&clElement);
    int nPlace = nGetNbFils();
    while (pst && nPlace > 0 && pChercheEntreeElement(m_tabFils[nPlace - 1]) > pst) --nPlace;
    if (!clElement.bACalque()) AjouteEnfant(&clElement, nPlace);
    clElement.nModifieDrapeaux(DRAPEAU_HERITE, DRAPEAU_HERITE);
}

void CTemplateBase::DetacheElement(CEBase& clElement)
{
    if (CElementCalque::RetireEnfant(&clElement) >= 0) clElement.nModifieDrapeaux(0, DRAPEAU_HERITE);
}

int CTemplateBase::RetireEnfant(CElementSelection* pclEnfant)
{
    if (const auto clNoeud = m_tabParElement.extract(static_cast<CEBase*>(pclEnfant)))
        m_tabEntrees[clNoeud.mapped()].pclElement = nullptr;
    return CElementCalque::RetireEnfant(pclEnfant);
}

void CTemplateBase::TransmetElement(CEBase& clElement, CTemplateBase& clAutre)
{
    for (CEBase* pcl : tabGetArbre(clElement)) {
        const stElementHerite* pst = pChercheEntreeElement(pcl);
        if (!pst) continue;
        const stElementHerite st = *pst;
        RetireEnfant(pcl);
        const auto itQuittee = std::ranges::find_if(clAutre.m_tabEntrees, [&](const stElementHerite& stAutre) {
            return !stAutre.pclElement && stAutre.qwIdentifiant == st.qwIdentifiant;
        });
        if (itQuittee == clAutre.m_tabEntrees.end()) {
            clAutre.AjouteElementHerite(st);
            continue;
        }
        itQuittee->pclElement = pcl; // the element comes back
        clAutre.m_tabParElement[pcl] = itQuittee - clAutre.m_tabEntrees.begin();
        clAutre.AttacheElement(*pcl);
    }
}

std::vector<CEBase*> CTemplateBase::tabGetMembres() const
{
    std::vector<CEBase*> tab;
    std::ranges::copy_if(m_tabFils, std::back_inserter(tab), [](const CEBase* pcl) { return bEstPresent(*pcl); });
    return tab;
}

std::vector<CEBase*> CTemplateBase::tabGetMenus() const
{
    std::vector<CEBase*> tab = tabGetMembres();
    std::erase_if(tab, [this](CEBase* pcl) {
        const CEOptionMenu* pclMenu = pcl->pCastCEOptionMenu();
        return !pclMenu || (pclMenu->bEstOption() && pclMenu->pGetParentBase()->pGetTemplate() == this);
    });
    return tab;
}

SIZE CTemplateBase::GetTailleModele() const
{
    const auto it = std::ranges::find_if(
        m_tabEntrees, [](const stElementHerite& st) { return !st.qwParent && st.conteneur != SIZE{}; });
    return it == m_tabEntrees.end() ? SIZE{} : it->conteneur;
}

// ---- Storage --------------------------------------------------------------------------------------------------------
// The layer, and behind its size: path, two words, stamp, options, records of the members, level, qualified name, kind,
// identifier; and behind a size of its own, when there is any, what the action bar was given.

namespace {
constexpr DWORD VERSION_ENTREES = 5;
constexpr DWORD CLE_DEHORS =
    0x80000000; // with local keys: the number in the file of a member that isn't below the root

void EcritHeritage(CKXBuffer& clBuffer, const CEBase* pclElement)
{
    const CHeritage* pclHeritage = pclElement ? pclElement->pGetLienModele() : nullptr;
    clBuffer.pEcritOctet(pclHeritage ? 1 : 0);
    if (pclHeritage) pclHeritage->bEcrit(clBuffer);
}

// The record of an element that no longer exists is read, too, to get behind it, and dropped.
void LitHeritage(CKXBuffer& clBuffer, CEBase* pclElement, CEBase& clRacine)
{
    const auto clHeritage = clCreeCompte<CHeritage>(pclElement ? *pclElement : clRacine, 0);
    if (!clHeritage->bLit(clBuffer)) throw CErreurLectureBuffer();
    if (pclElement) pclElement->FixeLienModele(clHeritage.pclGet());
}

// The elements that the keys of the records stand for. Most are below the root.
class CCorrespondance
{
public:
    CCorrespondance(CEBase& clRacine, bool bLocale) : m_pclObjet(clRacine.pGetObjetFenetre()), m_bLocale(bLocale)
    {
        DWORD dwRang = 0;
        for (CEBase* pcl : tabGetArbre(clRacine) | std::views::drop(1))
            m_tab.emplace(bLocale ? ++dwRang : pcl->dwGetIdentifiantFichier(), pcl);
    }

    CEBase* pCherche(DWORD dwCle, const CXYString& sNom)
    {
        if (dwCle == 0) return nullptr;
        if (!m_tab.contains(dwCle))
            for (int i = 0; CEBase* pcl = m_pclObjet ? m_pclObjet->pGetElement(i) : nullptr; ++i)
                m_tab.emplace(pcl->dwGetIdentifiantFichier() | (m_bLocale ? CLE_DEHORS : 0), pcl);
        const auto it = m_tab.find(dwCle);
        if (it == m_tab.end()) return nullptr;
        if (!(dwCle & CLE_DEHORS) || it->second->bTesteEtat(ETAT_SOUSELEMENT)) return it->second;
        const char16_t* pszPoint = wcsrchr(sNom, u'.'); // the number may be another's by now
        return nCompareNomLogique(it->second->sGetNom(), pszPoint ? pszPoint + 1 : sNom.sGetChaine()) ? nullptr
                                                                                                      : it->second;
    }

private:
    const CObjetFenetre* const m_pclObjet;
    const bool m_bLocale;
    std::unordered_map<DWORD, CEBase*> m_tab;
};
} // namespace

void CTemplateBase::EcritEntrees(CKXBuffer& clBuffer, const CEBase* pclRacine, DWORD dwOptions) const
{
    const bool bLocales = dwOptions & CALQUE_CLESLOCALES;
    std::unordered_map<const CEBase*, DWORD> tabRangs;
    if (bLocales && pclRacine)
        for (const CEBase* pcl : tabGetArbre(const_cast<CEBase&>(*pclRacine))) tabRangs.emplace(pcl, tabRangs.size());
    const auto dwCle = [&](const CEBase& cl) {
        return tabRangs.contains(&cl) ? tabRangs[&cl] : cl.dwGetIdentifiantFichier() | (bLocales ? CLE_DEHORS : 0);
    };
    const auto bPresente = [](const stElementHerite& st) { return st.pclElement && bEstPresent(*st.pclElement); };
    std::unordered_set<std::uint64_t> tabSurcharges; // the window may have done away with parts of these
    for (const stElementHerite& st : m_tabEntrees)
        if (bPresente(st) && st.pclElement->bHeriteDeGabarit()) tabSurcharges.insert(st.qwIdentifiant);
    const auto bEcrite = [&](const stElementHerite& st) {
        return bPresente(st) || tabSurcharges.contains(st.qwParent);
    };

    clBuffer.EcritEnteteBloc(VERSION_ENTREES, 0);
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.pEcritPaireEntiers(0, static_cast<int>(std::ranges::count_if(m_tabEntrees, bEcrite)));
    for (const stElementHerite& st : m_tabEntrees) {
        if (!bEcrite(st)) continue;
        const CEBase* pclElement = bPresente(st) ? st.pclElement : nullptr;
        const DWORD nEntree = clBuffer.nDebutBlocTaille();
        clBuffer.EcritEntier(pclElement ? dwCle(*pclElement) : 0);
        EcritEntier64(clBuffer, st.qwIdentifiant);
        clBuffer.EcritXYString(st.sNom);
        EcritHeritage(clBuffer, pclElement);
        EcritEntier64(clBuffer, st.qwParent);
        clBuffer.EcritEntier(st.nIndice).EcritEntier(st.nOrdre).EcritEntier(st.nAltitude);
        for (const LONG n : {st.rc.left, st.rc.top, st.rc.right, st.rc.bottom, st.conteneur.cx, st.conteneur.cy,
                             st.cadre.cx, st.cadre.cy})
            clBuffer.EcritEntier(n);
        clBuffer.nFinBlocTaille(nEntree);
    }
    EcritHeritage(clBuffer, bPrincipal() ? pclRacine : nullptr);
    clBuffer.nFinBlocTaille(nBloc);
}

bool CTemplateBase::bLitEntrees(CKXBuffer& clBuffer, CEBase& clRacine, DWORD dwOptions)
{
    constexpr DWORD AVEC_ENTREES = 2, AVEC_RACINE = 3, AVEC_PARENT = 4, AVEC_ORDRES = 5;
    DWORD dwVersion = 0;
    if (clBuffer.nLitEnteteBloc(VERSION_ENTREES, 1, &dwVersion) != 0) return false;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    if (clBuffer.LitEntier() > 0)
        for (CEBase* pclMembre : m_tabFils)
            if (clBuffer.LitEntier()) LitHeritage(clBuffer, pclMembre, clRacine);

    // Members take the order of their records.
    const int nNb = dwVersion >= AVEC_ENTREES ? clBuffer.LitEntier() : 0;
    const std::vector<CEBase*> tabNommes(m_tabFils.begin(), m_tabFils.end());
    for (CEBase* pcl : tabNommes)
        if (nNb > 0 && pcl->pGetCalque() == this) pcl->FixeCalque(nullptr);
    if (nNb > 0) m_tabFils.Vide();

    CCorrespondance clCorrespondance(clRacine, dwOptions & CALQUE_CLESLOCALES);
    for (int i = 0; i < nNb; ++i) {
        const DWORD nFinEntree = nLitBlocEntier(clBuffer), dwCle = clBuffer.LitEntier<DWORD>();
        stElementHerite st;
        st.qwIdentifiant = qwLitEntier64(clBuffer);
        if (!clBuffer.bLitXYString(st.sNom)) return false;
        if (CEBase* pcl = clCorrespondance.pCherche(dwCle, st.sNom); pcl && !pcl->bACalque()) st.pclElement = pcl;
        if (clBuffer.nLitOctet()) LitHeritage(clBuffer, st.pclElement, clRacine);
        if (dwVersion >= AVEC_PARENT) {
            st.qwParent = qwLitEntier64(clBuffer);
            clBuffer.LitEntier(st.nIndice);
        }
        if (dwVersion >= AVEC_ORDRES) clBuffer.LitEntier(st.nOrdre).LitEntier(st.nAltitude);
        if (clBuffer.nGetPosition() < nFinEntree)
            for (LONG* pn : {&st.rc.left, &st.rc.top, &st.rc.right, &st.rc.bottom, &st.conteneur.cx, &st.conteneur.cy})
                clBuffer.LitEntier(*pn);
        if (clBuffer.nGetPosition() < nFinEntree) clBuffer.LitEntier(st.cadre.cx).LitEntier(st.cadre.cy);
        clBuffer.SePositionne(nFinEntree);
        AjouteElementHerite(std::move(st));
    }
    if (dwVersion >= AVEC_RACINE && bPrincipal() && clBuffer.nLitOctet()) LitHeritage(clBuffer, &clRacine, clRacine);
    clBuffer.SePositionne(nFin);
    return true;
}

bool CTemplateBase::bEcritCalque(CKXBuffer& clBuffer, const CElementSelection* pclRacine, DWORD dwOptions) const
{
    if (!pclRacine) pclRacine = pGetRacine();
    if (!CElementCalque::bEcritCalque(clBuffer, pclRacine, dwOptions)) return false;
    const DWORD nReste = clBuffer.nDebutBlocTaille();
    clBuffer.EcritXYString(m_sChemin).pEcritPaireEntiers(m_tabPaire[0], m_tabPaire[1]);
    clBuffer.EcritEntier(m_dwVersion).EcritEntier(m_dwOptions);
    if (!(dwOptions & CALQUE_SANSMEMBRES)) EcritEntrees(clBuffer, static_cast<const CEBase*>(pclRacine), dwOptions);
    clBuffer.EcritEntier(m_nNiveau).EcritXYString(sGetNomComplet()).EcritEntier(m_nType);
    EcritEntier64(clBuffer, m_qwIdentifiant);
    if (const DWORD nTaille = m_clActionBar.nGetTaille()) {
        const DWORD nBloc = clBuffer.nDebutBlocTaille();
        clBuffer.Ecrit(m_clActionBar.pGetDonnees(), nTaille).nFinBlocTaille(nBloc);
    }
    clBuffer.nFinBlocTaille(nReste);
    return true;
}

bool CTemplateBase::bLitCalque(CKXBuffer& clBuffer, CElementSelection& clRacine, int* pnVersion)
{
    return bLitBuffer(clBuffer, static_cast<CEBase&>(clRacine), 0, pnVersion);
}

bool CTemplateBase::bLitBuffer(CKXBuffer& clBuffer, CEBase& clRacine, DWORD dwOptions, int* pnVersion)
{
    constexpr int AVEC_OPTIONS = 1, AVEC_ENTREES = 2, AVEC_NIVEAU = 6, AVEC_GENRE = 7, AVEC_IDENTIFIANT = 10;
    int nVersion = 0;
    if (!CElementCalque::bLitCalque(clBuffer, clRacine, &nVersion)) return false;
    if (pnVersion) *pnVersion = nVersion;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    if (!clBuffer.bLitXYString(m_sChemin)) return false;
    clBuffer.pLitPaireEntiers(m_tabPaire[0], m_tabPaire[1]);
    clBuffer.LitEntier(m_dwVersion);
    m_dwOptions = nVersion >= AVEC_OPTIONS ? clBuffer.LitEntier<DWORD>() : 0;
    if (nVersion >= AVEC_ENTREES && !(dwOptions & CALQUE_SANSMEMBRES) && !bLitEntrees(clBuffer, clRacine, dwOptions))
        return false;
    m_nNiveau = nVersion >= AVEC_NIVEAU ? clBuffer.LitEntier() : 0;
    if (nVersion >= AVEC_GENRE) {
        CXYString sNomComplet;
        if (!clBuffer.bLitXYString(sNomComplet)) return false;
        clBuffer.LitEntier(m_nType);
        NormaliseType(sNomComplet);
    }
    if (nVersion >= AVEC_IDENTIFIANT) m_qwIdentifiant = qwLitEntier64(clBuffer);
    if (nVersion >= AVEC_IDENTIFIANT && clBuffer.nGetPosition() < nFin) {
        const DWORD nFinBarre = nLitBlocEntier(clBuffer);
        m_clActionBar.SetSize(nFinBarre - clBuffer.nGetPosition());
        clBuffer.nLit(m_clActionBar.pGetDonnees(), m_clActionBar.nGetTaille());
    }
    clBuffer.SePositionne(nFin); // former editors noted there who had made room for what
    return true;
}

// Kinds had other numbers in other products.
void CTemplateBase::NormaliseType(const CXYString& sNomComplet)
{
    constexpr std::pair<int, int> ANCIENS[] = {
        {258, FENETRE_NORMALE}, {259, FENETRE_INTERNE}, {260, FENETRE_MODELE}, {261, FENETRE_MODELECHAMPS}, {65540, 7}};
    for (const auto& [nAncien, nType] : ANCIENS)
        if (m_nType == nAncien) m_nType = nType;
    if (m_nType == FENETRE_MODELE && !bEstTemplateChamp() && sNomComplet.nCherche(u".") > 0)
        m_nType = FENETRE_MODELECHAMPS;
}

bool bLitModeleInstance(CEBase& clInstance, CKXBuffer& clBuffer)
try {
    const auto clModele = clCreeCompte<CTemplateChampFenetre>();
    if (!clModele->bLitBuffer(clBuffer, clInstance, CALQUE_CLESLOCALES)) return false;
    clInstance.FixeModele(clModele.pclGet());
    return clInstance.pGetModele();
} catch (const CErreurLectureBuffer&) {
    return false;
}
