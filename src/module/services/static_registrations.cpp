#include "module/services/static_registrations.h"

#include "platform/mfc/wnd.h"
#include "platform/windows/user.h"

namespace {
CLIPFORMAT cfEnregistre(LPCWSTR pszNom) { return static_cast<CLIPFORMAT>(RegisterClipboardFormatW(pszNom)); }
} // namespace

const UINT g_nMsgDescUndo = RegisterWindowMessageW(u"DescUndo");
const UINT g_nMsgDescRedo = RegisterWindowMessageW(u"DescRedo");
const UINT g_nMsgValidModifEditInPlace = RegisterWindowMessageW(u"ValidModifEditInPlace");
const UINT g_nMsgAnnuleModifEditInPlace = RegisterWindowMessageW(u"AnnuleModifEditInPlace");
const UINT g_nMsgTrackingID = RegisterWindowMessageW(u"KX_TrackingID");
const UINT g_nMsgValidModif = RegisterWindowMessageW(u"ValidModif");
const UINT g_nMsgAnnuleModif = RegisterWindowMessageW(u"AnnuleModif");
const UINT g_nMsgSelecteurChampNouveau = RegisterWindowMessageW(u"SelecteurChampNouveau");
const UINT g_nMsgHitTestPipette = RegisterWindowMessageW(u"KX_HitTestPipette");
const UINT g_nMsgFichierChange = RegisterWindowMessageW(u"KXFENFILECHANGE");
const UINT g_nMsgEditeChamp = RegisterWindowMessageW(u"KXFENEDITECHAMP");

const CLIPFORMAT g_cfProjet = cfEnregistre(u"Projet Korvex / Selvar / Korvex Mobile");
const CLIPFORMAT g_cfVariable = cfEnregistre(u"Variable KorScript");
const CLIPFORMAT g_cfRegle = cfEnregistre(u"Korvex Regle");
const CLIPFORMAT g_cfGroupExp = cfEnregistre(u"KXGROUPEXP");
const CLIPFORMAT g_cfAidPageMinimal = cfEnregistre(u"KXAIDPAGEMINIMAL");
const CLIPFORMAT g_cfFenetreChamp = cfEnregistre(u"Korvex Fenetre et Champ");
const CLIPFORMAT g_cfGabarit = cfEnregistre(u"Korvex Gabarit");
const CLIPFORMAT g_cfFenetreInfoRapide = cfEnregistre(u"Korvex Fenetre InfoRapide");
const CLIPFORMAT g_cfFenetreEchelle = cfEnregistre(u"Korvex Fenetre Echelle");
const CLIPFORMAT g_cfFenetreCreationChamp = cfEnregistre(u"Korvex Fenetre CreationChamp");
const CLIPFORMAT g_cfFenetreMenuRapide = cfEnregistre(u"Korvex Fenetre MenuRapide");
const CLIPFORMAT g_cfGabaritInfoRapide = cfEnregistre(u"Korvex Gabarit InfoRapide");
const CLIPFORMAT g_cfGabaritKXGroup = cfEnregistre(u"Korvex Gabarit KXGroup");
const CLIPFORMAT g_cfKXGroup = cfEnregistre(u"CF_KXGROUP6");
const CLIPFORMAT g_cfDndBouton = cfEnregistre(u"KXDNDBOUTON");
const CLIPFORMAT g_cfSelecteurChamp = cfEnregistre(u"KXSELECTEURCHAMP");
const CLIPFORMAT g_cfWizDrag = cfEnregistre(u"KXWIZDRAG");
const CLIPFORMAT g_cfAnalyse = cfEnregistre(u"CF_KXANALYSE");
const CLIPFORMAT g_cfTexteRTF = cfEnregistre(u"Rich Text Format");
const CLIPFORMAT g_cfShellObjectOffsets = cfEnregistre(u"Shell Object Offsets");
const CLIPFORMAT g_cfObjectDescriptor = cfEnregistre(u"Object Descriptor");
const CLIPFORMAT g_cfLienObjetKX = cfEnregistre(u"Lien vers un objet KX");
const CLIPFORMAT g_cfDescription = cfEnregistre(u"KXDESCRIPTION");
const CLIPFORMAT g_cfCibleLienObjet = cfEnregistre(u"CIBLE LIENOBJET");

const STEspacementPlateforme& stGetEspacement(bool bMobile)
{
    static constexpr STEspacementPlateforme s_stBureau{6, 6, 6, 4, 6, 6, 3, 2, 4, 3, 5, 3, 5, 300, 200};
    static constexpr STEspacementPlateforme s_stMobile{8, 8, 2, 2, 8, 8, 2, 2, 2, 3, 5, 3, 5, 240, 240};
    return bMobile ? s_stMobile : s_stBureau;
}

LPCWSTR pszGetClasseBarreMenu()
{
    return AfxRegisterWndClass(CS_DBLCLKS, LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)),
                               reinterpret_cast<HBRUSH>(COLOR_MENU + 1));
}
