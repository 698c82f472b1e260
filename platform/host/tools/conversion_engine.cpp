/*
 * Turns a window of the project into a new one for another configuration. bConvertitElement reads
 * a working copy of the source, creates the target with its platform, has CMoteurConversion fill
 * it, then writes the file and adds it to the project. The engine first walks the tree of controls
 * and notes each pair of source and result in m_tabFaits. Later passes for anchors, names, code
 * and templates go over those pairs, so they must run once the tree is there. CCatalogue, filled
 * before the walk, says which types and properties the target refuses, and what can't follow
 * becomes a remark for the user.
 */
#include "platform/host/tools/conversion_engine.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/text_helpers.h"
#include "checks/compile/window_compiler.h"
#include "conversion/engine/frame_record.h"
#include "elements/base/control_element.h"
#include "elements/properties/property_ids.h"
#include "elements/properties/property_languages.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filters.h"
#include "modifications/properties/style_attribute_change.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/code/names_in_code.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/project/phones.h"
#include "platform/host/tools/conversion_layout.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/button_free_positions.h"
#include "styles/values/style_access.h"

#include <algorithm>
#include <set>

namespace {
// Signale fills its texts with the name of the type and a detail, bEchec with one name, and
// TEXTE_CONVERTI gets the old name and the new one. A catalogue text must not expect more than its
// caller gives.
constexpr UINT TEXTE_PERDU = 472, TEXTE_REMPLACE = 473, TEXTE_IMAGE = 474, TEXTE_ILLISIBLE = 475, TEXTE_NONCREE = 476,
               TEXTE_NONECRIT = 477, TEXTE_CONVERTI = 478, TEXTE_ASPECTSPERDUS = 484, TEXTE_REGLAGESPERDUS = 485;

// Properties that name other elements.
constexpr int NOMMENT[] = {PROP_LIENOB,
                           PROP_CLICDROIT,
                           PROP_DOUBLECLIC,
                           PROP_ATTCHAMPLIEEURO,
                           PROP_ATTCHAMPASSOCIE,
                           PROP_ATTCHAMPPRINCIPAL,
                           PROP_ATTCHAMPPOURGALERIE,
                           PROP_ATTMENUPOPUPFLECHE,
                           PROP_ATTMENUCONTEXTUEL,
                           PROP_CHAMPDEPART,
                           PROP_CHAMPARRIVEE,
                           PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR};

// Kinds of controls, by their rows.
enum eGENRE : int
{
    // These are indexes into pGetTableTypeChamp(), which is why nReconnait can return its loop
    // counter as a kind. The nCle of a row is another number, and the one that creates elements.
    // If rows are inserted in that table, these values and REMPLACANTS must follow.
    GENRE_LIBELLE_RICHE = 7,
    GENRE_IMAGE = 9,
    GENRE_LIBELLE_RTF = 16,
    GENRE_LIBELLE_RTF2 = 20,
    GENRE_IMAGE_ACTIVE = 22,
    GENRE_IMAGE_CLIQUABLE = 27,
    GENRE_SUPERCHAMP = 48,
    GENRE_BARREOUTIL = 52,
    GENRE_BOITEAOUTILS = 73,
    GENRE_VOLETBOITEAOUTILS = 74,
    GENRE_RUBAN = 86,
    GENRE_REGROUPEMENT = 87,
    GENRE_VOLETRUBAN = 88,
    GENRE_ONGLET = 137,
    GENRE_VOLET = 138,
    // It has no entry in REMPLACANTS: Convertit copies it whole through a buffer and goes on to
    // the usual ways when that fails.
    GENRE_TABLEOLAP = 150,
};

// What is made in place of a kind that the other side can't make, or doesn't have.
constexpr std::pair<int, int> REMPLACANTS[] = {{GENRE_LIBELLE_RTF, GENRE_LIBELLE_RICHE},
                                               {GENRE_LIBELLE_RTF2, GENRE_LIBELLE_RICHE},
                                               {GENRE_IMAGE_ACTIVE, GENRE_IMAGE_CLIQUABLE},
                                               {GENRE_BARREOUTIL, GENRE_SUPERCHAMP},
                                               {GENRE_BOITEAOUTILS, GENRE_ONGLET},
                                               {GENRE_VOLETBOITEAOUTILS, GENRE_VOLET},
                                               {GENRE_RUBAN, GENRE_ONGLET},
                                               {GENRE_VOLETRUBAN, GENRE_VOLET},
                                               {GENRE_REGROUPEMENT, GENRE_SUPERCHAMP}};
// For example 52 gives 48 and 86 gives 137, while 48 gives -1. No replacement is itself replaced,
// so one lookup is enough. A kind of -1, for an element without a row, also gives -1.
constexpr int nRemplacant(int nGenre)
{
    for (const auto& [nDe, nPar] : REMPLACANTS)
        if (nDe == nGenre) return nPar;
    return -1;
}

// The low word of a key is its type, except that a high word of 56 makes the type 56 whatever the
// low word is. So 0x00380003 gives 56, and 0x00020005 gives 5.
int nTypeDeCle(int nCle) { return HIWORD(nCle) == 56 ? 56 : LOWORD(nCle); }

// Which controls and properties the other side has.
class CCatalogue final : public IMutEnumeration
{
public:
    // The enumeration calls AnnonceType and bAccepte on this object. It stands in the body because
    // the sets they fill are declared after the filter and must be built first. Without a filter
    // nothing is refused, and both bType and bPropriete answer true throughout.
    CCatalogue(IMutageneEditeur& clEditeur, IMutConteneur& clConteneur, std::set<int> tabTypes, DWORD dwCibles)
        : m_clConteneur(clConteneur),
          m_tabTypes(std::move(tabTypes)),
          m_clFiltre(pCreeFiltreFoncCompilation(dwCibles, clConteneur.pGetObjetFenetre()->nGetType(), 0))
    {
        clEditeur.nEnumereProprietes(*this);
    }
    // Types that were not in tabTypes were not put to the filter, so they count as present.
    // Whoever needs a true answer about a further type must add it in tabGetTypes.
    bool bType(int nType) const { return !m_tabAbsents.contains(nType); }
    // As for bType, a pair that was not asked about counts as accepted.
    bool bPropriete(int nType, int nPropriete) const { return !m_tabRefusees.contains({nType, nPropriete}); }
    // This doesn't depend on the type or on the filter: it's enough that the property was
    // announced as known for one type.
    bool bConnue(int nPropriete) const { return m_tabConnues.contains(nPropriete); } // by the device

    IMutConteneur* pGetConteneur() override { return &m_clConteneur; }
    // Only a plain DISPO_NON makes a type absent. Other verdicts leave it available.
    void AnnonceType(int nType, IFFContextGen& clContexte) override
    {
        if (m_clFiltre && m_tabTypes.contains(nType) &&
            m_clFiltre->GetChampDispo(nType, &clContexte).dwVerdict == DISPO_NON)
            m_tabAbsents.insert(nType);
    }
    // The known properties are noted before the filter is looked at, so bConnue also works when
    // there is none. Returning true accepts the property whatever the verdict; the refusal is only
    // kept for bPropriete.
    bool bAccepte(int nType, int nPropriete, const stPROPRIETE& st) override
    {
        if (st.bConnue) m_tabConnues.insert(nPropriete);
        if (m_clFiltre && m_tabTypes.contains(nType) &&
            m_clFiltre->GetPropAttDispoChampNonDispo(nPropriete, nType, st.pclContexte).dwVerdict == DISPO_NON)
            m_tabRefusees.insert({nType, nPropriete});
        return true;
    }

private:
    IMutConteneur& m_clConteneur;
    const std::set<int> m_tabTypes;
    const CTReference<IFilterFoncEd> m_clFiltre;
    // m_tabAbsents holds types, m_tabConnues holds properties without regard to type. The refusals
    // below need both numbers, since one type may lack a property that another has.
    std::set<int> m_tabAbsents, m_tabConnues;
    std::set<std::pair<int, int>> m_tabRefusees;
};

// An object serves for one conversion, as its pairs, references and list of files add up and are
// not reset. The editor, both containers and the remarks are held by reference and must outlive
// it.
class CMoteurConversion
{
public:
    // Members are built in the order of their declaration. tabGetTypes runs for m_clCatalogue when
    // only the members before it exist, so it may use the editor and the source but no set or pair
    // of this class.
    CMoteurConversion(IMutageneEditeur& clEditeur, IMutConteneur& clSource, IMutConteneur& clCible, DWORD dwCibles,
                      std::vector<stRESULTAT>& tabRemarques)
        : m_clEditeur(clEditeur),
          m_clSource(clSource),
          m_clCible(clCible),
          m_clReference(clEditeur.pCreeConteneurTemporaire(FENETRE_NORMALE, clSource.pGetObjetFenetre())),
          m_clCatalogue(clEditeur, clCible, tabGetTypes(), dwCibles),
          m_tabRemarques(tabRemarques)
    {
        IPlateforme *pclDe = clSource.pGetObjetFenetre()->pGetPlateforme(),
                    *pclVers = clCible.pGetObjetFenetre()->pGetPlateforme();
        // CopieProprietes goes through this table row by row, and CopieReste uses the set to leave
        // out what that already handles. The looks below are shared out in the same way between
        // CopieLooks and CopieLooksReste.
        const auto& clTable = *clEditeur.pGetTablePropAtt();
        for (int i = 0; i < clTable.nGetNb(); ++i) m_tabCommunes.insert(clTable.GetElement(i).nCle);
        const auto& clLooks = *clEditeur.pGetTableStyleAtt();
        for (int i = 0; i < clLooks.nGetNb(); ++i) m_tabLooksCommuns.insert(clLooks.GetElement(i).nCle);
        // A window without a platform counts as one for the desktop, so two of them, or one of
        // them and a window with the desktop's code, are on the same platform.
        const auto nCode = [](IPlateforme* pcl) { return pcl ? pcl->nGetCode() : int{PLATEFORME_BUREAU}; };
        m_bMemePlateforme = nCode(pclDe) == nCode(pclVers);
        m_bMontre = nCode(pclVers) == PLATEFORME_MONTRE;
        // The size stays 0 for the desktop. Tests of m_tailleEcran.cx further down therefore mean
        // that the target is a device with a screen of known width.
        if (pclVers && nCode(pclVers) != PLATEFORME_BUREAU) m_tailleEcran = pclVers->GetTaille();
    }
    // The body runs before the members are destroyed, so the editor drops its cached styles while
    // the elements of m_clReference still exist.
    ~CMoteurConversion() { m_clEditeur.LibereCacheStyle(); }

