// Identity, values and looks of live objects.
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/style_supplement.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/appearance.h"
#include "platform/live/objects/bar_code_values.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/gauges.h"
#include "platform/live/objects/links.h"
#include "platform/live/objects/live_panel.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/masks.h"
#include "platform/live/objects/media_values.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/drawing/image_options_record.h"
#include "base/errors/error_records.h"
#include "base/values/values_in_buffers.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cstring>
#include <random>
#include <stdexcept>

namespace {
constexpr int PREMIERREGLAGE = 9999;

// Callers show previews and working copies by these, whatever their type.
constexpr int s_tabToujoursEcrites[] = {1, 29, 34, 36, 58, 73, 272};

std::uint64_t qwNouvelIdentifiant()
{
    thread_local std::mt19937_64 s_clHasard{std::random_device{}()};
    std::uint64_t qw;
    do qw = s_clHasard();
    while (!qw);
    return qw;
}

// Where its picture stands is one of an image control's display options.
stOPTIONAFFIMAGE stGetOptionsImage(const CObjetVivant& cl, stAFFICHAGEIMAGE& stAffichage)
{
    CAny clOptions;
    cl.LitReglage(PROP_ATTOPTIONIMAGE, clOptions);
    const stOPTIONAFFIMAGE st = stOptionAffImageDepuisAny(clOptions);
    stAffichage.FixeDrapeaux(st.dwAffichage);
    if (stAffichage.bCentree()) stAffichage.nH = stAffichage.nV = 1;
    return st;
}

const stTYPEVIVANT& stTypeExistant(int nType)
{
    const stTYPEVIVANT* pst = pstGetTypeVivant(nType);
    if (!pst) throw std::invalid_argument("Live object of an unknown type");
    return *pst;
}
} // namespace

CObjetVivant::CObjetVivant(int nType)
    : m_stType(stTypeExistant(nType)),
      m_nPoignee(CPasserelle::clGet().nEnregistre(this)),
      m_qwIdentifiant(qwNouvelIdentifiant()),
      m_taille(m_stType.taille)
{
}

CObjetVivant::~CObjetVivant()
{
    CPasserelle::clGet().Oublie(m_nPoignee);
    for (const TabVivants& tab : tabGetListes())
        for (const auto& clObjet : tab) clObjet->m_pclParent = nullptr;
    if (!m_pclApparence) return;
    DetacheApparence(*m_pclApparence);
    m_pclApparence->Release();
}

int CObjetVivant::Release()
{
    const int n = --m_nReferences;
    if (n) return n;
    DetruitFenetre();
    delete this;
    return 0;
}

IObjetVivant* CObjetVivant::pPrendObjet()
{
    AddRef();
    return this;
}

const CObjetVivant& CObjetVivant::clGetRacine() const
{
    const CObjetVivant* pcl = this;
    while (pcl->m_pclParent) pcl = pcl->m_pclParent;
    return *pcl;
}

// ---- Identity -------------------------------------------------------------------------------------------------------

void CObjetVivant::RenouvelleIdentifiant(bool bRecursif)
{
    m_qwIdentifiant = qwNouvelIdentifiant();
    if (!bRecursif) return;
    for (const TabVivants& tab : tabGetListes())
        for (const auto& clObjet : tab) clObjet->RenouvelleIdentifiant(true);
}

void CObjetVivant::GetIdentite(stIDENTITEVIVANTE& stIdentite) const { stIdentite = {m_qwIdentifiant, {}}; }

void CObjetVivant::FixeNom(const CXYString& sNom)
{
    m_sNom = sNom;
    OnNomChange();
    OnChange();
}

void CObjetVivant::OnNomChange() const
{
    if (const CFenetreVivante* pclFenetre = pGetFenetreVivante()) pclFenetre->SignaleNom();
}

// ---- Properties -----------------------------------------------------------------------------------------------------

const CAny* CObjetVivant::pclLit(int nId, CAny& clCalculee) const
{
    if (nId >= PREMIERREGLAGE) return LitReglage(nId, clCalculee), &clCalculee;
    const stPROPRIETEVIVANTE* pst = pstGetProprieteVivante(nId);
    if (!pst) return nullptr;
    if (const CAny* pclRangee = CValeurRangee::pGet(*this, nId)) return pclRangee;
    if (const auto it = m_tabValeurs.find(nId); it != m_tabValeurs.end()) return &it->second;
    if (!pst->bExistePour(nGetType())) return nullptr;
    return bLitCellule(nId, clCalculee) ? &clCalculee : &pst->GetDefaut(nGetType());
}

