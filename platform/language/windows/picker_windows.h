#pragma once

class CExecuteur;

void DeclareProceduresChoix(CExecuteur& cl);
