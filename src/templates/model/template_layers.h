#pragma once
// The layer of what a template brought into a window: one for the window's own template, and one for each control that
// follows one. It remembers for each member which element of the template it stands for.

#include "base/buffers/growable_buffer.h"
#include "base/containers/reference_counting.h"
#include "elements/window/layer_element.h"
#include "templates/model/template_places.h"

#include <array>
#include <functional>
#include <unordered_map>
#include <vector>

class CObjetFenetre;

constexpr DWORD DRAPEAU_HERITE = 0x200; // of an element: it is a member of a template's layer
constexpr DWORD DRAPEAUX_INSERE = 5;    // of controls that a template brought
// Whether a template brought it, also through the window's model.
bool bApporteParGabarit(const CEBase& clElement);
// The element only adorns the window, as a strip at the top does; titles don't.
bool bOrnement(const CEBase& clElement);

// Of the stored form: members are told by their rank below the root, which holds wherever the root goes.
constexpr DWORD CALQUE_CLESLOCALES = 0x1;

// An element of the template, as it was when the window was last brought up to date.
struct stElementHerite
{
    std::uint64_t qwIdentifiant = 0;
    CXYString sNom;               // below the template's root
    CEBase* pclElement = nullptr; // the window's element for this record; may be null
    std::uint64_t qwParent = 0;   // 0: the root
    int nIndice = -1;             // among its parent's children
    int nOrdre = -1;              // for the keyboard
    int nAltitude = -1;
    RECT rc{};          // from the corner of its container
    SIZE conteneur{};   // how large that is; 0 where an older editor wrote the record
    SIZE cadre{-1, -1}; // what the frame and the bars of a window take of that; negative there
};

class CTemplateBase : public CElementCalque, public CKXUnknown
{
public:
    CTemplateBase* pGetTemplateBase() override { return this; }

    // ---- The template
    std::uint64_t nGetIdentifiant() const { return m_qwIdentifiant; } // of the layer
    void RenouvelleIdentifiant();
    void Remplace(const CTemplateBase& clPrecedent) { m_qwIdentifiant = clPrecedent.m_qwIdentifiant; } // until now
    int nGetTypeObjet() const { return m_nType; } // kind of its project element
    virtual bool bEstTemplateChamp() const { return false; }
    virtual CXYString sGetLibelle() const { return sGetNom(); }
    CXYString sGetNomComplet() const; // by which its code goes
    void InitDepuisNom(const CXYString& sNom, const CXYString& sChemin, int nType);
    void InitDepuisObjet(CObjetFenetre& clModele);
    CXYString sGetCheminTemplate() const; // where the project has it now, else where it was
    const CXYString& sGetCheminStocke() const { return m_sChemin; }
    void FixeCheminTemplate(const CXYString& sChemin) { m_sChemin = sChemin; }
    bool bMemeModele(const CTemplateBase& clAutre) const;
    // From now on the layer follows a copy of the template, whose elements have other identifiers.
    void SuitCopie(const CXYString& sNom, const CXYString& sChemin, DWORD dwVersion,
                   const std::function<std::uint64_t(std::uint64_t)>& fTraduit);

    // Stamps of its file: the one that was applied, and the last one that the user was asked about.
    DWORD dwGetVersion() const { return m_dwVersion; }
    DWORD dwFixeVersionProposee(DWORD dwVersion) { return std::exchange(m_dwVersionProposee, dwVersion); }
    int nGetNiveau() const { return m_nNiveau; } // of what its records hold
    // The layer gives the root its own properties, too.
    bool bPrincipal() const { return m_dwOptions & PRINCIPAL; }
    void FixePrincipal(bool b) { m_dwOptions = b ? m_dwOptions | PRINCIPAL : m_dwOptions & ~PRINCIPAL; }

    // ---- Where it is. Both are borrowed; the window is null while none holds the layer.
    CObjetFenetre* pGetObjetFenetre() const { return m_pclObjet; }
    void FixeObjetFenetre(CObjetFenetre* pclObjet) { m_pclObjet = pclObjet; }
    virtual CEBase* pGetRacine() const = 0; // below which its controls hang; may be null
    int m_nPlaceQuittee = -1;               // among the window's templates, for when it comes back

