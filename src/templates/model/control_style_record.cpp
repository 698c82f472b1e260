#include "templates/model/control_style_record.h"

#include "base/buffers/buffer_variants.h"
#include "base/containers/crc32.h"
#include "elements/base/control_element.h"

namespace {
constexpr DWORD VERSION = 4, NB_RESERVES = 4;

void EcritBloc(CKXBuffer& clBuffer, const std::vector<BYTE>& tabBloc)
{
    clBuffer.EcritEntier(static_cast<DWORD>(tabBloc.size())).Ecrit(tabBloc.data(), static_cast<DWORD>(tabBloc.size()));
}

void LitBloc(CKXBuffer& clBuffer, std::vector<BYTE>& tabBloc)
{
    const DWORD nTaille = clBuffer.LitEntier<DWORD>();
    clBuffer.VerifieLecture(nTaille);
    tabBloc.resize(nTaille);
    if (nTaille > 0) clBuffer.nLit(tabBloc.data(), nTaille);
}
} // namespace

void CGabaritChamp::PrendChamp(const CEChamp& clChamp, const CXYString& sRepertoire)
{
    OnStack<CKXBuffer> clBuffer;
    clChamp.bEcritDonneesChamp(clBuffer, sRepertoire);
    tabElement.assign(clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle());
    nType = clChamp.nGetTypeElement();
    nTypeRAD = clChamp.nCodeTypeCorrespondant(true);
    taille = clChamp.GetTaille();
}

bool CGabaritChamp::bDonneAChamp(CEChamp& clChamp, const CXYString& sRepertoire, DWORD dwLecture) const
{
    OnStack<CKXBufferOwnerMemory> clBuffer(tabElement.data(), static_cast<DWORD>(tabElement.size()));
    try {
        return clChamp.bRestaureDonneesChamp(clBuffer, sRepertoire, sRepertoire, dwLecture);
    } catch (const CErreurLectureBuffer&) {
        return false;
    }
}

void CGabaritChamp::CalculeCRC()
{
    dwCRC = 0;
    OnStack<CKXBuffer> clBuffer;
    Ecrit(clBuffer);
    dwCRC = nCalculeCRC32(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
}

void CGabaritChamp::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION).EcritEntier(nType).EcritEntier(nTypeRAD).pEcritPaireEntiers(taille.cx, taille.cy);
    clBuffer.EcritEntier(dwIdentifiant);
    EcritBloc(clBuffer, tabElement);
    EcritBloc(clBuffer, tabObjet);
    clBuffer.EcritXYString(sNom).EcritEntier(int{bPrefere}).EcritEntier(dwCRC).EcritEntier(dwOptions);
    for (DWORD n = 0; n < NB_RESERVES; ++n) clBuffer.EcritEntier(0);
}

void CGabaritChamp::Lit(CKXBuffer& clBuffer)
{
    constexpr int ANCIEN_COMBOTABLE = 50, COMBOTABLE = 70;
    const DWORD dwVersion = clBuffer.LitEntier<DWORD>();
    clBuffer.LitEntier(nType).LitEntier(nTypeRAD).pLitPaireEntiers(taille.cx, taille.cy).LitEntier(dwIdentifiant);
    if (nType == ANCIEN_COMBOTABLE) nType = COMBOTABLE;
    if (nTypeRAD == 0) nTypeRAD = CEBaseCommun::nCodeTypePourType(nType);
    LitBloc(clBuffer, tabElement);
    if (dwVersion >= 1) LitBloc(clBuffer, tabObjet);
    if (dwVersion < 2) return;
    if (!clBuffer.bLitXYString(sNom)) throw CErreurLectureBuffer();
    bPrefere = clBuffer.LitEntier() != 0;
    if (dwVersion < 3) return;
    clBuffer.LitEntier(dwCRC);
    if (dwVersion >= 4) clBuffer.LitEntier(dwOptions);
    for (DWORD n = 0; n < NB_RESERVES; ++n) clBuffer.LitEntier();
}