bool CObjetVivant::bLitPropriete(int nId, CAny& clValeur) const
{
    const CAny* pcl = pclLit(nId, clValeur);
    if (pcl && pcl != &clValeur) clValeur = *pcl;
    return pcl;
}

bool CObjetVivant::bEcritPropriete(int nId, const CAny& clValeur)
{
    if (nId >= PREMIERREGLAGE) {
        FixeReglage(nId, clValeur);
        return true;
    }
    const stPROPRIETEVIVANTE* pst = pstGetProprieteVivante(nId);
    if (!pst) return false;
    if (!pst->bExistePour(nGetType()) && std::ranges::find(s_tabToujoursEcrites, nId) == std::end(s_tabToujoursEcrites))
        return false;
    if (nId == PROP_STYLE) return bEcritStyle(clValeur);
    if (!bEcritCellule(nId, clValeur)) FixeReglage(nId, clValeur);
    if (nId == PROP_VISIBLE && m_hFenetre) ShowWindow(m_hFenetre, nProp(PROP_VISIBLE) ? SW_SHOWNA : SW_HIDE);
    if (nId == PROP_VALEUR) MontreVolet();
    return true;
}

// Of the panes' windows only that of the current one is shown.
void CObjetVivant::MontreVolet()
{
    const auto& tab = tabGet(eListeVivante::VOLETS);
    const int nCourant = tab.empty() ? -1 : nGetNumeroVolet();
    for (int i = 0; i < static_cast<int>(tab.size()); i++)
        if (const HWND hVolet = tab[static_cast<std::size_t>(i)]->m_hFenetre)
            ShowWindow(hVolet, i == nCourant ? SW_SHOWNA : SW_HIDE);
}

static bool bChoisitRangees(int nType)
{
    return nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE || nType == TYPE_ZONEREPETEE;
}

// The values that live elsewhere than in the bag.
bool CObjetVivant::bLitCellule(int nId, CAny& clValeur) const
{
    if (const int nReglageCellule = nGetType() == TYPE_CELLULELAYOUT ? nGetReglageCellule(nId) : 0)
        return clValeur.AffecteEntier(nReglage(nReglageCellule)), true;
    const auto bEntier = [&](LONG n) { return clValeur.AffecteEntier(n), true; };
    switch (nId) {
    case PROP_NOM:
    case PROP_NOMHOTE:
        clValeur.AffecteChaine(m_sNom);
        return true;
    case PROP_XVIVANT:
    case PROP_XINITIAL:
        return bEntier(GetPosition().x);
    case PROP_YVIVANT:
    case PROP_YINITIAL:
        return bEntier(GetPosition().y);
    case PROP_LARGEURVIVANTE:
    case PROP_LARGEURINITIALE:
        return bEntier(nGetType() == TYPE_CASE ? m_taille.cx : GetTaille().cx); // cells share what their bar has
    case PROP_HAUTEURVIVANTE:
    case PROP_HAUTEURINITIALE:
        return bEntier(GetTaille().cy);
    case PROP_LARGEURUTILE:
        return bEntier(GetRectClient().nLargeur());
    case PROP_HAUTEURUTILE:
        return bEntier(GetRectClient().nHauteur());
    case PROP_LARGEURLIBELLE: { // the margin left of the body
        const auto clApparence = CApparence::clDe(*this);
        return clApparence && bEntier(clApparence->rcLit(PARTIE_LIBELLE, ATTRIBUT_MARGESCORPS).left);
    }
    case PROP_COULEUR:
    case PROP_COULEURFOND: {
        const auto stPlace = stPlaceCouleurPropre(nGetType(), nId == PROP_COULEUR);
        const auto clApparence = stPlace ? CApparence::clDe(*this) : nullptr;
        if (clApparence) clValeur = clApparence->clLit(stPlace->nPartie, stPlace->nAttribut, stPlace->nEtat);
        return clApparence && !clValeur.bEstVide();
    }
    case PROP_CADRAGEH:
    case PROP_CADRAGEV: {
        if (nGetType() != TYPE_IMAGE) return false;
        stAFFICHAGEIMAGE st;
        stGetOptionsImage(*this, st);
        return bEntier(nId == PROP_CADRAGEH ? st.nH : st.nV);
    }
    case PROP_ZORDER:
        return bEntier(m_nOrdre);
    case PROP_NOMBRE:
        return bEntier(nNb(eListeVivante::VOLETS) + nNb(eListeVivante::OPTIONS) + nNb(eListeVivante::ITEMS));
    case PROP_TEXTEAFFICHE: { // what a text shows: its caption, or else its value; a row has the format of its combo
        const CObjetVivant* pclParent = pGetParentVivant();
        const CObjetVivant& clFormat = pclParent && pclParent->nGetType() == TYPE_COMBO ? *pclParent : *this;
        const CXYString sLibelle = nProp(PROP_RICHEDIT) ? sTexteSansRTF(sProp(PROP_LIBELLE)) : sProp(PROP_LIBELLE);
        clValeur.AffecteChaine(sAffiche(clFormat, sLibelle.bEstVide() ? sProp(PROP_VALEUR) : sLibelle));
        return true;
    }
    case PROP_STYLE:
        LitStyle(clValeur);
        return true;
    case PROP_MULTISELECTION: // a way to choose rows
        return bChoisitRangees(nGetType()) && bEntier(eGetChoix(*this) == PLUSIEURS_CHOIX);
    default:
        return false;
    }
}

