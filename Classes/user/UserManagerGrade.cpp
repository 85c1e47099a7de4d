/*
 * Reports the start and the result of a grade test on one floor, with the player's session taken
 * from the record that login fills.
 */
#include "Kelpmoor.h"
#include "franchise/FrInfo.h"
#include "grade/GradeTest.h"
#include "network/RequestFields.h"
#include "user/UserManager.h"

Request* UserManager::testStart(int floor) {
  return sendSigned(1025, RequestFields(2)
                              .add("userId", userInfo->userId)
                              .add("floor", floor)
                              .add("sessionId", userInfo->sessionId));
}

// The score comes from the caller and is not worked out from the test, whose counters are copied
// as they stand. The test must therefore be finished before this call.
Request* UserManager::testResult(int floor, int score, const GradeTest& test) {
  return sendSigned(1074, RequestFields(2)
                              .user()
                              .add("floor", floor)
                              .add("score", score)
                              .add("maxPrice", test.maxPrice)
                              .add("maxTip", test.maxTip)
                              .add("sellCnt", test.sellCnt)
                              .add("tipCnt", test.tipCnt)
                              .add("frameCnt", test.frameCnt)
                              .indent(3)
                              .add("frId", frInfo->frId)
                              .cdata("nickname", userInfo->nickName));
}
