/*
 * Declares the answers in two layers: a base that needs only the context's flags and source type,
 * and a final class that also reads the element's properties, click code and menu options; neither
 * has data members.
 */
#pragma once
// The window editor's answers to the questions of the conversion.

#include "platform/host/interface/tools/window_conversion.h"

// What any editor answers; the others are its own affair.
class CMutConversionBase : public IMutConversion
{
public:
    int nDepuisFenetre(stMutageneContexte& st) override { return st.bDepuisFenetre ? MUT_OUI : MUT_NON; }
    int nQuestionElement(stMutageneContexte& st) override { return st.bQuestionElement ? MUT_OUI : MUT_NON; }
    int nSaufCodeBarreSortant(stMutageneContexte& st) override;
};

class CMutConversionFen final : public CMutConversionBase
{
public:
    // The context is left unnamed because nothing in it bears on the answer; the same goes for the
    // other two unconditional answers below.
    int nToujoursOui5(stMutageneContexte&) override { return MUT_OUI; }
    int nEstLieOuSaisieTypee(stMutageneContexte& st) override;
    int nEstSaisieTypee(stMutageneContexte& st) override;
    int nEstSaisieRTF(stMutageneContexte& st) override;
    int nToujoursOui12(stMutageneContexte&) override { return MUT_OUI; }
    int nToujoursOui13(stMutageneContexte&) override { return MUT_OUI; }
    // Writes to st.pElementFenetre during the call itself, whereas nRendRTF and its like only
    // install a function that writes when it is run.
    int nPrepareSaisieRTF(stMutageneContexte& st) override;
    int nConvertitBooleenSeuil(stMutageneContexte& st) override;
    int nTesteCliquable(stMutageneContexte& st) override;
    int nRendCliquable(stMutageneContexte& st) override;
    int nEstImage(stMutageneContexte& st) override;
    int nRendNonCliquable(stMutageneContexte& st) override;
    int nConvertitBooleen(stMutageneContexte& st) override;
    int nTesteType79(stMutageneContexte& st) override;
    int nRendRTF(stMutageneContexte& st) override;
    int nEstOptionMenuSansDrapeau(stMutageneContexte& st) override;
    int nEstOptionMenuAvecSousOptions(stMutageneContexte& st) override;
    int nEstOptionMenuFeuille(stMutageneContexte& st) override;
    int nHauteurSansBarreTitre(stMutageneContexte& st) override;
};
