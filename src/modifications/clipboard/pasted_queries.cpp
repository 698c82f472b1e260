#include "modifications/clipboard/pasted_queries.h"

#include "base/buffers/buffer_variants.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/binding_paths.h"
#include "elements/base/element.h"
#include "objects/window/element_window_association.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/tools/element_references.h"

namespace {
// With those that go with it.
template <class F>
void ParcourtElements(CEBase& clElement, const F& f)
{
    f(clElement);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) ParcourtElements(*clElement.pGetEnfantBase(i), f);
}
} // namespace

void DeclareRequetesIntegrees(IKXGroup& clGroupe, int nEntree, CEBase& clElement)
{
    CObjetFenetre* pclObjet = g_pclAssocEtoO ? CAssocEtoOClientItem(g_pclAssocEtoO).pCherche(&clElement) : nullptr;
    if (!pclObjet) return;
    CHashNomLogique clVues(true);
    ParcourtElements(clElement, [&](CEBase& cl) {
        for (const auto& st : tabGetLiaisonsElement(cl))
            for (const std::u16string& s : st.tabNoms) {
                const CXYString sNom(std::u16string(SepareCheminLiaison(s).sTete).c_str());
                const auto clRequete = bEstLiaisonRequete(s) ? pclObjet->pGetPartieAvecReference(sNom) : nullptr;
                if (!clRequete || !clVues.bAjouteNom(sNom, 1)) continue;
                const int nRequete = clGroupe.nAjouteEntree(ENTREEGROUPE_REQUETE, clRequete->sGetNom(), nullptr);
                if (nRequete < 0) continue;
                OnStack<CKXBuffer> clTexte;
                clRequete->Ecrit(clTexte);
                clGroupe.FixeParentEntree(nRequete, nEntree);
                clGroupe.FixeDonnee(nRequete, DONNEEGROUPE_FICHIER, clTexte.pGetDonnees(),
                                    clTexte.nGetTailleActuelle());
            }
    });
}

void ColleRequetesIntegrees(const IKXGroup& clGroupe, int nEntree, CObjetFenetre& clObjet, CEBase& clElement)
{
    auto* pclService = nAppelleApplicationHote<IServicePartiesHote>(SERVICE_REQUETES);
    for (int i = nEntree + 1; pclService && i < clGroupe.nGetNbEntrees() && clGroupe.nGetParentEntree(i) >= 0; ++i) {
        const CXYString sAncien = clGroupe.sGetNomEntree(i);
        CSimpleBuffer clDonnees;
        if (clGroupe.nGetGenreEntree(i) != ENTREEGROUPE_REQUETE || clObjet.pGetPartieAvecReference(sAncien) ||
            !clGroupe.bLitDonnee(i, DONNEEGROUPE_FICHIER, clDonnees))
            continue;
        // Bindings know queries by the end of their names; what stands before it is the window's.
        const std::u16string s = sAncien.sGetChaine();
        const std::size_t nFin = s.rfind(u'$');
        const CXYString sNom(
            (clObjet.sGetNouveauNomPartie().sGetChaine() + (nFin == s.npos ? std::u16string() : s.substr(nFin)))
                .c_str());
        OnStack<CKXBufferOwnerMemory> clTexte(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
        const auto clRequete = pclService->pDecodePartie(sNom, clTexte);
        if (!clRequete) continue;
        clObjet.AjoutePartie(clRequete.pclGet());
        ParcourtElements(clElement, [&](CEBase& cl) { bRenommeDansLiaisons(cl, sAncien, sNom); });
    }
}
