/*
 * Declares the functions that each register one group of window procedures on an executor.
 */
#pragma once

class CExecuteur;

void DeclareProceduresChoix(CExecuteur& cl);
void DeclareProceduresGraphe(CExecuteur& cl);     // chart_windows.cpp
void DeclareProceduresVolets(CExecuteur& cl);     // pane_windows.cpp
void DeclareProceduresAssistants(CExecuteur& cl); // wizard_windows.cpp
