#pragma once
// While one lives, a document is read again from its file: it proposes nothing to its user, who opened it before.

class CRechargementDocument
{
public:
    CRechargementDocument() { ++s_nEnCours; }
    ~CRechargementDocument() { --s_nEnCours; }
    CRechargementDocument(const CRechargementDocument&) = delete;
    CRechargementDocument& operator=(const CRechargementDocument&) = delete;

    static bool bEnCours() { return s_nEnCours > 0; }

private:
    static inline int s_nEnCours = 0;
};
