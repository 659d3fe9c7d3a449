// The records that client and servers exchange. Names and order of the fields are the protocol's.
//
// Codes of things and attributes travel as texts ("14-01-0005"). Empty texts and lists travel as null, and null is read
// as empty; a date without a value is the start of year 1.
#pragma once
#include "net/records_player.h"
#include "net/records_property.h"
#include "net/records_world.h"
