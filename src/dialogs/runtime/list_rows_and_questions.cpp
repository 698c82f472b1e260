#include "dialogs/runtime/list_rows_and_questions.h"

#include "base/buffers/growable_buffer.h"
#include "base/files/memory_streams.h"
#include "base/host/host_services.h"
#include "dialogs/fields/worker_thread_cells.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/image_component.h"
#include "platform/mfc/wnd.h"

#include <string>
#include <vector>

// ---- Rows ----------------------------------------------------------------------------------------------------------

namespace {

constexpr char16_t MARQUE = 0x1B;

CXYString sDe(const std::u16string& s) { return {s.data(), static_cast<int>(s.size())}; }

CXYString sCachee(std::u16string_view sValeur)
{
    std::u16string s{MARQUE, u'K'};
    s += sValeur;
    s += {MARQUE, u'K'};
    return sDe(s);
}

CXYString sImageOuNom(const char16_t* pszImage)
{
    if (!pszImage || !*pszImage) return {};
    return pszImage[0] == MARQUE && pszImage[1] == u'B' ? CXYString(pszImage) : sImageElementNommee(pszImage);
}

int nAjoute(const char16_t* pszListe, const CXYString& sElement)
{
    return nListeAjoute(pszListe, sElement.sGetChaine());
}

} // namespace

CXYString sImageElement(int nListe, int nIndice)
{
    return sDe(sFormate(u"\x1B"
                        u"B%d[%d]",
                        nListe, nIndice));
}
CXYString sImageElementNommee(const char16_t* pszImage)
{
    return sDe(sFormate(u"\x1B"
                        u"BN%s[]",
                        pszImage));
}
CXYString sValeurCachee(int nValeur) { return sCachee(sFormate(u"%d", nValeur)); }
CXYString sValeurCachee(const void* pValeur) { return sCachee(sFormatePointeur(pValeur).sGetChaine()); }

CXYString sValeurCachee(const char16_t* pszValeur)
{
    std::u16string sDoublee;
    for (const char16_t c : std::u16string_view(pszValeur ? pszValeur : u"")) sDoublee.append(c == u'\\' ? 2 : 1, c);
    return sCachee(sDoublee);
}

CXYString sElementListe(const CXYString& sImage, const CXYString& sTexte, const CXYString& sValeur)
{
    std::u16string s = sImage.sGetChaine();
    if (!s.empty() && !sTexte.bEstVide()) s += u' ';
    s += sTexte.sGetChaine();
    s += sValeur.sGetChaine();
    return sDe(s);
}

int AjouteElementListeRes(const char16_t* pszListe, UINT nId) { return nAjoute(pszListe, sTexteRessource(nId)); }
int AjouteElementListeResValeur(const char16_t* pszListe, UINT nId, int nValeur)
{
    return nAjoute(pszListe, sElementListe({}, sTexteRessource(nId), sValeurCachee(nValeur)));
}
int AjouteElementListeResValeurChaine(const char16_t* pszListe, UINT nId, const char16_t* pszValeur)
{
    return nAjoute(pszListe, sElementListe({}, sTexteRessource(nId), sValeurCachee(pszValeur)));
}
int AjouteElementListeResImage(const char16_t* pszListe, UINT nId, int nListeImages, int nImage)
{
    return nAjoute(pszListe, sElementListe(sImageElement(nListeImages, nImage), sTexteRessource(nId), {}));
}
int AjouteElementListeResImageValeur(const char16_t* pszListe, UINT nId, int nListeImages, int nImage, int nValeur)
{
    return nAjoute(pszListe,
                   sElementListe(sImageElement(nListeImages, nImage), sTexteRessource(nId), sValeurCachee(nValeur)));
}
int AjouteElementListeResImageFixeValeurChaine(const char16_t* pszListe, UINT nId, int nImage,
                                               const char16_t* pszValeur)
{
    constexpr int LISTE_FIXE = 15;
    return nAjoute(pszListe,
                   sElementListe(sImageElement(LISTE_FIXE, nImage), sTexteRessource(nId), sValeurCachee(pszValeur)));
}
int AjouteElementListeResImageNommeeValeurChaine(const char16_t* pszListe, UINT nId, const char16_t* pszImage,
                                                 const char16_t* pszValeur)
{
    return nAjoute(pszListe,
                   sElementListe(sImageElementNommee(pszImage), sTexteRessource(nId), sValeurCachee(pszValeur)));
}
int AjouteElementListeValeur(const char16_t* pszListe, const char16_t* pszTexte, int nValeur)
{
    return nAjoute(pszListe, sElementListe({}, pszTexte, sValeurCachee(nValeur)));
}
int AjouteElementListeValeurPointeur(const char16_t* pszListe, const char16_t* pszTexte, const void* pValeur)
{
    return nAjoute(pszListe, sElementListe({}, pszTexte, sValeurCachee(pValeur)));
}
int AjouteElementListeImage(const char16_t* pszListe, const char16_t* pszTexte, int nListeImages, int nImage)
{
    return nAjoute(pszListe, sElementListe(sImageElement(nListeImages, nImage), pszTexte, {}));
}
int AjouteElementListeImageValeur(const char16_t* pszListe, const char16_t* pszTexte, int nListeImages, int nImage,
                                  int nValeur)
{
    return nAjoute(pszListe, sElementListe(sImageElement(nListeImages, nImage), pszTexte, sValeurCachee(nValeur)));
}
int AjouteElementListeTexteValeurChaine(const char16_t* pszListe, const char16_t* pszTexte, const char16_t* pszImage,
                                        const char16_t* pszValeur)
{
    return nAjoute(pszListe, sElementListe(sImageOuNom(pszImage), pszTexte, sValeurCachee(pszValeur)));
}
int InsereElementListeValeur(const char16_t* pszListe, int nPosition, const char16_t* pszTexte, int nValeur)
{
    return nListeInsere(pszListe, sElementListe({}, pszTexte, sValeurCachee(nValeur)).sGetChaine(), nPosition);
}
int InsereElementListeTexteValeurChaine(const char16_t* pszListe, int nPosition, const char16_t* pszTexte,
                                        const char16_t* pszImage, const char16_t* pszValeur)
{
    return nListeInsere(pszListe, sElementListe(sImageOuNom(pszImage), pszTexte, sValeurCachee(pszValeur)).sGetChaine(),
                        nPosition);
}

