// How strong somebody or something is, as one number.
// Screens compare teams by it, and a battle counts by it what each side has lost.
#pragma once

namespace pelagor {

class Data_Skill;
class Data_SupplyShip;
class IRole;
class RoleAttrCoefficientTable;

struct PowerCalculation {
    static int CalculatePowerValue_Role(const IRole& role);  // with its skills
    static int Role(const IRole& role);
    static int Skill(const Data_Skill& skill);
    static int BattleTower(const IRole& tower);
    static int SupplyShip(const Data_SupplyShip& ship, const RoleAttrCoefficientTable& coefficients);
};

}  // namespace pelagor
