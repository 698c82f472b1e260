/*
 * Walks the folders of the shared root and the project root for style files and turns each
 * accepted file into an item that knows its name, generation and origin. GetListeGabarits first
 * compares the roots that the manager tells now with the remembered ones, drops what belongs to a
 * root that changed, lets Rafraichit rescan a stale list, and hands out a copy without the masked
 * items. Marking, sorting and rescanning work on the kept list, while the two filters change only
 * the list their caller passes in.
 */
#include "templates/model/template_enumeration.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "module/services/module_state.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/windows/file.h"
#include "platform/windows/user.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_name.h"

#include <algorithm>
#include <string>
#include <tuple>

namespace {
using CItem = CTReference<CEnumGabaritItem>;

bool bMemeTexte(const char16_t* pszA, const char16_t* pszB) { return !nCompareChaine(pszA, pszB, COMPARE_SANS_CASSE); }

bool bRepertoireGabaritAccepte(const char16_t* pszNom)
{
    static constexpr const char16_t* s_tabExclus[] = {u"cache.gestion de sources", u"KX", u"ZT", u"YR"};
    return std::ranges::none_of(s_tabExclus, [&](const char16_t* psz) { return bMemeTexte(psz, pszNom); });
}

// Gives full paths of files only, in the order the file system tells them; an empty result means
// that nothing matched.
std::vector<CXYString> tabGetFichiers(const CXYString& sRepertoire, const char16_t* pszMotif)
{
    std::vector<CXYString> tabChemins;
    CRechercheFichier st;
    for (int b = bPremierFichier(sCheminDans(sRepertoire, pszMotif), st, 0, FILE_ATTRIBUTE_DIRECTORY); b;
         b = bFichierSuivant(st))
        tabChemins.push_back(sCheminDans(sRepertoire, st.szNom));
    return tabChemins;
}

// Cuts from an opening mark through its closing mark, both included, and then searches again from
// the start. With K as both marks, "aKxyzKb" becomes "ab". An opening mark without a closing one
// ends the work and stays in the text.
void RetireSections(std::u16string& sTexte, std::u16string_view sDebut, std::u16string_view sFin)
{
    for (std::size_t nDebut; (nDebut = sTexte.find(sDebut)) != sTexte.npos;) {
        const std::size_t nFin = sTexte.find(sFin, nDebut + sDebut.size());
        if (nFin == sTexte.npos) return;
        sTexte.erase(nDebut, nFin + sFin.size() - nDebut);
    }
}

// Orders by origin, the project's (-2) before the shared (-1), then by category, edition and
// generation, and last by shown name. From generation 25 on the newest comes first: 27 gives -27
// and precedes 25. Older ones all give 0, so they follow together and only their names order them.
bool bAvant(const CItem& clA, const CItem& clB)
{
    constexpr int GENERATION_RECENTE = 25;
    const auto stRang = [](const CEnumGabaritItem& cl) {
        // The array is static because the tuple holds positions in it, which are compared after
        // the lambda has returned. A category that isn't listed gets the end position and so sorts
        // last.
        static constexpr int s_tabCategories[] = {CEnumGabaritItem::UTILISATEUR, CEnumGabaritItem::ACTUEL,
                                                  CEnumGabaritItem::AUTRE};
        return std::tuple(-cl.eGetOrigine(), std::ranges::find(s_tabCategories, cl.nGetCategorie()),
                          cl.GetNomGabarit().nEditionEffective(),
                          cl.nGetGeneration() >= GENERATION_RECENTE ? -cl.nGetGeneration() : 0);
    };
    if (stRang(*clA) != stRang(*clB)) return stRang(*clA) < stRang(*clB);
    return nCompareChaine(clA->sGetNomAffiche(), clB->sGetNomAffiche(), COMPARE_SANS_CASSE) < 0;
}

bool bEstCourant(const CItem& cl, const CNomEdition* pclCourant)
{
    return pclCourant && cl->GetNomGabarit().bEgal(*pclCourant);
}

bool bDisparu(const CItem& cl) { return !bFichierExiste(cl->sGetChemin()); }
} // namespace

