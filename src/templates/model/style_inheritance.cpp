#include "templates/model/style_inheritance.h"

#include "base/buffers/checked_fields.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_snapshot.h"
#include "elements/looks/style_values.h"
#include "templates/model/default_look.h"

namespace {
constexpr DWORD VERSION = 2;
}

bool CHeritageElemSurchargeStyleFen::MemoriseValeur()
{
    const CEChamp* pclChamp = m_clHeritage.clGetElement().pCastCEChamp();
    if (pclChamp) m_clDescription.PrendChamp(*pclChamp, {});
    return pclChamp != nullptr;
}

// A control that follows the style that its template gives it keeps only its overrides; any other keeps all its looks.
// Those of no style leave it the template's picture.
void CHeritageElemSurchargeStyleFen::EcritValeurElement(CEBase& clElement, const CAny&)
{
    const CListeSurchargeStyle& clGardees = m_clDescription.clSurcharges;
    CListeSurchargeStyle& clLien = clElement.clGetSurchargesStyle();
    const std::unique_ptr<CEChamp> pclAvant = m_clDescription.pCreeChamp();
    if (!pclAvant) return;
    const bool bSuitUnStyle = clGardees.GetGabarit().dwA;
    if (!bSuitUnStyle || !clGardees.bSuit(clLien.GetGabarit().qwStyle, clLien.GetGabarit().dwA)) {
        bAppliqueGabaritChamp(clElement, nullptr, m_clDescription,
                              GABARIT_TOUT | GABARIT_GARDETAILLE | (bSuitUnStyle ? 0 : GABARIT_STYLESEUL));
        return;
    }
    for (int i = 0; const CStyleSurchargeElem* pclGardee = clGardees.pGetSurcharge(i); ++i) {
        const DWORD dw = pclGardee->nGetAttribut();
        CAny clValeur;
        if (dw && bLitProprieteStyleChamp(*pclAvant, dw, clValeur)) bEcritProprieteStyleChamp(clElement, dw, clValeur);
        clLien.bAjouteSurcharge(*clCreeCompte<CStyleSurchargeElem>(*pclGardee));
    }
    clElement.ReappliqueStyle();
}

void CHeritageElemSurchargeStyleFen::bEcritBuffer(CKXBuffer& clBuffer) const
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEnteteBloc(VERSION, 0);
    m_clDescription.clSurcharges.bEcrit(clBuffer);
    m_clDescription.Ecrit(clBuffer);
    clBuffer.nFinBlocTaille(nBloc);
}

bool CHeritageElemSurchargeStyleFen::bLitBuffer(CKXBuffer& clBuffer)
{
    const DWORD nFin = nLitBlocEntier(clBuffer);
    DWORD dwVersion = 0;
    const bool bConnu = clBuffer.nLitEnteteBloc(VERSION, 0, &dwVersion) == 0;
    if (bConnu) {
        m_clDescription.clSurcharges.bLit(clBuffer);
        m_clDescription.Lit(clBuffer);
    }
    clBuffer.SePositionne(nFin);
    return bConnu && (dwVersion >= VERSION || !bInutile());
}

// Old versions made such an item also for controls whose looks never changed.
bool CHeritageElemSurchargeStyleFen::bInutile() const
{
    const CEBase& clElement = m_clHeritage.clGetElement();
    const CListeSurchargeStyle::stGABARIT& st = clElement.clGetSurchargesStyle().GetGabarit();
    if (!clElement.bEstChamp() || !m_clDescription.clSurcharges.bSuit(st.qwStyle, st.dwA)) return false;
    const std::unique_ptr<CEChamp> pclDecrit = m_clDescription.pCreeChamp();
    return !pclDecrit || !CCopieStyleElement(clElement).bDiffere(CCopieStyleElement(*pclDecrit));
}
