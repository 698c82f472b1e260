/*
 * Keeps what an element overrides of its template, and gives it back after the template has been
 * applied. Overrides are items in a record, found by a key and a layout; ordinary properties hold
 * their value in the item, while place and size are read from rectangles saved in the record.
 * MemoriseValeurs takes the current state before the template writes, then AppliqueSurcharges lets
 * each item write. Place and size items only change rebuilt rectangles, which
 * AppliqueRectReconstruits sets on the element at the end, in one go. bEcrit and bLit store the
 * record and must keep the same field order.
 */
#include "templates/model/template_inheritance.h"

#include "base/buffers/checked_fields.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/base/element.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"
#include "templates/model/style_inheritance.h"
#include "templates/model/style_override_entries.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_places.h"

#include <algorithm>
#include <cstdlib>

namespace {

// The comparison needs the numbers of the initial place and size properties to lie together
// between PROP_XINITIAL and PROP_HAUTEURINITIALE.
constexpr bool bEstGeometrie(int nPropriete)
{
    return (nPropriete >= PROP_XINITIAL && nPropriete <= PROP_HAUTEURINITIALE) || nPropriete == PROP_ATTXINTERNE ||
           nPropriete == PROP_ATTLARGEURINTERNE;
}

// The genre is part of the item's key and is stored with it, so the numbers here must agree with
// those in pCreeItem.
constexpr int nGenreDe(int nPropriete) { return bEstGeometrie(nPropriete) ? 1 : 0; }

// A window's size is that of its client area.
RECT GetMarges(const CEBase& clElement)
{
    const CEFenetre* pclFenetre = clElement.pCastCEFenetre();
    return pclFenetre ? pclFenetre->GetMargesCadre() : RECT{};
}

// The inner frame counts from the left edge of its control, with which it moves.
int nComposante(int nPropriete, const RECT& rc, const RECT& rcInterne, const RECT& rcMarges = {})
{
    // Both rectangles must count from the same origin, as the inner left edge is told relative to
    // the outer one. Margins reduce width and height only: a window 400 wide with margins of 8 on
    // both sides gives 384.
    switch (nPropriete) {
    case PROP_XINITIAL:
        return rc.left;
    case PROP_YINITIAL:
        return rc.top;
    case PROP_LARGEURINITIALE:
        return rc.nLargeur() - rcMarges.left - rcMarges.right;
    case PROP_HAUTEURINITIALE:
        return rc.nHauteur() - rcMarges.top - rcMarges.bottom;
    case PROP_ATTXINTERNE:
        return rcInterne.left - rc.left;
    default:
        return rcInterne.nLargeur();
    }
}

// Places count from the corner of the container, whatever the template had around it.
POINT GetOrigine(const CEBase& clElement)
{
    const CElementSelection* pclParent = clElement.pGetParent();
    // A parent without a parent of its own is the root, whose children already count from its
    // corner, so nothing is subtracted.
    if (!pclParent || !pclParent->pGetParent()) return {};
    const RECT rc = pclParent->GetRect();
    return {rc.left, rc.top};
}

// In a container whose left edge is at 100, an element at 130 gives 30. The size stays the same.
RECT rcRelatif(const CEBase& clElement, RECT rc)
{
    const POINT ptOrigine = GetOrigine(clElement);
    OffsetRect(&rc, -ptOrigine.x, -ptOrigine.y);
    return rc;
}
} // namespace

// ---- Items ----------------------------------------------------------------------------------------------------------

CXYString CHeritageElem::sLibelle() const
{
    // Tries the fixed text for a window's style, then the label of the known property, then its
    // control name, and ends with the bare number, so there is a text even for an unknown
    // property.
    constexpr UINT TEXTE_STYLE = 21932;
    CXYString sTexte;
    if (nGetGenre() == CHeritageElemSurchargeStyleFen::GENRE && ChargeChaineDansXYString(TEXTE_STYLE, sTexte))
        return sTexte;
    const stPROPCONNUE* pst = pGetProprieteConnue(m_nPropriete);
    if (pst && pst->nIdLibelle && ChargeChaineDansXYString(pst->nIdLibelle, sTexte)) return sTexte;
    return pst ? CXYString(pst->sControle.c_str()) : sChaineFormatee(u"%d", m_nPropriete);
}

