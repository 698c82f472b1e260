/*
 * Reads the text form of an element into a header, numbered parts and a cache, and writes the same
 * pieces back. Reading begins with bLit, which parses the text, fills the header and parts and
 * keeps the digest of the bytes; LitCache comes after it, since it compares its stamp with that
 * digest. Writing goes through EcritInfo, bEcritParties and bEcritDocument, and GardeCache then
 * prepares what goes beside the text. One table tells which parts stand in the text, for reading,
 * writing and trimming the cache alike.
 */
#include "objects/files/text_file.h"

#include "base/buffers/buffer_variants.h"
#include "base/files/stream_digest.h"
#include "module/services/text_ids.h"

namespace {
constexpr const char* pszNOTE = "To edit and compare internal_properties, use Korvex integrated tools.\n"
                                "Internal properties refer to the properties of controls in windows, reports, etc.";

// Each part is a block under its key, with the part's number.
constexpr struct
{
    // Several parts may share a key: code and both host texts are blocks under CLEYAML_CODE, and
    // only their part number tells them apart.
    int nPartie, nCle;
} PARTIES_DU_TEXTE[] = {{PARTIE_CODE, CLEYAML_CODE},
                        {PARTIE_TEXTE, CLEYAML_CODE},
                        {PARTIE_TEXTE2, CLEYAML_CODE},
                        {PARTIE_NOMMEES, CLEYAML_INTEGRES},
                        {PARTIE_RENOMMAGE, CLEYAML_RESSOURCES},
                        {PARTIE_EXTRACTION, CLEYAML_RESSOURCES}};

// Null stands both for a key that the text doesn't have and for one without a root, so callers
// need a single test.
IEdDeserializerObject* pGetRacine(IEdDeserializer& clLecteur, int nCle)
{
    const IEdDeserializerPartie* pclPartie = clLecteur.pGetPartie(nCle);
    return pclPartie ? pclPartie->pGetRacine() : nullptr;
}
} // namespace

bool bEstFormeBinaire(IXStream& clFlux)
{
    // The size is tested first: a stream of fewer than four bytes, even an empty one, is simply
    // not binary.
    DWORD dwSignature = 0;
    return clFlux.nGetTaille() >= LONGLONG{sizeof dwSignature} && clFlux.nLitA(0, &dwSignature, sizeof dwSignature) &&
           dwSignature == stENTETEBINAIRE::dwSIGNATURE;
}

// Reads the stream piece by piece at explicit positions, so it doesn't matter where an earlier
// reader left it. Only the first element of the 256-bit digest is kept, cut to a DWORD. A read
// that fails gives 0.
DWORD nEmpreinteTexte(IXStream& clFlux)
{
    stEmpreinte256 stEmpreinte;
    InitialiseEmpreinte256(stEmpreinte, 0);
    std::vector<BYTE> tabOctets(CKXBuffer::s_nPasAgrandissement);
    for (LONGLONG llPosition = 0, llTaille = clFlux.nGetTaille(); llPosition < llTaille;) {
        const auto dwNb = static_cast<DWORD>(std::min<LONGLONG>(llTaille - llPosition, std::ssize(tabOctets)));
        if (!clFlux.nLitA(static_cast<ULONGLONG>(llPosition), tabOctets.data(), dwNb)) return 0;
        AjouteEmpreinte256(stEmpreinte, tabOctets.data(), dwNb);
        llPosition += dwNb;
    }
    return static_cast<DWORD>(TermineEmpreinte256(stEmpreinte).front());
}

CXYString sCheminCache(const char16_t* pszChemin) { return sChaineFormatee(u"%s.cache", pszChemin); }

// ---- Reading -------------------------------------------------------------------------------------------------

bool CFichierTexte::bLit(IXStream& clFlux, CXError& clErreur)
try {
    if (!m_clLecteur.bLitDocument(clFlux, clErreur)) return false;
    IEdDeserializerObject* pclInfo = pGetRacine(m_clLecteur, CLEYAML_INFO);
    // Throws rather than returns: the handler of the function below turns it, like what the
    // readers of single fields throw, into clErreur and false.
    if (!pclInfo) LeveErreurYAML(TEXTE_RACINEABSENTE, IEdDeserializerPartie::sGetNomCle(CLEYAML_INFO).sGetChaine());
    LitInfo(*pclInfo);
    LitParties();
    m_nEmpreinte = nEmpreinteTexte(clFlux);
    return true;
} catch (const CXError& clLevee) {
    clErreur.Copie(clLevee);
    // Set after the copy, so that the caller's error names the stream as well as the cause.
    clErreur.nFixeInfo(EIT_SRCFILE, clFlux.sGetNom());
    return false;
}

void CFichierTexte::LitInfo(IEdDeserializerObject& clInfo)
{
    m_clEntete.m_sNom = clInfo.sGetNomObligatoire();
    m_nType = clInfo.Lit<int>(CLEYAML_TYPE);
    m_clEntete.m_sDescription = clInfo.Lit<CXYString>(CLEYAML_DESCRIPTION);
    m_clEntete.m_dwSousType = static_cast<DWORD>(clInfo.Lit<int>(CLEYAML_SOUSTYPE));
    // Without a code section the flag keeps its default, false; EcritInfo likewise writes it only
    // when it is true.
    if (IEdDeserializerObject* pclCode = pGetRacine(m_clLecteur, CLEYAML_CODE))
        m_clEntete.m_bCodeIntegre = pclCode->Lit<bool>(CLEYAML_CODEINTEGRE);
}

