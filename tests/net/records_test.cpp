/*
 * Checks that operation, error and account codes turn into their names by number, and that a
 * result prints as text.
 */
#include "net/records.h"

#include <gtest/gtest.h>

namespace pelagor {
namespace {

TEST(Codes, KnowTheirNames) {
    EXPECT_EQ(codeName(OperationCode::Login), "Login");
    EXPECT_EQ(codeName(OperationCode(91)), "Get_game_server_list");
    EXPECT_EQ(codeName(OperationCode(103)), "Set_default_soldier_transform")
        << "one that is put between others moves the rest";
    EXPECT_EQ(codeName(ErrorMsgCode(-1)), "Server_Response_OK");
    // A number without a name gives empty text instead of a failure, so a code that isn't listed
    // can still be looked up.
    EXPECT_EQ(codeName(ErrorMsgCode(5)), "");
    EXPECT_EQ(codeName(ErrorMsgCode(4289)), "SOLDIER_TRANSFORM_INVALID_TRANSFORM_TYPE");
    EXPECT_EQ(codeName(GameAccountType::ios), "ios");
}

TEST(Records, ResultAsText) {
    EXPECT_EQ((ErrMsgVo{ErrorMsgCode::Server_Response_OK, ""}.ToString()), "Code : -1, errMsg : ");
    EXPECT_EQ((ErrMsgVo{ErrorMsgCode::Player_bag_full, "Full"}.ToString()), "Code : 4003, errMsg : Full");
}

}  // namespace
}  // namespace pelagor