CXYString CHeritageElem::sLibelleAgencement() const
{
    CTString sLangue;
    // Layout 0 stands for no layout in particular and gives an empty text.
    if (m_nAgencement > 0) ConstruitLibelleParentheses(sLangue, m_nAgencement, nullptr, NOMLANGUE_COMPLET);
    return CXYString(static_cast<const char16_t*>(sLangue));
}

void CHeritageElem::Applique(CEBase& clElement)
{
    // The record of the target gets an entry with the same key, so that the target, too, knows the
    // value as its own and not the template's. An element without a record just receives the
    // value.
    if (CHeritage* pclHeritage = clElement.pGetLienModele()) pclHeritage->pAjouteSurcharge(nGetCle(), m_nAgencement);
    CAny clValeur;
    if (LitValeurElement(clValeur)) EcritValeurElement(clElement, clValeur);
}

void CHeritageElem::AppliqueVers(CHeritage& clHeritage)
{
    // The entry goes to the given record, but the value goes to the element of the item's own
    // record. With the same record no entry is added.
    if (&clHeritage != &m_clHeritage) clHeritage.pAjouteSurcharge(nGetCle(), m_nAgencement);
    CAny clValeur;
    if (LitValeurElement(clValeur)) EcritValeurElement(m_clHeritage.clGetElement(), clValeur);
}

void CHeritageElem::bEcritBuffer(CKXBuffer& clBuffer) const
{
    clBuffer.pEcritPaireEntiers(m_nPropriete, m_nAgencement);
    m_clValeur.EcritDansBuffer(clBuffer);
}

bool CHeritageElem::bLitBuffer(CKXBuffer& clBuffer)
{
    // bLit creates the item with property and layout 0; the real ones come from here, in the order
    // that bEcritBuffer wrote them.
    clBuffer.pLitPaireEntiers(m_nPropriete, m_nAgencement);
    m_clValeur.nLitDepuisBuffer(clBuffer);
    return true;
}

bool CHeritageElemProp::MemoriseValeur()
{
    // False if the element can't give the property for this layout; pAjouteSurcharge then keeps no
    // item.
    return m_clHeritage.clGetElement().LitPropAgencement(m_nPropriete, m_nAgencement, m_clValeur);
}

bool CHeritageElemProp::LitValeurElement(CAny& clValeur) const
{
    clValeur = m_clValeur;
    return true;
}

void CHeritageElemProp::EcritValeurElement(CEBase& clElement, const CAny& clValeur)
{
    clElement.bEcritPropAgencement(m_nPropriete, {m_nAgencement, clValeur});
    // The template may have given it that style just now.
    for (const auto& clDuStyle : tabLitDuStyle(clElement, m_nPropriete))
        clElement.clGetSurchargesStyle().bAjouteSurcharge(*clDuStyle);
}

bool CHeritageElemTaillePos::LitValeurElement(CAny& clValeur) const
{
    // Reads the saved rectangles and not the element, which may have its place from the template
    // by now. LitValeurCourante is the counterpart that asks the element itself.
    clValeur.AffecteEntier(nComposante(m_nPropriete, m_clHeritage.GetRectSauve(), m_clHeritage.GetRectInterneSauve(),
                                       GetMarges(m_clHeritage.clGetElement())));
    return true;
}

bool CHeritageElemTaillePos::LitValeurCourante(CAny& clValeur) const
{
    const CEBase& clElement = m_clHeritage.clGetElement();
    clValeur.AffecteEntier(nComposante(m_nPropriete, rcRelatif(clElement, clElement.GetRect()),
                                       rcRelatif(clElement, clElement.GetRectInterne()), GetMarges(clElement)));
    return true;
}

