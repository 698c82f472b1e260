#pragma once
// The notes of an edited window, as the host asks for them.

#include "platform/host/interface/tools/post_it_service.h"
#include "view/document/post_it_editor.h"

class CVueFenetre;

// Where a note lies. It lives as long as the note is shown, and so no longer than the view.
class CPostItLocX : public CImplAddRefRelease<IPostItLocalisation>
{
public:
    CPostItLocX(CVueFenetre& clVue, stPOSTIT stNote) : m_clVue(clVue), m_stNote(std::move(stNote)) {}

    stPOSTIT& stGetNote() override { return m_stNote; }
    POINT EcranDepuisFenetre(POINT pt) const override;
    POINT FenetreDepuisEcran(POINT pt) const override;
    int nGetZoom() const override;
    bool bPeutModifier() override;
    void MarqueModifie() override;

private:
    CVueFenetre& m_clVue;
    stPOSTIT m_stNote;
};

class CPostItEditeurX : public CPostItEditeur
{
public:
    explicit CPostItEditeurX(CVueFenetre& clVue);

    bool bAccepte() const;                          // the host keeps notes of this window
    CPostItPlace pCreeLocalisation(POINT pt) const; // in the window
    void AffichePostIts() const;                    // anew
    void MasquePostIts() const;

private:
    std::vector<CPostItPlace> CollecteLocalisations() const;

    CVueFenetre& m_clVue;
};
