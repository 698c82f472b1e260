#include "elements/base/element_binary_data.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/base/shared_element_base.h"
#include "objects/project/storage_point.h"
#include "objects/window/window_object.h"
#include "templates/model/template_layers.h"

bool CEBaseCommun::bEcritDonnees(IEcritureElement& clPlace, DWORD dwOptions)
{
    if (!bEstTransparent()) {
        OnStack<CKXBufferMark> clElement;
        if (!bToBuffer(clElement, (dwOptions & ~TAMPON_ENFANTS) | TAMPON_SANSIDENTIFIANT)) return false;
        clPlace.EcritBloc(BLOC_ELEMENT, clElement);
    }
    const CElementCalque* pclModele = pGetModele() ? pGetModele() : pGetCalque();
    OnStack<CKXBufferMark> clModele;
    if (pclModele && pclModele->bEcritElement(clModele, *this)) clPlace.EcritBloc(BLOC_MODELE, clModele);
    if (pGetModele() && bEstChamp()) {
        constexpr int GENRE_CHAMPS = 1;
        OnStack<CKXBufferMark> clInstance;
        clInstance.EcritEntier(GENRE_CHAMPS);
        if (!pGetModele()->bEcritCalque(clInstance, this, CALQUE_CLESLOCALES)) return false;
        clPlace.EcritBloc(BLOC_INSTANCE, clInstance);
    }
    if (m_clPointStockage && !m_clPointStockage->bEstVide()) {
        OnStack<CKXBufferMark> clPoint;
        m_clPointStockage->bEcrit(clPoint);
        clPlace.EcritBloc(BLOC_POINT, clPoint);
    }
    return bEcritDonneesEnfants(clPlace, dwOptions);
}

// What lies inside a transparent child has its place among the others.
bool CEBaseCommun::bEcritDonneesEnfants(IEcritureElement& clPlace, DWORD dwOptions)
{
    if (!(dwOptions & TAMPON_ENFANTS) && !bEnfantsAvecElement()) return true;
    for (int i = 0; i < nGetNbEnfants(); ++i) {
        CEBaseCommun& clEnfant = *pGetEnfantCommun(i);
        if (clEnfant.bEstTransparent()) {
            if (!clEnfant.bEcritDonneesEnfants(clPlace, dwOptions)) return false;
            continue;
        }
        IEcritureElement* pclPlace = clPlace.pGetEnfant(clEnfant.GetIdentite());
        if (!pclPlace || !clEnfant.bEcritDonnees(*pclPlace, dwOptions)) return false;
    }
    return true;
}

bool CEBaseCommun::bLitDonnees(ILectureElement& clPlace, DWORD dwOptions, CXError& clErreur)
{
    CSimpleBuffer clBloc;
    if (!bEstTransparent()) {
        if (!clPlace.bLitBloc(BLOC_ELEMENT, clBloc)) {
            clErreur.nFixeErreur(ERREUR_NON_FATALE);
            clErreur.AjouteDebugFormate(u"##(CEBaseCommun)-<%1> xGetBinaryData(EBinaryDataEBase) ##",
                                        NomCheminComplet());
            return false;
        }
        OnStack<CKXBufferMarkOwnerMemory> clElement(clBloc.pGetDonnees(), clBloc.nGetTaille());
        if (!bLitTampon(clElement, (dwOptions & ~TAMPON_ENFANTS) | TAMPON_SANSIDENTIFIANT, clErreur)) return false;
    }
    if (clPlace.bLitBloc(BLOC_POINT, clBloc)) {
        const auto clPoint = clCreeCompte<CPointStockage>();
        OnStack<CKXBufferMarkOwnerMemory> clDonnees(clBloc.pGetDonnees(), clBloc.nGetTaille());
        try {
            clPoint->bLit(clDonnees);
        } catch (const CErreurLectureBuffer&) {
            clErreur.nFixeErreur(ERREUR_NON_FATALE);
            return false;
        }
        m_clPointStockage = clPoint;
    }
    if (!bLitDonneesEnfants(clPlace, dwOptions, clErreur)) return false;
    if (clPlace.bLitBloc(BLOC_INSTANCE, clBloc) && clBloc.nGetTaille() > sizeof(DWORD)) {
        OnStack<CKXBufferMarkOwnerMemory> clInstance(clBloc.pGetDonnees(), clBloc.nGetTaille());
        clInstance.LitEntier();
        if (bLitModeleInstance(*pGetElementBase(), clInstance) && pGetInfoRacine())
            pGetInfoRacine()->AjouteTemplate(pGetTemplatePorte(*this));
    }
    return true;
}

bool CEBaseCommun::bLitDonneesEnfants(ILectureElement& clPlace, DWORD dwOptions, CXError& clErreur)
{
    const bool bEnfants = dwOptions & TAMPON_ENFANTS || bEnfantsAvecElement();
    for (int i = 0; bEnfants && i < nGetNbEnfants(); ++i) {
        CEBaseCommun& clEnfant = *pGetEnfantCommun(i);
        if (clEnfant.bEstTransparent()) {
            if (!clEnfant.bLitDonneesEnfants(clPlace, dwOptions, clErreur)) return false;
            continue;
        }
        ILectureElement* pclPlace = clPlace.pGetEnfant(clEnfant.GetIdentite());
        if (!pclPlace || !clEnfant.bLitDonnees(*pclPlace, dwOptions, clErreur)) return false;
    }
    ApresLectureEnfants();
    return true;
}
