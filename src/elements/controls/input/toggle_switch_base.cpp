/*
 * Gives a switch option its state flags, and writes or reads the switch's share of a buffer.
 * Writing and reading follow the same order: the base control's data, the sized block, the
 * reserved block. A change to one side must be matched in the other.
 */
#include "elements/controls/input/toggle_switch_base.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"

// ---- Option ---------------------------------------------------------------------------------------------------------

CEOptionInterrupteurABasculeCommun::CEOptionInterrupteurABasculeCommun(CElementSelection* pclParent,
                                                                       IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant, TYPE)
{
    // The flags are ORed in, so those the base constructor set stay.
    nSetEtat(dwGetEtat() | ETAT_INTERNE | ETAT_CACHE | ETAT_SOUSELEMENT | ETAT_PASCIBLE | ETAT_INTOUCHABLE);
}

// ---- Switch ---------------------------------------------------------------------------------------------------------
// Behind the control's own buffer: a sized block with a header, in every version, and an empty one.

bool CEChampInterrupteurABasculeCommun::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChamp::bToBuffer(clBuffer, dwOptions)) return false;
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEnteteBloc(0, 0);
    clBuffer.nFinBlocTaille(nBloc);
    EcritBlocReserve(clBuffer);
    return true;
}

bool CEChampInterrupteurABasculeCommun::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur,
                                                    WORD* pwVersion)
{
    // Kept locally because SauteBlocReserve needs it even when the caller passes a null pwVersion.
    WORD wVersion = 0;
    if (!CEChamp::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    DWORD nVersion = 0;
    // A base failure returns false, but a bad header, a version above 0 or a header running past
    // nFin throws.
    if (clBuffer.nLitEnteteBloc(0, 0, &nVersion) != 0 || nVersion > 0 || clBuffer.nGetPosition() > nFin)
        throw CErreurLectureBuffer();
    clBuffer.SePositionne(nFin);
    SauteBlocReserve(clBuffer, wVersion);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}