    // The order of the passes matters. The tree comes first, as it makes the pairs. Names are
    // settled before the properties that hold names are copied, and the code must be in the target
    // before names in it are replaced.
    void Convertit(bool bGardeModeles)
    {
        CObjetFenetre &clDe = *m_clSource.pGetObjetFenetre(), &clVers = *m_clCible.pGetObjetFenetre();
        CListeLangue clLangues;
        // Languages and plans are added before the first element, so that values written later by
        // language, and the plan of an element, find them in the target.
        m_clEditeur.RemplitLangues(m_clSource, clLangues);
        for (int i = 0; i < clLangues.nGetNb(); ++i) clVers.bAjouteLangue(clLangues[i].nLangue);
        std::vector<CXYString> tabPlans;
        m_clEditeur.RemplitListeNomsHote(m_clSource, tabPlans);
        m_clEditeur.AjouteNomsHote(m_clCible, tabPlans);

        CEBase *pclDe = m_clEditeur.nGetInfoConteneur(&m_clSource),
               *pclVers = m_clEditeur.nGetInfoConteneur(&m_clCible);
        // The windows must be the first pair: SuitNoms drops the first entry and CopieModeles
        // takes it for the window.
        m_tabFaits.emplace_back(pclDe, pclVers);
        if (m_bMemePlateforme) SuitGabarit(*pclDe->pCastCEFenetre());
        // Without a reference this does nothing on another platform, so a window only takes its
        // remaining properties along between equal platforms.
        CopieReste(*pclDe, *pclVers, nullptr);
        // The window is given as its own reference. That makes bReglee false, so no lost settings
        // are told for it, and it also turns off the comparison with usual values, so its values
        // are written as they are.
        CopieProprietes(*pclDe, *pclVers, pclDe);
        ConvertitFils(*pclDe, *pclVers);
        if (m_tailleEcran.cx > 0) DisposeSurEcran(clVers, m_tailleEcran);
        // Anchors are written once DisposeSurEcran has given the controls their places. Pairs that
        // the bars and menus add afterwards are not anchored, but they are there in time for the
        // names and the code.
        for (const auto& [pcl1, pcl2] : m_tabFaits) CopieAncrage(*pcl1, *pcl2);
        ConvertitBarres(*pclDe->pCastCEFenetre(), *pclVers->pCastCEFenetre());
        ConvertitMenus();
        if (bGardeModeles && m_bMemePlateforme) CopieModeles();
        CopieParties(clVers);
        SuitNoms();
        for (const auto& [pcl1, pcl2] : m_tabFaits) CopieCode(*pcl1, *pcl2);
        SuitNomsDansCode();
        // Separated captions and the new names have changed the working copy. It's only a means
        // here, so it must not count as modified.
        clDe.FixeModifie(false);
    }

private:
    // The types of the replacements are added to those of the source, because bExiste asks about
    // them in pCree and the catalogue only knows the types it was given.
    std::set<int> tabGetTypes() const
    {
        std::set<int> tab;
        for (int i = 0; CEBase* pcl = m_clSource.pGetObjetFenetre()->pGetElement(i); ++i)
            tab.insert(nTypeDeCle(m_clEditeur.nGetTypeMutation(pcl)));
        for (const auto& [nDe, nPar] : REMPLACANTS)
            tab.insert(nTypeDeCle(m_clEditeur.pGetTableTypeChamp()->GetElement(nPar).nCle));
        return tab;
    }

    // The copy follows the style sheet that its source follows. On another device it has that of new windows there.
    void SuitGabarit(const CEFenetre& clDe)
    {
        // The identifier takes the first 8 of the 16 bytes and the others stay zero. What comes
        // back in tabPris isn't used.
        std::array<BYTE, 16> tabVoulu{}, tabPris{};
        const std::uint64_t qwGabarit = clDe.qwGetIdentifiantGabarit();
        std::memcpy(tabVoulu.data(), &qwGabarit, sizeof qwGabarit);
        m_clEditeur.bCompareIdentifiant(m_clCible, tabVoulu, tabPris);
    }

    // The remark carries the name of the element without its window. sDetail can stay empty, for
    // texts that only need the type.
    void Signale(UINT nTexte, CEBase& cl, const std::u16string& sDetail = {})
    {
        CXYString sType;
        m_clEditeur.sGetNomTypeChamp(sType, cl.nGetTypeElement());
        const std::u16string sNom = sDansFenetre(m_clEditeur.sGetNomComplet(&cl));
        m_tabRemarques.push_back(
            {enRESULTAT::Avertissement, sTexteHote(nTexte, sType.sGetChaine(), sDetail.c_str()), sNom});
    }

    // ---- Kinds ------------------------------------------------------------------------------------------------------

    stMutageneContexte stQuestionElement(CEBase& cl)
    {
        // With bQuestionElement set, a rule is asked about the element itself: whether it's what
        // the row describes. CopiePropriete uses the same rules differently, with a value and the
        // types of both sides.
        stMutageneContexte st;
        st.bQuestionElement = true;
        st.nNature = cl.nGetTypeElement();
        st.pElement = &cl;
        st.pMutageneEditeur = &m_clEditeur;
        st.pConteneur = &m_clSource;
        return st;
    }

    // The row that says most about the element: one whose question holds for few goes before one that holds for all.
    int nReconnait(CEBase& cl)
    {
        // Several rows can share the key of the element. A row that has a replacement, and whose
        // rule says no to an empty context, really recognised this element and wins at once.
        // Otherwise the first row that fits is kept, and -1 means that no row does.
        const auto& clTypes = *m_clEditeur.pGetTableTypeChamp();
        const int nCle = m_clEditeur.nGetTypeMutation(&cl);
        int nGeneral = -1;
        for (int i = 0; i < clTypes.nGetNb(); ++i) {
            const stMutageneTypeChamp& stLigne = clTypes.GetElement(i);
            if (stLigne.nCle != nCle) continue;
            stMutageneContexte st = stQuestionElement(cl), stVide;
            // Rows with a step after creation describe something made from a plain element, so
            // they don't serve to recognise one.
            if (stLigne.pfnRegle(*m_clEditeur.pGetConversion(), st) == MUT_NON || st.pfnApresConversion) continue;
            if (nRemplacant(i) >= 0 && stLigne.pfnRegle(*m_clEditeur.pGetConversion(), stVide) == MUT_NON) return i;
            if (nGeneral < 0) nGeneral = i;
        }
        return nGeneral;
    }

    // Nothing but the list of its controls tells what a watch has.
    bool bExiste(int nType, bool bChamp) const
    {
        // The list of the watch is only asked about controls. Other elements, such as internal
        // ones, pass on the word of the catalogue alone.
        return m_clCatalogue.bType(nType) && (!m_bMontre || !bChamp || bChampMontre(nType));
    }

    // Makes it as it is where the other side has it, else what stands for it.
    CEBase* pCree(CEBase& cl, CEBase& clParent, int nGenre)
    {
        // nGenre may be -1. Then there is no replacement, and the element is created from its key
        // alone.
        const int nCle = m_clEditeur.nGetTypeMutation(&cl), nAutre = nRemplacant(nGenre);
        const auto& clTypes = *m_clEditeur.pGetTableTypeChamp();
        const bool bChamp = cl.bEstChamp() && !cl.bEstInterne();
        // Gives null when the target lacks the type or creation fails, so that the caller can try
        // the next way.
        const auto pclFait = [&](int nLigne, int nCleVoulue) -> CEBase* {
            if (!bExiste(nTypeDeCle(nCleVoulue), bChamp)) return nullptr;
            stMutageneContexte st;
            // The rule is called with an empty context for what it leaves there:
            // pfnApresConversion, the step that gives a new element of a shared type its
            // particular kind.
            if (nLigne >= 0) clTypes.GetElement(nLigne).pfnRegle(*m_clEditeur.pGetConversion(), st);
            CEBase* pcl = m_clEditeur.pCreeElementSelonType(nCleVoulue, m_clCible, &clParent);
            if (pcl && st.pfnApresConversion) st.pfnApresConversion(*pcl);
            return pcl;
        };
        // Only this editor knows those without a row. A pane of what was replaced has no place as it is, either.
        const int nCleAutre = nAutre >= 0 ? clTypes.GetElement(nAutre).nCle : -1;
        // When the replacement has the same key, making the element as it is would give the same
        // type without the finishing step of the other row. That first try is therefore left out
        // and the row of the replacement does the work.
        CEBase* pcl = nCleAutre == nCle ? nullptr : pclFait(nGenre, nCle);
        if (!pcl && nAutre >= 0) pcl = pclFait(nAutre, nCleAutre);
        // The keys are compared, not the rows, so a replacement of the same type goes without a
        // remark.
        if (pcl && m_clEditeur.nGetTypeMutation(pcl) != nCle) Signale(TEXTE_REMPLACE, cl);
        return pcl;
    }

    // Without the window, which is a working copy here.
    static std::u16string sDansFenetre(const CXYString& sNomComplet)
    {
        // For example W.PANE.EDIT gives PANE.EDIT. A name without a dot stays whole: find gives
        // npos, and npos + 1 is 0.
        const std::u16string s = sNomComplet.sGetChaine();
        return s.substr(s.find(u'.') + 1);
    }

