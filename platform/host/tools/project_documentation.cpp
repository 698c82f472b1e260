/*
 * Writes the documentation of a project's elements as one HTML page. Trees of descriptions are
 * declared to the single CEcritureDossier: below a root come its element descriptions, and below
 * these the sections. bEcritElement walks them for one element, and the chosen sections write back
 * through the same object, which passes everything on to its page. EditeDossier lets the user
 * choose in a dialog, Imprime takes one element; both go through DemandeEtEcrit to bEcritDossier,
 * which begins, fills and saves the page. Roots and page are shared, so only one page can be in
 * the making. The service also passes simple reports on to a writer of their own.
 */
#include "platform/host/tools/project_documentation.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/errors/error_records.h"
#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/interface/window_editor.h"
#include "module/services/window_kinds.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"
#include "platform/host/code/code_events.h"
#include "platform/host/interface/tools/post_it_service.h"
#include "platform/host/interface/tools/report_writer.h"
#include "platform/host/interface/tools/window_tools.h"
#include "platform/host/project/business_rules.h"
#include "platform/host/tools/html_document.h"
#include "platform/host/tools/tool_texts.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/shell.h"

#include <algorithm>
#include <ctime>

namespace {
constexpr UINT TEXTE_TITRE = 420, TEXTE_SOUSTITRE = 421, TEXTE_FILTRE = 422, TEXTE_ECRIT = 423,
               TEXTE_SANSDOCUMENTATION = 424, TEXTE_NOTE = 425, TEXTE_COLONNE = 427, TEXTE_HORSPROJET = 429;
constexpr int IMAGES_DOSSIER = 28; // of kinds of elements

// The code of an element: that of itself, of its controls, or its procedures. Each part with its event.
struct stCODE
{
    std::u16string sTitre;
    CXYString sCode;
};

// The parts of a window's code are told apart by their names, and eContenu decides which are
// taken: the window's own, the procedures, or otherwise those of its controls. Empty when the
// window can't be opened or one of the services isn't there.
std::vector<stCODE> tabGetCode(eCONTENUDOSSIER eContenu, const CXYString& sNom)
{
    std::vector<stCODE> tab;
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    const CTReference<CObjetFenetre> clObjet = pclEditeur ? pclEditeur->pOuvreObjet(sNom, {}) : nullptr;
    const auto* pclCode = clObjet ? dynamic_cast<const CCodeObjet*>(clObjet->pGetObjetCode()) : nullptr;
    const auto* pclEvenements = nAppelleApplicationHote<CEvenementsCode>(SERVICE_CODE);
    if (!pclCode || !pclEvenements) return tab;
    const std::u16string sFenetre = sNom.sGetChaine();
    for (const auto& [sNoeud, stNoeud] : pclCode->tabExtrait(sFenetre, true)) {
        // A leading dot is dropped, so ".NAME" is the control NAME. An empty part, or one that
        // bears the window's name, is the window itself.
        const std::u16string sPartie = sNoeud.starts_with(u'.') ? sNoeud.substr(1) : sNoeud;
        const bool bElement = sPartie.empty() || CXYString(sPartie.c_str()).bEgalSouple(sNom);
        // For CONTENUDOSSIER_CODE only the window's own part passes, for other contents only the
        // rest. Procedures skip this loop altogether and are gathered below.
        if ((eContenu == CONTENUDOSSIER_CODE) != bElement || eContenu == CONTENUDOSSIER_PROCEDURES) continue;
        const std::u16string sTitre = bElement                                ? sFenetre
                                      : stNoeud.nGenre == GENREPARTIE_COLONNE ? sTexteHote(TEXTE_COLONNE, sPartie)
                                                                              : sPartie;
        // The type helps to name the event: the window's own for its part, else that of the
        // control found by name.
        const int nType =
            bElement
                ? TYPE_FENETRE
                : pclEditeur->nGetTypeChamp(pclEditeur->pChercheElementParNom(*clObjet, CXYString(sPartie.c_str())));
        for (const auto& [nEvenement, sCode] : stNoeud.tabCode)
            if (!sCode.bEstVideOuBlanc())
                tab.push_back(
                    {pclEvenements->sGetTitreEvenement(clObjet->nGetType(), nType, nEvenement, sTitre), sCode});
    }
    if (eContenu == CONTENUDOSSIER_PROCEDURES)
        for (int i = 0; i < clObjet->nGetNbProcedures(); ++i) {
            const CXYString sProcedure = clObjet->sGetNomProcedure(i);
            CXYString sCode;
            const CXYString sPartie = sChaineFormatee(u"%s.%s", sNom.sGetChaine(), sProcedure.sGetChaine());
            pclCode->tabExtrait(sPartie.sGetChaine(), false);
            for (const auto& [s, stNoeud] : pclCode->tabExtrait(sPartie.sGetChaine(), false))
                for (const auto& [nEvenement, sTexte] : stNoeud.tabCode) sCode += sTexte;
            // A procedure is listed even when its code is empty, unlike an event. Its pieces are
            // joined into one text.
            tab.push_back({sProcedure.sGetChaine(), sCode});
        }
    return tab;
}

std::vector<stPOSTIT> tabGetNotes(const CXYString& sNom, int nType)
{
    auto* pclNotes = nAppelleApplicationHote<IServicePostIt>(SERVICE_POSTIT);
    // bAccepte has to be asked first: it checks that a project is open, which tabGetNotes of the
    // service relies on.
    return pclNotes && pclNotes->bAccepte(sNom, nType) ? pclNotes->tabGetNotes(sNom, nType) : std::vector<stPOSTIT>();
}

std::vector<std::pair<std::u16string, std::u16string>> tabGetRegles(const CXYString& sNom)
{
    auto* pclProjets = nAppelleApplicationHote<IProjetsHote>(SERVICE_ENVIRONNEMENT);
    IProjetHote* pclProjet = pclProjets ? pclProjets->pGetProjetCourant() : nullptr;
    // Without a project there are no rules, as with an element that has none.
    if (!pclProjet) return {};
    return tabGetReglesFenetre(pclProjet->sGetRepertoire().sGetChaine(), sNom.sGetChaine());
}

// Elements of several kinds may share a tree, which is named after the first.
std::u16string sGetGenre(IDossierDesc& clRacine, const CXYString& sNom)
{
    // The document template of the element's own type knows the exact kind. Only without one, or
    // without a name in it, does the title of the root serve.
    IProjetHote* pclProjet = pGetProjetCourant();
    const CDocTemplate* pclModele = pclProjet ? pGetDocTemplateParType(pclProjet->nGetTypeElement(sNom)) : nullptr;
    if (CString clGenre; pclModele && pclModele->GetDocString(clGenre, CDocTemplate::regFileTypeName))
        return clGenre.GetString();
    CXYString sGenre;
    clRacine.bGetTitre(sGenre);
    return sGenre.sGetChaine();
}

class CEcritureDossier final : public IEcritureDossier
{
public:
    // The order of declaration is that of the dialog and of the page, and it decides which root
    // gets a type that two of them handle.
    void DeclareDescription(IDossierDesc& clRacine) { m_tabRacines.emplace_back(&clRacine); }
    void RetireDescription(IDossierDesc& clRacine)
    {
        std::erase_if(m_tabRacines, [&](const auto& cl) { return cl.pclGet() == &clRacine; });
    }