void CFichierTexte::LitParties()
{
    for (const auto& [nPartie, nCle] : PARTIES_DU_TEXTE) {
        const IEdDeserializerObject* pclRacine = pGetRacine(m_clLecteur, nCle);
        // A part that has no block is left out of the store, not stored empty.
        if (const stBLOCINTERNE* pst = pclRacine ? pclRacine->pGetBloc(nPartie, 0, false) : nullptr)
            m_clParties.nEcritPartie(nPartie, pst->tabOctets.data(), static_cast<DWORD>(pst->tabOctets.size()));
    }
}

void CFichierTexte::LitCache(const char16_t* pszChemin)
{
    CEltProjetFileEditeurCache clFichier(0);
    // A cache that can't be opened is no error: the parts that it would give are just not there.
    if (!clFichier.nOuvre(sCheminCache(pszChemin), 0, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING,
                          FILE_FLAG_RANDOM_ACCESS))
        return;
    m_clCache.FixeFichier(&clFichier);
    OnStack<CKXBuffer> clEmpreinte;
    DWORD nEmpreinte = 0;
    // The stamp is compared before the rest is loaded. bChargeTout has to succeed as well, because
    // the store is cut off from the file just below and the file is local to this method.
    const bool bLu = m_clCache.bLitPartie(PARTIE_EMPREINTE, 0, clEmpreinte) &&
                     clEmpreinte.nLit(&nEmpreinte, sizeof nEmpreinte) && nEmpreinte == m_nEmpreinte &&
                     m_clCache.bChargeTout();
    m_clCache.FixeFichier(nullptr);
    OnStack<CKXBuffer> clBuffer;
    CEnteteObjetKX clEntete; // says whether the user saved the text, or it was only kept
    // The file itself is still open here, though the store has let go of it. Of its header only
    // the save kind is taken; name, description and subtype come from the text.
    if (bLu && clFichier.bLitPartie(PARTIE_ENTETE, clBuffer) && clEntete.bLit(clBuffer))
        m_clEntete.m_stVersion.nGenre = clEntete.m_stVersion.nGenre;
    if (!bLu) return m_clCache.Vide();
    // These two have no place in the text, so the cache is their only source.
    for (const int nPartie : {PARTIE_DEPENDANCES, PARTIE_TESTS}) m_clParties.bCopieGenre(m_clCache, nPartie);
}

// ---- Writing -------------------------------------------------------------------------------------------------

void CFichierTexte::EcritInfo(IEdSerializer& clTexte, const CEnteteObjetKX& clEntete, int nType)
{
    constexpr int TOUJOURS = -1;
    IEdSerializerObject& clInfo = clTexte.pGetPartie(CLEYAML_INFO).clGetRacine();
    clInfo.FixeNom(clEntete.m_sNom);
    clInfo.Ecrit<int>(CLEYAML_VERSIONMAJEURE, stENTETEBINAIRE::nGENERATION, TOUJOURS);
    clInfo.Ecrit(CLEYAML_VERSIONMINEURE, 0, TOUJOURS);
    clInfo.Ecrit(CLEYAML_TYPE, nType, TOUJOURS);
    // The last argument is picked to differ from the description: "pasvide" against an empty one,
    // an empty text against any other.
    clInfo.Ecrit(CLEYAML_DESCRIPTION, clEntete.m_sDescription,
                 CXYString(clEntete.m_sDescription.bEstVide() ? u"pasvide" : u""));
    clInfo.Ecrit(CLEYAML_SOUSTYPE, static_cast<int>(clEntete.m_dwSousType), TOUJOURS);
    if (clEntete.m_bCodeIntegre) clTexte.pGetPartie(CLEYAML_CODE).clGetRacine().Ecrit(CLEYAML_CODEINTEGRE, true);
}

bool CFichierTexte::bEcritParties(IEdSerializer& clTexte, CEltProjetFilePartieMemoire& clParties)
{
    for (const auto& [nPartie, nCle] : PARTIES_DU_TEXTE) {
        std::vector<int> tabNumeros;
        OnStack<CKXBuffer> clPartie;
        // A kind that the store doesn't have is passed over, and so is an empty part further down,
        // but one that is there and can't be read makes the whole save fail.
        if (!clParties.GetNumeros(nPartie, tabNumeros)) continue;
        if (!clParties.bLitPartie(nPartie, CEltProjetFilePartieMemoire::nPREMIERE, clPartie)) return false;
        if (clPartie.nGetTaille()) clTexte.pGetPartie(nCle).clGetRacine().EcritBloc(nPartie, 0, clPartie);
    }
    return true;
}

bool CFichierTexte::bEcritDocument(const CEdSerializerYAML& clTexte, IXStream& clFlux, CXError& clErreur)
{
    return clTexte.bEcritDocument(clFlux, pszNOTE, clErreur);
}

// Takes out of clParties itself all that the text holds, so it must come after bEcritParties,
// which reads those parts. nEmpreinte has to be the digest of the text as written, or LitCache
// will drop the cache.
void CFichierTexte::GardeCache(CEltProjetFilePartieMemoire& clParties, DWORD nEmpreinte)
{
    for (const auto& st : PARTIES_DU_TEXTE) clParties.Retire(st.nPartie);
    clParties.nEcritPartie(PARTIE_EMPREINTE, &nEmpreinte, sizeof nEmpreinte);
}