    // Beside the copy, and named after it and the element; empty when there is a file of that name.
    CXYString sEcritImage(const IImagePeinture& clImage, const CXYString& sNomComplet)
    {
        // For a target named Copy, the element W.PANE.BTN gives Copy_PANE_BTN.png. The dots go
        // because the name is used as a file name and the extension is added after it.
        std::u16string sFichier = sDansFenetre(sNomComplet);
        std::ranges::replace(sFichier, u'.', u'_');
        CCheminLong clChemin(m_clCible.pGetObjetFenetre()->pGetProjet()->sGetRepertoire());
        clChemin.AjouteChemin(
            (std::u16string(m_clCible.pGetObjetFenetre()->sGetNom().sGetChaine()) + u"_" + sFichier + u".png").c_str());
        // An existing file is left as it is, and a failed save ends the same way. Callers must
        // take an empty result as no picture.
        if (bFichierExiste(clChemin) || !clImage.bSauve(clChemin.pszGetTexte(), FORMATIMAGE_PNG)) return {};
        // Only files written here are noted, as bConvertitElement deletes the files of this list
        // when the copy can't be saved.
        m_tabFichiers.push_back(clChemin.pszGetTexte());
        return clChemin.pszGetTexte();
    }

    // A control that the other side doesn't have is shown there as a picture.
    CEBase* pCreeImage(CEBase& cl, CEBase& clParent)
    {
        // The file is written before the control is made, so a failure to draw or save leaves no
        // empty picture control in the target. The caller then tells the element as lost.
        const auto clDessin = m_clEditeur.pGetMutChampDessin(&cl);
        const auto clImage = clDessin ? clDessin->pCreeImage() : nullptr;
        if (!clImage) return nullptr;
        CXYString sNom;
        clDessin->GetNomComplet(sNom);
        const CXYString sFichier = sEcritImage(*clImage, sNom);
        if (sFichier.bEstVide()) return nullptr;
        CEBase* pcl = m_clEditeur.pCreeElementSelonType(m_clEditeur.pGetTableTypeChamp()->GetElement(GENRE_IMAGE).nCle,
                                                        m_clCible, &clParent);
        if (pcl) m_clEditeur.bEcritPropriete(&m_clCible, pcl, PROP_VALEURINITIALE, CAny(sFichier));
        return pcl;
    }

    // An edit leaves what it shows: its caption and its text.
    CEBase* pCreeLibelles(CEBase& cl, CEBase& clParent, std::vector<CEBase*>& tabInitiaux)
    {
        // The two elements that the editor separates belong to this method and die when it
        // returns. They are converted with bSeul, because a pair in m_tabFaits would keep a
        // pointer to them. The caption is only made when the edit has a rectangle for it; what is
        // returned stands for the text.
        CEBase *pclTexte = nullptr, *pclLibelle = nullptr;
        if (!pGetEditeurFenetres()->bSepareLibelleSaisie(*m_clSource.pGetObjetFenetre(), cl, pclTexte, &pclLibelle))
            return nullptr;
        const std::unique_ptr<CEBase> clTexte(pclTexte), clLibelle(pclLibelle);
        if (RECT rc; cl.pCastCEChamp()->bGetRectLibelle(rc)) {
            clLibelle->ModifieRect(rc);
            Convertit(*clLibelle, clParent, tabInitiaux, true);
        }
        CEBase* pcl = Convertit(*clTexte, clParent, tabInitiaux, true);
        // The cache is emptied while both temporary elements still exist, as their looks were read
        // through it.
        m_clEditeur.LibereCacheStyle();
        return pcl;
    }

    // ---- The tree ---------------------------------------------------------------------------------------------------

    // Parts that the new container has from the start are taken first; those that are left go.
    void ConvertitFils(CEBase& clDe, CEBase& clVers)
    {
        // This list is the state before any child is converted. Convertit sets an entry to null
        // when it takes the part, so what isn't null at the end was not wanted.
        std::vector<CEBase*> tabInitiaux;
        for (int i = 0; i < m_clEditeur.nGetNbFils(&clVers); ++i)
            tabInitiaux.push_back(m_clEditeur.pGetFils(&clVers, i));
        std::vector<CEBase*> tabFils; // captions that are taken off come and go meanwhile
        for (int i = 0; i < m_clEditeur.nGetNbFils(&clDe); ++i) tabFils.push_back(m_clEditeur.pGetFils(&clDe, i));
        for (CEBase* pcl : tabFils) {
            if (pcl->pCastCEOptionSelecteur() || pcl->pCastCEOptionInterrupteur()) continue; // told with their control
            // On a device, a control wider than the screen has its caption taken off and made into
            // a control of its own. With a screen of 360, a control of 500 qualifies and one of
            // 360 doesn't. bDetacheLibelle comes last in the condition because it changes the
            // working copy, which must not happen when another test fails.
            SIZE taille{};
            if (m_tailleEcran.cx > 0 && m_clEditeur.bGetTailleElementStyle(pcl, PARTIE_CADREEXTERNE, taille) &&
                taille.cx > m_tailleEcran.cx)
            {
                const auto clLibelle = m_clEditeur.pGetMutChampAvecLibelle(m_clSource, pcl);
                if (clLibelle && clLibelle->bLibelleVisible() && clLibelle->nGetPlacementLibelle() == 0 &&
                    !pcl->bEstConteneur() && clLibelle->bDetacheLibelle())
                {
                    // The first result is made with bSeul and gets no pair. The others are
                    // recorded like ordinary elements, so names and code follow them.
                    for (int i = 0; i < clLibelle->nGetNbElementsResultat(); ++i)
                        Convertit(*clLibelle->pGetElementResultat(i), clVers, tabInitiaux, i == 0);
                    continue;
                }
            }
            Convertit(*pcl, clVers, tabInitiaux, false);
        }
        // Parts are removed after the new children were added. A container that got panes of its
        // own can then lose all those it began with.
        IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
        for (CEBase* pcl : tabInitiaux)
            if (pcl) RetireInitial(*pclEditeur, clVers, *pcl);
    }

    // A container with panes keeps its last one: of three initial panes that nothing used, two go
    // and the third stays. Options of selectors and switches are left alone, as ConvertitFils
    // doesn't convert those either.
    void RetireInitial(IEditeurFenetre& clEditeur, CEBase& clParent, CEBase& cl)
    {
        CObjetFenetre& clObjet = *m_clCible.pGetObjetFenetre();
        if (cl.pCastCEOptionSelecteur() || cl.pCastCEOptionInterrupteur()) return;
        // The cache may hold the style of the element that is about to go, so it's emptied first.
        m_clEditeur.LibereCacheStyle();
        if (clParent.nGetNbEnfants() > 1 || !clParent.pCastCEChampAvecVolet()) clEditeur.RetireElement(clObjet, cl);
    }

    // Tries, in this order, a part that the new parent already has, a copy of the whole, the same
    // or a replacing type, two labels for an edit, and a picture. When null comes back nothing was
    // made, and the children of the element are not converted either. bSeul is for elements that
    // must not be kept in m_tabFaits.
    CEBase* Convertit(CEBase& cl, CEBase& clParent, std::vector<CEBase*>& tabInitiaux, bool bSeul)
    {
        const int nCle = m_clEditeur.nGetTypeMutation(&cl);
        const auto it = std::ranges::find_if(
            tabInitiaux, [&](CEBase* pcl) { return pcl && m_clEditeur.nGetTypeMutation(pcl) == nCle; });
        CEBase* pcl = nullptr;
        bool bEntier = false;
        if (it != tabInitiaux.end()) {
            // The null marks the part as taken: the next sibling of that type gets another one,
            // and ConvertitFils doesn't remove it.
            pcl = std::exchange(*it, nullptr);
        } else {
            const int nGenre = nReconnait(cl);
            if (nGenre == GENRE_TABLEOLAP && m_clCatalogue.bType(cl.nGetTypeElement())) {
                pcl = pCopieEntier(cl, clParent); // its headers only make sense together
                bEntier = pcl != nullptr;
            }
            if (!pcl) pcl = pCree(cl, clParent, nGenre);
            // The labels already got their values in calls of their own, so this returns before
            // the copying below. The text gets the name of the edit and is paired with it, which
            // lets references and code follow.
            if (!pcl && cl.nGetTypeElement() == TYPE_SAISIE && (pcl = pCreeLibelles(cl, clParent, tabInitiaux))) {
                Signale(TEXTE_REMPLACE, cl);
                Nomme(cl, *pcl);
                if (!bSeul) m_tabFaits.emplace_back(&cl, pcl);
                return pcl;
            }
            if (!pcl && cl.bEstChamp()) {
                pcl = pCreeImage(cl, clParent);
                Signale(pcl ? TEXTE_IMAGE : TEXTE_PERDU, cl);
                // A picture counts as whole. Its children are drawn in it and must not be created
                // again over it.
                bEntier = pcl != nullptr;
            }
            if (!pcl && !cl.bEstChamp()) Signale(TEXTE_PERDU, cl);
        }
        if (!pcl) return nullptr;
        Nomme(cl, *pcl);
        if (!bSeul) m_tabFaits.emplace_back(&cl, pcl);
        if (!bEntier) {
            // The reference is taken by the key of the source, even if the element became
            // something else, since it tells what was changed on the side it came from.
            CopieReste(cl, *pcl, pGetReference(nCle));
            CopieProprietes(cl, *pcl, pGetReference(nCle));
            CopieLooks(cl, *pcl);
            CopieAnimation(cl, *pcl);
            CopieBouton(cl, *pcl);
            CopieLigne(cl, *pcl);
            CopieVolets(cl, *pcl);
        } else {
            // A picture or a whole copy only needs its place and its plan. The passes for
            // properties and looks would ask it for things it has already or can't have.
            pcl->ModifieRect(cl.GetRect());
            pcl->CopiePropAgencementDe(cl, PROP_PLAN, PROP_PLAN);
        }
        if (!bEntier) ConvertitFils(cl, *pcl);
        if (!bEntier && cl.bEstConteneur()) CopieGeometrie(cl, *pcl); // which its parts may have changed
        // An order of 0 or less is not carried over, and the element keeps the one that creation
        // gave it. This follows the children so that making them can't alter it afterwards.
        if (const int nOrdre = cl.nLitProp(PROP_ORDRE); nOrdre > 0) pcl->bEcritProp(PROP_ORDRE, nOrdre);
        return pcl;
    }

