// The description of the message bar and of its cells: the list of the cells, and the values of the chosen one.

#include "base/buffers/buffer_variants.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "description/framework/property_tab.h"
#include "description/framework/sub_element_editing.h"
#include "description/sections/style_section.h"
#include "dialogs/fields/control_previews.h"
#include "dialogs/pictures/image_options_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/looks/style_element_base.h"
#include "elements/names/naming_rules.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "modifications/menus/menu_style_change.h"
#include "modifications/menus/message_bar_cells.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

constexpr const char16_t *DEFILEMENT = u"OFSET", *CASE_CLIQUEE = u"CUR_CASE", *NOM = u"NOM_CASE",
                         *TYPE = u"ATTTYPECASE_CASE", *FONCTION = u"ATTTYPELARGEUR_CASE",
                         *SAISIE = u"ATTAVECSAISIE_CASE", *TAUX = u"TAUXANCRAGELARGEUR_CASE",
                         *TAUX_AFFICHE = u"TAUXANCRAGELARGEUR_AFF";
constexpr UINT MOT_CASE = 10452;
constexpr int NB_PAGE = 4; // cells that are seen at a time, side by side as in the bar

CXYString sChampCase(const char16_t* pszChamp, int nPlace) { return sChaineFormatee(u"%s_%d", pszChamp, nPlace + 1); }

enum eVALEURCASE
{
    VALEUR_NOM,
    VALEUR_TEXTE,
    VALEUR_IMAGE,
    VALEUR_VISIBLE,
    VALEUR_LARGEUR,
    VALEUR_TAUX,
    VALEUR_TYPE,
    VALEUR_FONCTION,
    VALEUR_SAISIE,
    VALEUR_OPTIONSIMAGE
};
constexpr stPROPSOUSELEMENT PROPRIETES[] = {{VALEUR_NOM, PROP_NOM, NOM},
                                            {VALEUR_VISIBLE, PROP_VISIBLEINITIAL, u"VISIBLEINITIAL_CASE"},
                                            {VALEUR_LARGEUR, PROP_LARGEURINITIALE, u"LARGEURINITIALE_CASE"},
                                            {VALEUR_TEXTE, PROP_VALEURINITIALE, u"VALEURINITIALE_CASE"},
                                            {VALEUR_TAUX, PROP_TAUXANCRAGELARGEUR, TAUX},
                                            {VALEUR_IMAGE, PROP_IMAGE, u"IMAGE_CASE"},
                                            {VALEUR_TYPE, PROP_ATTTYPECASE, TYPE},
                                            {VALEUR_FONCTION, PROP_ATTTYPELARGEUR, FONCTION},
                                            {VALEUR_SAISIE, PROP_ATTAVECSAISIE, SAISIE},
                                            {VALEUR_OPTIONSIMAGE, PROP_ATTOPTIONIMAGE, u"ATTOPTIONIMAGE_"}};

struct CInfoCaseBarre final : CInfoPourSubElement
{
    CInfoCaseBarre() : CInfoPourSubElement(static_cast<int>(std::size(PROPRIETES))) {}

    CSimpleBuffer m_clLooks; // as IApparence writes them
    bool m_bStyleModifie = false;
};

void LitLooks(const IApparence& clSource, CSimpleBuffer& clLooks)
{
    OnStack<CKXBuffer> clOctets;
    clSource.Ecrit(clOctets);
    clLooks.Copie(clOctets.pGetDonnees(), clOctets.nGetTailleActuelle());
}

