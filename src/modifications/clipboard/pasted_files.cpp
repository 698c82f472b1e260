#include "modifications/clipboard/pasted_files.h"

#include "base/buffers/growable_buffer.h"
#include "base/files/file_object.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "base/host/kept_paths.h"
#include "binding/model/element_references.h"
#include "elements/base/element.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/pasted_queries.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/tools/paste.h"
#include "platform/windows/file.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <cstring>

namespace {
bool bMemeContenu(const char16_t* pszChemin, const CSimpleBuffer& clContenu)
{
    CXFile clFichier;
    if (nTailleFichier(pszChemin) != clContenu.nGetTaille() ||
        !clFichier.Ouvre(pszChemin, GENERIC_READ, FILE_SHARE_READ, OPEN_EXISTING, FILE_FLAG_SEQUENTIAL_SCAN))
        return false;
    CSimpleBuffer clLu(clContenu.nGetTaille());
    return (clLu.bEstVide() || clFichier.nLit(clLu.pGetDonnees(), clLu.nGetTaille())) &&
           std::memcmp(clLu.pGetDonnees(), clContenu.pGetDonnees(), clLu.nGetTaille()) == 0;
}

// Of a file of that very folder.
bool bNomFichierPermis(const char16_t* pszNom)
{
    const std::u16string_view sv(pszNom);
    return !sv.empty() && sv != u"." && sv != u".." &&
           std::ranges::none_of(sv, [](char16_t c) { return c < u' ' || wcschr(u"<>:\"|?*/\\", c); });
}

// The path of the file in the folder; empty when it can't be written. A file that has the name, and is another one,
// stays.
CXYString sCopieDansRepertoire(const CXYString& sRepertoire, const CXYString& sFichier, const CSimpleBuffer& clContenu)
{
    constexpr int ESSAIS = 1000;
    const CXYString sNom = pGetNomFichier(sFichier);
    if (!bNomFichierPermis(sNom)) return {};
    CCheminLong clChemin;
    for (int i = 1; i < ESSAIS; ++i) {
        CCheminLong clNom(sNom);
        clNom.GardeNomSansExtension();
        if (i > 1) clNom.Ajoute(sChaineFormatee(u"_%d", i));
        clChemin.Compose(sRepertoire, clNom, pGetExtension(sNom));
        if (!bFichierExiste(clChemin)) break;
        if (bMemeContenu(clChemin, clContenu)) return clChemin.pszGetTexte();
    }
    return bEcritFichierEntier(clChemin, clContenu.pGetDonnees(), clContenu.nGetTaille(), nullptr)
               ? CXYString(clChemin.pszGetTexte())
               : CXYString();
}

class CRemplaceChemins : public IModifyRep
{
public:
    void Ajoute(const CXYString& sAncien, const CXYString& sNouveau) { m_tabChemins.push_back({sAncien, sNouveau}); }
    bool bEstVide() const { return m_tabChemins.empty(); }
    void ModifieChemin(CXYString& sChemin) override
    {
        for (const auto& [sAncien, sNouveau] : m_tabChemins)
            if (bMemeChemin(sChemin, sAncien)) {
                sChemin = sNouveau;
                return;
            }
    }

private:
    std::vector<std::pair<CXYString, CXYString>> m_tabChemins;
};

void ChangeDependances(CEBase& clElement, IModifyRep& clModif)
{
    ChangeDependancesElement(clElement, clModif);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) ChangeDependances(*clElement.pGetEnfantBase(i), clModif);
    auto* pclFenetre = clElement.pCastCEFenetre();
    if (!pclFenetre) return;
    for (CEBase* pclMenu : pclFenetre->tabGetMenusEtBarre()) ChangeDependances(*pclMenu, clModif);
    if (CEBase* pclBarre = pclFenetre->pGetElementBarreMessage()) ChangeDependances(*pclBarre, clModif);
}

// Models that are another project's.
void ApporteModeles(CEBase& clElement)
{
    auto* pclHote = dynamic_cast<IApporteElements*>(pGetApplicationHote());
    if (!pclHote) return;
    for (const CEBase* pcl : tabGetArbre(clElement)) {
        CTemplateBase* pclTemplate = pGetTemplatePorte(*pcl);
        if (!pclTemplate) continue;
        CXYString sNom = pclTemplate->sGetNom(), sChemin = pclTemplate->sGetCheminStocke();
        if (bool bMemeVersion; pclHote->bApporteElement(sNom, sChemin, bMemeVersion))
            SuitModele(*pclTemplate, sNom, sChemin, bMemeVersion);
    }
}
} // namespace

