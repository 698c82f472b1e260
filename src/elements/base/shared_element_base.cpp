/*
 * Holds what elements have in common: identity, flags, properties by number, the record of what
 * the user changed, geometry, the search through ancestors, and the links to a template and to
 * stored data. Property reads pass through LitPropElement, which chooses between the base and the
 * extended range; the typed readers only convert the result. An element has a date and a unique
 * number of its own, while its object identifier comes from the live object, if there is one.
 */
#include "elements/base/shared_element_base.h"

#include "base/buffers/buffer_variants.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/errors/error_records.h"
#include "base/files/file_object.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element.h"
#include "objects/project/storage_point.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"

#include <algorithm>
#include <ctime>

IEdServiceCode* g_pclComposanteCode = nullptr;

CEBaseCommun::CEBaseCommun(CElementSelection* pclParent)
    : CElementSelection(pclParent), m_nDateCreation(std::time(nullptr)), m_qwIdentifiantUnique(nGenereIdentifiant())
{
}

CEBaseCommun::~CEBaseCommun() = default;

// ---- Identity -------------------------------------------------------------------------------------------------------

void CEBaseCommun::RenouvelleIdentite(bool bRecursif)
{
    m_nDateCreation = std::time(nullptr);
    m_qwIdentifiantUnique = nGenereIdentifiant();
    // The element counts as new from here on, so what was tracked or changed under its old
    // identity goes as well.
    stGetIdentifiantSuivi() = {};
    VideProprietesModifiees();
    // bRecursif stands in the loop condition: without it no child is touched.
    for (int i = 0; bRecursif && i < nGetNbEnfants(); ++i) pGetEnfantCommun(i)->RenouvelleIdentite(true);
}

CEBaseCommun* CEBaseCommun::pGetParentCommun() const
{
    CElementSelection* pclParent = pGetParent();
    // The cast is valid only for a parent of this kind. Any other counts as none, which ends the
    // walks up the tree.
    return pclParent && pclParent->nGetGenre() == GENRE_ELEMENT ? static_cast<CEBaseCommun*>(pclParent) : nullptr;
}

CEBase* CEBaseCommun::pGetElementRacineEditeur()
{
    // Climbs to the topmost element, which alone decides: if that is no container, the result is
    // null.
    if (CEBaseCommun* pclParent = pGetParentCommun()) return pclParent->pGetElementRacineEditeur();
    return bEstConteneur() ? pGetElementBase() : nullptr;
}

std::uint64_t CEBaseCommun::nGetIdentifiantObjet() const
{
    const IObjetVivant* pclVivant = pGetObjetAssocie();
    return pclVivant ? pclVivant->nGetIdentifiant() : 0;
}

stIDENTITEVIVANTE CEBaseCommun::GetIdentite() const
{
    stIDENTITEVIVANTE stIdentite;
    if (const IObjetVivant* pclVivant = pGetObjetAssocie()) pclVivant->GetIdentite(stIdentite);
    return stIdentite;
}

void CEBaseCommun::MajIdentifiant(bool bRecursif)
{
    // Renews only the live object's identifier; date and unique number stay, unlike in
    // RenouvelleIdentite.
    if (IObjetVivant* pclVivant = pGetObjetAssocie()) pclVivant->RenouvelleIdentifiant(false);
    for (int i = 0; bRecursif && i < nGetNbEnfants(); ++i) pGetEnfantCommun(i)->MajIdentifiant(true);
}

// ---- Corresponding type codes ---------------------------------------------------------------------------------------

namespace {
struct stPAIRETYPE
{
    short nCode, nType;
};
// Ordered by code, not by type, so a search by type has to go through it in turn.
constexpr stPAIRETYPE s_tabTypes[] = {
    {1, 4},     {13, 2},    {14, 14},   {15, 9},    {17, 3},    {18, 5},    {19, 6},    {20, 7},    {21, 8},
    {22, 10},   {23, 11},   {24, 12},   {25, 13},   {26, 16},   {27, 15},   {28, 17},   {29, 18},   {30, 19},
    {32, 55},   {35, 70},   {37, 24},   {39, 25},   {42, 30},   {43, 23},   {52, 26},   {54, 27},   {55, 28},
    {57, 29},   {58, 20},   {59, 22},   {60, 31},   {62, 33},   {66, 34},   {67, 35},   {68, 36},   {69, 37},
    {70, 38},   {71, 43},   {73, 40},   {74, 39},   {76, 47},   {81, 74},   {82, 72},   {83, 76},   {86, 80},
    {87, 81},   {89, 85},   {90, 86},   {91, 87},   {93, 92},   {94, 93},   {95, 97},   {96, 95},   {98, 99},
    {99, 102},  {101, 110}, {102, 111}, {103, 94},  {104, 113}, {105, 114}, {107, 118}, {108, 119}, {110, 120},
    {112, 124}, {113, 125}, {114, 126}, {115, 128}, {117, 131}, {118, 132},
};
static_assert(std::size(s_tabTypes) == 69);
} // namespace

