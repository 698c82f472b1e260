#pragma once

// Of SERVICE_RUBAN: which catalogues of ready-made controls the project's windows can take something from.
class IChampsPretsHote
{
public:
    virtual bool bAvecChampsPrets(bool bMobile) = 0;

protected:
    virtual ~IChampsPretsHote() = default;
};
