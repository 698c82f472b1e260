#include "editing/transfer/clipboard_copy.h"

#include "platform/mfc/core.h"
#include "platform/mfc/ole.h"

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