static void PlaceImage(CObjetVivant& cl, bool bHorizontale, int nPlace)
{
    stAFFICHAGEIMAGE st;
    stOPTIONAFFIMAGE stOptions = stGetOptionsImage(cl, st);
    if (nPlace == (bHorizontale ? st.nH : st.nV)) return;
    bHorizontale ? st.FixePlace(nPlace, st.nV) : st.FixePlace(st.nH, nPlace);
    stOptions.dwAffichage = st.dwGetDrapeaux();
    CAny clOptions;
    clOptions.FixeBuffer(&stOptions, sizeof stOptions);
    cl.FixeReglage(PROP_ATTOPTIONIMAGE, clOptions);
}

bool CObjetVivant::bEcritCellule(int nId, const CAny& clValeur)
{
    if (const int nReglageCellule = nGetType() == TYPE_CELLULELAYOUT ? nGetReglageCellule(nId) : 0)
        return FixeReglage(nReglageCellule, clValeur), true;
    const auto n = [&]() -> LONG { return clValeur.nVersEntier(); };
    switch (nId) {
    case PROP_NOM:
    case PROP_NOMHOTE: {
        CXYString sNom = clValeur.sVersTexte();
        FixeNom(sNom);
        return true;
    }
    case PROP_XVIVANT:
    case PROP_XINITIAL:
        return FixePosition({n(), m_ptPosition.y}), true;
    case PROP_YVIVANT:
    case PROP_YINITIAL:
        return FixePosition({m_ptPosition.x, n()}), true;
    case PROP_LARGEURVIVANTE:
    case PROP_LARGEURINITIALE:
        return FixeTaille({n(), nGetType() == TYPE_CASE ? m_taille.cy : GetTaille().cy}), true;
    case PROP_HAUTEURVIVANTE:
    case PROP_HAUTEURINITIALE:
        return FixeTaille({GetTaille().cx, n()}), true;
    case PROP_LARGEURUTILE:
        return FixeTailleClient({n(), nProp(PROP_HAUTEURUTILE)}), true;
    case PROP_HAUTEURUTILE:
        return FixeTailleClient({nProp(PROP_LARGEURUTILE), n()}), true;
    case PROP_LARGEURLIBELLE: {
        const auto clApparence = CApparence::clDe(*this);
        if (!clApparence) return false;
        const RECT rcAvant = clApparence->rcLit(PARTIE_LIBELLE, ATTRIBUT_MARGESCORPS);
        RECT rcMarges = rcAvant;
        if (!bLitOctets(clValeur, &rcMarges, sizeof rcMarges)) rcMarges.left = n();
        if (rcMarges != rcAvant) clApparence->EcritRect(PARTIE_LIBELLE, ATTRIBUT_MARGESCORPS, 0, rcMarges);
        return true;
    }
    case PROP_COULEUR:
    case PROP_COULEURFOND: {
        const auto tabPlaces = tabPlacesCouleurPropre(nGetType(), nId == PROP_COULEUR);
        const auto clApparence = tabPlaces.empty() ? nullptr : CApparence::clDe(*this);
        if (!clApparence) return false;
        const bool bDefaut =
            clValeur.nVersEntierNonSigne() == pstGetProprieteVivante(nId)->GetDefaut(nGetType()).nVersEntierNonSigne();
        for (const stPLACESTYLE& st : tabPlaces) {
            clApparence->Ecrit(st.nPartie, st.nAttribut, st.nEtat, bDefaut ? CAny() : clValeur);
            if (nId == PROP_COULEURFOND && clApparence->nLit(st.nPartie, ATTRIBUT_AVECDEGRADE, st.nEtat))
                clApparence->Ecrit(st.nPartie, ATTRIBUT_AVECDEGRADE, st.nEtat, CAny(0)); // gradients cover the colour
        }
        m_tabValeurs.erase(nId); // where former files have it
        return true;
    }
    case PROP_CADRAGEH:
    case PROP_CADRAGEV: {
        if (nGetType() != TYPE_IMAGE) return false;
        return PlaceImage(*this, nId == PROP_CADRAGEH, std::clamp<int>(n(), 0, 2)), true;
    }
    case PROP_ZORDER:
        FixeOrdre(m_pclParent ? std::max<LONG>(n(), 1) : n()); // 0 is for one that its container will put last
        if (m_pclParent) m_pclParent->RetrieEnfants();
        return true;
    case PROP_MULTISELECTION:
        if (!bChoisitRangees(nGetType())) return false;
        if (const bool bPlusieurs = n() != 0; bPlusieurs != (eGetChoix(*this) == PLUSIEURS_CHOIX))
            FixeReglage(PROP_ATTMODESAISIE, bPlusieurs ? PLUSIEURS_CHOIX : UN_CHOIX);
        return true;
    case PROP_NOMBRE: // follows the lists
    case PROP_TEXTEAFFICHE:
        return true;
    default:
        return false;
    }
}