// A project with a mobile target uses the templates of both editions.
int nGetEditionsUtilisees()
{
    // The configurations end at the first null. One without a platform is passed over; without a
    // project, or with desktop targets alone, the mode of the module decides.
    if (IProjetHote* pclProjet = pGetProjetCourant())
        for (int i = 0; IConfigurationProjet* pcl = pclProjet->pGetConfiguration(i); ++i)
            if (const auto clCible = pcl->pGetPlateforme(); clCible && clCible->nGetCode() != PLATEFORME_BUREAU)
                return EDITION_BUREAU | EDITION_MOBILE;
    return g_bModeMobile ? EDITION_MOBILE : EDITION_BUREAU;
}

// pszNom points into sDossier behind the prefix, so comparing the two pointers tells whether there
// was one. If not, the answer is 0 whatever nGeneration holds. psNom must not be sDossier itself,
// as it is written before that comparison.
int DecoupeNomGeneration(const CXYString& sDossier, CXYString* psNom)
{
    int nGeneration = 0;
    const char16_t* pszNom = pszSautePrefixeVersion(sDossier, &nGeneration);
    if (psNom) *psNom = pszNom;
    return pszNom == sDossier.sGetChaine() ? 0 : nGeneration;
}

// ---- Items ----------------------------------------------------------------------------------------------------------

CItem CEnumGabaritItem::pCreeElementDepuisChemin(const CXYString& sChemin)
{
    const CItem clItem = clCreeCompte<CEnumGabaritItem>();
    clItem->m_sChemin = sChemin;
    if (!clItem->m_clNom.bLitDepuisChemin(sChemin)) return nullptr;
    clItem->m_nGeneration = DecoupeNomGeneration(clItem->m_clNom.sNom, &clItem->m_sNomAffiche);
    // The file must be named like the shown name, without the generation: for the name "250 Bleu",
    // Bleu.sty is accepted and "250 Bleu.sty" gives null. The origin stays AILLEURS until
    // ParcourtRacine sets it.
    CCheminLong clNom(sChemin);
    clNom.GardeNomSansExtension();
    return bMemeChemin(clNom, clItem->m_sNomAffiche) ? clItem : nullptr;
}

CItem CEnumGabaritItem::pCreeElementDepuisNom(const CNomEdition& clNom, const CXYString& sTexte)
{
    const CItem clItem = clCreeCompte<CEnumGabaritItem>();
    clItem->m_sChemin = clNom.sNom;
    clItem->m_clNom = clNom;
    // Setting the category here keeps nGetCategorie from looking for an .ini beside a path that is
    // merely a name.
    clItem->m_nCategorie = SANS_FICHIER;
    std::u16string sSansBalises = sTexte.sGetChaine();
    RetireSections(sSansBalises, u"\033K", u"\033K");
    RetireSections(sSansBalises, u"\033B", u"]");
    // A given text is shown as it is, without its marked sections, and the generation stays 0.
    // Only without a text is the name split into generation and shown name.
    if (sTexte.bEstVide())
        clItem->m_nGeneration = DecoupeNomGeneration(clNom.sNom, &clItem->m_sNomAffiche);
    else
        clItem->m_sNomAffiche = sSansBalises.c_str();
    return clItem;
}

int CEnumGabaritItem::nGetCategorie() const
{
    constexpr int PREMIERE_ACTUELLE = 14, PREMIERE_ACTUELLE_MOBILE = 18;
    if (m_nCategorie != 0) return m_nCategorie;
    if (m_nGeneration >= (g_bModeMobile ? PREMIERE_ACTUELLE_MOBILE : PREMIERE_ACTUELLE)) return m_nCategorie = ACTUEL;
    CCheminLong clMarque(m_sChemin);
    clMarque.ChangeExtension(u".ini");
    return m_nCategorie =
               GetPrivateProfileIntW(u"GABARIT", u"GABARITUTILISATEUR", 0, clMarque) == 1 ? UTILISATEUR : AUTRE;
}

// ---- The list -------------------------------------------------------------------------------------------------------