    // ---- IEcritureDossier
    int nGetVersion() override { return 4; }
    void Titre(int nNiveau, const CXYString& sTexte) override { m_clPage.Titre(nNiveau, sTexte); }
    void Paragraphe(const CXYString& sTexte) override { m_clPage.Paragraphe(sTexte); }
    void Legende(const CXYString& sTexte) override { m_clPage.Legende(sTexte); }
    void Image(const IImagePeinture& clImage, const CXYString& sLegende) override { m_clPage.Image(clImage, sLegende); }
    void Espace(double) override {} // the page's style has its own
    void Separateur() override { m_clPage.Separateur(); }
    std::unique_ptr<ITableDossier> pCreeTable() override { return m_clPage.pCreeTable(); }
    std::unique_ptr<IListeDossier> pCreeListe() override { return m_clPage.pCreeListe(); }
    bool bArretDemande() override { return false; } // writing takes a moment only
    bool bAContenu(eCONTENUDOSSIER eContenu, int nType, const CXYString& sNom, int) override
    {
        if (eContenu == CONTENUDOSSIER_NOTES) return !tabGetNotes(sNom, nType).empty();
        if (eContenu == CONTENUDOSSIER_REGLES) return !tabGetRegles(sNom).empty();
        if (eContenu == CONTENUDOSSIER_MESSAGES) return false; // this project keeps none
        // The content is gathered in full to see whether there is some. Using the same function as
        // EcritContenu keeps the two in step: a section announced here doesn't come out empty.
        return !tabGetCode(eContenu, sNom).empty();
    }
    void EcritContenu(eCONTENUDOSSIER eContenu, int nType, const CXYString& sNom, int nOption) override
    {
        if (eContenu == CONTENUDOSSIER_REGLES) {
            for (const auto& [sChamp, sRegle] : tabGetRegles(sNom)) {
                m_clPage.Titre(2, sChamp.c_str());
                // The rule itself is written only with the option; without it the names of the
                // fields stand alone.
                if (nOption) m_clPage.Paragraphe(sRegle.c_str());
            }
            return;
        }
        if (eContenu == CONTENUDOSSIER_NOTES) {
            for (const stPOSTIT& st : tabGetNotes(sNom, nType)) {
                m_clPage.Titre(2, sTexteHote(TEXTE_NOTE, st.nNumero).c_str());
                m_clPage.Paragraphe(st.sTexte);
            }
            return;
        }
        // Whatever is left is a kind of code, which tabGetCode sorts out.
        for (const stCODE& st : tabGetCode(eContenu, sNom)) m_clPage.Code(st.sTitre.c_str(), st.sCode);
    }

