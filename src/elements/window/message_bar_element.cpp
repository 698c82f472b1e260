/*
 * Mirrors the cells of a live message bar as child elements, in the same order, so that one index
 * names a cell on both sides. The constructor wraps the cells that the live bar holds already,
 * while pCreeCase makes a new one that belongs to the caller until it is inserted. Hit tests and
 * rectangles then go by the index of the child.
 */
#include "elements/window/message_bar_element.h"

#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/gateway.h"
#include "platform/windows/user.h"

CECaseBarre::CECaseBarre(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEPartieVivante(pclParent, pclVivant, GENREVIVANT_CASEBARRE)
{
    if (IObjetVivant* pcl = pGetObjetAssocie()) m_clApparence = CTReference<IApparence>::Adopte(pcl->pGetApparence());
}

CECaseBarre::~CECaseBarre() = default;

CStyleElement* CECaseBarre::pCreeElementStyle(int nIndice)
{
    static constexpr stPARTIESTYLE PARTIES[] = {{u"CStyleElementLibelle", 1, false, 0, 0x10004B, nullptr, nullptr, 83},
                                                {u"CStyleElementCadreImage", 2}};
    return pCreePartieStyle(*this, PARTIES, nIndice);
}

CEBarreMessage::CEBarreMessage(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTElementConteneur<CEPartieVivante>(pclParent, pclVivant, GENREVIVANT_BARREMESSAGE)
{
    const IObjetVivant* pclBarre = pGetObjetAssocie();
    // Without a live bar the condition fails at once, and the bar starts without cells.
    for (int i = 0; pclBarre && i < pclBarre->nNb(eListeVivante::ITEMS); ++i) {
        auto pclCase = std::make_unique<CECaseBarre>(this, pclBarre->pGet(eListeVivante::ITEMS, i));
        pclCase->CopieAgencementsDe(*this);
        pclCase->InitialiseValeursAgencement(true, false);
        AjouteFils(pclCase.release(), -1);
    }
}

const char16_t* CEBarreMessage::pszGetNomOngletDescription() const
{
    return stGetTypeElement(CECaseBarre::TYPE).sOnglet.c_str(); // the bar and its cells share a tab
}

void CEBarreMessage::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    // The base version isn't called, so nothing is declared for the bar itself; each cell gets the
    // prefix unchanged.
    for (CEBase* pclCase : m_tabFils) pclCase->DeclareElement(clCollecteur, sPrefixe);
}

std::unique_ptr<CECaseBarre> CEBarreMessage::pCreeCase(const CXYString& sNom)
{
    auto pclCase = std::make_unique<CECaseBarre>(this);
    pclCase->FixeNom(sNom);
    pclCase->CopieAgencementsDe(*this);
    pclCase->InitialiseNouvelElement();
    pclCase->InitialiseValeursAgencement(true, true);
    return pclCase;
}

void CEBarreMessage::EchangeCases(int i, int j)
{
    // Both indices are checked before the first swap: an exchange made on one side alone would
    // break the shared order.
    if (!pGetFils(i) || !pGetFils(j)) return;
    EchangeFils(i, j);
    if (IObjetVivant* pclBarre = pGetObjetAssocie()) pclBarre->Echange(eListeVivante::ITEMS, i, j);
    ReappliqueStyle();
}

int CEBarreMessage::nCaseSousPoint(POINT pt) const
{
    for (int i = 0; i < nGetNbFils(); ++i)
        if (pGetFils(i)->bPointDans(pt)) return i;
    return -1;
}

RECT CEBarreMessage::GetRectCase(int nIndice) const
{
    const CEBase* pclCase = pGetFils(nIndice);
    if (!pclCase) return {};
    const RECT rcBarre = GetRect();
    RECT rc = pclCase->GetRect();
    // A cell whose top is 302 in a bar whose top is 300 gets a top of 2.
    OffsetRect(&rc, -rcBarre.left, -rcBarre.top);
    return rc;
}
