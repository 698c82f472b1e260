// Files of users and projects when the disk has no room for them.
#include "tests/support/full_disk.h"
#include "tests/host/hote.h"

#include "base/drawing/bitmap_utilities.h"
#include "base/files/file_system_operations.h"
#include "base/files/streams.h"
#include "base/files/xml_output.h"
#include "objects/files/environment_file.h"
#include "platform/host/analysis/sqlite_base.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/project/data_file.h"
#include "platform/host/running/run_time_changes.h"
#include "platform/host/tools/reports.h"
#include "platform/host/tools/xml_component.h"
#include "platform/live/images/image_service_access.h"

#include <numeric>

namespace {
// One way of writing a file, tried by the test with the disk full, first where no such file exists
// and then over one that was written well. pfnEcrit has to give false when the writing fails.
struct stFICHIER
{
    // Taken from the root of C:, so that the same name serves for the path given to the writer and
    // for reading the file back with sLit().
    const char* pszNom;
    bool (*pfnEcrit)(const char16_t* pszChemin, CXError& clErreur);
    // False for the writers that leave their CXError parameter unnamed: they give no more than a
    // bool, so the error has to stay empty. The others pass it on, and a failure has to fill it.
    bool bDitPourquoi = true;
};

bool bEcritImage(const char16_t* pszChemin, CXError&)
{
    std::vector<DWORD> tab(20 * 20);
    // Each of the 400 pixels gets its own value, from 0xFF000000 to 0xFF00018F, with the upper
    // byte at 0xFF throughout.
    std::iota(tab.begin(), tab.end(), 0xFF000000);
    const auto clImage = CTReference<IImagePeinture>::Adopte(
        CTReference<IServicePeinture>::Adopte(pGetServicePeintureVivant())->pclCreeImage());
    return clImage->ChargePixels(tab.data(), {20, 20}) && clImage->bSauve(pszChemin, FORMATIMAGE_EXTENSION);
}

bool bEcritBitmap(const char16_t* pszChemin, CXError&)
{
    const HDC hEcran = GetDC(nullptr);
    const HBITMAP hBitmap = CreateCompatibleBitmap(hEcran, 8, 8);
    const HGLOBAL hDIB = hDIBDepuisBitmap(hBitmap, hEcran, false);
    // The screen's context serves both the bitmap and its conversion, so it is given back after
    // the two.
    ReleaseDC(nullptr, hEcran);
    // Kept in a variable because the memory and the bitmap still have to be freed, whether the
    // writing succeeds or not.
    const bool bEcrit = bEcritDIB(pszChemin, hDIB);
    GlobalFree(hDIB);
    DeleteObject(hBitmap);
    return bEcrit;
}

bool bEcritFeuille(const char16_t* pszChemin, CXError& clErreur)
{
    const BYTE tab[100] = {1, 2, 3};
    CFichierDonneesHote cl;
    if (!cl.bOuvre(pszChemin, IFichierDonneesHote::ECRITURE, clErreur)) return false;
    // Nothing is checked here: a failure to write the part has to come out of bValide() below,
    // which gives the result and fills clErreur.
    cl.EcritPartie(1, tab);
    return cl.bValide(clErreur);
}

bool bEcritDocumentXML(const char16_t* pszChemin, CXError& clErreur)
{
    const auto clDocument = pGetGestionnaireXML()->pNouveauDocument();
    clDocument->pCreeRacine("Gabarit");
    return SauveDocumentXML(*clDocument, pszChemin, &clErreur);
}

constexpr stFICHIER FICHIERS[] = {
    {"table.tsv",
     [](const char16_t* p, CXError& cl) {
         return bEcritTableau(p, {{u"un champ", u"un autre"}}, &cl);
     }},
    {"dossier.html",
     [](const char16_t* p, CXError& cl) { return bEcritFichierEntier(p, "<html>du texte</html>", &cl); }},
    {"etat.kxe",
     [](const char16_t* p, CXError& cl) {
         return bEcritEtat(p, {u"FEN_A", u"TABLE_A", {}, 0, 0, {}}, &cl);
     }},
    {"a.kxmodif",
     [](const char16_t* p, CXError& cl) {
         return bEcritModificationsExec(p, {u"20261231235959", {}}, cl);
     }},
    {"feuille.sty", bEcritFeuille},
    {"gabarit.kmg", bEcritDocumentXML},
    {"copie.txt", [](const char16_t* p, CXError& cl) { return bCopieFichier(p, u"C:\\source.txt", &cl) != 0; }},
    {"partie.txt",
     [](const char16_t* p, CXError&) {
         CDiskFile cl;
         // Needs the source.txt that the test puts down first. Its 18 bytes are more than either
         // number asked for here.
         return cl.nOuvre(u"C:\\source.txt", GENERIC_READ, FILE_SHARE_READ, OPEN_EXISTING, 0) &&
                cl.nExtraitVersFichier(p, 1, 12) != 0;
     },
     false},
    {"image.png", bEcritImage, false},
    {"image.gif", bEcritImage, false},
    {"image.bmp", bEcritBitmap, false},
    {"projet.moi.env",
     [](const char16_t*, CXError&) {
         // The path isn't used: the file is found from the folder, the project and the user, so
         // the name of this entry has to agree with these three.
         CFileEnv cl;
         cl.bOuvre(u"C:\\", u"projet", u"moi");
         cl.Ecrit(u"une section", u"une clé", u"une valeur");
         return cl.Ferme();
     },
     false},
    {"reglages.tsv",
     [](const char16_t* p, CXError&) {
         CReglagesHote cl(p);
         cl.Ecrit(u"une clé", u"une section", 3);
         return cl.bEnregistre();
     },
     false},
    {"reglages.ini",
     [](const char16_t* p, CXError&) {
         return WritePrivateProfileStringW(u"une section", u"clé", u"valeur", p) != FALSE;
     },
     false},
    {"donnees.sqlite",
     [](const char16_t* p, CXError&) {
         std::string sErreur;
         // False only when the creation fails and leaves a message. A failure without one gives
         // true, which the test refuses on a full disk.
         return CBaseSqlite().bCree(sCheminReel(p), "CREATE TABLE client (nom TEXT)", sErreur) || sErreur.empty();
     },
     false},
};
} // namespace

