#include "objects/layouts/sizes_elsewhere.h"

#include "base/values/variant_value.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_edition_provider.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/platforms/length_scaling.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <array>
#include <utility>

namespace {
// What a layout has of an element, in the lengths of the shown one.
class CValeursLa
{
public:
    CValeursLa(const CEBase& clElement, const CAgencementEd& clAgencement)
        : m_clElement(clElement),
          m_clExec(clAgencement.clGetExec()),
          m_nLa(clAgencement.nGetPourcentage()),
          m_nIci(nGetPourcentageTextes(&clElement))
    {
    }
    LONG nIci(LONG n) const { return MulDiv(n, m_nIci, m_nLa); }
    bool bLit(int nId, LONG& n) const
    {
        CAny clValeur;
        if (!bLitSurcharge(m_clExec, m_clElement, nId, clValeur)) return false;
        n = nIci(nVersLongueur(clValeur));
        return true;
    }
    void Ecrit(int nId, LONG n) const
    {
        if (CAny clValeur; bLitSurcharge(m_clExec, m_clElement, nId, clValeur))
            m_clExec.FixeValeur(m_clElement.pGetObjetAssocie(), nId,
                                clAvecLongueur(clValeur, MulDiv(n, m_nLa, m_nIci)));
    }
    // By how much it lies further to the right and the bottom, and is wider and higher, in a container so much larger.
    std::array<LONG, 4> tabGetEcarts(SIZE ecart) const
    {
        static constexpr int LONGUEURS[] = {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE};
        const auto tabTaux = CAncresVivantes::tabGetTaux(*m_clElement.pGetObjetAssocie());
        std::array<LONG, 4> tab;
        for (std::size_t i = 0; i < tab.size(); i++)
            if (bLit(LONGUEURS[i], tab[i]))
                tab[i] -= m_clElement.nLitProp(LONGUEURS[i]);
            else
                tab[i] = MulDiv(i % 2 ? ecart.cy : ecart.cx, tabTaux[i], TAUX_ENTIER);
        return tab;
    }

private:
    const CEBase& m_clElement;
    IAgencementVivant& m_clExec;
    const int m_nLa, m_nIci; // how large texts are there, and here
};
} // namespace

SIZE GetEcartLa(const CEBase& clConteneur, const CAgencementEd& clAgencement)
{
    const CValeursLa clLa(clConteneur, clAgencement);
    if (const CEFenetre& clFenetre = *clConteneur.pGetFenetre(); &clConteneur == &clFenetre) {
        const SIZE la = clAgencement.clGetExec().GetTaille();
        const RECT rcIci = clFenetre.GetRectLocal();
        return {clLa.nIci(la.cx) - rcIci.nLargeur(), clLa.nIci(la.cy) - rcIci.nHauteur()};
    }
    const SIZE ecart = GetEcartLa(*clConteneur.pGetParentBase(), clAgencement);
    if (!clConteneur.bEstChamp()) return ecart; // a pane is as large as its control
    const auto [x, y, nLargeur, nHauteur] = clLa.tabGetEcarts(ecart);
    if (clConteneur.nGetTypeElement() != TYPE_ZONEREPETEE) return {nLargeur, nHauteur};
    LONG nRangee; // rows have a height of their own
    return {nLargeur, clLa.bLit(PROP_HAUTEURLIGNE, nRangee) ? nRangee - clConteneur.nLitProp(PROP_HAUTEURLIGNE) : 0};
}

RECT rcGetLa(const CEBase& clElement, const CAgencementEd& clAgencement, SIZE ecart)
{
    const auto [x, y, nLargeur, nHauteur] = CValeursLa(clElement, clAgencement).tabGetEcarts(ecart);
    const RECT rc = clElement.GetRect();
    return {rc.left + x, rc.top + y, rc.right + x + nLargeur, rc.bottom + y + nHauteur};
}