void CHeritageElemTaillePos::EcritValeurElement(CEBase& clElement, const CAny& clValeur)
{
    // The conversion works in place, hence the copy. A value that doesn't become an integer
    // changes nothing.
    CAny clEntier = clValeur;
    int n = 0;
    if (clEntier.nConvertit(TYPEANY_I4) >= ANY_ERREUR || clEntier.nGetEntier(&n) >= ANY_ERREUR) return;

    const RECT rcMarges = GetMarges(clElement);
    // Changes a rectangle kept in the record, not the element, so several items add up in it. X
    // and Y shift the whole rectangle and sizes move only the right or bottom edge, which makes
    // the order of items irrelevant: from 10..110, X 30 and width 50 give 30..80 either way. The
    // choice of rectangle relies on the inner properties having higher numbers than
    // PROP_HAUTEURINITIALE.
    RECT& rc = m_nPropriete <= PROP_HAUTEURINITIALE ? m_clHeritage.rcReconstruit(clElement)
                                                    : m_clHeritage.rcInterneReconstruit(clElement);
    switch (m_nPropriete) {
    case PROP_XINITIAL:
        // The saved place counts from the container, so the container's present corner is added
        // back; the element follows a container that has moved.
        OffsetRect(&rc, n + GetOrigine(clElement).x - rc.left, 0);
        break;
    case PROP_YINITIAL:
        OffsetRect(&rc, 0, n + GetOrigine(clElement).y - rc.top);
        break;
    case PROP_HAUTEURINITIALE:
        rc.bottom = rc.top + n + rcMarges.top + rcMarges.bottom;
        break;
    case PROP_LARGEURINITIALE:
        rc.right = rc.left + n + rcMarges.left + rcMarges.right;
        break;
    case PROP_ATTLARGEURINTERNE:
        rc.right = rc.left + n;
        break;
    default:
        // The inner rectangle is rebuilt relative to the element's corner, so n needs no origin.
        OffsetRect(&rc, n - rc.left, 0);
        break;
    }
}

// ---- Record ---------------------------------------------------------------------------------------------------------

CHeritage::CHeritage(CEBase& clElement, std::uint64_t qwGabarit)
    : m_clElement(clElement),
      m_qwGabarit(qwGabarit),
      m_rcElement(rcRelatif(clElement, clElement.GetRect())),
      m_rcInterne(rcRelatif(clElement, clElement.GetRectInterne()))
{
    CElementSelection* pclRacine = clElement.pElementRacine();
    // The root element gets no relative name, and keeps the identifier it was given, even 0.
    if (pclRacine == &clElement) return;
    m_sNom = clElement.NomRelatif(pclRacine);
    // A given identifier wins. Otherwise the template's entry for this element is used, and if
    // there is none, the element's own identifier.
    const CTemplateBase* pclTemplate = m_qwGabarit ? nullptr : clElement.pGetTemplate();
    if (const stElementHerite* pst = pclTemplate ? pclTemplate->pChercheEntreeElement(&clElement) : nullptr)
        m_qwGabarit = pst->qwIdentifiant;
    if (!m_qwGabarit) m_qwGabarit = clElement.nGetIdentifiantObjet();
}

CHeritage::~CHeritage() = default;

bool CHeritage::bProprieteHeritable(int nPropriete) const
{
    // A column can't override its place or its height, but its width can be overridden like that
    // of other elements. Property 0 means none.
    const bool bPlace =
        nPropriete == PROP_XINITIAL || nPropriete == PROP_YINITIAL || nPropriete == PROP_HAUTEURINITIALE;
    return nPropriete != 0 && !(bPlace && m_clElement.nGetTypeElement() == TYPE_COLONNE);
}

