#pragma once

#include "base/containers/reference_counting.h"
#include "platform/mfc/cstring.h"

class CDocTemplate;
class CDocument;

// Whoever edits a query tells where it came from that it changed, or that the editor closes.
class IContexteEditionRequete : public IInterfaceAddRefRelease
{
public:
    virtual void Notifie(bool bFin) = 0;
};

// For a query that belongs to a control of a document. The document may be closed and opened again meanwhile.
class CContexteEditionRequeteIntegre : public CImplAddRefRelease<IContexteEditionRequete>
{
public:
    static constexpr UINT COMMANDE = 34255; // the command of the notice to the document: ON_NOTIFY(FIN, COMMANDE, ...)
    enum eCODE : int
    {
        MODIFIEE = 1,
        FIN = 2,
    };

    explicit CContexteEditionRequeteIntegre(CDocument& clDoc);
    void Notifie(bool bFin) override;

private:
    CDocument* pChercheDocument() const;

    const CDocument* m_pclDoc;
    const CString m_sChemin;
    const CDocTemplate* m_pclModele;
};