    const std::vector<CTReference<IDossierDesc>>& tabGetRacines() const { return m_tabRacines; }
    IDossierDesc* pGetRacineDuType(int nType) const
    {
        const auto it = std::ranges::find_if(m_tabRacines, [=](const auto& cl) { return cl->bGereType(nType); });
        return it == m_tabRacines.end() ? nullptr : it->pclGet();
    }
    // False when it can't be read.
    bool bEcritElement(IDossierDesc& clRacine, const CXYString& sNom)
    {
        CXYString sTitre;
        bool bLu = false;
        // Each description below the root is tried, and those that accept the element write their
        // part. One is enough for the element to count as read.
        for (int i = 0; i < clRacine.nGetNbFils(); ++i) {
            IDossierDesc& clElement = *clRacine.pGetFils(i);
            // Refused: nothing was prepared, so Termine isn't called either.
            if (!clElement.bPrepare(sNom, nullptr)) continue;
            bLu = true;
            m_clPage.Element(sNom.sGetChaine(), sGetGenre(clRacine, sNom));
            for (int n = 0; n < clElement.nGetNbFils(); ++n) {
                IDossierDesc& clSection = *clElement.pGetFils(n);
                // The choice is checked first, so a section that isn't wanted is never prepared.
                if (!clSection.bEstSelectionne() || !clSection.bPrepare(sNom, nullptr)) continue;
                clSection.bGetTitre(sTitre);
                m_clPage.Section(sTitre.sGetChaine());
                // The section calls the methods of IEcritureDossier above, which put its content
                // under the heading just written.
                clSection.Ecrit(*this);
            }
            // Ends what bPrepare began, and must come after the sections, which work on the
            // prepared element.
            clElement.Termine();
        }
        return bLu;
    }
    CPageHtml& clGetPage() { return m_clPage; }

private:
    std::vector<CTReference<IDossierDesc>> m_tabRacines;
    CPageHtml m_clPage;
};

// Created on first use and kept until the program ends, so the roots stay declared from one page
// to the next.
CEcritureDossier& clGetEcriture()
{
    static CEcritureDossier s_cl;
    return s_cl;
}

std::u16string sMaintenant()
{
    const std::time_t nDate = std::time(nullptr);
    // Stays empty when the time can't be converted; the page then has no date.
    char sz[100] = "";
    if (const std::tm* pst = std::localtime(&nDate)) std::strftime(sz, sizeof sz, "%d/%m/%Y", pst);
    return sLarge(sz);
}

std::vector<stOBJETDOSSIER> tabGetObjets(IDossierDesc& clRacine)
{
    std::vector<stOBJETDOSSIER> tab;
    // The descriptions below a root add to the same list.
    for (int i = 0; i < clRacine.nGetNbFils(); ++i) clRacine.pGetFils(i)->bListeObjets(tab, nullptr);
    return tab;
}

// ---- The questions --------------------------------------------------------------------------------------------------

struct stCOCHE
{
    IDossierDesc* pclNoeud;
    int nOption = -1; // -1: the node itself
};
struct stDIALOGUE
{
    // Entry i belongs to row i + 1 of the sections' table. Remplit fills both together and Prend
    // relies on it.
    std::vector<stCOCHE> tabCoches{};
    std::vector<std::u16string> tabElements{};
    bool bSansValeur = false; // properties without a value are told, too
    bool bValide = false;
};

CMagasinLignes& clGetLignes(const char16_t* pszNom)
{
    auto& clFenetre = CExecuteur::clGet().clGetFenetreCourante();
    // The name must be that of a field with rows in the current window; another kind of field
    // makes the cast throw.
    return dynamic_cast<CChampDialogue&>(*clFenetre.pclChercheIci(pszNom)).clGetLignes();
}

void Remplit(stDIALOGUE& st)
{
    for (const auto& clRacine : clGetEcriture().tabGetRacines()) {
        const std::vector<stOBJETDOSSIER> tabObjets = tabGetObjets(*clRacine);
        // A root without elements in this project doesn't appear, nor do its sections.
        if (tabObjets.empty()) continue;
        CXYString sGenre, sTitre;
        clRacine->bGetTitre(sGenre);
        // Elements start checked, so confirming at once documents the whole project.
        for (const stOBJETDOSSIER& stObjet : tabObjets)
            clGetLignes(u"table_elements")
                .nInsere({std::int64_t{1}, std::u16string(stObjet.sNom.sGetChaine()),
                          std::u16string(sImageElement(IMAGES_DOSSIER, stObjet.nImage).sGetChaine()) + u" " +
                              sGetGenre(*clRacine, stObjet.sNom)});
        // Sections lie two levels below the root, as bEcritElement finds them.
        for (int i = 0; i < clRacine->nGetNbFils(); ++i)
            for (int n = 0; n < clRacine->pGetFils(i)->nGetNbFils(); ++n) {
                IDossierDesc* pclSection = clRacine->pGetFils(i)->pGetFils(n);
                pclSection->bGetTitre(sTitre);
                // The only place that adds rows of sections, so that a row never lacks its entry
                // in tabCoches.
                const auto Ajoute = [&](bool bCoche, const CXYString& sTexte, int nOption) {
                    clGetLignes(u"table_sections")
                        .nInsere({std::int64_t{bCoche}, std::u16string(sTexte.sGetChaine()),
                                  std::u16string(sGenre.sGetChaine())});
                    st.tabCoches.push_back({pclSection, nOption});
                };
                // The section comes first, then its options, indented below it: one with two
                // options gives three rows, with nOption -1, 0 and 1.
                Ajoute(pclSection->bEstSelectionne(), sTitre, -1);
                for (int nOption = 0; nOption < pclSection->nGetNbOptions(); ++nOption) {
                    CXYString sLibelle;
                    const DWORD dwValeur = pclSection->nGetOption(nOption, &sLibelle, nullptr);
                    Ajoute(dwValeur != 0, sChaineFormatee(u"      %s", sLibelle.sGetChaine()), nOption);
                }
            }
    }
}

void Prend(stDIALOGUE& st)
{
    // Cell 0 is the check mark and cell 1 the name, in the order in which Remplit inserts them.
    // Rows count from 1, cells from 0.
    const auto bCoche = [](const CMagasinLignes& cl, int i) { return nEntier32De(cl.pstLigne(i)->clCellule(0)) != 0; };
    const CMagasinLignes& clSections = clGetLignes(u"table_sections");
    for (int i = 1; i <= clSections.nNombre() && i <= std::ssize(st.tabCoches); ++i) {
        const stCOCHE& stCoche = st.tabCoches[static_cast<std::size_t>(i) - 1];
        // The choice goes into the descriptions themselves, where bEcritElement looks for it and
        // where Remplit finds it when the dialog opens again.
        stCoche.nOption < 0 ? void(stCoche.pclNoeud->FixeSelection(bCoche(clSections, i)))
                            : stCoche.pclNoeud->FixeOption(stCoche.nOption, bCoche(clSections, i));
    }
    st.bSansValeur =
        nEntierDe(CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(u"int_vides")->clLit(VALEUR_CHAMP, 0)) != 0;
    const CMagasinLignes& clElements = clGetLignes(u"table_elements");
    // Names are only added here. They can't pile up, since the dialog stays open for another
    // attempt only when none was checked.
    for (int i = 1; i <= clElements.nNombre(); ++i)
        if (bCoche(clElements, i)) st.tabElements.push_back(sTexteDe(clElements.pstLigne(i)->clCellule(1)));
    st.bValide = !st.tabElements.empty();
}

void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    // The cookie is the record on the stack of EditeDossier, which waits there until the dialog is
    // closed.
    auto& st = *static_cast<stDIALOGUE*>(pCookie);
    const std::u16string_view sEvenement = pszEvenement;
    if (sEvenement == u"Creation") return Remplit(st);
    // Other events are of no interest. Escape goes straight on to closing and leaves bValide
    // false, which tells EditeDossier to stop.
    if (sEvenement != u"RET" && sEvenement != u"ESC") return;
    if (sEvenement == u"RET") {
        Prend(st);
        if (!st.bValide) return; // nothing is checked
    }
    CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
}