// What a property is kept for: all layouts, the one told, or the current one.
int CHeritage::nAgencementDe(int nPropriete, int nAgencement) const
{
    // The order of the tests counts. AGENCEMENT_TOUS passes unchanged, place and size and
    // properties that don't vary by layout become 0, and only then does a 0 mean the current
    // layout. Searching and adding both go through here, so they agree on the layout.
    if (nAgencement == AGENCEMENT_TOUS || nPropriete == PROP_ATTLIBELLESOPTIONS) return nAgencement;
    if (bEstGeometrie(nPropriete) || m_clElement.nIndicePropAgencement(nPropriete) < 0) return 0;
    return nAgencement ? nAgencement : m_clElement.nGetAgencementCourant();
}

CHeritageElem* CHeritage::pGetSurcharge(int nPropriete, int nAgencement) const
{
    if (!bProprieteHeritable(nPropriete)) return nullptr;
    const std::uint64_t qwCle = CHeritageElem::qwCle(nGenreDe(nPropriete), nPropriete);
    const int nCherche = nAgencementDe(nPropriete, nAgencement);
    // The pointer is borrowed: it lasts only as long as the item stays in a list or somebody holds
    // a reference.
    for (const auto& clItem : m_tabItems)
        if (clItem->bCorrespond(qwCle, nCherche)) return clItem.pclGet();
    return nullptr;
}

CTReference<CHeritageElem> CHeritage::pCreeItem(int nGenre, int nPropriete, int nAgencement)
{
    // An unknown genre gives null, which lets bLit skip items that it can't build.
    if (nGenre == 0) return clCreeCompte<CHeritageElemProp>(*this, nPropriete, nAgencement);
    if (nGenre == 1) return clCreeCompte<CHeritageElemTaillePos>(*this, nPropriete, nAgencement);
    if (nGenre == CHeritageElemSurchargeStyleFen::GENRE) return clCreeCompte<CHeritageElemSurchargeStyleFen>(*this);
    return nullptr;
}

CHeritageElem* CHeritage::pAjouteSurcharge(std::uint64_t qwCle, int nAgencement)
{
    // An override that exists is returned as it is, without memorising its value again.
    for (const auto& clItem : m_tabItems)
        if (clItem->bCorrespond(qwCle, nAgencement)) return clItem.pclGet();
    // The key holds the genre in its upper 32 bits and the property in the lower ones: 0x100000007
    // is genre 1, property 7. An item whose value can't be read is dropped before it enters the
    // list.
    const auto clItem = pCreeItem(static_cast<int>(qwCle >> 32), static_cast<int>(qwCle), nAgencement);
    if (!clItem || !clItem->MemoriseValeur()) return nullptr;
    m_tabItems.push_back(clItem);
    return clItem.pclGet();
}

bool CHeritage::bAjouteSurchargeProp(int nPropriete, int nAgencement)
{
    return bProprieteHeritable(nPropriete) && pAjouteSurcharge(CHeritageElem::qwCle(nGenreDe(nPropriete), nPropriete),
                                                               nAgencementDe(nPropriete, nAgencement)) != nullptr;
}

void CHeritage::AjouteItems(std::span<CHeritageElem* const> tabItems)
{
    for (CHeritageElem* pclItem : tabItems) AjouteItem(*pclItem);
}

void CHeritage::SupprimeItems(std::span<CHeritageElem* const> tabItems)
{
    // Items are matched by identity, not by key, so an equal item of another record removes
    // nothing.
    std::erase_if(m_tabItems, [&](const auto& cl) { return std::ranges::count(tabItems, cl.pclGet()) > 0; });
}

bool CHeritage::bSupprimeItem(const CHeritageElem* pclItem)
{
    return std::erase_if(m_tabItems, [&](const auto& cl) { return cl.pclGet() == pclItem; }) > 0;
}

bool CHeritage::bSupprimeSurcharge(int nPropriete)
{
    // Layout 0 becomes the current one for a property that varies by layout, so overrides for
    // other layouts stay.
    const CHeritageElem* pclItem = pGetSurcharge(nPropriete, 0);
    return pclItem && bSupprimeItem(pclItem);
}