// A cell in a bar of its own. It shows the looks of the chosen one, and takes what people change of them.
class CApercuCase final : private IMenuApercu
{
public:
    CApercuCase()
        : m_pclFenetre(CTReference<IFenetreVivante>::Adopte(g_pclPasserelle->pDonneFenetre())),
          m_pclBarre(CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(GENREVIVANT_BARREMESSAGE))),
          m_pclCase(m_pclBarre->pCreeDans(eListeVivante::ITEMS, -1)),
          m_pclLooks(CTReference<IApparence>::Adopte(m_pclCase->pGetApparence()))
    {
    }
    ~CApercuCase()
    {
        if (m_clStatique.m_hWnd) m_clStatique.DestroyWindow();
    }

    void Montre(HWND hZone) // once
    {
        if (hZone && !m_clStatique.m_hWnd) m_clStatique.bCree(this, CWnd::FromHandle(hZone));
    }
    void FixeLooks(const CSimpleBuffer& clLooks)
    {
        OnStack<CKXBufferOwnerMemory> clOctets(clLooks.pGetDonnees(), clLooks.nGetTaille());
        m_pclLooks->Lit(clOctets);
    }
    void FixeTexte(const CXYString& sTexte) { m_pclCase->bEcritPropriete(PROP_LIBELLE, CAny(sTexte.sGetChaine())); }
    CStaticAcceuilMenu& clGetStatique() { return m_clStatique; }
    IApparence& clGetLooks() const { return *m_pclLooks; }
    IFenetreVivante& clGetFenetre() const { return *m_pclFenetre; }
    void DessineCase(HDC hDC) const { m_pclCase->Dessine(hDC, {0, 0, TAILLE.cx, TAILLE.cy}); }
    static constexpr SIZE TAILLE{180, 26};

private:
    SIZE GetTaille(HDC) override { return TAILLE; }
    void Dessine(HDC hDC, const RECT&) override { DessineCase(hDC); }

    const CTReference<IFenetreVivante> m_pclFenetre;
    const CTReference<IObjetVivant> m_pclBarre;
    IObjetVivant* const m_pclCase; // the bar's
    const CTReference<IApparence> m_pclLooks;
    CStaticAcceuilMenu m_clStatique;
};