CXYString CObjetVivant::sProp(int nId) const
{
    CAny clCalculee;
    CXYString sTexte;
    if (const CAny* pcl = pclLit(nId, clCalculee)) pcl->nLitChaineW(&sTexte);
    return sTexte;
}

int CObjetVivant::nProp(int nId) const
{
    CAny clCalculee;
    const CAny* pcl = pclLit(nId, clCalculee);
    return pcl && !pcl->bEstVide() ? pcl->nVersEntier() : 0;
}

// ---- Settings -------------------------------------------------------------------------------------------------------

namespace {
// An animation is stored as 32-bit numbers: its type, four that every type has, then its own. Those of a picture that
// is cut into frames are their numbers across and down.
int nGetNbImages(const CObjetVivant& cl, bool bVerticales)
{
    constexpr int DECOUPEE = 0, PREMIER_PROPRE = 5;
    std::int32_t tab[PREMIER_PROPRE + 2];
    CAny clAnimation;
    CXYBuffer clOctets;
    cl.LitReglage(PROP_ATTANIMPARAM, clAnimation);
    if (clAnimation.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() < int{sizeof tab}) return 1;
    std::memcpy(tab, clOctets.pGetDonnees(), sizeof tab);
    return tab[0] == DECOUPEE ? std::max(1, tab[PREMIER_PROPRE + bVerticales]) : 1;
}

// The percentage on a gauge is chosen among its properties and among its looks: it is one choice.
bool bDansLooks(const CObjetVivant& cl, int nId)
{
    return nId == PROP_ATTJAUGEPOURCENTAGE && cl.nGetType() == TYPE_JAUGE;
}
} // namespace

