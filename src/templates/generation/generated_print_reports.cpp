/*
 * Copies the master's print reports into the generated template's folder, recolours them, points
 * their pictures at the template's own and draws a GIF preview where the master has a report for
 * it. GenereEtats drives the run: control templates are copied in and stay until it returns, the
 * source folder's own report files follow, and then two passes go over the master's reports, one
 * for the reports and one for the previews. Both passes use RecoloreEtat, which opens a copy on
 * disk through the host's report service, edits its elements and saves it.
 */
#include "templates/generation/generated_print_reports.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "base/ui/progress_gauge.h"
#include "base/values/variant_value.h"
#include "platform/host/interface/tools/report_editor.h"
#include "templates/generation/colour_markers.h"
#include "templates/generation/generated_folder.h"
#include "templates/generation/generated_images.h"
#include "templates/generation/generation_reports.h"
#include "templates/model/template_manager.h"

namespace {
constexpr UINT TEXTE_ETATS = 18025;

// Can be null. GenereEtats stops on that before it calls any other function here, and they rely on
// it.
IServiceEtatsHote* pGetServiceEtats() { return nAppelleApplicationHote<IServiceEtatsHote>(SERVICE_ETATS); }

// Beside the template, named after its prefix.
CXYString sCheminEtat(const stETATGENERATION& st, const CXYString& sFichier, const char16_t* pszExtension)
{
    CCheminLong clNom(pGetNomFichier(sFichier));
    clNom.ChangeExtension(pszExtension);
    // With the prefix "Blue", "Bill.kxe" and the extension ".gif" give "BlueBill.gif" in the
    // destination folder.
    return sCheminDestination(st, sColle({st.stParametres.sPrefixe, clNom}));
}

// Names that begin with "$" are those of somebody's working copies.
std::vector<CXYString> tabGetModeles(const CXYString& sDossier, const char16_t* pszMotif)
{
    std::vector<CXYString> tab = tabGetFichiers(sDossier, pszMotif, false);
    // The first character of the bare name decides: "$Bill.kxe" goes, "Bill$.kxe" stays, whatever
    // the folder is called.
    std::erase_if(tab, [](const CXYString& s) { return *pGetNomFichier(s) == u'$'; });
    return tab;
}

// The control templates that reports are made with, for as long as that takes. A file that lies there already stays.
class CModelesProvisoires
{
public:
    explicit CModelesProvisoires(const stETATGENERATION& st)
    {
        for (const CXYString& s :
             tabGetModeles(sSousDossier(st.stParametres.sSource, {u"Modele", u"Template"}), u"*.kte"))
            if (CXYString sCopie = sCheminDestination(st, pGetNomFichier(s));
                !bCheminExiste(sCopie) && bCopieOrdinaire(s, sCopie))
                m_tabCopies.push_back(std::move(sCopie));
    }
    // A second owner would delete the copies while the first still needs them.
    CModelesProvisoires(const CModelesProvisoires&) = delete;
    CModelesProvisoires& operator=(const CModelesProvisoires&) = delete;
    ~CModelesProvisoires()
    {
        for (const CXYString& s : m_tabCopies) bSupprimeFichierForce(s, nullptr);
    }

private:
    std::vector<CXYString> m_tabCopies;
};

void RecoloreElement(const stETATGENERATION& st, IElementEtat* pclElement)
{
    for (const int nId : {PROPETAT_COULEURTEXTE, PROPETAT_COULEURFOND}) {
        CAny clValeur;
        if (!pclElement || !pclElement->bLitProprieteElementEtat(nId, clValeur)) continue;
        // The index of a marker is also its place in the palette: a value recognised as marker 3
        // becomes tabCouleurs[3]. A negative index means an ordinary colour, which stays.
        const int nMarqueur = nIndiceMarqueurValeur(st, clValeur);
        if (nMarqueur < 0) continue;
        clValeur.AffecteEntierNonSigne(st.stParametres.tabCouleurs[static_cast<std::size_t>(nMarqueur)]);
        pclElement->EcritProprieteElementEtat(nId, clValeur);
    }
}

void RenommeImageElementEtat(const stETATGENERATION& st, IElementEtat* pclElement)
{
    CTStringPL clImages;
    if (pclElement && pclElement->bLitTexteMultilingueElementEtat(PROPETAT_IMAGE, clImages) &&
        bRenommeImagesTexte(st, clImages))
        pclElement->EcritTexteMultilingueElementEtat(PROPETAT_IMAGE, clImages);
}

void RecoloreEtat(stETATGENERATION& st, const CXYString& sEtat)
{
    const auto pclEtat = pGetServiceEtats()->pOuvreEtat(sEtat);
    if (!pclEtat) return;
    CCheminLong clNom(pGetNomFichier(sEtat));
    clNom.ChangeExtension(nullptr);
    pclEtat->EcritProprieteEtat(PROPETAT_NOM, CAny(clNom.pszGetTexte()));
    pclEtat->FixeRepertoireImagesEtat(st.stParametres.sDestination);
    // A report hands out its elements through two getters. Each is asked for 0, 1, 2 and so on
    // until it returns null.
    for (const auto pfn : {&IEtatOuvert::pGetElementEtat, &IEtatOuvert::pGetElementEtatListe2})
        for (int i = 0; IElementEtat* pclElement = ((*pclEtat).*pfn)(i); ++i) {
            RecoloreElement(st, pclElement);
            RenommeImageElementEtat(st, pclElement);
        }
    if (!pclEtat->bEnregistreEtat()) AbandonneFichier(st, sEtat);
}

void TraiteEtatGenere(stETATGENERATION& st, const CXYString& sModele)
{
    constexpr int NB_ETAPES = 2;
    const CXYString sEtat = sCheminEtat(st, sModele, pGetExtension(sModele));
    if (!bCopieOrdinaire(sModele, sEtat)) return AbandonneFichier(st, sEtat);
    AjouteFichierGenere(st, pGetNomFichier(sEtat));
    CJaugeProgression clJauge(st.hParent, TEXTE_ETATS, NB_ETAPES);
    // The tool works on the file by its path, so it runs before RecoloreEtat opens and saves the
    // same file. Without a tool the report is still recoloured.
    if (const auto pclOutil = pGetServiceEtats()->pCreeOutilEtat()) pclOutil->bTraiteFichierEtat(sEtat);
    clJauge.Avance();
    RecoloreEtat(st, sEtat);
    clJauge.Avance();
}

// From the report that the master has for it, in the template's colours.
void GenereApercuEtat(stETATGENERATION& st, const CXYString& sEtat)
{
    const CXYString sVisu = sSousDossier(sGetRepertoire(st.stParametres.sMaitre), {u"PourVisu", u"ForVisu"}),
                    sModele = sCheminDans(sVisu, pGetNomFichier(sEtat)), sImage = sCheminEtat(st, sEtat, u".gif");
    // Folder, report and tool are checked in one go: a null tool stands for each reason to make no
    // preview.
    const auto pclOutil = !sVisu.bEstVide() && bFichierExiste(sModele) ? pGetServiceEtats()->pCreeOutilEtat() : nullptr;
    // The extension keeps this working copy apart from the finished report of the same name, which
    // the first pass has made.
    const CXYString sProvisoire = sCheminEtat(st, sEtat, u".~kxe");
    if (!pclOutil || !bCopieOrdinaire(sModele, sProvisoire)) return;
    RecoloreEtat(st, sProvisoire);
    // The older picture goes first. If the preview then fails, no outdated one stays under that
    // name.
    if (bFichierExiste(sImage)) bSupprimeFichierForce(sImage, nullptr);
    if (pclOutil->bCreeApercuEtat(sProvisoire, sImage)) AjouteFichierGenere(st, pGetNomFichier(sImage));
    bSupprimeFichierForce(sProvisoire, nullptr);
}
} // namespace