// Type 9 gives code 15; a type without a pair gives 0.
int CEBaseCommun::nCodeTypePourType(int nType)
{
    for (const stPAIRETYPE& stPaire : s_tabTypes)
        if (stPaire.nType == nType) return stPaire.nCode;
    return 0;
}

int CEBaseCommun::nCodeTypeCorrespondant(bool bCalcule) const
{
    // A stored code wins over the table. With bCalcule false, 0 tells the caller that none is
    // stored.
    if (m_clInfo.nCodeType != 0 || !bCalcule) return m_clInfo.nCodeType;
    return nCodeTypePourType(nGetTypeElement());
}

// ---- Flags ----------------------------------------------------------------------------------------------------------

constexpr DWORD DRAPEAUX_MODIFIABLES = 0xFFFFFF;

DWORD CEBaseCommun::nModifieDrapeaux(DWORD dwValeur, DWORD dwMasque)
{
    DWORD& dwDrapeaux = m_clInfo.dwDrapeaux;
    // The mask is cut to the low 24 bits, so the top byte can't be cleared here: 0x01000005 with
    // value 2 and mask 0xF becomes 0x01000002.
    return dwDrapeaux = (dwDrapeaux & ~(dwMasque & DRAPEAUX_MODIFIABLES)) | dwValeur;
}

DWORD CEBaseCommun::nFixeDrapeaux(DWORD dwValeur) { return nModifieDrapeaux(dwValeur, DRAPEAUX_MODIFIABLES); }

// ---- Reading properties ---------------------------------------------------------------------------------------------

bool CEBaseCommun::LitPropElement(int nId, CAny& clValeur) const
{
    // Both ends belong to the extended range.
    const bool bEtendue = nId >= 10000 && nId <= PROP_ATTCOULEUROPTIONINACTIVE;
    return bEtendue ? LitPropEtendue(nId, clValeur) : LitPropBase(nId, clValeur);
}

bool CEBaseCommun::LitPropEtendue(int, CAny& clValeur) const
{
    // The default answer is an empty text, not an empty value, together with false.
    clValeur = u"";
    return false;
}

CAny CEBaseCommun::LitPropValeur(int nId, bool* pbTrouve) const
{
    CAny clValeur;
    const bool bTrouve = LitPropElement(nId, clValeur);
    if (pbTrouve) *pbTrouve = bTrouve;
    return clValeur;
}

CXYString CEBaseCommun::sLitProp(int nId, bool* pbTrouve) const
{
    const CAny clValeur = LitPropValeur(nId, pbTrouve);
    CXYString sTexte;
    if (!clValeur.bEstVide()) clValeur.nLitChaineW(&sTexte);
    return sTexte;
}

int CEBaseCommun::nLitProp(int nId, bool* pbTrouve) const
{
    // Needed even when the caller passes no pbTrouve: a property that wasn't found must count as
    // 0, whatever LitPropElement left in the value.
    bool bTrouve;
    const CAny clValeur = LitPropValeur(nId, &bTrouve);
    if (pbTrouve) *pbTrouve = bTrouve;
    return bTrouve ? clValeur.nVersEntier() : 0;
}

// ---- Writing properties ---------------------------------------------------------------------------------------------

bool CEBaseCommun::bEcritProp(int nId, const char16_t* pszValeur) { return bEcritProp(nId, CAny(pszValeur)); }

bool CEBaseCommun::bEcritPropBooleen(int nId, bool bValeur)
{
    CAny clValeur;
    clValeur.AffecteBooleen(bValeur);
    return bEcritProp(nId, clValeur);
}

