// Elements as entries of a group: with their buffer, the files that their properties name, and their code.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/files/file_object.h"
#include "base/files/file_system_operations.h"
#include "elements/base/code_node.h"
#include "elements/base/element.h"
#include "elements/base/shared_element_base.h"
#include "elements/looks/control_pictures.h"
#include "elements/window/layer_element.h"
#include "objects/project/dependency_lists.h"
#include "objects/window/window_file_move.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/code_editor.h"
#include "platform/host/interface/project/element_group.h"

#include <algorithm>

constexpr WORD TYPE_CHEMIN = 0xFFFF; // type word of an entry that only names an element

// The element is written to its buffer before the group gets an entry, so a failed write returns
// -1 and leaves the group as it was.
int CEBaseCommun::nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                                  IContexteCode* pclContexte)
{
    OnStack<CKXBufferMark> clBuffer;
    if (!bToBuffer(clBuffer, TAMPON_LANGUES | (bEnfantsAvecElement() ? TAMPON_ENFANTS : 0))) return -1;

    const int nEntree = clGroupe.nAjouteEntree(nGetGenreDeclaration(), sGetNomChemin(), hSuivi);
    if (nEntree < 0) return -1;
    clGroupe.FixeTypeEntree(nEntree, static_cast<WORD>(nGetGenreObjet()));
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_ELEMENT, clBuffer.pGetDonnees(), clBuffer.nGetTaille());
    // The parent goes in by its unique identifier, not by an entry index, so it needs no entry in
    // this group. An element without parent gets no such data.
    if (const CEBaseCommun* pclParent = pGetParentCommun()) {
        const std::uint64_t qwParent = pclParent->m_qwIdentifiantUnique;
        clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_PARENT, &qwParent, sizeof qwParent);
    }
    if (bCode && bANoeudCode(*this)) DeclareCodeElement(clGroupe, nEntree, pclContexte);
    if (bFichiers) DeclareFichiers(clGroupe, nEntree, nullptr);
    return nEntree;
}

int CEBaseCommun::nDeclareElementAvecSuivi(IKXGroup& clGroupe, bool bFichiers, bool bCode, IContexteCode* pclContexte)
{
    return nDeclareElement(clGroupe, bFichiers, bCode, hCopieIdentifiantSuivi(), pclContexte);
}

// When the entry has no element data, -1 comes back with clErreur untouched.
int CEBaseCommun::nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    CSimpleBuffer clDonnees;
    if (!clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_ELEMENT, clDonnees)) return -1;
    OnStack<CKXBufferMarkOwnerMemory> clBuffer(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
    return bLitTampon(clBuffer, 0, clErreur) ? nEntree : -1;
}

// Turns a buffer read exception into false and a non-fatal error that carries the element's full
// name. Other exceptions pass through, and what was read before the throw is not undone here.
bool CEBaseCommun::bLitTampon(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur)
{
    try {
        return bFromBuffer(clBuffer, dwOptions, clErreur, nullptr);
    } catch (const CErreurLectureBuffer&) {
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
        clErreur.AjouteDebugFormate(u"##(CEBase)-<%1> bFromBuffer ##", NomCheminComplet());
        return false;
    }
}

// ---- Code -----------------------------------------------------------------------------------------------------------

namespace {
// The context's service goes first, then the global component. That may be null too, so callers
// test the result.
IEdServiceCode* pGetServiceCode(IContexteCode* pclContexte)
{
    IEdServiceCode* pclService = pclContexte ? pclContexte->pGetServiceCode() : nullptr;
    return pclService ? pclService : g_pclComposanteCode;
}
} // namespace

void CEBaseCommun::DeclareCodeElement(IKXGroup& clGroupe, int nEntree, IContexteCode* pclContexte) const
{
    if (IEdServiceCode* pclService = pGetServiceCode(pclContexte))
        pclService->DeclareCode(m_nReferenceHote, NomComplet(), clGroupe, nEntree,
                                bEstGroupant() || bEnfantsAvecElement());
}