void GenereEtats(stETATGENERATION& st)
{
    const CXYString sMaitre = sSousDossier(sGetRepertoire(st.stParametres.sMaitre), {u"Etat", u"Report"});
    // Without the service or a report of the master's nothing is done, not even the copying of the
    // source folder's files.
    if (!pGetServiceEtats() || tabGetFichiers(sMaitre, u"*.kxe", false).empty()) return;
    const std::vector<CXYString> tabEtats = tabGetModeles(sMaitre, u"*.kxe");
    // Named, so that it lives to the end of the function: both passes run with the copies in
    // place.
    const CModelesProvisoires clModeles(st);
    for (const CXYString& s : tabGetFichiers(sSousDossier(st.stParametres.sSource, {u"Etat", u"Report"}), u"*", false))
    {
        CXYString sNom;
        NommeFichierGenere(st, {}, pGetNomFichier(s), nullptr, &sNom);
        if (bCopieOrdinaire(s, sCheminDestination(st, sNom))) AjouteFichierGenere(st, sNom);
    }

    // Three reports make six steps: first the three reports, then their three previews.
    CJaugeProgression clJauge(st.hParent, TEXTE_ETATS, 2 * static_cast<int>(tabEtats.size()));
    for (const auto pfn : {TraiteEtatGenere, GenereApercuEtat})
        for (const CXYString& s : tabEtats) {
            clJauge.FixeEtape(pGetNomFichier(s));
            pfn(st, s);
            clJauge.Avance();
        }
}

bool bRenommeImagesTexte(const stETATGENERATION& st, CTStringPL& clTextes)
{
    CXYString sPremiere;
    for (int i = 0; i < clTextes.nGetNb(); ++i) {
        CTStringML& cl = clTextes.clGetElement(i);
        if (cl.m_clTexte.bEstVide()) continue;
        CXYString sChemin;
        NommeFichierGenere(st, cl.m_clTexte.pszGetChaine(), {}, &sChemin, nullptr);
        const CXYString sNouveau = sCheminDestination(st, pGetNomFichier(sChemin));
        cl.m_clTexte = sNouveau.sGetChaine();
        if (sPremiere.bEstVide()) sPremiere = sNouveau;
    }
    // A second pass is needed because an empty language may come before the first filled one: of
    // empty, A and B, the first takes the new path of A.
    for (int i = 0; i < clTextes.nGetNb() && !sPremiere.bEstVide(); ++i)
        if (CTString& cl = clTextes.clGetElement(i).m_clTexte; cl.bEstVide()) cl = sPremiere.sGetChaine();
    return !sPremiere.bEstVide();
}
