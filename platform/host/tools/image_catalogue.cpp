/*
 * Copies pictures into a project's folder and hands out those of the catalogue. After the file
 * dialog, the number of states is worked out and sPrendImage finds a name, then copies, cuts or
 * scales the picture unless that file is there already. Dialogs that show the pictures themselves
 * go through the service instead, which reads a category's folder in the order of the names and
 * gives a visitor the bytes of each picture. The margins for cutting into nine parts come from the
 * file's name alone.
 */
#include "platform/host/tools/image_catalogue.h"

#include "base/drawing/painting_service_access.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/whole_files.h"
#include "platform/host/application/main_window.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/tools/image_catalogue.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <filesystem>
#include <QBuffer>
#include <QImage>

namespace {
bool bCopieImage(const CXYString& sCible, const CXYString& sSource, int nEtats, int nTaille)
{
    // Without a change the file is copied byte for byte; otherwise it is decoded and encoded again
    // as PNG.
    if (!nEtats && !nTaille) return bCopieFichier(sCible, sSource, nullptr);
    QImage image(QString::fromStdString(sCheminReel(sSource.sGetChaine())));
    // States are squares as high as the picture: three states of a strip 24 pixels high are its
    // first 72 pixels.
    if (nEtats) image = image.copy(0, 0, nEtats * image.height(), image.height());
    if (nTaille) image = image.scaledToHeight(nTaille, Qt::SmoothTransformation);
    QBuffer clOctets;
    // A source that can't be read gives a null image, which save refuses, so nothing is written
    // then.
    return image.save(&clOctets, "PNG") &&
           bEcritFichierEntier(sCible, clOctets.data().constData(), static_cast<std::size_t>(clOctets.size()), nullptr);
}

// A picture that is there in another size stays as it is.
CXYString sGetCible(const CXYString& sDossier, const CXYString& sSource, int nEtats, int nTaille)
{
    // Three states of "icon.png" are called "icon-3.png". If that file exists in another height
    // and 32 is wanted, the name becomes "icon-3_32.png".
    CCheminLong clCible(sDossier), clNom(::pGetNomFichier(sSource));
    if (nEtats) {
        clNom.GardeNomSansExtension();
        clNom = CCheminLong(sChaineFormatee(u"%s-%d%s", clNom.pszGetTexte(), nEtats, ::pGetExtension(sSource)));
    }
    clCible.AjouteChemin(clNom.pszGetTexte());
    // The height enters the name only when the plain one is taken, so the file has to be opened to
    // compare.
    if (!nTaille || !bFichierExiste(clCible)) return clCible.pszGetTexte();
    stSourceImage stImage(CXYString(clCible.pszGetTexte()));
    const IImagePeinture* pclImage = stImage.pGetImage();
    // A file that can't be read as a picture counts as one of another height and is left alone,
    // too.
    if (pclImage && pclImage->nGetHauteur() == nTaille) return clCible.pszGetTexte();
    clNom.GardeNomSansExtension();
    clCible.ChangeNomFichier(sChaineFormatee(u"%s_%d%s", clNom.pszGetTexte(), nTaille, ::pGetExtension(sSource)));
    return clCible.pszGetTexte();
}
} // namespace

CXYString sPrendImage(const CXYString& sDossier, const CXYString& sSource, int nEtats, int nTaille)
{
    const CXYString sCible = sGetCible(sDossier, sSource, nEtats, nTaille);
    // A target that exists is returned without touching it; this also holds for the second name,
    // which sGetCible doesn't look up.
    return bFichierExiste(sCible) || bCopieImage(sCible, sSource, nEtats, nTaille) ? sCible : CXYString();
}

