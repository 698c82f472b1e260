#include "dialogs/controls/mouse_cursor_choice.h"

#include "base/text/text_helpers.h"
#include "dialogs/pictures/image_browser.h"
#include "dialogs/runtime/list_rows_and_questions.h"

namespace {
constexpr const char16_t* COMBO = u"CURSEURSOURIS";
constexpr char16_t MARQUE_FICHIER = u'¤';
constexpr int IMAGES_CURSEURS = 15, COTE_IMAGE = 16;

// Row n has image n, but for the first.
constexpr struct
{
    const char16_t* pszValeur;
    UINT nIdLibelle;
} s_tabCurseurs[] = {{u"0", 4988},     {u"32512", 6008}, {u"32651", 6021}, {u"32513", 6009},  {u"32514", 6010},
                     {u"32515", 6011}, {u"32516", 6012}, {u"32642", 6013}, {u"32643", 6014},  {u"32644", 6016},
                     {u"32645", 6018}, {u"32646", 6019}, {u"32648", 6020}, {u"31000", 10515}, {u"32649", 14903}};
constexpr int NB_CURSEURS = std::size(s_tabCurseurs);
} // namespace

void CChoixCurseurSouris::RemplitCurseurs() const
{
    if (!bChampExiste(COMBO)) return;
    nImageDeclarePlanche(IMAGES_CURSEURS, u"CurseursSouris.png", COTE_IMAGE, COTE_IMAGE);
    nListeVide(COMBO);
    AjouteElementListeResValeurChaine(COMBO, s_tabCurseurs[0].nIdLibelle, s_tabCurseurs[0].pszValeur);
    for (int i = 1; i < NB_CURSEURS; ++i)
        AjouteElementListeResImageFixeValeurChaine(COMBO, s_tabCurseurs[i].nIdLibelle, i + 1,
                                                   s_tabCurseurs[i].pszValeur);
}

// Any other cursor has the last row, in place of the one before it.
void CChoixCurseurSouris::SelectionneCurseur(const char16_t* pszCurseur) const
{
    if (!bChampExiste(COMBO)) return;
    if (!pszCurseur) {
        nListeDeselectionne(COMBO);
        return;
    }
    const std::u16string_view sCurseur = *pszCurseur ? pszCurseur : s_tabCurseurs[0].pszValeur;
    int i = 0;
    while (i < NB_CURSEURS && sCurseur != s_tabCurseurs[i].pszValeur) ++i;
    if (i == NB_CURSEURS) {
        if (nListeNombre(COMBO) > NB_CURSEURS) nListeSupprime(COMBO, NB_CURSEURS + 1);
        const std::u16string sFichier(sCurseur.substr(sCurseur.find_last_of(u"¤/\\") + 1));
        AjouteElementListeTexteValeurChaine(COMBO, sFichier.c_str(), nullptr, pszCurseur);
    }
    nListeSelectionne(COMBO, i + 1);
}

bool CChoixCurseurSouris::bLitCurseur(CXYString& sCurseur) const
{
    if (!bChampExiste(COMBO) || nListeSelectionN(COMBO, 1) < 1) return false;
    sCurseur = sListeValeurSelectionnee(COMBO);
    return true;
}

void CChoixCurseurSouris::ChoisitFichierCurseur(const CXYString& sRepertoire) const
{
    char16_t szChemin[CParcoursImageFen::nTAILLE_CHEMIN_IMAGE] = {};
    if (CXYString sCurseur; bLitCurseur(sCurseur) && sCurseur.sGetChaine()[0] == MARQUE_FICHIER)
        nCopieChaineCapacite(szChemin, CParcoursImageFen::nTAILLE_CHEMIN_IMAGE, sCurseur.sGetChaine() + 1);
    CParcoursImageFen clParcours;
    clParcours.AjouteRepertoire(sRepertoire);
    if (clParcours.ChoisitImage(szChemin) && *szChemin)
        SelectionneCurseur((MARQUE_FICHIER + std::u16string(szChemin)).c_str());
}
