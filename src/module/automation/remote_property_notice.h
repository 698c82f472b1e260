#pragma once
// Collects, while a remote command runs, which properties of which elements its client must learn again.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <map>
#include <span>
#include <string>
#include <utility>
#include <vector>

class ICloudNotifModificationPropriete
{
public:
    // The first one from the position on, which then stands behind it; false past the last.
    virtual bool bSuivant(int& nPosition, CXYString& sElement, int& nType, std::vector<int>& tabProprietes) const = 0;
    virtual void Ajoute(const CXYString& sElement, int nType, std::span<const int> tabProprietes) = 0;
    virtual ULONGLONG nGetVersion() const = 0;
    virtual void FixeVersion(ULONGLONG ullVersion) = 0; // of the request

protected:
    virtual ~ICloudNotifModificationPropriete() = default;
};

// Elements and their properties stay in the order in which they first came.
class CCloudNotifModificationPropriete : public ICloudNotifModificationPropriete
{
public:
    bool bSuivant(int& nPosition, CXYString& sElement, int& nType, std::vector<int>& tabProprietes) const override;
    void Ajoute(const CXYString& sElement, int nType, std::span<const int> tabProprietes) override;
    ULONGLONG nGetVersion() const override { return m_ullVersion; }
    void FixeVersion(ULONGLONG ullVersion) override { m_ullVersion = ullVersion; }

private:
    using CIDElement = std::pair<std::u16string, int>; // the element's whole name, and the kind of its document
    struct stENTREE
    {
        CIDElement clElement;
        std::vector<int> tabProprietes;
    };
    std::vector<stENTREE> m_tabEntrees;
    std::map<CIDElement, std::size_t> m_tabPlaces;
    ULONGLONG m_ullVersion = 0;
};
