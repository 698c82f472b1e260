#include "objects/window/dependency_folder.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "elements/looks/control_pictures.h"
#include "module/services/resource_strings.h"
#include "objects/project/dependency_lists.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/external_files.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <array>
#include <map>
#include <string>
#include <vector>

namespace {
constexpr std::u16string_view MARQUE_GABARITS = u"<REPGABARIT>";

// Empty without any.
CXYString sGetRepertoireGabarits()
{
    CXYString sRepertoire;
    pGetGabaritManager()->bGetRepertoireGabarits(sRepertoire);
    return sRepertoire;
}

CXYString sDessous(const char16_t* pszRepertoire, const char16_t* pszReste)
{
    return sChaineFormatee(*pszReste == u'\\' ? u"%s%s" : u"%s\\%s", pszRepertoire, pszReste);
}

// The other resolutions of an image are found by its name.
bool bCopieVariantes(const CXYString& sAncien, const CXYString& sNouveau, bool bRemplace = false)
{
    std::vector<CXYString> tabVariantes{sAncien};
    CXYString sRadical, sCible;
    if (!nAnalyseSuffixeDpi(sAncien, &sRadical) || !nAnalyseSuffixeDpi(sNouveau, &sCible)) return true;
    AjouteVariantesDpiTableau(DPI_VARIANTES | DPI_EXISTANTES, tabVariantes);
    return std::all_of(tabVariantes.begin() + 1, tabVariantes.end(), [&](const CXYString& s) {
        const CXYString sCopie =
            sChaineFormatee(u"%s%s", sCible.sGetChaine(), s.Milieu(sRadical.nGetLongueur()).sGetChaine());
        return (!bRemplace && bCheminExiste(sCopie)) || bCopieFichier(sCopie, s, nullptr);
    });
}

// Where the copy goes: beside other files of its name, unless one of them is the same.
CXYString sPlaceCopie(const CXYString& sChemin, const CXYString& sRepertoire)
{
    CXYString sRadical;
    nAnalyseSuffixeDpi(sChemin, &sRadical); // a number stands before what tells the resolution
    const CXYString sDebut = sDessous(sRepertoire, pGetNomFichier(sRadical)),
                    sFin = sChemin.Milieu(sRadical.nGetLongueur());
    CXYString sCopie = sDessous(sRepertoire, pGetNomFichier(sChemin));
    for (int n = 1; bCheminExiste(sCopie) && !bMemeContenu(sCopie, sChemin); ++n)
        sCopie = sChaineFormatee(u"%s%d%s", sDebut.sGetChaine(), n, sFin.sGetChaine());
    return sCopie;
}

// Files go into the folder, in two rounds: which of them find another file in their place, and then the copies.
class CCopieDansRepertoire : public IModifyRep
{
public:
    CCopieDansRepertoire(const CXYString& sRepertoire, const CXYString& sOrigine)
        : m_sRepertoire(sRepertoire), m_sOrigine(sOrigine)
    {
        m_sRepertoire.SupprimeFinCar(u'\\');
    }

    void ModifieChemin(CXYString& sChemin) override
    {
        if (bCheminDansRepertoire(m_sRepertoire, sChemin) || !bFichierExiste(sChemin)) return;
        if (!m_sOrigine.bEstVide() && !bCheminDansRepertoire(m_sOrigine, sChemin)) return;
        if (!m_bCopie) return Compare(sChemin);
        const CXYString sAncien = sChemin, sPlace = sDessous(m_sRepertoire, pGetNomFichier(sChemin));
        const bool bGene = std::ranges::count(m_tabGenes, sChemin) != 0;
        if (bGene && m_nChoix == FICHIERS_EXISTANTS) {
            sChemin = sPlace;
        } else if (bGene && m_nChoix == FICHIERS_REMPLACES && bPrendPlace(sPlace, sAncien)) {
            m_bTous &= bCopieFichier(sPlace, sAncien, nullptr) && bCopieVariantes(sAncien, sPlace, true);
            sChemin = sPlace;
        } else {
            m_bTous &= bCopieDansRepertoire(sChemin, m_sRepertoire) && bCopieVariantes(sAncien, sChemin);
        }
    }

