/*
 * Wraps the data of a ready-made control in a versioned global block for a data source, and runs a
 * copying drag from the mouse position.
 */
#include "editing/transfer/picker_drop_data.h"

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "editing/transfer/data_sources.h"
#include "module/services/static_registrations.h"
#include "platform/windows/user.h"

bool CSCInfoDropBase::bPlaceDansDataSource(COleDataSource& clSource) const
{
    constexpr int VERSION = 2;
    CSimpleBuffer clDonnees;
    if (!bEcritDonnees(clDonnees)) return false;
    OnStack<CKXBuffer> clBuffer;
    clBuffer.EcritEntier(VERSION).EcritEntier(1);
    clBuffer.nFinBlocTaille(clBuffer.nDebutBlocTaille()); // what all lists share: nothing
    // The length stands before the data. The base class writes none, which leaves an empty block
    // but still offers the format.
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.Ecrit(clDonnees.pGetDonnees(), static_cast<DWORD>(clDonnees.nGetTaille()));
    clBuffer.nFinBlocTaille(nBloc);
    HGLOBAL hBloc = nullptr;
    if (!bCopieDansGlobal(hBloc, clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle())) return false;
    clSource.CacheGlobalData(g_cfSelecteurChamp, hBloc);
    return true;
}

bool bGlisseDepuisCurseur(COleDataSource& clSource)
{
    POINT pt;
    ::GetCursorPos(&pt);
    // An empty rectangle contains no point, so the mouse is outside it from the start: at (100,
    // 50) it is (102, 52, 102, 52).
    const RECT rcDebut{pt.x + 2, pt.y + 2, pt.x + 2, pt.y + 2};
    COleDropLBtnUP clDepot;
    clDepot.m_bDemarreImmediat = true;
    return clSource.DoDragDrop(DROPEFFECT_COPY, &rcDebut, &clDepot) != DROPEFFECT_NONE;
}