// ---- Questions -----------------------------------------------------------------------------------------------------

namespace {

int nDemande(const char16_t* pszProcedure, int nIcone, const char16_t* pszMessage,
             std::span<const CXYString> tabBoutons)
{
    constexpr int CODE_USUEL = 10, ARGUMENTS_FIXES = 4;
    EmpileKSE(pszProcedure);
    EmpileKSE(CODE_USUEL);
    EmpileKSE(nIcone);
    EmpileKSE(pszMessage);
    for (const CXYString& sBouton : tabBoutons) EmpileKSE(sBouton);
    return nAppelHoteAppelle(0, 0, 0, ARGUMENTS_FIXES + static_cast<int>(tabBoutons.size()));
}

void FixeParentQuestion()
{
    HWND hParent = pHandleFenetreEnCours();
    if (!hParent && AfxGetMainWnd()) hParent = AfxGetMainWnd()->m_hWnd;
    nAppelHoteSetParent(hParent);
}

// The first line, which the text then lacks.
CXYString sPrendLigne(std::u16string_view& sTexte)
{
    const size_t nFin = std::min(sTexte.find(u'\n'), sTexte.size());
    std::u16string_view sLigne = sTexte.substr(0, nFin);
    sTexte.remove_prefix(std::min(nFin + 1, sTexte.size()));
    if (sLigne.ends_with(u'\r')) sLigne.remove_suffix(1);
    return {sLigne.data(), static_cast<int>(sLigne.size())};
}

constexpr const char16_t* PROCEDURES[] = {u"KFQuestion2Btn", u"KFQuestion3Btn", u"KFQuestion4Btn", u"KFQuestion5Btn"};
constexpr int MIN_BOUTONS = 2, MAX_BOUTONS = 5;

} // namespace

int nQuestion(const char16_t* pszTitre, const char16_t* pszMessage, std::span<const CXYString> tabBoutons, int nIcone)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    const int nReponse = pclHote ? pclHote->nReponseQuestion(pszMessage) : 0;
    const int nBoutons = static_cast<int>(tabBoutons.size());
    if (nReponse > 0) return nReponse;
    if (nBoutons < MIN_BOUTONS || nBoutons > MAX_BOUTONS) return 1;

    FixeParentQuestion();
    if (pszTitre) nAppelleKSE(1, 96, 0, pszTitre);
    int nCode = nDemande(PROCEDURES[nBoutons - MIN_BOUTONS], nIcone, pszMessage, tabBoutons);
    if (nCode != 0 && nBoutons == MIN_BOUTONS && nCodeErreurKSE() == KSE_ERREUR_FENETRE) {
        nAppelHoteReprise();
        nCode = nDemande(u"KXOutil.CollDialogue.Question2Btn", nIcone, pszMessage, tabBoutons);
    }
    return nCode == 0 ? nResultatEntierKSE() : 0;
}