    void Commence()
    {
        if (!m_tabGenes.empty()) m_nChoix = NotifieDependances(m_tabGenes, m_sRepertoire);
        m_bCopie = true;
    }

    bool m_bTous = true;

private:
    void Compare(const CXYString& sChemin)
    {
        const CXYString sPlace = sPlaceCopie(sChemin, m_sRepertoire);
        if (!bCheminExiste(sPlace) && sPlace != sDessous(m_sRepertoire, pGetNomFichier(sChemin)) &&
            !std::ranges::count(m_tabGenes, sChemin))
            m_tabGenes.push_back(sChemin);
    }

    // Only one of several files of a name replaces what is there; the others lie beside it.
    bool bPrendPlace(const CXYString& sPlace, const CXYString& sFichier)
    {
        return m_tabRemplaces.try_emplace(sPlace.sGetChaine(), sFichier).first->second == sFichier;
    }

    CXYString m_sRepertoire;
    const CXYString& m_sOrigine;
    std::vector<CXYString> m_tabGenes;
    std::map<std::u16string, CXYString> m_tabRemplaces; // by place: what came there
    int m_nChoix = FICHIERS_LESDEUX;
    bool m_bCopie = false;
};
} // namespace

int NotifieDependances(const std::vector<CXYString>& tabFichiers, const CXYString& sRepertoire, UINT nIdMessage)
{
    auto* pclHote = nAppelleApplicationHote<IFichiersExternesHote>(SERVICE_FICHIERSEXTERNES);
    if (!pclHote) return FICHIERS_LESDEUX;
    CXYString sTitre = sTexteRessource(nIdMessage);
    return pclHote->eDemande(sTitre, sRepertoire, tabFichiers);
}

bool bMemeContenu(const char16_t* pszA, const char16_t* pszB)
{
    CDiskFile clA, clB;
    const auto bOuvre = [](CDiskFile& cl, const char16_t* psz) {
        return cl.nOuvre(psz, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0);
    };
    if (!bOuvre(clA, pszA) || !bOuvre(clB, pszB) || clA.nGetTaille() != clB.nGetTaille()) return false;
    std::array<BYTE, 4096> tabA{}, tabB{};
    for (LONGLONG llReste = clA.nGetTaille(); llReste > 0; llReste -= tabA.size()) {
        const auto dwNb = static_cast<DWORD>(std::min<LONGLONG>(llReste, tabA.size()));
        if (!clA.nLit(tabA.data(), dwNb) || !clB.nLit(tabB.data(), dwNb) || tabA != tabB) return false;
    }
    return true;
}

bool bCopieDansRepertoire(CXYString& sChemin, CXYString sRepertoire)
{
    if (!bFichierExiste(sChemin)) return false;
    sRepertoire.SupprimeFinCar(u'\\');
    const CXYString sCopie = sPlaceCopie(sChemin, sRepertoire);
    if (!bCheminExiste(sCopie) && !bCopieFichier(sCopie, sChemin, nullptr)) return false;
    sChemin = sCopie;
    return true;
}

void AjouteSousChemin(CXYString& sChemin, const CXYString& sAncien, const CXYString& sNouveau)
{
    if (sChemin.bEstVide()) return;
    char16_t szRelatif[nTAILLE_CHEMIN], szAbsolu[nTAILLE_CHEMIN];
    const bool bRelatif = !sAncien.bEstVide() && bCheminRelatif(szRelatif, sChemin, sAncien, true);
    const char16_t* pszRelatif = bRelatif ? szRelatif : sChemin.sGetChaine();
    if (sNouveau == u"." || wcsncmp(sNouveau, u".\\", 2) == 0)
        sChemin = CXYString(pszRelatif);
    else if (bCheminAbsolu(szAbsolu, pszRelatif, sNouveau))
        sChemin = szAbsolu;
}