// Asks for the file, writes it, and shows it unless a script does all that.
void DemandeEtEcrit(CApplicationHote& clHote, const std::u16string& sNom, const std::u16string& sTitre,
                    const std::vector<std::u16string>& tabElements)
{
    CFileDialog clDialogue(FALSE, u"html", (sNom + u".html").c_str(), OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT,
                           sTexteHote(TEXTE_FILTRE).c_str(), clHote.m_pMainWnd);
    IProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    // Kept in a variable because the dialog's record holds only a pointer to the text, which has
    // to last until DoModal returns.
    const CXYString sDossier = pclProjet ? pclProjet->sGetRepertoire() : CXYString();
    clDialogue.m_ofn.lpstrInitialDir = sDossier.sGetChaine();
    if (clDialogue.DoModal() != IDOK) return;
    const std::u16string sFichier = clDialogue.GetPathName().GetString();
    // The user has already been told why it failed.
    if (!bEcritDossier(clHote, sFichier, sTitre, tabElements)) return;
    clHote.AfficheStatut(0, sTexteHote(TEXTE_ECRIT, sFichier.c_str()).c_str());
    if (!clHote.bSousAutomate())
        ShellExecuteW(clHote.m_pMainWnd->m_hWnd, u"open", sFichier.c_str(), nullptr, nullptr, SW_SHOW);
}