int nAfficheQuestionRes(int nBoutons, int nIcone, UINT nId, CListeArguments clArguments)
{
    if (nBoutons < MIN_BOUTONS || nBoutons > MAX_BOUTONS) return 1;
    CXYString sTout;
    bFormateRessourceXYV(nId, sTout, clArguments);
    std::u16string_view sReste(sTout.sGetChaine());
    CXYString sTitre = sPrendLigne(sReste);
    IApplicationHote* pclHote = pGetApplicationHote();
    if (sTitre.bEstVide() && pclHote) sTitre = pclHote->sGetNomProduit();
    std::vector<CXYString> tabBoutons;
    while (static_cast<int>(tabBoutons.size()) < nBoutons) tabBoutons.push_back(sPrendLigne(sReste));
    return nQuestion(sTitre.sGetChaine(), CXYString(sReste.data(), static_cast<int>(sReste.size())).sGetChaine(),
                     tabBoutons, nIcone);
}

bool bLitCocheNPA(UINT nIdMessage)
{
    return nExecuteProcedure(u"SQ_bLitCocheNPA", u"kxfen.dll", sTexteRessource(nIdMessage)) == 0 &&
           nResultatEntierKSE() != 0;
}

void EcritCocheNPA(UINT nIdMessage)
{
    nExecuteProcedure(u"SQ_EcritCocheNPA", u"kxfen.dll", sTexteRessource(nIdMessage));
}

// ---- Values --------------------------------------------------------------------------------------------------------

namespace {

bool bEcritOctets(const char16_t* pszChamp, int nIndice, const void* pOctets, LONGLONG llNombre)
{
    const int nNombre = static_cast<int>(llNombre);
    return (nIndice == -1 ? EcritValeurChampTypee(pszChamp, pOctets, nNombre)
                          : EcritValeurChampIndTypee(pszChamp, nIndice, pOctets, nNombre)) == 0;
}

} // namespace

bool ChargeFichierDansChamp(const char16_t* pszChamp, int nIndice, const char16_t* pszChemin)
{
    OnStack<CDiskFile> clFichier;
    if (!clFichier.nOuvre(pszChemin, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0)) return false;
    const LONGLONG llTaille = clFichier.nGetTaille();
    if (llTaille < 0 || llTaille > INT_MAX) return false;
    CSimpleBuffer clContenu(static_cast<DWORD>(llTaille));
    return (llTaille == 0 || clFichier.nLit(clContenu.pGetDonnees(), clContenu.nGetTaille())) &&
           bEcritOctets(pszChamp, nIndice, clContenu.pGetDonnees(), llTaille);
}

bool AfficheExportDansChamp(const char16_t* pszChamp, int nIndice, const std::function<bool(IXStream&)>& fExporte)
{
    OnStack<CMemoryStream> clFlux;
    return clFlux.nOuvre(u"", GENERIC_READ | GENERIC_WRITE, 0, CREATE_ALWAYS, 0) && fExporte(clFlux) &&
           bEcritOctets(pszChamp, nIndice, clFlux.pGetDonnees(), clFlux.nGetTaille());
}

bool AfficheImageExportDansChamp(const char16_t* pszChamp, int nIndice, const IImagePeinture& clImage)
{
    const SIZE taille = nIndice == -1 ? SIZE{nLitPropEntierChamp(pszChamp, PROP_LARGEURVIVANTE),
                                             nLitPropEntierChamp(pszChamp, PROP_HAUTEURVIVANTE)}
                                      : SIZE{nLitPropEntierChampInd(pszChamp, nIndice, PROP_LARGEURVIVANTE),
                                             nLitPropEntierChampInd(pszChamp, nIndice, PROP_HAUTEURVIVANTE)};
    CXYBuffer clOctets;
    return clImageReduite(clImage, taille).nLitBinaire(&clOctets) == ANY_OK &&
           bEcritOctets(pszChamp, nIndice, clOctets.pGetDonnees(), clOctets.nGetLongueur());
}

CBasculeProprieteChamp::CBasculeProprieteChamp(const char16_t* pszChamp)
    : m_sChamp(pszChamp), m_bRetablit(nLitPropEntierChamp(pszChamp, PROP_AFFICHAGEACTIF) != 0)
{
    if (m_bRetablit) EcritPropChamp(pszChamp, PROP_AFFICHAGEACTIF, false);
}

CBasculeProprieteChamp::~CBasculeProprieteChamp()
{
    if (m_bRetablit) EcritPropChamp(m_sChamp.sGetChaine(), PROP_AFFICHAGEACTIF, true);
}