class CFOngletBarreMessage final : public CFOngletBaseProp, public CFOngletPourSubElement
{
public:
    CFOngletBarreMessage(const stCREATIONONGLET& stCreation, int nInitiale)
        : CFOngletBaseProp(stCreation),
          CFOngletPourSubElement(static_cast<IFOngletBase&>(*this), 1),
          m_nInitiale(nInitiale),
          m_pclTexte(pCreeSaisieMultilangue(u"VALEURINITIALE_CASE", clGetChamps())),
          m_pclImage(pCreeObjetChampHote(u"IMAGE_CASE", clGetChamps(), pOptionsImage()))
    {
        CEBase* pclPremiere = m_pclElement->pGetEnfantBase(0);
        for (int i = 0; CStyleElement* pcl = pclPremiere ? pclPremiere->pCreeElementStyle(i) : nullptr; ++i)
            m_tabStyleElements.emplace_back(pcl);
    }
    explicit CFOngletBarreMessage(const stCREATIONONGLET& stCreation) : CFOngletBarreMessage(stCreation, 0) {}
    ~CFOngletBarreMessage() override { m_stApercu = {}; }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletBarreMessage;
        static const CActions s_cl(CFOngletBaseProp::pGetTableActions(), {{u"COD", &C::OnCode},
                                                                          {u"CASE", &C::OnCase},
                                                                          {u"NEW", &C::OnNouvelle},
                                                                          {u"INS", &C::OnInsere},
                                                                          {u"DEL", &C::OnSupprime},
                                                                          {u"DP-", &C::OnRemonte},
                                                                          {u"DP+", &C::OnDescend},
                                                                          {u"FNO", &C::OnFinNom},
                                                                          {u"MAJ", &C::OnModifie},
                                                                          {u"ASC", &C::OnDefile},
                                                                          {u"TYPELARGEUR", &C::OnMajTout},
                                                                          {u"VOLETCHANGE", &C::MontreApercu}});
        return s_cl;
    }

    // ---- Tab
    void nInitDialogue() override;
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;
    CTReference<CSaisieImageFDCOptionBase> pOptionsImage();
    void OnOptionsImage(IFDCSaisieImage*);

    // ---- Looks of the current cell
    void CreeCopieTravail() override
    {
        m_pclApercu = std::make_unique<CApercuCase>();
        m_stApercu = {&m_pclApercu->clGetLooks(), &m_pclApercu->clGetFenetre()};
    }
    CStaticAcceuil* pGetApercu() override { return m_pclApercu ? &m_pclApercu->clGetStatique() : nullptr; }
    void MontreApercu() override
    {
        constexpr int VOLET_STYLE = 2;
        if (m_pclApercu && nLitValeurChamp(u"ONGINFO") == VOLET_STYLE)
            m_pclApercu->Montre(pHandleChamp(u"ZoneAcceuil"));
    }
    void GetRectApercu(RECT& rc) override { rc = {0, 0, CApercuCase::TAILLE.cx, CApercuCase::TAILLE.cy}; }
    void DessineApercu(CDC& dc) override
    {
        if (m_pclApercu) m_pclApercu->DessineCase(dc);
    }
    void EcritLibelleApercu(bool bReel) override;
    bool bAppliqueStyles();

    // ---- Cells
    std::unique_ptr<CInfoPourSubElement> pCreeInfo(CEBase* pclCase) override;
    int nGetTypeSousElement() override { return CECaseBarre::TYPE; }
    tPROPSOUSELEMENTS pGetTableProprietes() override { return PROPRIETES; }
    std::unique_ptr<CFoncUtil> pCreeModificationStructure() override;
    void InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int, int) override;
    void AvantSauvegardeInfo(int nIndice, CInfoPourSubElement& clInfo) override;
    void OnInfoAffichee(CInfoPourSubElement& clInfo) override;
    void RemplitListe() override { AffichePage(); }
    void SelectionneDansListe(int nIndice) override;
    void OnInfoInseree(CInfoPourSubElement&, int) override { AffichePage(); }
    void OnInfoSupprimee(int, CInfoPourSubElement&) override { AffichePage(); }
    void OnInfosEchangees(int, int) override { AffichePage(); }
    void OnInfoMiseAJour(int nIndice, CInfoPourSubElement&) override { AfficheCase(nIndice - m_nDecalage); }

    // ---- The page: its first cell is number m_nDecalage
    void AffichePage();
    void AfficheCase(int nPlace);
    void OnDefile();
    CXYString sChampNomCourant() const { return sChampCase(u"NOMCASE", m_nCourant - m_nDecalage); }

    void OnCase() { SelectionneInfo(m_nDecalage + nLitValeurChamp(CASE_CLIQUEE) - 1); }
    void OnNouvelle()
    {
        Nouveau();
        nChampReprendSaisie(sChampNomCourant());
    }
    void OnInsere()
    {
        Insere();
        nChampReprendSaisie(sChampNomCourant());
    }
    void OnSupprime() { Supprime(); }
    void OnRemonte() { Remonte(); }
    void OnDescend() { Descend(); }
    void OnModifie()
    {
        const CFOngletAutoAllUpdateUI clPortee(*this);
        ValideCourant();
    }
    void OnFinNom();
    void OnCode();

    void MajEtatSaisie(CKXDialUICmd& clCommande);
    void MajEtatTaux(CKXDialUICmd& clCommande);

    const int m_nInitiale; // the cell that was described
    int m_nDecalage = 0;
    const CPtrSaisieMultilangue m_pclTexte;
    const CPtrObjetChampHote m_pclImage;
    std::unique_ptr<CApercuCase> m_pclApercu;
};

void CFOngletBarreMessage::nInitDialogue()
{
    using C = CFOngletBarreMessage;
    const CFOngletAutoAllUpdateUI clPortee(*this, true);
    CFOngletBaseProp::nInitDialogue();
    AjouteMajUI<&C::MajEtatSupprime>(u"Supprimer");
    AjouteMajUI<&C::MajEtatRemonte>(u"DPMoins");
    AjouteMajUI<&C::MajEtatDescend>(u"DPPlus");
    AjouteMajUI<&C::MajEtatSaisie>(SAISIE);
    AjouteMajUI<&C::MajEtatTaux>(TAUX_AFFICHE);
    TransmetPrefixeNom(u"MDL_PrefixeCase", sNomSelonCharte(CECaseBarre::TYPE, CXYString()));
    m_nCourant = m_nInitiale;
    Remplit();
    nChampReprendSaisie(sChampNomCourant()); // the first field would choose its own cell
}

// ---- Images ---------------------------------------------------------------------------------------------------------

CTReference<CSaisieImageFDCOptionBase> CFOngletBarreMessage::pOptionsImage()
{
    CTReference<CSaisieImageFDCOptionBase> pclOptions = CFOngletBase::pCreeSaisieImage();
    pclOptions->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, &CFOngletBarreMessage::OnOptionsImage);
    return pclOptions;
}

