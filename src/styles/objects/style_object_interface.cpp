/*
 * Binds one element to its style object, so that a host can read and write looks by identifier. A
 * write that changes a value also records the former one among the element's overrides, which
 * later questions consult. Questions about the standard style compare the identifier kept with
 * those overrides to a fixed list, and its pictures are found by giving the style to a trial
 * control.
 */
#include "styles/objects/style_object_interface.h"

#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/looks/style_values.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"
#include "templates/model/default_look.h"
#include "templates/model/template_manager.h"

#include <optional>

namespace {
// The order counts: bEstStyleStandardPourCode leaves out the last entry.
constexpr std::uint64_t STYLES_MOBILES[] = {0x4AA8D3E9394C86E9, 0x4F4529882B5756A1, 0x4F44C7D02B969C9E,
                                            0x4CB6C4604364EA5F};

// Holds its own copy of the bytes, so writing to the block does not reach the element.
class CBlocDetache final : public CImplAddRefRelease<IBlocStyle>
{
public:
    explicit CBlocDetache(const CSimpleBuffer& clDonnees) : m_clDonnees(clDonnees) {}
    void Lit(CSimpleBuffer& clSortie) const override { clSortie = m_clDonnees; }
    void Ecrit(const CSimpleBuffer& clDonnees) override { m_clDonnees = clDonnees; }

private:
    CSimpleBuffer m_clDonnees;
};

class CEStyleObjInterf final : public IEStyleObj
{
public:
    // The element is held by plain reference and the style object by a counted one, so only the
    // latter is kept alive from here.
    CEStyleObjInterf(CEBase& clElement, CEStyleObjBase& clStyle) : m_clElement(clElement), m_clStyle(&clStyle) {}

    int nGetRevisionInterface() const override { return 7; }
    int nGetTypeChamp() const override { return m_clElement.nGetTypeElement(); }
    bool bLitPropriete(DWORD dw, CAny& clValeur) const override
    {
        return m_clStyle->bLitPropriete(dw, clValeur, m_clElement);
    }

    bool bEcritPropriete(DWORD dw, const CAny& clValeur) override
    {
        // The old value has to be read before the write replaces it. A property that cannot be
        // read is not written either.
        CAny clAvant;
        if (!bLitPropriete(dw, clAvant) || !m_clStyle->bEcritPropriete(dw, clValeur, m_clElement)) return false;
        // Writing the value that is already there succeeds without leaving an override.
        if (!clAvant.bEgal(clValeur)) pAjouteStyleSurchargeElem(m_clElement, dw, clAvant);
        return true;
    }

    bool bGetValeurSurchargee(DWORD dw, CAny* pclValeur) const override
    {
        // The search key has no access bits, so identifiers that differ only in their way of
        // access find the same override.
        const auto* pclSurcharge = m_clElement.clGetSurchargesStyle().pChercheSurchargeStyle(dwSansAcces(dw));
        if (pclSurcharge && pclValeur) *pclValeur = pclSurcharge->clGetValeur();
        return pclSurcharge != nullptr;
    }

    bool bMemeStyleQueFenetre() const override
    {
        const CGabaritFile* pclFeuille = pGetGabaritFenetre(m_clElement);
        // A window without a sheet counts as identifier 0 and so matches an element whose own
        // style identifier is 0. An element without a window never matches.
        return m_clElement.pGetFenetre() && (pclFeuille ? pclFeuille->qwGetIdentifiant() : 0) == stGetGabarit().qwStyle;
    }

    bool bUtiliseStyleMobileStandard() const override
    {
        return m_clElement.bPlateformeMobile() && std::ranges::count(STYLES_MOBILES, stGetGabarit().qwStyle);
    }

    bool bEstStyleStandardPourCode(int nCode) const override
    {
        constexpr int CODE_STANDARD = 15;
        return nCode == CODE_STANDARD && bUtiliseStyleMobileStandard() &&
               stGetGabarit().qwStyle != *std::rbegin(STYLES_MOBILES);
    }

    bool bEstImageDuStyleStandard(const char16_t* pszFichier, int nPropriete) override
    {
        if (!pszFichier || !*pszFichier) return false;
        // The list is built once and kept even when it is empty, so the trial control is not made
        // again for each question.
        if (!m_tabImages) m_tabImages = tabListeImagesStyleStandard();
        return std::ranges::any_of(*m_tabImages, [&](const stDEPMULTI& st) {
            // Only the file names are compared, without regard to case or accents; entries with an
            // empty value never match.
            return (nPropriete == -1 || st.nIdPropriete == nPropriete) && !st.sValeur.bEstVide() &&
                   nCompareChaine(pGetNomFichier(st.sValeur), pGetNomFichier(pszFichier),
                                  COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
        });
    }

    CTReference<IBlocStyle> pCreeParametresCadrePersonnalise(DWORD dw) const override
    {
        CAny clValeur;
        if (nAttributStyle(dw) != ATTRIBUT_CADREPERSO || !bLitPropriete(dw, clValeur)) return nullptr;
        const CSimpleBuffer clDonnees = clOctetsValeur(clValeur);
        return clDonnees.bEstVide() ? nullptr : clCreeCompte<CBlocDetache>(clDonnees);
    }

    CTReference<IBlocStyle> pGetPaletteCouleurs() const override
    {
        IApparence* pclLooks = m_clElement.bEstChamp() ? m_clElement.pGetObjetChamp() : nullptr;
        return CTReference<IBlocStyle>::Adopte(pclLooks ? pclLooks->pGetBloc(PARTIE_DIVERS, ATTRIBUT_COULEURSSERIES)
                                                        : nullptr);
    }

private:
    const CListeSurchargeStyle::stGABARIT& stGetGabarit() const
    {
        return m_clElement.clGetSurchargesStyle().GetGabarit();
    }

    // The files that a new control needs once it has that style.
    CListeDepMulti tabListeImagesStyleStandard() const
    {
        CListeDepMulti tabImages;
        if (!bUtiliseStyleMobileStandard()) return tabImages;
        const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(stGetGabarit().qwStyle);
        const CGabaritChamp* pclStyle = clFeuille ? clFeuille->pGetGabaritParIdentifiant(stGetGabarit().dwA) : nullptr;
        if (!pclStyle) return tabImages;
        // The style is applied to a temporary control of the same type, which lists its files and
        // is then deleted. The real element is left as it is.
        const std::unique_ptr<CEBase> pclEssai(CreeEChampSelonType(nGetTypeChamp(), nullptr, nullptr, false));
        if (pclEssai && pclStyle->bDonneAChamp(*pclEssai->pCastCEChamp(), {}, CEChamp::LECTURE_TOUT))
            pclEssai->nListeProprietesFichiers(0, tabImages);
        return tabImages;
    }

    CEBase& m_clElement;
    const CTReference<CEStyleObjBase> m_clStyle;
    std::optional<CListeDepMulti> m_tabImages; // listed at the first question
};
} // namespace

CTReference<IEStyleObj> pCreeStyleObjInterf(CEBase* pclElement)
{
    // A null element gives no style object, so the pointer is dereferenced below only when it is
    // not null.
    const CTReference<CEStyleObjBase> clStyle = CreeStyleObjPourElement(pclElement);
    return CTReference<IEStyleObj>(clStyle ? new CEStyleObjInterf(*pclElement, *clStyle) : nullptr);
}