void CopieFichiersColles(CEBase& clElement, const IKXGroup& clGroupe, int nEntree, const CXYString& sRepertoire,
                         bool bSaufGabarits)
{
    constexpr WORD ENTREE_SANSFICHIER = 0xFFFF;
    if (sRepertoire.bEstVide()) return;
    ApporteModeles(clElement);

    CRemplaceChemins clChemins;
    for (int i = nEntree + 1; i < clGroupe.nGetNbEntrees(); ++i) {
        if (clGroupe.nGetGenreEntree(i) != ENTREEGROUPE_FICHIER) break; // what follows belongs to the next one
        if (clGroupe.wGetTypeEntree(i) == ENTREE_SANSFICHIER) continue;
        const CXYString sChemin = clGroupe.sGetNomEntree(i);
        CSimpleBuffer clContenu;
        const bool bContenu = clGroupe.bLitDonnee(i, DONNEEGROUPE_FICHIER, clContenu);
        const CXYString sAbsolu = sCheminDepuisGarde(sChemin, sRepertoire);
        if (bCheminRelatif(sChemin)) { // another project may have another file of that name
            if (bContenu && bMemeContenu(sAbsolu, clContenu)) continue;
        } else if (bFichierExiste(sAbsolu)) {
            if (bCheminDansRepertoire(sRepertoire, sAbsolu)) {
                clChemins.Ajoute(sChemin, sCheminGarde(sAbsolu, sRepertoire));
                continue;
            }
            if (bSaufGabarits && pGetGabaritManager()->bEstDansRepertoireGabarits(sAbsolu)) continue;
        }
        if (!bContenu) continue;
        const CXYString sCopie = sCopieDansRepertoire(sRepertoire, sChemin, clContenu);
        if (!sCopie.bEstVide()) clChemins.Ajoute(sChemin, sCheminGarde(sCopie, sRepertoire));
    }
    if (!clChemins.bEstVide()) ChangeDependances(clElement, clChemins);
}

CXYString sGetRepertoireFichiers(CObjetFenetre& clObjet)
{
    CXYString sRepertoire = clObjet.sGetRepertoireDependance();
    if (sRepertoire.bEstVide()) clObjet.bGetRepertoireProjet(sRepertoire);
    return sRepertoire;
}

CXYString sCheminColle(CObjetFenetre& clObjet, const CXYString& sFichier)
{
    return sCheminGarde(sFichier, sGetRepertoireFichiers(clObjet));
}

void QuitteStylesOrigine(CEBase& clElement, const IKXGroup& clGroupe)
{
    std::uint64_t qwFeuille = 0;
    CSimpleBuffer clDonnees;
    if (!clGroupe.bLitDonnee(0, DONNEEGROUPE_FEUILLE, clDonnees) || clDonnees.nGetTaille() < sizeof qwFeuille) return;
    std::memcpy(&qwFeuille, clDonnees.pGetDonnees(), sizeof qwFeuille);
    const auto clFeuille = pGetGabaritManager()->pGetFeuilleStyle();
    if (clFeuille && clFeuille->qwGetIdentifiant() == qwFeuille) return;
    for (CEBase* pcl : tabGetArbre(clElement)) bQuitteFeuille(*pcl, qwFeuille);
}

void ColleDependancesFenetre(CObjetFenetre& clObjet, const IKXGroup& clGroupe, int nEntree)
{
    QuitteStylesOrigine(*clObjet.pGetFenetre(), clGroupe);
    ColleRequetesIntegrees(clGroupe, nEntree, clObjet, *clObjet.pGetFenetre());
    CXYString sRepertoire;
    if (!clObjet.bGetRepertoireProjet(sRepertoire)) return;
    sRepertoire.SupprimeFinCar(u'\\');
    CopieFichiersColles(*clObjet.pGetFenetre(), clGroupe, nEntree, sRepertoire, true);
    clObjet.bChangeRepertoireDependances(sRepertoire, false); // the folder in which the files are looked for
}
