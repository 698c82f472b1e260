#pragma once
// What a project is built for: a target, its devices, and the elements that belong to it.

#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/project/device_catalogue.h"

#include <algorithm>
#include <optional>
#include <set>
#include <string>

struct stCIBLEHOTE;

class CConfigurationHote : public IConfigurationProjet
{
public:
    // A line of the project's table: name, target, devices, elements and options, the last three parted by commas.
    // Without devices, the first of the target; without elements, all. Options: "sans-material", "barre-opaque".
    static std::optional<CConfigurationHote> pLit(const CLigneTableau& tabChamps);
    static CConfigurationHote clDefaut(bool bMobile);
    CLigneTableau GetLigne() const;

    const std::u16string& sGetNom() const { return m_sNom; }
    bool bEditable(bool bMobile); // by an edition
    bool bMemePlateforme(const CConfigurationHote& cl) const;
    // Only where elements are chosen one by one. False when nothing changes.
    bool bAjouteElement(const std::u16string& sNom);
    void RenommeElement(const std::u16string& sAncien, const std::u16string& sNouveau); // empty: it goes
    // Another program changed the configuration's line: takes it, with the elements that came and went here since.
    void Suit(const CLigneTableau& tabAvant, const CLigneTableau& tabLue);

    int nGetGenre() override { return 19; }
    int nGetType() override;
    bool bContientElement(const STInfoExplorateur& stElement) override;
    void NouvelElement(const CXYString& sNom, int, bool bInclus) override
    {
        if (bInclus) bAjouteElement(sNom.sGetChaine());
    }
    DWORD nGetOptions() override;
    bool bAccepteGenre(int nGenre) override;
    int nGetMode() override { return nGetOptions() && !bOption(SANS_MATERIAL) ? 1 : 0; }
    DWORD nGetMasque() override;
    int nGetCodeGeneration() override;
    bool bMaterialDesign() override { return nGetMode() == 1; }
    bool bBarreSystemeOpaque() override { return bOption(BARRE_OPAQUE); }
    int nGetVersion() override { return 19; }
    CTReference<IPlateforme> pGetPlateforme() override { return pGetPlateforme(0); }
    int nGetNbPlateformes() override { return static_cast<int>(m_tabPlateformes.size()); }
    CTReference<IPlateforme> pGetPlateforme(int nIndice) override;

private:
    CConfigurationHote(std::u16string sNom, const stCIBLEHOTE& stCible) : m_sNom(std::move(sNom)), m_pstCible(&stCible)
    {
    }
    void AjouteDefaut();
    static constexpr const char16_t *SANS_MATERIAL = u"sans-material", *BARRE_OPAQUE = u"barre-opaque";
    bool bOption(const char16_t* psz) const { return std::ranges::count(m_tabOptions, std::u16string_view(psz)) > 0; }

    std::u16string m_sNom;
    const stCIBLEHOTE* m_pstCible;
    std::vector<CTReference<IPlateforme>> m_tabPlateformes;
    std::vector<std::u16string> m_tabElements; // empty: all
    std::vector<std::u16string> m_tabOptions;
};

// Whether the target with that generation code is a phone, a tablet or a watch.
bool bGenerationMobile(int nCode);
// Names are the same whatever their case and accents.
std::u16string sCleNom(const std::u16string& sNom);