bool CHeritage::bEstSurchargeTousAgencements(int nPropriete) const
{
    if (m_clElement.nIndicePropAgencement(nPropriete) < 0) return bEstSurcharge(nPropriete, 0);
    // True as soon as one layout has the override; not all of them need it.
    for (int i = 0; i < m_clElement.nGetNbAgencements(); ++i)
        if (bEstSurcharge(nPropriete, m_clElement.nGetNumeroAgencement(i))) return true;
    return false;
}

bool CHeritage::nDetecteSurchargesTaillePos(std::vector<CHeritageElem*>* ptabNouveaux)
{
    // Compares the element's present place and size with the saved ones, and adds an override for
    // each component that differs and isn't overridden yet. ptabNouveaux, if given, receives just
    // the new items.
    const RECT rc = rcRelatif(m_clElement, m_clElement.GetRect());
    const RECT rcInterne = rcRelatif(m_clElement, m_clElement.GetRectInterne());
    const bool bInterne = m_clElement.bACadreInterne() && !IsRectEmpty(&rcInterne);

    // Each layout has the element elsewhere: the record tells only of one.
    const auto rcModele =
        m_clElement.pGetFenetre()->clGetAgencements().bAAgencements() ? rcDuModele(m_clElement) : std::nullopt;
    constexpr int ARRONDI = 2;
    bool bNouveau = false;
    for (const int nPropriete : {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE,
                                 PROP_ATTXINTERNE, PROP_ATTLARGEURINTERNE})
    {
        // The inner properties come last in the list and have the higher numbers, so the first of
        // them may end the loop.
        if (nPropriete >= PROP_ATTXINTERNE && !bInterne) break;
        // The template's rectangle replaces only the outer one. The inner components are still
        // measured against the saved pair, which share an origin.
        const RECT& rcAvant = rcModele && nPropriete < PROP_ATTXINTERNE ? *rcModele : m_rcElement;
        const int nAvant = nComposante(nPropriete, rcAvant, m_rcInterne);
        // Against the template's rectangle a difference of up to 2 passes as rounding: 100 to 102
        // is no override, 103 is. Against the saved one, 101 already counts.
        if (std::abs(nComposante(nPropriete, rc, rcInterne) - nAvant) <= (rcModele ? ARRONDI : 0) ||
            bEstSurcharge(nPropriete, 0))
            continue;
        if (!bAjouteSurchargeProp(nPropriete, 0)) continue;
        bNouveau = true;
        // Overrides that existed were skipped above, so the item just added is the last one.
        if (ptabNouveaux) ptabNouveaux->push_back(m_tabItems.back().pclGet());
    }
    return bNouveau;
}

// ---- Application ----------------------------------------------------------------------------------------------------

RECT& CHeritage::rcReconstruit(CEBase& clElement)
{
    // Starts from the rectangle that the element has now, so the components without an override
    // keep what the template gave. An empty value means that no item has touched it.
    if (!m_rcReconstruit) m_rcReconstruit = clElement.GetRect();
    return *m_rcReconstruit;
}

RECT& CHeritage::rcInterneReconstruit(CEBase& clElement)
{
    if (!m_rcInterneReconstruit) {
        const POINT pt = clElement.GetPosition();
        m_rcInterneReconstruit = clElement.GetRectInterne();
        // Kept relative to the element's corner, so that it needn't follow when an item moves the
        // outer rectangle.
        OffsetRect(&*m_rcInterneReconstruit, -pt.x, -pt.y);
    }
    return *m_rcInterneReconstruit;
}