bool CCatalogueImagesHote::bChoisit(HWND hParent, stCHOIX& stChoix)
{
    const CXYString sCatalogue((sCheminSysteme(sDossierDonnees()) + u"\\catalogue").c_str());
    CFileDialog clDialogue(TRUE, u"png", nullptr, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST, u"Images|*.png||",
                           CWnd::FromHandle(hParent));
    // The dialog's record holds just the pointer, so sCatalogue has to live until DoModal is over.
    clDialogue.m_ofn.lpstrInitialDir = sCatalogue;
    if (clDialogue.DoModal() != IDOK) return false;

    const CXYString sSource = clDialogue.GetPathName().GetString();
    // A file that is no picture ends like a cancelled dialog, with stChoix unchanged.
    if (!stSourceImage(sSource).pGetImage()) return false;
    // With five states in the picture and at most three allowed, stChoix gets three, and a
    // catalogue picture is cut to them.
    const int nEtats = std::max(1, nEtatsImage(sSource, stChoix.nNbEtats));
    stChoix.nNbEtats = std::min(nEtats, stChoix.nEtatsMax);
    // A picture from elsewhere may be wide without having states.
    const bool bCoupe =
        stChoix.nNbEtats < nEtats && std::u16string_view(sSource.sGetChaine()).starts_with(sCatalogue.sGetChaine());
    // 0 keeps the full width, for pictures from elsewhere and for those with no state too many.
    const CXYString sCible = sPrendImage(stChoix.sRepertoire, sSource, bCoupe ? stChoix.nNbEtats : 0, stChoix.nTaille);
    stChoix.sImage = pGetNomFichier(sCible);
    return !sCible.bEstVide();
}

std::optional<stDECOR9IMAGE> pGetDecorCatalogue(const CXYString& sImage)
{
    constexpr std::u16string_view MARGE = u".marge";
    const std::u16string_view sNom = pGetNomFichier(sImage);
    // The last ".marge" counts. In "panneau.marge16.png" _wtoi reads 16 and stops at the dot; the
    // view reaches the end of the name, so its data is still terminated. No number gives 0, thus
    // no margins.
    const std::size_t n = sNom.rfind(MARGE);
    const int nMarge = n == sNom.npos ? 0 : _wtoi(sNom.substr(n + MARGE.size()).data());
    if (nMarge <= 0) return std::nullopt;
    stDECOR9IMAGE st = DECOR9IMAGE_DEFAUT;
    st.rcMarges = {nMarge, nMarge, nMarge, nMarge};
    return st;
}

// ---- By category ----------------------------------------------------------------------------------------------------

namespace {
class CImageCatalogue final : public CImplAddRefRelease<IImageCatalogueClipart>
{
public:
    CImageCatalogue(std::string sOctets, std::optional<stDECOR9IMAGE> pstDecor)
        : m_sOctets(std::move(sOctets)), m_pstDecor(pstDecor)
    {
    }
    // The bytes belong to this object: the span is good only while somebody holds it.
    std::span<const BYTE> tabGetOctets() override
    {
        return {reinterpret_cast<const BYTE*>(m_sOctets.data()), m_sOctets.size()};
    }
    std::optional<stDECOR9IMAGE> pGetDecor9Images() override { return m_pstDecor; }

private:
    const std::string m_sOctets;
    const std::optional<stDECOR9IMAGE> m_pstDecor;
};

class CServiceCatalogueImages final : public ICatalogueImages
{
public:
    void Enumere(int nCategorie, IVisiteurCatalogue& clVisiteur) override
    {
        namespace fs = std::filesystem;
        // With the error code, a category without a folder gives an empty range instead of an
        // exception.
        std::error_code clErreur;
        std::vector<fs::path> tabChemins;
        for (const auto& cl :
             fs::directory_iterator(fs::path(sDossierDonnees()) / "catalogue" / std::to_string(nCategorie), clErreur))
            if (cl.path().extension() == ".png") tabChemins.push_back(cl.path());
        // A directory is listed in no particular order.
        std::ranges::sort(tabChemins);
        for (const fs::path& clChemin : tabChemins) {
            const CXYString sImage = sCheminSysteme(clChemin.string()).c_str();
            std::string sOctets;
            if (!bLitFichierEntier(sImage, sOctets)) continue;
            // The visitor ends the listing by returning false. Files that couldn't be read never
            // reach it.
            if (!clVisiteur.bVisiteImage(clCreeCompte<CImageCatalogue>(std::move(sOctets), pGetDecorCatalogue(sImage))))
                return;
        }
    }
    void Notifie(CTReference<INotifCatalogue> clNotif) override
    {
        // The request is kept by the images of the main window; without such a window it is
        // dropped.
        if (auto* pclFenetre = DYNAMIC_DOWNCAST(CFenetreHote, AfxGetApp()->m_pMainWnd))
            pclFenetre->clGetImages().FixeDemande(std::move(clNotif));
    }
};
} // namespace

IObjetHote& clGetServiceCatalogueImages()
{
    static CServiceCatalogueImages s_cl;
    return s_cl;
}