    CEBase* pCopieEntier(CEBase& cl, CEBase& clParent)
    {
        // The element goes through a buffer of the group service. Without the service or a group
        // the result is null, and Convertit creates the element in the usual way.
        auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
        const auto pclGroupe = pclGroupes ? pclGroupes->pCreeGroupe() : nullptr;
        int nType = 0;
        if (!pclGroupe) return nullptr;
        m_clEditeur.EcritElementDansBuffer(cl, *pclGroupe);
        CEBase* pcl = m_clEditeur.pCreeElementDepuisBuffer(*pclGroupe, m_clCible, nType);
        // An element read from the buffer can land under another parent, and is moved to the one
        // that was asked for.
        if (pcl && pcl->pGetParentBase() != &clParent)
            pGetEditeurFenetres()->bDeplaceElementDansConteneur(*m_clCible.pGetObjetFenetre(), clParent, *pcl);
        return pcl;
    }

    // What became something else gets the prefix of that.
    void Nomme(CEBase& clDe, CEBase& clVers)
    {
        // Renomme gets the full name, RenommeAvecPrefixe the bare one. The name the element ends
        // up with may differ from the wish when it was taken, which is why SuitNoms reads it back
        // from the target.
        if (clDe.nGetTypeElement() == clVers.nGetTypeElement())
            m_clEditeur.Renomme(m_clCible, &clVers, m_clEditeur.sGetNom(&clDe));
        else
            m_clEditeur.RenommeAvecPrefixe(m_clCible, &clVers, m_clEditeur.sGetNomSansPrefixe(&clDe));
    }

    // A new element of that kind on the side of the source: what differs from it was somebody's choice.
    CEBase* pGetReference(int nCle)
    {
        // Keys with a high word have no reference. Then no setting is told as lost, no value is
        // held to be the usual one, and CopieLooks keeps every chosen look.
        if (!m_clReference || HIWORD(nCle)) return nullptr;
        // A failed creation stays in the map as null, so it isn't tried again for the next element
        // of that type.
        const auto [it, bNouveau] = m_tabReferences.try_emplace(nCle, nullptr);
        if (bNouveau) it->second = m_clEditeur.pCreeElementSelonType(nCle, *m_clReference, nullptr);
        return it->second;
    }

    // ---- Values -----------------------------------------------------------------------------------------------------

    static bool bGeometrie(int nPropriete)
    {
        return nPropriete == PROP_XINITIAL || nPropriete == PROP_YINITIAL || nPropriete == PROP_LARGEURINITIALE ||
               nPropriete == PROP_HAUTEURINITIALE;
    }

    // Only the size is set back, and only when it changed. The position isn't touched.
    void CopieGeometrie(CEBase& clDe, CEBase& clVers)
    {
        if (!clDe.bEstChamp() || !clVers.bEstChamp()) return;
        const SIZE taille = clDe.GetTaille();
        if (clVers.GetTaille().cx != taille.cx || clVers.GetTaille().cy != taille.cy)
            clVers.ModifieTaille(taille, false);
    }

    // The tables hold what all editors know. An element of the same type takes the rest as it is.
    void CopieReste(CEBase& clDe, CEBase& clVers, const CEBase* pclReference)
    {
        // Properties that stay out of the copy although both sides know them. Nomme and the end of
        // Convertit deal with names and orders.
        constexpr int NON_COPIEES[] = {0, 20, 21, 65, 76, 77, 80, 136, 263}; // names, orders, and what looks tell
        const int nType = clVers.nGetTypeElement();
        // An element that became another type takes nothing here. On another platform a reference
        // is needed too, as only changed values go along there.
        if (clDe.nGetTypeElement() != nType || (!m_bMemePlateforme && !pclReference)) return;
        const bool bEcran = clDe.pCastCEFenetre() && m_tailleEcran.cx > 0; // which tells the size
        for (const std::span<const int> tabIds : {clDe.pGetListePropHote(), clDe.pGetListePropType()})
            for (const int nId : tabIds) {
                // The test of the range relies on the properties from PROP_XVIVANT to
                // PROP_LARGEURVIVANTE having consecutive numbers.
                if (bEcran && (bGeometrie(nId) || (nId >= PROP_XVIVANT && nId <= PROP_LARGEURVIVANTE))) continue;
                if (std::ranges::count(NON_COPIEES, nId) || m_tabCommunes.contains(nId) ||
                    !m_clCatalogue.bPropriete(nType, nId))
                    continue;
                // On another platform a property must be known to the device and differ from that
                // of a new element. On the same platform values equal to the usual ones are copied
                // too.
                if (!m_bMemePlateforme &&
                    (!m_clCatalogue.bConnue(nId) || pclReference->LitPropValeur(nId).bEgal(clDe.LitPropValeur(nId))))
                    continue;
                clVers.CopiePropAgencementDe(clDe, nId, nId);
            }
    }

    void CopieProprietes(CEBase& clDe, CEBase& clVers, CEBase* pclReference)
    {
        const bool bFenetre = clDe.pCastCEFenetre();
        const int nType = clVers.nGetTypeElement();
        // Several rows can carry the same property. The first that succeeds settles it; after a
        // failure the next row gets its chance, unless the loss was already told.
        std::set<int> tabFaites;
        std::u16string sPerdues;
        const auto& clTable = *m_clEditeur.pGetTablePropAtt();
        for (int i = 0; i < clTable.nGetNb(); ++i) {
            const stMutagenePropAtt& stLigne = clTable.GetElement(i);
            const int nId = stLigne.nCle;
            if (nId == -1 || tabFaites.contains(nId)) continue;
            if (bFenetre && bGeometrie(nId) && m_tailleEcran.cx > 0) continue; // the screen's
            // The catalogue is asked first, so a refused property is not even read. It can still
            // be told as lost if somebody had set it.
            if (m_clCatalogue.bPropriete(nType, nId) && CopiePropriete(clDe, clVers, stLigne, pclReference)) {
                tabFaites.insert(nId);
            } else if (m_clEditeur.bCodeAttributGere(i) && bReglee(clDe, nId, pclReference))
            { // one that is missed when it goes
                CXYString sNom;
                m_clEditeur.sGetNomPropriete(sNom, nId);
                sPerdues += (sPerdues.empty() ? u"" : u", ") + std::u16string(sNom.sGetChaine());
                tabFaites.insert(nId);
            }
        }
        // All lost settings of an element go into one remark, separated by commas.
        if (!sPerdues.empty()) Signale(TEXTE_REGLAGESPERDUS, clDe, sPerdues);
    }

    // Somebody gave it another value than new elements have.
    static bool bReglee(const CEBase& cl, int nId, const CEBase* pclReference)
    {
        // Both a missing reference and the element as its own reference give false. Only values
        // that could be compared with a new element's are reported.
        return pclReference && pclReference != &cl && cl.bProprieteExiste(nId) &&
               !cl.LitPropValeur(nId).bEgal(pclReference->LitPropValeur(nId));
    }

    // True means that nothing was lost, even if nothing was written because the target had the
    // value already or keeps its own usual one. False lets CopieProprietes try another row or tell
    // the loss.
    bool CopiePropriete(CEBase& clDe, CEBase& clVers, const stMutagenePropAtt& stLigne, CEBase* pclReference)
    {
        const int nId = stLigne.nCle;
        if (m_bMemePlateforme && clDe.nGetTypeElement() == clVers.nGetTypeElement() &&
            (nId == PROP_LIBELLE || nId == PROP_BULLE) && bEstTexteRTF(clDe.sLitProp(nId)))
        { // another editor only knows plain ones
            clVers.CopiePropAgencementDe(clDe, nId, nId);
            return true;
        }
        IMutConversion& clQuestions = *m_clEditeur.pGetConversion();
        CAny clValeur;
        std::vector<stANYMULTI> tabValeurs;
        // Values are only carried by language when both sides store the property that way.
        // Otherwise a single value is read and written.
        const bool bLangues =
            m_clEditeur.bProprieteParAgencement(&clDe, nId) && m_clEditeur.bProprieteParAgencement(&clVers, nId);
        if (bLangues ? !m_clEditeur.bLitValeursAgencements(m_clSource, &clDe, nId, tabValeurs) || tabValeurs.empty()
                     : !m_clEditeur.bLitPropriete(&m_clSource, &clDe, nId, clValeur))
            return false;
        if (bLangues) clValeur = tabValeurs.front().clValeur;

        // The rule is asked twice. First it turns the source's value into one that all editors
        // understand; then, with the direction reversed, it says what the target takes. MUT_VALEUR
        // means that it put a value in valResultat, and other positive answers leave the value as
        // it is.
        stMutageneContexte st;
        st.pValeurSource = &clValeur;
        st.nTypeSource = clDe.nGetTypeElement();
        st.nTypeCible = clVers.nGetTypeElement();
        st.bDepuisFenetre = true;
        st.pElementFenetre = &clDe;
        const int nDonne = stLigne.pfnRegle(clQuestions, st);
        if (nDonne == MUT_NON || nDonne == MUT_VIDE) return false;
        CAny clGenerique = nDonne == MUT_VALEUR ? st.valResultat : clValeur;

        stMutageneContexte stRecu = st;
        stRecu.pValeurSource = &clGenerique;
        // The copy of the context still holds the first answer. It's cleared so that only what the
        // second question gives can be taken.
        stRecu.valResultat = CAny();
        stRecu.bDepuisFenetre = false;
        stRecu.pElementFenetre = &clVers;
        const int nPris = stLigne.pfnRegle(clQuestions, stRecu);
        if (nPris == MUT_NON || nPris == MUT_VIDE) return false;
        if (nPris == MUT_VALEUR) clGenerique = stRecu.valResultat;

        // For values by language the rules only decided, on the first of them, whether the
        // property goes along. All are then written as they were read.
        if (bLangues) return m_clEditeur.bEcritValeursAgencements(m_clCible, &clVers, nId, tabValeurs);
        // A value that new elements of the source have anyway is left out, so that the target
        // keeps its own default. Geometry is excepted, because a size must be carried over even if
        // it's the usual one.
        if (!m_bMemePlateforme && pclReference && pclReference != &clDe && !bGeometrie(nId)) {
            CAny clUsuelle; // the other side has usual values of its own
            if (m_clEditeur.bLitPropriete(&*m_clReference, pclReference, nId, clUsuelle) && clUsuelle.bEgal(clValeur))
                return true;
        }
        CAny clActuelle;
        // An equal value isn't written, so the element isn't marked with a change that is none.
        if (m_clEditeur.bLitPropriete(&m_clCible, &clVers, nId, clActuelle) && clActuelle.bEgal(clGenerique))
            return true;
        if (!m_clEditeur.bEcritPropriete(&m_clCible, &clVers, nId, clGenerique)) return false;
        // The value was converted on leaving the source but not on entering the target, so a part
        // of it may still be missing.
        if (nDonne == MUT_VALEUR && nPris != MUT_VALEUR) RetablitReste(clVers, stLigne, clGenerique);
        return true;
    }

