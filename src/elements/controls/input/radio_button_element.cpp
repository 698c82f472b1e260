#include "elements/controls/input/radio_button_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"

namespace {
const CTypeFabrique s_clType(CEChampSelecteur::TYPE, pNouvelElement<CEChampSelecteur>);
}

CEChampSelecteur::CEChampSelecteur(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampSelecteurInterrupteurBase(pclParent, pclVivant)
{
    Construit();
}

// One more empty block than check boxes.
bool CEChampSelecteur::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChampSelecteurInterrupteurBase::bToBuffer(clBuffer, dwOptions)) return false;
    EcritBlocReserve(clBuffer);
    return true;
}

bool CEChampSelecteur::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    WORD wVersion = 0;
    if (!CEChampSelecteurInterrupteurBase::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    SauteBlocReserve(clBuffer, wVersion);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}