// What editors and audits find under the one number.
class CServiceDocumentation final : public IObjetHote,
                                    public IDocumentationHote,
                                    public IDossierHote,
                                    public IEcrivainRapport
{
public:
    explicit CServiceDocumentation(IEcrivainRapport& clRapport) : m_pclRapport(&clRapport) {}
    void FixeRapport(IEcrivainRapport& clRapport) { m_pclRapport = &clRapport; }

    void Imprime(const STInfoExplorateur& stElement, const CXYString& sTitre) override
    {
        auto& clHote = CApplicationHote::clGet();
        const std::u16string sNom = stElement.pszNom;
        IDossierDesc* pclRacine = clGetEcriture().pGetRacineDuType(static_cast<int>(stElement.dwType));
        const auto bNommee = [&](const stOBJETDOSSIER& st) { return st.sNom == sNom.c_str(); };
        // Two different refusals: no root handles this type, or one does but the element isn't
        // among those of the project. The message depends on which it is.
        if (!pclRacine || std::ranges::none_of(tabGetObjets(*pclRacine), bNommee)) {
            AfxMessageBox(sTexteHote(pclRacine ? TEXTE_HORSPROJET : TEXTE_SANSDOCUMENTATION).c_str(),
                          MB_OK | MB_ICONINFORMATION);
            return;
        }
        // A list with this one name. An empty list would mean the whole project.
        DemandeEtEcrit(clHote, sNom, sTitre.sGetChaine(), {sNom});
    }

    IEcritureDossier* pGetEcriture() override { return &clGetEcriture(); }
    void DeclareDescription(IDossierDesc& clRacine, DWORD) override { clGetEcriture().DeclareDescription(clRacine); }
    void RetireDescription(IDossierDesc& clRacine) override { clGetEcriture().RetireDescription(clRacine); }

    void Titre(int nNiveau, const CXYString& sTexte) override { m_pclRapport->Titre(nNiveau, sTexte); }
    void Paragraphe(const CXYString& sTexte) override { m_pclRapport->Paragraphe(sTexte); }
    void Espace(double dHauteur) override { m_pclRapport->Espace(dHauteur); }
    std::unique_ptr<ITableRapport> pCreeTable() override { return m_pclRapport->pCreeTable(); }

private:
    IEcrivainRapport* m_pclRapport; // of the program that runs
};
} // namespace