    // What the question leaves out of a value, such as the height of a title bar, is the new element's to add.
    void RetablitReste(CEBase& clVers, const stMutagenePropAtt& stLigne, const CAny& clVoulue)
    {
        // Reads the written value back through the same question and corrects it by the
        // difference. Only integers can be corrected; for others, or when the difference is zero,
        // the value stays.
        stMutageneContexte st;
        CAny clValeur;
        m_clEditeur.bLitPropriete(&m_clCible, &clVers, stLigne.nCle, clValeur);
        st.pValeurSource = &clValeur;
        st.nTypeSource = clVers.nGetTypeElement();
        st.bDepuisFenetre = true;
        st.pElementFenetre = &clVers;
        int nVoulue = 0, nDite = 0;
        if (stLigne.pfnRegle(*m_clEditeur.pGetConversion(), st) != MUT_VALEUR ||
            clVoulue.nGetEntier(&nVoulue) != ANY_OK || st.valResultat.nGetType() != TYPEANY_I4 ||
            st.valResultat.nGetEntier(&nDite) != ANY_OK || nDite == nVoulue)
            return;
        // Wanted is 400, and of a written 400 the question reports 370: the target lacks 30.
        // Writing 400 + 400 - 370 = 430 makes it report 400.
        m_clEditeur.bEcritPropriete(&m_clCible, &clVers, stLigne.nCle, CAny(nVoulue + nVoulue - nDite));
    }

    // ---- Looks ------------------------------------------------------------------------------------------------------

    using CListe = std::unique_ptr<ITTableau<int>, decltype([](ITTableau<int>* pcl) { pcl->Release(); })>;
    // Takes over the list and releases it, so callers can pass the result of a query directly. A
    // null list gives an empty set.
    static std::set<int> tabDe(ITTableau<int>* pclListe)
    {
        std::set<int> tab;
        if (const CListe pcl{pclListe}; pcl)
            for (int i = 0; i < pcl->nGetNb(); ++i) tab.insert(pcl->GetElement(i));
        return tab;
    }

    static bool bChoisie(const CEBase& cl, int nPartie) // the theme's looks are each side's own
    {
        // The number holds the state in multiples of 512 and the part below that. Both 515 and
        // 1027 give part 3, so a changed part counts as chosen in all its states.
        constexpr int SOUSPARTIES = 512;
        const IApparence* pcl = cl.pGetObjetChamp();
        return !pcl || pcl->bModifiee(nPartie % SOUSPARTIES);
    }

    // Only what somebody chose: the rest is the other side's own.
    void CopieLooks(CEBase& clDe, CEBase& clVers)
    {
        // Runs in steps: read the chosen looks of the source, take out those a new element also
        // has, write the others, and name what was refused. Without a reference, all looks read
        // from chosen parts are written.
        CEBase* pclReference = pGetReference(m_clEditeur.nGetTypeMutation(&clDe));
        const std::set<int> tabDepart = tabDe(m_clEditeur.pGetListeCategoriesStyle(&clDe)),
                            tabArrivee = tabDe(m_clEditeur.pGetListeCategoriesStyle(&clVers));
        struct stLOOK
        {
            int nPartie, nAttribut;
            CAny clValeur;
        };
        std::vector<stLOOK> tab;
        std::set<int> tabParties;
        const auto& clParties = *m_clEditeur.pGetTableStyleCategorie();
        for (int i = 0; i < clParties.nGetNb(); ++i) // one element after the other: each has a style object to itself
            if (const int n = clParties.GetElement(i).nCle; tabDepart.contains(n) && bChoisie(clDe, n))
                tabParties.insert(n);
        // Goes through the common table rather than the element's list, so attributes that only
        // this editor knows are left to CopieLooksReste.
        const auto Lit = [&](CEBase& cl, int nPartie, auto fLu) {
            const std::set<int> tabAttributs = tabDe(m_clEditeur.pGetListeAttributsStyle(&cl, nPartie));
            const auto& clAttributs = *m_clEditeur.pGetTableStyleAtt();
            for (int i = 0; i < clAttributs.nGetNb(); ++i)
                if (CAny clValeur;
                    tabAttributs.contains(clAttributs.GetElement(i).nCle) &&
                    m_clEditeur.bLitAttributStyle(&cl, nPartie, clAttributs.GetElement(i).nCle, clValeur))
                    fLu(clAttributs.GetElement(i).nCle, clValeur);
        };
        for (const int nPartie : tabParties)
            Lit(clDe, nPartie, [&](int nAttribut, const CAny& cl) { tab.push_back({nPartie, nAttribut, cl}); });
        if (pclReference)
            for (const int nPartie : tabParties)
                Lit(*pclReference, nPartie, [&](int nAttribut, const CAny& cl) {
                    // Part, attribute and value must all agree. A look that the reference doesn't
                    // have stays in the list.
                    std::erase_if(tab, [&](const stLOOK& st) {
                        return st.nPartie == nPartie && st.nAttribut == nAttribut && st.clValeur.bEgal(cl);
                    });
                });
        std::vector<stLOOK> tabPerdus;
        for (const stLOOK& st : tab) {
            // Where an active theme draws the attribute on either side, the look is passed over
            // and not told as lost.
            if (m_clEditeur.bThemeActifEtDessine(&m_clSource, &clDe, st.nAttribut) ||
                m_clEditeur.bThemeActifEtDessine(&m_clCible, &clVers, st.nAttribut))
                continue;
            // The common way is tried first, then the direct copy between style objects. A part
            // that the target doesn't have is lost without a try.
            if (!tabArrivee.contains(st.nPartie) ||
                (!m_clEditeur.EcritAttributStyle(&clVers, st.nPartie, st.nAttribut, st.clValeur) &&
                 !bCopieLookPropre(clDe, clVers, st.nPartie, st.nAttribut)))
                tabPerdus.push_back(st);
        }
        std::u16string sPerdus;
        for (const stLOOK& st : tabPerdus) { // named afterwards: each element has a style object to itself
            CXYString sPartie, sAttribut;
            m_clEditeur.sGetNomCategorieStyle(sPartie, &clDe, st.nPartie);
            m_clEditeur.sGetNomAttributStyle(sAttribut, &clDe, st.nPartie, st.nAttribut);
            const std::u16string sNom = std::u16string(sPartie.sGetChaine()) + u" / " + sAttribut.sGetChaine();
            sPerdus += (sPerdus.empty() ? u"" : u", ") + sNom;
        }
        if (!sPerdus.empty()) Signale(TEXTE_ASPECTSPERDUS, clDe, sPerdus);
        if (pclReference && clDe.nGetTypeElement() == clVers.nGetTypeElement())
            CopieLooksReste(clDe, clVers, *pclReference);
    }

    // As for properties: the same type takes what the tables leave out as it is.
    void CopieLooksReste(const CEBase& clDe, CEBase& clVers, const CEBase& clReference) const
    {
        // The reference decides here as well: a look equal to that of a new element isn't copied.
        // Failures go untold, since the result of bCopieLookPropre is dropped.
        const auto clStyle = CreeStyleObjPourElement(&clDe), clUsuel = CreeStyleObjPourElement(&clReference);
        if (!clStyle || !clUsuel) return;
        for (const DWORD dwPropriete : clStyle->pGetListeProprietes()) {
            // The access bits are taken off first, so that the part, the attribute and both reads
            // work on the same plain identifier.
            const DWORD dw = dwSansAcces(dwPropriete);
            const int nPartie = nPartieEtEtatStyle(dw), nAttribut = nAttributStyle(dw);
            CAny clValeur, clUsuelle;
            if (!m_tabLooksCommuns.contains(nAttribut) && bChoisie(clDe, nPartie) &&
                clStyle->bLitPropriete(dw, clValeur, clDe) && clUsuel->bLitPropriete(dw, clUsuelle, clReference) &&
                !clValeur.bEgal(clUsuelle))
                bCopieLookPropre(clDe, clVers, nPartie, nAttribut);
        }
    }

    // Where a caption stands, images and gradients are only told to other editors. This one takes them as it has them.
    static bool bCopieLookPropre(const CEBase& clDe, CEBase& clVers, int nPartie, int nAttribut)
    {
        const auto clSource = CreeStyleObjPourElement(&clDe), clCible = CreeStyleObjPourElement(&clVers);
        // The earlier value is read before the write because pAjouteStyleSurchargeElem needs it
        // afterwards. Equal values count as copied and leave no override behind.
        const auto Copie = [&](int n) {
            const DWORD dw = dwIdentifiantStyle(nPartie, n);
            CAny clValeur, clAvant;
            if (!clSource || !clCible || !clSource->bLitPropriete(dw, clValeur, clDe) ||
                !clCible->bLitPropriete(dw, clAvant, clVers))
                return false;
            if (clValeur.bEgal(clAvant)) return true;
            if (!clCible->bEcritPropriete(dw, clValeur, clVers)) return false;
            pAjouteStyleSurchargeElem(clVers, dw, clAvant);
            return true;
        };
        // The result of this first copy is ignored. Only the attribute that was asked for decides
        // whether the look is lost.
        if (nAttribut == ATTRIBUT_POSITIONLIBELLE) Copie(ATTRIBUT_ALIGNEMENTV); // one is nothing without the other
        return Copie(nAttribut);
    }

