#include "modifications/tables/breaks.h"

#include "base/containers/name_tables.h"
#include "elements/containers/tables/break_element.h"
#include "objects/window/edited_document.h"

CFoncRuptureZone::CFoncRuptureZone(CGestionERuptureZone& clZone, std::vector<CDescriptionRupture> tabVoulus,
                                   const std::vector<int>& tabSupprimes)
    : CFoncListeParties(clZone.clGetElementZone(), tabVoulus, tabSupprimes),
      m_clZone(clZone),
      m_tabRuptures(std::move(tabVoulus))
{
}

CFoncRuptureZone::~CFoncRuptureZone() = default;

int CFoncRuptureZone::nGetNbSousElements() const { return m_clZone.clGetGestionRupture().nGetNbRuptures(); }

CEBase* CFoncRuptureZone::pGetSousElement(int nPosition) const { return m_clZone.pGetRupture(nPosition, true); }

void CFoncRuptureZone::VidePartie(CDocEdite& clDoc, int nPosition)
{
    for (const bool bHaut : {true, false}) SupprimeContenu(clDoc, m_clZone.pGetRupture(nPosition, bHaut));
}

void CFoncRuptureZone::EchangeSousElements(int nPosition1, int nPosition2)
{
    m_clZone.clGetGestionRupture().EchangeRuptures(nPosition1, nPosition2);
    m_clZone.EchangeRuptures(nPosition1, nPosition2);
}

void CFoncRuptureZone::SupprimeSousElement(CDocEdite& clDoc, int nPosition, CTReference<ICodeDetache>* pclCode)
{
    CERuptureZone& clHaut = *m_clZone.pGetRupture(nPosition, true);
    stBAS& stBas = m_tabBas[&clHaut];
    stBas.pclElement.reset(m_clZone.pGetRupture(nPosition, false));
    clDoc.bRetireRupture(clHaut, *stBas.pclElement, nullptr, pclCode, &stBas.clCode);
    m_clZone.clGetGestionRupture().SupprimeRupture(nPosition); // the elements keep its parts
}

CEBase& CFoncRuptureZone::pCreeSousElement(int nPosition)
{
    const CDescriptionRupture& stRupture = stGetNouveau(m_tabRuptures);
    IGestionRuptureExec& clGestion = m_clZone.clGetGestionRupture();
    stELEMENTSRUPTURE st = pCreeRupturesZone(m_clConteneur, {}, {}, clGestion, clGestion.nAjouteRupture(nPosition));

    CObjetFenetre& clObjet = *m_clConteneur.pGetObjetFenetre();
    clObjet.NommeElementUnique(*st.pclHaut, stRupture.sNomHaut);
    clObjet.NommeElementUnique(*st.pclBas, stRupture.sNomBas);
    if (CXYString sNom = st.pclBas->sGetNom(); nCompareNomLogique(sNom, st.pclHaut->sGetNom()) == 0)
        clObjet.NommeElementUnique(*st.pclBas, sNom += u"1"); // the window knows neither of them yet

    m_tabBas[st.pclHaut.get()].pclElement = std::move(st.pclBas);
    return *st.pclHaut.release();
}

void CFoncRuptureZone::InsereSousElement(CDocEdite& clDoc, int nPosition, CEBase* pclElement, ICodeDetache* pclCode)
{
    CERuptureZone& clHaut = *(pclElement ? *pclElement : pCreeSousElement(nPosition)).pCastCERuptureZone();
    stBAS stBas = std::move(m_tabBas.extract(&clHaut).mapped());
    if (pclElement)
        m_clZone.clGetGestionRupture().RemetRupture(nPosition,
                                                    {CTReference<IObjetVivant>(clHaut.pGetObjetAssocie()),
                                                     CTReference<IObjetVivant>(stBas.pclElement->pGetObjetAssocie())});
    clDoc.bInsereRupture(clHaut, *stBas.pclElement.release(), nPosition, pclCode, stBas.clCode.pclGet());
}
