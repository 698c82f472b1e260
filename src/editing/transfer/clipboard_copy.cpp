#include "editing/transfer/clipboard_copy.h"

#include "editing/transfer/data_sources.h"
#include "editing/transfer/drag_outlines.h"
#include "platform/mfc/core.h"
#include "platform/mfc/ole.h"

#include <cstring>

bool bMetDansPressePapier(COleDataSource* pclSource)
{
    try {
        pclSource->SetClipboard();
    } catch (const CResourceException&) {
        return false;
    }
    COleDataSource::FlushClipboard();
    return true;
}

bool bCopieTexte(const CXYString& sTexte)
{
    HGLOBAL hBloc = nullptr;
    if (!bCopieDansGlobal(hBloc, sTexte.sGetChaine(), (sTexte.nGetLongueur() + 1) * sizeof(char16_t))) return false;
    CSourcePtr<COleDataSource> pclSource(new COleDataSource);
    pclSource->CacheGlobalData(CF_UNICODETEXT, hBloc);
    return bMetDansPressePapier(pclSource.release());
}

CXYString sLitTextePressePapier()
{
    COleDataObject clDonnees;
    if (!clDonnees.AttachClipboard()) return {};
    const std::vector<BYTE> tab = tabLitDonnees(clDonnees, CF_UNICODETEXT);
    std::u16string sTexte(tab.size() / sizeof(char16_t), 0);
    if (!sTexte.empty()) std::memcpy(sTexte.data(), tab.data(), sTexte.size() * sizeof(char16_t));
    return sTexte.c_str(); // up to its end, if it has one
}
