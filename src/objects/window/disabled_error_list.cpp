#include "objects/window/disabled_error_list.h"

#include "base/buffers/checked_fields.h"

void CListeErreurDesactiveFenPageCommun::Ecrit(CKXBuffer& clBuffer) const
{
    const DWORD nListe = clBuffer.nDebutBlocTaille();
    clBuffer.pEcritPaireEntiers(0, 0).EcritEntier(nGetNb());
    for (const std::vector<BYTE>& tabEntree : m_tabEntrees) {
        const DWORD nEntree = clBuffer.nDebutBlocTaille();
        clBuffer.Ecrit(tabEntree.data(), static_cast<DWORD>(tabEntree.size()));
        clBuffer.nFinBlocTaille(nEntree);
    }
    clBuffer.nFinBlocTaille(nListe);
}

void CListeErreurDesactiveFenPageCommun::Lit(CKXBuffer& clBuffer)
{
    const DWORD nFin = nLitBlocEntier(clBuffer);
    int nReserve, nVersion;
    clBuffer.pLitPaireEntiers(nReserve, nVersion);

    std::vector<std::vector<BYTE>> tabEntrees;
    for (DWORD n = nVersion == 0 ? clBuffer.LitEntier<DWORD>() : 0; n > 0; --n) {
        const DWORD nFinEntree = nLitBlocEntier(clBuffer);
        if (nFinEntree > nFin) throw CErreurLectureBuffer(); // it goes on past its list
        const BYTE* pDebut = clBuffer.pGetDonnees() + clBuffer.nGetPosition();
        tabEntrees.emplace_back(pDebut, clBuffer.pGetDonnees() + nFinEntree);
        clBuffer.SePositionne(nFinEntree);
    }
    clBuffer.SePositionne(nFin);
    m_tabEntrees = std::move(tabEntrees);
}