// The code goes over before the refresh, which is asked for the same reference and name.
// bSansActualisation leaves out the second call.
void CEBaseCommun::TransmetCodeElement(const CSimpleBuffer& clCode, WORD wType, bool bSansActualisation,
                                       IContexteCode* pclContexte, bool bOption) const
{
    IEdServiceCode* pclService = pGetServiceCode(pclContexte);
    if (!pclService) return;
    const CXYString sNom = NomComplet();
    pclService->TransmetCode(m_nReferenceHote, sNom, clCode, wType, bOption);
    if (!bSansActualisation) pclService->Actualise(m_nReferenceHote, sNom);
}

// ---- Files ----------------------------------------------------------------------------------------------------------

int CEBaseCommun::nListeProprietesFichiers(int, CListeDepMulti&) const { return 0; }

namespace {
// Files of one element, or of one window, follow each other; many of its controls may name the same one.
bool bContenuDejaLa(const IKXGroup& clGroupe, int nEntree)
{
    // nEntree is already in the group, so the search starts just before it and runs back to the
    // first entry that isn't a file. Path entries are of that kind too but name elements, so they
    // are passed over: with logo.png at 6, a path at 7 and logo.png again at 8, the call for 8
    // skips 7 and finds 6.
    const CXYString sNom = clGroupe.sGetNomEntree(nEntree);
    for (int i = nEntree - 1; i >= 0 && clGroupe.nGetGenreEntree(i) == ENTREEGROUPE_FICHIER; --i)
        if (clGroupe.wGetTypeEntree(i) != TYPE_CHEMIN && clGroupe.sGetNomEntree(i) == sNom) return true;
    return false;
}

// An entry for one file; what can't be read leaves it with the name only.
void DeclareFichier(IKXGroup& clGroupe, int nEntreeElement, const stDEPMULTI& stFichier, const CEBase* pclElement)
{
    const int nEntree = clGroupe.nAjouteEntree(ENTREEGROUPE_FICHIER, stFichier.sValeur, nullptr);
    if (nEntree < 0) return;
    clGroupe.FixeTypeEntree(nEntree, static_cast<WORD>(stFichier.nIdPropriete));
    // The length counts the closing zero: logo.png has 8 characters and takes (8 + 1) * 2 = 18
    // bytes.
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_TEXTE, stFichier.sValeur.sGetChaine(),
                        static_cast<DWORD>((stFichier.sValeur.nGetLongueur() + 1) * sizeof(char16_t)));
    clGroupe.FixeParentEntree(nEntree, nEntreeElement);
    // Only the first entry of a name in the run gets the bytes; repeats stop here with their name,
    // property and parent.
    if (bContenuDejaLa(clGroupe, nEntree)) return;

    CXFile clFichier;
    const CXYString sChemin = pclElement ? sCheminImage(*pclElement, stFichier.sValeur) : stFichier.sValeur;
    if (!clFichier.Ouvre(sChemin, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING,
                         FILE_FLAG_SEQUENTIAL_SCAN))
        return;
    // The size becomes a DWORD below; a file over 0x7FFFFFFF bytes, or one whose size can't be
    // had, keeps its name only.
    const LONGLONG llTaille = clFichier.nGetTaille();
    if (llTaille < 0 || llTaille > 0x7FFFFFFF) return;
    CSimpleBuffer clContenu(static_cast<DWORD>(llTaille));
    // An empty file has nothing to read but still gets its data, of 0 bytes; a failed read gets
    // none.
    if (llTaille && !clFichier.nLit(clContenu.pGetDonnees(), clContenu.nGetTaille())) return;
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_FICHIER, clContenu.pGetDonnees(), clContenu.nGetTaille());
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_NOMBRE, &stFichier.nLangue, sizeof stFichier.nLangue);
}