void CEnumGabarit::ParcourtEditionDansTableau(CListeGabarits& tabGabarits, const CXYString& sRepertoire)
{
    CRechercheFichier st;
    for (int b = bPremierFichier(sCheminDans(sRepertoire, u"*"), st, FILE_ATTRIBUTE_DIRECTORY, 0); b;
         b = bFichierSuivant(st))
    {
        if (!bRepertoireGabaritAccepte(st.szNom)) continue;
        const CXYString sDossier = sCheminDans(sRepertoire, st.szNom);
        std::vector<CXYString> tabChemins = tabGetFichiers(sDossier, u"*.sty");
        // The .gab files count only in a folder that has no .sty at all, so a template that has
        // both forms isn't listed twice.
        if (tabChemins.empty()) tabChemins = tabGetFichiers(sDossier, u"*.gab");
        for (const CXYString& sChemin : tabChemins) {
            const auto bConnu = [&](const CItem& cl) { return bMemeChemin(cl->sGetChemin(), sChemin); };
            // A path already in the list keeps its item, and with it the origin and the category
            // worked out before. That lets Rafraichit walk the same roots again.
            if (*pGetNomFichier(sChemin) == u'$' || std::ranges::any_of(tabGabarits, bConnu)) continue;
            if (CItem clItem = CEnumGabaritItem::pCreeElementDepuisChemin(sChemin)) tabGabarits.push_back(clItem);
        }
    }
}

void CEnumGabarit::ParcourtRacine(const CXYString& sRacine, CEnumGabaritItem::eORIGINE eOrigine)
{
    if (sRacine.bEstVide()) return;
    const std::size_t nAvant = m_tabGabarits.size();
    for (const CXYString& sEdition : tabGetRepertoiresEditions(sRacine))
        ParcourtEditionDansTableau(m_tabGabarits, sEdition);
    // The walk only appends, so the items from nAvant on are the new ones. Earlier items keep
    // their origin, even if this root contains them, too.
    for (const CItem& cl : m_tabGabarits | std::views::drop(nAvant)) cl->m_eOrigine = eOrigine;
}

void CEnumGabarit::LieGabaritsMasques()
{
    // Sets the mark anew on each item, so a shared template shows again once the project's
    // template of that name is gone.
    for (const CItem& cl : m_tabGabarits)
        cl->m_bMasque = cl->m_eOrigine == CEnumGabaritItem::PARTAGE && std::ranges::any_of(m_tabGabarits, [&](auto& a) {
                            return a->m_eOrigine == CEnumGabaritItem::PROJET && a->m_clNom.bEgal(cl->m_clNom);
                        });
}

void CEnumGabarit::Rafraichit()
{
    // Vanished files leave before the walks add new ones. Masking needs both roots in the list, so
    // it comes after the second walk.
    std::erase_if(m_tabGabarits, bDisparu);
    ParcourtRacine(m_sPartages, CEnumGabaritItem::PARTAGE);
    ParcourtRacine(m_sProjet, CEnumGabaritItem::PROJET);
    LieGabaritsMasques();
    std::ranges::stable_sort(m_tabGabarits, bAvant);
    m_bPerimee = m_sProjet.bEstVide(); // without a project nobody tells of changes
}

CListeGabarits CEnumGabarit::GetListeGabarits()
{
    const CXYString sPartages = pGetGabaritManager()->GetRepertoireGabaritsPartage();
    CXYString sProjet;
    pGetGabaritManager()->bGetRepertoireGabaritsProjet(sProjet);
    // Vide forgets both roots, so the project comparison that follows sees an empty one and clears
    // the project's items as well if there is a project. The new roots must be stored after both
    // comparisons, or no change would be noticed.
    if (!bMemeCheminSansAntislashFinal(sPartages, m_sPartages)) Vide();
    if (!bMemeChemin(sProjet, m_sProjet)) OublieGabaritsProjet();
    m_sPartages = sPartages;
    m_sProjet = sProjet;
    if (m_bPerimee || m_tabGabarits.empty() || std::ranges::any_of(m_tabGabarits, bDisparu)) Rafraichit();

    CListeGabarits tabVisibles = m_tabGabarits;
    std::erase_if(tabVisibles, [](const CItem& cl) { return cl->m_bMasque; });
    return tabVisibles;
}