std::pair<std::optional<RECT>, std::optional<RECT>> CHeritage::PrendRectsReconstruits(const CEBase& clElement)
{
    // Taking the rectangles out empties them, so the next application starts afresh from the
    // element.
    const auto rc = std::exchange(m_rcReconstruit, std::nullopt);
    auto rcInterne = std::exchange(m_rcInterneReconstruit, std::nullopt);
    const RECT rcAutour = rc.value_or(clElement.GetRect());
    // Turns the relative inner rectangle back into a place: with the outer left edge at 100, an
    // inner 20 becomes 120. Without a rebuilt outer rectangle the element's own serves.
    if (rcInterne) OffsetRect(&*rcInterne, rcAutour.left, rcAutour.top);
    return {rc, rcInterne};
}

void CHeritage::FixeRectSauve(const RECT& rc)
{
    // The inner rectangle moves along by the same distance, which must be worked out before
    // m_rcElement is replaced. Moving the element from 10 to 40 takes an inner edge from 25 to 55.
    OffsetRect(&m_rcInterne, rc.left - m_rcElement.left, rc.top - m_rcElement.top);
    m_rcElement = rc;
}

void CHeritage::AppliqueRectReconstruits(CEBase& clElement)
{
    const auto [rc, rcInterne] = PrendRectsReconstruits(clElement);
    if (rc) clElement.ModifieTaille(rc->GetTaille(), false);
    // With both rectangles changed they are set in one call; otherwise only the one that an item
    // touched is set.
    if (rc && rcInterne)
        clElement.ModifieRectAvecInterieur(*rc, *rcInterne);
    else if (rc)
        clElement.ModifieRect(*rc);
    else if (rcInterne)
        clElement.ModifieRectInterne(*rcInterne);
    // An internal element leaves the positioning to its parent, if it has one.
    CEBase* pclParent = clElement.pGetParentBase();
    (clElement.bTesteEtat(ETAT_INTERNE) && pclParent ? *pclParent : clElement).AppliquePosition(false);
}

// Only what has an item is read from the saved rectangles, and the template is about to give them anew.
void CHeritage::MemoriseValeurs()
{
    for (const auto& clItem : m_tabItems) clItem->MemoriseValeur();
    m_rcElement = rcRelatif(m_clElement, m_clElement.GetRect());
    m_rcInterne = rcRelatif(m_clElement, m_clElement.GetRectInterne());
}

void CHeritage::AppliqueSurcharges(CEBase& clElement)
{
    const auto tabItems = m_tabItems; // the element may hand out this very record
    // The target's record is emptied first, and each item enters itself again in Applique. The
    // rectangles come last, when all place and size items have written their part.
    if (CHeritage* pclHeritage = clElement.pGetLienModele()) pclHeritage->VideItems();
    for (const auto& clItem : tabItems) clItem->Applique(clElement);
    AppliqueRectReconstruits(clElement);
}

void CHeritage::AppliqueSurchargesPartiel(bool bVide, const std::vector<CHeritageElem*>* ptabItems)
{
    // Without a list all items apply. The references are taken before VideItems, which might
    // otherwise destroy the very items that the raw pointers name.
    std::vector<CTReference<CHeritageElem>> tabItems;
    if (ptabItems)
        for (CHeritageElem* pclItem : *ptabItems) tabItems.emplace_back(pclItem);
    else
        tabItems = m_tabItems;

    CHeritage* pclHeritage = m_clElement.pGetLienModele();
    if (!pclHeritage) return;
    if (bVide) pclHeritage->VideItems();
    const CGardeElement clGarde(&m_clElement);
    for (const auto& clItem : tabItems) clItem->AppliqueVers(*pclHeritage);
    AppliqueRectReconstruits(m_clElement);
}

void CHeritage::SupprimeSurchargesAgencement(int nAgencement)
{
    // Only items with exactly this number go; those kept for no layout in particular have 0 and
    // stay.
    std::erase_if(m_tabItems, [&](const auto& clItem) { return clItem->nGetAgencement() == nAgencement; });
}

