/*
 * Writes the element's style overrides into a sized block of a buffer and reads them back, while
 * the object's lifetime keeps it registered with the element's live object.
 */
#include "elements/looks/style_edition_provider.h"

#include "base/buffers/checked_fields.h"
#include "elements/base/element.h"

CInfoStyleEdition2StyleObj::CInfoStyleEdition2StyleObj(CEBase& clElement) : m_clElement(clElement)
{
    if (IObjetVivant* pclVivant = clElement.pGetObjetAssocie()) pclVivant->FixeSupplementStyle(this);
}

CInfoStyleEdition2StyleObj::~CInfoStyleEdition2StyleObj()
{
    if (IObjetVivant* pclVivant = m_clElement.pGetObjetAssocie()) pclVivant->FixeSupplementStyle(nullptr);
}

void CInfoStyleEdition2StyleObj::Ecrit(CKXBuffer& clBuffer)
{
    const DWORD nBloc = clBuffer.EcritEntier(1).nDebutBlocTaille();
    m_clElement.clGetSurchargesStyle().bEcrit(clBuffer);
    clBuffer.nFinBlocTaille(nBloc);
}

int CInfoStyleEdition2StyleObj::nLit(CKXBuffer& clBuffer)
{
    try {
        clBuffer.LitEntier<DWORD>();
        const DWORD nFin = nLitBlocEntier(clBuffer);
        m_clElement.clGetSurchargesStyle().bLit(clBuffer);
        // Goes to the block's end however much bLit consumed, so that the next read starts right
        // behind the block.
        clBuffer.SePositionne(nFin);
        return 0;
    } catch (const CErreurLectureBuffer&) {
        return sizeof(DWORD);
    }
}
