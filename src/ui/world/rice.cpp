/*
 * Lists the speed setting under its name among the fields.
 */
#include "ui/world/rice.h"

namespace pelagor {

const Fields SO_RiceSetting::fields{FIELDS(SO_RiceSetting, AllRiceAniSpeed)};

}  // namespace pelagor
