#pragma once
// Controls whose content is played or fetched by the program.

#include "elements/controls/embedded/document_editors.h"

// Shows PDF documents; without one, a sample.
class CEChampLecteurDocument : public CEChampDocument
{
public:
    static constexpr int TYPE = 128;

    explicit CEChampLecteurDocument(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void FixeValeurApercu(const CAny& clValeur) override;
};

class CEChampMapView : public CEChampSubstitut
{
public:
    static constexpr int TYPE = 92;

    explicit CEChampMapView(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void InitialiseNouvelElement() override { AncreEnLargeurEtHauteur(); }
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
};

// The picture of the player gives way to a film that the live control can open.
class CEChampMediaPlayer : public CEChampSubstitut
{
public:
    static constexpr int TYPE = 39;

    explicit CEChampMediaPlayer(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void FixeValeurApercu(const CAny& clValeur) override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    bool bGetTailleContenu(int& cx, int& cy) const override; // of the film
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    enum eBOUTONS
    {
        BOUTONS_AUCUN,
        BOUTONS_SIMPLES,
        BOUTONS_COMPLETS // with those for the title before and the next one
    };
    bool bGetTailleMedia(SIZE& taille) const;
};

class CEChampOLE : public CEChamp
{
public:
    static constexpr int TYPE = 15;

    explicit CEChampOLE(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    CStyleElement* pCreeElementStyle(int nIndice) override;
};

// A banner. The usual sizes of advertisements attract its frame.
class CEChampPub : public CEChamp
{
public:
    static constexpr int TYPE = 93;

    explicit CEChampPub(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    CStyleElement* pCreeElementStyle(int nIndice) override;
};

// Shows moving pictures as they come.
class CEChampVideo : public CEChampSubstitut
{
public:
    CStyleElement* pCreeElementStyle(int nIndice) override;

protected:
    using CEChampSubstitut::CEChampSubstitut;
    void InitialiseChamp(bool bNouveau) override;
};

// An end of a conference; it names one of the window's streams.
class CEChampStream : public CEChampVideo
{
public:
    static constexpr int TYPE = 25;

    explicit CEChampStream(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
};

class CEChampWebCam : public CEChampVideo
{
public:
    static constexpr int TYPE = 24;

    explicit CEChampWebCam(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;
};