bool CEBaseCommun::bEcritPlanRecursif(const CAny& clValeur)
{
    // If the element itself refuses, its children stay as they are. A child that refuses stops
    // only its own branch and doesn't change the result.
    if (!bEcritProp(PROP_PLAN, clValeur)) return false;
    for (int i = 0; i < nGetNbEnfants(); ++i) pGetEnfantCommun(i)->bEcritPlanRecursif(clValeur);
    return true;
}

void CEBaseCommun::CopieProprietesDe(CEBaseCommun& clSource)
{
    // These stay the target's own. Otherwise the source's two lists decide what is copied, so a
    // property that only the target has isn't touched.
    constexpr int NON_COPIEES[] = {PROP_NOM, PROP_COULEUR, PROP_COULEURFOND,   65, PROP_ORDRE, PROP_ZORDER,
                                   80,       PROP_NOMHOTE, PROP_VOLETSASSOCIES};
    for (const std::span<const int> tabIds : {clSource.pGetListePropHote(), clSource.pGetListePropType()})
        for (const int nId : tabIds)
            if (std::ranges::find(NON_COPIEES, nId) == std::end(NON_COPIEES)) CopiePropAgencementDe(clSource, nId, nId);
}

void CEBaseCommun::FixeValeurApercu(const CAny& clValeur)
{
    CXYString sTexte;
    // A value that reads as an empty text counts as empty too; one that can't be read as text is
    // written as it is.
    const bool bVide = clValeur.bEstVide() || (clValeur.nLitChaineW(&sTexte) == ANY_OK && sTexte.bEstVide());
    bEcritPropBase(PROP_VALEUR, bVide ? CAny() : clValeur); // without one, the sample of the type
}

bool CEBaseCommun::ImageElement(CAny& clImage)
{
    const SIZE taille = GetTaille();
    CDCBitmapIO clDC;
    CSimpleBuffer clFichier;
    if (taille.cx <= 0 || taille.cy <= 0 || !clDC.bCree(taille)) return false;
    // Gives a white ground to the places that Dessine leaves bare.
    clDC.FillSolidRect(0, 0, taille.cx, taille.cy, RGB(255, 255, 255));
    Dessine(&clDC, 1);
    // clImage is written only after this last step that can fail, so on failure it keeps what it
    // had.
    if (!clDC.bCopieDansBuffer(clFichier)) return false;
    clImage.FixeBuffer(clFichier.pGetDonnees(), static_cast<int>(clFichier.nGetTaille()));
    return true;
}

// ---- Properties changed by the user ---------------------------------------------------------------------------------

bool CEBaseCommun::bAjoutePropModifiee(int nId)
{
    // False means that the property wasn't marked before. In this state it isn't added either, and
    // RetireDernierePropModifiee then leaves the list alone.
    if (m_eModifiees == MODIFIEES_AUCUNE) return false;
    if (bPropModifiee(nId)) return true;
    m_tabModifiees.push_back(nId);
    return false;
}

void CEBaseCommun::RetireDernierePropModifiee()
{
    // Belongs after a bAjoutePropModifiee that returned false; after true, the last entry comes
    // from an earlier call and would be lost.
    if (m_eModifiees == MODIFIEES_LISTE && !m_tabModifiees.empty()) m_tabModifiees.pop_back();
}

bool CEBaseCommun::bPropModifiee(int nId) const
{
    // Outside the list state the answer is the same for every property: yes for MODIFIEES_TOUTES,
    // no otherwise.
    if (m_eModifiees != MODIFIEES_LISTE) return m_eModifiees == MODIFIEES_TOUTES;
    return std::ranges::find(m_tabModifiees, nId) != m_tabModifiees.end();
}

