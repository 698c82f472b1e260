#pragma once
// Settings of the lines of multi-line zones. Their numbers are stored.

constexpr int REGLAGE_HAUTEURLIGNEZML = 20600;