    void CopieAnimation(CEBase& clDe, CEBase& clVers)
    {
        constexpr int ANIMATION_LIBELLE = -1002, PLANCHE = 0;
        CAny clValeur;
        const auto clPlanche = m_clEditeur.pGetMutPlancheAnimee(&clDe);
        // An element with neither an animated sheet nor a readable label animation is left as it
        // is, its initial animation included.
        if (!clPlanche && !m_clEditeur.bLitPropriete(&m_clSource, &clDe, ANIMATION_LIBELLE, clValeur)) return;
        // For a sheet the parameter is a buffer holding one int of 0. It's written before the
        // target is asked for its own sheet, which then takes over the mode and values one by one.
        if (clPlanche)
            clValeur.FixeBuffer(&PLANCHE, sizeof PLANCHE);
        else if (!m_clEditeur.bLitPropriete(&m_clSource, &clDe, PROP_ATTANIMPARAM, clValeur))
            return;
        m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_ATTANIMPARAM, clValeur);
        if (const auto clNouvelle = clPlanche ? m_clEditeur.pGetMutPlancheAnimee(&clVers) : nullptr) {
            clNouvelle->SetValeur0Nulle(clPlanche->bValeur0Nulle());
            clNouvelle->SetMode(clPlanche->nGetMode());
            clNouvelle->SetValeur3(clPlanche->nGetValeur3());
            clNouvelle->SetValeur4(clPlanche->nGetValeur4());
            clNouvelle->SetValeur5(clPlanche->nGetValeur5());
        }
        if (m_clEditeur.bLitPropriete(&m_clSource, &clDe, PROP_ANIMATIONINITIAL, clValeur))
            m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_ANIMATIONINITIAL, clValeur);
    }

    // How its pictures are stretched, and pictures that a phone can't show: it gets one of the button in all its
    // states.
    void CopieBouton(CEBase& clDe, CEBase& clVers)
    {
        constexpr int NEUFIMAGES = 3, ETATS = 5;
        // Entry i of the engine's 16 words goes to place ORDRE[i]: word 0 to place 9, word 7 to
        // place 0, word 15 to place 8. Each place from 0 to 15 occurs once, so none is left unset.
        constexpr int ORDRE[] = {9, 11, 10, 12, 13, 15, 14, 0, 1, 2, 3, 4, 5, 6, 7, 8}; // of the engine's words
        constexpr std::u16string_view TELEPHONE[] = {u".png", u".jpg", u".jpeg", u".gif", u".bmp", u".svg", u".webp"};
        const auto clBouton = m_clEditeur.pGetMutBouton(&clDe);
        if (!clBouton || !m_clEditeur.pGetMutBouton(&clVers)) return;
        std::array<int, 16> tabNeufImages{}, tabRanges{};
        int nMode = 0;
        clBouton->GetModeImageFond(nMode, tabNeufImages);
        // A mode of 0 is not written, and the target keeps what it has.
        if (nMode) m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_ATTMODEETIREMENTIMAGE, CAny(nMode));
        if (nMode == NEUFIMAGES) {
            CAny clOptions;
            for (int i = 0; i < std::ssize(ORDRE); ++i) tabRanges[ORDRE[i]] = tabNeufImages[i];
            clOptions.FixeBuffer(tabRanges.data(), sizeof tabRanges);
            m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_ATTOPTION9IMAGES, clOptions);
        }
        CXYString sImage, sTitre;
        clBouton->bGetImageFond(sImage);
        const CCheminLong clImage(sImage);
        const auto bLisible = [&](std::u16string_view s) {
            // data() may be passed as a C string only because the views in TELEPHONE cover whole
            // literals. The comparison ignores case, so .PNG is readable too.
            return _wcsicmp(::pGetExtension(clImage.pszGetTexte()), s.data()) == 0;
        };
        // The desktop keeps the picture as it was copied, and so does a device that can read its
        // format. Only the rest is drawn anew.
        if (m_tailleEcran.cx == 0 || sImage.bEstVide() || std::ranges::any_of(TELEPHONE, bLisible)) return;
        const auto clEtats = clBouton->pCreeImageEtats();
        const CXYString sNom = m_clEditeur.sGetNomComplet(&clDe);
        if (!clBouton->bGetNomImage(sTitre)) sTitre = u"fond";
        // The button W.BTN with the title back gives Copy_BTN_back.png in a target named Copy. The
        // title keeps this file apart from the one that pCreeImage would write for the same
        // element.
        const CXYString sFichier =
            clEtats ? sEcritImage(*clEtats, sChaineFormatee(u"%s_%s", sNom, sTitre)) : CXYString();
        if (sFichier.bEstVide()) return;
        // The new background holds the whole button, so a separate image must not be drawn over it
        // as well. Nothing is changed before the file exists; a failed drawing leaves the button's
        // values alone.
        m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_IMAGE, CAny(u""));
        m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_IMAGEFOND, CAny(sFichier));
        m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_IMAGEFOND_ETAT, CAny(ETATS));
        PlaceLibelle(*clBouton, clDe, clVers);
    }

    // What stood beside a picture lies over it now, and stays where it was.
    static void PlaceLibelle(IMutBouton& clBouton, const CEBase& clDe, CEBase& clVers)
    {
        IApparence& clLooks = *clVers.pGetObjetChamp();
        const RECT rcBouton = clDe.GetRect();
        RECT rc;
        clBouton.GetRectLibelle(rc);
        // An empty rectangle means that there is no caption: it's hidden, and no place is written
        // for it.
        EcritStyle(clLooks, {PARTIE_DIVERS, ATTRIBUT_LIBELLEAFFICHE}, !IsRectEmpty(&rc));
        if (IsRectEmpty(&rc)) return;
        // The rectangle comes in the coordinates of the button's surroundings. With the button at
        // 100 and the caption at 120, the caption stands at 20 inside it.
        OffsetRect(&rc, -rcBouton.left, -rcBouton.top);
        stPositionLibre stPlace;
        stPlace.FixeRect(rc);
        stPlace.reference = clDe.GetTaille();
        EcritStyle(clLooks, {PARTIE_DIVERS, ATTRIBUT_AVECPOSITIONSLIBRES}, true);
        for (const int nPartie : PARTIES_BOUTON) {
            // The pair is read first because it holds more than the caption's place. Only
            // stLibelle is replaced and the other half goes back unchanged.
            stPairePositionLibre st = stLitPositionsLibres(clLooks, nPartie);
            st.stLibelle = stPlace;
            EcritPositionsLibres(clLooks, nPartie, st);
            EcritStyle(clLooks, {nPartie, ATTRIBUT_ALIGNEMENTH}, clBouton.nGetAlignementHorizontal());
            EcritStyle(clLooks, {nPartie, ATTRIBUT_ALIGNEMENTV}, clBouton.nGetAlignementVertical());
        }
    }

    // The row that a looper repeats.
    void CopieLigne(CEBase& clDe, CEBase& clVers)
    {
        const auto clZone = m_clEditeur.pGetMutZoneRepetee(&clDe);
        if (!clZone || !m_clEditeur.pGetMutZoneRepetee(&clVers)) return;
        SIZE taille{};
        clZone->GetTailleLigne(taille);
        // The row is given as a size, so its inner rectangle starts at 0, 0.
        clVers.ModifieRectInterne({0, 0, taille.cx, taille.cy});
        // Only modes 1 and 2 are carried over. For another one the target keeps its own.
        if (const int n = clZone->nGetModeAffichage(); n == 1 || n == 2) clVers.bEcritProp(PROP_ATTMODEAFFICHAGEZR, n);
    }

    // A ribbon that became a tab keeps the place of its captions, and its pictures: they have fewer states there.
    void CopieVolets(CEBase& clDe, CEBase& clVers)
    {
        // Between equal types the looks were already copied by CopieLooks, so only panes and tabs
        // that changed their type need this.
        if (clDe.nGetTypeElement() == clVers.nGetTypeElement()) return;
        if (const auto clVolet = m_clEditeur.pGetMutVolet(&clDe); clVolet && m_clEditeur.pGetMutVolet(&clVers)) {
            const auto clImage = clVolet->pCreeImageVolet();
            const CXYString sFichier = clImage ? sEcritImage(*clImage, m_clEditeur.sGetNomComplet(&clDe)) : CXYString();
            if (!sFichier.bEstVide()) m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_IMAGE, CAny(sFichier));
            stCadreMutation stCadre; // around the panes of the one, and around each pane of the other
            // The frame is written to the parent of the new pane, as the tab holds it there for
            // its panes.
            if (clVolet->bGetCadreInterneParent(stCadre))
                m_clEditeur.EcritAttributStyle(clVers.pGetParentBase(), PARTIE_CADREINTERNE, ATTRIBUT_TYPECADRE,
                                               clEcritCadreMutation(stCadre));
            return;
        }
        const auto clOnglet = m_clEditeur.pGetMutOnglet(&clDe);
        if (!clOnglet || !m_clEditeur.pGetMutOnglet(&clVers)) return;
        const auto clImage = clOnglet->pCreeImageVolets();
        const CXYString sFichier = clImage ? sEcritImage(*clImage, m_clEditeur.sGetNomComplet(&clDe)) : CXYString();
        if (!sFichier.bEstVide())
            m_clEditeur.EcritAttributStyle(&clVers, PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETHAUT, CAny(sFichier));
        // Alignments are set for the active and the inactive panes separately, and also when no
        // picture could be written.
        m_clEditeur.EcritAttributStyle(&clVers, PARTIE_VOLETACTIF, ATTRIBUT_ALIGNEMENTH,
                                       CAny(clOnglet->nGetAlignHVoletActif()));
        m_clEditeur.EcritAttributStyle(&clVers, PARTIE_VOLETACTIF, ATTRIBUT_ALIGNEMENTV,
                                       CAny(clOnglet->nGetAlignVVoletActif()));
        m_clEditeur.EcritAttributStyle(&clVers, PARTIE_VOLETINACTIF, ATTRIBUT_ALIGNEMENTH,
                                       CAny(clOnglet->nGetAlignHVoletInactif()));
        m_clEditeur.EcritAttributStyle(&clVers, PARTIE_VOLETINACTIF, ATTRIBUT_ALIGNEMENTV,
                                       CAny(clOnglet->nGetAlignVVoletInactif()));
    }

    // On another device only the kind counts. What a splitter pushed there, which this one lacks, follows the window.
    void CopieAncrage(CEBase& clDe, CEBase& clVers)
    {
        constexpr int BITS = PROP_AUTOEXTENSION;
        constexpr int TAUX[] = {PROP_TAUXANCRAGEDROITE, PROP_TAUXANCRAGEBAS, PROP_TAUXANCRAGELARGEUR,
                                PROP_TAUXANCRAGEHAUTEUR};
        // Only controls on both sides have anchors to carry. Windows, the first pair, are left out
        // here.
        const auto clAncrage =
            clDe.bEstChamp() && clVers.bEstChamp() ? m_clEditeur.pGetMutAncrage(m_clSource, &clDe) : nullptr;
        if (!clAncrage) return;
        if (m_bMemePlateforme) {
            clVers.bEcritProp(BITS, clDe.nLitProp(BITS));
            for (const int nId : TAUX) clVers.bEcritProp(nId, clDe.nLitProp(nId));
            return;
        }
        // The arrays go in the same order as TAUX: right, bottom, width, height. A kind is also
        // the index into MILLIEMES, so those that set a bit must be from 0 to 2.
        constexpr int SUIT = 2, ANCRES[] = {4, 1, 8, 2}, MILLIEMES[] = {0, 500, 1000};
        // bType can only refuse a type that the source has or that replaces one. Without a
        // splitter in the source this is false, and nothing had been pushed by one.
        const bool bSansSplitter = !m_clCatalogue.bType(TYPE_SPLITTER);
        const int tabGenres[] = {
            clAncrage->nGetAncrageHorizontal(), clAncrage->nGetAncrageVertical(),
            bSansSplitter && clAncrage->bInfluenceSplitterVertical() ? SUIT : clAncrage->nGetEtirementHorizontal(),
            bSansSplitter && clAncrage->bInfluenceSplitterHorizontal() ? SUIT : clAncrage->nGetEtirementVertical()};
        int nBits = 0;
        // Moves count from kind 1 on, stretching only with SUIT. Kinds 1, 0, 2, 1 give bits 4 and
        // 8, thus 12, with a rate of 500 for the right and 1000 for the width. The height, of kind
        // 1, gets no bit.
        for (int i = 0; i < 4; ++i)
            if (tabGenres[i] == SUIT || (i < 2 && tabGenres[i])) nBits |= ANCRES[i];
        clVers.bEcritProp(BITS, nBits);
        for (int i = 0; i < 4; ++i)
            if (nBits & ANCRES[i]) clVers.bEcritProp(TAUX[i], MILLIEMES[tabGenres[i]]);
    }

    // ---- Code, menus, queries, templates ----------------------------------------------------------------------------

    void CopieCode(CEBase& clDe, CEBase& clVers)
    {
        const stCODEELEMENT stDe = m_clEditeur.pGetObjetHoteElement(&clDe, &m_clSource),
                            stVers = m_clEditeur.pGetObjetHoteElement(&clVers, &m_clCible);
        const auto& clCodes = *m_clEditeur.pGetTablePCode();
        // Either side may have no place for code. The loop then ends at once, and sCode below
        // stays empty, so stVers isn't used.
        for (int i = 0; stDe && stVers && i < clCodes.nGetNb(); ++i) {
            const int nEvenement = clCodes.GetElement(i).nCle;
            if (CXYString sCode; stDe.pclCode->bGetCode(stDe.sNoeud, nEvenement, sCode) && !sCode.bEstVide())
                stVers.pclCode->FixeCode(stVers.sNoeud, nEvenement, sCode);
        }
        // Buttons that stand for other clicks were told already. Where they can't, code does what they did.
        constexpr std::pair<int, int> CLICS[] = {{PROP_CLICDROIT, MUT_CLICDROIT}, {PROP_DOUBLECLIC, MUT_DOUBLECLIC}};
        for (const auto& [nId, nEvenement] : CLICS) {
            CXYString sCode, sExistant;
            // Code is only generated when the target names no button for that click. An event that
            // already has code keeps it, so what the loop above copied isn't overwritten.
            if (stVers && clVers.sLitProp(nId).bEstVide()) m_clEditeur.GenereCodeEvenement(&clDe, nEvenement, sCode);
            if (!sCode.bEstVide() && !stVers.pclCode->bGetCode(stVers.sNoeud, nEvenement, sExistant))
                stVers.pclCode->FixeCode(stVers.sNoeud, nEvenement, sCode);
        }
    }

    // Elements that became others, or whose names were taken, have new ones. The working copy is told first, and what
    // names them is taken from there.
    void SuitNoms()
    {
        // The names are read back from the target, as a wished name may have been changed there.
        // Pairs whose names stayed the same are passed on too.
        std::vector<stNOMELEMENT> tabNoms;
        for (const auto& [pclDe, pclVers] : m_tabFaits)
            tabNoms.push_back({pclDe, m_clEditeur.sGetNom(pclVers), m_clEditeur.sGetNom(pclDe)});
        tabNoms.erase(tabNoms.begin()); // the window
        m_clEditeur.AppliqueNomsElements(m_clSource, tabNoms);
        for (const auto& [pclDe, pclVers] : m_tabFaits)
            for (const int nId : NOMMENT) {
                if (!pclDe->bProprieteExiste(nId) || !pclVers->bProprieteExiste(nId) ||
                    !m_clCatalogue.bPropriete(pclVers->nGetTypeElement(), nId))
                    continue;
                // The working copy holds the new names by now, so the property can be copied over
                // as it is. It's only done when the two differ and there is a name to carry.
                if (const CXYString sNom = pclDe->sLitProp(nId); !sNom.bEstVide() && !(sNom == pclVers->sLitProp(nId)))
                    pclVers->CopiePropAgencementDe(*pclDe, nId, nId);
            }
        // Links can still name the window as the working copy or as the original. Both forms, with
        // the colon in front, are turned into the name of the new window.
        CObjetFenetre& clVers = *m_clCible.pGetObjetFenetre();
        for (const CXYString& sFenetre : {m_clSource.pGetObjetFenetre()->sGetNom(), sGetNomOrigine()})
            clVers.RenommeDansLiaisons(sChaineFormatee(u":%s", sFenetre), sChaineFormatee(u":%s", clVers.sGetNom()));
    }

    void SuitNomsDansCode()
    {
        auto* pclCode = dynamic_cast<INomsCode*>(m_clEditeur.pGetObjetHote(m_clCible));
        if (!pclCode) return;
        // The window's name goes in first. emplace doesn't replace an entry, so a control with the
        // same key can't take its place.
        std::map<std::u16string, CXYString> tabNoms{
            {sCleNom(sGetNomOrigine().sGetChaine()), m_clCible.pGetObjetFenetre()->sGetNom()}};
        for (const auto& [pclDe, pclVers] : m_tabFaits)
            if (const CXYString sDe = m_clEditeur.sGetNom(pclDe), sVers = m_clEditeur.sGetNom(pclVers);
                !sDe.bEstVide() && !(sDe == sVers))
                tabNoms.emplace(sCleNom(sDe.sGetChaine()), sVers);
        // The callback gives null for names that stay. The pointers lead into tabNoms, which must
        // live until the replacement has ended.
        pclCode->bRemplaceNoms([&](const CXYString& sNom) {
            const auto it = tabNoms.find(sCleNom(sNom.sGetChaine()));
            return it == tabNoms.end() ? nullptr : &it->second;
        });
    }

    CXYString sGetNomOrigine() const // of the window that the working copy was made of
    {
        stORIGINECONTENEUR st;
        m_clEditeur.CopieNomValeurConteneur(m_clSource, st);
        return st.sNom;
    }

    // Both stand beside the controls.
    void ConvertitBarres(CEFenetre& clDe, CEFenetre& clVers)
    {
        // The reference is null, so no lost settings are told for the bars. They get no pair
        // themselves; only their children do, through ConvertitFils.
        const auto Convertit = [&](CEBase* pclBarre, CEBase* pclNouvelle) {
            if (!pclBarre || !pclNouvelle) return;
            CopieProprietes(*pclBarre, *pclNouvelle, nullptr);
            ConvertitFils(*pclBarre, *pclNouvelle);
        };
        if (clDe.nLitProp(PROP_BARREDEMESSAGE)) {
            // The bar must be switched on before the target is asked for its element, and the same
            // goes for PROP_ATTACTIONBAR below. On the desktop the action bar isn't carried over.
            pGetEditeurFenetres()->ModifieBarreMessage(*m_clCible.pGetObjetFenetre(), true);
            Convertit(clDe.pGetElementBarreMessage(), clVers.pGetElementBarreMessage());
        }
        if (clDe.bAvecActionBar() && m_tailleEcran.cx > 0) {
            clVers.bEcritProp(PROP_ATTACTIONBAR, 1);
            Convertit(clDe.pGetActionBar(), clVers.pGetActionBar());
        }
    }

    void ConvertitMenus()
    {
        bool bSansMenu = false;
        IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
        CObjetFenetre& clObjet = *m_clCible.pGetObjetFenetre();
        if (CEBase* pclMenu = m_clEditeur.pGetMenuFenetre(m_clSource, bSansMenu)) {
            // A new window may have no menu. Adding an option makes one, and taking the option off
            // again leaves it empty, so ConvertitOptions doesn't find an extra entry in it.
            if (!clEditeur.pGetMenuFenetre(clObjet)) { // the first option makes it
                CEBase* pclPremiere = clEditeur.pAjouteOptionSousMenu(clObjet, nullptr, {}, -1, {});
                if (pclPremiere) clEditeur.SupprimeOptionMenu(clObjet, *pclPremiere);
            }
            if (CEBase* pclVers = clEditeur.pGetMenuFenetre(clObjet)) ConvertitOptions(*pclMenu, *pclVers);
        }
        CEBase* pclMenu = nullptr;
        // The call moves i on itself, so the loop has no step of its own. After the first menu i
        // is 1 and nVers 0: the target is asked for the menu at the same position, and one is made
        // if it has none.
        for (int i = 0; m_clEditeur.bElementListeSuivant(m_clSource, pclMenu, i);) {
            CEBase* pclVers = nullptr;
            int nVers = i - 1;
            if (!m_clEditeur.bElementListeSuivant(m_clCible, pclVers, nVers))
                pclVers = m_clEditeur.pCreeElementSelonType(m_clEditeur.nGetTypeMutation(pclMenu), m_clCible,
                                                            m_clEditeur.nGetInfoConteneur(&m_clCible));
            if (!pclVers) continue;
            Nomme(*pclMenu, *pclVers);
            ConvertitOptions(*pclMenu, *pclVers);
        }
    }
    void ConvertitOptions(CEBase& clDe, CEBase& clVers)
    {
        // Options are matched by position. The target's count is asked anew each time because it
        // grows with each option that is created, and submenus follow by recursion.
        for (int i = 0; i < m_clEditeur.nGetNbFils(&clDe); ++i) {
            CEBase& cl = *m_clEditeur.pGetFils(&clDe, i);
            CEBase* pcl =
                i < m_clEditeur.nGetNbFils(&clVers)
                    ? m_clEditeur.pGetFils(&clVers, i)
                    : m_clEditeur.pCreeElementSelonType(m_clEditeur.nGetTypeMutation(&cl), m_clCible, &clVers);
            if (!pcl) continue;
            // The pair lets the later passes give the option its code and carry over references to
            // its name.
            m_tabFaits.emplace_back(&cl, pcl);
            CopieProprietes(cl, *pcl, nullptr);
            Nomme(cl, *pcl);
            ConvertitOptions(cl, *pcl);
        }
    }

    // Embedded queries and the like.
    void CopieParties(CObjetFenetre& clVers)
    {
        CXYString sNom;
        CTReference<IXStream> clFlux;
        // The stream is only there because the call asks for it. The part itself is taken from the
        // source's window by name, and i is moved on by the call.
        for (int i = 0; m_clEditeur.bLitBufferSuivant(m_clSource, sNom, clFlux, i);)
            if (const auto clPartie = m_clSource.pGetObjetFenetre()->pGetPartieAvecReference(sNom))
                clVers.AjoutePartie(clPartie.pclGet());
    }

    void CopieModeles()
    {
        std::vector<stORIGINEMODELE> tabModeles;
        CEBase *pclDe = m_tabFaits.front().first, *pclVers = m_tabFaits.front().second;
        const auto clOrigine = m_clEditeur.pCreeInfoOrigine(m_clSource, pclDe),
                   clCible = m_clEditeur.pCreeInfoOrigine(m_clCible, pclVers);
        // Only a window with exactly one template, of the kind FENETRE_MODELE, is treated. With
        // none or several the target is attached to nothing.
        if (clOrigine->nListeModeles(tabModeles) != 1 || tabModeles.front().nGenre != FENETRE_MODELE)
            return; // instances keep their own
        const stORIGINEMODELE& st = tabModeles.front();
        clCible->AppliqueModele(
            {.pszNom = st.sNom, .dwType = static_cast<DWORD>(st.nGenre), .pszNomPhysique = st.sChemin});
        // The template is applied to the window before its elements are attached. Elements without
        // template data, which somebody added in the window itself, are passed over.
        for (const auto& [pcl1, pcl2] : m_tabFaits) {
            ULONGLONG ull = 0;
            CXYString sNom;
            int nIndice = -1;
            if (m_clEditeur.pCreeInfoOrigine(m_clSource, pcl1)->nGetInfoModele(ull, sNom, nIndice))
                m_clEditeur.pCreeInfoOrigine(m_clCible, pcl2)->RattacheAuModele(pcl1, ull, sNom, nIndice);
        }
    }