void CHeritage::CopieSurchargesAgencement(int nCible, int nSource)
{
    // Works on a copy, because pAjouteSurcharge appends to m_tabItems during the loop. The new
    // item memorises the element's value for the target layout; the value held by the source item
    // isn't copied.
    const auto tabItems = m_tabItems;
    for (const auto& clItem : tabItems)
        if (clItem->nGetAgencement() == nSource) pAjouteSurcharge(clItem->nGetCle(), nCible);
}

// ---- Stored form ----------------------------------------------------------------------------------------------------

namespace {
// The format sits in the low word of the stored version: the name is there from 3 on, the
// identifier from 4 on.
constexpr WORD FORMAT_AVEC_NOM = 3, FORMAT_AVEC_IDENTIFIANT = 4, FORMAT_ECRIT = 4;

void EcritRect(CKXBuffer& clBuffer, const RECT& rc)
{
    clBuffer.EcritEntier(rc.left).EcritEntier(rc.top).EcritEntier(rc.right).EcritEntier(rc.bottom);
}

void LitRect(CKXBuffer& clBuffer, RECT& rc)
{
    clBuffer.LitEntier(rc.left).LitEntier(rc.top).LitEntier(rc.right).LitEntier(rc.bottom);
}
} // namespace

void CHeritage::bEcrit(CKXBuffer& clBuffer) const
{
    // The high word carries the inheritance version, the low one the format: version 2 gives
    // 0x00020004.
    clBuffer.EcritEnteteBloc(static_cast<DWORD>(nGetVersionHeritage()) << 16 | FORMAT_ECRIT, 0);
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(nGetNb());
    for (const auto& clItem : m_tabItems) {
        // Each item has a sized block of its own, so a reader can step over a genre it doesn't
        // know.
        const DWORD nItem = clBuffer.nDebutBlocTaille();
        clBuffer.EcritEntier(clItem->nGetGenre());
        clItem->bEcritBuffer(clBuffer);
        clBuffer.nFinBlocTaille(nItem);
    }
    EcritRect(clBuffer, m_rcElement);
    EcritRect(clBuffer, m_rcInterne);
    clBuffer.EcritXYString(m_sNom);
    EcritEntier64(clBuffer, m_qwGabarit);
    clBuffer.nFinBlocTaille(nBloc);
}

bool CHeritage::bLit(CKXBuffer& clBuffer)
{
    // A header that can't be read returns before VideItems, so the record keeps its former
    // content.
    DWORD dwVersion = 0;
    if (clBuffer.nLitEnteteBloc(static_cast<DWORD>(nGetVersionHeritage()) << 16 | FORMAT_ECRIT, 0, &dwVersion) != 0)
        return false;
    const WORD wFormat = static_cast<WORD>(dwVersion);

    VideItems();
    const DWORD nFin = nLitBlocEntier(clBuffer);
    for (int n = clBuffer.LitEntier(); n > 0; --n) {
        const DWORD nFinItem = nLitBlocEntier(clBuffer);
        const auto clItem = pCreeItem(clBuffer.LitEntier(), 0, 0);
        if (clItem && clItem->bLitBuffer(clBuffer)) m_tabItems.push_back(clItem);
        // Goes to the end of the item's block whether it was read, read in part or skipped, so the
        // next one starts at the right place.
        clBuffer.SePositionne(nFinItem);
    }
    LitRect(clBuffer, m_rcElement);
    LitRect(clBuffer, m_rcInterne);
    m_sNom.Vide();
    // Older forms lack these fields: the name is then empty and the identifier 0, rather than left
    // over from before.
    if (wFormat >= FORMAT_AVEC_NOM) clBuffer.bLitXYString(m_sNom);
    m_qwGabarit = wFormat >= FORMAT_AVEC_IDENTIFIANT ? qwLitEntier64(clBuffer) : 0;
    // Steps over whatever the block holds beyond the fields read here.
    clBuffer.SePositionne(nFin);
    FixeVersionLue(static_cast<WORD>(dwVersion >> 16));
    return true;
}