void CEBaseCommun::VideProprietesModifiees()
{
    // Also leaves the states for all and for none, so that changes are recorded one by one again.
    m_eModifiees = MODIFIEES_LISTE;
    m_tabModifiees.clear();
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

void CEBaseCommun::ModifieRect(const RECT& rc)
{
    CCadreTracker* pclTracker = pGetTracker();
    // A tracker that is being dragged is ahead of the element and mustn't be set back.
    if (pclTracker && !pclTracker->bEnSuivi()) pclTracker->FixeRect(rc);
}

SIZE CEBaseCommun::GetTaille() const
{
    const RECT rc = GetRect();
    return rc.GetTaille();
}

POINT CEBaseCommun::GetPosition() const
{
    const RECT rc = GetRect();
    return {rc.left, rc.top};
}

void CEBaseCommun::ModifieRectAvecInterieur(const RECT& rc, const RECT& rcInterne)
{
    // Without an inner frame, rcInterne is ignored.
    if (!bACadreInterne()) return ModifieRect(rc);
    // Each frame bounds the other: the one that makes room goes first, and both again settle what was clipped.
    const RECT rcAvant = GetRectInterne();
    // If the inner width goes from 80 to 120, the outer frame is set first to make room; from 120
    // to 80, the inner one shrinks first. Only widths are compared, so a height that was clipped
    // is left to the second pass.
    const bool bCadreDabord = rcInterne.nLargeur() >= rcAvant.nLargeur();
    for (int nPasse = 0; nPasse < 2; ++nPasse) {
        if (bCadreDabord) ModifieRect(rc);
        ModifieRectInterne(rcInterne);
        if (!bCadreDabord) ModifieRect(rc);
    }
}

void CEBaseCommun::ModifieRectAvecExterieur(const RECT& rc, const RECT& rcExterne)
{
    ModifieRect(rc);
    if (bACadreExterne()) ModifieRectExterne(rcExterne);
}

// ---- Children -------------------------------------------------------------------------------------------------------

bool CEBaseCommun::bAccepteEnfant(const CEBaseCommun& clElement) const
{
    return bAccepteEnfantType(clElement.nGetTypeElement());
}

bool CEBaseCommun::bAccepteEnfantType(int nType) const
{
    const CEBaseCommun* pclParent = pGetParentCommun();
    // The question climbs from parent to parent; if no override on the way refuses, the type is
    // accepted.
    return !pclParent || pclParent->bAccepteEnfantType(nType);
}

bool CEBaseCommun::bAncetreDeType(std::span<const int> tabTypes, CEBaseCommun** ppclAncetre) const
{
    // Starts at the parent, so the element itself doesn't count, and the nearest match wins.
    // Without one, *ppclAncetre is left unchanged.
    for (CEBaseCommun* pcl = pGetParentCommun(); pcl; pcl = pcl->pGetParentCommun()) {
        if (std::ranges::find(tabTypes, pcl->nGetTypeElement()) == tabTypes.end()) continue;
        if (ppclAncetre) *ppclAncetre = pcl;
        return true;
    }
    return false;
}

// ---- Template link and stored-data point ----------------------------------------------------------------------------

void CEBaseCommun::FixeLienModele(CHeritage* pclLien)
{
    m_clLienModele = CTReference<CHeritage>(pclLien);
    // The state bit mirrors the link, so both have to change together.
    bModifieEtat(ETAT_LIE_MODELE, pclLien != nullptr);
}

CTReference<CHeritage> CEBaseCommun::pDetacheLienModele()
{
    // This second reference keeps the link alive while the element lets go of its own.
    CTReference<CHeritage> clLien = m_clLienModele;
    LibereLienModele();
    return clLien;
}

CTReference<CPointStockage> CEBaseCommun::pGetPointStockage(bool bCree)
{
    // Made on first demand. With bCree false the result is null until then, and the caller has to
    // test it.
    if (bCree && !m_clPointStockage) m_clPointStockage = clCreeCompte<CPointStockage>();
    return m_clPointStockage;
}

// ---- Masks ----------------------------------------------------------------------------------------------------------

int CEBaseCommun::nTailleEntierMasque(const char16_t* pszMasque, char16_t cDecimal)
{
    const std::u16string_view sMasque(pszMasque ? pszMasque : u"");
    const auto nChiffres = std::ranges::count(sMasque, u'9');
    // A null mask ends here too, as it counts as an empty one.
    if (nChiffres == 0) return 8;
    // Only the nines count, on both sides of the decimal sign: 9999.99 has six and gives 4 bytes,
    // while eight give 8.
    if (sMasque.find(cDecimal) != sMasque.npos) return nChiffres <= 7 ? 4 : 8;
    // The largest number that a mask can show fits its signed size: 99 in 1 byte, 9999 in 2,
    // 999999999 in 4. A mask of 999 therefore takes 2 bytes, and one of ten nines takes 8.
    return nChiffres <= 2 ? 1 : nChiffres <= 4 ? 2 : nChiffres <= 9 ? 4 : 8;
}