public:
    // Read by bConvertitElement when saving fails, to delete the pictures too.
    const std::vector<std::u16string>& tabGetFichiers() const
    {
        return m_tabFichiers;
    } // that were written beside the copy

private:
    IMutageneEditeur& m_clEditeur;
    // The source is a working copy, and the conversion changes it: captions are taken off and
    // elements are told new names. The user's own window must not be passed here.
    IMutConteneur &m_clSource, &m_clCible;
    // Home of the new elements that m_tabReferences points to, so it must last as long as that
    // map. It can be null, and pGetReference then gives none.
    const CTReference<IMutConteneur> m_clReference;
    const CCatalogue m_clCatalogue;
    std::vector<stRESULTAT>& m_tabRemarques;
    // The platform is the same when the codes agree, whatever the sizes of the screens.
    bool m_bMemePlateforme = false, m_bMontre = false;
    SIZE m_tailleEcran{};                           // 0: any
    std::set<int> m_tabCommunes, m_tabLooksCommuns; // properties, and attributes of looks, that all editors know
    std::map<int, CEBase*> m_tabReferences;
    std::vector<std::pair<CEBase*, CEBase*>> m_tabFaits; // elements and what became of them; the windows first
    std::vector<std::u16string> m_tabFichiers;
};
} // namespace