void CObjetVivant::LitReglage(int nId, CAny& clValeur) const
{
    switch (nId) { // drawing reads many of them for each control
    case REGLAGE_DENSITE:
        if (m_pclParent) return clGetRacine().LitReglage(nId, clValeur);
        if (pCastFenetreConst()) return LitReglage(REGLAGE_POURCENTAGE, clValeur);
        break;
    case REGLAGE_ERREURCODEBARRE:
        return clValeur.AffecteChaine(sErreurCodeBarre(*this));
    case REGLAGE_CAMERAS:
        return clValeur.AffecteChaine(sCamerasMachine());
    case REGLAGE_MEDIACHARGE:
        return clValeur.AffecteEntier(bMediaLisible(*this));
    case REGLAGE_MODESVIDEO:
        return clValeur.AffecteEntier(MODES_VIDEO);
    case REGLAGE_FORMEMASQUE:
        return clValeur.AffecteChaine(sFormeMasque(*this, sProp(PROP_MASQUESAISIE).sGetChaine()));
    case REGLAGE_FORMEAFFICHEE:
        return clValeur.AffecteChaine(sFormeMasque(*this, sMasqueAffiche(*this)));
    case REGLAGE_IMAGESH:
    case REGLAGE_IMAGESV:
        return clValeur.AffecteEntier(nGetNbImages(*this, nId == REGLAGE_IMAGESV));
    case REGLAGE_ETAPESIMAGE:
        return clValeur.AffecteEntier(nGetEtapesImage(*this));
    case REGLAGE_MARGESCORPS: {
        const auto clApparence = CApparence::clDe(*this);
        const RECT rc = clApparence ? clApparence->rcLit(PARTIE_LIBELLE, ATTRIBUT_MARGESCORPS) : RECT{};
        return void(clValeur.FixeBuffer(&rc, sizeof rc));
    }
    case REGLAGE_POINTSLIEN: {
        const std::vector<POINT> tab = tabPointsLien(*this);
        return void(clValeur.FixeBuffer(tab.data(), static_cast<int>(tab.size() * sizeof(POINT))));
    }
    default:
        break;
    }
    if (bDansLooks(*this, nId)) {
        const int n = CApparence::clDe(*this)->nLit(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE);
        return clValeur.AffecteBooleen(n != 0);
    }
    const auto it = m_tabValeurs.find(nId);
    if (nId == PROP_ATTLIBELLEAUJORDHUI && it == m_tabValeurs.end())
        return void(clValeur.AffecteChaine(pszAujourdhui(*this)));
    const stPROPRIETEVIVANTE* pst = it == m_tabValeurs.end() ? pstGetProprieteVivante(nId) : nullptr;
    if (const CAny* pclRangee = CValeurRangee::pGet(*this, nId))
        clValeur = *pclRangee;
    else if (it != m_tabValeurs.end())
        clValeur = it->second;
    else if (pst)
        clValeur = pst->GetDefaut(nGetType());
    else
        clValeur.Vide();
}

int CObjetVivant::nReglage(int nId) const
{
    CAny clValeur;
    LitReglage(nId, clValeur);
    return clValeur.bEstVide() ? 0 : clValeur.nVersEntier();
}

double CObjetVivant::dReglage(int nId) const
{
    CAny clValeur;
    double d = 0;
    LitReglage(nId, clValeur);
    if (clValeur.nConvertit(TYPEANY_R8) < ANY_ERREUR) clValeur.nLitReel(&d);
    return d;
}

CXYString CObjetVivant::sReglage(int nId) const
{
    CAny clValeur;
    LitReglage(nId, clValeur);
    return clValeur.sVersTexte();
}

void CObjetVivant::FixeReglage(int nId, double dValeur)
{
    CAny clValeur;
    clValeur.AffecteReel(dValeur);
    FixeReglage(nId, clValeur);
}

void CObjetVivant::FixeReglage(int nId, const CXYString& sValeur)
{
    CAny clValeur;
    clValeur.AffecteChaine(sValeur);
    FixeReglage(nId, clValeur);
}

void CObjetVivant::FixeReglage(int nId, const CAny& clValeur)
{
    if (nId == REGLAGE_MARGESCORPS) return void(bEcritCellule(PROP_LARGEURLIBELLE, clValeur));
    if (bDansLooks(*this, nId)) {
        m_tabValeurs.erase(nId); // where former files have it
        const bool bAvec = !clValeur.bEstVide() && clValeur.nVersEntier();
        return CApparence::clDe(*this)->Ecrit(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE, 0, bAvec ? CAny(1) : CAny());
    }
    const stPROPRIETEVIVANTE* pst = pstGetProprieteVivante(nId);
    const auto it = m_tabValeurs.find(nId);
    if (it != m_tabValeurs.end() ? bIdentique(it->second, clValeur)
                                 : pst && bIdentique(pst->GetDefaut(nGetType()), clValeur))
        return;
    CAny clNouvelle = pst ? pst->clNormalise(clValeur) : clValeur;
    if (clNouvelle.bEstVide() || (pst && bIdentique(clNouvelle, pst->GetDefaut(nGetType())))) {
        if (it == m_tabValeurs.end()) return;
        m_tabValeurs.erase(it);
    } else if (it == m_tabValeurs.end()) {
        m_tabValeurs.emplace(nId, std::move(clNouvelle));
    } else {
        if (bIdentique(it->second, clNouvelle)) return;
        it->second = std::move(clNouvelle);
    }
    if (nId != PROP_ORDRE) OnChange(); // the place among the others when tabbing shows nowhere
}

