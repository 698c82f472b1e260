#pragma once
// A control follows the item that it is bound to: its type and size, or the description that all controls of that item
// share.

#include "autres/commun_editeur/undo/command_objects.h"
#include "binding/model/item_defaults.h"
#include "binding/model/shared_information.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/saved_values.h"

#include <vector>

// The item has another type, or another size. A control that the user has changed away from it stays as it is.
class CFoncReacChamp final : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    CFoncReacChamp(CEBase& clElement, const stDescriptionRubrique& stAncienne, const stDescriptionRubrique& stNouvelle,
                   bool bForce);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bAnnule(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ReacChamp"; }

private:
    bool bAdapteType();
    bool bAdapteTaille(bool bTypeAdapte);

    CEBase& m_clElement;
    const stDescriptionRubrique m_stAncienne, m_stNouvelle;
    const bool m_bForce;
    CValeursSauvees m_clValeurs; // of what the command changes, as it was before the last exchange
    bool m_bChange = false;
};

// The shared description has changed. The control follows where it was as described before: the rest is the user's own.
class CFoncReacRADChamp final : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    CFoncReacRADChamp(CEBase& clElement, const CDescriptionPartagee& clAvant, const CDescriptionPartagee& clApres)
        : m_clElement(clElement), m_clAvant(clAvant), m_clApres(clApres)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bAnnule(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ReacRADChamp"; }

private:
    void Prend(CEBase& clAvant, CEBase& clApres, int nSource);

    CEBase& m_clElement;
    CDescriptionPartagee m_clAvant, m_clApres; // only for the first execution
    CValeursSauvees m_clValeurs;               // as they were before the last exchange
    CGeometrieSauvee m_clGeometrie;
    std::vector<std::pair<CEBase*, int>> m_tabProprietes;
};

// The control no longer follows the shared description.
class CFoncSuppReacRAD final : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    explicit CFoncSuppReacRAD(CEBase& clElement);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"SupprimeReacRADChamp"; }

private:
    CEBase& m_clElement;
    const DWORD m_dwDrapeaux;
    CValeursSauvees m_clPartage;
};

bool bSuitInfosPartagees(const CEBase& clElement);

// Bits of an element's flags: while one is set, it follows the shared description of its item.
constexpr DWORD DRAPEAUX_INFOSPARTAGEES = 0x32;