TEST_F(CDossierEssai, AFullDiskLeavesEveryFileAsItWasAndIsReported)
{
    // Counts what lies directly in the folder, so that a temporary file left behind shows.
    const auto nFichiers = [&] {
        return std::distance(std::filesystem::directory_iterator(m_sDossier), std::filesystem::directory_iterator());
    };
    // Must exist before the loop, as "copie.txt" and "partie.txt" are made from it.
    Pose("source.txt", "plus de dix octets");
    for (const stFICHIER& st : FICHIERS) {
        SCOPED_TRACE(st.pszNom);
        const std::u16string sChemin = u"C:\\" + sLarge(st.pszNom);
        for (const bool bExiste : {false, true}) {
            _CXErrorModule355 clErreur;
            // On the first pass && stops before the writer, so there is no file yet; on the second
            // the writer runs with room on the disk and must succeed.
            EXPECT_EQ(bExiste && st.pfnEcrit(sChemin.c_str(), clErreur), bExiste);
            // Taken after the good writing and before the bad one. A file that doesn't exist reads
            // as empty.
            const std::string sAvant = sLit(st.pszNom);
            const auto nAvant = nFichiers();
            {
                // The disk is full as long as this object lives. Its block ends before the file is
                // read again.
                const CDisquePlein clPlein;
                EXPECT_FALSE(st.pfnEcrit(sChemin.c_str(), clErreur));
            }
            EXPECT_EQ(clErreur.bErreur(), st.bDitPourquoi);
            EXPECT_EQ(sLit(st.pszNom), sAvant);
            EXPECT_EQ(nFichiers(), nAvant) << "nothing is left beside it";
        }
    }
}
