/*
 * Gives a test a window that is already open and runs beside it. The constructor starts the
 * simulated or real desk through bureau, creates the host, loads the executor and the window
 * library, then opens the window; each step needs the one before. The destructor closes the window
 * before unloading the executor.
 */
#pragma once

#include "dialogs/runtime/dialog_window_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/application/application.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "tests/support/projet.h"

#include <gtest/gtest.h>

// A dialog that doesn't wait, in the program.
class CDialogueOuvert : public testing::Test
{
protected:
    CDialogueOuvert()
    {
        bureau::Commence();
        m_pclHote = std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
        EXPECT_EQ(nChargeExecuteur(u"kx250vm.dll"), KSE_SUCCES);
        EXPECT_EQ(nAppelHoteOuvreKXL(sCheminSysteme(sFichierProjet("/tests/base/ui/KXFEN.KXL")).c_str()), KSE_SUCCES);
        m_pclDialogue = std::make_unique<CKXDialog>(u"FEN_Vignettes", nullptr);
        EXPECT_EQ(m_pclDialogue->nOuvreNonModal(), 0);
    }
    ~CDialogueOuvert() override
    {
        m_pclDialogue.reset();
        DechargeExecuteur();
        EXPECT_EQ(bureau::sBilan(), "");
    }

    // Declared first, so destroyed last: the host is still there when the destructor takes stock.
    std::unique_ptr<CApplicationHote> m_pclHote;
    std::unique_ptr<CKXDialog> m_pclDialogue;
};