// An image that there is in several resolutions travels with all of them.
void AjouteResolutions(CListeDepMulti& tabFichiers, const CEBase& clElement)
{
    // Entries below this count were named by properties and stay even if their file is missing;
    // only the added variants are tested. With 2 named and 3 added, of which 1 exists, 3 remain.
    const auto nNommes = static_cast<std::ptrdiff_t>(tabFichiers.size());
    AjouteVariantesDensite(DPI_VARIANTES, tabFichiers);
    const auto bAbsent = [&](const stDEPMULTI& st) { return !bFichierExiste(sCheminImage(clElement, st.sValeur)); };
    tabFichiers.erase(std::remove_if(tabFichiers.begin() + nNommes, tabFichiers.end(), bAbsent), tabFichiers.end());
}
} // namespace

// The entry of an element whose files follow.
int CEBaseCommun::nDeclareEntreeFichiers(IKXGroup& clGroupe, int nEntreeParent, const CEBaseCommun& clRacine) const
{
    const CXYString sNom = this == &clRacine ? CXYString(u".") : NomCheminRelatif(&clRacine);
    const int nEntree = clGroupe.nAjouteEntree(ENTREEGROUPE_FICHIER, sNom, nullptr);
    if (nEntree < 0) return -1;
    clGroupe.FixeTypeEntree(nEntree, TYPE_CHEMIN);
    // On a path entry this number is the index in the parent; on a file entry the same tag holds
    // the language, so a reader must look at the type word first.
    if (bTesteEtat(ETAT_SOUSELEMENT)) {
        const int nIndice = nIndiceDansParent();
        clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_NOMBRE, &nIndice, sizeof nIndice);
    }
    clGroupe.FixeParentEntree(nEntree, nEntreeParent);
    return nEntree;
}

// A null pclRacine makes this element the root, whose files hang on nEntreeParent itself. A
// descendant with a model or a non-empty file name gets one path entry there, named relative to
// the root, and its own files hang on that.
void CEBaseCommun::DeclareFichiers(IKXGroup& clGroupe, int nEntreeParent, const CEBaseCommun* pclRacine)
{
    int nEntree = pclRacine ? -1 : nEntreeParent; // made when something hangs on it
    const CElementCalque* pclModele = pGetModele();
    if (pclRacine && pclModele) {
        nEntree = nDeclareEntreeFichiers(clGroupe, nEntreeParent, *pclRacine);
        constexpr DWORD OPTIONS_MODELE = 3;
        OnStack<CKXBufferMark> clBuffer;
        if (nEntree >= 0 && pclModele->bEcritCalque(clBuffer, this, OPTIONS_MODELE))
            clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_MODELE, clBuffer.pGetDonnees(), clBuffer.nGetTaille());
    }

    CListeDepMulti tabFichiers;
    nListeProprietesFichiers(0, tabFichiers);
    const auto* pclElement = dynamic_cast<const CEBase*>(this);
    if (pclElement) AjouteResolutions(tabFichiers, *pclElement);
    for (stDEPMULTI& stFichier : tabFichiers) {
        if (stFichier.sValeur.bEstVide()) continue;
        PrepareFichierDeclare(stFichier);
        if (nEntree < 0) nEntree = nDeclareEntreeFichiers(clGroupe, nEntreeParent, *pclRacine);
        DeclareFichier(clGroupe, nEntree, stFichier, pclElement);
    }

    // Only the root is held back by its kind; below it the walk goes down through all children.
    // They get the same nEntreeParent, so path entries form a flat list whatever their depth.
    if (!pclRacine && !bEstGroupant() && !bEstChamp() && nGetTypeElement() != TYPE_OPTIONMENU) return;
    for (int i = 0; i < nGetNbEnfants(); ++i)
        pGetEnfantCommun(i)->DeclareFichiers(clGroupe, nEntreeParent, pclRacine ? pclRacine : this);
}