CItem CEnumGabarit::pChercheOuCreeElement(const CNomEdition& clNom, const CXYString& sTexte)
{
    // Looks in the visible list, then asks the manager for a file elsewhere, and at last makes an
    // item without a file, so the caller gets an item in each case. Items made here aren't added
    // to the list.
    for (const CItem& cl : GetListeGabarits())
        if (cl->m_clNom.bEgal(clNom)) return cl;
    CXYString sChemin;
    if (pGetGabaritManager()->bExisteGabarit(clNom, &sChemin))
        if (CItem clItem = CEnumGabaritItem::pCreeElementDepuisChemin(sChemin)) return clItem;
    return CEnumGabaritItem::pCreeElementDepuisNom(clNom, sTexte);
}

void CEnumGabarit::OublieGabaritsProjet()
{
    std::erase_if(m_tabGabarits, [](const CItem& cl) { return cl->m_eOrigine == CEnumGabaritItem::PROJET; });
    m_sProjet.Vide();
    // Shared items may still be masked by the project's items just removed; the rescan that this
    // forces clears their marks.
    m_bPerimee = true;
}

void CEnumGabarit::Vide() { *this = {}; }

// ---- Filters --------------------------------------------------------------------------------------------------------

// Of the generations of a template the latest stays. With Ctrl held the template of old versions is offered, too.
void CEnumGabarit::FiltreDoublons(CListeGabarits& tabGabarits, const CNomEdition* pclCourant)
{
    const bool bAncienPermis = GetKeyState(VK_CONTROL) < 0;
    // The full list moves to tabTous and the result is rebuilt in the same order. tabTous must
    // stay as it is during the loop, because the addresses of its elements take part in the
    // comparison.
    const CListeGabarits tabTous = std::exchange(tabGabarits, {});
    for (auto it = tabTous.begin(); it != tabTous.end(); ++it) {
        const CEnumGabaritItem& clItem = **it;
        // An item yields to another with the same shown name and edition and a higher generation,
        // or at equal generation to the later one in the list. Of Bleu 25 and Bleu 27 the 27
        // stays. The current template replaces nobody, so if 27 is the current one, 25 stays
        // beside it.
        const auto bLeRemplace = [&](const CItem& cl) {
            return !bEstCourant(cl, pclCourant) && bMemeTexte(cl->m_sNomAffiche, clItem.m_sNomAffiche) &&
                   cl->m_clNom.nEditionEffective() == clItem.m_clNom.nEditionEffective() &&
                   std::pair(cl->m_nGeneration, &cl) > std::pair(clItem.m_nGeneration, &*it);
        };
        const bool bAncien = clItem.m_clNom.bEgal({pszGABARIT_ANCIEN, CNomEdition::BUREAU}) && !bAncienPermis;
        if (bEstCourant(*it, pclCourant) || (!bAncien && std::ranges::none_of(tabTous, bLeRemplace)))
            tabGabarits.push_back(*it);
    }
}

void CEnumGabarit::FiltreParEdition(CListeGabarits& tabGabarits, int nEditions, const CNomEdition* pclCourant)
{
    // A mask of -1, or one with neither bit, means the edition of the current mode. With
    // EDITION_MOBILE (4) a desktop item gives 4 & 1 = 0 and leaves, unless it is the current one.
    if (nEditions == -1 || !(nEditions & (EDITION_BUREAU | EDITION_MOBILE)))
        nEditions = g_bModeMobile ? EDITION_MOBILE : EDITION_BUREAU;
    std::erase_if(tabGabarits, [&](const CItem& cl) {
        const int nSienne = cl->m_clNom.nEditionEffective() == CNomEdition::MOBILE ? EDITION_MOBILE : EDITION_BUREAU;
        return !bEstCourant(cl, pclCourant) && !(nEditions & nSienne);
    });
}