void CFOngletBarreMessage::OnOptionsImage(IFDCSaisieImage*)
{
    constexpr DWORD PARTIES_IMAGE = 31;
    const CContexteElementTemporaire clContexte(this);
    CFOptionAffImage clDialogue(PROP_ATTOPTIONIMAGE, PROP_IMAGE, CECaseBarre::TYPE, &m_clModifieur, pHandleFenetre(),
                                PARTIES_IMAGE);
    clDialogue.m_sRepertoire = sGetRepertoireImagesDefaut();
    clDialogue.m_bModifiable = bModifiable();
    clDialogue.LitValeursMulti(m_clModifieur, u"IMAGE_CASE");
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) clDialogue.EcritValeursMulti(m_clModifieur, u"IMAGE_CASE");
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

void CFOngletBarreMessage::AffichePage()
{
    const int nDernier = std::max(nGetNbInfos() - NB_PAGE, 0);
    m_nDecalage = std::clamp(m_nDecalage, 0, nDernier);
    EcritPropChamp(DEFILEMENT, PROP_BORNEMAX, nDernier);
    EcritValeurChampEntier(DEFILEMENT, m_nDecalage);
    AfficheMasqueChamp(DEFILEMENT, nDernier > 0);
    for (int i = 0; i < NB_PAGE; ++i) AfficheCase(i);
}

void CFOngletBarreMessage::AfficheCase(int nPlace)
{
    if (nPlace < 0 || nPlace >= NB_PAGE) return;
    const int nIndice = m_nDecalage + nPlace;
    const CInfoPourSubElement* pclInfo = pGetInfo(nIndice);
    AfficheMasqueChamp(sChaineFormatee(u"GRP_CASE%d", nPlace + 1), pclInfo != nullptr);
    if (!pclInfo) return;
    const CXYString sTitre = sChaineFormatee(u"%d/%d", nIndice + 1, nGetNbInfos()),
                    sType = sChampCase(u"TYPCASE", nPlace);
    for (const char16_t* pszTitre : {u"TITRECASE", u"TITRECASE_A"})
        EcritPropChamp(sChampCase(pszTitre, nPlace), PROP_LIBELLE, sTitre);
    AfficheMasqueChamp(sChampCase(u"TITRECASE_A", nPlace), nIndice == m_nCourant);
    AfficheMasqueChamp(sChampCase(u"TITRECASE", nPlace), nIndice != m_nCourant);
    AfficheMasqueChamp(sChampCase(u"INVISIBLE", nPlace), !pclInfo->nGetEntier(VALEUR_VISIBLE));
    EcritValeurChamp(sChampCase(u"NOMCASE", nPlace), pclInfo->sGetTexte(VALEUR_NOM));
    nListeSelectionne(sType, nListeCherche(sType, pclInfo->nGetEntier(VALEUR_TYPE)));
}

void CFOngletBarreMessage::SelectionneDansListe(int nIndice)
{
    m_nDecalage = std::clamp(m_nDecalage, nIndice - NB_PAGE + 1, nIndice);
    AffichePage();
}

// The current cell stays on the page: when it leaves, the nearest one takes its place.
void CFOngletBarreMessage::OnDefile()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    SauveCourant();
    m_nDecalage = nLitValeurChamp(DEFILEMENT);
    AffichePage();
    SelectionneInfo(std::clamp(m_nCourant, m_nDecalage, m_nDecalage + NB_PAGE - 1));
}

// A new cell looks as one that nobody changed.
std::unique_ptr<CInfoPourSubElement> CFOngletBarreMessage::pCreeInfo(CEBase* pclCase)
{
    auto pclInfo = std::make_unique<CInfoCaseBarre>();
    if (pclCase && pclCase->pGetObjetChamp())
        LitLooks(*pclCase->pGetObjetChamp(), pclInfo->m_clLooks);
    else
        LitLooks(CApercuCase().clGetLooks(), pclInfo->m_clLooks);
    return pclInfo;
}

