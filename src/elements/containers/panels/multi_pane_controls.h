#pragma once
// Controls that are shown on several panes of their tab. Such a control is a child of one of them, and a property of
// its lists them all: "2,1,3" for a control of the second pane that the first and the third show, too.

#include "base/values/variant_value.h"

#include <memory>
#include <vector>

class CEBase;

// A set of panes of one control.
class CDecodeurPropVolet
{
public:
    void Decode(const CEBase& clChamp); // takes the panes that show the control
    CAny clEncode(const CEBase& clChamp) const;
    void EcritPropriete(CEBase& clChamp) const;

    // A pane that the set has already, or that belongs to another control, isn't added.
    void AjouteIndice(int nIndice);
    void AjouteVoletDe(CEBase* pclVolet);
    bool SupprimeIndice(int nIndice);
    bool bRenumerote(); // after the panes have moved; answers whether a number changed
    void Trie();

    CEBase* pGetVolet(int i) const { return i >= 0 && i < nGetNb() ? m_tabVolets[i].pclVolet : nullptr; }
    int nGetNb() const { return static_cast<int>(m_tabVolets.size()); }
    bool bEgal(const CDecodeurPropVolet& clAutre) const;
    bool bContientVoletDe(const CEBase& clChamp) const;

    // nVolet -1: on any other than its own.
    static bool bAssocieAPlusieursVolets(const CEBase& clChamp, CAny* pclValeur, int nVolet);
    static bool bAfficheDansVolet(const CEBase& clChamp, const CEBase& clVolet);

private:
    struct stVoletIndice
    {
        CEBase* pclVolet;
        int nIndice;
        bool operator==(const stVoletIndice&) const = default;
    };
    void AjouteVolet(CEBase* pclVolet, int nIndice);

    std::vector<stVoletIndice> m_tabVolets;
    CEBase* m_pclConteneur = nullptr;
};
