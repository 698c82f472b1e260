#pragma once

#include "autres/commun_editeur/automation/pilot_record_interface.h"

struct AFX_MSGMAP;

class CPiloteRecordEditeurBase : public CImplInterfaceAddRefRelease<IPiloteRecordEditeur>
{
public:
    int nGetVersion() override { return 1; }
    const char16_t* pszGetModule() override { return u"KXFEN"; }
    bool bEstCommandeRoutee(UINT) override { return false; }
};

class CPiloteRecordEditeurFenPage : public CPiloteRecordEditeurBase
{
};

// Records documents whose message map sends some commands through one router.
class CPiloteRecordEditeurFen : public CPiloteRecordEditeurFenPage
{
public:
    // The router as AfxMarque<&CDoc::OnCommande>() names it.
    CPiloteRecordEditeurFen(const AFX_MSGMAP& stCarte, const void* pMarqueRouteur)
        : m_stCarte(stCarte), m_pMarqueRouteur(pMarqueRouteur)
    {
    }
    bool bEstCommandeRoutee(UINT nCommande) override;

private:
    const AFX_MSGMAP& m_stCarte;
    const void* m_pMarqueRouteur;
};