void CFOngletBarreMessage::InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int, int)
{
    constexpr int LARGEUR = 100;
    CXYString sNom;
    nNomUnique(sNom, MOT_CASE, CECaseBarre::TYPE);
    clInfo.SetValeur(VALEUR_NOM, CAny(sNom.sGetChaine()));
    for (const auto& [nValeur, n] : {std::pair(VALEUR_VISIBLE, 1),
                                     {VALEUR_LARGEUR, LARGEUR},
                                     {VALEUR_TAUX, 0},
                                     {VALEUR_TYPE, 0},
                                     {VALEUR_FONCTION, 0},
                                     {VALEUR_SAISIE, 0}})
        clInfo.SetValeur(nValeur, CAny(n));
}

// People see per cent; the cell keeps thousandths.
void CFOngletBarreMessage::AvantSauvegardeInfo(int nIndice, CInfoPourSubElement& clInfo)
{
    if (const int nPlace = nIndice - m_nDecalage; nPlace >= 0 && nPlace < NB_PAGE) {
        EcritValeurChamp(NOM, sLitValeurChamp(sChampCase(u"NOMCASE", nPlace)));
        nListeSelectionne(TYPE, nListeCherche(TYPE, _wtoi(sListeValeurSelectionnee(sChampCase(u"TYPCASE", nPlace)))));
    }
    clGetSectionStyle().LitCourant();
    if (m_pclApercu && std::ranges::any_of(m_tabStyleElements, &CStyleElement::bEstModifie)) {
        auto& clCase = static_cast<CInfoCaseBarre&>(clInfo);
        LitLooks(m_pclApercu->clGetLooks(), clCase.m_clLooks);
        clCase.m_bStyleModifie = true;
        for (const CTReference<CStyleElement>& pcl : m_tabStyleElements) pcl->MemoriseValeurs();
    }
    EcritValeurChampEntier(TAUX, static_cast<int>(pLitValeurChampReel(TAUX_AFFICHE) * 10.0 + 0.5));
}

void CFOngletBarreMessage::OnInfoAffichee(CInfoPourSubElement& clInfo)
{
    EcritValeurChampReel(TAUX_AFFICHE, clInfo.nGetEntier(VALEUR_TAUX) / 10.0);
    if (!m_pclApercu) return;
    m_pclApercu->FixeLooks(static_cast<CInfoCaseBarre&>(clInfo).m_clLooks);
    EcritLibelleApercu(!nLitValeurChamp(u"CocheValeurChamp"));
    clGetSectionStyle().RechargeTous();
    RafraichitApercu();
}

// A cell that is empty until the program runs shows its name.
void CFOngletBarreMessage::EcritLibelleApercu(bool bReel)
{
    const CInfoPourSubElement* pclInfo = pGetInfoCourante();
    if (!m_pclApercu || !pclInfo) return;
    const CXYString sTexte = pclInfo->sGetTexte(VALEUR_TEXTE, m_clModifieur.nGetLangue());
    m_pclApercu->FixeTexte(!bReel              ? sTexteRessource(TEXTE_MOTLIBELLE)
                           : sTexte.bEstVide() ? pclInfo->sGetTexte(VALEUR_NOM)
                                               : sTexte);
}

void CFOngletBarreMessage::OnFinNom()
{
    constexpr UINT NOM_REFUSE = 10453;
    CInfoPourSubElement* pclInfo = pGetInfoCourante();
    const CXYString sChamp = sChampNomCourant(), sSaisi = sLitValeurChamp(sChamp);
    if (!pclInfo) return;
    const CXYString sAvant = pclInfo->sGetTexte(VALEUR_NOM);
    if (sSaisi.bEstVide()) EcritValeurChamp(sChamp, sAvant);
    if (sSaisi.bEstVide() || bMemeNom(sSaisi, sAvant)) return OnModifie();
    char16_t szNom[256];
    nVerifieNom(szNom, std::size(szNom), sSaisi, -1, true);
    CXYString sNom = szNom;
    // A name that is taken gets the number 1 if that makes it free; one that has a number already is refused.
    const char16_t cFin = szNom[sNom.nGetLongueur() - 1];
    const bool bNumero = cFin >= u'0' && cFin <= u'9';
    if (nNomUnique(sNom, MOT_CASE, CECaseBarre::TYPE) && (bNumero || !(sNom == sChaineFormatee(u"%s1", szNom)))) {
        nMessageHote(pHandleFenetre(), NOM_REFUSE, MB_OK | MB_ICONEXCLAMATION, sSaisi);
        EcritValeurChamp(sChamp, sAvant);
        nChampReprendSaisie(sChamp);
        return;
    }
    if (!(sNom == sSaisi)) EcritValeurChamp(sChamp, sNom);
    OnModifie();
}