// Null for a kind without an editor, which bConvertitElement turns into an error.
IMutageneEditeur* CRegistreConversion::pGet(int nGenre) const
{
    const auto it = m_tab.find(nGenre);
    return it == m_tab.end() ? nullptr : it->second.pclGet();
}

CRegistreConversion& clGetRegistreConversion()
{
    // Built on the first call, so code that registers an editor during start-up doesn't depend on
    // the order in which files are initialised.
    static CRegistreConversion s_cl;
    return s_cl;
}

// On failure the list holds one error and the result is false. On success it starts with the
// information, followed by the warnings of the engine.
bool bConvertitElement(CApplicationHote& clHote, const stCONVERSION& st, std::vector<stRESULTAT>& tabRemarques)
{
    CProjetHote* pclProjet = static_cast<CProjetHote*>(clHote.clGetEnvironnement().pGetProjetCourant());
    const int nGenre = pclProjet ? pclProjet->nGetTypeElement(st.sSource) : 0;
    IMutageneEditeur* pclEditeur = clGetRegistreConversion().pGet(nGenre);
    IEditeurFenetre* pclFenetres = pGetEditeurFenetres();
    IConfigurationProjet* pclConfiguration = pclProjet ? pclProjet->pGetConfiguration(st.nConfiguration) : nullptr;
    // Replaces all remarks, so that warnings about a copy that doesn't exist aren't shown beside
    // the error.
    const auto bEchec = [&](UINT nTexte, const CXYString& sNom) {
        tabRemarques = {{enRESULTAT::Erreur, sTexteHote(nTexte, sNom.sGetChaine()), sNom.sGetChaine()}};
        return false;
    };
    const CXYString sSource = pclProjet ? pclProjet->sGetCheminElement(st.sSource) : CXYString();
    const STInfoExplorateur stSource{
        .pszNom = st.sSource, .dwType = static_cast<DWORD>(nGenre), .pclProjet = pclProjet, .pszNomPhysique = sSource};
    // Keeps the working copy. It's declared before the engine, which refers to it, and therefore
    // outlives it.
    stCOPIECONTENEUR stCopie;
    // The copy is only tried when the editor, the window service and the configuration are there.
    // Without a project the configuration is null, so pclProjet can be used freely after this
    // line.
    if (!pclEditeur || !pclFenetres || !pclConfiguration || !pclEditeur->pCopieConteneur(stCopie, stSource))
        return bEchec(TEXTE_ILLISIBLE, st.sSource);

    CCheminLong clChemin(sSource);
    // The copy lies in the folder of its source and has the same extension; only the name changes.
    clChemin.ChangeNomFichier(sChaineFormatee(u"%s%s", st.sNom.sGetChaine(), ::pGetExtension(sSource)));
    const CXYString sChemin = clChemin.pszGetTexte();
    stORIGINECONTENEUR stOrigine;
    pclEditeur->CopieNomValeurConteneur(*stCopie.clConteneur, stOrigine);
    // Tested before anything is created: an empty name, one that the project already uses, or a
    // file in that place ends the conversion. The clean-up after a failed save can thus not delete
    // a file that was there before.
    if (st.sNom.bEstVide() || pclProjet->nGetTypeElement(st.sNom) || bFichierExiste(sChemin))
        return bEchec(TEXTE_NONCREE, st.sNom);
    const CTReference<IMutConteneur> clCible = pclEditeur->pCreeConteneurNouveau(
        {.pszNom = st.sNom, .dwType = static_cast<DWORD>(nGenre), .pclProjet = pclProjet}, stOrigine);
    if (!clCible) return bEchec(TEXTE_NONCREE, st.sNom);
    CObjetFenetre& clObjet = *clCible->pGetObjetFenetre();
    const CTReference<IPlateforme> clPlateforme = pclConfiguration->pGetPlateforme();
    if (clPlateforme) {
        // The platform must be set before the engine is built, because its constructor reads it
        // from the target to find the screen and compare both sides.
        pclFenetres->AppliquePlateforme(clObjet, clPlateforme.pclGet());
        if (clPlateforme->nGetCode() != PLATEFORME_BUREAU && clPlateforme->GetTaille().cx > 0)
            clObjet.pGetFenetre()->ModifieTaille(clPlateforme->GetTaille(), false);
    }

    // The mask of the configuration is what the catalogue's filter uses to judge types and
    // properties.
    CMoteurConversion clMoteur(*pclEditeur, *stCopie.clConteneur, *clCible, pclConfiguration->nGetMasque(),
                               tabRemarques);
    clMoteur.Convertit(st.bGardeModeles);
    clObjet.FinaliseNouvelleFenetre();
    _CXErrorModule355 clErreur;
    // The element only joins the project once its file is written. If joining fails, the file goes
    // as well.
    if (!clObjet.bEcritFichier(sChemin, nullptr, &clErreur) ||
        !pclProjet->bAjouteElementConfiguration(st.sNom, sChemin, nGenre, st.nConfiguration))
    {
        // The file is closed first so that it can be deleted. The pictures follow, and a failed
        // conversion leaves none of its files behind.
        clObjet.bFermeFichier();
        bSupprimeFichier(sChemin, nullptr);
        for (const std::u16string& s : clMoteur.tabGetFichiers()) bSupprimeFichier(s.c_str(), nullptr);
        return bEchec(TEXTE_NONECRIT, st.sNom);
    }
    // The action runs when the user picks the remark, long after this call. It therefore holds its
    // own copy of the name; the application is held by reference and must still exist then.
    tabRemarques.insert(tabRemarques.begin(),
                        {enRESULTAT::Information,
                         sTexteHote(TEXTE_CONVERTI, st.sSource.sGetChaine(), st.sNom.sGetChaine()),
                         st.sNom.sGetChaine(), 0,
                         [&clHote, sNom = std::u16string(st.sNom.sGetChaine())] { clHote.bOuvreElement(sNom); }});
    return true;
}
