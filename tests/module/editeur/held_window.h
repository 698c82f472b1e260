/*
 * Opens a window's file and the lock file beside it with only FILE_SHARE_READ, so others can read
 * both but not write them.
 */
#pragma once
// Zoé has FEN_A open at another place, as long as this lives.

#include "base/buffers/serialisation_buffer.h"
#include "base/files/streams.h"

#include <gtest/gtest.h>

struct CFenetreTenue
{
    CFenetreTenue()
    {
        constexpr DWORD ACCES = GENERIC_READ | GENERIC_WRITE;
        EXPECT_TRUE(m_clFichier.nOuvre(u"C:\\projet\\FEN_A.kxw", ACCES, FILE_SHARE_READ, OPEN_EXISTING, 0));
        EXPECT_TRUE(m_clVerrou.nOuvre(u"C:\\projet\\$FEN_A.kxw", ACCES, FILE_SHARE_READ, CREATE_ALWAYS, 0));
        CKXBuffer clContenu;
        clContenu.Ecrit("20260101120000", 14).EcritEntier(1u).EcritXYString(u"Zoé").EcritXYString(u"poste");
        clContenu.bEcritDansFlux(m_clVerrou);
        // The lock file stays open, so its record must be flushed for others to read it meanwhile.
        m_clVerrou.nVideTampons();
    }

    CDiskFile m_clFichier, m_clVerrou;
};
