#include "base/files/xml_output.h"

#include "base/errors/error_records.h"
#include "base/files/replacement_file.h"

BOOL CContenuXMLSortie::bEcrit(const void* pDonnees, DWORD dwTaille, CXError* pclErreur)
{
    CFichierRemplacant clFichier;
    const int bOuvert = clFichier.bCree(m_pszChemin);
    if (bOuvert && clFichier.pGetFlux()->nEcrit(pDonnees, dwTaille)) return clFichier.bTermine(pclErreur);
    if (pclErreur) {
        *pclErreur = *clFichier.pGetFlux()->pGetErreur();
        if (!bOuvert) pclErreur->nFixeErreur(ERREUR_NON_FATALE);
    }
    return FALSE;
}

BOOL SauveDocumentXML(IDocumentXML& clDocument, const char16_t* pszChemin, CXError* pclErreur)
{
    CContenuXMLSortie clSortie(pszChemin);
    return clDocument.bEcrit(clSortie, pclErreur);
}