// ---- What is shown --------------------------------------------------------------------------------------------------

namespace {
// Planes are one number, numbers in a text, or an array of them; none at all, or 0, means every plane.
bool bSurPlan(const CAny& clPlans, int nPlan)
{
    if (!nPlan || clPlans.bEstVide()) return true;
    std::vector<int> tabPlans;
    CXYBuffer clOctets;
    if (clPlans.nLitBinaire(&clOctets) == ANY_OK) {
        tabPlans.resize(static_cast<std::size_t>(clOctets.nGetLongueur()) / sizeof(int));
        if (!tabPlans.empty()) std::memcpy(tabPlans.data(), clOctets.pGetDonnees(), tabPlans.size() * sizeof(int));
    } else {
        const CXYString sPlans = clPlans.sVersTexte();
        bool bChiffre = false;
        for (const char16_t* p = sPlans; *p; p++) {
            const bool bSuite = std::exchange(bChiffre, *p >= u'0' && *p <= u'9');
            if (!bChiffre) continue;
            if (!bSuite) tabPlans.push_back(0);
            tabPlans.back() = std::min(tabPlans.back(), 100000) * 10 + (*p - u'0');
        }
    }
    return tabPlans.empty() || std::ranges::any_of(tabPlans, [nPlan](int n) { return !n || n == nPlan; });
}
} // namespace

bool CObjetVivant::bVisible() const
{
    if (!m_pclParent) return true;
    if (!nProp(PROP_VISIBLE)) return false;
    if (nGetType() == CPanneauVivant::TYPE && !static_cast<const CPanneauVivant*>(this)->bCourant()) return false;
    const CFenetreVivante* pclFenetre = pGetFenetreVivante();
    const auto it = m_tabValeurs.find(36);
    return !pclFenetre || it == m_tabValeurs.end() || bSurPlan(it->second, pclFenetre->nGetPlan());
}

bool CObjetVivant::bGrise() const
{
    for (const CObjetVivant* pcl = this; pcl; pcl = pcl->m_pclParent)
        if (pcl->nProp(PROP_ETATINITIAL) == GRISE) return true;
    return false;
}

int CObjetVivant::nGetNumeroVolet() const
{
    const int nNombre = nProp(PROP_NOMBRE);
    for (const int nId : {int{PROP_VALEUR}, 34}) {
        const int n = nProp(nId);
        if (n >= 1 && n <= nNombre) return n - 1;
    }
    return -1;
}

// ---- Looks ----------------------------------------------------------------------------------------------------------

IApparence* CObjetVivant::pGetApparence()
{
    if (!m_pclApparence) m_pclApparence = pCreeApparence(*this);
    if (m_pclApparence) m_pclApparence->AddRef();
    return m_pclApparence;
}

// The look in a sized block, then what the editor keeps beside it.
void CObjetVivant::LitStyle(CAny& clValeur) const
{
    OnStack<CKXBuffer> clBuffer;
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    if (m_pclApparence) m_pclApparence->Ecrit(clBuffer);
    clBuffer.nFinBlocTaille(nBloc);
    if (m_pclSupplement) m_pclSupplement->Ecrit(clBuffer);
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
}

bool CObjetVivant::bEcritStyle(const CAny& clValeur)
{
    CXYBuffer clDonnees;
    if (clValeur.nLitBinaire(&clDonnees) != ANY_OK) return false;
    const auto nTaille = static_cast<DWORD>(clDonnees.nGetLongueur());
    DWORD nBloc = 0;
    if (nTaille < sizeof(nBloc)) return false;
    std::memcpy(&nBloc, clDonnees.pGetDonnees(), sizeof(nBloc));
    if (nBloc < sizeof(nBloc) || nBloc > nTaille) return false;

    const auto clApparence = CTReference<IApparence>::Adopte(pGetApparence());
    OnStack<CKXBuffer> clBuffer;
    try {
        clBuffer.AttacheMemoire(clDonnees.pGetDonnees() + sizeof(nBloc), nBloc - sizeof(nBloc));
        if (clApparence) clApparence->Lit(clBuffer);
    } catch (const CXError&) {
        return false;
    }
    clBuffer.AttacheMemoire(clDonnees.pGetDonnees() + nBloc, nTaille - nBloc);
    if (m_pclSupplement) m_pclSupplement->nLit(clBuffer);
    OnChange();
    return true;
}
