// What the elements of a window must not share: their names, identifiers and call letters.

#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/object_code.h"

#include <unordered_map>

namespace {
// "[Bouton]", or "[Bouton ; Image]" when they are of two kinds.
CXYString sDecritTypes(const CEBase& clA, const CEBase& clB)
{
    const int nA = clA.nGetIdNomType(), nB = clB.nGetIdNomType();
    if (!nA || !nB) return {};
    const CXYString sA = sTexteRessource(nA), sB = sTexteRessource(nB);
    return nA == nB ? sChaineFormatee(u"[%s]", sA.sGetChaine())
                    : sChaineFormatee(u"[%s ; %s]", sA.sGetChaine(), sB.sGetChaine());
}

const CVerifChamp s_clConflitNoms(enVERIFCHAMP::ConflitNoms, [](CCompileChampFenBase& cl) {
    CCompileIHMFen& clFenetre = cl.clGetCompileIHM();
    if (clFenetre.m_bConflitSignale) return;
    const CEBase* pclPremier = clFenetre.pPremierElementDuNom(cl.clGetElement());
    if (!pclPremier || pclPremier == &cl.clGetElement()) return;
    clFenetre.m_bConflitSignale = true;
    cl.AjouteErreurElement(pclPremier, ERRIHM_NOM_DOUBLE, 0, sDecritTypes(cl.clGetElement(), *pclPremier));
});

// The code finds elements by name and by identifier: both must lead to the same one.
const CVerifChamp s_clIdentifiants(enVERIFCHAMP::IdentifiantsInternes, [](CCompileChampFenBase& cl) {
    CCompileIHMFen& clFenetre = cl.clGetCompileIHM();
    if (!cl.bEstFenetre() || clFenetre.m_bConflitSignale) return;
    ICodeObjet* pclCode = cl.clGetObjet().pGetObjetCode();
    ULONGLONG ullFenetre = 0;
    // Code that was typed before the window was declared says nothing of the others.
    if (!pclCode || !pclCode->bGetIdentifiantNoeud(cl.clGetElement().NomComplet(), ullFenetre) || !ullFenetre) return;
    std::unordered_map<ULONGLONG, CXYString> tabVus; // members of an array share both
    for (int i = 0; const CEBase* pclElement = cl.clGetObjet().pGetElement(i); ++i) {
        ULONGLONG ull = 0;
        if (!bIdentifiantElementIncoherent(*pclCode, *pclElement, &ull) &&
            (!ull ||
             bMemeNom(tabVus.try_emplace(ull, pclElement->NomComplet()).first->second, pclElement->NomComplet())))
            continue;
        clFenetre.m_bConflitSignale = true;
        return cl.AjouteErreur(ERRIHM_ERREUR_INTERNE);
    }
});

const CVerifChamp s_clRaccourcis(enVERIFCHAMP::RaccourcisIdentiques, [](CCompileChampFenBase& cl) {
    for (const auto& [pclAutre, nLangue] :
         cl.clGetCompileIHM().pGetRegistreRaccourcis().ChercheConflits(cl.clGetElement()))
        if (cl.bLangueVerifiee(nLangue)) cl.AjouteErreurElement(pclAutre, ERRIHM_RACCOURCI_DOUBLE, nLangue);
});
} // namespace