    // ---- Members and their records
    const std::vector<stElementHerite>& tabGetEntrees() const { return m_tabEntrees; }
    const stElementHerite* pChercheEntreeElement(const CEBase* pclElement) const; // null for a stranger
    void AjouteElementHerite(stElementHerite st);                                 // the element joins the layer
    // Out of the layer and back, while the record stays.
    void AttacheElement(CEBase& clElement);
    void DetacheElement(CEBase& clElement);
    int RetireEnfant(CElementSelection* pclEnfant) override;         // for good
    void TransmetElement(CEBase& clElement, CTemplateBase& clAutre); // with its record, and what it holds
    std::vector<CEBase*> tabGetMembres() const;                      // members that are in the window
    std::vector<CEBase*> tabGetMenus() const; // among them: whole ones, and options of the main menu
    SIZE GetTailleModele() const;             // of its root; 0 where no record tells
    CSimpleBuffer m_clActionBar;              // what that of the window was given; may be empty
    bool bGetRectClient(RECT& rc, int nOption = 0) const override; // what they leave to the window's own controls

    // ---- Storage. What later versions added is passed over. Reading throws at the end of the content.
    bool bEcritCalque(CKXBuffer& clBuffer, const CElementSelection* pclRacine, DWORD dwOptions) const override;
    bool bLitCalque(CKXBuffer& clBuffer, CElementSelection& clRacine, int* pnVersion = nullptr) override;
    bool bLitBuffer(CKXBuffer& clBuffer, CEBase& clRacine, DWORD dwOptions, int* pnVersion = nullptr);
    int nGetVersionCalque() const override { return 10; }

protected:
    explicit CTemplateBase(int nType);

private:
    static constexpr DWORD PRINCIPAL = 0x1;

    void EcritEntrees(CKXBuffer& clBuffer, const CEBase* pclRacine, DWORD dwOptions) const;
    bool bLitEntrees(CKXBuffer& clBuffer, CEBase& clRacine, DWORD dwOptions);
    void NormaliseType(const CXYString& sNomComplet);

    std::uint64_t m_qwIdentifiant;
    int m_nType;
    CXYString m_sChemin;
    int m_tabPaire[2] = {}; // the host's
    DWORD m_dwVersion = 0, m_dwVersionProposee = 0, m_dwOptions = 0;
    int m_nNiveau = 5;
    CObjetFenetre* m_pclObjet = nullptr;
    std::vector<stElementHerite> m_tabEntrees;
    std::unordered_map<const CEBase*, std::size_t> m_tabParElement;
};

class CTemplateFenetre final : public CTemplateBase
{
public:
    CTemplateFenetre();
    CEBase* pGetRacine() const override;
};

// The control that carries it holds a reference.
class CTemplateChampFenetre final : public CTemplateBase
{
public:
    CTemplateChampFenetre();
    bool bEstTemplateChamp() const override { return true; }
    CXYString sGetLibelle() const override;
    CEBase* pGetRacine() const override { return m_pclRacine; }
    void FixeRacine(CEBase* pclRacine) { m_pclRacine = pclRacine; }

private:
    CEBase* m_pclRacine = nullptr;
};

CTemplateBase* pGetTemplatePorte(const CEBaseCommun& clElement); // which an instance or a window follows; may be null
CTemplateBase* pGetTemplateSuivi(const CEBase& clElement);       // the same, else the template that brought the element
bool bEstElementSpecial(const CEBase& clElement);                // a control that belongs to the window's frame
bool bEstElementExclu(const CEBase& clElement);                  // a part of its parent, and no menu option

// The instance takes the layer that was written for it with local keys. False, and it has none, for bad data.
bool bLitModeleInstance(CEBase& clInstance, CKXBuffer& clBuffer);

// An element and all that it holds, each before its children.
void ListeArbre(CEBase& clElement, std::vector<CEBase*>& tabElements);
std::vector<CEBase*> tabGetArbre(CEBase& clElement);
