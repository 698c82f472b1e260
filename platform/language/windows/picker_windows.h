#pragma once

class CExecuteur;

void DeclareProceduresChoix(CExecuteur& cl);
void DeclareProceduresGraphe(CExecuteur& cl); // chart_windows.cpp
