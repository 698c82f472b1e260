#include "binding/model/analysis_clipboard.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/simple_heap_text.h"
#include "platform/windows/kernel.h"

bool COleAnalyse::bLit(WORD wNiveau, CKXBuffer& clBuffer)
{
    constexpr WORD NIVEAU_CINQTEXTES = 4;
    nGenre = clBuffer.Lit16();
    for (CXYString* psTexte : {&sAnalyse, &sFichier, &sRubrique, &sSource, &sReserve}) {
        if (psTexte == &sReserve && wNiveau < NIVEAU_CINQTEXTES) break;
        CTString sLu;
        if (!clBuffer.LitChaine(sLu)) return false;
        *psTexte = sLu;
    }
    return true;
}

bool COleAnalyseRead::bGetData(HGLOBAL hBloc)
{
    constexpr WORD NIVEAU_MIN = 3;
    clear();
    const void* pBloc = GlobalLock(hBloc);
    if (!pBloc) return false;
    OnStack<CKXBuffer> clBuffer;
    clBuffer.Remplace(pBloc, static_cast<DWORD>(GlobalSize(hBloc)));
    GlobalUnlock(hBloc);
    clBuffer.FixeFormatTexte(FORMATTEXTE_8BITS);
    try {
        const WORD wNiveau = clBuffer.Lit16();
        if (wNiveau < NIVEAU_MIN) return false;
        for (int nReste = clBuffer.LitEntier(); nReste > 0; --nReste) {
            COleAnalyse clElement;
            if (!clElement.bLit(wNiveau, clBuffer)) return false;
            push_back(std::move(clElement));
        }
        return true;
    } catch (const CErreurLectureBuffer&) {
        return false;
    }
}