void CFOngletBarreMessage::MajEtatSaisie(CKXDialUICmd& clCommande)
{
    constexpr int TYPE_AUTOMATIQUE = 2;
    DefinitEtatActivation(clCommande, _wtoi(sListeValeurSelectionnee(TYPE)) != TYPE_AUTOMATIQUE);
}

void CFOngletBarreMessage::MajEtatTaux(CKXDialUICmd& clCommande)
{
    constexpr int LARGEUR_ANCREE = 3;
    DefinitEtatActivation(clCommande, _wtoi(sListeValeurSelectionnee(FONCTION)) == LARGEUR_ANCREE);
}

// ---- Applying -------------------------------------------------------------------------------------------------------

std::unique_ptr<CFoncUtil> CFOngletBarreMessage::pCreeModificationStructure()
{
    std::vector<CXYString> tabNoms;
    std::vector<int> tabIndices = tabGetIndicesSource();
    for (std::size_t i = 0; i < tabIndices.size(); ++i)
        if (tabIndices[i] == CFoncBarreMessage::NOUVELLE) tabNoms.push_back(m_tabInfos[i]->sGetTexte(VALEUR_NOM));
    return std::make_unique<CFoncBarreMessage>(std::move(tabIndices), std::move(tabNoms));
}

int CFOngletBarreMessage::nGetNbModifsSpecifiques()
{
    const int nNb = nCalculeModifications();
    return nNb + static_cast<int>(std::ranges::count_if(
                     m_tabInfos, [](const auto& pcl) { return static_cast<CInfoCaseBarre&>(*pcl).m_bStyleModifie; }));
}

// By now the bar has the cells of the list.
bool CFOngletBarreMessage::bAppliqueStyles()
{
    for (int i = 0; i < nGetNbInfos(); ++i) {
        auto& clInfo = static_cast<CInfoCaseBarre&>(*m_tabInfos[i]);
        if (!clInfo.m_bStyleModifie) continue;
        if (!bExecuteModification(std::make_unique<CModifStyleMenu>(*pGetSousElement(i), clInfo.m_clLooks)))
            return false;
        clInfo.m_bStyleModifie = false;
    }
    return true;
}

bool CFOngletBarreMessage::bAppliqueModifsSpecifiques()
{
    if (!bApplique() || !bAppliqueStyles()) return false;
    if (m_pclDocument) m_pclDocument->UpdateAllViews(nullptr, 1);
    return true;
}

bool CFOngletBarreMessage::ApresApplication(bool bApplique)
{
    if (!CFOngletBaseProp::ApresApplication(bApplique)) return false;
    if (bApplique) Recharge();
    return true;
}

// A cell that was made or renamed here has no code yet, unless the user lets the changes be applied first.
void CFOngletBarreMessage::OnCode()
{
    const CInfoPourSubElement* pclInfo = pGetInfoCourante();
    const CXYString sNom = pclInfo ? pclInfo->sGetTexte(VALEUR_NOM) : CXYString();
    if (sNom.bEstVide() || !bAppliqueEtEditeCode({})) return;
    m_sCodeAEditer.Vide();
    for (int i = 0; const CEBase* pcl = m_pclElement->pGetEnfantBase(i); ++i)
        if (bMemeNom(pcl->sGetNom(), sNom)) m_sCodeAEditer = pcl->NomComplet();
}

std::unique_ptr<CFOngletBase> pNouveauPourCase(const stCREATIONONGLET& st)
{
    return std::make_unique<CFOngletBarreMessage>(
        stCREATIONONGLET{st.pclDocument, *st.clElement.pGetParentBase(), st.hParent, st.sFenetre},
        st.clElement.nIndiceDansParent());
}

const CClasseOnglet<CFOngletBarreMessage> s_clClasse{TYPE_BARREMESSAGE};
const PFNNOUVELONGLET s_pfnCase = pfnDeclareOnglet(CECaseBarre::TYPE, &pNouveauPourCase);

} // namespace