SIZE GetPlaceAuBord(const CEBase& clElement, const CAgencementEd* pclLa)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    RECT rcParent;
    if (!pclParent || !pclParent->bGetRectClient(rcParent)) return {};
    const SIZE ecart = pclLa ? GetEcartLa(*pclParent, *pclLa) : SIZE{};
    const RECT rc = pclLa ? rcGetLa(clElement, *pclLa, ecart) : clElement.GetRect();
    return {rcParent.right + ecart.cx - rc.left, rcParent.bottom + ecart.cy - rc.top};
}

void ChangeTaillesAilleurs(CEBase& clElement,
                           const std::function<void(stTAILLEAILLEURS&, const CAgencementEd&)>& fChange)
{
    static constexpr std::pair<int, LONG stTAILLEAILLEURS::*> LONGUEURS[] = {
        {PROP_LARGEURINITIALE, &stTAILLEAILLEURS::nLargeur},
        {PROP_HAUTEURINITIALE, &stTAILLEAILLEURS::nHauteur},
        {PROP_LARGEURLIBELLE, &stTAILLEAILLEURS::nLargeurLibelle},
        {PROP_XINITIAL, &stTAILLEAILLEURS::nX},
        {PROP_YINITIAL, &stTAILLEAILLEURS::nY}};
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    if (!pclManager || (!pclManager->bEstDissociee(clElement, PROP_LARGEURINITIALE) &&
                        !pclManager->bEstDissociee(clElement, PROP_XINITIAL)))
        return;
    for (const auto& clAgencement : pclManager->tabGetAgencements()) {
        if (clAgencement.pclGet() == pclManager->pGetCourant()) continue;
        const CValeursLa clLa(clElement, *clAgencement);
        stTAILLEAILLEURS st;
        for (const auto& [nId, pn] : LONGUEURS)
            if (!clLa.bLit(nId, st.*pn)) st.*pn = clElement.nLitProp(nId);
        fChange(st, *clAgencement);
        for (const auto& [nId, pn] : LONGUEURS)
            if (LONG n; clLa.bLit(nId, n) && st.*pn != n) clLa.Ecrit(nId, st.*pn);
    }
}

void ContenuSuitAilleurs(const CEBase& clRangee, const std::function<SIZE(const CAgencementEd&)>& fEcart)
{
    for (int i = 0; CEBase* pcl = clRangee.pGetEnfantBase(i); ++i) {
        if (!pcl->bEstChamp()) continue;
        const auto tabGetSuivis = [&](const CAgencementEd& clLa) {
            const SIZE ecart = fEcart(clLa);
            const auto tabTaux = CAncresVivantes::tabGetTaux(*pcl->pGetObjetAssocie());
            std::array<LONG, 4> tab;
            for (std::size_t n = 0; n < tab.size(); n++)
                tab[n] = MulDiv(n % 2 ? ecart.cy : ecart.cx, tabTaux[n], TAUX_ENTIER);
            return tab;
        };
        ChangeTaillesAilleurs(*pcl, [&](stTAILLEAILLEURS& st, const CAgencementEd& clLa) {
            const auto [x, y, nLargeur, nHauteur] = tabGetSuivis(clLa);
            st.nX += x;
            st.nY += y;
            st.nLargeur += nLargeur;
            st.nHauteur += nHauteur;
        });
        ContenuSuitAilleurs(*pcl, [&](const CAgencementEd& clLa) {
            const auto tab = tabGetSuivis(clLa);
            return SIZE{tab[2], tab[3]};
        });
    }
}

// ---- The control as another layout has it ---------------------------------------------------------------------------