bool bGardeFichier(CXYString& sChemin, const CXYString& sAncien, const CXYString& sNouveau)
{
    if (sChemin.bEstVide() || !bCheminRelatif(sChemin)) return false;
    CCheminLong clFichier(sAncien);
    clFichier.AjouteChemin(sChemin);
    clFichier.FixeCheminComplet(clFichier);
    CString clRelatif(clFichier.pszGetTexte());
    if (!bFichierExiste(clFichier) || !bRendCheminRelatif(clRelatif, sNouveau)) return false;
    sChemin = clRelatif.GetString();
    return true;
}

void CModifRep_ChangeRepertoireDependanceGabarit::ModifieChemin(CXYString& sChemin)
{
    const CXYString sDebut = sChemin.Gauche(static_cast<int>(MARQUE_GABARITS.size()));
    if (nCompareChaine(sDebut, MARQUE_GABARITS.data(), COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) != 0)
        return CModifRep_ChangeRepertoireDependance::ModifieChemin(sChemin);
    if (m_sRepertoireGabarits.bEstVide()) m_sRepertoireGabarits = sGetRepertoireGabarits();
    if (m_sRepertoireGabarits.bEstVide()) m_sRepertoireGabarits = m_sNouveau;
    m_sRepertoireGabarits.SupprimeFinCar(u'\\');
    sChemin = sDessous(m_sRepertoireGabarits, sChemin.sGetChaine() + sDebut.nGetLongueur());
}

CModifRep_PourSerialisationTexte::CModifRep_PourSerialisationTexte(const CXYString& sRepertoire)
    : m_sRepertoire(sRepertoire), m_sGabarits(sGetRepertoireGabarits())
{
    if (IProjetHote* pclProjet = pGetProjetCourant()) m_sProjet = pclProjet->sGetRepertoire();
}

void CModifRep_PourSerialisationTexte::ModifieChemin(CXYString& sChemin)
{
    if (!m_sGabarits.bEstVide() && bCheminDansRepertoire(m_sGabarits, sChemin))
        sChemin = sDessous(MARQUE_GABARITS.data(), sChemin.Milieu(m_sGabarits.nGetLongueur()));
    else if (m_sProjet.bEstVide() || bCheminDansRepertoire(m_sProjet, sChemin))
        AjouteSousChemin(sChemin, m_sRepertoire, u".");
}

void ChangeDependancesElement(CEBaseCommun& clElement, IModifyRep& clModif)
{
    CListeDepMulti tabFichiers;
    clElement.nListeProprietesFichiers(0, tabFichiers);
    for (stDEPMULTI& stFichier : tabFichiers) {
        if (stFichier.sValeur.bEstVide()) continue;
        const CXYString sAvant = stFichier.sValeur;
        clModif.ModifieChemin(stFichier.sValeur);
        if (stFichier.sValeur != sAvant) clElement.bEcritValeurPropAgencement(stFichier);
    }
}

void ChangeRepertoireDependancesElement(CEBaseCommun& clElement, const CXYString& sNouveau, const CXYString& sAncien)
{
    CModifRep_ChangeRepertoireDependance clModif(sAncien, sNouveau);
    ChangeDependancesElement(clElement, clModif);
}

void CompleteCheminsDependances(CEBase& clElement, const CEBase& clDe)
{
    struct CDepuisFenetre final : IModifyRep
    {
        explicit CDepuisFenetre(const CEBase& cl) : clDe(cl) {}
        void ModifieChemin(CXYString& sChemin) override { sChemin = sCheminImage(clDe, sChemin); }
        const CEBase& clDe;
    } clModif(clDe);
    ChangeDependancesElement(clElement, clModif);
}

bool bCopieDependances(std::span<CEBase* const> tabElements, const CXYString& sRepertoire, const CXYString& sOrigine)
{
    CCopieDansRepertoire clCopie(sRepertoire, sOrigine);
    for (CEBase* pcl : tabElements) ChangeDependancesElement(*pcl, clCopie);
    clCopie.Commence();
    for (CEBase* pcl : tabElements) ChangeDependancesElement(*pcl, clCopie);
    return clCopie.m_bTous;
}

bool CEBase::CopieDependances(const CXYString& sRepertoire, const CXYString& sOrigine)
{
    CEBase* const pcl = this;
    return bCopieDependances({&pcl, 1}, sRepertoire, sOrigine);
}
