#include "module/automation/pilot_recording.h"

#include "platform/mfc/cmdtarget.h"

#include <algorithm>

bool CPiloteRecordEditeurFen::bEstCommandeRoutee(UINT nCommande)
{
    return std::any_of(m_stCarte.tabEntrees.begin(), m_stCarte.tabEntrees.end(), [&](const AFX_MSGMAP_ENTRY& st) {
        return st.nMessage == WM_COMMAND && st.nCode == CN_COMMAND && nCommande >= st.nID && nCommande <= st.nLastID &&
               st.bAppelle(m_pMarqueRouteur);
    });
}