IObjetHote& clGetServiceDocumentation(IEcrivainRapport& clRapport)
{
    // The constructor runs at the first call only, so a writer given later has to be set by
    // FixeRapport. The service keeps just a pointer to it, so the writer must stay alive while
    // reports are written.
    static CServiceDocumentation s_cl(clRapport);
    s_cl.FixeRapport(clRapport);
    return s_cl;
}

bool bEcritDossier(CApplicationHote& clHote, const std::u16string& sFichier, const std::u16string& sTitre,
                   const std::vector<std::u16string>& tabElements)
{
    CEcritureDossier& clService = clGetEcriture();
    // Collected before the page begins, because its subtitle tells how many elements there are. An
    // empty tabElements takes all of them. An element that two roots list appears twice.
    std::vector<std::pair<IDossierDesc*, CXYString>> tab;
    for (const auto& clRacine : clService.tabGetRacines())
        for (const stOBJETDOSSIER& st : tabGetObjets(*clRacine))
            if (tabElements.empty() || std::ranges::count(tabElements, std::u16string(st.sNom.sGetChaine())))
                tab.emplace_back(clRacine.pclGet(), st.sNom);
    IProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    const CXYString sProjet = pclProjet ? pclProjet->sGetNom() : CXYString();
    // Begins the shared page and must come before the first element is written to it.
    clService.clGetPage().Commence(
        sTitre, sTexteHote(TEXTE_SOUSTITRE, sProjet.sGetChaine(), static_cast<int>(tab.size()), sMaintenant().c_str()));
    // An element that can't be read doesn't stop the rest. It is shown among the results, and the
    // page is written without it, though the subtitle still counts it.
    std::vector<stRESULTAT> tabManquent;
    for (const auto& [pclRacine, sNom] : tab)
        if (!clService.bEcritElement(*pclRacine, sNom)) tabManquent.push_back(stManque(sNom.sGetChaine()));
    if (!tabManquent.empty()) clHote.MontreResultats(sTitre, std::move(tabManquent));
    _CXErrorModule355 clErreur;
    // The result tells only whether the file was written; missing elements don't make it false.
    const bool bEcrit = bEcritFichierEntier(sFichier.c_str(), clService.clGetPage().sTermine(), &clErreur);
    if (!bEcrit) clHote.AfficheErreur(clErreur);
    return bEcrit;
}

void EditeDossier(CApplicationHote& clHote)
{
    stDIALOGUE st;
    CExecuteur& clExecuteur = CExecuteur::clGet();
    // Client and parent are set before the window opens, since its creation event already needs
    // the record to fill the tables.
    clExecuteur.FixeClient({Recoit, &st});
    clExecuteur.FixeParent(clHote.m_pMainWnd->m_hWnd);
    // Modal: this returns once Recoit has closed the window, and the choices are in st by then.
    clExecuteur.clOuvre(eOUVERTURE::Modale, u"DossierProjet");
    if (!st.bValide) return;
    // Set before the page is written, as it decides which properties the windows tell about
    // themselves.
    if (IDossierFenetre* pclFenetres = clHote.clGetModules().pGetDossierFenetre())
        pclFenetres->FixeOptionProprietes(st.bSansValeur);
    // A project must be open here; its name goes into the title and into the proposed file name,
    // such as "dossier-NAME.html".
    const CXYString sProjet = clHote.clGetEnvironnement().pGetProjetCourant()->sGetNom();
    DemandeEtEcrit(clHote, std::u16string(u"dossier-") + sProjet.sGetChaine(),
                   sTexteHote(TEXTE_TITRE, sProjet.sGetChaine()), st.tabElements);
}