namespace {
// Gives a control its size and the room of its caption back.
class CGeometrieGardee
{
public:
    explicit CGeometrieGardee(CEChamp& clChamp)
        : m_clChamp(clChamp), m_rc(clChamp.GetRect()), m_bLibelle(clChamp.bSauveGeometrieLibelle(m_stLibelle))
    {
    }
    ~CGeometrieGardee()
    {
        m_clChamp.ModifieRect(m_rc);
        if (m_bLibelle) m_clChamp.RestaureGeometrieLibelle(m_stLibelle);
    }
    CGeometrieGardee(const CGeometrieGardee&) = delete;
    CGeometrieGardee& operator=(const CGeometrieGardee&) = delete;

private:
    CEChamp& m_clChamp;
    stGEOMETRIELIBELLE m_stLibelle;
    const RECT m_rc;
    const bool m_bLibelle;
};

// The looks that a layout keeps for a control, while this lives. Those for another density aren't tried here.
class CApparenceLa
{
public:
    CApparenceLa(CEChamp& clChamp, const CAgencementEd& clLa) : m_clChamp(clChamp)
    {
        CAny clStyle;
        if (clLa.nGetPourcentage() == nGetPourcentageTextes(&clChamp) &&
            bLitSurcharge(clLa.clGetExec(), clChamp, PROP_STYLE, clStyle) &&
            bLitValeurAgencement(clChamp, PROP_STYLE, m_clIci))
            Prend(clStyle);
    }
    ~CApparenceLa()
    {
        if (!m_clIci.bEstVide()) Prend(m_clIci);
    }
    CApparenceLa(const CApparenceLa&) = delete;
    CApparenceLa& operator=(const CApparenceLa&) = delete;

private:
    void Prend(const CAny& clStyle)
    {
        const CGeometrieGardee clGardee(m_clChamp); // a style has a room for the caption, too
        CInfoStyleEdition2StyleObjConteneur clSupplement;
        clSupplement.Ajoute(m_clChamp);
        m_clChamp.pGetObjetAssocie()->bEcritPropriete(PROP_STYLE, clStyle);
        m_clChamp.ReappliqueStyle();
    }

    CEChamp& m_clChamp;
    CAny m_clIci;
};

void Place(CEChamp& clChamp, const RECT& rc, LONG nLargeurLibelle)
{
    clChamp.ModifieRect(rc);
    IObjetLibelle* pclLibelle = clChamp.bACadreInterne() ? clChamp.pGetObjetLibelle() : nullptr;
    if (!pclLibelle) return;
    RECT rcMarges;
    pclLibelle->GetMarges(rcMarges);
    rcMarges.left = nLargeurLibelle;
    pclLibelle->FixeMarges(rcMarges);
}
} // namespace

void ParcourtAilleurs(CEChamp& clChamp, bool bGarde, const std::function<void(const CAgencementEd&)>& fLa)
{
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clChamp);
    if (!pclManager) return;
    if (!pclManager->bEstDissociee(clChamp, PROP_LARGEURINITIALE)) {
        if (!pclManager->bEstDissociee(clChamp, PROP_STYLE)) return;
        for (const auto& clAgencement : pclManager->tabGetAgencements()) {
            if (clAgencement.pclGet() == pclManager->pGetCourant()) continue;
            const CApparenceLa clApparence(clChamp, *clAgencement);
            fLa(*clAgencement);
        }
        return;
    }
    ChangeTaillesAilleurs(clChamp, [&](stTAILLEAILLEURS& st, const CAgencementEd& clLa) {
        const RECT rcAvant = rcGetLa(clChamp, clLa, GetEcartLa(*clChamp.pGetParentBase(), clLa));
        const CGeometrieGardee clGardee(clChamp);
        const CApparenceLa clApparence(clChamp, clLa);
        Place(clChamp, rcAvant, st.nLargeurLibelle);
        fLa(clLa);
        if (!bGarde) return;
        const RECT rc = clChamp.GetRect();
        st.nX += rc.left - rcAvant.left;
        st.nLargeur += rc.nLargeur() - rcAvant.nLargeur();
        st.nHauteur += rc.nHauteur() - rcAvant.nHauteur();
        st.nLargeurLibelle = clChamp.nLitProp(PROP_LARGEURLIBELLE);
    });
}
